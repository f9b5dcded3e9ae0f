// Shows which build this is: "v0.1.0 (a1b2c3)".
#pragma once

#include "engine/scene/Component.h"

class TextElement;

class VersionLabel : public Component {
public:
    static const FieldList& Fields();
    Ref<TextElement> versionText;

    void OnStart() override;
};
