#include "UIJoinDescription.h"

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "ui/widgets/ReferenceTexture.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIJoinDescription);

using Norwend::Zoz::Config;

static auto& HasSeenEnough(UIJoinDescription::DialogType type) {
    auto& config = Config::GetGameConfig();
    return type == UIJoinDescription::DialogType::Legend ? config.LegendDescriptionButton
                                                         : config.MercenaryDescriptionButton;
}

Routine UIJoinDescription::ShowOnce(DialogType type, std::string name) {
    if (HasSeenEnough(type).value())
        co_return;
    const WindowManager::WindowAction<UIJoinDescription> show = [=](UIJoinDescription& window) {
        window.SetType(type, name, {});
    };
    WindowManager::CreateAndOpen<UIJoinDescription>(show);
    co_await WindowManager::UntilClosed(WindowIndex::JoinDescription);
}

void UIJoinDescription::SetType(DialogType type, const std::string& name, const Callback<>& action) {
    dialogType_ = type;
    endAction_ = action;
    picture->descriptionId = type == DialogType::Legend ? legendDescriptionID : mercenaryDescriptionID;
    picture->LoadTexture();
    UIUtility::SetSprite(portrait, "legend-" + name);
    skipToggle->Set(HasSeenEnough(type).value(), false);
}
void UIJoinDescription::OnClickCheckbox() {
    HasSeenEnough(dialogType_).SetValue(skipToggle->IsOn());
}
void UIJoinDescription::OnTap() {
    CallOnce(endAction_);
    Close();
}
