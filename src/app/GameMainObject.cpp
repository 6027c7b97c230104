#include "GameMainObject.h"

#include "engine/NotBuilt.h"

std::string GameMainObject::ActionSvHost() {
    return NOT_BUILT("GameMainObject::ActionSvHost");
}
int GameMainObject::ActionSvPort() {
    return NOT_BUILT("GameMainObject::ActionSvPort");
}
bool GameMainObject::IsOfflineMode() {
    return NOT_BUILT("GameMainObject::IsOfflineMode");
}
std::string GameMainObject::AccountSvUrl() {
    return NOT_BUILT("GameMainObject::AccountSvUrl");
}
void GameMainObject::GoToTitle() {
    NOT_BUILT("GameMainObject::GoToTitle");
}
