/*
 * Holds what the server says about the player's own account and sends the player's choices and
 * state to it. The two UpdateUserInfo methods copy the server's records into the fields without
 * raising OnChange; that is left to Refresh. Requests for another avatar or servant don't touch
 * the fields either, which change with the next record. The choice between a custom avatar and the
 * team's leader lies in UserFlagModel and counts only after those flags have arrived. The activity
 * state is sent again at intervals, with the time in its upper half.
 */
#include "UserInfoModel.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Time.h"
#include "masterdata/ExplorerRankData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/ExplorerRanks.h"
#include "masterdata/lookups/Maps.h"
#include "models/Answer.h"
#include "models/AttributionHandler.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using namespace Zoz;

void UserInfoModel::UpdateUserInfo(const Network::mission_protocol::field_self_playerinformation_struct& player) {
    const auto& shown = player.displayinfo;
    Name = shown.blockobject.baseinformatin.name;
    AccountId = shown.account_id;
    HonorTitleCode = shown.account_title;
    IsExsistNewEnigmaResult = player.enigmainfo.new_result_exists;
    FieldDisplayCharacterSerial = shown.displayercharacter.serial;
    BattleAiMode = shown.aimode;
    FieldDisplayServantSerial = player.servantinfo.serial;
    ExplorerRankStruct = shown.explorer_rank;
    // Comes last, when the fields above already hold the new player.
    AttributionHandler::TrackEvent(AttributionHandler::AttributionEventType::UpdateUserInfo);
}

// The battle's record fills fewer fields: title, field avatar and servant keep what the field last
// wrote. IsOneshotCatch is written only here.
void UserInfoModel::UpdateUserInfo(const Network::mission_protocol::battle_self_playerinformation_struct& player) {
    const auto& shown = player.playerinformation;
    Name = shown.playername;
    AccountId = shown.playerid;
    BattleAiMode = shown.aimode;
    IsOneshotCatch = shown.isoneshotcatchup;
    ExplorerRankStruct = shown.explorerrank;
}

// ---- Where the player is

void UserInfoModel::SetMasterAreaCode(std::uint32_t code) {
    // MasterAreaId and MasterAreaBlock are set apart from this, so IsSameArea is right only after
    // all of them have been written.
    areaCode_ = code;
}
Ptr<const NorwendData::WorldAreaData> UserInfoModel::MasterAreaData() const {
    return WorldAreaTableHelper::Get(areaCode_);
}
bool UserInfoModel::IsInGoldExpDungeon() const {
    const auto type = WorldAreaTableHelper::GetDungeonType(areaCode_);
    return type == WorldAreaTableHelper::DungenType::Experience || type == WorldAreaTableHelper::DungenType::Gold;
}

std::uint32_t UserInfoModel::GetNextExporerRank() const {
    const std::uint32_t next = ExplorerRank() + 1;
    // At the top there is no next rank, so the current one is returned.
    if (next > ExplorerRankTableHelper::GetMaxRank())
        return ExplorerRank();
    const auto row = ExplorerRankTableHelper::GetData(next);
    // A rank without a quest code is open at once. At rank 4, with a quest for rank 5 that isn't
    // cleared, the result stays 4; a missing row has the same effect.
    const bool isOpen = row && (!row->rankupQuestCode || QuestModel::Get().IsClearedQuest(row->rankupQuestCode, true));
    return isOpen ? next : ExplorerRank();
}

// ---- Who is seen in the field

