/*
 * Keeps the player's one target and tells when the time to leave for it comes. Each drawing of the
 * map works out the state anew; DrawNavigation compares it with the one before and hands a change
 * to ShowWindowMessage. A change of target runs OnTargetChanged, which lets a rendezvous be told
 * again. IsTimeToLeave reads the stored state, so it is only as fresh as the last drawing of the
 * map.
 */
#include "game/space/planning/Navigation.h"

#include "game/space/planets/Planet.h"
#include "game/space/planning/Craft.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

Navigation::Navigation() {
    main = this;
    target.OnChange(this, &Navigation::OnTargetChanged);
}
Navigation::~Navigation() {
    // Another Navigation may have taken over main by now, and its pointer must stay.
    if (main == this) main = nullptr;
}

void Navigation::OnTargetChanged() {
    hasToldRendezvous = false;
    Craft* player = Craft::flown.get();
    if (!target.Value() && player) player->OnTargetLost();
}

void Navigation::ToggleTarget(ISelectable& selected) { SetTarget(target.Value() == &selected ? nullptr : &selected); }

void Navigation::RunUpdate() {
    const Craft* player = Craft::flown.get();
    const auto* planet = dynamic_cast<Planet*>(target.Value().get());
    if (player && planet && player->GetLocation().planet == planet) SetTarget(nullptr);
}

void Navigation::DrawNavigation(WindowDrawer& map) {
    Craft* player = Craft::flown.get();
    ISelectable* selected = target.Value().get();
    const TransferWindowState before = state;
    state = player && selected ? ComputeTransferWindow(*player, *selected, map) : TransferWindowState::NoTransfer;
    // A state that differs because the player switched craft is no news: the first drawing for
    // another craft only stores it.
    const bool samePlayer = statePlayer == player;
    statePlayer = player;
    if (samePlayer && selected && state != before) ShowWindowMessage(before);
}

bool Navigation::IsTimeToLeave() const {
    using State = TransferWindowState;
    return state == State::InsideTransferWindow || state == State::InsideEjectionWindow ||
           state == State::InsidePlanetaryTransferWindow_InsideEjectionWindow;
}

void Navigation::ShowWindowMessage(TransferWindowState before) {
    using State = TransferWindowState;
    const auto* planet = dynamic_cast<Planet*>(target.Value().get());
    const auto show = [planet](const TranslationText& toPlanet, const TranslationText& toCraft) {
        MsgDrawer::ShowMsg(planet ? toPlanet.InjectPlanet(planet->GetColouredName()).ToString() : toCraft.ToString());
    };
    switch (state) {
        case State::InsideTransferWindow:
            // For a planet the test stops before the exchange, so the flag stays as it is. For a
            // vessel the first call sets it and later ones stay silent until the target changes.
            if (!planet && std::exchange(hasToldRendezvous, true)) return;
            return show(Loc::Entered_Planet_Transfer_Window(), Loc::Entered_Rendezvous_Window());
        case State::InsideEjectionWindow:  // only planets have one
            return show(Loc::Entered_Planet_Ejection_Window(), {});
        case State::InsidePlanetaryTransferWindow_InsideEjectionWindow:
            return show(Loc::Entered_Planet_Ejection_Angle(), Loc::Entered_Ejection_Angle());
        case State::InsidePlanetaryTransferWindow_UpcomingEjectionAngle:
            // Only the ejection angle has gone by; the transfer window was open already.
            if (before == State::InsidePlanetaryTransferWindow_InsideEjectionWindow) return;
            return show(Loc::Entered_Planet_Transfer_Window(), Loc::Entered_Transfer_Window());
        default: return;
    }
}
