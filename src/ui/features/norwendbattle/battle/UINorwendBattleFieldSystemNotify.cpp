/*
 * Sorts the notices of a battle into a lasting top line and a queue of banners. OnShown subscribes
 * AddNewMsg to the battle; team buffs and wave news replace the top line at once, while the kinds
 * meant for a banner wait in notifyQueue_ if they have text. ShowBanners takes them out one by
 * one, and isShowing_ keeps a second run from starting while it works.
 */
#include "UINorwendBattleFieldSystemNotify.h"

#include "battle/norwend/NorwendBattleManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ShortAbsence.h"
#include "engine/Sprite.h"
#include "engine/Tween.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendBattleFieldSystemNotify);

using Type = NorwendBattleSystemNotifyType;

// A banner that was hidden in the middle is over; the others still come.
void UINorwendBattleFieldSystemNotify::OnShown() {
    if (const auto battle = NorwendBattleManager::GetInstance())
        Follow(battle->onRecvSystemNotify, &UINorwendBattleFieldSystemNotify::AddNewMsg);
    if (!ShortAbsence::IsOver(&GetObject()))
        SetTopLine("", Color::White());
    // The run is begun anew even with an empty queue: it then hides a half-shown banner and clears
    // isShowing_, without which AddNewMsg would start no more.
    show_.Stop();
    show_ = Start(ShowBanners());
}
void UINorwendBattleFieldSystemNotify::OnHidden() {
    if (!ShortAbsence::IsOf(&GetObject()))
        notifyQueue_.clear();  // the next battle hears nothing of this one
}
void UINorwendBattleFieldSystemNotify::SetTopLine(const std::string& text, const Color& color) {
    topSituationMessageLabel->text = text;
    topSituationMessageLabel->effectColor = color;
}

void UINorwendBattleFieldSystemNotify::AddNewMsg(const NorwendBattleSystemNotifyInfo& notify) {
    switch (notify.NotifyType) {
        case Type::DefenseBattleWaveInfo:
            return SetTopLine(notify.msg, enemyTeamColor);
        case Type::PvPTeamBuffInfo:
            return SetTopLine(notify.msg,
                              NorwendBattleManager::IsSelfTeam(notify.TeamId) ? allyTeamColor : enemyTeamColor);
        case Type::ClearTopTeamInfo:
            return SetTopLine("", Color::White());
        case Type::FrontMessage:
        case Type::CompleteConquest:
        case Type::DefenseBattleCompleteConquest:
            if (notify.msg.empty())
                return;
            notifyQueue_.push_back(notify);
            // A run in progress finds the new entry by itself, and while hidden the entry waits
            // for OnShown.
            if (!isShowing_ && IsShown()) {
                show_.Stop();
                show_ = Start(ShowBanners());
            }
    }
}

Routine UINorwendBattleFieldSystemNotify::ShowBanners() {
    constexpr float kSlide = 0.25f, kWay = 300;
    isShowing_ = true;
    while (!notifyQueue_.empty()) {
        const auto notify = notifyQueue_.front();
        // Taken out before it is shown, so a banner cut short is not repeated by the next run.
        notifyQueue_.pop_front();
        msgLabel->text = notify.msg;
        iconSprite->color = NorwendBattleManager::IsSelfTeam(notify.TeamId) ? allyTeamColor : enemyTeamColor;
        UIUtility::SetActive(iconSprite, notify.NotifyType != Type::FrontMessage);
        banner->SetActive(true);
        banner->SetLocalPosition({-kWay, 0});
        banner->Require<TweenAlpha>().Set(0);
        TweenPosition::Begin(*banner, kSlide, {});
        TweenAlpha::Begin(*banner, kSlide, 1);
        // The wait includes the slide in; with the default stopTime of 1.5 a banner takes 0.25 +
        // 1.5 + 0.25 = 2 seconds.
        co_await Seconds(kSlide + stopTime);
        TweenPosition::Begin(*banner, kSlide, {kWay, 0});
        TweenAlpha::Begin(*banner, kSlide, 0);
        co_await Seconds(kSlide);
    }
    banner->SetActive(false);
    isShowing_ = false;
}
