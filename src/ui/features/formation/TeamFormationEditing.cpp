/*
 * Carries out the changes to a team, from the tap to the redrawn page. The two click methods read
 * status_ to tell a first tap from a second: a first one stores the choice and calls Begin, a
 * second one ends in Place, TakeOut or a swap. Successful changes pass through Finish, which
 * redraws the team, ends the edit and gives the list its old filter back. The questions of the
 * first section decide both what a tap may do and how ShowEditing marks the places, so a rule
 * changed there changes both.
 */
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/ArenaDefenseDeckSetData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LeaderSkillData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarTableData.h"
#include "masterdata/lookups/Arena.h"
#include "masterdata/lookups/Skills.h"
#include "models/arena/ArenaModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/war/WarModel.h"
#include "sound/SoundManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/formation/UITeamFormation.h"
#include "ui/features/formation/UITeamFormationCharacterList.h"
#include "ui/features/formation/UITeamFormationList.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"

// How a team is changed: a tap on a place and one on a character, in any order. A first tap on what can't be changed
// does nothing; a second one that is refused leaves the first as it is, except that whoever finds the team full can
// then replace somebody.

using namespace Norwend::Models;
using Norwend::Zoz::OrEmpty;
using Norwend::Zoz::TextOf;
using Part = TeamFormationKind;

// ---- Who may come

void UITeamFormation::UpdateForbidden() {
    // The set is replaced as a whole. The two defence rules compare the registered defenders with
    // the selected team, so they need one, and the set must be built again when another team is
    // selected.
    const auto team = SelectedTeam();
    switch (Kind().rules) {
        case Part::Rules::None:
            forbidden_.clear();
            break;
        case Part::Rules::Tower:
            forbidden_ = TeamCandidates::ForbiddenInTower(task_.battleId);
            break;
        case Part::Rules::Regulation:
            forbidden_ = TeamCandidates::ForbiddenByRegulation(task_.battleId);
            break;
        case Part::Rules::WarDefense:
            forbidden_ = TeamCandidates::DefendersElsewhere(
                WarModel::Get().GetRegisteredDefenseTeamCharacterSerials(true), *team);
            break;
        case Part::Rules::ArenaDefense:
            forbidden_ = TeamCandidates::DefendersElsewhere(
                ArenaModel::Get().GetRegisteredDefenseTeamCharacterSerials(true), *team);
            break;
    }
}

// Null when the task knows no wounds of this character, which CanFight takes as fit to fight.
// Otherwise the result points into task_.hpData and lasts only as long as that entry.
Ptr<const Norwend::Zoz::FormationCharacterHpData> UITeamFormation::WoundsOf(std::uint32_t serial) const {
    const auto found =
        std::find_if(task_.hpData.begin(), task_.hpData.end(), [=](const auto& data) { return data.Serial == serial; });
    return found == task_.hpData.end() ? nullptr : &*found;
}

bool UITeamFormation::CanFight(const Character& character) const {
    // A forbidden character is out in each mode. Enigma and war attack then ask their own models
    // and don't look at wounds; the other modes do.
    if (IsForbidden(character.Serial))
        return false;
    if (task_.mode == EditMode::Enigma)
        return EnigmaModel::Get().IsAvailableCharacter(character.Serial);
    if (task_.mode == EditMode::WarAtk)
        return !WarModel::Get().IsCharacterUsed(character.Serial);
    const auto wounds = WoundsOf(character.Serial);
    return !wounds || !wounds->IsDead();
}
// A beast begins a team only where no hero may come.
bool UITeamFormation::CanJoin(const Character& character) const {
    const auto team = SelectedTeam();
    if (!CanFight(character))
        return false;
    const auto& owned = Inventory::Get().CharacterInventoryInfoDic;
    // Heroes pass at once, and so does a beast when somebody is in the team already. For an empty
    // team the whole inventory is searched: a single hero who isn't forbidden is enough to refuse
    // the beast.
    return !character.IsMonster || !team || !team->IsAllEmpty() ||
           std::none_of(owned.begin(), owned.end(),
                        [this](const auto& entry) { return !entry.second->IsMonster && !IsForbidden(entry.first); });
}

