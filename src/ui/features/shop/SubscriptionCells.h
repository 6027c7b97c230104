#pragma once
#include "masterdata/SubscriptionDistributeData.h"
#include "models/shop/SubscriptionModel.h"
#include "ui/widgets/UIRemainingTime.h"

class UIIcon;
class UIItemDataIcon;

// A pass that the player has or can have.
class UISubscriptionInfoTab : public NorwendBehaviour {
public:
    using TabState = Norwend::Models::SubscriptionModel::TabState;
    using Data = Ptr<const NorwendData::SubscriptionData>;
    void Setup(TabState state, Data data, bool isSelected, const Callback<Data>& onClickCallback);

private:
    void OnClickCell() { onClickCallback_(data_); }

    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<SceneObject> selectMark{"selectMark"}, subscribingRootObject{"subscribingRootObject"},
        purchasableRootObject{"purchasableRootObject"}, recommendedLabelWidget{"recommendedLabelWidget"},
        newLabelWidget{"newLabelWidget"};
    Handler onClick_{"OnClickCell", this, &UISubscriptionInfoTab::OnClickCell};
    Data data_;
    Callback<Data> onClickCallback_;
};

// Something that a pass makes better.
class UISubscriptionActiveBuffCell : public NorwendBehaviour {
public:
    void Setup(const NorwendData::SubscriptionBoostData& data);

private:
    Bound<Label> label{"label"};
    Bound<UIIcon> icon{"icon"};
};

// What a pass gives on one of its days.
class UISubscriptionDistributeCell : public NorwendBehaviour {
public:
    struct Day {
        std::uint32_t day = 0;  // from 0
        std::vector<NorwendData::SubscriptionDistributeData> items{};
        bool isNextReceive = false, isReceived = false;
    };
    void Setup(const Day& day);

private:
    Bound<Label> dayLabel{"dayLabel"};
    BoundList<UIItemDataIcon> distributeItemIcons{"distributeItemIcons", 3};
    Bound<SceneObject> receivedObj{"receivedObj"}, disableMaskObj{"disableMaskObj"}, highlightObject{"highlightObject"};
};

// How long a pass lasts, in its two largest units.
class UISubscriptionTime : public CountdownLabel {
public:
    void Set(std::uint64_t endsAt) { Begin(endsAt * 1000, 0); }  // Unix seconds

private:
    void ShowRest(const Rest& rest) override;
    void ShowEnd() override { ShowRest(Rest(0)); }
    Bound<Label> timeLabel{"timeLabel"};
    Setting<int> unlimitedDay{"unlimitedDay", 365};  // from here on only days matter
};
