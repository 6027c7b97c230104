/*
 * Shows and saves how loud the game is, and plays music, effects and voices by number. OnOpen
 * fills the fields from the configuration; OnSaveSoundConfig hands them on and then calls OnOpen
 * to show what has become of them. The play buttons leave the settings alone. A field that holds
 * no number is passed over without a message.
 */
#include "UIDebugPageBase.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/StringParseHelper.h"
#include "models/TheField.h"
#include "sound/SoundManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

// How loud the game is, and its sounds by their numbers.
class UIDebugSound : public UIDebugPageBase {
private:
    void OnOpen() override;
    void OnSaveSoundConfig();
    // Takes effect as soon as it is switched and needs no saving.
    void OnChangeMute() { SoundManager::SetMuteAtConfig(muteToggle->IsOn()); }
    void OnClickPlayBgm();
    void OnClickPlaySe();
    void OnClickPlayVoice();

    Bound<InputField> BgmVolumeInput{"BgmVolumeInput"}, SeVolumeInput{"SeVolumeInput"},
        VoiceVolumeInput{"VoiceVolumeInput"}, SoundInvalidDistanceInput{"SoundInvalidDistanceInput"},
        PlayBgmInput{"PlayBgmInput"}, PlaySeInput{"PlaySeInput"}, PlayVoiceInput{"PlayVoiceInput"};
    Bound<Toggle> muteToggle{"muteToggle"};
    using Me = UIDebugSound;
    Handler onSave_{"OnSaveSoundConfig", this, &Me::OnSaveSoundConfig},
        onMute_{"OnChangeMute", this, &Me::OnChangeMute}, onBgm_{"OnClickPlayBgm", this, &Me::OnClickPlayBgm},
        onSe_{"OnClickPlaySe", this, &Me::OnClickPlaySe}, onVoice_{"OnClickPlayVoice", this, &Me::OnClickPlayVoice};
};
COMPONENT(UIDebugSound);

void UIDebugSound::OnOpen() {
    auto& settings = Config::GetGameConfig();  // which silence doesn't change
    const auto show = [](const Bound<InputField>& input, float value) {
        // At most two decimals are shown: 0.5 stays 0.5, and 0.333 becomes 0.33.
        input->SetValue(FormatText("{0:0.##}", value), false);
    };
    show(BgmVolumeInput, settings.BGMVolume.value());
    show(SeVolumeInput, settings.SEVolume.value());
    show(VoiceVolumeInput, settings.VoiceVolume.value());
    show(SoundInvalidDistanceInput, settings.SoundInvalidDistance.value());
    muteToggle->Set(SoundManager::GetInstance()->MuteAtConfig(), false);
}
void UIDebugSound::OnSaveSoundConfig() {
    auto& sound = *SoundManager::GetInstance();
    // Calls take only with a number that parsed, so an emptied field leaves its setting as it was
    // and doesn't keep the others from being saved.
    const auto read = [](const InputField& input, const auto& take) {
        if (const auto value = ParseNumber<float>(input.Value()))
            take(*value);
    };
    // The three volumes are held between 0 and 1: 1.5 is passed on as 1, and -0.2 as 0.
    read(*BgmVolumeInput, [&](float rate) { sound.SetBgmVolumeRate(Maths::Clamp01(rate)); });
    read(*SeVolumeInput, [&](float rate) { sound.SetSeVolumeRate(Maths::Clamp01(rate)); });
    read(*VoiceVolumeInput, [&](float rate) { sound.SetVoiceVolumeRate(Maths::Clamp01(rate)); });
    // A distance, not a rate, so it isn't held to that range and goes straight into the
    // configuration.
    read(*SoundInvalidDistanceInput,
         [](float distance) { Config::GetGameConfig().SoundInvalidDistance.SetValue(distance); });
    OnOpen();  // they may be others than those written
}

void UIDebugSound::OnClickPlayBgm() {
    if (const auto id = ParseNumber<int>(PlayBgmInput->Value()))
        SoundManager::PlayBGM(*id);
}
void UIDebugSound::OnClickPlaySe() {
    const auto self = Norwend::Models::TheField::Self();
    // Sounds where the player stands; without a player, a default position takes its place.
    if (const auto id = ParseNumber<int>(PlaySeInput->Value()))
        SoundManager::OneShotSE(*id, self ? self->GetObject().Position() : Vector3());
}
void UIDebugSound::OnClickPlayVoice() {
    // Unlike an effect, a voice is given no position.
    if (const auto id = ParseNumber<int>(PlayVoiceInput->Value()))
        SoundManager::GetInstance()->PlayVoice(*id);
}
