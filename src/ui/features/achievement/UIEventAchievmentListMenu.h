#pragma once
#include "core/assets/ResourcesManager.h"
#include "masterdata/EAScheduleData.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class UINotificationBadgeController;

// An event that has achievements of its own, with its banner.
class UIEventAchievementListCell : public NorwendBehaviour {
public:
    using Schedule = NorwendData::EAScheduleData;
    void Setup(const Schedule& schedule);

private:
    void OnShown() override;
    void UpdateBadge();
    void OnLoaded(Shared<Prefab> banner);
    void OnClickMe();

    Bound<Label> labelTitle{"labelTitle"}, labelTimeLimit{"labelTimeLimit"};
    Bound<SceneObject> objRootBanner{"objRootBanner"};
    Bound<UINotificationBadgeController> newBadge{"newBadge"};
    Handler onClickMe_{"OnClickMe", this, &UIEventAchievementListCell::OnClickMe};
    std::uint32_t eventCode_ = 0;
    Norwend::Zoz::LoadHandle<Prefab> banner_;
};

// The events of these days that have achievements.
class UIEventAchievmentListMenu : public WindowBase {
public:
    static void OpenList(const WindowChangeAction& onOpen = {});

private:
    void Setup();
    void OnClickClose() { Close(); }

    Template<UIEventAchievementListCell> cellTemplate{"cellTemplate"};
    Bound<CarouselTableView> tableView{"tableView"};
    Bound<SceneObject> emptyMessageLable{"emptyMessageLable"};
    BackHandler onClickClose_{"OnClickClose", this, &UIEventAchievmentListMenu::OnClickClose};
    TableRows<UIEventAchievementListCell::Schedule, UIEventAchievementListCell> rows_;
};
