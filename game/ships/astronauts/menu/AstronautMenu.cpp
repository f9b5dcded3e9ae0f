/*
 * Lists the roster in groups and leads from there to hiring, dressing, discharging and seating.
 * OpenMenu notes the seat to be filled, if there is one, and opens the screen, whose onOpen builds
 * the rows. Each row carries the astronaut's name as its object name, and Selected reads it back
 * from there to tell who is meant. Rows are not updated one by one: after a change RebuildList
 * makes them all again from AstronautManager. Portraits are shared between rows and dropped on
 * closing.
 */
#include "game/ships/astronauts/menu/AstronautMenu.h"

#include <algorithm>
#include <random>

#include "engine/graphics/textures/RenderTexture.h"
#include "game/ships/astronauts/figure/AstronautDesign.h"
#include "game/ships/astronauts/menu/AstronautEditMenu.h"
#include "game/ships/icons/IconRenderer.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/ships/saves/PlayerSaves.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/ListSheet.h"
#include "game/tools/ui/dialogs/ConfirmMenu.h"
#include "game/tools/ui/widgets/SelectionGroup.h"

COMPONENT(AstronautMenu)

namespace {
constexpr float picture = 128, textStart = 168;

// In the list, the free ones come first.
int GroupOf(AstronautState state) {
    switch (state) {
        case AstronautState::Available: return 0;
        case AstronautState::CrewBuild: return 1;
        case AstronautState::EVA:
        case AstronautState::CrewWorld: return 2;
        // The dead land here, at the very end of the list.
        default: return 3;
    }
}

TrackerState TrackerStateOf(const std::string& name, AstronautState state) {
    const AstronautManager& roster = *AstronautManager::main;
    // Only somebody outside or aboard a craft in the world has a save to ask. If none is found,
    // the empty state at the end is the answer.
    if (state == AstronautState::EVA)
        if (const Astronaut_EVA_Save* save = roster.GetAstronautEvaSave(name)) return save->trackerState;
    if (state == AstronautState::CrewWorld)
        if (const CrewWorldSave_ReadOnly* save = roster.GetAstronautCrew(name)) return save->trackerState;
    return {};
}
}

AstronautMenu& AstronautMenu::AddTo(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Astronauts");
    AstronautMenu& menu = screen.object().Add<AstronautMenu>();
    main = menu;
    menu.menuScreen = screen;
    menu.sheet = ListSheet::New(screen, Loc::Astronauts);
    menu.sheet->AddKey("close").onClick.Add(&menu, &AstronautMenu::Close);
    menu.radioGroup = menu.sheet->list().object().Add<SelectionGroup>([](SelectionGroup& group) {
        // With nobody selected Selected() is empty, and the code below has to cope with that.
        group.selectAtStart = false;
        group.toggleOnClick = true;
    });
    menu.dischargeButton = menu.sheet->AddButton(Loc::Discharge_Astronaut, Make::Plain, "delete");
    menu.dischargeButton->onClick.Add(&menu, &AstronautMenu::OpenDischargeAstronautMenu);
    UIButton& create = menu.sheet->AddButton(Loc::Add_New_Astronaut, Make::Plain, "plus");
    create.onClick.Add(&menu, [] { AstronautEditMenu::main->Open_Create(GetDefaultName()); });
    screen.SelectButton(create.object());
    // Runs at each opening, also on the way back from the edit screen or a question, so the list
    // shows what was changed there.
    screen.onOpen.Add(&menu, &AstronautMenu::RebuildList);
    AstronautEditMenu::AddTo(canvas);
    return menu;
}

void AstronautMenu::OpenMenu(Component* module, TakeSeat takeSeat) {
    // Module and seat have to be set before Open, because the rows built then have an Assign key
    // only if there is a seat.
    crewModule = module;
    seat = std::move(takeSeat);
    menuScreen->Open();
    sheet->ScrollToTop();
}

