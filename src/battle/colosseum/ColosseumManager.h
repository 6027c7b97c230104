#pragma once
#include <memory>

#include "core/GameTime.h"
#include "engine/Maths.h"
#include "models/ServerManager.h"
#include "ui/windows/CommunicationWaiting.h"

class BattleObjectData;
class EffectController;

namespace Norwend::Zoz {

class CharacterObjectRootController;
class ColosseumIDAndFlag;
class ColosseumInventoryController;
class ColosseumReplayController;

// Battles of cards against somebody else: as a player, as one who watches, and as the replay of one. The server decides
// everything. This manager hears it, keeps what a battle is made of, and tells the windows; what menus show is in
// ColosseumMenuModel. It lives as long as the field, a battle from Setup to Remove.
class ColosseumManager : public Models::ServerManager<ColosseumManager> {
public:
    ColosseumManager();
    ~ColosseumManager() override;
    void InitializeManager();
    void FinalizeManager();
    void OnUpdate();

    // ---- One battle. All of this is null between battles.
    void Setup();
    void Remove();
    Ref<SceneObject> RootColosseumObject;
    Ref<CharacterObjectRootController> RootCharacterObjectController;
    std::unique_ptr<ColosseumInventoryController> RootInventoryController;
    Ref<EffectController> SignalEffectCtrl;  // tells when turns begin

    // ---- Who meets whom, and who looks on
    const std::unique_ptr<ColosseumIDAndFlag> IDAndFlag;
    const std::unique_ptr<ColosseumReplayController> RootReplayController;
    enum class Viewer { Player, Replay, Spectator };
    static Viewer Role();
    static bool IsNearSide(std::uint32_t teamId);  // it is shown as the player's own
    static GameTime Now();                         // of the replay that is shown, else the server's
    static void RemoveCreatedCharacter(std::uint32_t objectId);
    static Ref<BattleObjectData> GetCreatedObjectDataMatchingObjectID(std::uint32_t objectId);

    // ---- Into a match (ColosseumRequests.cpp). Kinds are those of enum_colosseum_type.
    struct Match {
        std::uint32_t seasonId = 0, type = 0;
        std::uint32_t accountId = 0;  // the opponent; 0: anybody
        std::string message{};
        std::uint32_t towerLevel = 0;
        bool isLimitParam = false;
        std::uint32_t levelLimit = 0, selectMapId = 0, rankGroupId = 0;
        std::uint32_t npcId = 0;  // an opponent that nobody plays
    };
    void OnRequestConnectionColosseum(const Match& match);
    struct Room {
        std::string password{};
        bool isWatcher = false;
        std::uint32_t towerLevel = 0, characterLevel = 0;
        bool isLimitParam = false;
        std::uint32_t selectMapId = 0, clOption = 0;
        bool hasLimits = false;
        std::vector<std::uint64_t> characters{};  // for a room with limits, by code
    };
    void OnRequestCreateDuelRoom(const Room& room);
    void OnRequestJoinDuelRoom(const Room& room);
    enum class ErrorType { Success, DecodeError, VersionError };
    ErrorType OnRequestReplayColosseum(const std::string& fileName, std::uint32_t type, std::uint64_t date);

    // ---- And out of it
    void OnRequestFinishingColosseum(bool doShareReplay);  // the first call counts; all windows of the battle go
    void OnRequestReturn();
    void OnRequestLeaving(bool doShareReplay);  // either: who watches a match has nothing to finish
    bool DoRecord(std::uint32_t type) const;
    static std::string GetReplayFileName(std::uint64_t startTime, std::uint32_t accountId);  // on this world
    bool NeedsToReturnMenu = false;                                                          // once the field is there
    void ReopenColosseumMenu();                       // or the next match, where the player wants that
    bool IsForceShareAfterDuel = false;               // a tournament's replays are shared by themselves
    static void RequestOpenMenu(std::uint32_t type);  // or the reason why it isn't open yet

    // Decks aren't changed any more while a match begins. Every way out sets them free.
    bool IsStopChangeTeam = false;
    void StopRequest() { IsStopChangeTeam = true; }
    void RestartReqest() { IsStopChangeTeam = false; }

    // ---- What the player wants of the battle's server. A replay has none.
    void OnRequestInitializeColosseum();
    void OnRequestMatchingTime();
    void OnRequestMatchingCancel();
    void SendLoadEnd();
    void SendStamp(std::size_t number);
    void SendUseCard(std::uint32_t handNum, std::uint32_t cardSlotNumber, Vector3 position);
    void OnRequestStopTime(bool isStop);
    void OnRequestRetire();

    // ---- Names and numbers of a kind's points
    static std::string GetPointName(std::uint32_t type);
    static std::string GetScoreName(std::uint32_t type);
    static std::uint64_t GetHonorPoint(std::uint32_t type);  // of the player, or of the one whose replay it is

