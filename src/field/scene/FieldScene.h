#pragma once
#include <memory>
#include <optional>

#include "core/Instances.h"
#include "engine/Callback.h"
#include "engine/Event.h"
#include "engine/Maths.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "protocol/Forward.h"

class NorwendObjectData;

namespace NorwendData {
struct BlockData;
struct MapRegionData;
struct WorldAreaData;
}  // namespace NorwendData

namespace Norwend::Zoz {

class AreaEntry;
class AvatarScene;
class BattleEnding;
class BattleEntry;
class ColosseumEntry;
class FieldArrival;
class FieldKeys;
class FieldStories;
class FieldWarps;
class NorwendBattleEntry;
class NorwendFieldData;
class OfflineWorld;
class ServantFieldData;

// The one controller of the field, and of the battles that are fought in it. It makes the managers, tells the server
// that the field is there, and knows what goes on: the rest is done by a class for each subject.
class FieldScene : public ComponentInstance<FieldScene> {
public:
    // ---- Where the server puts somebody, on the ground there
    using Point = Network::mission_protocol::vector3_direction_struct;
    static void SetUpStartPosition(NorwendObjectData& one, const Point& position);
    static void SetUpStartPosition(NorwendObjectData& one, Vector3 position);
    static void SetUpNorwendPosition(NorwendFieldData& norwend);  // behind its owner
    static void SetUpServantPosition(ServantFieldData& servant);  // beside its master
    static Vector3 RaycastGroundPosition(Vector3 basePos);

    enum class InternalStateType {
        SceneInitializing,
        SceneDestroying,
        AreaInitalize,
        AreaBlockMove,
        AreaScene,
        BattleInitialize,
        BattleScene,
        ColosseumInitialize,
        ColosseumScene,
        NorwendBattleStandBy,
        NorwendBattleinitialize,
        NorwendBattleScene,
    };
    InternalStateType InternalState() const { return internalState_; }
    void SetInternalState(InternalStateType state);
    InternalStateType BackUpInternalState = InternalStateType::SceneInitializing;  // the last one that lasted
    bool IsAreaScene() const { return IsAnyOf(InternalStateType::AreaInitalize, InternalStateType::AreaScene); }
    bool IsBattleScene() const { return IsAnyOf(InternalStateType::BattleInitialize, InternalStateType::BattleScene); }
    bool IsColosseumScene() const {
        return IsAnyOf(InternalStateType::ColosseumInitialize, InternalStateType::ColosseumScene);
    }
    bool IsNorwendBattleScene() const {
        return IsAnyOf(InternalStateType::NorwendBattleStandBy, InternalStateType::NorwendBattleScene);
    }
    bool IsBackupInternalStateBattle() const {
        return BackUpInternalState == InternalStateType::BattleScene ||
               BackUpInternalState == InternalStateType::ColosseumScene;
    }
    bool IsBackupInternalStateTitle() const { return BackUpInternalState == InternalStateType::SceneInitializing; }

    Event<> UpdateAction;  // each frame of the field
    bool IsInitialized() const { return isInitialized_; }

    // ---- What takes the field's place. An area, a block or a battle ends whatever goes on: whoever builds one calls
    // StopInitializeRoutine first. A story ends nothing: it waits until the player has arrived, and leaves the place as
    // it was.
    void StopInitializeRoutine();
    bool IsArriving() const;  // a place is being built or shown, or one where no stories are told is to be left first
    bool IsBuilding() const;  // the player can't be shown anything yet
    static void PausePlayerInput(bool pause);

    // ---- Where the player is
    static Ptr<const NorwendData::WorldAreaData> GetCurrentAreaData();
    static Ptr<const NorwendData::BlockData> GetCurrentBlockData();
    static Ptr<const NorwendData::MapRegionData> GetCurrentRegionData();
    std::string GetCurrentBlockName() const;  // of the part of the area that the player is in
    bool IsInEliteDungeon() const;            // and nothing else goes on

    // ---- Stories
    static bool IsPlayingSpecialScene();  // a drama, a scene, a cutscene or a film
    bool IsPlayingEventScene() const;
    static void ClearSpecialSceneFlag();  // a story that was left behind isn't being played any more
    // An event scene or a cutscene, as the code tells. `noStopRoutine`: the field goes on with what it is preparing.
    void PlayEventScene(std::uint64_t eventCode, const Callback<>& onResult, bool isFinishWithLoadScreen,
                        bool noStopRoutine, bool canSkip);

    void StartOfflineInitializeArea();  // builds the area anew without a server

    // ---- What others ask of its parts
    bool HasCompletedPerformanceOfAfterAreaInitialization = false;  // the area has been shown to the player
    bool HasLimitTime() const;            // the player may stay in this area for some time only
    void ResponseLeaveAreaLimitedTime();  // tells the server that the player goes
    void RequestWarp(std::uint32_t warpPointId);
    bool IsWarpInProgress() const;
    void StartAutoMoveDelayRequest(float delaySecond, std::optional<std::uint32_t> autoQuestId, Vector3 targetPoint,
                                   bool notify, std::uint64_t targetNpcCode);

    std::unique_ptr<AreaEntry> Areas;
    std::unique_ptr<FieldArrival> Arrival;
    std::unique_ptr<FieldWarps> Warps;
    std::unique_ptr<AvatarScene> Avatars;
    std::unique_ptr<FieldStories> Stories;
    std::unique_ptr<FieldKeys> Keys;
    std::unique_ptr<BattleEntry> BattleStart;
    std::unique_ptr<BattleEnding> BattleEnd;
    std::unique_ptr<NorwendBattleEntry> NorwendBattleStart;
    std::unique_ptr<ColosseumEntry> Colosseum;
    std::unique_ptr<OfflineWorld> Offline;

    // What the game presents by itself when the screen clears: what is urgent before, the rest afterwards. It ends with
    // whoever waits for it.
    Routine PlayPromotionsBefore();
    Routine PlayPromotionsAfter();
    bool IsPresenting() const { return isPresenting_; }

    // The field can't be built: the player is told, and comes to the title.
    static void OnLoadError(const std::string& message);

    FieldScene();
    ~FieldScene() override;

private:
    bool IsAnyOf(InternalStateType first, InternalStateType last) const {
        return internalState_ >= first && internalState_ <= last;
    }
    void OnWake() override;
    void OnRemoved() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnAppPause(bool paused) override;
    Routine Initialize(bool forEventScenesAlone);
    void SetupReceivers(bool attach);
    static Routine WatchLoading();

    InternalStateType internalState_ = InternalStateType::SceneInitializing;
    Routine PlayPromotions(bool isBefore);

    bool isInitialized_ = false, isForEventScenesAlone_ = false, isPresenting_ = false;
    Ref<SceneObject> uiRoot_;
};

}  // namespace Norwend::Zoz
