/*
 * Returns from IsPlaying whatever NOT_BUILT yields, without looking at any state.
 */
#include "EventSceneManager.h"

#include "engine/NotBuilt.h"

bool EventSceneManager::IsPlaying() const {
    return NOT_BUILT("EventSceneManager::IsPlaying");
}
