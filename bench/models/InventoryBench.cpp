/*
 * Times the sorting of a large character inventory, alone and after an update from the server.
 * Tables() writes the master data as JSON and Records() the matching characters, and both count
 * from 1 to kCharacters so that their codes agree. Inventory() joins them once into the shared
 * model through a locally raised server reply. All benchmarks use that one model, so what the
 * update changes remains for whatever runs after it.
 */
#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "masterdata/DatabaseAsset.h"
#include "masterdata/NorwendFacilityTalkData.h"
#include "masterdata/TextTables.h"
#include "models/inventory/CharacterSorting.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"

// A player with 1,000 characters and 10,000 other things, in a world with as many costumes and skills as a grown one.

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::NetworkManager;
using Key = ItemInventoryModel::InventorySortKey;

namespace {

constexpr std::uint32_t kCharacters = 1000, kItems = 10'000;

std::string Tables() {
    std::string characters, costumes, skills, boards, items, growth;
    // Character 1 has code 60,000,000,103 and shares base code 600,000,001 with its costume. Its
    // attack is 7919 % 1000 = 919, the next one's 838. As 7919 and 1000 have no common factor, all
    // 1,000 attacks differ and don't follow the order of the codes.
    for (std::uint32_t i = 1; i <= kCharacters; ++i) {
        characters += fmt::format(
            R"("{0}": {{"code": {0}, "baseCharacterCode": {1}, "name": "Hero {2}", "rarity": {3}, "glowCode": 1,
               "limitBreakTableCode": 1, "discharge": 1, "originalBaseCode": {1},
               "skill": {{"passiveSkillCodeList": [{2}1, {2}2, {2}3]}},
               "statusParam": {{"hp": {2}, "physicsAttack": {4}, "magicAttack": 9}}}},)",
            60'000'000'003 + 100 * i, 600'000'000 + i, i, i % 6 + 1, i * 7919 % 1000);
        costumes += fmt::format(R"("{0}": {{"code": {0}, "baseCharacterCode": {1}, "baseAtk": 3}},)",
                                41'000'000'000 + i, 600'000'000 + i);
        // The code is the character's number with the skill's digit behind it, so character 12 has
        // 121, 122 and 123. Records() computes the same as i * 10 + 1 to 3.
        for (int skill = 1; skill <= 3; ++skill)
            skills +=
                fmt::format(R"("{0}{1}": [{{"code": {0}{1}, "effectType": 10{1}, "effectValue": 5}}],)", i, skill);
        items +=
            fmt::format(R"("{0}": {{"code": {0}, "baseParam": {{"atk": 7}}, "enhance": {{"equipmentBoardCode": 1}}}},)",
                        1'000'000'000 + i);
    }
    // A chain in which each slot names the one before as its parent: slot 50 names 49, and slot 1
    // names 0.
    for (int slot = 1; slot <= 50; ++slot)
        boards +=
            fmt::format(R"({{"slotCode": {0}, "parentSlotCodeList": [{1}], "effectCode": 1, "saveBitPosition": {0}}},)",
                        slot, slot - 1);
    // Covers the levels 1 to 100 that Records() hands out.
    for (int level = 1; level <= 100; ++level)
        growth += fmt::format(R"("{0}": {{"level": {0}, "glowHp": {0}, "glowPhysicsAtk": {0}}},)", level);
    // Each text ends in a comma, which JSON forbids before a closing bracket. This removes it from
    // the text itself, so it may be called once for each, and the text must not be empty.
    const auto list = [](std::string& text) {
        text.pop_back();
        return text;
    };
    // Doubled braces print a single one, so three on each side put a value inside one pair of JSON
    // braces.
    return fmt::format(R"({{"CharacterTable": {{{}}}, "CostumeTable": {{{}}}, "PassiveSkillTable": {{{}}},
        "ItemTable": {{{}}}, "EquipmentBoardTable": {{"1": [{}]}}, "CharacterGlowTable": {{"1": {{{}}}}},
        "EquipmentBoardEffectTable": [{{"equipmentBoardCode": 1, "effectCode": 2, "effectValue": 3}}]}})",
                       list(characters), list(costumes), list(skills), list(items), list(boards), list(growth));
}

