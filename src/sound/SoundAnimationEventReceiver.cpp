/*
 * Lets animations start and fade effects and replace the music for a time. Started effects are
 * remembered by id so that FadeOutSE can find them. HoldBGM keeps the music that was playing
 * before the first change, and RebootBGM brings it back, at the latest when the object is hidden.
 */
#include "SoundAnimationEventReceiver.h"

#include "SEController.h"
#include "SoundManager.h"
#include "engine/ComponentType.h"

COMPONENT(Norwend::Zoz::SoundAnimationEventReceiver);

namespace Norwend::Zoz {

void SoundAnimationEventReceiver::PlaySE(const std::string& param) {
    const auto manager = SoundManager::GetInstance();
    // At least two commas are required: "12,0.5,1" is effect 12 at half volume and normal pitch.
    // Anything behind a third comma is ignored.
    const auto first = param.find(','), second = param.find(',', first + 1);
    if (!manager || first == param.npos || second == param.npos)
        return;
    const std::string_view text = param;
    int id = 0;
    float volume = 1, pitch = 1;
    if (!ParseSetting(id, text.substr(0, first)) || !ParseSetting(volume, text.substr(first + 1, second - first - 1)) ||
        !ParseSetting(pitch, text.substr(second + 1, text.find(',', second + 1) - second - 1)))
        return;
    manager->DirectSE(id, volume, pitch, false, GetObject().Position(), {this, [this, id](Ref<SEController> started) {
                                                                             // A controller serves its id again after it ends, so
                                                                             // it may be in the list already and is entered once.
                                                                             for (const auto& known : SeEventParamList)
                                                                                 if (known.ctrl == started)
                                                                                     return;
                                                                             SeEventParamList.push_back({started, id});
                                                                         }});
}

Ref<SEController> SoundAnimationEventReceiver::FindSeParam(int id) const {
    // Entries whose controller is empty are passed over, so a later one with the same id can still
    // be found.
    for (const auto& started : SeEventParamList)
        if (started.id == id && started.ctrl)
            return started.ctrl;
    return nullptr;
}
void SoundAnimationEventReceiver::FadeOutSE(const std::string& param) {
    int id = 0;
    // The id ends at the first comma, so the same text that started an effect can also fade it.
    if (!ParseSetting(id, std::string_view(param).substr(0, param.find(','))))
        return;
    if (const auto controller = FindSeParam(id))
        controller->FadeOut(1);
}

void SoundAnimationEventReceiver::HoldBGM() {
    // Music already held is not replaced: after two PlayBGM calls in a row the track from before
    // the first still returns.
    if (const auto manager = SoundManager::GetInstance(); manager && !SaveBgm && manager->PlayBGMID)
        SaveBgm = manager->PlayBGMID;
}
// Unless somebody else has chosen other music meanwhile.
void SoundAnimationEventReceiver::RebootBGM() {
    const auto manager = SoundManager::GetInstance();
    // Emptied even if nothing is restored, so the next change of music holds afresh.
    const auto saved = std::exchange(SaveBgm, {});
    // With 3 held and 7 played here, 3 returns if the manager's id is 3 or 7; if it is 9 by now, 9
    // plays on.
    if (manager && saved && (manager->PlayBGMID == *saved || manager->PlayBGMID == played_))
        SoundManager::PlayBGM(*saved);
}
void SoundAnimationEventReceiver::PauseBGM() {
    HoldBGM();
    SoundManager::StopBGM(true, SoundManager::BGMFadeDefalutSecond);
}
void SoundAnimationEventReceiver::PlayBGM(float id) {
    HoldBGM();
    // Noted so that RebootBGM can tell this music from somebody else's; a fraction in the id is
    // cut off.
    played_ = static_cast<int>(id);
    SoundManager::PlayBGM(played_);
}

void SoundAnimationEventReceiver::OnHidden() {
    ClearSE();
    RebootBGM();
}

}  // namespace Norwend::Zoz
