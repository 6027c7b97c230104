#pragma once
#include "masterdata/Forward.h"
#include "models/Model.h"
#include "protocol/explorer_rank_struct.h"

namespace NorwendData {
struct WorldAreaData;
}

namespace Norwend::Models {

// The player's own account as the current server knows it. The field and the battles write it at their starts.
class UserInfoModel : public Model<UserInfoModel> {
public:
    using ExplorerRankRecord = Network::mission_protocol::explorer_rank_struct;

    std::string Name;
    std::uint32_t AccountId = 0;  // 0 before the player is known
    std::uint64_t HonorTitleCode = 0;
    bool IsExsistNewEnigmaResult = false;
    std::uint32_t MasterAreaId = 0, MasterAreaBlock = 0;
    std::uint32_t BattleAiMode = 0;
    bool IsOneshotCatch = false;
    std::uint32_t FieldDisplayCharacterSerial = 0;  // who stands for the player in the field
    std::uint32_t FieldDisplayServantSerial = 0;    // 0: nobody goes along
    bool IsFieldAvaterUserFlagInited = false;       // the account's flags have arrived
    ExplorerRankRecord ExplorerRankStruct;
    Event<UserInfoModel&> OnChange;

    // What the player has been told once.
    bool SupportNotified = false, LotteryNewLineUpNotified = false;  // since the login
    bool IsNotifiedMaxQuestNum = false, IsNotifiedMaxMissionNum = false,
         IsUpdatedFailOrderData = false;  // in this area

    void Refresh() override { OnChange.Raise(*this); }
    void OnLogined() { SupportNotified = LotteryNewLineUpNotified = false; }
    void UpdateUserInfo(const Network::mission_protocol::field_self_playerinformation_struct& player);
    void UpdateUserInfo(const Network::mission_protocol::battle_self_playerinformation_struct& player);
    void UpdateExplorerRankInfo(const ExplorerRankRecord& rank) { ExplorerRankStruct = rank; }

    // ---- Where the player is
    std::uint32_t MasterAreaCode() const { return areaCode_; }
    void SetMasterAreaCode(std::uint32_t code);
    Ptr<const NorwendData::WorldAreaData> MasterAreaData() const;  // null for an unknown area
    bool IsSameArea(std::uint32_t code, std::uint32_t id) const { return code == areaCode_ && id == MasterAreaId; }
    bool IsSameAreaBlock(std::uint32_t code, std::uint32_t id, std::uint32_t block) const {
        return IsSameArea(code, id) && block == MasterAreaBlock;
    }
    bool IsInGoldExpDungeon() const;

    // ---- Explorer rank
    std::uint32_t ExplorerRank() const { return ExplorerRankStruct.rank; }
    bool CanGetExplorerReward() const { return ExplorerRankStruct.rank != ExplorerRankStruct.got_reward_rank; }
    std::uint32_t GetNextExporerRank() const;  // the current one at the top, or while a quest bars the next

    // ---- Who is seen in the field
    bool IsSelectedFieldAvatar(std::uint32_t serial) const {
        return IsFieldAvaterUserFlagInited && serial == FieldDisplayCharacterSerial;
    }
    void SendReuqestChangeFieldAvatar(std::uint32_t serial);
    void SendReuqestChangeFieldServant(std::uint32_t serial);
    bool UseCustomFieldAvatarSetting() const;  // one that the player has chosen, not the team's leader
    void UpdateFieldAvatartSetting(bool isCustom);
    void UpdateSelfDefaultFieldAvatar();
    std::uint32_t GetHeroTapFavoriteSelectableNum() const;

    // ---- What the player is doing: bits, and in the upper half the server's seconds when they were written
    enum UserActiveStateFlagKey : std::uint64_t { AutoPliot = 1, All = 1 };
    std::uint64_t UserActiveStateFlag = 0;
    void UpdateFlag(std::uint64_t flag);
    static void SetUserActiveStateAutoPilot(bool on);
    static bool IsAutoPiloting(std::uint64_t flag) { return flag & AutoPliot; }
    static std::uint64_t IsValidAcitveState(std::uint64_t flag);  // 0, or for how many seconds nothing has been heard
    void OnUpdateSendUserActiveState();                           // every frame of a connection

private:
    std::uint32_t areaCode_ = 0;
    float activeStateSendTime_ = 5;
};

}  // namespace Norwend::Models
