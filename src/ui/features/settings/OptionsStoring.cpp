/*
 * Carries the controls of the options window into the configuration and opens the dialogs that go
 * with a change. SaveConfigIfChangeValue() sets the order: first come the steps that may still
 * turn controls, then StoreOptions() writes what differs, and StoreNotices() packs the notices and
 * the quiet hours into two numbers. The quality of the downloaded files goes its own way and is
 * written only when the player agrees to the download.
 */
#include <optional>
#include <utility>

#include "UIOptionMenuWindow.h"
#include "app/GameMainObject.h"
#include "app/GraphicsConfig.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/FieldCompany.h"
#include "engine/InputField.h"
#include "engine/Time.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/login/UserFlagModel.h"
#include "sound/SoundManager.h"
#include "ui/features/hud/FieldMenuControls.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

// How the options window stores what the player has changed, and what it tells him then.

using namespace Norwend::Zoz;
using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;

static GameConfig& Settings() {
    return Config::GetGameConfig();
}

void UIOptionMenuWindow::SaveConfigIfChangeValue() {
    // This and the next step must precede StoreOptions(): they ask IsChanged(), which storing
    // resets, and the controls that they turn are to be stored with the rest.
    KeepAWayToWalk();
    CheckSaveConfigDialog();
    NoteOwnQuality();
    StoreOptions();
    StoreNotices();
}

void UIOptionMenuWindow::StoreOptions() {
    // Asked before the loop below, since Store() makes IsChanged() false.
    const bool isWalkingByFinger = options_.fieldDirectMove.IsChanged() && options_.fieldDirectMove.Value();
    const bool isMuteChanged = options_.soundMute.IsChanged();
    bool isPictureChanged = false;
    for (auto* option : options_.graphics)
        isPictureChanged |= option->IsChanged();
    // The list copies both tables, but these hold only pointers, so the options stored are the
    // window's own.
    for (const auto& table : {options_.all, options_.graphics})
        for (auto* option : table)
            if (option->IsChanged())
                option->Store();
    if (isWalkingByFinger) {
        Settings().IsFieldCameraTraceUnit.SetValue(false);
        if (const auto menu = WindowManager::GetWindow<UIFieldMenu>(); menu && menu->controls)
            menu->controls->ChangeAutoMoveCameraColor();
    }
    // This control stands in neither table, so it is compared with its setting directly.
    if (const bool records = exportLogReport->Value(); records != Settings().ShouldRecordReport())
        Settings().SetShouldRecordReport(records);
    if (isMuteChanged)
        SoundManager::SetMuteAtConfig(Settings().IsMute.value());
    Time::GetClock().targetRate = Settings().Fps.value();
    // One call after the loop serves all picture options together. Without an instance they are
    // stored but not applied here.
    if (const auto graphics = isPictureChanged ? GraphicsConfig::Instance() : nullptr)
        graphics->ApplyConfig();
}

// Without stick and taps nobody walks who has no keys. Whichever he has turned off last stays so.
void UIOptionMenuWindow::KeepAWayToWalk() {
    constexpr int kNoTaps = 1;
    auto &stick = options_.fieldDirectMove, &taps = options_.pcTapMove;
    if (stick.Value() || taps.Value() != kNoTaps)
        return;
    // Here both ways are off. If the taps were changed, they have just been turned off, so the
    // stick comes back, even if it was turned off in the same go. Otherwise the taps were off
    // before, and they come back.
    if (taps.IsChanged()) {
        stick.SetValue(1);
        // Storing at once makes IsChanged() false, so StoreOptions() doesn't take the stick for
        // newly turned on.
        stick.Store();  // not as if he had turned it on: his camera stays as it is
    } else {
        taps.SetValue(1 - kNoTaps);
    }
    CommonDialogManager::Open_Ok(TextOf("DIC_OPTION_ALERT_KEEP_A_WAY_TO_WALK"));
}

// ---- What the player is told

bool UIOptionMenuWindow::HasNorwend() {
    return ConditionalExpressionTableHelper::IsConditionalExpression(
        ConditionalExpressionTableHelper::CODE_VIEW_NORWEND);
}

