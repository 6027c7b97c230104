#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterInventoryInfo.h"

class NorwendObjectData;

// Shows and hides the weapons of a model as the player likes, here and in the field.
class EquipmentSlotsController : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void Initialize(const Shared<Character>& charaInfo, NorwendObjectData& model);
};
