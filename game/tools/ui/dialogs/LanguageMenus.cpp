// What the language manager shows: the list of languages, and reports about incomplete ones.
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/scene/AtStart.h"
#include "game/tools/localisation/LanguageManager.h"
#include "game/tools/ui/dialogs/Dialog.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"
#include "game/tools/ui/screens/ScreenManager.h"

namespace {
RectTransform& AddGrid(Dialog& dialog) {
    RectTransform& rect = Make::Area(dialog.list());
    Grid& grid = rect.object().Add<Grid>();
    grid.columns = Screen::IsPortrait() ? 2 : 4;
    grid.cellSize.y = Look::touch;
    grid.spacing = Vector2(Look::gap);
    grid.stretchWidth = true;
    return rect;
}

// All at once. Whoever can't read the menu yet finds it by its icon.
void OpenMenu(const std::vector<std::optional<LanguageManager::MenuEntry>>& entries) {
    Dialog& dialog = Dialog::New("Languages");
    if (!Screen::IsPortrait()) dialog.sheet().object().Get<LayoutItem>()->width = 1440;
    Make::Icon(Make::Area(dialog.list(), {0, Look::touch}), "language");
    RectTransform* grid = &AddGrid(dialog);
    for (const auto& entry : entries) {
        if (!entry) {
            grid = &AddGrid(dialog);
            continue;
        }
        UIButton& button = dialog.AddAnswer(*grid, entry->text, Make::Plain, CloseMode::Current, entry->choose);
        if (!entry->font.empty()) button.object().GetBelow<TextElement>(true)->font = entry->font;
    }
    dialog.Open();
}

AT_START {
    LanguageManager::openMenu = OpenMenu;
    LanguageManager::showPopup = [](const std::string& text) {
        if (ScreenManager::main) TextPopupMenu::ShowText(text);
        else Log::Warning(text);  // before the first screen
    };
};
}
