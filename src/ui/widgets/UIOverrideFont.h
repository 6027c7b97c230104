#pragma once
#include "core/settings/PlatformConfigs.h"
#include "engine/Component.h"

// Keeps the label beside it in the font of one language, whatever the region.
class UIOverrideFont : public Component {
public:
    Setting<SystemLanguage> OverrideLanguage{"OverrideLanguage", SystemLanguage::Japanese};
    Setting<bool> OverrideOnStart{"OverrideOnStart"};
    void SwapFont(SystemLanguage language);

private:
    void OnFirstFrame() override;
};
