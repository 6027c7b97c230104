/*
 * Declares those who fight in a Norwend battle, on a common base: Norwends of players, those of
 * the computer, and monsters or things. Each keeps a copy of the server's record beside pointers
 * to the table rows it is built from. The computer's Norwend inherits the player's MakeCharacter
 * and overrides the virtual methods which that calls, so a change there touches both. Callers wait
 * for MakeCharacter before they use the battle data.
 */
#pragma once
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "protocol/norwendbattle_norwend_struct.h"
#include "protocol/norwendbattle_npc_struct.h"
#include "protocol/norwendbattle_player_struct.h"

namespace NorwendData {
// Only pointers to the rows are held here, so whoever reads their fields includes the masterdata
// headers himself.
struct MobData;
struct NorwendBattleAIMobSetData;
struct NorwendBattleAINorwendSetData;
struct NorwendBattleRoleData;
struct NorwendTableData;
}  // namespace NorwendData
namespace Norwend::Models {
class NorwendBattleFieldPartInfo;
}

// A player's Norwend. The own one takes what the player's hand does.
class NorwendBattleFieldCharacterNorwend : public NorwendBattleFieldCharacterBase {
public:
    using NorwendRecord = Norwend::Network::mission_protocol::norwendbattle_norwend_struct;
    using PlayerRecord = Norwend::Network::mission_protocol::norwendbattle_player_struct;
    using Role = Ptr<const NorwendData::NorwendBattleRoleData>;
    using Body = Ptr<const NorwendData::NorwendTableData>;
    using Parts = std::vector<Shared<Norwend::Models::NorwendBattleFieldPartInfo>>;

    void InitializeAsPlayer(const PlayerRecord& player, const NorwendRecord& norwend, Role role, Body body);
    Routine MakeCharacter() override;
    std::string CharacterName() const override { return player_Struct.name; }
    void SyncPlayerInfo(const BaseRecord& info) override;

    // Set by InitializeAsPlayer alone; it stays at its defaults for one of the computer.
    PlayerRecord player_Struct;
    NorwendRecord norwend_struct;
    Role RoleData;
    Body TableData;

    // ---- The player's hand
    void OnUpdateHorizonalInputMove(int forward, int horizonal);
    void OnRotate(float yawSpeed);  // degrees a second
    bool RequestChangeToAdsMode(bool active);

protected:
    void SetBaseData(const NorwendRecord& norwend, Role role, Body body);
    // Called by MakeCharacter once the components are there and before the controller is added.
    virtual void InitializeBattleData();
    virtual std::string ObjectName() const;
    // Leaves out empty slots. MakeCharacter asks for it at its very end.
    virtual Parts PartInfos() const;
};

// One that the computer drives.
class NorwendBattleFieldCharacterAINorwend : public NorwendBattleFieldCharacterNorwend {
public:
    using Set = Ptr<const NorwendData::NorwendBattleAINorwendSetData>;
    void InitializeAsAI(const NorwendRecord& norwend, Role role, Body body,
                        Ptr<const NorwendData::NorwendBattleAICharacterData> ai, Set set);
    std::string CharacterName() const override;
    void OnCharacterPickedOutFromPool(const BaseRecord& info) override;
    // PartInfos reads the weapons from it without a test, so it mustn't be null.
    Set SetData;

private:
    void InitializeBattleData() override;
    std::string ObjectName() const override;
    Parts PartInfos() const override;
};

// A monster, a boss, a part of one, or a thing that can be destroyed.
class NorwendBattleFieldCharacterAIMob : public NorwendBattleFieldCharacterBase {
public:
    using NpcRecord = Norwend::Network::mission_protocol::norwendbattle_npc_struct;
    using Set = Ptr<const NorwendData::NorwendBattleAIMobSetData>;
    NorwendBattleFieldCharacterAIMob(const NpcRecord& npc, Ptr<const NorwendData::NorwendBattleAICharacterData> ai,
                                     Ptr<const NorwendData::MobData> row, Set set);
    Routine MakeCharacter() override;
    std::string CharacterName() const override;
    void SyncPlayerInfo(const BaseRecord& info) override;
    void OnCharacterPickedOutFromPool(const BaseRecord& info) override;

    // Its base information is replaced with each sync and each return from the pool.
    NpcRecord mob_struct;
    Ptr<const NorwendData::MobData> tableMobData;
    Set SetData;
    bool isParts() const { return ParentId != 0; }

private:
    // Has to be repeated whenever ObjectId changes, as the name contains it.
    void SetupObjectName() const;
};
