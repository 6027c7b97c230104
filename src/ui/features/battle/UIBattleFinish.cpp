#include "UIBattleFinish.h"

#include "app/GameMainObject.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "field/scene/BattleEnding.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldScene.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/enigma/EnigmaModel.h"
#include "models/login/UserFlagModel.h"
#include "models/map/AutoMoveModel.h"
#include "protocol/enum_battle_lose_response.h"
#include "ui/features/arena/UIArenaFinishBattleWindow.h"
#include "ui/features/battle/UIBattleFinishPanel.h"
#include "ui/features/battle/UIBattleLoseWindow.h"
#include "ui/features/battle/UIBattleWinWindow.h"
#include "ui/features/battle/UIFinishBossChallengeWindow.h"
#include "ui/features/battle/UIFinishDailyBossWindow.h"
#include "ui/features/boss/UIFinishAreaBossWindow.h"
#include "ui/features/hud/UIMessageBalloon.h"
#include "ui/features/raid/UIFinishRaidBossWindow.h"
#include "ui/features/tower/UIFinishTowerWindow.h"
#include "ui/features/war/UIFinishWarBattleWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIBattleFinish);

using namespace Norwend;
using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

void UIBattleFinish::SetUp(FinishState finishState, OrNull<UIBattleFinishPanel> panel) {
    state_ = finishState;
    CommonDialogManager::ForceClose();  // whether to flee: he stays
    // What was said in the fight would lie over the faces of those who have won it.
    WindowManager::Close(WindowIndex::RealTimeTalkBalloon);
    UIMessageBalloon::HideAll();
    if (panel_)
        panel_->GetObject().SetActive(false);
    panel_ = panel.Get();
    if (panel_)
        panel_->GetObject().SetActive(true);
    battleWinWindow->GetObject().SetActive(state_ == FinishState::Win);
    battleLoseWindow->GetObject().SetActive(state_ == FinishState::Lose);
    constexpr FinishState kGoOnByThemselves[] = {FinishState::Win, FinishState::DailyBoss, FinishState::Tower,
                                                 FinishState::War, FinishState::BossChallenge};
    autoButton->SetActive(Contains(kGoOnByThemselves, state_));
    UpdateAutoButtonSprite();
}
void UIBattleFinish::Close() {
    if (state_ == FinishState::Win)
        battleWinWindow->Stop();
    WindowBase::Close();
}

bool UIBattleFinish::IsMove() const {
    return state_ == FinishState::Win    ? battleWinWindow->IsMove()
           : state_ == FinishState::Lose ? battleLoseWindow->IsMove()
                                         : panel_ && panel_->IsMove();
}
std::uint32_t UIBattleFinish::Response() const {
    return state_ == FinishState::Lose ? battleLoseWindow->Response()
                                       : std::uint32_t{enum_battle_lose_response::retire};
}

// ---- The kinds of ends

