#include "UIWarpPoint.h"

#include "core/GameTime.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/Records.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Events.h"
#include "ui/features/map/UIRegularEventMap.h"
#include "ui/widgets/UIRemainingTime.h"

using namespace Norwend::Zoz;

COMPONENT(UIWarpPoint);
COMPONENT(UIWorldMapRegion);
COMPONENT(UIEliteDungeonWarpPoint);
COMPONENT(UIEventMapWarpPoint);

void UIWarpPoint::SetUp(const std::string& pointName) {
    nameLabel->text = pointName;
}
void UIWarpPoint::SetSelectedWarpPoint(bool isSelected) {
    nameLabel->effectColor = isSelected ? Color{0, 110 / 255.0f, 1, 1} : Color::Black();
}

// ---- Elite dungeons

void UIEliteDungeonWarpPoint::SetUp(const NorwendData::EliteDungeonData& dungeon, bool isOpen) {
    button->SetClickable(isOpen);
    nameLabel->text = dungeon.name.Str();
    nameLabel->GetObject().SetActive(isOpen);
    battlePointLabel->text =
        FormatText(TextOf("DIC_ELITE_DUNGEON_RECOMMEND_BATTLE_POINT"), FormatText("{0:#,0}", dungeon.battlePoint));
    battlePointLabel->GetObject().SetActive(isOpen);
    limitLabel->text = FormatText(TextOf("DIC_ELITE_DUNGEON_REQUIRE_WORLD_MAP_LEVEL"), dungeon.level);
    limitObject->SetActive(!isOpen);
}

// ---- Events

void UIEventMapWarpPoint::SetUp(const NorwendData::EventMapData& point) {
    const auto schedule = EventMapTableHelper::EventMapRegularScheduleTable().Find(point.eventCode);
    button->SetClickable(true);
    nameLabel->text = point.name.Str();
    remainingTime->SetEnabled(static_cast<bool>(schedule));
    if (schedule)
        UIRegularEventMap::SetRemainingTime(*remainingTime, *schedule);
    isRunning_ = !schedule;
    endTime_ = point.endTime;
    timer_ = 0;
}

void UIEventMapWarpPoint::OnFrame() {
    constexpr float kUpdateSeconds = 3;
    timer_ -= Time::Delta();
    if (!isRunning_ || timer_ > 0)
        return;
    timer_ = kUpdateSeconds;
    const double left = endTime_.SecondsSince(Norwend::GameTime::DateTimeNow());
    limitLabel->text = RemainingText(left);
    isRunning_ = left > 0;
    if (!isRunning_)
        button->SetClickable(false);
}

std::string UIEventMapWarpPoint::RemainingText(double seconds) {
    constexpr double kMinute = 60, kHour = 3600, kDay = 86400;
    if (seconds <= 0)
        return TextOf("DIC_NORWEND_EVENT_WARP_TIME_END");
    if (seconds <= kMinute)
        return FormatText(TextOf("DIC_NORWEND_EVENT_WARP_TIME_SECOND"), seconds);
    if (seconds <= kHour)
        return FormatText(TextOf("DIC_NORWEND_EVENT_WARP_TIME_MINUTE"), seconds / kMinute + 1);
    if (seconds <= kDay)
        return FormatText(TextOf("DIC_NORWEND_EVENT_WARP_TIME_HOUR"), seconds / kHour + 1);
    return FormatText(TextOf("DIC_NORWEND_EVENT_WARP_TIME_DAY"), static_cast<int>(seconds / kDay));
}
