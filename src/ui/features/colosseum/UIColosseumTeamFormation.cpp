/*
 * Edits the player's colosseum decks by pairs of taps and hands the result to ColosseumMenuModel
 * or, for SelectDuel, to SelectDuelTeamInfo. Setup chooses the mode and fills formation_, from the
 * model through OnReceiveInfo or from the stored duel deck; ShowTeams then opens a deck. The first
 * tap goes through Begin, which keeps it in status_, SelectedCharacter and chosenPlace_; the
 * second changes the deck and ends in Finish, or drops the edit in EndEdit. Changes stay in
 * formation_ until SaveFormation runs, on a change of tab, on Leave or before a match.
 */
#include "UIColosseumTeamFormation.h"

#include <algorithm>

#include "battle/colosseum/ColosseumManager.h"
#include "core/GameTime.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ColosseumNpcData.h"
#include "masterdata/ColosseumNpcTeamData.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/UITextAnalysis.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "models/colosseum/SelectDuelTeam.h"
#include "models/formation/BattlePowerUtility.h"
#include "protocol/enum_colosseum_type.h"
#include "sound/SoundManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/colosseum/UIColosseumInputNameMenu.h"
#include "ui/features/colosseum/UIColosseumNpcEnemyInfoWindow.h"
#include "ui/features/colosseum/UIColosseumTeamFormationCharacterList.h"
#include "ui/features/colosseum/UIColosseumTeamFormationList.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/formation/UITeamFormationTab.h"
#include "ui/features/guild/UIGuildDuelDeck.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Rules = ColosseumRegulationUtility;
using Norwend::Network::mission_protocol::enum_colosseum_type;

COMPONENT(UIColosseumTeamFormation);

// An index from 0, while the model and ActiveTeamId count decks from 1; hence the + 1 wherever it
// is passed on as an id.
static constexpr int kNpcTeam = ColosseumFormation::kTeamForOneFight - 1;

// ---- What is edited

void UIColosseumTeamFormation::Setup(UIColosseumTeamFormationCharacterList& list, std::uint64_t regulationId,
                                     MenuType menuType, Mode mode, const Characters& selectable) {
    characterList_ = list;
    regulationId_ = regulationId;
    menuType_ = menuType;
    mode_ = mode;
    selectable_ = selectable;
    // The edit and isChanged_ must be reset before the decks are taken below, because
    // OnReceiveInfo turns them away during an edit or with unsaved changes.
    status_ = EditStatus::None;
    SelectedCharacter = nullptr;
    isEntered_ = true;
    isChanged_ = false;
    // SelectDuel shows neither of the two containers.
    UIUtility::SetActive(normalContainer, mode == Mode::Nomal);
    UIUtility::SetActive(regulationContainer, mode == Mode::NpcColosseum);
    UIUtility::SetActive(teamNumberLabel, mode == Mode::Nomal);  // elsewhere there is one deck
    for (std::size_t i = 0; i < formationTabs.size(); ++i)
        formationTabs[i].OnClickTabEvent = {this, &UIColosseumTeamFormation::OnClickTab};
    auto& model = ColosseumMenuModel::Get();
    // The deck of such a duel is loaded by season and regulation and never asked of the server, so
    // this branch returns before RequestTeamInfo.
    if (mode == Mode::SelectDuel) {
        const auto season = ColosseumMenuModel::SeasonOf(static_cast<std::uint32_t>(menuType));
        formation_ =
            Shared<Formation>::Make(SelectDuelTeamInfo::Load(OrEmpty(season).seasonId, OrEmpty(season).regulationId)
                                        .CreateFormation(OrEmpty(season).regulationId));
        ShowTeams();
        return list.SetUp(*this);
    }
    // Without the old decks OnReceiveInfo sees a first visit and lets the list begin at its start.
    // Decks that the model already has are shown at once; the answer to the request replaces them
    // later, unless the player has begun to edit by then.
    formation_ = nullptr;
    if (model.ColosseumFormationInfo)
        OnReceiveInfo(*model.ColosseumFormationInfo);
    model.RequestTeamInfo();
}

