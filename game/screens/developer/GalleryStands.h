// What stands in the gallery besides the launch site.
#pragma once

class SceneObject;

class GalleryStands {
public:
    static void AddRocket(SceneObject& pad);       // in metres, foot at the pad's own place
    static void AddShelves(SceneObject& shelves);  // every part once, front to the camera, all of one size
    static void ShowAttachmentPoints(SceneObject& shelves, bool on);
};