    // ---- For the windows of a battle
    using Card = Network::mission_protocol::colosseum_deck_struct;
    Event<> OnRootUpdate;                // each frame,
    Event<float> OnRootUpdateDeltaTime;  // with its seconds
    Event<> OnRequestFinish;             // the battle is over, and everything of it goes
    Event<std::uint32_t> OnBeforeBattleCountDownTimer;
    Event<> OnUpdateColosseumSpawnTimer;              // a turn has ended
    Event<std::uint32_t> OnUpdateColosseumGameTimer;  // seconds that are left
    Event<> OnBreakTower;                             // the scores have changed
    Event<> OnElixirUpdate;
    Event<std::uint32_t, std::uint32_t> OnImmediateAddElixir, OnElixirDebt;  // of a team: how much
    Event<std::uint32_t> OnElixirDebtLiquidation;                            // of a team
    // The answer to a card: 0 or an error, its place in the hand, the next card, seconds until there is more elixir.
    Event<std::uint32_t, std::uint32_t, const Card&, float> OnCreateCharacterSuccess;
    Event<std::uint32_t, const Card&> OnAddDeckCharacter;  // a card comes into a team's hand
    Event<std::uint32_t, std::uint32_t, const Card&>
        OnEnemySetCharacter;                                     // a team: the place of its card, the next one
    Event<std::uint32_t, const std::string&> OnUpdateChatStamp;  // by an account
    Event<> OnHiddenUI;                                          // the server wants the display to go
    Event<> OnBattleResult;                                      // IDAndFlag->MatchResult is there

private:
    bool RemoveObjects();  // false: there were none
    // ---- What the server tells (ColosseumMessages.cpp). What concerns those on the map is heard by the inventory.
    using Data = Network::mission_protocol::colosseum_data_struct;
    void PrepareConnection(std::uint32_t targetAccountId,
                           const Network::mission_protocol::worldserver_information_struct& world);
    void StartConnection(const Network::mission_protocol::battle_initialize_base_struct& battle,
                         const Network::mission_protocol::battle_self_playerinformation_struct& self,
                         std::uint64_t startDate, const Network::mission_protocol::colosseum_setting_struct& setting);
    void StartInitialize(std::uint32_t teamId, const Data& data, std::uint64_t startDate);
    void StartInitializeEnemy(std::uint32_t teamId, const Data& data);
    void InitializePlayer(const Data& data);
    void RcvNorvendCharacterData(const std::vector<Network::mission_protocol::battle_norwend_struct>& norwends);
    void RcvConditionNotify(std::uint32_t state);
    void RcvMatchingTimer(std::uint32_t seconds);
    void RcvBeforeBattleCountDownTimer(std::uint32_t count);
    void RcvSpawnTimer(std::uint32_t battleCount);
    void RcvUpdateElixir(std::uint32_t team1, std::uint32_t team2);
    void RcvImmediateAddElixir(std::uint32_t team, std::uint32_t amount) { OnImmediateAddElixir.Raise(team, amount); }
    void RcvElixirDebt(std::uint32_t team, std::uint32_t debt) { OnElixirDebt.Raise(team, debt); }
    void RcvElixirDebtLiquidation(std::uint32_t team) { OnElixirDebtLiquidation.Raise(team); }
    void RcvCreateCharacterSuccess(std::uint32_t result, std::uint32_t index, const Card& next, float seconds) {
        OnCreateCharacterSuccess.Raise(result, index, next, seconds);
    }
    void RcvAddDeckCharacter(std::uint32_t team, const Card& card) { OnAddDeckCharacter.Raise(team, card); }
    void RcvEnemySetCharacter(std::uint32_t team, std::uint32_t index, const Card& next) {
        OnEnemySetCharacter.Raise(team, index, next);
    }
    void RcvBreakTower(std::uint32_t team1, std::uint32_t team2);
    void RcvBattleResult(const Network::mission_protocol::colosseum_result_struct& result);
    void RcvForceExit();
    void RcvChatStamp(std::uint32_t accountId, const std::string& message) {
        OnUpdateChatStamp.Raise(accountId, message);
    }

    // ---- Requests and their answers
    bool HasServer() const;  // that belongs to the battle
    template <class F>
    bool SendToBattle(F send) const {
        return HasServer() && Send(send);
    }
    void BeginMatch(std::uint32_t type, bool isWatcher);
    void BeginRoom(const Room& room);
    void RcvConnect(std::uint32_t result);
    void RcvCreateDuelRoom(std::uint32_t result);
    void RcvJoinDuelRoom(std::uint32_t result);
    void OnDisconnected(const std::string& reason);
    void AwaitBattle();
    void GiveUp();  // there will be no match
    Routine Finish(bool doShareReplay);
    void SaveReplay();

    CommunicationWaiting::Hold connecting_;
    AnswerLimit patience_;
    RoutineHandle finishing_;
};

}  // namespace Norwend::Zoz
