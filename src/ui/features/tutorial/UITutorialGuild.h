#pragma once
#include "UITutorialMenuBase.h"

// Where the player finds a guild.
class UITutorialGuild : public UITutorialMenuBase {
public:
    UITutorialGuild();

private:
    Routine Teach() override;
};
