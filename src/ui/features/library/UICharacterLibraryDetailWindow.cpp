#include "UICharacterLibraryDetailWindow.h"

#include <algorithm>

#include "CharacterLibraryView.h"
#include "UICharacterLibraryUserReviewList.h"
#include "UIEvolutionInfomation.h"
#include "UIMonsterAcquisition.h"
#include "core/ComponentExtensions.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "masterdata/CharacterData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GENDER.h"
#include "masterdata/IntroductionData.h"
#include "masterdata/ItemData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Library.h"
#include "models/UITextAnalysis.h"
#include "models/character/DummyCharacter.h"
#include "models/inventory/CharacterFiltering.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/inventory/OwnedEquipment.h"
#include "protocol/enum_avatar_index.h"
#include "ui/features/character/CharacterAttribute.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/character/UICharacterCellBase.h"
#include "ui/features/character/UICharacterChangeNameWindow.h"
#include "ui/features/character/UICharacterEquipmentLibrary.h"
#include "ui/features/character/UICharacterOutfit.h"
#include "ui/features/character/UICharacterStats.h"
#include "ui/features/character/UISelectCharacterStyle.h"
#include "ui/features/skill/UISkillInfo.h"
#include "ui/features/story/StoryButtons.h"
#include "ui/features/story/UIStoryWindow.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICharacterLibraryDetailWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Avatar = Norwend::Network::mission_protocol::enum_avatar_index;
using enum CharacterLibraryModel::LibraryCategory;

// ---- Opening and closing

void UICharacterLibraryDetailWindow::OnShown() {
    Follow(ItemInventoryModel::Get().OnUpdateCharacterInventoryInfo, &Me::OnUpdateCharacterInventoryInfo);
}
void UICharacterLibraryDetailWindow::OnHidden() {
    WindowManager::Close(WindowIndex::CharacterLibraryUserReviewList);
}
void UICharacterLibraryDetailWindow::Close() {
    WindowBase::Close();
    ClearAction();
    view->SwitchPreviewMode(false);
}

void UICharacterLibraryDetailWindow::OnClickClose() {
    if (view->IsPreviewMode())
        return view->SwitchPreviewMode(false);
    const auto previous = std::exchange(previousWindow, {});
    OnClickCloseAction.Raise();
    if (previous == WindowIndex::CharacterWindow && character_)
        return LeadToOwn(true);
    Close();
    if (previous && !WindowManager::IsActiveWindow(*previous))
        WindowManager::Open(*previous);
}

// ---- Who it is

UICharacterLibraryDetailWindow::LibraryCategory UICharacterLibraryDetailWindow::Category() const {
    return static_cast<LibraryCategory>(entry_->LibraryData->category);
}
std::uint64_t UICharacterLibraryDetailWindow::Code() const {
    return entry_->LibraryData->code;
}

void UICharacterLibraryDetailWindow::SetUp(const Entry& data, std::uint32_t targetRarity) {
    entry_ = data;
    if (const auto category = Category(); category != Hero && category != Beast && category != Npc && category != Boss)
        throw std::invalid_argument("who isn't a character has another window");
    character_ = nullptr;
    rarities_.clear();
    UIUtility::DeleteObjects(cells_);
    rarityStarsTable->SetRarity(0);
    UIUtility::SetActive(switchCharacterWindowButton, false);
    ShowTabs();
    if (Category() == Npc) {
        const auto& npc = OrEmpty(entry_->GetData<NorwendData::FieldNpcData>());
        view->ShowNpc(npc);
        ShowName(npc.name.Str());
    } else {
        ShowRarities(targetRarity);
        ShowName("");
    }
    RefreshStories();
    ToggleToTab(tabs[static_cast<std::size_t>(currentTab_)].GetObject().IsActive() ? currentTab_ : Tab::Attribute);
}

