#pragma once
#include <map>

#include "core/settings/ChatSettings.h"
#include "masterdata/IconData.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/chat/ChatLogModelInfo.h"

namespace Norwend::Models {

// What was said since the login, in all channels, and what of it the player hasn't read. Whispers and read marks are
// kept on the device.
class ChatLogModel : public Model<ChatLogModel>, public ChatMarkup {
public:
    using CategoryType = Zoz::ChatSetting::CategoryType;
    using Info = Shared<ChatLogModelInfo>;
    using Lines = std::vector<Info>;              // the oldest first
    using ChatTypes = std::vector<std::int32_t>;  // of enum_chattype
    using Icon = NorwendData::IconData;

    ChatLogModel();
    static ChatLogModel& GetChatLog() { return Get(); }

    std::map<std::uint32_t, Lines> ChatLogModelInfoDic;  // by chat type
    static const ChatTypes SystemChatTypes;              // what no player says
    Icon SelfIconData;                                   // the player's own; empty until the server tells it
    const Zoz::ChatSetting& MasterChatSetting();         // the tabs as the world has them

    Event<ChatLogModel&> OnChange;
    Event<const Info&> OnSpeech;
    Event<> WisperUpdated, LogConfirmUpdated, NorwendBattleLogUpdated, OnUpdateSelfIcon;
    // The server hasn't told anybody what the player has said, in the chat of this type.
    Event<const Info&, std::uint32_t> OnRefused;
    bool ChatWindowOpend = false;

    void Refresh() override { OnChange.Raise(*this); }

    // ---- What was said
    // `time`: in milliseconds, 0 for now. The target is that of the player's own whispers.
    void AddChatLog(std::uint32_t chat_type, const Icon& icon, std::uint32_t accountId, std::uint32_t objectId,
                    const std::string& nickName, const std::string& message, std::uint64_t time = 0,
                    bool fromActionServer = false, std::uint32_t targetAccountId = 0,
                    const std::string& targetName = {});
    static bool Say(std::uint32_t type, const std::string& text,
                    std::uint32_t toAccount = 0);      // false: nobody hears it
    static void ShowNews(const std::string& message);  // runs across the screen; beside its window
    void AddNorwendBattleChatLog(const Lines& infos);  // in place of the former invitations
    Lines GetChatLogList(const ChatTypes& types, std::size_t count, std::uint32_t wisperAccountId) const;  // the newest
    Lines GetDirectChatInfo(std::uint32_t accountId) const;  // the whispers with somebody
    void ResetLog();
    void ClearSelfLocalChatLog();  // what the player said and no server has confirmed
    void RemoveBlackListAccountLog();

    // ---- What a tab shows of it
    static bool IsEvent(CategoryType type);
    static bool IsEventOpen(CategoryType type);  // else nobody sees its tab
    static bool IsMatchPartyChatInfoInCategory(const ChatLogModelInfo& info, CategoryType categoryType);
    static bool IsMatchGuildChatInfoInCategory(const ChatLogModelInfo& info, CategoryType type);
    static Lines GetSortedPartyLogList(const Lines& list, CategoryType categoryType);
    static Lines GetGuildTabLogList(const Lines& list, CategoryType type);
    static Lines GetEraseEventLogList(const Lines& list, CategoryType categoryType);

    // ---- What the player hasn't read
    void ConfirmChatCategory(CategoryType categoryType);
    void ConfirmChattype(const ChatTypes& chattypes, CategoryType categoryType);
    bool HasUnconfirmedLog(const std::optional<std::vector<CategoryType>>& categories) const;  // nothing: any tab
    bool HasUnconfirmedLog(CategoryType categoryType) const;
    bool ShouldShowBadgeAnyOne() const;
    bool ShouldShowBadgeCategory(CategoryType categoryType) const;
    bool ShouldShowBadgeWhisper() const;

    void ConfirmWisperUser(std::uint32_t accountId);
    std::size_t GetNewWisperUserCount() const;
    std::size_t GetWisperUserCount() const;
    bool HasNewWisper(std::uint32_t accountId) const;
    void DeleteWhisperAccounts(const std::vector<std::uint32_t>& accountIdList);

    void SetSelfIcon(const Icon& iconData, std::uint64_t iconFrame, std::uint64_t iconDecoration);

    // ---- Messages with tags. One for each account and kind is remembered, for as long as it counts.
    std::map<SpecialChatMessageType, Lines> SpcChatLogModelInfoDic;
    void AddSpcChatLogModelInfo(SpecialChatMessageType type, const Info& info);
    Lines GetSpcChatLogModelInfos(std::uint32_t chattype, SpecialChatMessageType spcType) const;
    Lines GetFieldPartyRecruitChatInfo() const;  // of the area

    // ---- What the game itself says (ChatLogLines.cpp)
    void AddSystemLog(const std::string& message);
    void AddDramaLog(const NorwendData::DramaData& dramaData);
    void InitializeBattle();
    void FinalizeBattle();  // tells how it went, once after each start of an area

private:
    using Category = Zoz::ChatSetting::Category;
    using SelfPlayer = Network::mission_protocol::field_self_playerinformation_struct;
    using OtherPlayers = std::vector<Network::mission_protocol::field_another_playerinformation_struct>;

    void OnAreaInitialize();
    void OnBlockChange();
    void StartArea();
    void OnSendAnswer(std::uint32_t result, std::uint32_t chatType, const std::string& message);
    void OnSelfIcon(const Network::mission_protocol::chatmessage_icon_struct& icon);
    void OnBattleDamage(const std::vector<Network::mission_protocol::battle_damage_struct>& damages);
    void OnConditionDamage(const std::vector<Network::mission_protocol::battle_condition_damage_struct>& damages);

    bool Store(const Info& info);  // false when it is there already
    void Whisper(const ChatLogModelInfo& info, std::uint32_t targetAccountId, const std::string& targetName);
    const Lines& LinesOf(std::uint32_t chatType) const;
    Lines WhisperLines(std::uint32_t accountId, const Icon& selfIcon) const;
    bool HasUnconfirmedLog(const Category& category) const;
    static Ptr<const NorwendData::PersonTableData> SubstituteOf(std::uint32_t iconCode);

    std::optional<Zoz::ChatSetting> masterChatSetting_;

    bool isDamageNotifyCut_ = true;                         // the battle isn't followed
    std::optional<DateTime> startBattleTime_;               // none before it has begun
    OrderedMap<std::uint32_t, std::int64_t> damageTotals_;  // by who has dealt it
    std::int64_t totalConditionDamage_ = 0;
};

}  // namespace Norwend::Models
