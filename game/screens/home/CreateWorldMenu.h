// Names a new world and tells what can be chosen for it. What doesn't exist yet can be looked at already.
#pragma once

#include <string>

#include "engine/scene/ComponentType.h"

class MenuScreen;
class RectTransform;
class SelectionGroup;
class TextElement;
class TextInputElement;
class TranslationText;

class CreateWorldMenu : public Component {
public:
    static inline Ref<CreateWorldMenu> main;  // of the scene
    static CreateWorldMenu& AddTo(RectTransform& canvas);
    void Open();

    void OnFrame() override;

private:
    struct Choice {
        TranslationText (*name)(), (*info)();
        bool comesLater = false;  // with an update: nobody can choose it yet
    };
    Ref<SelectionGroup> AddChoices(RectTransform& list, std::vector<Choice> choices);
    void CreateFromMenu();

    Ref<MenuScreen> menuScreen;
    Ref<RectTransform> list;
    Ref<TextInputElement> worldNameTextInput;
    Ref<SelectionGroup> modeGroup, difficultyGroup, cheatsGroup;
};