void UIColosseumTeamFormation::OnShown() {
    Follow(ColosseumMenuModel::Get().OnCompleteRcvTeamInfo, &UIColosseumTeamFormation::OnReceiveInfo);
}
// May be called twice, for the tab and again on removal: the exchange lets only the first call
// after Setup through. The message about an empty deck doesn't hold up the saving.
void UIColosseumTeamFormation::Leave() {
    if (!std::exchange(isEntered_, false) || !formation_)
        return;
    status_ = EditStatus::None;
    SelectedCharacter = nullptr;
    const auto& teams = formation_->FormationTeams;
    if (mode_ != Mode::SelectDuel &&
        std::any_of(teams.begin(), teams.end(), [](const Team& team) { return team.IsAllEmpty(); }))
        CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUMMENU_ALL_EMPTY_ERROR"));
    SaveFormation();
}

// What the player is just doing counts more than what the server knew before.
void UIColosseumTeamFormation::OnReceiveInfo(const Formation& formation) {
    // New decks in the middle of an edit would pull the chosen place from under the player, and
    // after a change they would undo it. SaveFormation clears isChanged_ and so opens the way
    // again.
    if (mode_ == Mode::SelectDuel || isChanged_ || status_ != EditStatus::None)
        return;
    // Has to be read before formation_ is filled in the next line.
    const bool isFirst = !formation_;  // later on the list of characters stays where the player has left it
    formation_ = Shared<Formation>::Make(formation);
    if (formation_->FormationTeams.empty())
        return;
    // The deck for one fight starts as a copy of the first one if there is none yet. It is made
    // active only so that ShowTeams opens it; activeBefore_ keeps the real choice, which
    // SaveFormation puts back.
    if (mode_ == Mode::NpcColosseum) {
        if (!(*formation_)[kNpcTeam])
            formation_->CopyAndAddTeam(kNpcTeam + 1, formation_->FormationTeams.front());
        activeBefore_ = formation_->ActiveTeamId;
        formation_->UpdateActiveTeamId(kNpcTeam + 1);
    }
    ShowTeams();
    characterList_->SetUp(*this, isFirst);
}

// Looked up anew at each call, since OnReceiveInfo puts another Formation in place of the old one.
Ptr<UIColosseumTeamFormation::Team> UIColosseumTeamFormation::SelectedTeam() const {
    return formation_ ? (*formation_)[selectedTeamIndex_] : nullptr;
}
std::uint64_t UIColosseumTeamFormation::RegulationId() const {
    return mode_ == Mode::SelectDuel ? 0 : regulationId_;
}
// Decides between total and average in ShowCost, the order in OnClickAutoSetTeam and the look of
// the list's cells. DuelEvent2 is limited whatever the season says; otherwise a limit other than 0
// in the present season decides.
bool UIColosseumTeamFormation::ShouldShowDeckCost() const {
    if (menuType_ == MenuType::Guild)  // whoever challenges decides it
        return UIGuildDuelDeck::IsLimitation();
    const auto season = NewDuelSeasonTableHelper::GetNowSeason(Norwend::GameTime::DateTimeNowUtc(),
                                                               static_cast<std::uint32_t>(menuType_));
    return menuType_ == MenuType::DuelEvent2 || OrEmpty(season).limitedDeckCost;
}

// The serial alone would make all lent characters one and the same, and the item code alone would
// mix up two copies that the player owns. Serials 5 and 9 with the same code are two characters.
bool UIColosseumTeamFormation::IsSame(const Character& one, const Character& other) {
    return one.Serial == other.Serial && one.ItemCode == other.ItemCode;
}
// Slots count from 1 and places from 0: whoever stands in Slot 3 is at place 2, which can be
// compared with chosenPlace_.
int UIColosseumTeamFormation::PlaceOf(const Character& character) const {
    if (const auto team = SelectedTeam())
        for (const auto& slot : team->FormationSlots)
            if (slot.InventoryInfo && IsSame(*slot.InventoryInfo, character))
                return static_cast<int>(slot.Slot) - 1;
    return -1;
}
// Asked before somebody is taken out by way of his place, so that this way never empties the deck;
// the list's StatusOf asks the same to show what a tap will do.
bool UIColosseumTeamFormation::HasSeveral() const {
    const auto team = SelectedTeam();
    return team && team->GetCountCharacterExist() > 1;
}

