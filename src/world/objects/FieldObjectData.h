#pragma once
#include "core/constants/MOTION_ID.h"
#include "masterdata/Forward.h"
#include "protocol/Forward.h"
#include "protocol/baseinformation_struct.h"
#include "protocol/explorer_rank_struct.h"
#include "world/effects/HeldEffect.h"
#include "world/objects/NorwendObjectData.h"

namespace NorwendData {
struct BattleTableData;
struct FieldNpcData;
}  // namespace NorwendData

namespace Norwend::Zoz {

// An object of the open field that looks like a character: players, people, monsters.
class FieldObjectData : public NorwendObjectData {
public:
    using BaseInformation = Network::mission_protocol::baseinformation_struct;
    using CharacterInformation = Network::mission_protocol::characterinformation_struct;
    static constexpr int EndlessBattles = 999'999;

    std::int32_t TeamId = 0;
    Network::mission_protocol::explorer_rank_struct ExplorerRank;
    bool IsVisibleInField = false;
    bool HasDisplayQuest = false;  // a quest's icon hangs over it
    HeldEffect fieldNpcEffectCtrl;
    std::int32_t RemainingBattleCount = 0;
    std::uint64_t FacePatternPersonCode = 0;

    using NorwendObjectData::Initialize;
    void Initialize(const BaseInformation& info);
    virtual void Reset();  // out of the pool, before it becomes somebody else
    void TakePlace();      // where the server has told that it is
    void StartIdleAction();

    // What the server has told of it. Kinds with a larger record answer from that.
    virtual const BaseInformation& BaseInfo() const { return baseInfo_; }
    void SetBaseInfo(const BaseInformation& info) { baseInfo_ = info; }
    void SetBlock(std::uint32_t blockId) override;

    virtual std::optional<std::uint32_t> TapMode() const { return std::nullopt; }  // none: it can't be touched
    virtual std::uint32_t AccountID() const { return 0; }                          // 0 for who is no player
    virtual const Network::mission_protocol::guild_information_struct& GuildInfo() const;
    virtual bool IsAnother() const { return false; }  // another player, or who looks like one
    virtual bool IsAvatarNpc() const { return false; }
    virtual bool IsFieldNpc() const { return false; }
    virtual bool IsChasing() const { return false; }
    virtual std::uint64_t NpcCode() const { return 0; }  // 0 for nobody in particular
    virtual Ptr<const NorwendData::FieldNpcData> npcData() const { return nullptr; }
    virtual Ptr<const NorwendData::BattleTableData> battleData() const { return nullptr; }
    // An enum_blockobjectstate_type.
    virtual std::uint32_t BlockObjectState() const { return 0; }
    virtual void SetBlockObjectState(std::uint32_t /*state*/) {}

    virtual void OnUpdateAvatar(const CharacterInformation& /*characterInfo*/, std::uint64_t /*useItemCode*/) {}
    virtual void OnRecvEmotion(std::uint32_t emotioncode, std::uint32_t subtargetobjectid);
    virtual void SwitchSlotShowState(int slotIndex, bool isShow);  // 0: the main weapon, 1: the other one
    static void ShowSlot(const Weapons& weapons, const std::vector<Ref<EffectTransformController>>& effects,
                         int slotIndex, bool isShow);

    bool IsFieldData() const override { return true; }
    bool IsNpc() const override { return IsAvatarNpc() || IsFieldNpc(); }
    bool IsEnemy() const override { return IsMob(); }
    std::vector<MOTION_ID> GetAllMotionIds() const override;
    void SetPlayerLayer() override;
    void SetMobLayer() override;
    void SetNpcLayer() override;

protected:
    using Codes = std::vector<std::uint64_t>;
    static std::uint64_t CostumeOf(const Codes& avatar);  // 0: none

    void SetActions(std::uint32_t idle, std::uint32_t move);
    // Sizes, voice and gait of a person.
    void SetPerson(const NorwendData::PersonTableData& person, float baseBodyRadius, float svModelScale,
                   Ptr<const NorwendData::PersonTableData> costume = nullptr);

private:
    BaseInformation baseInfo_;
};

}  // namespace Norwend::Zoz
