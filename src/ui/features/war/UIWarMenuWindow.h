/*
 * Declares the main window of the war, whose contents come from the shared WarModel. The window
 * itself keeps only the cells of the defence teams, the handles of its clocks and one waiting
 * flag. Clicks such as the entry, the member lists and the field are passed straight on to the
 * model, which makes the request. One helper serves both groups, and a change in the inventory
 * leads back to the war points.
 */
#pragma once
#include "core/WindowIndex.h"
#include "models/war/WarModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

// These types appear below only as template arguments, references and pointers, so naming them is
// enough here. A source file that uses their members needs their full headers.
class Button;
class Grid;
class Label;
class ScrollPageController;
class UIBannerPicture;
class UIRaceIcon;
class UITeamDeckViewCell;
class UIWarSide;

// The war as the player finds it: the round and when it goes on, both groups, his defence teams, and the way into the
// battle. The server's answer fills it anew at the end of each phase.
class UIWarMenuWindow : public WindowBase {
public:
    // Takes no argument, so what it shows depends on the state of the model at the moment of the
    // call.
    void Setup();  // from the war model
    void TemporirityDisplay(bool show) override;

private:
    using WarModel = Norwend::Models::WarModel;
    using GameTime = Norwend::GameTime;
    void OnShown() override;
    void OnHidden() override;

    void ShowGroups();
    // Gets the side, its button, the species and the name from the caller, so the same code serves
    // ally and enemy. Being static, it can't reach the window's own fields.
    static void ShowGroup(UIWarSide& side, Button& members, WarModel::Species species, const std::string& name);
    void ShowStanding();
    void ShowSeason();
    void ShowDeck();
    void ShowEditing();
    void ShowPhase();
    // Also runs through OnInventory on a change of the inventory, so it has to bear being called
    // again and again while the window lives.
    void SetWarPoint();

    // ---- Clocks. At the end of each the server is asked how the war goes on.
    void CountDownTo(const char* state, GameTime end);
    // The end time and the label come by value: a routine goes on after the call that started it
    // has returned, so references to the caller's variables could dangle.
    Routine TimeUpdateRoutine(GameTime endTime, Ref<Label> timeLabel, bool isTimeFiexdTimeFormat);
    Routine GroupUpdateRoutine();
    void StopAllRoutine();
    void ClearClocks();

    void OnUpdateDefenseDeck();
    // The changed item isn't looked at; the points are set anew whatever it was.
    void OnInventory(Ptr<const Norwend::Models::ItemInventoryInfo> /*changed*/) { SetWarPoint(); }
    // Only hands the request on. Nothing in the window changes here.
    void OnClickEntry() { WarModel::Get().RequestEntry(); }
    void OnClickStart();
    void OnClickDefenseTeamEditTab();
    // The group's id is read at the click and not when the window was filled, so the request goes
    // to the group the model holds at that moment. The enemy's list works the same way.
    void OnClickShowAllyGroupMenberList() { WarModel::Get().RequestGroupMemberInfo(WarModel::Get().AllyGroupID); }
    void OnClickShowEnemyGroupMenberList() { WarModel::Get().RequestGroupMemberInfo(WarModel::Get().EnemyGroupID); }
    void OnClickFieldSitutaion() { WarModel::RequestWarSituationWIndow(); }
    void OnClickHistoryButton();
    void OnClickRewardButton();
    void OnClickPointShopButton();
    void OnClickHelpButton();
    void OnClickDebugNextSeasonStatus();  // for developers
    void OnClickClose() { Close(); }

    // Among these labels only speciesNameLabel is bound with Absent; keep that mark when the list
    // is rearranged.
    Bound<Label> roundLabel{"roundLabel"}, speciesScoreLabel{"speciesScoreLabel"},
        speciesRankingLabel{"speciesRankingLabel"}, speciesNameLabel{"speciesNameLabel", Absent},
        warPointLabel{"warPointLabel"}, roundNextStateLabel{"roundNextStateLabel"},
        roundNextStateTimeLabel{"roundNextStateTimeLabel"}, seasonStartTimeLabel{"seasonStartTimeLabel"},
        seasonEndTimeLabel{"seasonEndTimeLabel"}, seasonEndRemainingTimeLabel{"seasonEndRemainingTimeLabel"};
    Bound<UIRaceIcon> raceIcon{"raceIcon"};

