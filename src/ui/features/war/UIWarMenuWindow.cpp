/*
 * Runs the main menu of the war: groups, standing, season, current phase and the defence teams.
 * Setup redraws it all from WarModel whenever new information is announced, and puts this off
 * while the window is covered. The countdowns are routines held in clocks_; when one runs out it
 * asks for new war data, and the next Setup replaces it. Setup must therefore stop the old clocks
 * before the parts below it start new ones.
 */
#include "UIWarMenuWindow.h"

#include "UIWarSide.h"
#include "app/NetworkQualityComponent.h"
#include "devtools/DebugManager.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarTableData.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/war/WarHistoryModel.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_pointitem_type.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/formation/UITeamDeckViewCell.h"
#include "ui/features/lottery/UIBannerPicture.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIWarMenuWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::GameTime;
using Norwend::Network::mission_protocol::enum_inventory_type;

void UIWarMenuWindow::OnShown() {
    WindowBase::OnShown();
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &Me::OnInventory);
    Follow(WarModel::Get().OnUpdateDefenseDeck, &Me::OnUpdateDefenseDeck);
    Follow(WarModel::Get().OnUpdateTopInformation, &Me::Setup);
    WindowManager::Close(WindowIndex::FieldPartyWindow);
}
// A Setup that was put off is dropped, and the clocks stop so that they send no more requests from
// a hidden window.
void UIWarMenuWindow::OnHidden() {
    isSetupWaiting_ = false;
    StopAllRoutine();
}
void UIWarMenuWindow::TemporirityDisplay(bool show) {
    WindowBase::TemporirityDisplay(show);
    // The flag is cleared as it is read. The base class is told first, because Setup asks
    // IsTemporarilyHidden and would put itself off again if the window still counted as hidden.
    if (show && std::exchange(isSetupWaiting_, false))
        Setup();
}

void UIWarMenuWindow::Setup() {
    // However many updates come while the window is covered, they leave one flag and so lead to
    // one Setup.
    isSetupWaiting_ = IsTemporarilyHidden();
    if (isSetupWaiting_)
        return;
    const auto& war = WarModel::Get();
    // This has to come before ShowGroups, ShowSeason and ShowPhase, which all may add clocks.
    // Without it each update would leave more of them running, every one with its own request.
    ClearClocks();
    roundLabel->text = war.Round ? FormatText(TextOf("DIC_WAR_MENU_ROUND_FORMAT"), war.Round) : "";
    ShowGroups();
    SetWarPoint();
    ShowStanding();
    ShowSeason();
    ShowDeck();
    ShowEditing();
    ShowPhase();
}

// ---- Who fights whom

void UIWarMenuWindow::ShowGroups() {
    const auto& war = WarModel::Get();
    // One known side is enough to show the groups; ShowGroup then treats the other as unknown,
    // with an empty name and a grey button.
    const bool isKnown =
        war.AllyGroupSpecies != WarModel::Species::None || war.EnemyGroupSpecies != WarModel::Species::None;
    groupEnabledObject->SetActive(isKnown);
    groupReadyObject->SetActive(!isKnown);
    if (isKnown) {
        ShowGroup(*ally, *allyGroupMenberListButton, war.AllyGroupSpecies, war.AllyGroupName);
        ShowGroup(*enemy, *enemyGroupMenberListButton, war.EnemyGroupSpecies, war.EnemyGroupName);
    } else if (war.IsPrearationPreion()) {
        // The groups are still missing during the preparation, so the data is asked for again
        // after a minute.
        clocks_.push_back(Start(GroupUpdateRoutine()));
    }
}
void UIWarMenuWindow::ShowGroup(UIWarSide& side, Button& members, WarModel::Species species, const std::string& name) {
    const bool isKnown = species != WarModel::Species::None;
    side.Show(species, isKnown ? name : "");
    WhyGrey::EnableButton(members, isKnown, "DIC_WHY_WAR_SIDE");
}

