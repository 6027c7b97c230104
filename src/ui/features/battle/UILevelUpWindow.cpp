/*
 * Shows who has gained experience in a battle, with gauges that fill level by level.
 * GetLevelParams carries the decision: its list is empty where nothing can be shown, has one entry
 * without a rise and more with one, and HasNews, both displays and the gauges go by that size. In
 * UILevelUpWindow::Init each gauge first places itself over its character and notes Head and Feet;
 * Spread then moves the gauges apart by those places. UIBattleExperience fills the same kind of
 * gauge without placing it or listing gains.
 */
#include "UILevelUpWindow.h"

#include <algorithm>
#include <span>

#include "battle/party/BattleManager.h"
#include "battle/party/PlayerBattleData.h"
#include "core/constants/EffectID.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Random.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/character/CharacterParameterInfo.h"
#include "models/character/LevelGauge.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "sound/SoundManager.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/widgets/UIIcon.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UILevelUpWindow);
COMPONENT(UILevelUpCharacterGauge);
COMPONENT(UIBattleExperience);

using namespace Norwend;
using namespace Norwend::Zoz;

static Shared<Models::CharacterInventoryInfo> Owned(const PlayerBattleData& character) {
    return Models::ItemInventoryModel::Get().GetCharacterFromSerial(character.Serial());
}

static constexpr float kBand = 88;    // at the top of the screen, where the team's new power is told
static constexpr float kPlate = 108;  // the height of a gauge without what has grown, and a gap

// ---- One character

void UILevelUpCharacterGauge::Init(const Result& result, const PlayerBattleData& character, const Levels& levels) {
    GetObject().SetActive(true);
    // Spread and ShowGainsBelowFace later work from the Head and Feet that Place stores. levels
    // must not be empty, as both routines read its front and back.
    Place(character);
    ShowExperience(result, character, levels);
    Start(CoParamAnimation(levels));
}
void UILevelUpCharacterGauge::ShowExperience(const Result& result, const PlayerBattleData& character,
                                             const Levels& levels) {
    const auto owned = Owned(character);
    nameLabel->text = owned ? owned->Name : "";
    if (const auto person = character.PersonData(); faceIcon && person)
        faceIcon->Set(person->battleIcon);
    noStaminaObject->SetActive(character.IsNoStamina());
    // Set before the gauge's routine starts, which reads it for the arrow and the second level.
    hasRisen_ = levels.size() > 1;
    Start(CoGaugeValueAddAnimation(result.oldexp, result.newexp, levels));
}
void UILevelUpCharacterGauge::Place(const PlayerBattleData& character) {
    const Vector3 feet = character.CollisionRootTransform().Position();
    Head = WorldPlace(feet + Vector3(0, character.UIHeight, 0)).At(GetObject());
    Feet = WorldPlace(feet).At(GetObject());
    constexpr float kHalfHeight = 60;
    const auto* root = InterfaceRoot::Above(GetObject());
    // Keeps the gauge below the band: a root 1080 high gives 540 - 88 - 60 = 392, so a head at 350
    // gets its gauge at 392 and not at 420.
    const float highest = root ? root->Size().y / 2 - kBand - kHalfHeight : Head.y + 70;
    GetObject().SetLocalPosition({Head.x, std::min(Head.y + 70, highest), 0});
}
void UILevelUpCharacterGauge::MoveTo(Vector2 middle, float scale) {
    GetObject().SetLocalScale({scale, scale, 1});
    GetObject().SetLocalPosition({middle.x, middle.y, 0});
    gains->SetLocalPosition({0, -(kPlate + paramIntervalY) / 2 - paramStartPosY, 0});
}
float UILevelUpCharacterGauge::HeightOfGains() const {
    constexpr float kGap = 14;
    // Room is kept for every label, even if some values haven't grown: five lines of 30 take 164.
    return hasRisen_ ? paramIntervalY * static_cast<float>(paramLabels.size()) + kGap : 0;
}

Routine UILevelUpCharacterGauge::CoGaugeValueAddAnimation(std::uint64_t oldExp, std::uint64_t newExp, Levels levels) {
    const std::string format = TextOf("DIC_PARAM_LEVEL_FORMAT");
    beforeLevelLabel->text = FormatText(format, levels.front()->Level);
    afterLevelLabel->text = FormatText(format, levels.back()->Level);
    afterLevelLabel->GetObject().SetActive(hasRisen_);
    arrowSprite->SetActive(hasRisen_);
    // For levels 4, 5 and 6 this fills from the old share to 1, from 0 to 1, and from 0 to the new
    // share. Without a rise a single pass goes from the old share to the new one.
    for (std::size_t i = 0; i < levels.size(); ++i) {
        Restart();
        SetNextValue(i ? 0 : Models::LevelGauge(levels[i]->ExpCode, oldExp));
        SetIsUpdate(true);
        co_await NextFrame();
        const bool isLast = i + 1 == levels.size();
        SetNextValue(isLast ? Models::LevelGauge(levels[i]->ExpCode, newExp) : 1);
        if (isLast)
            co_return;
        // A full gauge has to finish before the next pass restarts it; the last one fills without
        // being waited for.
        co_await Until([&] { return !IsUpdate(); });
        co_await Seconds(0.1f);
    }
}

