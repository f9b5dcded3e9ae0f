// The commands of driving scripts, each with how it is written and what it does.
#include <algorithm>
#include <cstdio>

#include "engine/frame/Frame.h"
#include "engine/graphics/effects/Overlay.h"
#include "engine/input/ScriptedInput.h"
#include "engine/scene/AtStart.h"
#include "engine/window/Window.h"
#include "game/tools/driving/DrivingScript.h"
#include "game/tools/driving/GameState.h"

namespace {
using Command = DrivingScript::Command;
using Script = DrivingScript;

// Serves twice: as a check while the script is parsed, where only the throw matters, and as the
// lookup when the command runs. Find answers 0 for an unknown name.
int KeyOf(const Command& command, std::size_t word) {
    const int key = Key::Find(command.words[word]);
    if (!key) throw DrivingScript::Wrong(command, "there is no key \"" + command.words[word] + "\"");
    return key;
}

bool IsAxis(const std::string& name) {
    const auto& names = InputDevices::axisNames;
    return std::find(names.begin(), names.end(), name) != names.end();
}

std::pair<int, int> Size(const Command& command) {
    int width, height;
    char end;
    // The extra %c catches anything after the height: "1080x1920" fills two values and passes,
    // "1080x1920px" fills three and is refused.
    if (std::sscanf(command.words[1].c_str(), "%dx%d%c", &width, &height, &end) != 2 || width < 1 || height < 1)
        throw DrivingScript::Wrong(command, "a size looks like 1080x1920");
    return {width, height};
}

// Called for its throw alone; word 0 is the command's name.
void AllNumbers(const Command& command) {
    for (std::size_t i = 1; i < command.words.size(); ++i) Script::Number(command, i);
}

// Three words are a name and two coordinates. A single text can't be checked yet, since what is on
// the screen is known only when the command runs.
void CheckPlace(const Command& command) {
    if (command.words.size() == 3) AllNumbers(command);
}

// Four words mean two texts and the seconds, so only the last must be a number.
void CheckDrag(const Command& command) {
    if (command.words.size() == 4) Script::Number(command, 3);
    else AllNumbers(command);
}

// Five words include a comparison, four leave it out. The wanted value isn't checked because it
// may be a word; the seconds come last in both forms.
void CheckUntil(const Command& command) {
    if (command.words.size() == 5 && command.words[2].find_first_not_of("<>=") != std::string::npos)
        throw Script::Wrong(command, "compare with <, > or =");
    Script::Number(command, command.words.size() - 1);
}

void CheckHold(const Command& command) {
    KeyOf(command, 1);
    Script::Number(command, 2);
}

// Axis names go first, as in Pad; what is no axis must be a key.
void CheckPad(const Command& command) {
    if (!IsAxis(command.words[1])) KeyOf(command, 1);
    Script::Number(command, 2);
}

// Takes the command by value, as a coroutine must own what it uses after a wait: a reference could
// outlive the caller's copy.
Task<> Touch(Script& script, Command command) {
    const int finger = int(Script::Number(command, 1));
    if (command.words.size() == 4) script.devices().Touch(finger, script.FromTopLeft(command, 2));
    else if (command.words[2] == "up") script.devices().Lift(finger);
    else script.devices().Touch(finger, script.Find(command, 2));
    // Gives the game a frame with the new touch before the next command changes it.
    co_await NextFrame();
}

// A button is held for the number's seconds and let go. An axis takes the number as its value and
// keeps it, without a wait of its own.
Task<> Pad(Script& script, Command command) {
    if (!IsAxis(command.words[1])) co_await script.Press(KeyOf(command, 1), Script::Number(command, 2));
    else script.devices().SetAxis(command.words[1], float(Script::Number(command, 2)));
}

Task<> Resize(Script& script, Command command) {
    const auto [width, height] = Size(command);
    Window::Resize({width, height});
    // The scripted devices keep a size of their own, so they are told as well as the window.
    // Before the next command FollowWindow replaces it with the real size of a visible window.
    script.devices().Resize(width, height);
    co_await NextFrame();
}

Task<> Type(Script& script, Command command) {
    script.devices().Type(command.words[1]);
    co_await NextFrame();
}

Task<> Scroll(Script& script, Command command) {
    const double notches = Script::Number(command, 1);
    // One whole notch a frame, in the direction of the sign: -3 turns the wheel by -1 three times,
    // 0 does nothing.
    for (double done = 0; done < std::abs(notches); ++done) {
        script.devices().TurnWheel(notches < 0 ? -1.0f : 1.0f);
        co_await NextFrame();
    }
}

// Fills the list that Parse checks scripts against, so it has to run before a script is
// constructed. Each row holds name, usage, least and most number of words after the name, the
// check made while parsing, and the action. An empty check means that only the word count is
// tested.
AT_START {
    const Script::Form forms[] = {
        {"wait", "wait SECONDS", 1, 1, AllNumbers,
         [](Script&, Command command) -> Task<> { co_await RealSeconds(Script::Number(command, 1)); }},
        {"until", "until VALUE [< | > | =] WANTED SECONDS", 3, 4, CheckUntil,
         [](Script& script, Command command) { return script.Until(command); }},
        {"key", "key NAME", 1, 1, [](const Command& command) { KeyOf(command, 1); },
         [](Script& script, Command command) { return script.Press(KeyOf(command, 1), 0); }},
        {"hold", "hold KEY SECONDS", 2, 2, CheckHold,
         [](Script& script, Command command) { return script.Press(KeyOf(command, 1), Script::Number(command, 2)); }},
        {"tap", "tap \"TEXT\" or tap X Y", 1, 2, CheckPlace,
         [](Script& script, Command command) { return script.Click(script.Place(command)); }},
        {"drag", "drag X Y X Y SECONDS or drag \"FROM\" \"TO\" SECONDS", 3, 5, CheckDrag,
         [](Script& script, Command command) {
             // Tells the forms apart by the same word count as CheckDrag; keep the two in step.
             const bool isNamed = command.words.size() == 4;
             const double seconds = Script::Number(command, command.words.size() - 1);
             if (isNamed) return script.Drag(script.Find(command, 1), script.Find(command, 2), seconds);
             return script.Drag(script.FromTopLeft(command, 1), script.FromTopLeft(command, 3), seconds);
         }},
        {"finger", "finger", 0, 0, {}, [](Script& script, Command) -> Task<> {
             // Stays set for the commands that follow: tap and drag then use finger 0 instead of
             // the mouse.
             script.usesFinger = true;
             co_return;
         }},
        {"touch", "touch FINGER X Y, touch FINGER \"TEXT\" or touch FINGER up", 2, 3,
         [](const Command& command) {
             if (command.words.size() == 4) AllNumbers(command);
         },
         Touch},
        {"pad", "pad BUTTON SECONDS or pad AXIS VALUE", 2, 2, CheckPad, Pad},
        {"type", "type \"TEXT\"", 1, 1, {}, Type},
        {"size", "size WIDTHxHEIGHT", 1, 1, [](const Command& command) { Size(command); }, Resize},
        {"wheel", "wheel NOTCHES", 1, 1, AllNumbers, Scroll},
        {"picture",
         "picture FILE",
         1,
         1,
         {},
         [](Script& script, Command command) { return script.TakePicture(command.words[1]); }},
        {"state",
         "state",
         0,
         0,
         {},
         [](Script&, Command) -> Task<> {
             std::printf("%s\n", GameState::ToLine().c_str());
             // Output into a pipe is usually buffered in blocks; this lets a reader see the line
             // at once.
             std::fflush(stdout);
             co_return;
         }},
        {"interface", "interface on or interface off", 1, 1, {}, [](Script&, Command command) -> Task<> {
             // Keeps the drawing function while the interface is off, so that it can be put back.
             static std::function<void()> drawing;
             // Swaps only if the wish differs from the present state. A second "off" would
             // otherwise bring the interface back.
             if ((command.words[1] == "on") == !Overlay::draw) std::swap(drawing, Overlay::draw);
             co_return;
         }},
        {"quit", "quit", 0, 0, {}, [](Script&, Command) -> Task<> {
             Frame::AskToQuit();
             co_return;
         }}};
    for (const Script::Form& form : forms) Script::AddCommand(form);
};
}
