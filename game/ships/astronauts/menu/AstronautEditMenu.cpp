/*
 * Lets the player choose how an astronaut looks, on one screen for two purposes. Open_Create and
 * Open_Edit set the suit and both colours and hand over to Open, which shows the controls for the
 * one case and hides those for the other. Later changes go into suitIndex or the colours and then
 * through Refresh, which shows them. The roster learns of the choice from Create or Apply, so
 * cancelling just drops it.
 */
#include "game/ships/astronauts/menu/AstronautEditMenu.h"

#include "engine/canvas/TextField.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "game/ships/icons/IconRenderer.h"
#include "game/tools/core/Platform.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/paint/ColorSelectMenu.h"
#include "game/tools/paint/ColorSwatchButton.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/widgets/TextInputElement.h"

COMPONENT(AstronautEditMenu)

namespace {
constexpr Vector2 preview{400, 600};
// Picture beside the fields, or above them
constexpr Place sheetPlaces[] = {{Corner::centre, {0, 0}, {1000, 640}}, {Corner::centre, {0, 0}, {640, 1120}}};
// In each pair the first place is for the layout side by side, where the widths fill the sheet: 20
// + 400 + 20 + 540 + 20 = 1000. Stacked, the picture ends at 20 + 600 = 620 and the column begins
// at 640.
constexpr Place picturePlaces[] = {{Corner::left, {20, 0}, preview}, {Corner::top, {0, 20}, preview}};
constexpr Place columnPlaces[] = {{Corner::topRight, {20, 20}, {540, 480}}, {Corner::top, {0, 640}, {600, 344}}};
constexpr Place answerPlaces[] = {{Corner::bottomRight, {20, 20}, {540, 96}}, {Corner::bottom, {0, 20}, {600, 96}}};
}

AstronautEditMenu& AstronautEditMenu::AddTo(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Edit Astronaut");
    AstronautEditMenu& menu = screen.object().Add<AstronautEditMenu>();
    main = menu;
    menu.menuScreen = screen;
    Make::Touch(Make::Content(screen)).canBeSelected = false;
    RectTransform& sheet = Make::Sheet(Make::SafeFrame(Make::Content(screen)));
    ScreenModePlace::AddTo(sheet, sheetPlaces[0], sheetPlaces[1]);
    RectTransform& picture = Make::Area(sheet);
    ScreenModePlace::AddTo(picture, picturePlaces[0], picturePlaces[1]);
    Make::Image(picture, Sprite::Box(Look::buttonRadius), Look::slate);
    menu.suitPreviewImage = Make::Image(picture, Sprite::Box(Look::buttonRadius), {});

    RectTransform& column = Make::Area(sheet);
    ScreenModePlace::AddTo(column, columnPlaces[0], columnPlaces[1]);
    Make::InColumn(column, Look::panelGap);
    // The name field has to exist before AddAnswers, which ties it to the create button.
    menu.AddName(column);
    menu.AddSuit(column);
    menu.AddAnswers(sheet);
    return menu;
}

void AstronautEditMenu::AddName(RectTransform& column) {
    title = Make::Title(column, "");
    // A name is free text, so nothing in it may be read as a tag.
    title->hasTags = false;
    title->rect().Fill();
    nameInputLabel = Make::Text(column, Loc::Astronaut_Name, Look::second, Look::mist);
    astronautNameTextInput = Make::Field(column);
    astronautNameTextInput->inputField->characterLimit = 50;
    astronautNameTextInput->useBackAsDefault = true;
}

void AstronautEditMenu::AddSuit(RectTransform& column) {
    RectTransform& suits = Make::Area(column, {0, Look::touch});
    const auto addKey = [&](const char* icon, const char* name, Vector2 corner, int step) {
        UIButton& key = Make::Key(suits, icon);
        key.object().name = name;
        key.rect().Pin(corner, {0, 0}, {Look::touch, Look::touch});
        key.onClick.Add(this, [this, step] { StepSuit(step); });
    };
    addKey("left", "Previous Suit", Corner::left, -1);
    addKey("right", "Next Suit", Corner::right, 1);
    suitNameText = Make::Text(suits, "", Look::name);
    // Leaves the width of one key free at either end, where the arrows are pinned.
    suitNameText->rect().Fill(Look::touch, 0, Look::touch, 0);
    suitNameText->align = TextElement::Align::Centre;

    RectTransform& colors = Make::Area(column);
    Grid& grid = colors.object().Add<Grid>();
    grid.columns = 2;
    grid.cellSize = Vector2(ColorSwatchButton::size);
    grid.spacing = Vector2(Look::gap);
    grid.childAlignment = Corner::centre;
    colorPreview_1 = ColorSwatchButton::AddTo(colors);
    colorPreview_2 = ColorSwatchButton::AddTo(colors);
    // A pointer to the member tells PickColor which colour to replace, so one function serves both
    // swatches.
    colorPreview_1->button->onClick.Add(this, [this] { PickColor(&AstronautEditMenu::primaryColor); });
    colorPreview_2->button->onClick.Add(this, [this] { PickColor(&AstronautEditMenu::secondaryColor); });
}

