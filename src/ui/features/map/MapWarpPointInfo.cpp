/*
 * Fills the panel of one chosen warp point and carries out its three actions: favourite, fog
 * reward and warp. SetupWarpPointInfo stores the post and its block, and the other methods read
 * these two fields, so it has to run before them. Requests go out through the models, and their
 * results come back through the events followed in OnShown, which draw the panel again. The warp
 * itself is requested after a check and a confirmation.
 */
#include "MapWarpPointInfo.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/MapFog.h"
#include "field/scene/FieldScene.h"
#include "masterdata/BlockData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Maps.h"
#include "models/map/AutoMoveModel.h"
#include "models/map/WarpPointModel.h"
#include "protocol/stack_item_struct.h"
#include "sound/SoundManager.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(MapWarpPointInfo);

void MapWarpPointInfo::OnShown() {
    Follow(WarpPointModel::Get().OnFavoriteUpdate, &MapWarpPointInfo::OnUpdateFavorite);
    // Without a BlockManager at this moment the panel still works, but it hears of no reward until
    // it is shown again.
    if (const auto blocks = BlockManager::GetInstance())
        Follow(blocks->Fog->OnRecvReward, &MapWarpPointInfo::OnReward);
}
void MapWarpPointInfo::SetupWarpPointInfo(std::uint32_t warpPointCode) {
    const auto& point = OrEmpty(WarpPointTableHelper::Get(warpPointCode));
    // Both fields must be set before OnUpdateFavorite and ShowReward below, which read them.
    // block_ may stay null if no block is found; its users test for that.
    warpPoint_ = warpPointCode;
    block_ = BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(point.worldAreaCode, point.areaBlockId);
    warpPointInfoNameLabel->text = point.name.Str();
    GetObject().SetActive(true);
    OnUpdateFavorite();
    ShowReward();
}

// ---- Favourites

void MapWarpPointInfo::OnUpdateFavorite() {
    // Asks the model again instead of taking the change from the event, so it serves both for the
    // first drawing and for each later update.
    const bool isFavorite = WarpPointModel::Get().IsFavorite(warpPoint_);
    favoriteUISprite->spriteName = isFavorite ? "fav_star" : "notfav_star";
    favoriteUILabel->text =
        TextOf(isFavorite ? "DIC_UIMAP_WARPINFO_FAVORIBLE_UNREGISTER" : "DIC_UIMAP_WARPINFO_FAVORIBLE_REGISTER");
    warpPointInfofavoriteCountLabel->text = WarpPointModel::Get().GetWarpPointLimitCountString();
}
void MapWarpPointInfo::OnCickWarpPointInfoRegisterFavorible() {
    auto& model = WarpPointModel::Get();
    // Star and count are not touched here; they follow with OnFavoriteUpdate. The tween plays when
    // the model accepts a registration, never for a removal, and is reset first so that a second
    // one starts from the beginning.
    if (model.IsFavorite(warpPoint_)) {
        model.RequestFavoriteUnRegister(warpPoint_);
    } else if (model.RequestFavoriteRegister(warpPoint_)) {
        favoriteWarpPointTween->ResetToBeginning();
        favoriteWarpPointTween->PlayForward();
    }
}

// ---- The reward for having seen all of the block

