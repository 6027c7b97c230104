/*
 * Runs the inventory's pages: which tab is on, what it lists, how it is sorted and filtered, and
 * what can be done with it. ShowInventory opens the window, sets it up and turns to a tab;
 * ShowInventoryByTab then gathers the items, counts them and fills the table. Later changes mark
 * the list stale or call UpdateCurrentTabDisplay, and OnLateFrame refills it. Closing either ends
 * the use, which clears wishes and synthesis state and calls OnLeft, or hands the state to the
 * other display of the same inventory.
 */
#include "UIInventoryWindowBase.h"

#include <algorithm>

#include "InventoryActions.h"
#include "UIInventoryCellBase.h"
#include "UIInventoryFilterWindow.h"
#include "UIInventorySortButton.h"
#include "core/ComponentExtensions.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "core/settings/MyPlayerPrefs.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemCodes.h"
#include "masterdata/LotteryAnimaConvRateData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Shops.h"
#include "models/accessory/AccessorySynthesisModel.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/character/JoiningCharacter.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/synthesis/SynthesisModel.h"
#include "protocol/enum_item_code_token.h"
#include "sound/SoundManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/accessory/UIAccessoryFilterWindow.h"
#include "ui/features/hud/UIMenuTutorialButton.h"
#include "ui/features/inventory/UIAutoSellSettingWindow.h"
#include "ui/features/inventory/UIStackItemCount.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/norwend/parts/UINorwendPartsEvolutionConfirmation.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Type = InventoryTabType;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIInventoryWindowBase);

// ---- Opening and closing

void UIInventoryWindowBase::ShowInventory(InventoryWindowCategory category, InventoryTabType type,
                                          const ShowInventoryOptions& options) {
    const auto tutorial = WindowManager::GetWindow(WindowIndex::TutorialControl);
    // Tiles need a request or the player's setting, a tab that can be shown that way, and no open
    // tutorial.
    const bool isAdvanced = (options.needsTiles || Config::GetGameConfig().IsShowInventoryAdvancedMode.value()) &&
                            CanSwitchAdvancedMode(type) && !(tutorial && tutorial->IsOpen());
    WindowManager::PerformedToCreateAndWindow<UIInventoryWindowBase>(
        [=](UIInventoryWindowBase& window) {
            // The order matters: onPreSetup comes before Setup so that what it wishes for reaches
            // the title, and SelectItem comes after ToggleTab, which makes the list to search in.
            window.Open();
            options.onPreSetup(window);
            window.Setup(category, false, options.resetAllTab);
            window.ToggleTab(type, options.executeToggleEvent);
            if (options.showItemCode)
                window.SelectItem(*options.showItemCode);
            options.onInventoryOpen(window);
        },
        isAdvanced ? WindowIndex::AdvancedInventoryWindow : WindowIndex::InventoryWindow);
}

void UIInventoryWindowBase::LeadBackBy(const Callback<>& way) {
    // `way` runs only if the player left by himself. The callback belongs to the window manager,
    // not to this window.
    OnLeft = {WindowManager::GetInstance().Get(), [way](bool hasLeft) {
                  if (hasLeft)
                      way();
              }};
}

void UIInventoryWindowBase::Open() {
    WindowBase::Open();
    if (!std::exchange(isInUse_, true)) {  // a way back sets nothing up
        ShowAllTabs(currentCategory_);
        // Makes OnLateFrame fill the list even when no tab event does, and start it at the top.
        isStale_ = isRepositionNow_ = true;
    }
    // Marks from an earlier closing must not decide what the next one means.
    isRequestSwitchingMode_ = isLeaving_ = false;
    PlaySE(Sound::SEID::WindowOpen);
}
void UIInventoryWindowBase::Leave() {
    // Closed passes this mark to OnLeft. A bare Close gives false there, which LeadBackBy takes as
    // no reason to go back.
    isLeaving_ = true;
    Close();
}
void UIInventoryWindowBase::Close() {
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
}

