// A panel of rows that its owner writes from top to bottom: what a part is, does and lets the player change.
// Rows that are alive read their values anew every frame. Clear it, then open it again to show something else.
//
//   menu.Clear();
//   menu.Open([&] {
//       menu.DrawTitle(part.displayName);
//       menu.DrawStat("Mass:", [&] { return Units::ToMassString(part.mass, true); }, true, HelpType::Mass);
//   });
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "game/tools/ui/dialogs/HelpType.h"

class RectTransform;
class TextElement;
class UIButton;

enum class InfoType { Info, Warning };

class InfoMenu : public Component {
public:
    using Text = std::function<std::string()>;

    void Open(const std::function<void()>& draw);
    void Clear();
    std::vector<std::function<void()>> onClose;  // each once, at the next clearing

    // Texts
    void DrawTitle(const std::string& text);
    void DrawSection(const std::string& text);
    void DrawDescription(const std::string& text);
    void DrawBullet(const std::string& line);  // "+ Lighter", "- Weaker" or "* Needs crew"
    void DrawStat(const std::string& label, Text value, bool isLive, HelpType topic);
    void DrawInfo(Text text, bool isLive, InfoType type);
    void DrawSectionDivider();
    void DrawSpace(int height);
    void DropSpaceAtEnd();  // if the last row is one

    // Controls. `can...` may be left out.
    struct Slider {
        std::string label;
        float from = 0, to = 1;  // what the ends stand for
        std::function<float()> get;
        std::function<void(float)> set;
        std::function<std::string(float)> text;
        bool round = false;
        float step = 0.05f;
        std::function<bool(bool showMsg)> canSlide{};
        std::function<void()> onSlideStart{};
        std::function<bool()> isShown{};
    };
    void DrawSlider(const Slider& slider);
    UIButton& DrawButton(Text text, std::function<void()> onClick, std::function<bool()> canClick = {});
    void DrawCheckbox(const std::string& label, std::function<bool()> get, std::function<void(bool)> set,
                      std::function<bool()> canToggle = {});

    float WantedWidth() const;  // so that no label is cut

    // For rows of other kinds
    RectTransform& AddRow(float height);
    void KeepAlive(std::function<void()> refresh);  // every frame until the next clearing

    void OnLateFrame() override;

private:
    RectTransform& Keep(RectTransform& row);
    TextElement& AddValue(RectTransform& row, const std::string& label, float size, float left);
    std::vector<Ref<SceneObject>> elements;
    std::vector<std::function<void()>> onRunUpdate;
    std::vector<std::function<float()>> widths;  // of the rows
};
