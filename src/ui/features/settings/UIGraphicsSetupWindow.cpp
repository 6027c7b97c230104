#include "UIGraphicsSetupWindow.h"

#include <thread>

#include "app/GraphicsConfig.h"
#include "core/settings/Config.h"
#include "core/settings/FieldCompany.h"
#include "core/settings/MyPlayerPrefs.h"
#include "engine/Canvas.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGraphicsSetupWindow);

using namespace Norwend::Zoz;

// ---- The qualities

namespace {

struct QualitySettings {
    UIGraphicsSetupWindow::GraphicsQuality quality;
    int preset;  // the same one in the options
    GraphicsConfig::RenderingResolution resolution;
    GraphicsConfig::ShadowQuality shadow;
    GraphicsConfig::DistanceObjectClip distanceClip;
    bool hasDetails;  // light, surfaces, movement and effects in full
    bool isSmooth;    // twice the frames
    float soundDistance;
    bool showsNorwends;
    GraphicsConfig::ViewLimitDistance viewLimit;
};

using Quality = UIGraphicsSetupWindow::GraphicsQuality;
using Resolution = GraphicsConfig::RenderingResolution;
using Shadow = GraphicsConfig::ShadowQuality;
using Clip = GraphicsConfig::DistanceObjectClip;
using View = GraphicsConfig::ViewLimitDistance;

constexpr QualitySettings kQualities[] = {
    {Quality::Low, 2, Resolution::Low, Shadow::Off, Clip::Low, false, false, 40, true, View::Normal},
    {Quality::Normal, 3, Resolution::Default, Shadow::Default, Clip::Default, true, false, 40, true, View::High},
    {Quality::Good, 4, Resolution::High, Shadow::High, Clip::Default, true, false, 80, true, View::High},
    {Quality::High, 5, Resolution::VeryHigh, Shadow::VeryHigh, Clip::None, true, true, 80, true, View::High},
    {Quality::Lowest, 1, Resolution::Low, Shadow::Off, Clip::Low, false, false, 40, false, View::Low},
};

void Write(const QualitySettings& settings, SettingsBefore& before) {
    GameConfig& config = Config::GetGameConfig();
    const auto set = [&]<class T>(ConfigData<T>& setting, std::type_identity_t<T> value) {
        before.Remember(setting);
        setting.SetValue(value);
    };
    set(config.GraphicsTargetQualityPreset, settings.preset);
    set(config.GraphicsResolution, static_cast<int>(settings.resolution));
    set(config.GraphicsShadow, static_cast<int>(settings.shadow));
    set(config.GraphicsDistanceClip, static_cast<int>(settings.distanceClip));
    for (auto* detail : {&config.GraphicsFootIK, &config.GraphicsNormalMapping, &config.GraphicsPhysics,
                         &config.GraphicsSpecularLighting, &config.GraphicsPostEffect})
        set(*detail, settings.hasDetails);
    set(config.GraphicsSimpleMenuBackGround, !settings.hasDetails);
    const auto rate =
        settings.isSmooth ? GameSettingsHelper::GameGraphicFPS60() : GameSettingsHelper::GameGraphicFPS30();
    set(config.Fps, rate ? static_cast<int>(rate) : settings.isSmooth ? 60 : 30);  // none before the tables are there
    for (auto* effect :
         {&config.BattleConditionLoopEffect, &config.BattleConditionEnableEffect, &config.BattleAnotherPlayerEffect})
        set(*effect, settings.hasDetails);
    set(config.SoundInvalidDistance, settings.soundDistance);
    before.Remember(config.NorwendBeforeServant);
    if (settings.showsNorwends) {
        set(config.CreateNorwendParts, FieldCompany::HadParts());
        FieldCompany::ForgetNorwend();
    } else {
        FieldCompany::RememberParts();
    }
    set(config.CreateFieldNorwend, settings.showsNorwends);
    for (auto* limit :
         {&config.ViewLimitAnotherPlayer, &config.ViewLimitMob, &config.ViewLimitNpc, &config.ViewLimitMaterial})
        set(*limit, static_cast<int>(settings.viewLimit));
    set(config.GlobalGraphicsSettingData, static_cast<int>(settings.quality));
    set(config.CreateFieldServant, 0);
}

}  // namespace

void UIGraphicsSetupWindow::SetQualitySettings(GraphicsQuality quality) {
    SettingsBefore before;
    SetQualitySettings(quality, before);
}
void UIGraphicsSetupWindow::SetQualitySettings(GraphicsQuality quality, SettingsBefore& before) {
    for (const auto& settings : kQualities)
        if (settings.quality == quality)
            Write(settings, before);
}

UIGraphicsSetupWindow::GraphicsQuality UIGraphicsSetupWindow::QualityOfDevice() {
    return Canvas::HasGraphicsCard() ? Quality::Normal : Quality::Low;
}

static constexpr const char* kWasSlow = "Config.WasSlowInTest";

