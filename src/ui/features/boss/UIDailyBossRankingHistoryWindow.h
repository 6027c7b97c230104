#pragma once
#include "core/WindowIndex.h"
#include "masterdata/IconData.h"
#include "ui/widgets/UISelectList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIDailyBossRankingList;
class UIIcon;

// A boss of a day or a week, whose last ranking can be looked at.
struct UIDailyBossRankingHistoryBossListCellData {
    explicit UIDailyBossRankingHistoryBossListCellData(const NorwendData::DailyBossData& boss);

    std::uint32_t Code = 0;
    std::string Name;
    NorwendData::IconData Icon;
    NorwendData::BossType Type{};
};

class UIDailyBossRankingHistoryBossListCell : public UISelectListCell<UIDailyBossRankingHistoryBossListCellData> {
private:
    void Draw(const Row& row) override;
    Bound<Label> nameLabel{"nameLabel"};
    Bound<UIIcon> icon{"icon"};
};

class UIDailyBossRankingHistoryBossList
    : public UISelectList<UIDailyBossRankingHistoryBossListCellData, UIDailyBossRankingHistoryBossListCell> {};

// How everybody has done against the bosses of the last days and weeks.
class UIDailyBossRankingHistoryWindow : public WindowBase {
public:
    void Setup();

private:
    void OnShown() override;
    void OnSelectingBossChanged();
    void OnCloseButtonClicked() { Close(); }

    Bound<UIDailyBossRankingHistoryBossList> bossList{"bossList"};
    Bound<UIDailyBossRankingList> rankingList{"rankingList"};
    BackHandler onClose_{"OnCloseButtonClicked", this, &UIDailyBossRankingHistoryWindow::OnCloseButtonClicked};
    WhileShown screen_{this, {WindowIndex::DailyBossMenu}};
};
