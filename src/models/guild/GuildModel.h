#pragma once
#include <array>

#include "engine/OrNull.h"
#include "models/Answer.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/guild/GuildHistoryInfo.h"
#include "models/guild/GuildItemRequestHistoryInfo.h"
#include "models/guild/GuildMemberInfo.h"
#include "models/guild/GuildMissionInfo.h"
#include "models/guild/GuildRequestInfo.h"

class Label;
class Sprite;
class UIIcon;

namespace NorwendData {
struct GuildFlagData;
}

namespace Norwend::Models {

// The player's guild. What its windows ask of the server stands in GuildQuestions.cpp, what opens windows in
// ui/features/guild/GuildModelWindows.cpp.
class GuildModel : public Model<GuildModel> {
public:
    template <class T>
    using Records = OrderedMap<std::uint32_t, Shared<T>>;
    using Members = Records<GuildMemberInfo>;    // by account
    using Requests = Records<GuildRequestInfo>;  // by account, those of the player by guild
    using History = Records<GuildHistoryInfo>;   // by entry

    GuildModel();

    Shared<Models::GuildInfo> GuildInfo;                // null until the server tells it
    Shared<Models::GuildSettingInfo> GuildSettingInfo;  // the same
    Members GuildMemberInfoDict;
    Members OtherGuildMemberInfoDict;  // of the guild that the player looks at
    std::vector<GuildItemRequestHistoryInfo> GuildItemRequestHistoryInfoList;
    Requests GuildRequestInfoDict;             // who wants to join
    Requests GuildInviteRequestInfoDict;       // whom the guild has invited
    Requests OwnedGuildRequestInfoDict;        // where the player has applied
    Requests OwnedGuildInviteRequestInfoDict;  // who has invited the player
    History GuildHistoryDict;                  // the whole log; the next two hold copies of its entries
    History GuildCommentHistoryDict;           // the board
    History GuildNotifyHistoryDict;            // and the rest
    History EnigmaCommentHistoryDict;
    std::vector<RewardDetailBadgeInfo> RewardDetailBadgeInfoList;  // of the missions that can be seen

    Event<> OnUpdateGuildInfoDict, OnUpdateOtherGuildMemberInfoDict, OnUpdateGuildItemRequestHistoryInfoList,
        OnUpdateGuildRequestInfoDict, OnUpdateGuildInviteRequestInfoDict, OnUpdateOwnedGuildRequestInfoDict,
        OnUpdateOwnedGuildInviteRequestInfoDict, OnUpdateLoginMemberCount, OnUpdateGuildMemberTransferDict,
        OnUpdateGuildHistoryDict, OnUpdateBeKickoutGuildFlag;
    Event<> OnUpdateGuildMemberData;      // all members are new
    Event<> OnUpdateGuildMemberInfoDict;  // some have changed or gone

    void Clear();
    void UpdateGuild(const Network::mission_protocol::field_self_playerinformation_struct& info);

    // ---- Questions. The model has taken note of what came of them by the time their answers are there.
    using Setting = Network::mission_protocol::guild_setting_information_struct;
    static Answer Create(const std::string& name, const Setting& setting);
    static Answer Change(const Setting& setting);  // its answer tells only what holds now
    static Answer Dissolve();
    static void RequestAllRequests();  // applications and invitations; OnUpdateGuildRequestInfoDict tells of them
    static Answer Leave(std::uint32_t accountId);  // also of whoever is sent away
    static Answer ChangeRank(std::uint32_t accountId, std::uint32_t authLevel);
    static Answer HandOver(std::uint32_t accountId);  // the guild, to another master
    static Answer Stamp();                            // the day's
    static Answer AskForItems(std::uint64_t itemCode, std::uint32_t count);
    static Answer Invite(std::uint32_t accountId, const std::string& name, const std::string& comment);
    static Answer CancelInvitation(std::uint32_t accountId, const std::string& name);
    static Answer AnswerApplication(std::uint32_t accountId, bool accepts);
    static Answer Apply(std::uint32_t guildId, const std::string& comment);
    static Answer Withdraw(std::uint32_t guildId);  // an application
    static Answer AnswerInvitation(std::uint32_t guildId, bool accepts);
    static AnswerOf<const Network::mission_protocol::event_ranking_information_struct&,
                    const std::vector<Network::mission_protocol::event_guild_ranking_struct>&>
    AskRanking(std::uint32_t seasonId);
    static AnswerOf<const std::vector<Network::mission_protocol::guildchallenge_eventinformation_struct>&>
    AskChallenges(std::uint32_t eventCode);
    static AnswerOf<const std::vector<Network::mission_protocol::event_ranking_list_struct>&> AskStandings();

