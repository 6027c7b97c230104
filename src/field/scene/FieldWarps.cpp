#include "FieldWarps.h"

#include "app/NorwendSceneManager.h"
#include "core/GameTime.h"
#include "core/constants/WindowTag.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/scene/BattleEntry.h"
#include "field/scene/FieldArrival.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldNotices.h"
#include "field/scene/FieldScene.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "models/dungeon/DungeonResultManager.h"
#include "models/login/UserInfoModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/map/WarpPointModel.h"
#include "models/quest/QuestModel.h"
#include "models/story/StoryMode.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_quest_category.h"
#include "protocol/stack_item_struct.h"
#include "ui/features/hud/UIAreaTimeoutMessageWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/NorwendMoveController.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

FieldWarps::FieldWarps(FieldScene& scene) : scene_(scene) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_response_areamove, &FieldWarps::OnReceiveWarpResult);
    On(&Server::A2C_notify_area_limit_time, &FieldWarps::OnNotifyAreaLimitTime);
    On(&Server::A2C_notify_leave_area_limited_time, &FieldWarps::OnNotifyLeaveAreaLimitedTime);
    On(&Server::A2C_request_quest_failorderwindow, &FieldWarps::ResponceFailOrder);
    OnRefusal(&Server::A2C_response_areamove_with_cost);
}

// ---- Warps

void FieldWarps::RequestWarp(std::uint32_t warpPointId) {
    constexpr double warpIntervalTime = 1;
    if (Time::Now() < nextWarpAt_)
        return;
    nextWarpAt_ = Time::Now() + warpIntervalTime;
    warpProduction_.Stop();
    warpProduction_ = scene_.Start(WarpProduction(warpPointId));
}
// What was to undo it belongs to the old place.
void FieldWarps::Stop() {
    warpProduction_.Stop();
    warpCancel_.Stop();
    autoMoveDelay_.Stop();
}

Routine FieldWarps::WarpProduction(std::uint32_t warpPointId) {
    constexpr double kPatience = 30;
    const auto field = FieldManager::GetInstance();
    const auto self = field->Self;
    const auto norwend = field->Norwends->SelfNorwendFieldData();
    const Ref<NorwendMoveController> mover = norwend ? norwend->GetObject().Find<NorwendMoveController>() : nullptr;
    ScreenHold marks;  // nobody fishes any more, or reads a name
    if (self && mover) {
        self->IsEnable = false;
        WindowManager::Close(WindowTag::Field);
        marks.Want({ScreenState::Hide3DUI});
        mover->SetWarpPosition(self->GetObject().Position());
        co_await NextFrame();
        if (!self)
            co_return;
        self->SetVisible(false);
        co_await NextFrame();
        if (mover)
            co_await mover->RequestWarpAction();
    }
    if (!StoryMode::IsDramaMode) {
        auto& warps = Models::WarpPointModel::Get();
        warps.RequestWarp(warpPointId);
        co_await Until([&] { return !warps.IsUnderWay(); }, kPatience);
    }
    ComeBack();  // an answer or another place would have ended this
}

void FieldWarps::OnReceiveWarpResult() {
    warpProduction_.Stop();
    ComeBack();
}
// The player goes on from here, if he had left already.
void FieldWarps::ComeBack() {
    const auto field = FieldManager::GetInstance();
    if (field->Self && !field->Self->IsEnable && !field->Self->IsVisible)
        warpCancel_ = scene_.Start(WarpProductionCancel());
}
Routine FieldWarps::WarpProductionCancel() {
    constexpr float kSeconds = 7;
    co_await Seconds(kSeconds);
    const auto field = FieldManager::GetInstance();
    if (!field->Self)
        co_return;
    field->Self->IsEnable = true;
    field->Self->SetVisible(true);
    WindowManager::ShowFieldMenu();
    FieldNotices::ShowMenuNotice("DIC_MENU_NOTIFICATION_AUTOMOVE_ROUTE_NOT_FOUND");
}

void FieldWarps::RequestAreaMoveWithCost(std::uint32_t worldAreaCode,
                                         const std::vector<Network::mission_protocol::stack_item_struct>& items) {
    Send([&](Models::SenderClient& sender) { sender.C2A_request_areamove_with_cost(worldAreaCode, items); });
}

