/*
 * Picks and orders the cards for a list. Filter returns a new list of those that pass, while Sort
 * rearranges the given one. The arithmetic on keys needs the layout of CardSortKey: from Default
 * on, an odd number is a rising way and the next even one the same way falling.
 */
#include "CardSorting.h"

#include <algorithm>

#include "core/Extensions.h"
#include "masterdata/CardData.h"
#include "models/formation/BattleFormationModel.h"

namespace Norwend::Models {

// Brings a falling key to the odd number before it: LevelDesc is 4 and gives 3, Level is 3 and
// stays. None and numbers outside the enum give Default.
CardSortKey CardSorting::Rising(CardSortKey key) {
    const auto number = static_cast<std::int32_t>(key);
    if (number < 1 || key > CardSortKey::ParamMDefDesc)
        return CardSortKey::Default;
    return static_cast<CardSortKey>(number - (number + 1) % 2);
}
CardSortKey CardSorting::Directed(CardSortKey key, bool isDescending) {
    return static_cast<CardSortKey>(static_cast<std::int32_t>(Rising(key)) + isDescending);
}

// ---- What is shown

static bool Has(std::int32_t mask, std::uint32_t value) {
    // An empty mask lets everything pass. Otherwise bit value - 1 decides, so value 3 needs the
    // mask bit worth 4, and value 0 wraps round to bit 31.
    return !mask || static_cast<std::uint32_t>(mask) >> ((value - 1) & 31) & 1;
}

CardSorting::Cards CardSorting::Filter(const Cards& cards, const CardFilter& filter) {
    // The name itself isn't converted, so the text is looked for in both scripts.
    const std::string hiragana = Extensions::ToHiragana(filter.NameFilter),
                      katakana = Extensions::ToKatakana(filter.NameFilter);
    Cards shown;
    for (const auto& card : cards) {
        const auto attribute = static_cast<std::uint32_t>(Zoz::OrEmpty(card->Data).attribute);
        const std::string name = card->Name();
        if (Has(filter.CardTypeFilter, attribute) && Has(filter.RarityFilter, card->Rarity()) &&
            (name.find(hiragana) != name.npos || name.find(katakana) != name.npos))
            shown.push_back(card);
    }
    return shown;
}

// ---- In which order

namespace {

// Each card is valued once, before sorting, and not again at every comparison. The cards[0] in
// decltype isn't evaluated, so an empty list is fine.
template <class F>
void SortBy(CardSorting::Cards& cards, bool isDescending, F valueOf) {
    using Entry = std::pair<decltype(valueOf(*cards[0])), Shared<CardInventoryInfo>>;
    std::vector<Entry> entries;
    for (const auto& card : cards)
        entries.emplace_back(valueOf(*card), card);
    std::stable_sort(entries.begin(), entries.end(), [=](const Entry& a, const Entry& b) {
        // Falling swaps the operands instead of reversing the result, which keeps equal cards in
        // their order both ways.
        return isDescending ? b.first < a.first : a.first < b.first;
    });
    std::transform(entries.begin(), entries.end(), cards.begin(), [](const Entry& entry) { return entry.second; });
}

// Makes hiragana and katakana, and capital and small letters, sort as one.
std::string DictionaryForm(const CardInventoryInfo& card) {
    std::string name = Extensions::ToHiragana(card.Name());
    for (char& c : name)
        if (c >= 'A' && c <= 'Z')
            c = static_cast<char>(c + 'a' - 'A');
    return name;
}

// A double holds every 32-bit number exactly, so one return type serves whole numbers and the
// float bonus alike.
double ValueOf(const CardInventoryInfo& card, CardSortKey way) {
    switch (way) {
        using enum CardSortKey;
        case Level:
            return card.Level();
        case Rarity:
            return card.Rarity();
        case TotalParameter:
            return card.SortTotalValue();
        case TotalParameterBonus:
            return card.ParameterBonus;
        case GetedAt:
            return card.Serial;
        case ParamHp:
            return card.HP();
        case ParamPAtk:
            return card.PhysicsAttack();
        case ParamMAtk:
            return card.MagicAtack();
        case ParamPDef:
            return card.PhysicsDefense();
        case ParamMDef:
            return card.MagicDefense();
        default:
            return 0;
    }
}

}  // namespace

void CardSorting::Sort(Cards& cards, CardSortKey key) {
    if (key <= CardSortKey::None || key > CardSortKey::ParamMDefDesc)
        return;
    const CardSortKey way = Rising(key);
    const bool isDescending = IsDescending(key);
    const auto& decks = BattleFormationModel::GetBattleFormationModel();
    // IsUsingCard is compared first and the total second, so DefaultDesc puts cards in use on top,
    // the strongest first.
    if (way == CardSortKey::Default)
        SortBy(cards, isDescending, [&](const CardInventoryInfo& card) {
            return std::pair(decks.IsUsingCard(card.Serial), card.SortTotalValue());
        });
    else if (way == CardSortKey::Name)
        SortBy(cards, isDescending, DictionaryForm);
    else
        SortBy(cards, isDescending, [=](const CardInventoryInfo& card) { return ValueOf(card, way); });
}

}  // namespace Norwend::Models
