/*
 * Asks the UISwapReferenceFont beside the font in use for one language's font and gives it to the
 * label.
 */
#include "UIOverrideFont.h"

#include "UISwapReferenceFont.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"

COMPONENT(UIOverrideFont);

void UIOverrideFont::OnFirstFrame() {
    if (OverrideOnStart)
        SwapFont(OverrideLanguage);
}

void UIOverrideFont::SwapFont(SystemLanguage language) {
    auto* label = GetObject().Find<Label>();
    const auto* root = InterfaceRoot::Above(GetObject());
    // The label's own font goes before the root's; without either, the label stays as it is.
    const Font* font = label && label->font ? label->font.Get() : root ? root->font.Get() : nullptr;
    const auto* swap = font ? font->GetObject().Find<UISwapReferenceFont>() : nullptr;
    if (auto* wanted = swap && label ? swap->GetLanguageFont(language) : nullptr)
        label->font.Set(&wanted->GetObject());
}