void UIWarMenuWindow::SetWarPoint() {
    using Point = Norwend::Network::mission_protocol::enum_pointitem_type;
    warPointLabel->text = AmountText(ItemInventoryModel::Get().GetPossessionPoint(Point::war));
}
void UIWarMenuWindow::ShowStanding() {
    const auto& war = WarModel::Get();
    // A ranking of 0 means that there is none, and the labels of the hidden object are left alone.
    speciesObject->SetActive(war.SpeciesRanking != 0);
    if (!war.SpeciesRanking)
        return;
    speciesScoreLabel->text = AmountText(war.SpeciesRankingScore);
    speciesRankingLabel->text = FormatText(TextOf("DIC_WAR_MENU_RANKING_FORMAT"), war.SpeciesRanking);
    UIUtility::SetLabelText(speciesNameLabel, WarModel::SpeciesLabel(war.AllyGroupSpecies));
    // The species is cast straight to the icon's race, so both enums must keep the same numbers
    // for the same species.
    raceIcon->SetRace(static_cast<UIRaceIcon::Race>(war.AllyGroupSpecies));
}

// ---- The calendar

static std::string DateText(const char* format, GameTime time) {
    const std::uint64_t milliseconds = time.ConvertToServerTime();
    // A time of 0 is one that has not been set and gives an empty text instead of a date in 1970.
    if (!milliseconds)
        return "";
    const DateTime date = GameTime::UnixToLocalDate(static_cast<std::uint32_t>(milliseconds / 1000));
    return FormatText(TextOf(format), date.Month(), date.Day(), date.Hour(), date.Minute());
}
void UIWarMenuWindow::ShowSeason() {
    const auto& war = WarModel::Get();
    seasonStartTimeLabel->text = DateText("DIC_WAR_MENU_NEXT_TIME_FORMAT", war.SeasonStartTime);
    seasonEndTimeLabel->text = DateText("DIC_WAR_MENU_END_TIME_FORMAT", war.SeasonEndTime);
    // The season is counted down only while there is a war code; otherwise its label stays empty
    // from ClearClocks.
    if (war.WarCode)
        clocks_.push_back(Start(TimeUpdateRoutine(war.SeasonEndTime, *seasonEndRemainingTimeLabel, true)));
}

void UIWarMenuWindow::StopAllRoutine() {
    for (auto& clock : clocks_)
        clock.Stop();
    clocks_.clear();
}
void UIWarMenuWindow::ClearClocks() {
    StopAllRoutine();
    // A stopped routine does not reach the line that empties its label, so that is done here.
    for (auto* label : {&roundNextStateLabel, &roundNextStateTimeLabel, &seasonEndRemainingTimeLabel})
        (*label)->text = "";
}
void UIWarMenuWindow::CountDownTo(const char* state, GameTime end) {
    roundNextStateLabel->text = TextOf(state);
    clocks_.push_back(Start(TimeUpdateRoutine(end, *roundNextStateTimeLabel, false)));
}
// What was over before is asked for again only once a minute.
Routine UIWarMenuWindow::TimeUpdateRoutine(GameTime endTime, Ref<Label> timeLabel, bool isTimeFiexdTimeFormat) {
    constexpr float kStep = 1, kPause = 60;
    // This must be settled before the loop, after which the end has passed in either case. An end
    // 10 seconds away counts down and asks again 1 second later; an end already past skips the
    // loop and waits 60 seconds, which keeps stale data from causing a request every second.
    const float pause = endTime > GameTime::Now() ? kStep : kPause;
    while (endTime > GameTime::Now()) {
        // Differences of time are in milliseconds: 90500 left gives 90 seconds.
        const auto left = static_cast<std::uint64_t>((endTime - GameTime::Now()) / 1000);
        timeLabel->text = isTimeFiexdTimeFormat ? HoursMinutesSeconds("DIC_WAR_MENU_REMAINING_TIME_FORMAT_H", left)
                                                : PhaseTimeText(left);
        co_await Seconds(kStep);
    }
    timeLabel->text = "";
    co_await Seconds(pause);
    // The routine ends with this one request. Another countdown starts only when Setup runs again.
    WarModel::Get().RequestWarData(false);
}
Routine UIWarMenuWindow::GroupUpdateRoutine() {
    co_await Seconds(60);
    WarModel::Get().RequestWarData(false);
}

