/*
 * Builds the panel of the picker and keeps its controls, the preview and the listener in step with
 * currentColor. Each slider changes one value in a copy of the colour and passes it to SetColor,
 * which stores it, repaints and tells onColorChanged. Open fills the controls and takes the
 * callbacks; Close hides the panel, drops the callbacks and reports the last colour. The panel is
 * built once and used again for each opening.
 */
#include "game/tools/paint/ColorPicker.h"

#include "engine/graphics/Material.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/paint/ColorPreviewShader.h"
#include "game/tools/ui/Make.h"

COMPONENT(ColorPicker)

namespace {
constexpr float width = 440, metalness = 0.95f;
enum Bar { Hue, Saturation, Brightness };
// In the order of Bar, so one number picks the slider, its picture and the value it changes.
float ColorExtended::*const measures[] = {&ColorExtended::h, &ColorExtended::s, &ColorExtended::v};
}

ColorPicker& ColorPicker::AddTo(RectTransform& parent, const Place& landscape, const Place& portrait) {
    RectTransform& panel = Make::Panel(parent, landscape, portrait);
    panel.object().name = "Color Picker";
    Make::InColumn(panel, 12, Look::margin);
    panel.object().Add<FitToContent>().width = false;
    // The component sits on the parent, not on the panel, which is switched off whenever the
    // picker is closed.
    ColorPicker& picker = parent.object().Add<ColorPicker>();
    picker.holder = panel;
    picker.Build(panel);
    panel.object().SetActive(false);
    return picker;
}

void ColorPicker::Build(RectTransform& panel) {
    RectTransform& head = Make::Area(panel, {width, 112});
    previewImage = Make::Image(head, Sprite::Disc(), {});
    previewImage->rect().Pin(Corner::left, {0, 0}, {112, 112});
    colorPickerText = Make::Text(head, Loc::Color, Look::name);
    colorPickerText->rect().Fill(132, 0, 0, 0);
    for (int i = 0; i < 3; ++i) bars[i] = AddBar(panel, i);

    RectTransform& metal = Make::Area(panel, {width, 60});
    Make::Text(metal, Loc::Metal).rect().Fill(0, 0, 120, 0);
    metalCheckbox = Make::Toggle(metal);
    metalCheckbox->object().Get<RectTransform>()->Pin(Corner::right, {0, 0}, {104, 60});
    Make::ToggleBy(metal, *metalCheckbox);
    metalCheckbox->onValueChanged.Add(this, &ColorPicker::SetMetal);
    Make::Text(panel, Loc::Smoothness, Look::second, Look::mist);
    smoothnessSlider = Make::Slider(panel);
    smoothnessSlider->onSlide = [this](float value) {
        ColorExtended color = currentColor;
        color.smoothness = value;
        SetColor(color);
    };
    AddButtons(panel);
}

// The colours lie in the track; a line shows the chosen one.
UISlider& ColorPicker::AddBar(RectTransform& panel, int number) {
    RectTransform& area = Make::Area(panel, {width, 60});
    // The slider is given a text for its figures, but with no opacity it never shows.
    TextElement& unseen = Make::Figures(area, "");
    unseen.colour.a = 0;
    UISlider& bar = Make::Slider(area, &unseen);
    bar.slider->colour.a = 0;
    bar.handle->object().Get<ImageElement>()->colour = Look::ink;  // seen on every colour
    Make::Image(*bar.handle, Sprite::Box(), Look::paper).rect().Fill(2, 0, 2, 0);
    selectorImages[number] = bar.object().Get<ImageElement>();
    selectorImages[number]->colour = {};
    // Each bar needs a material of its own, since _Bar tells the shader which of the three values
    // to draw.
    selectorImages[number]->material = std::make_shared<Material>("UI/ColorBar");
    selectorImages[number]->material->Set("_Bar", double(number));
    // Starting from currentColor keeps the other values, metal and smoothness included, as they
    // are.
    bar.onSlide = [this, number](float value) {
        ColorExtended color = currentColor;
        color.*measures[number] = value;
        SetColor(color);
    };
    return bar;
}

void ColorPicker::AddButtons(RectTransform& panel) {
    RectTransform& answers = Make::Answers(panel);
    Make::Button(answers, Loc::Cancel).onClick.Add(this, [this] { Close(false); });
    UIButton& confirm = Make::Button(answers, "", Make::Main);
    confirm.onClick.Add(this, [this] { Close(true); });
    confirmButtonText = confirm.object().FindChild("Text")->Get<TextElement>();
}

// The closed callback must not be empty, because IsOpen goes by it. The changed callback may be,
// and otherwise hears of the starting colour at once, through SetColor.
void ColorPicker::Open(const ColorExtended& color, const std::string& confirmText, Changed changed, Closed closed) {
    onColorChanged = std::move(changed);
    onPickerClosed = std::move(closed);
    confirmButtonText->text = confirmText;
    for (int i = 0; i < 3; ++i) bars[i]->Set(color.*measures[i]);
    smoothnessSlider->Set(color.smoothness);
    metalCheckbox->SetValue(color.IsMetal(), false, false);
    // ShowMetal and not SetMetal: the latter would replace the metal value and saturation of the
    // given colour with its own.
    ShowMetal(color.IsMetal());
    SetColor(color);
    holder->object().SetActive(true);
}

// Whoever hears of it may open it anew.
void ColorPicker::Close(bool confirmed) {
    holder->object().SetActive(false);
    onColorChanged = {};
    // The callback is taken out before it is called. So IsOpen is already false inside it, a new
    // Open from there keeps its callbacks, and a second Close tells nobody.
    if (const Closed tell = std::exchange(onPickerClosed, {})) tell(confirmed, currentColor);
}

bool ColorPicker::IsOpen() const { return bool(onPickerClosed); }

void ColorPicker::SetColor(ColorExtended color) {
    // Brings a hue just below 0 back into range, -0.1 to 0.9, as the bars get the number itself
    // and not a converted colour.
    if (color.h < 0) color.h += 1;
    currentColor = color;
    // Every bar gets the whole colour, because the colours along one depend on the values of the
    // others.
    for (const auto& image : selectorImages) ColorPreviewShader::SetSelectorColor(*image->material, color);
    ColorPreviewShader::ApplyToGraphic(*previewImage, color);
    if (onColorChanged) onColorChanged(color);
}

// Back from metal, the colour is again what the sliders still hold.
void ColorPicker::SetMetal(bool on) {
    // Metal is always grey, so saturation goes to 0 in the colour but not on its slider. A
    // saturation of 0.7 therefore returns when metal is switched off.
    ShowMetal(on);
    ColorExtended color = currentColor;
    color.metal = on ? metalness : 0;
    color.s = 0;
    if (!on)
        for (int i = 0; i < 3; ++i) color.*measures[i] = bars[i]->FillAmount();
    SetColor(color);
}

void ColorPicker::ShowMetal(bool on) {
    // With metal on, brightness is the only one of the three bars left, and the heading says so.
    colorPickerText->text = on ? Loc::Brightness() : Loc::Color();
    for (const Bar bar : {Hue, Saturation}) bars[bar]->object().parent()->parent()->SetActive(!on);
}
