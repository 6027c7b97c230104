#pragma once
#include <filesystem>

#include "engine/Ref.h"
#include "engine/Routine.h"

namespace Norwend::Zoz {

class FieldScene;

// What bound keys do in the field wherever the player is: they open windows, he makes a gesture, or a picture of the
// screen.
class FieldKeys : public Tracked {
public:
    explicit FieldKeys(FieldScene& scene) : scene_(scene) {}
    void OnUpdate();
    void CallScreenShot();                                             // the chat tells where it lies
    static std::filesystem::path SavePicture(const std::string& png);  // beside the player's others; throws

private:
    static Routine SwitchGameMenu();
    static void OpenWindows();
    static void TurnCamera();
    void CharacterEmotion();
    Routine ScreenShot();

    FieldScene& scene_;
};

}  // namespace Norwend::Zoz
