/*
 * Connects inputs and toggles to the game's saved settings and to the debug overlays. Opening the
 * page copies the settings into the controls, and the handlers write changes back one by one. The
 * overlay toggles and the hide toggle are different: they are read afresh each frame, so they
 * follow changes made outside this page too.
 */
#include "UIDebugPageBase.h"
#include "core/settings/Config.h"
#include "devtools/DebugManager.h"
#include "devtools/DebugUIControl.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Time.h"
#include "engine/Toggle.h"
#include "masterdata/StringParseHelper.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

// Settings that no option changes, what the player wants no more of, and the developers' overlays.
class UIDebugConfig : public UIDebugPageBase {
private:
    void OnOpen() override;
    void OnFrame() override;
    void OnSubmitFpsInput();
    void OnToggleEnableDragEffect();
    void OnChangeOverlay();
    // The toggle says hide while the control says enable, so the value is turned round here and
    // again in OnFrame. Both places must agree or the toggle would flip by itself.
    void OnChangeHide() { DebugUIControl::SetEnable(!hideToggle->IsOn()); }
    void OnClickSmallMenu();
    void OnClickShowPopupsAgain();
    void OnClickClearDirecChatHistoryClear() { Config::GetGameConfig().DirectChatHistory.Delete(); }
    void OnClickChatSettingClear() { Config::GetGameConfig().ChatSetting.Delete(); }

    Bound<InputField> fpsInput{"fpsInput"};
    Bound<Toggle> enableDragEffectToggle{"enableDragEffectToggle"}, hideToggle{"hideToggle"};
    // The position is the option: the toggle at index 2 shows and switches the OptionTypes of
    // value 2. Reordering the list or the enum alone would mix up the overlays.
    BoundList<Toggle> overlays{"overlays", DebugManager::kOptionCount};  // in the order of OptionTypes
    using Me = UIDebugConfig;
    Handler onFps_{"OnSubmitFpsInput", this, &Me::OnSubmitFpsInput},
        onDrag_{"OnToggleEnableDragEffect", this, &Me::OnToggleEnableDragEffect},
        onOverlay_{"OnChangeOverlay", this, &Me::OnChangeOverlay}, onHide_{"OnChangeHide", this, &Me::OnChangeHide},
        onSmall_{"OnClickSmallMenu", this, &Me::OnClickSmallMenu},
        onPopups_{"OnClickShowPopupsAgain", this, &Me::OnClickShowPopupsAgain},
        onHistory_{"OnClickClearDirecChatHistoryClear", this, &Me::OnClickClearDirecChatHistoryClear},
        onChat_{"OnClickChatSettingClear", this, &Me::OnClickChatSettingClear};
};
COMPONENT(UIDebugConfig);

void UIDebugConfig::OnOpen() {
    auto& settings = Config::GetGameConfig();
    fpsInput->SetValue(std::to_string(settings.Fps.value()));
    enableDragEffectToggle->Set(settings.EnableDragEffect.value(), false);
    // Sets the overlay toggles at once, without waiting for the first frame.
    OnFrame();
}
void UIDebugConfig::OnClickSmallMenu() {
    CloseWindow();
    WindowManager::CreateAndOpen(WindowIndex::DebugMenu);
}
void UIDebugConfig::OnFrame() {  // some are closed elsewhere
    hideToggle->Set(!DebugUIControl::Enable(), false);
    for (std::size_t i = 0; i < overlays.size(); ++i)
        overlays[i].Set(DebugManager::IsMenuActive(static_cast<DebugManager::OptionTypes>(i)), false);
}
void UIDebugConfig::OnSubmitFpsInput() {
    // Unreadable text becomes 0 and is dropped together with zero and negative numbers, so the
    // frame rate stays as it was. The input keeps the text that was typed.
    if (const int fps = ParseNumber<int>(fpsInput->Value()).value_or(0); fps > 0) {
        Config::GetGameConfig().Fps.SetValue(fps);
        // The clock gets the rate directly as well, so the change does not depend on something
        // else reading the setting.
        Time::GetClock().targetRate = fps;
    }
}
void UIDebugConfig::OnToggleEnableDragEffect() {
    Config::GetGameConfig().EnableDragEffect.SetValue(enableDragEffectToggle->IsOn());
}
void UIDebugConfig::OnChangeOverlay() {
    // All overlays share this one handler. Toggle::current tells which of them was changed, and
    // the others are left alone.
    for (std::size_t i = 0; i < overlays.size(); ++i)
        if (Toggle::current == &overlays[i])
            DebugManager::ShowUI(static_cast<DebugManager::OptionTypes>(i), overlays[i].IsOn());
}
void UIDebugConfig::OnClickShowPopupsAgain() {
    auto& settings = Config::GetGameConfig();
    settings.NeedDisplayCharacterMenuPopup.SetValue(true);
    settings.NeedDisplayMonsterInventoryFullPopup.SetValue(true);
}