void UIInventoryWindowBase::OnShown() {
    // Every event watched here leads to the same OnChanged, whatever kind of thing was changed or
    // removed.
    const auto watch = [this](auto& event) { event.Add(this, &UIInventoryWindowBase::OnChanged); };
    auto& owned = Inventory::Get();
    OwnedNorwend::UpdateAllNorwendEquipmentStatuses();
    watch(owned.OnUpdateNorwendpartsInfos);
    watch(owned.OnDeleteNorwendpartsInfo);
    watch(owned.OnUpdateOtherItemInventoryInfo);
    watch(owned.OnDeleteOtherItemInventoryInfo);
    watch(owned.OnUpdateStackItemInventoryInfo);
    watch(owned.OnDeleteStackItemInventoryInfo);
    watch(owned.OnUpdateEquipmentInventoryInfo);
    watch(owned.OnDeleteEquipmentInventoryInfo);
    watch(owned.OnUpdateAnimaDic);
    watch(owned.OnUpdateAnima2Dic);
    watch(owned.OnUpdateAccessoryInventoryInfo);
    watch(owned.OnDeleteAccessoryInventoryInfo);
    watch(owned.OnUpdateCharacterInventoryInfo);
    // Without a badge manager the new parts are simply not watched.
    if (const auto badges = BadgeManager::GetInstance())
        watch(badges->OnUpdateNewNorwendParts);
    itemsScroll->onDragStarted.Add(this, &UIInventoryWindowBase::OnDragStarted);
    Follow(InventoryRequests::Get().CreatedAnimaToCharacter, &UIInventoryWindowBase::OnConvertToCharacter);
    if (goldInfo)
        goldInfo->SetStackItemToken(Token::gold);
    if (crystalInfo)
        crystalInfo->SetStackItemToken(Token::crystal);
}
void UIInventoryWindowBase::OnHidden() {
    // The member is empty before the controller is disposed of. Listed then gives an empty list,
    // and the next Fill makes a new controller.
    if (const auto controller = std::exchange(controller_, nullptr))
        controller->Dispose();
    // Without this, ToggleTab and OnToggleTab would take the page for still shown and not turn to
    // it anew.
    shownTab_ = Type::None;
    const auto evolution = WindowManager::GetWindow<UINorwendPartsEvolutionConfirmation>();
    if (evolution && evolution->IsOpen())
        evolution->Refresh();
}

// What others want of the lists ends with the inventory, not with a change to its other window.
void UIInventoryWindowBase::Closed() {
    // Has to come before EndUse, which switches off the synthesis mode that SaveCurrentTab looks
    // at.
    SaveCurrentTab();
    // A switch of the display skips EndUse and OnLeft, so wishes and synthesis state live on.
    // isInUse_ is still cleared, so that this window sets itself up when it is next opened.
    if (std::exchange(isRequestSwitchingMode_, false)) {
        isInUse_ = false;
        ChangeInventoryMode();
        return WindowBase::Closed();
    }
    EndUse();
    WindowBase::Closed();
    // OnLeft is emptied before it is called, so a callback that sets a new one doesn't have it
    // wiped afterwards.
    std::exchange(OnLeft, {})(std::exchange(isLeaving_, false));
}
// A warp deletes it while it is open.
void UIInventoryWindowBase::OnRemoved() {
    // EndUse needs the synthesis model, which may already be gone when everything is torn down.
    if (!isInUse_ || !SynthesisModel::Exists())
        return;
    EndUse();
    // False, because the player didn't leave by himself; a way set by LeadBackBy isn't taken.
    std::exchange(OnLeft, {})(false);
}
void UIInventoryWindowBase::EndUse() {
    isInUse_ = false;
    IsDismantleEquipment = false;
    // Puts back the equipment filter that was kept aside, if there was one.
    if (const auto before = std::exchange(filterBefore_, {}))
        InventoryFilterModel::Get().Equipment = *before;
    auto& synthesis = SynthesisModel::Get();
    synthesis.IsFirstMaterialCellSelecting = false;
    synthesis.SetInventorySynthesisMode(false);
    synthesis.ClearSynthesisWindow();
    synthesis.CurrentItemSynthesisWindow = {};
    // Reset only in its own mode, so that an accessory model that isn't choosing anything is left
    // as it is.
    if (AccessorySynthesisModel::Get().IsSynthesisMode())
        AccessorySynthesisModel::Get().Reset();
    const auto pickedUp = Wishes.TemporarilyPickupStackItemCode;  // stays until its feature takes it back
    Wishes = {};
    Wishes.TemporarilyPickupStackItemCode = pickedUp;
    KeepTabListOnToggle = false;
}

void UIInventoryWindowBase::SaveCurrentTab() const {
    const auto type = CurrentTabType();
    // Pages of the Norwend and those shown while picking for a synthesis don't become the
    // remembered tab.
    if (!SynthesisModel::Get().IsInventorySynthesisMode() &&
        InventoryTab::Of(type).category == InventoryWindowCategory::Others)
        Config::GetGameConfig().InventoryType.SetValue(static_cast<int>(type));
}

