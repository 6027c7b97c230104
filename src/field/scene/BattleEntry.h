#pragma once
#include "masterdata/Forward.h"
#include "models/ServerListener.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/enigma_area_initialize_struct.h"
#include "ui/windows/CommunicationWaiting.h"
#include "world/effects/HeldEffect.h"

namespace NorwendData {
struct BattleTableData;
}

namespace Norwend::Zoz {

class FieldScene;

// Leads the player from the field into a battle: what the server has told of it is built behind the loading screen, and
// then the fight opens.
class BattleEntry : public Models::ServerListener {
public:
    using Battle = Network::mission_protocol::battle_initialize_base_struct;
    using Self = Network::mission_protocol::battle_self_playerinformation_struct;
    using JoinInfo = Network::mission_protocol::battle_join_info_struct;

    explicit BattleEntry(FieldScene& scene);
    void OnRecvBattleInitialize(const Battle& battle, const Self& self, const JoinInfo& joinInfo);
    void Stop();                             // what is being built isn't any more
    void StopOpening() { opening_.Stop(); }  // it is over already: nothing begins, and the camera stays where it is

    // ---- For whoever stands in for the server. The row stays where it is for as long as the battle lasts.
    void Begin(const Battle& battle, const Self& self, const NorwendData::BattleTableData& row);
    bool IsBuilding() const { return build_.IsRunning(); }
    bool IsOpening() const;                    // the player sees how it begins
    static Routine RestoreMap(bool isForced);  // with its camera, after something else was shown
    void Open(std::uint64_t startAt);          // by the battle's clock

    static void InitializePlayerBattleCamera();  // behind the player
    static void StopCamera();
    static void ResetCameraRootTransform();

private:
    void OnRecvBattleEnigmaInitialize(const Battle& battle, const Self& self, const JoinInfo& joinInfo,
                                      const Network::mission_protocol::area_data_struct& area,
                                      const Network::mission_protocol::enigma_area_initialize_struct& enigma);
    void OnRecvBattleRaidInitialize(const Battle& battle, const Self& self, std::uint32_t raidCode);
    void OnRecvBattleVisitInitialize(const Battle& battle, std::uint32_t playerId, const JoinInfo& joinInfo);
    void OnRecvBattleVisitFail(std::uint32_t result, std::uint32_t lastTouchNpcId);
    void OnRecvBattleStartCountDown(std::uint64_t time);
    void OnBattleScreenFadeIn();
    void OnBattleScreenFadeOut();

    void Start(Routine build);
    Routine InitializeBattle(Battle battle, Self self, std::optional<JoinInfo> joinInfo,
                             std::optional<std::uint32_t> raidCode);
    Routine Build(Battle battle, Self self, std::optional<JoinInfo> joinInfo, std::optional<std::uint32_t> raidCode,
                  Ptr<const NorwendData::BattleTableData> row);
    Routine InitializeRaidBattle(Battle battle, Self self, std::uint32_t raidCode);
    void CreateInitializeBattleEffect(const NorwendData::BattleTableData& row);
    static Routine LoadMap(bool isDeleteAllEffects);
    Routine LoadObjects(Battle battle);
    void PlayMusic(const Battle& battle, const Self& self) const;
    void AttachOtherPlayersEffect();
    static void InitializeBattleUI(const Battle& battle, const Self& self);
    Routine BattleStartEffectRoutine(std::uint64_t startAt);

    FieldScene& scene_;
    RoutineHandle build_, opening_, fadeIn_, fadeOut_;
    HeldEffect encounterEffect_;
    CommunicationWaiting::Hold busy_;
};

}  // namespace Norwend::Zoz