// Slot counts from 1 and places from 0, so Slot 3 is place 2. The index in FormationSlots is a
// third number and needn't match. -1 means not in the team.
int UITeamFormation::PlaceOf(std::uint32_t serial) const {
    const auto team = SelectedTeam();
    const int index = team ? team->GetIndexBySerial(serial) : -1;
    return index < 0 ? -1 : static_cast<int>(team->FormationSlots[static_cast<std::size_t>(index)].Slot) - 1;
}
// Gives 0 when no place has been chosen first, and also when the chosen place is empty; callers
// use 0 for "nobody there".
std::uint32_t UITeamFormation::ChosenSerial() const {
    const auto team = SelectedTeam();
    const auto slot = team && status_ == EditStatus::FormationTable ? (*team)[chosenPlace_] : nullptr;
    return slot ? slot->Serial : 0;
}

// The empty places of a full team are only for those who are in it already.
bool UITeamFormation::HasRoomFor(std::uint32_t serial, int index) const {
    const auto team = SelectedTeam();
    // An outsider to a full team may only go where somebody stands, since that replaces a member
    // and adds none. A member may go anywhere.
    return team->HasCharacter(index) || team->CanAddMember() || PlaceOf(serial) >= 0;
}
bool UITeamFormation::HasRoomInChosenPlace(std::uint32_t serial) const {
    return HasRoomFor(serial, chosenPlace_);
}

// The leader and the last member stay. A team must be selected.
bool UITeamFormation::CanLeave(std::uint32_t serial) const {
    const auto team = SelectedTeam();
    return serial != team->LeaderSerial && team->FilledSlotCount() > 1;
}

// In some towers each kind of beast comes once: a second one only takes the place of the first.
bool UITeamFormation::BreaksBeastRule(const Character& character, int index) const {
    if (Kind().rules != Part::Rules::Tower || !character.IsMonster ||
        !TeamCandidates::AdmitsEachBeastOnce(task_.battleId))
        return false;
    // Kinds are compared by base code, so two variants of one beast count as the same.
    const std::uint64_t kind = OrEmpty(character.Data).baseCharacterCode;
    const auto replaced = (*SelectedTeam())[index]->CharacterData();
    // With such a beast at place 1, a second one may go to place 1 and is refused at place 2.
    return SelectedTeam()->ContainsBaseCharacterCode(kind) && OrEmpty(replaced).baseCharacterCode != kind;
}

// ---- Taps

void UITeamFormation::OnClickedFormationSlot(int index) {
    const auto team = SelectedTeam();
    const auto slot = team ? (*team)[index] : nullptr;
    if (!slot)
        return;
    Norwend::Zoz::SoundManager::OneShotSE(Sound::SEID::Selected);
    switch (status_) {
        case EditStatus::None:
            chosenPlace_ = index;
            SelectedCharacter = slot->InventoryInfo();
            return Begin(EditStatus::FormationTable);
        case EditStatus::FormationTable:
            // Tapping the chosen place again cancels. So does tapping a second empty place after a
            // first, as there is nobody to move.
            if (slot->Serial == ChosenSerial())
                return EndEdit();
            team->Change(chosenPlace_, index);
            return Finish();
        case EditStatus::CharacterTable:
            // The character came from the list first; this tap gives the place.
            return Place(SelectedCharacter, index, "DIC_FORMATION_LIMIT_OVER");
        case EditStatus::LeftRemove:
            // A refused tap leaves the removal going, so another member can be tapped next.
            if (!slot->IsEmpty() && CanLeave(slot->Serial))
                TakeOut(index);
    }
}

void UITeamFormation::OnClickedCharacterCell(const Shared<Character>& character) {
    // A team that isn't open can't be edited from the list.
    if (!SelectedTeam() || !IsOpen(selectedTeamIndex_))
        return;
    Norwend::Zoz::SoundManager::OneShotSE(Sound::SEID::Selected);
    switch (status_) {
        case EditStatus::None:
            // No character means the cell for removing.
            if (!character && task_.mode == EditMode::InstanceDungeonField)
                return CommonDialogManager::Open_Ok(TextOf("DIC_INSTANCE_DUNGEON_CANNOT_DELETE_MEMBER"));
            if (character && !CanJoin(*character))
                return;
            // Stored before Begin, because ShowEditing reads it to mark the places.
            SelectedCharacter = character;
            return Begin(character ? EditStatus::CharacterTable : EditStatus::LeftRemove);
        case EditStatus::CharacterTable:
        case EditStatus::LeftRemove:
            // A second tap on the same cell cancels; for removal both sides are null and match
            // too. Another cell doesn't change the choice, but either way the narrowed list ends.
            if (character == SelectedCharacter)
                EndEdit();
            return StopNarrowing();
        case EditStatus::FormationTable:
            // Anyone but the chosen member is put into the chosen place. The removing cell, or the
            // chosen member tapped in the list, goes on to TakeOut below.
            if (character && character->Serial != ChosenSerial())
                return CanJoin(*character) ? Place(character, chosenPlace_, "DIC_ENIGMA_FORMATION_EXCEEDED_LIMIT")
                                           : void();
            // Inside a dungeon he reads why nobody leaves.
            if (const auto chosen = ChosenSerial();
                chosen && (character || task_.mode == EditMode::InstanceDungeonField || CanLeave(chosen)))
                TakeOut(chosenPlace_);
    }
}

