#include "UIEventAchievmentListMenu.h"

#include "UIEventAchievementWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "models/event/EventAchievementModel.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEventAchievementListCell);
COMPONENT(UIEventAchievmentListMenu);

using Norwend::Models::EventAchievementModel;
using Norwend::Zoz::IsEndless;
using Norwend::Zoz::TextOf;
using Norwend::Zoz::ToLocalTime;

// ---- One event

void UIEventAchievementListCell::OnShown() {
    Follow(EventAchievementModel::Get().OnUpdatedReceivableReward, &UIEventAchievementListCell::UpdateBadge);
}
void UIEventAchievementListCell::Setup(const Schedule& schedule) {
    eventCode_ = schedule.code;
    labelTitle->text = schedule.description.Str();
    labelTimeLimit->text = IsEndless(schedule.endAt)
                               ? TextOf("DIC_GPS_LISTCELL_TIME_INFINITY")
                               : FormatText(TextOf("DIC_GPS_LISTCELL_TIME_LIMIT"), ToLocalTime(schedule.beginAt),
                                            ToLocalTime(schedule.endAt));
    UpdateBadge();
    UIUtility::DeleteChildren(objRootBanner, true);
    banner_ =
        Norwend::Zoz::LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(this, &UIEventAchievementListCell::OnLoaded));
    Game::NewResources::ResourcesManager::GetInstance().LoadEventAchievementBannerTemplate(schedule.bannerId, banner_);
}
void UIEventAchievementListCell::OnLoaded(Shared<Prefab> banner) {
    if (banner)
        banner->Make(*objRootBanner);
}
void UIEventAchievementListCell::UpdateBadge() {
    newBadge->SetVisible(EventAchievementModel::Get().HasRecipt(eventCode_));
}
void UIEventAchievementListCell::OnClickMe() {
    WindowManager::CreateAndOpen<UIEventAchievementWindow>(
        [code = eventCode_](UIEventAchievementWindow& window) { window.Setup(code); });
}

// ---- All of them

void UIEventAchievmentListMenu::OpenList(const WindowChangeAction& onOpen) {
    WindowManager::CreateAndOpen<UIEventAchievmentListMenu>([onOpen](UIEventAchievmentListMenu& window) {
        window.Setup();
        onOpen(window);
    });
}
void UIEventAchievmentListMenu::Setup() {
    const auto schedules = EventAchievementModel::GetNowOpenSchdule();
    emptyMessageLable->SetActive(schedules.empty());
    rows_.Show(*tableView, cellTemplate, schedules,
               [](UIEventAchievementListCell& cell, const auto& schedule) { cell.Setup(schedule); });
}
