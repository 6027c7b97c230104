/*
 * Declares the lobby window that offers the kinds of battle as cells, and the cell type itself.
 * User data, presets and the codes of open games come in through SetupPlayerInfo; CellsFor turns
 * the codes into TopMenuCellInfo entries, which are what CreateGameTypeList takes. The PvP and PvE
 * buttons share OpenSearch, and quick match and room creation share SelectGame, so each pair
 * differs only in its arguments. The chosen type and the stamina are members because they have to
 * last from one click or answer to the next.
 */
#pragma once
#include "core/WindowIndex.h"
#include "masterdata/NorwendBattleGameType.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

// Forward declarations are enough here, as these types appear only as Bound<> arguments or
// references. Code that uses their members has to include their headers.
class Button;
class InputField;
class Label;
class NorwendBattleRoomSearchWindow;
class ProgressBar;
class ScrollView;
class Table;
class UINorwendBattlePlayerBadge;
class UINotificationBadgeController;

// A kind of battle to choose: open, urgent or closed.
class NorwendBattleTopMenuGameTypeCell : public NorwendBehaviour {
public:
    // The two flags are independent, so a caller can pass any of the four combinations, such as a
    // closed kind that still has an announcement.
    void Setup(const Callback<>& onClick, bool isOpend, bool exisitEmergency);

private:
    BoundList<SceneObject> openingObj{"openingObj", 0}, emergencyAnnounceObj{"emergencyAnnounceObj", 0},
        closingObj{"closingObj", 0}, closingFilter{"closingFilter", 0};
    Bound<Button> button{"button"};
};

// Where the battles between Norwends begin: who the player is there, and which battles are open. From here he joins
// those of others or opens a room of his own.
class NorwendBattleTopMenu : public WindowBase {
public:
    void Open() override;
    void RequestTopInfo();  // asks for the player's data anew

private:
    using GameType = Norwend::Models::NorwendBattleModel::GameType;
    using UserData = Norwend::Network::mission_protocol::norwendbattle_userdata_struct;
    using Presets = std::vector<Norwend::Models::NorwendBattlePresetInfo::Record>;
    using GameCodes = std::vector<std::uint32_t>;
    // Joins a master data row to its present state. Both flags start as false, so a row counts as
    // closed and not urgent until somebody sets them.
    struct TopMenuCellInfo {
        Ptr<const NorwendData::NorwendBattleTopMenuData> topMenuData;
        bool isOpend = false, exisitEmergency = false;
    };

    void OnShown() override;
    void OnHidden() override;

    // ---- Who the player is, and what is open
    void SetupPlayerInfo(std::uint32_t result, const UserData& userdata, const Presets& presets,
                         const GameCodes& opengames);
    void ShowLevel(const UserData& userdata);
    // Const, so it only works out the entries; showing them is left to CreateGameTypeList.
    std::vector<TopMenuCellInfo> CellsFor(const GameCodes& opengames) const;
    // Takes the cells by value on purpose: a routine goes on after its caller has returned, and a
    // reference to the caller's vector would dangle by then.
    Routine CreateGameTypeList(std::vector<TopMenuCellInfo> cells);
    // Returns the action instead of running it, in the type that
    // NorwendBattleTopMenuGameTypeCell::Setup takes for its click.
    Callback<> ActionOf(const NorwendData::NorwendBattleTopMenuData& row);
    void OnRecvBadgeChanged(std::uint64_t code);
    void OnRecvAchievementUpdated();

    // ---- A kind of battle
    void OpenSearch(GameType type, const char* name);
    void OnClickPvP() { OpenSearch(GameType::PvP, "DIC_KVB_MENU_ITEM_TOP_PVP"); }
    void OnClickPvE() { OpenSearch(GameType::PvE, "DIC_KVB_MENU_ITEM_TOP_PVE"); }
    void OnClickTournamentWarmingUp();
    void OnClickTournamentQualifier();
    void OnClickBackToGameTypeSelect();
    // True for a quick match, false for a room of one's own. The kind of battle isn't passed, so
    // it has to be known already.
    void SelectGame(bool isQuickMatch);
    void OnClickRoomQuickMatch() { SelectGame(true); }
    void OnClickRoomCreate() { SelectGame(false); }
    void OnClickSearchRoomById();
    void OnChangeSearchType();

