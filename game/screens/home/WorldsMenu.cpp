/*
 * Shows the worlds as sortable rows and carries out what is asked of them. RebuildList runs
 * whenever the screen opens and after each change: it throws away all rows and reads the order and
 * the worlds from storage again, so the rows hold no state that must be kept in step. The static
 * methods take names, work on the folder and on the saved order together, and refresh the list
 * only if there is one.
 */
#include "game/screens/home/WorldsMenu.h"

#include "engine/log/Log.h"
#include "game/screens/home/CreateWorldMenu.h"
#include "game/screens/home/WorldElement.h"
#include "game/ships/saves/WorldSession.h"
#include "game/tools/core/files/FileNameRules.h"
#include "game/tools/core/files/OrderedFolder.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/ConfirmMenu.h"
#include "game/tools/ui/dialogs/TextInputMenu.h"
#include "game/tools/ui/dialogs/TryOrTell.h"
#include "game/tools/ui/widgets/ReorderingGroup.h"

COMPONENT(WorldsMenu)

WorldsMenu& WorldsMenu::AddTo(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Worlds");
    WorldsMenu& menu = screen.object().Add<WorldsMenu>();
    main = menu;
    menu.menuScreen = screen;
    menu.sheet = ListSheet::New(screen, Loc::Worlds);
    menu.sheet->AddKey("close").onClick.Add(&screen, [&screen] { screen.Close(); });
    menu.reorderingGroup = menu.sheet->MakeSortable();
    menu.reorderingGroup->onReorder = [&menu](ReorderElement& moved) { menu.OnReorder(moved); };
    screen.onOpen.Add(&menu, &WorldsMenu::RebuildList);
    return menu;
}

void WorldsMenu::Open() {
    menuScreen->Open();
    sheet->ScrollToTop();
}

OrderedFolder WorldsMenu::LoadOrder() {
    const FolderPath worlds = StorageRoots::GetWorldsFolder().CreateFolder();
    return {worlds, worlds.GetFolders()};
}

void WorldsMenu::RebuildList() {
    for (SceneObject* row : sheet->list().object().children()) row->DestroyNow();
    // The button chosen before went with its row. The first world that loads sets it again; if
    // none does, the key for a new world is selected.
    menuScreen->buttonToSelect = nullptr;
    // Two nets: the outer one catches an order that can't be loaded, the inner one a single world,
    // so that one broken world costs only its own row and the others still follow.
    TryInRow([&] {
        for (const std::string& name : LoadOrder().GetEntries()) TryInRow([&] { AddWorld(name); });
    });
    UIButton& create = sheet->AddCall(Loc::Create_World, "plus");
    create.onClick.Add([] { CreateWorldMenu::main->Open(); });
    if (!menuScreen->buttonToSelect) menuScreen->SelectButton(create.object());
}

void WorldsMenu::AddWorld(const std::string& name) {
    WorldElement& element = WorldElement::AddTo(*sheet, WorldFolder(name));
    reorderingGroup->Add(element.object().Add<ReorderElement>());
    if (!menuScreen->buttonToSelect) menuScreen->SelectButton(element.playButton->object());
}

// What goes wrong is told in a row: a popup would come again whenever it is closed.
void WorldsMenu::TryInRow(const std::function<void()>& add) {
    try {
        add();
    } catch (const std::exception& problem) {
        Log::Error(problem.what());
        Make::Text(*sheet->AddRow().object().Get<RectTransform>(), problem.what()).rect().Fill(Look::margin);
    }
}

void WorldsMenu::OnReorder(ReorderElement& moved) {
    // The row's place among its siblings serves as its index in the order. A world whose state
    // fails to load still takes up a place, with the row that tells the problem.
    const std::string& name = moved.object().Get<WorldElement>()->Name();
    TryOrTell([&] { LoadOrder().MoveEntry(name, moved.object().siblingIndex()); });
}

void WorldsMenu::EnterWorld(const std::string& name) {
    TryOrTell([&] { WorldSession::main->EnterWorld(name, false); });
}

void WorldsMenu::RenameWorld(const std::string& old) {
    const auto rename = [old](const std::string& text) {
        TryOrTell([&] {
            std::string name = FileNameRules::GetValidName(text, Loc::Default_World_Name());
            // Compared before a unique name is sought: the world's own folder would otherwise make
            // its unchanged name count as taken.
            if (name == old) return;
            name = FileNameRules::GetUniqueNameInFolder(name, StorageRoots::GetWorldsFolder());
            // Loaded while the folder still has its old name, so that the entry to rename is in
            // it. If renaming the folder throws, the order is left as it was.
            OrderedFolder order = LoadOrder();
            WorldFolder(old).GetFolderPath().Rename(name);
            order.RenameEntry(old, name);
        });
        if (main) main->RebuildList();
    };
    TextInputMenu::Open({.title = Loc::Rename, .confirmText = Loc::Rename, .onConfirm = rename, .text = old});
}

void WorldsMenu::DeleteWorld(const std::string& name) {
    const auto remove = [name] {
        TryOrTell([&] {
            // The folder goes first: if that throws, the world keeps its entry.
            WorldFolder(name).Delete();
            LoadOrder().RemoveEntry(name);
        });
        if (main) main->RebuildList();
    };
    ConfirmMenu::Open({.text = Loc::Delete_World().ToString() + "\n" + name,
                       .confirmText = Loc::Delete,
                       .confirmAction = remove,
                       .purpose = Make::Destroys});
}

void WorldsMenu::OnWorldCreated(const std::string& name) {
    // At the top of the order, which is why the list scrolls there afterwards. The entry is made
    // even when there is no menu to refresh.
    TryOrTell([&] { LoadOrder().InsertEntry(name, 0); });
    if (!main) return;
    main->RebuildList();
    main->sheet->ScrollToTop();
}
