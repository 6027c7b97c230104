#include "UIAnimaEnhanceWindow.h"

#include <algorithm>

#include "UIAnimaEnhanceChangeCheckPointWindow.h"
#include "UIAnimaEnhanceCheckPoint.h"
#include "UIAnimaEnhanceCheckPointInfoWindow.h"
#include "UIAnimaEnhanceLargeConfirmWindow.h"
#include "UIAnimaEnhanceResultWindow.h"
#include "UIAnimaEnhanceValueWindow.h"
#include "core/constants/EffectID.h"
#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "masterdata/AnimaEnhanceData.h"
#include "masterdata/AnimaEnhanceSkillGroupData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CheckPointType.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "models/equipment/EquipmentInventoryInfo.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "protocol/anima_enhance_result_struct.h"
#include "protocol/enum_effecttype.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIPinchScaler.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAnimaEnhanceWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using NorwendData::CheckPointType;

// ---- Its life

void UIAnimaEnhanceWindow::OnShown() {
    FieldManager::ForceSelfMoveStop(false);
    Follow(pinchScaler->OnPinchStart, &UIAnimaEnhanceWindow::OnPinchStart);
    Follow(pinchScaler->OnPinched, &UIAnimaEnhanceWindow::OnBoardScale);
}
void UIAnimaEnhanceWindow::OnHidden() {
    const auto window = WindowManager::GetWindow<CharacterWindow>();
    if (window && window->IsOpen())
        window->RefreshSkillInfoView();
}

// ---- The board

void UIAnimaEnhanceWindow::Setup(const Model::Character& character) {
    character_ = character;
    const auto& data = OrEmpty(character->Data);
    const auto opened = static_cast<int>(character->OpenedCheckPointsDic.size()),
               all = static_cast<int>(AnimaEnhanceTableHelper::GetAnimaEnhanceDataDic(data.animaEnhanceCode).size()),
               onPage = static_cast<int>(checkPoints.size());
    itemDataIcon->Setup(data);
    progressLabel->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), opened, all);
    pageAmount_ = all / onPage;
    UIUtility::SetActive(stageSelector, pageAmount_ > 1);
    const std::string obstacle = ObstacleAhead();
    obstacleLabel->text = obstacle;
    UIUtility::SetActive(obstacleLabel, !obstacle.empty());
    UIUtility::SetActive(tapHint, obstacle.empty());
    ChangePage(opened / onPage);
}

void UIAnimaEnhanceWindow::ChangePage(int pageIndex) {
    currentPageIndex_ = std::max(std::min(pageIndex, pageAmount_ - 1), 0);
    UIUtility::SetActive(leftArrow, currentPageIndex_ > 0);
    UIUtility::SetActive(rightArrow, currentPageIndex_ < pageAmount_ - 1);
    pageTitleLabel->text = FormatText(TextOf("DIC_ANIMAENHANCE_PAGE_TILTE"), currentPageIndex_ + 1);
    const auto board = AnimaEnhanceTableHelper::GetAnimaEnhanceDataDic(OrEmpty(character_->Data).animaEnhanceCode);
    auto code = static_cast<std::uint32_t>(currentPageIndex_) * static_cast<std::uint32_t>(checkPoints.size());
    const SceneObject* before = startPoint.Get();
    for (auto& shown : checkPoints) {
        const auto data = board.Find(++code);
        UIUtility::SetActive(shown, pageAmount_ && data);
        if (!data)
            continue;
        const auto skill = Model::FindOpened(*character_, code);
        shown.parentAnimaBoard = *animaBoard;
        shown.OnClickEvent = {this, &UIAnimaEnhanceWindow::OnClickCheckPoint};
        shown.Setup(*data, skill, !skill && (code < 2 || Model::FindOpened(*character_, code - 1)), *before);
        before = &shown.GetObject();
    }
}

void UIAnimaEnhanceWindow::OnPinchStart() {
    scaleAtStart_ = animaBoard->LocalScale().x;
}
void UIAnimaEnhanceWindow::OnBoardScale(float scale) {
    animaBoard->SetLocalScale(Vector3::One() * std::clamp(scaleAtStart_ * scale, minScale.Get(), maxScale.Get()));
    scrollView->Press(false);  // two fingers don't drag it
}

