#pragma once
#include <map>
#include <memory>
#include <optional>

#include "battle/norwend/ai/NorwendBattleFieldAIOrderInfo.h"
#include "core/NorwendBehaviour.h"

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
    void UpdateAILocal(bool isLocalCharacter) { isLocalAI_ = isLocalCharacter; }
    void StopAI();  // for good
    Character& Owner() const { return *character_; }

    // ---- What he is told
    void ExcuteOrder(const Order& order);
    void ExcuteOrderAgain();
    void ReceiveFireTargetCommand(std::uint64_t skillCode, const std::vector<std::uint32_t>& targets, Vector3 position);
    void ReceiveFireTargetCommand(std::uint64_t skillCode, std::uint32_t count);

    // ---- Whom he hates: 0 to 1000, by object id
    void AnalyseTargetHate();  // every now and then
    void UpdateTargetHate(std::uint32_t objectId, int change);
    void ClearHateMap() { hateMap_.clear(); }

    // ---- How he moves, for his actions
    void RequestIdle();
    void RequestChasePlayer(SceneObject& target, float distance);
    void SetDestination(Vector3 position);
    void MoveStop();
    bool IsAIMoving() const { return isMoving_; }
    void LookAtFireTarget(SceneObject& target);
    void FreeLookAt();

    // ---- How he fights
    bool CanFireToTarget = false;
    float EffectiveAccuracy() const;   // 0 to 1
    float TargetSearchRange() const;

private:
    void OnFrame() override;
    void UpdateArrival();
    void UpdateCharacterController();
    void UpdateLook();
    void UpdateTurn();
    void OnConditionRateUpdated(const NorwendBattleConditionInfo& info);
    void OnAnyBodyFired(NorwendBattleBulletBase& bullet);
    void RequestChangeAction(Shared<NorwendBattleAIActionBase> action);
    void RequestFindConquestAreaAndMove();
    void UpdateHateOf(Character& other);
    void ChooseTarget(Ref<Character> hated);
    void Stand(const Order& order);

    Ref<Character> character_;
    Ref<Controller> characterController_;
    Ref<NavAgent> agent_;
    Shared<NorwendBattleAIActionBase> action_;
    Shared<NorwendBattleAIFireControllerBase> fireControl_;
    std::optional<Order> excutingOrder_;
    std::map<std::uint32_t, int> hateMap_;
    bool isLocalAI_ = false, isMoving_ = false;
    bool canChasePlayer_ = false, lookFiringTarget_ = true;
    Vector3 currentMovePosition_;
    Ref<SceneObject> chased_, currentLookAtTransform_;
    std::optional<Vector3> currentLookAtPosition_;
    std::optional<float> endDegree_;
    float rotationTime_ = 0;
};
