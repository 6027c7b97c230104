#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Forward.h"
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
    void OnShown() override;
    void FollowTarget();
    Bound<UIConditionIcon> conditionEffectIcon{"conditionEffectIcon"};
    Bound<Label> nameLabel{"nameLabel", Absent};  // of the condition that it brings
    Ref<BattleObjectData> Target;
    HeldEffect appearance_;
    float addUiHeight = 0;
};
