/*
 * Shows the player's characters in a list narrowed by purpose, tab, species and a toggle, and
 * passes on the one he selects. The public Setup variants differ in the test of who fits; all end
 * in the private Setup, which stores it and chooses the tabs. Changes only mark the list as stale,
 * and OnFrame draws it once, however many came together. Drawing filters, thins out, sorts and
 * groups, in that order, and each step relies on the one before.
 */
#include "UICharacterListWindow.h"

#include <algorithm>
#include <map>

#include "core/settings/MyPlayerPrefs.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "masterdata/CharacterData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Campaigns.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Library.h"
#include "models/equipment/EquipmentLimitBreakModel.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "ui/widgets/SpeciesSelector.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICharacterListWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Facility = Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;
using Effect = Norwend::Network::mission_protocol::enum_stackeditem_effect_type;

static constexpr const char* SaveProducibleMessageKey = "SAVE_PRODUCIBLE_ONLY";

// ---- What it is for

void UICharacterListWindow::Setup(const OnSelected& onSelectedCharacter, const Purpose& purpose) {
    // The facility decides who fits: for producing equipment those who can produce it, for anima
    // enhancement those with a nonzero animaEnhanceCode, and for anything else everybody.
    Setup(onSelectedCharacter, purpose, {this, [type = purpose.facilityType](const Character& character) {
                                             const auto& data = OrEmpty(character.Data);
                                             return type == Facility::product_equipment ? data.canProduceEquipment
                                                    : type == Facility::anima_enhance_character
                                                        ? data.animaEnhanceCode != 0
                                                        : true;
                                         }});
}
void UICharacterListWindow::SetupEquipSmithing(const OnSelected& onSelectedCharacter) {
    Setup(onSelectedCharacter,
          {.titleText = TextOf("DIC_EQUIP_PLEASE_SELECT_CHARACTER"), .facilityType = Facility::product_equipment});
}
void UICharacterListWindow::SetupUseExpItem(const OnSelected& onSelectedCharacter,
                                            const NorwendData::StackItem& useItem) {
    const Purpose purpose{.titleText = TextOf("DIC_INVENTORY_USE_ORB_TITLE"), .isVisibleLevel = true};
    // A special_exp item asks the orb group table about each character, and a beast_exp item fits
    // monsters only. Items with another effect fit everyone.
    Setup(onSelectedCharacter, purpose, {this, [item = Ptr(&useItem)](const Character& character) {
                                             return item->effectType == Effect::special_exp
                                                        ? CharacterOrbGroupTableHelper::CanUseOrb(item->id,
                                                                                                  character.Data)
                                                        : item->effectType != Effect::beast_exp || character.IsMonster;
                                         }});
}

void UICharacterListWindow::Setup(const OnSelected& onSelectedCharacter, const Purpose& purpose,
                                  const Func<bool, const Character&>& isFitting) {
    // Purpose and test are stored first, because Fitting below already calls the test.
    purpose_ = purpose;
    isFitting_ = isFitting;
    titleLabel->text = purpose.titleText;
    characterList->OnSelectedCharacter = onSelectedCharacter;
    characterList->onShowCell = {this, &UICharacterListWindow::OnShowCell};
    BadgeManager::UpdateCampaignTarget(CampaignTableHelper::FacilityToCampaignType(purpose.facilityType));

    const bool isSmithing = purpose.facilityType == Facility::product_equipment;
    UIUtility::SetActive(producibleOnlyToggle, isSmithing);
    // The saved choice counts only for smithing. Elsewhere the toggle is switched off even though
    // it is hidden, since GroupsToShow reads its state without asking for the purpose.
    producibleOnlyToggle->Set(isSmithing && MyPlayerPrefs::GetInt(SaveProducibleMessageKey), false);
    // If only monsters fit, their tab alone is shown and selected. If nobody fits, the hero tab
    // remains, so that one tab is on and the empty text has a place.
    const bool hasHeroes = !Fitting(false).empty(), hasMonsters = !Fitting(true).empty();
    UIUtility::SetActive(heroTab, hasHeroes || !hasMonsters);
    UIUtility::SetActive(monsterTab, hasMonsters);
    heroTab->Set(hasHeroes || !hasMonsters, false);
    monsterTab->Set(!heroTab->IsOn(), false);
    const Callback<std::uint32_t> onSpecies(this, [this](std::uint32_t) { OnChangeTab(); });
    // Starts with species 0, which GroupsToShow takes as no restriction.
    speciesSelector->Setup(LibraryTableHelper::GetSpeciesTabs(2), onSpecies, 0);
    OnChangeTab();
}

