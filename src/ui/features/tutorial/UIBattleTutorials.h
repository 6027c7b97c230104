#pragma once
#include "UITutorialContentsBase.h"
#include "protocol/colosseum_deck_struct.h"

// What the server's first battles teach, a step each. When one has ended, the server goes on to the next.

// The first order: from one of the player's people to a monster.
class UIBattleAttackTutorial : public UIBattleTutorialBase {
private:
    Routine Teach() override;
    Setting<Codes> playerBaseCharacterCodeList{"playerBaseCharacterCodeList"}, targetMobCodeList{"targetMobCodeList"};
};

// A skill, as soon as it is ready.
class UIBattleSkillTutorial : public UIBattleTutorialBase {
private:
    Routine Teach() override;
    Setting<Codes> playerBaseCharacterCodeList{"playerBaseCharacterCodeList"}, skillCodeList{"skillCodeList"};
    Setting<int> targetSkillSlot{"targetSkillSlot", 1};
};

// One that has to reach its goal. If it doesn't, the server lets the player try again.
class UIBattleSecondTryTutorial : public UIBattleTutorialBase {
protected:
    Routine TryAgain();
    Setting<unsigned> redoAddBattleTutorialCode{"redoAddBattleTutorialCode", 9};
    Setting<bool> isDragUse{"isDragUse"};  // the skill is dragged to its target
    void Show(const Ref<UIActionSkillButton>& button, const Ref<SceneObject>& goal);
};

class UIBattleHealingTutorial : public UIBattleSecondTryTutorial {
private:
    Routine Teach() override;
    Setting<Codes> healerBaseCharacterCodeList{"healerBaseCharacterCodeList"}, healSkillCodeList{"healSkillCodeList"},
        targetBaseCharacterCodeList{"targetBaseCharacterCodeList"};
    Setting<float> skillDecisionSecond{"skillDecisionSecond", 2};
};

class UIBattleAttackSkillTutorial : public UIBattleSecondTryTutorial {
private:
    Routine Teach() override;
    Setting<Codes> playerBaseCharacterCodeList{"playerBaseCharacterCodeList"},
        attackSkillCodeList{"attackSkillCodeList"};
};

// The first battle of cards. It stands still until he has played one.
class UIColosseumBattleTutorial : public UITutorialContentsBase {
private:
    using Card = Norwend::Network::mission_protocol::colosseum_deck_struct;
    Routine Teach() override;
    void OnCreateCharacterSuccess(std::uint32_t result, std::uint32_t handNum, const Card& next, float remaining);
    Setting<int> dramaCode{"dramaCode"};
    bool hasPlayed_ = false;
};
