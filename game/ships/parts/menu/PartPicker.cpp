/*
 * Runs one pick at a time by borrowing the flight's part menu and the intercept of PartSelection.
 * Starting ends the former pick, fills the menu, outlines the parts and only then diverts the
 * taps. Cancel, a closed menu or a new pick all lead to EndPicking, which undoes this and tells
 * the asker last.
 */
#include "game/ships/parts/menu/PartPicker.h"

#include <utility>

#include "engine/graphics/effects/Outline.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/ships/parts/menu/PartSelection.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

namespace {
constexpr Colour sourceColor{1, 1, 1, 1}, validColor{86 / 255.f, 134 / 255.f, 188 / 255.f, 1},
    invalidColor{186 / 255.f, 57 / 255.f, 57 / 255.f, 1};
}

void PartPicker::StartPicking(PickRequest request) {
    Close();
    // Must come before the intercept is set, or this would reach onPick as a tap on nothing.
    PartSelection::LetGo();
    currentRequest = request;
    PartMenu& menu = *PartSelection::main->partMenu;
    menu.Open([&] {
        menu.DrawTitle(request.title);
        if (request.drawExtra) request.drawExtra(menu);
        menu.DrawButton({}, {[] { return Loc::Cancel().ToString(); }, &PartPicker::Close, {}, true});
        menu.menu->onClose.push_back(&PartPicker::EndPicking);
    });
    for (Part* part : request.candidates)
        OutlinePart(*part, !request.isValid || request.isValid(*part) ? validColor : invalidColor);
    // After the candidates, so white wins if the source is one of them.
    if (request.sourcePart) OutlinePart(*request.sourcePart, sourceColor);
    PartSelection::main->interceptSetSelectedPart = request.onPick;
}

void PartPicker::Close() {
    if (!currentRequest) return;
    if (PartSelection::main) PartSelection::main->partMenu->Close();
    EndPicking();  // its menu went with another scene
}

// Whatever clears the menu ends the pick. Letting go of the part below clears it again.
void PartPicker::EndPicking() {
    // Emptied first: LetGo below closes the menu and can lead back here, and that second call must
    // find nothing to end.
    const auto ended = std::exchange(currentRequest, std::nullopt);
    if (!ended) return;
    // Before LetGo, which would otherwise call onPick with no part instead of clearing the
    // selection.
    if (PartSelection::main) PartSelection::main->interceptSetSelectedPart = nullptr;
    PartSelection::LetGo();
    if (MsgDrawer::main) MsgDrawer::Hide();
    for (const Ref<Part>& part : std::exchange(outlinedParts, {}))
        if (part) part->ResetOutline();
    // Last, when no pick is left, so onEnd may start the next one.
    if (ended->onEnd) ended->onEnd();
}

void PartPicker::OutlinePart(Part& part, const Colour& colour) {
    outlinedParts.push_back(part);
    Outline& outline = part.EnsureOutlineExists();
    outline.colour = colour;
    outline.SetEnabled(true);
}
