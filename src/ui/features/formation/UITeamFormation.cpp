/*
 * Runs the screen on which teams are edited, both the player's own and those that a battle brings
 * along. SetUp takes a task, picks the teams and shows the parts that this kind of battle has;
 * windows opened from here change the selected team, which is then drawn again. The pages, the
 * page buttons and saving all work on formation_, and selectedTeamIndex_ says which of its teams
 * is meant. SaveFormation hands the teams to the place that belongs to the mode, and Leave ends
 * the visit with a save.
 */
#include "UITeamFormation.h"

#include <set>

#include "core/settings/Config.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "field/managers/AreaBossManager.h"
#include "field/managers/DailyBossManager.h"
#include "field/managers/TowerManager.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/formation/BattleFormationCardInfo.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/formation/TeamRegulation.h"
#include "ui/features/card/CardWindow.h"
#include "ui/features/character/UICollectiveStaminaRecoveryWindow.h"
#include "ui/features/colosseum/UIColosseumInputNameMenu.h"
#include "ui/features/formation/UIEnigmaTeamFormation.h"
#include "ui/features/formation/UITeamDeckSelectWindow.h"
#include "ui/features/formation/UITeamFormationCharacterList.h"
#include "ui/features/formation/UITeamFormationList.h"
#include "ui/features/formation/UITeamFormationPageButton.h"
#include "ui/features/formation/UITeamFormationSelectWindow.h"
#include "ui/features/formation/UITeamformationLeaderSelectWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Part = TeamFormationKind;

COMPONENT(UITeamFormation);

// With eight teams the front group holds indexes 0 to 5 and the other one 6 and 7.
static constexpr int kPageGroup = 6;  // page buttons that are seen at a time

static BattleFormationModel& OwnTeams() {
    return BattleFormationModel::GetBattleFormationModel();
}

// ---- What is edited

void UITeamFormation::Refresh() {
    // Drops the teams without saving them: as isEntered_ is false from here on, a later Leave
    // returns at once.
    formation_ = nullptr;
    isEntered_ = false;
}

// The player's own teams are changed on a copy, which is sent; other battles get theirs back.
Shared<BattleFormation> UITeamFormation::TeamsOf(const Task& task) const {
    // Null if the task brings no teams and the player's own have not arrived yet.
    const auto teams = task.formation ? task.formation : OwnTeams().BattleFormationInfo;
    if (!teams || (task.mode != EditMode::Normal && task.mode != EditMode::Regulation))
        return teams;
    const auto copy = std::make_shared<BattleFormation>(*teams);
    // Only the active team is made to fit the regulation; without one the copy goes out as it is.
    if (const auto team = task.mode == EditMode::Regulation ? copy->GetActiveFormation() : nullptr)
        TeamRegulation(RegulationTeamTableHelper::GetRegulationTeamData(task.regulationId)).Prepare(*team);
    return copy;
}

void UITeamFormation::SetUp(UITeamFormationCharacterList& list, const Task& task) {
    WindowManager::Close(WindowIndex::UserInformation);
    GiveFilterBack();
    isEntered_ = true;
    task_ = task;
    // A dungeon with a regulation is a mode of its own. This is settled before TeamsOf and the
    // lines below read task_.
    if (task.mode == EditMode::InstanceDungeon && task.regulationId)
        task_.mode = EditMode::RegulationInstanceDungeon;
    // Without teams to take, formation_ stays as it was. After a Refresh that is null, and in
    // Normal mode OnReceiveInfo fills it later.
    if (const auto teams = TeamsOf(task_))
        formation_ = teams;
    if (formation_ && !Kind().Has(Part::Leader))
        for (Team& team : formation_->FormationTeams)
            team.SetUseLeader(false);
    characterList_ = list;
    status_ = EditStatus::None;
    SelectedCharacter = nullptr;
    isChanged_ = false;
    selectedOpenTeam_.reset();
    // The index counts from 0 and the id from 1, so index 2 asks for id 3. This comes before the
    // active index is read below, so that the screen opens on the team that was asked for.
    if (formation_ && task.selectTeamIndex)
        formation_->UpdateActiveFormationId(static_cast<std::uint32_t>(*task.selectTeamIndex) + 1);
    selectedTeamIndex_ = formation_ && Kind().Has(Part::FromActive) ? formation_->ActiveFormationIndex() : 0;
    ShowKind();
    ShowTeams(true);
    if (Kind().panel == Part::Panel::Enigma)
        enigmaTeamFormation->Setup(formation_);
    else if (Kind().panel != Part::Panel::None)
        regulationTeamFormation->Setup(*this);
    // The answer ends up in OnReceiveInfo, which ignores it in modes other than Normal. It is
    // asked for last, when the state that decides this is in place.
    OwnTeams().RequestInfo();
}