// Starts an edit as if the character had been tapped in the list, but without asking CanJoin.
void UITeamFormation::SelectAndStartEdit(const Shared<Character>& character) {
    if (!character || !SelectedTeam())
        return;
    SelectedCharacter = character;
    Begin(EditStatus::CharacterTable);
}

// ---- What they do

void UITeamFormation::Place(const Shared<Character>& character, int index, const char* sameBeastText) {
    // The checks run from harmless to strict: nobody given, already there, already in the team, no
    // room, beast rule. Only then is the place written.
    const auto team = SelectedTeam();
    const auto slot = (*team)[index];
    if (!character)
        return EndEdit();
    // The edit stays open here, as nothing has changed.
    if (slot->Serial == character->Serial)
        return;
    const auto finish = [&] {
        if (const auto person = OrEmpty(character->Data).personData)
            RealTimeTalkManager::Request(RealTimeTalkManager::TeamJoin, person->series, false);
        Finish();
    };
    // A member only trades places, so neither the room nor the beast rule is asked. Somebody at
    // place 0 sent to place 2 becomes Change(2, 0).
    if (const int from = PlaceOf(character->Serial); from >= 0) {
        team->Change(index, from);
        return finish();
    }
    // Asked before the beast rule, so a full team answers with the names of those who could go.
    if (!HasRoomFor(character->Serial, index))
        return TellWhoCanBeReplaced(character);
    if (BreaksBeastRule(*character, index))
        return CommonDialogManager::Open_Ok(TextOf(sameBeastText));
    if (team->UpdateSerial(index, character->Serial))
        finish();
    else if (status_ == EditStatus::CharacterTable)  // the place waits for another one, a beast for nothing
        EndEdit();
}

// The next tap can do it: the edit goes on with who wants to come.
void UITeamFormation::TellWhoCanBeReplaced(const Shared<Character>& character) {
    const auto team = SelectedTeam();
    std::string names;
    // When a beast wants to come, the leader is left out of the names, because ShowEditing bars
    // the leader's place to beasts as well.
    for (const auto& slot : team->FormationSlots)
        if (const auto member = slot.InventoryInfo();
            member && !(character->IsMonster && slot.Serial == team->LeaderSerial))
            names += (names.empty() ? "" : ", ") + member->Name;
    // The edit may have begun with an empty place. It now becomes one that holds a character, so
    // the next tap on a member replaces him.
    SelectAndStartEdit(character);
    CommonDialogManager::Open_Ok(TextOf("DIC_FORMATION_LIMIT_OVER") + "\n" +
                                 FormatText(TextOf("DIC_FORMATION_REPLACE"), team->MaxMember, character->Name, names));
}

void UITeamFormation::TakeOut(int index) {
    if (task_.mode == EditMode::InstanceDungeonField)
        return CommonDialogManager::Open_Ok(TextOf("DIC_INSTANCE_DUNGEON_CANNOT_DELETE_MEMBER"));
    // A refusal by the team only ends the edit; the team isn't drawn again and a narrowed list
    // stays.
    SelectedTeam()->Delete(index, false) ? Finish() : EndEdit();
}

void UITeamFormation::Finish() {
    // The team is drawn before EndEdit, which marks its places anew, and the list comes last, when
    // no choice is pending.
    ShowChangedTeam();
    EndEdit();
    StopNarrowing();
}

// ---- The list of a requirement, for one edit

