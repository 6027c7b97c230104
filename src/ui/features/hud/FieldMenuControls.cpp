#include "FieldMenuControls.h"

#include <array>

#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "field/managers/AutoSearchManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/SelfMovement.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/TextOf.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/TheField.h"
#include "models/chat/ChatLogModel.h"
#include "models/event/EventAchievementModel.h"
#include "models/guide/BeginnerMissionProgressModel.h"
#include "models/inventory/GetRareItemInformationModel.h"
#include "models/login/UserFlagModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/map/FieldMode.h"
#include "models/war/WarHistoryModel.h"
#include "ui/features/achievement/UIEventAchievmentListMenu.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/features/guide/UIBeginnerMissionWindow.h"
#include "ui/features/map/UIMiniMap.h"
#include "ui/features/settings/UIEnelgySavingWindow.h"
#include "ui/features/settings/UIOptionMenuWindow.h"
#include "ui/features/tutorial/UITutorialSkipWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(FieldMenuControls);

static GameConfig& Settings() {
    return Config::GetGameConfig();
}
static std::array<Event<>*, 2> NewsOfChat() {
    auto& log = ChatLogModel::GetChatLog();
    return {&log.WisperUpdated, &log.LogConfirmUpdated};
}

void FieldMenuControls::OnShown() {
    auto& walk = AutoMoveModel::Get();
    Follow(walk.OnAutoMoveStart, &Me::OnAutoMoveStart);
    Follow(walk.OnAutoMoveStop, &Me::OnAutoMoveStop);
    if (const auto autopilot = AutopilotManager::GetInstance()) {
        Follow(autopilot->OnStateChange, &Me::SetAutopilotIndicatorStatus);
        Follow(autopilot->OnWaitingChange, &Me::SetAutopilotIndicatorStatus);
    }
    if (const auto field = FieldManager::GetInstance()) {
        Follow(field->Movement->OnDirectMove, &Me::OnInputDirectMove);
        Follow(field->OnFinishInAreaChange, &Me::ShowAutoSearch);
    }
    if (const auto search = AutoSearchManager::GetInstance())
        Follow(search->OnResult, &Me::ShowAutoSearchResult);
    Follow(EventAchievementModel::Get().OnUpdatedReceivableReward, &Me::ShowEventAchieved);
    Follow(UserFlagModel::Get().OnUpdateTutorialFlags, &Me::OnUpdateTutorialFlags);
    Follow(BeginnerMissionProgressModel::Get().OnAchievedBeginnerMission, &Me::ShowFirstSteps);
    Follow(Settings().AutopilotRange.OnChange, &Me::SetAutopilotIndicatorStatus);
    for (auto* news : NewsOfChat())
        Follow(*news, &Me::UpdateChatBadge);

    UpdateChatBadge();
    ShowAutoMove(walk.IsAutoMoving());
    SetAutopilotIndicatorStatus();
    OnInputDirectMove(true, {}, {}, 0);
    ChangeAutoMoveCameraColor();
    ShowEventAchieved();
    UpdateTutorialSkipBtn();
    getRareItemInformation->SetActive(GetRareItemInformationModel::Get().IsGotRareItem());
    ShowAutoSearch();
    ShowFirstSteps();
    warHistoryRootObject->SetActive(CurrentFieldMode() == FieldMode::War);
}
void FieldMenuControls::OnHidden() {
    if (AutopilotManager::GetInstance())
        AutopilotManager::SaveAutopilotModeConfig();
}

// ---- The autopilot

void FieldMenuControls::SetAutopilotIndicatorStatus() {
    const auto autopilot = AutopilotManager::GetInstance();
    if (!autopilot)
        return;
    const bool isActive = autopilot->IsAutopilotActive();
    AutopilotIndicator->SetActive(isActive);
    AutopilotModeBattleOnObject->SetActive(autopilot->IsAutopilotModeBattle());
    AutopilotModeMaterialOnObject->SetActive(autopilot->IsAutopilotModeMaterial());
    if (!isActive)
        return;
    ShowAutoMove(false);
    AutopilotIndicatorLabel->text =
        TextOf("DIC_FIELD_AUTOPILOT_INDICATOR_MESSAGE_" + std::to_string(Settings().AutopilotRange.value()));
    std::string reason = autopilot->Autopilot ? autopilot->Autopilot->WhyWaiting() : "";
    if (reason.empty() && autopilot->IsAutopilotModeBattle() && !Settings().AutoResultButton.value())
        reason = TextOf("DIC_FIELD_AUTOPILOT_STOPS_AT_VICTORY");
    autopilotWaitingLabel->text = reason;
    autopilotWaitingLabel->GetObject().SetActive(!reason.empty());
}

