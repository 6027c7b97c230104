/*
 * Draws the places of a team as demanded, closed or free, and later marks which demands are met.
 * Each of the three states passes through the private Show, which resets the whole place; a demand
 * then adds its callback and picture. ShowSuccess relies on the demand kept there.
 */
#include "UIRegulationTeamFormationIcon.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/RegulationCategoryType.h"
#include "masterdata/RegulationTeamIconData.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Characters.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UIRegulationTeamFormationIcon);

void UIRegulationTeamFormationIcon::Show(const TeamRegulation& regulation,
                                         const BoundList<UIRegulationTeamFormationIcon>& places,
                                         const Callback<const Demand&>& onClick) {
    const auto& demands = regulation.Demands();
    const auto capacity = regulation.Capacity();
    // Demands come first, even beyond the capacity. With 2 demands, a capacity of 4 and 6 places,
    // 0 and 1 show demands, 2 and 3 are free, 4 and 5 closed. Without a capacity none is closed.
    for (std::size_t i = 0; i < places.size(); ++i)
        if (i < demands.size())
            places[i].Setup(demands[i], onClick);
        else if (capacity && i >= *capacity)
            places[i].SetUpClosed();
        else
            places[i].Initialization();
}

void UIRegulationTeamFormationIcon::Setup(const Demand& demand, const Callback<const Demand&>& onClick) {
    // Must come before the callback is stored, because Show clears it.
    Show(&demand, false);
    onClick_ = onClick;
    ShowPicture(demand);
}

void UIRegulationTeamFormationIcon::Show(const Demand* demand, bool isClosed) {
    // Kept as a copy, so the place does not depend on the list of the regulation.
    demand_ = demand ? std::optional(*demand) : std::nullopt;
    onClick_ = {};
    UIButtonExtentions::LetReact(*this, demand != nullptr);
    UIUtility::SetActive(icon, false);
    UIUtility::SetActive(categorySprite, false);
    UIUtility::SetActive(validityFilter, false);
    UIUtility::SetActive(invalidityFilter, demand && demand->isBan);
    // On for any demand but a ban, until ShowSuccess knows more.
    UIUtility::SetActive(touchFilter, demand && !demand->isBan);
    UIUtility::SetActive(capacitySprite, isClosed);
    UIUtility::SetActive(freeSprite, !demand && !isClosed);
}

void UIRegulationTeamFormationIcon::ShowPicture(const Demand& demand) {
    const auto& row =
        RegulationTeamIconTableHelper::GetRegulationTeamIcon(static_cast<std::uint32_t>(demand.category), demand.value);
    // A sprite from the table wins; only without one is the value read as a person.
    if (!row.spriteName.Str().empty()) {
        UIUtility::SetActive(categorySprite, true);
        UIUtility::SetSprite(categorySprite, row.spriteName.Str());
        return;
    }
    using Category = TeamRegulation::Category;
    // CharacterCode names one exact character; in any other category the value is taken for a base
    // code.
    const auto person = demand.category == Category::CharacterCode
                            ? CharacterTableHelper::GetCharacterData(demand.value)
                            : CharacterTableHelper::GetBaseCharacterData(demand.value);
    // An unknown code leaves both pictures off, as Show has set them.
    if (!person)
        return;
    UIUtility::SetActive(icon, true);
    icon->Setup(*person);
}

// A ban shows all the time that it is one.
void UIRegulationTeamFormationIcon::ShowSuccess(bool isMet) {
    if (!demand_ || demand_->isBan)
        return;
    using enum NorwendData::RegulationCategoryType;
    const auto category = demand_->category;
    // Kinds for which a tap can find somebody. The hint goes once the demand is met: the two
    // filters below are never on together.
    const bool canSearch = category == CharacterBaseCode || category == Gender || category == Species ||
                           category == Attribute || category == Roll;
    UIUtility::SetActive(validityFilter, isMet);
    UIUtility::SetActive(touchFilter, !isMet && canSearch);
}

void UIRegulationTeamFormationIcon::OnClickCell() {
    // A free or closed place has no demand, and its tap goes nowhere.
    if (demand_)
        onClick_(*demand_);
}