void UITeamFormation::NarrowList(const Callback<InventoryFilterModel::CharacterFilter&>& setFilter) {
    auto& filter = InventoryFilterModel::Get().Character;
    // Only the first narrowing saves the player's filter. A second one would save the narrowed
    // filter over it, and the player's own would be lost.
    if (!std::exchange(isNarrowed_, true))
        filter.QuickSaveFilter();
    // Cleared so that nothing but the requirement decides who is listed.
    filter.ClearFilterOnly();
    setFilter(filter);
    EndEdit();
    characterList_->SetUp(*this);
}
void UITeamFormation::StopNarrowing() {
    // The list is set up again only if a filter was really given back, so this may be called after
    // any edit.
    if (GiveFilterBack())
        characterList_->SetUp(*this);
}
bool UITeamFormation::GiveFilterBack() {
    // Clears the flag while reading it, so the saved filter is loaded once however often this is
    // called.
    const bool wasNarrowed = std::exchange(isNarrowed_, false);
    if (wasNarrowed)
        InventoryFilterModel::Get().Character.LoadQuickSavedFilter();
    return wasNarrowed;
}

// ---- What is shown of an edit

void UITeamFormation::Begin(EditStatus status) {
    // chosenPlace_ or SelectedCharacter must be set before Begin, because ShowEditing uses them at
    // once.
    status_ = status;
    ShowEditing();
}

void UITeamFormation::EndEdit() {
    // Reset before anything is drawn: the marks, the buttons and the list follow from status_.
    status_ = EditStatus::None;
    SelectedCharacter = nullptr;
    if (SelectedTeam()) {
        ShowEditing();
        ShowLeaderSkill();
    }
    // Updated even when no team is selected.
    if (regulationTeamFormation && Kind().panel != Part::Panel::None && Kind().panel != Part::Panel::Enigma)
        regulationTeamFormation->UpdateRegulationStatus();
}

void UITeamFormation::ShowEditing() {
    using Status = UITeamFormationList::Status;
    const auto team = SelectedTeam();
    // Says what a tap on each place would do now. It works on references to this call's locals, so
    // it must not be kept.
    const auto statusOf = [&](const BattleFormationSlot& slot) {
        const bool isLeader = !slot.IsEmpty() && slot.Serial == team->LeaderSerial;
        const int place = static_cast<int>(slot.Slot) - 1;
        switch (status_) {
            case EditStatus::None:
                return Status::Normal;
            case EditStatus::FormationTable:
                if (place == chosenPlace_)
                    return Status::Cancel;
                if (!HasRoomFor(ChosenSerial(), place))
                    return Status::Disabled;
                // An empty place was chosen first, so a member who is tapped will move there,
                // while another empty place has nothing to offer.
                if (!ChosenSerial())  // whoever is tapped comes to the empty place
                    return slot.IsEmpty() ? Status::Normal : Status::Move;
                return slot.IsEmpty() ? Status::Move : Status::Replace;
            case EditStatus::CharacterTable:
                // Barred are the place where the character already stands, the leader's place for
                // a beast, and an empty place of a full team.
                if (slot.Serial == SelectedCharacter->Serial || (isLeader && SelectedCharacter->IsMonster) ||
                    !HasRoomFor(SelectedCharacter->Serial, place))
                    return Status::Disabled;
                return slot.IsEmpty() ? Status::Join : Status::Replace;
            case EditStatus::LeftRemove:
                if (slot.IsEmpty())
                    return Status::Normal;
                // The leader and the last member are greyed out by the same question that refuses
                // the tap.
                return CanLeave(slot.Serial) ? Status::Remove : Status::Disabled;
        }
        return Status::Normal;
    };
    // Only the selected team's page is marked, and only if there is one.
    if (auto* page = teamFormationPageList.Get(static_cast<std::size_t>(selectedTeamIndex_)))
        page->ShowStatus(statusOf);
    // What concerns the whole team waits until the edit is over; the grey buttons tell the player
    // so.
    const bool isFree = status_ == EditStatus::None;
    for (const auto& button : {&leaderChangeButton, &formationChangeButton, &teamDeckSelectButton,
                               &enemyInformationButton, &teamDeckRemoveButton})
        WhyGrey::EnableButton(*button, isFree, "DIC_WHY_FINISH_CHANGE");
    // This button can be grey for two reasons. A running edit is named first; without one, the
    // cards are fixed for this kind of team.
    WhyGrey::EnableButton(cardDeckSelectButton, isFree && Kind().Has(Part::Cards),
                          isFree ? "DIC_TEAM_FORMATION_FIXED_CARDS" : "DIC_WHY_FINISH_CHANGE");
    characterList_->Refresh();
}

void UITeamFormation::ShowLeaderSkill() {
    // Each step may find nothing: no leader, no skill row, no leader skill. All of these end in
    // the same text.
    const auto leader = Inventory::Get().GetCharacterFromSerial(SelectedTeam()->LeaderSerial);
    const auto skill = leader ? Norwend::Zoz::LeaderSkillTableHelper::GetLeaderSkillData(
                                    OrEmpty(OrEmpty(leader->Data).skill).leaderSkillCode)
                              : nullptr;
    leaderSkillNameLabel->text = skill ? skill->name.Str() : TextOf("DIC_TEAM_FORMATION_LEADER_SKILL_NONE");
}