// What has grown flies in, waits and fades.
Routine UILevelUpCharacterGauge::CoParamAnimation(Levels levels) {
    constexpr const char* kKeys[] = {"DIC_PARAM_LEVELUP_HP_ADD_FORMAT", "DIC_PARAM_LEVELUP_PHYSICS_ATTACK_ADD_FORMAT",
                                     "DIC_PARAM_LEVELUP_PHYSICS_DEFENSE_ADD_FORMAT",
                                     "DIC_PARAM_LEVELUP_MAGIC_ATTACK_ADD_FORMAT",
                                     "DIC_PARAM_LEVELUP_MAGIC_DEFENSE_ADD_FORMAT"};
    const auto& before = *levels.front();
    const auto& after = *levels.back();
    // In the same order as kKeys and the labels, so paramLabels needs at least five entries.
    // Without a rise before and after are the same entry, every gain is 0 and no line appears.
    const std::array<int, 5> gains{after.Hp - before.Hp, after.PhysicsAttack - before.PhysicsAttack,
                                   after.PhysicsDefense - before.PhysicsDefense, after.MagicAttack - before.MagicAttack,
                                   after.MagicDefense - before.MagicDefense};
    for (auto& label : paramLabels)
        label.GetObject().SetActive(false);
    float y = paramStartPosY;
    for (std::size_t i = 0; i < gains.size(); ++i) {
        if (gains[i] <= 0)
            continue;
        if (i > 0)
            y -= paramIntervalY;
        co_await Seconds(0.1f);
        auto& label = paramLabels[i];
        auto& object = label.GetObject();
        label.text = FormatText(TextOf(kKeys[i]), gains[i]);
        object.SetActive(true);
        object.SetLocalPosition({0, -500, 0});
        object.SetLocalScale({});
        TweenPosition::Begin(object, 0.5f, {0, y, 0});
        TweenScale::Begin(object, 0.5f, {1, 1, 1});
    }
    // The last line takes half a second to arrive; the time to read it counts from there.
    co_await Seconds(0.5f + paramEraseWaitTime);
    for (auto& label : paramLabels)
        TweenScale::Begin(label.GetObject(), 0.5f, {});
}

// ---- All of them

static constexpr float kWidth = 236;  // of a gauge with what has grown, and the gap to the next one

UILevelUpCharacterGauge::Levels UILevelUpWindow::GetLevelParams(const PlayerBattleData& character,
                                                                const UILevelUpCharacterGauge::Result& result) {
    using Info = Models::CharacterParameterInfo;
    UILevelUpCharacterGauge::Levels levels;
    const auto data = character.CharacterData;
    const auto level = [&](std::uint64_t exp) {
        const auto row = CharacterExpTableHelper::GetCharacterLevelParamByNowTotalExp(data->expCode, exp);
        return row ? row->level : 1;
    };
    // An old level of 4 and a new one of 6 give the entries 4, 5 and 6. Experience without a row
    // counts as level 1, and a level without parameters is left out.
    if (data)
        for (std::uint32_t now = level(result.oldexp); now <= level(result.newexp); ++now)
            if (const auto info = Info::GetCharacterParameterInfo(*data, now))
                levels.push_back(info);
    return levels;
}

// Null when what is found under the id isn't a PlayerBattleData. A BattleManager must exist when
// this is called.
static PlayerBattleData* Find(const UILevelUpCharacterGauge::Result& result) {
    return dynamic_cast<PlayerBattleData*>(BattleManager::GetInstance()->GetBattleData(result.objectid).Get());
}

// Needs no window object, so the pages can be planned before the rewards are shown. A tired
// character is news even without a rise.
bool UILevelUpWindow::HasNews(const Results& resultCharacters) {
    return std::any_of(resultCharacters.begin(), resultCharacters.end(), [](const auto& result) {
        const auto* character = Find(result);
        return character && (character->IsNoStamina() || GetLevelParams(*character, result).size() > 1);
    });
}

