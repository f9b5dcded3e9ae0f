/*
 * Runs a list of saved things for whichever source it is given: names, details and pictures come
 * from the source, and saving, loading, renaming, deleting and sorting go back to it. A row
 * carries its entry's name as the name of its object, and both the selection and the sorting find
 * the entry by that. After a rename or a delete the whole list is built anew, which also drops the
 * selection. Pictures come later than the rows, by way of the thumbnails that OnFrame drives.
 */
#include "game/ships/saves/menus/SaveLoadMenu.h"

#include "engine/canvas/Canvas.h"
#include "engine/frame/Clock.h"
#include "game/ships/saves/menus/ISaveListSource.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/ListSheet.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/dialogs/ConfirmMenu.h"
#include "game/tools/ui/dialogs/TextInputMenu.h"
#include "game/tools/ui/dialogs/TryOrTell.h"
#include "game/tools/ui/widgets/ReorderingGroup.h"
#include "game/tools/ui/widgets/SelectionGroup.h"

COMPONENT(SaveLoadMenu)

namespace {
constexpr double severalInARow = 5;  // seconds after a delete in which the next one isn't asked about
}

SaveLoadMenu& SaveLoadMenu::AddTo(RectTransform& canvas, std::unique_ptr<ISaveListSource> source) {
    MenuScreen& screen = Make::Screen(canvas, "Saves");
    SaveLoadMenu& made = screen.object().Add<SaveLoadMenu>();
    // The last menu that was added is the one others reach through `main`.
    main = made;
    made.menu = screen;
    made.source = std::move(source);
    made.sheet = ListSheet::New(screen, made.source->Title());
    made.sheet->ShowWhenEmpty(made.source->Icon());
    made.reorderingGroup = made.sheet->MakeSortable();
    made.reorderingGroup->onReorder = [&made](ReorderElement& moved) { made.OnReorder(moved); };
    made.radioGroup =
        made.sheet->list().object().Add<SelectionGroup>([](SelectionGroup& group) { group.selectAtStart = false; });
    made.sheet->OnClickBeside([&made] { made.radioGroup->Deselect(); });
    // Last, because the buttons go into the sheet and need the menu for closing.
    made.AddButtons();
    return made;
}

void SaveLoadMenu::AddButtons() {
    deleteButton = sheet->AddButton(Loc::Delete, Make::Plain, "delete");
    for (TextElement* text : deleteButton->object().GetAllBelow<TextElement>(true)) text->colour = Look::coral;
    deleteButton->object().FindChild("Icon")->Get<ImageElement>()->colour = Look::coral;
    renameButton = sheet->AddButton(Loc::Rename, Make::Plain, "rename");
    UIButton& cancel = sheet->AddButton(Loc::Cancel);
    loadButton = sheet->AddButton(Loc::Load, Make::Main, "load");
    deleteButton->onClick.Add(this, &SaveLoadMenu::Delete);
    renameButton->onClick.Add(this, &SaveLoadMenu::Rename);
    cancel.onClick.Add(this, [this] { menu->Close(); });
    // Rename, Delete and Load take Selected() as it is. They rely on OnFrame, which disables their
    // buttons while no row is chosen.
    loadButton->onClick.Add(this, &SaveLoadMenu::Load);
    menu->SelectButton(cancel.object());
}

void SaveLoadMenu::OnFrame() {
    // What has been read is shown first and stops waiting, so ReadSeen has fewer places to go
    // through.
    thumbnails.ShowRead();
    thumbnails.ReadSeen();
    const bool isChosen = !Selected().empty();
    for (const auto& button : {deleteButton, renameButton, loadButton})
        if (button->ButtonEnabled() != isChosen) button->SetEnabled(isChosen);
}

// Saving

void SaveLoadMenu::OpenSaveMenu(const std::string& defaultName, bool useDefaultWhenBlank) {
    // The proposal stands behind the empty field. Without a default name it is the general one
    // from the translations.
    const std::string proposal = defaultName.empty() ? Loc::Save_Name().ToString() : defaultName;
    TextInputMenu::Open({.title = source->SaveTitle(),
                         .confirmText = Loc::Save,
                         .onConfirm = [this](const std::string& name) { TryOrTell([&] { source->Save(name); }); },
                         .backText = proposal,
                         .useBackAsDefault = useDefaultWhenBlank,
                         .confirmCloseMode = CloseMode::Stack});
}

// The list

void SaveLoadMenu::OpenLoadMenu() {
    menu->Open();
    RefreshList();
    // After the refresh, so that it applies to the new rows.
    sheet->ScrollToTop();
}