// ---- Areas with a time limit

bool FieldWarps::IsOverLimitTime() const {
    return limitTime_ && *limitTime_ < GameTime::Now().ConvertToServerTime();
}
void FieldWarps::OnNotifyAreaLimitTime(std::uint64_t limitTime) {
    limitTime_ = limitTime;
    const std::uint64_t now = GameTime::Now().ConvertToServerTime();
    UpdateLimitTime.Raise(limitTime, now);
    DungeonResultManager::GetInstance()->SetLastTime(limitTime > now ? (limitTime - now + 500) / 1000 : 0, limitTime);
}
bool FieldWarps::IsFighting() const {
    return scene_.IsBattleScene() || scene_.BattleStart->IsBuilding();
}
void FieldWarps::OnNotifyLeaveAreaLimitedTime() {
    if (!IsFighting())
        UIAreaTimeoutMessageWindow::OpenAreaTimeoutMessageWindow();
}
void FieldWarps::ResponseLeaveAreaLimitedTime() {
    Send([](Models::SenderClient& sender) { sender.C2A_response_leave_area_limited_time(0); });
}

// ---- The way goes on

void FieldWarps::StartAutoMoveDelayRequest(float delaySecond, std::optional<std::uint32_t> autoQuestId,
                                           Vector3 targetPoint, bool notify, std::uint64_t targetNpcCode) {
    autoMoveDelay_.Stop();
    autoMoveDelay_ = scene_.Start(AutoMoveDelayRequest(delaySecond, autoQuestId, targetPoint, notify, targetNpcCode));
}
Routine FieldWarps::AutoMoveDelayRequest(float delaySecond, std::optional<std::uint32_t> autoQuestId,
                                         Vector3 targetPoint, bool notify, std::uint64_t targetNpcCode) {
    co_await Seconds(delaySecond);
    if (const auto wait = WaitUIProcessController::GetInstance())
        co_await wait->WaitForNextProcessStart();
    auto& way = Models::AutoMoveModel::Get();
    if (way.IsAutoMoving())
        co_return;  // to where the player has sent him meanwhile
    if (autoQuestId) {
        way.SetAutoQuestId(autoQuestId);
        way.CallAutoMoveAtQuest(false);
    } else {
        way.RequestAutoMove(targetPoint, notify, targetNpcCode);
    }
}

// ---- A quest that had no room

void FieldWarps::ResponceFailOrder(std::uint32_t questCode, std::uint32_t count) {
    const auto quest = questCode && count ? Tables().QuestTable.Find(questCode) : nullptr;
    if (!quest)
        return;
    failOrderData_ = quest;
    failOrderCount_ = count;
    Models::UserInfoModel::Get().IsUpdatedFailOrderData = true;
    if (!scene_.IsBuilding() && !scene_.Arrival->IsOnLoginProcess())
        ShowFailedOrder();
}
void FieldWarps::ShowFailedOrder() {
    if (const auto quest = std::exchange(failOrderData_, nullptr))
        scene_.Start(ShowFailedOrderDialog(quest, failOrderCount_));
}
Routine FieldWarps::ShowFailedOrderDialog(Ptr<const NorwendData::QuestData> quest, std::uint32_t count) {
    using Category = Network::mission_protocol::enum_quest_category;
    auto& user = Models::UserInfoModel::Get();
    const bool isMission = quest->category == Category::mission;
    bool& isNotified = isMission ? user.IsNotifiedMaxMissionNum : user.IsNotifiedMaxQuestNum;
    co_await Until([&] {
        return !NorwendSceneManager::GetInstance()->IsLoading() && !scene_.IsBuilding() &&
               !scene_.Arrival->IsFading() && !StoryMode::IsDramaMode;
    });
    if (std::exchange(isNotified, true) && (isMission || quest->category == Category::sub_quest))
        co_return;
    CommonDialogManager::Open_Ok(
        FormatText(TextOf("DIC_QUEST_FAIL_ORDER_MESSAGE"), TextOf(isMission ? "DIC_MISSION" : "DIC_QUEST"), count));
}

}  // namespace Norwend::Zoz
