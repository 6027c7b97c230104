#include "UIBattleAnotherPlayerJoinNotify.h"

#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Tween.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIIcon.h"

COMPONENT(UIBattleAnotherPlayerJoinMessage);
COMPONENT(UIBattleAnotherPlayerJoinNotify);

// ---- A message

void UIBattleAnotherPlayerJoinMessage::SetUp(const std::string& message, Ptr<const NorwendData::IconData> icon,
                                             std::uint32_t accountId) {
    messageLabel->text = message;
    MarkedPortrait::Mark(*playerIcon, accountId);
    playerIcon->GetObject().SetActive(icon != nullptr);
    playerIcon->Set(icon);
    messageAnimation->Play();
}
float UIBattleAnotherPlayerJoinMessage::Height() const {
    return static_cast<float>(messageWidget->Height());
}
bool UIBattleAnotherPlayerJoinMessage::IsPlaying() const {
    return messageAnimation->IsPlaying();
}

// ---- All of them

void UIBattleAnotherPlayerJoinNotify::SetUp() {
    for (const auto& message : std::exchange(messages, {}))
        if (message)
            message->DeleteThisObject();
}

Vector3 UIBattleAnotherPlayerJoinNotify::PlaceOf(std::size_t index) {
    const Rect room = GetObject().Get<Widget>().LocalRect();
    const float height = messageObjectBase.Original().Height();
    return {0, room.y + room.height - height * (static_cast<float>(index) + 0.5f), 0};
}
void UIBattleAnotherPlayerJoinNotify::PushMessage(const std::string& message, Ptr<const NorwendData::IconData> icon,
                                                  std::uint32_t accountId) {
    auto& shown = messageObjectBase.Copy(GetObject());
    shown.GetObject().SetLocalPosition(PlaceOf(messages.size()));
    shown.SetUp(message, icon, accountId);
    messages.emplace_back(shown);
}

// Where one has gone, the others move up.
void UIBattleAnotherPlayerJoinNotify::OnFrame() {
    constexpr float kSeconds = 0.5f;
    const auto isOver = [](const auto& message) { return !message || !message->IsPlaying(); };
    if (std::none_of(messages.begin(), messages.end(), isOver))
        return;
    for (const auto& message : messages)
        if (message && isOver(message))
            message->DeleteThisObject();
    std::erase_if(messages, isOver);
    for (std::size_t i = 0; i < messages.size(); ++i)
        TweenPosition::Begin(messages[i]->GetObject(), kSeconds, PlaceOf(i));
}
