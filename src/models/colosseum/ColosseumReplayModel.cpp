/*
 * Asks the server for shared battles, shares and likes, and passes the answers to ColosseumModel
 * and to the listeners. Some answers don't repeat what was asked, so requestedRank_ and sharedId_
 * keep it meanwhile. Shares and likes go through AskOnce, and their receivers call Answered first,
 * even when the server refuses.
 */
#include "ColosseumReplayModel.h"

#include "core/settings/Config.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/ResultTexts.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

ColosseumReplayModel::ColosseumReplayModel() {
    On(&DispatcherClient::A2C_response_colosseum_history_data, &ColosseumReplayModel::RcvHistory);
    On(&DispatcherClient::A2C_response_colosseum_share_update, &ColosseumReplayModel::RcvShare);
    On(&DispatcherClient::A2C_response_colosseum_history_guild_share, &ColosseumReplayModel::RcvGuildShare);
    On(&DispatcherClient::A2C_response_colosseum_history_favorite, &ColosseumReplayModel::RcvLike);
}

void ColosseumReplayModel::RequestColosseumHistoryList(std::uint32_t rank, std::uint32_t kind) {
    requestedRank_ = rank;
    Send([=](SenderClient& sender) { sender.C2A_request_colosseum_history_data(0, rank, kind); });
}
// Battles tell their class themselves; without any, nobody of the class that was asked for has shared one.
void ColosseumReplayModel::RcvHistory(std::uint32_t result,
                                      const Network::mission_protocol::colosseum_history_information_struct& all) {
    if (TellRefusal(result))
        return;
    // The list of a class is replaced, not extended. If class 3 was asked for and nothing came,
    // the entry for 3 becomes empty.
    worldHistoryCache[all.history.empty() ? requestedRank_ : all.history.front().replay_rank] = all.history;
    ColosseumModel::Get().TakeLikes(all);
    OnRcvHistory.Raise();
}

void ColosseumReplayModel::Share(std::uint32_t historyId) {
    // The id is noted just when the request was accepted. Otherwise a second call during the wait
    // would pin the pending answer to the wrong battle.
    if (AskOnce([=](SenderClient& sender) { sender.C2A_request_colosseum_share_update(historyId); }))
        sharedId_ = historyId;
}
void ColosseumReplayModel::RcvShare(std::uint32_t result) {
    Answered();
    // A result of 0 is success. The answer carries no id, so sharedId_ tells which battle to mark;
    // 0 means that there is none.
    if (!result && sharedId_)
        ColosseumModel::Get().ChangeShareFlag(sharedId_, UserInfoModel::Get().AccountId);
    sharedId_ = 0;
    TellRefusal(result, {}, "DIC_COLOSSEUMREPLAY_SHARE_ERROR");  // also to whoever shares from elsewhere
    // Listeners hear of failures too, unlike with OnLiked, which stays silent after a refusal.
    OnRcvShare.Raise(result);
}
void ColosseumReplayModel::ShareWithGuild(std::uint32_t historyId, const std::string& comment) {
    Send([&](SenderClient& sender) { sender.C2A_request_colosseum_history_guild_share(historyId, comment); });
}

void ColosseumReplayModel::Like(std::uint32_t historyId) {
    // At the limit the player gets a message and no request goes out. The count includes likes
    // that RcvLike has added since the last list came.
    if (ColosseumModel::Get().colosseumReplayFavorite.size() >= Zoz::GameSettingsHelper::ColosseumFavoriteMaxDay())
        return CommonDialogManager::Open_Ok(Zoz::TextOf("DIC_COLOSSEUMREPLAY_COOL_ERROR_OVER"));
    AskOnce([=](SenderClient& sender) { sender.C2A_request_colosseum_history_favorite(historyId); });
}
void ColosseumReplayModel::RcvLike(std::uint32_t result, std::uint32_t historyId) {
    Answered();
    if (TellRefusal(result))
        return;
    ColosseumModel::Get().colosseumReplayFavorite.push_back(historyId);
    // The stored set is copied, extended and written back whole through SetValue. It is a set, so
    // an id that is there already isn't doubled.
    auto& stored = Zoz::Config::GetGameConfig().ColosseumReplayCools;
    auto all = stored.value();
    all.insert(historyId);
    stored.SetValue(all);
    CommonDialogManager::Open_Ok(Zoz::TextOf("DIC_COLOSSEUMREPLAY_COOL_SUCCESS"));
    OnLiked.Raise();
}

}  // namespace Norwend::Models
