#pragma once
#include <filesystem>

#include "devtools/DebugUIControl.h"
#include "engine/Component.h"
#include "engine/Routine.h"

// For whoever films the screen with something else: each frame is one of so many a second, however long it takes.
class FixedFPSforMovie : public Component {
    Setting<int> Framerate{"Framerate", 60};
    void OnFirstFrame() override;
    void OnHidden() override;
};

// Films for developers. F10 lets every frame count as a sixtieth of a second, however long it takes; F11 writes each as
// a picture, too, in a folder below films/ of the program's data. The same key ends it.
class ScreenCaptureObject : public Component {
public:
    enum class eType { None, FixedFrameRate, FixedFrameRate_And_Capture };
    eType Type() const { return type_; }
    static std::filesystem::path Films();

private:
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void Switch(eType type);
    Routine Film();

    eType type_ = eType::None;
    std::unique_ptr<DebugUIControl::Hidden> clean_;  // while it films
    std::filesystem::path folder_;
    int frames_ = 0;
    RoutineHandle film_;
};
