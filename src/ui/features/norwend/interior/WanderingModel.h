#pragma once
#include "PlacedModel.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class UIModelLoader;

namespace NorwendData {
struct CharacterData;
}
namespace Norwend::Models {
class CharacterInventoryInfo;
}

// Somebody who lives aboard: he has a place of his own and strolls about it, with pauses.
class WanderingModel : public PlacedModel {
public:
    using PlacedModel::PlacedModel;
    Ptr<const NorwendData::CharacterData> character;
    bool IsNpcMove = true, IsUnarmed = false;
    std::uint32_t NpcActionId = 0;  // that he does all the time; 0: he stands and walks

    // As the player has dressed him, where he owns him.
    void Load(UIModelLoader& loader, std::uint32_t index, const Norwend::Models::CharacterInventoryInfo* owned);
    bool IsDressedAs(const Norwend::Models::CharacterInventoryInfo* owned) const;
    void OnLoadModel(UIModelView& view, SceneObject& model) override;
    void HangBalloon(UINorwendObjectPartsInfo& balloon, UIModelView& view) override;  // which goes with him
    void OnUpdate();                                                                  // each frame
    void Cheer();                                                                     // then he goes on
    bool IsCheering() const { return isCheering_; }

private:
    void Rest();
    void Walk();
    void Act(std::uint32_t action);

    struct Dress {
        std::vector<std::uint64_t> avatar, weapons;
        bool isLeftHidden = false, isRightHidden = false;  // of the weapons
        bool operator==(const Dress&) const = default;
    };
    Dress DressOf(const Norwend::Models::CharacterInventoryInfo& owned) const;
    Dress worn_, coming_;  // the latter is lost when the player leaves before it is there
    bool isCheering_ = false;
    float restTime_ = 0;  // that is left; 0 and below: he walks
    Vector3 moveTarget_;  // seen from his place
};
