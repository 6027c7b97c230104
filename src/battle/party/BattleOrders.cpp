#include "BattleOrders.h"

#include "engine/NotBuilt.h"

void BattleOrders::InitializeInteractive() {
    NOT_BUILT("BattleOrders::InitializeInteractive");
}
void BattleOrders::FinalizeInteractive() {}
