#include "NorwendBattleTutorialManager.h"

#include "engine/NotBuilt.h"

void NorwendBattleTutorialManager::Initialize() {
    NOT_BUILT("NorwendBattleTutorialManager::Initialize");
}
void NorwendBattleTutorialManager::UnInitializeManager() {}
