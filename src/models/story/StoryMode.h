#pragma once
#include "core/Instances.h"

// Whether a story has the stage: walks, warps, the weather and much else keep out of its way.
class StoryMode {
    struct Mode {
        bool isDrama = false, isMemory = false;
    };
    static inline Mode& mode = Instances::Slot<Mode>();

public:
    static inline bool& IsDramaMode = mode.isDrama;       // one is being played, or about to begin
    static inline bool& IsDramaMemories = mode.isMemory;  // one is seen again
};
