#pragma once
#include <string>

#include "engine/DateTime.h"
#include "masterdata/IconData.h"
#include "models/chat/ChatMarkup.h"

namespace Norwend::Models {

enum class SpecialChatMessageType { Normal, Location, Recruit, GuildRecruit };

// An invitation into a room of the Norwend battle.
struct ChatLogModelNorwendBattleInfo {
    ChatLogModelNorwendBattleInfo(std::uint32_t gameCode, std::string roomKey, const std::string& roomName,
                                  std::uint32_t currentMember, std::uint32_t maxMember);

    std::uint32_t GameCode;
    std::string RoomKey, RoomName;
    std::uint32_t CurrentMember, MaxMember;
};

// One line of the chat.
struct ChatLogModelInfo {
    ChatLogModelInfo() = default;
    ChatLogModelInfo(std::uint32_t chatType, const NorwendData::IconData& icon, std::uint32_t accountId,
                     std::uint32_t objectId, std::string nickName, std::string message, bool fromActionServer);
    ChatLogModelInfo(std::uint32_t accountId, const NorwendData::IconData& icon, std::string ownerName,
                     std::uint64_t writeTime, ChatLogModelNorwendBattleInfo room);

    static inline std::uint32_t Index = 0;  // the next Id
    std::uint32_t Id = 0;
    std::uint32_t ChatType = 0;  // enum_chattype
    std::uint32_t AccountId = 0;
    std::uint32_t ObjectId = 0;
    std::string Message;
    DateTime Date;  // local
    std::string Timestamp() const;
    std::string NickName;
    NorwendData::IconData Icon;
    bool FromActionServer = false;  // false for the player's own lines that no server has confirmed

    SpecialChatMessageType SpcMsgType = SpecialChatMessageType::Normal;
    ChatMarkup::Match SpecialChatMatch;                     // the tag that makes it special
    std::uint32_t partyPurposeType = 0, partyMoodType = 0;  // of a party that looks for members
    bool IsEventChat = false;
    std::int32_t EventChatIndex = 0;  // the tab of the event
    std::optional<ChatLogModelNorwendBattleInfo> NorwendBattleInfo;

    void SetDate(std::uint64_t unixTimestamp);  // milliseconds

private:
    void Classify();
};

}  // namespace Norwend::Models