void UIOptionMenuWindow::CheckSaveConfigDialog() {
    auto& o = options_;
    const auto tell = [](const char* key) { CommonDialogManager::Open_Ok(TextOf(key)); };
    const auto tellOfNextArea = [&] {
        // exchange() sets the flag and returns its old value, so the message comes only the first
        // time. Branches that show this text within a longer one set the flag themselves.
        if (!std::exchange(isNextAreaTold_, true))
            tell("DIC_OPTION_ALERT_CHANGE_AREA_MESSAGE");
    };
    if (CommonDialogManager::IsCommonDialogOpened())
        return;
    // Only the first branch that fits runs, so their order is a ranking: if the cache and the
    // servant have both changed, only the reboot message appears.
    if (GetAssetsQuality() != previousAssetsQuality) {
        AskForDownload();
    } else if (o.cacheOption.IsChanged()) {
        tell("DIC_OPTION_ALERT_CHANGE_REBOOT_MESSAGE");
    } else if (o.createFieldNorwend.IsChanged()) {
        if (o.createFieldNorwend.Value()) {
            ShowNorwendAgain();
            if (!HasNorwend()) {
                o.createFieldServant.SetValue(0);
                isNextAreaTold_ = true;
                CommonDialogManager::Open_Ok(TextOf("DIC_OPTION_ALERT_CHANGE_AREA_MESSAGE") + "\n" +
                                             TextOf("DIC_OPTION_NORWEND_JOINS_LATER"));
                return;
            }
            // With the servant already off nothing has to give way, and the usual notice is
            // enough.
            if (!o.createFieldServant.Value())
                return tellOfNextArea();
            o.createFieldServant.SetValue(0);
            return tell("DIC_OPTION_ALERT_CREATE_FIELD_NORWEND_ON");
        }
        FieldCompany::RememberParts();
        // Reads the setting, not the control: what counts is whether the parts were on before this
        // save.
        if (!Settings().CreateNorwendParts.value())
            return tellOfNextArea();
        o.createNorwendParts.SetValue(0);
        isNextAreaTold_ = true;
        CommonDialogManager::Open_Ok(TextOf("DIC_OPTION_ALERT_FORCE_CHANGE_NORWEND_PARTS") + "\n" +
                                     TextOf("DIC_OPTION_ALERT_CHANGE_AREA_MESSAGE"));
    } else if (o.createNorwendParts.IsChanged()) {
        // The setting is up to date here, since a changed createFieldNorwend would have taken the
        // branch above.
        if (Settings().CreateFieldNorwend.value())
            return tellOfNextArea();
        o.createNorwendParts.SetValue(0);
        tell("DIC_OPTION_ALERT_DO_NOT_CHANGE_NORWEND_PARTS");
    } else if (o.createFieldServant.IsChanged()) {
        if (!o.createFieldServant.Value() && FieldCompany::IsNorwendHidden())
            ShowNorwendAgain();
        if (!o.createFieldServant.Value() || !o.createFieldNorwend.Value())
            return tellOfNextArea();
        // Comes before the two switches are cleared and while the settings still hold the old
        // values, which StoreOptions() replaces later.
        FieldCompany::RememberNorwend();
        o.createFieldNorwend.SetValue(0);
        o.createNorwendParts.SetValue(0);
        const bool hasProfile =
            !UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuFieldOthers);
        tell(hasProfile ? "DIC_OPTION_ALERT_CREATE_FIELD_SERVANT_ON"
                        : "DIC_OPTION_ALERT_CREATE_FIELD_SERVANT_ON_EARLY");
    } else if (o.graphicsAnotherPlayerDisplay.IsChanged() || o.createChangeAvaterEffect.IsChanged()) {
        tellOfNextArea();
    } else if (o.fieldDirectMove.IsChanged() && o.fieldDirectMove.Value() &&
               Settings().IsFieldCameraTraceUnit.value()) {
        tell("DIC_OPTION_ALERT_CAMERA_STAYS");
    }
}

