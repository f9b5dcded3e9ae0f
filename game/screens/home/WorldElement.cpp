/*
 * Builds one row of the list of worlds and wires its keys. AddTo reads the world's state, makes
 * the row, stores the folder in the element and lets Setup fill the row with texts and keys. A
 * click on the row and its play key both end in Enter. The element changes no world itself:
 * entering, renaming and deleting go to WorldsMenu, by name.
 */
#include "game/screens/home/WorldElement.h"

#include "game/screens/home/WorldsMenu.h"
#include "game/ships/saves/LocalTicks.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/MenuGenerator.h"

COMPONENT(WorldElement)

namespace {
constexpr float left = 32, right = 330;  // room for the keys

// The name, and beside it a mark if cheats were used.
void AddName(RectTransform& row, const std::string& name, bool isMarked) {
    RectTransform& line = Make::Area(row);
    line.SetAnchors({0, 1}, {1, 1});
    line.SetPivot({0.5f, 1});
    // Stretched over the row, less left and right: 362 narrower and moved by (32 - 330) / 2 =
    // -149, so it begins 32 from the left edge and ends 330 from the right one.
    line.SetSizeDelta({-left - right, 60});
    line.SetAnchoredPosition({(left - right) / 2, -12});
    TextElement& text = Make::Text(line, name, Look::name);
    // The name is shown as it is, even if it contains something like a text tag.
    text.hasTags = false;
    text.wrap = false;
    text.endInDots = true;
    if (!isMarked) return;
    text.rect().Fill(0, 0, 60, 0);
    ImageElement& icon = Make::Icon(line, "cheats", 32);
    // 18 after the name, but never beyond 1240 - 32 - 330 - 50 = 828, however long the name is.
    icon.rect().Pin(Corner::left, {std::min(text.PreferredWidth() + 18, 1240 - left - right - 50), 0}, {32, 32});
}
}

WorldElement& WorldElement::AddTo(ListSheet& sheet, WorldFolder world) {
    const WorldState state = world.LoadWorldState();  // no row without it
    UIButton& row = sheet.AddRow();
    row.canBeSelected = false;  // its keys are
    WorldElement& element = row.object().Add<WorldElement>();
    // Before Setup, which reads the name from it.
    element.world = std::move(world);
    element.Setup(state);
    row.onClick.Add(&element, &WorldElement::Enter);
    return element;
}

void WorldElement::Setup(const WorldState& state) {
    RectTransform& row = *object().Get<RectTransform>();
    AddName(row, Name(), state.cheatsEnabled);
    TextElement& times = Make::Text(row, PlaytimeText(state, LocalTicks()), Look::small, Look::mist);
    times.rect().Fill(left, 12, right, 68);
    times.lines = TextElement::Lines::Top;
    times.wrap = false;
    times.endInDots = true;

    UIButton& options = Make::Key(row, "options");
    options.object().name = "Options";
    options.rect().Pin(Corner::right, {200, 0}, {Look::touch, Look::touch});
    options.onClick.Add(this, &WorldElement::OpenOptions);
    playButton = Make::Button(row, "", Make::Plain, "play");
    playButton->object().name = "Enter";
    playButton->rect().Pin(Corner::right, {16, 0}, {168, Look::touch});
    playButton->object().FindChild("Icon")->Get<RectTransform>()->Pin(Corner::centre, {0, 0}, {48, 48});
    playButton->onClick.Add(this, &WorldElement::Enter);
}

void WorldElement::Enter() { WorldsMenu::EnterWorld(Name()); }

std::string WorldElement::PlaytimeText(const WorldState& state, std::int64_t nowTicks) {
    constexpr double ticksPerSecond = 1e7, aMoment = 30;
    // In seconds. Without a last time it is 0, which reads as just played, and so does a negative
    // value after the clock was set back. A difference of 450,000,000 ticks is 45 s, past the 30 s
    // limit, and is written as a time.
    const double elapsed = state.lastPlayedTicks ? double(nowTicks - state.lastPlayedTicks) / ticksPerSecond : 0;
    const std::string last = elapsed < aMoment
                                 ? Loc::Just_Played().ToString()
                                 : Loc::Last_Played().Inject(Units::ToTimeString(elapsed, false, true), "value");
    const std::string hours = Units::FormatNumber(state.playtimeSeconds / 3600, 1, false);
    return last + "\n" + Loc::Time_Played_Hours().Inject(hours, "value").ToString();
}

void WorldElement::OpenOptions() {
    // The actions hold a copy of the name and not this element, whose row may be gone when one of
    // them is chosen.
    const std::string name = Name();
    MenuGenerator::Open("", {{{.text = Loc::Rename, .action = [name] { WorldsMenu::RenameWorld(name); }}},
                             {{.text = Loc::Delete, .action = [name] { WorldsMenu::DeleteWorld(name); }}},
                             {{.text = Loc::Cancel}}});
}
