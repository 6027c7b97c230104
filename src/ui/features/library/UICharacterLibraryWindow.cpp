#include "UICharacterLibraryWindow.h"

#include "UICharacterLibraryDetailWindow.h"
#include "UICharacterLibraryPaginationToggle.h"
#include "UILibraryFilterWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/LibraryTabData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Library.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "ui/features/card/UICardLibraryDetailWindow.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/SpeciesSelector.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICharacterLibraryWindow);

using namespace Norwend::Zoz;
using enum Norwend::Models::CharacterLibraryModel::LibraryCategory;

static Ptr<Norwend::Models::CharacterLibraryModel> Library() {
    const auto manager = CharacterLibraryManager::GetInstance();
    return manager ? &manager->LibraryModel : nullptr;
}

// ---- Opening and closing

void UICharacterLibraryWindow::OnShown() {
    // Whoever chose with the window before may have wanted others.
    for (const auto* tab : {&tabHero, &tabBeast, &tabVIP, &tabMaterial, &tabEquipment, &tabBoss, &tabCard})
        UIUtility::SetActive(*tab, true);
    UIUtility::SetActive(fieldAvatarUseDeckLeaderRoot, false);
    UIUtility::SetActive(fieldServantRoot, false);
    Ask("Collection", "");
}
void UICharacterLibraryWindow::Ask(const std::string& title, const std::string& question) {
    titleLabel->text = title;
    question_ = question;
}

void UICharacterLibraryWindow::OnHidden() {
    if (const auto library = Library(); library && ShouldForceLight)
        for (const auto& hero : library->GetCharacterLibrary(Hero))
            hero->ForceLight = false;
    ShouldForceLight = ShouldExclusionUnplayable = false;
}

void UICharacterLibraryWindow::OnWake() {
    if (auto* view = table->ViewBoundsWidget())
        view->onChangeSize = {this, &UICharacterLibraryWindow::FitColumns};
}
void UICharacterLibraryWindow::FitColumns() {
    table->SetColumns(std::clamp(table->ViewBoundsWidget()->Width() / std::max<int>(tableCellWidth, 1), 5, 8));
    table->Reposition();
}

void UICharacterLibraryWindow::Close() {
    if (controller_)
        std::exchange(controller_, nullptr)->Dispose();
    WindowBase::Close();
}

void UICharacterLibraryWindow::ClearAction() {
    WindowBase::ClearAction();
    OnTapCell.Clear();
    OnRefreshCell.Clear();
    OnTapDefaultDeckLeader.Clear();
    OnTapNonUseServant.Clear();
}

void UICharacterLibraryWindow::TemporirityDisplay(bool show) {
    WindowBase::TemporirityDisplay(show);
    if (show)
        table->Reposition();
}

void UICharacterLibraryWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
    WindowManager::Delete({WindowIndex::CharacterLibraryDetailWindow, WindowIndex::EquipmentLibraryDetailWindow});
}

// ---- Tabs

Ref<Toggle> UICharacterLibraryWindow::TabOf(LibraryCategory category) const {
    switch (category) {
        case Hero:
            return tabHero;
        case Beast:
            return tabBeast;
        case Npc:
            return tabVIP;
        case Equipment:
            return tabEquipment;
        case Material:
            return tabMaterial;
        case Boss:
            return tabBoss;
        case Card:
            return tabCard;
        default:
            return nullptr;
    }
}

void UICharacterLibraryWindow::Setup(LibraryCategory category) {
    const auto tab = TabOf(category);
    if (!tab)
        return;
    tab->Set(false, false);  // the list is made anew even where the tab was open before
    tab->Set(true);
}

// False while the tab is only switched off.
bool UICharacterLibraryWindow::BeginTab(LibraryCategory category) {
    if (!TabOf(category)->IsOn())
        return false;
    category_ = category;
    UIUtility::SetActive(speciesTab, category == Hero);
    UIUtility::SetActive(beastSpeciesSelector, category == Beast);
    UIUtility::SetActive(materialTabs, category == Material);
    UIUtility::SetActive(equipmentFilterButton, category == Equipment);
    UIUtility::SetActive(cardOptionsRoot, category == Card);
    return true;
}

