#include "UINorwendBattlePVEWinCutscene.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "battle/norwend/characters/NorwendBattleFighters.h"
#include "direction/cameras/CameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Time.h"
#include "masterdata/BattleResultFormationTable.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/Rows.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINorwendBattlePVEWinCutscene);

static constexpr std::size_t kCorners = 4;  // of the curve that the camera follows

void UINorwendBattlePVEWinCutscene::Setup(const Members& memberscores, const Callback<>& onFinished) {
    onFinished_ = onFinished;
    hasFinished = isLinedUp_ = false;
    timeElapsed = 0;
    WindowManager::Close(WindowIndex::NorwendBattleCountDownWindow);
    if (!PlaceBoss() || cameraPath->size() < kCorners || norwendLineupPositions->empty())
        return FinishCutscene();
    ChooseLineup(memberscores);
    NorwendBattleManager::GetInstance()->SetCurrentCameraMode(NorwendBattleCameraMode::BattleStartShow);
    if (auto* camera = CameraUtil::GetCameraControl())
        camera->DetachInputControlEvent();
}

bool UINorwendBattlePVEWinCutscene::PlaceBoss() {
    constexpr std::uint32_t kBoss = 1;  // position_id
    const auto battle = NorwendBattleManager::GetInstance();
    const auto places = battle && battle->CurrentGameData
                            ? Norwend::Zoz::Tables().BattleResultFormationTable.Find(battle->CurrentGameData->areaCode)
                            : NorwendData::List<NorwendData::BattleResultFormationTable>();
    Ref<NorwendBattleFieldCharacterBase> boss;
    const auto others = battle ? battle->Everybody() : std::vector<Shared<NorwendBattleFieldCharacterBase>>();
    for (const auto& one : others)
        if (one->IsBoss())
            boss = one.get();
        else if (battle->IsAICharacter(one->ObjectId))
            battle->Fighters->MoveAIToPool(one->ObjectId);
    if (!boss || places.IsAbsent())
        return false;
    const auto place =
        std::find_if(places.begin(), places.end(), [](const auto& row) { return row.position_id == kBoss; });
    if (place != places.end())
        boss->BattleCharacterController->SetupForEndingCutscene(
            {place->position_x, place->position_y, place->position_z});
    bossPosition = boss->BattleData->GetObject().Position();
    return true;
}

void UINorwendBattlePVEWinCutscene::ChooseLineup(const Members& memberscores) {
    const auto total = [](const auto& member) {
        return std::accumulate(member.scores.begin(), member.scores.end(), std::uint64_t{0},
                               [](std::uint64_t sum, const auto& score) { return sum + score.score; });
    };
    Members best = memberscores;
    std::erase_if(best, [](const auto& member) { return !member.playerdata.connected; });
    std::stable_sort(best.begin(), best.end(), [&](const auto& a, const auto& b) { return total(a) > total(b); });
    best.resize(std::min(best.size(), norwendLineupPositions->size()));
    lineupNorwends.clear();
    for (const auto& member : best)
        if (const auto norwend =
                NorwendBattleManager::GetInstance()->GetFieldPlayerNorwendByAccountId(member.playerdata.accountid))
            lineupNorwends.push_back(norwend);
}

// ---- The flight

void UINorwendBattlePVEWinCutscene::OnFrame() {
    if (hasFinished)
        return;
    timeElapsed += Time::Delta();
    if (timeElapsed >= cameraPathTime)
        return OnClickSkip();  // also where the last frame took long, the winners stand there
    ShowAt(timeElapsed / cameraPathTime);
    if (timeElapsed > norwendLineupTime)
        Lineup();
}
// An upright screen has little room beside the middle: there the flight ends where the winners fill the picture.
UINorwendBattlePVEWinCutscene::Ending UINorwendBattlePVEWinCutscene::EndingFor(Vector3 eye) const {
    constexpr float kWagon = 3.5f, kNearest = 0.5f, kFurthest = 1.6f;
    const auto* camera = Camera::Main();
    const Vector3 front = norwendLineupPositions->front();
    if (!camera || !Display::IsUpright() || lineupNorwends.empty())
        return {front, 1};
    float left = front.x, right = front.x;
    for (std::size_t i = 0; i < lineupNorwends.size(); ++i) {
        left = std::min(left, norwendLineupPositions.Get()[i].x);
        right = std::max(right, norwendLineupPositions.Get()[i].x);
    }
    const Vector3 middle{(left + right) / 2, front.y, front.z};
    const Vector2 screen = Display::Size();
    const float seen = std::tan(camera->fieldOfView / 2 * Maths::kDegreesToRadians) * screen.x / screen.y;
    const float wanted = ((right - left) / 2 + kWagon) / seen;
    return {middle, Maths::Clamp(wanted / Distance(eye, middle), kNearest, kFurthest)};
}
void UINorwendBattlePVEWinCutscene::ShowAt(float part) {
    auto* camera = CameraUtil::GetCameraControl();
    if (!camera)
        return;
    std::array<Vector3, kCorners> corners;
    std::copy_n(cameraPath->begin(), kCorners, corners.begin());
    for (std::size_t left = kCorners - 1; left > 0; --left)
        for (std::size_t i = 0; i < left; ++i)
            corners[i] = Lerp(corners[i], corners[i + 1], part);
    const auto [middle, away] = EndingFor(cameraPath.Get()[kCorners - 1]);
    camera->Root().SetLocalPosition(bossPosition + middle + (corners[0] - middle) * Maths::Lerp(1, away, part));
    const float turned = Maths::Clamp01(part - norwendLineupTime / cameraPathTime);
    camera->Root().LookAt(bossPosition + middle * turned);
}

void UINorwendBattlePVEWinCutscene::Lineup() {
    if (std::exchange(isLinedUp_, true))
        return;
    const Vector3 front = norwendLineupPositions->front();
    for (std::size_t i = 0; i < lineupNorwends.size(); ++i) {
        if (!lineupNorwends[i])
            continue;
        auto& norwend = *lineupNorwends[i]->BattleCharacterController;
        const Vector3 place = bossPosition + norwendLineupPositions.Get()[i];
        norwend.SetupForEndingCutscene(place);
        norwend.LookAtTarget(place + front);
    }
}

void UINorwendBattlePVEWinCutscene::OnClickSkip() {
    if (hasFinished)
        return;
    ShowAt(1);
    Lineup();
    FinishCutscene();
}
void UINorwendBattlePVEWinCutscene::FinishCutscene() {
    if (!std::exchange(hasFinished, true))
        onFinished_();
}
