/*
 * Listens for focus changes from its waking on. The player's setting is read at each change, and
 * regaining focus lifts this mute whatever it says.
 */
#include "FocusMute.h"

#include "SoundManager.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Screen.h"

COMPONENT(Norwend::Zoz::FocusMute);

namespace Norwend::Zoz {

void FocusMute::OnWake() {
    Screen::onFocus.Add(this, &FocusMute::OnFocus);
}
void FocusMute::OnFocus(bool hasFocus) {
    SoundManager::SetMuteAtPcFocus(!hasFocus && Config::GetGameConfig().IsPcFocusSoundMute.value());
}

}  // namespace Norwend::Zoz
