/*
 * Builds boards from a few in-memory tables and checks what the opened slots add up to, and which
 * slots can be opened next and at what cost. The MasterData comes first in each test because the
 * boards take their slots, effects and materials from it. Saved progress goes in as two lists of
 * bit words, the first for the main board and the second for extra slots, so each expected number
 * follows from those bits and the table rows.
 */
#include "masterdata/ArmorParam.h"
#include "masterdata/MaterialItem.h"
#include "models/equipment/EquipmentBoardInfo.h"
#include "tests/masterdata/MasterDataTest.h"

using Norwend::Models::EquipmentBoardInfo;

namespace {

// 1 lies beside the root, 2 and 3 behind it, 4 behind both, 5 (an awakening) behind 4, 6 behind 5; 70 is an extra slot.
constexpr const char* kTables = R"({
    "EquipmentBoardTable": {
        "1": [{"slotCode": 2, "parentSlotCodeList": [1], "effectCode": 11, "saveBitPosition": 2, "itemUpgradePrice": 20,
               "materialItemList": [{"materialItemCode": 2000000001, "materialCount": 2}]},
              {"slotCode": 1, "parentSlotCodeList": [0], "effectCode": 11, "saveBitPosition": 65, "itemUpgradePrice": 10,
               "materialItemList": [{"materialItemCode": 2000000001, "materialCount": 1}]},
              {"slotCode": 3, "parentSlotCodeList": [1], "effectCode": 12, "saveBitPosition": 3},
              {"slotCode": 4, "parentSlotCodeList": [2, 3], "effectCode": 11, "saveBitPosition": 4},
              {"slotCode": 5, "parentSlotCodeList": [4], "effectCode": 13, "saveBitPosition": 5},
              {"slotCode": 6, "parentSlotCodeList": [5], "effectCode": 11, "saveBitPosition": 6},
              {"slotCode": 9, "parentSlotCodeList": [0], "effectCode": 99}],
        "2": [{"slotCode": 70, "parentSlotCodeList": [4], "effectCode": 14, "slotCategory": 1, "saveSlot": 1}]},
    "EquipmentBoardEffectTable": [
        {"equipmentBoardCode": 11, "effectCode": 101, "effectValue": 15},
        {"equipmentBoardCode": 12, "effectCode": 2, "effectValue": 7.9, "effectType": "Special"},
        {"equipmentBoardCode": 13, "effectCode": 0, "effectValue": 2, "effectType": "Awakening"},
        {"equipmentBoardCode": 14, "effectCode": 301, "effectValue": 3}],
    "StackedItemTable": {"2000000001": {"id": 2000000001}}})";

// Keeps the order of the slots, so the comparisons below also check the sorting and the path of
// the search.
std::vector<std::uint32_t> Codes(const EquipmentBoardInfo::Slots& slots) {
    std::vector<std::uint32_t> codes;
    for (const auto& slot : slots)
        codes.push_back(slot.slotCode);
    return codes;
}

}  // namespace

TEST(EquipmentBoard, SumsWhatIsOpen) {
    const MasterData data(kTables);
    // Bit 1 opens slot 1, whose position 65 wraps to 65 - 64 = 1. Bits 2 and 5 open slots 2 and 5,
    // and the second word of the last list opens slot 70, which has saveSlot 1.
    EquipmentBoardInfo board(1, 2, 0, {1 << 1 | 1 << 2 | 1 << 5}, {0, 1});
    // Slot 9 is left out because no effect has the code 99. The root 0 is in the dictionary but
    // not in the number of opened slots.
    EXPECT_EQ(Codes(board.slotInfoDict()), (std::vector<std::uint32_t>{0, 1, 2, 3, 4, 5, 6, 70}));
    EXPECT_EQ(board.GetOpenedSlotNum(), 4u);
    // Slots 1 and 2 give 15 percent each, and rates multiply: 1.15 * 1.15 = 1.3225, not 1.30.
    EXPECT_FLOAT_EQ(board.armorParam.atk_rate, 1.3225f);
    EXPECT_EQ(board.armorParam.damage_rate, 3);
    EXPECT_EQ(board.AwakeCount, 2u);
    // The unknown slot 1000 is passed over. Slot 3 adds 7.9, of which the whole part counts, and a
    // copy doesn't take this over.
    board.OpenSlots({3, 1000});
    EXPECT_EQ(board.armorParam.atk, 7);
    EXPECT_EQ(board.Copy().armorParam.atk, 0);
    EXPECT_FALSE(EquipmentBoardInfo(1, 2, 0, {}, {}).IsOpenAnySlot());
}

TEST(EquipmentBoard, FindsWhatCanBeOpened) {
    const MasterData data(kTables);
    const EquipmentBoardInfo closed(1, 2, 0, {}, {});
    // The search follows one branch to its end before the next, and names 4 once though two slots
    // lead to it. The closed awakening 5 isn't offered and blocks 6; the first flag also drops the
    // Special slot 3.
    EXPECT_EQ(Codes(closed.GetAvailableSlot(false, false)), (std::vector<std::uint32_t>{1, 2, 4, 70, 3}));
    EXPECT_EQ(Codes(closed.GetAvailableSlot(true, false)), (std::vector<std::uint32_t>{1, 2, 4, 70}));
    const EquipmentBoardInfo open(1, 2, 0, {1 << 1 | 1 << 4 | 1 << 5}, {});
    // Open slots aren't listed, but the search goes on through them: 4 and 5 are open, so 6 is in
    // reach although 2 is still closed.
    EXPECT_EQ(Codes(open.GetAvailableSlot(false, false)), (std::vector<std::uint32_t>{2, 6, 70, 3}));

    const auto materials = closed.GetRequiredMaterialList({1, 2, 3, 1000});
    ASSERT_EQ(materials.size(), 1u);
    EXPECT_EQ(materials[0].materialCount, 3u);
    EXPECT_EQ(closed.GetSlotInfoTotalPrice(false), 30u);
    auto needed = closed.GetSlotInfoTotalMaterial(false);
    // Taking 5 from the 3 that are needed stops at 0 instead of wrapping round.
    needed.Subtract({{{2'000'000'001, 5}}});
    EXPECT_EQ(needed.CountOf(2'000'000'001), 0u);
}
