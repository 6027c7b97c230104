/*
 * Decides whom the camera follows and lets a visitor step through the players and the camera
 * modes. The methods share VisitTargetPlayerIndex, a position in FieldNorwendCharacters and not an
 * id, so it has to be corrected when somebody leaves. Stepping sets the index and then hands the
 * object found for it to the camera. Starting or leaving a visit is only asked of the server here.
 */
#include <algorithm>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "core/NetworkManager.h"
#include "direction/cameras/CameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "protocol/SenderClient.h"

// How the battle between Norwends is watched: from behind one of the players after the other, or from anywhere.

using Norwend::Zoz::NetworkManager;
using enum NorwendBattleCameraMode;

Ref<SceneObject> NorwendBattleManager::GetCameraLookTargetObject() {
    const auto objectOf = [](Ref<NorwendBattleBattleData> data) -> Ref<SceneObject> {
        return data ? &data->GetObject() : nullptr;
    };
    if (IsPlayingCameraMode())
        return objectOf(SelfBattleData());
    if (FieldNorwendCharacters.empty())
        return nullptr;
    const int last = static_cast<int>(FieldNorwendCharacters.size()) - 1;
    // The list may have shrunk since the index was set: with three players left, 5 becomes 2.
    // Without this, std::next could run past the end.
    VisitTargetPlayerIndex = std::clamp(VisitTargetPlayerIndex, 0, last);
    const auto& [id, watched] = *std::next(FieldNorwendCharacters.begin(), VisitTargetPlayerIndex);
    return objectOf(watched->BattleData);
}
void NorwendBattleManager::UpdateVisitTarget() {
    if (CameraUtil::GetCameraControl())
        CameraUtil::GetCameraControl()->SetTargetObject(GetCameraLookTargetObject().Get());
}

void NorwendBattleManager::UpdateVisitTargetIndex(int index) {
    if (FieldNorwendCharacters.empty())
        return;
    VisitTargetPlayerIndex = index;
    UpdateVisitTarget();
}
// Somebody has left. Only if it was he who was watched, it is another one now.
void NorwendBattleManager::GoOnWatching(Ref<SceneObject> watched) {
    // Meant for the list after the removal. If the third of A, B and C is watched and A leaves, C
    // is found at 1 and stays in view. If the watched one isn't found, the index stays and whoever
    // now stands there is shown.
    int index = 0;
    for (const auto& [id, norwend] : FieldNorwendCharacters) {
        if (norwend->BattleData && watched == &norwend->BattleData->GetObject())
            VisitTargetPlayerIndex = index;
        ++index;
    }
    UpdateVisitTarget();
}
void NorwendBattleManager::CountUpVisitTargetPlayerIndex() {
    const int count = static_cast<int>(FieldNorwendCharacters.size());
    // The last one is followed by the first: with three players, 2 goes to 0. An index beyond the
    // end wraps as well.
    UpdateVisitTargetIndex(VisitTargetPlayerIndex >= count - 1 ? 0 : VisitTargetPlayerIndex + 1);
}
void NorwendBattleManager::CountDownVisitTargetPlayerIndex() {
    const int count = static_cast<int>(FieldNorwendCharacters.size());
    // With three players, 0 goes to 2. With none this gives -1, which UpdateVisitTargetIndex
    // doesn't store.
    UpdateVisitTargetIndex(VisitTargetPlayerIndex <= 0 ? count - 1 : VisitTargetPlayerIndex - 1);
}

void NorwendBattleManager::SwitchVisitorCameraMode() {
    // Each call goes one step round the three watching modes; from a mode outside them it starts
    // at FollowWatch.
    if (IsVisitor)
        SetCurrentCameraMode(cameraMode_ == FollowWatch               ? FollowWatchFixedHorizon
                             : cameraMode_ == FollowWatchFixedHorizon ? FreeWatch
                                                                      : FollowWatch);
}

void NorwendBattleManager::RequestChangeToVisit() {
    NetworkManager::SenderCL([this](auto& sender) { sender.C2T_request_change_visitor(SelfAccountID); });
}
void NorwendBattleManager::RequestAbortVisitAndLeave() {
    NetworkManager::SenderCL([this](auto& sender) { sender.C2T_request_exit_battlefield(SelfAccountID); });
}