void SaveLoadMenu::OpenToLoadNewest() {
    OpenLoadMenu();
    const auto& rows = sheet->list().object().children();
    if (rows.empty()) return;
    // The first row is the first entry in the folder's order. Selecting it enables the load button
    // in the next OnFrame.
    radioGroup->Select(rows.front()->Get<RectTransform>());
    Focus::Select(loadButton.get());
}

void SaveLoadMenu::RefreshList() {
    radioGroup->Deselect();
    // At once and not later: OpenToLoadNewest takes the first child right after this, and it must
    // not be an old row.
    for (SceneObject* element : sheet->list().object().children()) element->DestroyNow();
    TryOrTell([&] {
        const std::vector<std::string> names = source->GetOrderedFolder().GetEntries();
        // Pictures of entries that remain are kept, so a refresh after a delete doesn't read them
        // again.
        thumbnails.ForgetOthers(names);
        for (const std::string& name : names) AddElement(name);
        // Pictures that were read earlier appear in this same frame. The places of the destroyed
        // rows are dropped here too.
        thumbnails.ShowRead();
    });
    Canvas::LayOut();  // only pictures in view are read
}

void SaveLoadMenu::AddElement(const std::string& name) {
    constexpr float pictureSize = 128, textStart = 180;
    UIButton& row = sheet->AddRow();
    // This is the key by which Selected and OnReorder find the entry; the text in the row may
    // differ from it.
    row.object().name = name;
    const auto [age, status] = source->GetDetails(name);
    const FilePath file = source->GetThumbnailFile(name);
    const bool hasPicture = file.FileExists();
    if (hasPicture) {
        ImageElement& picture = Make::Image(row.rect(), Sprite::Box(Look::tileRadius), {});
        picture.rect().Pin(Corner::left, {20, 0}, {pictureSize, pictureSize});
        thumbnails.ShowIn(picture, name, file);
    }
    // The picture spans 20 to 148, and the text starts 32 further on, at 180. Without a picture
    // the text starts at 32.
    const float left = hasPicture ? textStart : 32;
    TextElement& time = Make::Figures(row.rect(), age, Look::second);
    time.colour = Look::mist;
    time.align = TextElement::Align::Right;
    time.rect().Fill(left, 0, 32, 0);
    // The time ends 32 before the right edge, and 20 more keep the name off it: a time 100 wide
    // reserves 152.
    ListSheet::Write(row, source->ShownName(name), status, left, 52 + time.PreferredWidth());
    radioGroup->Add(row.rect());
    reorderingGroup->Add(row.object().Add<ReorderElement>());
}

void SaveLoadMenu::OnReorder(ReorderElement& moved) {
    // The row already stands at its new place, so its index among its siblings is the entry's new
    // index in the folder.
    TryOrTell([&] { source->GetOrderedFolder().MoveEntry(moved.object().name, moved.object().siblingIndex()); });
}

std::string SaveLoadMenu::Selected() const {
    const RectTransform* element = radioGroup->selection().element;
    return element ? element->object().name : "";
}

// What is done with the chosen one

void SaveLoadMenu::Rename() {
    const std::string shown = source->ShownName(Selected());
    // The name is fixed when the dialog opens, whatever is selected when it is confirmed. An
    // unchanged name leaves the source alone, but the list is refreshed all the same.
    const auto rename = [this, name = Selected(), shown](const std::string& wanted) {
        if (wanted != shown) TryOrTell([&] { source->Rename(name, wanted); });
        RefreshList();
    };
    TextInputMenu::Open({.title = Loc::Rename, .confirmText = Loc::Rename, .onConfirm = rename, .text = shown});
}

void SaveLoadMenu::Delete() {
    const auto remove = [this, name = Selected()] {
        // Set before the attempt, so a delete that fails also starts the time in which the next
        // isn't asked about.
        lastDeleteTime = Clock::unscaledTime;
        TryOrTell([&] { source->Delete(name); });
        RefreshList();
    };
    // Each delete starts the time anew: after one at 100 s, another at 104 s goes unasked, and so
    // does a third at 108 s. One at 114 s asks again.
    if (lastDeleteTime != 0 && Clock::unscaledTime - lastDeleteTime <= severalInARow) return remove();
    ConfirmMenu::Open({.text = source->DeleteQuestion().ToString() + "\n" + source->ShownName(Selected()),
                       .confirmText = Loc::Delete,
                       .confirmAction = remove,
                       .purpose = Make::Destroys});
}

void SaveLoadMenu::Load() {
    // Read before the menu closes, so that it doesn't depend on what closing does to the
    // selection.
    const std::string name = Selected();
    menu->Close(CloseMode::Stack);
    MsgDrawer::ShowMsg(Loc::Loading().ToString() + "...");
    TryOrTell([&] { source->Load(name); });
}
