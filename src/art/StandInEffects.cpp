#include "StandInEffects.h"

#include <algorithm>

#include "core/constants/EffectID.h"

using Norwend::EffectID;

namespace StandInEffects {

namespace {

struct Range {
    int first, last;
    EffectLook look;
};
using enum EffectLook;
constexpr Range kKnown[] = {
    {500, 500, Ring},  // of conditions: the bad ones, then the good ones
    {501, 504, Smoke},
    {505, 505, Flame},
    {600, 600, Aura},
    {601, 603, Ring},
    {604, 604, Aura},
    {605, 605, Heal},
    {EffectID::HitSlashBase, EffectID::HitSlashBase + 9, Slash},
    {EffectID::HitStabBase, EffectID::HitStabBase + 9, Slash},
    {EffectID::HitBlowBase, EffectID::HitWeak + 99, Hit},
    {EffectID::BattleResuscitation, EffectID::BattleResuscitation, Heal},
    {EffectID::KibidanFire, EffectID::KibidanFire + 9, Flame},
    {EffectID::CookingEffect, EffectID::CookingEffect, Smoke},
    {EffectID::LevelUpHeadEffect, EffectID::LevelUpBodyEffect + 9, Aura},
    {EffectID::FieldMoveTargetInstance, EffectID::LevelMaxHeadEffect + 99, Marker},
    {60006000, 60006999, Rain},  // of the weather
    {10002010, 10002019, Splash},
    {10002020, 10002029, Ripples},
    {10002030, 10002039, Dust},
    {EffectID::FishingBobFloatDrop, EffectID::FishingHiting, Splash},
    {EffectID::FishBobFloat, EffectID::FishBobFloat, Ripples},
    {EffectID::FishingTransform, EffectID::FishingTransform, Smoke},
    {EffectID::FishActionBad, EffectID::FishActionBad, Splash},  // it gets away: no reason to celebrate
    {EffectID::ItemSynthesisFailedEffect, EffectID::ItemSynthesisFailedEffect, Smoke},
    {EffectID::BattleLose, EffectID::BattleLose, Smoke},  // nobody celebrates that
    {EffectID::ColosseumLose, EffectID::ColosseumLose, Smoke},
    {EffectID::DailyBossTimeUp, EffectID::DailyBossTimeUp, Smoke},
    {EffectID::BattleResultItemEffect, EffectID::BattleResultItemEffect + 2, Ring},
    {EffectID::InitializeBattleEffect, 60004999, Ring},
    {EffectID::WarpEffectID, EffectID::WarpEffectID2, Aura},
};

std::uint32_t Mixed(int id) {
    const auto h = static_cast<std::uint32_t>(id) * 2654435761u;
    return h ^ h >> 15;
}

}  // namespace

EffectLook LookOf(int id) {
    const auto* range = std::find_if(std::begin(kKnown), std::end(kKnown),
                                     [id](const Range& r) { return id >= r.first && id <= r.last; });
    constexpr EffectLook kSkills[] = {Hit, Slash, Heal, Bolt, Ring, Flame, Smoke, Aura};
    return range != std::end(kKnown) ? range->look : kSkills[Mixed(id / 10) % std::size(kSkills)];
}

// Variations of one effect differ in colour.
Color TintOf(int id) {
    constexpr Color kTints[] = {
        {}, {1, 0.75f, 0.7f, 1}, {0.7f, 0.85f, 1, 1}, {0.75f, 1, 0.75f, 1}, {1, 0.95f, 0.65f, 1}};
    return kTints[id % 10 < 2 ? 0 : static_cast<std::size_t>(id % 10) % std::size(kTints)];
}

}  // namespace StandInEffects
