// Covers the screen while something loads: what is going on, over a blurred picture of the last view.
// It is there as long as a task is. Its scene outlives those that are loaded.
//
//   const auto task = LoadingMenu::main->StartTask({.name = Loc::Loading_World(), .progress = [&] { return part; }});
//   ...
//   LoadingMenu::main->EndTask(task);
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/tasks/Task.h"

class ImageElement;
class RectTransform;
class TextElement;

class LoadingMenu : public Component {
public:
    static inline Ref<LoadingMenu> main;
    static LoadingMenu& New(RectTransform& canvas);

    struct Task {
        std::string name;
        std::function<double()> progress{};                    // 0 to 1
        std::function<std::vector<std::string>()> subTasks{};  // the first five are shown
    };
    using TaskHandle = std::shared_ptr<const Task>;
    TaskHandle StartTask(Task task);
    void EndTask(const TaskHandle& task);
    void DrawBehind() { drawsBehind = true; }  // shortly before the end: the first picture takes longest

    // Await it before the last view goes away; else the first task takes the picture.
    ::Task<> CaptureBackdropAsync();

    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    void Refresh();
    std::string Describe(const Task& task) const;

    std::vector<TaskHandle> tasks;  // the newest is shown
    Ref<SceneObject> loadingScreenHolder;
    Ref<TextElement> loadingText;
    Ref<ImageElement> backdrop;
    bool backdropCaptured = false, backdropReady = false, drawsBehind = false;
    int dotCount = 0;
    double lastRefreshTime = -1;
};

// Shows a task for as long as it lives. Nothing happens where there is no loading screen.
class ShownTask {
public:
    explicit ShownTask(LoadingMenu::Task task);
    ShownTask(const ShownTask&) = delete;
    ~ShownTask();

private:
    LoadingMenu::TaskHandle task;
};