void UICharacterLibraryDetailWindow::ShowTabs() {
    const bool isOwnable = Category() == Hero || Category() == Beast;
    const bool isObtainable = isOwnable && CharacterTableHelper::IsGetCharacter(Code());
    const bool hasOutfits = isOwnable && !CostumeTableHelper::GetDataListFromBaseCode(Code()).empty();
    const bool isShown[] = {true,         isObtainable, isObtainable, Category() == Beast,
                            isObtainable, isObtainable, hasOutfits};
    for (std::size_t i = 0; i < tabs.size(); ++i)
        UIUtility::SetActive(tabs[i], isShown[i]);
    WhyGrey::EnableButton(evolutionChartButton, isObtainable, "DIC_WHY_NOT_OBTAINABLE");
    WhyGrey::EnableButton(characterReviewButton, isOwnable, "DIC_WHY_NOT_OBTAINABLE");
}

// The player's own character wears the best that he could give it.
static std::vector<std::uint64_t> DressedUp(const CharacterInventoryInfo& owned) {
    auto avatar = owned.CloneAvatars();
    avatar.resize(Avatar::end);
    const auto rarityOf = [](const auto& equipment) { return OrEmpty(equipment->Data).rarity; };
    for (std::uint8_t slot = 0; slot < 2 && !owned.IsMonster; ++slot) {
        const auto choice = OwnedEquipment::GetCharacterSelectableEquipment(owned, slot, false);
        if (choice.empty())
            continue;
        const auto best = *std::max_element(choice.begin(), choice.end(),
                                            [&](const auto& a, const auto& b) { return rarityOf(a) < rarityOf(b); });
        const auto worn = OwnedEquipment::GetCharacterEquipedItem(owned, slot);
        auto& shown = avatar[static_cast<std::size_t>(Avatar::slot1) + slot];
        if (!worn || rarityOf(worn) < rarityOf(best))
            shown = best->ItemCode;
        else if (!shown)
            shown = worn->ItemCode;
    }
    return avatar;
}

static Shared<CharacterInventoryInfo> AtItsBest(const NorwendData::CharacterData& data,
                                                const Shared<CharacterInventoryInfo>& owned) {
    auto record = MakeDummyCharacter(data.code, static_cast<std::uint32_t>(data.gender));
    if (owned) {
        if (data.gender == NorwendData::GENDER::UNDECIDED)
            record.name = owned->Name;
        record.serial = owned->Serial;
        record.avatar = DressedUp(*owned);
    }
    record.avatar[Avatar::uniform] = 0;
    record.level.level = static_cast<std::uint32_t>(data.maxLevel);
    return Shared<CharacterInventoryInfo>::Make(record);
}

void UICharacterLibraryDetailWindow::ShowRarities(std::uint32_t targetRarity) {
    const auto owned = ItemInventoryModel::Get().GetCharacterFromBase(Code());
    const auto rows = CharacterTableHelper::GetRarities(Code());
    for (const auto& row : rows)
        if (row == rows.front() || (row->rarity >= 1 && !(Category() == Hero && row->ungetable)))
            rarities_.push_back(AtItsBest(*row, owned));
    for (const auto& character : rarities_)
        if (Category() == Hero || character == rarities_.front() ||
            character->Data->rarity <= static_cast<std::int32_t>(entry_->Rarity))
            AddCell(character);
    const std::uint32_t known = Category() == Hero ? entry_->OpenedRarity : entry_->Rarity;
    const auto wanted = static_cast<std::int32_t>(targetRarity ? targetRarity : known);
    const auto distance = [=](const auto& cell) { return std::abs(cell->characterInfo->Data->rarity - wanted); };
    const auto nearest = std::min_element(cells_.begin(), cells_.end(),
                                          [&](const auto& a, const auto& b) { return distance(a) < distance(b); });
    if (nearest == cells_.end())
        return view->ShowCharacter(nullptr, true);
    UIUtility::SetToggleValue((*nearest)->toggle, true, false);
    Select((*nearest)->characterInfo);
}

