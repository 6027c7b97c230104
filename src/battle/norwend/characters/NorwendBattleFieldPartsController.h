#pragma once
#include <array>

#include "engine/Routine.h"
#include "models/norwendbattle/NorwendBattleFieldPartInfo.h"

class NorwendBattleBattleData;
class SceneObject;
namespace Norwend::Zoz {
class NorwendBattlePartsFieldData;
}

// What is mounted on one place of a Norwend that fights.
class NorwendBattleFieldPartCharacter : public Tracked {
public:
    using Info = Norwend::Models::NorwendBattleFieldPartInfo;

    Shared<Info> partInfo;                                         // null: nothing
    Ref<Norwend::Zoz::NorwendBattlePartsFieldData> fieldPartData;  // null until its model is there
    Routine MakeNorwendPart(Ref<NorwendBattleBattleData> owner);
    void ShowPart(bool show);
    bool IsVisuable = true;
    bool IsEmpty() const { return !partInfo; }
    std::optional<Vector3> FirePos() const;  // its muzzle; none without a model
    void Clear();
};

// The parts of a Norwend that fights, by their places.
class NorwendBattleFieldPartsController : public Tracked {
public:
    using Slot = Norwend::Models::NorwendBattleNorwendPartsSlot;
    using Infos = std::vector<Shared<NorwendBattleFieldPartCharacter::Info>>;

    NorwendBattleFieldPartsController(NorwendBattleBattleData& owner, const Infos& parts);
    ~NorwendBattleFieldPartsController() { ClearParts(); }
    Routine MakeNorwendParts();
    void ShowSlot(Slot slot, bool show);
    NorwendBattleFieldPartCharacter* GetPartCharacter(Slot slot);  // null for None_Max
    Vector3 GetFirePos(Slot slot);                                 // where it stands, without a part
    void ClearParts();

    std::array<NorwendBattleFieldPartCharacter, Norwend::Models::kNorwendBattleSlotCount> PartsCharacter;

private:
    Ref<NorwendBattleBattleData> owner_;
};

namespace NorwendBattleParts {
// Hangs a part's model on the bone that its place or its data names, else on the first that its row recommends. Without
// any of them it stays where it is.
void Mount(SceneObject& part, SceneObject& norwend, const Norwend::Models::NorwendBattleFieldPartInfo& info);
}  // namespace NorwendBattleParts
