#pragma once
#include "core/NorwendBehaviour.h"

class BattleObjectData;
class UIConditionIcon;
class UIIcon;

// Points from the border of the screen to a fighter out of sight, with a sign of who it is.
class UIBattleCharacterIndicator : public NorwendBehaviour {
public:
    void SetTarget(BattleObjectData& target);
    bool InsideCamera = false;  // it sees him

private:
    void OnShown() override;
    void FollowTarget();
    enum class CharacterType { Player, Norwend, Mob, Boss, NPC, Leader, Item };
    static CharacterType TypeOf(const BattleObjectData& target);

    Bound<SceneObject> offscreenIndicator{"offscreenIndicator"}, arrow{"arrow"};  // the latter turns
    BoundList<SceneObject> signs{"signs", 7};                                     // by type
    Bound<UIIcon> playerCharacterIcon{"playerCharacterIcon", Absent};
    Bound<UIConditionIcon> itemIcon{"itemIcon", Absent};
    Setting<float> inset{"inset", 60};  // virtual pixels from the border
    Ref<BattleObjectData> m_target;
    std::uint32_t targetId_ = 0;  // the pool may have made another one of him
};
