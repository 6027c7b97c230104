/*
 * Plays the show of a war round's standing or outcome and fills the ranking of players on demand.
 * Both public announcements set the mode and go through Play, which hides the old result, stores
 * both groups and the scores, and then starts the clip. The clip's events take what they show from
 * those stored values, so the values have to be in place before the clip runs. A skip goes through
 * ShowEnd, which calls the same event methods and so comes to the same picture.
 */
#include "UIWarRoundResultWindow.h"

#include <algorithm>

#include "UIWarSide.h"
#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/login/UserInfoModel.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

COMPONENT(UIWarRoundResultScoreRankingCell);
COMPONENT(UIWarRoundResultScoreRanking);
COMPONENT(UIWarRoundResultWindow);

using namespace Norwend::Zoz;
using Norwend::EffectID;
using Norwend::Models::UserInfoModel;
using Norwend::Models::WarModel;

// ---- Who has earned what

void UIWarRoundResultScoreRankingCell::Set(const Info& info) {
    rankingLabel->text = FormatText(TextOf("DIC_WAR_MENU_RANKING_FORMAT"), info.ranking);
    // The place is used as the index itself: with four entries in the setting, places 1 to 3 take
    // entries 1 to 3, while place 4 and later fall back to otherPlaceColor.
    const auto place = static_cast<std::size_t>(info.ranking);
    rankingLabel->color = place < rankingPlaceColor->size() ? rankingPlaceColor->at(place) : otherPlaceColor.Get();
    scoreLabel->text = AmountText(info.score);
    playerNameLabel->text = info.name;
    playerNameLabel->color = info.name == UserInfoModel::Get().Name ? selfNameColor : otherNameColor;
}
void UIWarRoundResultScoreRanking::Set(std::uint64_t selfScore, const Others& others) {
    // The player's own row is made here from UserInfoModel and put in first, so the list has one
    // row even when there are no others.
    std::vector<UIWarRoundResultScoreRankingCell::Info> places{{0, UserInfoModel::Get().Name, selfScore}};
    for (const auto& other : others)
        places.push_back({0, other.name, other.score});
    // Highest score first. The sort is stable, so the player stays ahead of others with an equal
    // score: an own 50 against 80 and 50 gives 80, own 50, 50.
    std::stable_sort(places.begin(), places.end(), [](const auto& a, const auto& b) { return a.score > b.score; });
    // Places count rows and not distinct scores, so the three rows 80, 50, 50 become places 1, 2
    // and 3.
    for (int ranking = 0; auto& place : places)
        place.ranking = ++ranking;
    rows_.Show(*listTableView, listCellTemplate, std::move(places),
               [](UIWarRoundResultScoreRankingCell& cell, const auto& place) { cell.Set(place); });
}

// ---- The window

void UIWarRoundResultWindow::HideResult() {
    for (auto* part : {&rankingButtonObject, &intermediateFinishAcitvateObject, &resultFinishAcitvateObject})
        (*part)->SetActive(false);
    for (auto* label : {&allyScoreLabel, &enemyScoreLabel, &allyCharaCountLabel, &enemyCharaCountLabel})
        (*label)->GetObject().SetActive(false);
    rankingWindow->GetObject().SetActive(false);
    // Both bounds wait at their local origin until ReflectBoundPositionFromAnimationEvent moves
    // them.
    gaugeBoundLeft->SetLocalPosition({});
    gaugeBoundRight->SetLocalPosition({});
}
void UIWarRoundResultWindow::OnShown() {
    WindowBase::OnShown();
    if (!WindowManager::IsActiveWindow(WindowIndex::NorwendFacilityEdit))
        return;
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>())  // out of the editor
        menu->OnClickGameMenu();
}
// The base calls this before each start of the clip and when the window is hidden, so a looped
// effect doesn't outlast its show.
void UIWarRoundResultWindow::EndEffects() {
    for (auto* effect : {&gaugeEffect_, &flashEffect_, &messageEffect_})
        effect->End();
}

// ---- The result. Who is left decides, the score only between equals.

bool UIWarRoundResultWindow::IsDraw() const {
    return allyInfo_.live_character_count == enemyInfo_.live_character_count && allyInfo_.score == enemyInfo_.score;
}
bool UIWarRoundResultWindow::IsWin() const {
    // Pairs compare their first members and look at the second only when those are equal: 5 living
    // with 100 points beat 4 living with 900, while 5 against 5 leaves it to the points.
    return std::pair(allyInfo_.live_character_count, allyInfo_.score) >
           std::pair(enemyInfo_.live_character_count, enemyInfo_.score);
}
// A draw is asked for first, because IsWin is false for a draw too and would lead to the effect of
// the losing side.
int UIWarRoundResultWindow::MessageEffect() const {
    if (isIntermediateMode_)
        return IsDraw()  ? EffectID::WarRoundResultEquilibrium
               : IsWin() ? EffectID::WarRoundResultSuperiority
                         : EffectID::WarRoundResultInferiority;
    return IsDraw()  ? EffectID::WarRoundResultDraw
           : IsWin() ? EffectID::WarRoundResultWin
                     : EffectID::WarRoundResultLose;
}

// ---- The show

