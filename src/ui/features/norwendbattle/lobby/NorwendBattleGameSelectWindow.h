/*
 * Declares the selection window for battles and the cell that draws one row of it. The window
 * hands each cell a game, a highlight flag and a callback; a tapped cell calls back with its game,
 * and the window makes that its selection. Buttons are tied to private methods by name through the
 * Handler members.
 */
#pragma once
#include "core/WindowIndex.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class Sprite;
class Toggle;
class UINorwendBattleDifficultyIcon;

// A battle to choose.
class UINorwendBattleGameCell : public NorwendBehaviour {
public:
    using Game = Ptr<const NorwendData::NorwendBattleGameData>;
    // Overwrites the game, the callback and what is drawn, so the same cell can be set up again
    // for another game or highlight.
    void Setup(const Game& game, bool isSelected, const Callback<Game>& onClick);

private:
    // Needs Setup to have run, since both the callback and the game come from there.
    void OnClickCell() { onClickCell(data); }

    Bound<UINorwendBattleDifficultyIcon> difficultyIcon{"difficultyIcon"};
    Bound<Label> gameNameLabel{"gameNameLabel"};
    Bound<SceneObject> selectedRootObj{"selectedRootObj"};
    Handler onClickCell_{"OnClickCell", this, &UINorwendBattleGameCell::OnClickCell, Absent};
    Game data;
    Callback<Game> onClickCell;
};

// The player chooses one of the open battles, to meet others there at once or to open a room for it.
class NorwendBattleGameSelectWindow : public WindowBase {
public:
    using Game = UINorwendBattleGameCell::Game;
    using GameType = Norwend::Models::NorwendBattleModel::GameType;
    // Call this before the player can act: the list, the mode and the stamina have no other
    // source.
    void SetupData(const std::vector<Game>& games, bool isQuickMatch, GameType gameType, std::uint32_t currentStamina);

private:
    void ShowList(bool fromStart);
    void OnClickCell(Game game);
    void OnClickStart();
    // Kept apart from OnClickStart so that a "yes" to the stamina question can start without being
    // asked again.
    void RquestStart();
    void OnClickShowReward();
    void OnClickClose() { Close(); }
    void OnClickYesStaminaLackDialog();
    void OnClickNoStaminaLackDialog();
    void OnValueChangeStaminaLackDialogShowToggle();

    Bound<Label> titleLabel{"titleLabel"}, startLabel{"startLabel"}, gameNameLabel{"gameNameLabel"},
        gameMapLabel{"gameMapLabel"}, gamePlayerCountLabel{"gamePlayerCountLabel"},
        requiredStaminaLabel{"requiredStaminaLabel"}, gameDesriptionLabel{"gameDesriptionLabel"};
    Bound<Sprite> gameTypeSprite{"gameTypeSprite"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UINorwendBattleGameCell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> staminaLackDialogObj{"staminaLackDialogObj"};
    Bound<Toggle> staminaLackDialogShowToggle{"staminaLackDialogShowToggle", Absent};  // on: don't ask again

    using Me = NorwendBattleGameSelectWindow;
    Handler onStart_{"OnClickStart", this, &Me::OnClickStart},
        onReward_{"OnClickShowReward", this, &Me::OnClickShowReward},
        onYes_{"OnClickYesStaminaLackDialog", this, &Me::OnClickYesStaminaLackDialog},
        onNo_{"OnClickNoStaminaLackDialog", this, &Me::OnClickNoStaminaLackDialog},
        onToggle_{"OnValueChangeStaminaLackDialogShowToggle", this, &Me::OnValueChangeStaminaLackDialogShowToggle,
                  Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::NorwendBattleTopMenu}};

    std::vector<Game> dataList;
    TableRows<Game, UINorwendBattleGameCell> rows_;
    // Null until SetupData runs, and afterwards if the list was empty; users check it before
    // reading it.
    Game selectingGameData;
    bool isQuickMatch_ = false;
    // The amount handed to SetupData. It isn't updated while the window is open.
    std::uint32_t currentStaminaValue = 0;
};
