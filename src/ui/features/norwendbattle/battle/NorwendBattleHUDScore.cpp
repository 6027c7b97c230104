/*
 * Keeps the score display in step with the battle: team scores, the aim, the bar of held areas,
 * the panel of one conquest area and the name of a watcher's camera mode. OnShown follows the
 * battle's events and then fills the display once through OnChangeCameraMode and Setup, as events
 * tell only of later changes. After that each event refreshes its own piece. shownArea_ and area_
 * go together: the first names the area on the panel, or 0, and the second holds the subscription
 * to it.
 */
#include "NorwendBattleHUDScore.h"

#include <algorithm>

#include "NorwendBattleFieldMenu.h"
#include "UINorwendBattleConquestAreaInfo.h"
#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleConquestArea.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameMode.h"
#include "masterdata/TextOf.h"
#include "ui/features/norwendbattle/results/NorwendBattleTeamResultWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(NorwendBattleHUDScore);

using enum NorwendBattleCameraMode;
using Norwend::Zoz::TextOf;

// How the battle is won, in a few words; null where somebody tells it.
static const char* AimOf(NorwendData::NorwendBattleGameMode mode) {
    using enum NorwendData::NorwendBattleGameMode;
    // Modes that aren't listed give null, and ShowAim then falls back on the lesson text.
    switch (mode) {
        case TeamDeathMatch:
        case TournamentQualifying:
        case TournamentFinal:
            return "DIC_KVB_AIM_TEAMS";
        case Conquest:
        case RoomConquestMatch:
            return "DIC_KVB_AIM_AREAS";
        case Boss:
            return "DIC_KVB_AIM_BOSS";
        case FreeForAll:
        case BattleRoyal:
            return "DIC_KVB_AIM_ALONE";
        default:
            return nullptr;
    }
}

void NorwendBattleHUDScore::OnShown() {
    const auto battle = Battle();
    if (!battle)
        return;
    Follow(battle->onRoundStart, &NorwendBattleHUDScore::TellAim);
    Follow(battle->onRecvTeamScoreUpdate, &NorwendBattleHUDScore::UpdateTeamScore);
    Follow(battle->onUpdateConquestSituation, &NorwendBattleHUDScore::UpdateBattleSituationBar);
    Follow(battle->onSendSelfMovingToConquestArea, &NorwendBattleHUDScore::OnSelfNorwendJoinConquestArea);
    Follow(battle->onChangeCameraMode, &NorwendBattleHUDScore::OnChangeCameraMode);
    UIUtility::SetActiveObjects(static_cast<const ListMember&>(visitorShowObjects), battle->IsVisitor);
    UIUtility::SetActiveObjects(static_cast<const ListMember&>(visitorHideObjects), !battle->IsVisitor);
    OnChangeCameraMode(battle->CurrentCameraMode());
    Setup();
}
void NorwendBattleHUDScore::Setup() {
    // The subscription to the last area ends first, so that it can't go on changing the panel that
    // is hidden below.
    area_.End();
    shownArea_ = 0;
    currentUIConquestInfo->SetUIAcive(false);
    allyTeamScoreObjRoot->SetActive(Battle()->IsPvP());
    enemyTeamScoreObjRoot->SetActive(Battle()->IsPvP());
    ShowAim();
    UpdateTeamScore();
    UpdateBattleSituationBar();
}
void NorwendBattleHUDScore::ShowAim() {
    const char* const aim = AimOf(OrEmpty(Battle()->CurrentGameData).gameMode);
    // A mode with an aim of its own wins over the lesson: in Conquest the text of
    // DIC_KVB_AIM_AREAS stays, whatever TellLesson was given.
    aimLabel->text = aim ? TextOf(aim) : lesson_;
    aimPlate->SetActive(!aimLabel->text->empty());
}
void NorwendBattleHUDScore::TellLesson(const std::string& aim) {
    // The text is kept even while there is no battle; Setup shows it later through ShowAim.
    lesson_ = aim;
    if (Battle())
        ShowAim();
}
void NorwendBattleHUDScore::TellAim() {
    // Sends what ShowAim last put on the label, so an empty label means no message when the round
    // starts.
    if (!aimLabel->text->empty())
        Menu().ShowSystemMessage(aimLabel->text.Get());
}

void NorwendBattleHUDScore::UpdateTeamScore() {
    selfTeamScoreLabel->text = AmountText(Battle()->Round->SelfTeamScore());
    enemyTeamScoreLabel->text = AmountText(Battle()->Round->EnemyTeamScore());
}

