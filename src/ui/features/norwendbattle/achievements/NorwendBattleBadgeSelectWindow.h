#pragma once
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class UINorwendBattlePlayerBadge;

// A badge to choose, perhaps still locked.
class UINorwendBattleBadgeSelectCell : public NorwendBehaviour {
public:
    using Info = Norwend::Models::NorwendBattleModel::Badge;
    void Setup(const Info& info, bool isEquiping, bool isSelecting, const Callback<Info>& onClick);

private:
    void OnClickCell() { onClickCell(info_); }

    Bound<UINorwendBattlePlayerBadge> badge{"badge"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<SceneObject> usingRootObj{"usingRootObj"}, selectingRootObj{"selectingRootObj"},
        lockedRootObj{"lockedRootObj"};
    Handler onClickCell_{"OnClickCell", this, &UINorwendBattleBadgeSelectCell::OnClickCell, Absent};
    Info info_;
    Callback<Info> onClickCell;
};

// The player chooses the badge that he wears into battles between Norwends.
class NorwendBattleBadgeSelectWindow : public WindowBase {
public:
    using Cell = UINorwendBattleBadgeSelectCell;
    static void OpenForPlayer(std::optional<std::uint64_t> wornCode = {});  // with his badges
    void SetupBadgeData(const std::vector<Cell::Info>& badges, std::uint64_t usedCode);

private:
    void OnClickCell(Cell::Info badge);
    void ShowList(bool fromStart);
    void OnClickConfirm();
    void OnClickClose() { Close(); }

    Bound<Label> selectingCellDescriptionLabel{"selectingCellDescriptionLabel"};
    Bound<Cell> displayingCell{"displayingCell"};  // the chosen one, large
    Bound<CarouselTableView> tableView{"tableView"};
    Template<Cell> cellTemplate{"cellTemplate"};
    using Me = NorwendBattleBadgeSelectWindow;
    Handler onConfirm_{"OnClickConfirm", this, &Me::OnClickConfirm};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};

    std::vector<Cell::Info> badgeInfos;
    Cell::Info selected_;  // null for none
    std::uint64_t usingCode = 0;
    TableRows<Cell::Info, Cell> rows_;
};
