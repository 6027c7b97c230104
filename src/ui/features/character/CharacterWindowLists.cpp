/*
 * Decides which characters are listed, in which order, and who among them is chosen.
 * CollectCharacters builds characters_ from the player's inventory or from special_, ShowLists
 * draws it in the large or the small form, and ActivateActiveCharacterCell brings the choice, the
 * cells and the displayed model into line. Changes of order, filter or name end in ResetCells,
 * which passes the work to the teams while their tab is open. The filter is shared with other
 * lists, so a change made here is seen there too. Setting the active character alone draws
 * nothing; the caller has to do that afterwards.
 */
#include "CharacterWindowLists.h"

#include <algorithm>
#include <map>

#include "CharacterSortButton.h"
#include "CharacterWindow.h"
#include "CharacterWindowTeams.h"
#include "CharacterWindowView.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/InputField.h"
#include "engine/Interface.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "engine/Upright.h"
#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "models/colosseum/ColosseumFormation.h"
#include "models/formation/BattleFormationModel.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/CharacterFiltering.h"
#include "models/inventory/CharacterSorting.h"
#include "models/library/CharacterLibraryManager.h"
#include "sound/SoundManager.h"
#include "ui/features/character/CharacterSortFilterWindow.h"
#include "ui/features/character/UINameFilterWindow.h"
#include "ui/features/library/UICharacterLibraryDetailWindow.h"
#include "ui/features/library/UICharacterLibraryWindow.h"
#include "ui/features/menu/UICharacterPopupMenuWindow.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::BadgeManager;
using Norwend::Zoz::OrEmpty;
using Norwend::Zoz::TextOf;

COMPONENT(CharacterWindowLists);

static InventoryFilterModel::CharacterFilter& Filter() {
    return InventoryFilterModel::Get().Character;
}

CharacterWindow& CharacterWindowLists::Window() const {
    // The result is used without a test, so this component relies on being placed where a
    // CharacterWindow can be found from its object.
    return *GetObject().FindAbove<CharacterWindow>();
}
bool CharacterWindowLists::IsOnTeams() const {
    return Window().CurrentTab() == CharacterWindow::Tab::TeamFormation;
}

void CharacterWindowLists::OnWake() {
    searchNamesInputLargeCell->defaultText = TextOf("DIC_CMN_INPUT_NAME");
    characterListScroll->onDragStarted.Add(this, &CharacterWindowLists::OnDragStarted);
}
void CharacterWindowLists::OnDragStarted() {
    Norwend::Zoz::SoundManager::OneShotSE(Sound::SEID::Swipe);
}

void CharacterWindowLists::Begin() {
    ResetCellsByNameFilter();
    characterSortButton->Initialize();
    // The name search is already empty here, so the test is about the other conditions. A changed
    // filter that leaves nobody is dropped before collecting, or the window would start with an
    // empty list.
    if (Filter().IsChange && !CharacterFiltering::IsExistFilteringCharacter(&Filter()))
        Filter().ClearFilterOnly();
    // Both have to be reset before CollectCharacters, which reads them to choose the source and
    // the sort key.
    special_.clear();
    sortType_ = InventorySortType::Default;
    CollectCharacters();
    SetActiveCharacter(characters_.empty() ? nullptr : characters_.front());
    // This has to follow SetActiveCharacter, which lowers the flag. Raised, it says that the first
    // character was only a default, so the first tab may still put somebody else there.
    isNobodyWanted_ = true;
    EnableLibrarySwitchButton(false);
    RefreshFilterButton();
    listViewToggle->Set(isListView, false);
    singleViewToggle->Set(!isListView, false);
}

// ---- The list

void CharacterWindowLists::CollectCharacters() {
    // An empty special_ is what stands for the player's own inventory. Only the other branch hands
    // over the filter here, as that call takes it as an argument.
    characters_ = special_.empty() ? CharacterSorting::SortedCharacterInventoryInfoDic(GetSortKey(), true, sortType_)
                                   : CharacterSorting::GetSortedCharacters(special_, GetSortKey(), &Filter(), true);
}
CharacterWindowLists::InventorySortKey CharacterWindowLists::GetSortKey() const {
    return characterSortButton->SortKey(sortType_);
}

