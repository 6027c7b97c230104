#pragma once
#include "core/settings/PlatformConfigs.h"
#include "engine/Font.h"

// On a font that labels share: replaces it by that of the service region's language.
class UISwapReferenceFont : public Component {
public:
    Bound<Font> DefaultFont{"DefaultFont"}, ChineseTraditionalFont{"ChineseTraditionalFont"};

    // The font of a new interface, which follows the region.
    static Font& Make(SceneObject& parent);
    Font* GetLanguageFont(SystemLanguage language) const;
    void Setup();
    void SwapFont(Font* newFont);
    void TearDown();

private:
    void OnWake() override;
    bool changed_ = false;
};
