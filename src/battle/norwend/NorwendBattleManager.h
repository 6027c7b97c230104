#pragma once
#include <memory>
#include <optional>

#include "core/Instances.h"
#include "engine/Callback.h"
#include "engine/Event.h"
#include "engine/HeldRoutines.h"
#include "engine/Maths.h"
#include "engine/Ptr.h"
#include "models/OrderedMap.h"
#include "protocol/norwendbattle_player_struct.h"

class NorwendBattleAreas;
class NorwendBattleBattleData;
class NorwendBattleConquestArea;
class NorwendBattleDropItems;
class NorwendBattleEffects;
class NorwendBattleFieldCharacterBase;
class NorwendBattleFieldCharacterNorwend;
class NorwendBattleFieldDropItem;
class NorwendBattleFighters;
class NorwendBattleHits;
class NorwendBattleInput;
class NorwendBattleRound;
class NorwendBattleSystemNotifyInfo;
class NorwendBattleTalk;
class SceneObject;
namespace Norwend::Models {
class NorwendBattleTeamMemberResultInfo;
class ServerListener;
}  // namespace Norwend::Models
namespace Norwend::Zoz {
class CharacterObjectRootController;
}
namespace NorwendData {
struct NorwendBattleGameData;
}

enum class NorwendBattleGamePhase { End, ReadyCountDown, Play };
enum class NorwendBattleCameraMode {
    BattleStartShow,
    NormalPlay,
    SniperPlay,
    FreeWatch,
    FollowWatch,
    FollowWatchFixedHorizon
};

// The battle between Norwends that is fought now. The server decides what hits do, who conquers and who wins; each
// client drives the player's own Norwend and those of the computer's that it is given, and finds out what their shots
// hit. A class for each subject does the work. This one knows what is fought, by whom, and how it begins and ends;
// whoever shows it follows its events. One manager serves all battles until the player leaves the field.
class NorwendBattleManager : public Game::Manager::ManagerBase<NorwendBattleManager> {
public:
    using Character = NorwendBattleFieldCharacterBase;
    using Field = Norwend::Network::mission_protocol::norwendbattle_battlefield_initialize_struct;
    using AreaInfo = Norwend::Network::mission_protocol::norwendbattle_conquest_conquestarea_information;
    using Player = Norwend::Network::mission_protocol::norwendbattle_player_struct;
    using Game = NorwendData::NorwendBattleGameData;

    NorwendBattleManager();
    ~NorwendBattleManager();
    void OnUpdate();         // each frame: nothing happens outside of the round
    void FinalizeManager();  // the player leaves the field, perhaps in the middle of a battle

    // ---- What becomes of a battle, told by the scene
    void InitializeNorwendBattle(const Game& game, const std::string& battleKey, const Field& field, bool isVisitor,
                                 std::uint32_t watchedTeam = 0);
    void OnVisitStart();
    void OnRoundEnd(bool destroyField);  // otherwise all stay where they are, behind the result
    static void CloseWindowsForBattleEnd();
    void OnAreaInitialize();               // the player is back in the field
    Callback<> onLeaveNorwendBattleField;  // once then
    bool isMenuProcessing = false;         // he came from the menu of these battles, and finds it open again
    std::int32_t FieldBGMId = 0;           // what he heard before

    // ---- What is fought
    Ptr<const Game> CurrentGameData;  // also after the battle
    std::string CurrentBattleKey;
    NorwendBattleGamePhase CurrentPhase = NorwendBattleGamePhase::End;
    bool IsRoundStart() const { return CurrentPhase == NorwendBattleGamePhase::Play; }
    bool IsTutorial() const;
    bool IsPvP() const;
    bool IsMultiplePlayerTeam() const;  // teams without names of their own: each is a player
    bool CreateSituationBar() const;

    // ---- What it is made of
    std::unique_ptr<NorwendBattleFighters> Fighters;  // how they come and go, and what the server tells of them
    std::unique_ptr<NorwendBattleRound> Round;        // time, teams, scores and the end
    std::unique_ptr<NorwendBattleInput> Input;        // the player's hand, and how all of them move
    std::unique_ptr<NorwendBattleHits> Hits;          // shots and damage, to the server and from it
    std::unique_ptr<NorwendBattleAreas> Areas;        // places that do something, or can be conquered
    std::unique_ptr<NorwendBattleDropItems> DropItems;
    std::unique_ptr<NorwendBattleEffects> Effects;
    std::unique_ptr<NorwendBattleTalk> Talk;  // chat, stamps, markers and what the system says
    Ref<SceneObject> NorwendBattleObjectRoot;
    Ref<Norwend::Zoz::CharacterObjectRootController> CharacterRoot;
    void Run(Routine routine) { running_.Run(std::move(routine)); }  // goes on for as long as this battle does

    // ---- The player's side
    std::uint32_t SelfTeamID = 0;  // also after the battle
    std::uint32_t SelfAccountID = 0;
    std::uint32_t SelfObjectID = 0;  // 0: he watches
    static bool IsSelfTeam(std::uint32_t teamId) { return GetInstance() && GetInstance()->SelfTeamID == teamId; }
    Ref<NorwendBattleFieldCharacterNorwend> SelfBattleCharacter;  // null until it is there
    Ref<NorwendBattleBattleData> SelfBattleData() const;
    bool IsSelfDead() const;
    float SelfTargetSearchRange = 80, SelfRadarDisplayRange = 50;

