#pragma once
#include "models/Answer.h"
#include "models/Model.h"
#include "models/formation/BattleFormation.h"
#include "models/party/FieldPartyChoices.h"
#include "models/party/FieldPartyInfo.h"

namespace Norwend::Models {

// The player's party in the field, and the parties that can be joined. One change is under way at a time; it ends with
// the server's answer, or with the party as it was meant to become. Beside it there may be one invitation.
// What opens windows stands in ui/features/party/PartyModelWindows.cpp.
class FieldPartyModel : public Model<FieldPartyModel> {
public:
    using RecruitChatTabType = Models::RecruitChatTabType;
    using Party = Shared<FieldPartyInfo>;  // null for none
    enum class ModelProcess { Kicking, ParamChanging, LeaderChanging, Requesting };
    enum class InviteState { TimeOut, Cancel, StatusError, Failed, Inviting, Successed, Noth };
    static constexpr std::uint32_t PartyRequestCount = 10;

    FieldPartyModel();
    void OnRemoveReceiver() override;  // also ends what is under way: its answer won't be heard

    Party fieldPartyInfo;
    std::vector<Party> fieldPartyInfoList;  // the largest first
    bool isUpdating = false;                // new settings are on their way
    InviteState inviteState = InviteState::Noth;
    Party pushInvitePartyInfo;  // who has invited the player

    Event<> onJoinStateChanged;
    Callback<const Party&> ActionUpdatePartyInfo;
    Event<const Party&> ActionUpdatePartyInfoFieldMenu;

    // ---- The party
    bool isJoiningParty() const { return static_cast<bool>(fieldPartyInfo); }
    bool IsLeader() const;
    bool IsInSameParty(std::uint32_t accountID) const;
    std::uint32_t GetFieldPartyMemberCount() const;
    static std::uint32_t FieldPartyMaxMembersCount();
    bool ExistAllPartyMembersInSameArea() const;  // in view, to be exact
    static bool IsPartyEnabled();

    // ---- What is under way
    std::optional<ModelProcess> runingProcess;
    bool isInviting() const { return inviteState != InviteState::Noth; }
    bool isKicking() const { return runingProcess == ModelProcess::Kicking; }
    bool isChangingParam() const { return runingProcess == ModelProcess::ParamChanging; }
    bool isChangingLeader() const { return runingProcess == ModelProcess::LeaderChanging; }
    bool isRequesting() const { return runingProcess == ModelProcess::Requesting; }
    void ClearProcess() { runingProcess.reset(); }
    void KeepLeader();  // nobody will be the new one

    // ---- Requests. False without a connection; nothing has changed then.
    Answer SendRequestCreateParty(const std::string& name, std::uint32_t optionFlag, std::uint32_t purpose,
                                  std::uint32_t mood);
    Answer SendRequestGetPartyList(std::uint64_t cnt);
    Answer SendRequestRemoveMember(std::uint32_t account);
    using OnJoined = Callback<bool>;
    void SendRequestGetOtherPartyInfo(std::uint32_t partyId, const Callback<>& onSend,
                                      const Callback<const Party&>& onResponse);
    bool SendRequestGetSelfPartyInfo();
    bool SendRequestInvitePeopleJoin(std::uint32_t targetAccount);
    bool SendRequestInviteAnswer(std::uint32_t answer);  // 1: yes
    bool SendRequestWantToJoint(std::uint32_t partyId, const OnJoined& onResult);
    bool SendRequestChangeParam(const std::string& name, std::uint32_t param, std::uint32_t purpose,
                                std::uint32_t mood);
    bool SendRequestChangeLeader(std::uint32_t accountId);
    bool SendRequestLeaveParty();
    void RequestEncountPartyMember(std::uint32_t encountedAccountId, std::uint32_t battleId, bool isAccepted,
                                   std::uint32_t selectedTeamNo);
    void SendPopEncountRegulationBattlePartyMember(std::uint32_t accountId, std::uint32_t battleId, bool join,
                                                   const BattleFormationTeam& formationTeam);

    // Asks the player first.
    static void RequestJoinToParty(const Party& info, const OnJoined& OnResult);
    // Invites somebody and tells the player what came of it.
    Routine IESendRequestInvite(std::string userName, std::uint32_t accoutId, Callback<> OnFailed);

    // ---- Purposes and moods
    static constexpr const char* FieldPartyPurposeKey = "FIELD_PARTY_PURPOSE_STR_";
    static constexpr const char* FieldPartyMoodKey = "FIELD_PARTY_MOOD_STR_";
    const std::map<std::uint32_t, int>& PurposeMap() const { return purposes_.Positions(); }
    const std::map<std::uint32_t, int>& MoodMap() const { return moods_.Positions(); }
    int GetPurposeMapIndex(std::uint32_t type) const { return purposes_.IndexOf(type); }
    std::string GetFieldPartyPurposeText(std::uint32_t type) const { return purposes_.TextOf(type); }
    std::string GetFieldPartyMoodText(std::uint32_t type) const { return moods_.TextOf(type); }
    std::vector<std::string> GetFieldPartyPurposeTexts(std::uint32_t type) const { return purposes_.TextsOf(type); }
    std::vector<std::string> GetFieldPartyMoodTexts(std::uint32_t type) const { return moods_.TextsOf(type); }
    static std::string AnalysisName(const std::string& name) { return name; }

