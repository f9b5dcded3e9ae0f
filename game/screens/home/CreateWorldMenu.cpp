/*
 * Builds the dialog for a new world, resets it on each opening and creates the world from its
 * answers. AddTo lays out the name field and three groups of choices; Create closes the screen and
 * then runs CreateFromMenu. Only the name and the cheats answer go into the new world: in the
 * other two groups just the first choice is enabled. OnFrame keeps the list within the height of
 * the screen.
 */
#include "game/screens/home/CreateWorldMenu.h"

#include "engine/canvas/TextField.h"
#include "game/screens/home/WorldsMenu.h"
#include "game/ships/saves/WorldSession.h"
#include "game/tools/core/Platform.h"
#include "game/tools/core/files/FileNameRules.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/dialogs/TryOrTell.h"
#include "game/tools/ui/widgets/SelectionGroup.h"
#include "game/tools/ui/widgets/TextInputElement.h"

COMPONENT(CreateWorldMenu)

CreateWorldMenu& CreateWorldMenu::AddTo(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Create World");
    CreateWorldMenu& menu = screen.object().Add<CreateWorldMenu>();
    main = menu;
    menu.menuScreen = screen;
    RectTransform& sheet = Make::Dialog(screen);
    Make::Title(sheet, Loc::Create_New_World);
    RectTransform& list = Make::List(sheet);
    menu.list = list;

    TextInputElement& name = Make::Field(list);
    name.inputField->characterLimit = 50;
    name.useBackAsDefault = true;
    menu.worldNameTextInput = name;
    constexpr bool later = true;
    menu.modeGroup = menu.AddChoices(
        list, {{Loc::Sandbox_Mode, Loc::Sandbox_Mode_Info}, {Loc::Progress_Mode, Loc::Progress_Mode_Info, later}});
    menu.difficultyGroup = menu.AddChoices(list, {{Loc::Normal, Loc::Normal_Info},
                                                  {Loc::Hard, Loc::Hard_Info, later},
                                                  {Loc::Realistic, Loc::Realistic_Info, later}});
    // The order counts: CreateFromMenu takes index 1 as cheats enabled.
    menu.cheatsGroup = menu.AddChoices(
        list, {{Loc::Disable_Cheats, Loc::Disable_Cheats_Info}, {Loc::Enable_Cheats, Loc::Enable_Cheats_Info}});

    RectTransform& answers = Make::Answers(sheet);
    UIButton& cancel = Make::Button(answers, Loc::Cancel);
    cancel.onClick.Add(&screen, [&screen] { screen.Close(); });
    UIButton& create = Make::Button(answers, Loc::Create, Make::Main);
    // The answers can still be read after closing, because they are reset in Open and not in
    // Close.
    create.onClick.Add(&menu, [&menu] {
        menu.menuScreen->Close();
        menu.CreateFromMenu();
    });
    name.SubmitBy(create);
    name.CancelBy(cancel);
    screen.SelectButton(create.object());
    return menu;
}

// A row of answers, and below it what the chosen one means.
Ref<SelectionGroup> CreateWorldMenu::AddChoices(RectTransform& list, std::vector<Choice> choices) {
    RectTransform& row = Make::Area(list);
    Make::InRow(row).stretchWidth = true;
    RectTransform& words = Make::Area(list);
    Make::InColumn(words).padding = {12, 4, 12, 0};
    TextElement& info = Make::Text(words, "", Look::small, Look::mist);
    // Buttons are added in the order of the choices, so the index of a selection also finds its
    // explanation.
    SelectionGroup& group = row.object().Add<SelectionGroup>([&](SelectionGroup& made) {
        for (const Choice& choice : choices) {
            UIButton& button = Make::ListRow(row, Look::touch);
            TextElement& name = Make::Text(button.rect(), choice.name, Look::second);
            name.rect().Fill(14, 0, 8, 0);
            name.align = TextElement::Align::Centre;
            made.elements.push_back(button.rect());
            button.SetEnabled(!choice.comesLater);
        }
    });
    // The choices are copied into the handler, since the parameter is gone once this method
    // returns. A negative index means that nothing is chosen and clears the explanation.
    group.onSelectedChanged.Add(this, [&info, choices](const SelectionGroup::Selection& chosen) {
        info.text = chosen.index < 0 ? "" : choices[std::size_t(chosen.index)].info().ToString();
    });
    return group;
}

void CreateWorldMenu::Open() {
    menuScreen->Open();
    worldNameTextInput->inputField->text.clear();
    worldNameTextInput->backText_Optional = Loc::Default_World_Name();
    worldNameTextInput->selectNextFrame = Platform::IsPC();
    for (const auto& group : {modeGroup, difficultyGroup, cheatsGroup}) group->Select(0);
}

// The sheet is as high as its texts, or as the screen: then they scroll.
void CreateWorldMenu::OnFrame() {
    if (!menuScreen->IsOpen()) return;
    constexpr float title = 72, aroundList = 2 * Look::margin + title + Look::touch + 2 * Look::gap;
    // What the screen leaves for the list after the outer margins, the title, the row of answers
    // and the gaps between them.
    const float room = Make::Content(*menuScreen).height() - 2 * Look::margin - aroundList;
    // Set every frame, as the list's height changes with the explanations shown. With room for
    // 500, a list of 420 gets 420, and one of 700 gets 500 and scrolls.
    list->parent()->object().Get<LayoutItem>()->height = std::min(list->height(), room);
}

// The typed name is first made valid as a file name, then unique among the worlds' folder, so an
// existing world keeps its name. If a step throws, those after it are skipped: WorldsMenu hears
// only of a world whose creation has returned.
void CreateWorldMenu::CreateFromMenu() {
    TryOrTell([&] {
        const std::string wanted =
            FileNameRules::GetValidName(worldNameTextInput->GetText(), Loc::Default_World_Name());
        const std::string name =
            FileNameRules::GetUniqueNameInFolder(wanted, StorageRoots::GetWorldsFolder().CreateFolder());
        WorldSession::CreateWorld(name, {}, {}, {.cheatsEnabled = cheatsGroup->selection().index == 1});
        WorldsMenu::OnWorldCreated(name);
    });
}
