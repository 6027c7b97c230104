#include "UINewsWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Time.h"
#include "models/chat/ChatLogModel.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINewsWindow);

void Norwend::Models::ChatLogModel::ShowNews(const std::string& message) {
    UINewsWindow::PushMessage(message);
}

void UINewsWindow::PushMessage(const std::string& message) {
    WindowManager::PerformedToWindow<UINewsWindow>(WindowIndex::NewsWindow,
                                                   [message](UINewsWindow& window) { window.Push(message); });
}
void UINewsWindow::Push(const std::string& message) {
    messageQueue.insert(messageQueue.end(), static_cast<std::size_t>(std::max(0, repeatCount.Get())), message);
    if (!IsOpen())
        Open();
}
void UINewsWindow::Open() {
    WindowBase::Open();
    moveDistance = 0;
    messageLabel->text = "";
}

void UINewsWindow::OnFrame() {
    if (moveDistance > 0) {
        const float way = Time::Delta() * moveSpeed;
        moveDistance -= way;
        auto& label = messageLabel->GetObject();
        label.SetLocalPosition(label.LocalPosition() - Vector3(way, 0, 0));
    } else if (messageQueue.empty()) {
        if (!isDuringCloseAnimation())
            Close();
    } else {
        const std::string message = std::move(messageQueue.front());
        messageQueue.pop_front();
        Begin(message);
    }
}
// It comes from the right edge and leaves by the left one, and then there is a pause.
void UINewsWindow::Begin(const std::string& message) {
    messageLabel->text = message;
    moveDistance = static_cast<float>(messageLabel->Width() + background->Width());
    auto& label = messageLabel->GetObject();
    const Vector3 place = label.LocalPosition();
    label.SetLocalPosition({moveDistance / 2, place.y, place.z});
    moveDistance += moveSpeed * intervalSeconds;
}
