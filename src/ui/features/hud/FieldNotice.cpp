#include "FieldNotice.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ShortAbsence.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "engine/Until.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldScene.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "models/GameDateTimeManager.h"
#include "models/map/WarpPointModel.h"
#include "models/quest/QuestTexts.h"
#include "protocol/enum_event_type.h"
#include "ui/features/dungeon/UIInstanceDungeonNotificationWindow.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/InTheWay.h"
#include "ui/windows/ReadingTime.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIFieldSightNotification);
COMPONENT(UIFieldWarpNotification);
COMPONENT(UIFieldAchievementNotification);
COMPONENT(UIFieldMaterialNotification);
COMPONENT(UIFieldMaterialNewPopNotification);
COMPONENT(UIFieldQuestClearNotification);

// ---- What all have in common

static float SecondsToRead(const SceneObject& part) {
    std::string text;
    for (const Label* label : part.FindAllBelow<Label>())
        if (label->GetObject().IsActiveInHierarchy())
            text += label->text;
    return SecondsToRead(text);
}
Routine ShowOnce(Ref<SceneObject> part, float seconds, bool* isSeen, bool (*isCovered)()) {
    constexpr float kFade = 0.25f;
    const double begun = Time::Now();
    part->SetActive(true);
    seconds = std::max(seconds, SecondsToRead(*part));
    TweenAlpha::Begin(*part, 0, 0);
    TweenAlpha::Begin(*part, kFade, 1);
    co_await Until([&] { return isCovered() || Time::Now() >= begun + seconds; });
    *isSeen = Time::Now() - begun > seconds / 2;
    if (!isCovered()) {
        TweenAlpha::Begin(*part, kFade, 0);
        co_await Seconds(kFade);
    }
    part->SetActive(false);
    if (!*isSeen)
        co_await Until([&] { return !isCovered(); });
}

bool IsViewTaken() {
    const auto news = WindowManager::GetWindow<UIInstanceDungeonNotificationWindow>();
    return (news && news->IsTelling()) || WindowManager::IsActiveWindow(IsInTheWay);
}

void FieldNotice::Begin(const Shared<Notification>& data, const Finish& finish) {
    showing_.Stop();
    BeginNotification(data, finish);
    if (IsShown())
        showing_ = Start(Show());
    else
        FinishNotification();
}
Routine FieldNotice::Show() {
    for (bool isSeen = false; !isSeen;)
        co_await ShowOnce(root, duration, &isSeen);
    OnRead();
    FinishNotification();
}
void FieldNotice::Stop() {
    showing_.Stop();
    if (root)  // it goes first when all of it does
        root->SetActive(false);
    FinishNotification();
}

template <class N, class Notice, class Play, class... Data>
static void Enqueue(Notice* notice, Play play, Data&&... data) {
    if (const auto notices = UINotificationManager::GetInstance())
        notices->Add<N>(typename N::OnPlay(notice, play), {notice, &FieldNotice::Stop}, std::forward<Data>(data)...);
}

// ---- Places

void UIFieldSightNotification::StartFieldSightNotification(const std::string& areaName) {
    labelName->text = areaName;
    Tell();
}
void UIFieldSightNotification::Tell() {
    isUntold_ = isQueued_ = true;
    Enqueue<Manager::NotificationFieldSight>(this, [this](const auto& data, const Finish& finish) {
        isQueued_ = false;
        Begin(data, finish);
    });
}
void UIFieldSightNotification::OnShown() {
    if (isUntold_ && !isQueued_)
        Tell();
}
void UIFieldSightNotification::OnHidden() {
    FieldNotice::OnHidden();
    isUntold_ &= ShortAbsence::IsOf(&GetObject());
}

