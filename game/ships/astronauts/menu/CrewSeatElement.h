// One seat in the part menu: who sits there, and what can be done with the seat. In the
// building bay somebody takes it or leaves it, in flight its owner goes outside, and who is outside can come in.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/parts/crew/CrewModule.h"

class ImageElement;
class TextElement;
class UIButton;

class CrewSeatElement final : public Component {
public:
    // Without a hatch of its own, a cabin has no way out here.
    static void Draw(PartMenu& menu, CrewModule& crew, int seat, HatchModule* hatch = nullptr);

    void Refresh();  // every frame

private:
    void Fill();
    UIButton& AddKey(const std::string& icon, const std::string& name, void (CrewSeatElement::*onClick)());

    void ShowPortrait();

    void OnAdd();
    void OnRemove();
    void OnExit();
    void OnBoard();
    CrewModule::Seat& seat() const { return crew->seats[index]; }

    Ref<CrewModule> crew;
    int index = 0;
    Ref<HatchModule> hatch;
    Ref<ImageElement> icon, portrait;
    Ref<TextElement> name;
    std::string pictured;  // who, and what he wears
    Ref<UIButton> build_AddButton, build_RemoveButton, exitButton, boardButton;
};