    Bound<SceneObject> groupEnabledObject{"groupEnabledObject"}, groupReadyObject{"groupReadyObject"},
        speciesObject{"speciesObject"};
    // Both sides have the same type, which lets ShowGroup fill either of them.
    Bound<UIWarSide> ally{"ally"}, enemy{"enemy"};
    Bound<Button> allyGroupMenberListButton{"allyGroupMenberListButton"},
        enemyGroupMenberListButton{"enemyGroupMenberListButton"};

    Bound<SceneObject> defenseDeckRootObject{"defenseDeckRootObject"},
        defenseDeckFilledObject{"defenseDeckFilledObject"};
    Template<UITeamDeckViewCell> defenseTeamCell{"defenseTeamCell"};
    Bound<Grid> defenseTeamGrid{"defenseTeamGrid"};
    Bound<ScrollPageController> defenseTeamPageController{"defenseTeamPageController"};
    Bound<Button> defenseTeamEditButton{"defenseTeamEditButton"};
    Bound<Label> canTeamEditLabel{"canTeamEditLabel"}, inPartyCharacterCountLabel{"inPartyCharacterCountLabel"};

    Bound<SceneObject> rankingObject{"rankingObject"}, entryFormObject{"entryFormObject"},
        entryFormBeforeEntryObject{"entryFormBeforeEntryObject"},
        entryFormAfterEntryObject{"entryFormAfterEntryObject"};
    Bound<UIBannerPicture> entryFormImage{"entryFormImage"};
    Bound<Button> entryButton{"entryButton"}, startButton{"startButton"};
    Bound<Label> entryButtonLabel{"entryButtonLabel"}, startButtonLabel{"startButtonLabel"};

    using Me = UIWarMenuWindow;
    // Each string stands apart from the method pointer beside it, so renaming a method leaves its
    // string as it was. Odd spellings such as Menber and Situtaion stand in both, and a change to
    // one has to consider the other.
    Handler onClickEntry_{"OnClickEntry", this, &Me::OnClickEntry},
        onClickStart_{"OnClickStart", this, &Me::OnClickStart},
        onClickTeams_{"OnClickDefenseTeamEditTab", this, &Me::OnClickDefenseTeamEditTab},
        onClickAllies_{"OnClickShowAllyGroupMenberList", this, &Me::OnClickShowAllyGroupMenberList},
        onClickEnemies_{"OnClickShowEnemyGroupMenberList", this, &Me::OnClickShowEnemyGroupMenberList},
        onClickField_{"OnClickFieldSitutaion", this, &Me::OnClickFieldSitutaion},
        onClickHistory_{"OnClickHistoryButton", this, &Me::OnClickHistoryButton},
        onClickReward_{"OnClickRewardButton", this, &Me::OnClickRewardButton},
        onClickShop_{"OnClickPointShopButton", this, &Me::OnClickPointShopButton},
        onClickHelp_{"OnClickHelpButton", this, &Me::OnClickHelpButton},
        onClickNext_{"OnClickDebugNextSeasonStatus", this, &Me::OnClickDebugNextSeasonStatus};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    // One flat list mixes three kinds of entry: screen states, parts of the field menu and
    // windows. They are tied to the time this window is shown.
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, FieldMenuPart::SwitchHomeButton, FieldMenuPart::HideFieldUIElements,
                        FieldMenuPart::ForceCloseFieldMenuBar, WindowIndex::FieldMenu, WindowIndex::ExpandMap,
                        WindowIndex::QuestList, WindowIndex::DungeonResultWindow, WindowIndex::QuestDetailWindow,
                        WindowIndex::LotteryPurchaseDialog, WindowIndex::InformationFromBattleDefeat,
                        WindowIndex::SnsPhotoModeWindow, WindowIndex::SnsOrisonDialog, WindowIndex::EventSceneMenu,
                        WindowIndex::ChatWindow, WindowIndex::BattleMain, WindowIndex::StoneDetailWindow}};

    std::vector<Ref<UITeamDeckViewCell>> defenseTeamCells_;
    // A list and not a single handle, since more than one clock can run at a time.
    std::vector<RoutineHandle> clocks_;
    bool isSetupWaiting_ = false;  // until the window is back
};
