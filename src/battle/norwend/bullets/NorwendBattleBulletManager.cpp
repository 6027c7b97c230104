/*
 * Makes, moves and ends the shots of a battle. CreateBullet chooses a class from the skill, sets
 * the shot up, and then lists and announces it; OnUpdate runs the listed shots, and disposes of
 * and drops those that are no longer active. Two more things are shared here: a cache of beam
 * lines, lent by GenNextBeamLine and given back through RestoreBeam, and a count of the zones over
 * the player, from which OnPlayerInZone tells the battle about changes.
 */
#include "NorwendBattleBulletManager.h"

#include <map>

#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/bullets/NorwendBattleBulletBeams.h"
#include "battle/norwend/bullets/NorwendBattleBulletBlasts.h"
#include "battle/norwend/bullets/NorwendBattleBulletHoming.h"
#include "battle/norwend/bullets/NorwendBattleBulletPatterns.h"
#include "battle/norwend/bullets/NorwendBattleBulletStraight.h"
#include "battle/norwend/bullets/NorwendBattleBulletZones.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "engine/Log.h"
#include "engine/Rendering.h"
#include "engine/Stillness.h"
#include "masterdata/NorwendBattleBulletType.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "world/effects/EffectRootController.h"

using NorwendData::NorwendBattleBulletType;

// Gives the makers one common signature, whatever class they build, so that they fit into the
// table below as plain function pointers.
template <class Kind>
static Shared<NorwendBattleBulletBase> Make() {
    return Shared<Kind>::Make();
}

// Null for a pattern that nobody knows.
static Shared<NorwendBattleBulletBase> MakeKind(const NorwendData::NorwendBattleSkillData& skill) {
    using Maker = Shared<NorwendBattleBulletBase> (*)();
    static const std::map<std::string_view, Maker> kPatterns{
        {"RandomAllDirectionInternal", Make<NorwendBattleBulletMulti_RandomAllDirectionInternal>},
        {"AllDirection4Way", Make<NorwendBattleBulletMulti_AllDirection4Way>},
        {"RightSide5Way", Make<RightSide5Way>},
        {"FrontRandomLength", Make<NorwendBattleBulletMulti_FrontRandomLength>},
        {"SingleHoverChain", Make<NorwendBattleBulletMulti_SingleHoverChain>}};
    // Patterns are told apart before bulletType is looked at. An unknown code therefore gives null
    // and doesn't fall through to the parabola at the end of the switch.
    if (NorwendBattleBulletBase::IsPattern(skill)) {
        const auto pattern = kPatterns.find(skill.multiAttackCode);
        return pattern == kPatterns.end() ? nullptr : pattern->second();
    }
    switch (skill.bulletType) {
        case NorwendBattleBulletType::Straight:
        case NorwendBattleBulletType::Sniper:
            return Make<NorwendBattleBulletStraightLine>();
        case NorwendBattleBulletType::ShotGun:
            return Make<NorwendBattleBulletShotGun>();
        case NorwendBattleBulletType::ShortBeam:
            return Make<NorwendBattleBulletShortBeam>();
        case NorwendBattleBulletType::HomingStraight:
            return Make<NorwendBattleBulletHoming>();
        case NorwendBattleBulletType::AreaAroundSelf:
            return Make<NorwendBattleBulletArea>();
        case NorwendBattleBulletType::TransformStaright:
            return Make<NorwendBattleBulletTransformStraightLine>();
        case NorwendBattleBulletType::LaserBeam:
            return Make<NorwendBattleBulletLaserBeam>();
        case NorwendBattleBulletType::TopAttack:
            return Make<NorwendBattleBulletTopAttack>();
        case NorwendBattleBulletType::MoveLaserBeam:
            return Make<NorwendBattleBulletMoveLaserBeam>();
        case NorwendBattleBulletType::Rush:
            return Make<NorwendBattleBulletRushStraight>();
        case NorwendBattleBulletType::TunderBolt:
            return Make<NorwendBattleBulletBloodThunder>();
        case NorwendBattleBulletType::Claymore:
            return Make<NorwendBattleBulletClaymore>();
        case NorwendBattleBulletType::SectorExplo:
            return Make<NorwendBattleBulletSectorExplo>();
        case NorwendBattleBulletType::ChainDamage:
            return Make<NorwendBattleBulletChainDamage>();
        // A type without a case of its own flies as a parabola, so this switch never gives null.
        default:
            return Make<NorwendBattleBulletParabola>();
    }
}

