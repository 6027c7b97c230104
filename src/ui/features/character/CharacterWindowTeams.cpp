/*
 * Fills the team tab of the character window with an editor and keeps it in step with the list
 * beside it. The operation for a kind of battle packs formation, names and limits into one task;
 * the common path makes the editor if there is none, clears the window's areas and hands the task
 * over with the character list. The colosseum has an editor of its own, driven by a stored mode,
 * NPC id and regulation id. Enigma teams outlast a change of tab and are dropped in OnHidden.
 */
#include "CharacterWindowTeams.h"

#include "CharacterWindow.h"
#include "CharacterWindowLists.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/ColosseumNpcData.h"
#include "masterdata/ColosseumNpcTeamData.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/ParameterLimit.h"
#include "masterdata/RaidData.h"
#include "masterdata/TextOf.h"
#include "masterdata/TowerData.h"
#include "masterdata/TowerFloorData.h"
#include "masterdata/lookups/Colosseum.h"
#include "masterdata/lookups/Towers.h"
#include "models/character/DummyCharacter.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/formation/BattleFormationModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/features/colosseum/UIColosseumTeamFormationCharacterList.h"
#include "ui/features/enigma/UIEnigmaEnemyInformationWindow.h"
#include "ui/features/formation/UIRegulationInfoWindow.h"
#include "ui/features/formation/UITeamFormationCharacterList.h"
#include "ui/features/tower/UITowerFloorDetailWindow.h"
#include "ui/features/tower/UITowerRestrictedFloorDetailWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(CharacterWindowTeams);

// The result of the search is dereferenced unchecked, so this component has to sit somewhere
// beneath a CharacterWindow.
CharacterWindow& CharacterWindowTeams::Window() const {
    return *GetObject().FindAbove<CharacterWindow>();
}

// Puts the colosseum back to its defaults, so SetupNpcColosseumFormation and SetRegulationId have
// to come after this, or their values are lost. The NPC id may stay as it was, since it is read in
// NPC mode alone.
void CharacterWindowTeams::OnShown() {
    colosseumMode_ = ColosseumMode::Nomal;
    regulationId_ = 0;
    Follow(BattleFormationModel::Get().OnReceiveInfo, &CharacterWindowTeams::OnReceiveBattleFormationInfo);
}
void CharacterWindowTeams::OnHidden() {
    // Either editor is made on first use, so both may still be null here.
    if (teamFormationView_)
        teamFormationView_->Leave();
    if (colosseumTeamFormationView_)
        colosseumTeamFormationView_->Leave();
    // With the teams gone, the next ShowEnigmaFormation asks the model for them again.
    enigmaTeams_ = nullptr;
}

// The player may look after his characters before he decides on a team for an Enigma.
void CharacterWindowTeams::LeaveTab() {
    // An Enigma edit stays open behind the other tab, and enigmaTeams_ stays with it.
    if (teamFormationView_ && teamFormationView_->CurrentEditMode() != EditMode::Enigma)
        teamFormationView_->Leave();
    if (colosseumTeamFormationView_)
        colosseumTeamFormationView_->Leave();
}

// ---- The editor

void CharacterWindowTeams::Show(const UITeamFormation::Task& task) {
    auto& window = Window();
    UIUtility::SetActive(window.lists->switchDisplayStyleButton, false);
    window.SetCurrentTab(CharacterWindow::Tab::TeamFormation);
    // One editor is made and then reused for every later task, whatever its kind of battle.
    if (!teamFormationView_)
        teamFormationView_ = UIUtility::Instantiate(tabArea, teamFormationBase);
    teamFormationView_->Refresh();
    // The clearing comes first; what belongs to this tab is turned on after it, so that it isn't
    // cleared away again.
    window.ClearAreas();
    window.lists->ShowAreas();
    UIUtility::SetActive(teamFormaitonCharacterList, true);
    UIUtility::SetActive(teamFormationView_, true);
    teamFormationView_->SetUp(*teamFormaitonCharacterList, task);
    // TutorialKey reads the editor's current mode, so this has to stand after SetUp has been given
    // the task. Raids and war defence start no tutorial.
    if (task.mode != EditMode::Raid && task.mode != EditMode::WarDefense)
        TutorialManager::StartMenuTutorial(TutorialKey());
    window.SetTutorialButton();
}

