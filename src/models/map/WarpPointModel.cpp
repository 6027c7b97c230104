/*
 * Keeps the open warp points and the favourites as the server reports them, and takes the player
 * through a warp. Requests go out through Send or Ask, and the handlers bound in the constructor
 * fill the lists and raise the events. RequestWarp starts the routine Warp, which halts the
 * character, waits for that and sends the request. The warp then ends in Arrive, either from a
 * result other than success or from OnArrived once the new area or block is ready. In between,
 * tmpAutoQuestId_ holds the automatic quest that may have to go on afterwards.
 */
#include "WarpPointModel.h"

#include <algorithm>

#include "app/GameMainObject.h"
#include "engine/Contains.h"
#include "engine/Until.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Maps.h"
#include "models/AttributionHandler.h"
#include "models/TheField.h"
#include "models/chat/ChatLogModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/quest/QuestAutoMove.h"
#include "models/quest/QuestModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/areamove_candidate_struct.h"
#include "protocol/enum_result_state.h"
#include "protocol/warppost_favorite_struct.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::GameSettingsHelper;
using Zoz::NetworkManager;
using Zoz::StringTableHelper;
using Zoz::WarpPointTableHelper;

// Two of these act on a running Warp: the area handler stops the routine, and the stop notice ends
// its wait.
WarpPointModel::WarpPointModel() {
    On(&DispatcherClient::A2C_response_areamove_candidate_list, &WarpPointModel::OnReceiveCandidates);
    On(&DispatcherClient::A2C_response_areamove, &WarpPointModel::OnReceiveWarpResult);
    On(&DispatcherClient::A2C_open_warppost, &WarpPointModel::OnReceiveOpenWarpPost);
    On(&DispatcherClient::A2C_response_warppost_favorite, &WarpPointModel::OnReceiveFavoriteWarpPoint);
    On(&DispatcherClient::A2C_area_initialize, &WarpPointModel::OnRcvAreaInitialize);
    On(&DispatcherClient::A2C_block_move_stop, &WarpPointModel::OnRecvMoveStopNotify);
}

// ---- Points that are open

void WarpPointModel::RequestModifyActiveWarpPoints() {
    if (!GameMainObject::IsOfflineMode()) {
        Send([](SenderClient& sender) { sender.C2A_request_areamove_candidate_list(0); });
        return;
    }
    // Offline no server sends a list, so every point in the table counts as open, at this price.
    constexpr std::uint32_t offlineMana = 10;
    Candidates all;
    for (const auto& point : WarpPointTableHelper::GetAll())
        all.push_back({point->id, offlineMana});
    OnReceiveCandidates(all);
}
void WarpPointModel::OnReceiveCandidates(const Candidates& candidates) {
    // The new list replaces the old one. Codes that the table doesn't know are dropped, so data is
    // set in each entry and IsActiveWarpPoint can read it unchecked.
    ActiveWarpPoints.clear();
    for (const auto& [code, mana] : candidates)
        if (const auto point = WarpPointTableHelper::Get(code))
            ActiveWarpPoints.push_back({point, mana});
    OnModifiyActiveWarpPoints.Raise();
}
void WarpPointModel::OnReceiveOpenWarpPost(std::uint32_t warpPostCode, std::uint32_t costMana) {
    const auto point = WarpPointTableHelper::Get(warpPostCode);
    // A point that is already open is not added again, and neither the event nor the tracking is
    // repeated for it.
    if (!point || IsActiveWarpPoint(warpPostCode))
        return;
    ActiveWarpPoints.push_back({point, costMana});
    OnReceiveAddWarpPoint.Raise(*point);
    using Zoz::AttributionHandler;
    AttributionHandler::TrackEvent(AttributionHandler::AttributionEventType::ReleasePost, std::to_string(warpPostCode));
}
bool WarpPointModel::IsActiveWarpPoint(std::uint32_t warpPointId) const {
    return std::any_of(ActiveWarpPoints.begin(), ActiveWarpPoints.end(),
                       [=](const ActiveWarpPoint& point) { return point.data->id == warpPointId; });
}

// ---- Favourites

static std::uint32_t FavoriteLimit() {
    // Raised to 0 before the cast, since a setting of -1 would otherwise become a limit of
    // 4294967295.
    return static_cast<std::uint32_t>(std::max(GameSettingsHelper::FavoriteNorwendWarpPostLimit(), 0));
}
bool WarpPointModel::IsFavorite(std::uint32_t warpPointId) const {
    const auto& codes = FavoriteWarpPointCodeList;
    return Contains(codes, warpPointId);
}
void WarpPointModel::SetFavoriteWarpPointCount(std::uint32_t count) {
    favoriteWarpPointCount_ = std::min(count, FavoriteLimit());
}
std::string WarpPointModel::GetWarpPointLimitCountString() const {
    // With 3 favourites and a limit of 10 the text is 3/ 10, with the space after the slash.
    return std::to_string(favoriteWarpPointCount_) + "/ " + std::to_string(FavoriteLimit());
}

