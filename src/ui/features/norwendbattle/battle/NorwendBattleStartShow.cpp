/*
 * Plays the opening of a boss battle as one coroutine: an effect first, then a flight in which the
 * camera keeps to an animation clip while its gaze swings from above the raid to the boss. A new
 * request stops the show that may still run and starts over. The coroutine gives back the normal
 * camera mode and fades the menu in as its last steps, so both wait for the end of the flight.
 */
#include "NorwendBattleStartShow.h"

#include "NorwendBattleFieldMenu.h"
#include "battle/norwend/NorwendBattleEffects.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/NorwendBattleCameraControl.h"
#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "masterdata/GameSettingsHelper.h"
#include "world/objects/Places.h"

COMPONENT(NorwendBattleStartShow);

using Norwend::Zoz::GameSettingsHelper;

void NorwendBattleStartShow::RequestBattleStartShow(NorwendBattleBattleData& raid, Ref<NorwendBattleBattleData> boss) {
    show_.Stop();
    Menu().HideBattleFieldWindow();
    show_ = Start(Show(raid, boss));
}

Routine NorwendBattleStartShow::Show(Ref<NorwendBattleBattleData> raid, Ref<NorwendBattleBattleData> boss) {
    constexpr float default_raid_rloating_height = 80, default_boss_center_height = 8, kAbove = 0, kFarthest = 200;
    const float flight = GameSettingsHelper::NorwendBattleStartShowCameraWorkTime();
    const float turn = GameSettingsHelper::NorwendBattleStartShowCameraRotTime();
    Battle()->SetCurrentCameraMode(NorwendBattleCameraMode::BattleStartShow);
    NorwendBattleEffects::CreateBattleStartShowEffect();
    co_await Seconds(GameSettingsHelper::NorwendBattleStartShowEffectTime());
    cameraAniObj->Stop();
    cameraAniObj->Play();
    // With no raid, or no ground found below it, the whole flight is laid around the origin of the
    // world.
    const auto below = raid ? Places::Below(raid->GetObject().Position(), kAbove, kFarthest) : std::nullopt;
    const Vector3 ground = below ? below->point : Vector3();
    // The gaze starts at the greatest height the raid can float at plus the height of its
    // collider, or 80 over the ground without floating data.
    const float floating = raid && raid->FloatingInfo
                               ? raid->FloatingInfo->MaxFloatingHeight + raid->NorwendBattleRealColliderHeight()
                               : default_raid_rloating_height;
    const Vector3 from = ground + Vector3::Up() * floating;
    const Vector3 to = boss ? boss->GetObject().Position() + Vector3::Up() * boss->NorwendBattleRealColliderHeight()
                            : ground + Vector3::Up() * default_boss_center_height;
    for (float time = 0; time < flight; time += Time::Delta()) {
        // The control is asked for again in each frame; while there is none the time still runs
        // on, so the show can't hang here.
        if (auto* camera = CameraUtil::Control<NorwendBattleCameraControl>()) {
            camera->Root().SetPosition(ground + cameraAniObj->GetObject().LocalPosition());
            // With a turn of 2 seconds the camera looks halfway between both points after 1 second
            // and at the boss from 2 on. A turn of 0 looks at him at once instead of dividing by
            // zero.
            camera->Root().LookAt(Lerp(from, to, turn > 0 ? Maths::Clamp01(time / turn) : 1));
        }
        co_await NextFrame();
    }
    Battle()->SetCurrentCameraMode(NorwendBattleCameraMode::NormalPlay);
    Menu().FadeInBattleFieldMenu();
}
