#pragma once
#include <filesystem>

#include "engine/Routine.h"
#include "engine/Ref.h"

namespace Norwend::Zoz {

class FieldScene;

// What bound keys do in the field wherever the player is: he makes a gesture, or a picture of the screen.
class FieldKeys : public Tracked {
public:
    explicit FieldKeys(FieldScene& scene) : scene_(scene) {}
    void OnUpdate();
    void CallScreenShot();  // the chat tells where it lies

private:
    void CharacterEmotion();
    Routine ScreenShot();

    FieldScene& scene_;
};

}  // namespace Norwend::Zoz
