/*
 * Runs a text script that works keys, pointer and touches, waits for game state and takes
 * pictures. The whole text is split and checked when the object is made, so a mistake found there
 * throws before anything has run. Start makes the scripted input, then begins a coroutine that
 * carries out one command after another. The first one that throws is logged and marks the run as
 * failed. Either way the script then ends the program.
 */
#include "game/developer/DrivingScript.h"

#include <charconv>
#include <cstdio>
#include <fstream>

#include <nlohmann/json.hpp>

#include "engine/canvas/Canvas.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/input/ScriptedInput.h"
#include "engine/log/Log.h"
#include "engine/window/Window.h"
#include "game/developer/GameState.h"

namespace {
using Command = DrivingScript::Command;

std::runtime_error Wrong(const Command& command, const std::string& why) {
    return std::runtime_error("line " + std::to_string(command.line) + ": " + command.text + ": " + why);
}

// The whole word has to be used up: "12" is a number, "12s" and an empty word are not.
bool IsNumber(const std::string& word) {
    double value;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    return error == std::errc() && end == word.data() + word.size();
}

double Number(const Command& command, std::size_t word) {
    if (!IsNumber(command.words[word])) throw Wrong(command, "\"" + command.words[word] + "\" is no number");
    return std::stod(command.words[word]);
}

int KeyOf(const Command& command, std::size_t word) {
    const int key = Key::Find(command.words[word]);
    if (!key) throw Wrong(command, "there is no key \"" + command.words[word] + "\"");
    return key;
}

bool IsAxis(const std::string& name) {
    const auto& names = InputDevices::axisNames;
    return std::find(names.begin(), names.end(), name) != names.end();
}

std::pair<int, int> Size(const Command& command) {
    int width, height;
    char end;
    // The extra %c catches what follows the size: "1080x1920" fills two values, "1080x1920p" three
    // and "1080" one, and only two will do.
    if (std::sscanf(command.words[1].c_str(), "%dx%d%c", &width, &height, &end) != 2 || width < 1 || height < 1)
        throw Wrong(command, "a size looks like 1080x1920");
    return {width, height};
}

// Blanks part words unless they stand in quotes, and # outside quotes ends the line. So tap "New
// game" # start gives the two words tap and New game.
std::vector<std::string> Split(std::string_view line) {
    std::vector<std::string> words;
    std::string word;
    // Kept apart from the word itself, so that "" still counts as an empty word.
    bool quoted = false, started = false;
    for (const char c : line) {
        if (c == '"') quoted = !quoted, started = true;
        else if (c == '#' && !quoted) break;
        else if (!quoted && (c == ' ' || c == '\t' || c == '\r')) {
            if (started) words.push_back(std::exchange(word, ""));
            started = false;
        } else word += c, started = true;
    }
    if (quoted) throw std::runtime_error("a closing \" is missing");
    if (started) words.push_back(word);
    return words;
}

// Finds mistakes before the first command runs, not ten minutes later.
void Check(const Command& command) {
    const struct {
        const char *name, *usage;
        std::size_t least, most;
    } known[] = {{"wait", "wait SECONDS", 1, 1},
                 {"until", "until VALUE [< | > | =] WANTED SECONDS", 3, 4},
                 {"key", "key NAME", 1, 1},
                 {"hold", "hold KEY SECONDS", 2, 2},
                 {"tap", "tap \"TEXT\" or tap X Y", 1, 2},
                 {"drag", "drag X Y X Y SECONDS", 5, 5},
                 {"touch", "touch FINGER X Y or touch FINGER up", 2, 3},
                 {"pad", "pad BUTTON SECONDS or pad AXIS VALUE", 2, 2},
                 {"type", "type \"TEXT\"", 1, 1},
                 {"size", "size WIDTHxHEIGHT", 1, 1},
                 {"picture", "picture FILE", 1, 1},
                 {"state", "state", 0, 0},
                 {"quit", "quit", 0, 0}};
    const std::string& name = command.words[0];
    const std::size_t count = command.words.size() - 1;
    const auto form =
        std::find_if(std::begin(known), std::end(known), [&](const auto& one) { return one.name == name; });
    if (form == std::end(known)) throw Wrong(command, "there is no such command");
    if (count < form->least || count > form->most) throw Wrong(command, std::string("it goes ") + form->usage);

    if (name == "key" || name == "hold") KeyOf(command, 1);
    if (name == "pad" && !IsAxis(command.words[1])) KeyOf(command, 1);
    if (name == "size") Size(command);
    if (name == "until" && count == 4 && command.words[2].find_first_not_of("<>=") != std::string::npos)
        throw Wrong(command, "compare with <, > or =");
    const bool allNumbers =
        name == "wait" || name == "drag" || (name == "tap" && count == 2) || (name == "touch" && count == 3);
    // Commands made up of numbers are checked from word 1 on; until, hold and pad only in their
    // last word, the seconds or axis value. Without arguments i starts at 0 and the loop doesn't
    // run.
    for (std::size_t i = allNumbers ? 1 : count; i <= count && i > 0; ++i)
        if (allNumbers || name == "until" || name == "hold" || name == "pad") Number(command, i);
}

// `state` against a word or number of the script.
bool Holds(const Json& value, const std::string& comparison, const std::string& wanted) {
    if (value.is_null()) return false;
    // If either side isn't a number, they are compared as text and only = can hold: true in the
    // state matches the word true.
    if (!IsNumber(wanted) || !value.is_number()) {
        const std::string text = value.is_string() ? value.get<std::string>() : value.dump();
        return comparison == "=" && text == wanted;
    }
    const double is = value.get<double>(), other = std::stod(wanted);
    return comparison == "<" ? is < other : comparison == ">" ? is > other : is == other;
}
}