void UIColosseumTeamFormation::SaveFormation() {
    isChanged_ = false;
    if (mode_ == Mode::SelectDuel) {
        const auto season = ColosseumMenuModel::SeasonOf(static_cast<std::uint32_t>(menuType_));
        SelectDuelTeamInfo info{OrEmpty(season).seasonId, {}};
        info.Update(formation_->FormationTeams.front());
        return info.Save();
    }
    // The opened tab becomes the active deck, index 2 as id 3. After the deck for one fight, the
    // one that was active before is put back instead.
    const bool isForOneFight = mode_ == Mode::NpcColosseum;
    formation_->UpdateActiveTeamId(isForOneFight ? activeBefore_ : static_cast<std::uint32_t>(selectedTeamIndex_) + 1);
    ColosseumMenuModel::Get().UpdateTeamInfo(*formation_);
}

// ---- What is shown

void UIColosseumTeamFormation::ShowTeams() {
    // Tabs without a deck are hidden: with three decks, tabs 0 to 2 are seen.
    for (std::size_t i = 0; i < formationTabs.size(); ++i)
        UIUtility::SetActive(formationTabs.Get(i), i < formation_->FormationTeams.size());
    SelectTeam(formation_->GetActiveTeam() ? static_cast<int>(formation_->ActiveTeamId) - 1 : 0);
}

void UIColosseumTeamFormation::OnClickTab(int index) {
    if (!formation_ || !(*formation_)[index])
        return;
    // SelectTeam comes first because SaveFormation takes the active deck from selectedTeamIndex_.
    // Saving here also stores what was changed in the deck just left.
    SelectTeam(index);
    SaveFormation();
}
void UIColosseumTeamFormation::SelectTeam(int index) {
    selectedTeamIndex_ = index;
    for (std::size_t i = 0; i < formationTabs.size(); ++i)
        formationTabs[i].SetUp(static_cast<int>(i) == index);
    UIUtility::SetActive(fixedDecklabelObject, mode_ == Mode::Nomal && index == 0);
    // The places are filled with the new deck before EndEdit draws their marks. EndEdit also drops
    // a place chosen in the former deck, which would mean somebody else here.
    UpdateUIDisplay();
    EndEdit();
}

void UIColosseumTeamFormation::UpdateUIDisplay() {
    const auto team = SelectedTeam();
    if (!team)
        return;
    teamFormationList->SetUp(*team, {.regulationId = RegulationId(),
                                     .shouldUseDeckCost = ShouldShowDeckCost(),
                                     .hasDoublesCost = HasDoublesCost(),
                                     .onClickSlot = {this, &UIColosseumTeamFormation::OnClickedFormationSlot}});
    teamNameLabel->text = team->TeamName;
    UIUtility::SetLabelText(teamNumberLabel, selectedTeamIndex_ + 1);
    UIUtility::SetLabelText(bpLabel, AmountText(BattlePowerUtility::GetTotalBattlePowerForColosseumNpc(*team)));
    ShowCost();
}
// Called only from UpdateUIDisplay, which has made sure that there is a team. With a limit the
// label shows the sum beside the limit, without one the average.
void UIColosseumTeamFormation::ShowCost() {
    const bool isLimited = ShouldShowDeckCost();
    const auto season = ColosseumMenuModel::SeasonOf(static_cast<std::uint32_t>(menuType_));
    costLabel->text = TextOf(isLimited ? "DIC_COLOSSEUM_DECK_COST" : "DIC_COLOSSEUM_AVERAGE_COST");
    costValueLabel->text =
        isLimited ? FormatText(TextOf("DIC_COLOSSEUM_DECK_COST_VALUE_FORMAT"),
                               Rules::CalculateTeamDeckCost(*SelectedTeam()), OrEmpty(season).limitedDeckCost)
                  : std::to_string(Rules::CalculateAverageCost(*SelectedTeam()));
}

// ---- Taps

