#include "UIBattleDamageNumber.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/OverWorld.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "ui/features/battle/HangingMarks.h"
#include "ui/features/battle/WorldPlace.h"
#include "world/objects/BattleObjectData.h"

COMPONENT(UIBattleDamageNumber);

template <class T>
static T At(const std::vector<T>& values, int place, const T& usual) {
    return values.empty() ? usual : values[std::min(static_cast<std::size_t>(place), values.size() - 1)];
}

void UIBattleDamageNumber::Show(int amount, Kind kind, int strength, const BattleObjectData& target) {
    GetObject().SetActive(true);
    m_targetLabel->GetObject().SetActive(amount > 0);
    m_missSprite->SetActive(amount < 1);
    m_targetLabel->text = AmountText(amount);
    m_targetLabel->fontSize = At(sizes.Get(), strength, m_targetLabel->fontSize.Get());
    m_targetLabel->color = At(colors.Get(), static_cast<int>(kind), Color::White());
    point_ = target.CollisionRootTransform().Position() + Vector3(0, target.UIHeight, 0);
    playTime_ = 0;
    const auto chance = [](int most) { return static_cast<float>(Random::Range(-most, most)); };
    offset_ = {chance(m_randomX), chance(m_randomY)};
    Place();
    if (m_animationTarget) {
        m_animationTarget->Stop();
        m_animationTarget->Play();
    }
}

void UIBattleDamageNumber::Place() {
    constexpr float kMargin = 0.1f;
    const WorldPlace place(point_);
    if (!place.IsSeen(kMargin))
        return GetObject().SetLocalPosition({0, 5000});
    GetObject().SetLocalPosition(
        HangingMarks::Place(*this, HangingMarks::Rank::Number, place.At(GetObject()) + offset_, Room()));
}
// Where it stands still on its way up.
Rect UIBattleDamageNumber::Room() const {
    constexpr float kRisen = 58, kBeside = 12;
    const bool isHit = m_targetLabel->GetObject().IsActive();
    const Vector2 size = isHit ? m_targetLabel->PrintedSize() : Vector2(m_missSprite->Get<Label>().PrintedSize());
    return {-size.x / 2 - kBeside, kRisen - size.y / 2, size.x + 2 * kBeside, size.y};
}

void UIBattleDamageNumber::OnShown() {
    Follow(OverWorld::OnPlace(), &UIBattleDamageNumber::Step);
}
void UIBattleDamageNumber::Step() {
    constexpr float kLongest = 3;
    Place();
    playTime_ += Time::Delta();
    if (playTime_ > kLongest || (m_animationTarget && !m_animationTarget->IsPlaying()))
        GetObject().SetActive(false);
}
