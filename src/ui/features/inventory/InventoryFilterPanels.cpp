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

// ---- Anima

void UIAnimaFilter::Setup(const IFilter& filter) {
    const auto& anima = dynamic_cast<const Model::AnimaFilter&>(filter);
    AttributeFilter = anima.AttributeFilter;
    RoleFilter = anima.RoleFilter;
    RaceFilter = anima.RaceFilter;
    RarityFilter = anima.RarityFilter;
    RefreshButtonAll();
}
UIAnimaFilter::Model::AnimaFilter UIAnimaFilter::Chosen() const {
    Model::AnimaFilter filter;
    filter.AttributeFilter = AttributeFilter;
    filter.RoleFilter = RoleFilter;
    filter.RaceFilter = RaceFilter;
    filter.RarityFilter = RarityFilter;
    return filter;
}

// ---- Shops

void UIEquipmentShopFilter::Setup(const IFilter& filter) {
    const auto& equipment = dynamic_cast<const Model::EquipmentShopFilter&>(filter);
    EquipTypeFilter = equipment.EquipTypeFilter;
    RaceFilter = equipment.RaceFilter;
    RefreshButtonAll();
}
UIEquipmentShopFilter::Model::EquipmentShopFilter UIEquipmentShopFilter::Chosen() const {
    Model::EquipmentShopFilter filter;
    filter.EquipTypeFilter = EquipTypeFilter;
    filter.RaceFilter = RaceFilter;
    return filter;
}

void UIPremiumShopFilter::Setup(const IFilter& filter) {
    const auto& premium = dynamic_cast<const Model::PremiumShopFilter&>(filter);
    EquipTypeFilter = premium.EquipTypeFilter;
    RaceFilter = premium.RaceFilter;
    OtherFilter = premium.OtherFilter;
    RefreshButtonAll();
    UIButtonExtentions::EnabledButton(*otherButton, !OtherFilter);
}
UIPremiumShopFilter::Model::PremiumShopFilter UIPremiumShopFilter::Chosen() const {
    Model::PremiumShopFilter filter;
    filter.EquipTypeFilter = EquipTypeFilter;
    filter.RaceFilter = RaceFilter;
    filter.OtherFilter = OtherFilter;
    return filter;
}
void UIPremiumShopFilter::OnClickOther() {
    OtherFilter = !OtherFilter;
    UIButtonExtentions::EnabledButton(*otherButton, !OtherFilter);
}

void UIVotingItemShopFilter::Setup(const IFilter& filter) {
    RaceFilter = dynamic_cast<const Model::VotingItemShopFilter&>(filter).RaceFilter;
    RefreshButtonAll();
}
UIVotingItemShopFilter::Model::VotingItemShopFilter UIVotingItemShopFilter::Chosen() const {
    Model::VotingItemShopFilter filter;
    filter.RaceFilter = RaceFilter;
    return filter;
}

// ---- Parts of the Norwend

void UINorwendPartsFilter::Setup(const IFilter& filter) {
    const auto& parts = dynamic_cast<const Model::NorwendPartsFilter&>(filter);
    NorwendPartsFilter = parts.PartsFilter;
    RarityFilter = parts.RarityFilter;
    Refresh(norwendPartsButtons, NorwendPartsFilter);
    RefreshButtonAll();
}
UINorwendPartsFilter::Model::NorwendPartsFilter UINorwendPartsFilter::Chosen() const {
    Model::NorwendPartsFilter filter;
    filter.PartsFilter = NorwendPartsFilter;
    filter.RarityFilter = RarityFilter;
    return filter;
}
void UINorwendPartsFilter::OnClickNorwendParts() {  // nobody looks for a headquarter unless he says so
    using Kind = Model::eNorwendPartsFilter;
    Choose(norwendPartsButtons, NorwendPartsFilter,
           AllUpTo(static_cast<int>(Kind::Option)) & ~(1 << (static_cast<int>(Kind::Headquarter) - 1)));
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
    Choose(cardTypeButtons, CardTypeFilter, AllUpTo(static_cast<int>(Model::eCardType::Hood)));
}
