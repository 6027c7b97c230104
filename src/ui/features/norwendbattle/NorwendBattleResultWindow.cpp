/*
 * Closing the result is what ends the round: the window goes first, then the battle is told, and
 * its round last.
 */
#include "NorwendBattleResultWindow.h"

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(NorwendBattleResultWindow);

void NorwendBattleResultWindow::Setup(const NorwendBattleResult&, bool) {
    NOT_BUILT("NorwendBattleResultWindow::Setup");
}
void NorwendBattleResultWindow::SetupSimple() {
    NOT_BUILT("NorwendBattleResultWindow::SetupSimple");
}
void NorwendBattleResultWindow::Close() {
    PlainWindow::Close();
    // With no battle left, closing the window is all that happens.
    if (const auto battle = NorwendBattleManager::GetInstance()) {
        battle->OnRoundEnd(true);
        battle->Round->SendEndOfResult();
    }
}