void UIFieldWarpNotification::OnShown() {
    Follow(WarpPointModel::Get().OnReceiveAddWarpPoint, &UIFieldWarpNotification::OnReceiveAddWarpPoint);
}
void UIFieldWarpNotification::OnReceiveAddWarpPoint(const NorwendData::WarpPointData& point) {
    Enqueue<Manager::NotificationFieldWarp>(
        this,
        [this](std::int32_t, const Ptr<const NorwendData::WarpPointData>& row, const auto& data, const Finish& finish) {
            newPointLabel->text =
                FormatText(TextOf("DIC_MENU_NOTIFICATION_REGIST_NORWENDPOST_MESSAGE_FORMAT1"), row->name.Str());
            Begin(data, finish);
        },
        -1, Ptr<const NorwendData::WarpPointData>(&point));
}

// ---- Achievements

void UIFieldAchievementNotification::OnShown() {
    Follow(AchievementModel::Get().OnUnlockNotify, &UIFieldAchievementNotification::OnUnlock);
}
void UIFieldAchievementNotification::OnUnlock(std::string message, Manager::Category category) {
    Enqueue<Manager::NotificationAchievement>(
        this,
        [this](const std::string& text, Manager::Category kind, const auto& data, const Finish& finish) {
            achivementTitleLabel->text = TextOf(kind == Manager::Category::BeatGuide ? "DIC_FIELD_ACHIEVEMENT_BEAT_GET"
                                                                                     : "DIC_FIELD_ACHIEVEMENT_GET");
            achivementLabel->text = text;
            Begin(data, finish);
        },
        std::move(message), category);
}

// ---- Materials

void UIFieldMaterialNotification::SetMaterialLabel(const std::string& materialName, std::uint32_t count,
                                                   const Manager::Item& item, const std::string& boostName) {
    Enqueue<Manager::NotificationMaterial>(
        this,
        [this](const std::string& name, std::uint32_t number, const Manager::Item& material, const std::string& boost,
               const auto& data, const Finish& finish) {
            uiIcon->Setup(material);
            materialNotificationLabel->text = FormatText(TextOf("DIC_MENU_NOTIFICATION_MATERIAL_GET"), name, number);
            boostItemLabel->text = boost;
            Begin(data, finish);
        },
        materialName, count, item, boostName);
}

static std::string WhereMaterialsGrow() {
    const auto blocks = BlockManager::GetInstance();
    const auto scene = FieldScene::GetInstance();
    const bool isHere = blocks && std::ranges::any_of(blocks->ActiveEventLocationList, [](const auto& location) {
                            return location->IsOpen(Norwend::Network::mission_protocol::enum_event_type::material);
                        });
    return isHere && scene ? FormatText(TextOf("DIC_FIELD_NEW_MATERIALS"), scene->GetCurrentBlockName())
                           : TextOf("DIC_FIELD_NEW_MATERIALS_ELSEWHERE");
}
void UIFieldMaterialNewPopNotification::OnFrame() {
    const auto clock = GameDateTimeManager::GetInstance();
    if (!clock || clock->Pause)  // a story's time isn't that of the field
        return;
    const int hour = clock->NowHour();
    if (hour < std::exchange(lastHour, hour))
        Enqueue<Manager::NotificationNewMaterial>(this, [this](const auto& data, const Finish& finish) {
            placeLabel->text = WhereMaterialsGrow();
            Begin(data, finish);
        });
}

// ---- Quests

void UIFieldQuestClearNotification::Add(const NorwendData::QuestData& quest) {
    Enqueue<Manager::NotificationQuestClear>(
        this,
        [this](const Shared<QuestInfo>& info, const std::optional<float>&, const auto& data, const Finish& finish) {
            questNameLabel->text = QuestTexts::Name(*info->QuestData);
            const auto effects = EffectRootController::FindEffectRoot();
            if (const auto effect = static_cast<int>(info->QuestData->endEffect); effect && effects)
                effects->CreateOneShotUIEffect(effect, false, 0, 0, 1, {});
            Begin(data, finish);
        },
        Shared<QuestInfo>::Make(QuestInfo::Record{}, quest), std::optional<float>());
}
