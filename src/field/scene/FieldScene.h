#pragma once
#include "core/Instances.h"
#include "engine/Callback.h"
#include "engine/Event.h"
#include "protocol/Forward.h"

class NorwendObjectData;

namespace Norwend::Zoz {

class NorwendFieldData;
class ServantFieldData;

// The one controller of the field, and of the battles that are fought in it.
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
    Event<> OnUpdate;  // each frame of the field
    InternalStateType internalState = InternalStateType::SceneInitializing;
    InternalStateType InternalState() const { return internalState; }
    bool IsInEliteDungeon() const;  // and nothing else goes on
    bool IsPlayingEventScene() const;
    static void ClearSpecialSceneFlag();  // a story that was left behind isn't being played any more
    bool HasCompletedPerformanceOfAfterAreaInitialization = false;  // the area has been shown to the player
    std::string GetCurrentBlockName() const;                        // of the part of the area that the player is in
    bool IsInitialized() const { return isInitialized_; }           // its first area or battle is there
    // An event scene or a cutscene, as the code tells. `noStopRoutine`: the field goes on with what it is preparing.
    void PlayEventScene(std::uint64_t eventCode, const Callback<>& onResult, bool isFinishWithLoadScreen,
                        bool noStopRoutine, bool canSkip);
    // The server opens a battle.
    void OnRecvBattleInitialize(const Network::mission_protocol::battle_initialize_base_struct& battle,
                                const Network::mission_protocol::battle_self_playerinformation_struct& self,
                                const Network::mission_protocol::battle_join_info_struct& joinInfo);
    bool HasLimitTime() const;            // the player may stay in this area for some time only
    void StartOfflineInitializeArea();    // builds the area without a server
    void ResponseLeaveAreaLimitedTime();  // tells the server that the player goes
    bool IsAreaScene() const { return InternalState() == InternalStateType::AreaScene; }
    bool IsBattleScene() const { return IsAnyOf(InternalStateType::BattleInitialize, InternalStateType::BattleScene); }
    bool IsColosseumScene() const {
        return IsAnyOf(InternalStateType::ColosseumInitialize, InternalStateType::ColosseumScene);
    }
    bool IsNorwendBattleScene() const {
        return IsAnyOf(InternalStateType::NorwendBattleStandBy, InternalStateType::NorwendBattleScene);
    }

private:
    bool IsAnyOf(InternalStateType first, InternalStateType last) const {
        return internalState >= first && internalState <= last;
    }
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override;
    void OnFirstFrame() override { Start(Enter()); }
    void OnFrame() override { OnUpdate.Raise(); }
    Routine Enter();
    void OnLeaveAreaLimitedTime(std::uint32_t dummy);
    bool isInitialized_ = false;
};

}  // namespace Norwend::Zoz