// Whoever has grown keeps his place, since the player's finger is still there.
void CharacterWindowLists::SetupCharacterLists(bool reposition) {
    // Each serial is noted with its index in the old list, before CollectCharacters replaces it.
    std::map<std::uint32_t, std::size_t> places;
    for (const auto& character : characters_)
        places.emplace(character->Serial, places.size());
    CollectCharacters();
    // With A, B, C before and C, D, A, B collected, the places are 2, 3, 0, 1 and the result is A,
    // B, C, D. Newcomers share the place behind all others, and the stable sort leaves them in the
    // order of the sort key among themselves.
    if (!reposition)
        std::ranges::stable_sort(characters_, {}, [&](const auto& character) {
            const auto place = places.find(character->Serial);
            return place != places.end() ? place->second : places.size();
        });
    ShowLists(reposition);
}
void CharacterWindowLists::ResetCharacterLists(bool reposition) {
    // Unlike SetupCharacterLists, this takes the new order as it is, even when the scroll position
    // is to stay.
    CollectCharacters();
    ShowLists(reposition);
}
// On an upright phone, where they stand above the page, faces that fit in one row leave it the rest.
static void LeaveRoom(const SceneObject& area, const ScrollView& list, std::size_t count) {
    constexpr std::size_t kInARow = 5;
    constexpr float kRow = 190, kRows = 310;
    auto *around = area.Find<Box>(), *box = list.GetObject().GetParent()->Find<Box>();
    auto* upright = area.Find<Upright>();
    if (!around || !box || !upright)
        return;
    // Five faces on an upright screen get one row of 190 and no share of spare room; a sixth
    // raises the least height to 310 and lets the area grow. A screen that is not upright gets 310
    // for any count.
    const bool isOneRow = Display::IsUpright() && count <= kInARow;
    box->least = Vector2{box->least->x, isOneRow ? kRow : kRows};
    around->grow = Vector2{around->grow->x, isOneRow ? 0.0f : 1.0f};
    upright->most = Vector2{0, isOneRow ? kRow : 0};
    Box::ContentChanged(area);
}
void CharacterWindowLists::ShowLists(bool reposition) {
    // The areas come first, then the room for them, then the cells. The choice is last, because it
    // sets toggles on cells and scrolls to one, which needs the cells filled.
    ShowAreas();
    LeaveRoom(*characterThumbnailScrollArea, *characterThumbnailScroll, characters_.size());
    ShowCells(reposition);
    ActivateActiveCharacterCell();
}

void CharacterWindowLists::ResetCells() {
    // The teams draw their own list, so here the characters are collected only to find out whether
    // the filter leaves anybody. Off the teams, the same test is reached through
    // ResetCharacterLists, when the active cell is set.
    if (IsOnTeams()) {
        CollectCharacters();
        if (characters_.empty())
            SetActiveCharacter(0);  // which tells it, and shows all again
        Window().teams->ResetCharacterList();
    } else {
        ResetCharacterLists(true);
    }
    RefreshFilterButton();
}
void CharacterWindowLists::ClearAndEnableCharacterListAreas(InventorySortType sortType,
                                                            const Shared<Character>& chosen) {
    // The type is stored first, since it decides the sort key for everything collected below. For
    // the choice, a given character goes before the one selected in a team, and that one before
    // the first of the list; if none of these applies, the present choice stays.
    sortType_ = sortType;
    if (chosen)
        SetActiveCharacter(chosen);
    else if (const std::uint32_t inTeam = Window().teams->SelectedCharacterSerial())
        SetActiveCharacter(inTeam);
    else if (isNobodyWanted_ && special_.empty()) {  // whoever the first tab puts first, such as who can wear more
        CollectCharacters();
        SetActiveCharacter(0);
    }
    Window().ClearAreas();
    ResetCharacterLists(true);
}

void CharacterWindowLists::ShowAreas() {
    constexpr std::uint32_t kAtAGlance = 4;  // nobody looks for one of so few
    // Names are searched through one of two controls: the input field on the teams and in the
    // large list, the button in the small one. With 4 characters, no filter and the small form the
    // whole narrowing area is hidden; a fifth character brings it back.
    const bool isShown = !IsOnTeams();
    // The way out of the large list is here, too.
    UIUtility::SetActive(narrowingRoot, !special_.empty() || Filter().IsFiltering() || isListView ||
                                            ItemInventoryModel::Get().CharacterCount() > kAtAGlance);
    UIUtility::SetActive(characterListArea, isShown && isListView);
    UIUtility::SetActive(characterThumbnailScrollArea, isShown && !isListView);
    UIUtility::SetActive(characterSingleDisplayArea, isShown && !isListView);
    UIUtility::SetActive(searchNamesInputLargeCell, !isShown || isListView);
    UIUtility::SetActive(searchNameButton, isShown && !isListView);
}

