#pragma once
#include <cstdint>
#include <vector>

#include "engine/Callback.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class ObjectStateController;
namespace NorwendData {
struct FishCharacterData;
}

namespace Norwend::Zoz {

class FieldFishCharcterData;

// Makes the character that fishes for a player. It has a blank body until its own is there, and idles then.
struct FieldFishPlayerCharacter {
    struct Record {
        Ptr<const NorwendData::FishCharacterData> row{};
        std::uint64_t characterCode = 0, rodCode = 0;
        std::uint64_t costumeCode = 0;        // 0: none
        std::vector<std::uint64_t> avatar{};  // of whoever has a look of his own
        bool isSelf = true;
        std::uint32_t objectId = 0;  // of the player
    };
    static FieldFishCharcterData& MakePlayerCharacter(const Record& info,
                                                      const Callback<ObjectStateController&>& onLoaded = {});
};

}  // namespace Norwend::Zoz