void UICharacterLibraryDetailWindow::AddCell(const Shared<Character>& character) {
    auto& cell = *UIUtility::Instantiate(characterThumbnailTable, smallCharacterCellBase);
    cell.IsCollectByLibrary = Category() == Hero;
    cell.itemDataIcon->ShowLevel = false;
    if (Category() == Boss)
        cell.PreparationShowBossCharacter();
    MarkedPortrait::MarkLooks(*cell.itemDataIcon);
    cell.Setup(character, false, {.toggleGroup = Toggle::kNeighbours, .onTap = {this, &Me::OnTapCell}});
    cells_.emplace_back(cell);
}
void UICharacterLibraryDetailWindow::OnTapCell(UICharacterCellBase& cell) {
    if (cell.characterInfo == character_)
        return;
    Select(cell.characterInfo);
    FillTab();
}

void UICharacterLibraryDetailWindow::Select(const Shared<Character>& character) {
    const bool resetCam = !character_ || character_->Data->rarity == character->Data->rarity;
    character_ = character;
    character_->Avatars[Avatar::uniform] = 0;
    ShowModel(resetCam);
    const std::int32_t rarity = character->Data->rarity;
    rarityStarsTable->SetRarity(Category() == Boss ? 0 : rarity);
    if (character->IsMonster)
        WhyGrey::EnableButton(switchCharacterWindowButton,
                              ItemInventoryModel::Get().HasCharacterByBaseCodeAndRarity(Code(), rarity),
                              "DIC_WHY_NOT_THESE_STARS");
}
void UICharacterLibraryDetailWindow::ShowModel(bool resetCam) {
    Category() == Boss ? view->ShowBoss(*character_) : view->ShowCharacter(character_, resetCam);
}

// The owned character may have put something else on, or have another name.
void UICharacterLibraryDetailWindow::OnUpdateCharacterInventoryInfo(const ItemInventoryModel::Characters&,
                                                                    const Characters& updated) {
    const auto own = std::find_if(updated.begin(), updated.end(), [this](const auto& character) {
        return character_ && character->Data && character->Data->baseCharacterCode == Code();
    });
    if (own == updated.end())
        return;
    for (const auto& character : rarities_) {
        const std::uint64_t costume = character->Avatars[Avatar::uniform];
        character->Avatars = DressedUp(**own);
        character->Avatars[Avatar::uniform] = costume;
    }
    ShowModel(false);
}

// An avatar has the name that the player gave it.
void UICharacterLibraryDetailWindow::ShowName(const std::string& name) {
    const bool isAvatar = character_ && CharacterTableHelper::IsAvatar(character_->Data);
    const auto own = isAvatar ? ItemInventoryModel::Get().GetCharacterFromBase(Code()) : nullptr;
    shownName_ = !name.empty() ? name : own ? own->Name : character_ ? character_->Name : "";
    characterNameLabel->text = shownName_;
    UIUtility::SetActive(characterChangeNameButton, own != nullptr);
}
void UICharacterLibraryDetailWindow::OnClickChangeName() {
    WindowManager::CreateAndOpen<UICharacterChangeNameWindow>(
        {this,
         [this](UICharacterChangeNameWindow& window) {
             window.SetUp(character_, shownName_, {this, [this](const std::string& name) { ShowName(name); }});
         }},
        WindowIndex::CharacterLibraryDetailWindow);
}

// ---- Tabs

void UICharacterLibraryDetailWindow::ToggleToTab(Tab tab) {
    if (!entry_)
        return;
    UIUtility::SetToggleValue(tabs.Get(static_cast<std::size_t>(tab)), true, false);
    ShowTab(tab);
}