// ---- Cells

void CharacterWindowLists::ShowCells(bool reposition) {
    if (IsOnTeams())
        return;
    // Only the table of the present form is filled, so whoever changes isListView has to call this
    // again.
    const auto draw = std::bind_front(&CharacterWindowLists::ShowCell, this);
    if (isListView)
        largeRows_.Show(*largeCelltableView, largeCharacterCellBase, characters_, draw, reposition);
    else
        smallRows_.Show(*smallCelltableView, smallCharacterCellBase, characters_, draw, reposition);
}

// Another screen has other columns, in which he is still seen.
void CharacterWindowLists::OnLateFrame() {
    const Vector2 screen = Display::Size();
    // The new size is stored while the old one is compared, so the steps below run once for each
    // change of size. Clearing shownIn_ elsewhere is enough to have them run again.
    if (std::exchange(shownIn_, screen) == screen)
        return;
    LeaveRoom(*characterThumbnailScrollArea, *characterThumbnailScroll, characters_.size());
    ComponentExtensions::DelayNextFrame(*this, {this, &CharacterWindowLists::ScrollToActiveCharacter});
}

std::vector<UICharacterCellBase*> CharacterWindowLists::Cells() const {
    std::vector<UICharacterCellBase*> cells;
    // On the teams the result is empty, which makes the loops over the cells do nothing there
    // without a test of their own.
    if (!IsOnTeams())
        for (auto* object : isListView ? largeRows_.Cells() : smallRows_.Cells())
            cells.push_back(&object->Get<UICharacterCellBase>());
    return cells;
}
std::vector<UICharacterCellLarge*> CharacterWindowLists::GetCharacterCellLarges() const {
    std::vector<UICharacterCellLarge*> cells;
    for (auto* cell : Cells())
        if (auto* large = dynamic_cast<UICharacterCellLarge*>(cell))
            cells.push_back(large);
    return cells;
}
SceneObject* CharacterWindowLists::ActiveCell() const {
    // The serial is compared, not the object, so he is found even if the cell still holds an
    // earlier object of the same character. The result is null when no current cell shows him.
    for (auto* cell : Cells())
        if (cell->characterInfo && cell->characterInfo->Serial == ActiveSerial())
            return &cell->GetObject();
    return nullptr;
}

void CharacterWindowLists::ShowCell(UICharacterCellBase& cell, const Shared<Character>& character) {
    constexpr int kLargeGroup = 3, kSmallGroup = 4;
    const bool isOthers = Window().IsOthers();  // whose serials may be those of the player's own
    // The team mark is looked up by serial and therefore left out for others, where an equal
    // serial could mark a stranger as one of the player's team.
    cell.Setup(character, !isOthers && BattleFormationModel::IsInTeam(character->Serial),
               {.isSelected = character == active_,
                .scroll = Shown().scroll.Get(),
                .toggleGroup = isListView ? kLargeGroup : kSmallGroup,
                .onTap = {this, &CharacterWindowLists::OnTapCell},
                .isReplay = isOthers});
    cell.UpdateIconShowStatus(Filter().IconDisp);
    if (auto* large = dynamic_cast<UICharacterCellLarge*>(&cell)) {
        large->OnChangeStyle = {this, &CharacterWindowLists::OnChangeStyle};
        large->ShowStyleChange(!isOthers);
    }
    ShowBadges(cell);
}

void CharacterWindowLists::UpdateResetCaharcterLists(const Characters& updated) {
    // Nothing is collected or sorted here, so a character whose sort value has changed stays where
    // he is until the list is next built.
    for (auto* cell : Cells())
        if (const auto character = cell->characterInfo;  // which the cell lets go on the way
            Contains(updated, character))
            ShowCell(*cell, character);
}
void CharacterWindowLists::UpdateCellsShowStatus() {
    for (auto* cell : Cells())
        cell->UpdateIconShowStatus(Filter().IconDisp);
}

