// How the stage button looks: the part that leads the next stage, over the key that fires it.
#include <algorithm>

#include "engine/graphics/textures/RenderTexture.h"
#include "game/screens/flight/HudPlaces.h"
#include "game/screens/flight/controls/StageButton.h"
#include "game/ships/icons/IconRenderer.h"
#include "game/ships/parts/Part.h"
#include "game/ships/rockets/NoControlMsg.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/tools/core/Platform.h"

namespace {
// Shared by the functions below so that picture, foot and counters line up. The last one is the
// picture's side on phones when counts stand above it.
constexpr float inset = 10, footHeight = 44, pictureSide = 120, sideBelowCounts = 96;

// Starts empty; UpdateStageIcon fills it in. The text is pinned 20 in and 12 down from its corner,
// a little further in than the picture.
TextElement& AddCounter(RectTransform& panel, Vector2 corner, TextElement::Align align) {
    TextElement& text = Make::Figures(panel, "", Look::second);
    text.rect().Pin(corner, {inset + 10, inset + 2}, {90, 40});
    text.align = align;
    return text;
}

// Anchored to both lower corners, so a width delta of 0 means as wide as the picture. The pivot at
// the bottom makes the height reach upwards.
ImageElement& AddFoot(RectTransform& picture) {
    ImageElement& foot = Make::Image(picture, Sprite::Box(Look::tileRadius), Look::amber);
    foot.rect().SetAnchors({0, 0}, {1, 0});
    foot.rect().SetPivot({0.5f, 0});
    foot.rect().SetSizeDelta({0, footHeight});
    foot.rect().SetAnchoredPosition({0, 0});
    Make::Icon(foot.rect(), "launch", 32).colour = Look::ink;
    return foot;
}
}

StageButton& StageButton::AddTo(RectTransform& hud) {
    UIButton& key = Make::Cell(hud);
    key.object().name = "Stage";
    key.object().Get<ImageElement>()->colour = Look::glass;
    const Place& place = (Platform::IsPC() ? HudPlaces::wideStage : HudPlaces::stage).landscape;
    key.rect().Pin(place.corner, place.distance, place.size);
    StageButton& button = key.object().Add<StageButton>();
    button.Build(key);
    return button;
}

// The order of the children is the order of drawing, so the steps here can't be swapped freely.
void StageButton::Build(UIButton& key) {
    RectTransform& picture = Make::Area(key.rect());
    picture.object().name = "Icon";  // fades with the button
    picture.Fill(inset);
    RectTransform& tile = Make::Image(picture, Sprite::Box(Look::tileRadius), Look::slate).rect();
    // Leaves the foot and a gap free below, so the tile and the foot never overlap.
    tile.Fill(0, footHeight + Look::gap, 0, 0);
    activateStageIcon = Make::Image(tile, Sprite::Box(), {});
    activateStageIcon->rect().Pin(Corner::centre, {0, 0}, Vector2(pictureSide));
    foot = AddFoot(picture);
    // The glow came with the key and would lie under the picture. Moved to the end it lies over
    // it, while the counters, added afterwards, stay on top of both.
    key.object().FindChild("Glow")->SetSiblingIndex(key.object().childCount() - 1);
    partCounterText = AddCounter(key.rect(), Corner::topLeft, TextElement::Align::Left);
    extraPartsCounterText = AddCounter(key.rect(), Corner::topRight, TextElement::Align::Right);
    stageButton = key;
    key.onClick.Add(this, &StageButton::TryTriggerStage);
    NoControlMsg::AddTo({&key});
}

// Takes the last stage in the list as the next to fire, and the last part in it as the one to
// show. Without a stage the foot goes dark; a stage without parts keeps it amber but shows no
// picture.
void StageButton::UpdateStageIcon() {
    const bool hasStage = staging && !staging->data.stages.empty();
    const auto parts = hasStage ? staging->data.stages.back()->parts() : std::vector<Part*>();
    activateStageIcon->object().SetActive(!parts.empty());
    foot->colour = hasStage ? Look::amber : Look::dark;
    // Cleared first, so the early return and the cases without a count leave no old figures
    // behind.
    partCounterText->text = extraPartsCounterText->text = "";
    if (parts.empty()) return;
    const Part& lead = *parts.back();
    if (IconRenderer::main)
        activateStageIcon->texture =
            IconRenderer::main->CreateIcon_UseCache(lead.object().name, true, {150, 150}).texture;
    // Parts are the same if their objects share a name. The lead counts itself, so parts A, B, A
    // give "2x" and "+1", and a single part gives no text at all.
    const auto isSame = [&](const Part* part) { return part->object().name == lead.object().name; };
    const auto same = std::count_if(parts.begin(), parts.end(), isSame), others = std::ssize(parts) - same;
    if (same > 1) partCounterText->text = std::to_string(same) + "x";
    if (others > 0) extraPartsCounterText->text = "+" + std::to_string(others);
    // On phones the counts need the top of the tile, so the picture shrinks from 120 to 96 and
    // moves to the bottom. Desktops keep the large one in either case.
    const bool hasRoom = Platform::IsPC() || (same == 1 && others == 0);
    if (hasRoom) activateStageIcon->rect().Pin(Corner::centre, {0, 0}, Vector2(pictureSide));
    else activateStageIcon->rect().Pin(Corner::bottom, {0, 0}, Vector2(sideBelowCounts));
}
