#pragma once
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "battle/norwend/ai/NorwendBattleFieldAIOrderInfo.h"
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

class NavAgent;
class NorwendBattleAIActionBase;
class NorwendBattleAIFireController;
class NorwendBattleBulletBase;
class NorwendBattleConditionInfo;
class NorwendBattleFieldCharacterBase;
class SceneObject;

// Who drives somebody in the battle between Norwends in place of a player, by the same means. The server gives each of
// them to one client: only there he moves and fires.
class NorwendBattleAIBase : public NorwendBehaviour {
public:
    using Character = NorwendBattleFieldCharacterBase;
    using Order = NorwendBattleFieldAIOrderInfo;
    static constexpr float arrive_check_distance = 3;

    NorwendBattleAIBase();
    ~NorwendBattleAIBase() override;
    void AttachCharacter(Character& character, NavAgent& agent, bool isLocalCharacter);
    void RequestInitializeFireControl();  // another one has taken over the body
    void UpdateAILocal(bool isLocalCharacter) { isLocal_ = isLocalCharacter; }
    void StopAI();  // for good

    // ---- What he is told
    void ExcuteOrder(Order order);
    void ReceiveFireTargetCommand(std::uint64_t skillCode, std::uint32_t count);
    void ReceiveFireTargetCommand(std::uint64_t skillCode, const std::vector<std::uint32_t>& targets, Vector3 position);
    const std::optional<Order>& ExcutingOrder() const { return order_; }

    // ---- Whom he hates: 0 to 1000, by object id
    void AnalyseTargetHate();  // every now and then
    void UpdateTargetHate(std::uint32_t objectId, int change);
    int HateOf(std::uint32_t objectId) const;
    void ClearHateMap() { hateMap_.clear(); }

    // ---- How he moves, for his actions
    void SetDestination(Vector3 position, float stoppingDistance);
    void RequestIdle();
    bool IsAIMoving() const { return isMoving_; }
    void SetLookAtTransform(Ref<SceneObject> target);
    void FreeLookAt();

    // ---- How he fights
    bool CanFireToTarget = false, CanChasePlayer = false, LookFiringTarget = true;
    float EffectiveAccuracy() const;  // 0 to 1
    NorwendBattleAIFireController* FireControl() const { return fireControl_.get(); }

private:
    using Action = std::unique_ptr<NorwendBattleAIActionBase>;
    void OnFrame() override;
    void OnConditionRateUpdated(const NorwendBattleConditionInfo& info);
    void UpdateStun(const NorwendBattleConditionInfo& info);
    void OnAnyBodyFired(NorwendBattleBulletBase& bullet);
    bool Threatens(const NorwendBattleBulletBase& bullet) const;

    Vector3 Here() const;
    bool IsFloating() const;
    void Begin(Action action);
    void CheckArrival();
    void Steer();
    void Look();
    void PatrolConquestArea();
    void ChooseTarget();
    void RequestChasePlayer(Character& target);

    Ref<Character> character_;
    Ref<NavAgent> agent_;
    std::shared_ptr<NorwendBattleAIActionBase> action_;  // null: he stands
    std::unique_ptr<NorwendBattleAIFireController> fireControl_;
    Following following_;
    bool isLocal_ = false;
    std::optional<Order> order_;
    std::map<std::uint32_t, int> hateMap_;
    float accuracy_ = 1;  // of his conditions

    bool isMoving_ = false;
    Vector3 destination_;
    float stoppingDistance_ = 0;
    Ref<SceneObject> lookTarget_;
    std::optional<Vector3> lookPosition_;
    struct Turn {
        float from, to, time = 0;
    };
    std::optional<Turn> turn_;
};
