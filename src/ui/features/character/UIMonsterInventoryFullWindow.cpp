#include "UIMonsterInventoryFullWindow.h"

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldNorwends.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIMonsterInventoryFullWindow);

using namespace Norwend::Zoz;

void UIMonsterInventoryFullWindow::Close() {
    Config::GetGameConfig().NeedDisplayMonsterInventoryFullPopup.SetValue(false);
    WindowBase::Close();
}
void UIMonsterInventoryFullWindow::OnClickOpenFacility() {
    if (FieldNorwends::HasNorwend())
        WindowManager::ShowGameMenu({});
    Close();
}
