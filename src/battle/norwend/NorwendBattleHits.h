#pragma once
#include <optional>
#include <vector>

#include "battle/norwend/characters/NorwendBattleObjectStates.h"
#include "masterdata/Forward.h"
#include "models/ServerListener.h"
#include "protocol/norwendbattle_action_struct.h"
#include "protocol/norwendbattle_damage_struct.h"

class NorwendBattleManager;

// Shots and hits of the battle between Norwends. This client tells the server of the shots that it has fired, and whom
// they have hit; the server tells everybody what becomes of it.
class NorwendBattleHits : public Norwend::Models::ServerListener {
public:
    using Damage = Norwend::Network::mission_protocol::norwendbattle_damage_struct;
    using Shot = Norwend::ObjectState::NorwendBattleObjectStateAdditionSkill;
    using BattleData = NorwendBattleBattleData;

    explicit NorwendBattleHits(NorwendBattleManager& battle);
    // How far a skill reaches with the part that fires it; monsters have none.
    static float FireRange(const NorwendData::NorwendBattleSkillData& skill,
                           const Ptr<const NorwendData::NorwendBattlePartsData>& part);

    // ---- What a hit does, which becomes less with the way
    struct Hit {
        const BattleData& from;
        const BattleData& to;
        const NorwendData::NorwendBattleSkillData& skill;
        Ptr<const NorwendData::NorwendBattlePartsData> part{};  // that has fired; null for monsters
        float range = 0;                                        // how far the shot has come, or the blast
        Vector3 place{};
    };
    static Damage CaculateStraightlyDamage(const Hit& hit);  // all of it
    static std::optional<Damage> CaculateStraightDamage(const Hit& hit, float penetrateDecayRate);
    static std::optional<Damage> CaculateParabolaDamage(const Hit& hit);

    // ---- To the server
    void RequestSendDamageMulti(std::vector<Damage> damages);
    void RequestSendFire(std::uint32_t objectId, const Shot& shot);

    // Whom a shot may leap to: any opponent in range but those. `isMapHit`: walls protect him.
    Ref<BattleData> GetEnemyBattleDataNearest(std::uint32_t teamId, Vector3 point, float range,
                                              const std::vector<std::uint32_t>& expectIdList, bool isMapHit) const;
    // Where to aim so that a lob of that speed comes down on the end; none when that is too far.
    static std::optional<Vector3> ReversParabolaLine(Vector3 start, Vector3 end, float speed, float gravity);

    // ---- For those who show it
    Event<BattleData&, Ref<BattleData>, std::int32_t> onNumber;  // who was hit, by whom; below 0: he was healed
    Event<> onSelfHit;                                           // the player has hit somebody

private:
    void OnRecvActions(const std::vector<Norwend::Network::mission_protocol::norwendbattle_action_struct>& actions);
    void OnRecvDamages(
        const std::vector<Norwend::Network::mission_protocol::norwendbattle_damage_notifiy_struct>& damages);
    void OnRecvConditionDamages(
        const std::vector<Norwend::Network::mission_protocol::norwendbattle_conditiondamage_notifiy_struct>& damages);

    NorwendBattleManager& battle_;
};