static BlockFogData FogOf(std::uint32_t warpPoint) {
    // With no BlockManager the callers get a default BlockFogData and need no test of their own.
    const auto blocks = BlockManager::GetInstance();
    return blocks ? blocks->Fog->GetBlockFogData(warpPoint) : BlockFogData{};
}
void MapWarpPointInfo::ShowReward() {
    const BlockFogData fog = FogOf(warpPoint_);
    // Whether there is a reward is decided by the master data of the block, and the other two
    // flags depend on it. So a block without rewards shows "-" for its rate, the text for an empty
    // reward, a faded icon and no badge, whatever its fog data says.
    const bool exists = !OrEmpty(block_).fogRewardList.empty(), isReceived = exists && fog.IsReceivedReward;
    const bool isReady = exists && fog.IsCanReceiveReward();
    warpPointInfoReleaseRateLabel->text =
        exists ? FormatText(TextOf("DIC_UIMAP_WARPINFO_RELEASE_RATIO"), fog.FogReleaseRate)
               : FormatText(TextOf("DIC_UIMAP_WARPINFO_RELEASE_RATIO"), "-");
    warpPointInfoRewardLabel->text = TextOf(!exists      ? "DIC_UIMAP_FOG_REWARD_EMPTY_BUTTON_LABEL"
                                            : isReceived ? "DIC_UIMAP_FOG_REWARD_RECEIVED_BUTTON_LABEL"
                                                         : "DIC_UIMAP_FOG_REWARD_BUTTON_LABEL");
    warpPointInfoGotButtonSprite->spriteName = isReceived ? "story_iconbox2" : "story_iconbox1";
    warpPointInfoGotButtonSprite->SetAlpha(isReady ? 1 : 0.6f);
    warpPointInfoRewardBadge->SetActive(isReady);
    // Stays clickable for a reward that is taken or not yet ready, since a click then lists its
    // items.
    warpPointInfoRewardButton->SetClickable(exists);
}

static void ShowItems(const UISimpleGetItemWindow::Counts& counts, const char* detailKey) {
    UISimpleGetItemWindow::Show(counts, TextOf("DIC_CMN_REWARD"), TextOf("DIC_UIMAP_FOG_REWARD_BUTTON_LABEL"),
                                TextOf(detailKey));
}
void MapWarpPointInfo::OnClickWarpPointInfoGetFogReward() {
    const BlockFogData fog = FogOf(warpPoint_);
    if (!block_ || block_->fogRewardList.empty())
        return;
    // A reward that is ready is asked for and nothing is shown yet; OnReward opens the window when
    // the answer comes. In the other cases the click goes on to a preview.
    if (fog.IsCanReceiveReward()) {
        BlockManager::GetInstance()->Fog->SendMapFogRewardGet(block_->areaCode, block_->blockId);
        return;
    }
    UISimpleGetItemWindow::Counts counts;
    // Adds up rows with the same item: two rows of 3 and 2 become one entry of 5.
    for (const auto& reward : block_->fogRewardList)
        counts[reward.itemCode] += reward.count;
    ShowItems(counts, fog.IsReceivedReward ? "DIC_UIMAP_FOG_REWARD_MSG_RECEIVED" : "DIC_UIMAP_FOG_REWARD_MSG_UNOPENED");
}
// Others may have asked for another block's.
void MapWarpPointInfo::OnReward(std::uint32_t area, std::uint32_t block, const Items& items) {
    if (!block_ || area != block_->areaCode || block != block_->blockId)
        return;
    UISimpleGetItemWindow::Counts counts;
    // The answer may name an item more than once as well, so its counts are summed in the same
    // way.
    for (const auto& [code, count] : items)
        counts[code] += count;
    SoundManager::OneShotSE(Sound::SEID::GetNorwendTalkAnima, {}, "");
    ShowItems(counts, "DIC_UIMAP_FOG_REWARD_RECEIVE_MSG");
    // The icon, label and badge still show the state from before the request, so they are drawn
    // again from the fog data.
    ShowReward();
}

// ---- The way there

void MapWarpPointInfo::OnClickWarpPointInfoWarp() {
    // Checked before the question is asked, so the player does not confirm a warp that is then
    // refused for one of these reasons.
    if (const std::string problem = WarpPointModel::IsValidWarpPoint(warpPoint_); !problem.empty())
        CommonDialogManager::Open_Ok(problem);
    else
        WarpPointModel::ConfirmWarp({this, &MapWarpPointInfo::OnConfirmed});
}
void MapWarpPointInfo::OnConfirmed(bool mayGo) {
    // Fetched when the answer arrives, not when the question is asked, as the field may be gone by
    // then.
    const auto field = FieldScene::GetInstance();
    if (!mayGo || !field)
        return;
    // Automatic walks are dropped after the player has agreed and before the warp is requested. A
    // refusal returns above and leaves them as they are.
    AutoMoveModel::Get().Clear(true);
    AutoMoveModel::Get().CancelHabitatAutoMove();
    field->RequestWarp(warpPoint_);
}
