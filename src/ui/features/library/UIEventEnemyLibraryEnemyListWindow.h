/*
 * Declares the enemy list window of an event and the cell for one enemy in it. The window owns the
 * event code, the rows and the tap callback; each cell gets a copy of its enemy and of the
 * callback, and hands the enemy back when tapped. OpenFor is the way in, and UpdateEnemyList
 * refreshes a window that has already been set up.
 */
#pragma once
#include "core/WindowIndex.h"
#include "masterdata/EventEnemyLibraryData.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UIIcon;

// An enemy that an event wants to see defeated.
class UIEventEnemyLibraryEnemyCell : public NorwendBehaviour {
public:
    using Enemy = NorwendData::EventEnemyLibraryData::EventEnemyLibraryEnemyData;
    void Setup(const Enemy& data, const Callback<const Enemy&>& onClickCellAction);

private:
    // Passes the cell's own copy, so the receiver should not keep the reference beyond the life of
    // the cell or its next Setup.
    void OnClickCell() { onClickCellAction_(data_); }
    Bound<UIIcon> characterIcon{"characterIcon"};
    Bound<SceneObject> characterIconRoot{"characterIconRoot"}, unknownRoot{"unknownRoot"};
    Bound<SceneObject> completeRoot{"completeRoot"}, rewardRoot{"rewardRoot"};  // all done; there is a reward
    Bound<SceneObject> grayIcon{"grayIcon"};                                    // never defeated
    Handler onClickCell_{"OnClickCell", this, &UIEventEnemyLibraryEnemyCell::OnClickCell, Absent};
    Enemy data_;
    Callback<const Enemy&> onClickCellAction_;
};

// The enemies of an event. Whoever opens it says what a tap on one means.
class UIEventEnemyLibraryEnemyListWindow : public WindowBase {
public:
    using Enemy = UIEventEnemyLibraryEnemyCell::Enemy;
    static void OpenFor(std::uint32_t eventCode, const Callback<const Enemy&>& onClickCellAction);
    // Has to run before UpdateEnemyList, since it alone stores the callback that the cells
    // receive.
    void Setup(std::uint32_t eventCode, const Callback<const Enemy&>& onClickCellAction);
    // Leaves eventCode_ as Setup set it, and the claim button reads that field, so pass the same
    // event here.
    void UpdateEnemyList(std::uint32_t eventCode) { ShowList(eventCode, false); }

private:
    void ShowList(std::uint32_t eventCode, bool fromStart);
    void OnClickGetRewards();
    void OnClickClose() { Close(); }

    Bound<Label> windowTitleLabel{"windowTitleLabel"};
    Bound<Button> rewardButton{"rewardButton"};
    Template<UIEventEnemyLibraryEnemyCell> enemyCellTemplate{"enemyCellTemplate"};
    Bound<CarouselTableView> enemyListTableView{"enemyListTableView"};
    using Me = UIEventEnemyLibraryEnemyListWindow;
    Handler onClickGetRewards_{"OnClickGetRewards", this, &Me::OnClickGetRewards, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::CharacterTradeBase, WindowIndex::CharacterTradeRegister}};

    TableRows<Enemy, UIEventEnemyLibraryEnemyCell> rows_;
    // Stays 0 until Setup; read when the rewards are claimed.
    std::uint32_t eventCode_ = 0;
    Callback<const Enemy&> onClickCellAction_;
};
