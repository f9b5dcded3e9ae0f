/*
 * Shows the seats of a cabin as rows of the part menu and lets the player fill, empty, leave or
 * board them. CrewModule::Draw decides by scene whether there are rows at all, and
 * CrewSeatElement::Draw makes one for each seat. Fill builds the parts of a row once, with the
 * keys that suit the scene, and Refresh then keeps them in line with the seat. The row holds no
 * crew state of its own: it reads the seat through crew and index each time.
 */
#include "game/ships/astronauts/menu/CrewSeatElement.h"

#include "engine/graphics/textures/RenderTexture.h"
#include "game/ships/astronauts/AstronautManager.h"
#include "game/ships/astronauts/menu/AstronautMenu.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/crew/CrewMoveMenu.h"
#include "game/ships/parts/crew/HatchModule.h"
#include "game/ships/parts/menu/MenuRows.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/ui/Make.h"

COMPONENT(CrewSeatElement)

namespace {
constexpr float tile = 94;  // of a row 110 high
}

void CrewSeatElement::Draw(PartMenu& menu, CrewModule& crew, int seat, HatchModule* hatch) {
    // Both callbacks need the element, which does not exist yet. The first puts it in this shared
    // holder and the second, which outlives this call, finds it there.
    const auto made = std::make_shared<Ref<CrewSeatElement>>();
    menu.DrawCrewSeat(
        [&](RectTransform& row) {
            CrewSeatElement& element = row.object().Add<CrewSeatElement>();
            *made = element;
            // Crew, index and hatch have to be set before Fill, which reads all three.
            element.crew = crew;
            element.index = seat;
            element.hatch = hatch;
            element.Fill();
        },
        [made] { (*made)->Refresh(); });
}

void CrewSeatElement::Fill() {
    RectTransform& row = *object().Get<RectTransform>();
    object().name = "Seat " + std::to_string(index + 1);
    RectTransform& frame = Make::Image(row, Sprite::Box(Look::tileRadius), Look::slate).rect();
    frame.Pin(Corner::left, {0, 0}, Vector2(tile));
    icon = Make::Icon(frame, "seat", 48);
    portrait = Make::Image(frame, Sprite::Box(Look::tileRadius), {});
    name = Make::Text(row, "");
    name->rect().Fill(tile + Look::margin, 0, tile + Look::gap, 0);
    name->endInDots = true;
    name->lines = TextElement::Lines::Middle;

    // The keys depend on the scene and are made once. In flight, a cabin without a hatch gets
    // none, and their Refs stay empty.
    if (SceneState::IsBuildScene()) {
        build_AddButton = AddKey("plus", "Add Astronaut", &CrewSeatElement::OnAdd);
        build_RemoveButton = AddKey("close", "Remove Astronaut", &CrewSeatElement::OnRemove);
    } else if (crew->builtInHatch || hatch) {
        exitButton = AddKey("hatch", "Exit", &CrewSeatElement::OnExit);
        boardButton = AddKey("seat", "Board", &CrewSeatElement::OnBoard);
    }
    Refresh();
}

UIButton& CrewSeatElement::AddKey(const std::string& picture, const std::string& keyName,
                                  void (CrewSeatElement::*onClick)()) {
    RectTransform& place =
        Make::Image(*object().Get<RectTransform>(), Sprite::Box(Look::buttonRadius), Look::lift).rect();
    // Each key gets this same place on the right, so no more than one may show at a time; Refresh
    // sees to that.
    place.Pin(Corner::right, {0, 0}, Vector2(tile));
    UIButton& key = Make::Key(place, picture);
    key.object().name = keyName;
    key.onClick.Add(this, onClick);
    return key;
}

void CrewSeatElement::Refresh() {
    // The module may be gone while its row is still there.
    if (!crew) return;
    const bool isTaken = seat().HasAstronaut(), isOutside = SceneState::IsPlayerOnEva();
    name->text = isTaken ? seat().Astronaut : Loc::Empty_Seat().ToString();
    name->colour = isTaken ? Look::paper : Look::mist;
    name->size = isTaken ? Look::body : Look::second;
    name->wrap = !isTaken;
    ShowPortrait();
    const auto show = [](const Ref<UIButton>& key, bool on) {
        // Switches the parent, so that the backing from AddKey goes along with the key. A key that
        // was not made is passed over.
        if (SceneObject* place = key ? key->object().parent() : nullptr) place->SetActive(on);
    };
    show(build_AddButton, !isTaken);
    show(build_RemoveButton, isTaken);
    // Somebody inside can leave while the player is not outside, and an empty seat can be boarded
    // while he is. A taken seat seen from outside shows no key, nor does an empty one seen from
    // inside.
    show(exitButton, isTaken && !isOutside);
    show(boardButton, !isTaken && isOutside);
}