void AstronautMenu::Close() {
    // Choose gets here from the click on a key in one of these rows, while its handler is still
    // running.
    for (SceneObject* row : sheet->list().object().children()) row->Destroy();
    portraits.clear();
    menuScreen->Close();
}

void AstronautMenu::OnFrame() {
    if (!menuScreen->IsOpen()) return;
    const std::string name = Selected();
    // With nobody selected, CrewBuild stands in as a state that cannot be discharged, so the
    // button goes off.
    const AstronautState state =
        name.empty() ? AstronautState::CrewBuild : AstronautManager::main->GetAstronautState(name);
    const bool canGo = state == AstronautState::Available || state == AstronautState::Deceased;
    // Runs every frame, so the button is touched only when its state differs.
    if (dischargeButton->ButtonEnabled() != canGo) dischargeButton->SetEnabled(canGo);
}

// The list

void AstronautMenu::RebuildList() {
    // The selection points at a row, so it has to go before the rows do.
    radioGroup->Deselect();
    for (SceneObject* row : sheet->list().object().children()) row->DestroyNow();
    std::vector<std::pair<AstronautState, std::string>> people;
    for (const AstronautManager::Entry& entry : AstronautManager::main->astronautRegistry)
        people.emplace_back(AstronautManager::main->GetAstronautState(entry->astronautName), entry->astronautName);
    // Stable, so within a group people keep the order of the registry.
    std::ranges::stable_sort(people, {}, [](const auto& one) { return GroupOf(one.first); });
    int headed = 1;  // whoever is assigned to the build stands below the free ones
    for (const auto& [state, name] : people) {
        // The exchange notes the new group and returns the last one, so a heading comes only where
        // the group changes. Groups 0, 0, 1, 2, 2, 3 get headings before the first 0, the first 2
        // and the 3; group 1 is skipped and leaves headed at 0.
        if (const int group = GroupOf(state); group != 1 && std::exchange(headed, group) != group) AddHeading(state);
        AddElement(name, state);
    }
}

void AstronautMenu::AddHeading(AstronautState state) {
    RectTransform& line = Make::Area(sheet->list(), {0, 54});
    const int group = GroupOf(state);
    // Group 1 has no text of its own and would read as Deceased, but RebuildList asks for no
    // heading there.
    const Caption text = group == 0 ? Loc::Available : group == 2 ? Loc::On_Mission : Loc::Deceased;
    Make::Text(line, text, Look::second, Look::mist).rect().Fill(Look::margin, 0, Look::margin, 0);
}

void AstronautMenu::AddElement(const std::string& name, AstronautState state) {
    // The name has to be on the roster, since the entry is used unchecked below.
    const AstronautManager::Entry entry = AstronautManager::main->GetAstronautByName(name);
    UIButton& row = sheet->AddRow();
    row.object().name = name;
    RectTransform& frame = Make::Area(row.rect());
    frame.Pin(Corner::left, {10, 0}, {picture, picture});
    Make::Image(frame, Sprite::Box(Look::tileRadius), Look::slate);
    Make::Image(frame, Sprite::Box(Look::tileRadius), {}).texture = PortraitOf(*entry);

    const bool isDead = state == AstronautState::Deceased;
    const std::string status = AstronautManager::GetAstronautStateText(state, bool(seat), TrackerStateOf(name, state));
    // Room for the keys on the right. Assign is 260 wide, so with a seat the text ends 270
    // earlier.
    const float right = seat ? 400 : 130;
    const auto write = [&](const std::string& words, float size, const Colour& colour, float bottom, float top) {
        TextElement& text = Make::Text(row.rect(), words, size, isDead ? Look::White(0.3f) : colour);
        text.rect().Fill(textStart, bottom, right, top);
        text.hasTags = text.wrap = false;
        text.endInDots = true;
    };
    write(name, Look::name, Look::paper, 68, 20);
    write(status, Look::second, Look::mist, 26, 76);
    AddKeys(row.rect(), name, state == AstronautState::Available);
    radioGroup->Add(row.rect());
}

