// What the player picked in the world or on the map: a mark around it, its name, and what can be done with it.
// SelectionDeeds.cpp does that.
#pragma once

#include <functional>
#include <optional>

#include "engine/scene/ComponentType.h"
#include "game/space/orbits/Orbit.h"
#include "game/space/planets/MapObjects.h"
#include "game/tools/ui/screens/PopupManager.h"

class Burn;
class ImageElement;
class InfoMenu;
class ManeuverNode;
class MapOrbitPoint;
class Player;
class RectTransform;
class TextElement;
class UIButton;

class SelectionMenu : public Component, public IPopup {
public:
    static inline Selectable_Local selected_World, selected_Map;
    static SelectionMenu& AddTo(RectTransform& hud);
    static constexpr float reticleSize = 70;  // around what is selected, and around the target

    static void Deselect();  // in the view that shows
    void Close() override { Deselect(); }
    bool IsOpen() const override;  // also where a burn's own editor shows in its place

    // What becomes of a vessel, an astronaut or a flag
    struct RecoverState {
        bool canDestroy = false, canRecover = false, enabled = false;
    };
    static RecoverState GetRecoverState(const ISelectable* one);

    void OnStart() override;
    void OnLateFrame() override;  // when all has moved

private:
    // The look
    UIButton& AddRow(const char* icon, const class Caption& text, void (SelectionMenu::*act)());
    void Refresh();
    void ShowButtons(ISelectable& one);
    void FitWidth() const;
    void ShowRecoverButton(const ISelectable& one);
    void OpenInfo(const std::function<void(InfoMenu&)>& draw);
    void PlaceAt(Vector2 pixel, bool toRight) const;
    static std::optional<Vector2> FindOnScreen(ISelectable& one);  // none: behind the camera
    MapOrbitPoint* SelectedPoint() const;
    Player* SelectedPlayer() const;
    // Where a new burn would go: to the point, or a little ahead of the own ship while it is time to leave
    struct BurnPlace {
        Orbit orbit;
        double time;
        ManeuverNode* parent;
    };
    std::optional<BurnPlace> FindBurnPlace() const;
    // Where one has to be flown before the player gets there, time runs no further than to it.
    static const Burn* BurnBefore(const MapOrbitPoint& point);

    // Deeds
    void OnNavigate();
    void OnSwitchTo();
    void OnRename();
    void OnRecover();
    void OnCustomManeuver();
    void OnTimewarpTo();
    void OnPlanetInfo();
    void OnOrbitInfo();

    Ref<ISelectable> shown;
    Ref<RectTransform> menuHolder, panel;
    Ref<ImageElement> icon;
    Ref<TextElement> selectedName;
    Ref<InfoMenu> infoMenu;
    Ref<UIButton> navigateButton, switchButton, renameButton, recoverButton, customManeuverButton, timewarpToButton,
        planetInfoButton, orbitInfoButton;
};