void UIOptionMenuWindow::ShowNorwendAgain() {
    options_.createFieldNorwend.SetValue(1);
    options_.createNorwendParts.SetValue(FieldCompany::HadParts());
    FieldCompany::ForgetNorwend();
}

// ---- The files that the game downloads

static const std::string kAssetsDownloadOptions[] = {"normal", "compressed"};

std::string UIOptionMenuWindow::GetAssetsQuality() const {
    // The comparison serves as index: 1 gives "compressed", any other value "normal".
    return kAssetsDownloadOptions[assetsQuality->Value() == 1];
}
int UIOptionMenuWindow::GetAssetsQualityIndex(const std::string& quality) {
    return quality == kAssetsDownloadOptions[1];
}
void UIOptionMenuWindow::AskForDownload() {
    // Noted before the player answers, so that another save doesn't ask again. Cancelling puts
    // both the control and this value back to what is stored.
    previousAssetsQuality = GetAssetsQuality();
    const Callback<> download(this, [this] {
        GameMainObject::RequestDownloadAllAssetInGame();
        Settings().AssetBundelOptionalDownloadPath.SetValue(previousAssetsQuality);
    });
    const Callback<> keep(this, [this] {
        assetsQuality->SetValue(GetAssetsQualityIndex(Settings().AssetBundelOptionalDownloadPath.value()));
        previousAssetsQuality = GetAssetsQuality();
    });
    CommonDialogManager::Open_OkCancel(TextOf("DIC_OPTION_ALERT_CHANGE_DOWNLOAD_ASSETBUNDLE"), download, keep);
}

// ---- Notices of the device, and the hours without them: 1SSEE

static constexpr int kQuiet = 10'000;

// None that a clock knows: nothing is stored until the player has finished writing, and then it is midnight.
static std::optional<int> Hour(const InputField& input) {
    // 0 to 23 pass; 24, -1 and text that is no number give nothing.
    const auto hour = ParseNumber<int>(input.Value());
    return hour && (*hour < 0 || *hour > 23) ? std::nullopt : hour;
}

void UIOptionMenuWindow::ShowQuietHours(int first, int second) {
    pushNotifyFirstTimeInput->SetValue(std::to_string(first), false);
    pushNotifySecondTimeInput->SetValue(std::to_string(second), false);
}
void UIOptionMenuWindow::ShowNotices() {
    // Each notice has its own bit: a flag of 5 turns on those with bits 0 and 2.
    for (auto& notice : notices_)
        notice.control->SetValue(Settings().LocalPushOptionFlag.value() >> notice.bit & 1);
    // 12206 means quiet from 22 to 6: the 10000 is the switch, 122 % 100 gives 22, and the last
    // two digits give 6. With the switch off the hours remain, as 2206.
    const int quietHours = std::abs(Settings().LocalPushBanTime.value());
    pushNotifyIgnoreTime->SetValue(quietHours >= kQuiet);
    ShowQuietHours(quietHours / 100 % 100, quietHours % 100);
}
void UIOptionMenuWindow::StoreNotices() {
    int flag = 0;
    for (const auto& notice : notices_)
        flag |= notice.control->Value() << notice.bit;
    Settings().LocalPushOptionFlag.SetValue(flag);
    // A stored 0 counts as no hours chosen yet, so these replace whatever the fields hold.
    if (pushNotifyIgnoreTime->Value() && !Settings().LocalPushBanTime.value())  // the first ones: a night
        ShowQuietHours(22, 6);
    // If either hour is unusable, the old number stays whole, its switch included.
    const auto first = Hour(*pushNotifyFirstTimeInput), second = Hour(*pushNotifySecondTimeInput);
    if (first && second)
        Settings().LocalPushBanTime.SetValue(*first * 100 + *second + (pushNotifyIgnoreTime->Value() ? kQuiet : 0));
}
void UIOptionMenuWindow::SetNotices(int value) {
    for (auto& notice : notices_)
        notice.control->SetValue(value);
}
void UIOptionMenuWindow::OnChangePushNotifyIgnoreTime() {
    ShowQuietHours(Hour(*pushNotifyFirstTimeInput).value_or(0), Hour(*pushNotifySecondTimeInput).value_or(0));
}