void UIInventoryWindowBase::OnClickSwitchDisplayMode() {
    // Stores the display being switched to: true from the plain window, false from the tiles.
    // Callers that use SwitchDisplayMode directly leave the player's setting alone.
    Config::GetGameConfig().IsShowInventoryAdvancedMode.SetValue(ThisWindowIndex == WindowIndex::InventoryWindow);
    SwitchDisplayMode();
}
void UIInventoryWindowBase::SwitchDisplayMode() {
    // Only leaves a mark; the other window is opened from Closed, once this one is done.
    isRequestSwitchingMode_ = true;
    Close();
}
void UIInventoryWindowBase::ChangeInventoryMode() {
    // The visible tabs are noted now, while this window still has them, for the case that
    // KeepTabListOnToggle asks for the same ones.
    Tabs seen;
    for (const InventoryTab& tab : InventoryTab::All())
        if (const auto* toggle = GetTabToggle(tab.type); toggle && toggle->GetObject().IsActive())
            seen.push_back(tab.type);
    const bool isPlain = ThisWindowIndex == WindowIndex::InventoryWindow;
    const auto category = currentCategory_;
    // Handed over rather than shared: cleared here and set on the other window below.
    const bool isDismantling = std::exchange(IsDismantleEquipment, false);
    const Callback<UIInventoryWindowBase&> tell{
        this, [this](UIInventoryWindowBase& other) { OnChangedInventoryMode.Raise(other); }};
    WindowManager::PerformedToCreateAndWindow<UIInventoryWindowBase>(
        [=, type = CurrentTabType()](UIInventoryWindowBase& other) {
            other.Open();
            // Must be set before Setup, which chooses the title by it.
            other.IsDismantleEquipment = isDismantling;
            other.Setup(category, false, true);
            other.ToggleTab(type, true);
            // Comes after Setup and ToggleTab, since Setup shows all tabs of the category again.
            if (KeepTabListOnToggle)
                other.ShowOnlySpecifiedTab(seen);
            // Raised last, so listeners get a window that has its page, yet it is the event of
            // this window that they listen to.
            tell(other);
        },
        isPlain ? WindowIndex::AdvancedInventoryWindow : WindowIndex::InventoryWindow);
}

// Returns true if the synthesis takes over from here, and false if the caller has to close the
// inventory itself.
bool UIInventoryWindowBase::LeadsBackToSynthesis() {
    auto& synthesis = SynthesisModel::Get();
    if (synthesis.IsChoosingFirstItem()) {  // nothing of it is kept, and so the inventory isn't, either
        // The window to return to is copied now, because EndUse empties it in the model before
        // OnLeft is called.
        OnLeft = {this, [window = *synthesis.CurrentItemSynthesisWindow](bool) { WindowManager::Open(window); }};
        Leave();
        return true;
    }
    if (!synthesis.IsInventorySynthesisMode() || !synthesis.CurrentItemSynthesisWindow)
        return false;
    // Here the inventory isn't left, unlike above: the synthesis goes on with what was chosen so
    // far.
    synthesis.OpenSynthesisWindow();
    return true;
}

// ---- Pages

void UIInventoryWindowBase::Setup(InventoryWindowCategory category, bool, bool resetAllTab) {
    currentCategory_ = category;
    const bool isWagons = category == InventoryWindowCategory::Norwend;
    // A replacement wins over dismantling, and dismantling over the category.
    UIUtility::SetLabelText(title,
                            !Wishes.ReplacedFacility.empty()
                                ? FormatText(TextOf("DIC_NORWEND_FACILITY_REPLACE_TITLE"), Wishes.ReplacedFacility)
                            : IsDismantleEquipment ? "Dismantle"
                            : isWagons             ? "Aboard and in storage"
                                                   : "Inventory");
    if (resetAllTab)
        ShowAllTabs(category);
}

Toggle* UIInventoryWindowBase::GetTabToggle(InventoryTabType type) const {
    const auto& all = InventoryTab::All();
    // Toggles are found by position, so `tabs` must stand in the same order as
    // InventoryTab::All().
    for (std::size_t i = 0; i < all.size(); ++i)
        if (all[i].type == type)
            return tabs.Get(i);
    return nullptr;
}
UIInventoryWindowBase::InventoryTabType UIInventoryWindowBase::CurrentTabType() const {
    // The current page is read from the toggles rather than stored. A toggle of another category
    // doesn't count, so the result can be None.
    for (const InventoryTab& tab : InventoryTab::All())
        if (const auto* toggle = GetTabToggle(tab.type); toggle && toggle->IsOn() && tab.category == currentCategory_)
            return tab.type;
    return Type::None;
}

void UIInventoryWindowBase::ToggleTab(InventoryTabType type, bool executeToggleEvent) {
    // Both must hold: after the window was hidden the toggle may still be on while no page is
    // shown. A page that is already there is refreshed in place.
    if (type == CurrentTabType() && type == shownTab_)
        return UpdateCurrentTabDisplay(false);
    auto* toggle = GetTabToggle(type);
    if (!toggle)
        return;
    for (const InventoryTab& tab : InventoryTab::All())  // also those that are hidden
        GetTabToggle(tab.type)->Set(tab.type == type, false);
    // Without the event only the toggles move. A stale list is then filled by OnLateFrame.
    if (executeToggleEvent)
        ShowInventoryByTab(type, true);
}
void UIInventoryWindowBase::OnToggleTab() {
    const auto& all = InventoryTab::All();
    // Passes over a toggle that has gone off and one whose page is already shown, which would be
    // filled twice.
    for (std::size_t i = 0; i < all.size(); ++i)
        if (tabs.Get(i) == Toggle::current.Get() && Toggle::current->IsOn() && all[i].type != shownTab_)
            ShowInventoryByTab(all[i].type, true);
}