void UIColosseumTeamFormation::OnClickedFormationSlot(int index) {
    const auto team = SelectedTeam();
    const auto slot = team ? (*team)[index] : nullptr;
    if (!slot)
        return;
    SoundManager::OneShotSE(Sound::SEID::Selected);
    switch (status_) {
        case EditStatus::None:
            // The place may be empty. SelectedCharacter is null then, and only a character from
            // the list can finish the edit.
            chosenPlace_ = index;
            SelectedCharacter = slot->InventoryInfo;
            return Begin(EditStatus::FormationTable);
        case EditStatus::FormationTable:
            if (index == chosenPlace_)
                return EndEdit();
            if (!SelectedCharacter)
                return;  // nobody can be moved from an empty place
            team->Change(chosenPlace_, index, true);
            return Finish();
        case EditStatus::CharacterTable:
            // CharacterTable is begun only with a character, so Put can rely on one here.
            return Put(SelectedCharacter, index);
        case EditStatus::LeftRemove:
            // A tap on an empty place changes nothing and leaves the edit open for another try.
            if (slot->InventoryInfo) {
                team->Delete(index, false);
                Finish();
            }
    }
}

void UIColosseumTeamFormation::OnClickedCharacterCell(const Shared<Character>& character) {
    if (!SelectedTeam())
        return;
    SoundManager::OneShotSE(Sound::SEID::Selected);
    // Two characters are compared by IsSame. If either is null, the plain comparison is true only
    // when both are, so a second tap on the remove cell counts as the chosen one and ends
    // LeftRemove.
    const bool isChosen =
        character && SelectedCharacter ? IsSame(*character, *SelectedCharacter) : character == SelectedCharacter;
    switch (status_) {
        case EditStatus::None:
            SelectedCharacter = character;
            return Begin(character ? EditStatus::CharacterTable : EditStatus::LeftRemove);
        case EditStatus::FormationTable:
            // Somebody else from the list takes the chosen place. The remove cell, or the cell of
            // the one who stands there already, goes on to take him out, unless he is the last.
            if (character && !isChosen)
                return Put(character, chosenPlace_);
            if (SelectedCharacter && HasSeveral())
                SelectedTeam()->Delete(chosenPlace_, false);
            return Finish();
        case EditStatus::CharacterTable:
        case EditStatus::LeftRemove:
            // Other cells do nothing until the edit is over; the list shows them as disabled.
            if (isChosen)
                EndEdit();
    }
}

// Whoever is in the deck already is moved with Change, not entered again, so he can't stand there
// twice: from place 0 to a tapped place 2 it is Change(0, 2, true). On his own place nothing
// happens and the edit stays open.
void UIColosseumTeamFormation::Put(const Shared<Character>& character, int index) {
    const auto team = SelectedTeam();
    if (const int from = PlaceOf(*character); from == index)
        return;
    else if (from >= 0)
        team->Change(from, index, true);
    else
        team->UpdateCharacter(index, character);
    // OnClickedFormationSlot passes SelectedCharacter itself by reference, and EndEdit sets that
    // to null, so character must not be used after this.
    Finish();
}

// The places are set up again before EndEdit draws the marks and refreshes the list, so that both
// show the deck as changed.
void UIColosseumTeamFormation::Finish() {
    isChanged_ = true;
    UpdateUIDisplay();
    EndEdit();
}
// SelectedCharacter and chosenPlace_ must be set before this call: ShowEditing reads them at once
// and, for CharacterTable, dereferences the character.
void UIColosseumTeamFormation::Begin(EditStatus status) {
    status_ = status;
    ShowEditing();
}
void UIColosseumTeamFormation::EndEdit() {
    status_ = EditStatus::None;
    SelectedCharacter = nullptr;
    ShowEditing();
}

