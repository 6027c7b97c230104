#pragma once
#include "models/formation/BattleFormation.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class Table;
class Toggle;
class UICharacterCellSmall;

// A member who may lead, with what his leading gives. Beasts never do.
class UITeamformationLeaderSelectCell : public NorwendBehaviour {
public:
    using Slot = Norwend::Models::BattleFormationSlot;
    Bound<Label> skillTitleLabel{"skillTitleLabel"}, skillDescriptionLabel{"skillDescriptionLabel"};
    Bound<UICharacterCellSmall> characterCell{"characterCell"};
    Bound<::Toggle> toggle{"toggle"};
    Bound<SceneObject> disableMonsterObj{"disableMonsterObj", Absent}, freePlaceObj{"freePlaceObj", Absent};
    Callback<std::uint32_t> OnClickCellEvent;  // his serial

    std::uint32_t Serial() const { return serial_; }
    void SetUp(const Slot& slot, bool isLeader);

private:
    void OnTapped();
    Handler onTapped_{"OnTapped", this, &UITeamformationLeaderSelectCell::OnTapped, Absent};
    std::uint32_t serial_ = 0;
};

// Who leads a team. The window only asks; whoever opened it looks at the answer when it closes.
class UITeamformationLeaderSelectWindow : public WindowBase {
public:
    using Team = Norwend::Models::BattleFormationTeam;
    std::uint32_t SelectedLeaderSerial = 0;
    bool IsCanceled = true;
    void SetUp(const Team& team);

private:
    void OnClickdSlot(std::uint32_t serial);
    void OnConfirmButton();
    void OnClose() { Close(); }

    Bound<::Table> teamTable{"teamTable"};
    Template<UITeamformationLeaderSelectCell> formationSelectCellBase{"formationSelectCellBase"};
    Handler onConfirm_{"OnConfirmButton", this, &UITeamformationLeaderSelectWindow::OnConfirmButton};
    BackHandler onClose_{"OnClose", this, &UITeamformationLeaderSelectWindow::OnClose};
    CellList<UITeamformationLeaderSelectCell> cells_;
    std::uint32_t curSelectedLeaderSerial_ = 0;
};
