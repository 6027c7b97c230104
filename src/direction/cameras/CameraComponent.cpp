#include "CameraComponent.h"

#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/EventSceneCameraControl.h"
#include "direction/cameras/NorwendBattleCameraControl.h"
#include "direction/cameras/RailCameraControl.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "masterdata/lookups/Maps.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(CameraComponent);

// ---- Who moves it

std::shared_ptr<CameraControl> CameraComponent::MakeControl(CameraControlType type) {
    switch (type) {
        case CameraControlType::Battle:
            return std::make_shared<BattleCameraControl>(GetObject());
        case CameraControlType::NorwendBattle:
            return std::make_shared<NorwendBattleCameraControl>(GetObject());
        case CameraControlType::Rail: {
            auto rail = std::make_shared<RailCameraControl>(GetObject());
            const auto blocks = Norwend::Zoz::BlockManager::GetInstance();
            if (const auto map = blocks ? Norwend::Zoz::MapTableHelper::Get(blocks->NowBlockMapID) : nullptr)
                rail->SetMapInfo(*map);
            return rail;
        }
        default:
            if (!FieldControl)
                FieldControl = std::make_shared<FieldCameraControl>(GetObject());
            return FieldControl;
    }
}

// While a scene has the camera, the map's control waits for its end.
void CameraComponent::AttachCameraControl(CameraAttributeHolder attributes) {
    const bool isInScene = GetCameraControl<EventSceneCameraControl>();
    auto& slot = isInScene ? BeforeEventControl : control_;
    if (attributes.IsBattleMode)
        attributes.ControlType = CameraControlType::Battle;
    if (isInScene)
        control_->LoadCameraData(attributes);
    const auto before = slot;
    const auto next = MakeControl(attributes.ControlType);
    if (before && before != next)
        before->FinalizeCameraControl();
    slot = next;
    if (next && next != before && (next == FieldControl || attributes.ControlType == CameraControlType::NorwendBattle))
        next->AttachInputControlEvent();
    if (next && next != before && cameraCollider)
        next->AttachCollider(*cameraCollider);
    if (next)
        next->LoadCameraData(attributes);
    const auto field = Norwend::Zoz::FieldManager::GetInstance();
    if (next && !next->cameraTargetObject() && field && field->Self) {
        next->SetTargetObject(field->Self->GetObject());
        if (!isInScene)
            next->InitializeCameraPosition();
    }
    Stop = attributes.ControlType == CameraControlType::Battle;
}
void CameraComponent::SetDirectAttribute(const CameraDirectAttributeHolder& attributes) {
    if (control_)
        control_->DirectCameraData = attributes;
}
void CameraComponent::SetCameraControl(std::shared_ptr<CameraControl> control) {
    if (FieldControl && control != FieldControl)
        FieldControl->ShowHiddenCharacters();
    control_ = std::move(control);
}
void CameraComponent::DetachCameraControl() {
    if (const auto control = std::exchange(control_, nullptr))
        control->FinalizeCameraControl();
}
void CameraComponent::OnHidden() {
    if (control_)
        control_->EndFlights();
}
void CameraComponent::OnRemoved() {
    DetachCameraControl();
    if (const auto before = std::exchange(BeforeEventControl, nullptr))
        before->FinalizeCameraControl();
}
void CameraComponent::OnLateFrame() {
    const auto control = control_;
    if (!control || (Stop && !GetCameraControl<EventSceneCameraControl>()))
        return;
    if (screen_ != Display::Size()) {
        screen_ = Display::Size();
        control->SyncFieldOfView();
    }
    control->OnUpdate();
}

// ---- What it looks at

void CameraComponent::SetTargetObject(ObjectOrNull target) {
    if (control_)
        control_->SetTargetObject(target);
}
void CameraComponent::SetTargetOffset(Vector3 offset) {
    if (control_)
        control_->CameraTargetPositionOffset = offset;
}
Vector3 CameraComponent::GetCameraTargetPosition() const {
    return control_ ? control_->GetCameraTargetPosition() : Vector3();
}
void CameraComponent::StopCameraAnimation(const std::string& clipName) {
    if (control_)
        control_->StopCameraAnimation(clipName);
}

// ---- What it touches

void CameraComponent::OnTriggerBegin(Collider& other) {
    if (control_)
        control_->OnTriggerBegin(other);
}
void CameraComponent::OnTriggerStay(Collider& other) {
    if (control_)
        control_->OnTriggerStay(other);
}
void CameraComponent::OnTriggerEnd(Collider& other) {
    if (control_)
        control_->OnTriggerEnd(other);
}
