#pragma once
#include "world/objects/BattleObjectData.h"

class CharaMaterialControl;
class NorwendPartsController;
namespace NorwendData {
struct NorwendPartsData;
}
namespace Norwend::Models {
class NorwendPartsInventoryInfo;
}

// A part that is mounted on a Norwend in a battle. It shoots by itself.
class NorwendPartsBattleData : public BattleObjectData {
public:
    using BattleObjectData::Initialize;
    void Initialize(const Norwend::Network::mission_protocol::battle_norwend_part_struct& info,
                    Ptr<const NorwendData::NorwendPartsData> row);
    void Initialize(const Norwend::Models::NorwendPartsInventoryInfo& info);  // one that isn't mounted
    ~NorwendPartsBattleData() override;

    Ptr<const NorwendData::NorwendPartsData> NorwendPartsData;
    std::uint32_t Serial = 0;
    std::string BoneName;  // that carries it
    Vector3 Position;      // of its mount, seen from there
    Quaternion direction;
    Ref<NorwendPartsController> PositionCtrl;
    Ref<CharaMaterialControl> MaterialCtrl;

    Ptr<const NorwendData::CharacterData> charaData() const override;

private:
    struct Shooter;  // what passes for its character: nothing but the skill
    std::unique_ptr<Shooter> shooter_;
};