Ref<NorwendBattleBulletBase> NorwendBattleBulletManager::CreateBullet(NorwendBattleBattleData& owner,
                                                                      const Shot& shot) {
    const auto battle = NorwendBattleManager::GetInstance();
    const auto shooter = battle ? battle->GetFieldCharacter(owner.ObjectID) : nullptr;
    // A local shot needs a shooter who is this client's own character. A shot that isn't local
    // passes even if its shooter can't be found on the field.
    if (!shot.skillData || (shot.IsLocal && (!shooter || !shooter->IsLocalCharacter)))
        return nullptr;
    const auto bullet = MakeKind(*shot.skillData);
    if (!bullet)
        return nullptr;
    // Setup comes before the listing: if it throws, no half-prepared shot stays in bullets_. A
    // shot that setup leaves inactive is still listed and announced, and is cleared away by a
    // later OnUpdate.
    bullet->SetupBullet(owner, shot);
    bullets_.push_back(bullet);
    onBulletCreated.Raise(*bullet);
    return bullet.get();
}

void NorwendBattleBulletManager::OnUpdate() {
    if (bullets_.empty())
        return;
    const Physics::Stillness still;
    // Counts by index and reads the size anew each time, because a push_back in CreateBullet would
    // invalidate iterators. Shots added during the loop get their first update in the same frame.
    for (std::size_t i = 0; i < bullets_.size(); ++i) {  // one may fire others
        // A copy, not a reference into the vector, which may move its elements while this shot
        // runs.
        const auto bullet = bullets_[i];
        try {
            bullet->RequestUpdate();
        } catch (...) {
            const auto& shot = *bullet;
            Log::Caught("shot", typeid(shot));
            bullet->Active = false;
        }
        if (!bullet->Active)
            bullet->Dispose();
    }
    // Removal waits until the loop is over, so that the indexes above stay right.
    std::erase_if(bullets_, [](const auto& bullet) { return !bullet->Active; });
}
void NorwendBattleBulletManager::DestroyAll() {
    // The list is emptied before the first Dispose, so whatever that call sets off finds no old
    // shots and can't disturb this loop.
    for (const auto& bullet : std::exchange(bullets_, {}))
        bullet->Dispose();
}

Ref<LineRenderer> NorwendBattleBulletManager::GenNextBeamLine() {
    constexpr float kWidth = 0.2f;
    constexpr Color kRed{1, 0, 0, 1};
    std::erase_if(beamLineCache_, [](const auto& line) { return !line; });  // it has gone with its scene
    if (!beamLineCache_.empty()) {
        // Copied out before the slot is erased; the line returned longest ago is lent first.
        const auto line = beamLineCache_.front();
        beamLineCache_.erase(beamLineCache_.begin());
        line->SetEnabled(true);
        return line;
    }
    const auto effects = EffectRootController::FindEffectRoot();
    if (!effects)
        return nullptr;
    auto& line = effects->GetObject().AddChild("beam").Add<LineRenderer>();
    line.sharedMaterials = std::vector{Material::FromText("shader Sprites/Default")};
    line.startWidth = line.endWidth = kWidth;
    line.startColor = line.endColor = kRed;
    return line;
}
// Whoever gives a line back must let go of it, since the next beam may get the same one.
void NorwendBattleBulletManager::RestoreBeam(LineRenderer& line) {
    line.SetEnabled(false);
    beamLineCache_.emplace_back(line);
}

void NorwendBattleBulletManager::OnPlayerInZone(bool isInside) {
    const bool wasWarned = zonesOverPlayer_ > 0;
    // Enter and leave calls must come in pairs. With two overlapping zones the count goes 1, 2, 1,
    // 0, and the event is raised at the first step with true and at the last with false. Without a
    // battle the count still moves, but nobody is told.
    zonesOverPlayer_ += isInside ? 1 : -1;
    const auto battle = NorwendBattleManager::GetInstance();
    if (battle && wasWarned != (zonesOverPlayer_ > 0))
        battle->onRuningInToSkillZone.Raise(isInside);
}
