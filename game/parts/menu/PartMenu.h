// The panel that shows a part, or several like ones at once, and lets the player change them. The modules of the parts
// write its rows. Rows that change something follow the rules of the menu: the rocket must have control, time must run
// in real physics, and the building bay remembers every change.
//
//   PartMenu& menu = PartMenu::AddTo(hud, PartMenu::World);
//   menu.Open({&engine}, false);
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/math/Double3.h"
#include "engine/scene/Component.h"
#include "game/ui/dialogs/InfoMenu.h"

class Part;
class UIButton;
struct ClickData;
struct HoldData;

class PartMenu : public Component {
public:
    // Description tells what a part is, in the building bay's list. The other two stand where the player put them.
    enum MenuType { Description, Build, World } type = Description;
    static PartMenu& AddTo(RectTransform& parent, MenuType type);  // closed

    // The first part leads: its name, its mass, and its own rows. Like modules of the others join its modules.
    void Open(const std::vector<Part*>& parts, bool controllingAstronaut);
    void OpenDescription(Part& part);
    void Open(const std::function<void()>& draw);  // rows of another kind
    void Close();
    bool IsOpen() const;
    // Opens beside, above or below a tap. Where it must cover that place, a quick second tap there presses nothing.
    void KeepClearOf(Vector2 tap);

    static constexpr float mostWidth = 600;  // for long words
    float room = mostWidth;                  // where it stands
    Ref<InfoMenu> menu;                      // its onClose hears of every closing and reopening
    Ref<UIButton> partMenuButton;
    std::function<bool()> hasControlCheck;  // of what the open menu shows

    // Rows, from top to bottom
    using Text = std::function<std::string()>;  // read anew every frame
    using Modules = std::vector<Component*>;    // changed by the row: what undo has to remember

    virtual void DrawTitle(const std::string& text);
    virtual void DrawDescription(const std::string& text);
    virtual void DrawBullet(const std::string& line);  // "+ Lighter", "- Weaker" or "* Needs crew"
    virtual void DrawStat(const std::string& label, Text value, HelpType topic);
    virtual void DrawInfo(Text text, bool refresh, InfoType type);
    virtual void DrawSpace(int height);
    virtual void DrawSectionDivider();

    struct Slider {
        std::string label;
        float from = 0, to = 1, step = 0;
        std::function<float()> get;
        std::function<void(float)> set;
        std::function<std::string(float)> text;
        bool round = false;
        std::function<bool()> isShown{};  // none: always
    };
    virtual void DrawSlider(const Modules& modules, Slider slider);

    struct Button {
        Text text;
        std::function<void()> onClick;
        std::function<bool()> enabled{};  // none: always
        bool worksWithoutControl = false;
    };
    virtual void DrawButton(const Modules& modules, Button button);

    struct Checkbox {
        std::string label;
        std::function<bool()> get;
        std::function<void(bool)> set;
        bool worksWithoutControl = false;
    };
    virtual void DrawCheckbox(const Modules& modules, Checkbox checkbox);

    // `fill` writes one seat into its row; `refresh` runs every frame.
    virtual void DrawCrewSeat(const std::function<void(RectTransform& row)>& fill, std::function<void()> refresh);

    // In the building bay it can be undone, and the stages follow.
    static void Change(const Modules& modules, const std::function<void()>& change);

    static constexpr int callOrder = -1;  // before the rows read their parts
    void OnLateFrame() override;

private:
    // What the menu shows
    void DrawPartMenu(const std::vector<Part*>& parts, bool controllingAstronaut);
    void DrawModules(const std::vector<Part*>& parts);
    void DrawBulletPoints(const Part& part);
    void DrawControlFromHere(Part& part);

    // Who may change something
    bool HasControl() const;
    bool CanChange(bool worksWithoutControl, bool showMsg) const;

    // Its place
    void OnHoldDrag(const HoldData& hold);
    void OnDrop(const ClickData& release);
    void FitWidth(float least);
    void TakePlace();
    void StayOnScreen();

    std::vector<Ref<Part>> shown;
    Vector2 screen{0};  // for which it took its place
    Ref<SceneObject> guard;
    double guardedUntil = 0;
};
