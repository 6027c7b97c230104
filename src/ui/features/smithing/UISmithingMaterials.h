#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Rows.h"

class Label;
class UIIcon;

namespace Norwend::Models {
class EquipSmithingCharacterPositionInfo;
struct EquipSmithingMaterialInfo;
}  // namespace Norwend::Models

// A material that a smith needs: what kind, and how many.
class UISmithingMaterialIcon : public NorwendBehaviour {
public:
    void Show(const Norwend::Models::EquipSmithingMaterialInfo& material);
    void ShowCount(std::uint32_t chosen, std::uint32_t required);

protected:
    Bound<Label> countLabel{"countLabel"};

private:
    Bound<UIIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"};
};

// The kinds of material that a piece of equipment is made of, or that no smith can make it.
class UISmithingMaterials : public NorwendBehaviour {
public:
    using Position = Norwend::Models::EquipSmithingCharacterPositionInfo;
    void SetUp(const NorwendData::ItemData& item);
    const std::shared_ptr<const Position>& Smith() const { return smith_; }  // null where there is none

private:
    Bound<SceneObject> smithingMaterials{"smithingMaterials"}, cantProduceObj{"cantProduceObj"};
    BoundList<UISmithingMaterialIcon> smithingMaterialTypeCells{"smithingMaterialTypeCells", 6};
    std::shared_ptr<const Position> smith_;
};
