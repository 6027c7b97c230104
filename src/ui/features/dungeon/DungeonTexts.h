#pragma once
#include <string>
#include <vector>

#include "masterdata/Views.h"

// What windows tell of a dungeon that several players enter together.
struct DungeonTexts {
    using Data = NorwendData::InstanceDungeonData;
    static std::string Difficulty(const Data& dungeon);
    static std::string Title(const Data& dungeon);  // with the difficulty; light ones have none
    static std::vector<NorwendData::INorwendItemData> Rewards(const Data& dungeon);  // that players are told of
    static std::string OfPlaces(const Data& dungeon);                                // for how many there is room
};
