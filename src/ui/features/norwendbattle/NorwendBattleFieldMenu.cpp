/*
 * Links the touch controls of the battle screen to the battle's input for as long as the menu is
 * shown, and passes the wish to leave on to the round. OnShown attaches the controls and OnHidden
 * detaches them, so the two have to stay a pair. Each handler looks the battle manager up afresh
 * and leaves out its battle step when there is none.
 */
#include "NorwendBattleFieldMenu.h"

#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "engine/Widget.h"

COMPONENT(NorwendBattleFieldMenu);

void NorwendBattleFieldMenu::Setup(Ref<NorwendBattleFieldCharacterNorwend>) {
    NOT_BUILT("NorwendBattleFieldMenu::Setup");
}
void NorwendBattleFieldMenu::InitializeHpBossBar(Ref<NorwendBattleFieldCharacterBase>) {
    NOT_BUILT("NorwendBattleFieldMenu::InitializeHpBossBar");
}
void NorwendBattleFieldMenu::InitialazeMiniMap(std::uint32_t) {
    NOT_BUILT("NorwendBattleFieldMenu::InitialazeMiniMap");
}
void NorwendBattleFieldMenu::InitialazeMiniMapForVisitor(std::uint32_t, std::uint32_t, std::uint32_t) {
    NOT_BUILT("NorwendBattleFieldMenu::InitialazeMiniMapForVisitor");
}
void NorwendBattleFieldMenu::RequestBattleStartShow(NorwendBattleBattleData&, Ref<NorwendBattleBattleData>) {
    NOT_BUILT("NorwendBattleFieldMenu::RequestBattleStartShow");
}
void NorwendBattleFieldMenu::ShowSystemMessage(const std::string&) {
    NOT_BUILT("NorwendBattleFieldMenu::ShowSystemMessage");
}
void NorwendBattleFieldMenu::ReloadMagazineAttackSkills(float) {
    NOT_BUILT("NorwendBattleFieldMenu::ReloadMagazineAttackSkills");
}
bool NorwendBattleFieldMenu::IsConsumedBullet() const {
    return true;
}

void NorwendBattleFieldMenu::OnShown() {
    WindowBase::OnShown();
    // The menu can be shown without a battle; then no controls are attached. Otherwise the input
    // gets the pad, its knob and the fire button, while the two skill and firing entries stay
    // empty.
    if (const auto battle = NorwendBattleManager::GetInstance())
        battle->Input->AtachUIInputUI({.movePadTransform = movePadKnob.Get(),
                                       .movePadRootWidget = movePad.Get(),
                                       .fireButtonObj = fireButton.Get(),
                                       .isSkillButton = {},
                                       .onPressingFire = {}});
}
void NorwendBattleFieldMenu::OnHidden() {
    WindowBase::OnHidden();
    // The controls belong to this menu, so the input has to let go of them once it is hidden.
    if (const auto battle = NorwendBattleManager::GetInstance())
        battle->Input->DettachInputUI();
}
void NorwendBattleFieldMenu::OnClickExit() {
    // Only asks the round to leave; the menu does not close itself here.
    if (const auto battle = NorwendBattleManager::GetInstance())
        battle->Round->RequestLeaveBattle();
}