    // ---- Who fights, by object id, in the order in which they came
    OrderedMap<std::uint32_t, Shared<NorwendBattleFieldCharacterNorwend>> FieldNorwendCharacters;  // players
    OrderedMap<std::uint32_t, Shared<Character>> FieldAICharacters;
    std::vector<Shared<Character>> FieldAINorwendCharactersPool;  // until somebody of their kind is needed
    Ref<Character> GetFieldCharacter(std::uint32_t objectId) const;
    bool IsAICharacter(std::uint32_t objectId) const { return FieldAICharacters.Contains(objectId); }
    std::vector<Shared<Character>> Everybody() const;  // players first; a copy, since who acts may remove others
    std::vector<Player> Players;
    Player GetFieldPlayer(std::uint32_t accountId) const;     // an empty record for a stranger
    Player GetFieldPlayerByTeam(std::uint32_t teamId) const;  // the first of them
    Ref<NorwendBattleFieldCharacterNorwend> GetFieldPlayerNorwendByAccountId(std::uint32_t accountId) const;
    std::uint32_t HighLightFriendObjId = 0;
    void SetHighLightTargetObjectID(std::uint32_t objectId);  // a second time: no more

    // The player has chosen how much help he wants: his settings follow (Config's NorwendBattleAssistant).
    static void UpdateKVBConfig();

    // ---- How it is seen
    NorwendBattleCameraMode CurrentCameraMode() const { return cameraMode_; }
    void SetCurrentCameraMode(NorwendBattleCameraMode mode);
    bool IsPlayingCameraMode() const;
    Ref<SceneObject> GetCameraLookTargetObject();
    Vector3 ReticleViewPortPosCache{0.5f, 0.5f, 0};  // where the player aims, written by the display
    std::optional<Vector3> StraightShotTarget;       // what a straight shot would hit there; the sights open on it

    // ---- Watching (NorwendBattleVisit.cpp)
    bool IsVisitor = false;
    int VisitTargetPlayerIndex = 0;  // among the players' Norwends
    void CountUpVisitTargetPlayerIndex();
    void CountDownVisitTargetPlayerIndex();
    void UpdateVisitTargetIndex(int index);
    void GoOnWatching(Ref<SceneObject> watched);
    void SwitchVisitorCameraMode();
    void RequestChangeToVisit();       // after the own result
    void RequestAbortVisitAndLeave();  // from a battle of all against all

    // ---- For those who show it. The end of a battle silences them: whoever shows the next one follows anew.
    Event<> onRoundStart;
    Event<Character&> onAddCharacter;
    Event<NorwendBattleConquestArea&> onAddConquestArea;
    Event<NorwendBattleFieldDropItem&> onAddDropItem;
    Event<std::uint32_t> onHighLightObject;  // 0: none
    Event<NorwendBattleCameraMode, Ref<SceneObject>> onChangeCameraMode;
    Event<Ref<Character>, Character&> onRecvObjectDead;  // by whom, if he is known, and who
    Event<const AreaInfo&> onRecvConquestAreaUpdate;
    Event<std::uint64_t, const AreaInfo&> onRecvAreaDominated;    // and how long nobody can take it
    Event<std::uint32_t, std::uint32_t> onConquestAreaDominated;  // the team that had an area, and the one that has it
    Event<> onUpdateConquestSituation;
    Event<bool, std::uint32_t> onSendSelfMovingToConquestArea;  // into which one, or out of it
    Event<bool> onRuningInToDeadZone, onRuningInToSkillZone;    // or out of it
    Event<const std::vector<Norwend::Models::NorwendBattleTeamMemberResultInfo>&> onRecvIntervalTeamResult;
    Event<> onRecvTeamScoreUpdate;
    Event<const NorwendBattleSystemNotifyInfo&> onRecvSystemNotify;
    Event<std::uint32_t, const Player&, std::uint64_t> onRecvStamp;  // to whom (enum_norwendbattle_communication_mode)
    Event<std::uint32_t, const Player&, const std::string&> onRecvChat;
    Event<const Player&, std::uint64_t, Vector3> onRecvMarker;

private:
    std::array<Norwend::Models::ServerListener*, 7> Listeners() const;
    void SetupProtcol();
    void RemoveProtocol();
    void Clear();  // whatever belongs to one battle
    void SilenceEvents();
    void UpdateNorwendVisable();
    void CheckCharacterUIInfo(NorwendBattleBattleData& data, Vector3 camera, bool isFarCheckDue) const;
    void UpdateVisitTarget();

    Event<> steps_;  // of a frame in a round: who fails doesn't hold up the others
    HeldRoutines running_;
    NorwendBattleCameraMode cameraMode_ = NorwendBattleCameraMode::NormalPlay;
    float nextCheckVisibleTimeLeft_ = 3;
};
