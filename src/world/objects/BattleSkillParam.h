#pragma once
#include <cstdint>
#include <optional>

#include "engine/Ptr.h"
#include "engine/Ref.h"
#include "masterdata/Forward.h"

class BattleObjectData;
namespace NorwendData {
struct SkillData;
}

// A fighter's place for a skill: what it holds, what it returns to after a transformation, and how long that still has
// to rest. The server tells when a skill is ready again; the seconds until then run on the battle's clock.
class BattleSkillParam {
public:
    enum SkillSlotState { NonActive, ActiveNormal };

    struct BattleSkillData {
        Ptr<const NorwendData::SkillData> skillData{};
        std::uint64_t Id = 0;
        float CoolTime = 0, CoolTimeMax = 0;  // seconds; ready at 0
        Ref<BattleObjectData> ownerData{};

        bool IsCooldown() const { return CoolTime > 0; }
        bool IsAlive() const;
        bool IsUsable() const { return !IsCooldown() && IsAlive(); }
        float CoolTimeRate() const { return CoolTimeMax > 0 ? CoolTime / CoolTimeMax : 0; }
        void RecoveryCoolTime(float rate);                   // of the whole time
        float ExtendCoolTimeWithDirectSec(float extendSec);  // what was too much
    };
    std::optional<BattleSkillData> NormalSkill, DefaultSkill;  // the second waits behind a transformed one

    void UpdateSkillData(BattleObjectData& ownerData, std::uint64_t id);
    void UpdateSkillDataByMetamorphose(BattleObjectData& ownerData, std::uint64_t id);
    void ReturnToDefaultSkill();

    // Milliseconds: the server's time at which it is ready (0: now), and how long it rests (none: as the tables say).
    void SetCoolTime(std::uint64_t svCoolTime, std::optional<std::uint64_t> svCoolTimeMax = {});
    void SetDefaultSkillCoolTime(std::uint64_t svCoolTime, std::optional<std::uint64_t> svCoolTimeMax = {});
    void OnUseSkill(std::optional<std::uint64_t> svCoolTime = {}, std::optional<std::uint64_t> svCoolTimeMax = {});
    void ChargeCoolTime();
    void OnResetSkill();
    void UpdateCoolTime();             // once a frame
    void OnApplicationPauseRelease();  // time went on
    void RecoveryCoolTime(float rate);
    void ExtendCoolTimeWithDirectSec(float extendSec);

    std::uint64_t NormalId() const { return NormalSkill ? NormalSkill->Id : 0; }
    float NormalCoolTime() const { return NormalSkill ? NormalSkill->CoolTime : 0; }
    bool ExistSkill() const { return NormalSkill.has_value(); }
    bool ExistDefaultSkill() const { return DefaultSkill.has_value(); }
    Ptr<const NorwendData::SkillData> GetSkillData() const { return NormalSkill ? NormalSkill->skillData : nullptr; }
    bool IsSameSkill(const BattleSkillParam& param) const;
    bool IsUsable() const { return NormalSkill && NormalSkill->IsUsable(); }
    SkillSlotState NowState() const { return IsUsable() ? ActiveNormal : NonActive; }

private:
    void SetCoolTime(std::optional<BattleSkillData>& skill, std::uint64_t svCoolTime,
                     std::optional<std::uint64_t> svCoolTimeMax);
    void NoteWhenReady();             // once the client itself has changed how long it rests
    std::uint64_t workRecvTime_ = 0;  // at which the normal skill is ready
};
