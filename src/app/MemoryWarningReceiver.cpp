/*
 * Passes the system's memory warning on to ResourcesManager, whatever the message says.
 */
#include "MemoryWarningReceiver.h"

#include "core/assets/ResourcesManager.h"
#include "engine/ComponentType.h"

COMPONENT(MemoryWarningReceiver);

void MemoryWarningReceiver::DidReceiveMemoryWarning(const std::string&) {
    Game::NewResources::ResourcesManager::ReleaseAllResources(true);
}
