/*
 * Lays out the table of actions as rows of key buttons, for the keyboard or the gamepad, and lets
 * each button edit its key in settingsCopy. The table holds functions that find a binding in
 * whatever settings they are given, so one table serves both devices. AddTo sets holder and
 * isForGamepad before it adds rows, because the rows depend on both. Opening and resetting both
 * replace the copy and then refresh the texts on the buttons.
 */
#include "game/tools/settings/menu/KeybindingsTab.h"

#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/input/KeybindingElement.h"

COMPONENT(KeybindingsTab)

namespace {
using K = KeybindingSettings;

enum class List { Both, Keyboard, Gamepad };

// The three kinds of entry differ by what is left out: title and bindings make a row of keys, a
// title alone makes a heading, and neither makes a gap.
struct Entry {
    TranslationText (*title)() = nullptr;
    std::span<KeyBinding> (*bindings)(K&) = nullptr;  // none: a heading, or without a title a gap
    List list = List::Both;
};

// Gives each field a plain function of its own, which a constant table can point to. A single key
// and an array of keys both come out as a span, so rows need not tell them apart.
template <auto field> std::span<KeyBinding> Of(K& settings) { return settings.Of<field>(); }

// The order here is the order on the screen. Everything from Rocket_Controls on lands in the right
// column, so an action for vessels has to come after it and one for the building bay before it.
const Entry entries[] = {
    {Loc::Save_Load, Of<&K::saveLoad>, List::Keyboard},
    {Loc::Camera_Zoom, Of<&K::cameraZoom>, List::Gamepad},
    {Loc::Enable_Trigger_Zoom, Of<&K::enableTriggerZoom>, List::Gamepad},
    {Loc::Build_Controls},
    {Loc::Select_All, Of<&K::selectAll>},
    {Loc::Delete, Of<&K::deleteSelected>},
    {},
    {Loc::Rotate_Part, Of<&K::rotatePart>},
    {Loc::Flip_Part, Of<&K::flipPart>},
    {},
    {Loc::Undo, Of<&K::undo>},
    {Loc::Redo, Of<&K::redo>},
    {Loc::Game},
    {Loc::Toggle_Map, Of<&K::toggleMap>},
    {Loc::Timewarp, Of<&K::timewarp>},
    {Loc::Switch_Rocket, Of<&K::switchRocket>},
    {Loc::Rocket_Controls},
    {Loc::Toggle_Ignition, Of<&K::toggleIgnition>},
    {Loc::Adjust_Throttle, Of<&K::adjustThrottle>},
    {Loc::Min_Max_Throttle, Of<&K::minMaxThrottle>, List::Keyboard},
    {Loc::Activate_Stage, Of<&K::activateStage>},
    {Loc::Toggle_RCS, Of<&K::toggleRCS>},
    {},
    {Loc::Pitch, Of<&K::pitch>},
    {Loc::Yaw, Of<&K::yaw>},
    {Loc::Roll, Of<&K::roll>},
    {Loc::Docking_Controls},
    {Loc::Forward, Of<&K::dockingForward>},
    {Loc::Horizontal, Of<&K::dockingHorizontal>},
    {Loc::Vertical, Of<&K::dockingVertical>},
    {Loc::Sync_Velocity, Of<&K::dockingSyncVelocity>},
    {Loc::Rover_Controls},
    {Loc::Driving, Of<&K::roverDriving>},
    {Loc::Steering, Of<&K::roverSteering>},
    {Loc::Astronaut_Controls},
    {Loc::Horizontal, Of<&K::astronautHorizontal>},
    {Loc::Forward, Of<&K::astronautForward>},
    {Loc::Vertical, Of<&K::astronautVertical>},
    {Loc::Jump, Of<&K::astronautJump>},
    {Loc::Toggle_Thrusters, Of<&K::astronautToggleThrusters>},
    {Loc::Sync_Velocity, Of<&K::astronautSyncVelocity>},
};

constexpr float gap = 24;
}

KeybindingsTab& KeybindingsTab::AddTo(RectTransform& left, RectTransform& right, SceneObject& holder, bool forGamepad) {
    KeybindingsTab& tab = left.object().Add<KeybindingsTab>();
    tab.holder = holder;
    tab.isForGamepad = forGamepad;
    // Gives the copy a set of bindings until OnOpenMenu brings the player's own. The number of
    // buttons doesn't depend on it, as the field types fix how many keys an action has.
    tab.settingsCopy = KeybindingSettings::Defaults(forGamepad);
    Make::Heading(left, forGamepad ? Loc::GamePad_Keybindings : Loc::Keyboard_Binding);
    tab.AddBindingRows(left, right);
    Make::Space(right, gap);
    // Resetting changes only the copy, by the same way as opening the menu. The saved keys stay
    // until the player applies the settings.
    Make::Button(right, forGamepad ? Loc::Reset_Gamepad_Bindings : Loc::Reset_Key_Bindings, Make::Plain, "reset")
        .onClick.Add(&tab, [&tab] { tab.OnOpenMenu(KeybindingSettings::Defaults(tab.isForGamepad)); });
    Make::Space(right, gap);
    return tab;
}

// The building bay and the game as a whole stand left, all vessels right.
void KeybindingsTab::AddBindingRows(RectTransform& left, RectTransform& right) {
    bool isRight = false;
    for (const auto& [title, bindings, place] : entries) {
        // Titles are compared as function pointers. Once set, the flag stays set for the rest of
        // the table.
        isRight |= title == Loc::Rocket_Controls;
        RectTransform& list = isRight ? right : left;
        // Leaves out what belongs to the other device alone: the gamepad's tab skips Save_Load,
        // the keyboard's skips Camera_Zoom. Entries marked Both pass in either tab.
        if (place == (isForGamepad ? List::Keyboard : List::Gamepad)) continue;
        if (bindings) CreateKeybinding(list, title, bindings);
        else title ? Make::Heading(list, title) : Make::Space(list, gap);
    }
}

void KeybindingsTab::CreateKeybinding(RectTransform& list, TranslationText (*title)(), Getter bindings) {
    RectTransform& place = Make::Setting(list, title);
    Row& row = Make::InRow(place);
    row.stretchWidth = true;
    row.padding.bottom = row.padding.top = Look::gap / 2;  // keys of neighbouring rows keep apart
    // One button per key: undo gets one, pitch two, flipPart four.
    for (std::size_t i = 0; i < bindings(settingsCopy).size(); ++i) {
        UIButton& button = Make::Button(place, "");
        // Shorter by one gap, which the half gaps of padding above and below take up.
        button.object().Get<LayoutItem>()->height = place.height() - Look::gap;
        TextElement& text = *button.object().GetBelow<TextElement>(true);
        text.size = Look::small;
        text.wrap = false;
        KeybindingElement& element = button.object().Add<KeybindingElement>([&](KeybindingElement& made) {
            made.button = button;
            made.text = text;
        });
        // The element gets a way to its key, not the key itself. It yields a reference into
        // settingsCopy, so it finds the bindings last put there and a change through it lands in
        // the copy. The index is captured by value, since the loop variable is gone by then.
        element.Initialize(*holder, [this, bindings, i]() -> KeyBinding& { return bindings(settingsCopy)[i]; });
        bindingElements.push_back(element);
    }
}

void KeybindingsTab::OnOpenMenu(const KeybindingSettings& settings) {
    settingsCopy = settings;
    // The buttons don't notice that the copy was replaced, so each has to be told.
    for (const auto& element : bindingElements) element->UpdateText();
}
