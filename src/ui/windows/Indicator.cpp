#include "Indicator.h"

#include "WindowManager.h"
#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Time.h"

COMPONENT(Indicator);

static void WithIndicator(const WindowManager::WindowAction<Indicator>& action) {
    WindowManager::PerformedToCreateAndWindow<Indicator>(action);
}

void Indicator::OpenWnd(const std::string& msg) {
    WithIndicator([msg](Indicator& window) {
        window.SetMessage(msg);
        WindowBase::OpenWnd(&window);
    });
}

void Indicator::CloseWnd() {
    WithIndicator([](Indicator& window) { WindowBase::CloseWnd(&window); });
}

bool Indicator::IsOpened() {
    const auto window = WindowManager::GetWindow(WindowIndex::Indicator);
    return window && window->IsOpen();
}

void Indicator::SetMessage(const std::string& msg) {
    message->text = msg;
}

void Indicator::OnFrame() {
    if (icon)
        icon->GetObject().SetLocalAngles(icon->GetObject().LocalAngles() +
                                         Vector3{0, 0, anglePerSecond * Time::Delta()});
}
