/*
 * Builds the teleport dialog and carries the choice from text fields to the vessel. The menu and
 * its fields share one target: edits are read into it, brought into range and written back as
 * text, so after each change the texts and the target agree. OpenAndReset starts a new choice, and
 * picking a planet replaces the texts with that planet's values. Confirm validates once more,
 * closes the menu and asks for the terrain at the goal. Only when that is loaded does Arrive turn
 * and move the vessel.
 */
#include "game/screens/flight/cheats/TeleportMenu.h"

#include "engine/canvas/TextField.h"
#include "engine/math/NumberText.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/cameras/WorldCameraController.h"
#include "game/screens/map/PlanetSelectMenu.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/TeleportTarget.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/WorldLoader.h"
#include "game/space/world/WorldView.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/MakeParts.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/widgets/TextInputElement.h"

COMPONENT(TeleportMenu)

namespace {
constexpr double warpMargin = 0.05;  // kilometres
}

TeleportMenu& TeleportMenu::AddTo(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Teleport Menu");
    TeleportMenu& made = screen.object().Add<TeleportMenu>();
    main = made;
    made.menu = screen;
    // The header only declares TeleportTarget. A shared_ptr, unlike a unique_ptr, can still be
    // destroyed where the type is incomplete. The other methods use it without a check.
    made.target = std::make_shared<TeleportTarget>();
    RectTransform& sheet = Make::Dialog(screen);
    RectTransform& list = Make::List(sheet);
    Make::Title(list, Loc::Teleport).rect().Fill();  // in line with the names of the rows
    UIButton& planet = Make::Button(Make::Setting(list, Loc::Celestial_Body), "");
    planet.rect().Fill(0, 4, 0, 4);
    planet.onClick.Add(&made, &TeleportMenu::OpenPlanetSelect);
    made.selectedPlanetText = *planet.object().GetBelow<TextElement>(true);

    RectTransform& kinds = Make::Answers(list);
    const auto addKind = [&](TranslationText (*text)(), bool orbit) -> UIButton& {
        UIButton& button = Make::Button(kinds, text);
        MakeParts::AddOutline(button.rect(), Look::buttonRadius);
        button.onClick.Add(&made, [&made, orbit] { made.ChooseKind(orbit); });
        return button;
    };
    made.surfaceButton = addKind(Loc::Surface, false);
    made.orbitButton = addKind(Loc::Orbit, true);
    // The empty braces stand for the input, which does not exist yet: AddFields makes it and pairs
    // it with the member named here.
    made.surfaceOptionsHolder = made.AddFields(list, {{Loc::Latitude, {{}, &TeleportTarget::latitude}},
                                                      {Loc::Longitude, {{}, &TeleportTarget::longitude}},
                                                      {Loc::TP_Height_M, {{}, &TeleportTarget::surfaceHeight}}});
    made.orbitOptionsHolder = made.AddFields(list, {{Loc::TP_Height_KM, {{}, &TeleportTarget::orbitHeight}},
                                                    {Loc::Inclination, {{}, &TeleportTarget::inclination}},
                                                    {Loc::Node, {{}, &TeleportTarget::ascendingNode}}});

    RectTransform& answers = Make::Answers(sheet);
    Make::Button(answers, Loc::Cancel).onClick.Add(&screen, [&screen] { screen.Close(); });
    UIButton& confirm = Make::Button(answers, Loc::Teleport, Make::Main);
    confirm.onClick.Add(&made, &TeleportMenu::Confirm);
    screen.SelectButton(confirm.object());
    return made;
}

// Both groups end up in the one list of fields, so reading and writing them covers the hidden
// group too. Only the member pointer of each wanted field is used.
RectTransform& TeleportMenu::AddFields(RectTransform& list,
                                       const std::vector<std::pair<TranslationText (*)(), Field>>& wanted) {
    RectTransform& holder = Make::Area(list);
    Make::InColumn(holder);
    for (const auto& [name, field] : wanted) {
        TextInputElement& element = Make::Field(Make::Setting(holder, name));
        element.object().Get<RectTransform>()->SetHeight(72);
        TextField& input = *element.inputField;
        input.decimal = true;
        input.characterLimit = 10;
        // The text handed over is ignored: any finished edit reads all fields again, as the range
        // is kept for the target as a whole.
        input.onEndEdit.Add(this, [this](const std::string&) { ValidateInputs(); });
        fields.push_back({input, field.value});
    }
    return holder;
}