void CharacterWindowLists::ShowBadges(UICharacterCellBase& cell) const {
    using enum CharacterWindow::Tab;
    const auto tab = Window().CurrentTab();
    // The range relies on the order of Tab and takes in Equipment, Skill, LevelUp, Evolution and
    // LimitBreak. Skill and LevelUp have no badge of their own below, so for them the campaign
    // badge is the only one updated by tab.
    if (tab >= Equipment && tab <= LimitBreak)
        cell.UpdateCampaignBadge();
    if (tab == States)
        cell.UpdateNewBadge();
    else if (tab == Equipment)
        cell.UpdateNotificationBadge(cell.characterInfo && BadgeManager::HasUpperRankEquipment(*cell.characterInfo));
    else if (tab == Evolution)
        cell.UpdateEvolvableBadge();
    else if (tab == LimitBreak)
        cell.UpdateLimitBreakableBadge();
    cell.ActivateTextBadge();
}
void CharacterWindowLists::UpdateCellBadges() {
    for (auto* cell : Cells())
        ShowBadges(*cell);
}

// ---- Who is chosen

void CharacterWindowLists::SetActiveCharacter(const Shared<Character>& character) {
    // This only records the choice. Cells and model follow through ActivateActiveCharacterCell or
    // a call to the view.
    active_ = character;
    isNobodyWanted_ = false;
}

void CharacterWindowLists::SetActiveCharacter(std::uint32_t serial) {
    // An empty list under a filter is undone here, and the player is told if the window can be
    // seen. A name search goes first and alone: with a name and a race both set, only the name is
    // cleared, and the race still narrows the list collected next. The cells are drawn again
    // because callers may already have drawn the empty list.
    if (characters_.empty() && Filter().IsFiltering()) {
        const bool isNameSearched = !Filter().NameFilter.empty();
        if (Window().IsOpen() && !Window().IsTemporarilyHidden())
            CommonDialogManager::Open_Ok(
                TextOf(isNameSearched ? "DIC_CHARACTER_FILTER_NO_SUCH_NAME" : "DIC_CHARACTER_FILTER_ALL_NOTHING"));
        if (isNameSearched)
            ResetCellsByNameFilter();
        else
            Filter().ClearFilterOnly();
        CollectCharacters();
        ShowCells(true);
        RefreshFilterButton();
    }
    // Serial 0 matches nobody and so asks for the first of the list, as does a serial that is no
    // longer listed. If the list is still empty, nobody is active.
    const auto found = std::find_if(characters_.begin(), characters_.end(),
                                    [serial](const auto& character) { return serial && character->Serial == serial; });
    SetActiveCharacter(found != characters_.end() ? *found : characters_.empty() ? nullptr : characters_.front());
}

void CharacterWindowLists::ActivateActiveCharacterCell() {
    // Looking himself up again by serial swaps in the object from the newly collected list, or the
    // first character if he has been filtered out. The cells below compare objects, so an old one
    // would leave no cell selected.
    SetActiveCharacter(ActiveSerial());
    for (auto* cell : Cells())
        if (cell->toggle)
            cell->toggle->Set(cell->characterInfo == active_, false);
    ScrollToActiveCharacter();
    Window().view->SetDisplayCharacter(active_, false, true);
}

void CharacterWindowLists::ReSetActiveCharacter(std::uint32_t serial) {
    // The serial is searched for in characters_, so the list has to be current before the choice
    // is made; otherwise somebody not yet listed would be replaced by the first.
    CollectCharacters();
    SetActiveCharacter(serial);
    ResetCharacterLists(true);
}

void CharacterWindowLists::ChangeSelectCharacter(std::uint64_t baseCharacterCode) {
    // Several characters can share a base code; the first in the present order is taken. If none
    // has it, or the filter hides him, the choice stays as it was.
    for (const auto& character : characters_)
        if (OrEmpty(character->Data).baseCharacterCode == baseCharacterCode) {
            SetActiveCharacter(character);
            return ActivateActiveCharacterCell();
        }
}

void CharacterWindowLists::ScrollToActiveCharacter() {
    const auto place = std::find(characters_.begin(), characters_.end(), active_);
    // The position handed over is his index, counted from 0, so the fourth in the list gives 3.
    if (!IsOnTeams() && place != characters_.end())
        Shown().view->FocusScrollPosition(Shown().scroll.Get(), static_cast<int>(place - characters_.begin()));
}

// A cell also tells of itself when it is first seen.
void CharacterWindowLists::OnTapCell(UICharacterCellBase& cell) {
    if (cell.characterInfo == active_)
        return;
    // The tapped cell is already in view, so only the model is updated; going through
    // ActivateActiveCharacterCell would also scroll the list under the finger.
    SetActiveCharacter(cell.characterInfo);
    Window().view->SetDisplayCharacter(active_, false, true);
}

