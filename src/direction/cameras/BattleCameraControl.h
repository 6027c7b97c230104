#pragma once
#include <map>

#include "direction/cameras/AttachBattleCameraActor.h"
#include "direction/cameras/BattleCameraFocus.h"
#include "direction/cameras/CameraControl.h"
#include "direction/cameras/CameraGlide.h"
#include "engine/Event.h"
#include "engine/Routine.h"

class BattleObjectData;

// The camera of the party battle. It looks at a point of the battle map, which the player moves, or which goes by
// itself to where most happens. Battles begin with a flight over the map, and skills may have flights of their own.
class BattleCameraControl : public CameraControl {
public:
    explicit BattleCameraControl(SceneObject& cameraRoot);
    ~BattleCameraControl() override { BattleCameraControl::FinalizeCameraControl(); }

    void OnUpdate() override;
    bool LoadCameraData(const CameraAttributeHolder& attributes) override;
    void FinalizeCameraControl() override;
    void AttachInputControlEvent() override;
    void AttachCollider(SphereCollider& collider) override;
    void InitializeCameraPosition() override;
    void ResetControllParameters();

    // ---- For the battle
    // Whose people the player sees, and where they stand; 0: those of the first one.
    void InitializeCameraFocusTargetCharacters(std::uint32_t playerId);
    void SetMapSize(Vector2 size);                                           // width and depth; it stays within them
    Vector2 MovableRange() const { return movableRange_; }                   // half of them
    static bool IsAtEdge(float part) { return part < 0.2f || part > 0.8f; }  // of the screen's width or height
    void MoveTargetWithViewportPointEdge(Vector2 point);  // something is dragged to an edge of the screen
    bool IsAutoPositioning = true;                        // it looks for what is interesting
    Ref<SceneObject> AutoTrackingTarget;                  // whom it follows until the player moves it
    bool IsUseSkillRangeMove = false;                     // in raids: so high that the range of a skill is seen
    bool IsAnimationDisabled = false, IsAnimationDisabledFromTarget = false;  // the player aims

    // ---- Flights (BattleCameraAnimations.cpp)
    void RunOpeningAnimation(const std::string& name);  // none: as large as the map is
    bool IsAnimationRunning = false;                    // the opening
    Event<> OnOpeningAnimationFinishing;                // once
    void PreparationSkillCameraAnimation(NorwendObjectData& user, const ActionCameraEffectData& action,
                                         float& time) override;
    void StartSkillCameraAnimation(NorwendObjectData& user, const ActionCameraEffectData& action) override;
    void StopCameraAnimation(const std::string& clipName) override;
    void EndFlights() override;
    void OnTriggerBegin(Collider& other) override;

private:
    void OnPressed(SceneObject* ui, bool pressed, Vector2 position) override;
    void OnDragged(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta, Vector2 position) override;
    void OnDraggedMouseRightButton(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta,
                                   Vector2 position) override;
    void OnDragEnd() override;
    void OnPinched(SceneObject* startUi, Vector2 first, Vector2 second) override;
    void OnScrolled(SceneObject* ui, float amount) override;
    void OnAddObject(BattleObjectData& one) { focus_.Add(one); }
    void OnDeleteObject(BattleObjectData& one) { focus_.Remove(one); }
    void Pan(Vector2 delta, Vector2 position);
    void Turn(float angle);

    Vector3 ChooseTarget(float seconds);
    Vector3 LookAtMiddle(Vector3 middle) const;
    Vector3 FindFocus(float seconds);
    void LookPast(Vector3 point);
    void MoveAndLook(float seconds);
    void LookFrom(Vector3 place, float part);
    Vector3 BeforeWalls(Vector3 seen, Vector3 place) const;
    void FadeWhoeverIsClose() const;
    void MoveTarget(float seconds);
    Vector3 PlaceFor(Vector3 point) const;
    Vector3 Heading() const;

    // ---- On an upright screen (BattleCameraUpright.cpp)
    bool SeesAlongFight() const;  // both sides stand behind each other there, not side by side
    void ChooseSide();            // from whose backs it sees them
    float HeadingTo() const;
    float Slope() const;
    std::optional<Vector3> MiddleOfFight();  // and how far away it has to be, so that nobody is cut off
    void ComeToFight(float left);            // from above, when a battle begins: 1 to 0

    SceneObject& Rig() const { return *Root().GetParent(); }
    SceneObject* Joint() const { return Root().FindChild("CameraJoint"); }
    Routine PlayOpening(std::string name);
    Routine PlaySkill(std::string name, float seconds);
    void EndOpening();
    void FinishSkillAnimation();
    void KeepFlightInside();

    Ref<SceneObject> emptyTarget_;  // the point that it looks at
    Vector3 targetMoveTo_;
    Vector2 movableRange_;
    BattleCameraFocus focus_;
    AttachBattleCameraActor actor_;
    Ref<BattleObjectData> raidBody_;
    float headingMoveTo_ = 0, raidHeight_ = 0;
    float side_ = 1;                     // -1: the enemies stand on the left
    float further_ = 0, furtherTo_ = 0;  // than usual, for both sides to be in the picture
    float nearer_ = 0, higher_ = 0;      // than usual, because of a wall or a hill
    float movingTime_ = 0;               // seconds that the point still follows
    float draggedTime_ = 0;              // that it stays where the player has moved it
    CameraGlide glide_;
    bool isTurning_ = false;

    Ref<SphereCollider> collider_;
    RoutineHandle flight_;
    std::string flightName_;
    Ref<SceneObject> flightTarget_;                 // whom a light one follows; a heavy one begins at its user
    std::map<std::uint32_t, bool> isHeavy_;         // the flight that was chosen, by the user's object id
    std::vector<Ref<BattleObjectData>> invisible_;  // they stood before the lens
};
