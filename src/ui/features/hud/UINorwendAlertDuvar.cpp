#include "UINorwendAlertDuvar.h"

#include <algorithm>

#include "characters/actions/ActionIds.h"
#include "core/NetworkManager.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/PointerRouter.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldTouch.h"
#include "masterdata/TextOf.h"
#include "models/TheField.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/map/AutoMoveModel.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/NpcFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UINorwendAlertDuvar);

// ---- For others

static Ref<UINorwendAlertDuvar> Duvar() {
    return WindowManager::GetWindow<UINorwendAlertDuvar>();
}
UINorwendAlertDuvar::ViewType UINorwendAlertDuvar::GetViewType() {
    const auto duvar = Duvar();
    return duvar && duvar->IsOpen() ? duvar->viewType : ViewType::None;
}
bool UINorwendAlertDuvar::IsAsking() {
    const auto duvar = Duvar();
    return duvar && duvar->IsOpen() && duvar->isReminding_;
}
void UINorwendAlertDuvar::ShowWaitDuvar() {
    if (const auto duvar = Duvar())
        duvar->ShowDuvar(TextOf("DIC_NORWEND_DUVAR_MSG_WAIT"));
}
bool UINorwendAlertDuvar::TellIfBattleWaits() {
    const bool isWaiting = IsBattleEventStacked();
    if (isWaiting)
        ShowWaitDuvar();
    return isWaiting;
}

// Only while the player can't see for himself.
bool UINorwendAlertDuvar::IsEventActive() {
    return WindowManager::IsActivedMenu() || FieldScene::IsPlayingSpecialScene();
}
Ref<UINorwendAlertDuvar> UINorwendAlertDuvar::WhileSpeaking() {
    const auto duvar = Duvar();
    return duvar && duvar->IsOpen() && IsEventActive() ? duvar : nullptr;
}

bool UINorwendAlertDuvar::Stack(const char* textKey, std::uint32_t objectId, std::uint32_t eventId) {
    const auto duvar = WhileSpeaking();
    if (!duvar)
        return false;
    duvar->touchObjectID.reset();
    duvar->Show(TextOf(textKey), ViewType::Event, 0);
    StopMove();
    duvar->stackEvents.emplace_back(objectId, eventId);
    return true;
}
bool UINorwendAlertDuvar::StackMoveDuvar(std::uint32_t objectId, std::uint32_t eventId) {
    return Stack("DIC_NORWEND_DUVAR_MSG_MOVE", objectId, eventId);
}
bool UINorwendAlertDuvar::StackEventDuvar(std::uint32_t objectId, std::uint32_t eventId) {
    return Stack("DIC_NORWEND_DUVAR_MSG_EVENT", objectId, eventId);
}
static bool IsPost(const FieldObjectData& one) {
    const auto* npc = dynamic_cast<const NpcFieldData*>(&one);
    return npc && npc->IsNorwendPost;
}
bool UINorwendAlertDuvar::StackObjectTouchDuvar(std::uint32_t objectId) {
    const auto duvar = WhileSpeaking();
    if (!duvar)
        return false;
    const auto one = FieldManager::GetFieldData(objectId);
    const auto& dungeon = InstanceDungeonModel::Get();
    const bool onlyWatches = dungeon.IsNowInstanceDungeon() && dungeon.IsSpectateMode;
    if (IsEventStacked() || !one || (one->IsEnemy() && onlyWatches) || IsPost(*one))
        return true;  // one thing at a time, no battle for who only watches, and a post has nothing to say
    if (!one->IsEnemy())
        duvar->Show(FormatText(TextOf("DIC_NORWEND_DUVAR_MSG_NPC"), one->Name), ViewType::Event, 0);
    else
        duvar->Show(TextOf(dungeon.IsNowInstanceDungeon() ? "DIC_NORWEND_DUVAR_MSG_BATTLE_DUNGEON"
                                                          : "DIC_NORWEND_DUVAR_MSG_BATTLE"),
                    ViewType::Battle, duvar->battleCloseTime);
    if (one->IsEnemy())
        WindowManager::Close({WindowIndex::LotteryWindow, WindowIndex::RealTimeTalkBalloon});
    StopMove();
    duvar->touchObjectID = objectId;
    return true;
}

// Who is on his way to a quest goes on afterwards.
void UINorwendAlertDuvar::StopMove() {
    auto& way = AutoMoveModel::Get();
    const auto quest = way.autoQuestId();
    way.isEndDramaQuestAutoMove |= quest.has_value();
    FieldManager::ForceSelfMoveStop(true);
    way.SetAutoQuestId(quest);
}

// ---- His balloon

void UINorwendAlertDuvar::SetUp(Ptr<const NorwendData::IconData> iconData) {
    Open();
    characterIcon->Set(iconData);
    isReminding_ = false;
    reminder_.reset();                            // he may have been there meanwhile
    if (stackEvents.empty() && !touchObjectID) {  // else he goes on with what waits
        viewType = ViewType::None;
        animCloseTme = 0;
        balloon->SetActive(false);
    }
    warpPoints.clear();
    questCharas.clear();
    const auto field = FieldManager::GetInstance();
    if (!field)
        return;
    for (const auto& [id, one] : field->CharacterList) {
        auto* npc = dynamic_cast<NpcFieldData*>(one.Get());
        if (npc && npc->IsNorwendPost && npc->IdleActionID != ACTION_ID::F_WARPPOINT_OPENED)
            warpPoints.emplace_back(npc);
        if (npc && npc->HasDisplayQuest &&
            npc->CurrentProgressInfo.QuestProgress == NpcFieldData::QuestProgressType::ACCEPT)
            questCharas.emplace_back(npc);
    }
}
void UINorwendAlertDuvar::Close() {
    if (stackEvents.empty() && !touchObjectID)  // they are still to be reported
        WindowBase::Close();
}

