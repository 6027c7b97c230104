#pragma once
#include "engine/Component.h"

namespace Norwend::Zoz {

// Places that a scene names for its sounds.
class SoundResourceManagerRoot : public Component {
public:
    Bound<SceneObject> BGM_Root{"BGM_Root", Absent}, SE_Root{"SE_Root", Absent}, VoiceRoot{"VoiceRoot", Absent},
        AudioListenerTransform{"AudioListenerTransform", Absent};
};

}  // namespace Norwend::Zoz
