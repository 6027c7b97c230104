#pragma once
#include <algorithm>

#include "UITutorialContentsBase.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/battle_skill_struct.h"
#include "ui/windows/ScreenHold.h"

class MobBattleData;
class PlayerBattleData;
class UIActionSkillButton;

// What the server's first battles teach, a step each. When one has ended, the server goes on to the next. They end with
// the battle, and hear what happens there.
class UIBattleTutorialBase : public UITutorialContentsBase {
protected:
    using UITutorialContentsBase::UITutorialContentsBase;
    using Codes = std::vector<std::string>;  // of layouts
    using Damage = Norwend::Network::mission_protocol::battle_damage_struct;
    using SkillUse = Norwend::Network::mission_protocol::battle_skill_struct;
    void Begin() override;

    // ---- Who fights
    static bool IsIn(const Codes& codes, std::uint64_t code);
    // By the codes of their base characters or monsters; null: there is none.
    static Ref<PlayerBattleData> FindBattlePlayer(const Codes& baseCodes);
    static bool IsOwn(std::uint32_t objectId);  // one of the player's people
    static bool IsOneOf(std::uint32_t objectId, const Codes& baseCodes);
    static Ref<MobBattleData> FindBattleMob(const Codes& codes);
    static Ref<MobBattleData> FindBattleMobFirst() { return FindBattleMob({}); }
    static Ref<UIActionSkillButton> FindSkillButton(const Ref<PlayerBattleData>& hero, std::size_t slot);
    static std::vector<Ref<UIActionSkillButton>> SkillButtons();

    // ---- What they do
    void Forget();  // what has happened so far
    template <class F>
    bool HasHit(F isMeant) const {
        return std::any_of(damages_.begin(), damages_.end(), isMeant);
    }
    // The player can't do it, or doesn't want to: a friendly word, and no fight waits any longer.
    Routine GoOnWithout(std::string_view text);
    // Shows the button of a skill as soon as that is ready, until one of these skills was used. With a goal the player
    // drags it there.
    Routine LetUse(Ref<PlayerBattleData> hero, std::size_t slot, Codes skills, std::string_view text,
                   Ref<SceneObject> goal = {});

private:
    void OnDamage(const std::vector<Damage>& damages);
    void OnSkill(const std::vector<SkillUse>& uses);
    Routine CloseWithBattle();
    std::vector<Damage> damages_;
    std::vector<SkillUse> uses_;
    WhileShown screen_{this, {WindowIndex::RealTimeTalkBalloon}};  // it would lie over whom the hand points at
};

// A skill that has to reach its goal. If it doesn't, the server lets the player try again.
class UIBattleSecondTryTutorial : public UIBattleTutorialBase {
protected:
    Routine TryAgain();
    Setting<unsigned> redoAddBattleTutorialCode{"redoAddBattleTutorialCode", 9};
    Setting<bool> isDragUse{"isDragUse"};  // the skill is dragged to its target
};

// Some skills can't be used for as long as it lives.
class BlockedSkills {
public:
    explicit BlockedSkills(std::vector<Ref<UIActionSkillButton>> buttons);
    BlockedSkills(const BlockedSkills&) = delete;
    ~BlockedSkills();

private:
    void Set(bool on) const;
    const std::vector<Ref<UIActionSkillButton>> buttons_;
};
