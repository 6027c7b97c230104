/*
 * Starts a countdown each time its object is shown and plays its effect when that runs out. A
 * negative workTime means that nothing is pending.
 */
#include "SEGenerator.h"

#include "SEController.h"
#include "SoundManager.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(Norwend::Zoz::SEGenerator);

namespace Norwend::Zoz {

void SEGenerator::OnShown() {
    workTime = m_delayTime;
}

void SEGenerator::OnFrame() {
    if (workTime < 0)
        return;
    // A delay of 0.05 with frames of 0.02 seconds leaves 0.03, then 0.01, and plays in the third
    // frame; a delay of 0 plays in the first.
    workTime -= Time::Delta();
    if (workTime > 0)
        return;
    workTime = -1;  // once, also while the clock stands still
    Play();
}

void SEGenerator::Play() {
    const int id = SoundManager::SEID(m_id, m_templateValue);
    if (id == SoundManager::INVALID_SOUND_ID)
        return;
    if (m_isLoop)
        SoundManager::LoopSE(id, GetObject(), m_volume, m_pitch, enableListener, soundKind,
                             {this, [](Ref<SEController> controller) {
                                  // The controller may be null. Otherwise the loop is told to stop
                                  // with this object instead of fading after it.
                                  if (controller)
                                      controller->IsZodoToHide = true;
                              }});
    else
        SoundManager::OneShotSE(id, GetObject().Position(), GetObject().name, m_volume, m_pitch, enableListener,
                                soundKind);
}

}  // namespace Norwend::Zoz
