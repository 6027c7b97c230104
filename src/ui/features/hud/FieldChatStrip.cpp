/*
 * Keeps the last few wanted chat messages in lines_ and shows them on a panel that fades after a
 * quiet spell. A message passes IsWanted, is laid out in the rows and restarts the clock through
 * OnShown, which OnFrame also calls when the chat window opens or closes.
 */
#include "FieldChatStrip.h"

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "models/chat/ChatLogModel.h"
#include "ui/features/chat/UIChatMessage.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::ChatLogModel;
using Norwend::Zoz::ChatSetting;

COMPONENT(FieldChatStrip);

void FieldChatStrip::OnWake() {
    ChatLogModel::GetChatLog().OnSpeech.Add(this, &FieldChatStrip::AddChatMessage);
}
void FieldChatStrip::OnShown() {
    // What is left of the display time: with 10 seconds set and the last message 4 seconds ago,
    // the panel stays 6 more.
    const float left = chatDisplaySecond - static_cast<float>(Time::Now() - lastSpeech_);
    isChatOpen_ = WindowManager::IsActiveWindow(WindowIndex::ChatWindow);
    const bool isNews = !isChatOpen_ && !lines_.empty() && left > 0;
    chatPanel->SetActive(isNews);
    if (!isNews)
        return;
    TweenAlpha::Begin(*chatPanel, 0, 1);
    // The earlier countdown must end first, or it would hide the panel too soon for the new
    // message.
    disappearing_.Stop();
    disappearing_ = Start(DisappearChatMessage(left));
}

void FieldChatStrip::OnFrame() {
    if (isChatOpen_ != WindowManager::IsActiveWindow(WindowIndex::ChatWindow))
        OnShown();
}

// The player chooses what is shown here, unless the world has fixed it.
bool FieldChatStrip::IsWanted(std::uint32_t chatType) {
    ChatSetting own = Norwend::Zoz::Config::GetGameConfig().ChatSetting.Value();
    ChatSetting world = ChatLogModel::GetChatLog().MasterChatSetting();
    const auto chosen = own.GetCategory(ChatSetting::CategoryType::LINE);
    const auto fixed = world.GetCategory(ChatSetting::CategoryType::LINE);
    // A missing category or a fixed one lets every type through.
    if (!chosen || !fixed || fixed->ActiveFixed)
        return true;
    const auto& types = chosen->ChatTypes;
    return chosen->Active && Contains(types, static_cast<std::int32_t>(chatType));
}

void FieldChatStrip::AddChatMessage(const Info& info) {
    if (!IsWanted(info->ChatType))
        return;
    lines_.push_back(info);
    // With four rows, a fifth message pushes out the first.
    if (lines_.size() > chatMessages.size())
        lines_.pop_front();
    for (std::size_t i = 0; i < chatMessages.size(); ++i)
        if (i < lines_.size())
            chatMessages[i].SetupLog(lines_[i]);
        else
            chatMessages[i].GetObject().SetActive(false);
    chatMessages[lines_.size() - 1].ShowMessageBalloon();
    lastSpeech_ = Time::Now();
    if (IsShown())
        OnShown();
}
Routine FieldChatStrip::DisappearChatMessage(float seconds) {
    constexpr float kFade = 0.25f;
    co_await Seconds(seconds);
    TweenAlpha::Begin(*chatPanel, kFade, 0);
    co_await Seconds(kFade);
    chatPanel->SetActive(false);
}

void FieldChatStrip::OnClickChatLines() {
    UIChatWindow::OpenChatWindow();
}
