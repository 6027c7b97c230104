#include "UIBattleMain.h"

#include "app/NorwendSceneManager.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "engine/Panel.h"
#include "ui/features/battle/UIActionPallet.h"
#include "ui/features/battle/UIBattleCharacterHP.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIBattleMain);

Ref<UIBattleMain> UIBattleMain::GetInstance() {
    return WindowManager::GetWindow<UIBattleMain>(WindowIndex::BattleMain);
}
bool UIBattleMain::IsShown() {
    const auto display = GetInstance();
    return display && display->IsOpen();
}
bool UIBattleMain::IsHide() {
    using Norwend::Zoz::NorwendSceneManager;
    const auto display = GetInstance();
    return !display || NorwendSceneManager::GetNowSceneType() == NorwendSceneManager::GameSceneType::Field ||
           display->isHide_;
}

void UIBattleMain::Open() {
    WindowBase::Open();
    SetIsVisitor(false);
}
void UIBattleMain::Show() {
    isHide_ = false;
    mainPanel->alpha = 1;
}
void UIBattleMain::Hide() {
    isHide_ = true;
    mainPanel->alpha = 0;
}
void UIBattleMain::SetIsVisitor(bool isVisitor) {
    isVisitor_ = isVisitor;
    if (isVisitor)
        NOT_BUILT("UIBattleVisitorMenu::SetUp");
}

// ---- Others

void UIBattleMain::BattleInitialize(const Players&) {
    ActionPallet->SetupActionPallet();
    NOT_BUILT("UIBattleFriendListMenu::AddFriend");
}
void UIBattleMain::ReceiveAnotherPlayerJoin(const Player&, std::uint64_t) {
    NOT_BUILT("UIBattleAnotherPlayerJoinNotify::PushMessage");
}
void UIBattleMain::ReceiveAnotherPlayerVisit(const Player&) {
    NOT_BUILT("UIBattleAnotherPlayerJoinNotify::PushMessage");
}
void UIBattleMain::ReceiveAnotherPlayerLeave(const Player&) {
    NOT_BUILT("UIBattleFriendListMenu::RemoveFriend");
}
void UIBattleMain::DontEscapeReceiveAnotherPlayerJoin() {
    NOT_BUILT("UIBattleAnotherPlayerJoinNotify::PushMessage");
}
void UIBattleMain::OnEnigmaCharacterNotAvailable() {
    NOT_BUILT("UIBattleMain::OnEnigmaCharacterNotAvailable");
}

// ---- What goes on

void UIBattleMain::ShowWave(std::uint32_t, std::uint32_t) {
    NOT_BUILT("UIBattleInformation::Setup");
}
void UIBattleMain::ShowInformation(const std::string&) {
    NOT_BUILT("UIBattleInformation::Setup");
}
void UIBattleMain::ShowBoss(Ref<BattleObjectData> boss) {
    if (boss)
        BossHpBar->SetTarget(*boss);
    BossHpBar->GetObject().SetActive(boss != nullptr);
}
void UIBattleMain::ShowBoostItem(std::uint32_t, std::uint64_t, std::uint32_t, std::uint32_t) {
    NOT_BUILT("UIBattleBoostItem::OnUpdateBoostItem");
}
void UIBattleMain::DisableActionPallet(BattleUiDisableType type, std::uint32_t battleCode) {
    ActionPallet->DisableActionPallet(type, battleCode);
}
void UIBattleMain::ShowStartEffects() {
    ActionPallet->CheckButtonEffect();
    NOT_BUILT("UIBattlePassiveSkillEffect::Setup");
}
