#pragma once
#include "models/colosseum/ColosseumFormation.h"
#include "ui/windows/WindowBase.h"

class Label;
class UICharacterStats;
class UIColosseumDeckPages;

// A player's decks for card battles, one page each, and what the members of the shown one can do.
class UIUserInformationTeamWindow : public WindowBase {
public:
    using Formation = Norwend::Models::ColosseumFormation;
    void Setup(std::uint32_t activeTeamID,
               const Norwend::Network::mission_protocol::field_player_information_struct& player_info,
               const Formation::Records& slotsData, bool isColosseum);

private:
    void SaveActiveTeamID(int index);  // from 0; only here
    void OpenCaracterInfo(int place);
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"}, averageCostLabel{"averageCostLabel"},
        characterNameLabel{"characterNameLabel"};
    Bound<UIColosseumDeckPages> decks{"decks"};
    Bound<UICharacterStats> characterStats{"characterStats"};
    BackHandler onClickClose_{"OnClickClose", this, &UIUserInformationTeamWindow::OnClickClose};
    Shared<Formation> formationInfo;
};