void UIColosseumTeamFormation::ShowEditing() {
    using Status = TeamPlaceMark::Status;
    // Each mark foretells what OnClickedFormationSlot will do with that place. With chosenPlace_
    // 1, Slot 2 shows Cancel; the others show Replace or Move, or Disabled if the chosen place is
    // empty.
    teamFormationList->ShowStatus([this](const ColosseumFormationSlot& slot) {
        const bool isThere = static_cast<bool>(slot.InventoryInfo);
        switch (status_) {
            case EditStatus::None:
                return Status::Normal;
            case EditStatus::FormationTable:
                return static_cast<int>(slot.Slot) - 1 == chosenPlace_ ? Status::Cancel
                       : !SelectedCharacter                            ? Status::Disabled
                       : isThere                                       ? Status::Replace
                                                                       : Status::Move;
            case EditStatus::CharacterTable:
                if (isThere && IsSame(*slot.InventoryInfo, *SelectedCharacter))
                    return Status::Disabled;
                return isThere ? Status::Replace : Status::Join;
            case EditStatus::LeftRemove:
                return isThere ? Status::Remove : Status::Normal;
        }
        return Status::Normal;
    });
    // Both buttons rewrite the whole deck, so they wait until no half of an edit is pending.
    WhyGrey::EnableButton(autoSetTeamButton, status_ == EditStatus::None, "DIC_WHY_FINISH_CHANGE");
    WhyGrey::EnableButton(clearTeamButton, status_ == EditStatus::None, "DIC_WHY_FINISH_CHANGE");
    if (characterList_)
        characterList_->Refresh();
}

// ---- The whole deck

// The strongest; where the cost is limited, first the dearest of those whom every place could have.
void UIColosseumTeamFormation::OnClickAutoSetTeam() {
    const auto team = SelectedTeam();
    if (!team || team->FormationSlots.empty())
        return;
    // The list starts with null for its remove cell; it is skipped because rankOf dereferences
    // every candidate. The others have already passed the regulation in the list's SetUp.
    Characters candidates(characterList_->Listed().begin() + 1, characterList_->Listed().end());
    const auto season = ColosseumMenuModel::SeasonOf(static_cast<std::uint32_t>(menuType_));
    const bool isLimited = ShouldShowDeckCost();
    // A guild or DuelEvent2 can be limited without a season being found. There is no limit to
    // share out then, and the deck stays as it is.
    if (isLimited && !season)
        return;
    // What each place may cost, rounded down. The test for empty FormationSlots above keeps this
    // from dividing by 0.
    const std::uint64_t share = OrEmpty(season).limitedDeckCost / team->FormationSlots.size();
    const auto rankOf = [=](const Shared<Character>& character) {
        const std::uint64_t cost = isLimited ? OrEmpty(character->Data).deckCost : 0;
        // Smaller tuples come first. With a limit of 20 and 5 places the share is 4: costs 4, 3
        // and 1 give distances 0, 1 and 3, while 5 and 7 follow behind, the cheaper first. Five
        // within the share can't exceed 20. Without a limit the cost is 0 for everybody and battle
        // power decides; ~ turns its order round, so the strongest leads. The item code settles
        // ties.
        return std::tuple(cost > share, cost > share ? cost : share - cost,
                          ~BattlePowerUtility::GetCharacterBattlePower(character.get()), character->ItemCode);
    };
    std::stable_sort(candidates.begin(), candidates.end(),
                     [=](const auto& one, const auto& other) { return rankOf(one) < rankOf(other); });
    team->DeleteAll(false);
    // With fewer candidates than places, the remaining places stay empty.
    for (std::size_t i = 0; i < std::min(candidates.size(), team->FormationSlots.size()); ++i)
        team->FormationSlots[i].UpdateInventory(candidates[i]);
    Finish();
}
void UIColosseumTeamFormation::OnClickClearTeam() {
    if (const auto team = SelectedTeam()) {
        team->DeleteAll(false);
        Finish();
    }
}