std::vector<Command> DrivingScript::Parse(std::string_view script) {
    std::vector<Command> commands;
    int number = 0;
    for (std::size_t at = 0; at < script.size();) {
        const std::size_t end = std::min(script.find('\n', at), script.size());
        // Empty and comment lines are counted too, so that messages give the number an editor
        // shows.
        Command command{++number, {}, std::string(script.substr(at, end - at))};
        at = end + 1;
        // Split doesn't know the line, so its errors get it here; Check stands outside because its
        // errors already carry it.
        try {
            command.words = Split(command.text);
        } catch (const std::exception& error) { throw Wrong(command, error.what()); }
        if (command.words.empty()) continue;
        Check(command);
        commands.push_back(std::move(command));
    }
    return commands;
}

DrivingScript::DrivingScript(std::string name, std::string_view script)
    : name(std::move(name)), commands(Parse(script)) {}
// The coroutine uses the commands and input of this object and must not outlive them.
DrivingScript::~DrivingScript() { routine.Stop(); }

void DrivingScript::Start(int width, int height) {
    input = std::make_unique<ScriptedInput>();
    input->Resize(width, height);
    routine = Tasks::Start(Play());
}

Task<> DrivingScript::Play() {
    for (const Command& command : commands) {
        std::string problem;
        try {
            co_await Carry(command);
        } catch (const std::exception& error) { problem = error.what(); }
        if (problem.empty()) continue;
        hasFailed = true;
        Log::Error(name + ": " + problem);
        break;
    }
    // An AskToQuit that returns false doesn't keep the program running: the flag is then set
    // directly.
    if (!Frame::quitting && !Frame::AskToQuit()) Frame::quitting = true;  // the end of the script is the end of the run
}

// Takes its command by value, so that the copy lives in the coroutine and words and what stay
// valid over all waits.
Task<> DrivingScript::Carry(Command command) {
    const auto& words = command.words;
    const std::string& what = words[0];
    if (what == "wait") co_await RealSeconds(Number(command, 1));
    else if (what == "until") co_await Until(command);
    else if (what == "key") co_await Press(KeyOf(command, 1), 0);
    else if (what == "hold") co_await Press(KeyOf(command, 1), Number(command, 2));
    else if (what == "tap") co_await Click(Place(command));
    else if (what == "drag") co_await Drag(FromTopLeft(command, 1), FromTopLeft(command, 3), Number(command, 5));
    else if (what == "touch") {
        if (words.size() == 4) input->Touch(int(Number(command, 1)), FromTopLeft(command, 2));
        else input->Lift(int(Number(command, 1)));
        co_await NextFrame();
    } else if (what == "pad") {
        // A button is let go after its seconds, but an axis keeps its value until a later command
        // sets it. Setting one takes no frame, so two pad lines in a row act together.
        if (!IsAxis(words[1])) co_await Press(KeyOf(command, 1), Number(command, 2));
        else input->SetAxis(words[1], float(Number(command, 2)));
    } else if (what == "type") {
        input->Type(words[1]);
        co_await NextFrame();
    } else if (what == "size") {
        const auto [width, height] = Size(command);
        Window::Resize({width, height});
        input->Resize(width, height);
        co_await NextFrame();
    } else if (what == "picture") co_await TakePicture(words[1]);
    else if (what == "state") std::printf("%s\n", GameState::ToLine().c_str()), std::fflush(stdout);
    else if (what == "quit") Frame::AskToQuit();
}

