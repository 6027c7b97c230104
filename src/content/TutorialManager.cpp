/*
 * Hands the call on to NOT_BUILT without reading the key.
 */
#include "TutorialManager.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

void TutorialManager::StartMenuTutorial(std::string_view) {
    NOT_BUILT("TutorialManager::StartMenuTutorial");
}

}  // namespace Norwend::Zoz
