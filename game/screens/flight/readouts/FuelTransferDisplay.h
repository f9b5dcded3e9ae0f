// While the player moves fuel from one tank to another: a gauge on either tank, and a marker that runs from the first
// to the second.
#pragma once

#include "game/screens/flight/FlightPanel.h"

class ImageElement;
class RectTransform;
class ResourceManager;
class TextElement;
struct FuelTransfer;

struct ResourcePercentBar {
    Ref<RectTransform> holder;
    Ref<ImageElement> resourceBar;
    Ref<TextElement> percentText;
    static ResourcePercentBar AddTo(RectTransform& area);
    void DrawFuelPercent(const FuelTransfer& end) const;  // on its tank
};

class FuelTransferDisplay : public FlightPanel {
public:
    static FuelTransferDisplay& AddTo(RectTransform& hud);

    void SetTarget(Player* player) override;
    void OnLateFrame() override;  // after the camera has moved

private:
    void DrawLine(const FuelTransfer& from, const FuelTransfer& to);

    ResourcePercentBar gaugeA, gaugeB;
    Ref<RectTransform> transferLineHolder, transferAnimation;
    Ref<ResourceManager> resourceManager;
    double animationTime = 0;  // seconds of the game's time
};
