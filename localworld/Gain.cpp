/*
 * Adds up the bonuses that skills, worn pieces, accessories, inborn values and costumes give, and
 * turns them into the flat additions and factors of a Gain. Each function that makes a Gain by
 * adding fills a Promises of its own, which keeps one sum per effect number, and reads the result
 * through Kept at the end. Percentages of one effect are therefore added before they become a
 * factor: 10 and 20 give 1.3, not 1.32. WithRaisedSkills stands apart: it changes skill codes in a
 * copy of the hero, and OfHero doesn't call it, so its result has to be passed to OfHero if raised
 * skills are to count.
 */
#include "Gain.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <map>

#include "core/constants/UserFlagKey.h"
#include "engine/Contains.h"
#include "localworld/WorldTables.h"
#include "masterdata/AccessoryAbilityData.h"
#include "masterdata/AccessoryEquipmentData.h"
#include "masterdata/AccessoryLevelData.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/EquipmentBoardData.h"
#include "masterdata/EquipmentBoardEffectData.h"
#include "masterdata/EquipmentSlotEnhanceData.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/Rows.h"
#include "masterdata/SkillData.h"
#include "protocol/enum_effecttype.h"
#include "protocol/enum_item_code_token.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::FirstRow;
using Effect = enum_effecttype;

namespace {

// What is promised in all, by an enum_effecttype.
class Promises {
public:
    void Add(std::uint32_t effect, double value) {
        // Values that blessings raise have the numbers of those that skills raise, and so much more.
        constexpr std::uint32_t kOfBlessings = Effect::blessing_rate_hp - Effect::rate_hp;
        // An effect within this range is never stored under its own number, so looking it up by
        // that number finds nothing. The shift holds only while both ranges list their effects in
        // the same order.
        const bool isOfBlessing = effect >= Effect::blessing_rate_hp && effect <= Effect::blessing_rate_all_status_up;
        sums_[isOfBlessing ? effect - kOfBlessings : effect] += value;
    }
    void AddSkill(std::uint32_t code, std::uint64_t character);
    void AddPiece(const equip_item_struct& piece, bool isBeast);
    void AddAccessories(const std::vector<accessory_item_struct>& accessories);
    Gain Kept() const {
        constexpr float kHalvesBlows = 200;  // so many points of defence
        // Flat defence is scaled so that 200 points become 1. Damage received works against
        // defence as a divisor: -20 percent gives a rate of 0.8 and so 1.25 times the defence.
        // Rate never returns less than 0.1, so this can't divide by zero.
        return {.moreHealth = Sum({Effect::add_hp}),
                .moreAttack = Sum({Effect::add_physics_attack, Effect::add_magic_attack}),
                .moreDefence = Sum({Effect::add_physics_defence, Effect::add_magic_defence}) / kHalvesBlows,
                .health = Rate({Effect::rate_hp}),
                .attack = Rate({Effect::rate_physics_attack, Effect::rate_magic_attack}),
                .defence = Rate({Effect::rate_physics_defence, Effect::rate_magic_defence}) /
                           Rate({Effect::blessing_receive_dmg_rate}),
                .pace = Rate({Effect::rate_move_speed}),
                .wits = Rate({Effect::rate_intellect})};
    }

private:
    using Effects = std::initializer_list<std::uint32_t>;
    // Takes the sum that lies farthest from zero and doesn't add the listed effects together: 10
    // for physical and -15 for magic attack give -15. On a tie the one listed first stays, and
    // effects that nobody promised count as 0.
    float Sum(Effects effects) const {  // of that kind of blows of which more is said
        double most = 0;
        for (const std::uint32_t effect : effects)
            if (const auto sum = sums_.find(effect); sum != sums_.end() && std::abs(sum->second) > std::abs(most))
                most = sum->second;
        return static_cast<float>(most);
    }
    // Turns percent into a factor: 25 becomes 1.25, while -95 would become 0.05 and is held at
    // 0.1.
    float Rate(Effects effects) const {
        constexpr float kLeast = 0.1f;  // whatever is taken from him, he still stands and walks
        return std::max(1 + Sum(effects) / 100, kLeast);
    }
    void AddRunes(std::uint32_t board, const equipboardslot_struct& open);

