/*
 * Brings a battle to its end on screen and leads back to the area. The views differ only in a
 * Manner and in how they fill the result window, and Show hands both to one Finish routine that
 * runs on the scene. Finish waits for slow motion and camera flights, shows the window, clears the
 * field as the Manner asks and reports to the server. A new view or FinalizeBattle first stops an
 * ending that still runs, because time scale, sound mix and window are shared.
 */
#include "BattleEnding.h"

#include "app/GameMainObject.h"
#include "battle/party/BattleManager.h"
#include "battle/party/BattleMarkers.h"
#include "battle/party/Fighters.h"
#include "characters/actions/ActionController.h"
#include "core/constants/WindowTag.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/ShakeEffectComponent.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/managers/DailyBossManager.h"
#include "field/scene/BattleEntry.h"
#include "field/scene/FieldScene.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/chat/ChatLogModel.h"
#include "models/login/AccountModel.h"
#include "models/map/AutoMoveModel.h"
#include "protocol/enum_battle_lose_response.h"
#include "protocol/enum_raid_battle_result_type.h"
#include "sound/SoundManager.h"
#include "ui/features/battle/UIBattleFinish.h"
#include "ui/features/battle/UIBattleMain.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/BulletManager.h"
#include "world/effects/EffectRootController.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;

// ---- One view for each kind of battle

void BattleEnding::ShowBattleWinEndProcessing(const DataResultWin& result) {
    // The lambda copies the result, as the window is filled long after the caller's reference may
    // be gone.
    Show(
        {.endsSlowly = true}, [=](UIBattleFinish& window) { window.SetUpWin(result); }, true);
}
void BattleEnding::ShowBattleLoseEndProcessing(const DataResultLose& result) {
    Show(
        {.mayGoOn = true}, [=](UIBattleFinish& window) { window.SetUpLose(result); }, false);
}
void BattleEnding::ShowRaidBossEndProcessing(std::uint32_t result) {
    // The slow ending already stops opening and camera, so victory or defeat only chooses the
    // music here.
    Show(
        {.endsSlowly = true}, [=](UIBattleFinish& window) { window.SetUpRaidBoss(result); },
        result == enum_raid_battle_result_type::victory);
}
void BattleEnding::ShowDailyBossEndProcessing(std::uint64_t highestdamagePoint, std::uint64_t damagePoint, bool isWin,
                                              bool isTimeUp, bool isLegendary) {
    const auto setUp = [=](UIBattleFinish& window) {
        // Read when the window is made, not when the view is asked for.
        if (DailyBossManager::GetInstance()->IsBossChallenge)
            window.SetUpBossChallenge(isWin, isTimeUp);
        else
            window.SetUpDailyBoss(damagePoint, highestdamagePoint, isWin, isTimeUp, isLegendary);
    };
    // Running out of time counts like a win for music and camera: isWin false with isTimeUp true
    // still passes true.
    Show({}, setUp, isWin || isTimeUp);
}
void BattleEnding::ShowTowerEndProcessing(std::uint32_t towerCode, std::uint32_t floor,
                                          const towerbattle_result_struct& result, bool isWin) {
    Show(
        {}, [=](UIBattleFinish& window) { window.SetUpTower(towerCode, floor, result, isWin); }, isWin);
}
void BattleEnding::ShowWarBattleEndProcessing(const DataWarBattleResult& result, bool isWin) {
    Show(
        {}, [=](UIBattleFinish& window) { window.SetUpWar(result, isWin); }, isWin);
}
void BattleEnding::ShowArenaBattleEndProcessing(const DataArenaBattleResult& result, bool isWin) {
    Show(
        {}, [=](UIBattleFinish& window) { window.SetupArena(result, isWin); }, isWin);
}
void BattleEnding::ShowAreaBossEndProcessing(const DataResultWin::Items& gotItems,
                                             const DataResultWin::Items& overItems, bool isWin) {
    Show(
        {.keepsCharacters = true}, [=](UIBattleFinish& window) { window.SetUpAreaBoss(isWin, gotItems, overItems); },
        isWin);
}

// ---- What they have in common

void BattleEnding::Show(Manner manner, const SetUp& setUp, bool isVictorious) {
    // Must come before the new start, or an old ending could leave its slow motion behind.
    StopBattleResultProcess();
    result_ = scene_.Start(Finish(manner, setUp, isVictorious));
}

