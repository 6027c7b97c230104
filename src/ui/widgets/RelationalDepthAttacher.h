#pragma once
#include "engine/Component.h"

class Panel;

// Keeps a widget or panel a fixed number of layers above the one around it.
class RelationalDepthAttacher : public Component {
public:
    enum class Mode { Invalid, Panel, Widget };
    Setting<Mode> mode{"mode"};
    Setting<int> DepthOffset{"depthOffset"};
    void Attach();

private:
    void OnFirstFrame() override { Attach(); }
};
