#pragma once
#include "core/NorwendBehaviour.h"

// Holds the animation of a block's effect still. The camera would tell at which point: so far that is its beginning.
class BlockEffectController : public Component {
public:
    Setting<std::string> m_rootClip{"m_rootClip"};  // the name of the clip

private:
    void OnFrame() override;
};
