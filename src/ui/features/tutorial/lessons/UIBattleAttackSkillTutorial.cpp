#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "ui/features/battle/UIActionSkillButton.h"
#include "ui/features/tutorial/UIBattleTutorialBase.h"

// A skill beats a monster.
class UIBattleAttackSkillTutorial : public UIBattleSecondTryTutorial {
private:
    Routine Teach() override;
    Setting<Codes> playerBaseCharacterCodeList{"playerBaseCharacterCodeList"},
        attackSkillCodeList{"attackSkillCodeList"};
};
COMPONENT(UIBattleAttackSkillTutorial);

Routine UIBattleAttackSkillTutorial::Teach() {
    constexpr double kPatience = 10, kLastHit = 2;  // seconds until it hits, and until its actions are over
    const auto hero = FindBattlePlayer(playerBaseCharacterCodeList);
    const auto mob = FindBattleMobFirst();
    if (!hero || !mob)
        co_return;
    auto buttons = SkillButtons();
    std::erase(buttons, FindSkillButton(hero, 0));
    const BlockedSkills others(std::move(buttons));
    const Ref<SceneObject> goal = isDragUse ? Ref(mob->GetObject()) : nullptr;
    co_await LetUse(hero, 0, attackSkillCodeList, "This skill can beat it. Use it now!", goal);
    const auto hits = [&](bool isDeadly) {
        return HasHit([&](const Damage& damage) {
            return hero && damage.fromobjectid == hero->ObjectID && IsIn(attackSkillCodeList, damage.skillcode) &&
                   (!isDeadly || !damage.targetobjecthp);
        });
    };
    const bool hasHit = co_await Until([&] { return hits(false); }, kPatience);
    const bool hasBeaten = hasHit && co_await Until([&] { return hits(true); }, kLastHit);
    if (!hasBeaten)
        co_await TryAgain();
}
