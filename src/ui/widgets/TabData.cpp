/*
 * Greys out and blocks a tab while its page is inactive, and hides a set of objects by a setting
 * of the game's configuration.
 */
#include "TabData.h"

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"

using Norwend::Zoz::Config;

COMPONENT(UIConfigFieldMenuHideEffect);

TabData::TabData(const Toggle& toggle)
    : sprite_(toggle.GetObject().Find<Sprite>()), collider_(toggle.GetObject().Find<HitBox>()) {
    if (sprite_)
        color_ = sprite_->color;
}

void TabData::SetTabType(PageStatus type) {
    type_ = type;
    sprite_->color = type == PageStatus::Inactive ? Color::Gray() : color_;
    collider_->SetEnabled(type != PageStatus::Inactive);
}

void UIConfigFieldMenuHideEffect::UpdateHideFieldMenu(bool hide) {
    for (auto& object : hideObjectList)
        object.SetActive(!hide);
}

void UIConfigFieldMenuHideEffect::OnShown() {
    auto& setting = Config::GetGameConfig().HideFieldMenu;
    // Applies the current value at once; Follow takes care of later changes.
    UpdateHideFieldMenu(setting.value());
    Follow(setting.OnChange, &UIConfigFieldMenuHideEffect::UpdateHideFieldMenu);
}
