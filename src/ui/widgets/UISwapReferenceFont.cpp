/*
 * Swaps a font for the one that suits the current language. Make builds the font with a child for
 * each choice; on waking, Setup picks one and sets it as the replacement, and does so again when
 * the asset variant changes. TearDown puts the default back.
 */
#include "UISwapReferenceFont.h"

#include "core/assets/AssetBundleUtil.h"
#include "engine/ComponentType.h"

COMPONENT(UISwapReferenceFont);

using AssetBundles::AssetBundleUtil;

Font& UISwapReferenceFont::Make(SceneObject& parent) {
    auto& object = parent.AddChild("Font");
    object.SetActive(false);  // wakes once it has its fonts
    const auto add = [&object](const char* name, const char* file) -> SceneObject* {
        auto& child = object.AddChild(name);
        child.Add<Font>().file = std::string(file);
        return &child;
    };
    auto& font = object.Add<Font>();
    auto& swap = object.Add<UISwapReferenceFont>();
    swap.DefaultFont.Set(add("Default", "/usr/share/fonts/truetype/vlgothic/VL-PGothic-Regular.ttf"));
    swap.ChineseTraditionalFont.Set(add("ChineseTraditional", "/usr/share/fonts/truetype/wqy/wqy-zenhei.ttc"));
    object.SetActive(true);
    return font;
}

Font* UISwapReferenceFont::GetLanguageFont(SystemLanguage language) const {
    // Every language but traditional Chinese gets the default.
    return language == SystemLanguage::ChineseTraditional ? ChineseTraditionalFont.Get() : DefaultFont.Get();
}

void UISwapReferenceFont::OnWake() {
    AssetBundleUtil::OnChangeCurrentVariant().Add(this, &UISwapReferenceFont::Setup);
    Setup();
}

void UISwapReferenceFont::Setup() {
    SwapFont(GetLanguageFont(PlatformConfigs::Language()));
}

void UISwapReferenceFont::SwapFont(Font* newFont) {
    auto& font = GetObject().Get<Font>();
    // Returning here leaves changed_ as it was, so a font never swapped isn't touched by TearDown.
    if (font.replacement.Get() == newFont)
        return;
    // Null takes the replacement away.
    font.replacement.Set(newFont ? &newFont->GetObject() : nullptr);
    changed_ = true;
}

void UISwapReferenceFont::TearDown() {
    if (changed_)
        GetObject().Get<Font>().replacement.Set(DefaultFont ? &DefaultFont->GetObject() : nullptr);
}
