/*
 * Runs the line in which the player writes: it offers the kinds of chat he can send to, locks the
 * line while nobody hears him or he has to wait, and sends his words. Offer and OfferWhisper fill
 * the popup list, and SendChatType reads from it where a message goes. Check turns this choice and
 * the times in spoken_ into an open or locked line, after a change and at intervals. Typed text
 * and stamps both go through Say, which sends, writes the player's own log line and starts the
 * wait. OnRefused takes that wait back.
 */
#include "UIChatInput.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/party/BattleManager.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "models/chat/ChatLogModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_chattype.h"
#include "sound/SoundManager.h"
#include "ui/features/chat/ChatLinks.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_chattype;

COMPONENT(UIChatInput);

static const char* const kNobody = "----";

static std::string NameOf(std::uint32_t type) {
    return TextOf(FormatText("DIC_CHAT_TYPE_{0}", type));
}

// ---- To whom

void UIChatInput::Offer(ChatSetting::CategoryType tab, const std::vector<std::uint32_t>& types, std::uint32_t usual) {
    // The old choice is read before the list is cleared, and only if the tab is the same. If it
    // was 3 and the tab now offers 1 and 3, it stays 3. If 3 is gone or the tab is another, the
    // usual one is taken.
    const auto before = std::exchange(tab_, tab) == tab ? SendChatType() : std::nullopt;
    const std::uint32_t chosen = before && Contains(types, *before) ? *before : usual;
    chatTypePopupList->Clear();
    for (const std::uint32_t type : types)
        chatTypePopupList->AddItem(NameOf(type), type);
    chatTypePopupList->SetValue(types.empty() ? kNobody : NameOf(chosen));
    Check();
}
// Without an account the list stays empty and shows the sign for nobody, so there is no type to
// send to.
void UIChatInput::OfferWhisper(const Partner& partner) {
    partner_ = partner;
    const std::string text = partner.account ? "To: " + partner.name : kNobody;
    chatTypePopupList->Clear();
    if (partner.account)
        chatTypePopupList->AddItem(text, std::uint32_t{enum_chattype::wisper});
    chatTypePopupList->SetValue(text);
    Check();
}
void UIChatInput::Choose(std::uint32_t type) {
    const auto& offered = chatTypePopupList->itemData;
    // This cast throws on any other type, so what is added to the list has to be a std::uint32_t,
    // as both Offer methods see to. A type that is not offered leaves the choice alone.
    if (std::any_of(offered.begin(), offered.end(),
                    [=](const std::any& one) { return std::any_cast<std::uint32_t>(one) == type; }))
        chatTypePopupList->SetValue(type == enum_chattype::wisper ? chatTypePopupList->Value() : NameOf(type));
}
std::optional<std::uint32_t> UIChatInput::SendChatType() const {
    // The cast of a pointer gives null where there is no such value, so no choice becomes an empty
    // result and not an exception.
    const auto* type = std::any_cast<std::uint32_t>(&chatTypePopupList->Data());
    return type ? std::optional(*type) : std::nullopt;
}

// ---- Whether he may write

void UIChatInput::OnWake() {
    chatInput->onSubmit.Add(this, &UIChatInput::OnSubmitChat);
    chatTypePopupList->onOpening = {this, [this] {
                                        if (!SendChatType())
                                            CanWrite();  // says why not
                                    }};
}
void UIChatInput::OnShown() {
    Follow(ChatLogModel::Get().OnRefused, &UIChatInput::OnRefused);
}
void UIChatInput::OnFrame() {
    // Unscaled time, like the wait itself, so a changed game speed does not alter either. Checking
    // at intervals is enough to count the seconds down.
    sinceCheck_ += Time::UnscaledDelta();
    if (sinceCheck_ >= inputCheckInterval)
        Check();
}