    // ---- Other windows
    void OnClickOpenBadgeWindow(UINorwendBattlePlayerBadge& badge);
    void OnClickTopLoadWindow();
    void OnClickAchievement();
    void OnClickShop();
    void OnClickHelp();
    void OnClickTopOptionWindow();
    void OnClickOpenScheduleDetail();
    void OnClickCloseScheduleDetail();
    void OnClickClose();
    void OnClickStartTutorial();
    void CheckTutorial();
    Routine AskAfterLesson();
    void CheckSetAssistant(bool isCheckTutorial);

    Bound<SceneObject> gameTypeSelectRootObj{"gameTypeSelectRootObj"}, scheduleDetailRootObj{"scheduleDetailRootObj"},
        quickMatchButton{"quickMatchButton"};
    Bound<NorwendBattleRoomSearchWindow> searchWindow{"searchWindow"};
    Bound<Label> keyInputTitle{"keyInputTitle"}, playerLvLabel{"playerLvLabel"},
        currentGameTypeLabel{"currentGameTypeLabel"}, currentStaminaLabel{"currentStaminaLabel"},
        maxStaminaLabel{"maxStaminaLabel"}, nextFullLvExpLabel{"nextFullLvExpLabel"},
        nextLvUntilExpLabel{"nextLvUntilExpLabel"};
    Bound<InputField> keyInput{"keyInput"};
    Bound<Button> achievementButton{"achievementButton"};
    Bound<UINotificationBadgeController> achievementNotifyController{"achievementNotifyController"};
    // The staminaBar may be missing from the scene, so test it before use, as
    // UINorwendBattlePlayerBadge::Setup does with its badgeIcon.
    Bound<ProgressBar> staminaBar{"staminaBar", Absent}, expBar{"expBar"};
    Bound<Table> gameModeTable{"gameModeTable"};
    Bound<ScrollView> scrollViewGameMode{"scrollViewGameMode"};
    // Its Setup takes a callback with the badge as argument, which is the shape of
    // OnClickOpenBadgeWindow.
    Bound<UINorwendBattlePlayerBadge> playerBadge{"playerBadge"};
    Setting<std::uint32_t> emergencyAnnounceSchedule{"emergencyAnnounceSchedule", 1};  // its games are urgent

    using Me = NorwendBattleTopMenu;
    // The strings are the names under which the scene finds these handlers. Whoever renames a
    // method must leave its string alone, unless the scene changes too.
    Handler onQuickMatch_{"OnClickRoomQuickMatch", this, &Me::OnClickRoomQuickMatch},
        onCreate_{"OnClickRoomCreate", this, &Me::OnClickRoomCreate},
        onSearch_{"OnClickSearchRoomById", this, &Me::OnClickSearchRoomById},
        onLoadout_{"OnClickTopLoadWindow", this, &Me::OnClickTopLoadWindow},
        onAchievement_{"OnClickAchievement", this, &Me::OnClickAchievement},
        onShop_{"OnClickShop", this, &Me::OnClickShop}, onHelp_{"OnClickHelp", this, &Me::OnClickHelp},
        onOption_{"OnClickTopOptionWindow", this, &Me::OnClickTopOptionWindow},
        onTutorial_{"OnClickStartTutorial", this, &Me::OnClickStartTutorial},
        onSchedule_{"OnClickOpenScheduleDetail", this, &Me::OnClickOpenScheduleDetail, Absent},
        onCloseSchedule_{"OnClickCloseScheduleDetail", this, &Me::OnClickCloseScheduleDetail, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::FieldMenu}};

    // OpenSearch is given the type but SelectGame isn't, so the choice is held here in between.
    GameType selectedType = GameType::PvE;
    std::uint32_t currentStamina = 0;
    std::vector<Ref<SceneObject>> gameModeObjectList;
    // Held so that a list still being built can be stopped.
    RoutineHandle createGameTypeList_;
    Following userData_;  // while its answer is awaited
    bool isAskingForLesson_ = false;
};
