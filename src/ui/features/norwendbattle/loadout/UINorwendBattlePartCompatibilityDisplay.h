/*
 * Declares a display that recolours its sprites for roles and weapon slots each time it is given a
 * part.
 */
#pragma once
#include <map>

#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"
#include "engine/Sprite.h"
#include "masterdata/Forward.h"

namespace NorwendData {
// Naming the underlying type lets the enum serve as the map key below without its enumerators; it
// must match the full definition.
enum class NorwendBattleRole : std::int32_t;
struct NorwendBattlePartsData;
}  // namespace NorwendData

// Which Norwends can carry a part, and as which of their weapons.
class UINorwendBattlePartCompatibilityDisplay : public NorwendBehaviour {
public:
    void Setup(Ptr<const NorwendData::NorwendBattlePartsData> partsData);  // null: none of them

private:
    void OnWake() override;

    Bound<SceneObject> roleGrid{"roleGrid"};
    Template<Sprite> roleSpriteTemplate{"roleSpriteTemplate"};
    // A layout may leave these out; Setup skips the missing ones.
    Bound<Sprite> slotSpriteMain{"slotSpriteMain", Absent}, slotSpriteTop{"slotSpriteTop", Absent},
        slotSpriteSub{"slotSpriteSub", Absent};
    Setting<Color> compatibleRoleColor{"compatibleRoleColor"},
        incompatibleRoleColor{"incompatibleRoleColor", Color::Gray()}, compatibleSlotColor{"compatibleSlotColor"},
        incompatibleSlotColor{"incompatibleSlotColor", Color::Gray()};
    std::map<NorwendData::NorwendBattleRole, Ref<Sprite>> roleSprites;
};
