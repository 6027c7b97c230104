#pragma once
#include "engine/Component.h"

class Panel;

// Keeps the distance to the right side of a panel that its layout was made for.
class UIChangePosByPanel : public Component {
public:
    Bound<Panel> BasePanel{"BasePanel", Absent};
    Setting<float> BaseSizePosX{"BaseSizePosX"};  // the width that the place was made for

private:
    void OnFirstFrame() override { OnFrame(); }
    void OnFrame() override;
};
