/*
 * Runs the notice about a full monster inventory, which switches itself off once closed. Both
 * buttons end in the overridden Close, so either answer clears the setting that asks for the
 * popup.
 */
#include "UIMonsterInventoryFullWindow.h"

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldNorwends.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIMonsterInventoryFullWindow);

using namespace Norwend::Zoz;

void UIMonsterInventoryFullWindow::Close() {
    Config::GetGameConfig().NeedDisplayMonsterInventoryFullPopup.SetValue(false);
    WindowBase::Close();
}
void UIMonsterInventoryFullWindow::OnClickOpenFacility() {
    const auto menu = WindowManager::GetWindow<UIFieldMenu>();
    // The game menu is opened only with a Norwend present and the field menu open; otherwise the
    // button merely closes the notice.
    if (FieldNorwends::HasNorwend() && menu && menu->IsOpen())
        menu->OnClickGameMenu();
    Close();
}
