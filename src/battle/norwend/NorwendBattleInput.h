#pragma once
#include <array>
#include <optional>
#include <set>

#include "battle/norwend/NorwendBattleManager.h"
#include "models/ServerListener.h"

class NorwendBattleFieldCharacterController;
class Widget;
namespace NorwendData {
enum class NorwendBattlePartActionType : std::int32_t;
struct NorwendBattlePartsData;
struct NorwendBattleSkillData;
}  // namespace NorwendData

// Who takes the player's hand off the wheel for a while.
enum class NorwendBattleSpecialSysTarget { Tutorial, FieldMenu, OptionMenu, Marker, HUDEditor, Drama };

// The player's hand in the battle between Norwends: a pad that drives, a drag that turns, and the fire button, which
// also turns while it is held. Whatever this client drives is reported through here, and what others drive moves as the
// server tells.
class NorwendBattleInput : public Norwend::Models::ServerListener {
public:
    explicit NorwendBattleInput(NorwendBattleManager& battle);
    void InitializeInteractive();
    void UnInitializeInteractive();
    void OnUpdateInteractive();  // each frame of a round

    // ---- What the display has for it
    struct Display {
        Ref<SceneObject> movePadTransform;  // the knob
        Ref<Widget> movePadRootWidget;      // and its base
        Ref<SceneObject> fireButtonObj;
        Func<bool, SceneObject&> isSkillButton;   // a finger on one may turn, but another one takes that over
        Callback<bool> onPressingFire;            // each frame: whether the fire button is held
        Callback<> setSniperBulletTargetCache{};  // after the aim has changed
    };
    void AtachUIInputUI(const Display& display);
    void DettachInputUI();
    void ResetRotationDragging();
    void ResetMoveDragging();

    void AddInteractivePauseTargets(NorwendBattleSpecialSysTarget target, bool add);
    bool IsInteracitvePaused() const { return !pausedBy_.empty(); }
    // The player reads what a lesson says: nobody fights meanwhile.
    bool IsTaught() const { return pausedBy_.contains(NorwendBattleSpecialSysTarget::Tutorial); }

    // What a push of the pad drives, forward and to the right, each -1, 0 or 1. The computer's drivers push it, too.
    static std::array<int, 2> AxesOf(Vector2 push);

    // ---- Turning. What it turns by depends on who is seen, and on what the player has chosen.
    void RequestRotateMulti(Vector2 rotatePower);
    Vector2 AdjustCameraRotateVelocity(Vector2 drag) const;
    static Vector2 UsualRotationSpeed(NorwendBattleCameraMode mode);
    Event<Vector2> OnUpdateCameraAngles;
    Event<float, float> OnUpdateCameraPosition;  // forward and to the right, of one who watches freely

    // ---- Aiming through the sights
    void SetupCurrentSkill(Ptr<const NorwendData::NorwendBattleSkillData> skill,
                           Ptr<const NorwendData::NorwendBattlePartsData> part);
    Ptr<const NorwendData::NorwendBattleSkillData> CurrentSelectingSkill;
    Ptr<const NorwendData::NorwendBattlePartsData> CurrentSelectingPart;
    NorwendData::NorwendBattlePartActionType UsablePartActionMode() const;  // what else it can do
    void RequestActivePartActionMode();                                     // begins, or ends
    Event<const NorwendData::NorwendBattleSkillData&> OnSelfSkillFired;     // raised by the display
    void RequestChangeAdsMode(std::optional<bool> active = {});             // none: the other way round
    bool IsSelfCharaAdsMode() const;
    bool IsSelfChangingToAction() const;
    bool RequestJump();
    bool CanRequestRush() const;

    // ---- Reports, as enum_norwendbattle_object_update_type tells; `speed` while it moves
    void SendPosition(const NorwendBattleFieldCharacterController& character, std::uint32_t type, Vector3 speed = {},
                      std::uint32_t state = 0);

private:
    using Positions = std::vector<Norwend::Network::mission_protocol::norwendbattle_object_position_sturct>;
    void EndInteractive();
    void OnRecvPositions(const Positions& positions);

    // ---- Fingers
    void OnScreenPressed(SceneObject* ui, bool pressed, Vector2 position);
    void OnScreenDragEnd();  // also off the screen
    void Release(int finger);
    void OnScreenDragged(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta, Vector2 position);
    std::array<int, 2> InputOfMovePad() const;  // forward and to the right, each -1, 0 or 1
    std::array<int, 2> InputOfKeys() const;     // the same
    void TurnByKeys();
    void UpdateMovePadTrasform(Vector2 position);

    // ---- The sights
    void OnSelfNorwendAdsModeStart();
    void OnSelfNorwendAdsModeOn();
    void OnSelfNorwendAdsModeOff();

    struct Touch {
        int finger;
        Ref<SceneObject> ui;
    };
    NorwendBattleManager& battle_;
    Display display_;
    Following fingers_, sights_;
    std::set<NorwendBattleSpecialSysTarget> pausedBy_;
    std::optional<Touch> rotationTouch_, movementTouch_;
    Vector2 movePad_;                  // how far the knob is pulled, in virtual pixels
    std::optional<int> firingFinger_;  // on the fire button, or dragged from there
};
