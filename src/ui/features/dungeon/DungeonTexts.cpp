/*
 * Turns the master data of an instance dungeon into what windows show: texts by dictionary key,
 * and the list of rewards.
 */
#include "DungeonTexts.h"

#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/InstanceDungeonRewardData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Dungeons.h"
#include "masterdata/lookups/Items.h"
#include "models/dungeon/InstanceDungeonModel.h"

using namespace Norwend::Zoz;

std::string DungeonTexts::Difficulty(const Data& dungeon) {
    // The number is part of the key: difficulty 3 reads DIC_INSTANCE_DUNGEON_DIFFICULTY_3, so each
    // difficulty in use needs its own text.
    return TextOf("DIC_INSTANCE_DUNGEON_DIFFICULTY_" + std::to_string(dungeon.difficulty));
}
std::string DungeonTexts::Title(const Data& dungeon) {
    return dungeon.dungeonType == Norwend::Models::InstanceDungeonModel::Light
               ? dungeon.name.Str()
               : FormatText(TextOf("DIC_INSTANCE_DUNGEON_MENU_TITLE_FORMAT"), dungeon.name, Difficulty(dungeon));
}
std::string DungeonTexts::OfPlaces(const Data& dungeon) {
    return FormatText(TextOf("DIC_CMN_MAX_FORMAT"), dungeon.playerLimit);
}

// Collects the codes first, personal ones before those for joining, without zeros and repeats: {5,
// 0, 7} and {7, 9} give 5, 7, 9. Only codes are compared, so an item found under two of them is
// listed twice.
std::vector<NorwendData::INorwendItemData> DungeonTexts::Rewards(const Data& dungeon) {
    std::vector<std::uint32_t> codes;
    for (const auto* list : {&dungeon.personalRewardCode, &dungeon.joinRewardCode})
        for (const std::uint32_t code : *list)
            if (code && !Contains(codes, code))
                codes.push_back(code);
    std::vector<NorwendData::INorwendItemData> rewards;
    for (const std::uint32_t code : codes)
        for (const auto& row : InstanceDungeonRewardTableHelper::Get(code))
            if (row->displayFlag)
                rewards.push_back(ItemTableHelper::GetItemData(row->itemCode, true));
    return rewards;
}
