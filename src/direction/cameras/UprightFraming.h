#pragma once
#include <optional>
#include <vector>

#include "engine/Maths.h"
#include "engine/Ref.h"

class EventSceneSystem;
class NorwendObjectData;
class SceneObject;

// Scenes are made for wide screens; an upright one shows less than half as much beside the middle. So whoever speaks is
// in the picture there, with lights and as many of the others as fit beside him: the eye turns to them, steps back or
// comes nearer.
class UprightFraming {
public:
    explicit UprightFraming(EventSceneSystem& scene);
    void Cut();  // the next picture is another one; else it turns slowly
    // The eye stands where the script has it. Both angles are half of what it sees, as tangents.
    struct View {
        float beside, above, besideOnWideScreen;
    };
    void Apply(SceneObject& eye, const View& view, float part);  // of the way that it goes in this frame

private:
    struct One {                        // who is there, as the eye of the script sees him
        const NorwendObjectData* data;  // null for a light
        float distance, bearing, radius, low, high;
    };
    struct Change {
        float turn = 0, pitch = 0, back = 0;
    };
    void FindSpeaker();
    std::vector<One> Everybody(const SceneObject& eye) const;
    static float MiddleOf(const std::vector<One>& group);
    static float WayBack(const std::vector<One>& group, float turn, float beside);
    std::optional<Change> ChangeFor(const SceneObject& eye, const View& view) const;
    Ref<EventSceneSystem> scene_;
    std::optional<std::uint32_t> speaker_;
    Change now_;
    bool isNew_ = true;
};
