#pragma once
#include <map>

#include "core/RemainingTimeControl.h"
#include "models/hud/FeedModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class CommonPurchaseDialog;
class Label;
class ProgressBar;
class UIContinuousUseWindow;
class UIItemDataIcon;

// What is being made, and takes its time.
struct TimedJob {
    Shared<Norwend::Models::FeedTimerInfo> Timer;  // shared with whoever shows it, too
    std::uint64_t Code = 0;                        // of what is made
    std::uint32_t Serial = 0;
    std::uint32_t FeedType = 0;  // enum_feed_type
};

// One way to have it sooner: stones end it at once, an item takes some of its time.
class UIFastForwardMenuCell : public NorwendBehaviour {
public:
    using Item = Norwend::Models::StackItemInventoryInfo;
    void Begin(const TimedJob& job);  // as often as its end moves
    void SetupPay(const TimedJob& job);
    void SetupUseItem(const Shared<Item>& info, const TimedJob& job);
    void SetEnableButton(bool enable);

private:
    void OnFrame() override { remainingTimeCtrl.Update(); }
    void OnRemainingTime(double seconds);
    void OnClickUse();
    void OnClickContinuousUse();
    void Pay();
    void SendShorteningRequest(const Item& item, std::uint32_t count);

    Bound<UIItemDataIcon> uiIcon{"uiIcon"};
    Bound<Label> titleLabel{"titleLabel"}, descriptionLabel{"descriptionLabel"}, countLabel{"countLabel"},
        immediatelyCompleteCountLabel{"immediatelyCompleteCountLabel"};
    Bound<Button> payImmediatelyCompleteButton{"payImmediatelyCompleteButton"}, singleUseButton{"singleUseButton"},
        multipleUseButton{"multipleUseButton"};
    TimedJob job_;
    Shared<Item> item_;  // null: stones
    Norwend::Zoz::RemainingTimeControl remainingTimeCtrl;
    Ref<CommonPurchaseDialog> commonPurchaseDialog;
    Ref<UIContinuousUseWindow> continuousUseWindow;
    Handler onClickUse_{"OnClickUse", this, &UIFastForwardMenuCell::OnClickUse, Absent};
    Handler onClickContinuousUse_{"OnClickContinuousUse", this, &UIFastForwardMenuCell::OnClickContinuousUse, Absent};
};

// Ends the wait for something that is being made, or makes it shorter.
class UIFastForwardMenu : public WindowBase {
public:
    static void OpenFor(const Shared<Norwend::Models::FeedTimeFacilityBaseInfo>& job);
    void Setup(const Shared<Norwend::Models::FeedTimerInfo>& info, std::uint64_t itemCode, std::uint32_t itemSerial,
               std::uint32_t type);
    void Close() override;

private:
    void OnShown() override;
    void OnFrame() override;
    bool ShowSubject();  // false: nobody knows it
    void MakeCells();
    using Model = Norwend::Models::ItemInventoryModel;
    void UpdateStackedItemTable(const Model::StackItems& items);
    void FollowJob(const Norwend::Models::FeedModel::Feeds& feeds);
    void OnFieldMenuOpen() { Close(); }

    Bound<Label> nameLabel{"nameLabel"}, completionTimeLabel{"completionTimeLabel"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<SceneObject> menuTable{"menuTable"}, smithingIconRoot{"smithingIconRoot"};
    Bound<ProgressBar> timeProgressBar{"timeProgressBar"};
    Template<UIFastForwardMenuCell> fastForwardMenuCellTemplate{"fastForwardMenuCellTemplate"};
    TimedJob job_;
    std::uint64_t oldExpiredAt = 0;
    std::map<std::uint64_t, Ref<UIFastForwardMenuCell>> fastForwardItemCellDic;  // by item; stones have 0
    bool isComplite = true;                                                      // nothing counts down
    BackHandler onClickClose_{"OnClickClose", this, &UIFastForwardMenu::Close};
    WhileShown screen_{this, {FieldMenuPart::ForceCloseFieldMenuBar, FieldMenuPart::HideFieldUIElements}};
};