void UIWarRoundResultWindow::PlayIntermediateAnnouncement(const Group& selfGroupInfo, const Group& enemyGroupInfo,
                                                          std::uint64_t selfScore, const Others& otherPlayers) {
    // Set before Play, since the message effect and FinishProduction choose by this mode.
    isIntermediateMode_ = true;
    Play(selfGroupInfo, enemyGroupInfo, selfScore, otherPlayers);
}
void UIWarRoundResultWindow::PlayResultAnnouncement(const Group& selfGroupInfo, const Group& enemyGroupInfo,
                                                    std::uint64_t selfScore, const Others& otherPlayers) {
    isIntermediateMode_ = false;
    Play(selfGroupInfo, enemyGroupInfo, selfScore, otherPlayers);
}
void UIWarRoundResultWindow::Play(const Group& self, const Group& enemyGroup, std::uint64_t selfScore,
                                  const Others& others) {
    HideResult();
    otherPlayer_ = others;
    selfScore_ = selfScore;
    allyInfo_ = self;
    enemyInfo_ = enemyGroup;
    ally->Show(self);
    enemy->Show(enemyGroup);
    selfScoreLabel->text = AmountText(selfScore);
    // Comes last: it ends the effects of the show before and restarts the clip, whose events read
    // the fields set above.
    PlayProduction();
}

void UIWarRoundResultWindow::PlayGaugeBoundEffectFromAnimationEvent() {
    gaugeEffect_.PlayOnScreen({.id = EffectID::WarRoundResultGaugeCenter, .loop = true, .target = *gaugeBoundLeft});
}
void UIWarRoundResultWindow::PlayFlashEffectFromAnimationEvent() {
    // Loops until the boundary is placed, which ends it, or until EndEffects does.
    flashEffect_.PlayOnScreen({.id = EffectID::WarRoundResultFlash, .loop = true, .target = *flashEffectRoot});
}
void UIWarRoundResultWindow::PlayMessageEffectFromAnimationEvent() {
    messageEffect_.PlayOnScreen({.id = MessageEffect(), .loop = true, .target = *messageEffectRoot});
}

// The boundary comes to where the shares of both groups meet.
void UIWarRoundResultWindow::ReflectBoundPositionFromAnimationEvent() {
    constexpr int cGaugeBoundEffectLoopTrigger = 2;
    const auto ours = static_cast<float>(allyInfo_.live_character_count),
               theirs = static_cast<float>(enemyInfo_.live_character_count);
    // Our part of all who are left: 30 against 10 gives 30 / 40 = 0.75. With nobody left on either
    // side the boundary goes to the middle, and no division by zero takes place.
    const float share = ours + theirs > 0 ? ours / (ours + theirs) : 0.5f;
    const auto show = [](Label& label, const std::string& text) {
        label.GetObject().SetActive(true);
        label.text = text;
    };
    const auto people = [](const Group& group) {
        return FormatText(TextOf("DIC_WAR_MEMBER_LIST_REMAINING_PEOPLE_FORMAT_2"), group.live_character_count,
                          group.total_character_count);
    };
    show(*allyScoreLabel, AmountText(allyInfo_.score));
    show(*enemyScoreLabel, AmountText(enemyInfo_.score));
    show(*allyCharaCountLabel, people(allyInfo_));
    show(*enemyCharaCountLabel, people(enemyInfo_));
    // Only x is worked out; the other coordinates stay as the left bound has them. With the ends
    // at -200 and 200, a share of 0.75 gives x = 100, and both bounds are put there.
    Vector3 place = gaugeBoundLeft->LocalPosition();
    place.x = Maths::Lerp(gaugeLeftEnd->LocalPosition().x, gaugeRightEnd->LocalPosition().x, share);
    gaugeBoundLeft->SetLocalPosition(place);
    gaugeBoundRight->SetLocalPosition(place);
    flashEffect_.End();
    // The trigger needs a gauge effect that has been played already; without one the step is left
    // out.
    if (auto* effect = gaugeEffect_.Get())
        effect->KickTrigger(cGaugeBoundEffectLoopTrigger);
}
// Reached from the clip or from a skip. The mode picks which of the two finish objects appears,
// and the ranking button comes only with a final result.
void UIWarRoundResultWindow::FinishProduction() {
    WarResultWindow::FinishProduction();
    intermediateFinishAcitvateObject->SetActive(isIntermediateMode_);
    resultFinishAcitvateObject->SetActive(!isIntermediateMode_);
    rankingButtonObject->SetActive(!isIntermediateMode_);
}
// A skip can come before or after any of the clip's events, so effects already held are kept
// instead of being started again. The gauge effect has to be there before the last call, which
// kicks its trigger. The flash isn't started, as that call would end it at once.
void UIWarRoundResultWindow::ShowEnd() {
    if (!gaugeEffect_)
        PlayGaugeBoundEffectFromAnimationEvent();
    if (!messageEffect_)
        PlayMessageEffectFromAnimationEvent();
    ReflectBoundPositionFromAnimationEvent();
}

// ---- Other windows

void UIWarRoundResultWindow::OnClickRanking() {
    // The same button opens and closes the ranking.
    if (rankingWindow->IsOpen())
        return rankingWindow->Close();
    rankingWindow->Open();
    // Filled anew at each opening, so the list follows the scores of the latest Play.
    rankingWindow->Set(selfScore_, otherPlayer_);
}
void UIWarRoundResultWindow::OnCLickFieldSituation() {
    // The ranking is closed first, so it isn't left open when the situation window is asked for.
    if (rankingWindow->IsOpen())
        rankingWindow->Close();
    WarModel::RequestWarSituationWIndow();
}
