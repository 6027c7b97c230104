#pragma once
#include "engine/Component.h"

// A lamp for the people of a cutscene.
class CutsceneFakePointLight : public Component {
public:
    Setting<float> Distance{"Distance", 5};
    Setting<::Color> Color{"Color", {0.7f, 0.5f, 0.5f, 1}};

private:
    void OnFrame() override;
    void OnHidden() override;  // it is out
};