void AstronautEditMenu::AddAnswers(RectTransform& sheet) {
    RectTransform& answers = Make::Answers(sheet);
    ScreenModePlace::AddTo(answers, answerPlaces[0], answerPlaces[1]);
    Make::Button(answers, Loc::Cancel).onClick.Add(this, [this] { menuScreen->Close(); });
    createButton = Make::Button(answers, Loc::Create, Make::Main);
    createButton->onClick.Add(this, &AstronautEditMenu::Create);
    astronautNameTextInput->SubmitBy(*createButton);
    // Made along with the create button; Open then shows one of the two.
    applyButton = Make::Button(answers, Loc::Apply, Make::Main);
    applyButton->onClick.Add(this, &AstronautEditMenu::Apply);
}

// Opening

void AstronautEditMenu::Open_Create(const std::string& defaultName) {
    astronautNameTextInput->backText_Optional = defaultName;
    // The same screen is opened again and again, so what was typed last time has to go.
    astronautNameTextInput->inputField->text.clear();
    astronautNameTextInput->selectNextFrame = Platform::IsPC();
    suitIndex = 0;
    // Reads the suit at suitIndex, so it has to follow the line that sets it.
    TakeDefaultColors();
    Open(nullptr);
}

void AstronautEditMenu::Open_Edit(AstronautManager::Entry entry) {
    const auto& suits = AstronautManager::main->suits.suits;
    // GetSuit returns a reference into this same vector, so the distance from its start is the
    // index: the third suit gives 2. An unknown ID yields the first suit and thus 0, and Apply
    // would then store the ID of that suit.
    suitIndex = std::size_t(&AstronautManager::main->suits.GetSuit(entry->suitID) - suits.data());
    primaryColor = entry->suitPrimaryColor;
    secondaryColor = entry->suitSecondaryColor;
    Open(std::move(entry));
}

void AstronautEditMenu::Open(AstronautManager::Entry entry) {
    edited = std::move(entry);
    const bool isNew = !edited;
    // Switches the parent of the title, so that its whole line leaves the column and not only the
    // words.
    title->rect().parent()->object().SetActive(!isNew);
    if (!isNew) title->text = edited->astronautName;
    nameInputLabel->object().SetActive(isNew);
    astronautNameTextInput->object().SetActive(isNew);
    createButton->object().SetActive(isNew);
    applyButton->object().SetActive(!isNew);
    Refresh();
    menuScreen->SelectButton((isNew ? createButton : applyButton)->object());
    menuScreen->Open();
}

// The suit

const SuitsData::Suit& AstronautEditMenu::Suit() const { return AstronautManager::main->suits.suits[suitIndex]; }

void AstronautEditMenu::StepSuit(int step) {
    const std::size_t count = AstronautManager::main->suits.suits.size();
    // Adding count first lets a step back from 0 come round to the end: with 5 suits, 0 + 5 - 1 =
    // 4. Forward from the last, 4 + 5 + 1 = 10 gives 0. As a size_t the step of -1 is a huge
    // number, but unsigned addition wraps and the sum comes out right.
    suitIndex = (suitIndex + count + std::size_t(step)) % count;
    // Colours picked for the suit before are given up at each step.
    TakeDefaultColors();
    Refresh();
}

void AstronautEditMenu::TakeDefaultColors() {
    primaryColor = Suit().defaultPrimaryColor;
    secondaryColor = Suit().defaultSecondaryColor;
}

void AstronautEditMenu::PickColor(ColorExtended AstronautEditMenu::*color) {
    // The answer comes through this callback, which writes to the member that was pointed at and
    // then shows it.
    ColorSelectMenu::main->Open_ForAstronaut([this, color](const ColorExtended& picked) {
        this->*color = picked;
        Refresh();
    });
}

void AstronautEditMenu::Refresh() {
    suitNameText->text = Suit().GetDisplayName();
    // Asks for a picture in the size at which it is shown, anew after each change of suit or
    // colour.
    suitPreviewImage->texture =
        IconRenderer::main->CreateAstronautIcon(Suit(), primaryColor, secondaryColor, preview, false);
    colorPreview_1->SetColor(primaryColor);
    colorPreview_2->SetColor(secondaryColor);
}

// Answers. A name that is refused leaves this screen open below the message: closing acts on the top one only.

void AstronautEditMenu::Create() {
    AstronautRegisterEntry entry;
    entry.astronautName = astronautNameTextInput->GetText();
    entry.suitID = Suit().suitID;
    entry.suitPrimaryColor = primaryColor;
    entry.suitSecondaryColor = secondaryColor;
    entry.alive = true;
    AstronautManager::main->CreateAstronaut(std::move(entry));
    menuScreen->Close();
}

void AstronautEditMenu::Apply() {
    // Writes straight into the entry that Open_Edit was given, and tells the manager once all
    // three fields are set. The name stays as it is.
    edited->suitID = Suit().suitID;
    edited->suitPrimaryColor = primaryColor;
    edited->suitSecondaryColor = secondaryColor;
    AstronautManager::main->OnAstronautSuitEdited();
    menuScreen->Close();
}