// Before an editor exists the answer is the key for ordinary formation, so this can be called at
// any time.
const char* CharacterWindowTeams::TutorialKey() const {
    return teamFormationView_ && teamFormationView_->CurrentEditMode() == EditMode::Enigma
               ? UserFlagKey::IndexTutorialMenuEnigmaFormation
               : UserFlagKey::IndexTutorialMenuCharaFormation;
}

// The flag is raised before Show, and CharacterWindowView hides its favourite, cap and accessory
// buttons while it is set. Without the tab container the player can't switch to another tab from
// here.
void CharacterWindowTeams::ShowForBattle(const UITeamFormation::Task& task) {
    Window().IsSpecialEditMode = true;
    UIUtility::SetActive(tabContainer, false);
    Show(task);
}

// The colosseum is asked first and so wins over a running Enigma. The false keeps tabs and close
// button visible, as this is an ordinary visit; an empty task leaves every option of the editor at
// its default.
void CharacterWindowTeams::ShowPartyFormationTab() {
    if (Window().IsColosseum)
        ShowColosseumFormationTab();
    else if (EnigmaModel::Get().IsNowEnigmaMode())
        ShowEnigmaFormation(false);
    else
        Show({});
}

// ---- For each kind of battle

static std::string DeckName(const char* key, const FormatValue& name) {
    // FormatValue takes text as well as numbers, so the same helper serves a boss's name and the
    // number of a tower floor.
    return FormatText(TextOf(key), name);
}
static std::string BossDeck(const std::string& bossName) {
    return DeckName("DIC_DAILYBOSSMENU_DECKNAME_FORMAT", bossName);
}

// A button of the editor opens the window that tells of the enemies.
template <class T, class... Args>
static Callback<> Information(CharacterWindowTeams* owner, Args... args) {
    // The arguments are taken and captured by value, because the button is pressed long after the
    // caller's references have gone. They reach SetUp of the window in the order given here, so
    // that order must match its parameters.
    return {owner, [=] { WindowManager::CreateAndOpen<T>([=](T& window) { window.SetUp(args...); }); }};
}

void CharacterWindowTeams::ShowBossFormation(EditMode mode, const Formation& formation, const std::string& bossName,
                                             BattleData battle, const NorwendData::ParameterLimit& limit) {
    // Designated initialisers must follow the order in which Task declares its fields, and a field
    // left out keeps its default. The same holds for the tasks below.
    ShowForBattle({.mode = mode,
                   .formation = formation,
                   .deckName = BossDeck(bossName),
                   .onOpenEnemyInformation = Information<UIRegulationInfoWindow>(this, battle, bossName, true),
                   .parameterLimit = limit});
}
void CharacterWindowTeams::ShowDailyBossFormation(const Formation& formation, const std::string& bossName,
                                                  BattleData battle) {
    // No limit applies to a daily boss, so battle isn't dereferenced here but only passed on to
    // the information window.
    ShowBossFormation(EditMode::DailyBoss, formation, bossName, battle, {});
}
void CharacterWindowTeams::ShowLegendaryBossFormation(const Formation& formation, const std::string& bossName,
                                                      BattleData battle) {
    // The limit is read from battle, which therefore must not be null; a battle without a limit
    // gives an empty one.
    ShowBossFormation(EditMode::LegendaryBoss, formation, bossName, battle,
                      NorwendData::OrEmpty(battle->parameterLimit));
}
void CharacterWindowTeams::ShowAreaBossFormation(const Formation& formation, const std::string& bossName,
                                                 BattleData battle) {
    ShowBossFormation(EditMode::AreaBoss, formation, bossName, battle, NorwendData::OrEmpty(battle->parameterLimit));
}
void CharacterWindowTeams::ShowWarAttackFormation(const Formation& formation) {
    ShowForBattle({.mode = EditMode::WarAtk, .formation = formation});
}
// The caller picks the team to start with, unlike in the arena, where the formation's active team
// is taken.
void CharacterWindowTeams::ShowWarDefenseFormation(const Formation& formation, int selectTeamIndex) {
    ShowForBattle({.mode = EditMode::WarDefense, .formation = formation, .selectTeamIndex = selectTeamIndex});
}
void CharacterWindowTeams::ShowArenaFormation(const Formation& formation, EditMode mode) {
    // The formation is dereferenced for its active team, so it must not be null. The mode is the
    // caller's choice, which lets more than one kind of battle share this.
    ShowForBattle({.mode = mode, .formation = formation, .selectTeamIndex = formation->ActiveFormationIndex()});
}

