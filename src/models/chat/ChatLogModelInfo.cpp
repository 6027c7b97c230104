/*
 * Builds the lines of the chat log in two ways: from a message, or from an invitation into a
 * battle room. A message first loses its event tag and is then searched for the other tags. The
 * kind, the match and the wishes of a party are kept in the line, so they can be read later
 * without parsing the text again. An invitation has no text and carries the room instead.
 */
#include "ChatLogModelInfo.h"

#include "core/GameTime.h"
#include "engine/TextFormat.h"
#include "engine/WallClock.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/UITextAnalysis.h"
#include "protocol/enum_chattype.h"

namespace Norwend::Models {

using Zoz::GameSettingsHelper;
using enum_chattype = Network::mission_protocol::enum_chattype;

// The key is kept exactly as given; only the name goes through UITextAnalysis.
ChatLogModelNorwendBattleInfo::ChatLogModelNorwendBattleInfo(std::uint32_t gameCode, std::string roomKey,
                                                             const std::string& roomName, std::uint32_t currentMember,
                                                             std::uint32_t maxMember)
    : GameCode(gameCode),
      RoomKey(std::move(roomKey)),
      RoomName(UITextAnalysis::Analysis(roomName)),
      CurrentMember(currentMember),
      MaxMember(maxMember) {}

// Takes the next Id from the shared counter and the present time as the date, which SetDate can
// replace.
ChatLogModelInfo::ChatLogModelInfo(std::uint32_t chatType, const NorwendData::IconData& icon, std::uint32_t accountId,
                                   std::uint32_t objectId, std::string nickName, std::string message,
                                   bool fromActionServer)
    : Id(Index++),
      ChatType(chatType),
      AccountId(accountId),
      ObjectId(objectId),
      Message(std::move(message)),
      Date(GameTime::DateTimeNow()),
      NickName(std::move(nickName)),
      Icon(icon),
      FromActionServer(fromActionServer) {
    if (ChatType == enum_chattype::system)
        Icon = {GameSettingsHelper::ChatSystemIconType(), GameSettingsHelper::ChatSystemIconCode(), 0, 0};
    // Must come before Classify: TakeEvent cuts its tag out of Message, so Classify sees the text
    // as it will remain, and the match it keeps can still be found there.
    if (const auto tab = ChatMarkup::TakeEvent(Message)) {
        IsEventChat = true;
        EventChatIndex = *tab;
    }
    Classify();
}

// Leaves Id at 0 and doesn't advance Index, so invitations can't be told apart by Id. Classify
// isn't run: Message is empty and SpcMsgType stays Normal.
ChatLogModelInfo::ChatLogModelInfo(std::uint32_t accountId, const NorwendData::IconData& icon, std::string ownerName,
                                   std::uint64_t writeTime, ChatLogModelNorwendBattleInfo room)
    : ChatType(enum_chattype::norwendbattle),
      AccountId(accountId),
      NickName(std::move(ownerName)),
      Icon(icon),
      FromActionServer(true),
      NorwendBattleInfo(std::move(room)) {
    SetDate(writeTime);
}

void ChatLogModelInfo::SetDate(std::uint64_t unixTimestamp) {
    Date = WallClock::ToLocal(UnixTime::Convert(unixTimestamp));
}
std::string ChatLogModelInfo::Timestamp() const {
    // Two digits each on the 24-hour clock: five past nine in the morning gives 09:05.
    return FormatText("{0:HH:mm}", Date);
}

// A message may have several tags: the first kind counts.
void ChatLogModelInfo::Classify() {
    using Type = SpecialChatMessageType;
    // Writes the kind and the match only when there is one, so a message without tags keeps Normal
    // and an empty match.
    const auto is = [this](Type type, std::optional<ChatMarkup::Match> match) {
        if (!match)
            return false;
        SpcMsgType = type;
        SpecialChatMatch = std::move(*match);
        return true;
    };
    const auto isTag = [&](Type type, std::string_view keyword, std::string_view tail) {
        return is(type, ChatMarkup::FindTag(Message, keyword, tail));
    };
    const auto keepParty = [this](const ChatMarkup::FieldPartyRecruitSetting& setting) {
        partyPurposeType = setting.ptPurpose;
        partyMoodType = setting.ptMood;
    };
    if (is(Type::Location, ChatMarkup::FindLocation(Message)))
        return;
    // Both forms end with the same tail, but "[pt_recruit]" doesn't occur within
    // "[guild_pt_recruit]", so this test doesn't catch the guild's form by mistake.
    if (isTag(Type::Recruit, ChatMarkup::FieldPartyRecruitKeyword, ChatMarkup::FieldPartyRecruitTail))
        keepParty(ChatMarkup::GetFieldPartyRecruitSettingFromMessage(Message));
    else if (isTag(Type::Recruit, ChatMarkup::FieldPartyRecruitForGuildKeyword, ChatMarkup::FieldPartyRecruitTail))
        keepParty(ChatMarkup::GetFieldPartyRecruitForGuildSettingFromMessage(Message));
    else
        isTag(Type::GuildRecruit, ChatMarkup::GuildMemberRecruitKeyword, ChatMarkup::GuildMemberRecruitTail);
}

}  // namespace Norwend::Models
