/*
 * Declares the menu for a field boss and the cell that shows one of its rooms. OpenFor creates the
 * window and has Setup fill it; the boss code and the difficulties read there are shared by the
 * later searches, the preview and the creation of rooms. The menu gives its cells a callback,
 * through which a click brings the room's id and the wish to watch or fight back to the menu's own
 * Enter.
 */
#pragma once
#include "core/WindowIndex.h"
#include "masterdata/Rows.h"
#include "models/Answer.h"
#include "models/formation/PlayerPrefsFormation.h"
#include "protocol/areaboss_battle_list_struct.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class PopupList;
class UIIcon;
class UIItemDataIcon;
class UIMinutesLeft;
class UIOptionSettingToggleGroup;
class UITeamCells;

namespace Norwend::Models {
class BattleFormation;
}

// A room in which somebody fights the boss.
class UIAreaBossRoomListCell : public NorwendBehaviour {
public:
    using Room = Norwend::Network::mission_protocol::areaboss_battle_list_struct;
    using Enter = Callback<std::uint32_t, bool>;  // the room, and whether to watch only
    // Fills the cell for a room and undoes what OnExpired did to it, so it may be called again for
    // another one.
    void Setup(const Room& room, const std::string& difficulty, const Enter& enter);

private:
    // Called by labelRemainTime; leaves a finished cell whose two buttons are off.
    void OnExpired();
    void OnClickPenet() { enter_(battleId_, false); }
    void OnClickVist() { enter_(battleId_, true); }

    Bound<Label> labelRoomName{"labelRoomName"}, labelDiffName{"labelDiffName"}, labelJoinNowName{"labelJoinNowName"},
        labelJoinMaxName{"labelJoinMaxName"};
    Bound<UIMinutesLeft> labelRemainTime{"labelRemainTime"};
    Bound<Button> btnPenet{"btnPenet"}, btnVisit{"btnVisit"};
    Bound<SceneObject> endLabel{"endLabel"};
    Handler onClickPenet_{"OnClickPenet", this, &UIAreaBossRoomListCell::OnClickPenet},
        onClickVisit_{"OnClickVist", this, &UIAreaBossRoomListCell::OnClickVist};
    std::uint32_t battleId_ = 0;
    Enter enter_;
};

// A boss of the field that players fight in rooms: what it is, the player's team, the rooms that are open.
class UIAreaBossMenu : public WindowBase {
public:
    static void OpenFor(std::uint32_t bossCode);
    // Called by OpenFor on the new window. Closes it again when the boss, its manager or its
    // difficulties are missing.
    void Setup(std::uint32_t bossCode);

private:
    using Formation = Norwend::Models::BattleFormation;
    using Difficulty = NorwendData::AreaBossDifficultyData;
    using Rooms = std::vector<UIAreaBossRoomListCell::Room>;
    void OnShown() override;
    void OnFrame() override;
    void OnClickClose() { Close(); }

    // ---- The boss, and the team against it
    void ShowBoss();
    void OnChangeDiff();
    // Changes battle_ and the drops shown for it; rooms are filtered and created by groups of
    // their own.
    void ShowDifficulty(std::size_t index);
    // Who has none for this boss goes with the team that he walks with.
    std::optional<Norwend::Zoz::PlayerPrefsFormationData> Deck() const;
    void ShowDeck();
    void OnReceiveInfo(const Shared<Formation>& own);
    void OnClickTeamEdit();
    void OnClickEnemyInfo();

    // ---- The rooms
    void OnClickUpdate() { SearchRooms(); }
    // Shared by the update button and the filter. Does nothing while an earlier search is running.
    void SearchRooms();
    Routine RequestRooms();
    // Takes the list by value because it is sorted and then moved into the table.
    void ShowRooms(Rooms rooms);
    void OnClickOpenFilter();
    void OnClickCloseFilter();
    void OnClickStartFilter();
    void OnClickResetFilter();

