/*
 * Fills a line of the chat and answers when it is touched. Setup stores the message, sets time,
 * name and icon, and leaves the rest to ShowContent, which talk and battle rooms each do in their
 * own way. A tap goes through OnTap to the OnMessageLabel of the same kind of line, which hands it
 * to the UIChatWindow above. Setup has to come first, as the other methods read info_ without a
 * check.
 */
#include "UIChatLine.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/chat/ChatLogModel.h"
#include "protocol/enum_chattype.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UILoadingBase.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_chattype;

// ---- Every line

static int SizeOf(const std::vector<int>& sizes, const ChatLook& look) {
    // The font size picks the entry. One beyond the list gets the last: with three sizes, 3 gives
    // the third. The list must not be empty, as back() needs an entry.
    const auto size = static_cast<std::size_t>(look.fontSize);
    return size < sizes.size() ? sizes[size] : sizes.back();
}
void UIChatLine::SetSize(Label& label, const ChatLook& look) const {
    label.fontSize = SizeOf(fontSizes, look);
}

void UIChatLine::Setup(const Info& info, bool isSelf, const ChatLook& look) {
    info_ = info;
    timeLabel->text = info->Timestamp();
    nameLabel->text = info->NickName;
    timeLabel->fontSize = nameLabel->fontSize = SizeOf(nameFontSizes, look);
    if (isSelf)
        messageBackground->GetObject().Get<Button>().SetDefaultColor(selfBackgroundColor);
    const int iconSize = SizeOf(iconSizes, look);
    // The picture and the widget around it get the same size, so the two stay together.
    icon->iconWidth = icon->iconHeight = iconSize;
    icon->GetObject().Get<Widget>().SetSize(iconSize, iconSize);
    MarkedPortrait::Mark(*icon, info->AccountId);
    if (info->Icon.code)
        icon->Set(info->Icon);
    // This needs info_, so it comes after the message is stored. The line is switched on last,
    // when everything is filled in.
    ShowContent(look);
    GetObject().SetActive(true);
}

void UIChatLine::OnTap() {
    // A tap while a scene is loading is dropped, so it opens nothing.
    if (!UILoadingBase::IsUISceneAwakeAndLoading)
        OnMessageLabel();
}
void UIChatLine::OnTapUsernameArea() {
    const auto field = FieldManager::GetInstance();
    // A line without an account has nobody to show, and during fishing the player's page stays
    // closed.
    if (UILoadingBase::IsUISceneAwakeAndLoading || !info_->AccountId || (field && field->IsInFishingMode))
        return;
    UIUserInformation::Show(info_->AccountId);
    WindowManager::Close(WindowIndex::ChatWindow);
}

// ---- Words, stamps and links

std::string UIChatTalk::LinkText() const {
    // An empty text means that there is no link. ShowContent goes by that and not by the kind of
    // message.
    switch (info_->SpcMsgType) {
        case SpecialChatMessageType::GuildRecruit:
            return ChatMarkup::GuildRecruitText(info_->SpecialChatMatch);
        case SpecialChatMessageType::Recruit:
            return TextOf("DIC_CHAT_PT_RECRUIT_BUTTON");
        case SpecialChatMessageType::Location:
            return info_->SpecialChatMatch.Text;
        case SpecialChatMessageType::Normal:
            break;
    }
    return {};
}