    std::map<std::uint32_t, double> sums_;
};

// Skills with any other filter type are for everybody. One that is meant for a people needs a
// known character, so an unknown code fails the test.
bool IsFor(const NorwendData::PassiveSkillData& skill, std::uint64_t character) {
    constexpr std::uint32_t kPeople = 2;
    const auto who = WorldTables().CharacterTable.Find(character);
    return skill.targetFilterType != kPeople ||
           (who && Contains(skill.targetFilterParam, static_cast<std::uint64_t>(who->species)));
}
// One code can have several rows. Each is tested and added by itself, so a skill may work in part
// for a character.
void Promises::AddSkill(std::uint32_t code, std::uint64_t character) {
    for (const auto& row : WorldTables().PassiveSkillTable.Find(code))
        if (IsFor(row, character))
            Add(row.effectType, row.effectValue);
}

// With what its place has been raised to, and what is worn below it. Runes in percent raise the piece alone.
void Promises::AddPiece(const equip_item_struct& piece, bool isBeast) {
    using NorwendData::ArmorParam;
    // Ties each flat effect to the percentage that raises it and to the column of ArmorParam that
    // feeds it. The base values and the final step of AddPiece both go through this table, so a
    // new value needs just one more row.
    static constexpr struct {
        std::uint32_t effect, rate;
        std::int32_t ArmorParam::*value;
    } kValues[] = {{Effect::add_hp, Effect::rate_hp, &ArmorParam::vitality},
                   {Effect::add_physics_attack, Effect::rate_physics_attack, &ArmorParam::atk},
                   {Effect::add_magic_attack, Effect::rate_magic_attack, &ArmorParam::matk},
                   {Effect::add_physics_defence, Effect::rate_physics_defence, &ArmorParam::def},
                   {Effect::add_magic_defence, Effect::rate_magic_defence, &ArmorParam::mdef}};
    // Kept apart from the sums of the hero, because a percentage in here must not reach the other
    // pieces.
    Promises own;
    const auto add = [&](const NorwendData::ItemData& item, float rate) {
        if (item.baseParam)
            for (const auto& each : kValues)
                own.Add(each.effect, static_cast<float>((*item.baseParam).*each.value) * rate);
    };
    const auto item = WorldTables().ItemTable.Find(piece.itemcode);
    // An unknown piece gives nothing at all, not even for what is worn below it.
    if (!item)
        return;
    constexpr std::uint32_t kHeroes = 1, kBeasts = 2;
    // The row must fit both the slot of the item and the level its place has reached. Without one
    // the base values count once; an enhanceRate of 0.3 makes them 1.3 times as much.
    const auto place = FirstRow(WorldTables2().EquipmentSlotEnhanceTable.Find(isBeast ? kBeasts : kHeroes),
                                [&](const NorwendData::EquipmentSlotEnhanceData& step) {
                                    return step.slot == item->equipSlot && step.level == piece.enhance_level;
                                });
    add(*item, 1 + (place ? place->enhanceRate : 0));
    // What is worn below counts at a rate that depends on its own rarity; the level of the place
    // doesn't touch it.
    for (const auto& below : piece.aux_equipment)
        if (const auto other = WorldTables().ItemTable.Find(below.itemcode))
            add(*other, WorldTables().PartialData->AuxiliaryEquipmentRateTable.Find(other->rarity));
    // The board of the item and the board named by the piece are both read against the same opened
    // slots.
    own.AddRunes(item->enhance ? item->enhance->equipmentBoardCode : 0, piece.openslot);
    own.AddRunes(piece.boardcode, piece.openslot);
    // Flat runes join the base values before the percentage applies: 100 attack, a rune of 10 and
    // one of 20 percent give 110 * 1.2 = 132, which the hero gets as a flat sum. Only the effects
    // in kValues leave own.
    for (const auto& each : kValues)
        Add(each.effect, own.Sum({each.effect}) * own.Rate({each.rate}));
}
void Promises::AddRunes(std::uint32_t board, const equipboardslot_struct& open) {
    for (const auto& slot : WorldTables().EquipmentBoardTable.Find(board)) {
        const auto& words = slot.slotCategory ? open.extra : open.normal;
        // saveSlot chooses the word and saveBitPosition the bit in it: slot 1 and position 3 test
        // words[1] >> 3 & 1. The size is checked first, since the list may be shorter than the
        // board expects; a missing word counts as closed.
        if (slot.saveSlot >= words.size() || !(words[slot.saveSlot] >> slot.saveBitPosition & 1))
            continue;
        // The effectCode of a slot is looked up in the equipmentBoardCode column. The effectCode
        // of the row found is the one that Add understands.
        if (const auto rune = FirstRow(WorldTables().EquipmentBoardEffectTable,
                                       &NorwendData::EquipmentBoardEffectData::equipmentBoardCode, slot.effectCode))
            Add(rune->effectCode, rune->effectValue);
    }
}

// The level of each says which of its abilities work, and all of them together have a limit.
void Promises::AddAccessories(const std::vector<accessory_item_struct>& accessories) {
    const auto& tables = *WorldTables().PartialData;
    std::map<std::uint32_t, float> sums;
    for (const auto& accessory : accessories) {
        std::uint32_t level = 0;
        // Looks at all rows and keeps the highest level reached, so their order doesn't matter. If
        // levels 1, 2 and 3 need 0, 100 and 300, then 150 gives level 2. If no row is reached, the
        // level stays 0.
        for (const auto& [number, row] : tables.AccessoryLevelTable)
            if (row->totalExp <= accessory.experience)
                level = std::max(level, number);
        if (const auto data = tables.AccessoryEquipmentTable.Find(accessory.itemcode))
            level = std::min(level, data->maxLevel);
        const auto& unlocked = tables.AccessorySlotUnlockTable;
        // The effect at place i works once the level reaches unlocked[i]: with 1 and 5 there,
        // level 3 opens just the first. The shorter of the two lists ends the loop, so neither is
        // read past its end.
        for (std::size_t i = 0; i < std::min(accessory.effects.size(), unlocked.size()); ++i)
            if (const auto ability = tables.AccessoryAbilityTable.Find(accessory.effects[i].accessoryabilitycode);
                ability && unlocked[i] <= level)
                sums[ability->effectType] += accessory.effects[i].effectvalue;
    }
    // The limit is applied after all accessories are summed, not to each: two that give 6 under a
    // limit of 10 give 10 together.
    for (const auto& [effect, sum] : sums)
        Add(effect, std::min(sum, tables.AccessoryAbilityLimitTable.Find(effect, sum)));
}

}  // namespace

