/*
 * Covers the screen while its list of tasks isn't empty. StartTask and EndTask change the list and
 * call Refresh, which switches the holder, starts taking the backdrop if that hasn't begun, and
 * resets the flags after the last task. OnLateFrame tells Graphics whether the view is covered and
 * writes the text of the newest task. ShownTask ties a task to a scope.
 */
#include "game/tools/ui/dialogs/LoadingMenu.h"

#include <cmath>

#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/effects/Overlay.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "game/tools/ui/Make.h"

COMPONENT(LoadingMenu)

LoadingMenu& LoadingMenu::New(RectTransform& canvas) {
    RectTransform &root = Make::Area(canvas), &holder = Make::Area(root);
    // Only the holder is switched on and off; the menu itself sits on root, above it.
    holder.object().SetActive(false);
    Make::Touch(holder).canBeSelected = false;
    LoadingMenu& menu = root.object().Add<LoadingMenu>();
    menu.loadingScreenHolder = holder.object();
    menu.backdrop = Make::Image(holder, Sprite::Box(), Look::ink);
    Make::Image(holder, Sprite::Box(), Look::ink.WithAlpha(0.5f));
    Make::Icon(holder, "emblem").rect().Pin(Corner::bottomLeft, {60, 56}, {120, 120});
    menu.loadingText = Make::Text(holder, "", Look::name);
    menu.loadingText->rect().Pin(Corner::bottomLeft, {220, 92}, {1000, 300});
    menu.loadingText->lines = TextElement::Lines::Bottom;
    return *(main = menu);
}

LoadingMenu::TaskHandle LoadingMenu::StartTask(Task task) {
    tasks.push_back(std::make_shared<const Task>(std::move(task)));
    Refresh();
    return tasks.back();
}

void LoadingMenu::EndTask(const TaskHandle& task) {
    // A handle that is empty or has already ended matches nothing and changes nothing.
    if (std::erase(tasks, task)) Refresh();
}

void LoadingMenu::Refresh() {
    loadingScreenHolder->SetActive(!tasks.empty());
    // A negative time makes the next late frame write the text without waiting for the pause.
    lastRefreshTime = -1;
    if (tasks.empty()) backdropCaptured = backdropReady = drawsBehind = Graphics::isCovered = false;
    else if (!backdropCaptured) Start(CaptureBackdropAsync());
}

::Task<> LoadingMenu::CaptureBackdropAsync() {
    // Set before the first wait, so a task that starts meanwhile doesn't begin a second capture.
    backdropCaptured = true;
    co_await EndOfFrame();
    // Without drawing there is no picture, and backdropReady stays false.
    if (!Frame::drawing) co_return;
    const Texture& blurred = Overlay::Backdrop();
    const auto kept = std::make_shared<RenderTexture>(blurred.width(), blurred.height());
    FullScreen::Copy(blurred, *kept);
    backdrop->texture = kept;
    backdrop->colour = {};
    backdropReady = true;
}

// The flag is global and would outlast the menu.
void LoadingMenu::OnDestroyed() { Graphics::isCovered = false; }

void LoadingMenu::OnLateFrame() {
    constexpr double pause = 0.3;
    // Waits for the picture before the view counts as covered. DrawBehind lifts this while the
    // menu still shows.
    Graphics::isCovered = backdropReady && !tasks.empty() && !drawsBehind;
    if (tasks.empty() || (lastRefreshTime >= 0 && Clock::unscaledTime - lastRefreshTime < pause)) return;
    lastRefreshTime = Clock::unscaledTime;
    loadingText->text = Describe(*tasks.back());
    // Runs through 0, 1 and 2 dots, one step per written text.
    dotCount = (dotCount + 1) % 3;
}

// "Loading terrain (43%).."
std::string LoadingMenu::Describe(const Task& task) const {
    std::string text = task.name;
    // A progress of 0.426 gives 42.6 and is shown as 43%.
    if (task.progress) text += " (" + std::to_string(std::lround(task.progress() * 100)) + "%)";
    text += std::string(dotCount, '.');
    const auto details = task.subTasks ? task.subTasks() : std::vector<std::string>();
    for (std::size_t i = 0; i < std::min<std::size_t>(details.size(), 5); ++i) text += "\n" + details[i];
    return text;
}

ShownTask::ShownTask(LoadingMenu::Task shown) {
    if (LoadingMenu::main) task = LoadingMenu::main->StartTask(std::move(shown));
}

ShownTask::~ShownTask() {
    // The handle is empty if there was no menu at the start, and the menu may have gone since.
    if (task && LoadingMenu::main) LoadingMenu::main->EndTask(task);
}
