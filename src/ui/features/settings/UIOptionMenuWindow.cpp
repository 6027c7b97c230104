#include "UIOptionMenuWindow.h"

#include <algorithm>

#include "UIFeedOrderOptionWindow.h"
#include "UIFieldKeyBind.h"
#include "UIGraphicsSetupWindow.h"
#include "core/settings/FieldCompany.h"
#include "engine/ComponentType.h"
#include "engine/PopupList.h"
#include "engine/ScrollView.h"
#include "engine/Slider.h"
#include "engine/Time.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "sound/SoundManager.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIOptionMenuWindow);

using namespace Norwend::Zoz;

static GameConfig& Settings() {
    return Config::GetGameConfig();
}

static bool IsQualityForDevice() {
    return Settings().GlobalGraphicsSettingData.value() == UIGraphicsSetupWindow::kDeviceQuality;
}

// ---- The window

void UIOptionMenuWindow::Show(OptionTabType tab, std::optional<WindowIndex> previousWindow) {
    WindowManager::CreateAndOpen<UIOptionMenuWindow>([tab](UIOptionMenuWindow& window) { window.Init(tab); },
                                                     previousWindow);
}

void UIOptionMenuWindow::OnWake() {
    for (const char* size : {"VLOW", "LOW", "DEF", "HIGH", "VHIGH"})
        pcResolutionList->AddItem(TextOf(std::string("DIC_OPTION_RESOLUTION_") + size));
}
void UIOptionMenuWindow::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
    Init(OptionTabType::GameSetting);
}

void UIOptionMenuWindow::Init(OptionTabType initTab) {
    auto& config = Settings();
    for (const auto& table : {options_.all, options_.graphics})
        for (auto* option : table)
            option->Show();
    for (auto* volume : {&soundMasterVolume, &soundBgm, &soundSe, &soundVoice, &soundMovie})
        volume->control->SetValue((config.*volume->setting).value());
    previousAssetsQuality = config.AssetBundelOptionalDownloadPath.value();
    assetsQuality->SetValue(GetAssetsQualityIndex(previousAssetsQuality));
    exportLogReport->SetValue(config.ShouldRecordReport());
    // That for the device is none of the others: "Normal" would seem to be coarser than "Low".
    graphicsTargetQualityPreset->SetValue(IsQualityForDevice() ? 0 : config.GraphicsTargetQualityPreset.value());
    oldGraphicsTargetQualityPreset = graphicsTargetQualityPreset->Value();
    isNextAreaTold_ = false;
    UIUtility::SetActive(norwendJoinsLater, !HasNorwend());
    ShowNotices();
    ShowResolution();
    ShowHeardVolumes();
    if (const auto index = static_cast<std::size_t>(initTab); index < std::size(tabs_)) {
        tabs_[index].toggle->Set(true, false);
        ShowTab(initTab);
    }
    saveCheckTimer = 0;
}

void UIOptionMenuWindow::ShowTab(OptionTabType tab) {
    const auto& chosen = tabs_[static_cast<std::size_t>(tab)];
    if (!chosen.toggle->IsOn())
        return;
    for (const auto& other : tabs_)
        UIUtility::SetActive(other.page, &other == &chosen);
    scrollView->ResetPosition();
}

void UIOptionMenuWindow::OnFrame() {
    FollowVolumes();
    ShowHeardVolumes();
    if (graphicsTargetQualityPreset->Value() != oldGraphicsTargetQualityPreset)
        SetGraphicsTargetQualityPreset(graphicsTargetQualityPreset->Value());
    const bool isForDevice = IsQualityForDevice();
    UIUtility::SetActive(ownQuality, !oldGraphicsTargetQualityPreset && !isForDevice);
    UIUtility::SetActive(deviceQuality, isForDevice);
    UIUtility::SetActive(quietHours, pushNotifyIgnoreTime->Value());
    ShowResolution();
    saveCheckTimer += Time::Delta();
    if (saveCheckTimer >= SAVE_CHECK_TERM) {
        saveCheckTimer = 0;
        SaveConfigIfChangeValue();
    }
}

void UIOptionMenuWindow::OnClickPowerChange() {
    Close();
    UIGraphicsSetupWindow::Suggest({this, [this] {
                                        Open();
                                        Init(OptionTabType::GraphicSetting);
                                    }});
}
void UIOptionMenuWindow::OnClickKeyBind() {
    WindowManager::CreateAndOpen(WindowIndex::FieldKeyBindWindow, WindowIndex::OptionMenuWindow);
}
void UIOptionMenuWindow::OnClickFeedOptionButton() {
    UIFeedOrderOptionWindow::OpenFeedOrderOptionWindow();
}
void UIOptionMenuWindow::OnClose() {
    SaveConfigIfChangeValue();
    Close();
    OpenPreviousWindow();
}

// ---- Sounds: they follow the finger

