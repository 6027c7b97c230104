#pragma once
#include "engine/Component.h"

namespace Norwend::Zoz {

// Changes the volumes of the mixer's groups when the player enters its trigger.
class AudioMixerSnapshotControl : public Component {
public:
    Setting<float> changeTime{"changeTime", 1};
    Setting<std::string> changeSnapshotName{"changeSnapshotName", "Default"};
    Setting<std::string> onTriggerEnterGameObjTag{"onTriggerEnterGameObjTag", "Player"};

    void ChangeSnapshot();

private:
    void OnTriggerBegin(Collider& other) override;
};

}  // namespace Norwend::Zoz
