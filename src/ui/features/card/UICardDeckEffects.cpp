/*
 * Fills the labels that tell what a deck of cards gives, either as it stands or as it would be
 * with one place changed. Both ways walk the same five values in the same order and end in
 * ShowLines, which hands the attribute bonuses and blessings to their cells. The deck is only
 * read, so a preview changes nothing in it.
 */
#include "UICardDeckEffects.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/CardBlessingData.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICardAttributeBonusCell);
COMPONENT(UICardBlessingCell);
COMPONENT(UICardDeckEffects);

using Norwend::Models::CardInventoryInfo;
using Norwend::Zoz::TextOf;

void UICardAttributeBonusCell::SetUp(const Norwend::Models::CardAttributeBonus& bonus) {
    // With a SetCount of 3 the first three icons are shown and the rest hidden; a larger count
    // than there are icons shows them all.
    for (std::size_t i = 0; i < icons.size(); ++i) {
        UIUtility::SetActive(icons.Get(i), i < bonus.SetCount);
        icons[i].SetCardAttribute(bonus.Attribute);
    }
    titleLabel->text = bonus.Text;
    valueLabel->text = FormatText(TextOf("DIC_EQUIP_BONUS_PERCENTAGE_FORMAT"), bonus.UpPercentage);
}

void UICardBlessingCell::SetUp(const NorwendData::CardBlessingData& data) {
    titleLabel->text = data.name.Str();
    textLabel->text = data.passiveText.Str();
}

// ---- A whole deck

void UICardDeckEffects::Show(const Deck& deck) {
    const auto total = deck.GetTotalAddParameter();
    const std::uint32_t sums[] = {total.Hp, total.PAtk, total.MAtk, total.PDef, total.MDef};
    const std::uint32_t bonuses[] = {total.BHp, total.BPAtk, total.BMAtk, total.BPDef, total.BMDef};
    for (std::size_t i = 0; i < std::size(sums); ++i) {
        UIUtility::SetLabelText(baseLabels.Get(i), AmountText(sums[i]));
        UIUtility::SetLabelText(plusLabels.Get(i), FormatText(TextOf("DIC_CMN_FORMAT_ADDITION"), bonuses[i]));
    }
    ShowLines(deck.GetAttributeBonusList(), deck.GetBlessingList());
}

void UICardDeckEffects::ShowAfter(const Deck& deck, int position, const Deck::Card& card) {
    const auto total = deck.GetTotalAddParameter();
    const std::uint32_t sums[] = {total.Hp, total.PAtk, total.MAtk, total.PDef, total.MDef};
    // Same order as sums, since one index picks the total, the card's value, the label and the
    // arrow.
    static constexpr std::uint32_t (CardInventoryInfo::*kValues[])()
        const = {&CardInventoryInfo::HP, &CardInventoryInfo::PhysicsAttack, &CardInventoryInfo::MagicAtack,
                 &CardInventoryInfo::PhysicsDefense, &CardInventoryInfo::MagicDefense};
    const auto before = deck.CardInfos().at(static_cast<std::size_t>(position));
    for (std::size_t i = 0; i < std::size(sums); ++i) {
        const std::uint32_t old = before ? (*before.*kValues[i])() : 0, now = card ? (*card.*kValues[i])() : 0;
        // Swaps one card's share of the total: with a sum of 500, an old value of 120 and a new
        // one of 80, the label reads 460 in the color for a loss. An empty place counts as 0 on
        // either side. Equal values blank the label, so its color doesn't matter then.
        UIUtility::SetLabelText(baseLabels.Get(i), old == now ? "" : AmountText(sums[i] + now - old));
        UIUtility::SetLabelColor(baseLabels.Get(i), old < now ? colorCViewParamUp : colorCViewParamDown);
        UIUtility::SetSprite(arrows.Get(i),
                             old == now  ? std::string()
                             : old < now ? strCViewArrowUp.Get()
                                         : strCViewArrowDown.Get(),
                             true);
    }
    ShowLines(deck.GetAfterAttributeBonusList(position, card), deck.GetAfterBlessingList(position, card));
}

void UICardDeckEffects::ShowLines(const Deck::Bonuses& bonuses, const Deck::Blessings& blessings) {
    // Cells beyond the list are hidden, so lines of an earlier, longer list don't linger. Entries
    // beyond the cells aren't shown.
    for (std::size_t i = 0; i < bonusCells.size(); ++i) {
        UIUtility::SetActive(bonusCells.Get(i), i < bonuses.size());
        if (i < bonuses.size())
            bonusCells[i].SetUp(bonuses[i]);
    }
    for (std::size_t i = 0; i < blessingCells.size(); ++i) {
        UIUtility::SetActive(blessingCells.Get(i), i < blessings.size());
        if (i < blessings.size())
            blessingCells[i].SetUp(*blessings[i]);
    }
}
