#pragma once
#include "characters/looks/CharacterModelData.h"
#include "engine/Callback.h"
#include "engine/Routine.h"
#include "protocol/equip_norwend_parts_struct.h"

class Component;
class SceneObject;

namespace Norwend::Zoz {

// Models for views of the interface. Each routine builds one, which stands idle, and hands it over with what moves it;
// whoever has no model in the world's content is never handed over.
struct ModelPreviews {
    using OnBuilt = Callback<SceneObject*, Component*>;
    using OnRootObject = Callback<SceneObject*>;
    using Parts = std::vector<Network::mission_protocol::equip_norwend_parts_struct>;

    // The actions of characters take their files and ids from here, the collection's window chooses among them.
    struct PlayerOptions {
        std::string addActionPath{};
        std::vector<std::uint32_t> additionalActionIds{};
        bool isSilhouette = false, isFromDrama = false;
        std::uint32_t addEffectCode = 0;
        std::uint32_t variationPersonCode = 0;  // whose variations it shows; 0: its own
        Ref<Component> detailWindow{};
    };
    static Routine MakePlayerCharacter(PlayerModelData model, std::uint32_t objectId, OnBuilt onBuilt,
                                       PlayerOptions options);
    static Routine MakeBattlePlayerCharacter(PlayerModelData model, std::uint32_t objectId, OnBuilt onBuilt);
    static Routine MakeNpcCharacter(BuildModelData model, std::string addActionPath, std::uint32_t objectId,
                                    OnBuilt onBuilt, bool isFromDrama);
    static Routine MakeMobCharacter(BuildModelData model, std::string addActionPath, std::uint32_t objectId,
                                    OnBuilt onBuilt);
    // A boss of the library, and what belongs to its body: a part that can't be worn is dropped.
    static Routine MakeBoss(BuildModelData model, std::string addActionPath, std::uint32_t objectId, OnBuilt onBuilt,
                            OnRootObject onRootObject, Ref<Component> detailWindow);
    static Routine MakeBossParts(BuildModelData model, std::string addActionPath, std::uint32_t objectId,
                                 OnBuilt onBuilt, Ref<SceneObject> rootObject);
    static Routine MakeNorwendCharacter(NorwendModelData model, std::string addActionPath, std::uint32_t objectId,
                                        std::uint64_t coverCode, Parts parts, OnBuilt onBuilt);
    static Routine MakeNorwendFacilityCharacter(NorwendModelCode model, std::uint32_t objectId, OnBuilt onBuilt);

    // Brings the parts of the Norwend in a view in line; answers only when something was missing.
    static void RepairNorwendCharacter(SceneObject& view, std::uint32_t objectId, const Parts& parts,
                                       const OnBuilt& onBuilt);
    static std::string CreateNorwendObjectName(std::uint32_t objectId) { return "Norwend_" + std::to_string(objectId); }
};

}  // namespace Norwend::Zoz
