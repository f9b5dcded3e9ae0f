// Asks where the rocket shall start.
#pragma once

#include <functional>

#include "engine/scene/ComponentType.h"
#include "game/space/world/places/LaunchLocation.h"

class MenuScreen;
class RectTransform;
class SelectionGroup;
class SpaceCenter;

class LaunchLocationMenu : public Component {
public:
    static LaunchLocationMenu& AddTo(RectTransform& canvas, SpaceCenter& spaceCenter);

    void Open(std::function<void(const LaunchLocation&)> onLaunch);

private:
    void AddPlaces(RectTransform& dialog);
    void Launch();

    Ref<SpaceCenter> spaceCenter;
    Ref<MenuScreen> menu;
    Ref<SelectionGroup> locations;  // in the order of the space centre's
    std::function<void(const LaunchLocation&)> onLaunch;
};
