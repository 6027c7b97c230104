#include "SoundManager.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

void SoundManager::WakeUpBGM() {
    NOT_BUILT("SoundManager::WakeUpBGM");
}

}  // namespace Norwend::Zoz
