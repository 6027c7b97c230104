#include "UIBattleClocks.h"

#include "battle/party/BattleManager.h"
#include "battle/party/BattleResults.h"
#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/WallClock.h"
#include "field/managers/AreaBossManager.h"
#include "field/managers/DailyBossManager.h"
#include "masterdata/TextOf.h"
#include "ui/features/hud/UIAreaRemainTime.h"

COMPONENT(UIBattleLimitTime);
COMPONENT(UIBattleDailyBossTimer);
COMPONENT(UIBattleTowerElapsedTime);

using namespace Norwend;
using namespace Norwend::Zoz;

void UIBattleClock::OnFrame() {
    constexpr float TIMER_INTERVAL = 0.2f;
    wait_ -= Time::Delta();
    if (wait_ > 0)
        return;
    wait_ = TIMER_INTERVAL;
    Refresh();
}
void UIBattleClock::ShowSeconds(std::uint64_t seconds, const char* formatKey) {
    timerContainer->SetActive(true);
    timerLabel->text = FormatText(TextOf(formatKey), seconds / 60, seconds % 60);
}
void UIBattleClock::Hide() {
    timerContainer->SetActive(false);
}

static std::uint64_t SecondsBetween(std::uint64_t from, std::uint64_t to) {
    return from < to ? (to - from) / 1000 : 0;
}
static std::uint64_t BattleNow() {
    return GameTime::BattleNow().ConvertToServerTime();
}

// ---- How long it may last

void UIBattleLimitTime::OnShown() {
    UIBattleClock::OnShown();
    TimerStart(0);
    if (const auto battle = BattleManager::GetInstance()) {
        Follow(battle->OnUpdateLimitTime, &UIBattleLimitTime::TimerStart);
        TimerStart(battle->BattleLimitTime());
    }
}
void UIBattleLimitTime::TimerStart(std::uint64_t limitTime) {
    limitTime_ = limitTime;
    isVisible_ = isVisible_ && limitTime;
}
void UIBattleLimitTime::DeactivateTimer() {
    TimerStart(0);
    Hide();
}
void UIBattleLimitTime::Refresh() {
    if (!limitTime_ || (!isVisible_ && remainTime && remainTime->IsShowing()))
        return;
    const std::uint64_t left = SecondsBetween(BattleNow(), limitTime_);
    isVisible_ |= left < TIMER_VISIBLE_SECONDS;
    if (isVisible_)
        ShowSeconds(left, "DIC_CMN_TIME_FORMAT");
}

// ---- Against a boss

void UIBattleDailyBossTimer::OnShown() {
    UIBattleClock::OnShown();
    isRunning_ = false;
}
// While the server holds it, it stands still.
void UIBattleDailyBossTimer::Refresh() {
    const auto battle = BattleManager::GetInstance();
    const auto daily = DailyBossManager::GetInstance();
    const auto area = AreaBossManager::GetInstance();
    if (!battle || !(battle->IsDailyBossBattle || battle->IsAreaBossBattle) || !daily || !area)
        return;
    const BossBattleTimer& timer = battle->IsDailyBossBattle ? static_cast<const BossBattleTimer&>(*daily) : *area;
    if (!isRunning_ || timer.IsTimerEnabled())
        ShowSeconds(RemainingSeconds(timer), "DIC_CMN_TIME_REMAIN_FORMAT");
    isRunning_ = true;
}
std::uint64_t UIBattleDailyBossTimer::RemainingSeconds(const BossBattleTimer& timer) {
    if (timer.LimitTime())
        return timer.LimitTime() / 1000;
    return SecondsBetween(static_cast<std::uint64_t>(WallClock::UtcNow().ToUnixMilliseconds()), timer.BattleEndTime());
}

// ---- In a tower

void UIBattleTowerElapsedTime::OnShown() {
    UIBattleClock::OnShown();
    if (const auto battle = BattleManager::GetInstance()) {
        Follow(battle->OnTowerTimerStart, &UIBattleTowerElapsedTime::Refresh);
        Follow(battle->OnTowerBattleEnd, &UIBattleTowerElapsedTime::Refresh);  // where it stops
    }
    Refresh();
}
void UIBattleTowerElapsedTime::Refresh() {
    const auto battle = BattleManager::GetInstance();
    if (const std::uint64_t start = battle ? battle->Results->TowerStart() : 0)
        ShowSeconds(SecondsBetween(start, BattleNow()), "DIC_CMN_TIME_FORMAT");
}
