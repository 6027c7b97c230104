/*
 * Holds a set of cards, one main card and a fixed number of others, and works out what they give.
 * Position 0 is the main card and 1 to SubCardMax are the others, in the calls as in Places.
 * Changes write serials and reach the model through Commit, at once or when the caller asks for
 * it. The bonuses, blessings and parameters are computed afresh from the inventory's cards, and
 * the calls for "after" do so on a copy with one card replaced.
 */
#include "BattleFormationCardInfo.h"

#include <algorithm>

#include "engine/Contains.h"
#include "masterdata/CardAttribute.h"
#include "masterdata/CardBlessingData.h"
#include "masterdata/CardData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/lookups/Cards.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"

namespace Norwend::Models {

using Zoz::CardTableHelper;

BattleFormationCardInfo::BattleFormationCardInfo(std::uint32_t formationId, std::uint32_t mainSerial,
                                                 const std::vector<std::uint32_t>& subSerials)
    : FormationID(formationId),
      MainCardSerial(mainSerial),
      SubCardSerials(std::make_shared<std::vector<std::uint32_t>>(subSerials)) {
    // Short lists are filled up with 0 and long ones cut, so that every position up to SubCardMax
    // can be indexed without a check.
    SubCardSerials->resize(SubCardMax);
}

// An entry may be null, which those who read the places have to check.
BattleFormationCardInfo::Places BattleFormationCardInfo::CardInfos() const {
    const auto& inventory = ItemInventoryModel::Get();
    Places cards{inventory.GetCardInfo(MainCardSerial)};
    for (std::size_t i = 0; i < SubCardMax; ++i)
        cards[i + 1] = inventory.GetCardInfo((*SubCardSerials)[i]);
    return cards;
}

// ---- Changes

void BattleFormationCardInfo::Put(int position, std::uint32_t serial) {
    // Below 1 means the main card, and a position beyond the last ends up in the last place. The
    // list is written in place, so teams that share it see the change.
    if (position < 1)
        MainCardSerial = serial;
    else
        (*SubCardSerials)[static_cast<std::size_t>(std::min(position, SubCardMax) - 1)] = serial;
}

// Among the others a card may lie only once, so it is refused even if it is in a different place
// of theirs. The card must not be null. False means that nothing was changed or sent.
bool BattleFormationCardInfo::Change(int position, const Card& card, bool forceComit) {
    const auto& others = *SubCardSerials;
    // The main card may lie among the others too.
    const bool isThere = position < 1 ? card->Serial == MainCardSerial : Contains(others, card->Serial);
    if (isThere)
        return false;
    Put(position, card->Serial);
    if (forceComit)
        Commit();
    return true;
}
void BattleFormationCardInfo::Remove(int position, bool forceComit) {
    // Only 0 is the main card here. A negative position is raised to 1 and empties the first of
    // the others, where Put alone would take the main card.
    Put(position == 0 ? 0 : std::max(position, 1), 0);
    if (forceComit)
        Commit();
}
void BattleFormationCardInfo::RemoveAll(bool forceComit) {
    for (int position = 0; position <= SubCardMax; ++position)
        Put(position, 0);
    // Sent once, after all places are empty, and not for each of them.
    if (forceComit)
        Commit();
}
void BattleFormationCardInfo::Commit() const {
    BattleFormationModel::GetBattleFormationModel().RequestUpdateCardFormation({ToStruct()});
}

bool BattleFormationCardInfo::IsAllEmpty() const {
    return !MainCardSerial && std::all_of(SubCardSerials->begin(), SubCardSerials->end(), std::logical_not<>());
}
// Serial 0 counts as used while any place is empty.
bool BattleFormationCardInfo::IsUsing(std::uint32_t serial) const {
    return serial == MainCardSerial || Contains(*SubCardSerials, serial);
}

// ---- What they give

BattleFormationCardInfo::Places BattleFormationCardInfo::CardInfosWith(int position, const Card& card) const {
    Places cards = CardInfos();
    if (position <= SubCardMax)
        cards[static_cast<std::size_t>(std::max(position, 0))] = card;
    return cards;
}

// Counts the cards of each attribute and leaves out those without any: three Heart and one Rod
// give Heart with 3, then Rod with 1. The order is that of the loop, not of the places.
BattleFormationCardInfo::Bonuses BattleFormationCardInfo::BonusesOf(const Places& cards) {
    using enum NorwendData::CardAttribute;
    Bonuses bonuses;
    for (const auto attribute : {Heart, Sword, Rod, Shield, Hood}) {
        const auto count = std::count_if(cards.begin(), cards.end(), [=](const Card& card) {
            return card && Zoz::OrEmpty(card->Data).attribute == attribute;
        });
        if (count)
            bonuses.emplace_back(attribute, static_cast<std::uint32_t>(count));
    }
    return bonuses;
}
BattleFormationCardInfo::Bonuses BattleFormationCardInfo::GetAfterAttributeBonusList(int position,
                                                                                     const Card& card) const {
    return BonusesOf(CardInfosWith(position, card));
}

// The main card gives its main blessing, the others their second one.
BattleFormationCardInfo::Blessings BattleFormationCardInfo::BlessingsOf(const Places& cards) {
    Blessings blessings;
    for (std::size_t i = 0; i < cards.size(); ++i) {
        const auto& data = Zoz::OrEmpty(cards[i] ? cards[i]->Data : nullptr);
        if (const auto blessing =
                CardTableHelper::GetCardBlessingData(i == 0 ? data.mainBlessingCode : data.subBlessingCode))
            blessings.push_back(blessing);
    }
    return blessings;
}
// Keeps only the blessings whose trigger these characters meet.
BattleFormationCardInfo::Blessings BattleFormationCardInfo::GetBlessingList(
    const std::vector<std::uint64_t>& characterCodes) const {
    Blessings blessings = GetBlessingList();
    std::erase_if(blessings, [&](const auto& blessing) {
        return !CardTableHelper::CheckBlessingTrigger(blessing->blessingTriggerCode, characterCodes);
    });
    return blessings;
}
BattleFormationCardInfo::Blessings BattleFormationCardInfo::GetAfterBlessingList(int position, const Card& card) const {
    return position > SubCardMax ? Blessings() : BlessingsOf(CardInfosWith(position, card));
}

// First adds up the cards, then takes each bonus from the plain sums. The shares are kept apart in
// the B fields, so one bonus never raises another.
BattleFormationCardInfo::TotalParameters BattleFormationCardInfo::GetTotalAddParameter() const {
    TotalParameters total;
    for (const auto& card : CardInfos()) {
        if (!card)
            continue;
        total.Hp += card->HP();
        total.PAtk += card->PhysicsAttack();
        total.PDef += card->PhysicsDefense();
        total.MAtk += card->MagicAtack();
        total.MDef += card->MagicDefense();
    }
    for (const auto& bonus : GetAttributeBonusList()) {
        const auto share = [&](std::uint32_t sum) {
            // Each share is cut to a whole number by itself: 10% and 5% of 199 give 19 + 9 = 28,
            // not the 29 of a single 15%.
            return static_cast<std::uint32_t>(bonus.UpPercentage * static_cast<float>(sum) / 100);
        };
        switch (bonus.Type) {
            using enum CardInventoryInfo::CardParameterType;
            case Hp:
                total.BHp += share(total.Hp);
                break;
            case PAtk:
                total.BPAtk += share(total.PAtk);
                break;
            case MAtk:
                total.BMAtk += share(total.MAtk);
                break;
            case PDef:
                total.BPDef += share(total.PDef);
                break;
            case MDef:
                total.BMDef += share(total.MDef);
                break;
            default:
                break;
        }
    }
    return total;
}
BattleFormationCardInfo::HeroParameters BattleFormationCardInfo::GetHeroAddParameter() const {
    const auto percent = Zoz::GameSettings::Get<std::uint32_t>("CARD_FORMATION_HERO_PERCENT", 0, "100");
    const auto total = GetTotalAddParameter();
    // Multiplied before dividing, as whole numbers would lose the share: 50 * 30 / 100 is 15, but
    // 30 / 100 is 0. Attack is the better of the two kinds, each with its own bonus: 200 + 20
    // physical beats 210 + 0 magic.
    return {(total.Hp + total.BHp) * percent / 100,
            std::max(total.PAtk + total.BPAtk, total.MAtk + total.BMAtk) * percent / 100};
}

}  // namespace Norwend::Models