UIInventoryWindowBase::Tabs UIInventoryWindowBase::GetTabTypesByInventoryCategory(InventoryWindowCategory category) {
    // Any category but Norwend counts as Others.
    const auto wanted = category == InventoryWindowCategory::Norwend ? InventoryWindowCategory::Norwend
                                                                     : InventoryWindowCategory::Others;
    Tabs types;
    // The page of parts stays out until the tutorial for the exterior is finished.
    for (const InventoryTab& tab : InventoryTab::All())
        if (tab.category == wanted && (tab.type != Type::NorwendParts ||
                                       TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialNorwendExterior)))
            types.push_back(tab.type);
    return types;
}
void UIInventoryWindowBase::ShowOnlySpecifiedTab(const Tabs& types) {
    // Changes only which tabs are seen; the toggle that is on stays on, even if it is hidden.
    for (const InventoryTab& tab : InventoryTab::All())
        UIUtility::SetActive(GetTabToggle(tab.type), Contains(types, tab.type));
}

UIInventoryWindowBase::InventoryTabType UIInventoryWindowBase::CodeToBelongTab(std::uint64_t itemCode) {
    // Compares the kind of thing in the code, not the code itself. Where several tabs share a
    // token the first one wins, and where none has it the result is None.
    const std::int32_t token = DataUtility::ToCodeToken(itemCode);
    for (const InventoryTab& tab : InventoryTab::All())
        if (tab.token == token)
            return tab.type;
    return Type::None;
}

bool UIInventoryWindowBase::IsPicking() {
    // Three ways to pick count alike: for a running synthesis, for its first item, and for an
    // accessory synthesis.
    const auto& synthesis = SynthesisModel::Get();
    return synthesis.IsInventorySynthesisMode() || synthesis.IsChoosingFirstItem() ||
           AccessorySynthesisModel::Get().IsSynthesisMode();
}
bool UIInventoryWindowBase::CanSwitchMode(InventoryTabType type) const {
    // Equipment and parts have conditions of their own; other pages follow CanSwitchAdvancedMode.
    return type == Type::Equipment      ? !IsDismantleEquipment
           : type == Type::NorwendParts ? !SynthesisModel::Get().IsInventorySynthesisMode()
                                        : CanSwitchAdvancedMode(type);
}
bool UIInventoryWindowBase::CanSellMany(InventoryTabType type) const {
    return InventoryTab::Of(type).canSellMany && !IsPicking() && !IsDismantleEquipment;
}

// Also a category of materials of which nothing is chosen leaves something out.
static bool IsNarrowed(const IFilter& filter) {
    const auto* materials = dynamic_cast<const MaterialFilter*>(&filter);
    // One category switched off is enough. A filter of another type has no categories and goes by
    // IsFiltering alone.
    const auto isOff = [](const auto& entry) { return !entry.second.IsEnable; };
    return filter.IsFiltering() || (materials && std::ranges::any_of(materials->FilterCategories, isOff));
}
bool UIInventoryWindowBase::IsFiltered(InventoryTabType type) {
    const auto filter = InventoryFilterModel::Get().GetFilterByType(InventoryTab::Of(type).filterType);
    return filter && IsNarrowed(*filter);
}

