#include "NorwendBattleFieldMenu.h"

#include "NorwendBattleHUDAim.h"
#include "NorwendBattleHUDAutoAim.h"
#include "NorwendBattleHUDFire.h"
#include "NorwendBattleHUDScore.h"
#include "NorwendBattleHUDSelf.h"
#include "NorwendBattleHUDTalk.h"
#include "NorwendBattleStartShow.h"
#include "UINorwendBattleBossHP.h"
#include "UINorwendBattleFieldMap.h"
#include "UINorwendBattleFieldMenuObjArrow.h"
#include "UINorwendBattleFieldSystemNotify.h"
#include "UINorwendBattleHUDController.h"
#include "UINorwendBattleMiniMap.h"
#include "UINorwendBattleRealTimeHelpMsgController.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/TextOf.h"
#include "ui/features/norwendbattle/NorwendBattleOptionMenu.h"
#include "ui/windows/WindowManager.h"

COMPONENT(NorwendBattleFieldMenu);

void NorwendBattleFieldMenu::OnShown() {
    WindowBase::OnShown();
    uiPanel()->alpha = 1;  // the last battle may have ended in its first show
    const auto battle = NorwendBattleManager::GetInstance();
    if (!battle)
        return;
    battle->Input->AtachUIInputUI(
        {.movePadTransform = movePadTransform.Get(),
         .movePadRootWidget = movePadRootWidget.Get(),
         .fireButtonObj = fire->FireButton(),
         .isSkillButton = {fire.Get(), [this](SceneObject& touched) { return fire->IsSkillButton(touched); }},
         .onPressingFire = {fire.Get(), &NorwendBattleHUDFire::OnPressingFire},
         .setSniperBulletTargetCache = {fire.Get(), &NorwendBattleHUDFire::SetSniperBulletTargetCache}});
    existButton->SetActive(battle->IsTutorial() || battle->IsVisitor ||
                           OrEmpty(battle->CurrentGameData).gameMode ==
                               NorwendData::NorwendBattleGameMode::ShootingRange);
    ShowExpandMap(false);
    realTimeHelpMsgController->Init();
    if (!battle->IsTutorial())
        tutorialCtrl->HideCopy();
    OnOptionUpdate();
    if (battle->SelfBattleCharacter)
        Setup(battle->SelfBattleCharacter);
}
void NorwendBattleFieldMenu::OnHidden() {
    WindowBase::OnHidden();
    if (const auto battle = NorwendBattleManager::GetInstance())
        battle->Input->DettachInputUI();
}

void NorwendBattleFieldMenu::Setup(Ref<NorwendBattleFieldCharacterNorwend> own) {
    score->Setup();
    self->Setup();
    if (!own)
        return;
    fire->InitializeFireSystem();
    autoAim->InitializeAutoAimSystem();
    OnOptionUpdate();
}
void NorwendBattleFieldMenu::OnOptionUpdate() {
    fire->OnOptionUpdate();
    autoAim->OnOptionUpdate();
    const bool isFloating = Norwend::Zoz::Config::GetGameConfig().NorwendBattleAlternateJoystickMode.value();
    movePadRootWidget->GetObject().SetActive(!isFloating);
    if (auto* place = movePadRootWidget->GetObject().Find<UINorwendBattleHUDParameter>(); place && !isFloating)
        place->OnAbortCurrentEdit();
}

void NorwendBattleFieldMenu::OnFrame() {
    constexpr std::uint64_t kHurry = 30;
    const auto battle = NorwendBattleManager::GetInstance();
    if (!battle)
        return;
    const std::uint64_t left = battle->Round->RoundTimeLeft();
    const bool isLate = left < kHurry;
    roundTimeLabel->text =
        isLate ? std::to_string(left) : FormatText(Norwend::Zoz::TextOf("DIC_CMN_TIME_FORMAT2"), left / 60, left % 60);
    roundTimeLabel->color = isLate ? Color{1, 0, 0, 1} : Color::White();
    roundTimeLabel->GetObject().SetLocalScale(Vector3::One() * (isLate ? 1.5f : 1));
}

// ---- What the battle asks

void NorwendBattleFieldMenu::InitializeHpBossBar(Ref<NorwendBattleFieldCharacterBase> boss) {
    bossHPController->InitializeHpBossBar(boss);
}
void NorwendBattleFieldMenu::InitialazeMiniMap(std::uint32_t mapId) {
    miniMap->SetupMapId(mapId);
    wholeMap->Setup(mapId);
}
void NorwendBattleFieldMenu::ShowExpandMap(bool show) {
    isMapWanted_ = show;
    expandMap->SetActive(show && !IsTemporarilyHidden());
}
void NorwendBattleFieldMenu::TemporirityDisplay(bool show) {
    if (!show)
        talk->CloseStampMenus();  // nobody will tell them when the finger leaves
    WindowBase::TemporirityDisplay(show);
    ShowExpandMap(isMapWanted_);
}
void NorwendBattleFieldMenu::RequestBattleStartShow(NorwendBattleBattleData& raid, Ref<NorwendBattleBattleData> boss) {
    startShow->RequestBattleStartShow(raid, boss);
}
void NorwendBattleFieldMenu::ShowSystemMessage(const std::string& message) {
    systemNotify->AddNewMsg(NorwendBattleSystemNotifyInfo(message));
}
void NorwendBattleFieldMenu::ReloadMagazineAttackSkills(float percentage) {
    fire->ReloadMagazineAttackSkills(percentage);
}
bool NorwendBattleFieldMenu::IsConsumedBullet() const {
    return fire->IsConsumedBullet();
}
UINorwendBattleFieldMenuObjArrow& NorwendBattleFieldMenu::GetWarningArrow() {
    return autoAim->GetWarningArrow();
}

void NorwendBattleFieldMenu::HideBattleFieldWindow() {
    fade_.Stop();
    uiPanel()->alpha = 0;
}
void NorwendBattleFieldMenu::FadeInBattleFieldMenu() {
    fade_.Stop();
    fade_ = Start(FadeIn());
}
Routine NorwendBattleFieldMenu::FadeIn() {
    for (float time = 0; time < 1; time += Time::Delta()) {
        uiPanel()->alpha = time;
        co_await NextFrame();
    }
    uiPanel()->alpha = 1;
}

// ---- Buttons

void NorwendBattleFieldMenu::OnClickExit() {
    if (const auto battle = NorwendBattleManager::GetInstance())
        battle->Round->RequestLeaveBattle();
}
void NorwendBattleFieldMenu::OnClickOptionButton() {
    const auto setUp = [this](NorwendBattleOptionMenu& window) {
        window.SetUp(true, {HUDController.Get(), [this] { HUDController->ActiveEditorMode(true); }});
        window.RequestChangeTag(NorwendBattleOptionMenu::OptionPanelTag::General, true);
    };
    WindowManager::CreateAndOpen<NorwendBattleOptionMenu>({this, setUp});
    if (const auto battle = NorwendBattleManager::GetInstance()) {
        battle->Input->ResetMoveDragging();
        battle->Input->ResetRotationDragging();
    }
}
