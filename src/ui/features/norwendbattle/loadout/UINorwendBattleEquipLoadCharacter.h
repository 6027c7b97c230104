#pragma once
#include <map>

#include "core/NorwendBehaviour.h"
#include "models/norwendbattle/NorwendBattlePresetInfo.h"

class Camera;
class UIModelView;
class Viewport;
class Widget;

// How the Norwend turns while the player chooses what it carries there.
struct NorwendBattleSlotViewTransformInfo {
    Setting<Norwend::Models::NorwendBattleNorwendPartsSlot> slot{"slot"};
    Setting<Vector3> norwendPos{"norwendPos"}, norwendRot{"norwendRot"};  // from the camera; degrees
};

// The Norwend that the player builds for the battle, in a view of its own. It shows whatever it is told at once, also
// what is only tried; a finger turns it.
class UINorwendBattleEquipLoadCharacter : public NorwendBehaviour {
public:
    using Preset = Norwend::Models::NorwendBattlePresetInfo;
    using PartInfo = Norwend::Models::NorwendBattlePartExtendSetInfo;
    using Slot = Norwend::Models::NorwendBattleNorwendPartsSlot;
    using SlotPos = Norwend::Models::NorwendBattlePartSlotPos;

    void LoadNorwend(const Preset& preset);  // in place of the one before, or of one that is on its way
    void ShowBody(std::uint64_t bodyCode);
    void ShowCover(std::uint64_t coverCode);
    void ShowPart(const PartInfo& part);  // an empty one empties its place
    bool IsLoaded() const { return static_cast<bool>(norwend_); }
    SceneObject* GetPart(Slot slot) const;  // null until it is there

    std::map<SlotPos, Ref<SceneObject>> BonePosDict;         // what carries parts
    SceneObject* FindBoneObj(Vector3 position) const;        // the nearest one; null far away from all
    std::optional<Vector3> TouchBody(Vector2 pixels) const;  // where the finger meets it

    // ---- Where it stands, and how it turns
    void ResetNorwendTransform();
    void UpdateNorwendTransform(Slot slot);    // nothing where the layout has no place for it
    void SetupHorizonalRotation(float speed);  // degrees a frame, slower and slower for a second
    Vector3 Rotation() const { return rotation_; }

private:
    struct Part {
        PartInfo info;
        Ref<SceneObject> model;
        RoutineHandle loading;
    };
    struct Look {
        std::uint64_t body = 0, base = 0, cover = 0;
    };

    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnDrag(Vector2 delta) override;
    Camera* GetCamera() const;
    Rect StageOnScreen() const;

    void Load();
    void OnMakeNorwend(SceneObject* model, Component* motionController);
    Routine ChangeBody();
    void PrepareBody();
    Routine LoadPart(Slot slot);
    void MountParts() const;
    bool Mount(const Part& part) const;  // whether it was put there by hand

    void OnTurnLeft() { SetupHorizonalRotation(horizonalRotSpeed); }
    void OnTurnRight() { SetupHorizonalRotation(-horizonalRotSpeed); }

    Bound<Viewport> picture{"picture"};  // fills the screen
    Bound<Widget> stage{"stage"};        // the part of it where the Norwend stands
    Setting<Vector3> norwendViewPosition{"norwendViewPosition", {0, 0, 11}};
    Setting<Vector3> norwendRotation{"norwendRotation", {0, -160, 0}};
    Setting<Vector3> cameraPosition{"cameraPosition", {0, 0.9f, 0}};
    Setting<float> fieldOfView{"fieldOfView", 43};
    Setting<float> horizonalRotSpeed{"horizonalRotSpeed", 6};
    GroupList<NorwendBattleSlotViewTransformInfo, 3> transformInfoList{"transformInfoList"};
    Handler onTurnLeft_{"OnTurnLeft", this, &UINorwendBattleEquipLoadCharacter::OnTurnLeft, Absent},
        onTurnRight_{"OnTurnRight", this, &UINorwendBattleEquipLoadCharacter::OnTurnRight, Absent};

    Ref<UIModelView> NorwendView;
    Ref<SceneObject> norwend_;  // null until it is there
    Look look_;
    std::map<Slot, Part> parts_;  // a place that was filled once stays here
    RoutineHandle loading_, changing_;
    Vector3 position_, rotation_;
    float potentialHorizonalRotSpeed = 0, HorizonalRotDecreaseSpeed = 0;  // degrees a frame; its change a second
};
