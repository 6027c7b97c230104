#pragma once
#include "core/Instances.h"
#include "ui/features/battle/MarkPool.h"
#include "ui/features/hud/UIFieldCharacterIndicator.h"
#include "ui/features/hud/UIFieldCharacterInfo.h"
#include "ui/features/hud/UIFieldNorwendInfo.h"
#include "ui/features/hud/UIFieldRaidCharacterInfo.h"

// The names and signs over all who are in the field.
class UIFieldMarks : public ComponentInstance<UIFieldMarks> {
public:
    static Ref<UIFieldMarks> Find();  // made of its layout where there is none; null without an interface

    void Follow(Norwend::Zoz::FieldObjectData& one);
    void Point(Norwend::Zoz::FieldObjectData& player);                      // where he is, once he is out of sight
    void LeadTo(Ref<SceneObject> goal) { goal_->LeadTo(std::move(goal)); }  // while it is out of sight; null: no more
    void Follow(Norwend::Zoz::NorwendFieldData& norwend);
    Ref<SceneObject> Goal() const { return goal_->Goal(); }  // null: he isn't led anywhere
    bool IsBeforeRaidBoss() const;
    // Whose name the player touches there. Those of wagons let his finger through, and bosses' plates are buttons.
    Ref<Norwend::Zoz::FieldObjectData> NamedAt(Vector2 pixels) const;
    // Where whoever is out of sight stands, if the player touches the sign at the border that leads there.
    std::optional<Vector3> OutOfSightAt(Vector2 pixels) const;
    void OnBattlePower();  // the player's team is stronger or weaker now, compared with monsters

private:
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override { RemoveInstance(); }
    void OnFrame() override;
    void GiveWayAtBorder(std::vector<Rect>& covered);
    MarkPool<UIFieldCharacterInfo> characters_{"character"};
    MarkPool<UIFieldRaidCharacterInfo> raids_{"raid"};
    MarkPool<UIFieldNorwendInfo> norwends_{"norwend"};
    MarkPool<UIFieldCharacterIndicator> indicators_{"indicator"};
    Bound<UIFieldCharacterIndicator> goal_{"goal"};
    std::vector<Rect> buttons_;  // and what else lies over the marks
    double nextLook_ = 0;        // at these
};
