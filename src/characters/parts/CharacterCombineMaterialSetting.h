#pragma once
#include "engine/Component.h"

class SkinnedRenderer;

// Stands on a part of a character: whatever the parts are joined to is drawn as its renderer is.
class CharacterCombineMaterialSetting : public Component {
public:
    Bound<SkinnedRenderer> SettingMeshRenderer{"SettingMeshRenderer"};
    void Copy(SkinnedRenderer& target) const;
};
