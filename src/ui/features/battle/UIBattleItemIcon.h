#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Forward.h"
#include "ui/features/battle/HangingMarks.h"
#include "world/effects/HeldEffect.h"

class BattleObjectData;
class Label;
class UIConditionIcon;
namespace NorwendData {
struct BattleItemData;
}

// Floats over what carries an item of the battle.
class UIBattleItemIcon : public NorwendBehaviour {
public:
    void Show(BattleObjectData& target, const NorwendData::BattleItemData& item);

private:
    void OnWake() override;
    void OnShown() override;
    void FollowTarget();
    // From where it stands over the thing, to what hangs over those who fight there.
    void GiveWay(Component& part, HangingMarks::Rank rank, Vector2 home, Vector2 size) const;
    Bound<UIConditionIcon> conditionEffectIcon{"conditionEffectIcon"};
    Bound<Label> nameLabel{"nameLabel", Absent};  // of the condition that it brings
    Ref<BattleObjectData> Target;
    HeldEffect appearance_;
    float addUiHeight = 0;
    Vector2 nameHome_;
};