// The tab of outfits leads back where the player has come from when he taps it once more.
void UICharacterLibraryDetailWindow::OnTab(Tab tab) {
    const bool isOn = tabs[static_cast<std::size_t>(tab)].IsOn();
    if (entry_ && isOn && tab != currentTab_)
        return ShowTab(tab);
    if (tab == Tab::Outfit && currentTab_ == Tab::Outfit && !isOn)
        ComponentExtensions::DelayNextFrame(*this, {this, [this] {
                                                        if (currentTab_ == Tab::Outfit)
                                                            ToggleToTab(beforeTab_);
                                                    }});
}

void UICharacterLibraryDetailWindow::ShowTab(Tab tab) {
    if (tab != currentTab_) {
        beforeTab_ = std::exchange(currentTab_, tab);
        if (beforeTab_ == Tab::Outfit)
            LeaveOutfits();
    }
    const ObjectOrNull panels[] = {characterAttributeView, characterAbilityView,   skillInfoView,
                                   monsterAcquisitionView, colosseumOperationView, characterEquipmentLibraryView,
                                   characterOutfitView};
    for (std::size_t i = 0; i < std::size(panels); ++i)
        UIUtility::SetActive(panels[i], i == static_cast<std::size_t>(tab));
    ShowStyleButton();
    FillTab();
}

void UICharacterLibraryDetailWindow::FillTab() {
    for (const auto& cell : cells_)
        cell->ShowGrayOutFilter(false);
    if (currentTab_ == Tab::Attribute)
        return characterAttributeView->SetUp(entry_);
    if (!character_)
        return;
    switch (currentTab_) {
        case Tab::Ability:
            character_->ClearParameterInfoCache();
            characterAbilityView->SetUp(character_, UICharacterStats::AbilityCharacterType::LibraryCharacter, true,
                                        true, rarities_);
            characterAbilityView->SetBeastButtonsEnabled(false);
            characterAbilityView->SetStaminaEnabled(false);
            break;
        case Tab::Skill:
            skillInfoView->SetUp(*character_, false, true, true);
            break;
        case Tab::Habitat:
            ShowHabitat();
            break;
        case Tab::ColosseumOperation:
            colosseumOperationView->SetDescription(
                UITextAnalysis::Analysis(OrEmpty(Tables().IntroductionTable.Find(Code())).colosseumOperation));
            break;
        case Tab::Equipments:
            characterEquipmentLibraryView->Initialize(Code());
            break;
        case Tab::Outfit:
            characterOutfitView->SetUp(character_, {this, &Me::OnModelChange}, true);
            break;
        case Tab::Attribute:
            break;
    }
}

void UICharacterLibraryDetailWindow::ShowHabitat() {
    const auto rarityOf = [](const Character& character) { return static_cast<std::uint32_t>(character.Data->rarity); };
    monsterAcquisitionView->Set(Code(), rarityOf(*character_));
    for (const auto& cell : cells_)
        cell->ShowGrayOutFilter(HabitatTableHelper::GetWarpPointList(Code(), rarityOf(*cell->characterInfo)).empty());
}

// ---- Outfits and styles

void UICharacterLibraryDetailWindow::OnModelChange(const Shared<Character>&, std::uint64_t costumeCode) {
    if (currentTab_ != Tab::Outfit || !character_)
        return;
    character_->Avatars[Avatar::uniform] = costumeCode;
    ShowModel(true);
}
void UICharacterLibraryDetailWindow::LeaveOutfits() {
    characterOutfitView->CloseClear();
    if (!character_ || !std::exchange(character_->Avatars[Avatar::uniform], 0))
        return;
    ShowModel(true);
}

void UICharacterLibraryDetailWindow::ShowStyleButton() {
    UIUtility::SetActive(styleButton, Category() == Hero && currentTab_ != Tab::Outfit && character_ &&
                                          CharacterTableHelper::IsShowStyleIcon(character_->Data->originalBaseCode));
}
void UICharacterLibraryDetailWindow::OnClickStyleButton() {
    if (!character_)
        return;
    const auto onClose = [this](const Entry& chosen) {
        if (!chosen)
            return;
        SetUpWithSwitchCharacterWindow(chosen, 0);
        ToggleToTab(Tab::Attribute);
    };
    UISelectCharacterStyle::AskInLibrary(*this, character_->Data->originalBaseCode, {this, onClose});
}