// Sends a single effect through the same rules as a whole hero: 25 percent of rate_hp gives a
// health of 1.25 and leaves the rest neutral.
Gain Gain::Of(std::uint32_t effect, double value) {
    Promises promises;
    promises.Add(effect, value);
    return promises.Kept();
}
Gain Gain::OfSkill(std::uint32_t code, std::uint64_t character) {
    Promises promises;
    promises.AddSkill(code, character);
    return promises.Kept();
}
Gain Gain::OfHero(const Hero& hero) {
    Promises promises;
    for (const std::uint32_t code : hero.passiveskill)
        promises.AddSkill(code, hero.code);
    for (const auto& checkpoint : hero.anima_enhance_checkpoints)
        promises.AddSkill(checkpoint.passive_skill_code, hero.code);
    // Whatever isn't a character by its code counts as a beast, which decides whose rows for
    // raised places AddPiece reads.
    const bool isBeast = Norwend::Zoz::DataUtility::ToCodeToken(hero.code) != enum_item_code_token::character;
    for (const auto& piece : hero.equipment)
        promises.AddPiece(piece, isBeast);
    promises.AddAccessories(hero.accessories);
    // Inborn values go in as flat sums. They aren't multiplied by the percentages here, as a Gain
    // carries both side by side.
    const auto& born = hero.individualvalue;
    promises.Add(Effect::add_hp, born.hp);
    promises.Add(Effect::add_physics_attack, born.physics_attack);
    promises.Add(Effect::add_magic_attack, born.magic_attack);
    promises.Add(Effect::add_physics_defence, born.physics_defense);
    promises.Add(Effect::add_magic_defence, born.magic_defense);
    return promises.Kept();
}

