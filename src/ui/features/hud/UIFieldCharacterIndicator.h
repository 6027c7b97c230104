#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"

class Label;
class Sprite;
class WorldPlace;

namespace Norwend::Zoz {
class FieldObjectData;
}

// Another player who is near but out of sight: his name and an arrow at the border of the screen, with a sign while he
// calls for help. Another one leads to where the player is to go, however far that is.
class UIFieldCharacterIndicator : public NorwendBehaviour {
public:
    void SetTarget(Norwend::Zoz::FieldObjectData& target);
    void LeadTo(Ref<SceneObject> goal);  // null: he is there
    Ref<SceneObject> Goal() const { return goal_; }
    // To notices, rather along the border than into the picture. Names then give way to it.
    void GiveWay(std::vector<Rect>& covered);
    std::optional<Vector3> LeadsFrom(Vector2 finger) const;  // to whom, if the finger is on it

private:
    void OnFrame() override;
    void Show(const WorldPlace& place, bool isWanted);
    Rect Wanted() const;
    Rect Covered() const;
    Rect OverGoal() const;
    Bound<SceneObject> offscreenIndicator{"offscreenIndicator"}, arrow{"arrow"}, playerCollect{"playerCollect", Absent};
    Bound<Label> nameLabel{"nameLabel", Absent};
    Bound<Sprite> plate{"plate", Absent};                               // behind the name and the arrow
    Setting<float> visibleDistance{"visibleDistance", 15};              // metres
    Setting<float> battleVisibleDistance{"battleVisibleDistance", 30};  // of who calls for help
    Setting<float> inset{"inset", 15};                                  // beside all buttons
    Ref<Norwend::Zoz::FieldObjectData> m_target;
    Ref<SceneObject> goal_;
    Vector2 way_;
};