    // ---- Which parties the player looks for
    Event<> onPartySearchFilterChanged;
    void UpdateFilterOptions(std::uint64_t purpose, std::uint64_t mood);  // 0: any
    static bool IsContainsPurpose(std::uint32_t type);
    static bool IsContainsMood(std::uint32_t type);
    bool IsMatchFilter(std::uint32_t purpose, std::uint32_t mood) const;
    bool HasAppliedFilter() const;

    // ---- Looking for members
    static std::int32_t GetPartyAnounceTimeSetting();
    static bool SetPartyAnounceTimeSetting(std::int32_t level);  // 0 to 4; false for any other
    static void SetAsPublicParty(bool isPublic, std::uint32_t& flagValue) {
        FieldPartyInfo::SetOption(flagValue, FieldPartyInfo::PUBLICPARTY, isPublic);
    }
    static void SetAsPenetrableParty(bool isPenetable, std::uint32_t& flagValue) {
        FieldPartyInfo::SetOption(flagValue, FieldPartyInfo::PENETRABLEPARTY, isPenetable);
    }
    static void SetAsInviteOnlyParty(bool isInviteOnly, std::uint32_t& flagValue) {
        FieldPartyInfo::SetOption(flagValue, FieldPartyInfo::INVIETONLY, isInviteOnly);
    }
    static void SetAsRecruitChatTab(std::uint32_t chatTabType, std::uint32_t& flagValue) {
        FieldPartyInfo::SetRecruitChatTab(flagValue, chatTabType);
    }

    // Who may be invited. Nothing when there is nobody, which the player is told then.
    using Candidates = std::optional<std::vector<FieldPartyMemberInfo>>;
    Candidates GetAreaPlayerInfoAsPartyMemberInfo() const;
    Candidates GetPalyerFromGuildAsPartyMemberInfo() const;
    Candidates GetPalyerFromFriendAsPartyMemberInfo() const;

private:
    using Record = Network::mission_protocol::field_party_struct;

    void OnPartyUpdated(const Record& party);
    void OnPartyData(const Record& party);
    void OnPartyList(const std::vector<Record>& parties);
    void OnCreated(std::uint32_t result, const Record& party);
    void OnJoinAnswered(std::uint32_t result, const Record& party);
    void OnInviteAnswered(std::uint32_t result, std::uint32_t accountId);
    void OnInviteEnded(std::uint32_t result, std::uint32_t accountId);
    void OnInvited(const Record& party);
    void OnParamChanged(std::uint32_t result, const std::string& name, std::uint32_t optionFlag, std::uint32_t purpose,
                        std::uint32_t mood);
    void OnLeaderChanged(std::uint32_t result);
    void OnKicked(std::uint32_t result);
    void OnPartyDetail(const Record& party);
    void OnMemberInBattle(std::uint32_t accountId, std::uint32_t battleId, std::uint32_t battleCode);
    void OnMemberInRegulationBattle(std::uint32_t accountId, std::uint32_t battleId, std::uint32_t battleCode,
                                    std::uint64_t regulationCode);

    void UpdateModel(const Party& info);
    void CheckProcess();
    void EndProcess();
    void EndInvitation();
    bool IsInviting(std::uint32_t accountId) const {
        return inviteState == InviteState::Inviting && accountId == invitingAccountId_;
    }
    void RestoreLeader();
    static void ShowInviteResult(InviteState state, const std::string& userName, const Callback<>& onFailed);
    std::vector<Ref<Zoz::FieldObjectData>> GetPlayersInView(bool areMembers) const;  // without the player
    static bool IsConfirmingJoin();
    static void ShowOwnParty();  // in its window, if that is open
    void ShowInvitation();
    static void OfferBattle(std::uint32_t accountId, std::uint32_t battleId, std::uint32_t battleCode,
                            std::uint64_t regulationCode);
    // With a team that may go there, or the way to build one.
    void OfferRegulationBattle(std::uint32_t accountId, std::uint32_t battleId, std::uint32_t battleCode,
                               std::uint64_t regulationCode);

    FieldPartyChoices purposes_{FieldPartyPurposeKey}, moods_{FieldPartyMoodKey};
    std::uint32_t invitingAccountId_ = 0, kickingAccountId_ = 0;  // 0: nobody
    Party fieldPartyInfoExpired_;                                 // as the party is to become
    std::uint32_t previousLeaderId_ = 0;
    OnJoined notifyWantToJoinResult_;
    Callback<const Party&> onResponseGetOtherPartyInfo_;
    static inline bool confirmingWantToJoinParty_ = false;
};

}  // namespace Norwend::Models
