#pragma once
#include "DungeonMenu.h"

// Into a light dungeon the player takes whatever team he has.
class UIInstanceLightDungeonMenuWindow : public DungeonMenu {
private:
    void Show() override;
    void Create(const std::string& name, const std::string& password) override;
    Bound<Sprite> bossSprite{"bossSprite"};
};