void UIBattleFinish::SetUpWin(const DataResultWin& result) {
    SetUp(FinishState::Win);
    battleWinWindow->Init(result);
}
void UIBattleFinish::SetUpLose(const DataResultLose& result) {
    SetUp(FinishState::Lose);
    battleLoseWindow->Init(result);
}
void UIBattleFinish::SetUpRaidBoss(std::uint32_t result) {
    SetUp(FinishState::RaidBoss, finishRaidBossWindow);
    finishRaidBossWindow->Init(result);
}
void UIBattleFinish::SetUpBossChallenge(bool isWin, bool isTimeUp) {
    SetUp(FinishState::BossChallenge, finishBossChallengeWindow);
    finishBossChallengeWindow->Init(isWin, isTimeUp);
}
void UIBattleFinish::SetUpDailyBoss(std::uint64_t damagePoint, std::uint64_t highestdamagePoint, bool isWin,
                                    bool isTimeUp, bool isLegendary) {
    SetUp(FinishState::DailyBoss, finishDailyBossWindow);
    autoButton->SetActive(!isLegendary);
    finishDailyBossWindow->Init(damagePoint, highestdamagePoint, isWin, isTimeUp, isLegendary);
}
void UIBattleFinish::SetUpTower(std::uint32_t towerCode, std::uint32_t floor, const towerbattle_result_struct& result,
                                bool isWin) {
    SetUp(FinishState::Tower, finishTowerWindow);
    finishTowerWindow->Init(towerCode, floor, result, isWin);
}
void UIBattleFinish::SetUpWar(const DataWarBattleResult& result, bool isWin) {
    SetUp(FinishState::War, finishWarBattleWindow);
    finishWarBattleWindow->Init(result, isWin);
}
void UIBattleFinish::SetupArena(const DataArenaBattleResult& result, bool isWin) {
    SetUp(FinishState::Arena, arenaFinishBattleWindow);
    arenaFinishBattleWindow->Init(result, isWin);
}
void UIBattleFinish::SetUpAreaBoss(bool isWin, const Items& gotItems, const Items& overItems) {
    SetUp(FinishState::AreaBoss, finishAreaBossWindow);
    finishAreaBossWindow->Init(isWin, gotItems, overItems);
}

// ---- Flight

void UIBattleFinish::SetUpEscape() {
    const bool isEnigma = Models::EnigmaModel::Get().isNowEnigmaMode;
    SetUp(isEnigma ? FinishState::EnigmaEscape : FinishState::Escape);
    const auto autopilot = AutopilotManager::GetInstance();
    if (!isEnigma && autopilot && autopilot->IsAutopilotActive() &&
        Config::GetGameConfig().IsAutopilotEscapeOff.value()) {
        Models::AutoMoveModel::Get().Clear(true);
        autopilot->DeactivateAutopilot();
    }
    CommonDialogManager::Open_YesNo(TextOf(isEnigma ? "DIC_RESULT_ESCAPE_INFO_ENIGMA" : "DIC_RESULT_ESCAPE_INFO"),
                                    {this, &UIBattleFinish::Escape}, {this, &UIBattleFinish::Stay});
}
// The battle may have ended meanwhile, and this window shows how.
void UIBattleFinish::Stay() {
    if (state_ == FinishState::Escape || state_ == FinishState::EnigmaEscape)
        Close();
}
void UIBattleFinish::Escape() {
    if (GameMainObject::IsOfflineMode())
        FieldScene::GetInstance()->BattleEnd->RequestLeaveBattle();
    FieldBattles::Escape();
    RealTimeTalkManager::Request(RealTimeTalkManager::BattleEscape);
    Close();
}

// ---- Going on by itself: no, yes, and quickly for those who have earned it

void UIBattleFinish::UpdateAutoButtonSprite() {
    auto& config = Config::GetGameConfig();
    const bool isOn = config.AutoResultButton.value(), isFast = config.AutoResultSpeed.value();
    autoButtonDisabledSprite->SetActive(!isOn);
    autoButtonEnabledSprite->SetActive(isOn && !isFast);
    autoButtonSpeedSprite->SetActive(isOn && isFast);
    const auto autopilot = AutopilotManager::GetInstance();
    autopilotWaits->SetActive(!isOn && autopilot && autopilot->IsAutopilotModeBattle());
}
void UIBattleFinish::OnAutoButtonClick() {
    auto& config = Config::GetGameConfig();
    const bool isOn = config.AutoResultButton.value(), isFast = config.AutoResultSpeed.value();
    const auto flags = Models::UserFlagModel::GetCategory(Models::UserFlagKey::CategoryMenuItem);
    const bool canBeFast = flags && flags->GetFlag(Models::UserFlagKey::IndexSinarioContentsOpenSpeedResult);
    config.AutoResultButton.SetValue(!isOn || (!isFast && canBeFast));
    config.AutoResultSpeed.SetValue(isOn && !isFast && canBeFast);
    UpdateAutoButtonSprite();
    battleWinWindow->SwitchConfirmButtonActive();
}
