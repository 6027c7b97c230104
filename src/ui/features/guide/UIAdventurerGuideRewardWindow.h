/*
 * Declares the window that lists gained items, for one goal under its title or for several without
 * one. One of the two setups has to run for each opening, since they bring the items, the present
 * box message and the callback for the closing.
 */
#pragma once
#include "models/inventory/StackItemInventoryInfo.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"
#include "world/effects/HeldEffect.h"

class Label;
class ScrollView;
class UIQuestRewardCell;

// What a goal of the adventurer guide, or several at once, have brought.
class UIAdventurerGuideRewardWindow : public WindowBase {
public:
    using Items = std::vector<Norwend::Models::StackItemInventoryInfo>;
    void SetupIndividualWindow(const std::string& title, const Items& items, bool isRecivedPresentBox,
                               const Callback<>& onCloseAction);
    // It differs from the other setup by the empty title alone, so a change there applies to both.
    void SetupBulkWindow(const Items& items, bool isRecivedPresentBox, const Callback<>& onCloseAction) {
        SetupIndividualWindow("", items, isRecivedPresentBox, onCloseAction);
    }
    void Close() override;

private:
    // The confetti loops, so it has to be ended when the window is hidden.
    void OnHidden() override { confetti_.End(); }
    void OnClickClose() { Close(); }

    Bound<Label> goalLabel{"goalLabel"};  // for one of them
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> table{"table"}, sendPresentBoxMessage{"sendPresentBoxMessage"};
    Template<UIQuestRewardCell> rewardCell{"rewardCell"};
    BackHandler onClickClose_{"OnClickClose", this, &UIAdventurerGuideRewardWindow::OnClickClose};
    CellList<UIQuestRewardCell> rewardCellList_;
    Callback<> onCloseAction_;
    HeldEffect confetti_;
};