// An index that has no team falls back to the first one, so callers have only null to test for: no
// teams have arrived, or there are none.
Ptr<UITeamFormation::Team> UITeamFormation::SelectedTeam() const {
    if (!formation_)
        return nullptr;
    const auto team = (*formation_)[selectedTeamIndex_];
    return team ? team : (*formation_)[0];
}
int UITeamFormation::TeamCount() const {
    // Limited by the pages on the screen: ten teams on eight pages count as eight. Loops up to
    // this number can therefore index both the teams and the pages.
    return formation_ ? static_cast<int>(std::min(formation_->FormationTeams.size(), teamFormationPageList.size())) : 0;
}
bool UITeamFormation::IsOpen(int index) const {
    // Locks apply to the player's own teams only; in other modes each index is open.
    return task_.mode != EditMode::Normal || OwnTeams().IsTeamFormationUnclocked(index);
}

// ---- What the server tells meanwhile

void UITeamFormation::OnShown() {
    Follow(OwnTeams().OnReceiveInfo, &UITeamFormation::OnReceiveInfo);
    Follow(OwnTeams().OnUpdateBattleFormationList, &UITeamFormation::OnUpdateBattleFormationList);
    Follow(Inventory::Get().OnUpdateCharacterInventoryInfo, &UITeamFormation::OnUpdateCharacterInventoryInfo);
    Follow(centerSnap->onCenter, &UITeamFormation::OnCenter);
    OwnTeams().UpdateBattleFormationUnLockedInfo();
}

// What the player is just doing counts more than what the server knew before.
void UITeamFormation::OnReceiveInfo(const Shared<BattleFormation>& formation) {
    // The answer replaces formation_ as a whole, so it is dropped while a change is unsaved or an
    // edit is under way. SaveFormation clears isChanged_ and thereby lets answers in again.
    if (task_.mode != EditMode::Normal || isChanged_ || status_ != EditStatus::None)
        return;
    // Only the first teams choose the page, by the active one. Later answers leave the player on
    // the page that he is looking at.
    const bool isFirst = !formation_;
    formation_ = std::make_shared<BattleFormation>(*formation);
    if (isFirst)
        selectedTeamIndex_ = formation_->ActiveFormationIndex();
    ShowTeams(false);
}

// A formation that has been upgraded has another code: teams that stood in the old one go on in the new one.
void UITeamFormation::OnUpdateBattleFormationList() {
    const auto& tables = DatabaseAsset::GetInstance();
    const auto& owned = OwnTeams().OwnBattleFormationList;
    bool isUpgraded = false;
    for (auto& team : formation_ ? formation_->FormationTeams : BattleFormation::Teams()) {
        if (!team.FormationCode || Contains(owned, team.FormationCode))
            continue;
        const std::uint32_t group = tables.GetBattleFormationData(team.FormationCode).formationGroup;
        const auto same = std::find_if(owned.begin(), owned.end(), [&](std::uint64_t code) {
            return tables.GetBattleFormationData(code).formationGroup == group;
        });
        if (same == owned.end())
            continue;
        team.UpdateFormationCode(*same);
        isUpgraded = true;
    }
    if (!isUpgraded)
        return;
    ShowTeams(false);
    if (task_.mode == EditMode::Normal)
        BattlePowerNotificationModel::Get().NotifyTeam(*formation_, selectedTeamIndex_);
}

