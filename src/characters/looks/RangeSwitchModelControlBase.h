#pragma once
#include <map>
#include <optional>

#include "characters/actions/ActionData.h"
#include "characters/looks/CharacterModelData.h"
#include "core/NorwendBehaviour.h"
#include "engine/Routine.h"

class EffectController;

namespace Norwend::Zoz {

class FieldObjectData;
enum class ActionSet;

// Gives an inhabitant of the field the model that fits its distance from the player: the whole one, a plain one, none.
// The one before stays until the next one has been loaded.
class RangeSwitchModelControlBase : public NorwendBehaviour {
public:
    using AppearanceType = NorwendData::OBJECT_APPEARANCE_TYPE;
    static constexpr float UpdateCoolTime = 0.5f;  // seconds between two looks at the distance

    void Initialize(FieldObjectData& objectData, Ptr<const NorwendData::FieldNpcData> npcData,
                    Vector3 rangeTargetPosition);
    void UpdateRange(FieldObjectData& rangeTarget);
    virtual AppearanceType ActiveAppearanceType() const;
    void OnRecycleState();
    void OnHideStateCharacter(bool isHide);
    SceneObject* ActiveRootObject() const;  // of the model that is shown; null without one
    bool IsActiveEmptyModel() const;        // nothing of it is seen

protected:
    virtual float GetViewLimitScale() const = 0;  // how far the player wants to see its like
    // None where nothing is to be seen of it.
    virtual std::optional<BuildModelData> LookOf(const NorwendData::FieldNpcData& row, AppearanceType type) const = 0;
    virtual ActionSet Actions() const = 0;

private:
    // One of its models, with the actions that it has then.
    struct RangeSwitcher {
        Ref<SceneObject> Model{};
        Shared<ActionList> ActionDataList{};
        std::optional<BuildModelData> look{};
    };
    void OnFrame() override;
    void UpdateRangeInfo(AppearanceType type);
    Routine LoadAndShow(AppearanceType type);
    void Show(AppearanceType type);
    void Hide(RangeSwitcher& info);
    SceneObject& MakeModel(const RangeSwitcher& info, AppearanceType type) const;
    const RangeSwitcher* ActiveRangeInfo() const;
    void TakeEffect(EffectController& effect);

    Ref<FieldObjectData> objectData_;
    Ptr<const NorwendData::FieldNpcData> npcData_;
    std::map<AppearanceType, RangeSwitcher> rangeInfoList_;
    std::optional<AppearanceType> active_, wanted_;
    RoutineHandle switching_;
    float elapsed_ = 0;
    bool isHidden_ = false;
};

class RangeSwitchMobModelController : public RangeSwitchModelControlBase {
    float GetViewLimitScale() const override;
    std::optional<BuildModelData> LookOf(const NorwendData::FieldNpcData& row, AppearanceType type) const override;
    ActionSet Actions() const override;
};
// People have no plain model.
class RangeSwitchNpcModelController : public RangeSwitchModelControlBase {
    float GetViewLimitScale() const override;
    std::optional<BuildModelData> LookOf(const NorwendData::FieldNpcData& row, AppearanceType type) const override;
    ActionSet Actions() const override;
    AppearanceType ActiveAppearanceType() const override { return AppearanceType{}; }
};

}  // namespace Norwend::Zoz
