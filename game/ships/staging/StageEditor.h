// The list of a rocket's stages, in the building bay and in flight. A tap shows the parts of a stage or group on the
// rocket; both can be dragged to another place. The lowest stage fires first. StageDragging.cpp moves things.
#pragma once

#include <optional>

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"
#include "game/ships/staging/StagingData.h"

class RectTransform;
class ScrollElement;
class UIButton;

class StageEditor : public Component {
public:
    // Hangs at a corner of `parent` and grows with its stages, up to `spare` units before the other end.
    struct Room {
        Vector2 corner, distance;
        float width, spare;
        float spareUpright = 0;  // if that is more
    } room{};
    static StageEditor& AddTo(RectTransform& parent, const Room& room);

    void SetTarget(StagingData* stages);  // or none
    void SetActive(bool shown);
    void ClearSelection();

    void OnLateFrame() override;
    void OnDestroyed() override { selectedParts.clear(); }

private:
    void Build(RectTransform& parent);
    void Draw();
    void DrawStage(int index);
    void DrawGroup(RectTransform& row, int stage, int index);
    void Select(SceneObject& mark, const std::vector<Ref<Part>>& parts);
    void AddStageAtEnd();
    void DeleteStage(int index);
    void Fit();

    // Dragging
    struct Place {
        int stage = 0, group = -1;  // no group: the whole stage, or its end
    };
    void MakeDraggable(UIButton& entry, Place from, SceneObject& mark, const std::vector<Part*>& parts);
    void BeginDrag(RectTransform& entry, Place from, Vector2 pointer);
    void Drag(Vector2 pointer);
    void ScrollTowards(Vector2 pointer);
    void Drop();
    int FindStageDropIndex(float height) const;
    Place FindGroupDropSlot(float height) const;

    StagingData* target = nullptr;   // set anew before it goes
    std::vector<const void*> drawn;  // its stages and parts as the list shows them, and where it is
    Ref<RectTransform> holder, list, positionIndicator;
    Ref<ScrollElement> scroller;

    Ref<SceneObject> selectedMarker;
    std::vector<Ref<Part>> selectedParts;

    Ref<RectTransform> dragged;
    Place dragStart, dragEnd;
    Vector2 dragOffset{0};
};