void UITeamFormation::OnUpdateCharacterInventoryInfo(const Inventory::Characters&,
                                                     const Inventory::List<Character>& updated,
                                                     const Inventory::List<Character>& added) {
    // Inventory news is followed from OnShown on and may come before SetUp has given a list or
    // before there are teams.
    if (!characterList_ || !SelectedTeam())
        return;
    // Known characters can be updated in place, but new ones need the list built again.
    if (added.empty())
        characterList_->UpdateCharacterInfo(updated);
    else
        characterList_->SetUp(*this, false);
    ShowPage(selectedTeamIndex_);
    ShowFormation();
    ShowEditing();
}

// ---- What each kind of battle shows

void UITeamFormation::ShowKind() {
    const auto& kind = Kind();
    const auto show = [](const auto& part, bool isWanted) { UIUtility::SetActive(part, isWanted); };
    show(leaderChangeButton, kind.Has(Part::Leader));
    show(teamDeckSelectButton, kind.Has(Part::TeamDecks));
    show(enemyInformationButton, kind.Has(Part::Enemies));
    show(leaderSkillContainer, kind.Has(Part::LeaderSkill));
    show(teamNameContainer, kind.Has(Part::Name));
    show(teamNameEditButton, kind.Has(Part::Rename));
    show(autoteamFormationEditObject, kind.Has(Part::Reorganize));
    show(selectPageContainer, kind.Has(Part::Pages));
    show(regulationTeamFormation,
         kind.panel == Part::Panel::Regulation || kind.panel == Part::Panel::RegulationInstance);
    show(enigmaTeamFormation, kind.panel == Part::Panel::Enigma);
    // The lock covers two cases: this battle does not allow a choice of cards, or the player owns
    // none. OnClickLockedCards tells them apart again for its message.
    show(cardDeckSelectButtonLock, !kind.Has(Part::Cards) || Inventory::Get().CardInventoryDic.empty());
    // A limit of 0 means that there is none, so the count is hidden.
    show(towerCharaCountContainer, task_.characterLimit != 0);
    const auto towers = TowerManager::GetInstance();
    UIUtility::SetLabelText(charaCountLabel, towers ? towers->GetTowerCharacterCount() : 0);
    UIUtility::SetLabelText(charaTotalCountLabel,
                            FormatText(TextOf("DIC_TOWERMENU_CHARACTER_MAX_FORMAT"), task_.characterLimit));
    teamDeckSelectButtonLabel->text = TextOf(kind.deckText);
    scrollView->SetEnabled(kind.Has(Part::Pages));
}

// ---- Pages

void UITeamFormation::ShowTeams(bool fromStart) {
    for (int i = 0; i < static_cast<int>(teamFormationPageList.size()); ++i) {
        UIUtility::SetActive(teamFormationPageList.Get(static_cast<std::size_t>(i)), i < TeamCount());
        if (i < TeamCount())
            ShowPage(i);
    }
    // Laid out after the pages are shown or hidden and before ScrollTo, which has to centre on
    // their final places.
    pageGrid->Reposition();
    if (!SelectedTeam())
        return;
    // New teams may be fewer than before: with index 5 selected and three teams left, the first
    // one is selected instead.
    SelectTeam((*formation_)[selectedTeamIndex_] ? selectedTeamIndex_ : 0);
    ScrollTo(selectedTeamIndex_);
    characterList_->SetUp(*this, fromStart);
}

void UITeamFormation::ShowPage(int index) {
    auto& page = teamFormationPageList[static_cast<std::size_t>(index)];
    // The index must be below TeamCount, as neither the page nor the team is tested here. The
    // wounds are passed as a pointer into task_, or as null for battles that have none.
    page.SetUp(*(*formation_)[index], {.mode = task_.mode,
                                       .battleCode = task_.battleId,
                                       .parameterLimit = task_.parameterLimit,
                                       .hpData = Kind().Has(Part::Wounds) ? &task_.hpData : nullptr,
                                       .onClickSlot = {this, &UITeamFormation::OnClickedFormationSlot}});
    const auto lock = OwnTeams().GetTeamFormationUnLockedInfo(index);
    page.ShowLocked(!IsOpen(index), lock ? lock->unLockedDescription : "");
}

