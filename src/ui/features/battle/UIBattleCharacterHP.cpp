#include "UIBattleCharacterHP.h"

#include <algorithm>

#include "battle/party/BattleManager.h"
#include "battle/party/BattleOrders.h"
#include "battle/party/BattlePointer.h"
#include "battle/party/MobBattleData.h"
#include "core/settings/Config.h"
#include "engine/AmountText.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/OverWorld.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "field/scene/FieldScene.h"
#include "masterdata/GimmickData.h"
#include "masterdata/MobData.h"
#include "masterdata/PersonTableData.h"
#include "protocol/enum_battle_condition_type.h"
#include "ui/features/battle/HangingMarks.h"
#include "ui/features/battle/UIBattleMarks.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/widgets/ConditionIcons.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIUtility.h"
#include "world/states/BarrierController.h"
#include "world/states/ConditionController.h"

using Condition = Norwend::Network::mission_protocol::enum_battle_condition_type;

static constexpr Vector2 kOutOfSight{0, 5000};  // where nobody sees it

COMPONENT(UIBattleCharacterBarrierGauge);
COMPONENT(UIBattleCharacterHP);
COMPONENT(UIBattleBossHeaderCharacterHP);
COMPONENT(UIBattleNorwendCharacterHP);
COMPONENT(UIBattleRaidCoreHP);
COMPONENT(UIBattleRaidPartsHP);

void UIBattleCharacterBarrierGauge::Follow(const BattleObjectData& target) {
    const auto* barriers = target.BarrierCtrl ? &target.BarrierCtrl->GetBarrierList() : nullptr;
    const bool hasBarrier = barriers && !barriers->empty();
    GetObject().SetActive(hasBarrier);
    if (!hasBarrier)
        return;
    const auto& shown = barriers->rbegin()->second;
    SetMaxValue(static_cast<float>(shown.ResistMaxValue));
    SetNextValue(static_cast<float>(shown.ResistValue));
}

// ---- Whose it is

UIBattleCharacterHP::GaugeType UIBattleCharacterHP::TypeOf(const BattleObjectData& target) const {
    return target.IsEnemy()                        ? GaugeType::GaugeEnemy
           : target.IsSelf() || target.IsSelfMob() ? GaugeType::GaugePlayer
                                                   : GaugeType::GaugeFriend;
}

bool UIBattleCharacterHP::IsImportant() const {
    constexpr std::int32_t kBoss = 1, kLeader = 3;
    return m_target && (m_target->Attribute == kBoss || m_target->Attribute == kLeader);
}

static bool IsInColosseum() {
    const auto field = Norwend::Zoz::FieldScene::GetInstance();
    return field && field->IsColosseumScene();
}

std::string UIBattleCharacterHP::NameOf(const BattleObjectData& target) const {
    if (IsInColosseum())  // levels are equal there
        return target.Name;
    switch (TypeOf(target)) {
        case GaugeType::GaugePlayer:
            return target.Name;
        case GaugeType::GaugeEnemy:
            return FormatText("Lv.{0} {1}", target.Level, target.Name);
        default:
            return "";
    }
}

void UIBattleCharacterHP::SetTarget(BattleObjectData& target) {
    m_target = target;
    targetId_ = target.ObjectID;
    m_preHp = target.NowHp();
    SetConditions({});
    gaugeVanishTimer = 0;
    Restart();
    const GaugeType type = TypeOf(target);
    const bool isEnemy = type == GaugeType::GaugeEnemy;
    if (const auto color = static_cast<std::size_t>(type); color < barColors->size())
        m_gaugeSprite->color = barColors.Get()[color];
    if (const auto color = static_cast<std::size_t>(type); color < nameColors->size())
        UIUtility::SetLabelColor(m_name, nameColors.Get()[color]);
    UIUtility::SetLabelText(m_name, NameOf(target));
    if (attributeSprite && isEnemy)
        attributeSprite->SetAttribute(target.IsGimmick() ? OrEmpty(target.GimmickData()).attribute
                                                         : target.ElementAttribute());
    if (const auto person = target.PersonData(); faceIcon && person)
        faceIcon->Set(person->battleIcon);
    GetObject().SetActive(true);
    const bool isProtected = target.BarrierCtrl && !target.BarrierCtrl->GetBarrierList().empty();
    ShowGauge(IsImportant() || IsAlwaysThere() || isProtected || (isEnemy && IsInColosseum()));  // so cards are named
    ShowConditions();
    UpdateCharacter();
}

void UIBattleCharacterHP::Dormancy() {
    GetObject().SetActive(false);
}

void UIBattleCharacterHP::OnShown() {
    Follow(OverWorld::OnPlace(), &UIBattleCharacterHP::FollowTarget);
}
void UIBattleCharacterHP::FollowTarget() {
    if (m_target)
        Place();
}

// Hidden with all that is around it, as by a story, it goes on with him afterwards.
void UIBattleCharacterHP::OnHidden() {
    if (!GetObject().IsActive())
        m_target = nullptr;
}

