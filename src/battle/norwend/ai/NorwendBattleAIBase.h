#pragma once
#include <map>
#include <memory>
#include <optional>

#include "battle/norwend/ai/NorwendBattleFieldAIOrderInfo.h"
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

class NavAgent;
class NorwendBattleAIActionBase;
class NorwendBattleAIFireControllerBase;
class NorwendBattleBulletBase;
class NorwendBattleConditionInfo;
class NorwendBattleFieldCharacterBase;
class NorwendBattleFieldCharacterController;

// Who drives somebody in the battle between Norwends in place of a player, by the same means. The server gives each of
// them to one client: only there he moves and fires.
class NorwendBattleAIBase : public NorwendBehaviour {
public:
    using Character = NorwendBattleFieldCharacterBase;
    using Controller = NorwendBattleFieldCharacterController;
    using Order = NorwendBattleFieldAIOrderInfo;
    static constexpr float arrive_check_distance = 3;

    NorwendBattleAIBase();
    ~NorwendBattleAIBase() override;
    void AttachCharacter(Character& character, NavAgent& agent, bool isLocalCharacter);
    void RequestInitializeFireControl();  // another one has taken over the body
    void UpdateAILocal(bool isLocalCharacter);
    void StopAI();  // for good

    // ---- What he is told
    void ExcuteOrder(const Order& order);
    void ReceiveFireTargetCommand(std::uint64_t skillCode, std::uint32_t count);
    const std::optional<Order>& ExcutingOrder() const { return order_; }

    // ---- Whom he hates: 0 to 1000, by object id
    void AnalyseTargetHate();  // every now and then
    void UpdateTargetHate(std::uint32_t objectId, int change);
    void ClearHateMap();

    // ---- How he moves, for his actions
    void SetDestination(Vector3 position, float stoppingDistance);
    void MoveStop();
    bool IsAIMoving() const { return isMoving_; }
    void SetLookAtTransform(Ref<SceneObject> target, bool canFire);
    void FreeLookAt();

    // ---- How he fights
    bool CanFireToTarget = false, CanChasePlayer = false, LookFiringTarget = true;
    float EffectiveAccuracy() const;  // 0 to 1
    Ref<Character> Owner() const { return character_; }
    NorwendBattleAIFireControllerBase* FireControl() const { return fireControl_.get(); }

private:
    void OnFrame() override;
    void OnConditionRateUpdated(const NorwendBattleConditionInfo& info);
    void OnAnyBodyFired(NorwendBattleBulletBase& bullet);

    Ref<Character> character_;
    Ref<Controller> characterController_;
    Ref<NavAgent> agent_;
    std::unique_ptr<NorwendBattleAIActionBase> action_;
    std::unique_ptr<NorwendBattleAIFireControllerBase> fireControl_;
    bool isLocal_ = false, isMoving_ = false;
    std::optional<Order> order_;
    struct HateInfo {
        std::uint32_t ObjectId, HateValue;
    };
    std::vector<HateInfo> hateMap_;  // sorted when he chooses
};
