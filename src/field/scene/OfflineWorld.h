#pragma once
#include "engine/Routine.h"
#include "masterdata/Records.h"

namespace Norwend::Zoz {

class FieldScene;

// Stands in for the server where there is none, for developers: it tells the field what the texts of
// content/BlockCheck/ say, and answers what a server would. In its battles nobody is hurt.
class OfflineWorld : public Tracked {
public:
    explicit OfflineWorld(FieldScene& scene) : scene_(scene) {}
    void Begin();  // where the program was started for
    void StartOfflineInitializeArea();
    void OnOfflineInitializeBattle();
    void OnOffLineInitializeColosseum();
    void OnOfflineLocationEnter(std::uint32_t locationId);  // one that leads to another block

private:
    void Run(Routine routine);
    Routine OfflineInitializeArea();
    Routine OfflineAreaBlockChange(std::uint32_t blockID);
    Routine OfflineInitializeBattle();
    Routine OfflineInitializeColosseum();
    Routine ShowField();

    FieldScene& scene_;
    RoutineHandle running_;
    NorwendData::BattleTableData battle_;  // the row of the one that is fought, which no table has
};

}  // namespace Norwend::Zoz
