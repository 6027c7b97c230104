#include "WhyGrey.h"

#include "CommonDialogManager.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "masterdata/StringTableHelper.h"

COMPONENT(WhyGrey);

// The button itself hears nothing while it is grey, but its place can be touched.
void WhyGrey::EnableButton(OrNull<Button> button, bool isEnabled, const char* reason) {
    if (!button)
        return;
    button->SetState(isEnabled ? Button::State::Normal : Button::State::Disabled, true);
    button->SetEnabled(isEnabled);
    if (auto* box = button->GetObject().Find<HitBox>())
        box->SetEnabled(isEnabled || reason);
    button->GetObject().Require<WhyGrey>().reason_ = isEnabled || !reason ? "" : reason;
}
void WhyGrey::OnClick() {
    if (reason_.empty())
        return;
    const std::string text = Norwend::Zoz::StringTableHelper::Get(reason_, false);
    CommonDialogManager::Open_Ok(text.empty() ? reason_ : text);
}