Ref<SceneObject> UICharacterListWindow::BringIntoView(const Character& character) {
    // Finds only what has been drawn: right after Setup the list still waits for the next frame.
    const auto cell = characterList->BringIntoView(character);
    return cell ? Ref(cell->GetObject()) : nullptr;
}

// ---- Who is shown

UICharacterListWindow::Characters UICharacterListWindow::Fitting(bool areMonsters) const {
    // Characters without Data are left out here, which is why the later steps may dereference Data
    // unchecked.
    return ItemInventoryModel::Get().CharacterInventoryInfoDic.Select([&](const auto& character) {
        return character->Data && character->IsMonster == areMonsters && isFitting_(*character);
    });
}

// Of each character the one with the highest rarity, the first of several.
static void KeepTheBest(std::vector<Shared<CharacterInventoryInfo>>& characters) {
    std::map<std::uint64_t, std::int32_t> rarities;
    const auto rarityOf = [&](const auto& one) -> std::int32_t& { return rarities[one->Data->baseCharacterCode]; };
    // A first pass finds the highest rarity for each base character; a new entry in the map starts
    // at 0.
    for (const auto& one : characters)
        rarityOf(one) = std::max(rarityOf(one), one->Data->rarity);
    std::erase_if(characters, [&](const auto& one) {
        const bool isBest = one->Data->rarity == rarityOf(one);
        // The entry drops to -1 once its best is found, so later equals no longer match. Rarities
        // 4, 5, 5, 3 of one character leave just the first 5.
        if (isBest)
            rarityOf(one) = -1;  // found
        return !isBest;
    });
}

// Other purposes have no badge. For smithing the result is also a filter: GroupsToShow drops those
// with None when the toggle is on.
UICharacterListWindow::BadgeType UICharacterListWindow::BadgeOf(const Character& character) const {
    if (purpose_.facilityType == Facility::weapon_training)
        return EquipmentLimitBreakModel::CreateEquipLimitBreakBadgeType(character);
    if (purpose_.facilityType == Facility::product_equipment)
        return EquipSmithingModel::Get().CreateEquipSmithingBadgeType(EquipSmithingCharacterPositionInfo(character));
    return BadgeType::None;
}

// Those for whom there are enough materials stand in one group, beasts only once.
UICharacterListWindow::Groups UICharacterListWindow::GroupsToShow() {
    const bool areMonsters = monsterTab->IsOn(), areProducible = producibleOnlyToggle->IsOn();
    Characters characters = Fitting(areMonsters);
    if (areMonsters && speciesSelector->SelectedSpecies())
        std::erase_if(characters, [species = speciesSelector->SelectedSpecies()](const auto& one) {
            return static_cast<std::uint32_t>(one->Data->species) != species;
        });
    // This must precede KeepTheBest. If a character is owned with rarity 5 but no badge and with
    // rarity 4 and a badge, the latter remains; the other way round he would vanish altogether.
    if (areProducible)
        std::erase_if(characters, [this](const auto& one) { return BadgeOf(*one) == BadgeType::None; });
    // With the toggle on, only monsters are thinned out and heroes keep their duplicates; with it
    // off, the purpose decides.
    if (areProducible ? areMonsters : !purpose_.isShowPluralDuplicate)
        KeepTheBest(characters);
    // Stable, so characters of equal rank keep their order from the inventory. With the toggle on
    // heroes are ranked by code alone and monsters by species and then code; otherwise species
    // comes first and then the base character.
    std::stable_sort(characters.begin(), characters.end(), [=](const auto& one, const auto& other) {
        const auto rank = [=](const auto& character) {
            const auto& data = *character->Data;
            return areProducible ? std::pair(areMonsters ? data.species : 0, data.code)
                                 : std::pair(data.species, data.baseCharacterCode);
        };
        return rank(one) < rank(other);
    });
    Groups groups;
    for (const auto& one : characters) {
        // A new group begins whenever the species differs from the previous one, so the sorting
        // above is needed to keep a species together: 1, 1, 2 gives two groups. With the toggle on
        // all get 0 and share one group.
        const std::int32_t species = areProducible ? 0 : one->Data->species;
        if (groups.empty() || groups.back().species != species)
            groups.push_back({species});
        groups.back().places.push_back({one, one->Data});
    }
    return groups;
}

