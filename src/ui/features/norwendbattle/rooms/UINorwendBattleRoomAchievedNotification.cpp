/*
 * Plays the results of the last battles in a room as cards, with two cells that take turns: one is
 * read in front while the other waits empty behind it, and once a card has left, the two swap
 * roles. Setup starts the routine that owns the timing, in place of one that still runs. A cell
 * gets its contents just before it comes to the front, either an achievement with badge and reward
 * or a completed quest. StartTweens doesn't wait for its movement, so the routine adds the waits
 * itself.
 */
#include "UINorwendBattleRoomAchievedNotification.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "masterdata/KVBAchievementData.h"
#include "masterdata/KVBAchievementRewardData.h"
#include "masterdata/NorwendBattleBadgeData.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "masterdata/lookups/Quests.h"
#include "ui/features/norwendbattle/lobby/UINorwendBattlePlayerBadge.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UINorwendBattleRoomAchievedNotificationCell);
COMPONENT(UINorwendBattleRoomAchievedNotification);

// ---- A card

void UINorwendBattleRoomAchievedNotificationCell::SetupEmpty() {
    // Hides the contents and leaves the cell object alone, so that a blank card can still slide
    // in.
    UIUtility::SetActive(cellContainer, false);
}
void UINorwendBattleRoomAchievedNotificationCell::SetRootDepth(int depth) {
    rootPanel->depth = depth;
}
void UINorwendBattleRoomAchievedNotificationCell::Setup(const Info& info) {
    using Type = Info::AchievedType;
    UIUtility::SetActive(cellContainer, info.achievedtype != Type::None);
    UIUtility::SetActive(achievementRoot, info.achievedtype == Type::Achievement);
    UIUtility::SetActive(questRoot, info.achievedtype == Type::Quest);
    // The second branch also takes None; its text then lands in a container that was hidden above.
    if (info.achievedtype == Type::Achievement)
        ShowAchievement(info.achievement);
    else
        questNameLabel->text = OrEmpty(QuestTableHelper::GetQuest(info.quest.code)).name.Str();
}
void UINorwendBattleRoomAchievedNotificationCell::ShowAchievement(const Info::Achievement& achievement) {
    const auto reward =
        NorwendBattleTableHelper::GetAchievementRewardData(achievement.basecode, achievement.clear_value);
    // Without a reward there is no badge either, and the clear mark takes the badge's place.
    const auto badge = reward ? NorwendBattleTableHelper::GetBadgeData(reward->rewardBadgeCode) : nullptr;
    UIUtility::SetActive(playerBadge, badge != nullptr);
    UIUtility::SetActive(achievementClearObj, !badge);
    if (badge)
        playerBadge->Setup(badge->code);
    achievementNameLabel->text =
        OrEmpty(NorwendBattleTableHelper::GetAchievementDataByBasecode(achievement.basecode)).name.Str();
    rewardBadgeNameLabel->text = OrEmpty(badge).name.Str();
    UIUtility::SetActive(achiveRewardMessageLabel, reward != nullptr);
    achiveRewardMessageLabel->text =
        FormatText(TextOf("DIC_KVB_ROOM_TITLE_RECEIVE_ACHIEVEMENT_FORMAT"), OrEmpty(reward).name.Str());
}

// ---- One after the other

void UINorwendBattleRoomAchievedNotification::Setup(const Infos& infos) {
    if (infos.empty())
        return;
    // An older routine would go on moving the same two cells, so it has to end first.
    displayNotificationCor.Stop();
    displayNotificationCor = Start(DisplayNotificationCor(infos));
}
void UINorwendBattleRoomAchievedNotification::OnHidden() {
    UIUtility::SetActive(rootPanel, false);
}

void UINorwendBattleRoomAchievedNotification::StartTweens(SceneObject& target, const Move& move) {
    // Begin gets just the target value and the duration, so the start has to be set beforehand.
    target.SetLocalPosition(move.from);
    TweenPosition::Begin(target, move.duration, move.to);
    target.Require<TweenAlpha>().Set(move.fromAlpha);
    TweenAlpha::Begin(target, move.duration, move.toAlpha);
}
// Takes the list by value because the routine outlives the call of Setup. Two cards last 0.3 +
// (0.2 + 5.3 + 0.3) + (0.2 + 10.3 + 0.3) = 16.9 seconds with the default settings.
Routine UINorwendBattleRoomAchievedNotification::DisplayNotificationCor(Infos infos) {
    constexpr float kMove = 0.3f;
    const Vector3 front, behind{0, 18, 0}, away{0, -50, 0}, outside{-360, 0, 0};
    UIUtility::SetActive(rootPanel, true);
    UIUtility::SetActive(notifyCell1, true);
    UIUtility::SetActive(notifyCell2, false);
    notifyCell1->SetupEmpty();
    notifyCell2->SetupEmpty();
    StartTweens(notifyCell1->GetObject(), {outside, front, 0, 1, kMove});
    co_await Seconds(kMove);
    Cell *read = notifyCell1.Get(), *next = notifyCell2.Get();
    for (std::size_t i = 0; i < infos.size(); ++i) {
        const bool isLast = i + 1 == infos.size();
        co_await Seconds(displayNotifyContentsDelay);
        read->SetRootDepth(rootPanel->depth + 2);
        next->SetRootDepth(rootPanel->depth + 1);
        read->GetObject().SetSiblingIndex(1);  // in a window that lies higher, only their order counts
        read->Setup(infos[i]);
        // The first card is in front already, from the slide before the loop.
        if (i > 0)
            StartTweens(read->GetObject(), {behind, front, 1, 1, kMove});
        UIUtility::SetActive(*next, !isLast);
        // From the second round on, this cell still holds the card that has just left.
        next->SetupEmpty();
        if (!isLast)
            StartTweens(next->GetObject(), {behind * 2, behind, 0, 1, kMove});
        const float stays = isLast ? displayLastNotifyInterval : displayNotifyInterval;
        // The tweens above run during kMove, so the reading time counts from their end.
        co_await Seconds(kMove + stays);
        StartTweens(read->GetObject(), {front, away, 1, 0, kMove});
        co_await Seconds(kMove);
        std::swap(read, next);
    }
    UIUtility::SetActive(rootPanel, false);
}