void UIInventoryWindowBase::ShowInventoryByTab(InventoryTabType type, bool updateButtons) {
    if (type == Type::None)
        return;
    // Leaves before shownTab_ and isStale_ are touched, so the page before it still counts as
    // shown.
    if (type == Type::ConsumableItems)  // has no list of its own
        return Inventory::Get().Refresh();
    // Repeated at each filling, because Setup may have shown all tabs of the category in between.
    if (SynthesisModel::Get().IsInventorySynthesisMode())
        ShowOnlySpecifiedTab(SynthesisModel::Get().GetCurrentSynthesisInventoryTabs());
    else if (AccessorySynthesisModel::Get().IsSynthesisMode())
        ShowOnlySpecifiedTab(AccessorySynthesisModel::GetInventoryTabs());
    // Has to come before the items are gathered: it restores the page's order, which Lists reads
    // from the sort button.
    if (updateButtons)
        UpdateCurrentTab(type);
    ShowActions(type);
    shownTab_ = type;
    // The list is made right here, so OnLateFrame needn't make it again.
    isStale_ = false;
    Items items = ItemsOf(type);
    // Count and gold hint use the items before Fill moves them into the table.
    SetCount(CountsOf(type, items), items.empty());
    UIUtility::SetActive(withGoldHint, std::ranges::any_of(items, [](const auto& item) {
                             return item->ItemCode == NorwendData::kGold;
                         }));
    // Seen only when the list is empty, which SetCount decides. A replacement explains it first,
    // then a filter, then the page's own reason.
    itemMessage->text = !Wishes.ReplacedFacility.empty() ? TextOf("DIC_NORWEND_FACILITY_REPLACE_NONE")
                        : IsFiltered(type)               ? UIFilterButton::kNothingLeft
                                                         : InventoryTab::Of(type).WhyEmpty();
    if (animaTabBadgeController)
        animaTabBadgeController->SetNumber(BadgeManager::ConvertAnimaToCharacterCount());
    Fill(std::move(items));
    // Reads the list that the table holds, and so must follow Fill.
    const std::size_t stored = StoredFacilities().size();
    UIUtility::SetActive(storedButton, stored != 0);
    UIUtility::SetLabelText(storedButton->FindBelow<Label>(),
                            FormatText(TextOf("DIC_INVENTORY_NOT_INSTALLED"), stored));
    OnListed(Listed());
}

// What can be done with the things of a page. While the player picks some there is less.
void UIInventoryWindowBase::ShowActions(InventoryTabType type) {
    // The accessory page shows no hint even while things are being picked.
    UIUtility::SetActive(pickHint, IsPicking() && type != Type::Accessory);
    UIUtility::SetActive(neededForLabel, type == Type::NorwendFacility && !Wishes.NeededFor.empty());
    neededForLabel->text = Wishes.NeededFor;
    UIUtility::SetActive(modeToggleRoot, CanSwitchMode(type));
    UIUtility::SetActive(sellManyButton, CanSellMany(type));
    UIUtility::SetActive(autoButton, type == Type::Materials && !IsPicking());
}
void UIInventoryWindowBase::UpdateCurrentTab(InventoryTabType type) {
    const InventoryTab& tab = InventoryTab::Of(type);
    // A page just turned to starts at its top; Fill uses this up.
    isRepositionNow_ = true;
    UIUtility::SetActive(filterButton, tab.filterType != InventoryTab::FilterType::None);
    UIUtility::SetActive(sortButton, !tab.sortKeys.empty());
    if (!tab.sortKeys.empty())
        RestoreOrder(tab);
    if (tutorialButton)
        tutorialButton->SetUp(std::string(tab.tutorialKey));
    // Called even if the page has no filter; it then leaves the hidden button as it was.
    UpdateFilterButtonView();
    // Who comes to dismantle something is told of that.
    const bool isToldOtherwise = IsDismantleEquipment && GameSettingsHelper::TutorialDismantleExEquipmentDramaCode();
    if (!tab.tutorialKey.empty() && type != Type::Accessory && !isToldOtherwise)
        TutorialManager::StartMenuTutorial(tab.tutorialKey);
}
void UIInventoryWindowBase::UpdateFilterButtonView() {
    if (const auto filter = InventoryFilterModel::Get().GetFilterByType(InventoryTab::Of(CurrentTabType()).filterType))
        filterButton->UpdateButtonView(IsNarrowed(*filter));
}
void UIInventoryWindowBase::UpdateCurrentTabDisplay(bool resetScrollPosition) {
    isRepositionNow_ = resetScrollPosition;
    // False leaves buttons, order and tutorial alone: the same page is filled again, not turned
    // to.
    ShowInventoryByTab(CurrentTabType(), false);
    UpdateFilterButtonView();
}

void UIInventoryWindowBase::OnLateFrame() {
    // Before the first filling there is no controller, and the width is taken as unchanged, so
    // that only staleness can trigger it.
    const float width = controller_ ? itemsScroll->GetPanel().ViewSize().x : shownWidth_;
    if (!CanUpdateInventoryInfo() || (!isStale_ && width == shownWidth_))
        return;
    // Cleared here as well, because ShowInventoryByTab returns early for some tabs and would
    // otherwise be called again in each frame.
    isStale_ = false;
    UpdateCurrentTabDisplay(isRepositionNow_);
}

// ---- The list

InventoryLists UIInventoryWindowBase::Lists() const {
    // Made anew for each use, so it carries the order and wishes of this moment.
    return {Wishes, sortButton->SortKey(), sortButton->IsDesc(), IsDismantleEquipment};
}
const UIInventoryWindowBase::Items& UIInventoryWindowBase::Listed() const {
    // Static because a reference to it is returned.
    static const Items none;
    return controller_ ? controller_->CurrentTableData() : none;
}

