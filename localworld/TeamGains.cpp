/*
 * Works out what a team gains from its cards and its formation. The constructor collects the
 * heroes and the deck, adds up the cards in Sums and keeps those blessings whose trigger the
 * heroes meet. Afterwards BlessingsOf picks from them for one character, and At reads the effect
 * of one place in the formation.
 */
#include "TeamGains.h"

#include <algorithm>
#include <array>
#include <map>
#include <set>

#include "localworld/WorldTables.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/CardAttribute.h"
#include "masterdata/CardAttributeBonusData.h"
#include "masterdata/CardBlessingData.h"
#include "masterdata/CardBlessingTargetData.h"
#include "masterdata/CardBlessingTriggerData.h"
#include "masterdata/CardData.h"
#include "masterdata/CardGlowData.h"
#include "masterdata/CardParameterData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/lookups/Cards.h"
#include "models/card/CardInventoryInfo.h"
#include "protocol/card_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using namespace NorwendData;
using Norwend::Zoz::CardTableHelper;
using Norwend::Zoz::FirstRow;

static const NorwendDatabasePartial2& Cards() {
    return *WorldTables().PartialData2;
}

// At its level, and with what refining has added.
static std::uint32_t Grown(const card_struct& card, std::uint32_t value, std::uint32_t glowCode) {
    // Without a row for the card's level the value stays as it is. The fraction is dropped here
    // and again after the bonus, so the order of the two steps matters: 333 at 1.25 goes on as
    // 416, not 416.25.
    const auto glow = FirstRow(Cards().CardGlowTable.Find(glowCode), &CardGlowData::level, card.level.level);
    const auto grown = static_cast<std::uint32_t>((glow ? glow->magnification : 1) * static_cast<float>(value));
    return static_cast<std::uint32_t>((card.parameter_bonus / 100 + 1) * static_cast<float>(grown));
}

namespace {

// What cards add together: as much as the client shows of a deck.
class Sums {
public:
    void Add(const card_struct& card) {
        const auto row = FirstRow(Cards().CardTable, &CardData::code, card.code);
        const auto values =
            row ? FirstRow(Cards().CardParameterTable, &CardParameterData::cardParameterCode, row->parameterCode)
                : nullptr;
        // A card without its rows adds nothing and doesn't count towards a set either.
        if (!values)
            return;
        ++sets_[row->attribute];
        sums_[kHealth] += Grown(card, values->hp, values->hpGlowCode);
        sums_[kAttack] += Grown(card, values->physicsAttack, values->paGlowCode);
        sums_[kMagic] += Grown(card, values->magicAttack, values->maGlowCode);
    }
    std::uint32_t Health() const { return WithSets(kHealth); }
    // The better of the two kinds, each with its own sets, and not their sum.
    std::uint32_t Attack() const { return std::max(WithSets(kAttack), WithSets(kMagic)); }

private:
    // The order is that of upParameter in the bonus table, less one; kValues is just the size of
    // the array.
    enum Value : std::size_t { kHealth, kAttack, kMagic, kValues };  // the tables count from 1

    // Each bonus is taken from the bare sum and not from what earlier sets have added, so the
    // order of the attributes doesn't matter: 2000 with 10 and 5 percent is 2000 + 200 + 100 =
    // 2300.
    std::uint32_t WithSets(Value value) const {
        std::uint32_t sum = sums_[value];
        for (const auto& [attribute, count] : sets_) {
            const auto set = FirstRow(Cards().CardAttributeBonusTable, &CardAttributeBonusData::attribute, attribute);
            if (!set || set->upParameter != value + 1)
                continue;
            const float steps[] = {set->magnification1, set->magnification2, set->magnification3, set->magnification4,
                                   set->magnification5};
            // An attribute is in sets_ only once a card has been added, so count is at least 1 and
            // the index can't fall below 0. One card takes the first step, five or more the fifth.
            const float percent =
                Norwend::Models::CardAttributeBonus::ToPercentage(steps[std::min<std::size_t>(count, 5) - 1]);
            sum += static_cast<std::uint32_t>(percent * static_cast<float>(sums_[value]) / 100);
        }
        return sum;
    }
    std::array<std::uint32_t, kValues> sums_{};
    std::map<CardAttribute, std::size_t> sets_;
};

}  // namespace

