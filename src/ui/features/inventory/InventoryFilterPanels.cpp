#include "InventoryFilterPanels.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "ui/widgets/UIButtonExtentions.h"

COMPONENT(UIEquipmentFilter);
COMPONENT(UICardFilter);

// A click on the button for all clears the group, or chooses all of an empty one.
void UIInventoryFilterBase::Choose(const BoundList<Button>& buttons, std::int32_t& chosen, std::int32_t all) {
    for (std::size_t i = 0; i < buttons.size(); ++i)
        if (buttons.Get(i) == Button::current.Get())
            chosen = i > 0 ? chosen ^ 1 << (i - 1) : chosen == 0 ? all : 0;
    Refresh(buttons, chosen);
}

void UIInventoryFilterBase::Refresh(const BoundList<Button>& buttons, std::int32_t chosen) {
    for (std::size_t i = 0; i < buttons.size(); ++i)
        UIButtonExtentions::EnabledButton(buttons[i], i > 0 ? chosen >> (i - 1) & 1 : chosen == 0);
}

void UIInventoryFilterBase::RefreshButtonAll() {
    Refresh(raceButtons, RaceFilter);
    Refresh(rarityButtons, RarityFilter);
    Refresh(equipTypeButtons, EquipTypeFilter);
}

void UIInventoryFilterBase::OnClickRaceIcon() {
    Choose(raceButtons, RaceFilter, (1 << Model::Beast) - 1);
}
void UIInventoryFilterBase::OnClickRarityIcon() {
    Choose(rarityButtons, RarityFilter, (1 << static_cast<int>(HighestRarity())) - 1);
}
void UIInventoryFilterBase::OnClickEquipType() {
    Choose(equipTypeButtons, EquipTypeFilter, (1 << static_cast<int>(Model::eEquipType::Sub)) - 1);
}

void UIEquipmentFilter::Setup(const IFilter& filter) {
    const auto& equipment = dynamic_cast<const Model::EquipmentFilter&>(filter);
    EquipTypeFilter = equipment.EquipTypeFilter;
    RaceFilter = equipment.RaceFilter;
    RarityFilter = equipment.RarityFilter;
    RefreshButtonAll();
}

UIEquipmentFilter::Model::EquipmentFilter UIEquipmentFilter::Chosen() const {
    Model::EquipmentFilter filter;
    filter.EquipTypeFilter = EquipTypeFilter;
    filter.RaceFilter = RaceFilter;
    filter.RarityFilter = RarityFilter;
    return filter;
}

// ---- Cards

void UICardFilter::Setup(const IFilter& filter) {
    const auto& cards = dynamic_cast<const Model::CardFilter&>(filter);
    CardTypeFilter = cards.CardTypeFilter;
    RarityFilter = cards.RarityFilter;
    Refresh(cardTypeButtons, CardTypeFilter);
    RefreshButtonAll();
}

UICardFilter::Model::CardFilter UICardFilter::Chosen() const {
    Model::CardFilter filter;
    filter.CardTypeFilter = CardTypeFilter;
    filter.RarityFilter = RarityFilter;
    return filter;
}

void UICardFilter::Save() {
    auto& filter = Model::Get().Card;
    filter.CardTypeFilter = CardTypeFilter;
    filter.RarityFilter = RarityFilter;
}

void UICardFilter::OnClickCardTypeIcon() {
    Choose(cardTypeButtons, CardTypeFilter, (1 << static_cast<int>(Model::eCardType::Hood)) - 1);
}
