/*
 * Reads the words of the command line from left to right into an Options. A word it doesn't know
 * or a missing value throws, and main prints the message. When an option comes twice, the later
 * one counts.
 */
#include "game/screens/app/Options.h"

#include <cstdio>
#include <stdexcept>

const char* Options::Help() {
    return "./play [options]\n"
           "  --drive FILE       let a script play (see game/tools/driving/README.md)\n"
           "  --headless         without a window, as fast as it can\n"
           "  --size 1920x1080   of the window or picture, in this run\n"
           "  --scene NAME       begin there: Game is the first world's flight, or its pad\n"
           "  --data FOLDER      keep saves and settings in this folder\n"
           "  --platform NAME    Steam_PC or Mobile: the layout of the controls\n";
}

Options Options::Parse(const std::vector<std::string>& words) {
    Options options;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string& word = words[i];
        // Takes the next word whatever it looks like and moves i past it: in "--drive --headless"
        // the script file is named "--headless", and the run is not headless.
        const auto value = [&]() -> const std::string& {
            if (i + 1 >= words.size()) throw std::runtime_error(word + " needs a value");
            return words[++i];
        };
        if (word == "--drive") options.drive = value();
        else if (word == "--scene") options.scene = value();
        else if (word == "--data") options.data = value();
        else if (word == "--platform") options.platform = value();
        else if (word == "--headless") options.headless = true;
        else if (word == "--help") options.help = true;
        else if (word == "--size") {
            options.hasSize = true;
            char end;
            // The %c is there to catch a rest after the height: "1920x1080" fills two fields and
            // passes, "1920x1080p" fills three and throws. Each side may be 1 to 16384.
            if (std::sscanf(value().c_str(), "%dx%d%c", &options.width, &options.height, &end) != 2 ||
                options.width < 1 || options.height < 1 || options.width > 16384 || options.height > 16384)
                throw std::runtime_error("--size takes a width and a height: 1920x1080");
        } else throw std::runtime_error("unknown option " + word + "\n" + Help());
    }
    // Reached with --help too, which is only noted: a wrong word after it still throws.
    return options;
}
