/*
 * Hands both forms of Request, by speaker and by talk code, to NOT_BUILT under one name; no
 * argument is read.
 */
#include "RealTimeTalkManager.h"

#include "engine/NotBuilt.h"

void RealTimeTalkManager::Request(std::uint32_t /*kind*/, NorwendObjectData& /*speaker*/, bool /*isForcedPlay*/) {
    NOT_BUILT("RealTimeTalkManager::Request");
}
void RealTimeTalkManager::Request(std::uint32_t /*kind*/, std::uint32_t /*talkCode*/, bool /*isForcedPlay*/) {
    NOT_BUILT("RealTimeTalkManager::Request");
}
