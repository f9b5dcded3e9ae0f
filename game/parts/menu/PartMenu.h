// What modules write into the menu of their part, row by row.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/ui/dialogs/HelpType.h"

class Component;

class PartMenu {
public:
    enum MenuType { Description, Build, World } type = Description;
    using Text = std::function<std::string()>;  // read anew every frame
    using Modules = std::vector<Component*>;    // changed by the row: what undo has to remember

    virtual void DrawDescription(const std::string& text) = 0;
    virtual void DrawStat(const std::string& label, Text value, HelpType topic) = 0;
    virtual void DrawSpace(int height) = 0;

    struct Slider {
        std::string label;
        float from = 0, to = 1, step = 0;
        std::function<float()> get;
        std::function<void(float)> set;
        std::function<std::string(float)> text;
    };
    virtual void DrawSlider(const Modules& modules, Slider slider) = 0;

    struct Button {
        Text text;
        std::function<void()> onClick;
        std::function<bool()> enabled{};  // none: always
        bool worksWithoutControl = false;
    };
    virtual void DrawButton(const Modules& modules, Button button) = 0;

    struct Checkbox {
        std::string label;
        std::function<bool()> get;
        std::function<void(bool)> set;
        bool worksWithoutControl = false;
    };
    virtual void DrawCheckbox(const Modules& modules, Checkbox checkbox) = 0;

protected:
    ~PartMenu() = default;
};
