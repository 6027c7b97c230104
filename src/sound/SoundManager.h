#pragma once

namespace Norwend::Zoz {

class SoundManager {
public:
    static void WakeUpBGM();  // music that was let go because nothing could be heard
};

}  // namespace Norwend::Zoz
