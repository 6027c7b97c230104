/*
 * Passes the look of the part's own renderer to a target: both shadow flags and the normal map
 * scale. A part whose renderer shows no material changes nothing.
 */
#include "CharacterCombineMaterialSetting.h"

#include "engine/ComponentType.h"
#include "engine/Rendering.h"

COMPONENT(CharacterCombineMaterialSetting);

void CharacterCombineMaterialSetting::Copy(SkinnedRenderer& target) const {
    const Material* material = SettingMeshRenderer ? SettingMeshRenderer->ShownMaterial() : nullptr;
    if (!material)
        return;
    target.castsShadows = SettingMeshRenderer->castsShadows.Get();
    target.receivesShadows = SettingMeshRenderer->receivesShadows.Get();
    // Only the target's first material gets the scale.
    if (!target.sharedMaterials->empty() && target.sharedMaterials.Get()[0])
        target.sharedMaterials.Get()[0]->Set("_NormalMapScale", material->Number("_NormalMapScale", 1));
}
