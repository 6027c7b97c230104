#include "UIAreaRemainTime.h"

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldNotices.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldWarps.h"
#include "masterdata/TextOf.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIAreaRemainTime);

void UIAreaRemainTime::OnShown() {
    auto& dungeon = InstanceDungeonModel::Get();
    Follow(dungeon.OnUpdateInstanceDungeonLastTime, &UIAreaRemainTime::OnUpdateInstanceDungeonLimitTime);
    Follow(dungeon.OnUpdateInstanceDungeonInformation, &UIAreaRemainTime::OnUpdateInstanceDungeonInformation);
    if (const auto scene = FieldScene::GetInstance())
        Follow(scene->Warps->UpdateLimitTime, &UIAreaRemainTime::OnUpdateLimitTime);
    ShowCurrentLimit();
}
// An Enigma's fights have a clock of their own, which would stand still beside the season's.
void UIAreaRemainTime::ShowCurrentLimit() {
    const auto scene = FieldScene::GetInstance();
    const auto& dungeon = InstanceDungeonModel::Get();
    const auto& enigma = EnigmaModel::Get();
    if (scene && scene->HasLimitTime())
        Begin(scene->Warps->LimitTime(), false);
    else if (dungeon.CurrentLimitTime)
        Begin(dungeon.CurrentLimitTime, true);
    else if (enigma.IsNowEnigmaMode() && !(scene && scene->IsBattleScene()))
        Begin(enigma.EnigmaSeasonEndTime().value_or(0), false);
    else
        Begin(0, false);
}
void UIAreaRemainTime::OnHidden() {
    limitTime_ = 0;
}

void UIAreaRemainTime::OnUpdateInstanceDungeonLimitTime(std::uint64_t limit) {
    if (limit)
        Begin(limit, true);
    else
        ShowCurrentLimit();
}
void UIAreaRemainTime::Begin(std::uint64_t limit, bool isInstanceDungeon) {
    limitTime_ = limit;
    isInstanceDungeon_ = isInstanceDungeon;
    timer_.Stop();
    container->SetActive(limit != 0);
    ShowWayOut();
    if (limit)
        timer_ = Start(CountDown());
}

std::uint64_t UIAreaRemainTime::CalcRemainSecond() const {
    const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime();
    return limitTime_ > now ? (limitTime_ - now) / 1000 : 0;
}
Routine UIAreaRemainTime::CountDown() {
    while (const std::uint64_t left = CalcRemainSecond()) {
        SetRemainSecond(left);
        co_await Seconds(1);
        if (isInstanceDungeon_ && !InstanceDungeonModel::Get().CurrentLimitTime) {  // he has left it
            ShowCurrentLimit();
            co_return;
        }
    }
    SetRemainSecond(0);
    container->SetActive(!isInstanceDungeon_);
}

void UIAreaRemainTime::ShowWayOut() {
    const auto& dungeon = InstanceDungeonModel::Get();
    UIUtility::SetActive(leaveButton, EnigmaModel::Get().IsNowEnigmaMode() ||
                                          (isInstanceDungeon_ && limitTime_ && dungeon.IsNowInstanceDungeon()));
    UIUtility::SetActive(leaveGlow, dungeon.IsBossBeaten());
}
void UIAreaRemainTime::OnClickLeave() {
    FieldNotices::ExitSpecialArea({});
}
// A season lasts for weeks: nobody counts its hours before the last two days.
void UIAreaRemainTime::SetRemainSecond(std::uint64_t second) {
    constexpr std::uint64_t kHour = 3600, kDay = 24 * kHour, kManyDays = 2;
    remainTimeLabel->text =
        second >= kManyDays * kDay ? FormatText(TextOf("DIC_CMN_TIME_FORMAT_DAYS"), second / kDay)
        : second > kHour
            ? FormatText(TextOf("DIC_CMN_TIME_REMAIN_FORMAT_HOURS"), second / kHour, second / 60 % 60, second % 60)
            : FormatText(TextOf("DIC_CMN_TIME_REMAIN_FORMAT"), second / 60, second % 60);
}
