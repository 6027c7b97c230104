/*
 * Fills the option controls from the stored game config, lets the player change them and writes
 * them back when he agrees. ForEachOption pairs each control with its setting, and showing,
 * comparing and saving all walk through it, so the three stay in step. Unsaved changes live in the
 * controls alone; there is no second copy. The buttons that lead out of the window go through
 * LeaveFor, which first checks the key bindings and then settles the changes. SetUp has to run
 * before the player uses the controls, as it loads them.
 */
#include "NorwendBattleOptionMenu.h"

#include "NorwendBattleActionKeyBind.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "core/settings/Config.h"
#include "devtools/DebugManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/NorwendBattleAssistantData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "ui/features/norwendbattle/battle/NorwendBattleFieldMenu.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIOptionSettingSlider.h"
#include "ui/widgets/UIOptionSettingToggleGroup.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(NorwendBattleOptionMenu);

using namespace Norwend::Zoz;
using Helper = NorwendBattleAssistantTableHelper;

void NorwendBattleOptionMenu::OpenAt(OptionPanelTag tag) {
    // SetUp comes first so that the controls are filled. The tag is forced, because General equals
    // the initial currentTag_ and would otherwise return early without its panel being shown.
    WindowManager::CreateAndOpen<NorwendBattleOptionMenu>([tag](NorwendBattleOptionMenu& window) {
        window.SetUp(false, {});
        window.RequestChangeTag(tag, true);
    });
}
void NorwendBattleOptionMenu::SetUp(bool showHudEditButton, const Callback<>& startHudEditAction) {
    const auto battle = NorwendBattleManager::GetInstance();
    const std::string key = battle ? battle->CurrentBattleKey : "";
    customizeHudRoot->SetActive(showHudEditButton);
    onStartHudEdit_ = startHudEditAction;
    sucideButtonObj->SetActive(battle && battle->IsRoundStart() && !battle->IsVisitor);
    UIUtility::SetActive(developerRoot, battle && DebugManager::IsDeveloper());
    battleKeyLabel->text = key.empty() ? "" : FormatText(TextOf("DIC_KVB_OPTION_MENU_BATTLE_KEY"), key);
    // Levels count from 1 and labels from 0, so label 0 shows level 1 and label 2 shows level 3.
    // The names have to be set before ShowSettings, since ShowAssistant may read them back from
    // the labels.
    for (std::size_t i = 0; i < assistantNameLabels.size(); ++i)
        assistantNameLabels[i].text =
            OrEmpty(Helper::GetNorwendBattleAssistantData(static_cast<std::int32_t>(i + 1))).name.Str();
    ShowSettings();
}

// The player's Norwend waits meanwhile.
void NorwendBattleOptionMenu::OnShown() {
    WindowBase::OnShown();
    if (const auto battle = NorwendBattleManager::GetInstance())
        battle->Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::OptionMenu, true);
}
void NorwendBattleOptionMenu::OnHidden() {
    WindowBase::OnHidden();
    const auto battle = NorwendBattleManager::GetInstance();
    if (!battle)
        return;
    battle->Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::OptionMenu, false);
    // Drags from before the window opened are dropped, so that they don't go on once the input is
    // free again.
    battle->Input->ResetMoveDragging();
    battle->Input->ResetRotationDragging();
}

void NorwendBattleOptionMenu::RequestChangeTag(OptionPanelTag tag, bool force) {
    if (tag == currentTag_ && !force)
        return;
    // On a refusal currentTag_ stays, but the steps below still run: they set panels and tabs back
    // to the old tag, so the tapped tab doesn't stay chosen.
    if (CanLeaveTab())
        currentTag_ = tag;
    for (std::size_t i = 0; i < tabRoots.size(); ++i)
        tabRoots[i].SetActive(i == static_cast<std::size_t>(currentTag_));
    ShowTab(tabs, currentTag_);
}
// Nobody can play without a key for each action.
bool NorwendBattleOptionMenu::CanLeaveTab() const {
    const bool canLeave = currentTag_ != OptionPanelTag::PCKeyBind || NorwendBattleActionKeyBind::CanCloseKeyBind();
    // Asking has an effect: a refusal opens the notice itself, so callers only have to stop.
    if (!canLeave)
        CommonDialogManager::Open_Ok(TextOf("DIC_KVB_KEYBIND_ANNOUNCE_NOT_SET"));
    return canLeave;
}
void NorwendBattleOptionMenu::OnClickTab() {
    if (const auto tab = ChosenTab<OptionPanelTag>(tabs))
        RequestChangeTag(*tab, false);
}