void UITeamFormation::ScrollTo(int index) {
    // This only moves the view. For another page, OnCenter selects the team when the scroll view
    // reports it as centred.
    if (auto* page = teamFormationPageList.Get(static_cast<std::size_t>(index)))
        centerSnap->CenterOn(&page->GetObject());
}
void UITeamFormation::OnCenter(SceneObject* page) {
    // The page that is already selected is passed over. Otherwise centring it again, as ShowTeams
    // does, would run SelectTeam once more and end an edit under way.
    for (int i = 0; i < TeamCount(); ++i)
        if (&teamFormationPageList[static_cast<std::size_t>(i)].GetObject() == page && i != selectedTeamIndex_)
            return SelectTeam(i);
}

void UITeamFormation::SelectTeam(int index) {
    selectedTeamIndex_ = index;
    // Remembers the last team that may be used, for Leave; looking at a locked page does not
    // change it.
    if (IsOpen(index))
        selectedOpenTeam_ = index;
    // The group follows the selection: index 5 belongs to the front one, 6 to the other.
    // ShowPageButtons below reads this, so it is set first.
    showsFrontGroup_ = index < kPageGroup;
    UIUtility::SetActive(unLockedTeamHideObjects, IsOpen(index));
    UIUtility::SetActive(battlePowerContainer, IsOpen(index));
    ShowPageButtons();
    ShowTeamName();
    ShowFormation();
    UpdateForbidden();
    EndEdit();
}

void UITeamFormation::OnClickChange() {
    // Only swaps the buttons that are seen; the selected team stays the same.
    showsFrontGroup_ = !showsFrontGroup_;
    ShowPageButtons();
}

std::string UITeamFormation::PageTextOf(int index) const {
    return task_.mode == EditMode::Normal ? std::to_string(index + 1)
                                          : FormatText(TextOf("DIC_FORMATION_DECK_SELECT_TAB_WAR_DEFENCE"), index + 1);
}

void UITeamFormation::ShowPageButtons() {
    // Exactly six teams still fit into one group, so the button that swaps groups appears from
    // seven on.
    const bool hasGroups = TeamCount() > kPageGroup;
    UIUtility::SetActive(pageGroupButton, hasGroups);
    for (std::size_t i = 0; i < turnButtons.size(); ++i)
        UIUtility::SetActive(turnButtons.Get(i), Kind().Has(Part::Pages) && TeamCount() > 1);
    for (int i = 0; i < static_cast<int>(pageButtonArray.size()); ++i) {
        auto& button = pageButtonArray[static_cast<std::size_t>(i)];
        // The index is tested first, since there can be more buttons than teams and formation_ may
        // be null, in which case TeamCount is 0.
        const auto team = i < TeamCount() ? (*formation_)[i] : nullptr;
        // With eight teams and the front group showing, buttons 0 to 5 are seen; after a swap it
        // is 6 and 7. Without groups each button that has a team is seen.
        UIUtility::SetActive(button, team && (!hasGroups || (i < kPageGroup) == showsFrontGroup_));
        if (!team)
            continue;
        button.onClick = {this, [this, i] { ScrollTo(i); }};
        button.SetButtonLabelText(PageTextOf(i));
        button.SetSelected(i == selectedTeamIndex_);
        button.SetButtonDisable(!IsOpen(i));
        button.ShowBadge(Kind().Has(Part::Reorganize) ? std::optional(team->IsFull()) : std::nullopt);
    }
}

void UITeamFormation::ShowTeamName() {
    // A task that brings a deck name shows that name without a number; otherwise the player's own
    // name for the team is used.
    const bool hasOwn = task_.deckName.empty();
    UIUtility::SetActive(teamIndexLabel, hasOwn);
    UIUtility::SetLabelText(teamIndexLabel, selectedTeamIndex_ + 1);
    teamNameLabel->text = hasOwn ? BattleFormationModel::GetTeamName(selectedTeamIndex_) : task_.deckName;
}

