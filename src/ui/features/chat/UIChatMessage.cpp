/*
 * Turns a chat entry into a short line of the log: name and words cut to the limits of the game
 * settings, a colour by chat type, and a face if the line has room for one. SetupLog may run again
 * on the same object, so it sets or clears whatever the entry before has left. It also keeps the
 * entry, which ShowMessageBalloon needs later.
 */
#include "UIChatMessage.h"

#include <algorithm>

#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Utf8.h"
#include "field/blocks/BlockManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/TextOf.h"
#include "models/chat/ChatLogModelInfo.h"
#include "protocol/enum_chattype.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIIcon.h"

using Norwend::Models::SpecialChatMessageType;
using Norwend::Network::mission_protocol::enum_chattype;
using Norwend::Zoz::GameSettingsHelper;
using Norwend::Zoz::TextOf;

COMPONENT(UIChatMessage);

// The first so many characters. What formats them doesn't count, and ends with them.
static std::string Shorten(const std::string& text, std::size_t limit) {
    std::size_t at = 0, seen = 0;
    while (at < text.size()) {
        const std::size_t tagEnd = text[at] == '[' ? text.find(']', at) : std::string::npos;
        if (tagEnd != std::string::npos) {
            at = tagEnd + 1;
            continue;
        }
        // Asked before the step, so a text of just the limit comes back whole. With a limit of 3,
        // "[c]abcd[/c]" stops at the d and becomes "[c]abc[/c]...".
        if (seen++ == limit)
            break;
        Utf8::Next(text, at);
    }
    if (at >= text.size())
        return text;
    std::string start = text.substr(0, at);
    const auto opened = start.rfind("[c]"), closed = start.rfind("[/c]");
    if (opened != std::string::npos && (closed == std::string::npos || closed < opened))
        start += "[/c]";
    return start + "...";
}

std::string UIChatMessage::GetLogMessage(const Info& info) {
    if (info.SpcMsgType == SpecialChatMessageType::Recruit)
        return TextOf("DIC_CHAT_PT_RECRUIT_SIMPLE");
    if (info.SpcMsgType == SpecialChatMessageType::GuildRecruit)
        return TextOf("DIC_CHAT_GUILD_RECRUIT_SIMPLE");
    if (Norwend::Models::ChatMarkup::GetStampFromMessage(info.Message))
        return TextOf("DIC_CHAT_LOG_STAMP");
    const std::string firstLine = info.Message.substr(0, info.Message.find('\n'));
    // A negative setting would turn into a huge number in the cast and cut nothing.
    const auto limit = static_cast<std::size_t>(std::max(GameSettingsHelper::ChatLogMessageLimit(), 0));
    const std::string text = Shorten(firstLine, limit);
    // Lines left out need the dots too, unless Shorten has added them: "Hello\nyou" gives
    // "Hello..." with a limit of 10 and "Hel..." with 3.
    return text == firstLine && firstLine.size() < info.Message.size() ? text + "..." : text;
}

void UIChatMessage::SetupLog(const Shared<Info>& info) {
    info_ = info;
    const auto limit = static_cast<std::size_t>(std::max(GameSettingsHelper::ChatLogNameLimit(), 0));
    nameLabel->text = FormatText(TextOf("DIC_CHAT_LOG_NAME_FORMAT"), Shorten(info->NickName, limit));
    messageLabel->text = GetLogMessage(*info);
    Box::ContentChanged(nameLabel->GetObject());  // the words never lie on the name, not even for a frame
    // Taken once, before any type has coloured the label; later it would be the colour of the
    // entry before.
    if (!usualColor_)
        usualColor_ = messageLabel->color;
    messageLabel->color = *usualColor_;
    for (const auto& colour : messageTypeColors)
        if (colour.ChatType == info->ChatType)
            messageLabel->color = colour.Colour;
    if (icon && info->Icon.code) {
        MarkedPortrait::Mark(*icon, info->AccountId);
        icon->Set(info->Icon);
    } else if (icon) {
        icon->Clear();
    }
    GetObject().SetActive(true);
}

void UIChatMessage::ShowMessageBalloon() const {
    constexpr float kSeconds = 5;
    const auto blocks = Norwend::Zoz::BlockManager::GetInstance();
    // Without an entry from SetupLog, or for other chat types, nothing appears. The balloon gets
    // the whole message, not the cut one.
    if (blocks && info_ && info_->ChatType == enum_chattype::normal)
        blocks->ShowMessageBalloon(info_->ObjectId, info_->Message, true, kSeconds);
}
