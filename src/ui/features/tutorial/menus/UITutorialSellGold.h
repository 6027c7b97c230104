#pragma once
#include "ui/features/tutorial/UITutorialMenuBase.h"

// Some things are only good for their price. Shows one to whoever has it.
class UITutorialSellGold : public UITutorialMenuBase {
public:
    UITutorialSellGold();
    void Open() override;

private:
    Routine Teach() override;
    Setting<std::uint64_t> sellItemCode{"sellItemCode", 2'000'130'001};
};