template <class T>
static std::vector<UIInventoryWindowBase::ItemInfo> AsItems(const std::vector<Shared<T>>& things) {
    // Turns lists of a special type into lists of the common one; the things themselves are
    // shared, not copied.
    return {things.begin(), things.end()};
}
template <class Map>
static std::vector<UIInventoryWindowBase::ItemInfo> AllOf(const Map& map) {
    return AsItems(map.Select([](const auto&) { return true; }));
}

UIInventoryWindowBase::Items UIInventoryWindowBase::ItemsOf(InventoryTabType type) const {
    const auto& owned = Inventory::Get();
    switch (type) {
        case Type::Equipment:
            return AsItems(Lists().GetEquipmentInventory());
        case Type::Accessory:
            return AsItems(Lists().GetAccessoryInventory(true));
        case Type::Anima:
            return AsItems(Lists().GetAnimaInventory());
        case Type::NorwendParts:
            return AsItems(Lists().GetNorwendPartsInventory());
        case Type::NorwendBody:
            return AllOf(owned.NorwendBodyInventoryDic);
        case Type::NorwendCover:
            return AllOf(owned.NorwendCoverInventoryDic);
        case Type::NorwendFacility: {
            auto facilities = NorwendFacilityInstallModel::GetFacilityInventory();
            const auto rowOf = [](const auto& item) {
                return NorwendFacilityInstallModel::GetFacilityData(item->ItemCode);
            };
            // Rows without data go first, so the sort below can use them unchecked. In a
            // replacement, what needs more blocks than there is room goes too: with room for 4, a
            // facility of 5 is dropped and one of 4 stays. Disabled ones are dropped as well.
            std::erase_if(facilities, [&](const auto& item) {
                const auto row = rowOf(item);
                return !row || (!Wishes.ReplacedFacility.empty() && (row->requiredBlock > Wishes.ReplacedRoom ||
                                                                     UIInventoryCellBase::ParameterOf(item).Disabled));
            });
            // Stable, so several of one kind keep the order in which the model gave them.
            std::stable_sort(facilities.begin(), facilities.end(), [&](const auto& a, const auto& b) {
                return rowOf(a)->orderInList < rowOf(b)->orderInList;
            });
            return AsItems(facilities);
        }
        default:
            return AsItems(Lists().GetStackedItemInventory(InventoryTab::Of(type).stackCategory));
    }
}

// Of all that the player owns where there is a limit, else of what is listed.
UIInventoryWindowBase::Counts UIInventoryWindowBase::CountsOf(InventoryTabType type, const Items& items) {
    const auto& owned = Inventory::Get();
    switch (type) {
        case Type::Equipment:
            return {owned.EquipmentCount(), Inventory::EquipmentLimit()};
        case Type::Accessory:
            return {owned.AccessoryItemCount(), owned.AccessoryCountLimit};
        case Type::Materials:
            return {owned.MaterialItemCount(), Inventory::MaterialLimit()};
        case Type::NorwendParts:
            return {owned.NorwendPartsInventoryDic.size(), GameSettingsHelper::DefaultLimitNorwendParts()};
        case Type::NorwendFacility:
            return {items.size()};
        // Adds up the counts in both dictionaries, so a filter on the list doesn't change the
        // number. Counts of 3 and 5 give 8, not 2 entries.
        case Type::Anima: {
            std::uint64_t count = 0;
            for (const auto* animas : {&owned.AnimaInventoryDic, &owned.Anima2InventoryDic})
                for (const auto& [code, anima] : *animas)
                    count += anima->Count;
            return {count};
        }
        // A stack counts with its content and anything else as one: stacks of 5 and 7 make 12.
        default: {
            std::uint64_t count = 0;
            for (const auto& item : items) {
                const auto stack = std::dynamic_pointer_cast<StackItemInventoryInfo>(item);
                count += stack ? stack->Count : 1;
            }
            return {count};
        }
    }
}
void UIInventoryWindowBase::SetCount(const Counts& counts, bool isEmpty) {
    // Three formats: without a limit, below it, and at or above it. With a limit of 100, 99 things
    // take the second and 100 the third.
    const char* format = !counts.max                       ? "DIC_CMN_FRACTION_FORMAT4"
                         : *counts.max > counts.displayNum ? "DIC_CMN_FRACTION_FORMAT2"
                                                           : "DIC_CMN_FRACTION_FORMAT3";
    inventoryCountLabel->text = FormatText(TextOf(format), counts.displayNum, counts.max.value_or(0));
    UIUtility::SetActive(itemMessage, isEmpty);
}

