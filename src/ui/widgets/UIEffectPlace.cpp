#include "UIEffectPlace.h"

#include "engine/ComponentType.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"

COMPONENT(UIEffectPlace);

void UIEffectPlace::Play(int id) {
    effect_.End();
    if (const auto root = EffectRootController::FindEffectRoot())
        root->CreateOneShotUIEffect(id, false, 0, 0, 1, {this, &UIEffectPlace::OnMade});
}
void UIEffectPlace::OnMade(Ref<EffectController> effect) {
    if (!effect)
        return;
    effect_.Hold(*effect);
    if (GetObject().IsActiveInHierarchy())
        effect->GetObject().SetPosition(GetObject().Position());
    else
        effect_.End();  // it has come too late
}
void UIEffectPlace::OnFrame() {
    if (auto* effect = effect_.Get())
        effect->GetObject().SetActive(!WindowManager::IsActiveWindow(WindowIndex::EquipmentLibraryDetailWindow));
}