void UICharacterLibraryWindow::ShowHeroTab() {
    if (!BeginTab(Hero))
        return;
    auto& species = species_.try_emplace({Hero, 0}, static_cast<std::uint32_t>(Model::Species::Human)).first->second;
    const auto library = Library();
    for (auto& toggle : speciesToggles) {
        const auto toggleSpecies = static_cast<Model::Species>(toggle.PageId.Get());
        UIUtility::SetActive(toggle, library && !library->GetCharacterLibraryDatasBySpecies(toggleSpecies).empty());
        toggle.OnValueChange = {this, &UICharacterLibraryWindow::ShowHeroCharacterLibrary};
        toggle.toggle->Set(toggle.PageId == species, false);
    }
    ShowHeroCharacterLibrary(species);
}

void UICharacterLibraryWindow::ShowMonsterTab() {
    const auto tabs = LibraryTableHelper::GetSpeciesTabs(static_cast<std::uint32_t>(Beast));
    if (!BeginTab(Beast) || tabs.empty())
        return;
    const std::uint32_t species = species_.try_emplace({Beast, 0}, tabs.front()->species).first->second;
    beastSpeciesSelector->Setup(tabs, {this, &UICharacterLibraryWindow::ShowCharacterLibrary}, species);
    ShowCharacterLibrary(species);
}

static bool IsAnything(const Norwend::Models::CharacterLibraryData&) {
    return true;
}
void UICharacterLibraryWindow::ShowVipTab() {
    if (BeginTab(Npc))
        ShowEntries(&IsAnything);
}
void UICharacterLibraryWindow::ShowBossTab() {
    if (BeginTab(Boss))
        ShowEntries(&IsAnything);
}

void UICharacterLibraryWindow::ShowEquipLibraryTab() {
    if (!BeginTab(Equipment))
        return;
    const auto& filter = Norwend::Models::InventoryFilterModel::Get().LibraryEquipment;
    ShowEntries([&](const auto& entry) {
        const auto item = entry.template GetData<NorwendData::ItemData>();
        return item && filter.IsFilteringLibData(*item, entry.Status);
    });
    equipmentFilterButton->UpdateButtonView(filter.IsFiltering());
}

void UICharacterLibraryWindow::OnClickEquipmentFilter() {
    WindowManager::CreateAndOpen<UILibraryFilterWindow>(
        Callback<UILibraryFilterWindow&>(this, [this](UILibraryFilterWindow& window) {
            window.Setup(UILibraryFilterWindow::LibraryFilterType::Equipment);
            window.ActionOnClose = {this, [this](WindowBase&) { ShowEquipLibraryTab(); }};
        }));
}

// ---- Materials, by pages of sections

void UICharacterLibraryWindow::ShowToggles(const Toggles& toggles, const std::vector<Section>& sections,
                                           std::uint32_t chosen, const Callback<std::uint32_t>& onChosen) {
    for (std::size_t i = 0; i < toggles.size(); ++i) {
        auto& toggle = toggles[i];
        const bool isUsed = i < sections.size();
        toggle.OnValueChange = isUsed ? onChosen : Callback<std::uint32_t>();
        toggle.GetObject().SetActive(isUsed);
        if (!isUsed)
            continue;
        toggle.PageId = sections[i].first;
        toggle.label->text = sections[i].second;
        toggle.toggle->Set(sections[i].first == chosen, false);
    }
}

void UICharacterLibraryWindow::ShowMaterialLibraryTab() {
    const auto pageList = LibraryTableHelper::GetPages(static_cast<std::uint32_t>(Material));
    if (!BeginTab(Material) || pageList.empty())
        return;
    const std::uint32_t page = page_.try_emplace(Material, pageList.front()).first->second;
    std::vector<Section> sections;
    for (const std::uint32_t number : pageList)
        sections.emplace_back(number, TextOf("DIC_INVENTORY_TUB_MATERIAL") + " " + std::to_string(sections.size() + 1));
    ShowToggles(paginations, sections, page, {this, &UICharacterLibraryWindow::ShowPaginatedTab});
    ShowPaginatedTab(page);
}