    // ---- Others
    using Header = Network::mission_protocol::guild_data_information_struct;
    using Found = Network::mission_protocol::guild_search_information_struct;
    static AnswerOf<const Header&, const Setting&> AskGuild(std::uint32_t guildId);
    static void RequestMembersOf(std::uint32_t guildId);  // OnUpdateOtherGuildMemberInfoDict tells of them
    static AnswerOf<const Found&> AskRecommended();
    static AnswerOf<const Found&> Search(const std::string& name);
    static void Search(const Network::mission_protocol::guild_search_detail_struct& wish);  // for whoever lists guilds

    // ---- The history and its comments, which OnUpdateGuildHistoryDict tells, or the Enigma's board
    static void RequestHistory(bool isEnigma);
    static void WriteComment(bool isEnigma, std::uint32_t historyId, const std::string& text);  // 0: a new one
    static void DeleteComment(bool isEnigma, std::uint32_t historyId);
    static void GiveItems(std::uint32_t historyId, std::uint64_t itemCode, std::uint32_t count);  // that were asked for
    static void RequestItemHistory();
    static void RequestKickoutFlag();  // whether the guild has sent the player away
    static void ForgetKickout();

    // ---- Members
    bool IsBelongingGuild() const { return GuildInfo && GuildInfo->GuildId; }
    std::uint32_t GetGuildMemberNum() const { return static_cast<std::uint32_t>(GuildMemberInfoDict.size()); }
    Shared<GuildMemberInfo> SelfGuildMemberInfo() const;  // null without a guild
    Shared<GuildMemberInfo> GetGuildMember(std::uint32_t Id) const;
    Shared<GuildMemberInfo> GetGuildMaster(Ptr<const Models::GuildInfo> guildInfo = nullptr) const;  // of one's own
    std::vector<std::uint32_t> GetGuildMemberIds() const;
    std::uint32_t GetOnlineGuildMemberNum() const;
    bool CheckMemberFull() const;
    std::uint32_t GetGuildPointNum() const;  // of the guild's currency, held by the player
    bool CanGuildLogin() const;              // the day's stamp may be made

    // ---- Applications and invitations
    enum NotInviteType : std::uint32_t { none, member_full, invited, joined, etc };  // why somebody can't be invited
    bool IsInviteRequestChange = false;                                              // since a window has looked
    bool DenyInviteDialogSkip = false;  // the next refusal was none of the player's
    std::uint32_t CheckInviteOk(std::uint32_t myID, std::uint32_t targetID, std::uint32_t GuildID) const;
    bool CheckInviteRequestMember(std::uint32_t targetID) const {
        return GuildInviteRequestInfoDict.Contains(targetID);
    }
    static std::uint32_t GetNewGuildRequestNum();  // that the player hasn't seen
    static std::uint32_t GetNewGuildInviteRequestNum();

    // ---- Kept for the history's window
    std::uint64_t CheckedGuildCommentLogDate = 0, CheckedGuildNotifyLogDate = 0;  // server's milliseconds of a look
    std::int32_t HistoryTypeFilter = 0;

    // ---- Item requests
    bool IsInItemRequest = false;  // the player's own one runs
    bool CanItemRequest() const { return IsBelongingGuild() && !IsInItemRequest; }
    void SetItemRequestTime();
    // Seconds until `time`, or until the player may ask again; below 0 once that is over.
    double GetRemainingItemRequestTime(std::optional<DateTime> time = {}) const;
    void SetItemRequestNotification();  // tells in the field what is new
    // Kept for the window of item support.
    std::int32_t ItemSupportRareFilter = 0, ItemSupportBeastFilter = 0, ItemSupportFilterWindowType = 0,
                 ItemSupportFilterWindowHero = 0;
    std::uint32_t ItemSupportFilterWindowBeastSpecies = 0;

    // ---- Lists of members
    enum class MemberSortKey : std::int32_t {
        None,
        Default,
        DefaultDesc,
        LastLogin,
        LastLoginDesc,
        TotalHelp,
        TotalHelpDesc,
        TotalGuildDuel,
        TotalGuildDuelDesc,
        TotalPresent,
        TotalPresentDesc,
        TotalContribute,
        TotalContributeDesc
    };
    MemberSortKey MyMemberSort = MemberSortKey::None, OtherMemberSort = MemberSortKey::None;
    const std::vector<std::string>& GetSortPopupListLabels() const { return sortKeyLabel_; }
    void SortChange(const std::string& sortName, bool myGuild);
    bool IsDesc() const { return isDesc_; }
    void SetIsDesc(bool isDesc);                                     // of both lists
    static MemberSortKey GetSortDictKey(MemberSortKey sortTypeKey);  // the ascending one of the two
    std::vector<Shared<GuildMemberInfo>> GuildMemberSortList(bool myGuild) const;