void CharacterWindowTeams::ShowTowerFormation(const Formation& formation, const HpData& hpData, const Tower& tower) {
    // The floor gives the deck name, the tower code and the battle code, so it must be set. If the
    // tower has no row, the character limit is that of an empty record.
    ShowForBattle(
        {.mode = EditMode::Tower,
         .formation = formation,
         .deckName = DeckName("DIC_TOWERMENU_DECKNAME_FORMAT", tower.floor->floor),
         .onOpenEnemyInformation = Information<UITowerFloorDetailWindow>(this, tower.floor, tower.enemyHpRates),
         .hpData = hpData,
         .characterLimit = OrEmpty(TowerTableHelper::GetTowerData(tower.floor->towerCode)).characterLimit,
         .battleId = tower.floor->battleCode});
}
void CharacterWindowTeams::ShowEventTowerFormation(const Formation& formation, const Tower& tower) {
    const auto& data = OrEmpty(TowerTableHelper::GetTowerData(tower.floor->towerCode));
    // The limit counts only for towers that save characters: with a characterLimit of 5 and
    // saveCharacter false, the editor gets 0. In the ordinary tower it is passed on
    // unconditionally.
    ShowForBattle({.mode = EditMode::ElementTower,
                   .formation = formation,
                   .deckName = DeckName("DIC_TOWERMENU_DECKNAME_FORMAT", tower.floor->floor),
                   .onOpenEnemyInformation = Information<UITowerRestrictedFloorDetailWindow>(
                       this, tower.floor, tower.enemyHpRates, tower.isCleared),
                   .characterLimit = data.saveCharacter ? data.characterLimit : 0,
                   .battleId = tower.floor->battleCode});
}

// The player leaves through the editor.
void CharacterWindowTeams::ShowRegulationTeamFormation(const Formation& formation, std::uint64_t regulationId,
                                                       UITeamFormation::EntoryStatus entoryStatus,
                                                       std::uint32_t accountId, std::uint32_t battleId,
                                                       const std::string& monsterInfoTitle) {
    ShowForBattle({.mode = EditMode::Regulation,
                   .formation = formation,
                   .regulationId = regulationId,
                   .entoryStatus = entoryStatus,
                   .accountId = accountId,
                   .battleId = battleId,
                   .monsterInfoTitle = monsterInfoTitle});
    // This comes on top of ShowForBattle, which hides the tabs but leaves the close button alone.
    UIUtility::SetActive(closeButton, false);
}
void CharacterWindowTeams::ShowRaidTeamFormation(const Formation& formation, Ptr<const NorwendData::RaidData> raid,
                                                 std::uint32_t objectId, bool canBattle) {
    // A null raid is tolerated here: the battle code then comes from an empty record, while the
    // null itself is passed on in the task.
    ShowForBattle({.mode = EditMode::Raid,
                   .formation = formation,
                   .battleId = OrEmpty(raid).battleCode,
                   .raid = raid,
                   .raidObjectId = objectId,
                   .canBattle = canBattle});
    UIUtility::SetActive(closeButton, false);
}

