#include "CutsceneMap.h"

#include "engine/NotBuilt.h"
#include "field/blocks/BlockManager.h"

using namespace Norwend::Zoz;

std::uint32_t CutsceneMap::Current() {
    const auto blocks = BlockManager::GetInstance();
    return blocks ? blocks->NowBlockMapID : 0;
}

Routine CutsceneMap::Show(std::uint32_t mapId) {
    if (BlockManager::GetInstance() && mapId != Current())
        NOT_BUILT("BlockManager::ReloadBlockData");
    co_return;
}

Routine CutsceneMap::GoBack(std::uint32_t mapId) {
    if (BlockManager::GetInstance() && mapId != Current())
        NOT_BUILT("BlockManager::ReloadBlockData");
    co_return;
}

void CutsceneMap::ClipDistantObjects(bool /*isClipped*/) {
    if (BlockManager::GetInstance())
        NOT_BUILT("BlockManager::DistanceClipCtrl");
}
