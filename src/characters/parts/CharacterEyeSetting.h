#pragma once
#include "engine/Rendering.h"

// Stands on a face and knows which of its materials are the eyes and the eyebrows: their names tell.
class CharacterEyeSetting : public Component {
public:
    Bound<SkinnedRenderer> faceSkinMeshRenderer{"faceSkinMeshRenderer", Absent};  // none: the first one of the face
    Shared<Material> GetEyeMaterial() const;                                      // null without one
    Shared<Material> GetEyebrowMaterial() const;
    void SetEyeTexture(const Shared<Texture>& texture) const;

private:
    Shared<Material> Find(bool wantsEyebrows) const;
};
