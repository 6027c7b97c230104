#pragma once
#include <array>

#include "direction/cameras/CameraControl.h"
#include "direction/cameras/CameraGlide.h"
#include "engine/Event.h"
#include "engine/Routine.h"

class BattleObjectData;

// The camera of card battles. It looks at a point of the map, which the player moves, from his own side, from that of
// his opponent, or from above. Each view stays as he has left it.
class ColosseumCameraControl : public CameraControl {
public:
    enum class CameraType { PlayerCamera, EnemyCamera, TopView };

    explicit ColosseumCameraControl(SceneObject& cameraRoot);
    ~ColosseumCameraControl() override { ColosseumCameraControl::FinalizeCameraControl(); }

    void OnUpdate() override;
    bool LoadCameraData(const CameraAttributeHolder& attributes) override;
    void InitializeCameraPosition() override;
    void FinalizeCameraControl() override;

    void InitializeCameraConfiguration();  // for the match's map, once its attributes are loaded
    void ResetPositionAndDepth();          // back to the view as it was left
    void SetReverseCamera();               // the second team looks from the other side
    void ChangeCameraType();               // the next view
    CameraType cameraType() const { return view_; }
    void SetTargetHeight(float height) { targetMoveTo_.y = height; }

    // ---- By itself, until the player moves it
    Ref<SceneObject> AutoTrackingTarget;                       // whom it follows
    std::vector<Ref<BattleObjectData>> FocusTargetCharacters;  // or who is kept in the picture, as near as it goes
    bool IsAutoPositioning = true;
    void CancelAutoCamera();

    // ---- Flights (ColosseumCameraAnimations.cpp)
    void RunOpeningAnimation();           // down to the map and away from it
    Event<> OnOpeningAnimationFinishing;  // once
    void StartCameraAnimation(const SceneObject& user, std::uint32_t skillAnimationCode);

    Ref<SceneObject> ExceptionObject;  // of the interface, though a finger on it moves the camera
    bool IsFumbleGuard = false;        // fingers don't move it at all

private:
    struct View {
        Vector3 target;
        float depth = 0;
    };
    View& Now() { return views_[static_cast<std::size_t>(view_)]; }
    void SetHorizontalAngle(float angle);
    Vector3 Heading() const;
    bool IsFromAbove() const;
    Vector3 GetCameraPositionToTarget(Vector3 target) const;
    void UpdatePosition();
    void UpdateReturn();
    void UpdateAutoCamera();
    void UpdateOpening();
    Routine PlaySkillAnimation(std::string name);
    SceneObject& Rig() const { return *Root().GetParent(); }

    bool IsForCamera(SceneObject* ui) const { return !ui || ExceptionObject == ui; }
    bool IsListening() const { return EnableInteractive && !IsFumbleGuard; }
    void OnPressed(SceneObject* ui, bool pressed, Vector2 position) override;
    void OnDragged(SceneObject* startUi, SceneObject* hoverUi, Vector2 delta, Vector2 position) override;
    void OnDragEnd() override;
    void OnPinched(SceneObject* startUi, Vector2 first, Vector2 second) override;
    void OnScrolled(SceneObject* ui, float amount) override;

    Ref<SceneObject> emptyTarget_;  // the point that it looks at
    Vector3 targetMoveTo_;
    Vector2 movableRange_;  // half of the map
    std::array<View, 3> views_, firstViews_;
    CameraType view_ = CameraType::PlayerCamera;
    float angle_ = 0, topViewAngle_ = 0, topViewHeight_ = 0;

    CameraGlide glide_;

    std::optional<float> alone_;  // since when the player has left it where he moved it, in seconds

    bool isOpening_ = false, wasInteractive_ = true;
    float openingDelay_ = 0;
    RoutineHandle flight_;  // of a skill
};