void UIBattleExperience::Show(const std::vector<UILevelUpCharacterGauge::Result>& resultCharacters) {
    // Holds references to the results and the battle's characters, so it must not outlive this
    // call.
    struct Grown {
        const UILevelUpCharacterGauge::Result& result;
        const PlayerBattleData& character;
        UILevelUpCharacterGauge::Levels levels;
    };
    std::vector<Grown> grown;
    for (const auto& result : resultCharacters)
        if (const auto* character = Find(result))
            if (auto levels = UILevelUpWindow::GetLevelParams(*character, result); !levels.empty())
                grown.push_back({result, *character, std::move(levels)});
    gauges_.Show(GetObject(), gauge, grown, [](UILevelUpCharacterGauge& shown, const Grown& one) {
        shown.ShowExperience(one.result, one.character, one.levels);
    });
}

void UILevelUpWindow::Init(const Results& resultCharacters) {
    constexpr std::size_t kMost = 6;
    // The list is emptied before the old gauges are destroyed; a reference whose gauge is gone is
    // skipped.
    for (const auto& gauge : std::exchange(gauges_, {}))
        if (gauge)
            gauge->GetObject().Destroy();
    if (resultCharacters.empty())
        return;
    Begin();
    bool isAnybodyTired = false;
    std::vector<Ref<BattleObjectData>> risen;
    for (const auto& result : resultCharacters) {
        auto* character = Find(result);
        const auto levels = character ? GetLevelParams(*character, result) : UILevelUpCharacterGauge::Levels();
        if (levels.empty() || gauges_.size() >= kMost)
            continue;  // he has left, say
        isAnybodyTired |= character->IsNoStamina();
        auto& gauge = levelUpGauge.Copy(GetObject());
        gauge.Init(result, *character, levels);
        gauges_.emplace_back(gauge);
        if (levels.size() > 1) {
            Celebrate(*character, levels.back()->Level);
            risen.emplace_back(*character);
        }
    }
    noStaminaObject->SetActive(isAnybodyTired);
    // Comes after the loop, because the places depend on one another. Without a single gauge the
    // page confirms itself, so nobody waits before an empty one.
    Spread();
    if (gauges_.empty())
        OnConfTap();
    if (risen.empty())
        return;
    RealTimeTalkManager::Request(RealTimeTalkManager::LevelUp, *risen[Random::Range(0, static_cast<int>(risen.size()))],
                                 false);
    SoundManager::OneShotSE(Sound::SEID::BattleLevelUp);
    Models::BattlePowerNotificationModel::Get().NotifyTeamForBattleResult();
}

// What has grown stands before his legs: his face is seen while he cheers.
void UILevelUpCharacterGauge::ShowGainsBelowFace() {
    constexpr float kLowest = -300;  // above the button
    // The lines start their own height above the feet, but below the upper 40 percent of the
    // figure, and they end no lower than kLowest. With feet at -200, head at 100 and five lines of
    // 30 the top is min(-50, -20) = -50.
    const float height = paramIntervalY * static_cast<float>(paramLabels.size()), face = (Head.y - Feet.y) * 0.4f;
    const float top = std::max(std::min(Feet.y + height, Head.y - face), kLowest + height);
    // Turned into the gauge's own coordinates, so SpreadRow must have set its final height before.
    gains->SetLocalPosition({0, top - paramIntervalY / 2 - paramStartPosY - GetObject().LocalPosition().y, 0});
}

void UILevelUpWindow::Spread() {
    const auto* root = InterfaceRoot::Above(GetObject());
    if (!root || gauges_.empty())
        return;
    constexpr float kInset = 12;  // from both sides of the screen
    const Vector2 room{root->Size().x - 2 * kInset, root->Size().y / 2};
    // Six gauges need 1416: a root 1920 wide leaves 1896 and gets the row, one 1280 wide leaves
    // 1256 and goes above the heads.
    if (Display::IsUpright() || static_cast<float>(gauges_.size()) * kWidth > room.x)
        return SpreadAbove(room);
    SpreadRow(room.x);
    for (const auto& gauge : gauges_)
        gauge->ShowGainsBelowFace();
}