void UITeamFormation::ShowFormation() {
    const auto team = SelectedTeam();
    if (!team)
        return;
    const auto& data = DatabaseAsset::GetInstance().GetBattleFormationData(team->FormationCode);
    formationNameLabel->text = BattleFormationModel::GetBattleFormationDataName(data);
    UIUtility::SetLabelText(formationLevelLabel, BattleFormationModel::GetBattleFormationDataLevel(data));
    const std::uint32_t power = BattlePowerUtility::GetPartyBattlePower(team);
    partyBattlePowerLabel->text = AmountText(power);
    regulationTeamFormation->UpdateBpColor(power);
    ShowCards(*team);
}
void UITeamFormation::ShowCards(const Team& team) {
    // Own teams refer to a deck by its id, while Enigma teams carry the cards themselves, from
    // which a deck is put together. In other modes it stays null and the label is hidden.
    Shared<BattleFormationCardInfo> deck;
    if (task_.mode == EditMode::Normal)
        deck = OwnTeams().GetCardInfo(team.CardDeckID);
    else if (task_.mode == EditMode::Enigma)
        deck = std::make_shared<BattleFormationCardInfo>(team.FormationId, team.MainCardSerial,
                                                         team.GetSubCardSerialList());
    const bool isEmpty = !deck || deck->IsAllEmpty();
    UIUtility::SetActive(cardsLabel, !isEmpty);
    if (isEmpty)
        return;
    const auto gain = deck->GetHeroAddParameter();
    UIUtility::SetLabelText(cardsLabel, FormatText(TextOf("DIC_FORMATION_CARDS"), gain.Hp, gain.Attack));
}

void UITeamFormation::ShowChangedTeam() {
    // Until the next SaveFormation this keeps an answer from the server from overwriting the
    // change.
    isChanged_ = true;
    ShowPage(selectedTeamIndex_);
    ShowFormation();
    ShowPageButtons();
    if (task_.mode == EditMode::Normal)
        BattlePowerNotificationModel::Get().NotifyTeam(*formation_, selectedTeamIndex_);
}

// ---- Saving

// The active team is always one that the player may use.
void UITeamFormation::Leave() {
    // The flag is cleared as it is read, so a second Leave does not save again until SetUp has
    // been called anew.
    if (!std::exchange(isEntered_, false))
        return;
    GiveFilterBack();
    status_ = EditStatus::None;
    SelectedCharacter = nullptr;
    if (auto* panel = regulationTeamFormation.Get())
        panel->Leave();
    if (task_.mode != EditMode::Enigma)
        SaveFormation(selectedOpenTeam_.value_or(selectedTeamIndex_));
    else if (auto* panel = enigmaTeamFormation.Get())
        panel->SavaFormation();
}

void UITeamFormation::SaveFormation(int index) {
    if (!formation_)
        return;
    // Turns the index into an id that counts from 1. It comes before saving, because SaveForBattle
    // picks its team by asking for the active one.
    formation_->UpdateActiveFormationId(static_cast<std::uint32_t>(index) + 1);
    isChanged_ = false;
    if (task_.mode == EditMode::Normal || task_.mode == EditMode::EnemyView)
        OwnTeams().UpdateInfo(*formation_);
    else
        SaveForBattle();
}

// The war, the arena and raids look at the teams that they have given.
void UITeamFormation::SaveForBattle() {
    auto& dungeons = InstanceDungeonModel::Get();
    const auto team = formation_->GetActiveFormation();
    switch (task_.mode) {
        case EditMode::LegendaryBoss:
            if (const auto bosses = DailyBossManager::GetInstance(); bosses && team) {
                // Repaired first, so that the save and the request below both get the repaired
                // slots.
                team->CheckAndRepairInValidSlot();
                bosses->InvokeSaveBattleFormation(*formation_);
                bosses->RequestLegendaryBossUseFormation(
                    BattleFormationModel::ConvertBattleFormationTeamToStruct(team));
            }
            break;
        case EditMode::DailyBoss:
            if (const auto bosses = DailyBossManager::GetInstance())
                bosses->InvokeSaveBattleFormation(*formation_);
            break;
        case EditMode::AreaBoss:
            // Here only the active team is kept, not the whole formation, so without one there is
            // nothing to save.
            if (const auto bosses = AreaBossManager::GetInstance(); bosses && team)
                bosses->SaveFormationData(*team);
            break;
        case EditMode::Tower:
        case EditMode::ElementTower:
            if (const auto towers = TowerManager::GetInstance())
                towers->InvokeSaveBattleFormation(*formation_);
            break;
        case EditMode::Regulation:
            // The panel was given this object in SetUp and does the saving for its mode itself.
            if (auto* panel = regulationTeamFormation.Get())
                panel->SaveFormation();
            break;
        case EditMode::InstanceDungeon:
        case EditMode::RegulationInstanceDungeon:
            dungeons.InvokeSaveBattleFormation(*formation_);
            break;
        case EditMode::InstanceDungeonField:
            // Inside a running dungeon the active team is stored under the dungeon's id, and the
            // change is requested as well. Without a current dungeon neither is done.
            if (const auto dungeon = dungeons.CurrentInstanceDungeonData; dungeon && team) {
                dungeons.SaveFormationData(PlayerPrefsFormationData(dungeon->dungeonId, "", *team));
                dungeons.RequestInstanceDungeonFormationChange(*formation_);
            }
            break;
        // For modes not named above nothing is sent, and the change stays in formation_.
        default:
            break;
    }
}