std::vector<characterinformation_struct> Records() {
    std::vector<characterinformation_struct> records(kCharacters);
    for (std::uint32_t i = 1; i <= kCharacters; ++i) {
        auto& record = records[i - 1];
        record.serial = i;
        record.code = 60'000'000'003 + 100 * i;
        // Scatters the levels over 1 to 100: character 1 gets 32, character 2 gets 63, character
        // 100 gets 1.
        record.level.level = i * 31 % 100 + 1;
        record.passiveskill = {i * 10 + 1, i * 10 + 2, i * 10 + 3};
        record.equipment.resize(2);
        record.equipment[0].itemcode = 1'000'000'000 + i;
        record.equipment[0].openslot.normal = {0xFFFFFF};
        // All characters share this second item, while the first is their own; both codes have
        // rows in Tables().
        record.equipment[1].itemcode = 1'000'000'001;
    }
    return records;
}

ItemInventoryModel& Inventory() {
    // The initializer of the static runs on the first call only, so later calls cost next to
    // nothing and find the model as the benchmarks left it.
    static ItemInventoryModel& inventory = [&]() -> ItemInventoryModel& {
        using namespace NorwendData;
        Norwend::Zoz::DatabaseAsset::GetInstance().Take(ReadTextTables(NorwendDatabaseType, Tables()),
                                                        ReadTextTables(NorwendDatabase2Type, "{}"));
        NetworkManager::SetInstance(Shared<NetworkManager>::Make());
        NetworkManager::GetInstance()->InitializeManager();
        auto& owned = ItemInventoryModel::Get();
        // The model has to listen before the reply is raised below, and the receiver it listens to
        // needs the manager from the lines above.
        owned.OnSetupReceiver();
        inventory_struct all;
        all.flag = ItemInventoryModel::cInitializeDataFlag;
        all.character.characters = Records();
        for (std::uint64_t code = 2'000'000'000; code < 2'000'000'000 + kItems; ++code)
            all.stackitem.stackitems.push_back({code, 1});
        NetworkManager::GetInstance()->GetReceiver().A2C_response_inventory.Raise(all);
        return owned;
    }();
    return inventory;
}

void Sort(benchmark::State& state, Key key, ItemInventoryModel::InventorySortType type) {
    // Called for its effect: the costly first setup happens before the timed loop.
    Inventory();
    for (auto _ : state)
        benchmark::DoNotOptimize(CharacterSorting::SortedCharacterInventoryInfoDic(key, true, type));
}

}  // namespace

BENCHMARK_CAPTURE(Sort, ByPower, Key::DefaultDesc, {})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Sort, ByName, Key::Name, {})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Sort, ByHitPoints, Key::HPDesc, {})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Sort, ForEvolution, Key::Default, ItemInventoryModel::InventorySortType::CharacterEvolution)
    ->Unit(benchmark::kMillisecond);

// The server sends 100 characters and 100 items anew, and a list shows them by their power.
static void UpdateOf100Characters(benchmark::State& state) {
    Inventory();
    auto& server = NetworkManager::GetInstance()->GetReceiver();
    inventory_struct changes;
    // Each inventory type is a bit position, so the flag announces the two parts that are filled
    // in here.
    changes.flag = 1 << enum_inventory_type::character | 1 << enum_inventory_type::stack;
    changes.character.characters = Records();
    // Keeps the serials 1 to 100, which the inventory already holds.
    changes.character.characters.resize(100);
    for (std::uint64_t code = 2'000'000'000; code < 2'000'000'100; ++code)
        changes.stackitem.stackitems.push_back({code, 5});
    // Each pass sends the same records, so from the second on the values are no longer new, but
    // the update and the sort still run.
    for (auto _ : state) {
        server.A2C_update_inventory.Raise(changes, {});
        benchmark::DoNotOptimize(CharacterSorting::SortedCharacterInventoryInfoDic(Key::DefaultDesc, true));
    }
}
BENCHMARK(UpdateOf100Characters)->Unit(benchmark::kMillisecond);