// Takes its arguments by value, since the routine outlives the call that started it.
Routine BattleEnding::Finish(Manner manner, SetUp setUp, bool isVictorious) {
    const auto battle = BattleManager::GetInstance();
    if (manner.endsSlowly)
        co_await WaitPlayEffectSlow();
    if (manner.endsSlowly || isVictorious) {  // the winners stand before it
        scene_.BattleStart->StopOpening();
        BattleEntry::StopCamera();
    }
    // Win, raid and defeat let a skill or camera flight finish; the other views go straight to the
    // result.
    if (manner.endsSlowly || manner.mayGoOn)
        co_await WaitBattleCameraAnimation();
    if (battle->SelfPlayerInfo.inbattle) {  // who only watches sees no result
        // After a defeat nothing may be removed yet, because the player can still choose to fight
        // on.
        if (!manner.mayGoOn)
            RemoveBattleObjectsBeforeResult(!manner.keepsCharacters);
        // Forgets the window of an earlier ending, so that the wait below can only end with the
        // one made now.
        window_ = nullptr;
        WindowManager::CreateAndOpen<UIBattleFinish>({this, [=, this](auto& made) {
                                                          setUp(made);
                                                          window_ = made;
                                                      }});
        battle->PlayResultBGM(isVictorious);
        co_await Until([&] { return window_ && !window_->IsMove(); });
        const auto window = window_;
        // The answer counts only where going on is offered; otherwise goesOn is false without
        // asking the window.
        const bool goesOn = manner.mayGoOn && window->Response() == enum_battle_lose_response::recover;
        if (manner.endsSlowly || goesOn)
            window->Close();
        // The clearing put off above is made up for once the player has declined.
        if (manner.mayGoOn && !goesOn)
            RemoveBattleObjectsBeforeResult(true);
        // A win or raid leaves automatic movement alone; the other endings cancel it unless the
        // fight goes on.
        if (!manner.endsSlowly && !goesOn) {
            Models::AutoMoveModel::Get().Clear(true);
            AutopilotManager::StopAndTell();
            BattleEntry::StopCamera();
        }
        // The fight continues, so the server is told but characters and camera root are not reset.
        if (goesOn) {
            battle->SendBattleResultEnd();
            co_return;
        }
    }
    StandStill();
    battle->SendBattleResultEnd();
}

// Entries of the list may be empty or lack an action controller, and are passed over.
void BattleEnding::StandStill() {
    for (const auto& [id, one] : BattleManager::GetInstance()->CharacterList)
        if (one && one->ActionCtrl)
            one->ActionCtrl->Restart();
    BattleEntry::ResetCameraRootTransform();
}

void BattleEnding::StopBattleResultProcess() {
    BattleEntry::StopCamera();
    // Only a running ending can have changed time, sound mix or window, so without one there is
    // nothing to restore.
    if (!result_.IsRunning())
        return;
    result_.Stop();
    Time::SetScale(1);
    SoundManager::ChangeMixerSnapshot("Default", 0.1f);
    WindowManager::Close(WindowIndex::BattleFinish);
}

Routine BattleEnding::WaitPlayEffectSlow() {
    Time::SetScale(GameSettingsHelper::BattleFinishEffectTimeScale());
    SoundManager::ChangeMixerSnapshot("Finish", 0.1f);
    co_await Seconds(GameSettingsHelper::BattleFinishEffectWaitTime());
    // Reached only if the wait runs out; an ending stopped during it relies on
    // StopBattleResultProcess for the same two resets.
    Time::SetScale(1);
    SoundManager::ChangeMixerSnapshot("Default", 0.1f);
    co_await NextFrame();
}
Routine BattleEnding::WaitBattleCameraAnimation() {
    const auto isFlying = [] {
        // Looks the control up anew at each check: if it goes away, that counts as no flight and
        // the wait ends.
        const auto* camera = CameraUtil::Control<BattleCameraControl>();
        return camera && (camera->IsAnimationRunning || camera->UseSkill);
    };
    if (isFlying()) {
        co_await Until([&] { return !isFlying(); });
        // The position is set anew only if a flight was waited for.
        if (auto* camera = CameraUtil::GetCameraControl())
            camera->InitializeCameraPosition();
    }
    co_await NextFrame();
}

void BattleEnding::RemoveBattleObjectsBeforeResult(bool isDeleteCharacter) {
    const auto battle = BattleManager::GetInstance();
    WindowManager::Close(WindowIndex::BattleMain);
    // With isDeleteCharacter, summons go in any case, the player's own too, while the player and
    // Norwend parts stay. Without it nobody is chosen. The leavers are gathered first, so that the
    // walk does not depend on what the requests do to the list.
    const auto leaving = battle->CharacterList.Select([&](const auto& one) {
        return isDeleteCharacter && one && (one->IsSummon || !(one->IsSelf() || one->IsNorwendParts()));
    });
    for (const auto& one : leaving)
        battle->RequestDestoryCharacter(one->ObjectID);
    battle->Objects->Clear();  // also those who are still to come
    if (const auto bullets = BulletManager::GetInstance())
        bullets->DestroyAll();
    battle->Markers->DeleteEffectsBeforeBattleResult();
    if (const auto effects = EffectRootController::FindEffectRoot())  // who fights on keeps them
        effects->EndEffectsOfWorld();
    if (const auto shake = CameraUtil::GetShakeEffectComponent())
        shake->StopEffect();
}

// ---- The way back

void BattleEnding::RequestLeaveBattle() {
    Models::ChatLogModel::Get().FinalizeBattle();
    // Offline there is no server to ask for the area, so the scene builds it itself.
    if (GameMainObject::IsOfflineMode()) {
        scene_.StartOfflineInitializeArea();
        return;
    }
    Models::AccountModel::RequestInitializeData();
}

void BattleEnding::FinalizeBattle() {
    // Comes first, as the ending still uses the characters and the manager that are wound up
    // below.
    StopBattleResultProcess();
    const auto battle = BattleManager::GetInstance();
    battle->OnFinalizeBattle();
    battle->RequestDestoryCharacters();
    WindowManager::Delete(WindowTag::Battle, WindowTag::Notification);  // these have more to tell
    CameraUtil::EndPostEffectSceneType(true);
}

}  // namespace Norwend::Zoz
