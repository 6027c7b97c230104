/*
 * Declares the cell of one mission, the window listing an enemy's missions and the window for the
 * progress over a whole event. The list window fills its cells from mission rows and can be
 * refreshed through UpdateMissionList. The progress window stands apart: it keeps just the event
 * code and uses it both to request the extra reward and to recognise the answer.
 */
#pragma once
#include "masterdata/EventEnemyLibraryData.h"
#include "ui/features/library/UIEventEnemyLibraryEnemyListWindow.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ProgressBar;
class UIItemDataIcon;

// How often an enemy is to be defeated, and what that brings.
class UIEventEnemyLibraryMissionCell : public NorwendBehaviour {
public:
    using Mission = NorwendData::EventEnemyLibraryData::EventEnemyLibraryMissionData;
    void Setup(const Mission& mission);

private:
    void OnClickReward();
    Bound<Label> missionTitleLabel{"missionTitleLabel"}, rewardButtonLabel{"rewardButtonLabel"},
        progressCountLabel{"progressCountLabel"}, rewardCountLabel{"rewardCountLabel"};
    Bound<Button> rewardButton{"rewardButton"};
    Bound<ProgressBar> missionProgressBar{"missionProgressBar"};
    Bound<UIItemDataIcon> rewardItemIcon{"rewardItemIcon"};
    Handler onClickReward_{"OnClickReward", this, &UIEventEnemyLibraryMissionCell::OnClickReward, Absent};
    // A copy, so a claim does not depend on the row the cell was filled from.
    Mission mission_;
};

// The missions of one enemy of an event.
class UIEventEnemyLibraryMissionListWindow : public WindowBase {
public:
    static void OpenFor(const UIEventEnemyLibraryEnemyCell::Enemy& enemy);
    using Mission = UIEventEnemyLibraryMissionCell::Mission;
    // The window stores none of these codes, so a refresh has to pass them again. OpenFor passes
    // true for fromStart; the default suits a refresh of a list already on screen.
    void UpdateMissionList(std::uint32_t eventCode, std::uint64_t baseCharacterCode, std::uint32_t rarity,
                           bool fromStart = false);

private:
    void OnClickClose() { Close(); }

    Bound<Label> windowTitleLabel{"windowTitleLabel"};
    Bound<CarouselTableView> missionListTableView{"missionListTableView"};
    Template<UIEventEnemyLibraryMissionCell> missionCellTemplate{"missionCellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIEventEnemyLibraryMissionListWindow::OnClickClose};
    TableRows<Mission, UIEventEnemyLibraryMissionCell> rows_;
};

// How far the player is with all missions of an event. There is one more reward at the end.
class UIEventEnemyLibraryProgressWindow : public WindowBase {
public:
    static void OpenFor(std::uint32_t eventCode);  // once the server has told of it
    void Setup(std::uint32_t eventCode);

private:
    void OnShown() override;
    void OnClickGetExtraReward();
    // Called through the subscription made in OnShown; codes other than eventCode_ are ignored.
    void OnReceived(std::uint32_t eventCode);
    void OnClickClose() { Close(); }

    Bound<Label> currentAchievedCountLabel{"currentAchievedCountLabel"},
        totalMissionCountLabel{"totalMissionCountLabel"}, rewardButtonLabel{"rewardButtonLabel"};
    Bound<Button> rewardButton{"rewardButton"};
    using Me = UIEventEnemyLibraryProgressWindow;
    Handler onClickReward_{"OnClickGetExtraReward", this, &Me::OnClickGetExtraReward, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    // Set by Setup, which has to come before a claim.
    std::uint32_t eventCode_ = 0;
};
