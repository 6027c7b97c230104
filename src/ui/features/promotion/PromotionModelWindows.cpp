/*
 * Ties the promotion model to the scene: the first Play that finds a database and a scene puts a
 * director under the scene's root, later ones reuse it, and Cleanup destroys its object so that a
 * new one can be made.
 */
#include "engine/Scene.h"
#include "masterdata/DatabaseAsset.h"
#include "models/promotion/PromotionModel.h"
#include "ui/features/promotion/PromotionDirector.h"

namespace Norwend::Models {

using Zoz::PromotionDirector;

void PromotionModel::Play(DateTime scheduleUTC, bool isUrgent, const Callback<>& onComplete) {
    if (!Zoz::DatabaseAsset::GetInstance().Database2 || !currentScene) {
        // Nothing can be shown, but the caller still waits for the end and is told at once.
        onComplete();
        return;
    }
    if (!director)
        director = currentScene->Root().AddChild("PromotionObject").Add<PromotionDirector>();
    director->Play(Due(scheduleUTC, isUrgent), onComplete);
}

void PromotionModel::Cleanup() {
    if (director)
        director->GetObject().Destroy();
    director = nullptr;
    IsRegistered = false;
}

}  // namespace Norwend::Models