void FieldMenuControls::SetAutopilotMode(bool battle, bool material) {
    using Mode = AutopilotComponent;
    const auto self = TheField::Self();
    const auto autopilot = AutopilotManager::GetInstance();
    if (!autopilot || !self)
        return;
    const std::uint32_t mode = (battle ? Mode::Battle : 0) | (material ? Mode::Material : 0);
    if (autopilot->Mode() & ~mode) {  // what is switched off ends at once
        FieldManager::AbortAutopilot();
        FieldManager::ForceSelfMoveStop(false);
    }
    if (!mode)
        return;
    autopilot->ActivateAutopilot(self->GetObject(), mode, {});
    AutopilotManager::SaveAutopilotModeConfig();
}
void FieldMenuControls::OnClickAutopilotModeBattleSwitch() {
    if (const auto autopilot = AutopilotManager::GetInstance())
        SetAutopilotMode(!autopilot->IsAutopilotModeBattle(), autopilot->IsAutopilotModeMaterial());
}
void FieldMenuControls::OnClickAutopilotModeMaterialSwitch() {
    if (const auto autopilot = AutopilotManager::GetInstance())
        SetAutopilotMode(autopilot->IsAutopilotModeBattle(), !autopilot->IsAutopilotModeMaterial());
}
void FieldMenuControls::OnClickAutopilotOff() {
    FieldManager::AbortAutopilot();
}
void FieldMenuControls::OnClickOpenAutopilotOption() {
    AutopilotManager::StopAndTell();
    UIOptionMenuWindow::Show(UIOptionMenuWindow::OptionTabType::AutoPilotSetting);
}

// ---- A walk that the game makes

void FieldMenuControls::ShowAutoMove(bool isWalking) {
    autoMoveStopButton->SetActive(isWalking);
    autoUIDeleteButton->SetActive(isWalking);
}
void FieldMenuControls::OnAutoMoveStart(AutoMoveModel&) {
    const auto autopilot = AutopilotManager::GetInstance();
    const bool isOwnWalk = !autopilot || !autopilot->IsAutopilotActive();
    ShowAutoMove(isOwnWalk);
    if (!autopilot)
        return;
    autopilot->IsUIDelete &= isOwnWalk;
    if (autopilot->IsUIDelete)  // as during the last one
        WindowManager::CreateAndOpen(WindowIndex::SnsPhotoAutoMoveWindow);
}
void FieldMenuControls::OnClickAutoMoveOff() {
    FieldManager::ForceSelfMoveStop(false);
    auto& walk = AutoMoveModel::Get();
    walk.Clear(true);
    walk.CancelHabitatAutoMove();
    ShowAutoMove(false);
}
void FieldMenuControls::OnClickAutoUIDelete() {
    WindowManager::CreateAndOpen(WindowIndex::SnsPhotoAutoMoveWindow);
    if (const auto autopilot = AutopilotManager::GetInstance())
        autopilot->IsUIDelete = true;
}

// ---- The camera

void FieldMenuControls::ChangeAutoMoveCameraColor() {
    const bool follows = Settings().IsFieldCameraTraceUnit.value();
    autoMoveCameraButtonOn->SetActive(follows);
    autoMoveCameraButtonOff->SetActive(!follows);
}
void FieldMenuControls::OnClickAutoMoveCamera() {
    const bool follows = Settings().IsFieldCameraTraceUnit.value();
    if (!follows && Settings().IsSwipeFieldMove.value() && Settings().IsSwipeFieldMoveCheck.value()) {
        WindowManager::CreateAndOpen(WindowIndex::DirectMoveCameraCheckWindow);
        return;
    }
    Settings().IsFieldCameraTraceUnit.SetValue(!follows);
    ChangeAutoMoveCameraColor();
}
void FieldMenuControls::OnClickCameraPositionRefresh() {
    UIMiniMap::LookAhead();
}

// ---- The stick, which lies under the finger that holds it

void FieldMenuControls::UpdateMovePadStatus() {
    if (!Settings().IsSwipeFieldMove.value())
        transDirectMovePadRoot->SetActive(false);
}
void FieldMenuControls::OnInputDirectMove(bool released, Vector2 origin, Vector2 direction, float power) {
    transDirectMovePadRoot->SetActive(!released && Settings().IsSwipeFieldMove.value());
    if (released)
        return;
    transDirectMovePadRoot->SetLocalPosition(Interface::FromScreen(*transDirectMovePadRoot->GetParent(), origin));
    const auto field = FieldManager::GetInstance();
    const Vector2 finger = origin + direction * (power * field->ManagerInfo.DirectMoveInputAreaMax);
    transDirectMovePad->SetLocalPosition(Interface::FromScreen(*transDirectMovePadRoot, finger));
}

// ---- Small buttons