void CharacterWindowTeams::ShowInstanceDungeonFormation(const Formation& formation, const std::string& bossName,
                                                        std::uint64_t regulationCode) {
    // The code travels in the task alone; regulationId_ belongs to the colosseum and isn't
    // touched.
    ShowForBattle({.mode = EditMode::InstanceDungeon,
                   .formation = formation,
                   .deckName = BossDeck(bossName),
                   .regulationId = regulationCode});
}
void CharacterWindowTeams::ShowInstanceDungeonFieldFormation(const Formation& formation, const HpData& hpData) {
    // Outside a dungeon there is no current data, and the deck name is then formatted with an
    // empty boss name.
    const auto dungeon = InstanceDungeonModel::Get().CurrentInstanceDungeonData;
    ShowForBattle({.mode = EditMode::InstanceDungeonField,
                   .formation = formation,
                   .deckName = BossDeck(dungeon ? dungeon->bossName.Str() : ""),
                   .hpData = hpData});
}

void CharacterWindowTeams::ShowEnigmaFormation(bool isOpenFirstTime) {
    const auto& enigma = EnigmaModel::Get();
    // The model is asked only the first time. Later visits go on with the same teams, so changes
    // made before a change of tab aren't lost.
    if (!enigmaTeams_)
        enigmaTeams_ = enigma.GetFormation();
    // Unlike the teams, the hit points are copied from the model on each call, so they are as
    // fresh as the model's.
    const UITeamFormation::Task task{
        .mode = EditMode::Enigma,
        .formation = enigmaTeams_,
        .onOpenEnemyInformation = Information<UIEnigmaEnemyInformationWindow>(this, enigma.CurrentEnigmaCode),
        .hpData = HpData(enigma.CharacterHpList.begin(), enigma.CharacterHpList.end())};
    // ShowForBattle isn't used, since it would hide the tabs in each case. On first opening the
    // tabs and the close button are both hidden; on a later call with false both are turned on
    // again.
    Window().IsSpecialEditMode = true;
    Show(task);
    UIUtility::SetActive(tabContainer, !isOpenFirstTime);
    UIUtility::SetActive(closeButton, !isOpenFirstTime);
}

// ---- The colosseum

void CharacterWindowTeams::SetupNpcColosseumFormation(std::uint32_t id) {
    // Only prepares: IsColosseum sends ShowPartyFormationTab down the colosseum path, which then
    // reads the mode and id stored here.
    Window().IsColosseum = true;
    Window().HideFieldMenu();
    UIUtility::SetActive(closeButton, false);
    colosseumMode_ = ColosseumMode::NpcColosseum;
    colosseumNpcId_ = id;
}

// Whom a season lends to everybody; nobody in most of them.
static UIColosseumTeamFormation::Characters LentCharacters(std::uint32_t seasonId) {
    // The list stays empty if the season is unknown or lends nobody, and the caller takes an empty
    // list to mean an ordinary duel. Each call makes new character objects from the rows.
    UIColosseumTeamFormation::Characters lent;
    const auto season = NewDuelSeasonTableHelper::GetSeasonData(seasonId);
    if (season && NewDuelSeasonTableHelper::IsRentalDuel(seasonId))
        for (const auto& row : ColosseumSelectableTeamTableHelper::GetSelectableData(season->regulationId))
            lent.push_back(Shared<CharacterInventoryInfo>::Make(MakeLentCharacter(*row)));
    return lent;
}