// Whoever looks alike shares one.
std::shared_ptr<RenderTexture> AstronautMenu::PortraitOf(const AstronautRegisterEntry& entry) {
    const auto text = TextForm<ColorExtended>::Write;
    auto& portrait = portraits[entry.suitID + text(entry.suitPrimaryColor) + text(entry.suitSecondaryColor)];
    // A portrait that could not be made stays empty in the map and is tried again the next time.
    if (!portrait) portrait = MakePortrait(entry);
    return portrait;
}

std::shared_ptr<RenderTexture> AstronautMenu::MakePortrait(const AstronautRegisterEntry& entry) {
    constexpr Vector2 pixels{300, 300};
    if (!IconRenderer::main) return nullptr;
    return IconRenderer::main->CreateAstronautIcon(AstronautManager::main->suits.GetSuit(entry.suitID),
                                                   entry.suitPrimaryColor, entry.suitSecondaryColor, pixels, true);
}

void AstronautMenu::AddKeys(RectTransform& row, const std::string& name, bool isFree) {
    UIButton& edit = Make::Key(row, "colour");
    edit.object().name = "Edit Suit";
    edit.rect().Pin(Corner::right, {16, 0}, {Look::touch, Look::touch});
    edit.SetEnabled(isFree);
    // Keeps the name and looks up the entry at the click, so somebody who has left the roster by
    // then opens nothing.
    edit.onClick.Add(this, [name] {
        if (const auto entry = AstronautManager::main->GetAstronautByName(name))
            AstronautEditMenu::main->Open_Edit(entry);
    });
    if (!seat) return;
    UIButton& choose = Make::Button(row, Loc::Assign);
    choose.object().name = "Assign " + name;
    // To the left of the edit key: its margin of 16, its width and a gap come first.
    choose.rect().Pin(Corner::right, {16 + Look::touch + Look::gap, 0}, {260, Look::touch});
    choose.SetEnabled(isFree);
    choose.onClick.Add(this, [this, name] { Choose(name); });
}

void AstronautMenu::Choose(const std::string& name) {
    // If the module is gone by now, nobody is seated, but the screen closes all the same. The seat
    // can be called without a check because Assign keys exist only when it is set.
    if (crewModule) PartMenu::Change({crewModule.get()}, [&] { seat(name); });
    Close();
}

std::string AstronautMenu::Selected() const {
    const RectTransform* element = radioGroup->selection().element;
    return element ? element->object().name : "";
}

void AstronautMenu::OpenDischargeAstronautMenu() {
    const std::string name = Selected();
    if (name.empty()) return;
    // Closing the question opens the list again, and that rebuilds it.
    ConfirmMenu::Open({.text = Loc::Discharge_Astronaut_Q().Inject(name, "name").ToString(),
                       .confirmText = Loc::Discharge,
                       .confirmAction =
                           [this, name] {
                               AstronautManager::main->DischargeAstronaut(name);
                               // Needed only if the list is already open again at this point;
                               // otherwise its opening does the same.
                               if (menuScreen->IsOpen()) RebuildList();
                           },
                       .purpose = Make::Destroys});
}

std::string AstronautMenu::GetDefaultName() {
    static std::minstd_rand random(std::random_device{}());
    const std::vector<std::string>& names = AstronautDesign::Get().names;
    // Starts at a random place and goes once round the list until a name is free: with 3 names and
    // a start of 2 it tries 2, 0 and 1. An empty list skips the loop, and the answer is empty.
    const std::size_t start = std::uniform_int_distribution<std::size_t>(0, names.size() - 1)(random);
    for (std::size_t i = 0; i < names.size(); ++i)
        if (const std::string& name = names[(start + i) % names.size()];
            !AstronautManager::main->GetAstronautByName(name))
            return name;
    return "";
}
