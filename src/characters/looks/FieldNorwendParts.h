#pragma once
#include <vector>

#include "engine/Callback.h"
#include "engine/Routine.h"
#include "protocol/Forward.h"

namespace Norwend::Models {
class NorwendPartsInventoryInfo;
}

namespace Norwend::Zoz {

class NorwendFieldData;
class NorwendPartsFieldData;

// What is mounted on a Norwend in the field, in cutscenes and while the player builds it.
struct FieldNorwendParts {
    using Records = std::vector<Network::mission_protocol::equip_norwend_parts_struct>;
    using OnPart = Callback<NorwendPartsFieldData&>;  // for what else a part needs

    static Routine PreloadNorwendPartsAsync(Records infos);
    // Those that are there already stay, those that aren't mounted any more go.
    static void MakeNorwendParts(NorwendFieldData& norwend, const Records& infos, bool invisibleIgnore = false,
                                 const OnPart& AddComponent = {});
    // One that the player holds in his hand, mounted nowhere yet; null without a model.
    static NorwendPartsFieldData* MakeNorwendParts(const Models::NorwendPartsInventoryInfo& info,
                                                   const OnPart& AddComponent = {});
    static void MakeCutsceneNorwendParts(NorwendFieldData& norwend, const Records& infos);
    static std::string CreateNorwendPartObjectName(std::uint32_t serial);
};

}  // namespace Norwend::Zoz