int UIChatInput::SecondsLeft(std::uint32_t type) {
    const auto last = spoken_.find(type);
    if (last == spoken_.end())
        return 0;
    const double elapsed = Time::UnscaledNow() - last->second;
    // Rounded up, so that 0 means the wait is really over: with a cool time of 5 and 3.2 gone, 1.8
    // are left and 2 is shown.
    const int left = static_cast<int>(std::ceil(GameSettingsHelper::ChatCoolTime(static_cast<int>(type)) - elapsed));
    // A time that lies ahead of the clock counts as over, so it cannot lock the line for long.
    // What is over is erased below.
    if (left > 0 && elapsed >= 0)
        return left;
    spoken_.erase(last);
    return 0;
}
void UIChatInput::Check() {
    sinceCheck_ = 0;
    const auto type = SendChatType();
    const int wait = type ? SecondsLeft(*type) : 0;
    // The line loses the keys just when nobody hears. During a wait it keeps them, so the player
    // can go on afterwards.
    if (!type)
        chatInput->SetSelected(false);
    chatInput->SetEnabled(type.has_value());
    SetEnabled(type && !wait, wait    ? FormatText(TextOf("DIC_CHAT_COOL_TIME_MESSAGE_FORMAT"), wait)
                              : !type ? std::string()
                                      : TextOf("DIC_CHAT_INPUT_EXPLAIN_MESSAGE"));
}
void UIChatInput::SetEnabled(bool on, const std::string& explanation) {
    const bool isChanged = IsEnabled() != on;
    // While the seconds run down from 3 to 2, just the text changes. It is shown anew, and the
    // buttons below are left alone.
    if (isChanged || chatInput->defaultText != explanation) {
        chatInput->isLocked = !on;
        chatInput->defaultText = explanation;
        chatInput->ShowText();
    }
    if (!isChanged)
        return;
    for (Button& button : buttons)
        ChatLinks::ShowUsable(button, on);
    // Stamps could not be sent now, so their window closes with the line.
    if (!on)
        WindowManager::Close(WindowIndex::ChatStamp);
}
bool UIChatInput::IsEnabled() const {
    return !chatInput->isLocked;
}
bool UIChatInput::CanWrite() const {
    // With a type chosen the line is locked by the wait, and its text already says how long.
    // Without one there is a message of its own.
    if (!IsEnabled())
        CommonDialogManager::Open_Ok(SendChatType() ? chatInput->defaultText.Get() : TextOf("DIC_CHAT_NOBODY_HEARS"));
    return IsEnabled();
}
void UIChatInput::Select() {
    chatInput->SetSelected(true);
}

// ---- What he says

std::string UIChatInput::CleanText(const InputField& input) {
    return NgwordTableHelper::ReplaceNGWord(std::string(TrimText(input.Value())), "****");
}

void UIChatInput::OnSubmitChat() {
    if (!CanWrite())
        return;
    const std::string text = CleanText(*chatInput);
    // Blank input sends nothing and keeps the keys here. If Say fails, the text stays in the line,
    // so the player does not have to write it again.
    if (text.empty())
        Select();
    else if (Say(text)) {
        chatInput->SetValue("", false);
        chatInput->SetSelected(false);
    }
}

// A forced type goes before the one in the list. The wait is not looked at here: OnSubmitChat asks
// CanWrite before it calls this.
bool UIChatInput::Say(const std::string& message, std::optional<std::uint32_t> forced) {
    const auto chosen = forced ? forced : SendChatType();
    const bool isWhisper = chosen == enum_chattype::wisper;
    if (message.empty() || !chosen || (isWhisper && !partner_.account))
        return false;
    const std::uint32_t type = *chosen;
    // Event tabs share one kind of chat, so a key made from the tab goes in front of the message.
    // The log gets the text with the key, the balloon the message without it.
    const std::string text =
        type == enum_chattype::events ? ChatMarkup::GetEventInputKey(static_cast<int>(tab_)) + message : message;
    // If this fails, there is no log line and no wait, as the steps below are never reached.
    if (!ChatLogModel::Say(type, text, isWhisper ? partner_.account : 0)) {
        CommonDialogManager::Open_Ok(TextOf("DIC_ERROR_COMMUNICATION"));
        return false;
    }
    if (!ChatMarkup::GetStampFromMessage(message))
        SoundManager::OneShotSE(Sound::SEID::Decided2);

    const auto& user = UserInfoModel::Get();
    const auto field = FieldManager::GetInstance();
    // Null outside a battle, which leads to the field below. In a battle the player's ids and name
    // come from there.
    const auto battle = ChatLinks::IsInBattle() ? BattleManager::GetInstance() : nullptr;
    auto& log = ChatLogModel::Get();
    const auto add = [&](std::uint32_t account, std::uint32_t object, const std::string& name) {
        log.AddChatLog(type, log.SelfIconData, account, object, name, text, 0, false, isWhisper ? partner_.account : 0,
                       isWhisper ? partner_.name : "");
    };
    if (battle) {
        const auto& self = battle->SelfPlayerInfo;
        add(self.playerid, self.objectid, self.playername);
    } else {
        add(user.AccountId, field ? field->SelfObjectID : 0, user.Name);
        constexpr float kSeconds = 5;
        if (const auto blocks = BlockManager::GetInstance(); blocks && field)
            blocks->ShowMessageBalloon(field->SelfObjectID, message, true, kSeconds);
    }
    // The wait counts from a message that was sent, and Check locks the line at once instead of at
    // the next interval.
    spoken_[type] = Time::UnscaledNow();
    Check();
    return true;
}
bool UIChatInput::SendStamp(int stamp) {
    return Say(ChatMarkup::GetStampInputKey(stamp));
}

// He gets back the words that nobody has heard.
void UIChatInput::OnRefused(const Shared<ChatLogModelInfo>& line, std::uint32_t type) {
    // A refused message does not cost the player a wait for this kind of chat.
    spoken_.erase(type);
    const bool isWords =
        line->SpcMsgType == SpecialChatMessageType::Normal && !ChatMarkup::GetStampFromMessage(line->Message);
    // The words come back only into an empty line, so that nothing he has written since is lost.
    // Stamps and links were not typed as such and stay away.
    if (chatInput->Value().empty() && isWords)
        chatInput->SetValue(line->Message, false);
    Check();
}