void UICharacterListWindow::DrawTable() {
    const Groups groups = GroupsToShow();
    UIUtility::SetActive(emptyLabel, groups.empty());
    emptyLabel->text =
        TextOf(producibleOnlyToggle->IsOn() ? "DIC_EQUIP_CREATE_NOT_ENOUGH_FOR_ANYBODY" : "DIC_CHARACTER_LIST_NOBODY");
    // The mark is used up here: only the first drawing after a change of tab or toggle starts from
    // the top, and an update of the inventory doesn't ask for it.
    characterList->Show(groups, std::exchange(isFromStart_, false));
}

void UICharacterListWindow::OnShowCell(UICharacterListCell& cell) {
    const auto& character = *cell.characterInfo;
    // Asked anew each time a cell is shown, so mask and label follow the character that the cell
    // holds now.
    const bool isDisabled = purpose_.disableSelector(character);
    cell.itemDataIcon->ShowLevel = purpose_.isVisibleLevel;
    cell.SetupDisabledMask(isDisabled);
    cell.SetupFrontLabel(isDisabled, purpose_.disableText);
    cell.ShowBadge(BadgeOf(character));
    if (purpose_.facilityType == Facility::weapon_training)
        cell.ShowSaleBadge();
}

// ---- While it is open

void UICharacterListWindow::OnShown() {
    // The camera takes no input while the list is open; OnHidden gives it back.
    CameraUtil::SetCameraEnableInteractive(false);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &Me::OnUpdateInventory);
    // Before the first Setup there is no test, and Fitting would call an empty one, so nothing is
    // marked for drawing until then.
    isStale_ = static_cast<bool>(isFitting_);  // also for who comes back to it
}
void UICharacterListWindow::OnHidden() {
    CameraUtil::SetCameraEnableInteractive(true);
}
void UICharacterListWindow::OnFrame() {
    // The mark is cleared before drawing, so a change reported during it leads to another drawing
    // in the next frame.
    if (std::exchange(isStale_, false))
        DrawTable();
}
void UICharacterListWindow::OnUpdateInventory() {
    isStale_ = static_cast<bool>(isFitting_);
}
void UICharacterListWindow::OnChangeTab() {
    // Species can be chosen for monsters only, and a choice left over from that tab has no effect
    // on heroes.
    UIUtility::SetActive(speciesSelector, monsterTab->IsOn());
    isStale_ = isFromStart_ = true;
}
void UICharacterListWindow::OnClickProducibleOnlyToggle() {
    // Ignores the toggle while the window is closed or the toggle is hidden, so that the value
    // Setup forces on it for other purposes isn't saved over the player's choice.
    if (!IsOpen() || !producibleOnlyToggle->GetObject().IsActive())
        return;
    MyPlayerPrefs::SetInt(SaveProducibleMessageKey, producibleOnlyToggle->IsOn());
    isStale_ = isFromStart_ = true;
}
