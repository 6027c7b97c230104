#include "WaitUIControl.h"

#include "CommonUIManager.h"
#include "WaitUI.h"
#include "engine/ComponentType.h"

std::vector<Ref<WaitUIControl>> WaitUIControl::m_controlList;

COMPONENT(WaitUIControl);

void WaitUIControl::LoadStart() {
    isStarted_ = true;
    waitForReadyRoutine_.Stop();
    waitForReadyRoutine_ = Start(WaitForReady());
}

bool WaitUIControl::IsAnyRunning() {
    return std::any_of(m_controlList.begin(), m_controlList.end(), [](const auto& control) { return bool(control); });
}

bool WaitUIControl::IsAnyAwaited() {
    return std::any_of(m_controlList.begin(), m_controlList.end(),
                       [](const auto& control) { return control && control->IsAwaited(); });
}

Routine WaitUIControl::WaitForReady() {
    const bool isFirst = IsAwaited() && !IsAnyAwaited();
    std::erase_if(m_controlList, [this](const auto& control) { return !control || control == this; });
    m_controlList.emplace_back(this);
    const auto manager = CommonUIManager::GetInstance();
    if (isFirst && manager && !manager->waitUI().IsOpen()) {
        WindowBase::OpenWnd(&manager->waitUI());
        co_await NextFrame();
    }
    co_await Load();
    isComplete_ = true;
    DestroyThis();
}

void WaitUIControl::DestroyThis() {
    SetEnabled(false);
    Destroy();
    StopRoutines();
}

// Its object was hidden in the middle: from the start again.
void WaitUIControl::OnShown() {
    if (isStarted_ && !isComplete_)
        LoadStart();
}

void WaitUIControl::OnHidden() {
    std::erase_if(m_controlList, [this](const auto& control) { return !control || control == this; });
    if (const auto manager = CommonUIManager::GetInstance(); isStarted_ && manager && !IsAnyAwaited())
        WindowBase::CloseWnd(&manager->waitUI());
}
