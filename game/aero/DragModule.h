// How much wind a part catches. Every part has exactly one. First form: it is there.
#pragma once

#include "engine/scene/ComponentType.h"

class DragModule : public Component {};

class MeshDragModule : public DragModule {};     // by its colliders
class ProfileDragModule : public DragModule {};  // by a profile that grows