    // ---- Looks of members and guilds
    static std::string GetRankName(std::uint32_t authLevel);
    static void SetRankIcon(std::uint32_t authLevel, OrNull<Sprite> memberRankIcon, OrNull<Label> memberRankLabel);
    static std::string GetRankingText(bool empty, std::uint32_t rankingNum);
    static std::string GetPointText(bool empty, std::uint32_t point);
    static void SetupGuildFlagAndName(OrNull<UIIcon> flagIcon, OrNull<Label> guildNameLabel,
                                      Ptr<const NorwendData::GuildFlagData> flagData, const std::string& guildName);

    // ---- Missions: whether the player has looked at a season's rewards
    void SetRewardDetailBadgeInfoList();
    void SaveRewardDetailBadgeInfoList() const;
    void SetRewardDetailCheckFlag(std::uint32_t seasonID, bool isChecked);
    bool GetRewardDetailCheckFlag(std::uint32_t seasonID) const;  // true also for a season without a mark

private:
    using SelfPlayer = Network::mission_protocol::field_self_playerinformation_struct;
    using OtherPlayers = std::vector<Network::mission_protocol::field_another_playerinformation_struct>;
    using GuildRecord = Network::mission_protocol::guild_information_struct;
    using MemberRecords = std::vector<Network::mission_protocol::guild_member_information_struct>;
    using RequestRecords = std::vector<Network::mission_protocol::guild_request_information_struct>;

    void OnAreaInitialize(const Network::mission_protocol::field_menu_struct& menu,
                          const Network::mission_protocol::area_data_struct& areas, const SelfPlayer& self);
    void OnBlockChange(const Network::mission_protocol::block_data_struct& block, const SelfPlayer& self);
    void OnPlayerUpdated(const SelfPlayer& self);
    void OnCreated(std::uint32_t result, const GuildRecord& guild);
    void OnDissolved(std::uint32_t result);

    void UpdateAll(const Header& guild, const MemberRecords& members, const RequestRecords& requests,
                   const Setting& setting);
    void UpdateHeader(const Header& guild);
    void UpdateMembers(const MemberRecords& members);
    void UpdateOwnRequests(const RequestRecords& requests);
    void UpdateSetting(const Setting& setting);

    void OnMembersUpdated(std::uint32_t accountId, const MemberRecords& members);
    void OnMemberLeft(std::uint32_t accountId, std::uint32_t result);
    void OnAuthUpdated(std::uint32_t accountId, std::uint32_t authLevel);
    void OnDailyStamp(std::uint32_t result, std::uint64_t timestamp);
    void OnMasterTransferred(std::uint32_t result, std::uint32_t accountId);
    void OnOtherMembers(const MemberRecords& members);
    void OnPlayerInformation(std::uint32_t result,
                             const Network::mission_protocol::target_field_player_information_struct& target);
    void OnKickoutFlag(std::uint32_t dummy, bool isKickedOut);

    void OnRequests(const Network::mission_protocol::guild_request_all_information_struct& requests);
    void OnInvited(std::uint32_t accountId, std::uint32_t result, std::uint32_t flag);
    void OnInvitationReceived(std::uint32_t guildId, const RequestRecords& requests);
    void OnAgreed(std::uint32_t guildId, std::uint32_t result);
    void OnApproved(std::uint32_t accountId, std::uint32_t result, std::uint32_t flag);
    void OnApplied(std::uint32_t result, std::uint32_t flag, const RequestRecords& requests);

    void OnHistory(const Network::mission_protocol::guild_history_information_struct& history);
    void OnEnigmaBoard(const std::vector<Network::mission_protocol::enigma_board_message_struct>& messages);

    void OnItemRequestHistory(const std::vector<Network::mission_protocol::guild_item_request_history_struct>& history);
    void LoadSortLabels();
    bool TakeNewPresents();
    std::vector<std::string> TakeMemberRequests();
    bool MayAskAgain();

    std::optional<DateTime> itemRequestDate_;    // local: when the player may ask again
    bool isCanItemRequestNotification_ = false;  // and has been told so
    std::vector<std::string> sortKeyLabel_;      // as the table was when the model was made
    bool isDesc_ = false;
};

}  // namespace Norwend::Models
