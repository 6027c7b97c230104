/*
 * Shows the picture of the dungeon's boss, and asks the model for a new room with the dungeon's
 * code and the given name and password.
 */
#include "UIInstanceLightDungeonMenuWindow.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/InstanceDungeonData.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIInstanceLightDungeonMenuWindow);

void UIInstanceLightDungeonMenuWindow::Show() {
    UIUtility::SetSprite(bossSprite, Data().bossSpriteName.Str(), true);
}
void UIInstanceLightDungeonMenuWindow::Create(const std::string& name, const std::string& password) {
    Model::Get().RequestCreateInstanceLightDungeon(Data().code, name, password);
}
