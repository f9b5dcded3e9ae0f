// Fires the next stage of the rocket that is flown. The first press on the home planet's ground starts a countdown
// instead; a second one cuts it short. StagePanel.cpp shows what fires next.
#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"
#include "game/screens/flight/FlightPanel.h"

class ImageElement;
class RectTransform;
class Rocket;
class RocketStaging;
class TextElement;
class UIButton;

class StageButton : public FlightPanel {
public:
    static StageButton& AddTo(RectTransform& hud);

    bool IsFor(const Player* player) const override;  // not while the list has its place
    void SetTarget(Player* player) override;          // a countdown for another one ends
    void SetEnabled(bool hasControl) override;

    void TryTriggerStage();
    void ResetCountdown();  // without firing
    bool IsCountingDown() const { return countdownRoutine.IsRunning(); }

    void OnLateFrame() override { UpdateStageIcon(); }

private:
    void Build(UIButton& key);
    bool IsAnswer();  // to the question whether he means it
    bool StandsOnHomePlanet() const;
    Task<> CountDown();
    void EndCountdown();
    void ActivateNextStage();
    void UpdateStageIcon();  // the part that fires last of the next stage, and how many others do

    Ref<UIButton> stageButton;
    Ref<ImageElement> activateStageIcon, foot;
    Ref<TextElement> partCounterText, extraPartsCounterText;
    Ref<Rocket> rocket;
    Ref<RocketStaging> staging;
    Routine countdownRoutine;
    double asked = -1e9;  // whether he means it: when, in unscaled time
};
