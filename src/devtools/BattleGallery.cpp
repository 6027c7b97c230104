/*
 * Builds a small battle without a server: OnWake makes the world, the map, the battle manager and
 * the camera, and OnFirstFrame puts three heroes and three monsters into it and gives them their
 * marks. After that each button changes these fighters directly, by damage, recovery, conditions
 * or a skill with its camera flight. The handlers find fighters by their index in people_, so the
 * order in which they are added matters.
 */
#include "BattleGallery.h"

#include <algorithm>

#include "battle/colosseum/ColosseumManager.h"
#include "battle/party/BattleManager.h"
#include "characters/actions/ActionData.h"
#include "core/input/ScreenInputController.h"
#include "devtools/GalleryFighters.h"
#include "devtools/GalleryWorld.h"
#include "devtools/UIBattleDebugMonitor.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "masterdata/Rows.h"
#include "masterdata/SkillData.h"
#include "protocol/battle_condition_notify_struct.h"
#include "protocol/battle_skillaction_struct.h"
#include "ui/features/battle/UIBattleMarks.h"
#include "world/effects/EffectRootController.h"
#include "world/states/ConditionController.h"
#include "world/states/ObjectStateBase.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend::Zoz;

COMPONENT(BattleGallery);

void BattleGallery::OnWake() {
    GalleryWorld::Require(*GetObject().GetParent());
    GetScene().Root().Require<ScreenInputController>();
    BattleManager::SetInstance(Shared<BattleManager>::Make());
    // Rowan and Mirelle are made with this player number. Torvik has number 2 and so belongs to
    // somebody else.
    BattleManager::GetInstance()->SelfPlayerInfo.playerid = 1;
    auto& world = GetScene().Root().AddChild("World");
    world.AddChild("Effects").Add<EffectRootController>();
    auto& sun = world.AddChild("Sun");
    sun.SetLocalAngles({48, 150, 0});
    sun.Add<Light>().range = 0;
    map_.Load(world, 4);
    map_.SetHour(11);
    auto& eye = *Build<CameraRootComponent>(world, "CameraRoot").NormalCameraRoot;
    CameraAttributeHolder attributes;
    attributes.ControlType = CameraControlType::Battle;
    // Attaches the battle control that Eye() looks up later. Eye() dereferences the result, so it
    // can be used from here on and not before.
    eye.AttachCameraControl(attributes);
    eye.Stop = false;
    UIBattleMarks::Create(*GetObject().GetParent());
}

BattleCameraControl& BattleGallery::Eye() const {
    return *CameraUtil::Control<BattleCameraControl>();
}

void BattleGallery::OnFirstFrame() {
    auto& world = *GetScene().FindObject("World");
    const auto add = [&](const GalleryFighters::Look& look, const char* name, Vector3 place, std::uint32_t player) {
        // Ids follow the size of the list: Rowan gets 1 and Gull King 6. If a fighter cannot be
        // made, nothing is added and the next one takes its id and its index.
        auto* one = GalleryFighters::Make(world, look, static_cast<std::uint32_t>(people_.size()) + 1, place, player);
        if (!one)
            return;
        one->Name = name;
        one->Level = 12;
        one->Stamina = 100;
        one->UIHeight = 1.8f;
        // Whoever has a player is in team 0 and looks along 0 degrees. Monsters have player 0, are
        // in team 1 and are turned by 180 degrees to face the heroes.
        one->TeamId = player ? 0 : 1;
        one->StateCtrl->DirectRotate(player ? 0 : 180);
        people_.emplace_back(*one);
    };
    // Heroes take the indices 0 to 2 and monsters 3 to 5. OnClickHit, OnClickAbove and UseSkill
    // rely on this.
    add(GalleryFighters::HeroOf(60000000203), "Rowan", {-2.2f, 0, -4}, 1);
    add(GalleryFighters::HeroOf(60000000303), "Mirelle", {0, 0, -4.6f}, 1);
    add(GalleryFighters::HeroOf(60000000403), "Torvik", {2.2f, 0, -4}, 2);
    add(GalleryFighters::MonsterOf(1001), "Mossling", {-1.5f, 0, 0.5f}, 0);
    add(GalleryFighters::MonsterOf(1002), "Brinecrab", {1.8f, 0, 0.8f}, 0);
    add(GalleryFighters::MonsterOf(1003), "Gull King", {16, 0, 4}, 0);  // out of sight
    people_.back()->Attribute = 1;
    for (const auto& one : people_)
        UIBattleMarks::GetInstance()->Follow(*one);
    Eye().SetMapSize({30, 30});
    Eye().InitializeCameraFocusTargetCharacters(1);
}

