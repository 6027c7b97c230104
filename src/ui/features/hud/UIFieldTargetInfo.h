#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Label;
class UIIcon;

namespace NorwendData {
struct IconData;
}
namespace Norwend::Zoz {
class FieldObjectData;
}

// Whom the player is heading for. It is told of him also while it can't be seen.
class UIFieldTargetInfo : public NorwendBehaviour {
public:
    void Show(const std::string& displayName, std::uint32_t displayBp, Ptr<const NorwendData::IconData> displayIcon);
    Event<bool> OnChangeActiveTargetInfo;  // whether there is somebody
    bool HasTarget() const { return hasTarget_; }

private:
    void OnWake() override;
    void OnFrame() override;
    void OnFocusedCharacterUpdate(Ref<Norwend::Zoz::FieldObjectData> target);
    void OnFocusedNorwendPost();

    Bound<SceneObject> targetWindow{"targetWindow"}, bpIconObject{"bpIconObject"};
    Bound<UIIcon> targetIcon{"targetIcon"};
    Bound<Label> nameLabel{"nameLabel"}, bpLabel{"bpLabel"};
    Setting<float> hideWaitTime{"hideWaitTime", 0.8f};  // seconds: he may only look for another one
    float hideWaitRemainingTime = 0;
    bool hasTarget_ = false;
};