// A good deck makes a team a quarter stronger. His client may say anything: each hero and each card counts once.
TeamGains::TeamGains(Player& player, const battleformation_struct& team) : formation_(team.formation_code) {
    // The deck that the player has stored under this formation goes before the one that came with
    // the team.
    const auto own = player.belongings.teams.cards.find(team.formation_id);
    const formation_card_struct& deck = own == player.belongings.teams.cards.end() ? team.formation_card : own->second;
    std::vector<std::uint32_t> serials = deck.sub_card_serials;
    // The min keeps resize from adding empty serials to a short list. The main card is appended
    // after the cut, so that it can't be cut off.
    serials.resize(std::min<std::size_t>(serials.size(), WorldSetting("CARD_FORMATION_SUB_MAX")));
    serials.push_back(deck.main_card_serial);
    std::set<std::uint32_t> members, cards;
    // Must be complete before the first call of Bless, which judges triggers by the whole team.
    // Serials that he doesn't own, or that came before, are left out.
    Norwend::Zoz::Rows<CharacterData> heroes;
    for (const auto& slot : team.slots)
        if (const auto* hero = player.belongings.FindCharacter(slot.serial); hero && members.insert(slot.serial).second)
            if (const auto row = WorldTables().CharacterTable.Find(hero->code))
                heroes.push_back(row);
    Sums sums;
    // 0 is an empty place in the deck. A main card that is also named among the others counts
    // once, and still as the main one, since it is told by its serial and not by its position.
    for (const std::uint32_t serial : serials)
        if (const auto* card = serial ? player.belongings.FindCard(serial) : nullptr;
            card && cards.insert(serial).second) {
            sums.Add(*card);
            Bless(*card, serial == deck.main_card_serial, heroes);
        }
    // In 64 bits, so that the product with a large sum doesn't overflow before it is divided. At
    // 20 percent, 1234 becomes 24680 / 100 = 246.
    const std::uint64_t percent = WorldSetting("CARD_FORMATION_HERO_PERCENT");
    health = static_cast<std::int32_t>(sums.Health() * percent / 100);
    attack = static_cast<std::int32_t>(sums.Attack() * percent / 100);
}
void TeamGains::Bless(const card_struct& card, bool isMain, const Norwend::Zoz::Rows<CharacterData>& heroes) {
    const auto row = FirstRow(Cards().CardTable, &CardData::code, card.code);
    // The same card may bless differently as the main one and as one of the others.
    const std::uint32_t code = !row ? 0 : isMain ? row->mainBlessingCode : row->subBlessingCode;
    const auto blessing = FirstRow(Cards().CardBlessingTable, &CardBlessingData::blessingCode, code);
    // OrEmpty lets the search go on when there is no blessing; the condition below then turns it
    // down.
    const auto trigger = FirstRow(Cards().CardBlessingTriggerTable, &CardBlessingTriggerData::blessingTriggerCode,
                                  OrEmpty(blessing).blessingTriggerCode);
    if (blessing && trigger && CardTableHelper::IsMetBy(*trigger, heroes))
        blessings_.push_back(blessing);
}
// The trigger was settled for the team in Bless; here the target is tested for one character. A
// skill that two blessings give is listed twice.
std::vector<std::uint32_t> TeamGains::BlessingsOf(std::uint64_t character) const {
    std::vector<std::uint32_t> skills;
    for (const auto& blessing : blessings_) {
        const auto target = FirstRow(Cards().CardBlessingTargetTable, &CardBlessingTargetData::blessingTargetCode,
                                     blessing->blessingTargetCode);
        if (target && CardTableHelper::Helps(*target, WorldTables().CharacterTable.Find(character)))
            skills.insert(skills.end(), blessing->passiveSkillCodes.begin(), blessing->passiveSkillCodes.end());
    }
    return skills;
}

Gain TeamGains::At(std::uint32_t slot) const {
    const auto row = WorldTables().BattleFormationTable.Find(formation_);
    // Slots count from 1, so slot 1 reads characterInfo[0]. An unknown formation, slot 0 or one
    // behind the last gains nothing.
    if (!row || !slot || slot > row->characterInfo.size())
        return {};
    const auto& place = row->characterInfo[slot - 1];
    return Gain::Of(static_cast<std::uint32_t>(place.effect), place.effectValue);
}

}  // namespace LocalWorld
