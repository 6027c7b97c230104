/*
 * Redraws the release rate and the reward icon from the fog of the BlockManager on each late
 * frame, so it keeps no copy that could go stale. A click on the reward leaves all further work to
 * UIMapFogRewardWindow.
 */
#include "MapFogInfo.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/MapFog.h"
#include "masterdata/TextOf.h"
#include "ui/features/map/UIMapFogRewardWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(MapFogInfo);

// The player may still be walking.
void MapFogInfo::OnLateFrame() {
    const auto blocks = BlockManager::GetInstance();
    // Set before the early return, so the reward is hidden too while there is no BlockManager.
    fogRewardObject->SetActive(blocks && blocks->Fog->IsFogRewardExist());
    if (!blocks)
        return;
    const MapFog& fog = *blocks->Fog;
    fogReleaseRaitoLabel->text = FormatText(TextOf("DIC_UIMAP_RELEASE_RATE_FORMAT"), fog.GetMapFogReleaseRate());
    fogRewardSprite->spriteName = fog.IsReceivedFogReward ? "story_iconbox2" : "story_iconbox1";
    // A reward that is already taken shows the second icon and no badge.
    fogRewardBadge->SetActive(fog.IsCanReceiveFogReward() && !fog.IsReceivedFogReward);
}

void MapFogInfo::OnClickFogReward() {
    WindowManager::PerformedToCreateAndWindow<UIMapFogRewardWindow>(
        [](UIMapFogRewardWindow& window) { window.Play(); });
}
