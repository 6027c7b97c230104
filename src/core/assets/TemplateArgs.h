#pragma once
#include "engine/Component.h"

// Three values that a template carries for whoever copies it.
class TemplateArgs : public Component {
public:
    Setting<bool> flag{"flag"};
    Setting<int> number{"number"};
    Setting<std::string> text{"text"};
};
