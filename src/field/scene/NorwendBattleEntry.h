#pragma once
#include "masterdata/Forward.h"
#include "models/ServerListener.h"
#include "protocol/norwendbattle_battlefield_initialize_struct.h"

namespace NorwendData {
struct NorwendBattleGameData;
}

namespace Norwend::Zoz {

class FieldScene;

// Leads the player into a battle between Norwends, which has a server of its own: from its beginning, into one that has
// begun, or to watch it.
class NorwendBattleEntry : public Models::ServerListener {
public:
    explicit NorwendBattleEntry(FieldScene& scene);
    void SetNorwendBattleStandbyScene();  // the player waits in a room for it
    void Stop();                          // what is being built isn't any more
    void OnBattleEnd();                   // perhaps before it has opened: the result mustn't stay behind the loading

private:
    using Field = Network::mission_protocol::norwendbattle_battlefield_initialize_struct;
    using Game = NorwendData::NorwendBattleGameData;
    void OnInitialize(std::uint32_t gameCode, const std::string& battleKey,
                      const std::vector<Network::mission_protocol::eventlocation_struct>& eventLocations,
                      const std::vector<Network::mission_protocol::norwendbattle_team_information_struct>& teams,
                      const std::vector<Network::mission_protocol::norwendbattle_player_struct>& players,
                      const std::vector<Network::mission_protocol::norwendbattle_norwend_struct>& norwends,
                      const std::vector<Network::mission_protocol::norwendbattle_npc_struct>& npcs);
    void OnAreaServer();
    void OnInitializeVisitor(std::uint32_t objectId, std::uint32_t teamId, const Field& field);
    void OnInitializeParticipation(std::uint32_t gameCode, const std::string& battleKey, const Field& field);

    void Begin(const std::string& battleKey, const Field& field, bool isVisitor, std::uint32_t watchedTeam = 0);
    Routine InitializeNorwendBattle(std::string battleKey, Field field, bool isVisitor, std::uint32_t watchedTeam);
    Routine LoadBlock(Ptr<const Game> game);
    void LoadNorwendSucessful(int index, int count);
    void LoadMobSucessful(int index, int count);
    static void OpenDisplay(bool isVisitor);
    void RequestSendJoinReady();
    void OnStartCountDown(std::uint64_t startTime, std::uint64_t endTime);
    void Show();                                            // what is there, in place of the loading screen
    Routine Open(std::optional<std::int64_t> secondsLeft);  // none for who watches
    static void TryRunBattleStartShowCameraWork(std::int64_t secondsLeft);

    FieldScene& scene_;
    RoutineHandle build_;
    bool isLoading_ = false;  // until the battle is seen
};

}  // namespace Norwend::Zoz