void UIColosseumTeamFormation::OnClickNameInputButton() {
    using Window = UIColosseumInputNameMenu;
    const auto team = SelectedTeam();
    if (!team)
        return;
    // The index is kept from when the window opened, as another tab may be open when the name
    // arrives. The deck is looked up only then, because formation_ may have been replaced
    // meanwhile.
    const auto rename = [this, index = selectedTeamIndex_](const std::string& name) {
        // An empty name, or one of blanks and tabs only, is dropped and the old one stays.
        if (name.find_first_not_of(" \t") == name.npos)
            return;
        if (const auto renamed = (*formation_)[index])
            renamed->TeamName = name;
        if (index == selectedTeamIndex_)
            teamNameLabel->text = name;
        // The name is sent by itself, without waiting for SaveFormation or setting isChanged_.
        ColosseumMenuModel::Get().SendTeamName(static_cast<std::uint32_t>(index) + 1, name);
    };
    WindowManager::CreateAndOpen<Window>({this, [this, rename, name = team->TeamName](Window& window) {
                                              window.SetTeamName(name);
                                              window.SetCloseAction({this, rename});
                                          }});
}

// ---- Against an opponent whom nobody plays

void UIColosseumTeamFormation::SetupColosseumNpcId(std::uint32_t id) {
    // The id leads to the opponent and his teamId to the team, whose regulation OnClickSally
    // checks. A missing record stays null, so the later taps test npc_ or go through OrEmpty.
    npcId_ = id;
    npc_ = ColosseumNpcTableHelper::Get(id);
    npcTeam_ = ColosseumNpcTeamTableHelper::Get(OrEmpty(npc_).teamId);
    UIUtility::SetLabelText(
        colosseumNpcTeamnameLabel,
        FormatText(TextOf("DIC_COLOSSEUM_DECK_NAME_FORMAT"), UITextAnalysis::Analysis(OrEmpty(npcTeam_).name.Str())));
    UIUtility::SetLabelText(regulationLabel, OrEmpty(npc_).regulationText.Str());
    WhyGrey::EnableButton(enemyInfoButton, OrEmpty(npc_).isVisibleDeck, "DIC_WHY_SECRET_DECK");
}

void UIColosseumTeamFormation::OnClickSally() {
    const auto team = SelectedTeam();
    // Checked against the regulation of the opponent's team, not against regulationId_.
    if (!team || team->IsAllEmpty() || !Rules::IsSafeRegulation(OrEmpty(npcTeam_).regulationId, *team))
        return CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUM_EVENT_NOT_MEET_REGULATION"));
    const auto manager = ColosseumManager::GetInstance();
    if (!manager || !npc_)
        return;
    // The order matters: SaveFormation makes the deck for other fights active again, and only
    // after it may the one for this fight be activated.
    SaveFormation();
    ColosseumMenuModel::Get().ActivateForOneFight(kNpcTeam + 1);
    isEntered_ = false;  // it is saved
    // What the fight needs is copied before the window closes. The callback holds just this copy
    // and is bound to the manager, so it doesn't depend on this editor while the drama plays.
    const ColosseumManager::Match match{.type = enum_colosseum_type::npcbattle,
                                        .accountId = npc_->teamId,
                                        .isLimitParam = Rules::IsLimitParam(OrEmpty(npcTeam_).regulationId),
                                        .npcId = npcId_};
    const std::int32_t drama = npc_->battleStartDramaCode, scene = npc_->battleStartDramaIndex;
    WindowManager::Close(WindowIndex::CharacterWindow);  // and this with it
    UIDrama::Play(drama, scene,
                  {.reset = false, .result = {manager.Get(), [match](UIDrama& played, std::int32_t, std::int32_t) {
                                                  played.Close();
                                                  // Fetched again, since the manager may have gone
                                                  // during the drama.
                                                  if (const auto manager = ColosseumManager::GetInstance())
                                                      manager->OnRequestConnectionColosseum(match);
                                              }}});
}
void UIColosseumTeamFormation::OnClickEscapeButton() {
    // Unlike OnClickSally this leaves isEntered_ set, so Leave still saves the deck when the
    // window goes.
    const auto& npc = OrEmpty(npc_);
    WindowManager::Close(WindowIndex::CharacterWindow);
    UIDrama::Play(npc.battleCancelDramaCode, npc.battleCancelDramaIndex);
}
void UIColosseumTeamFormation::OnClickEnemyInfo() {
    using Window = UIColosseumNpcEnemyInfoWindow;
    if (npc_)
        WindowManager::CreateAndOpen<Window>([npc = npc_](Window& window) { window.SetUp(*npc); });
}