void BattleGallery::OnClickOpening() {
    Eye().RunOpeningAnimation("");
}

void BattleGallery::OnClickHit() {
    using Weak = BattleManager::WeakType;
    for (const auto& one : people_) {
        // Damage goes through 0, 9, 18, 27 and 36 and the weakness through 0 to 5. With six
        // fighters each one meets the same weakness at every click, while its damage moves on by
        // one step.
        const int damage = hits_ % 5 * 9;  // sometimes nothing
        const auto weak = static_cast<Weak>(hits_++ % 6);
        one->SetNowHp(std::max(one->NowHp() - damage, 0));
        // The counter has already moved on here. On the first click Mossling is the fourth: it
        // loses 27 points, 27 * 37 = 999 is reported, and the hitter is people_[4 % 3], Mirelle.
        // Heroes are hit by people_[3].
        BattleManager::MakeDamage(damage * 37, weak, {}, *one, people_[one->TeamId ? hits_ % 3 : 3]);
    }
}

void BattleGallery::OnClickHeal() {
    for (const auto& one : people_) {
        // Recovery stops at MaxHp, though the number that is reported is 1110 whatever was really
        // gained.
        one->SetNowHp(std::min(one->NowHp() + 30, one->MaxHp));
        BattleManager::MakeRecovery(1110, {}, *one);
    }
}

void BattleGallery::OnClickConditions() {
    constexpr std::uint32_t kSlow = 105, kQuick = 108, kDisguised = 111;
    // Start and end are given in server time and share one reading of the clock. The third
    // condition has neither start nor end.
    const std::uint64_t now = ColosseumManager::Now().ConvertToServerTime();
    for (const auto& one : people_)
        if (one->ConditionCtrl)
            one->ConditionCtrl->OnRecvUpdateCondition(
                {.update_conditions = {{.type = kSlow, .started_at = now, .expired_at = now + 20'000, .stack = 3},
                                       {.type = kQuick, .started_at = now, .expired_at = now + 5'000, .stack = 1},
                                       {.type = kDisguised, .stack = 1}}});
}

void BattleGallery::OnClickShapes() {
    auto& monitor = GetObject().Require<UIBattleDebugMonitor>();
    monitor.Initialize();
    monitor.SwitchActiveAttackColision();
    monitor.SwitchActiveBodyCollision();
}
void BattleGallery::OnClickAbove() {
    auto& monitor = GetObject().Require<UIBattleDebugMonitor>();
    isAbove_ = !isAbove_;
    isAbove_ ? monitor.SetTargetBattleObjectData(*people_[1]) : monitor.InvalidCamera();
}

void BattleGallery::UseSkill(std::uint32_t heavyFlight, std::uint32_t lightFlight) {
    auto& user = *people_[0];
    const auto skill = Tables().SkillTable.Find(101);
    // The state has to be forced first, because the action update below goes to whichever state is
    // active.
    user.StateCtrl->ForceChangeStateAndUpdate(Norwend::ObjectState::OBJECT_STATE::SP_ATK_REMOTE,
                                              Norwend::ObjectState::SkillExtend{skill, people_[3], {}});
    user.StateCtrl->ActiveState()->OnSkillActionUpdate(
        {.skillcode = skill->code, .skillactioncode = skill->skillActions[0].skillActionCode}, people_[3]);
    ActionCameraEffectData flight;
    // The two buttons each fill one of these codes and leave the other at 0.
    flight.HeavySkillAnimationCode = heavyFlight;
    flight.LightSkillAnimationCode = lightFlight;
    float time = 0;
    Eye().PreparationSkillCameraAnimation(user, flight, time);
    Eye().StartSkillCameraAnimation(user, flight);
}
