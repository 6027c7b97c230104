#include "UIActionButtons.h"

#include "app/GameMainObject.h"
#include "battle/party/BattleManager.h"
#include "battle/party/BattleOrders.h"
#include "core/GameTime.h"
#include "core/constants/EffectID.h"
#include "core/settings/Config.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "field/scene/FieldBattles.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/login/UserInfoModel.h"
#include "protocol/eunm_battle_ai_mode.h"
#include "ui/features/battle/UIBattleFinish.h"
#include "ui/widgets/EffectOver.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIActionEscape);
COMPONENT(UIActionAutoSkillButton);
COMPONENT(UIActionAutoCamera);
COMPONENT(UIActionAllTargetlButton);

using namespace Norwend;
using namespace Norwend::Zoz;
using AiMode = Network::mission_protocol::eunm_battle_ai_mode;

// ---- Escape

void UIActionEscape::OnFirstFrame() {
    startTime_ = GameTime::DateTimeNow();
}
void UIActionEscape::OnWake() {
    if (const auto battle = BattleManager::GetInstance()) {
        battle->OnDontEscapeAction.Add(this, &UIActionEscape::DontEscape);
        battle->OnStartBoss.Add(this, &UIActionEscape::OnStartBoss);
    }
}
// What never allows it stays; what allows it after a while gives way to that alone.
void UIActionEscape::DontEscape(std::uint32_t escapeFlag) {
    const auto type = static_cast<EscapeType>(std::min(escapeFlag, 2u));
    if (escapeType_ == EscapeType::NeverEscape ||
        (escapeType_ == EscapeType::TimeEscape && type != EscapeType::NeverEscape))
        return;
    escapeType_ = type;
    WhyGrey::EnableButton(escapeButton, type == EscapeType::CanEscape,
                          type == EscapeType::TimeEscape ? "DIC_WHY_NO_ESCAPE_YET" : "DIC_WHY_NO_ESCAPE");
}
void UIActionEscape::OnFrame() {
    if (escapeType_ != EscapeType::TimeEscape)
        return;
    const std::int64_t waited = GameTime::DateTimeNow().ToUnixMilliseconds() - startTime_.ToUnixMilliseconds();
    if (waited <= std::int64_t{GameSettingsHelper::BattleCanEscapeTime()} * 1000)
        return;
    Allow();
    PlayEffectOver(EffectID::BattleUiActionEffect, GetObject());
}
void UIActionEscape::OnStartBoss(const NorwendData::BattleTableData& battle) {
    if (!battle.uiDisableType || !battle.escapeFlag)
        Allow();
}
void UIActionEscape::Allow() {
    escapeType_ = EscapeType::CanEscape;
    WhyGrey::EnableButton(escapeButton, true, nullptr);
}
void UIActionEscape::OnClickEscape() {
    WindowManager::CreateAndOpen<UIBattleFinish>([](UIBattleFinish& window) { window.SetUpEscape(); });
}

// ---- Skills by themselves

void UIActionAutoSkillButton::OnShown() {
    explanation->SetActive(false);
    SetButtonMode();
}
void UIActionAutoSkillButton::SetButtonMode() {
    const std::uint32_t mode = Models::UserInfoModel::Get().BattleAiMode;
    enabledButton->SetActive(mode == AiMode::use_skill);
    disabledButton->SetActive(mode == AiMode::no_skill || mode == AiMode::non);
    hasteButton->SetActive(mode == AiMode::haste_skill);
    if (checkIsGetNorwend && !ConditionalExpressionTableHelper::IsConditionalExpression(1))
        GetObject().SetActive(false);
}
void UIActionAutoSkillButton::SwitchAiMode(std::uint32_t mode) {
    if (std::exchange(Models::UserInfoModel::Get().BattleAiMode, mode) == mode)
        return;
    if (!GameMainObject::IsOfflineMode())
        FieldBattles::ChangeAiMode(mode);
    SetButtonMode();
    explaining_.Stop();
    explaining_ = Start(Explain(mode));
}
Routine UIActionAutoSkillButton::Explain(std::uint32_t mode) {
    constexpr float kSeconds = 5;
    explanationLabel->text = TextOf("DIC_BATTLE_AUTO_SKILLS_" + std::to_string(mode));
    explanation->SetActive(true);
    co_await Seconds(kSeconds);
    explanation->SetActive(false);
}
void UIActionAutoSkillButton::OnClickSkillOn() {
    SwitchAiMode(AiMode::use_skill);
}
void UIActionAutoSkillButton::OnClickSkillOff() {
    SwitchAiMode(AiMode::no_skill);
}
void UIActionAutoSkillButton::OnClickSkillHaste() {
    SwitchAiMode(AiMode::haste_skill);
}

// ---- The view

void UIActionAutoCamera::ChangeEnable() {
    const bool isOn = Config::GetGameConfig().IsBattleAutoCamera.value();
    btnEnable->SetActive(isOn);
    btnDisable->SetActive(!isOn);
}
void UIActionAutoCamera::OnClickAutoCamera() {
    auto* camera = CameraUtil::Control<BattleCameraControl>();
    if (!camera)
        return;
    auto& setting = Config::GetGameConfig().IsBattleAutoCamera;
    setting.SetValue(!setting.value());
    camera->IsAutoPositioning = setting.value();
    BattleManager::GetInstance()->Orders->UnfocusCharacter();
    ChangeEnable();
}

// ---- Everybody

void UIActionAllTargetlButton::OnFrame() {
    const auto battle = BattleManager::GetInstance();
    const bool isAnybody = battle && battle->Orders->CanTargeting();
    enabledButton->SetActive(isAnybody);
    disabledButton->SetActive(!isAnybody && battle &&
                              !battle->Orders->OwnCharacters().empty());  // who watches has none
}
void UIActionAllTargetlButton::OnClickAllSelect() {
    const auto battle = BattleManager::GetInstance();
    battle->Orders->RequestDeselectAllCharacter();
    battle->Orders->RequestSelectAllCharacter();
}
void UIActionAllTargetlButton::OnClickAllCancel() {
    BattleManager::GetInstance()->Orders->RequestDeselectAllCharacter();
}