void UIInventoryWindowBase::Fill(Items items) {
    // Made at the first filling and again after the window was hidden, since OnHidden drops it.
    if (!controller_) {
        controller_ = Shared<CarouselTableController<ItemInfo>>::Make(*tableView, CellTemplate().GetObject());
        controller_->OnRefreshTableCell.Add(this, &UIInventoryWindowBase::OnRefreshTableCell);
        tableView->AttachController(controller_.get());
    }
    // Remembered so that OnLateFrame notices another width and fills again with the columns that
    // fit it.
    shownWidth_ = itemsScroll->GetPanel().ViewSize().x;
    tableView->SetColumns(ColumnsFor(shownWidth_));
    controller_->SetData(std::move(items));
    // Used up here: a later refresh keeps the position unless someone asks for the top again.
    if (std::exchange(isRepositionNow_, false))
        itemsScroll->ResetPosition();
}
void UIInventoryWindowBase::OnRefreshTableCell(const ItemInfo& item, SceneObject* object) {
    if (auto* cell = object ? object->Find<UIInventoryCellBase>() : nullptr)
        RefreshCell(*cell, item);
}

std::vector<UIInventoryCellBase*> UIInventoryWindowBase::Cells() const {
    // Covers the active cells only, so GetItemCell can return null for a thing that is in the
    // list.
    std::vector<UIInventoryCellBase*> cells;
    if (controller_)
        for (auto* object : controller_->ActiveTableCells())
            if (auto* cell = object->Find<UIInventoryCellBase>())
                cells.push_back(cell);
    return cells;
}
UIInventoryCellBase* UIInventoryWindowBase::GetItemCell(std::uint64_t itemCode) const {
    for (auto* cell : Cells())
        if (cell->ItemCode == itemCode)
            return cell;
    return nullptr;
}
void UIInventoryWindowBase::SelectItem(std::uint64_t code) {
    SelectFirst([code](const ItemInventoryInfo& item) { return item.ItemCode == code; });
}
// A list that has just been made takes its places by the next frame.
void UIInventoryWindowBase::SelectFirst(const Search& isMeant) {
    // The list is searched when the frame comes, not now, so it may have been filled again in
    // between. If nothing matches, the position stays.
    const auto focus = [this, isMeant] {
        const Items& items = Listed();
        const auto item = std::ranges::find_if(items, [&](const auto& info) { return isMeant(*info); });
        if (item != items.end())
            tableView->FocusScrollPosition(itemsScroll.Get(), static_cast<int>(item - items.begin()));
    };
    ComponentExtensions::DelayNextFrame(*this, {this, focus});
}

// ---- Filters and orders

static std::string OrderOf(InventoryTabType type) {
    // The tab's number is part of the saved name, so renumbering the tabs would mix up the
    // players' orders.
    return "InventorySortKeyId." + std::to_string(static_cast<int>(type));
}
static std::string DirectionOf(InventoryTabType type) {
    return "InventorySortOrderDesc." + std::to_string(static_cast<int>(type));
}
// Each page has the order that the player chose there. Whoever picks things for something begins with what fits.
bool UIInventoryWindowBase::KeepsOrder() {
    return !IsPicking() && !Wishes.HasOrder();
}
void UIInventoryWindowBase::RestoreOrder(const InventoryTab& tab) {
    // Goes back to the default, ascending, so whoever picks things starts from that.
    sortButton->Initialize(tab.sortKeys);
    if (!KeepsOrder())
        return;
    // The key is set first, still ascending, and then the direction turns it. A saved LevelDesc
    // with direction 1 becomes Level here and LevelDesc with the next line. A saved key that the
    // page doesn't offer changes nothing.
    sortButton->SetSortKey(static_cast<InventorySortKey>(MyPlayerPrefs::GetInt(OrderOf(tab.type))));
    sortButton->SetIsDesc(MyPlayerPrefs::GetInt(DirectionOf(tab.type)));
}
void UIInventoryWindowBase::OnOrderChosen() {
    // An order chosen while picking holds for this list but isn't saved over the page's own.
    if (KeepsOrder()) {
        MyPlayerPrefs::SetInt(OrderOf(CurrentTabType()), static_cast<int>(sortButton->SortKey()));
        MyPlayerPrefs::SetInt(DirectionOf(CurrentTabType()), sortButton->IsDesc());
    }
    UpdateCurrentTabDisplay(true);
}
void UIInventoryWindowBase::OnSortButtonChange() {
    // Choosing the same key again neither saves nor sends the list back to its top.
    const auto before = sortButton->SortKey();
    sortButton->OnChange();
    if (sortButton->SortKey() != before)
        OnOrderChosen();
}
void UIInventoryWindowBase::OnChangeSortOrder() {
    sortButton->OnChangeSortOrder();
    OnOrderChosen();
}
void UIInventoryWindowBase::OnClickOpenFilterWindow() {
    const auto type = InventoryTab::Of(CurrentTabType()).filterType;
    const auto filter = InventoryFilterModel::Get().GetFilterByType(type);
    // A page without a filter has nothing to open.
    if (!IsOpen() || !filter)
        return;
    // The accessory filter is changed in place, so a copy from before the window opens is compared
    // with it. If both are equal, the list and its position stay.
    if (type == InventoryTab::FilterType::Accessory)
        UIAccessoryFilterWindow::Create({this, [this, filter, before = filter->Duplicate()] {
                                             if (!filter->Equal(*before))
                                                 UpdateCurrentTabDisplay(true);
                                         }});
    else
        UIInventoryFilterWindow::Open(type, {this, [this] { UpdateCurrentTabDisplay(true); }});
}
void UIInventoryWindowBase::OnClickAutoSell() {
    WindowManager::CreateAndOpen(WindowIndex::AutoSellSettingWindow);
}