// ---- Each control with its setting; of a switch, the value that stands for yes

template <class F>
void NorwendBattleOptionMenu::ForEachOption(F visit) const {
    // The last argument is the toggle position that means true, 0 or 1; for sliders and number
    // settings it has no effect. A new option needs its line here and nothing more in showing,
    // comparing or saving.
    auto& config = Config::GetGameConfig();
    visit(*normalCameraHorizontalSensitivitySlider, config.NorwendBattleNormalCameraHorizontalSensitibity, 0);
    visit(*normalCameraVerticalSensitivitySlider, config.NorwendBattleNormalCameraVerticalSensitibity, 0);
    visit(*sniperCameraHorizontalSensitivitySlider, config.NorwendBattleSniperCameraHorizontalSensitibity, 0);
    visit(*sniperCameraVerticalSensitivitySlider, config.NorwendBattleSniperCameraVerticalSensitibity, 0);
    visit(*cameraHorizontalReverseToggle, config.NorwendBattleCameraHorizontalReverse, 1);
    visit(*cameraVerticalReverseToggle, config.NorwendBattleCameraVerticalReverse, 1);
    visit(*realTimeTipsToggle, config.NorwendBattleUseRealTimeHelpMsg, 0);
    visit(*alternateJoystickToggle, config.NorwendBattleAlternateJoystickMode, 0);
    visit(*decorationDisplayToggle, config.NorwendBattleDecorationDisplayMode, 0);
    visit(*assistantSetToggle, config.NorwendBattleAssistant, 0);
    visit(*noneFireButtonToggle, config.NorwendBattleNoneFireButtonMode, 0);
    visit(*allowChangeTargetInReticleToggle, config.NorwendBattleAllowChangeTargetReticle, 0);
    visit(*fullAutoFireModeToggle, config.NorwendBattleFullAutoFireMode, 0);
    visit(*autoAimAtBattleStartToggle, config.NorwendBattleAutoAimAtBattleStart, 0);
}
static int Chosen(const UIOptionSettingSlider& slider) {
    return slider.PointValue();
}
static int Chosen(const UIOptionSettingToggleGroup& toggles) {
    return toggles.Value();
}
static void Show(UIOptionSettingSlider& slider, int value) {
    slider.SetPointValue(value);
}
static void Show(UIOptionSettingToggleGroup& toggles, int value) {
    toggles.SetValue(value);
}
// Turns a stored bool into a toggle position: with yes = 0, true gives 0 and false gives 1 - 0 =
// 1; with yes = 1, true gives 1 and false gives 0.
static int ShownFor(bool setting, int yes) {
    return setting ? yes : 1 - yes;
}
// Numbers are shown as they are. The setting's type picks the overload, so changing a setting
// between bool and number changes how its control is read.
static int ShownFor(std::int32_t setting, int) {
    return setting;
}

void NorwendBattleOptionMenu::ShowSettings() {
    ForEachOption([](auto& control, auto& setting, int yes) { Show(control, ShownFor(setting.value(), yes)); });
    ShowAssistant();
}
bool NorwendBattleOptionMenu::IsChangesValueAny() const {
    bool isAny = false;
    // Compares control positions, not stored values, so a switch that is put back to where it was
    // no longer counts as a change.
    ForEachOption([&](auto& control, auto& setting, int yes) {
        isAny = isAny || Chosen(control) != ShownFor(setting.value(), yes);
    });
    return isAny;
}
void NorwendBattleOptionMenu::SaveSettings() {
    // Reverses ShownFor: with yes = 0, position 0 is saved as true and position 1 as false.
    // Numbers go in unchanged.
    ForEachOption([](auto& control, auto& setting, int yes) {
        if constexpr (std::is_same_v<std::decay_t<decltype(setting.value())>, bool>)
            setting.SetValue(Chosen(control) == yes);
        else
            setting.SetValue(Chosen(control));
    });
    if (const auto menu = WindowManager::GetWindow<NorwendBattleFieldMenu>(); menu && menu->IsOpen())
        menu->OnOptionUpdate();
}