void UICharacterLibraryWindow::ShowPaginatedTab(std::uint32_t page) {
    const auto tabs = LibraryTableHelper::GetSpeciesTabs(static_cast<std::uint32_t>(category_), page);
    if (tabs.empty())
        return;
    page_[category_] = page;
    const std::uint32_t species = species_.try_emplace({category_, page}, tabs.front()->species).first->second;
    std::vector<Section> sections;
    for (const auto& tab : tabs)
        sections.emplace_back(tab->species, tab->name.Str());
    ShowToggles(pages, sections, species, {this, &UICharacterLibraryWindow::ShowCharacterLibrary});
    ShowCharacterLibrary(species);
}

// ---- The list

static const char* WhyEmpty(UICharacterLibraryWindow::LibraryCategory category) {
    switch (category) {
        case Equipment:
            return UIFilterButton::kNothingLeft;
        case Card:
            return "You haven't had a card yet.";
        case Boss:
            return "No boss has a page here yet.";
        default:
            return "Nobody has a page here yet.";
    }
}

// How much of it the player knows, and how he gets the rest.
static const char* HowToFill(UICharacterLibraryWindow::LibraryCategory category) {
    switch (category) {
        case Hero:
            return "{0} of {1} heroes have joined you. Ring the Summoning Bell to meet the others.";
        case Beast:
            return "{0} of {1} beasts known. Beat one, and it gets its page.";
        case Npc:
            return "{0} of {1} people met. Talk to the others, wherever they live.";
        case Material:
            return "{0} of {1} materials found. Gather the others in the field, or win them.";
        case Equipment:
            return "{0} of {1} pieces found. Quests, lotteries and your Workbench have the others.";
        case Boss:
            return "{0} of {1} bosses beaten. Raids lead to the others.";
        case Card:
            return "Quests and lotteries have the missing ones.";
        default:
            return "";
    }
}
// Other styles of a hero stand behind the first one.
bool UICharacterLibraryWindow::HasPage(const Entry& entry) const {
    if (category_ != Hero)
        return true;
    const auto hero = entry->Data ? CharacterTableHelper::GetBaseCharacterData(entry->Data.LibraryCode) : nullptr;
    return hero && (!hero->originalBaseCode || hero->originalBaseCode == hero->baseCharacterCode) &&
           (!ShouldExclusionUnplayable || CharacterTableHelper::IsGetCharacter(hero->baseCharacterCode));
}
void UICharacterLibraryWindow::ShowProgress(const Model::Entries& entries) {
    const auto known = std::count_if(entries.begin(), entries.end(), [](const Entry& entry) {
        return entry->HasAnyOpenedRarity || entry->Status == Model::LibraryDataStatus::Open;
    });
    const bool isAll = known == std::ssize(entries);
    progressLabel->text = !question_.empty() ? question_
                          : isAll            ? "You know them all!"
                                             : FormatText(HowToFill(category_), known, entries.size());
    UIUtility::SetActive(progressLabel, !question_.empty() || (!entries.empty() && !ShouldForceLight));
}

template <class F>
void UICharacterLibraryWindow::ShowEntries(F isShown) {
    const auto library = Library();
    if (!library)
        return;
    auto entries = library->GetCharacterLibrary(category_);
    std::erase_if(entries, [this](const Entry& entry) { return !HasPage(entry); });
    ShowProgress(entries);
    std::erase_if(entries, [&](const Entry& entry) { return !isShown(*entry); });
    UIUtility::SetActive(emptyLabel, entries.empty());
    emptyLabel->text = WhyEmpty(category_);
    const bool areCards = category_ == Card;
    if (controller_ && areCards != areCardsListed_)
        std::exchange(controller_, nullptr)->Dispose();
    areCardsListed_ = areCards;
    if (!controller_) {
        controller_ = Shared<CarouselTableController<Entry>>::Make(
            *table, areCards ? cardTableCellPrefab.Original().GetObject() : tableCellPrefab.Original().GetObject());
        controller_->OnRefreshTableCell.Add(this, &UICharacterLibraryWindow::OnRefreshTableCell);
        table->AttachController(controller_.get());
    }
    controller_->SetData(std::move(entries));
    scrollView->ResetPosition();
}

