// Shows a text of the translations in the text beside it, or in the first one below it, in every language.
#pragma once

#include "engine/scene/Component.h"
#include "game/tools/localisation/TranslationVariable.h"

class TranslatedText : public Component {
public:
    static const FieldList& Fields();
    void OnCreated() override;
    void OnStart() override { Refresh(); }

    TranslationVariable selector;  // without a key, the layout's own text stays

private:
    void Refresh();
};
