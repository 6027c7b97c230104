/*
 * Declares the menu for a boss dungeon, which adds a team and its rules to what DungeonMenu does.
 * The overrides take part in the base's own flow, while saved and received formations lead to
 * ShowDeck. The menu holds no team of its own, just the running countdown of the refresh button.
 */
#pragma once
#include "DungeonMenu.h"
#include "masterdata/InstanceDungeonData.h"

class Button;
class UITeamCells;

// Into a dungeon with a boss each player takes a team that he keeps for it. It must follow the dungeon's rules.
class UIInstanceDungeonMenuWindow : public DungeonMenu {
private:
    using Formation = Norwend::Models::BattleFormation;
    using Team = Model::SavedFormation;
    void OnShown() override;
    void Show() override;

    // ---- The team
    std::optional<Team> Deck() const { return Model::Get().GetFormationData(Data().dungeonId); }
    void ShowDeck();
    // Also switches the buttons into a room, so it has to run whenever the team changes; ShowDeck
    // sees to that.
    void ShowRules();
    void SetupDeck(const Formation& formation);
    // The formation that comes along is not used: the signal is just the cue to read the saved
    // team again.
    void OnTeamSaved(const Formation& /*formation*/) { ShowDeck(); }
    void OnReceiveBattleFormationInfo(const Shared<Formation>& formation);
    void OnClickTeamEditButton();

    // ---- Into a room
    void Create(const std::string& name, const std::string& password) override;
    void OnClickQuickButton();
    void Join();
    void OnUpdateInstanceDungeonList(const Model::Rooms& rooms) override;
    Routine RefreshButtonCountdown(int seconds);
    void OnClickRefreshButton() { RefreshRooms(); }

    // ---- Other windows
    void OnClickFilterButton();
    void OnClickPointShopButton();
    void OnClickEnemyInfo();

    Bound<UITeamCells> formation{"formation"};
    Bound<UIItemDataIcon> bossIcon{"bossIcon"};
    Bound<Label> deckNameLabel{"deckNameLabel"}, bossNameLabel{"bossNameLabel"},
        refreshButtonLabel{"refreshButtonLabel"}, unsafeLabel{"unsafeLabel"};
    Bound<Button> refreshButton{"refreshButton"}, quickMuchButton{"quickMuchButton"},
        createRoomButton{"createRoomButton"};
    Bound<SceneObject> regulationLabel{"regulationLabel"}, safeSpriteObject{"safeSpriteObject"};
    using Me = UIInstanceDungeonMenuWindow;
    Handler onClickTeamEdit_{"OnClickTeamEditButton", this, &Me::OnClickTeamEditButton},
        onClickFilter_{"OnClickFilterButton", this, &Me::OnClickFilterButton},
        onClickRefresh_{"OnClickRefreshButton", this, &Me::OnClickRefreshButton},
        onClickQuick_{"OnClickQuickButton", this, &Me::OnClickQuickButton},
        onClickPointShop_{"OnClickPointShopButton", this, &Me::OnClickPointShopButton},
        onClickEnemyInfo_{"OnClickEnemyInfo", this, &Me::OnClickEnemyInfo};

    // Stop is called on it even before the first countdown, when it holds none.
    RoutineHandle countdown_;
};
