#pragma once
#include "masterdata/Views.h"
#include "ui/features/lottery/LotteryResultItem.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class UIItemDataIcon;

// A thing in a pack. A tap tells more of it.
class UIPackItemDetailCell : public NorwendBehaviour {
public:
    // Without an action it opens what tells most.
    void SetUp(const NorwendData::INorwendItemData& item, std::uint32_t count, const Callback<>& onTapOpenDetail = {});

private:
    void OpenDetailInfoWindow();
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> nameLabel{"nameLabel"};
    Handler openDetailInfoWindow_{"OpenDetailInfoWindow", this, &UIPackItemDetailCell::OpenDetailInfoWindow, Absent};
    NorwendData::INorwendItemData item_;
    Callback<> onTapOpenDetail_;
};

// What a pack holds, or what a lottery gives on top.
class UIPackItemDetailWindow : public WindowBase {
public:
    void SetUp(std::uint64_t itemCode);  // of a pack; nothing changes for anything else
    void SetUp(const LotteryResultItems& items, const std::string& title);

private:
    void Clear(const std::string& title, const std::string& detail);
    void Add(std::uint64_t itemCode, std::uint32_t count, bool isDrawn);
    void OnClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"}, detailLabel{"detailLabel"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> itemGrid{"itemGrid"};
    Template<UIPackItemDetailCell> itemCell{"itemCell"};
    BackHandler onClose_{"OnClose", this, &UIPackItemDetailWindow::OnClose};
    std::vector<Ref<UIPackItemDetailCell>> cells_;
};
