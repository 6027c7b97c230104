/*
 * Requests event bonuses from the server and presents the answer. Both routines wait for the same
 * answer message, though they send different requests, and end quietly without a sender or an
 * answer. Only GetLoginBonus keeps a time before which it won't ask again.
 */
#include "LoginBonusModel.h"

#include "core/GameTime.h"
#include "engine/FlagHold.h"
#include "masterdata/TextOf.h"
#include "models/Answer.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/event_bonus_info.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;

Routine LoginBonusModel::GetLoginBonus() {
    if (!Zoz::NetworkManager::ExistSender() || GameTime::Now() < GameTime(nextLoginBonusUnixtime_))
        co_return;
    // A local of the coroutine, so it lasts through the wait and the presentation.
    const FlagHold view(this, IsView);
    const auto answer = SendFor(&DispatcherClient::A2C_response_get_event_bonus,
                                [](SenderClient& sender) { sender.C2A_request_get_event_bonus(0); });
    co_await answer;
    if (answer.Heard()) {
        const auto& [result, next, events] = *answer;
        // Stored even when result is nonzero: with next = 3600, calls within the coming hour
        // return before sending.
        nextLoginBonusUnixtime_ = GameTime::Now().AddSeconds(static_cast<double>(next)).ConvertToServerTime();
        if (!result)
            co_await Present(events, EventBonusViewType::Get);
    }
}

Routine LoginBonusModel::ViewLoginBonus(EventBonusViewType type) {
    if (!Zoz::NetworkManager::ExistSender())
        co_return;
    const auto answer = SendFor(&DispatcherClient::A2C_response_get_event_bonus,
                                [](SenderClient& sender) { sender.C2A_request_view_event_bonus(0); });
    co_await answer;
    if (!answer.Heard())
        co_return;
    const auto& [result, next, events] = *answer;
    // One event under Simple gives just the dialog; two are presented.
    if (result || events.empty() || (type == EventBonusViewType::Simple && events.size() <= 1))
        CommonDialogManager::Open_Ok(Zoz::TextOf("DIC_EVENT_BONUS_GOT_ALL"), {}, true);
    else
        co_await Present(events, type);
}

}  // namespace Norwend::Models
