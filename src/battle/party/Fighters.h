#pragma once
#include <deque>
#include <map>

#include "battle/party/FighterNews.h"
#include "field/scene/CreationQueue.h"
#include "masterdata/GimmickData.h"
#include "models/ServerListener.h"
#include "protocol/battle_characterinformation_struct.h"
#include "protocol/battle_gimmick_struct.h"
#include "protocol/battle_item_struct.h"
#include "protocol/battle_monster_struct.h"
#include "protocol/battle_move_cancel_struct.h"
#include "protocol/battle_move_struct.h"
#include "protocol/battle_norwend_struct.h"

class BattleManager;
class MobBattleData;
class MobPartObjectController;

// Who and what takes part in a battle, made as the server tells: at its beginning all of them, later one after the
// other. What is told of somebody who isn't there yet waits for him.
class Fighters : public Norwend::Models::ServerListener {
public:
    using Character = Norwend::Network::mission_protocol::battle_characterinformation_struct;
    using Monster = Norwend::Network::mission_protocol::battle_monster_struct;
    using Gimmick = Norwend::Network::mission_protocol::battle_gimmick_struct;
    using Item = Norwend::Network::mission_protocol::battle_item_struct;
    using NorwendRecord = Norwend::Network::mission_protocol::battle_norwend_struct;
    using Move = Norwend::Network::mission_protocol::battle_move_struct;

    explicit Fighters(BattleManager& battle);
    void OnUpdate();   // each frame
    void PlayDeath();  // of one who was told to be dead before he was there
    void Clear();      // whoever was to come into this battle doesn't

    // ---- While the battle is being built. Other players' characters come a little later.
    Routine CreateBattleBlockCharacter(std::vector<Character> infos);
    Routine CreateBattleBlockMob(std::vector<Monster> infos);  // an unknown one leads to the title
    Routine CreateBattleBlockNorwend(std::vector<NorwendRecord> infos);
    Routine CreateBattleBlockGimmick(std::vector<Gimmick> infos);
    void CreateBattleBlockItem(const std::vector<Item>& infos);
    void SearchBattleTargetFromPlayers();  // whom orders name that were given before all were there

    // ---- Later
    void PopBattleCharacter(const std::vector<Character>& infos);
    void PopBattleNorwend(const NorwendRecord& info);
    void Remove(std::uint32_t objectId);  // also if it hasn't come yet

    // A fighter without a server behind him. `isBeastJoin`: a monster that wants to join, which shows no health.
    BattleObjectData& CreateBattleCharacter(const Character& info, bool isJoin, bool isBeastJoin);

    void DebugPopMonster(std::uint32_t code, Vector3 place);  // that the server knows nothing of

    // ---- What waits for somebody
    Ref<BattleObjectData> FindReady(std::uint32_t objectId) const;  // who can act already
    FighterNews<> News;
    void KeepMove(const Move& move) { moves_[move.objectid] = move; }                           // the last one counts
    void KeepPlace(const Norwend::Network::mission_protocol::battle_move_cancel_struct& stop);  // he walks no further
    void KeepHealth(std::uint32_t objectId, std::uint32_t hp);  // that a hit has left him
    void KeepDeath(std::uint32_t objectId) { dead_.push_back(objectId); }

    static bool IsAllowedToUseObjectPool(const NorwendData::MobData& mob);  // others may have its body afterwards
    bool IsPartyHaveSameMonster(std::uint32_t personCode) const;
    Event<std::uint32_t, int> OnChangeSummonCharacterCount;  // how many somebody of the player's has summoned

private:
    void OnRecvPopCharacter(const std::vector<Character>& infos) { PopBattleCharacter(infos); }
    void OnRecvPopMonster(const std::vector<Monster>& infos);
    void OnRecvPopGimmick(const std::vector<Gimmick>& infos);
    void OnRecvPopItem(const std::vector<Item>& infos) { CreateBattleBlockItem(infos); }
    void OnRecvRemoveItem(const std::vector<std::uint32_t>& objectIds);

    Routine CreateInTurn(Character info);
    Routine CreateBattleBlockCharacterOne(Character info);
    Routine CreateBattleMob(Monster info);
    Routine CreateBattleGimmick(Gimmick info);
    Routine CreateBattleItem(Item info);
    Routine CreateBattleNorwend(NorwendRecord info);
    MobBattleData* CreateMobBattleData(const Monster& info);

    bool IsNew(std::uint32_t objectId) const;
    void Enter(BattleObjectData& one);
    static void HideUntilAdvent(BattleObjectData& one);
    void StartEarlyMove(BattleObjectData& one);
    void OnDeleteObject(BattleObjectData& one);
    void UpdateSummonCharacterCount(const BattleObjectData& summoned);

    BattleManager& battle_;
    Norwend::Zoz::CreationQueue characters_, others_;
    std::map<std::uint32_t, Ref<BattleObjectData>> items_;
    std::map<std::uint32_t, NorwendData::GimmickData> itemLooks_;  // by person
    std::map<std::uint32_t, Move> moves_;
    std::map<std::uint32_t, std::uint32_t> health_;
    std::deque<std::uint32_t> dead_;
    std::multimap<std::uint32_t, Ref<MobPartObjectController>> parts_;  // whose body, by its id, comes later
};