// ---- Other windows

void UITeamFormation::OnClickNameEdit() {
    using Window = UIColosseumInputNameMenu;
    // The index is taken when the window is opened, so the name goes to that team even if another
    // one is selected by the time it closes.
    const auto rename = [this, index = selectedTeamIndex_](const std::string& name) {
        Config::GetGameConfig().FieldTeamNames[static_cast<std::size_t>(index)].SetValue(name);
        ShowTeamName();
    };
    WindowManager::CreateAndOpen<Window>({this, [this, rename](Window& window) {
                                              window.SetTeamName(teamNameLabel->text);
                                              window.SetCloseAction({this, rename});
                                          }});
}

void UITeamFormation::OnChangeLeaderButton() {
    using Window = UITeamformationLeaderSelectWindow;
    const auto closed = [this](WindowBase& window) { LeaderSelectWindowClosed(dynamic_cast<Window&>(window)); };
    WindowManager::CreateAndOpen<Window>({this, [this, closed](Window& window) {
                                              window.SetUp(*SelectedTeam());
                                              window.ActionOnClose = {this, closed};
                                          }});
}
void UITeamFormation::LeaderSelectWindowClosed(const UITeamformationLeaderSelectWindow& window) {
    const auto team = SelectedTeam();
    // Nothing is drawn or saved if the choice was cancelled, names the present leader or is
    // refused by the team.
    if (window.IsCanceled || !team || window.SelectedLeaderSerial == team->LeaderSerial ||
        !team->UpdateLeaderSerial(window.SelectedLeaderSerial, true))
        return;
    ShowChangedTeam();
    EndEdit();
    // Saving comes after ShowChangedTeam, which sets isChanged_; the other way round the flag
    // would stay set and keep out later answers.
    SaveFormation(selectedTeamIndex_);
}

// An upgrade there fetches all teams anew: they are saved first.
void UITeamFormation::OnChangeFormationButton() {
    using Window = UITeamFormationSelectWindow;
    SaveFormation(selectedTeamIndex_);
    const auto& data = DatabaseAsset::GetInstance().GetBattleFormationData(SelectedTeam()->FormationCode);
    WindowManager::PerformedToCreateAndWindow<Window>(
        {this, [this, group = data.formationGroup](Window& window) {
             window.coordinatedFormationGroup = group;
             window.ChangeFormation = {this, &UITeamFormation::OnChangedFormation};
             window.Open();
         }});
}
void UITeamFormation::OnChangedFormation(std::uint64_t code) {
    const auto team = SelectedTeam();
    // A code of 0 stands for no formation and changes nothing.
    if (!team || !code)
        return;
    team->UpdateFormationCode(code);
    ShowChangedTeam();
    SaveFormation(selectedTeamIndex_);
}

