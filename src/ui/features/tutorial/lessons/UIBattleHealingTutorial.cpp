#include "battle/party/PlayerBattleData.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Until.h"
#include "protocol/enum_damage_type.h"
#include "ui/features/battle/UIActionSkillButton.h"
#include "ui/features/tutorial/UIBattleTutorialBase.h"

using Norwend::Network::mission_protocol::enum_damage_type;

// Somebody heals another one.
class UIBattleHealingTutorial : public UIBattleSecondTryTutorial {
private:
    Routine Teach() override;
    Ref<PlayerBattleData> FindWounded() const;
    Setting<Codes> healerBaseCharacterCodeList{"healerBaseCharacterCodeList"}, healSkillCodeList{"healSkillCodeList"},
        targetBaseCharacterCodeList{"targetBaseCharacterCodeList"};
    Setting<float> skillDecisionSecond{"skillDecisionSecond", 2};
};
COMPONENT(UIBattleHealingTutorial);

Ref<PlayerBattleData> UIBattleHealingTutorial::FindWounded() const {
    const Codes& healers = healerBaseCharacterCodeList;
    Codes others = targetBaseCharacterCodeList;
    std::erase_if(others, [&](const auto& code) { return Contains(healers, code); });
    return FindBattlePlayer(others);
}

Routine UIBattleHealingTutorial::Teach() {
    const auto healer = FindBattlePlayer(healerBaseCharacterCodeList);
    const auto wounded = FindWounded();
    if (!healer || !wounded)
        co_return;
    const BlockedSkills blocked({FindSkillButton(wounded, 0)});
    const Ref<SceneObject> goal = isDragUse ? Ref(wounded->GetObject()) : nullptr;
    co_await LetUse(healer, 0, healSkillCodeList, "Someone's hurt! Tap this skill to heal them.", goal);
    const auto isHealing = [this](const Damage& damage) {
        return IsOneOf(damage.targetobjectid, targetBaseCharacterCodeList) &&
               IsIn(healSkillCodeList, damage.skillcode) && damage.damagetype == enum_damage_type::recover;
    };
    const bool isHealed = co_await Until([&] { return HasHit(isHealing); }, skillDecisionSecond);
    if (!isHealed)
        co_await TryAgain();
}
