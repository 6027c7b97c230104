/*
 * Fills the result window of an automatic search and leads the player through its three pages.
 * Setup copies the finds into two lists and shows the experience page; each confirmation then
 * moves page_ on from experience to items to beasts, and one more closes the window. Items and
 * beasts share one page object and one table, so page_ must already name the new page when
 * ShowFinds runs.
 */
#include "UIAutoSearchResult.h"

#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/character/LevelGauge.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/features/lottery/UILotteryResultItemCell.h"
#include "ui/widgets/UIEffectPlace.h"

COMPONENT(UIAutoSearchResultExpCell);
COMPONENT(UIAutoSearchResult);

using namespace Norwend::Zoz;

// The character must still be in the inventory, as it is dereferenced at once; ShowExperience
// drops those for whom this fails. The level before is worked out from the old total experience,
// the level after is the one the character has now.
void UIAutoSearchResultExpCell::Setup(const Learnt& learnt) {
    using Norwend::EffectID;
    const auto& character = *learnt.InventoryInfo();
    const std::uint32_t
        expCode = OrEmpty(character.Data).expCode,
        before = OrEmpty(CharacterExpTableHelper::GetCharacterLevelParamByNowTotalExp(expCode, learnt.OldExp)).level;
    characterCell->GetObject().SetActive(true);
    characterCell->Setup(learnt.InventoryInfo());
    characterCell->SetButtonActive(false);
    characterCell->SetHoldButtonActive(false);
    UIUtility::SetActive(characterCell->stanimaContainer, false);
    nameLabel->text = character.Name;
    addtionalExpLabel->text = FormatText(TextOf("DIC_CMN_FORMAT_ADDITION"), learnt.NewExp - learnt.OldExp);
    beforeLevelLabel->text = std::to_string(before);
    afterLevelLabel->text = std::to_string(character.Level);
    afterMaxLevelLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), character.MaxLevel());
    expBar->SetValue(Norwend::Models::LevelGauge(expCode, character.Expericence));
    // With 10 as the highest level, going from 9 to 10 plays the maximum effect and going from 7
    // to 8 the ordinary one; an unchanged level plays none.
    if (before != character.Level)
        levelEffect->Play(character.Level == character.MaxLevel() ? EffectID::LevelMaxIconEffect
                                                                  : EffectID::LevelUpIconEffect);
}

// Both lists are emptied first, so a second call doesn't add to the finds of the one before.
void UIAutoSearchResult::Setup(const Model& result) {
    items_.clear();
    beasts_.clear();
    for (const auto& item : result.EarnedStackedItems)
        items_.push_back({item.ItemCode, item.Count});
    // Beasts aren't stacked: two with the same code become two entries of one each.
    for (const auto& beast : result.EarnedMonsters)
        beasts_.push_back({beast->ItemCode, 1});
    page_ = Page::Experience;
    expPage->SetActive(true);
    itemPage->SetActive(false);
    ShowExperience(result);
}
void UIAutoSearchResult::ShowExperience(const Model& result) {
    earnedGoldLabel->text = AmountText(result.EarnedGold);
    // A copy, since the result is const and entries are taken out of the list below.
    std::vector<UIAutoSearchResultExpCell::Learnt> learners(result.ExpResults);
    std::erase_if(learners, [](const auto& learnt) { return !learnt.InventoryInfo(); });  // who has gone meanwhile
    learners_.Show(itemTable, resultCellTemplate, learners,
                   [](UIAutoSearchResultExpCell& cell, const auto& learnt) { cell.Setup(learnt); });
}
void UIAutoSearchResult::ShowFinds(const std::vector<Find>& finds, const char* textKey) {
    expPage->SetActive(false);
    itemPage->SetActive(true);
    descriptionLabel->text = TextOf(textKey);
    // The description and the text for an empty list exclude each other, so exactly one of them is
    // switched on.
    descriptionLabel->GetObject().SetActive(!finds.empty());
    nothing->GetObject().SetActive(finds.empty());
    nothing->text = page_ == Page::Items ? "Nothing this time." : "No beasts came along this time.";
    finds_.Show(
        *tableView, resultCell, finds,
        [](UILotteryResultItemCell& cell, const Find& find) { cell.Setup(find.code, find.count, true, false); },
        ListOf(page_));
}
void UIAutoSearchResult::OnClickConfrim() {
    if (page_ == Page::Beasts)
        return Close();
    // The page decides both the list and its heading, so it is read here before page_ moves on.
    const bool isFirst = page_ == Page::Experience;
    page_ = isFirst ? Page::Items : Page::Beasts;
    ShowFinds(isFirst ? items_ : beasts_,
              isFirst ? "DIC_AUTO_SEARCH_RESULT_LABEL_GET_ITEM" : "DIC_AUTO_SEARCH_RESULT_LABEL_GET_BEAST");
}
