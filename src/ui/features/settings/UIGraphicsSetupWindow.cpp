#include "UIGraphicsSetupWindow.h"

#include "app/GraphicsConfig.h"
#include "core/settings/Config.h"
#include "core/settings/FieldCompany.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGraphicsSetupWindow);

using namespace Norwend::Zoz;

// ---- The qualities

namespace {

struct QualitySettings {
    UIGraphicsSetupWindow::GraphicsQuality quality;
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
    {Quality::Low, Resolution::Low, Shadow::Off, Clip::Low, false, false, 40, true, View::Normal},
    {Quality::Normal, Resolution::Default, Shadow::Default, Clip::Default, true, false, 40, true, View::High},
    {Quality::High, Resolution::VeryHigh, Shadow::VeryHigh, Clip::None, true, true, 80, true, View::High},
    {Quality::Lowest, Resolution::Low, Shadow::Off, Clip::Low, false, false, 40, false, View::Low},
};

void Write(const QualitySettings& settings) {
    GameConfig& config = Config::GetGameConfig();
    config.GraphicsResolution.SetValue(static_cast<int>(settings.resolution));
    config.GraphicsShadow.SetValue(static_cast<int>(settings.shadow));
    config.GraphicsDistanceClip.SetValue(static_cast<int>(settings.distanceClip));
    for (auto* detail : {&config.GraphicsFootIK, &config.GraphicsNormalMapping, &config.GraphicsPhysics,
                         &config.GraphicsSpecularLighting, &config.GraphicsPostEffect})
        detail->SetValue(settings.hasDetails);
    config.GraphicsSimpleMenuBackGround.SetValue(!settings.hasDetails);
    const auto rate =
        settings.isSmooth ? GameSettingsHelper::GameGraphicFPS60() : GameSettingsHelper::GameGraphicFPS30();
    config.Fps.SetValue(rate                ? static_cast<int>(rate)
                        : settings.isSmooth ? 60
                                            : 30);  // none before the tables are there
    for (auto* effect :
         {&config.BattleConditionLoopEffect, &config.BattleConditionEnableEffect, &config.BattleAnotherPlayerEffect})
        effect->SetValue(settings.hasDetails);
    config.SoundInvalidDistance.SetValue(settings.soundDistance);
    config.CreateFieldNorwend.SetValue(settings.showsNorwends);
    for (auto* limit :
         {&config.ViewLimitAnotherPlayer, &config.ViewLimitMob, &config.ViewLimitNpc, &config.ViewLimitMaterial})
        limit->SetValue(static_cast<int>(settings.viewLimit));
}

}  // namespace

void UIGraphicsSetupWindow::SetQualitySettings(GraphicsQuality quality) {
    for (const auto& settings : kQualities)
        if (settings.quality == quality)
            Write(settings);
    GameConfig& config = Config::GetGameConfig();
    config.GlobalGraphicsSettingData.SetValue(static_cast<int>(quality));
    config.CreateFieldServant.SetValue(0);
    FieldCompany::ForgetNorwend();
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
        WindowIndex::GraphicsSetupWindow, {},
        [canCancel](UIGraphicsSetupWindow& window) { window.OpenCancelButton(canCancel); });
}

void UIGraphicsSetupWindow::Open() {
    WindowBase::Open();
    GameConfig& config = Config::GetGameConfig();
    SelectQuality(config.GlobalGraphicsSetup.value()
                      ? static_cast<GraphicsQuality>(config.GlobalGraphicsSettingData.value())
                      : GetFirstRecommendationQuality());
}

void UIGraphicsSetupWindow::Close() {
    WindowBase::Close();
    if (!Config::GetGameConfig().CreateFieldNorwend.value())
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_GRAPHICS_SETUP_NOT_CREATE_NORWEND"));
}

void UIGraphicsSetupWindow::OpenCancelButton(bool open) {
    UIUtility::SetActive(okCancelBtnObj, open);
    UIUtility::SetActive(okBtnObj, !open);
}

void UIGraphicsSetupWindow::SelectQuality(GraphicsQuality quality) {
    for (auto& info : infos)
        UIUtility::SetActive(info.selectedObject, info.quality == quality);
    SetQualitySettings(quality);
}

std::optional<UIGraphicsSetupWindow::GraphicsQuality> UIGraphicsSetupWindow::GetSelectedQuality() const {
    for (std::size_t i = 0; i < infos.size(); ++i)
        if (infos[i].selectedObject && infos[i].selectedObject->IsActive())
            return infos[i].quality;
    return {};
}

void UIGraphicsSetupWindow::OnClickConfirm() {
    ApplyConfig();
    Close();
}

void UIGraphicsSetupWindow::OnClickCancel() {
    if (okCancelBtnObj->IsActive())  // the back key comes here too
        Close();
}
