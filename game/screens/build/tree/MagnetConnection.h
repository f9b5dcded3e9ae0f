// Where a branch hangs on another part, or would if it were let go.
#pragma once

class BuildNode;
class Magnet;

enum class AttachMode { Magnet, SurfaceAttachReceiveMagnet, SurfaceAttach };

struct MagnetConnection {
    BuildNode* parent = nullptr;
    BuildNode* child = nullptr;      // root of the branch
    Magnet* parentMagnet = nullptr;  // none: the surface of the parent
    Magnet* childMagnet = nullptr;
    AttachMode attachMode = AttachMode::Magnet;
};
