/*
 * Pages through the raids now announced and offers a way to the one shown. Open empties the window
 * and requests the feed; the reply arrives in OnRecvRaidFeedInfo, which stores the list, resets
 * the page and reveals the content. ViewChange redraws the whole page, after a reply or a turn,
 * while ShowTime refreshes only the countdown. The warp button follows one of two ways: walking to
 * a boss in the player's own area, or else opening the warp window for the point that ViewChange
 * found.
 */
#include "UIRaidBattleFeedWindow.h"

#include <algorithm>

#include "RaidJoins.h"
#include "RaidTexts.h"
#include "core/NetworkManager.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/managers/RaidManager.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/RaidData.h"
#include "masterdata/RaidLotteryPosition.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Maps.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/map/WarpPointModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_raid_join_counter_type.h"
#include "protocol/enum_raid_phase_status.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/FieldObjectData.h"

COMPONENT(UIRaidBattleFeedWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

void UIRaidBattleFeedWindow::OnShown() {
    Follow(NetworkManager::GetInstance()->GetReceiver().A2C_notify_raid_feed_information,
           &UIRaidBattleFeedWindow::OnRecvRaidFeedInfo);
}
void UIRaidBattleFeedWindow::Open() {
    WindowBase::Open();
    // Cleared before the request: until the reply comes, the turning, timing and warp methods all
    // return early on an empty list.
    raids_.clear();
    objRoot->SetActive(false);
    lastLabelTicketObj->SetActive(false);
    ShowJoins(false);
    RaidManager::RequestFeed();
}

void UIRaidBattleFeedWindow::ShowJoins(bool hasEvent) {
    const auto raids = RaidManager::GetInstance();
    // The manager may be absent, in which case only the normal kind is summed up.
    joinsLabel->text = RaidJoins::Summary(raids && raids->IsViewFeedDoom, hasEvent && raids && raids->IsViewFeedEvent);
}
void UIRaidBattleFeedWindow::OnRecvRaidFeedInfo(const Raids& raids, const std::vector<std::uint32_t>& canJoin) {
    // Nothing to page through, so the window closes rather than stay blank.
    if (raids.empty())
        return Close();
    raids_ = raids;
    canJoin_ = canJoin;
    // Gives each raid an entry even if the server sent fewer; the added ones are 0 and count as
    // not joinable. ViewChange can then index both lists with shown_.
    canJoin_.resize(raids_.size());
    shown_ = 0;
    const auto& tables = DatabaseAsset::GetInstance();
    // The first ticket raid decides which ticket is displayed, even if another raid in the list
    // uses a different one.
    const auto ticket = std::find_if(raids.begin(), raids.end(), [&](const auto& one) {
        return tables.GetRaidData(one.code).counterType == enum_raid_join_counter_type::ticket;
    });
    lastLabelTicketObj->SetActive(ticket != raids.end());
    // The event joins are listed only when no raid takes a ticket; otherwise the ticket count is
    // shown.
    ShowJoins(ticket == raids.end());
    if (ticket != raids.end()) {
        const std::uint64_t code = tables.GetRaidData(ticket->code).ticketCode;
        ticketIcon->Setup(ItemTableHelper::GetItemData(code));
        labelNowTicketCount->text = AmountText(ItemInventoryModel::Get().GetPossessionCount(code));
    }
    objRoot->SetActive(true);
    objArrowRoot->SetActive(raids.size() > 1);
    ViewChange();
}
void UIRaidBattleFeedWindow::Turn(std::size_t steps) {
    if (raids_.empty())
        return;
    // The remainder wraps at both ends. With 3 raids, one step from page index 2 gives 3 % 3 = 0,
    // and two steps from 0 give 2, which is one step back.
    shown_ = (shown_ + steps) % raids_.size();
    ViewChange();
}

// ---- The one that is shown

// The place itself, when it is open, or the nearest one in the same area.
static std::uint32_t WarpPointNear(const NorwendData::RaidLotteryPosition& position) {
    // A secret place yields no point, so the warp cannot give away where it is.
    if (!position.warpCode || position.secretType || !FieldNorwends::HasNorwend() ||
        !NorwendFacilityInstallModel::Get().Granted().IsWarpFacility)
        return 0;
    auto& model = WarpPointModel::Get();
    if (model.IsActiveWarpPoint(position.warpCode))
        return position.warpCode;
    // Points are grouped by warp code. The first active one in the raid's own area is taken, in
    // stored order, without measuring distance.
    const auto near = model.WarpPointsArray().find(position.warpCode);
    if (near != model.WarpPointsArray().end())
        for (const auto& point : near->second)
            if (point.data->worldAreaCode == position.areaCode && model.IsActiveWarpPoint(point.data->id))
                return point.data->id;
    return 0;
}
// Whoever sees it already walks there, and needs neither a signpost nor a wagon.
static Ref<FieldObjectData> BossInView(const raid_feed_information_struct& raid) {
    const auto raids = RaidManager::GetInstance();
    const auto& place = DatabaseAsset::GetInstance().GetRaidLotteryPositionData(raid.position_code);
    // The boss object counts only while the player is in the raid's area; an object of another
    // type becomes null in the cast.
    return raids && place.areaCode == UserInfoModel::Get().MasterAreaCode()
               ? dynamic_cast<FieldObjectData*>(raids->RaidBossData.Get())
               : nullptr;
}
void UIRaidBattleFeedWindow::ViewChange() {
    const auto& tables = DatabaseAsset::GetInstance();
    const auto& shown = raids_[shown_];
    const auto& position = tables.GetRaidLotteryPositionData(shown.position_code);
    const auto& raid = tables.GetRaidData(shown.code);
    const auto area = WorldAreaTableHelper::Get(position.areaCode);
    const bool isSecret = position.secretType != 0;
    objRaidIcon->SetActive(!isSecret);
    objSecretIcon->SetActive(isSecret);
    objJoinedIcon->SetActive(!canJoin_[shown_]);
    RaidTexts::ShowFace(*raidIcon, raid.fieldNpcCode);
    labelRaidName->text = isSecret ? TextOf("DIC_RAID_BATTLE_FEED_WINDOW_SECRET_NAME") : raid.name.Str();
    // An unknown area comes before the secret text: it leaves the map name blank, and the next
    // line then finds no warp point either.
    labelMapName->text = !area ? "" : isSecret ? TextOf("DIC_RAID_BATTLE_FEED_WINDOW_SECRET_MAP") : area->name.Str();
    warpPoint_ = area ? WarpPointNear(position) : 0;
    // Either way will do. A secret raid never has a warp point, so its button works only with the
    // boss in view.
    WhyGrey::EnableButton(btnWarp, warpPoint_ || BossInView(shown), "DIC_WHY_NO_SIGNPOST");
    // The index counts from 0, the label from 1: index 0 of 3 reads 1/3.
    labelPage->text = std::to_string(shown_ + 1) + "/" + std::to_string(raids_.size());
    ShowTime();
}
void UIRaidBattleFeedWindow::ShowTime() {
    if (raids_.empty())
        return;
    const auto& shown = raids_[shown_];
    // The countdown is for the battle phase alone; in any other phase a fixed text takes its
    // place.
    labelActiveRaidTime->text = shown.phase == enum_raid_phase_status::battle
                                    ? RaidTexts::TimeLeft(shown.phase_next_at)
                                    : TextOf("DIC_RAID_BATTLE_FEED_WINDOW_APPEARANCE_TIME");
}
void UIRaidBattleFeedWindow::OnClickWarp() {
    if (raids_.empty())
        return;
    // Looked up again on the click, since the boss may have come or gone after the page was drawn.
    // If neither way is left, redrawing brings the button up to date.
    const auto boss = BossInView(raids_[shown_]);
    if (!boss && !warpPoint_)
        return ViewChange();  // it has left meanwhile
    if (!boss)
        return UINorwendWarpWindow::OpenNorwendWarpWindow(warpPoint_, UINorwendWarpWindow::eTitleType::Auto, true);
    Close();  // it would hide the way
    WindowManager::ShowFieldMenu([boss](UIFieldMenu&) {
        // Earlier goals are dropped first, so that the walk to the boss is the one that remains.
        AutoMoveModel::Get().DropGoals();
        if (boss)
            AutoMoveModel::Get().RequestAutoMove(*boss, true);
    });
}