// ---- The phase

void UIWarMenuWindow::ShowPhase() {
    const auto& war = WarModel::Get();
    const bool isEntry = war.IsEntryPreiod(), isBattle = war.IsUnderAttack();
    entryFormObject->SetActive(isEntry);
    rankingObject->SetActive(!isEntry);
    entryFormBeforeEntryObject->SetActive(!war.IsEntried);
    entryFormAfterEntryObject->SetActive(war.IsEntried);
    UIUtility::EnableButton(entryButton, !war.IsEntried);
    entryButtonLabel->text =
        TextOf(war.IsEntried ? "DIC_WAR_MENU_BUTTON_ENTRY_COMPLETED" : "DIC_WAR_MENU_BUTTON_ENTRY");
    // Outside the entry phase, or without the war's table data, the picture stays as it was.
    if (isEntry && war.WarData)
        entryFormImage->ShowIcon(war.IsEntried ? war.WarData->preparationImageIcon : war.WarData->entryImageIcon);
    const std::string signUp = FormatText(TextOf("DIC_WHY_WAR_SIGN_UP"), TextOf("DIC_WAR_MENU_BUTTON_ENTRY"));
    // Starting needs both a running battle and an entry. The reason for a grey button depends on
    // the entry first: who has entered must wait, who has not is told to sign up while that is
    // possible, and later that he has not joined.
    WhyGrey::EnableButton(startButton, isBattle && war.IsEntried,
                          war.IsEntried ? "DIC_WHY_NOT_BEGUN"
                          : isEntry     ? signUp.c_str()
                                        : "DIC_WHY_WAR_NOT_JOINED");
    startButtonLabel->text = TextOf(isBattle ? "DIC_WAR_MENU_BUTTON_START" : "DIC_WAR_MENU_BUTTON_READY");
    // The first phase that fits gives the countdown, so at most one runs on the phase labels. If
    // none fits and no season start is set, they stay empty.
    if (isEntry)
        CountDownTo("DIC_WAR_MENU_ENTRY_END_TIME", war.EntryPreiodEndTime);
    else if (war.IsPrearationPreion())
        CountDownTo("DIC_WAR_MENU_ROUND_BATTLE_START_TIME", war.RoundBattleStartTime);
    else if (isBattle)
        CountDownTo("DIC_WAR_MENU_ROUND_BATTLE_END_TIME", war.RoundBattleEndTime);
    else if (war.SeasonStartTime.ConvertToServerTime())
        CountDownTo("DIC_WAR_MENU_SEASON_START_TIME", war.SeasonStartTime);
}
void UIWarMenuWindow::OnClickStart() {
    // Nothing is sent without a network.
    if (NetworkQualityComponent::CheckNetworkReachability())
        WarModel::Get().RequestWarRoundStart();
}

// ---- The defence teams