void UIGraphicsSetupWindow::RememberTest(GraphicsQuality recommended) {
    MyPlayerPrefs::SetInt(kWasSlow, recommended == Quality::Low);
}

// Without a graphics card all cores draw a part of each picture. None: as many pixels as that quality has.
static std::optional<Resolution> FinerResolutionOfDevice() {
    const unsigned cores = std::thread::hardware_concurrency();
    if (Canvas::HasGraphicsCard() || cores < 4 || MyPlayerPrefs::GetInt(kWasSlow))
        return {};
    return cores >= 8 ? Resolution::VeryHigh : Resolution::High;
}

void UIGraphicsSetupWindow::ChooseForDevice() {
    SetQualitySettings(QualityOfDevice());
    if (const auto resolution = FinerResolutionOfDevice()) {
        GameConfig& config = Config::GetGameConfig();
        config.GraphicsResolution.SetValue(static_cast<int>(*resolution));
        config.GlobalGraphicsSettingData.SetValue(kDeviceQuality);
    }
    ApplyConfig();
}

UIGraphicsSetupWindow::GraphicsQuality UIGraphicsSetupWindow::ChosenQuality() {
    const int stored = Config::GetGameConfig().GlobalGraphicsSettingData.value();
    return stored == kDeviceQuality ? QualityOfDevice() : static_cast<GraphicsQuality>(stored);
}

void UIGraphicsSetupWindow::ApplyConfig() {
    GameConfig& config = Config::GetGameConfig();
    Time::GetClock().targetRate = config.Fps.value();
    config.GlobalGraphicsSetup.SetValue(true);
    if (const auto graphics = GraphicsConfig::Instance())
        graphics->ApplyConfig();
}

// ---- The window

void UIGraphicsSetupWindow::Show(bool canCancel) {
    WindowManager::CreateAndOpen<UIGraphicsSetupWindow>(
        [canCancel](UIGraphicsSetupWindow& window) { window.OpenCancelButton(canCancel); });
}

void UIGraphicsSetupWindow::Suggest(const Callback<>& wayBack) {
    WindowManager::CreateAndOpen<UIGraphicsSetupWindow>([wayBack](UIGraphicsSetupWindow& window) {
        window.OpenCancelButton(true);
        window.isSuggesting_ = true;
        window.SelectQuality(QualityOfDevice());
        window.ActionOnClose = WayBack::To(wayBack);
    });
}

void UIGraphicsSetupWindow::Open() {
    WindowBase::Open();
    GameConfig& config = Config::GetGameConfig();
    isSuggesting_ = config.GlobalGraphicsSettingData.value() == kDeviceQuality;  // which he has agreed to
    wereNorwendsShown_ = config.CreateFieldNorwend.value();
    qualityBefore_.reset();
    if (config.GlobalGraphicsSetup.value())
        qualityBefore_ = ChosenQuality();
    SelectQuality(qualityBefore_.value_or(GetFirstRecommendationQuality()));
}

void UIGraphicsSetupWindow::Close() {
    before_.GiveBack();
    WindowBase::Close();
    if (wereNorwendsShown_ && !Config::GetGameConfig().CreateFieldNorwend.value())
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_GRAPHICS_SETUP_NOT_CREATE_NORWEND"));
}

void UIGraphicsSetupWindow::OpenCancelButton(bool open) {
    UIUtility::SetActive(okCancelBtnObj, open);
    UIUtility::SetActive(okBtnObj, !open);
}

void UIGraphicsSetupWindow::SelectQuality(GraphicsQuality quality) {
    for (auto& info : infos)
        UIUtility::SetActive(info.selectedObject, info.quality == quality);
    UIUtility::SetActive(ownQuality, !GetSelectedQuality());
    const bool isSuggested = isSuggesting_ && quality == QualityOfDevice();
    UIUtility::SetActive(suggestionLabel, isSuggested);
    UIUtility::SetActive(finerLabel, isSuggested && FinerResolutionOfDevice());
    SetQualitySettings(quality, before_);
}

std::optional<UIGraphicsSetupWindow::GraphicsQuality> UIGraphicsSetupWindow::GetSelectedQuality() const {
    for (std::size_t i = 0; i < infos.size(); ++i)
        if (infos[i].selectedObject && infos[i].selectedObject->IsActive())
            return infos[i].quality;
    return {};
}

void UIGraphicsSetupWindow::OnClickConfirm() {
    if (GetSelectedQuality() == qualityBefore_)
        before_.GiveBack();  // such as more pixels than others of that quality have
    else
        before_.Forget();
    if (isSuggesting_ && GetSelectedQuality() == QualityOfDevice())
        ChooseForDevice();
    else
        ApplyConfig();
    Close();
}

void UIGraphicsSetupWindow::OnClickCancel() {
    if (okCancelBtnObj->IsActive())  // the back key comes here too
        Close();
}