// Several windows ask, and close. Nobody waits for it, so that he hears of refusals alone.
static Routine TellWhyNot(Answer answer, const char* refusal) {
    // The answer is a parameter by value, so it lives in the routine while that is suspended. If
    // none has come, no refusal is shown.
    co_await answer;
    if (answer.HasCome())
        answer.Worked({}, refusal);
}
static void LetPlayerRead(Answer answer, const char* refusal) {
    // The request is already on its way when this runs. Without a window manager only the reading
    // of the answer is dropped.
    if (const auto windows = WindowManager::GetInstance())
        windows->Start(TellWhyNot(std::move(answer), refusal));
}
void UserInfoModel::SendReuqestChangeFieldAvatar(std::uint32_t serial) {
    LetPlayerRead(SendFor(&DispatcherClient::A2C_response_change_fieldavatar,
                          [=](SenderClient& sender) { sender.C2A_request_change_fieldavatar(serial); }),
                  "DIC_CHARACTER_MENU_CUSTOMER_AVATAR_FAILED_AVATAR_CHANGE");
}
void UserInfoModel::SendReuqestChangeFieldServant(std::uint32_t serial) {
    LetPlayerRead(SendFor(&DispatcherClient::A2C_response_change_fieldservant,
                          [=](SenderClient& sender) { sender.C2A_request_change_fieldservant(serial); }),
                  "DIC_CHARACTER_SERVANT_CHANGE_ERROR");
}
bool UserInfoModel::UseCustomFieldAvatarSetting() const {
    const auto settings = UserFlagModel::GetCategory(UserFlagKey::CategoryClientSetting);
    // Also false while the flags haven't arrived, so callers who act on false have to check
    // IsFieldAvaterUserFlagInited first.
    return settings && settings->GetFlag(UserFlagKey::IndexClientSettingDefaultFieldAvatar);
}
void UserInfoModel::UpdateFieldAvatartSetting(bool isCustom) {
    // Set changes the local flag at once, so those who hear Refresh already read the new choice.
    UserFlagModel::Set(UserFlagKey::CategoryClientSetting, UserFlagKey::IndexClientSettingDefaultFieldAvatar, isCustom);
    Refresh();
}
void UserInfoModel::UpdateSelfDefaultFieldAvatar() {
    // Without the first check, flags that are still on their way would look like no custom choice,
    // and the leader would replace the avatar that the player chose.
    if (!IsFieldAvaterUserFlagInited || UseCustomFieldAvatarSetting())
        return;
    const std::uint32_t leader =
        BattleFormationModel::GetBattleFormationModel().GetActiveFormationLeaderCharacterSerial();
    // Serial 0 means no leader. An equal serial needs no request, so this can be called
    // repeatedly.
    if (leader && leader != FieldDisplayCharacterSerial)  // the player hasn't asked for it
        Send([=](SenderClient& sender) { sender.C2A_request_change_fieldavatar(leader); });
}

std::uint32_t UserInfoModel::GetHeroTapFavoriteSelectableNum() const {
    const auto read = [](const char* key, const char* normal) {
        const std::string text = GameSettingsHelper::Read_Num(key, 0, normal);
        try {
            return std::stoull(text);
        } catch (const std::exception&) {
            // Stands outside the try, so the normal value given by the caller has to be a number
            // itself.
            return std::stoull(normal);
        }
    };
    const auto base = read("NORWEND_FACILITY_HERO_FAVORITE_MAX_DEFALT", "10");
    const auto item = read("NORWEND_FACILITY_HERO_FAVORITE_MAX_EXTENSION_ITEM_CODE", "0");
    // A negative count would become a huge number when made unsigned, hence the lower end of 0.
    const auto owned = static_cast<std::uint64_t>(std::max(0, ItemInventoryModel::Get().GetPossessionCount(item)));
    // The sum is capped: with the normal values, 3 owned items give 13, and 15 give 20 instead of
    // 25.
    return static_cast<std::uint32_t>(std::min(base + owned, read("NORWEND_FACILITY_HERO_FAVORITE_ANIMA_COUNT", "20")));
}

// ---- What the player is doing

static std::uint64_t ServerSeconds() {
    return GameTime::Now().ConvertToServerTime() / 1000;
}

void UserInfoModel::UpdateFlag(std::uint64_t flag) {
    // Only the lowest 16 bits of the flag survive. That drops the old time, which would otherwise
    // mix with the new one in the upper half. Flag 1 at second 1000 becomes 1000 << 32 | 1.
    UserActiveStateFlag = (flag & 0xffff) | ServerSeconds() << 32;
    Send([this](SenderClient& sender) { sender.C2A_update_account_stateflag(UserActiveStateFlag); });
}
void UserInfoModel::SetUserActiveStateAutoPilot(bool on) {
    // Clears the bit first, so that switching off works too; the old time still in here is removed
    // by UpdateFlag.
    const std::uint64_t others = Get().UserActiveStateFlag & ~std::uint64_t{AutoPliot};
    Get().UpdateFlag(others | (on ? std::uint64_t{AutoPliot} : 0));
}

static constexpr std::uint64_t kSendInterval = 180;

std::uint64_t UserInfoModel::IsValidAcitveState(std::uint64_t flag) {
    const std::uint64_t now = ServerSeconds(), written = flag >> 32;
    // Compared by adding, since now - written would wrap around for a time slightly ahead. Written
    // at 1000, it gives 0 at 1179, 180 at 1180 and 300 at 1300.
    return now < written + kSendInterval ? 0 : now - written;
}
void UserInfoModel::OnUpdateSendUserActiveState() {
    // Counts down by the frame's time. The start value of 5 makes the first sending come about
    // five seconds after the first call, and the later ones every 180.
    if (activeStateSendTime_ > 0) {
        activeStateSendTime_ -= Time::Delta();
        return;
    }
    // The bits stay the same; sending them again renews the time by which others judge the state.
    UpdateFlag(UserActiveStateFlag);
    activeStateSendTime_ = kSendInterval;
}

}  // namespace Norwend::Models