// A new picture only when somebody else sits there, or he has changed.
void CrewSeatElement::ShowPortrait() {
    const AstronautManager* roster = AstronautManager::main.get();
    const auto entry = roster && seat().HasAstronaut() ? roster->GetAstronautByName(seat().Astronaut) : nullptr;
    const auto colour = [](const ColorExtended& paint) { return TextForm<ColorExtended>::Write(paint); };
    // An empty seat, or a name that the roster does not know, gives "-". Since this text is never
    // empty, the first call always gets past the comparison below.
    const std::string wanted = entry ? entry->astronautName + "/" + entry->suitID + "/" +
                                           colour(entry->suitPrimaryColor) + "/" + colour(entry->suitSecondaryColor)
                                     : "-";
    // The exchange stores the new text and returns the old one, so an unchanged seat ends here and
    // no picture is made.
    if (std::exchange(pictured, wanted) == wanted) return;
    icon->object().SetActive(!entry);
    portrait->object().SetActive(bool(entry));
    if (entry) portrait->texture = AstronautMenu::MakePortrait(*entry);
}

// What its buttons do

void CrewSeatElement::OnAdd() {
    // Holds the module and the index instead of this, so the choice does not depend on the row
    // still being there. AstronautMenu wraps the call in PartMenu::Change, which is why that is
    // not done here.
    AstronautMenu::main->OpenMenu(crew.get(), [crew = crew, index = index](const std::string& chosen) {
        if (crew) crew->seats[index].SetAstronaut(chosen, 1);
    });
}

void CrewSeatElement::OnRemove() {
    // No other screen stands between, so the change is wrapped here.
    PartMenu::Change({crew.get()}, [this] { seat().RemoveAstronaut(); });
}

// The hatch may be none here: the key is also made for a cabin with a built-in one.
void CrewSeatElement::OnExit() { crew->OnExitButtonClick(seat(), hatch.get()); }
void CrewSeatElement::OnBoard() { crew->EVA_Board(seat(), nullptr); }

// The rows of a cabin

void CrewModule::Draw(PartMenu& menu, bool showSeats) {
    const auto drawSeats = [&] {
        for (std::size_t i = 0; i < seats.size(); ++i) CrewSeatElement::Draw(menu, *this, int(i));
    };
    if (SceneState::IsBuildScene()) {
        // A description tells only how many fit in, even when seats are asked for.
        if (menu.type == PartMenu::Description)
            return menu.DrawStat(
                Label(Loc::Crew_Capacity()), [this] { return GetCapacityText(); }, HelpType::CrewCapacity);
        if (showSeats) return drawSeats();
        return menu.DrawStat(
            Label(Loc::Crew()), [this] { return GetCrewText(); }, HelpType::None);
    }
    if (!SceneState::IsWorldScene()) return;
    // From outside there are the seats to board and nothing else, so moving the crew is not
    // offered.
    if (SceneState::IsPlayerOnEva()) return drawSeats();
    menu.DrawSpace(10);
    drawSeats();
    // Without another cabin to walk to, the button is left out; with one but no crew, it is there
    // but disabled.
    if (GetWalkableCrewModules().empty()) return;
    menu.DrawButton({}, {.text = [] { return Loc::Move_Crew().ToString(); },
                         .onClick = [this] { OpenMoveCrewMenu(); },
                         .enabled = [this] { return HasCrew(); },
                         .worksWithoutControl = true});
}

void CrewModule::OpenSeatMenu(PartMenu& menu) {
    menu.Open([&] {
        if (builtInHatch) {
            builtInHatch->SetOpen(true);
            // The hatch stays open as long as the menu. It is captured by value because this runs
            // after the function has returned, and checked because the hatch may be gone by then.
            menu.menu->onClose.push_back([hatch = builtInHatch] {
                if (hatch) hatch->SetOpen(false);
            });
        }
        menu.DrawTitle(part->GetDisplayName());
        menu.DrawSpace(0);
        // With true, the building bay shows the seats themselves instead of one line about the
        // crew.
        Draw(menu, true);
    });
}
