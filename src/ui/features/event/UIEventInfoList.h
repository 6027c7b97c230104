#pragma once
#include "models/event/EventBossModel.h"
#include "ui/widgets/TableRows.h"

class Label;
class Sprite;
class UIItemDataIcon;

// A boss of an event: when it comes, and what the next victories over it bring.
class UIEventBossCell : public NorwendBehaviour {
public:
    using Info = Norwend::Models::EventBossInfo;
    void Setup(const Info& info);

private:
    void SetRewardInfo(const Info& info, std::uint64_t rewardCode);
    Bound<UIItemDataIcon> bossIcon{"bossIcon", Absent}, rewardItemIcon{"rewardItemIcon", Absent};
    Bound<Label> bossNameLabel{"bossNameLabel"}, bossAppearCountDownLabel{"bossAppearCountDownLabel"},
        rewardProgressCountLabel{"rewardProgressCountLabel"};
    Bound<Sprite> bossAppearCountDownBar{"bossAppearCountDownBar", Absent};
    Bound<SceneObject> rewardRoot{"rewardRoot"};
};

// A list on the page of an event.
class UIEventInfoList : public NorwendBehaviour {
public:
    enum class ListType { None, EventBoss };
    void Setup();

private:
    using Event = Norwend::Models::EventBossModel::Detail;
    void OnShown() override { ShowBosses(); }
    void OnBosses(const std::vector<Event>& events);
    void ShowBosses();

    Setting<ListType> listType{"listType"};
    Setting<std::string> commonParam{"commonParam"};  // the event whose bosses these are
    Template<UIEventBossCell> cellTemplate{"cellTemplate"};
    Bound<CarouselTableView> tableView{"tableView"};
    TableRows<UIEventBossCell::Info, UIEventBossCell> rows_;
    std::vector<UIEventBossCell::Info> bosses_;
    std::uint32_t eventCode_ = 0;
};