// Over everybody's heads, in the rows in which they stand.
void UILevelUpWindow::SpreadAbove(Vector2 room) {
    constexpr std::size_t kSideBySide = 3;
    constexpr float kHands = 40, kLargest = 1.2f, kSmallest = 0.6f;
    // Lowest heads first: the first three form the bottom row, and the last entry is the highest
    // head, above which the rows begin.
    std::ranges::sort(gauges_, [](const auto& a, const auto& b) { return a->Head.y < b->Head.y; });
    float y = gauges_.back()->Head.y + kHands;
    struct Row {
        std::span<Ref<UILevelUpCharacterGauge>> gauges;
        float gains = 0;  // how much room they take below the plates
    };
    std::vector<Row> rows;
    float height = 0;
    // The spans look into gauges_ itself, so sorting a row sorts the list in place, and the list
    // must keep its size while rows is in use.
    for (std::span left(gauges_); !left.empty(); left = left.subspan(rows.back().gauges.size())) {
        const auto row = left.first(std::min(left.size(), kSideBySide));
        std::ranges::sort(row, [](const auto& a, const auto& b) { return a->Head.x < b->Head.x; });
        rows.push_back({row});
        for (const auto& gauge : row)
            rows.back().gains = std::max(rows.back().gains, gauge->HeightOfGains());
        height += kPlate + rows.back().gains;
    }
    // A root of 1080 by 2400 gives 1056 / 708 = 1.49 for the width. Two rows with gains of 164
    // make a height of 544; from y = 600 that gives (1200 - 88 - 600) / 544 = 0.94, and the
    // smaller value wins.
    const float scale =
        Maths::Clamp(std::min(room.x / (kSideBySide * kWidth), (room.y - kBand - y) / height), kSmallest, kLargest);
    for (const auto& [row, gains] : rows) {
        // Centres the row: at scale 1 three gauges stand at -236, 0 and 236, two at -118 and 118.
        float x = -static_cast<float>(row.size() - 1) / 2 * kWidth * scale;
        for (const auto& gauge : row) {
            gauge->MoveTo({x, y + (gains + kPlate / 2) * scale}, scale);
            x += kWidth * scale;
        }
        y += (kPlate + gains) * scale;
    }
}

// As near to their characters as there is room.
void UILevelUpWindow::SpreadRow(float wholeRoom) {
    const auto place = [](const auto& gauge) { return gauge->GetObject().LocalPosition(); };
    std::ranges::sort(gauges_, [&](const auto& a, const auto& b) { return place(a).x < place(b).x; });
    const auto count = static_cast<float>(gauges_.size());
    // Measured between the middles of the outer gauges, so half a gauge fits at each end.
    const float room = wholeRoom - kWidth;
    float middle = 0, width = 0, y = 0;  // one height for all
    std::vector<float> ways;             // from the first one
    for (const auto& gauge : gauges_) {
        const float x = place(gauge).x;
        // Real distances are kept, but at least kWidth: gauges at -310, -200 and 300 get the ways
        // 0, 236 and 736.
        if (!ways.empty())
            width += std::max(x - place(gauges_[ways.size() - 1]).x, kWidth);
        ways.push_back(width);
        middle += x / count;
        y = ways.size() == 1 ? place(gauge).y : std::max(y, place(gauge).y);
    }
    // Even steps don't overlap here: Spread has checked that the gauges fit, so room is at least
    // (count - 1) * kWidth. A single gauge has width 0 and stays out, which keeps the divisor
    // above 0.
    if (width > room) {  // some stand far away
        width = room;
        for (std::size_t i = 0; i < ways.size(); ++i)
            ways[i] = room * static_cast<float>(i) / (count - 1);
    }
    // Centres on the average place as far as the edges allow. For the three above that is -70;
    // with a room of 1660 most is 462, so left becomes -70 - 368 = -438.
    const float most = (room - width) / 2, left = Maths::Clamp(middle, -most, most) - width / 2;
    for (std::size_t i = 0; i < gauges_.size(); ++i)
        gauges_[i]->GetObject().SetLocalPosition({left + ways[i], y, 0});
}

// In parts of what shines around somebody who stands alone: side by side, each has his own.
static float RoomAround(const BattleObjectData& character) {
    // The nearest other character of the own side limits the width: at a distance of 0.95 the
    // result is 0.5, and from 1.9 on it is 1.
    constexpr float kWidth = 1.9f;
    float room = kWidth;
    for (const auto& [id, one] : BattleManager::GetInstance()->CharacterList)
        if (one && one != &character && one->IsSelf())
            room = std::min(room, Distance(one->GetObject().Position(), character.GetObject().Position()));
    return room / kWidth;
}
void UILevelUpWindow::Celebrate(const PlayerBattleData& character, std::uint32_t level) {
    const auto owned = Owned(character);
    const bool isAtTop = owned && level >= owned->MaxLevel();
    const Vector3 place = character.GetObject().Position();
    const float width = RoomAround(character);
    // width is captured by value, so the callback doesn't depend on this method's locals. The
    // height stays 1: effects get narrower, not lower.
    const Callback<EffectController&> fit(this, [=](EffectController& effect) {
        effect.GetObject().SetLocalScale({width, 1, width});
    });
    effects_.emplace_back().Play({.id = isAtTop ? EffectID::LevelMaxHeadEffect : EffectID::LevelUpHeadEffect,
                                  .loop = true,
                                  .position = place + Vector3(0, character.UIHeight, -0.5f)},
                                 fit);
    effects_.emplace_back().Play({.id = EffectID::LevelUpBodyEffect, .position = place}, fit);
}