void TeleportMenu::OpenAndReset() {
    menu->Open();
    const Player* player = PlayerController::ActivePlayer();
    // Only the choice between surface and orbit outlasts a closed menu. The rest starts from the
    // defaults, about the planet of the flown vessel or, without one, the planet in view.
    const bool wasOrbit = target->isOrbit;
    *target = {.planet = player ? player->location->planet : WorldView::main->viewLocation.planet, .isOrbit = wasOrbit};
    OnPlanetSelected(*target->planet);
}

void TeleportMenu::OpenPlanetSelect() {
    PlanetSelectMenu::main->Open([this](Planet& planet) { OnPlanetSelected(planet); });
}

// Does not read the fields, unlike ChooseKind: their texts still belong to the planet before and
// would overwrite the new defaults. UpdateView replaces them.
void TeleportMenu::OnPlanetSelected(Planet& planet) {
    target->planet = &planet;
    target->SetDefaultOrbit();
    target->KeepInRange();
    UpdateView();
}

// Sets the kind first, as UpdateView shows the fields that go with it. What was typed so far is
// kept, since the fields are read and not reset.
void TeleportMenu::ChooseKind(bool orbit) {
    target->isOrbit = orbit;
    ValidateInputs();
}

// A text that is no number counts as 0.
void TeleportMenu::ValidateInputs(double margin) {
    // Infinite values and NaN become 0 as well: "12.5" gives 12.5, "abc" gives 0. Hidden fields
    // hold the text UpdateView gave them, so their values come through.
    for (const Field& field : fields)
        if (double value; ReadNumberText(field.input->text, value) && std::isfinite(value))
            (*target).*field.value = value;
        else (*target).*field.value = 0;
    target->KeepInRange(margin);
    UpdateView();
}

// The texts written here are what the next ValidateInputs reads. Whoever changes the target must
// call this, or the old texts win.
void TeleportMenu::UpdateView() {
    selectedPlanetText->text = target->planet->DisplayName();
    surfaceOptionsHolder->object().SetActive(!target->isOrbit);
    orbitOptionsHolder->object().SetActive(target->isOrbit);
    surfaceButton->SetOutline(!target->isOrbit);
    orbitButton->SetOutline(target->isOrbit);
    for (const Field& field : fields) field.input->text = DecimalText((*target).*field.value, 6);
}

// Going there

void TeleportMenu::Confirm() {
    // The margin applies only on leaving; while typing it is 0, so the menu may show a value that
    // is moved slightly here.
    ValidateInputs(warpMargin);
    menu->Close(CloseMode::Stack);
    // Only the ground of a sun is refused; an orbit about it goes on. The menu is already closed
    // by now.
    if (!target->isOrbit && target->planet->isSun) return MsgDrawer::ShowMsg(Loc::Cannot_Teleport_To_Sun());
    // A reach of 0 will do, because this place only tells which terrain to load. Arrive works out
    // the final one.
    const Location there = target->GetLocation(TimewarpManager::WorldTime(), 0);
    // The goal is copied into the callback, so opening the menu again during the load can't change
    // where this trip ends.
    GameManager::main->worldEnvironment->InstantLoadTerrain(there.GetSolarSystemPosition(),
                                                            [goal = *target] { Arrive(goal); });
}

// Until here the vessel flew on where it was: who quits while the ground loads loses nothing.
void TeleportMenu::Arrive(const TeleportTarget& target) {
    // The flight may have ended during the load.
    if (!GameManager::main) return;
    // Read afresh, since the clock may have moved on since Confirm.
    const double time = TimewarpManager::WorldTime();
    GameManager::main->gameCamerasManager->FixCameraRotation();
    Player* player = PlayerController::ActivePlayer();
    auto* rocket = dynamic_cast<Rocket*>(player);
    const auto* astronaut = dynamic_cast<const Astronaut_EVA*>(player);
    // A cast of null gives null, so this also covers having no player at all.
    if (!rocket && !astronaut) return;
    const RigidBody& body = rocket ? *rocket->rb : *astronaut->rb;
    const Double3 top = rocket ? rocket->rotation->ControlFrom()->transform.up() : body.transform().up();
    Double3 rotation;
    // The turn that takes the vessel's top to the local up, applied after its present rotation. A
    // vessel that already points up keeps its rotation.
    if (!target.isOrbit) rotation = ToEuler(FromTo(top, target.SurfaceDirection()) * body.transform().rotation());
    if (rocket) rocket->hasFlown = true;
    player->physics->stationaryData = StationaryData::New();
    // Measured before the move, while the body still has the pose that top was taken from. It lets
    // the location allow for the parts below the centre of mass.
    const double reach = WorldLoader::ReachBelow(body.object(), body.centreOfMass(), top);
    player->physics->SetLocationAndState(target.GetLocation(time, reach), rotation, {}, PhysicsLoadState::Unloaded);
}
