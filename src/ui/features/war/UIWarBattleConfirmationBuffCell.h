#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Rows.h"

namespace Norwend::Models {
class WarFieldEffectInfo;
}
class Label;
class Sprite;
class UIIcon;

// What helps or hinders somebody in a battle. It hides when nothing does.
class UIWarBattleConfirmationBuffCell : public NorwendBehaviour {
public:
    using Skill = Ptr<const NorwendData::PassiveSkillData>;
    Shared<Norwend::Models::WarFieldEffectInfo> info;

    void Setup(const Shared<Norwend::Models::WarFieldEffectInfo>& effect, bool isBuff);
    void Setup(Skill skillData, bool isBuff);
    void SetupArenaRestoreBuffData();  // health comes back

private:
    Bound<Label> effectParamLabel{"effectParamLabel"};
    Bound<UIIcon> icon{"icon"};
    Bound<Sprite> arrowUp{"arrowUp"}, arrowDown{"arrowDown"};
};