void CharacterWindowLists::OnChangeStyle(const Shared<Character>& character) {
    SetActiveCharacter(character);
    ResetCharacterLists(false);
}

// ---- Its two forms

void CharacterWindowLists::ToggleToSpecificCharacterListView(bool toggleListView) {
    listViewToggle->Set(toggleListView, false);
    singleViewToggle->Set(!toggleListView, false);
    // Both toggles are set before this test, so they show the right form even when it has not
    // changed. The rest is skipped then, which spares drawing the list again.
    if (std::exchange(isListView, toggleListView) == toggleListView)
        return;
    ShowAreas();
    ShowCells(true);
    ActivateActiveCharacterCell();
    shownIn_ = {};  // and once more, when its cells have their places
}
void CharacterWindowLists::SwitchDisplayMode() {
    // Only a toggle that has just been turned on counts; one that goes off is ignored, as its
    // partner stands for the new form.
    if (::Toggle::current && ::Toggle::current->IsOn())
        ToggleToSpecificCharacterListView(::Toggle::current == listViewToggle.Get());
}

// ---- Order, filter, names

void CharacterWindowLists::OnSortButtonChange() {
    // The key is read before the button changes, as AfterSorting needs the old one to tell whether
    // the order is another.
    const auto before = GetSortKey();
    characterSortButton->OnChange();
    AfterSorting(before);
}
void CharacterWindowLists::OnChangeSortOrder() {
    const auto before = GetSortKey();
    characterSortButton->OnChangeSortOrder();
    AfterSorting(before);
}
void CharacterWindowLists::AfterSorting(InventorySortKey before) {
    if (before == GetSortKey())
        return;
    CollectCharacters();
    // Under a new order the choice moves to whoever is now first. ResetCells collects once more,
    // but finds him again by his serial.
    SetActiveCharacter(characters_.empty() ? nullptr : characters_.front());
    ResetCells();
}

void CharacterWindowLists::OnClickOpenFilterWindow() {
    WindowManager::CreateAndOpen<CharacterSortFilterWindow>(
        {this,
         [this](CharacterSortFilterWindow& window) {
             if (special_.empty())
                 window.SetUp();
             else
                 window.SetUp({this, [this] {
                                   // For a special list the window has to count in that list, not
                                   // in the inventory. The count is made when the window asks,
                                   // with the filter as it is then; the order plays no part in it.
                                   return static_cast<int>(CharacterSorting::GetSortedCharacters(
                                                               special_, InventorySortKey::Default, &Filter(), false)
                                                               .size());
                               }});
             window.ActionOnClose = {this, &CharacterWindowLists::OnFilterClosed};
         }},
        WindowIndex::CharacterWindow);
}
void CharacterWindowLists::OnFilterClosed(WindowBase&) {
    // The mark is taken and lowered together, so one saved change refreshes the list once, and
    // closing the window without saving refreshes nothing.
    if (std::exchange(Filter().IsChange, false))
        ResetCells();
}
void CharacterWindowLists::RefreshFilterButton() {
    filterButtonRoot->UpdateButtonView(Filter().IsFiltering());
}
void CharacterWindowLists::SetFilterButtonActive(bool active) {
    UIUtility::SetActive(filterButtonRoot, active);
}
void CharacterWindowLists::SetSortButtonActive(bool active) {
    characterSortButton->SetupObjectState(active);
}

void CharacterWindowLists::OnClickSearchNames() {
    UpdateCellsByNameFilter(searchNamesInputLargeCell->Value());
}
void CharacterWindowLists::OnClickSearchNameButton() {
    WindowManager::CreateAndOpen<UINameFilterWindow>(
        {this, [this](UINameFilterWindow& window) {
             window.OnEndSettingFilter = {this, &CharacterWindowLists::UpdateCellsByNameFilter};
         }});
}
void CharacterWindowLists::UpdateCellsByNameFilter(const std::string& name) {
    // An unchanged name stops here, so the list keeps its scroll position and is not collected for
    // nothing.
    if (name == Filter().NameFilter)
        return;
    Filter().NameFilter = name;
    // The name may come from the separate name window, so the field is brought into line with it.
    // ResetCells comes last because it reads the filter, and it empties both again if nobody has
    // that name.
    searchNamesInputLargeCell->SetValue(name, false);
    ResetCells();
}
void CharacterWindowLists::ResetCellsByNameFilter() {
    // The list is left as it is; callers that still show it have to collect and draw it
    // afterwards.
    Filter().NameFilter.clear();
    searchNamesInputLargeCell->SetValue("", false);
}