void UINorwendAlertDuvar::Show(const std::string& text, ViewType type, float closeTime, const GoTo& goTo) {
    viewType = type;
    isReminding_ = false;
    animCloseTme = closeTime;
    goTo_ = goTo;
    objAutoBtn->SetActive(type == ViewType::Post || type == ViewType::Quest);
    timerLabel->GetObject().SetActive(type == ViewType::Battle);
    closeButton->SetActive(type < ViewType::Battle);
    goToBtn->GetObject().SetActive(static_cast<bool>(goTo));
    ShowDuvar(text);
}
// Others fall silent meanwhile.
void UINorwendAlertDuvar::ShowDuvar(const std::string& text) {
    WindowManager::Close(WindowIndex::RealTimeTalkBalloon);
    balloon->SetActive(true);
    textLabel->text = text;
    untilRead_ = autoCloseTime;
}
void UINorwendAlertDuvar::Remind(const std::string& text, const Callback<>& goTo, const Callback<>& onRead) {
    reminder_ = {text, goTo, onRead};
}
void UINorwendAlertDuvar::StartReminders(Routine reminders) {
    reminders_.Stop();
    reminders_ = Start(std::move(reminders));
}
bool UINorwendAlertDuvar::IsRoomInFront() {
    constexpr Vector2 kCorner{1, 1};  // where there are no buttons
    const auto room = WindowManager::GetWindow<WindowBase>(WindowIndex::NorwendFacilityEdit);
    const auto* touched = PointerRouter::ObjectAt(kCorner);
    return room && touched && touched->IsBelow(room->GetObject());
}
void UINorwendAlertDuvar::ShowReminder() {
    constexpr float kToRead = 2.5f;
    if (isReminding_ && animCloseTme <= autoCloseTime - kToRead)
        EndReminder();
    if (isReminding_ && !IsRoomInFront()) {
        isReminding_ = false;  // he comes back to what he hasn't read
        return Clear();
    }
    if (!reminder_ || viewType != ViewType::None || animCloseTme > 0 || !IsRoomInFront())
        return;
    Show(reminder_->text, ViewType::None, autoCloseTime, reminder_->goTo);
    isReminding_ = true;
}
void UINorwendAlertDuvar::EndReminder() {
    if (const auto read = std::exchange(reminder_, std::nullopt))
        read->onRead();
}
void UINorwendAlertDuvar::Clear() {
    if (std::exchange(isReminding_, false))
        EndReminder();
    SendTouch();
    balloon->SetActive(false);
    if (stackEvents.empty())
        viewType = ViewType::None;
    animCloseTme = 0;
}
void UINorwendAlertDuvar::OnClickStopMove() {
    FieldManager::ForceSelfMoveStop(false);
    Clear();
}
void UINorwendAlertDuvar::OnClickGoTo() {
    const GoTo goTo = goTo_;
    Clear();
    goTo();
}

// ---- What he waits for

void UINorwendAlertDuvar::SendTouch() {
    const auto touched = std::exchange(touchObjectID, std::nullopt);
    const auto field = FieldManager::GetInstance();
    const auto one = touched ? FieldManager::GetFieldData(*touched) : nullptr;
    if (one && field->Self && !UITutorialControl::HoldsWorld())
        field->Touches->SendBlockObjectTouchCore(*field->Self, *one);
}
void UINorwendAlertDuvar::Release() {
    for (const auto& [object, event] : std::exchange(stackEvents, {}))
        FieldTouch::SendRectTouch(object, event);
    AutoMoveModel::Get().CallAutoMoveWhenCloseDrama();
    Clear();
    WindowBase::Close();
}

bool UINorwendAlertDuvar::TellOfArrival(Npcs& npcs, const char* textKey, ViewType type) {
    const Vector3 here = FieldManager::GetInstance()->Self->GetObject().Position();
    const auto near = std::find_if(npcs.begin(), npcs.end(), [&](const auto& npc) {
        return npc && Distance(npc->GetObject().Position(), here) < serchRange;
    });
    if (near == npcs.end())
        return false;
    npcs.erase(near);
    Show(TextOf(textKey), type, autoCloseTime);
    return true;
}

void UINorwendAlertDuvar::OnFrame() {
    const bool isActive = IsEventActive();
    if (!isActive && viewType >= ViewType::Battle)
        return Release();
    const auto self = TheField::Self();
    if (isActive && viewType == ViewType::None && animCloseTme <= 0 && self && AutoMoveModel::Get().IsAutoMoving() &&
        !TellOfArrival(warpPoints, "DIC_NORWEND_DUVAR_MSG_POST", ViewType::Post))
        TellOfArrival(questCharas, "DIC_NORWEND_DUVAR_MSG_QUEST", ViewType::Quest);
    if (isActive)
        ShowReminder();
    if (animCloseTme <= 0) {  // what he holds back waits on without his words
        if ((untilRead_ -= Time::Delta()) <= 0)
            balloon->SetActive(false);
        return;
    }
    animCloseTme -= Time::Delta();
    constexpr float kEarlier = 0.8f;  // the last second is a short one: at 0 it happens
    timerLabel->text = std::to_string(static_cast<int>(std::max(animCloseTme, 0.0f) + kEarlier));
    if (animCloseTme <= 0)
        Clear();
}
