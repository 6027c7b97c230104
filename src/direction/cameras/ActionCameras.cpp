/*
 * Passes the camera and talk data of an action on to the camera's components and the talk manager.
 * Where the component or the object's data is missing, that part of the action is left out.
 */
#include "characters/actions/ActionController.h"
#include "direction/cameras/CameraControl.h"
#include "direction/cameras/CameraEffectComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/ShakeEffectComponent.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "masterdata/lookups/Effects.h"
#include "world/objects/NorwendObjectData.h"

// What the camera does in the course of an action, and what is said.

using namespace Norwend::Zoz;

void ActionController::PlayData(const EventData& data) {
    if (data.eventType == ACTION_EVENTDATA_TYPE::CAMERA_VIBRATION)
        if (const auto camera = CameraUtil::FindCameraEffectComponent())
            camera->StartVibration(static_cast<VIBRATION_TYPE>(data.eventID));
}

// Applies to the player's own object alone; for others the time stays as it was.
void ActionController::PrepareCamera(const ActionCameraEffectData& data, float& time) const {
    auto* camera = objectData_ && objectData_->IsSelf() ? CameraUtil::GetCameraControl() : nullptr;
    if (camera)
        camera->PreparationSkillCameraAnimation(*objectData_, data, time);
}

void ActionController::PlayData(const ActionCameraEffectData& data) {
    if (!IsEffectAllowed())
        return;
    // A code of 0 means no shake. The camera animation below doesn't depend on it.
    const auto row = data.CameraEffectCode ? ShakeCameraHelper::GetShakeCameraRowData(data.CameraEffectCode) : nullptr;
    if (const auto shake = CameraUtil::GetShakeEffectComponent(); shake && row)
        shake->StartEffect(*row, {});
    // Skills of the player and of mobs move the camera, those of other objects don't. The shake
    // above has no such limit.
    const bool isSeen = objectData_ && (objectData_->IsSelf() || objectData_->IsMob());
    if (auto* camera = isSeen ? CameraUtil::GetCameraControl() : nullptr)
        camera->StartSkillCameraAnimation(*objectData_, data);
}

void ActionController::PlayData(const ActionRealTimeTalkData& data) {
    if (objectData_ && objectData_->IsBattleData())
        RealTimeTalkManager::Request(data.kind, *objectData_, false);
}
