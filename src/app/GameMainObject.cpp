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
