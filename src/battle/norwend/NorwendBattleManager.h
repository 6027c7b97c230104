#pragma once
#include <vector>

#include "core/Instances.h"
#include "engine/Callback.h"
#include "engine/Maths.h"
#include "engine/Routine.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "models/OrderedMap.h"
#include "protocol/Forward.h"

class NorwendBattleBattleData;
class SceneObject;
namespace NorwendData {
struct NorwendBattleGameData;
}
class NorwendBattleFieldCharacterController;
namespace Norwend::ObjectState {
struct NorwendBattleObjectStateAdditionSkill;
}

// One who fights in the battle between Norwends: a player's Norwend, or somebody whom the computer drives.
class NorwendBattleFieldCharacterBase : public Tracked {
public:
    virtual ~NorwendBattleFieldCharacterBase() = default;
    std::uint32_t ObjectId = 0;
    bool IsSelfNorwend = false;
    std::uint32_t AIControllerAccountId = 0;  // whose client drives it; 0: nobody's
    Ref<NorwendBattleBattleData> BattleData;
    Ref<NorwendBattleFieldCharacterController> BattleCharacterController;
    virtual void OnCharacterMovedToPool();
};

// The battle between Norwends that is fought now.
class NorwendBattleManager : public Game::Manager::ManagerBase<NorwendBattleManager> {
public:
    using Character = NorwendBattleFieldCharacterBase;

    std::uint32_t SelfTeamID = 0;  // the player's own team, also after the battle
    std::uint32_t SelfAccountID = 0, SelfObjectID = 0;
    std::vector<Shared<Norwend::Zoz::ActiveBlockEventLocation>> eventLocationList;

    // ---- What becomes of a battle, told by the scene
    void InitializeNorwendBattle(const NorwendData::NorwendBattleGameData& game, const std::string& battleKey,
                                 const Norwend::Network::mission_protocol::norwendbattle_battlefield_initialize_struct&,
                                 bool isVisitor);
    Routine CreateAllNorwend(Callback<int, int> onLoadOne);  // which one of how many is there
    Routine CreateAllMobs(Callback<int, int> onLoadOne);
    void OnSelfRoundReady(const Callback<std::uint64_t, std::uint64_t>& onStart);  // when it begins and ends
    void OnRoundStart();
    void OnVisitStart();
    void OnAreaInitialize();             // the player is back in the field
    bool isMenuProcessing = false;       // he came from the menu of these battles, and finds it open again
    Callback<> onLeaveNorwendBattleField;  // once then
    Ref<Character> SelfBattleCharacter;    // the player's own Norwend
    Ref<SceneObject> GetCameraLookTargetObject() const;  // for who watches

    static bool IsSelfTeam(std::uint32_t teamId) { return GetInstance() && GetInstance()->SelfTeamID == teamId; }

    // ---- Who fights, by object id
    OrderedMap<std::uint32_t, Shared<Character>> FieldNorwendCharacters, FieldAICharacters;
    std::vector<Shared<Character>> FieldAINorwendCharactersPool;  // until somebody of their kind is needed
    Ref<Character> GetFieldCharacter(std::uint32_t objectId) const;
    bool IsAICharacter(std::uint32_t objectId) const { return FieldAICharacters.Find(objectId); }
    void MoveAIToPool(std::uint32_t objectId);
    void CreateNorwendBrokenEffect(const NorwendBattleBattleData& norwend);

    // ---- What this client drives is reported, whenever there is a connection
    void RequestSendFire(std::uint32_t objectId,
                         const Norwend::ObjectState::NorwendBattleObjectStateAdditionSkill& shot);
    // As enum_norwendbattle_object_update_type tells; `speed` while it moves.
    void SendPosition(const NorwendBattleFieldCharacterController& character, std::uint32_t type, Vector3 speed = {});

private:
    void OnRecvStartCountDown(std::uint64_t startTime, std::uint64_t endTime);
    Callback<std::uint64_t, std::uint64_t> onStart_;
};
