#pragma once
#include <cstdint>
#include <string>

// For the developers' list of maps, of which some belong to no area yet.
struct NorwendEditorHelper {
    struct MapTableMemoData {
        std::string regionName, areaName;
    };
    static MapTableMemoData GetAreaBlockNameFromMemoTable(std::uint32_t /*mapId*/) {
        return {"???リジョン", "???エリア"};
    }
};
