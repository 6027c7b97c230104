#pragma once
#include "models/achievement/AchievementModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIHonorCell;
class UIItemDataIcon;
class UINotificationBadgeController;

// A monster to defeat, and the title that it is worth.
class UIBeatGuideScrollViewItem : public NorwendBehaviour {
public:
    using Entity = Shared<Norwend::Models::AchievementModel::AchievementEntity>;
    void Initialize(const Entity& entity);

private:
    void OnClickDetail();

    Bound<Label> beatGuideInfo{"beatGuideInfo"};
    Bound<UIItemDataIcon> mobIcon{"mobIcon"};
    Bound<UIHonorCell> rewardHonor{"rewardHonor"};
    Bound<SceneObject> disableFilter{"disableFilter"};  // not defeated yet
    Bound<UINotificationBadgeController> notificationBadgeController{"notificationBadgeController"};
    Bound<SceneObject> wornMark{"wornMark", Absent};
    Handler onClickDetail_{"OnClickDetail", this, &UIBeatGuideScrollViewItem::OnClickDetail};
    Entity beatGuideData_;
};

// All monsters that a title stands for.
class UIBeatGuideWindow : public WindowBase {
public:
    void Setup();

private:
    void OnShown() override;
    void Refresh() { ShowList(false); }
    void ShowList(bool fromStart);
    void OnClickClose() { Close(); }

    Bound<CarouselTableView> uiTable{"uiTable"};
    Template<UIBeatGuideScrollViewItem> scrollViewItemTemplate{"scrollViewItemTemplate"};
    Bound<SceneObject> emptyLabel{"emptyLabel", Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIBeatGuideWindow::OnClickClose};
    TableRows<UIBeatGuideScrollViewItem::Entity, UIBeatGuideScrollViewItem> rows_;
};