// ---- Each frame

void UIBattleCharacterHP::OnFrame() {
    if (!m_target || m_target->IsInPool() || m_target->ObjectID != targetId_)
        return Dormancy();
    UpdateCharacter();
    GaugeBase::OnFrame();
}

void UIBattleCharacterHP::OnUpdateGauge() {
    if (m_warningBar)
        m_warningBar->SetValue(m_gaugeProgress->Value());
}

void UIBattleCharacterHP::UpdateCharacter() {
    UpdateMonitorHP();
    if (gaugeVanishTimer > 0 && (gaugeVanishTimer -= Time::Delta()) <= 0)
        ShowGauge(false);
    SetMaxValue(static_cast<float>(std::max(m_target->MaxHp, 1)));
    SetNextValue(static_cast<float>(m_target->NowHp()));
    if (barrierGauge)
        barrierGauge->Follow(*m_target);
    ShowConditions();
}

// Whoever chooses all of his people means none of them in particular.
static bool IsChosenHimself(const BattleOrders& orders, const BattleObjectData& hero) {
    using State = BattleOrders::TargetState;
    const auto own = orders.OwnCharacters();
    const auto count = [&](State state) {
        return std::ranges::count_if(own, [&](const auto& one) { return orders.StateOf(*one) == state; });
    };
    const auto chosen = count(State::Select);
    return orders.StateOf(hero) == State::Select &&
           (chosen == 1 || chosen + count(State::Death) < std::ranges::ssize(own));
}
bool UIBattleCharacterHP::IsMeant() const {
    const auto battle = BattleManager::GetInstance();
    return battle && (battle->Pointer->HoverCharacter() == m_target || battle->Orders->FocusedCharacter() == m_target ||
                      IsChosenHimself(*battle->Orders, *m_target));
}

// Names tell which enemies have come. Once one is hit his bar matters more, unless he is mighty, and in a crowd so does
// that of his barrier. The player's own people are known by their faces: they have names while he means them.
bool UIBattleCharacterHP::IsNamed() const {
    if (m_target->NowHp() <= 0)
        return false;
    const bool hasBarrier = barrierGauge && barrierGauge->GetObject().IsActive();
    const bool hasBar = GaugeRoot->IsActive() || (hasBarrier && UIBattleMarks::IsCrowded());
    return keepsName || IsImportant() || (m_target->IsEnemy() && !hasBar) || IsMeant();
}

void UIBattleCharacterHP::ShowName() {
    UIUtility::SetActive(m_name, IsNamed());
}

void UIBattleCharacterHP::Place() {
    constexpr float kAbove = 10, kPart = 0.5f;
    const SceneObject& body = m_target->CollisionRootTransform();
    const bool isPart = &body != &m_target->GetObject();  // of a giant, who alone is as tall as his person
    const WorldPlace place(body.Position() + Vector3(0, isPart ? kPart : m_target->UIHeight, 0));
    if (!place.IsSeen(0.1f))
        return GetObject().SetLocalPosition(kOutOfSight);
    const Vector2 at = place.At(GetObject()) + Vector2{0, kAbove};
    const Rect room = Room();
    GetObject().SetLocalPosition(room == Rect{} ? at : HangingMarks::Place(*this, HangingMarks::Rank::Gauge, at, room));
}

Rect UIBattleCharacterHP::Room() const {
    constexpr float kName = 28, kBar = 28, kConditions = 44, kSign = 30;
    const bool isNamed = m_name && m_name->GetObject().IsActive();
    if (!GetObject().IsActive() || (!isNamed && !GaugeRoot->IsActive()))
        return {};
    const auto* bar = m_gaugeProgress->GetObject().Find<Widget>();
    const float name = isNamed ? m_name->PrintedSize().x / 2 : 0;
    const bool hasSecondSign =
        (flyIconSprite && flyIconSprite->GetObject().IsActive()) || (dropIcon && dropIcon->IsActive());
    const float signs = hasSecondSign ? 2 * kSign : kSign;
    const float beside = std::max(name, (bar ? static_cast<float>(bar->Width()) / 2 : 0) + signs);
    const float below = conditions_.empty() ? kBar : kBar + kConditions;
    return {-beside, -below, 2 * beside, below + (isNamed ? kName : 0)};
}

void UIBattleCharacterHP::UpdateMonitorHP() {
    const int hp = m_target->NowHp();
    UIUtility::SetActive(m_warningBar, hp > 0 && static_cast<float>(m_target->PercentageHP()) <= warningPoint);
    const int before = std::exchange(m_preHp, hp);
    if (hp != before)
        ShowGauge(hp > 0);
}

void UIBattleCharacterHP::ShowGauge(bool isShown) {
    const bool isOfOthers = m_target->IsFriendPlayer();
    const bool vanishes = isOfOthers && Norwend::Zoz::Config::GetGameConfig().IsFriendHpNotInfinity.value();
    gaugeVanishTimer = vanishes && isShown ? vanishTimerMax : 0;
    GaugeRoot->SetActive(isShown);
    ShowSigns();
}