// What nobody holds counts for both.
void NorwendBattleHUDScore::UpdateBattleSituationBar() {
    constexpr float battleSituationBarMin = 0.05f, kNobodys = 0.5f;
    const auto& areas = Battle()->Areas->conquestAreas;
    const bool isSeen = Battle()->CreateSituationBar() && !areas.empty();
    UIUtility::SetActive(battleSituationBar, isSeen);
    if (!isSeen)
        return;
    const auto count = [&](std::uint32_t team) {
        return static_cast<float>(
            std::count_if(areas.begin(), areas.end(), [=](const auto& area) { return area->OwnerTeamId == team; }));
    };
    const auto all = static_cast<float>(areas.size());
    const float own = count(Battle()->SelfTeamID), free = count(0);
    // A free area is counted once for each side, which makes the sum of both sides all + free.
    // With 5 areas, 2 own, 1 of the enemy and 2 free, the bar stands at (2 + 2) / (5 + 2), about
    // 0.57. If the own team holds all 5, the result 1 is cut to 0.95; if the enemy holds all, 0 is
    // raised to 0.05. So the bar reaches neither end.
    battleSituationBar->SetValue(
        free == all ? kNobodys
                    : Maths::Clamp((own + free) / (all + free), battleSituationBarMin, 1 - battleSituationBarMin));
}

void NorwendBattleHUDScore::OnSelfNorwendJoinConquestArea(bool join, std::uint32_t areaId) {
    // Leaving counts only for the area on the panel. If he goes from area 3 to area 5 and the
    // notice for 3 comes last, shownArea_ is 5 already and the panel stays.
    if (!join && areaId != shownArea_)
        return;  // it was closed, and he wasn't there
    const auto& areas = Battle()->Areas->conquestAreas;
    // Needed for leaving as well as for joining: with just one active area the panel stays up
    // after he has left it.
    const auto active = std::count_if(areas.begin(), areas.end(), [](const auto& area) { return area->El.active; });
    const auto area = Battle()->Areas->FindConquestArea(areaId);
    // The only one is always of interest. A beginner sees nothing but the flag itself.
    const bool isSeen = (join || active == 1) && area && area->El.active && area->FieldUI && !Battle()->IsTutorial();
    shownArea_ = isSeen ? areaId : 0;
    // The old area is dropped before a new one is added, so the panel hears from one area at most.
    area_.End();
    currentUIConquestInfo->SetUIAcive(isSeen);
    if (!isSeen)
        return;
    // ShowLike gives the panel its first content; onStateUpdated brings only what changes
    // afterwards.
    currentUIConquestInfo->ShowLike(*area->FieldUI);
    area_.Add(area->onStateUpdated, currentUIConquestInfo.Get(), &UINorwendBattleConquestAreaInfo::UpdateInfo);
}

void NorwendBattleHUDScore::OnTapScore() {
    if (OrEmpty(Battle()->CurrentGameData).gameMode != NorwendData::NorwendBattleGameMode::StoryBattle)
        WindowManager::CreateAndOpen<NorwendBattleTeamResultWindow>(
            [](NorwendBattleTeamResultWindow& window) { window.RequestOpen(true); });
}

// ---- Watching

void NorwendBattleHUDScore::OnChangeCameraMode(NorwendBattleCameraMode mode) {
    // Players get no name, and neither does a visitor in a mode outside these three; the label is
    // then emptied.
    const char* const name = !Battle()->IsVisitor              ? nullptr
                             : mode == FreeWatch               ? "DIC_KVB_CAMERA_FREE_WATCH"
                             : mode == FollowWatch             ? "DIC_KVB_CAMERA_FOLLOW_WATCH"
                             : mode == FollowWatchFixedHorizon ? "DIC_KVB_CAMERA_FOLLOW_WATCH_FIXED_HORIZON"
                                                               : nullptr;
    // Changing the target has a meaning only while the camera follows somebody, so FreeWatch hides
    // these objects.
    UIUtility::SetActiveObjects(static_cast<const ListMember&>(changeVititTargetObjects),
                                mode == FollowWatch || mode == FollowWatchFixedHorizon);
    currentCameraModeLabel->text = name ? TextOf(name) : "";
}
// The label isn't changed here; that is left to OnChangeCameraMode, which listens to the battle.
void NorwendBattleHUDScore::OnClickSwitchVisitorCameraMode() {
    Battle()->SwitchVisitorCameraMode();
}
void NorwendBattleHUDScore::OnClickFollowNextTarget() {
    Battle()->CountUpVisitTargetPlayerIndex();
}
void NorwendBattleHUDScore::OnClickFollowPrevTarget() {
    Battle()->CountDownVisitTargetPlayerIndex();
}
