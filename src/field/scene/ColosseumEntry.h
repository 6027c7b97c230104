#pragma once
#include <array>
#include <deque>

#include "battle/colosseum/ColosseumInventoryController.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_norwend_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "world/effects/HeldEffect.h"

namespace Norwend::Zoz {

class FieldScene;

// Leads the player from the field into a battle of cards. Each thing that the server tells is built when the one before
// it is there; once all are, the map is shown and the battle begins.
class ColosseumEntry : public Tracked {
public:
    using Battle = Network::mission_protocol::battle_initialize_base_struct;
    using Self = Network::mission_protocol::battle_self_playerinformation_struct;
    using Characters = std::vector<ColosseumInventoryController::Character>;
    using Team = std::vector<ColosseumInventoryController::Slot>;
    using Norwends = std::vector<ColosseumInventoryController::NorwendRecord>;

    explicit ColosseumEntry(FieldScene& scene) : scene_(scene) {}
    void RcvConnectionColosseum(const Battle& battle, const Self& self);  // first: it forgets the match before
    void RcvInitializeColosseum(const Characters& characters, const Team& team);
    void RcvInitializeColosseumEnemy(const Characters& characters);
    void RcvMakingNorwendColosseum(const Norwends& norwends);
    void Stop();  // what is being built isn't any more

    enum LoadColosseumDataType { Connect, Player, Enemy, Norwend, Max };
    bool HasBegun() const { return stages_[Connect] != Stage::Missing; }
    bool IsLoaded(LoadColosseumDataType type) const { return stages_[type] == Stage::There; }
    bool IsSendColosseumLoadEnd = false;  // everything is there: a replay may count down

    Routine ShareReplayData();  // of the match that the player comes back from, where he wants that

private:
    struct Step {
        LoadColosseumDataType type;
        Routine routine;
    };
    void Add(LoadColosseumDataType type, Routine routine);
    Routine Run();
    Routine ConnectionColosseum(Battle battle, Self self);
    Routine InitializeColosseum(Characters characters, Team team);
    Routine InitializeColosseumEnemy(Characters characters);
    Routine MakingNorwendColosseum(Norwends norwends);
    Routine ColosseumLoadingEnd();
    void CreateSignalEffect();
    Routine RunStartBattle();
    void CreateColosseumBattleOnlineUI();
    Routine ShowWaitingWindow();
    static Routine Say(std::string key);      // for a moment
    static void KeepSaying(std::string key);  // until there is something new

    FieldScene& scene_;
    std::deque<Step> steps_;
    RoutineHandle running_;
    enum class Stage { Missing, Coming, There };
    std::array<Stage, Max> stages_{};
    HeldEffect signal_;
};

}  // namespace Norwend::Zoz