// ---- Opening

UIAnimaEnhanceWindow::CheckPoints UIAnimaEnhanceWindow::ClosedUpTo(std::uint32_t checkpointCode) const {
    CheckPoints closed;
    const std::uint32_t board = OrEmpty(character_->Data).animaEnhanceCode;
    for (std::uint32_t code = 1; code <= checkpointCode; ++code)
        if (const auto data = AnimaEnhanceTableHelper::GetAnimaEnhanceData(board, code);
            data && !Model::FindOpened(*character_, code))
            closed.push_back(data);
    return closed;
}

std::string UIAnimaEnhanceWindow::ObstacleAhead() const {
    CheckPoints ahead;
    for (const auto& checkpoint : ClosedUpTo(static_cast<std::uint32_t>(
             AnimaEnhanceTableHelper::GetAnimaEnhanceDataDic(OrEmpty(character_->Data).animaEnhanceCode).size()))) {
        ahead.push_back(checkpoint);
        if (checkpoint->checkpointType == CheckPointType::Large)
            break;
    }
    return !ahead.empty() &&
                   Model::GetOpenCheckPointError(*character_, ahead) < Model::OpenCheckPointError::NotEnoughAnima
               ? Model::GetOpenCheckPointErrorMessage(*character_, ahead)
               : "";
}

// Each large one is opened by itself: its skill has to be chosen.
void UIAnimaEnhanceWindow::OnClickCheckPoint(UIAnimaEnhanceCheckPoint& checkpoint) {
    if (request_.IsRunning())
        return;
    clicked_ = checkpoint.CheckPointData()->checkpointCode;
    if (checkpoint.IsOpened()) {
        if (checkpoint.IsLarge())
            UIAnimaEnhanceCheckPointInfoWindow::OpenFor(character_, *checkpoint.CheckPointData(),
                                                        {this, &UIAnimaEnhanceWindow::RequestChangeCheckPointSkill});
        return;
    }
    const CheckPoints closed = ClosedUpTo(clicked_);
    const bool passesLarge = std::any_of(closed.begin(), closed.end() - 1, [](const auto& data) {
        return data->checkpointType == CheckPointType::Large;
    });
    if (passesLarge)
        return CommonDialogManager::Open_Ok(TextOf("DIC_ANIMAENHANCE_ERROR_NOT_OPEN_LARGE_CHECK_POINT"));
    const UIAnimaEnhanceSmallConfirmWindow::OnConfirm confirm(this, &UIAnimaEnhanceWindow::RequestOpenPoints);
    WindowManager::CreateAndOpen<UIAnimaEnhanceSmallConfirmWindow>(
        checkpoint.IsLarge() ? WindowIndex::AnimaEnhanceLargeConfirmWindow
                             : WindowIndex::AnimaEnhanceSmallConfirmWindow,
        {}, [character = character_, closed, confirm](UIAnimaEnhanceSmallConfirmWindow& window) {
            window.Setup(character, closed, confirm);
        });
}

void UIAnimaEnhanceWindow::RequestOpenPoints(const CheckPoints& requestCheckPoint, std::uint32_t selectedSkillCode) {
    if (!request_.IsRunning())
        request_ = Start(OpenPoints(requestCheckPoint, selectedSkillCode));
}

// One request after the other: they don't name the checkpoint, so that nothing may be asked for after a refusal.
// What has been opened until then is shown.
Routine UIAnimaEnhanceWindow::OpenPoints(CheckPoints points, std::uint32_t selectedSkillCode) {
    character_->BackupCharacterParameterAndSkills();
    CommunicationWaiting::Hold all;
    all.Begin();
    bool hasOpened = false;
    for (const auto& point : points) {
        const auto skills = AnimaEnhanceTableHelper::GetAnimaEnhanceSkillDataList(point->skillGroupId);
        const bool isChosen = point->checkpointType == CheckPointType::Large && selectedSkillCode;
        const std::uint32_t skill = isChosen ? selectedSkillCode : skills.empty() ? 0 : skills[0].passiveSkillCode;
        const auto answer = Model::RequestOpenAnimaEnhanceCheckPoint(character_->Serial, skill);
        co_await answer;
        if (!HasOpened(answer))
            break;
        hasOpened = true;
        DrawLine(*point, skill);
    }
    if (hasOpened)
        co_await ShowChanges();
}

