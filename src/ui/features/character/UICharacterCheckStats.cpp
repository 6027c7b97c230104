/*
 * Tries out level, rarity and equipment on private copies of a character and shows the battle
 * power that results. SetUp makes the copies, then dresses them, then chooses the first rarity.
 * Each slider writes its value and ends in ResetCheckStatsScreen, which reads only current_. Level
 * and equipment go to every copy, so a change of rarity just moves current_ to a copy that already
 * has them.
 */
#include "UICharacterCheckStats.h"

#include <algorithm>

#include "UIAbilityList.h"
#include "UICharacterStatsCell.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ItemData.h"
#include "masterdata/LimitBreakData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/library/CharacterLibraryManager.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using EquipmentType = CharacterStats::EquipmentType;
using LabelType = UICharacterStatsCell::LabelType;

COMPONENT(UICharacterCheckStats);

// Never below 1, even if no limit break row is found, so the level slider can't end before its
// start.
static int HighestLevelOf(const UICharacterCheckStats::Character& character) {
    return std::max(1, static_cast<int>(OrEmpty(character.MaxLimitBreakData()).maxLevel));
}

void UICharacterCheckStats::SetUp(const Characters& characters) {
    characterInventoryInfos_.clear();
    for (const auto& character : characters) {
        const auto copy = character->Clone();
        copy->IsLibrary = true;
        // Cleared after IsLibrary is set, so that parameters cached before that change aren't used
        // for the copy.
        copy->ClearParameterInfoCache();
        copy->SetMinLevel();
        // Both equipment types need a place: a list of 0 or 1 grows to 2, a longer one keeps its
        // size.
        copy->Equipments.resize(std::max<std::size_t>(copy->Equipments.size(), 2));
        characterInventoryInfos_.push_back(copy);
    }
    // The list must not be empty and must run from the lowest rarity to the highest, because its
    // two ends become the limits of the rarity slider. The equipment below is looked up through
    // current_, so this has to be set first.
    current_ = characterInventoryInfos_.front();
    SetUpEquipment(EquipmentType::MAIN);
    SetUpEquipment(EquipmentType::SUB);
    characterRaritySliderCell->SetUp(OrEmpty(current_->Data).rarity,
                                     OrEmpty(characterInventoryInfos_.back()->Data).rarity, 0,
                                     LabelType::RARITY_FORMAT);
    characterRaritySliderCell->onUpdateSliderPoint = {this, &UICharacterCheckStats::ChooseRarity};
    ChooseRarity(OrEmpty(current_->Data).rarity);
}

// ---- Level and rarity

void UICharacterCheckStats::ChooseRarity(int rarity) {
    // If no copy has this rarity, current_ stays as it was.
    for (const auto& character : characterInventoryInfos_)
        if (OrEmpty(character->Data).rarity == rarity)
            current_ = character;
    const auto* library = CharacterLibraryManager::GetInstance().Get();
    characterDataIcon->IsShowQuestionMark = library && !library->IsOpenedRarity(OrEmpty(current_->Data));
    characterDataIcon->Setup(*current_->Data);
    const int highest = HighestLevelOf(*current_);
    // The highest level depends on the rarity, so the slider gets new limits each time but starts
    // at the level the copy has.
    levelSliderCell->SetUp(1, highest, static_cast<int>(current_->Level), LabelType::DEFAULT);
    levelSliderCell->onUpdateSliderPoint = {this, &UICharacterCheckStats::ChooseLevel};
    checkStatsMaxLevel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), highest);
    ResetCheckStatsScreen();
}
void UICharacterCheckStats::ChooseLevel(int level) {
    for (const auto& character : characterInventoryInfos_)
        character->SetLevel(static_cast<std::uint32_t>(level));
    ResetCheckStatsScreen();
}

// ---- Equipment, one piece of each rarity

static UICharacterCheckStats::Items EquipmentOf(const UICharacterCheckStats::Character& character, EquipmentType type) {
    UICharacterCheckStats::Items items;
    // The first row found for a rarity stands for it. Rows of rarity 3, 1, 3 leave the first 3 and
    // the 1, which the sort below turns into 1, 3.
    for (const auto& item : ItemTableHelper::GetCharacterEquippableItems(OrEmpty(character.Data).baseCharacterCode,
                                                                         static_cast<std::uint32_t>(type)))
        if (std::none_of(items.begin(), items.end(), [&](const auto& known) { return known->rarity == item->rarity; }))
            items.push_back(item);
    std::stable_sort(items.begin(), items.end(), [](const auto& a, const auto& b) { return a->rarity < b->rarity; });
    return items;
}

void UICharacterCheckStats::SetUpEquipment(EquipmentType type) {
    const auto items = EquipmentOf(*current_, type);
    auto& cell = type == EquipmentType::MAIN ? *mainEquipmentSliderCell : *subEquipmentSliderCell;
    auto& icon = type == EquipmentType::MAIN ? *mainEquipmentDataIcon : *subEquipmentDataIcon;
    UIUtility::SetActive(cell, !items.empty());
    UIUtility::SetActive(icon, !items.empty());
    if (items.empty())
        return;
    // The items are sorted, so the first and the last give the limits.
    cell.SetUp(items.front()->rarity, items.back()->rarity, 0, LabelType::RARITY_FORMAT);
    cell.onUpdateSliderPoint = {this, [this, type](int rarity) { Wear(type, rarity); }};
    Wear(type, items.front()->rarity);
}
void UICharacterCheckStats::Wear(EquipmentType type, int rarity) {
    // A slider from 1 to 3 can stop at 2 although only pieces of 1 and 3 exist. Then nothing
    // matches and the former piece stays on.
    for (const auto& item : EquipmentOf(*current_, type)) {
        if (item->rarity != rarity)
            continue;
        for (const auto& character : characterInventoryInfos_)
            character->SetEquipment(*item, type);
        (type == EquipmentType::MAIN ? *mainEquipmentDataIcon : *subEquipmentDataIcon).Setup(*item);
        ResetCheckStatsScreen();
    }
}

void UICharacterCheckStats::ResetCheckStatsScreen() {
    abilityList->SetUp(*current_, UIAbilityList::Kind::Main);
    checkStatsBattlePowerLabel->text = AmountText(BattlePowerUtility::GetCharacterBattlePower(current_.get()));
}