void UIWarMenuWindow::ShowDeck() {
    const auto& war = WarModel::Get();
    const auto& formation = war.DefenseTeam;
    defenseDeckRootObject->SetActive(war.IsEntried);
    // Emptied before the early return, so that no count from a former team is left.
    inPartyCharacterCountLabel->text = "";
    if (!war.IsEntried || !formation)
        return;
    const auto& teams = formation->FormationTeams;
    std::vector<SceneObject*> pages;
    // Cells are rebuilt only when the number of teams changes. With 3 cells and 3 teams they are
    // just filled again; going from 2 to 3 deletes both and makes 3. The index below relies on
    // DeleteObjects leaving the vector empty.
    const bool isNew = defenseTeamCells_.size() != teams.size();
    if (isNew)
        UIUtility::DeleteObjects(defenseTeamCells_);
    for (std::size_t i = 0; i < teams.size(); ++i) {
        if (isNew)
            defenseTeamCells_.emplace_back(*UIUtility::Instantiate(defenseTeamGrid, defenseTeamCell));
        defenseTeamCells_[i]->GetObject().SetActive(true);
        defenseTeamCells_[i]->Setup(&teams[i], TeamEditMode::Normal);
        pages.push_back(&defenseTeamCells_[i]->GetObject());
    }
    // The page controller is not initialised again for reused cells, since the pages are the same
    // objects.
    if (isNew) {
        defenseTeamGrid->Reposition();
        defenseTeamPageController->Initialize(pages);
    }
    inPartyCharacterCountLabel->text = FormatText(TextOf("DIC_WAR_MEMBER_LIST_REMAINING_PEOPLE_FORMAT_2"),
                                                  war.GetRegisteredDefenseTeamCharacterSerials(false).size(),
                                                  war.GetDefenseTeamCharacterMaxCount(false));
}
void UIWarMenuWindow::ShowEditing() {
    const auto& war = WarModel::Get();
    const bool canEdit = war.IsCanDefenseTeamEdit();
    UIUtility::EnableButton(defenseTeamEditButton, canEdit);
    // The mark appears only if something can be done about it: the teams may be edited and are not
    // yet filled.
    defenseDeckFilledObject->SetActive(canEdit && !WarModel::IsDefenseDeckFilled(war.DefenseTeam));
    canTeamEditLabel->text =
        TextOf(canEdit ? "DIC_WAR_MENU_DEFENSE_DECK_ENABLE_TO_EDIT" : "DIC_WAR_MENU_DEFENSE_DECK_UNABLE_TO_EDIT");
}
void UIWarMenuWindow::OnUpdateDefenseDeck() {
    Setup();
    // The request takes a mask with one bit for each inventory type, and here only the characters
    // are asked for.
    ItemInventoryModel::Get().RequestItemInventory(1u << enum_inventory_type::character);
}
void UIWarMenuWindow::OnClickDefenseTeamEditTab() {
    const auto comeBack = [this] {
        Open();
        Setup();
    };
    const auto send = [](WindowBase&) { WarModel::Get().RequestEditDefenseTeamDeck(); };  // wherever he goes
    // The page is read while this window is still open, so that the editor starts with the team
    // that was in view.
    const int page = defenseTeamPageController->SelectedIndex();
    WindowManager::ShowCharacterWindow({this, [=, this](CharacterWindow& window) {
                                            window.teams->ShowWarDefenseFormation(WarModel::Get().EditDefenseTeam,
                                                                                  page);
                                            // The assignment replaces whatever was there, so it
                                            // must precede the += below, or the way back would be
                                            // lost. Closing the editor thus sends the edited teams
                                            // and brings this menu back with a new Setup.
                                            window.ActionOnClose = {&WarModel::Get(), send};
                                            window.ActionOnClose += WayBack::To({this, comeBack});
                                        }});
    Close();
}

// ---- Other windows

void UIWarMenuWindow::OnClickHistoryButton() {
    // No window is created here, because the model opens the history itself.
    WarHistoryModel::Get().RequestSelected();
}
void UIWarMenuWindow::OnClickRewardButton() {
    WindowManager::CreateAndOpen(WindowIndex::WarRewardWindow);
}
void UIWarMenuWindow::OnClickPointShopButton() {
    constexpr std::uint32_t kWar = 48;  // a category of the shop
    UIShopWindow::OpenShopWindow(GameSettingsHelper::WarShopCode(), kWar);
}
void UIWarMenuWindow::OnClickHelpButton() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::War));
}
void UIWarMenuWindow::OnClickDebugNextSeasonStatus() {
    DebugManager::SendDebugCommand("war next");
    // Passes true, where the clocks ask with false.
    WarModel::Get().RequestWarData(true);
}