void CharacterWindowTeams::ShowColosseumFormationTab() {
    auto& window = Window();
    UIUtility::SetActive(window.lists->switchDisplayStyleButton, false);
    window.SetCurrentTab(CharacterWindow::Tab::TeamFormation);
    window.ClearAreas();
    window.lists->ShowAreas();
    if (!colosseumTeamFormationView_)
        colosseumTeamFormationView_ = UIUtility::Instantiate(tabArea, colosseumTeamFormationBase);
    auto& editor = *colosseumTeamFormationView_;
    // The editor has to know the default selection before Setup, so it is set as soon as the
    // editor exists.
    editor.DefaultSelectCharacter = window.lists->ActiveSerial();
    const auto menu = WindowManager::GetWindow<UIColosseumMenu>();
    // Without an open colosseum menu the guild kind is assumed.
    MenuType menuType = menu ? menu->MenuTypeData : MenuType::Guild;
    // A copy is changed below, so SelectDuel holds for this showing alone and colosseumMode_ stays
    // as it was set.
    ColosseumMode mode = colosseumMode_;
    UIColosseumTeamFormation::Characters lent;
    // The regulation is found by way of the NPC and his team and replaces any set before; a
    // missing row on the way yields the value of an empty record. The menu type is forced,
    // whichever menu is open, and nobody is lent.
    if (mode == ColosseumMode::NpcColosseum) {
        const auto npc = ColosseumNpcTableHelper::Get(colosseumNpcId_);
        editor.SetupColosseumNpcId(colosseumNpcId_);
        regulationId_ = OrEmpty(ColosseumNpcTeamTableHelper::Get(OrEmpty(npc).teamId)).regulationId;
        menuType = MenuType::NPCColosseum;
    } else if (menu && (menuType == MenuType::DuelEvent || menuType == MenuType::DuelEvent2)) {
        lent = LentCharacters(menu->SeasonId);
    }
    // The lists must offer the lent characters as well as the editor, so both receive the same
    // ones.
    if (!lent.empty()) {
        window.lists->SetupSelectDuel(lent);
        mode = ColosseumMode::SelectDuel;
    }
    UIUtility::SetActive(colosseumTeamFormaitonCharacterList, true);
    UIUtility::SetActive(editor, true);
    editor.Setup(*colosseumTeamFormaitonCharacterList, regulationId_, menuType, mode, lent);
    window.SetTutorialButton();
}

// ---- In step with the lists

static bool IsSeen(const SceneObject* object) {
    return object && object->IsActive();
}
bool CharacterWindowTeams::IsTeamFormaitonCharacterListMode() const {
    return (teamFormaitonCharacterList && IsSeen(&teamFormaitonCharacterList->GetObject())) ||
           (colosseumTeamFormaitonCharacterList && IsSeen(&colosseumTeamFormaitonCharacterList->GetObject()));
}
// The editors themselves aren't told to leave, so an edit can go on when the lists return.
void CharacterWindowTeams::HideLists() {
    UIUtility::SetActive(teamFormaitonCharacterList, false);
    UIUtility::SetActive(colosseumTeamFormaitonCharacterList, false);
}

std::uint32_t CharacterWindowTeams::SelectedCharacterSerial() const {
    if (!IsTeamFormaitonCharacterListMode())
        return 0;
    // The window's colosseum flag picks the editor, which may not have been made yet; that counts
    // as nobody selected.
    const auto selected = Window().IsColosseum
                              ? (colosseumTeamFormationView_ ? colosseumTeamFormationView_->SelectedCharacter : nullptr)
                              : (teamFormationView_ ? teamFormationView_->SelectedCharacter : nullptr);
    return selected ? selected->Serial : 0;
}

void CharacterWindowTeams::ResetCharacterList() {
    // The running edit is ended before the list is filled again. In the colosseum the cells first
    // take over what the filter says their icons should display.
    if (Window().IsColosseum && colosseumTeamFormationView_) {
        colosseumTeamFormationView_->EndEdit();
        colosseumTeamFormaitonCharacterList->UpdateCellsShowStatus(InventoryFilterModel::Get().Character.IconDisp);
        colosseumTeamFormaitonCharacterList->SetUp(*colosseumTeamFormationView_);
    } else if (teamFormationView_) {
        teamFormationView_->EndEdit();
        teamFormaitonCharacterList->SetUp(*teamFormationView_);
    }
}

void CharacterWindowTeams::OnReceiveBattleFormationInfo() {
    // While the team tab is open the lists are left alone; on another tab the newly received teams
    // cause them to be set up again.
    if (Window().CurrentTab() != CharacterWindow::Tab::TeamFormation)
        Window().lists->SetupCharacterLists(true);
}
