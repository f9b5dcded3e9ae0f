// Plays the game from a text file, one command a line, through the same input as real devices.
//
//   wait 2                       # seconds of frames
//   until scene Game 60          # at most 60 s, else the run fails
//   until altitude > 1000 120    # a value of `state` against a number or word
//   until way = Moon 60          # or one that a list holds; `nodes.0.remaining` is a value within lists and groups
//   until lowest.Mars rises 20   # it has been as low as it gets
//   key Return                   # press and release
//   hold W 1.5
//   tap "Launch"                 # the visible interface element with that text or object name
//   tap 900 500                  # pixels from the top left; so are the others
//   drag 900 500 1200 500 0.5    # or between two names
//   finger                       # taps and drags are those of a finger from here on
//   touch 1 900 500              # finger 1 down or moved, also to a name; `touch 1 up` lifts it
//   pad Gamepad0 0.2             # a gamepad button for so long, or an axis: pad Horizontal -1
//   type "My world"
//   size 1080x1920
//   interface off                # pictures show the scene alone
//   picture pad.png
//   screenshot 3840 2160         # a larger one without the interface, in the folder Screenshots
//   wheel 5                      # notches forward at the pointer; negative: back
//   state                        # prints one line of JSON
//   quit
//
// Rooms add commands of their own with AddCommand (README.md lists them), and things to tap that are no interface
// elements with AddPlaces.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Double3.h"
#include "engine/tasks/Task.h"

class ScriptedInput;

class DrivingScript {
public:
    struct Command {
        int line;
        std::vector<std::string> words;
        std::string text;  // as written, for messages
    };
    struct Form {
        const char *name, *usage;
        std::size_t least, most;                    // words after the name
        std::function<void(const Command&)> check;  // throws Wrong before the script begins; may be none
        std::function<Task<>(DrivingScript&, Command)> act;
    };
    static void AddCommand(Form form);
    // Where something with this name is on the screen, in pixels from the bottom left; none: not there.
    static void AddPlaces(std::function<std::optional<Vector2>(const std::string& name)> find);

    static std::runtime_error Wrong(const Command& command, const std::string& why);
    static double Number(const Command& command, std::size_t word);

    // Throws for an unknown command or a wrong argument, with the line.
    static std::vector<Command> Parse(std::string_view script);

    DrivingScript(std::string name, std::string_view script);
    ~DrivingScript();

    void Start(int width, int height);
    bool IsRunning() const { return routine.IsRunning(); }
    bool failed() const { return hasFailed; }

    // What commands do
    ScriptedInput& devices() { return *input; }
    Task<> Until(Command command);
    Task<> Press(int key, double seconds);
    Task<> Drag(Vector2 from, Vector2 to, double seconds);
    Task<> PutDown(Vector2 place);  // mouse or finger, whichever the script uses
    void Move(Vector2 to);
    void LetGo();
    bool usesFinger = false;
    Task<> Click(Vector2 place);
    Task<> TakePicture(std::string file);
    Vector2 Place(const Command& command) const;                   // of a tap
    Vector2 Find(const Command& command, std::size_t word) const;  // what has that text or name
    Vector2 FromTopLeft(const Command& command, std::size_t word) const;

private:
    void FollowWindow();
    Task<> Play();

    const std::string name;
    const std::vector<Command> commands;
    std::unique_ptr<ScriptedInput> input;
    Routine routine;
    bool hasFailed = false;
};
