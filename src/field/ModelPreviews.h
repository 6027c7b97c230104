#pragma once
#include <vector>

#include "engine/Callback.h"
#include "engine/Ptr.h"
#include "engine/Routine.h"
#include "protocol/equip_norwend_parts_struct.h"

class Component;
class SceneObject;
class WindowBase;

namespace NorwendData {
struct CharacterData;
struct FieldNpcData;
struct MobData;
struct NorwendTableData;
}  // namespace NorwendData

namespace Norwend::Zoz {

// ---- What a model is made of

struct PlayerModelData {
    using Codes = std::vector<std::uint64_t>;
    Ptr<const NorwendData::CharacterData> character;
    bool isBattle = false;
    Codes avatar{}, weapons{};  // empty: what the character has by itself
    std::uint64_t costumeCode = 0;
    std::uint32_t convertGroupCode = 0;
    bool hidesLeftWeapon = false, hidesRightWeapon = false;
};
struct NpcModelData {
    Ptr<const NorwendData::FieldNpcData> npc;
    bool isFromDrama = false;  // made for a story
};
struct MobModelData {
    Ptr<const NorwendData::MobData> mob;
    bool isFromDrama = false;
};
struct NorwendModelData {
    Ptr<const NorwendData::NorwendTableData> norwend;
    std::uint64_t coverCode = 0;
    std::vector<Network::mission_protocol::equip_norwend_parts_struct> parts{};
};
struct NorwendFacilityModelData {
    bool isGround = false;
    std::uint32_t modelId = 0;
};

// ---- Models for views of the interface. Each routine ends with the object and what moves it.
struct ModelPreviews {
    using OnBuilt = Callback<SceneObject*, Component*>;
    using OnRootObject = Callback<SceneObject*>;

    struct PlayerOptions {
        std::string addActionPath{};  // further movements
        std::vector<std::uint32_t> additionalActionIds{};
        bool isSilhouette = false, isFromDrama = false;
        std::uint32_t addEffectCode = 0;
        std::uint32_t variationPersonCode = 0;  // whose variations it shows; 0: its own
        Ref<WindowBase> detailWindow{};         // of the library
    };
    static Routine MakePlayerCharacter(PlayerModelData model, std::uint32_t objectId, OnBuilt onBuilt,
                                       PlayerOptions options);
    static Routine MakeBattlePlayerCharacter(PlayerModelData model, std::uint32_t objectId, OnBuilt onBuilt);
    static Routine MakeNpcCharacter(NpcModelData model, std::string addActionPath, std::uint32_t objectId,
                                    OnBuilt onBuilt);
    static Routine MakeMobCharacter(MobModelData model, std::string addActionPath, std::uint32_t objectId,
                                    OnBuilt onBuilt);
    // A boss of the library stands under a root of its own, with its parts.
    static Routine MakeBoss(NpcModelData model, std::string addActionPath, std::uint32_t objectId, OnBuilt onBuilt,
                            OnRootObject onRootObject, Ref<WindowBase> detailWindow);
    static Routine MakeBossParts(NpcModelData model, std::string addActionPath, std::uint32_t objectId, OnBuilt onBuilt,
                                 Ref<SceneObject> rootObject);
    static Routine MakeNorwendCharacter(NorwendModelData model, std::string addActionPath, std::uint32_t objectId,
                                        OnBuilt onBuilt);
    static Routine MakeNorwendFacilityCharacter(NorwendFacilityModelData model, std::uint32_t objectId,
                                                OnBuilt onBuilt);

    // Parts of a model that is there.
    static void RepairNorwendCharacter(SceneObject& view, std::uint32_t objectId, NorwendModelData model,
                                       const OnBuilt& onBuilt);
    static void ReplaceHairModel(SceneObject& model, const PlayerModelData& look);
    static void ReplaceFaceModel(SceneObject& model, const PlayerModelData& look);
    static void ReplaceEyeTexture(SceneObject& model, const PlayerModelData& look);
};

}  // namespace Norwend::Zoz
