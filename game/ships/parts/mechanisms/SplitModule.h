// A part that comes apart into named pieces when it is used. Each piece is a copy of the part that remembers which one
// it is, shows that one alone and keeps what hung on it. Impulses in kN s.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"
#include "game/tools/audio/AudioClip.h"

class SplitModule final : public Component,
                          public I_HasPart,
                          public IInitializePartModule,
                          public I_PartVariables,
                          public I_PartMenu_Multiples<SplitModule> {
public:
    struct Fragment {
        std::string fragmentName, magnet;  // the attachment point that it keeps; may be none
        Vector3 separationForce{0};        // an impulse along the part's own axes
        std::vector<Ref<SceneObject>> toEnable, toDisable;
        FIELDS(Fragment, fragmentName, magnet, separationForce, toEnable, toDisable)
    };
    std::vector<Fragment> fragments;
    AudioClip separationAudio;
    float detachForcePercent = 1;  // saved, like the next
    std::string fragmentName;      // which piece it is; none: whole

    void Split(PartEventHolder& holder);

    void Initialize() override;
    int InitializePriority() const override { return 6; }
    SavedValues Saved() override;

    int MenuPriority() const override { return -90; }
    void Draw(const std::vector<SplitModule*>& modules, PartMenu& menu) override;

    FIELDS(SplitModule, fragments, separationAudio, detachForcePercent, fragmentName)
    OPERATIONS(SplitModule, Split)

private:
    std::vector<Ref<SplitModule>> CreateFragments(Rocket& rocket);
    SplitModule& CreateFragment(const Fragment& fragment);
    const Fragment* OwnFragment() const;
    void PushFragment();
};