// ---- Others' characters

void CharacterWindowLists::ShowSpecial(const Characters& characters, std::uint32_t activeSerial) {
    // The list has to hold somebody, since an empty one stands for the player's own characters.
    special_ = characters;
    // IsOthers depends on IsReplay and IsRanking, so callers set their mode before they call this.
    // Other players' characters start without the player's filter, while a duel's lent ones are
    // still narrowed by it.
    if (Window().IsOthers())
        Filter().ClearFilterOnly();
    Window().HideFieldMenu();
    BadgeManager::SetReplay(Window().IsOthers());
    CollectCharacters();
    // Nothing is drawn yet. The ranking and the colosseum call ResetCells next; the choice of a
    // duel leaves it to the tab that is opened.
    SetActiveCharacter(activeSerial);
}

void CharacterWindowLists::SetupSelectDuel(const Characters& characters) {
    using enum PageStatus;
    Window().IsSelectDuel = true;
    Window().SetTabTypes(Active, Inactive, Inactive, Inactive);
    ShowSpecial(characters, 0);
}

void CharacterWindowLists::SetupCharacterRanking(const Shared<Character>& character) {
    using enum PageStatus;
    Window().IsRanking = true;
    Window().SetTabTypes(Inactive, Active, Inoperability, Inactive);
    ShowSpecial({character}, character->Serial);
    SwitchToSmallCellCharacterListMode();
    ResetCells();
}

void CharacterWindowLists::SetupColosseumCharacterLists(std::uint32_t activeSerial,
                                                        const ColosseumFormationTeam& team) {
    using enum PageStatus;
    Window().IsReplay = true;
    Window().SetTabTypes(Inactive, Active, Inoperability, Inactive);
    Characters members;
    // Empty slots and those without a character are passed over, so the list can be shorter than
    // the team and its indexes are not those of the slots.
    for (const auto& slot : team.FormationSlots)
        if (!slot.IsEmpty() && slot.InventoryInfo)
            members.push_back(slot.InventoryInfo);
    ShowSpecial(members, activeSerial);
    ResetCells();
}

// ---- The collection

void CharacterWindowLists::EnableLibrarySwitchButton(bool enable) {
    UIUtility::SetActive(switchLibraryButton, enable);
}
bool CharacterWindowLists::HasLibrarySwitchButton() const {
    return switchLibraryButton && switchLibraryButton->IsActive();
}

void CharacterWindowLists::SwitchLibraryMode() {
    if (IsOnTeams())  // where nobody is looked at by himself
        return WindowManager::CreateAndOpen<UICharacterLibraryWindow>(&UICharacterPopupMenuWindow::SetUpLibrary);
    using Library = UICharacterLibraryDetailWindow;
    const auto manager = Norwend::Zoz::CharacterLibraryManager::GetInstance();
    // With nobody active, or one without data, empty data is used for the lookup instead of a null
    // pointer.
    const auto& data = OrEmpty(active_ ? active_->Data : nullptr);
    const auto entry = manager ? manager->LibraryModel.GetCharacterLibrary(data.baseCharacterCode) : nullptr;
    if (!entry)
        return;
    const auto current = Window().CurrentTab();
    // Skill and Equipment have a counterpart in the library; any other tab, such as LevelUp, leads
    // to Ability.
    const auto tab = current == CharacterWindow::Tab::Skill       ? Library::Tab::Skill
                     : current == CharacterWindow::Tab::Equipment ? Library::Tab::Equipments
                                                                  : Library::Tab::Ability;
    // Only monsters pass their rarity on; for everybody else it is 0.
    const std::uint32_t rarity = active_->IsMonster ? static_cast<std::uint32_t>(data.rarity) : 0;
    if (Window().ActionOnClose)  // somebody waits for him: he only has a look
        return WindowManager::CreateAndOpen<Library>([=](Library& window) {
            window.SetUp(entry, rarity);
            window.ToggleToTab(tab);
        });
    const auto show = [=, this](Library& window) {
        window.SetUpWithSwitchCharacterWindow(entry, rarity);
        window.ToggleToTab(tab);
        // The library page is set up before this window closes. Close is called rather than
        // OnClickClose, which could open a menu on top of the page.
        Window().Close();
    };
    WindowManager::CreateAndOpen<Library>({this, show}, WindowIndex::CharacterWindow);
}
