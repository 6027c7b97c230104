#pragma once
#include <map>
#include <optional>

#include "engine/Routine.h"
#include "masterdata/BattleTableData.h"
#include "protocol/vector3_direction_struct.h"

namespace Norwend::Zoz {

class FieldScene;

// Who walks where there is no server.
struct OfflineVisitor {
    std::uint64_t characterCode = 60000000203;
    std::optional<Network::mission_protocol::vector3_direction_struct> startPoint;  // none: where the texts say
    std::uint32_t monsterCode = 0;  // whom he fights alone; 0: in battles are those of the texts
};

// Stands in for the server where there is none, for developers: it tells the field what the texts of
// content/BlockCheck/ say, and answers what a server would. In its battles nobody is hurt.
class OfflineWorld : public Tracked {
public:
    explicit OfflineWorld(FieldScene& scene) : scene_(scene) {}
    static inline OfflineVisitor visitor;
    void SetUpStartPosition();  // back to where he began

    void Begin();  // where the program was started for
    void StartOfflineInitializeArea();
    void OnOfflineInitializeBattle();
    void OnOffLineInitializeColosseum();
    // In the middle of either, which stays in its place: all is dark for a moment, and the camera begins anew.
    void OnOfflineBattleBlockChange() { Run(LookAnew()); }
    void OnOfflineLocationEnter(std::uint32_t locationId);  // one that leads to another block

private:
    void Run(Routine routine);
    Routine OfflineInitializeArea();
    Routine OfflineAreaBlockChange(std::uint32_t blockID);
    Routine OfflineInitializeBattle();
    Routine OfflineInitializeColosseum();
    static void LookAtBattle();
    static Routine LookAnew();
    Routine ShowField();

    FieldScene& scene_;
    Network::mission_protocol::vector3_direction_struct startPoint_;
    std::map<std::uint32_t, decltype(OfflineVisitor::startPoint)> chosenPoints_;  // of the blocks that he has left
    RoutineHandle running_;
    NorwendData::BattleTableData battle_;  // the row of the one that is fought, which no table has
};

}  // namespace Norwend::Zoz