void UICharacterLibraryWindow::OnRefreshTableCell(const Entry& entry, SceneObject* object) {
    if (areCardsListed_)
        return object->Get<UICardLibraryTableCell>().Initialize(entry, {this, &UICharacterLibraryWindow::OnClickCell});
    auto& cell = object->Get<UICharacterCell>();
    cell.OnShowDetailWindow.Clear();
    cell.OnShowDetailWindow.Add(this, &UICharacterLibraryWindow::OnClickCell);
    cell.Initialize(entry);
    OnRefreshCell.Raise(entry, cell);
}

void UICharacterLibraryWindow::ShowHeroCharacterLibrary(std::uint32_t species) {
    species_[{Hero, 0}] = species;
    if (const auto library = Library(); library && ShouldForceLight)
        for (const auto& hero : library->GetCharacterLibrary(Hero))
            hero->ForceLight = true;
    ShowEntries([=](const auto& entry) { return entry.Data.LibrarySectionCode == species; });
}

void UICharacterLibraryWindow::ShowCharacterLibrary(std::uint32_t species) {
    species_[{category_, page_[category_]}] = species;
    ShowEntries([=](const auto& entry) { return entry.Data && entry.Data.LibrarySectionCode == species; });
}

void UICharacterLibraryWindow::ShowCardTab() {
    if (!BeginTab(Card))
        return;
    isDisplayOpenedCards_ = false;
    LoadCardLibrary();
}

void UICharacterLibraryWindow::OnClickCardFilter() {
    isDisplayOpenedCards_ = !isDisplayOpenedCards_;
    LoadCardLibrary();
}

void UICharacterLibraryWindow::LoadCardLibrary() {
    const auto library = Library();
    const auto cards = library ? library->GetCharacterLibrary(Card) : Model::Entries();
    const auto isOpen = [](const auto& card) { return card.Status == Model::LibraryDataStatus::Open; };
    cardFilterButtonLabel->text =
        TextOf(isDisplayOpenedCards_ ? "DIC_LIBRARY_CARD_FILTER_OPENED" : "DIC_LIBRARY_CARD_FILTER_ALL");
    cardAllCountLabel->text = std::to_string(cards.size());
    cardOpendCountLabel->text =
        std::to_string(std::count_if(cards.begin(), cards.end(), [&](const Entry& card) { return isOpen(*card); }));
    ShowEntries([&](const auto& card) { return !isDisplayOpenedCards_ || isOpen(card); });
}

// ---- Details

static NorwendData::INorwendItemData ItemOf(const UICharacterLibraryWindow::Entry& entry) {
    if (const auto equipment = entry->GetData<NorwendData::ItemData>())
        return *equipment;
    if (const auto material = entry->GetData<NorwendData::StackItem>())
        return *material;
    return {};
}

void UICharacterLibraryWindow::OpenDetail(const Entry& entry) {
    const auto category = static_cast<LibraryCategory>(entry->LibraryData->category);
    const bool opensAlways = category == Hero || category == Equipment || category == Card;
    if (!opensAlways && entry->Status == Model::LibraryDataStatus::Unknown)
        return CommonDialogManager::Open_Ok(TextOf(ItemOf(entry) ? "DIC_WHY_NOT_FOUND" : "DIC_WHY_NOT_MET"));
    if (category == Card)
        UICardLibraryDetailWindow::Open(entry,
                                        areCardsListed_ ? controller_->CurrentTableData() : std::vector<Entry>{entry});
    else
        OpenEntry(entry, true);
}
void UICharacterLibraryWindow::OpenEntry(const Entry& entry, bool leadsToOwn) {
    if (const auto item = ItemOf(entry)) {
        ItemDetails::Open(item, {});
        return;
    }
    WindowManager::CreateAndOpen<UICharacterLibraryDetailWindow>([=](UICharacterLibraryDetailWindow& window) {
        leadsToOwn ? window.SetUpWithSwitchCharacterWindow(entry, 0) : window.SetUp(entry, 0);
        window.ToggleToTab(UICharacterLibraryDetailWindow::Tab::Attribute);
    });
}
