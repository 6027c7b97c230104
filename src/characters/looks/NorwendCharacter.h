#pragma once
#include "engine/Routine.h"
#include "protocol/Forward.h"

class NorwendBattleData;
class NorwendObjectData;
class SceneObject;

// Brings Norwends into the field: the player's own, and those of others. Their models must have been loaded.
namespace Norwend::Zoz {

class FieldObjectData;
class NorwendFieldData;

struct NorwendCharacter {
    // The materials of its cover come as soon as they are loaded. 0: the usual one.
    static void AddNorwendCover(NorwendFieldData& norwend, std::uint64_t coverCode);
    static void AddNorwendCover(NorwendBattleData& norwend, std::uint64_t coverCode);
    static std::uint64_t CreateCoverMaterial(SceneObject& baseModel, std::uint64_t baseCoverCode,
                                             std::uint64_t coverCode);  // the code that is in force then
    static void SetZodoEffect(NorwendObjectData& objectData, std::uint32_t modelCode);
};

struct SelfFieldNorwend {
    using Record = Network::mission_protocol::field_self_norwend_information_struct;
    static bool CanMakeNorwend(const Record& info);  // here and now
    static Routine PreloadAsync(const Record& info);
    static NorwendFieldData* MakeCharacter(const Record& info, FieldObjectData& owner);  // null for one not owned
};

struct AnotherFieldNorwend {
    using Record = Network::mission_protocol::field_another_norwend_information_struct;
    static bool CanMakeNorwend(const Record& info);
    static Routine PreloadAsync(const Record& info);
    static NorwendFieldData* MakeCharacter(const Record& info, FieldObjectData& owner);
};

}  // namespace Norwend::Zoz