// They may be far down a list that has an order of its own, and there may be several of a kind.
std::vector<std::uint32_t> UIInventoryWindowBase::StoredFacilities() const {
    std::vector<std::uint32_t> stored;
    // Empty on other pages and during a replacement, which hides the button that leads through
    // them.
    if (CurrentTabType() == Type::NorwendFacility && Wishes.ReplacedFacility.empty())
        for (const auto& item : Listed())
            if (!UIInventoryCellBase::ParameterOf(item).Disabled)
                stored.push_back(item->Serial);
    return stored;
}
void UIInventoryWindowBase::OnClickNextStored() {
    const auto stored = StoredFacilities();
    if (stored.empty())
        return;
    const auto last = std::ranges::find(stored, lastStored_);
    // Goes round: with serials 4, 7 and 9, after 7 comes 9, and after 9 comes 4 again. If the last
    // one is no longer stored, it begins at the front.
    lastStored_ = last == stored.end() || last + 1 == stored.end() ? stored.front() : *(last + 1);
    // Searched by serial, because several of a kind share one item code.
    SelectFirst([serial = lastStored_](const ItemInventoryInfo& item) { return item.Serial == serial; });
}

// ---- What is done with things

// What is part of the Norwend is used in the game menu's editors.
void UIInventoryWindowBase::OnItemUse(const ItemInfo& item) {
    // Stacks have actions of their own and don't need the game menu.
    if (const auto stack = std::dynamic_pointer_cast<StackItemInventoryInfo>(item))
        return InventoryActions::OpenStackItem(stack);
    // Noted now, because the menu may open later, when another tab could be on.
    const auto type = CurrentTabType();
    const Callback<UIGameMenu&> use{this, [this, item, type](UIGameMenu& menu) {
                                        // The matching editor is opened before the item is handed
                                        // to the menu; other pages go straight to the handing
                                        // over.
                                        if (type == Type::NorwendFacility)
                                            menu.OpenInterior();
                                        else if (type == Type::NorwendParts)
                                            menu.OpenExterior();
                                        menu.OpenWithItemInventory(item, this, {});
                                    }};
    // A menu that is already open is used at once; otherwise the same callback waits for it to be
    // shown.
    if (const auto menu = WindowManager::GetWindow<UIGameMenu>(); menu && menu->IsOpen())
        use(*menu);
    else
        WindowManager::ShowGameMenu(use);
}

void UIInventoryWindowBase::ReleaseCharacter(const Shared<AnimaInventoryInfo>& anima) {
    const auto rate =
        LotteryAnimaConvRateTableHelper::GetLotteryAnimaConvRateData(static_cast<std::uint32_t>(anima->Rarity()));
    // If one character takes 50 and the player has 49, nothing is asked or sent. The same goes for
    // a rarity without a rate.
    if (!rate || anima->Count < static_cast<std::uint32_t>(rate->animaToCharacterCount))
        return;
    // The question names how many are used up. The callback holds the anima while the player
    // thinks it over. A refusal is told by TellIfRefused, and a success arrives in
    // OnConvertToCharacter.
    CommonDialogManager::Open_YesNo(
        FormatText(TextOf("DIC_ANIMA_RELEASE_CONFIRM_MESSAGE"), rate->animaToCharacterCount),
        {this, [this, anima] {
             Start(
                 TellIfRefused(InventoryRequests::RequestAnimaToCharacter(*anima), "DIC_ANIMA_RELEASE_ERROR_MESSAGE"));
         }});
}
void UIInventoryWindowBase::OnConvertToCharacter(bool result, std::uint64_t characterCode) {
    // A failed conversion leaves the inventory open.
    if (!result)
        return;
    // Started on the window manager, because this window closes right after and the scene
    // shouldn't depend on it.
    if (const auto manager = WindowManager::GetInstance())
        manager->Start(ShowJoiningCharacter(characterCode, TalkKind::Lottery));
    // Close and not Leave: OnLeft gets false, so a way back set by LeadBackBy doesn't cut in.
    Close();
}