// ---- Ways to more

void UICharacterLibraryDetailWindow::RefreshStories() {
    const StoryButtons buttons{storyButton, crossStoryButton, characterStoryNotification,
                               characterCrossStoryNotification};
    buttons.ShowFor(Category() == Hero && character_ ? character_->Data : nullptr);
}
void UICharacterLibraryDetailWindow::OnClickStory() {
    if (character_)
        UIStoryWindow::OpenStoryWindow(*character_->Data, UIStoryWindow::Tab::MainStory, {this, &Me::RefreshStories});
}
void UICharacterLibraryDetailWindow::OnClickCrossStory() {
    if (character_)
        UIStoryWindow::OpenStoryWindow(*character_->Data, UIStoryWindow::Tab::ClossStory, {this, &Me::RefreshStories});
}
void UICharacterLibraryDetailWindow::ShowEvolutionInfoView() {
    WindowManager::CreateAndOpen<UIEvolutionInfomation>(
        [code = Code()](UIEvolutionInfomation& window) { window.SetUp(code); });
}
void UICharacterLibraryDetailWindow::ShowUIReviewWindow() {
    WindowManager::CreateAndOpen<UICharacterLibraryUserReviewList>(
        [code = Code()](UICharacterLibraryUserReviewList& window) { window.SetUp(code); });
}

// ---- The player's own character

void UICharacterLibraryDetailWindow::SetUpWithSwitchCharacterWindow(const Entry& data, std::uint32_t targetRarity) {
    SetUp(data, targetRarity);
    const auto& owned = ItemInventoryModel::Get();
    const bool isOwned = (Category() == Hero || Category() == Beast) && owned.HasCharacterByBaseCode(Code());
    UIUtility::SetActive(switchCharacterWindowButton, isOwned);
    WhyGrey::EnableButton(  // a beast, as it is owned: a tap on a rarity chooses another one
        switchCharacterWindowButton,
        isOwned && (Category() == Hero ||
                    (character_ && owned.HasCharacterByBaseCodeAndRarity(Code(), character_->Data->rarity))),
        "DIC_WHY_NOT_THESE_STARS");
}

void UICharacterLibraryDetailWindow::LeadToOwn(bool returns) {
    if (character_)
        WindowManager::CreateAndOpen<CharacterWindow>(
            {this, [this, returns](CharacterWindow& window) { ShowOwn(window, returns); }},
            WindowIndex::CharacterLibraryDetailWindow);
}
void UICharacterLibraryDetailWindow::ShowOwn(CharacterWindow& window, bool returns) {
    const auto copies = ItemInventoryModel::Get().GetCharactersFromBase(Code());
    const auto own = std::find_if(copies.begin(), copies.end(), [this](const auto& copy) {
        return Category() == Hero || (copy->Data && copy->Data->rarity == character_->Data->rarity);
    });
    if (own != copies.end()) {
        auto& filter = InventoryFilterModel::Get().Character;
        if (!CharacterFiltering::IsFilteringCharacter(**own, filter)) {
            filter.ClearFilterOnly();
            window.lists->RefreshFilterButton();
        }
        window.lists->ResetCharacterLists(true);
        window.lists->ReSetActiveCharacter((*own)->Serial);
    }
    window.lists->EnableLibrarySwitchButton(true);
    if (returns)
        window.SetToggleActive(window.CurrentTab());
    else if (currentTab_ == Tab::Equipments)
        window.ToggleToEquipmentInfoTab(false);
    else if (currentTab_ == Tab::Skill)
        window.ToggleToSkillInfoTab();
    else
        window.ToggleToStatsTab();
    WindowManager::Close(WindowIndex::CharacterLibraryWindow);  // the list would hide him
    Close();
}