void UIOptionMenuWindow::FollowVolumes() {
    const auto sounds = SoundManager::GetInstance();
    for (const auto* volume : {&soundMasterVolume, &soundBgm, &soundSe, &soundVoice, &soundMovie}) {
        auto& setting = Settings().*volume->setting;
        const float position = volume->control->Value();
        if (setting.value() == position)
            continue;
        if (sounds && volume->change)
            ((*sounds).*volume->change)(position);
        else
            setting.SetValue(position);
        PlaySamples(*volume);
    }
}
void UIOptionMenuWindow::PlaySamples(const Volume& changed) {
    constexpr int kEffect = 405500, kVoice = 399981420;
    const double now = Time::UnscaledNow();
    if (&changed == &soundSe && now >= nextSampleSe_) {
        SoundManager::OneShotSE(kEffect);
        nextSampleSe_ = now + 1;
    }
    const auto sounds = SoundManager::GetInstance();
    if (&changed == &soundVoice && now >= nextSampleVoice_ && sounds) {
        sounds->PlayVoice(kVoice);
        nextSampleVoice_ = now + 1.5;
    }
}
void UIOptionMenuWindow::ShowHeardVolumes() {
    const auto sounds = SoundManager::GetInstance();
    const float common = sounds ? sounds->MasterVolumeRate() : Settings().MasterVolume.value();
    UIUtility::SetActiveObjects(static_cast<const ListMember&>(refThmbs), common != 1);
    bgmCalcMasterVolumeUI->SetValue(soundBgm.control->Value() * common);
    seCalcMasterVolumeUI->SetValue(soundSe.control->Value() * common);
    voiceCalcMasterVolumeUI->SetValue(soundVoice.control->Value() * common);
    movieCalcMasterVolumeUI->SetValue(soundMovie.control->Value() * common);
}

// ---- The picture

namespace {

struct QualityPreset {
    int soundDistance, distanceClip;
    bool hasDetails;  // else the background of menus is simple instead
    int shadow, commonQuality, resolution;
    bool hasBattleEffects, hasAvatarEffect, showsNorwends;
    int viewLimit;
};
constexpr QualityPreset kPresets[] = {
    // from 1
    {40, 0, false, 0, 30, 1, false, false, false, 0}, {40, 0, false, 0, 0, 1, false, false, true, 1},
    {40, 1, true, 2, 10, 2, true, false, true, 2},    {80, 1, true, 3, 15, 3, true, true, true, 2},
    {80, 2, true, 4, 20, 4, true, true, true, 2},
};

}  // namespace

static const QualityPreset* FindPreset(int value) {
    return value >= 1 && value <= std::ssize(kPresets) ? &kPresets[value - 1] : nullptr;
}
static std::vector<std::pair<GameOption*, int>> PictureOf(const QualityPreset& preset, GameOptions& o) {
    std::vector<std::pair<GameOption*, int>> parts{{&o.createFieldServant, 0},
                                                   {&o.graphicsDistanceClip, preset.distanceClip},
                                                   {&o.graphicsSimpleMenuBackGround, !preset.hasDetails},
                                                   {&o.graphicsShadowDistance, preset.shadow},
                                                   {&o.graphicsResolution, preset.resolution},
                                                   {&o.createChangeAvaterEffect, preset.hasAvatarEffect},
                                                   {&o.createFieldNorwend, preset.showsNorwends}};
    for (auto* detail : {&o.graphicsFootIK, &o.graphicsNormalMapping, &o.graphicsPhysics, &o.graphicsSpecularLighting,
                         &o.graphicsPostEffect})
        parts.emplace_back(detail, preset.hasDetails);
    for (auto* effect : {&o.battleConditionLoopEffect, &o.battleConditionEnableEffect, &o.battleAnotherPlayerEffect})
        parts.emplace_back(effect, preset.hasBattleEffects);
    for (auto* limit : {&o.graphicsAnotherPlayerDistance, &o.graphicsMobDistance, &o.graphicsNpcDistance,
                        &o.graphicsMaterialDistance})
        parts.emplace_back(limit, preset.viewLimit);
    return parts;
}

void UIOptionMenuWindow::SetGraphicsTargetQualityPreset(int value) {
    options_.createFieldServant.SetValue(0);
    Settings().GraphicsTargetQualityPreset.SetValue(value);
    oldGraphicsTargetQualityPreset = value;
    const auto* preset = FindPreset(value);
    if (!preset)
        return;
    for (const auto& [option, wanted] : PictureOf(*preset, options_))
        option->SetValue(wanted);
    options_.soundSeDistanceClip.SetValue(preset->soundDistance);
    Settings().GlobalGraphicsSettingData.SetValue(preset->commonQuality);
    if (!preset->showsNorwends)
        FieldCompany::RememberParts();
}

// Whoever changes a part of a quality himself has his own from then on.
void UIOptionMenuWindow::NoteOwnQuality() {
    const bool isForDevice = IsQualityForDevice();
    // All have the same parts; of the device's own one each counts, whatever it is changed to.
    const auto* preset = isForDevice ? &kPresets[0] : FindPreset(oldGraphicsTargetQualityPreset);
    if (!preset || std::ranges::none_of(PictureOf(*preset, options_), [=](const auto& part) {
            return part.first->IsChanged() && (isForDevice || part.first->Value() != part.second);
        }))
        return;
    oldGraphicsTargetQualityPreset = 0;
    graphicsTargetQualityPreset->SetValue(0);
    Settings().GraphicsTargetQualityPreset.SetValue(0);
    Settings().GlobalGraphicsSettingData.SetValue(UIGraphicsSetupWindow::kOwnQuality);
}

void UIOptionMenuWindow::OnChangeValueResolution() {
    if (const int chosen = pcResolutionList->SelectedIndex(); chosen >= 0)
        options_.graphicsResolution.SetValue(chosen);
}
void UIOptionMenuWindow::ShowResolution() {
    const auto chosen = static_cast<std::size_t>(options_.graphicsResolution.Value());
    if (chosen < pcResolutionList->items->size())
        pcResolutionList->SetValue(pcResolutionList->items->at(chosen), false);
}
