#pragma once
#include "TutorialTarget.h"
#include "TutorialWindow.h"
#include "core/input/InputControl.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/battle_skill_struct.h"

class MobBattleData;
class PlayerBattleData;
class UIActionSkillButton;

// Tutorials that teach play itself, in the field and in battles. The player acts in the world, and nothing is dark.
class UITutorialContentsBase : public TutorialWindow {
protected:
    using TutorialWindow::TutorialWindow;
    using EventType = Norwend::Zoz::InputControl::EventType;
    void Begin() override;

    // Of the touches of the world only these count, until something else is said; at first all do.
    void Allow(std::vector<EventType> touches) { allowed_ = std::move(touches); }
    void AllowAll() { allowed_.reset(); }
    TutorialTarget::Place PlaceInWorld(Ref<SceneObject> thing, float height) const;

private:
    void Validate(EventType type, Vector2 position, bool& isValid);
    std::optional<std::vector<EventType>> allowed_;
};

// Those in a battle: they end with it, and hear what happens there.
class UIBattleTutorialBase : public UITutorialContentsBase {
protected:
    using UITutorialContentsBase::UITutorialContentsBase;
    using Codes = std::vector<std::string>;  // of layouts
    using Damage = Norwend::Network::mission_protocol::battle_damage_struct;
    using SkillUse = Norwend::Network::mission_protocol::battle_skill_struct;
    void Begin() override;

    static bool IsIn(const Codes& codes, std::uint64_t code);
    // By the codes of their base characters or monsters; null: there is none.
    static Ref<PlayerBattleData> FindBattlePlayer(const Codes& baseCodes);
    static bool IsOneOf(std::uint32_t objectId, const Codes& baseCodes);
    static Ref<MobBattleData> FindBattleMob(const Codes& codes);
    static Ref<MobBattleData> FindBattleMobFirst() { return FindBattleMob({}); }
    static Ref<UIActionSkillButton> FindSkillButton(const Ref<PlayerBattleData>& hero, std::size_t slot);
    static std::vector<Ref<UIActionSkillButton>> SkillButtons();
    void PointAt(const Ref<UIActionSkillButton>& button);

    // What has happened since the last Forget.
    void Forget();
    bool HasUsed(const Ref<PlayerBattleData>& hero, const Codes& skills) const;
    const std::vector<Damage>& Damages() const { return damages_; }
    static void SendSetSequenceIndex(std::uint32_t index);

private:
    void OnDamage(const std::vector<Damage>& damages);
    void OnSkill(const std::vector<SkillUse>& uses);
    Routine CloseWithBattle();
    std::vector<Damage> damages_;
    std::vector<SkillUse> uses_;
};
