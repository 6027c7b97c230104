#pragma once
#include "core/NorwendBehaviour.h"

// As wide as the screen, once.
class WidgetAutoScaler : public NorwendBehaviour {
public:
    void Resize();

private:
    void OnFirstFrame() override;
};
