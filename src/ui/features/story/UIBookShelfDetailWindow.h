#pragma once
#include "models/story/BookshelfModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ScrollView;
class UIIcon;
class UIItemDataIcon;

// What an entry of the history has brought.
class UIBookshelfPartReward : public NorwendBehaviour {
public:
    using Items = Norwend::Models::BookshelfModel::Items;
    void Setup(const std::string& title, const Items& items);

private:
    Bound<Label> titleLabel{"titleLabel"};
    Bound<SceneObject> table{"table"};
    Template<UIItemDataIcon> rewardCellTemplate{"rewardCellTemplate"};
    CellList<UIItemDataIcon> cells_;
};

// An entry of the bookshelf: its text, and what it plays. The first time that somebody sees it brings a reward.
class UIBookShelfDetailWindow : public WindowBase {
public:
    using Entry = Shared<Norwend::Models::AdvancedBookshelfData>;
    static void OpenFor(const Entry& entry);

private:
    using Items = UIBookshelfPartReward::Items;
    void OnShown() override;
    void SetupData(const Entry& entry);
    Routine Play();
    void TryGetReward();
    void TryGetRewardOfText();
    void OnResponseGetReward(const Items& items);
    void OnClickPlay();
    void OnClickClose();  // from the reward back to the entry

    Bound<Label> titleLabel{"titleLabel"}, contentLabel{"contentLabel"};
    Bound<ScrollView> textScrollView{"textScrollView"};
    Bound<UIIcon> dispIcon{"dispIcon"};
    Bound<Button> playButton{"playButton"};
    Bound<UIBookshelfPartReward> rewardWindow{"rewardWindow"};
    Handler onClickPlay_{"OnClickPlay", this, &UIBookShelfDetailWindow::OnClickPlay, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIBookShelfDetailWindow::OnClickClose};
    Entry entry_;
};
