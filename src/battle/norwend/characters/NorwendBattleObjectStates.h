#pragma once
#include <memory>
#include <optional>

#include "engine/Maths.h"
#include "engine/Ptr.h"
#include "engine/Routine.h"
#include "masterdata/Forward.h"

enum class MOTION_ID : std::int32_t;
class NorwendBattleBattleData;
class NorwendBattleFieldCharacterController;
namespace NorwendData {
struct NorwendBattleAICharacterData;
struct NorwendBattlePartsData;
struct NorwendBattleSkillData;
}  // namespace NorwendData

// What somebody does in the battle between Norwends. The rules by which one state follows another are those of
// NorwendBattleFieldCharacterController, not those of the field.
namespace Norwend::ObjectState {

enum class NORWENDBATTLE_OBJECT_STATE : std::int32_t {
    NONE,
    IDLE,
    MOVE,
    JUMP,
    DAMAGE,
    ADS_START,  // takes aim: it stands on its battery until it is told to leave it
    ADS_IDLE,
    ADS_FIRE,
    RUSH,
    DEAD,
    DEAD_LOOP,
    POOL,  // put away until somebody of its kind is needed
    ATTACK,
    RESURRECTION,
    AWAKENING,  // a boss becomes stronger, and once more
    FRENZY
};
std::uint32_t GetStatePriority(NORWENDBATTLE_OBJECT_STATE state);

// One shot of a skill.
struct NorwendBattleObjectStateAdditionSkill {
    Ptr<const NorwendData::NorwendBattleSkillData> skillData;
    Ptr<const NorwendData::NorwendBattlePartsData> partsData{};  // that fires
    std::uint32_t slotId = 0;
    Vector3 startPosition{}, direction{}, targetPosition{};
    Ref<NorwendBattleBattleData> targetData{};
    bool IsLocal = false;  // this client has fired it
};

// What comes with the request of a state.
struct NorwendBattleObjectStateAddition {
    std::optional<NorwendBattleObjectStateAdditionSkill> skill{};            // of RUSH and ATTACK
    Ptr<const NorwendData::NorwendBattleAICharacterData> AICharacterData{};  // that a boss is from now on
};

// A state is a routine that goes on by one step a frame.
class NorwendBattleObjectStateBase : public Tracked {
public:
    using Addition = NorwendBattleObjectStateAddition;
    virtual ~NorwendBattleObjectStateBase() = default;
    void OnStartState(NorwendBattleFieldCharacterController& controller, const Addition& addition);
    void OnUpdateState();
    void OnStateEnd();

protected:
    virtual Routine Run(Addition addition) = 0;
    virtual void OnEnd() {}

    NorwendBattleFieldCharacterController& Ctrl() const { return *norwendController_; }
    NorwendBattleBattleData& Data() const;
    void RequestMotion(MOTION_ID id) const;
    void StartAction(std::uint32_t id) const;
    float GetMotionTime(MOTION_ID id) const;
    void Request(NORWENDBATTLE_OBJECT_STATE next) const;
    void Stand() const;  // whatever else was asked for
    static Routine Wait(float seconds);

private:
    Ref<NorwendBattleFieldCharacterController> norwendController_;
    HeldRoutine run_;
};

std::unique_ptr<NorwendBattleObjectStateBase> CreateState(NORWENDBATTLE_OBJECT_STATE state);  // null for NONE

// How somebody walks there, seen from where he looks.
enum class NorwendBattleMoveDirectionEnum {
    Forward,
    ForwardLeft,
    ForwardRight,
    Left,
    Right,
    Back,
    BackLeft,
    BackRight
};
struct NorwendBattleObjectStateMove {
    static NorwendBattleMoveDirectionEnum AnalyseDirection4(Vector3 way);
    static NorwendBattleMoveDirectionEnum AnalyseDirection8(Vector3 way);  // of the length 1
    static MOTION_ID GetMoveMotionID(NorwendBattleMoveDirectionEnum direction);
    static MOTION_ID GetMoveMotionIdFormDirection(Vector3 way) { return GetMoveMotionID(AnalyseDirection4(way)); }
};

}  // namespace Norwend::ObjectState
