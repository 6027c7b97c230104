#pragma once
#include <deque>
#include <set>

#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "battle/party/FighterNews.h"
#include "models/ServerListener.h"
#include "protocol/norwendbattle_object_destruction_struct.h"

class NorwendBattleManager;

// How those who fight come into the battle between Norwends, and what the server tells of them. They are made one after
// the other, each when its models have been loaded. Whom the computer drives serves again once he is dead. What is told
// of somebody who isn't there yet waits for him.
class NorwendBattleFighters : public Norwend::Models::ServerListener {
public:
    using Character = NorwendBattleFieldCharacterBase;
    using BaseRecord = Character::BaseRecord;
    using NorwendRecord = NorwendBattleFieldCharacterNorwend::NorwendRecord;
    using NpcRecord = NorwendBattleFieldCharacterAIMob::NpcRecord;
    using Destruction = Norwend::Network::mission_protocol::norwendbattle_object_destruction_struct;
    using AIRecord = Norwend::Network::mission_protocol::norwendbattle_ai_information_struct;
    using Position = Norwend::Network::mission_protocol::norwendbattle_object_position_sturct;

    explicit NorwendBattleFighters(NorwendBattleManager& battle);
    void Begin(const std::vector<NorwendRecord>& norwends, const std::vector<NpcRecord>& npcs);
    void End();  // nobody comes any more, and nobody thinks

    // ---- While the battle is being built: the player's own Norwend first, then bosses. `onLoadOne`: which of how
    // many.
    Routine CreateAllNorwend(Callback<int, int> onLoadOne);
    Routine CreateAllMobs(Callback<int, int> onLoadOne);

    // ---- Each frame
    void OnUpdateCheckNorwend();
    void OnUpdateCheckMob();
    void OnUpdateAITargetHate();

    void MoveAIToPool(std::uint32_t objectId);

    // ---- Of those who are still on their way
    void KeepHealth(std::uint32_t objectId, std::uint32_t hp);  // that a hit has left him
    void KeepPlace(Position position);                          // where he will arrive

    void DisplayDecorationForNorwend(const NorwendBattleFieldCharacterNorwend& norwend) const;  // as the player likes

private:
    struct Info {  // who is to be made, with his rows
        NorwendRecord norwend{};
        NpcRecord npc{};
        Ptr<const NorwendData::NorwendBattleRoleData> role{};
        Ptr<const NorwendData::NorwendTableData> body{};
        Ptr<const NorwendData::NorwendBattleAICharacterData> ai{};
        Ptr<const NorwendData::NorwendBattleAINorwendSetData> norwendSet{};
        Ptr<const NorwendData::MobData> mob{};
        Ptr<const NorwendData::NorwendBattleAIMobSetData> mobSet{};
        const BaseRecord& Base() const;
        std::uint32_t Id() const { return Base().objectid; }
    };
    using MaybeInfo = std::optional<Info>;
    struct Making {  // one at a time, but nobody waits for ever
        std::deque<Info> waiting{};
        std::uint32_t objectId = 0;
        double since = 0;
    };

    // ---- What the server tells
    using Skill = Norwend::Network::mission_protocol::norwendbattle_command_use_skill_struct;
    void OnRecvUpdateObject(const std::vector<BaseRecord>& infos);
    void OnRecvPopObject(const std::vector<NorwendRecord>& norwends, const std::vector<NpcRecord>& npcs);
    void OnRecvDestruction(const std::vector<Destruction>& destructions);
    void OnRecvUpdateAI(const std::vector<AIRecord>& infos);
    void OnRecvSkills(const std::vector<Skill>& commands);
    void OnRecvSkillCount(const Skill& command, std::uint32_t useCount);
    void OnRecvConditions(
        const std::vector<Norwend::Network::mission_protocol::norwendbattle_update_object_condition_struct>& infos);
    void OnRecvFlags(
        const std::vector<Norwend::Network::mission_protocol::norwendbattle_update_objectflag_struct>& infos);
    void OnRecvJoin(const Norwend::Network::mission_protocol::norwendbattle_player_struct& player,
                    const std::vector<NorwendRecord>& norwends);
    void OnRecvLeave(std::uint32_t playerId, const std::vector<std::uint32_t>& objects);
    void OnObjectDestroyed(Character& dead, const Destruction& destruction);
    template <class Record, class Act>
    void Tell(const std::vector<Record>& records, Act act);
    void OnDecorationDisplayModeChanged();

    // ---- How they are made
    bool IsThere(std::uint32_t objectId) const;
    MaybeInfo TryGetInitalizeInfo(const NorwendRecord& record) const;
    MaybeInfo TryGetInitalizeInfo(const NpcRecord& record) const;
    using Maker = Routine (NorwendBattleFighters::*)(Info);
    template <class Record>
    Routine CreateAll(std::vector<Record> all, Maker make, Callback<int, int> onLoadOne);
    template <class Record>
    void AddWaiting(Making& making, const Record& record);
    void StartNext(Making& making, Maker make);
    Routine CreateOneNorwend(Info info);
    Routine CreateOneMob(Info info);
    Routine CreateOnePlayerNorwend(Info info);
    Routine CreateOneAINorwend(Info info);
    void TakeSelf(NorwendBattleFieldCharacterNorwend& self);
    void Place(Character& one, const BaseRecord& info);
    void Enter(Character& one);
    Routine ShowPlate(Shared<Character> one);
    Shared<Character> PickOneCharacter(std::uint64_t aiCode);

    NorwendBattleManager& battle_;
    std::vector<NorwendRecord> norwends_;  // that the battle begins with
    std::vector<NpcRecord> npcs_;
    Making norwend_, mob_;
    std::set<std::uint32_t> coming_;  // who is on his way
    FighterNews<Character> news_;
    float untilHate_ = 0;
};
