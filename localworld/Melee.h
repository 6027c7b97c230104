#pragma once
#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "Players.h"
#include "engine/Maths.h"
#include "masterdata/Forward.h"
#include "protocol/battle_barrier_struct.h"
#include "protocol/battle_baseinformation_condition_struct.h"
#include "protocol/battle_characterinformation_struct.h"

namespace NorwendData {
struct SkillActionData;
struct SkillData;
}  // namespace NorwendData

namespace LocalWorld {

// Those who fight each other before their players. Whoever isn't told otherwise goes as near to the nearest enemy as
// his everyday skill needs and uses it, or others where his player leaves them to him, or where he has none; who has no
// everyday skill stands where he is.
class Melee : public Tracked, private Norwend::Network::FrameSink {
public:
    using After = std::function<void(double seconds, std::function<void()> action)>;
    using Place = Norwend::Network::mission_protocol::vector3_struct;
    virtual ~Melee() = default;
    void Stop() { isOver_ = true; }
    void Hold(bool isOn);  // nothing happens meanwhile

    static constexpr std::uint32_t kFriends = 2;  // the type of targets of skills and actions for the own side
    static bool Helps(const NorwendData::SkillData& skill);

protected:
    static constexpr double kRound = 2;  // seconds between two actions
    // What a skill has put on somebody, for as long as it lasts.
    struct Condition {
        std::uint64_t code = 0, begin = 0, end = 0;  // the latter two in milliseconds
        std::uint32_t type = 0;                      // an enum_battle_condition_type
        std::uint32_t stack = 1, from = 0;
        std::int32_t blow = 0;  // of who has put it there
    };
    struct Fighter {
        std::uint32_t id = 0, team = 0, owner = 0;
        std::uint64_t code = 0;   // of whom nobody plays
        std::uint32_t level = 0;  // likewise
        std::int32_t hp = 0, most = 0, attack = 0;
        float defence = 1;                  // how many times less each blow does
        float pace = 1, wits = 1;           // as in a Gain
        std::int32_t least = 0;             // that he keeps, whatever hits him
        std::int32_t beyond = 0;            // what the last blow did when nothing was left
        std::vector<std::int32_t> blows{};  // of others, as players saw them
        // The same in all by owner, without what conditions do.
        std::map<std::uint32_t, std::uint64_t> struck{};
        float x = 0, z = 0, speed = 3, radius = 0;
        std::optional<std::uint32_t> direction{};  // none: towards the others
        std::uint64_t skill = 0;                   // the everyday one
        std::uint32_t target = 0;
        bool isPaused = false;
        bool isBoss = false;
        std::uint32_t calledBy = 0;
        std::uint32_t role = 0;  // an enum_battleobject_attribute
        std::uint64_t busyUntil = 0;
        struct Way {
            float x, z;
            std::uint64_t begin;
        };
        std::optional<Way> way{};      // he is busy walking, and began it there
        std::uint32_t interrupts = 0;  // how often he was kept from what he had begun
        float ahead = 0;               // actions that he has more than others: who is quick or slow
        std::vector<Condition> conditions{};
        Norwend::Network::mission_protocol::battle_barrier_struct barrier{};
        bool hasMissed = false;          // his last blow
        std::uint64_t isPlainUntil = 0;  // whose everyday blow is a skill: it has its conditions as often as that rests
        Norwend::Network::mission_protocol::battle_characterinformation_struct record{};  // of a hero
    };
    // `after` runs something later.
    Melee(Player& player, After after) : players_{&player}, after_(std::move(after)) {}
    virtual void OnHit() = 0;
    virtual void OnFelled(const Fighter& /*by*/, const Fighter& /*who*/) {}
    virtual void Call(const Fighter&, std::uint64_t /*action*/) {}  // whom it summons
    virtual bool Follows(Fighter&) { return false; }                // whoever helps, when the others have gone on
    virtual Fighter* ChooseEnemy(const Fighter& one) { return NearestEnemy(one); }
    // Whom a skill that was used on `target` reaches, him among them; and how many times its power.
    using Skill = NorwendData::SkillData;
    using Action = NorwendData::SkillActionData;
    virtual std::vector<Fighter*> Reached(Fighter& target, const Action&) { return {&target}; }
    virtual float Weight(const Fighter&, const Fighter& /*target*/, const Skill&, const Action&) const { return 1; }
    // For how long a skill is ready before those use it who are left to themselves, in milliseconds.
    virtual std::uint64_t Hesitation(const Skill&, std::uint32_t) const { return 0; }

    void Later(double seconds, std::function<void()> action);  // while this battle lasts
    Fighter* Living(std::uint32_t id);
    Fighter* NearestEnemy(const Fighter& one);
    Fighter& WorstHurt(const Fighter& one);  // of those on his side; himself when nobody is
    void Step();
    void Act(Fighter& one);
    bool HasAnybodyLeft(std::int64_t percent, std::uint32_t team) const;
    std::uint64_t ChooseSkill(const Fighter& one) const;
    static bool Strikes(const Fighter& one);  // every day
    bool CanStrike(std::uint32_t team) const;
    Vector2 PlaceBeside(const Fighter& one, const Fighter& target, float reach) const;
    bool Approach(Fighter& one, const Fighter& target);  // false: he is near enough
    void Walk(Fighter& one, float x, float z);
    void Leap(Fighter& one, const Fighter& target, float range);
    void UseSkill(std::uint32_t user, std::uint64_t skill, std::uint32_t target, const Place& place);
    void Hit(std::uint32_t user, std::uint32_t target, std::uint64_t skill, std::size_t action);

    // ---- Conditions (MeleeConditions.cpp)
    static bool OnlyHeals(const Skill& skill);
    void Put(Fighter& one, std::uint32_t conditionCode, const Fighter& from);
    static std::uint64_t HeldUntil(const Fighter& one);  // he can neither walk nor use skills
    static std::vector<Norwend::Network::mission_protocol::battle_baseinformation_condition_struct> ConditionsOf(
        const Fighter& one);

    std::vector<Player*> players_;  // the first one's battle it is
    Norwend::Network::mission_protocol::SenderServer everybody_{*this};
    std::map<std::uint32_t, Fighter> fighters_;
    bool isOver_ = false, isDecided_ = false;

private:
    void ActIfReady(Fighter& one);
    void Interrupt(Fighter& one);
    void Refresh(Fighter& one, float seconds);
    void TakeAway(Fighter& one, std::uint32_t conditionType);
    void WearOff(Fighter& one, std::uint32_t conditionType);                  // by one stack
    void Suffer();                                                            // what burns them, and what heals them
    static float PercentOf(const Fighter& one, std::uint32_t conditionType);  // 0: he hasn't got it
    static float Pace(const Fighter& one);
    static float ForceOfBlows(const Fighter& one);
    static bool Misses(Fighter& one);                         // who can't see
    std::int32_t Endure(Fighter& one, std::int32_t blow);     // what is left of it behind shield and barrier
    void Send(std::span<const std::uint8_t> frame) override;  // to all who play
    After after_;
    bool isHeld_ = false;
    std::vector<std::function<void()>> held_;
};

}  // namespace LocalWorld
