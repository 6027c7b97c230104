/*
 * Keeps one reminder time for each push type, moved out of the player's quiet hours, and drops it
 * once it has passed. Every two seconds OnUpdate also looks at the hours of three duel types and
 * puts the next opening into the lists that the field's display reads.
 */
#include "LocalPushManager.h"

#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "core/settings/Config.h"
#include "engine/Time.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/hud/FeedModel.h"
#include "protocol/enum_colosseum_type.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

// The type is the number of its bit: StartDuel is 5, so an option value of 32 turns it on and this
// returns false.
bool LocalPushManager::IsConfigDontUse(pushType type) {
    return !(Config::GetGameConfig().LocalPushOptionFlag.value() >> static_cast<int>(type) & 1);
}
void LocalPushManager::Replace(pushType type, bool /*isSet*/, std::uint32_t /*afterSecond*/) {
    times_[static_cast<std::size_t>(type)].reset();
}

// The setting is 1SSEE: quiet from hour SS until the end of hour EE, also over midnight. Smaller numbers are off.
static DateTime AfterQuietHours(DateTime time) {
    constexpr int IGNORE_TIME_DIGIT = 10'000;
    const int setting = Config::GetGameConfig().LocalPushBanTime.value();
    const int start = setting / 100 % 100, end = setting % 100, hour = time.Hour();
    if (setting < IGNORE_TIME_DIGIT)
        return time;
    const bool isOverMidnight = start > end;
    const bool isQuiet = isOverMidnight ? hour <= end || hour >= start : start <= hour && hour <= end;
    if (!isQuiet)
        return time;
    // The end hour itself is quiet, so the wait runs to the next full hour after it. With 12207,
    // quiet from 22 to 7, a time of 23:30 gives 8 hours, then 8 * 60 + 60 - 30 = 510 minutes,
    // which is 08:00.
    const int hours = (end - hour + 24) % 24;
    return time.AddSeconds((hours * 60 + 60 - time.Minute()) * 60.0);
}
void LocalPushManager::SetLocalPush(pushType type, double afterSecond) {
    times_[static_cast<std::size_t>(type)] = AfterQuietHours(LocalTime::Now().AddSeconds(afterSecond));
}

void LocalPushManager::OnUpdate() {
    using Colosseum = Network::mission_protocol::enum_colosseum_type;
    updateTimer_ += Time::Delta();
    if (updateTimer_ < UPDATE_INTERVAL)
        return;
    updateTimer_ = 0;
    UpdateDuelCommon(Colosseum::duel, pushType::StartDuel);
    UpdateDuelCommon(Colosseum::duel_event, pushType::DuelEvent);
    UpdateDuelCommon(Colosseum::duel_event2, pushType::DuelEvent);
    for (auto& time : times_)
        if (time && *time <= LocalTime::Now())
            time.reset();
}

// ---- Duels

void LocalPushManager::UpdateDuelCommon(std::int32_t colosseumType, pushType kind) {
    const auto network = NetworkManager::GetInstance();
    if (TimeOf(kind) || !network || !network->ServerTime()->HasInitialized() ||
        !ConditionalExpressionTableHelper::IsConditionalExpression(ConditionalExpressionTableHelper::CODE_DUEL_START))
        return;
    const DateTime now = GameTime::DateTimeNowUtc();
    const auto [isOpen, next] = Models::ColosseumMenuModel::HoursOf(static_cast<std::uint32_t>(colosseumType), now);
    // A type not looked at before counts as closed, so one that is open at the first look is taken
    // as just opened.
    const bool wasOpen = std::exchange(wasOpen_[colosseumType], isOpen);
    if (isOpen) {
        if (!wasOpen && WindowManager::GetWindow(WindowIndex::FieldMenu))
            Models::FeedModel::GetInstance().ForceUpdateFeedInfo();
        isDuelOpened_ = true;
        return;
    }
    if (next <= now)
        return;  // it never opens
    // An opening already in reservedDuels_ isn't listed again at the next look. The flag is shared
    // by the three types.
    if (!isDuelOpened_ && next != reservedDuels_[colosseumType]) {
        isDuelOpened_ = true;
        reservedDuels_[colosseumType] = next;
        DuelFeeds.push_back(next);
        if (!Config::GetGameConfig().IsDuelStartOnece.value())
            DuelNotices.push_back(next);
    }
    // The StartDuel option decides for the event duels too. While it is off the flag stays set,
    // and no further opening is listed.
    if (!IsConfigDontUse(pushType::StartDuel))
        isDuelOpened_ = false;
}

}  // namespace Norwend::Zoz
