#pragma once
#include <map>

#include "engine/Callback.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "world/objects/FieldCharacterData.h"
#include "world/objects/NorwendMana.h"
#include "world/states/ObjectStateExtend.h"
#include "world/states/ObjectStates.h"

namespace NorwendData {
struct NorwendLevelTableData;
}

namespace Norwend::Zoz {

// The player's own character in the field.
class SelfPlayerFieldData : public FieldCharacterData {
public:
    using Record = Network::mission_protocol::field_self_playerinformation_struct;
    Record PlayerInfo;

    using FieldCharacterData::Initialize;
    void Initialize(const Record& info);                                           // once
    void UpdateInformation(const Record& info);                                    // in each area and block
    void SetBeKickoutFlag(bool flag) { PlayerInfo.be_kickout_guild_flag = flag; }  // expelled from the guild

    // ---- Who is shown
    const CharacterInformation& DisplayerCharacter() const { return PlayerInfo.displayinfo.displayercharacter; }
    const auto& ChangeStaff() const { return DisplayerCharacter().changestaff; }
    bool IsInUseChangeStaff() const { return ChangeStaff().is_active; }
    bool IsInUseSuperChangeStaff() const { return ChangeStaff().is_active && ChangeStaff().is_infinite; }
    std::uint64_t GetChangeStaffExpiredTime() const;  // seconds; 0: never, or there is none
    const std::vector<std::uint64_t>& CharacterAvatar() const;
    std::uint32_t DisplayCharacterSerial() const { return IsInUseChangeStaff() ? 0 : DisplayerCharacter().serial; }
    void OnUpdateAvatar(const CharacterInformation& characterInfo, std::uint64_t useItemCode) override;
    Callback<> OnEndLoadingModels;  // its body is there, with all that shines on it

    bool IsVisible = true;
    void SetVisible(bool visible) override;
    void OnRecvEmotion(std::uint32_t emotioncode, std::uint32_t subtargetobjectid) override;
    void UpdateSlotShowState();  // the player may have put weapons away

    // ---- The Norwend
    std::uint32_t NorwendLevel = 0;
    Ptr<const NorwendData::NorwendLevelTableData> NorwendLevelData;  // of that level
    std::uint64_t NorwendCoverCode = 0;
    Network::mission_protocol::field_self_norwend_information_struct NorwendInfo;
    std::uint32_t NorwendExp() const { return norwendExp_; }
    void SetNorwendExp(std::uint32_t exp);  // and with it the level
    NorwendMana GetMana() const { return {NorwendInfo.mana}; }
    std::uint32_t Mana() const { return GetMana().Now(); }
    const auto& Facilitys() const { return NorwendInfo.facilities; }  // installed on its floors

    // What it has gained since the player was last told.
    struct NorwendExpNotify {
        std::optional<std::uint32_t> OldExp, NewExp;
        void Set(std::uint32_t oldExp, std::uint32_t newExp);
        void Clear() { *this = {}; }
        bool IsNeedNotify() const { return NewExp.has_value(); }
    } NorwendExpNotification;

    // ---- Battles
    Network::mission_protocol::battlepower_struct ProfileBP;  // in his profile
    std::uint32_t PartyBattlePower();
    void RecalculationTotalBattlePower();
    static bool CanPlayColosseum();  // here

    // ---- Whoever it runs into steps aside for a while, once for each contact
    void OnTouchCharacter(FieldObjectData& target);
    void OnUntouchCharacter(FieldObjectData& target);
    void SetColliderEnable(bool enable);

    bool IsSelf() const override { return true; }
    bool IsPlayer() const override { return true; }
    bool IsSendMoveEnable() const override;
    std::uint32_t AccountID() const override;
    const BaseInformation& BaseInfo() const override { return PlayerInfo.displayinfo.blockobject.baseinformatin; }

protected:
    void SetCharaData(std::uint64_t code, const Codes& avatar, float svModelScale, std::uint64_t costumeCode) override;

private:
    struct TempHideColliderInfo {
        Ref<FieldObjectData> hitTarget;
        float recoveryTime = 0;
    };
    void OnFrame() override;
    void OnHidden() override;
    void OnChangeState(ObjectStateController& controller, ObjectState::OBJECT_STATE state);
    void OnEndSetup();
    void ShowSlots(bool all);
    bool CheckGrounded() const;
    void UpdateCharacterCtrl();
    void UpdateHideColliderInfoList();

    std::map<std::uint32_t, TempHideColliderInfo> hideColliderInfoList_;
    std::uint32_t norwendExp_ = 0, partyBattlePower_ = 0;
    bool isInEmotion_ = false;
};

}  // namespace Norwend::Zoz