    // ---- Into one
    void OnClickOpenCreateRoom();
    void OnClickCloseCreateRoom();
    void OnClickCreateBattle();
    void Enter(std::uint32_t battleId, bool onlyWatches);
    // Runs `enter` at once while there is room for a card, otherwise after the player has said
    // yes.
    void WarnOfCards(const std::function<void()>& enter);
    // Waits for the server's answer to creating, joining or watching; the caller starts it and
    // goes on.
    Routine TellIfRefused(Norwend::Models::Answer entry);

    Bound<Label> labelBossName{"labelBossName"}, labelBossDescription{"labelBossDescription"},
        btnUpdateLabel{"btnUpdateLabel"};
    Bound<UIIcon> textureBoss{"textureBoss"};
    Bound<PopupList> popDiffList{"popDiffList"};
    BoundList<UIItemDataIcon> iconDrops{"iconDrops", 6};
    Bound<UITeamCells> formation{"formation"};
    Bound<SceneObject> objRootFilter{"objRootFilter"}, objRootCreateRoom{"objRootCreateRoom"}, noRooms{"noRooms"};
    // Value 0 of groupFilterDiff is all difficulties, but of groupCreateRoomDiff it is the first
    // one.
    Bound<UIOptionSettingToggleGroup> groupFilterPenerate{"groupFilterPenerate"},
        groupFilterIgnore{"groupFilterIgnore"}, groupFilterDiff{"groupFilterDiff"},
        groupCreateRoomPenerate{"groupCreateRoomPenerate"}, groupCreateRoomDiff{"groupCreateRoomDiff"};
    Bound<Button> btnUpdate{"btnUpdate"};
    // In seconds; the update button stays off this long after a search begins.
    Setting<float> timeReclickUpdateBtn{"timeReclickUpdateBtn", 30};
    Bound<CarouselTableView> carouselViewRoom{"carouselViewRoom"};
    Template<UIAreaBossRoomListCell> roomCellTemplate{"roomCellTemplate"};
    using Me = UIAreaBossMenu;
    Handler onChangeDiff_{"OnChangeDiff", this, &Me::OnChangeDiff},
        onClickTeamEdit_{"OnClickTeamEdit", this, &Me::OnClickTeamEdit},
        onClickEnemyInfo_{"OnClickEnemyInfo", this, &Me::OnClickEnemyInfo},
        onClickUpdate_{"OnClickUpdate", this, &Me::OnClickUpdate},
        onClickOpenFilter_{"OnClickOpenFilter", this, &Me::OnClickOpenFilter},
        onClickCloseFilter_{"OnClickCloseFilter", this, &Me::OnClickCloseFilter},
        onClickStartFilter_{"OnClickStartFilter", this, &Me::OnClickStartFilter},
        onClickResetFilter_{"OnClickResetFilter", this, &Me::OnClickResetFilter},
        onClickOpenCreate_{"OnClickOpenCreateRoom", this, &Me::OnClickOpenCreateRoom},
        onClickCloseCreate_{"OnClickCloseCreateRoom", this, &Me::OnClickCloseCreateRoom},
        onClickCreate_{"OnClickCreateBattle", this, &Me::OnClickCreateBattle};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                        WindowIndex::FieldMenu, WindowIndex::ChatWindow}};

    std::uint32_t areaBossCode_ = 0;
    // Setup fills it and closes the window if it is empty. The choices on the page are in its
    // order, so their values lead to its indices.
    Norwend::Zoz::Rows<Difficulty> difficulties_;
    Ptr<const NorwendData::BattleTableData> battle_;  // of the chosen one
    float updateReclickTime_ = 0;                     // until new rooms can be looked for
    // Tells whether a search is still going on, so that two cannot overlap.
    RoutineHandle searching_;
    TableRows<UIAreaBossRoomListCell::Room, UIAreaBossRoomListCell> rooms_;
};
