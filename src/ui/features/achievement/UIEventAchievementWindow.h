#pragma once
#include "AchievementRow.h"
#include "masterdata/EAAchievementData.h"
#include "models/event/EventAchievementModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/WindowBase.h"

// An achievement of an event.
class UIEventAchievementScrollViewItem : public AchievementRow {
public:
    using Entity = Norwend::Models::EventAchievementModel::EventAchievementEntity;
    void Initialize(const Entity& entity);
    std::uint64_t AchivementCode() const { return entity_.achivement.code; }
    void SetReceipt();

private:
    void OnClickReward() override;
    Entity entity_;
};

// The achievements of one event, whose rewards are claimed one by one or all at once.
class UIEventAchievementWindow : public WindowBase {
public:
    void Open() override;
    void Close() override;
    void Setup(std::uint32_t code);

private:
    using Row = UIEventAchievementScrollViewItem;
    void OnShown() override;
    void ShowList(bool fromStart);
    void OnClickReceiptAll();
    void OnRequestReceiveReward() { waiting_.BeginForAnswer(); }
    void OnReceivedReward() { waiting_.End(); }
    void OnReceivedRewardSingle(std::uint32_t eventCode, std::uint64_t code);
    void OnReceivedRewardMulti(std::uint32_t eventCode, std::vector<std::uint64_t> codes);
    Routine Reposition(Ref<Row> row);
    void OnClickClose() { Close(); }

    Bound<Label> eventLabel{"eventLabel", Absent};
    Template<Row> scrollViewItemTemplate{"scrollViewItemTemplate"};
    Bound<CarouselTableView> tableView{"tableView"};
    Bound<Button> allReceiptButton{"allReceiptButton"};
    Bound<SceneObject> blocker{"blocker"};
    using Me = UIEventAchievementWindow;
    Handler onReceiptAll_{"OnClickReceiptAll", this, &Me::OnClickReceiptAll};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    std::uint32_t eventCode_ = 0;
    TableRows<Row::Entity, Row> rows_;
    RoutineHandle reposition_;
    CommunicationWaiting::Hold waiting_;
};
