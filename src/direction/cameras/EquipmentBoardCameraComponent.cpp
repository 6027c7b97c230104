#include "EquipmentBoardCameraComponent.h"

#include "core/LayerUtility.h"
#include "core/input/InputControl.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Physics.h"
#include "engine/ScrollView.h"
#include "masterdata/StringParseHelper.h"
#include "ui/features/equipment/UIEquipmentBoard.h"
#include "ui/features/equipment/UIEquipmentBoardInfo.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(EquipmentBoardCameraComponent);

using namespace Norwend::Zoz;

void EquipmentBoardCameraComponent::SetUp(Camera& viewCamera, SceneObject& cameraTargetObject,
                                          const Equipment& equipInfo) {
    viewCamera_ = viewCamera;
    target_ = cameraTargetObject;
    equipInfo_ = equipInfo;
    moveTo_ = cameraTargetObject.Position();
    viewCamera.GetObject().SetLocalPosition({0, 40, 0});
    viewCamera.GetObject().SetLocalAngles({90, -90, 0});
    viewCamera.fieldOfView = FieldOfView = fieldOfViewSetTo_ = 30;
}
void EquipmentBoardCameraComponent::AttachInputControlEvent() {
    InputControl::makeInstance();
    const auto input = InputControl::GetInstance();
    Follow(input->ScreenTapped, &EquipmentBoardCameraComponent::OnTapped);
    Follow(input->ScreenDragged, &EquipmentBoardCameraComponent::OnDragged);
    Follow(input->ScreenDragEnd, &EquipmentBoardCameraComponent::OnDragEnd);
    Follow(input->ScreenPinched, &EquipmentBoardCameraComponent::OnPinched);
    Follow(input->ScreenScrolled, &EquipmentBoardCameraComponent::OnScrolled);
}
void EquipmentBoardCameraComponent::OnHidden() {
    WindowManager::Close({WindowIndex::EquipmentBoardInfo, WindowIndex::EquipmentBoardConfirmDialog});
}

// ---- Choosing a place

static bool TakesTouches(const SceneObject* ui) {
    return ui && (ui->Find<Button>() || ui->Find<DragForwarder>());
}
void EquipmentBoardCameraComponent::OnTapped(SceneObject* ui, Vector2 position) {
    if (TakesTouches(ui) || !viewCamera_ || WindowManager::IsActiveWindow(WindowIndex::ChatWindow) ||
        WindowManager::IsActiveWindow(WindowIndex::EquipmentBoardConfirmDialog))
        return;
    const auto hit =
        Physics::Raycast(viewCamera_->ScreenPointToRay(position), Physics::kEndless, LayerUtility::UiModel.Mask());
    if (!hit)
        return;
    SlotCode = 0;
    constexpr std::string_view kSlot = "Slot_";
    const std::string& name = hit->GetObject().name;
    const auto at = name.find(kSlot);
    if (at == name.npos)
        return;
    if (const auto code = ParseNumber<std::uint32_t>(name.substr(at + kSlot.size())))
        ChooseSlot(*code);
}
void EquipmentBoardCameraComponent::ChooseSlot(std::uint32_t slotCode) {
    const auto slot = equipInfo_->equipmentBoardInfo->GetEquipmentBoardSlotInfo(slotCode);
    if (!slotCode || (slot && slot->open)) {
        ShowPiece();
        if (slotCode)
            CommonDialogManager::Open_Ok("既に強化済みのスロットです");
        return;
    }
    SlotCode = slotCode;
    if (const auto board = WindowManager::GetWindow<UIEquipmentBoard>())
        board->OnSlotClick(slotCode);
}
void EquipmentBoardCameraComponent::ShowPiece() const {
    WindowManager::CreateAndOpen<UIEquipmentBoardInfo>(
        [piece = equipInfo_](UIEquipmentBoardInfo& window) { window.Setup(piece); });
}

// ---- Sliding the board, and coming nearer

// The first move closes the window that tells of the piece. Lengths count in halves of the screen's height.
void EquipmentBoardCameraComponent::OnDragged(SceneObject* startUi, SceneObject*, Vector2 delta, Vector2 position) {
    if (TakesTouches(startUi) || !target_)
        return;
    if (!std::exchange(isDragging_, true))
        lastDrag_ = position - delta;
    if (WindowManager::IsActiveWindow(WindowIndex::EquipmentBoardInfo)) {
        lastDrag_ = position;
        return WindowManager::Close(WindowIndex::EquipmentBoardInfo);
    }
    const Vector2 way = (std::exchange(lastDrag_, position) - position) / (Display::Size().y / 2);
    const float speed = Depth * 0.25f * HorizontalMoveSpeedRatio;
    target_->SetPosition(target_->Position() + Vector3(-way.y, 0, way.x) * speed);
}
void EquipmentBoardCameraComponent::OnDragEnd() {
    isDragging_ = false;
    pinched_ = 0;
}
void EquipmentBoardCameraComponent::OnPinched(SceneObject*, Vector2 first, Vector2 second) {
    constexpr float kPerPixel = 0.01f;
    const float distance = (second - first).Length(), before = std::exchange(pinched_, distance);
    if (before <= 0)
        return;
    const float amount = (distance - before) * kPerPixel;
    Depth = Maths::Clamp(Depth - amount * ZoomSpeedRatio, DepthMin, DepthMax);
    Zoom(amount);
}
void EquipmentBoardCameraComponent::Zoom(float amount) {
    const float depths = DepthMax - DepthMin;
    const float growth = depths > 0 ? (FieldOfViewMax - FieldOfViewMin) / depths : 1;
    fieldOfViewSetTo_ = Maths::Clamp(FieldOfView - growth * amount * ZoomSpeedRatio, FieldOfViewMin, FieldOfViewMax);
}

// Dragged too far, the board glides back.
void EquipmentBoardCameraComponent::OnLateFrame() {
    if (!target_ || !viewCamera_)
        return;
    if (!isDragging_ && !WindowManager::IsActiveWindow(WindowIndex::EquipmentBoardInfo))
        ShowPiece();
    FieldOfView += (fieldOfViewSetTo_ - FieldOfView) * Maths::Clamp01(ZoomLerpSpeed);
    viewCamera_->fieldOfView = FieldOfView;
    const Vector3 place = target_->Position();
    if (isDragging_)
        moveTo_ = {Maths::Clamp(place.x, CameraMoveToLimitX.x, CameraMoveToLimitX.y), place.y,
                   Maths::Clamp(place.z, CameraMoveToLimitZ.x, CameraMoveToLimitZ.y)};
    else
        target_->SetPosition(place + (moveTo_ - place) * Maths::Clamp01(PositionLerpSpeed));
    GetObject().SetPosition(target_->Position() - Vector3::Forward() * Depth);
}
