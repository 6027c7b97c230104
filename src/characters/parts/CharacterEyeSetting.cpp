/*
 * Finds the eye and eyebrow materials of a face by their names and sets the eye texture. Both
 * getters share Find, which searches anew with each call and gives the first match.
 */
#include "CharacterEyeSetting.h"

#include "engine/ComponentType.h"
#include "engine/SceneObject.h"

COMPONENT(CharacterEyeSetting);

Shared<Material> CharacterEyeSetting::Find(bool wantsEyebrows) const {
    auto* face = faceSkinMeshRenderer ? faceSkinMeshRenderer.Get() : GetObject().FindBelow<SkinnedRenderer>(true);
    if (!face)
        return nullptr;
    for (const auto& material : face->Materials()) {
        const std::string_view name = material ? std::string_view(material->name) : std::string_view();
        // "_eyebrows" also contains "_eye", so eyebrows are ruled out before a material counts as
        // the eyes.
        const bool isEyebrows = name.find("_eyebrows") != name.npos;
        if (wantsEyebrows ? isEyebrows : !isEyebrows && name.find("_eye") != name.npos)
            return material;
    }
    return nullptr;
}
Shared<Material> CharacterEyeSetting::GetEyeMaterial() const {
    return Find(false);
}
Shared<Material> CharacterEyeSetting::GetEyebrowMaterial() const {
    return Find(true);
}
void CharacterEyeSetting::SetEyeTexture(const Shared<Texture>& texture) const {
    if (const auto eyes = GetEyeMaterial())
        eyes->Set("_MainTex", texture);
}