// ---- Another skill

// Equipment may need what the present one allows.
bool UIAnimaEnhanceWindow::CanChangeCheckPointSkill(std::uint32_t currentSkillCode) const {
    using Effect = Norwend::Network::mission_protocol::enum_effecttype;
    const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(currentSkillCode);
    const auto& worn = character_->EquipmentInventoryInfos();
    return OrEmpty(skill).effectType != Effect::sp_equipment_limitbreak ||
           std::none_of(worn.begin(), worn.end(), [this](const auto& piece) {
               return std::int64_t{piece->CurrentAwakeningValue()} >
                      std::int64_t{piece->MaxAwakeningValue()} - character_->ExtraEquipmentLimitBreakCount;
           });
}
void UIAnimaEnhanceWindow::RequestChangeCheckPointSkill(std::uint32_t selectedSkillCode) {
    if (request_.IsRunning())
        return;
    if (!CanChangeCheckPointSkill(Model::FindOpened(*character_, clicked_).value_or(0)))
        return CommonDialogManager::Open_Ok(TextOf("DIC_ANIMAENHANCE_CHANGE_AWAKENING_VALUE_WARNING"));
    request_ = Start(ChangeSkill(selectedSkillCode));
}
Routine UIAnimaEnhanceWindow::ChangeSkill(std::uint32_t selectedSkillCode) {
    character_->BackupCharacterParameterAndSkills();
    CommunicationWaiting::Hold all;
    all.Begin();
    const auto answer = Model::RequestChangeCheckPointSkill(character_->Serial, clicked_, selectedSkillCode);
    co_await answer;
    if (!HasOpened(answer))
        co_return;
    WindowManager::Close(
        {WindowIndex::AnimaEnhanceChangeCheckPointWindow, WindowIndex::AnimaEnhanceCheckPointInfoWindow});
    if (const auto data = AnimaEnhanceTableHelper::GetAnimaEnhanceData(character_->Data->animaEnhanceCode, clicked_))
        DrawLine(*data, selectedSkillCode);
    co_await ShowChanges();
}

// ---- What both have in common

bool UIAnimaEnhanceWindow::HasOpened(const Model::Opening& answer) const {
    if (!answer.Worked())
        return false;
    const auto& [result] = *answer;
    if (result.state)
        CommonDialogManager::Open_Ok(TextOf("DIC_ANIMAENHANCE_FAILED"));
    else
        character_->OpenCheckPointsProcessing(result.character_info.anima_enhance_checkpoints);
    return !result.state;
}

// On the page that is shown.
void UIAnimaEnhanceWindow::DrawLine(const Model::Checkpoint& checkpoint, std::uint32_t skillCode) {
    for (auto& shown : checkPoints) {
        if (!shown.GetObject().IsActive() || shown.CheckPointData()->checkpointCode != checkpoint.checkpointCode)
            continue;
        shown.SetSkillData(skillCode);
        shown.SetNextEffect(false);
        shown.SetOpenState(true, true);
        PlayEffectOver(Norwend::EffectID::RuneOpenEffect, shown, *animaBoard);
    }
    if (boardAnimation)
        boardAnimation->Play();
}
Routine UIAnimaEnhanceWindow::ShowChanges() {
    constexpr float kEffectSeconds = 1;
    BattlePowerNotificationModel::Get().NotifyCharacter(character_->Serial);
    co_await Seconds(kEffectSeconds);
    Setup(character_);
    UIAnimaEnhanceResultWindow::OpenFor(character_);
}

void UIAnimaEnhanceWindow::OnClickLookValue() {
    WindowManager::CreateAndOpen<UIAnimaEnhanceValueWindow>(
        {this, [this](UIAnimaEnhanceValueWindow& window) {
             window.Setup(character_, {this, &Me::OnClickClose}, true);
         }});
}
