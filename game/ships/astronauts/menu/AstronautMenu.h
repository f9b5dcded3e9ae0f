// The roster as the player sees it: everybody's portrait, and where he is. Here people are hired, dressed and
// discharged; opened for a seat in the building bay, also sent aboard.
#pragma once

#include <functional>
#include <map>

#include "engine/scene/ComponentType.h"
#include "game/ships/astronauts/AstronautManager.h"

class ListSheet;
class MenuScreen;
class RectTransform;
class RenderTexture;
class SelectionGroup;
class TextElement;
class UIButton;

class AstronautMenu : public Component {
public:
    static inline Ref<AstronautMenu> main;
    static AstronautMenu& AddTo(RectTransform& canvas);  // with the screens that it leads to; needs ColorSelectMenu

    // Whoever is chosen takes the seat of that module, as one step that can be undone.
    using TakeSeat = std::function<void(const std::string& name)>;
    void OpenMenu(Component* crewModule = nullptr, TakeSeat takeSeat = nullptr);  // none: only to look at

    static std::shared_ptr<RenderTexture> MakePortrait(const AstronautRegisterEntry& entry);  // may be none
    static std::string GetDefaultName();  // nobody's yet; empty: all are taken
    void OnFrame() override;

private:
    void Close();
    void RebuildList();
    void AddHeading(AstronautState state);
    void AddElement(const std::string& name, AstronautState state);
    std::shared_ptr<RenderTexture> PortraitOf(const AstronautRegisterEntry& entry);
    void AddKeys(RectTransform& row, const std::string& name, bool isFree);
    void Choose(const std::string& name);
    void OpenDischargeAstronautMenu();
    std::string Selected() const;

    Ref<MenuScreen> menuScreen;
    Ref<ListSheet> sheet;
    Ref<SelectionGroup> radioGroup;
    Ref<UIButton> dischargeButton;
    Ref<Component> crewModule;
    TakeSeat seat;
    std::map<std::string, std::shared_ptr<RenderTexture>> portraits;  // by how they look, while the screen is open
};