void UIChatTalk::ShowContent(const ChatLook& look) {
    const std::string link = LinkText();
    std::string text = info_->Message;
    if (!link.empty()) {
        // The tag itself is taken out, so the player reads the link and not its raw form. From
        // "Hello" followed by a tag, "Hello" is left beside the link.
        if (const auto tag = text.find(info_->SpecialChatMatch.Whole); tag != text.npos)
            text.erase(tag, info_->SpecialChatMatch.Whole.size());
        text = std::string(TrimText(text));
        const auto kind = info_->SpcMsgType;
        // Recruiting messages are also handed to the log model. A party sought among guild members
        // is filed there under GuildRecruit, though its line keeps its own kind and opens a party.
        if (kind != SpecialChatMessageType::Location)
            ChatLogModel::Get().AddSpcChatLogModelInfo(ChatMarkup::IsFieldPartyRecruitForGuildMessage(info_->Message)
                                                           ? SpecialChatMessageType::GuildRecruit
                                                           : kind,
                                                       info_);
    }
    const auto stamp = ChatMarkup::GetStampFromMessage(text);
    // The number comes from the message, so it is held against the list: with 40 pictures, 0 to 39
    // are known, and 40 or -1 are not. An unknown stamp appears as text.
    const bool isKnown = stamp && *stamp >= 0 && static_cast<std::size_t>(*stamp) < spriteArray->size();
    // This is kept even if the player wants stamps as text, so that a tap on the text still finds
    // the picture.
    stampPicture_ = isKnown ? spriteArray->at(static_cast<std::size_t>(*stamp)) : "";
    const bool isPicture = isKnown && look.stampType != ChatSetting::StampType::Text;
    if (isPicture) {
        const int size = look.stampType == ChatSetting::StampType::Small ? smallStampSize : defaultStampSize;
        stampSprite->spriteName = stampPicture_;
        stampSprite->SetSize(size, size);
    }
    UIUtility::SetActive(stampSprite, isPicture);
    GetObject().name = isPicture ? stampPicture_ : "";  // it has no words
    linkLabel->text = FormatText("[u]{0}[/u]", link);
    UIUtility::SetActive(linkLabel, !link.empty());
    messageLabel->text = stamp ? TextOf(FormatText("DIC_CHAT_STAMP_MESSAGE_{0}", *stamp)) : text;
    // A picture takes the place of the words, and a message that was nothing but a link leaves no
    // empty label.
    UIUtility::SetActive(messageLabel, !isPicture && !messageLabel->text->empty());
    SetSize(*linkLabel, look);
    SetSize(*messageLabel, look);

    // A kind of chat without an entry keeps the colour the label has.
    for (const auto& colour : messageTypeColors)
        if (colour.ChatType == info_->ChatType)
            messageLabel->color = colour.Colour;
    // This comes after the colours, so that grey wins over the colour for whispers.
    if (info_->ChatType == enum_chattype::wisper && !info_->AccountId)  // it has never arrived
        messageLabel->color = Color::Gray();
}

void UIChatTalk::OnMessageLabel() {
    // A line that does not stand in a chat window has nowhere to lead, so a tap does nothing.
    auto* window = GetObject().FindAbove<UIChatWindow>();
    if (!window)
        return;
    const std::string& text = info_->Message;
    switch (info_->SpcMsgType) {
        case SpecialChatMessageType::Normal:
            // A tap on a stamp reports twice, first as a message and then with its picture.
            window->OnClickMessage(*info_);
            if (!stampPicture_.empty())
                window->OnClickStampMessage(stampPicture_);
            break;
        case SpecialChatMessageType::Location:
            window->links.OpenLocation(ChatMarkup::GetLocationFromMessage(text));
            break;
        case SpecialChatMessageType::Recruit:
            // A party can be sought in two forms of message, each with its own reader. The form is
            // asked first, so that the party id is taken from the right one.
            window->links.OpenParty(ChatMarkup::IsFieldPartyRecruitMessage(text)
                                        ? ChatMarkup::GetFieldPartyRecruitSettingFromMessage(text).ptId
                                        : ChatMarkup::GetFieldPartyRecruitForGuildSettingFromMessage(text).ptId);
            break;
        case SpecialChatMessageType::GuildRecruit:
            window->links.OpenGuild(ChatMarkup::GetGuildIdFromMessage(text));
            break;
    }
}
COMPONENT(UIChatTalk);

// ---- Rooms of the Norwend battle

void UINorwendBattleChatMessage::ShowContent(const ChatLook& look) {
    const auto& room = info_->NorwendBattleInfo;
    const auto game = room ? NorwendBattleTableHelper::GetNorwendBattleGameData(room->GameCode) : nullptr;
    // Without a room, or with a game that is not in the table, the labels stay as they are.
    if (!game)
        return;
    // The numbers are unsigned, so more members than places would wrap round to a huge number.
    // With 5 of 4 this gives 4 - 4 = 0, with 1 of 4 it gives 3.
    const std::uint32_t places = room->MaxMember - std::min(room->CurrentMember, room->MaxMember);
    gameNameLabel->text = game->gameName.Str();
    roomNameLabel->text = room->RoomName;
    // The places named are never more than the game's own limit: 6 free places in a game for 4
    // read as 4.
    commentLabel->text = FormatText(TextOf("DIC_CHAT_KVB_RECRUIT_MESSAGE_FORMAT"),
                                    std::min(places, static_cast<std::uint32_t>(game->maxPlayer)));
    memberCountLabel->text = FormatText("{0}/{1}", room->CurrentMember, room->MaxMember);
    for (Label* label : {gameNameLabel.Get(), roomNameLabel.Get(), commentLabel.Get(), memberCountLabel.Get()})
        SetSize(*label, look);
}
void UINorwendBattleChatMessage::OnMessageLabel() {
    // The room is asked for again, as a line whose content could not be shown can still be tapped.
    if (auto* window = GetObject().FindAbove<UIChatWindow>(); window && info_->NorwendBattleInfo)
        window->links.AskJoinRoom(info_->NorwendBattleInfo->GameCode, info_->NorwendBattleInfo->RoomKey);
}
COMPONENT(UINorwendBattleChatMessage);
