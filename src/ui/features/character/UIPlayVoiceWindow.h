#pragma once
#include "ui/windows/PlainWindow.h"

// What a character has said, to hear again.
class UIPlayVoiceWindow : public PlainWindow {
public:
    void Setup(std::uint32_t personCode);
};
