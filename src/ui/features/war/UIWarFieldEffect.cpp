/*
 * Shows one effect from two separate lookups: the skill's name and icon by passive code, and the
 * sprite of its source by effect id.
 */
#include "UIWarFieldEffect.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Skills.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIWarFieldEffect);

using namespace Norwend::Zoz;

void UIWarFieldEffect::Show(std::uint32_t passiveCode, std::uint32_t effectId, bool isEnabled) {
    const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(passiveCode);
    effectName->text = skill ? skill->name.Str() : "";
    passiveDataIcon->GetObject().SetActive(skill && skill->icon);
    if (skill)
        passiveDataIcon->Set(skill->icon);
    const std::string source = MiniMapIconTableHelper::GetSpriteName(effectId);
    sourceSprite->spriteName = source;
    sourceSprite->SetEnabled(!source.empty());
    // One of the two is enough to keep the object visible; it hides only when there is neither a
    // skill nor a sprite name.
    GetObject().SetActive(skill || !source.empty());
    UIUtility::SetActive(arrowSprite, isEnabled);
    UIUtility::SetActive(lockSripte, !isEnabled);
}
