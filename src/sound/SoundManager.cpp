#include "SoundManager.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

void SoundManager::OneShotSE(int /*id*/, Vector3 /*position*/, const std::string& /*owner*/, float /*volume*/,
                             float /*pitch*/) {
    NOT_BUILT("SoundManager::OneShotSE");
}
void SoundManager::WakeUpBGM() {
    NOT_BUILT("SoundManager::WakeUpBGM");
}

}  // namespace Norwend::Zoz
