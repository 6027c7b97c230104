#include "UIBattleMarks.h"

#include <algorithm>

#include "core/assets/ResourceStore.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "masterdata/MOB_TYPE.h"
#include "masterdata/MobData.h"
#include "masterdata/lookups/Battles.h"

COMPONENT(UIBattleMarks);

using Norwend::Zoz::ResourceStore;

void UIBattleMarks::Create(SceneObject& parent) {
    const auto store = ResourceStore::Instance();
    const std::string path = "UI/Parts_Battle/Prefab/UIBattleMarks.prefab";
    const auto layout = isValid() ? nullptr
                        : store   ? store->LoadResource<Prefab>(path)
                                  : std::dynamic_pointer_cast<Prefab>(Assets::Load(path));
    if (layout)
        layout->Make(parent);
}

// ---- Fighters

void UIBattleMarks::Follow(BattleObjectData& one) {
    constexpr std::int32_t kBoss = 1;
    SceneObject& parent = GetObject();
    const auto mob = one.mobData();
    const auto type = mob ? mob->mobType : std::nullopt;
    if (one.IsNorwend() || one.ObjectType == ObjectType::SpecialGimmick) {
        norwendGauges_.Next(parent).SetTarget(one);
    } else if (!one.IsBone && one.ObjectType != ObjectType::Item) {
        if (one.Attribute == kBoss) {
            bossGauges_.Next(parent).SetTarget(one);
        } else if (type == NorwendData::MOB_TYPE::CORE) {
            coreGauges_.Next(parent).SetTarget(one);
        } else if (type == NorwendData::MOB_TYPE::PARTS) {
            partGauges_.Next(parent).SetTarget(one);
        } else {
            gauges_.Next(parent).SetTarget(one);
        }
    }
    if (!one.IsBone)
        indicators_.Next(parent).SetTarget(one);
}

void UIBattleMarks::ShowItem(BattleObjectData& carrier, std::uint32_t itemCode) {
    if (const auto item = Norwend::Zoz::BattleItemTableHelper::GetBattleItemData(itemCode))
        items_.Next(GetObject()).Show(carrier, *item);
}

void UIBattleMarks::Clear() {
    for (auto* child : GetObject().Children())
        if (child->Find<GaugeBase>() || child->Find<UIBattleCharacterIndicator>() ||
            child->Find<UIBattleDamageNumber>() || child->Find<UIBattleItemIcon>())
            child->SetActive(false);
}

bool UIBattleMarks::IsCrowded() {
    const auto marks = GetInstance();
    return marks && marks->isCrowded_;
}

// Names need not be exact to the frame.
void UIBattleMarks::OnLateFrame() {
    constexpr int kEach = 4;
    constexpr float kRoom = 95;  // of the screen's width, for each of them
    if (Time::Frame() % kEach)
        return;
    const auto fighters = std::ranges::count_if(gauges_.all, [](const auto& one) {
        const auto* target = one ? one->Target() : nullptr;
        return target && target->NowHp() > 0;
    });
    const auto* screen = InterfaceRoot::Above(GetObject());
    isCrowded_ = screen && static_cast<float>(fighters) * kRoom > screen->Size().x;
    for (const auto* pool : {&gauges_, &bossGauges_})
        for (const auto& one : pool->all)
            if (one && one->Target())
                one->ShowName();
}

// ---- Numbers

// A crowd doesn't make more and more of them: the one that has been seen longest begins anew.
UIBattleDamageNumber& UIBattleMarks::NextNumber() {
    const auto isBusy = [](const auto& one) { return one && one->GetObject().IsActive(); };
    if (numbers_.all.size() < kMostNumbers || !std::all_of(numbers_.all.begin(), numbers_.all.end(), isBusy))
        return numbers_.Next(GetObject());
    return **std::max_element(numbers_.all.begin(), numbers_.all.end(),
                              [](const auto& a, const auto& b) { return a->PlayTime() < b->PlayTime(); });
}

void UIBattleMarks::ShowDamage(int amount, BattleManager::WeakType weakType, const BattleObjectData& target,
                               OrNull<BattleObjectData> attacker) {
    using Kind = UIBattleDamageNumber::Kind;
    using Weak = BattleManager::WeakType;
    const bool isByOthers = attacker && attacker->IsPlayer() && !attacker->IsSelf();
    const Kind kind = !target.IsEnemy() ? Kind::FriendIsHit : isByOthers ? Kind::HitOfOthers : Kind::EnemyIsHit;
    const int strength = weakType == Weak::WeakBoth      ? 4
                         : weakType >= Weak::WeakElement ? 3
                                                         : static_cast<int>(weakType);
    NextNumber().Show(amount, kind, strength, target);
}

void UIBattleMarks::ShowRecovery(int amount, const BattleObjectData& target) {
    constexpr int kUsual = 2;
    NextNumber().Show(amount, UIBattleDamageNumber::Kind::Recovery, kUsual, target);
}