static void Toggle(WindowIndex index) {
    const auto window = WindowManager::GetWindow(index);
    if (window && window->IsOpen())
        WindowManager::Close(index);
    else
        WindowManager::CreateAndOpen(index);
}
void FieldMenuControls::OnClickEmotion() {
    Toggle(WindowIndex::EmotionWindow);
}
void FieldMenuControls::OnClickChat() {
    UIChatWindow::ToggleChatWindow();
}
void FieldMenuControls::UpdateChatBadge() {
    const auto& log = ChatLogModel::GetChatLog();
    chatNotificationControler->SetVisible(log.ShouldShowBadgeWhisper() || log.ShouldShowBadgeAnyOne());
}
void FieldMenuControls::OnClickFieldParty() {
    WindowManager::CloseLastOpenWindow();
    WindowManager::CreateAndOpen(WindowIndex::FieldPartyWindow);
}
void FieldMenuControls::ShowEventAchieved() {
    const auto& events = EventAchievementModel::Get();
    eventAchievedObject->SetActive(EventAchievementModel::IsOpen());
    eventAchievedBadge->SetVisible(events.HasRecipt(0));
}
void FieldMenuControls::OnClickEventAchieved() {
    UIEventAchievmentListMenu::OpenList();
}
void FieldMenuControls::OnClickBeginnerMission() {
    WindowManager::CreateAndOpen<UIBeginnerMissionWindow>([](UIBeginnerMissionWindow& window) { window.Setup(); });
}
void FieldMenuControls::OnClickGetRareItemInformation() {
    GetRareItemInformationModel::Get().CallGetRareItemWindow();
    getRareItemInformation->SetActive(false);
    ShowAutoSearchResult();
}
// What the Norwend can do is known once the player has arrived.
void FieldMenuControls::ShowAutoSearch() {
    AutoSearchModeStartObject->SetActive(AutoSearchManager::CanUseAutoSearch());
    ShowAutoSearchResult();
}
// In the place of the rare finds, which come first.
void FieldMenuControls::ShowAutoSearchResult() {
    const auto search = AutoSearchManager::GetInstance();
    autoSearchResultButton->SetActive(search && search->HasAutoSearchResult() && !getRareItemInformation->IsActive());
}
void FieldMenuControls::OnClickAutoSearchResult() {
    if (const auto search = AutoSearchManager::GetInstance())
        search->RequestOpenResultUI();
    autoSearchResultButton->SetActive(false);
}
void FieldMenuControls::OnClickAutoSearchStart() {
    AutopilotManager::StopAndTell();
    AutoSearchManager::RequestOpenDetailUI();
}
void FieldMenuControls::OnClickWarHistory() {
    WarHistoryModel::Get().RequestSelected();
}
void FieldMenuControls::OnClickEnelgySaving() {
    const Callback<> open(this, [] {
        WindowManager::CreateAndOpen<UIEnelgySavingWindow>([](UIEnelgySavingWindow& window) { window.Setup(); });
    });
    CommonDialogManager::Open_OkCancel(TextOf("DIC_ENELGYSAVING_QUESTION"), open, {});
}

// The server says once that lotteries are open. Who looks at the game menu learns it later.
void FieldMenuControls::OnUpdateTutorialFlags(UserFlagCategory& flags) {
    UpdateTutorialSkipBtn();
    constexpr auto kUnlocked = UserFlagKey::IndexTutorialUnlockGacha;
    const auto menu = WindowManager::GetWindow(WindowIndex::GameMenu);
    if (!flags.GetFlag(kUnlocked) || (menu && menu->IsOpen()))
        return;
    UserFlagModel::UpdateBit(UserFlagKey::CategoryTutorial, kUnlocked, false);
    if (FieldNorwends::HasNorwend())
        WindowManager::CreateAndOpen(WindowIndex::LotteryUnlockWindow);
}

void FieldMenuControls::ShowFirstSteps() {
    beginnerMissionButtonObj->SetActive(BeginnerMissionProgressModel::IsChallengingBeginnerMission() ||
                                        BeginnerMissionProgressModel::IsDisplayableTerm());
}

// Some steps of the story may be skipped, once their condition holds.
void FieldMenuControls::UpdateTutorialSkipBtn() {
    constexpr std::uint64_t kStep = 50;
    const std::int64_t step = UserFlagModel::GetCategory("FLAG_CATEGORY_SINARIO")->GetValue(kStep);
    tutorialSkipBtnObject->SetActive(
        CurrentFieldMode() != FieldMode::Dungeon && step >= 1 && step <= 4 &&
        ConditionalExpressionTableHelper::IsConditionalExpression(static_cast<std::uint32_t>(step) + 110));
}
void FieldMenuControls::OnClickTutorialSkipBtn() {
    UITutorialSkipWindow::OpenWindow();
}
