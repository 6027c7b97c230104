/*
 * Lets the player edit a copy of the auto-sell settings. OnShown takes the copy from the model,
 * the taps change only the copy, and OnClickOkButton alone writes it back and saves it. UpdateView
 * draws from the copy, so it has to follow a change of the flags.
 */
#include "UIAutoSellSettingWindow.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/windows/CommonDialogManager.h"

using Norwend::Models::AutoSellModel;

COMPONENT(UIAutoSellSettingData);
COMPONENT(UIAutoSellSettingWindow);

void UIAutoSellSettingWindow::OnShown() {
    settings_ = AutoSellModel::Get().Settings;
    UpdateView();
}
void UIAutoSellSettingWindow::UpdateView() {
    const auto& flags = settings_.SellMaterialFlags;
    for (const auto* data : GetObject().FindAllBelow<UIAutoSellSettingData>())
        if (auto* button = data->GetObject().Find<Button>())
            UIButtonExtentions::ShowChosen(*button, Contains(flags, data->info()));
    autoSellMessageDraw->Set(settings_.IsShowAutoSellInfo, false);
}

void UIAutoSellSettingWindow::OnClickRarityButton() {
    // One handler serves all rarity buttons, so the button being clicked has to tell which
    // material is meant.
    const auto* data = Button::current ? Button::current->GetObject().Find<UIAutoSellSettingData>() : nullptr;
    if (!data)
        return;
    auto& flags = settings_.SellMaterialFlags;
    // std::erase returns how many it removed. With 0 the material wasn't chosen and is added, so
    // each tap switches it over.
    if (!std::erase(flags, data->info()))
        flags.push_back(data->info());
    UpdateView();
}
void UIAutoSellSettingWindow::OnClickShowAutoSellInfo() {
    settings_.IsShowAutoSellInfo = autoSellMessageDraw->IsOn();
}
void UIAutoSellSettingWindow::OnClickResetButton() {
    settings_.Reset();
    UpdateView();
}

void UIAutoSellSettingWindow::OnClickOkButton() {
    AutoSellModel::Get().ApplySettings(settings_);
    AutoSellModel::Get().Save();
    Close();
}
void UIAutoSellSettingWindow::OnClickClose() {
    if (settings_.Equals(AutoSellModel::Get().Settings))
        return Close();
    // Yes takes the same way as OK, No closes and leaves the model as it was.
    CommonDialogManager::Open_YesNo(Norwend::Zoz::TextOf("DIC_CHARACTER_FILTER_IS_SAVE"),
                                    {this, &UIAutoSellSettingWindow::OnClickOkButton}, {this, [this] { Close(); }});
}