Task<> DrivingScript::Until(Command command) {
    const bool compares = command.words.size() == 5;
    const std::string comparison = compares ? command.words[2] : "=";
    const std::string& wanted = command.words[compares ? 3 : 2];
    const double end = Clock::unscaledTime + Number(command, command.words.size() - 1);
    // Looks before it tests the time, so even 0 seconds give the condition one chance. The state
    // is read anew each frame.
    for (;; co_await NextFrame()) {
        const Json state = GameState::Read();
        const auto value = state.find(command.words[1]);
        if (value != state.end() && Holds(*value, comparison, wanted)) co_return;
        if (Clock::unscaledTime >= end)
            throw Wrong(command, "waited in vain; it is " + (value == state.end() ? "unknown" : value->dump()));
    }
}

// Holds the key for one frame at the least, then for the seconds on top. The frame after the
// release keeps a second press of the same key from merging with this one.
Task<> DrivingScript::Press(int key, double seconds) {
    input->SetKey(key, true);
    co_await NextFrame();
    if (seconds > 0) co_await RealSeconds(seconds);
    input->SetKey(key, false);
    co_await NextFrame();
}

Task<> DrivingScript::Click(Vector2 place) {
    input->MoveMouse(place);
    co_await NextFrame();
    co_await Press(Key::MouseLeft, 0);
}

Task<> DrivingScript::Drag(Vector2 from, Vector2 to, double seconds) {
    input->MoveMouse(from);
    co_await NextFrame();
    input->SetKey(Key::MouseLeft, true);
    const double start = Clock::unscaledTime;
    for (double part = 0; part < 1;) {
        co_await NextFrame();
        // Follows the clock, not the number of frames: with 2 seconds, after 0.5 the part is 0.25,
        // and a way from 100 to 500 has come to 200. At 0 seconds it jumps to the end.
        part = seconds > 0 ? std::min(1.0, (Clock::unscaledTime - start) / seconds) : 1;
        input->MoveMouse(from + (to - from) * float(part));
    }
    // A frame at rest on the goal, so that the release comes after the last move.
    co_await NextFrame();
    input->SetKey(Key::MouseLeft, false);
    co_await NextFrame();
}

Task<> DrivingScript::TakePicture(std::string file) {
    // The run may go without drawing; this frame is drawn, and then the former setting comes back.
    const bool before = std::exchange(Frame::drawing, true);
    co_await EndOfFrame();
    Frame::drawing = before;
    const std::string png = Graphics::Screen().Read().ToPng();
    std::ofstream out(file, std::ios::binary);
    out << png;
    // One check covers all: a stream that failed to open or write stays failed until here.
    if (!out.flush()) throw std::runtime_error("can't write " + file);
}

Vector2 DrivingScript::Place(const Command& command) const {
    if (command.words.size() == 3) return FromTopLeft(command, 1);
    const auto found = Canvas::Find(command.words[1]);
    if (found) return found->centre;
    std::string seen;
    for (const std::string& text : Canvas::VisibleTexts()) seen += (seen.empty() ? "" : ", ") + text;
    throw Wrong(command, "it is not on the screen; there is: " + seen);
}

// Scripts count y down from the top, the input up from the bottom: at a height of 1920, y 100
// becomes 1820. The height is read at each call, so it follows a size command.
Vector2 DrivingScript::FromTopLeft(const Command& command, std::size_t word) const {
    return {float(Number(command, word)), float(Screen::height()) - float(Number(command, word + 1))};
}