// ---- How much help he wants

// Until he has chosen he reads what there is to choose from.
void NorwendBattleOptionMenu::ShowAssistant() {
    std::string text;
    // A value without a table row leads to the list instead: one line per level with name and
    // description, and a break before each but the first.
    if (const auto help = Helper::GetNorwendBattleAssistantData(assistantSetToggle->Value()))
        text = help->description.Str();
    else
        for (std::size_t i = 0; i < assistantNameLabels.size(); ++i)
            text += (text.empty() ? "" : "\n") + assistantNameLabels[i].text.Get() + ": " +
                    OrEmpty(Helper::GetNorwendBattleAssistantData(static_cast<std::int32_t>(i + 1))).description.Str();
    assistantDescriptionLabel->text = text;
}
void NorwendBattleOptionMenu::OnClickAssistantButton() {
    ShowAssistant();
    const auto help = Helper::GetNorwendBattleAssistantData(assistantSetToggle->Value());
    if (!help)
        return;
    const auto show = [](const Toggles& toggles, auto value) { toggles->SetValue(static_cast<int>(value)); };
    // Moves only the controls. The level's presets reach the config through SaveSettings, and the
    // player can still change single switches before that.
    show(noneFireButtonToggle, help->noneFireButton);
    show(allowChangeTargetInReticleToggle, help->allowChangeTargetInReticle);
    show(fullAutoFireModeToggle, help->fullAutoFireMode);
    show(autoAimAtBattleStartToggle, help->autoAimAtBattleStart);
}

// ---- Buttons

void NorwendBattleOptionMenu::OnClickStartHudEdit() {
    LeaveFor([this] {
        onStartHudEdit_();
        Close();
    });
}
void NorwendBattleOptionMenu::OnClickRequestSucide() {
    LeaveFor([] {  // which closes the window once the server agrees
        // Looked up only now, as the battle may have ended while the question about the changes
        // was open.
        if (const auto battle = NorwendBattleManager::GetInstance())
            battle->Round->RequestSendSucide();
    });
}
void NorwendBattleOptionMenu::OnClickDebugOptionMenu() {
    LeaveFor([this] {
        WindowManager::CreateAndOpen(WindowIndex::NorwendBattleDebugFieldMenu);
        Close();
    });
}
void NorwendBattleOptionMenu::OnClickClose() {
    LeaveFor([this] { Close(); });
}

// Whatever leads on from here: the player decides first what becomes of his changes.
void NorwendBattleOptionMenu::LeaveFor(const std::function<void()>& next) {
    if (!CanLeaveTab())
        return;
    if (!IsChangesValueAny())
        return next();
    // 0 stands for no level yet. Stored 0 and chosen 2 saves everything without a question; stored
    // 1 and chosen 2 goes on to the dialog.
    const bool isFirstChoice = !Config::GetGameConfig().NorwendBattleAssistant.value() && assistantSetToggle->Value();
    if (isFirstChoice) {  // he was asked for it
        SaveSettings();
        return next();
    }
    using Button = CommonDialog::ButtonType;
    // next is copied, because the answer comes after LeaveFor has returned. YES saves, NO loads
    // the stored values back into the controls, and both go on. CANCEL keeps the changes unsaved
    // and the player stays in the window.
    const auto answer = [this, next](CommonDialog::Result, Button::Value pressed, CommonDialog& dialog) {
        if (pressed == Button::YES)
            SaveSettings();
        else if (pressed != Button::CANCEL)
            ShowSettings();
        if (pressed != Button::CANCEL)
            next();
        dialog.Close();
    };
    CommonDialogManager::Open({.text = TextOf("DIC_KVB_OPTION_MENU_SAVE_CONFIRM"),
                               .buttonFlags = Button::YES | Button::NO | Button::CANCEL,
                               .callback = {this, answer},
                               .yesText = TextOf("DIC_CMN_SAVE"),
                               .noText = TextOf("DIC_CMN_DISCARD"),
                               .cancelText = TextOf("DIC_CMN_CANCEL")});
}
