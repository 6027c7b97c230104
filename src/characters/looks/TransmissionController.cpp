/*
 * Looks at intervals whether the object hides somebody and fades it out or in when the answer
 * changes. OnShown finds the object data, without whose ColorCtrl nothing happens; the subclass
 * decides through HidesSomebody.
 */
#include "TransmissionController.h"

#include <utility>

#include "characters/looks/ShaderUtility.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "engine/Time.h"
#include "world/objects/NorwendObjectData.h"

void TransmissionController::OnShown() {
    objectData_ = GetObject().Find<NorwendObjectData>();
}

void TransmissionController::SwitchShader() {
    if (!objectData_ || !objectData_->ColorCtrl)
        return;
    CharacterRenderers renderers;
    for (auto* renderer : GetObject().FindAllBelow<Renderer>(true))
        renderers.emplace_back(renderer);
    NorwendShaderUtility::ChangeNorwendBattleShader(renderers);
}
void TransmissionController::FadeOut() {
    SwitchShader();  // also of what has been mounted since
    if (objectData_ && objectData_->ColorCtrl)
        objectData_->ColorCtrl->SetAlpha(alpha, fadeSpeed_);
}
void TransmissionController::FadeIn() {
    if (objectData_ && objectData_->ColorCtrl)
        objectData_->ColorCtrl->SetAlpha(1, fadeSpeed_);
}

void TransmissionController::OnFrame() {
    // The countdown starts at 0, so the first frame with a ColorCtrl looks at once.
    if (!objectData_ || !objectData_->ColorCtrl || (nextLook_ -= Time::Delta()) > 0)
        return;
    nextLook_ = pause_;
    const bool hides = HidesSomebody();
    // Only a change starts a fade; the same answer twice leaves a running one alone.
    if (std::exchange(isFaded_, hides) != hides)
        hides ? FadeOut() : FadeIn();
}
