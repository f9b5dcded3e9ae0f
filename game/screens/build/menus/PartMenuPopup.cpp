/*
 * Shows the description of a part beside its picture in the part list, with an arrow pointing at
 * the picture. There is one popup, reached through main, and a tap on a picture opens it, moves it
 * there or closes it. While it is open, OnLateFrame keeps it level with the picture and closes it
 * once the picture is gone.
 */
#include "game/screens/build/menus/PartMenuPopup.h"

#include <algorithm>

#include "engine/animation/ScaleAnimation.h"
#include "game/screens/build/menus/PartPickMenu.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/tools/core/Platform.h"
#include "game/tools/ui/Make.h"

COMPONENT(PartMenuPopup)

namespace {
constexpr double menuOpenDuration = 0.2;                               // seconds
const Curve menuOpenCurve{{{0, 0, 0, 2.5f}, {1, 1, 0, 0}}};            // fast at first
constexpr float arrowSize = 26, arrowReach = arrowSize * 0.7071f / 2;  // it stands on its corner, half in the panel

float Left() { return Look::margin + PartPickMenu::Width() + Look::panelGap + arrowReach; }
}

PartMenuPopup& PartMenuPopup::AddTo(RectTransform& bay) {
    RectTransform& area = Make::Area(bay);
    area.object().name = "Part Description";
    PartMenuPopup& popup = area.object().Add<PartMenuPopup>();
    popup.arrow = Make::Image(area, Sprite::Box(4), Look::glass).rect();
    popup.arrow->Pin(Corner::left, {0, 0}, {arrowSize, arrowSize});
    popup.arrow->SetPivot(Corner::centre);
    popup.arrow->transform().SetLocalRotation(FromEuler({0, 0, 45}));
    popup.partMenu = PartMenu::AddTo(area, PartMenu::Description);
    popup.partMenuTransform = *popup.partMenu->object().Get<RectTransform>();
    popup.partMenuTransform->SetAnchors(Corner::left, Corner::left);
    popup.partMenuTransform->SetPivot(Corner::left);
    popup.growth = popup.partMenuTransform->object().Add<ScaleAnimation>();
    main = popup;
    PopupManager::Register(popup);
    // Close uses growth and partMenu, so both must be set by now.
    popup.Close();
    return popup;
}

void PartMenuPopup::PartIconTappedOn(const std::string& part, RectTransform& icon) {
    if (!main) return;
    if (main->IsOpen() && main->anchorIcon == &icon) main->Close();
    else main->OpenAt(part, icon);
}

// A desktop keeps its popups open while the list is exchanged: this one would lose its picture.
void PartMenuPopup::OnPickListLoaded() {
    if (main && Platform::IsPC()) main->Close();
}

void PartMenuPopup::OpenAt(const std::string& part, RectTransform& icon) {
    // This popup is registered as well, and its Close clears anchorIcon and puts the object to
    // sleep. Closing must therefore come before both are set.
    PopupManager::CloseAllPopups();
    anchorIcon = icon;
    object().SetActive(true);
    partMenu->room = std::min(PartMenu::mostWidth, object().Get<RectTransform>()->width() - Left() - Look::margin);
    // The part must be known to the loader, as the result is dereferenced unchecked.
    partMenu->OpenDescription(*PartsLoader::main->Find(part));
    growth->Play(0, 1, menuOpenDuration, menuOpenCurve);
    FollowIcon();
}

bool PartMenuPopup::IsOpen() const { return object().activeSelf(); }

void PartMenuPopup::Close() {
    growth->Stop();
    partMenu->Close();
    object().SetActive(false);
    anchorIcon = nullptr;
}

void PartMenuPopup::OnLateFrame() {
    if (anchorIcon) FollowIcon();
    else Close();  // the list was exchanged
}

// The arrow stays level with the picture; the panel too, as far as the screen goes.
void PartMenuPopup::FollowIcon() {
    const RectTransform& area = *object().Get<RectTransform>();
    const float height = area.ToLocal(anchorIcon->WorldRect().centre()).y;
    const float x = Left();
    arrow->SetAnchoredPosition({x, height});
    // With an area 1000 high, a panel of 600 and a margin of 20, spare is 180: for a picture at
    // 300 the arrow goes to 300 but the panel stops at 180. A panel too tall for the area gives 0
    // and stands in the middle, which also keeps the bounds of the clamp in order.
    const float spare = std::max((area.height() - partMenuTransform->height()) / 2 - Look::margin, 0.0f);
    partMenuTransform->SetAnchoredPosition({x, std::clamp(height, -spare, spare)});
}