bool UIBattleCharacterHP::HasFace() const {
    return !m_target->IsEnemy() && GaugeRoot->IsActive();
}
// Of the fallen nothing is told.
void UIBattleCharacterHP::ShowSigns() {
    constexpr auto kDropsItem = NorwendData::MobData::eSpecialIconType::DeadDropItem;
    const bool isAlive = m_target->NowHp() > 0;
    const GaugeType type = TypeOf(*m_target);
    const bool isEnemy = isAlive && type == GaugeType::GaugeEnemy;
    const auto mob = m_target->mobData();
    ShowName();
    UIUtility::SetActive(objTargetBtn, isEnemy);
    UIUtility::SetActive(iconSpriteLeader, isEnemy && IsImportant());
    UIUtility::SetActive(flyIconSprite, isEnemy && m_target->HeightType() == 1);
    const bool needsStamina = type == GaugeType::GaugePlayer && !IsInColosseum();
    UIUtility::SetActive(iconSpriteStaminaEmpty, isAlive && needsStamina && m_target->IsNoStamina());
    UIUtility::SetActive(dropIcon, isAlive && mob && mob->specialIcon == kDropsItem);
    UIUtility::SetActive(attributeSprite, isEnemy);
    UIUtility::SetActive(faceIcon, isAlive && HasFace() && OrEmpty(m_target->PersonData()).battleIcon);
}

// Only what has changed is built anew. Some conditions are seen on those who have fallen, too.
void UIBattleCharacterHP::ShowConditions() {
    if (!conditionIconList || !m_target->ConditionCtrl || IsAlwaysThere())
        return;
    const auto& controller = *m_target->ConditionCtrl;
    const bool isSeen = m_target->NowHp() > 0 || controller.IsCondition(Condition::invisible) ||
                        controller.IsCondition(Condition::reborn_wait_timer);
    const bool givesWay = UIBattleMarks::IsCrowded() && !IsImportant() && !IsMeant();
    std::vector<Norwend::Zoz::StackedCondition> stacked;
    if (isSeen && !givesWay)
        for (const auto& [type, condition] : controller.StackedConditionDictionary())
            stacked.push_back(condition);
    SetConditions(std::move(stacked));
}
void UIBattleCharacterHP::SetConditions(std::vector<Norwend::Zoz::StackedCondition> conditions) {
    if (!conditionIconList || conditions == conditions_)
        return;
    conditions_ = std::move(conditions);
    conditionIconList->Set(conditions_);
}

// ---- Norwends

void UIBattleNorwendCharacterHP::Place() {
    constexpr float kInset = 130;
    constexpr int kHurt = 40;
    constexpr WorldPlace::Room kUsual{120, 30, 30}, kBetweenClockAndCards{120, 165, 345};
    const WorldPlace place(m_target->GetObject().Position() + Vector3(0, m_target->UIHeight, 0));
    const bool isHurt = m_target->PercentageHP() <= kHurt && m_target->NowHp() > 0;
    const auto& room = IsInColosseum() ? kBetweenClockAndCards : kUsual;
    const bool isSeen = place.IsSeen(0.1f);
    if (!isSeen && !isHurt)
        return GetObject().SetLocalPosition(kOutOfSight);
    const Vector2 at = isSeen ? place.Inside(GetObject(), room) : place.AtBorder(GetObject(), kInset);
    GetObject().SetLocalPosition(HangingMarks::Place(*this, HangingMarks::Rank::Building, at, Room()));
}

void UIBattleNorwendCharacterHP::UpdateCharacter() {
    constexpr int kLow = 41;
    UIBattleCharacterHP::UpdateCharacter();
    HPNumLabel->text = AmountText(m_target->NowHp());
    HPNumLabel->color = m_target->PercentageHP() < kLow ? Color{1, 0.92f, 0.016f, 1} : Color::White();
}

// ---- Giants

std::string UIBattleRaidCoreHP::NameOf(const BattleObjectData& target) const {
    return target.Name;
}

void UIBattleRaidPartsHP::UpdateCharacter() {
    constexpr float kNear = 200, kFar = 300;  // squared metres; between the two it stays as it is
    UIBattleCharacterHP::UpdateCharacter();
    const auto* camera = Camera::Main();
    if (!camera)
        return;
    const float away = (camera->GetObject().Position() - m_target->CollisionRootTransform().Position()).SquaredLength();
    isNear_ = away <= (isNear_ ? kFar : kNear);
    UIUtility::SetActive(objTargetBtn, isNear_ && m_target->NowHp() > 0);
    for (Widget* part : std::initializer_list<Widget*>{spriteBaseGauge.Get(), flyIconSprite.Get()})
        if (part)
            part->SetAlpha(isNear_ ? 1 : 0.5f);
}
