#pragma once
#include "GameOptions.h"
#include "core/WindowIndex.h"
#include "sound/SoundManager.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class InputField;
class PopupList;
class ProgressBar;
class ScrollView;
class Toggle;

// The options. What the player changes is stored while the window is open, a moment later.
class UIOptionMenuWindow : public WindowBase {
public:
    enum class OptionTabType { SountSetting, GameSetting, GraphicSetting, OthersSetting, PcSetting, AutoPilotSetting };
    static void Show(OptionTabType tab, std::optional<WindowIndex> previousWindow = {});
    void Open() override;
    void Init(OptionTabType initTab);  // shows what is stored

private:
    using Group = UIOptionSettingToggleGroup;
    using Sounds = Norwend::Zoz::SoundManager;
    struct Tab {
        Tab(const char* toggle, const char* page) : toggle(toggle), page(page) {}
        Bound<Toggle> toggle;
        Bound<SceneObject> page;
    };
    struct Volume {
        Volume(const char* control, Norwend::Zoz::ConfigData<float> Norwend::Zoz::GameConfigSettings::*setting,
               void (Sounds::*change)(float))
            : control(control), setting(setting), change(change) {}
        Bound<UIOptionSettingSlider> control;
        Norwend::Zoz::ConfigData<float> Norwend::Zoz::GameConfigSettings::*const setting;
        void (Sounds::*const change)(float);  // none: whoever plays it reads the setting
    };
    static constexpr float SAVE_CHECK_TERM = 0.25f;

    void OnWake() override;
    void OnFrame() override;
    template <OptionTabType tab>
    void OnTouchTab() {
        ShowTab(tab);
    }
    void ShowTab(OptionTabType tab);

    // ---- Sounds
    void FollowVolumes();
    void PlaySamples(const Volume& changed);
    void ShowHeardVolumes();

    // ---- Storing
    void SaveConfigIfChangeValue();
    void CheckSaveConfigDialog();
    static bool HasNorwend();  // beside him in the field: a world may keep it from newcomers for a while
    void ShowNorwendAgain();   // with the parts that it had
    void AskForDownload();
    void StoreOptions();
    std::string GetAssetsQuality() const;
    static int GetAssetsQualityIndex(const std::string& quality);
    void SetGraphicsTargetQualityPreset(int value);
    void NoteOwnQuality();
    void KeepAWayToWalk();

    // ---- Notices of the device
    struct Notice {
        Notice(const char* control, int bit) : control(control), bit(bit) {}
        Bound<Group> control;
        const int bit;
    };
    void ShowQuietHours(int first, int second);
    void ShowNotices();
    void StoreNotices();
    void SetNotices(int value);
    void OnClickPushNotifyAllOn() { SetNotices(1); }
    void OnClickPushNotifyAllOff() { SetNotices(0); }
    void OnChangePushNotifyIgnoreTime();

    void OnChangeValueResolution();
    void ShowResolution();
    void OnClickPowerChange();
    void OnClickKeyBind();
    void OnClickFeedOptionButton();
    void OnClose();

    using Me = UIOptionMenuWindow;
    using Type = OptionTabType;
    using Config = Norwend::Zoz::GameConfig;
    Bound<ScrollView> scrollView{"scrollView"};
    Tab tabs_[6]{{"toggleTabSound", "objTabViewSound"},     {"toggleTabGame", "objTabViewGame"},
                 {"toggleTabGraphic", "objTabViewGraphic"}, {"toggleTabOther", "objTabViewOther"},
                 {"toggleTabPc", "objTabViewPc"},           {"toggleTabAutoPilot", "objTabViewAutoPilot"}};
    GameOptions options_;
    Volume soundMasterVolume{"soundMasterVolume", &Config::MasterVolume, &Sounds::SetMasterVolumeRate},
        soundBgm{"soundBgm", &Config::BGMVolume, &Sounds::SetBgmVolumeRate},
        soundSe{"soundSe", &Config::SEVolume, &Sounds::SetSeVolumeRate},
        soundVoice{"soundVoice", &Config::VoiceVolume, &Sounds::SetVoiceVolumeRate},
        soundMovie{"soundMovie", &Config::MovieVolume, nullptr};
    Bound<ProgressBar> bgmCalcMasterVolumeUI{"bgmCalcMasterVolumeUI"}, seCalcMasterVolumeUI{"seCalcMasterVolumeUI"},
        voiceCalcMasterVolumeUI{"voiceCalcMasterVolumeUI"}, movieCalcMasterVolumeUI{"movieCalcMasterVolumeUI"};
    BoundList<SceneObject> refThmbs{"refThmbs", 4};  // seen while the common volume makes others quieter
    Bound<Group> assetsQuality{"assetsQuality"}, exportLogReport{"exportLogReport"},
        graphicsTargetQualityPreset{"graphicsTargetQualityPreset"};
    Bound<SceneObject> ownQuality{"ownQuality"},  // seen while none of these is chosen
        deviceQuality{"deviceQuality"};           // while that for the device is in use
    Bound<SceneObject> norwendJoinsLater{"norwendJoinsLater"};
    Notice notices_[5]{{"pushNotifyNorwendUp", 1},
                       {"pushNotifyCreateWeapon", 2},
                       {"pushNotifyExperience", 3},
                       {"pushNotifyStartDuel", 5},
                       {"pushNotifyAnotherAll", 6}};
    Bound<Group> pushNotifyIgnoreTime{"pushNotifyIgnoreTime"};
    Bound<SceneObject> quietHours{"quietHours"};  // seen while there are any
    Bound<InputField> pushNotifyFirstTimeInput{"pushNotifyFirstTimeInput"},
        pushNotifySecondTimeInput{"pushNotifySecondTimeInput"};
    Bound<PopupList> pcResolutionList{"pcResolutionList"};

    Handler onTouchTabs_[6]{{"OnTouchTabSound", this, &Me::OnTouchTab<Type::SountSetting>, Absent},
                            {"OnTouchTabGame", this, &Me::OnTouchTab<Type::GameSetting>, Absent},
                            {"OnTouchTabGraphic", this, &Me::OnTouchTab<Type::GraphicSetting>, Absent},
                            {"OnTouchTabOther", this, &Me::OnTouchTab<Type::OthersSetting>, Absent},
                            {"OnTouchTabPc", this, &Me::OnTouchTab<Type::PcSetting>, Absent},
                            {"OnTouchTabAutoPilot", this, &Me::OnTouchTab<Type::AutoPilotSetting>, Absent}};
    Handler onAllOn_{"OnClickPushNotifyAllOn", this, &Me::OnClickPushNotifyAllOn},
        onAllOff_{"OnClickPushNotifyAllOff", this, &Me::OnClickPushNotifyAllOff},
        onIgnoreTime_{"OnChangePushNotifyIgnoreTime", this, &Me::OnChangePushNotifyIgnoreTime, Absent},
        onResolution_{"OnChangeValueResolution", this, &Me::OnChangeValueResolution, Absent},
        onPowerChange_{"OnClickPowerChange", this, &Me::OnClickPowerChange},
        onKeyBind_{"OnClickKeyBind", this, &Me::OnClickKeyBind},
        onFeed_{"OnClickFeedOptionButton", this, &Me::OnClickFeedOptionButton};
    BackHandler onClose_{"OnClose", this, &Me::OnClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                        FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar}};

    std::string previousAssetsQuality;  // what the player has been asked about
    int oldGraphicsTargetQualityPreset = 0;
    bool isNextAreaTold_ = false;  // since it was opened
    double nextSampleSe_ = 0, nextSampleVoice_ = 0;
    float saveCheckTimer = 0;
};
