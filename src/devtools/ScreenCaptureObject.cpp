#include "ScreenCaptureObject.h"

#include "engine/AppFolders.h"
#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Rendering.h"
#include "engine/Screen.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"

COMPONENT(FixedFPSforMovie);
COMPONENT(ScreenCaptureObject);

void FixedFPSforMovie::OnFirstFrame() {
    GetRenderSettings().vSyncCount = 0;
    Time::GetClock().targetRate = Time::GetClock().fixedRate = Framerate;
}
void FixedFPSforMovie::OnHidden() {
    Time::GetClock().fixedRate = 0;
}

std::filesystem::path ScreenCaptureObject::Films() {
    return AppFolders::Data() / "films";
}

void ScreenCaptureObject::OnShown() {
    film_ = Start(Film());
}
void ScreenCaptureObject::OnHidden() {
    film_.Stop();
    Switch(eType::None);
}

void ScreenCaptureObject::OnFrame() {
    const auto turn = [this](KeyCode key, eType type) {
        if (Input::WentDown(key) && (type_ == eType::None || type_ == type))
            Switch(type_ == type ? eType::None : type);
    };
    turn(KeyCode::F10, eType::FixedFrameRate);
    turn(KeyCode::F11, eType::FixedFrameRate_And_Capture);
}

// A new film never writes over an old one.
void ScreenCaptureObject::Switch(eType type) {
    constexpr int kRate = 60;
    if (std::exchange(type_, type) == type)
        return;
    Time::GetClock().fixedRate = type == eType::None ? 0 : kRate;
    clean_.reset();
    if (type != eType::FixedFrameRate_And_Capture)
        return;
    clean_ = std::make_unique<DebugUIControl::Hidden>();
    int cut = 0;
    do {
        folder_ = Films() / FormatText("{0:00}", cut++);
    } while (std::filesystem::exists(folder_));
    std::filesystem::create_directories(folder_);
    frames_ = 0;
    Log::Info("Films to " + folder_.string());
}

Routine ScreenCaptureObject::Film() {
    while (true) {
        co_await EndOfFrame();
        if (type_ == eType::FixedFrameRate_And_Capture)
            Screen::SaveShown(folder_ / FormatText("{0:000000}.png", frames_++));
    }
}
