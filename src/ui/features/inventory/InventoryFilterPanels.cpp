/*
 * Handles the clicks in the filter panels and redraws their buttons. A click handler gives Choose
 * the buttons of its group, the mask and the value for all; Choose changes the mask and lets
 * Refresh show it. The Take methods load and draw the groups that only one panel has. Apart from
 * UICardFilter::Save, the code here changes only the panel and not the model.
 */
#include "InventoryFilterPanels.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "ui/widgets/UIButtonExtentions.h"

COMPONENT(UIInventoryFilterBase);
COMPONENT(UIEquipmentFilter);
COMPONENT(UIAnimaFilter);
COMPONENT(UIEquipmentShopFilter);
COMPONENT(UIPremiumShopFilter);
COMPONENT(UIVotingItemShopFilter);
COMPONENT(UINorwendPartsFilter);
COMPONENT(UICardFilter);

// A click on the button for all clears the group, or chooses all of an empty one.
void UIInventoryFilterBase::Choose(const BoundList<Button>& buttons, std::int32_t& chosen, std::int32_t all) {
    // Button i stands for bit i - 1, and the shift binds tighter than the ^: button 3 turns a mask
    // of 5 into 1. The clicked button is found through Button::current, so this has to run within
    // a click.
    for (std::size_t i = 0; i < buttons.size(); ++i)
        if (buttons.Get(i) == Button::current.Get())
            chosen = i > 0 ? chosen ^ 1 << (i - 1) : chosen == 0 ? all : 0;
    Refresh(buttons, chosen);
}

void UIInventoryFilterBase::Refresh(const BoundList<Button>& buttons, std::int32_t chosen) {
    // A mask of 5 lights buttons 1 and 3. The first lights only at 0, so choosing all values
    // lights the others instead.
    for (std::size_t i = 0; i < buttons.size(); ++i)
        UIButtonExtentions::ShowChosen(buttons[i], i > 0 ? chosen >> (i - 1) & 1 : chosen == 0);
}

void UIInventoryFilterBase::RefreshButtonAll() {
    Refresh(attributeButtons, AttributeFilter);
    Refresh(roleButtons, RoleFilter);
    Refresh(raceButtons, RaceFilter);
    Refresh(rarityButtons, RarityFilter);
    Refresh(equipTypeButtons, EquipTypeFilter);
}

void UIInventoryFilterBase::OnClickAttributeIcon() {
    Choose(attributeButtons, AttributeFilter, AllUpTo(Model::Origin));
}
void UIInventoryFilterBase::OnClickRoleIcon() {
    Choose(roleButtons, RoleFilter, AllUpTo(Model::Trick));
}
void UIInventoryFilterBase::OnClickRaceIcon() {
    Choose(raceButtons, RaceFilter, AllUpTo(Model::Beast));
}
void UIInventoryFilterBase::OnClickRarityIcon() {
    Choose(rarityButtons, RarityFilter, AllUpTo(static_cast<int>(HighestRarity())));
}
void UIInventoryFilterBase::OnClickEquipType() {
    Choose(equipTypeButtons, EquipTypeFilter, AllUpTo(static_cast<int>(Model::eEquipType::Sub)));
}

// ---- Groups that only one panel has

void UIPremiumShopFilter::Take(const Record& record) {
    OtherFilter = record.OtherFilter;
    UIButtonExtentions::ShowChosen(*otherButton, !OtherFilter);
}
void UIPremiumShopFilter::OnClickOther() {
    // A switch and not a mask: 0 becomes 1, and anything else 0.
    OtherFilter = !OtherFilter;
    UIButtonExtentions::ShowChosen(*otherButton, !OtherFilter);
}

void UINorwendPartsFilter::Take(const Record& record) {
    NorwendPartsFilter = record.PartsFilter;
    Refresh(norwendPartsButtons, NorwendPartsFilter);
}
void UINorwendPartsFilter::OnClickNorwendParts() {  // nobody looks for a headquarter unless he says so
    using Kind = Model::eNorwendPartsFilter;
    // Kinds count from 1, hence the - 1 for the bit. Headquarter is left out only here; its own
    // button still toggles it.
    Choose(norwendPartsButtons, NorwendPartsFilter,
           AllUpTo(static_cast<int>(Kind::Option)) & ~(1 << (static_cast<int>(Kind::Headquarter) - 1)));
}

void UICardFilter::Take(const Record& record) {
    CardTypeFilter = record.CardTypeFilter;
    Refresh(cardTypeButtons, CardTypeFilter);
}
void UICardFilter::Save() {
    // Writes two fields in place, so the rest of the saved record survives.
    auto& filter = Model::Get().Card;
    filter.CardTypeFilter = CardTypeFilter;
    filter.RarityFilter = RarityFilter;
}
void UICardFilter::OnClickCardTypeIcon() {
    Choose(cardTypeButtons, CardTypeFilter, AllUpTo(static_cast<int>(Model::eCardType::Hood)));
}