// ---- The whole team

void UITeamFormation::OnClickAllRemove() {
    if (task_.mode == EditMode::InstanceDungeonField)
        return CommonDialogManager::Open_Ok(TextOf("DIC_INSTANCE_DUNGEON_CANNOT_DELETE_MEMBER"));
    // The question differs because a kind with a leader keeps him, as RemoveAll does.
    CommonDialogManager::Open_YesNo(
        TextOf(Kind().Has(Part::Leader) ? "DIC_FORMATION_ALLREMOVE_NORMAL" : "DIC_FORMATION_ALLREMOVE_TOWER"),
        {this, &UITeamFormation::RemoveAll});
}
void UITeamFormation::RemoveAll() {
    // Asked for again, since the answer comes later than the question.
    if (const auto team = SelectedTeam()) {
        Kind().Has(Part::Leader) ? team->RemoveTeamExceptLeader() : team->RemoveTeam();
        Finish();
    }
}

// Nobody defends in two teams.
void UITeamFormation::AutoReorganizeTeam() {
    // Flattens every team into one list of numbers, so that a single comparison shows any change
    // of formation, leader or place. It reads formation_ on each call, because two modes below
    // exchange it.
    const auto places = [this] {
        std::vector<std::uint64_t> all;
        for (const auto& team : formation_ ? formation_->FormationTeams : BattleFormation::Teams()) {
            all.insert(all.end(), {team.FormationCode, team.LeaderSerial});
            for (const auto& slot : team.FormationSlots)
                all.insert(all.end(), {slot.Slot, slot.Serial});
        }
        return all;
    };
    const auto before = places();
    std::vector<std::uint32_t> elsewhere;
    for (const auto& team : formation_ ? formation_->FormationTeams : BattleFormation::Teams())
        if (static_cast<int>(team.FormationId) != selectedTeamIndex_ + 1)
            for (const std::uint32_t serial : team.GetCharacters())
                elsewhere.push_back(serial);
    // Writes the proposal into the selected team only; the other teams stay as they are.
    const auto take = [this](const Team& team) {
        formation_->UpdateActiveFormation(selectedTeamIndex_,
                                          BattleFormationModel::ConvertBattleFormationTeamToStruct(&team));
    };
    switch (task_.mode) {
        case EditMode::WarDefense: {
            const auto war = WarModel::Get().WarData;
            const auto team = BattleFormationModel::GetRecommendFormationOrigin(
                OrEmpty(war).recommendFormationDeckCode, elsewhere, static_cast<std::uint32_t>(selectedTeamIndex_) + 1);
            // Without a proposal the method ends here, with nothing changed and nothing said; the
            // other modes do the same.
            if (!team)
                return;
            take(*team);
            break;
        }
        case EditMode::WarAtk:
            if (!WarModel::Get().SetRecommandTeamDeck())
                return;
            // The model has made a new proposal of its own, so formation_ must be taken from it
            // again before the comparison.
            formation_ = WarModel::Get().AttackFormation;
            break;
        case EditMode::ArenaAtk:
            if (!ArenaModel::Get().ReCreateAttackFomration())
                return;
            formation_ = ArenaModel::Get().AttackFormation;
            break;
        case EditMode::ArenaDefense: {
            const auto arena = ArenaModel::Get().CurrentArenaInfo;
            const auto index = static_cast<std::size_t>(selectedTeamIndex_);
            // There can be fewer defence decks than teams, so the index is checked before it is
            // used.
            if (!arena || index >= arena->DefenseDeckSetDataList.size())
                return;
            const auto teams = BattleFormationModel::AutoCreateRecommandBattleFormationForArena(
                {arena->DefenseDeckSetDataList[index].defenseDeckCode}, elsewhere,
                static_cast<std::uint32_t>(selectedTeamIndex_), false);
            if (teams.empty())
                return;
            take(teams.front());
            break;
        }
        default:
            return;
    }
    // The same numbers before and after mean that the proposal is what already stood there, and
    // the player is told so.
    if (places() == before)
        CommonDialogManager::Open_Ok(TextOf("DIC_TEAM_FORMATION_IS_BEST"));
    isChanged_ = true;
    ShowTeams(false);
}
