#pragma once
#include "masterdata/Rows.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Table;
class UIItemDataIcon;

// A talk that the player can choose.
class UINorwendFacilitySelectTalkCell : public NorwendBehaviour {
public:
    using Talk = NorwendData::NorwendFacilityTalkData;
    bool Setup(const Talk& talk, const Callback<const Talk&>& onClick);  // false: nothing is known of it

private:
    void OnClick() override { onClick_(*talk_); }
    Bound<Label> orderInfoLabel{"orderInfoLabel"}, titleLabel{"titleLabel"};
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> newCellBadge{"newCellBadge"};
    Ptr<const Talk> talk_;
    Callback<const Talk&> onClick_;
};

// Somebody aboard has several things to tell.
class UINorwendFacilitySelectTalkWindow : public WindowBase {
public:
    using Talk = NorwendData::NorwendFacilityTalkData;
    using Talks = std::vector<Ptr<const Talk>>;
    static Talks TalksOf(const std::vector<std::uint32_t>& series);  // one of each at most
    void Setup(const Talks& talks, const Callback<const Talk&>& onClickCell);

private:
    void OnClickClose() { Close(); }
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Table> table{"table"};
    Template<UINorwendFacilitySelectTalkCell> cellTemplate{"cellTemplate"};
    std::vector<Ref<UINorwendFacilitySelectTalkCell>> cells_;
    BackHandler onClickClose_{"OnClickClose", this, &UINorwendFacilitySelectTalkWindow::OnClickClose};
};