Gain Gain::OfWardrobe(const Belongings& owned, std::uint64_t character) {
    const auto who = WorldTables().CharacterTable.Find(character);
    const auto flags = owned.flags.find(WorldSetting(Norwend::Models::UserFlagKey::CategoryPremiumCostume));
    Promises promises;
    // An unknown character or an owner without costume flags gets the neutral Gain, with additions
    // of 0 and factors of 1.
    if (!who || flags == owned.flags.end())
        return {};
    for (const auto& [code, costume] : WorldTables().CostumeTable) {
        const auto word = flags->second.find(costume->flagIndex);
        // Costumes are matched by base character, so variants that share one profit alike.
        // Ownership is one bit: flagBitCount 4 tests the value 16 in the word at flagIndex. The
        // test for a missing word must come before the word is read.
        if (costume->baseCharacterCode != who->baseCharacterCode || word == flags->second.end() ||
            !(word->second >> costume->flagBitCount & 1))
            continue;
        promises.Add(Effect::add_hp, costume->baseVitality);
        promises.Add(Effect::add_physics_attack, costume->baseAtk);
        promises.Add(Effect::add_magic_attack, costume->baseMatk);
        promises.Add(Effect::add_physics_defence, costume->baseDef);
        promises.Add(Effect::add_magic_defence, costume->baseMdef);
    }
    return promises.Kept();
}

// Works on its own copy, so the hero of the caller stays as he was.
Gain::Hero Gain::WithRaisedSkills(Hero hero) {
    const auto raise = [](std::uint64_t& code) {
        const auto row = WorldTables().SkillTable.Find(code);
        // A skill that is unknown or has no evolutionCode keeps its code.
        code = row && row->evolutionCode ? row->evolutionCode : code;
    };
    const auto raisePassive = [&](std::size_t place) {  // from 1
        // The place comes from table data, so 0 and places beyond the list are ignored; 2 means
        // passiveskill[1].
        if (!place || place > hero.passiveskill.size())
            return;
        std::uint32_t& code = hero.passiveskill[place - 1];
        const auto rows = WorldTables().PassiveSkillTable.Find(code);
        code = !rows.empty() && rows[0].evolutionCode ? rows[0].evolutionCode : code;
    };
    // Each matching row raises by one step from the code reached so far, so two checkpoints for
    // the same skill raise it twice. For active skills it is the first one that rises.
    for (const auto& checkpoint : hero.anima_enhance_checkpoints)
        for (const auto& row : WorldTables().PassiveSkillTable.Find(checkpoint.passive_skill_code)) {
            if (row.effectType == Effect::sp_normal_skill_levelup)
                raise(hero.defaultskill);
            else if (row.effectType == Effect::sp_active_skill_levelup && !hero.activeskill.empty())
                raise(hero.activeskill.front());
            else if (row.effectType == Effect::sp_passive_skill_levelup)
                raisePassive(static_cast<std::size_t>(row.effectValue));
        }
    return hero;
}

}  // namespace LocalWorld
