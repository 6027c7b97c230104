#pragma once
#include <map>
#include <memory>

#include "core/NorwendBehaviour.h"
#include "engine/Event.h"
#include "masterdata/Forward.h"
#include "protocol/battle_condition_struct.h"
#include "world/effects/HeldEffect.h"
#include "world/states/StackedCondition.h"

class ConditionActionBase;
class NorwendObjectData;

// What the server has done to a fighter: stunned, poisoned, made faster. The strongest condition decides what it looks
// like; the states of conditions take their actions from here.
class ConditionController : public NorwendBehaviour {
public:
    using battle_condition_struct = Norwend::Network::mission_protocol::battle_condition_struct;

    struct ConditionInfo {
        explicit ConditionInfo(const battle_condition_struct& record);
        bool IsImportantCondition() const;  // always seen, whatever the player has switched off
        std::uint32_t ConditionStartEffectID() const;
        std::uint32_t LoopEffectID() const;

        const battle_condition_struct ConditionStruct;
        const std::uint32_t ConditionType;
        std::uint32_t StackNumber;
        Norwend::GameTime BeginTime, EndTime;  // none: until it is taken away
        Ptr<const NorwendData::ConditionData> MasterCondition{};
        Ptr<const NorwendData::ConditionEffectData> MasterConditionEffect{};  // without one it shows nothing
        int ActionPriority = 0;  // among all; 0: it has neither state nor actions
        std::uint32_t startAction = 0, loopAction = 0, endAction = 0;
        HeldEffect effect{};
    };
    // In the order in which they came.
    const std::vector<Shared<ConditionInfo>>& RecievedConditionList() const { return conditions_; }
    Event<ConditionController&> OnUpdateActiveCondition, OnStackFluctuation;

    // Of the condition that is shown.
    bool hasAction = false;
    std::uint32_t startActionID = 0, loopActionID = 0, endActionID = 0;
    std::optional<std::uint32_t> ActiveObjectStateEffectType;

    float AttackSpeed = 1, MoveSpeed = 1;  // of all conditions together

    ConditionController();
    ~ConditionController() override;
    void OnRecvUpdateCondition(const Norwend::Network::mission_protocol::battle_condition_notify_struct& notify);
    void InvokeCondition(
        const std::vector<Norwend::Network::mission_protocol::battle_baseinformation_condition_struct>& conditions);
    void InvokeCondition(const std::vector<battle_condition_struct>& conditions);
    void RevokeCondition(const std::vector<std::uint32_t>& types);
    void StackFluctuation(std::uint32_t type, int value);
    void ActiveConditionUpdate();  // everybody hears of the change, and the fighter shows it
    void ClearCondition();         // and all that they have done to the object
    void OnRecycleState() { ClearCondition(); }
    void OnResetModel();

    bool IsCondition(std::uint32_t type) const { return static_cast<bool>(GetCondition(type)); }
    Shared<ConditionInfo> GetCondition(std::uint32_t type) const;  // the first of them
    int GetBadStatusPoints() const;
    // All that are in force, by type; those of one type are stacked.
    const std::map<std::uint32_t, Norwend::Zoz::StackedCondition>& StackedConditionDictionary() const {
        return stacked_;
    }

private:
    void OnWake() override;
    void OnFrame() override;
    void AddRecievedConditionList(const Shared<ConditionInfo>& info);
    void RemoveConditionByType(std::uint32_t type);
    void UpdateStackedConditionDictionary();
    void PlayStartEffect(const ConditionInfo& info);
    void UpdateEffectAndObjectState();
    void ShowLoopEffect(ConditionInfo* shown);
    void ShowState(const ConditionInfo* shown);
    void UpdateLooks();

    Ref<NorwendObjectData> objectData_;
    std::vector<Shared<ConditionInfo>> conditions_;
    std::map<std::uint32_t, Norwend::Zoz::StackedCondition> stacked_;
    std::vector<std::unique_ptr<ConditionActionBase>> looks_;
    bool isImmobilized_ = false;
    int skillDisableFlag_ = 0;
};
