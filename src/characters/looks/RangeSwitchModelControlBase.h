#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"

namespace NorwendData {
enum class OBJECT_APPEARANCE_TYPE : std::int32_t;
struct FieldNpcData;
}  // namespace NorwendData

namespace Norwend::Zoz {

class FieldObjectData;

// Gives an inhabitant of the field the model that fits its distance from the player: the whole one, a plain one, none.
class RangeSwitchModelControlBase : public NorwendBehaviour {
public:
    void Initialize(FieldObjectData& objectData, Ptr<const NorwendData::FieldNpcData> npcData,
                    Vector3 rangeTargetPosition);
    void UpdateRange(FieldObjectData& rangeTarget);
    virtual NorwendData::OBJECT_APPEARANCE_TYPE ActiveAppearanceType() const;
    virtual void Restart() {}
    void OnRecycleState();
    void OnHideStateCharacter(bool isHide);
    SceneObject* ActiveRootObject() const;  // of the model that is shown; null without one
    bool IsActiveEmptyModel() const;        // nothing of it is seen

protected:
    virtual float GetViewLimitScale() const = 0;  // how far the player wants to see its like
};

class RangeSwitchMobModelController : public RangeSwitchModelControlBase {
    float GetViewLimitScale() const override;
};
class RangeSwitchNpcModelController : public RangeSwitchModelControlBase {
    float GetViewLimitScale() const override;
};

}  // namespace Norwend::Zoz