void WarpPointModel::RequestFavoriteWarpPostInfo() {
    if (!GameMainObject::IsOfflineMode() && !TellIfOffline())
        Ask([](SenderClient& sender) { sender.C2A_request_warppost_favorite(true); });
}
void WarpPointModel::OnReceiveFavoriteWarpPoint(const std::vector<warppost_favorite_struct>& favorites) {
    Answered();
    // Counted before the table lookup: a favourite with an unknown code still takes up a place
    // under the limit, though neither list below contains it.
    SetFavoriteWarpPointCount(static_cast<std::uint32_t>(favorites.size()));
    Favorites inOrder;
    FavoriteWarpPointCodeList.clear();
    for (const auto& [code, orderNumber] : favorites)
        if (const auto point = WarpPointTableHelper::Get(code)) {
            inOrder.emplace_back(orderNumber, point);
            FavoriteWarpPointCodeList.push_back(code);
        }
    // Favourites with the same order number stay in the order in which the server sent them. Only
    // the list given to the event is sorted, not FavoriteWarpPointCodeList.
    std::stable_sort(inOrder.begin(), inOrder.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    OnRecvFavoriteWarpPointInfo.Raise(inOrder);
}

bool WarpPointModel::RequestFavoriteRegister(std::uint32_t warpPostCode) {
    if (GameMainObject::IsOfflineMode())
        return true;
    if (TellIfOffline())
        return false;
    // Checked before anything changes, so a refusal leaves the count, the list and the server as
    // they were.
    if (favoriteWarpPointCount_ >= FavoriteLimit()) {
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_FAVORITE_POST_STACK_FULL"));
        return false;
    }
    ++favoriteWarpPointCount_;
    FavoriteWarpPointCodeList.push_back(warpPostCode);
    Send([=](SenderClient& sender) { sender.C2A_warppost_favorite_entry(warpPostCode); });
    OnFavoriteUpdate.Raise();
    return true;
}
bool WarpPointModel::RequestFavoriteUnRegister(std::uint32_t warpPostCode) {
    if (GameMainObject::IsOfflineMode())
        return true;
    if (TellIfOffline())
        return false;
    // The count is unsigned, so taking 1 from 0 would wrap round to the highest value.
    if (favoriteWarpPointCount_)
        --favoriteWarpPointCount_;
    auto& codes = FavoriteWarpPointCodeList;
    const auto found = std::find(codes.begin(), codes.end(), warpPostCode);
    if (found != codes.end())
        codes.erase(found);
    Send([=](SenderClient& sender) { sender.C2A_warppost_favorite_remove(warpPostCode); });
    OnFavoriteUpdate.Raise();
    return true;
}
void WarpPointModel::RequestFavoriteWarpPostChangeOrderNum(std::uint32_t warpPostCode, std::uint32_t orderNum) {
    // Nothing changes locally here, and OnFavoriteUpdate isn't raised.
    if (!GameMainObject::IsOfflineMode() && !TellIfOffline())
        Send([=](SenderClient& sender) { sender.C2A_warppost_favorite_change_order_num({warpPostCode, orderNum}); });
}

// ---- Warps

void WarpPointModel::RequestWarp(std::uint32_t warpPointId) {
    // A request that comes while the routine still runs is dropped, not queued.
    if (!warpRoutine_.IsRunning())
        warpRoutine_ = GameMainObject::StartRoutineFromOutside(Warp(warpPointId));
}

// Without a character or its state controller there is nothing to wait for, so that counts as
// standing still.
static bool IsStandingStill(const Ref<Zoz::SelfPlayerFieldData>& self) {
    return !self || !self->StateCtrl || self->StateCtrl->GetActiveState() == ObjectState::OBJECT_STATE::IDLE;
}

Routine WarpPointModel::Warp(std::uint32_t warpPointId) {
    constexpr double kPatience = 3;  // some poses never end by themselves
    if (GameMainObject::IsOfflineMode()) {
        // Offline the area is simply built, and warpPointId plays no part.
        TheField::BuildAreaOffline();
        co_return;
    }
    const auto network = NetworkManager::GetInstance();
    if (!network->IsConnect() || !network->IsInitialized())
        co_return;
    // Noted before the character is halted, and kept until Arrive or OnArrived takes it.
    tmpAutoQuestId_ = AutoMoveModel::Get().autoQuestId();
    // Cleared before StandStill, or a stop notice left from an earlier halt would end the wait
    // below at once.
    isStopped_ = false;
    TheField::StandStill();
    const auto self = TheField::Self();
    // Whichever comes first ends the wait: the server's stop notice, the idle state or the end of
    // kPatience.
    co_await Until([&] { return isStopped_ || IsStandingStill(self); }, kPatience);
    ChatLogModel::Get().ClearSelfLocalChatLog();
    // Asked again because the connection may have gone during the wait. IsWarping takes the result
    // of Send, so it isn't set by a request that couldn't go out.
    if (TellIfOffline())
        GameMainObject::GoToTitle();
    else
        IsWarping = Send([=](SenderClient& sender) { sender.C2A_request_areamove(warpPointId); });
}

// Who is let through gets the new area instead; the others go on from here.
void WarpPointModel::OnReceiveWarpResult(std::uint32_t result) {
    // After success IsWarping and the noted quest stay as they are until OnArrived.
    if (result != enum_result_state::success)
        Arrive();
    OnReceiveWarpFailure.Raise();
}

// The field has asked already for the way to what he still follows.
void WarpPointModel::OnArrived() {
    // If quest 5 was noted and is still the automatic one, it is forgotten here, so that Arrive
    // doesn't ask for its way a second time. If another or none has taken its place, Arrive takes
    // up 5 again.
    if (tmpAutoQuestId_ == AutoMoveModel::Get().autoQuestId())
        tmpAutoQuestId_.reset();
    Arrive();
}
void WarpPointModel::Arrive() {
    IsWarping = false;
    // Emptied while it is read, so that a second arrival, such as a block change after the area is
    // ready, doesn't start the quest again.
    const auto quest = std::exchange(tmpAutoQuestId_, std::nullopt);
    if (quest && !QuestModel::Get().IsClearedQuest(*quest, true))  // it needn't be one that he has been given
        QuestAutoMove::SendStartAutoQuestTargetMoveRequest(*quest);
}

}  // namespace Norwend::Models
