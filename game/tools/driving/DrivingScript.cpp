/*
 * Runs a written script against the game as if a player sat there. The constructor parses the text
 * and checks each command against the registered forms, so AddCommand has to come first. Start
 * creates the scripted input and the Play routine, which carries out one command after another.
 * Commands act through that input, find places by the texts on the canvas or by registered
 * finders, and watch the game through GameState. The first failure is logged and ends the script,
 * and the end of the script ends the run.
 */
#include "game/tools/driving/DrivingScript.h"

#include <algorithm>
#include <charconv>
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
#include "game/tools/driving/GameState.h"

namespace {
using Command = DrivingScript::Command;

bool IsNumber(const std::string& word) {
    double value;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    // The whole word must be used up, so "1.5s" is no number, nor is an empty word.
    return error == std::errc() && end == word.data() + word.size();
}

// Splits at blanks outside quotes and drops a comment: tap "New Game" # begin gives the words tap
// and New Game.
std::vector<std::string> Split(std::string_view line) {
    std::vector<std::string> words;
    std::string word;
    // `started` tells an empty quoted word from no word at all, so "" still counts as one.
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

// Created on first use, so commands can register during program start whatever the order in which
// source files are initialised. Places does the same.
std::vector<DrivingScript::Form>& Forms() {
    static std::vector<DrivingScript::Form> forms;
    return forms;
}
// The pointer leads into the list, so it holds only until another command is added.
const DrivingScript::Form* FormOf(const std::string& name) {
    for (const DrivingScript::Form& form : Forms())
        if (form.name == name) return &form;
    return nullptr;
}

using PlaceFinder = std::function<std::optional<Vector2>(const std::string&)>;
std::vector<PlaceFinder>& Places() {
    static std::vector<PlaceFinder> places;
    return places;
}

// Finds mistakes before the first command runs, not ten minutes later.
void Check(const Command& command) {
    const DrivingScript::Form* form = FormOf(command.words[0]);
    if (!form) throw DrivingScript::Wrong(command, "there is no such command");
    // The command's own name doesn't count.
    const std::size_t count = command.words.size() - 1;
    if (count < form->least || count > form->most)
        throw DrivingScript::Wrong(command, std::string("it goes ") + form->usage);
    if (form->check) form->check(command);
}

// "nodes.0.remaining" leads into lists and groups.
const Json* ValueIn(const Json& state, const std::string& path) {
    // Takes the name before the first dot and calls itself with the rest. Without a dot the name
    // is the whole path and its value the answer; null means that a step leads nowhere.
    const std::size_t dot = path.find('.');
    const std::string name = path.substr(0, dot);
    const Json* value = nullptr;
    if (state.is_object() && state.contains(name)) value = &state[name];
    // The order matters: stoul throws on a word that is no number, and the index must be within
    // the list before it is used.
    if (state.is_array() && IsNumber(name) && std::stoul(name) < state.size()) value = &state[std::stoul(name)];
    return !value || dot == std::string::npos ? value : ValueIn(*value, path.substr(dot + 1));
}

// `state` against a word or number of the script. A list holds what one of its values does.
bool Holds(const Json& value, const std::string& comparison, const std::string& wanted) {
    // A value that is null fulfils nothing, not even "=" with the word null.
    if (value.is_null()) return false;
    if (value.is_array())
        return std::ranges::any_of(value, [&](const Json& one) { return Holds(one, comparison, wanted); });
    // Unless both sides are numbers they are compared as text, where only "=" can hold. A boolean
    // is written out first, so it matches the word true or false.
    if (!IsNumber(wanted) || !value.is_number()) {
        const std::string text = value.is_string() ? value.get<std::string>() : value.dump();
        return comparison == "=" && text == wanted;
    }
    const double is = value.get<double>(), other = std::stod(wanted);
    return comparison == "<" ? is < other : comparison == ">" ? is > other : is == other;
}

// Since it was lowest, by a thousandth at least
bool HasRisen(const Json& value, double& lowest) {
    if (!value.is_number()) return false;
    const double is = value.get<double>();
    // The mark follows the value down. From a lowest of 200 it must get above 200.2; the first
    // reading sets the mark and so never counts as a rise.
    lowest = std::min(lowest, is);
    return is > lowest + std::abs(lowest) / 1000;
}
}

void DrivingScript::AddCommand(Form form) { Forms().push_back(std::move(form)); }
void DrivingScript::AddPlaces(PlaceFinder find) { Places().push_back(std::move(find)); }

std::runtime_error DrivingScript::Wrong(const Command& command, const std::string& why) {
    return std::runtime_error("line " + std::to_string(command.line) + ": " + command.text + ": " + why);
}

double DrivingScript::Number(const Command& command, std::size_t word) {
    // Checked first because stod alone would read "12abc" as 12.
    if (!IsNumber(command.words[word])) throw Wrong(command, "\"" + command.words[word] + "\" is no number");
    return std::stod(command.words[word]);
}

std::vector<Command> DrivingScript::Parse(std::string_view script) {
    std::vector<Command> commands;
    int number = 0;
    for (std::size_t at = 0; at < script.size();) {
        // The last line may lack a line break: find then gives npos, and the size of the script is
        // taken instead.
        const std::size_t end = std::min(script.find('\n', at), script.size());
        // Counts empty lines and comments too, so that messages give the line as it stands in the
        // script.
        Command command{++number, {}, std::string(script.substr(at, end - at))};
        at = end + 1;
        try {
            command.words = Split(command.text);
        } catch (const std::exception& error) { throw Wrong(command, error.what()); }
        if (command.words.empty()) continue;
        // Stands outside the try because its errors already name the line; caught there, they
        // would name it twice.
        Check(command);
        commands.push_back(std::move(command));
    }
    return commands;
}

DrivingScript::DrivingScript(std::string name, std::string_view script)
    : name(std::move(name)), commands(Parse(script)) {}
// Play works on this object and must not resume once it is gone.
DrivingScript::~DrivingScript() { routine.Stop(); }

void DrivingScript::Start(int width, int height) {
    // Has to exist before Play starts, as the commands reach for it.
    input = std::make_unique<ScriptedInput>();
    input->Resize(width, height);
    routine = Tasks::Start(Play());
}

// A real window may be smaller than asked for, or change with the settings.
void DrivingScript::FollowWindow() {
    // Without a visible window the size from Start or from a size command stays.
    if (Window::IsOpen() && !Window::IsHidden()) input->Resize(Window::size().x, Window::size().y);
}

Task<> DrivingScript::Play() {
    for (const Command& command : commands) {
        FollowWindow();
        std::string problem;
        try {
            // Inside the try because an action may throw before there is a task, for instance when
            // it looks for a text that isn't on the screen.
            Task<> deed = FormOf(command.words[0])->act(*this, command);
            co_await std::move(deed);
        } catch (const std::exception& error) { problem = error.what(); }
        if (problem.empty()) continue;
        hasFailed = true;
        Log::Error(name + ": " + problem);
        break;
    }
    // If quitting is not yet under way and AskToQuit answers false, the run is ended all the same.
    if (!Frame::quitting && !Frame::AskToQuit()) Frame::quitting = true;  // the end of the script is the end of the run
}

Task<> DrivingScript::Until(Command command) {
    const bool compares = command.words.size() == 5;
    const std::string comparison = compares ? command.words[2] : "=";
    // "until speed > 100 30" compares with > against 100 for 30 seconds; "until speed 100 30" has
    // no comparison and means =.
    const std::string& wanted = command.words[compares ? 3 : 2];
    const double end = Clock::unscaledTime + Number(command, command.words.size() - 1);
    double lowest = std::numeric_limits<double>::max();
    for (;; co_await NextFrame()) {
        // `value` points into this state, so the state has to stay alive until the message below
        // is built.
        const Json state = GameState::Read();
        const Json* value = ValueIn(state, command.words[1]);
        if (value && (wanted == "rises" ? HasRisen(*value, lowest) : Holds(*value, comparison, wanted))) co_return;
        // Looked at after the value, so even 0 seconds allow one try.
        if (Clock::unscaledTime >= end)
            throw Wrong(command, "waited in vain; it is " + (value ? value->dump() : "unknown"));
    }
}

Task<> DrivingScript::Press(int key, double seconds) {
    input->SetKey(key, true);
    // The key is down for at least one frame, even with 0 seconds. The frame after the release
    // lets a second press of the same key count as a new one.
    co_await NextFrame();
    if (seconds > 0) co_await RealSeconds(seconds);
    input->SetKey(key, false);
    co_await NextFrame();
}

Task<> DrivingScript::Click(Vector2 place) {
    co_await PutDown(place);
    co_await NextFrame();
    LetGo();
    co_await NextFrame();
}

Task<> DrivingScript::PutDown(Vector2 place) {
    // A finger is already down with this. The mouse first rests on the place for a frame, so the
    // press doesn't fall into the same frame as the move.
    Move(place);
    if (usesFinger) co_return;
    co_await NextFrame();
    input->SetKey(Key::MouseLeft, true);
}

void DrivingScript::Move(Vector2 to) { usesFinger ? input->Touch(0, to) : input->MoveMouse(to); }
void DrivingScript::LetGo() { usesFinger ? input->Lift(0) : input->SetKey(Key::MouseLeft, false); }

Task<> DrivingScript::Drag(Vector2 from, Vector2 to, double seconds) {
    co_await PutDown(from);
    const double start = Clock::unscaledTime;
    for (double part = 0; part < 1;) {
        co_await NextFrame();
        // Ends at exactly 1, so the last move hits the target. Of 2 seconds, 0.5 give a quarter of
        // the way; 0 seconds jump there after one frame.
        part = seconds > 0 ? std::min(1.0, (Clock::unscaledTime - start) / seconds) : 1;
        Move(from + (to - from) * float(part));
    }
    // Lets the game see the pointer at its target before the release.
    co_await NextFrame();
    LetGo();
    co_await NextFrame();
}

Task<> DrivingScript::TakePicture(std::string file) {
    // Drawing may be switched off during a run; it is switched on just for this picture.
    const bool before = std::exchange(Frame::drawing, true);
    co_await NextFrame();  // a whole one: what is only there to be seen comes first
    co_await EndOfFrame();
    // Put back before reading and writing, so a failure there can't leave it changed.
    Frame::drawing = before;
    const std::string png = Graphics::Screen().Read().ToPng();
    std::ofstream out(file, std::ios::binary);
    out << png;
    // A file that couldn't be opened or written shows here at the latest, and the throw makes the
    // command fail.
    if (!out.flush()) throw std::runtime_error("can't write " + file);
}

Vector2 DrivingScript::Place(const Command& command) const {
    return command.words.size() == 3 ? FromTopLeft(command, 1) : Find(command, 1);
}

Vector2 DrivingScript::Find(const Command& command, std::size_t word) const {
    // Texts on the canvas go before registered places, and those are asked in the order they were
    // added.
    const auto found = Canvas::Find(command.words[word]);
    if (found) return found->centre;
    for (const PlaceFinder& find : Places())
        if (const auto place = find(command.words[word])) return *place;
    std::string seen;
    for (const std::string& text : Canvas::VisibleTexts()) seen += (seen.empty() ? "" : ", ") + text;
    throw Wrong(command, command.words[word] + " is not on the screen; there is: " + seen);
}

Vector2 DrivingScript::FromTopLeft(const Command& command, std::size_t word) const {
    // Scripts count y from the top, the input from the bottom: on a screen 1080 high, 100 becomes
    // 980.
    return {float(Number(command, word)), float(Screen::height()) - float(Number(command, word + 1))};
}
