#include "NorwendBattleOptionMenu.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "ui/windows/WindowManager.h"

COMPONENT(NorwendBattleOptionMenu);

void NorwendBattleOptionMenu::OpenAt(OptionPanelTag tag) {
    WindowManager::CreateAndOpen<NorwendBattleOptionMenu>(WindowIndex::NorwendBattleOptionMenu, {},
                                                          [tag](NorwendBattleOptionMenu& window) {
                                                              window.SetUp(false, {});
                                                              window.RequestChangeTag(tag, true);
                                                          });
}
void NorwendBattleOptionMenu::SetUp(bool, const Callback<>&) {
    NOT_BUILT("NorwendBattleOptionMenu::SetUp");
}
void NorwendBattleOptionMenu::RequestChangeTag(OptionPanelTag, bool) {
    NOT_BUILT("NorwendBattleOptionMenu::RequestChangeTag");
}
