#include "Newcomers.h"

#include <algorithm>

#include "Belongings.h"
#include "Facilities.h"
#include "WorldTables.h"
#include "masterdata/ItemKinds.h"
#include "protocol/enum_norwendfacility_effect_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

namespace {

struct Beginner {
    std::uint64_t code, weapon, second;
};
constexpr std::uint64_t kRowan = 60000000203, kMirelle = 60000000303;
constexpr Beginner kBeginners[] = {{60000000103, 1000001111, 1000001112},  // himself: a sword and a shield
                                   {kRowan, 1000001211, 1000001212},       // a blade and a coat
                                   {kMirelle, 1000001311, 1000001312}};    // a staff and a veil

// A draw costs fifty stones; the first lessons take two books, and three hundred gold for the wagon. A key opens his
// first dungeon. The rest is a few meals: herbs, fish, apples and salt.
constexpr stack_item_struct kBag[] = {{kGold, 600},    {kCrystal, 0},   {13000000000, 50}, {8000000001, 3},
                                      {8000000003, 2}, {8000000005, 1}, {18000011001, 1},  {17000001001, 15},
                                      {2000000301, 6}, {2000000303, 4}, {2000000306, 6},   {2000000307, 4}};

void LeaveCharacters(Belongings& owned) {
    std::vector<characterinformation_struct> left;
    for (const auto& [code, weapon, second] : kBeginners)
        for (auto& one : owned.inventory.character.characters)
            if (one.code == code) {
                one.level.level = 1;
                one.level.expericence = 0;
                one.stamina.stamina = one.stamina.maxstamina;
                one.stamina.based_at = 0;
                one.accessories.assign(one.accessories.size(), {});
                one.equipment[0].itemcode = weapon;
                one.equipment[1].itemcode = second;
                left.push_back(one);
            }
    owned.inventory.character.characters = std::move(left);
}

// All of them are the first team. There is no other one yet, and so nobody asks him for his choice.
void LeaveTeams(Belongings& owned) {
    const auto& characters = owned.inventory.character.characters;
    std::size_t next = 0;
    for (auto& team : owned.teams.formations) {
        team.leader_serial = next == 0 ? characters.front().serial : 0;
        for (auto& slot : team.slots)
            slot.serial = next < characters.size() ? characters[next++].serial : 0;
    }
}

// What only betters what he has yet to find waits until he buys it: runes, limit breaks, anima, and the forge.
void LeaveFacilities(Belongings& owned) {
    using Kind = enum_norwendfacility_effect_type;
    for (const std::int32_t kind :
         {Kind::unlock_equipment_level, Kind::weapon_training, Kind::anima_enhance_character, Kind::recycle_equipment})
        while (const auto* facility = Facilities::FindKind(owned, kind))
            Facilities::Store(owned, facility->serial);
}

}  // namespace

void LeaveToNewcomer(Belongings& owned) {
    LeaveCharacters(owned);
    LeaveTeams(owned);
    owned.inventory.card.cards.clear();
    LeaveFacilities(owned);
    owned.inventory.stackitem.stackitems.assign(std::begin(kBag), std::end(kBag));
    owned.inventory.accessory.accessories.clear();
    owned.inventory.norwendparts.parts.clear();
    std::erase_if(owned.inventory.another.items, [&](const item_struct& item) {
        return item.serial != owned.wagon.main_body_serial &&
               std::none_of(owned.wagon.facilities.begin(), owned.wagon.facilities.end(),
                            [&](const auto& facility) { return facility.serial == item.serial; });
    });
    constexpr std::uint64_t kOutfits = 10;
    owned.flags[kOutfits].clear();
}

}  // namespace LocalWorld
