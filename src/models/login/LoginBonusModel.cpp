#include "LoginBonusModel.h"

#include "core/GameTime.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Events.h"
#include "protocol/Enums.h"
#include "protocol/event_bonus_info.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;

// ---- Asking

void LoginBonusModel::OnAnswer(std::uint32_t result, std::uint64_t next, const std::vector<Info>& events) {
    result_ = result;
    events_ = result ? std::vector<Info>() : events;
    if (isDaily_)
        nextLoginBonusUnixtime_ = GameTime::Now().AddSeconds(static_cast<double>(next)).ConvertToServerTime();
    isLoading_ = false;
}

// Without a connection nothing comes any more, and nothing is shown.
Routine LoginBonusModel::WaitForAnswer() {
    const auto network = Zoz::NetworkManager::GetInstance();
    auto& answer = network->GetReceiver().A2C_response_get_event_bonus;
    events_.clear();
    result_ = enum_result_state::error_invalid;
    isLoading_ = true;
    answer.Remove(this, &LoginBonusModel::OnAnswer);
    answer.Add(this, &LoginBonusModel::OnAnswer);
    Send([this](SenderClient& sender) {
        isDaily_ ? sender.C2A_request_get_event_bonus(0) : sender.C2A_request_view_event_bonus(0);
    });
    while (isLoading_ && Zoz::NetworkManager::ExistSender())
        co_await NextFrame();
    answer.Remove(this, &LoginBonusModel::OnAnswer);
}

Routine LoginBonusModel::GetLoginBonus() {
    if (!Zoz::NetworkManager::ExistSender() || GameTime::Now() < GameTime(nextLoginBonusUnixtime_))
        co_return;
    IsView = isDaily_ = true;
    co_await WaitForAnswer();
    if (!result_)
        co_await Present(EventBonusViewType::Get);
    IsView = false;
}

Routine LoginBonusModel::ViewLoginBonus(EventBonusViewType type) {
    if (!Zoz::NetworkManager::ExistSender())
        co_return;
    isDaily_ = false;
    co_await WaitForAnswer();
    if (isLoading_)
        co_return;
    if (result_ || (type == EventBonusViewType::Simple && events_.size() <= 1))
        CommonDialogManager::Open_Ok(Zoz::StringTableHelper::Get("DIC_EVENT_BONUS_GOT_ALL", true), {}, true);
    else
        co_await Present(type);
}

// ---- Showing

}  // namespace Norwend::Models
