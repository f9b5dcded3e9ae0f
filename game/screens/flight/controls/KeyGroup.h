// Keys that share one glass panel, stacked or abreast as the panel is shaped, with lines between them.
#pragma once

#include <vector>

#include "game/screens/flight/HudPlaces.h"

class KeyGroup : public Component {
public:
    static KeyGroup& AddTo(RectTransform& hud, const HudPlace& place);

    UIButton& Add(const std::string& icon);
    UIButton& AddWithLamp(const std::string& icon);

    void Show(UIButton& key, bool on);
    float keyHeight = 0;  // a column of such keys shrinks when one is hidden; 0: those left share its height

    void OnFrame() override;

private:
    RectTransform& panel() const { return *object().Get<RectTransform>(); }
    UIButton& Take(UIButton& key, const std::string& name);
    void LevelIcons();
    void Arrange();
    void PlaceKey(std::size_t key, float from, float to, bool isRow);

    std::vector<Ref<UIButton>> keys;
    std::vector<Ref<RectTransform>> lines;  // before each key
    Vector2 arrangedSize{0};
};