void UITeamFormation::OnClickSelectTeamDeckButton() {
    using Window = UITeamDeckSelectWindow;
    // The window asks the server for the teams as soon as it is set up, so unsaved changes would
    // be missing from its rows.
    SaveFormation(selectedTeamIndex_);
    WindowManager::CreateAndOpen<Window>(
        {this, [this](Window& window) {
             window.SetUp(TextOf(Kind().deckText), {this, &UITeamFormation::OnSelectDeck});
         }});
}
void UITeamFormation::OnSelectDeck(const Team& deck) {
    // Where the decks are only shown, the choice just scrolls to that page; the index fits because
    // the rows are numbered in the order of the teams. In the other case the deck's members are
    // copied into the selected team.
    if (Kind().deck == Part::Deck::Show)
        return ScrollTo(static_cast<int>(deck.DeckIndex));
    const auto team = SelectedTeam();
    if (Kind().deck == Part::Deck::Nothing || !team)
        return;
    team->Update(BattleFormationModel::ConvertBattleFormationTeamToStruct(&deck), false, Kind().Has(Part::Leader));
    const bool isEachBeastOnce =
        Kind().rules == Part::Rules::Tower && TeamCandidates::AdmitsEachBeastOnce(task_.battleId);
    std::set<std::uint64_t> beasts;
    // Empty slots have no member and are kept. Of two beasts with the same base code, the first
    // one looked at stays, since insert succeeds for it, and the second is removed. One that can't
    // fight is removed before its code is noted, so it does not keep out another.
    team->RemoveIf([&](const BattleFormationSlot& slot) {  // the rules of this battle are others
        const auto member = slot.InventoryInfo();
        return member && (!CanFight(*member) || (isEachBeastOnce && member->IsMonster &&
                                                 !beasts.insert(OrEmpty(member->Data).baseCharacterCode).second));
    });
    // Not saved here; the copied team goes out with the next save, at the latest in Leave.
    ShowChangedTeam();
    EndEdit();
}

// Of the player's decks, the one whose cards the team has.
static std::uint32_t DeckWithCardsOf(const BattleFormationTeam& team) {
    // Main card and sub cards must both match, and the first such deck is taken. If there is none,
    // the team's own FormationId is returned instead.
    for (const auto& [id, deck] : OwnTeams().CardDict)
        if (deck->MainCardSerial == team.MainCardSerial && *deck->SubCardSerials == team.GetSubCardSerialList())
            return id;
    return team.FormationId;
}

void UITeamFormation::OnClickLockedCards() {
    // Where cards are allowed, the lock can only mean that the player has none yet; otherwise the
    // battle fixes them.
    CommonDialogManager::Open_Ok(
        TextOf(Kind().Has(Part::Cards) ? "DIC_CHARACTER_MENU_LOCKED_CARDS" : "DIC_TEAM_FORMATION_FIXED_CARDS"));
}
void UITeamFormation::OnClickSelectCardDeckButton() {
    WindowManager::CreateAndOpen<CardWindow>(
        {this, [this](CardWindow& window) {
             const auto team = SelectedTeam();
             const CardWindow::OnCloseWindow chosen(this, &UITeamFormation::OnCardsChosen);
             // The same split as in ShowCards: own teams know the id of their deck, while for
             // Enigma it has to be found by its cards. Other battles hand over the team itself.
             if (task_.mode == EditMode::Normal)
                 window.SetupFormationFromCharacterWindow(team->CardDeckID, chosen);
             else if (task_.mode == EditMode::Enigma)
                 window.SetupFormationFromCharacterWindow(DeckWithCardsOf(*team), chosen);
             else
                 window.SetupFormationTabForContents(*team, chosen);
         }});
}
void UITeamFormation::OnCardsChosen(std::uint32_t, std::uint32_t mainSerial,
                                    const std::vector<std::uint32_t>& subSerials) {
    const auto team = SelectedTeam();
    if (!team)
        return;
    team->UpdateCardDeck(team->FormationId, mainSerial, Team::SubCards::Make(subSerials));
    ShowFormation();
    // Normal and Enigma teams are not saved at this point; Leave takes care of them.
    if (task_.mode != EditMode::Normal && task_.mode != EditMode::Enigma)
        SaveFormation(selectedTeamIndex_);
}

void UITeamFormation::OnClickCollectiveStaminaRecoveryButton() {
    using Window = UICollectiveStaminaRecoveryWindow;
    // The team is copied into the callback, so the window gets the members as they were at the
    // click.
    WindowManager::CreateAndOpen<Window>([team = *SelectedTeam()](Window& window) { window.Setup(team); });
}
