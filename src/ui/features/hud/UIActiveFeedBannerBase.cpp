#include "UIActiveFeedBannerBase.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "field/scene/FieldManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendBattleWeekScheduleData.h"
#include "masterdata/NorwendDataBasePartialKVB.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/SpecialWeatherData.h"
#include "masterdata/TableTime.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "models/story/StoryMode.h"
#include "ui/features/hud/UIActiveFeedList.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIActiveFeedBannerBase);
COMPONENT(UIBannerSpecialWeather);
COMPONENT(UIBannerNorwendBattle);
COMPONENT(UIBannerContentsReward);

void UIActiveFeedBannerBase::Setup(UIActiveFeedList& parent) {
    parent.FeedOpenAction.Add(this, &UIActiveFeedBannerBase::SetFeedOpenState);
    SetFeedOpenState(Norwend::Models::FeedModel::Get().FeedOpenState);
}
void UIActiveFeedBannerBase::SetFeedOpenState(OpenState state) {
    if (state != OpenState::Middle)  // which leaves them as they are
        for (auto& widget : hideWidgetList)
            widget.SetActive(state == OpenState::Open);
}

// ---- The weather

bool UIBannerSpecialWeather::CanView() {
    const DateTime now = TableTimeNow();
    const auto& table = Tables().PartialData->SpecialWeatherTable;
    return std::any_of(table.begin(), table.end(), [now](const auto& entry) {
        return entry.value->startTime <= now && now <= entry.value->endTime;
    });
}
void UIBannerSpecialWeather::OnClickBanner() {
    if (StoryMode::IsDramaMode)
        return;
    FieldManager::ForceSelfMoveStop(false);
    UINorwendWarpWindow::OpenNorwendWarpWindow(
        GameSettings::Get<std::uint32_t>("BANNER__SPECIALWEATHER_WARP_ID", 0, "0"),
        UINorwendWarpWindow::eTitleType::Normal, true);
}

// ---- Norwends in battle, by the hours of the week, which begins on Monday

bool UIBannerNorwendBattle::CanView() const {
    const DateTime now = TableTimeNow();
    const auto day = static_cast<std::uint32_t>((now.DayOfWeek() + 6) % 7);
    const auto hour = static_cast<std::size_t>(now.Hour());
    const auto& table = Tables().PartialDataKVB->NorwendBattleWeekScheduleTable;
    return std::any_of(table.begin(), table.end(), [&](const auto& row) {
        return row.code == weekSchedule && row.week == day && hour < row.hours.size() && row.hours[hour];
    });
}
void UIBannerNorwendBattle::OnClickBanner() {
    if (StoryMode::IsDramaMode)
        return;
    FieldManager::ForceSelfMoveStop(false);
    Norwend::Models::NorwendBattleModel::Get().OpenNorwendBattleTopMenu();
}

void UIBannerContentsReward::OnClickBanner() {
    WindowManager::CreateAndOpen(WindowIndex::ContentsRewardWindow);
}
