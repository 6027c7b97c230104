/*
 * Makes field and battle characters from damaged server records, sends them damaged notices, and
 * expects everybody to stand at a finite place afterwards. A record comes either from a good
 * sample passed through Broken or from Any, which fills one by seed and then breaks it too. Each
 * test repeats twelve rounds of making, telling, waiting, checking and destroying. The log gathers
 * over all rounds and is read once at the end, where just two kinds of line are accepted.
 */
#include <limits>

#include "battle/party/BattleManager.h"
#include "battle/party/GimmickBattleData.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "characters/looks/BattleCharacters.h"
#include "characters/looks/FieldMobCharacter.h"
#include "characters/looks/FieldNorwendParts.h"
#include "characters/looks/FieldPlayerCharacters.h"
#include "characters/looks/NorwendCharacter.h"
#include "devtools/FieldRecords.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "protocol/battle_barrier_notify_struct.h"
#include "protocol/battle_condition_damage_struct.h"
#include "protocol/battle_condition_notify_struct.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/battle_monster_struct.h"
#include "protocol/battle_skill_struct.h"
#include "protocol/battle_skillaction_struct.h"
#include "tests/GameTest.h"
#include "tests/core/ServerClock.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/net/RandomRecord.h"
#include "tests/world/InWorld.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/AnotherPlayerFieldData.h"
#include "world/objects/MobFieldData.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/NpcFieldData.h"
#include "world/objects/Places.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/objects/ServantFieldData.h"
#include "world/states/BarrierController.h"
#include "world/states/ConditionController.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

namespace {

// Objects of the world made and told of with records that are broken here and there. What can't be read is left out:
// everybody goes on, and stands somewhere.
class AnyRecordTest : public GameTest {
protected:
    // The managers have to be in place before the first character is made; the tables and the
    // clock, being members, are already there when this body runs.
    AnyRecordTest() {
        LayGround();
        scene.Root().AddChild("Effects").Add<EffectRootController>();
        FieldManager::SetInstance(Shared<FieldManager>::Make());
        FieldManager::GetInstance()->ObjectPoolControl.InitializeManager(scene.Root());
        BlockManager::SetInstance(Shared<BlockManager>::Make());
        BattleManager::SetInstance(Shared<BattleManager>::Make());
    }
    // Takes a copy, so the sample stays whole for the next round. The null pointer is there for
    // its type alone, by which RecordTableOf picks the description of the record's fields.
    template <class T>
    T Broken(T record) {
        breaker.Break(RecordTableOf(static_cast<const T*>(nullptr)), &record);
        return record;
    }
    template <class T>
    T Any() {
        T record;
        // Each call uses the next seed, so records differ within a test and repeat from run to
        // run. A call put in between changes the records of those after it.
        RecordFiller(seed++).Fill(RecordTableOf(static_cast<const T*>(nullptr)), &record);
        return Broken(record);
    }
    // Gives the object its mover and marks it as enabled before the first notice is sent. Require
    // is used so that a mover that is already there is kept.
    RemoteObjectController& Mover(NorwendObjectData& data) {
        data.RemoteCtrl = data.GetObject().Require<RemoteObjectController>();
        data.IsEnable = true;
        return *data.RemoteCtrl;
    }
    // Looks at the world pose, so that a bad number in a parent shows on its children as well.
    // Position and scale are checked, rotation isn't.
    void CheckPlaces() {
        for (const auto* data : scene.FindAll<NorwendObjectData>(true)) {
            const Pose pose = data->GetObject().WorldPose();
            EXPECT_TRUE(Places::IsNumber(pose.position) && Places::IsNumber(pose.scale)) << data->GetObject().name;
        }
    }
    // The two accepted lines tell of a way or a place that was left out, which is the wanted
    // outcome. Any other line counts as a failure and is printed.
    void CheckLog() {
        for (const std::string& line : log.Lines())  // nothing has failed
            EXPECT_TRUE(line.starts_with("a way that leads nowhere") || line.starts_with("a place that is none"))
                << line;
    }

    const TestFolder folder;
    const MasterData tables{kSampleWorld};
    const ServerClock clock{1'700'000'000'000};
    const FieldRecords records{{}};
    // One breaker with a fixed seed serves the whole test.
    RecordBreaker breaker{5};
    unsigned seed = 1;
};

}  // namespace

TEST_F(AnyRecordTest, TheFieldGoesOn) {
    for (int round = 0; round < 12; ++round) {
        // Plain pointers, good for this round only: the objects are destroyed at its end and the
        // list is built anew.
        std::vector<NorwendObjectData*> all;
        auto& self = FieldSelfPlayerCharacter::MakePlayerCharacter(Broken(records.self), {});
        FieldManager::GetInstance()->Self = self;
        all.push_back(&self);
        auto& another = FieldAnotherPlayerCharacter::MakePlayerCharacter(Broken(records.another));
        all.push_back(&another);
        // Comes to stand at index 2, which the loop of moves leaves out. Nothing may be put in
        // before it without changing that index.
        all.push_back(&FieldServantCharacter::MakeServantCharacter(Broken(records.another.servantinfo), another));
        // This maker and those for monsters and the norwend may answer null when the record is too
        // damaged, hence the checks in the loops below.
        all.push_back(FieldNpcCharacter::MakeCharacter(Broken(records.villagers[0]), {}));
        for (const auto& monster : records.monsters)
            all.push_back(FieldMobCharacter::MakeCharacter(Broken(monster), {}));
        if (auto* norwend = AnotherFieldNorwend::MakeCharacter(Broken(records.another.norwendinfo), another)) {
            FieldNorwendParts::MakeNorwendParts(*norwend, Broken(records.self).norwendinfo.equipparts);
            all.push_back(norwend);
        }
        // The ways lead from the origin to a random point. The remainders by 2 and 3 pass through
        // their six pairs twice in twelve rounds.
        for (auto* one : all)
            if (one && one != all[2])
                Mover(*one).OnRecvMoveNotify(Any<vector3_direction_struct>().direction, {},
                                             {{0, 0, 0}, Any<vector3_struct>()}, round % 2, round % 3);
        Wait(0.5f);
        CheckPlaces();
        for (auto* one : all)
            if (one)
                one->GetObject().Destroy();
        // Destroy is given two frames to take effect, so that the next round doesn't meet the old
        // characters.
        Frames(2);
    }
    CheckLog();
}

TEST_F(AnyRecordTest, TheBattleGoesOn) {
    for (int round = 0; round < 12; ++round) {
        // Written out whole in each round and broken only on its way into the maker.
        battle_characterinformation_struct hero;
        hero.baseinformation = {.battleobjectid = 10, .ownerid = 4, .teamid = 1, .hp = 100, .maxhp = 100, .scale = 1};
        hero.characterinfo.code = 60000000203;
        hero.activeskill = {{.skillcode = 101}};
        battle_monster_struct monster{.code = 1001};
        monster.baseinformation = {.battleobjectid = 20, .teamid = 2, .hp = 50, .maxhp = 50, .level = 3, .scale = 1};
        // Held by Ref, since a character may go during the battle; its entry then tests false and
        // is passed over.
        std::vector<Ref<BattleObjectData>> all{BattlePlayerCharacter::MakePlayerCharacter(Broken(hero), false, false)};
        if (auto* mob = BattleMobCharacter::MakeCharacter(Broken(monster)))
            all.emplace_back(*mob);
        for (const auto& one : all) {
            Mover(*one);
            BattleManager::GetInstance()->AddCharacterList(*one);
        }
        Frames(3);
        // Six volleys 0.2 s apart, so that new notices arrive while the earlier ones may still be
        // playing.
        for (int step = 0; step < 6; ++step) {
            for (const auto& one : all) {
                if (!one)
                    continue;
                auto& remote = *one->RemoteCtrl;
                // The last in the list: the monster if one was made, which then also aims at
                // itself, or else the hero himself. It may be empty once that one is gone.
                const Ref<BattleObjectData> other = all[all.size() - 1];
                battle_skill_struct skill = Any<battle_skill_struct>();
                // Set back to the skill in the hero's record, so that the notice can get past the
                // lookup and the damaged fields behind it are put to use. The action code of the
                // damage below is set for the same reason.
                skill.skillcode = 101;
                remote.OnRecvUseSkillNotify(skill, other);
                remote.OnRecvSkillAction(Any<battle_skillaction_struct>(), other);
                battle_damage_struct damage = Any<battle_damage_struct>();
                damage.skillactioncode = 11;
                remote.OnRecvDamageNotify(damage);
                remote.OnRecvConditionDamage(Any<battle_condition_damage_struct>());
                one->ConditionCtrl->OnRecvUpdateCondition(Any<battle_condition_notify_struct>());
                one->BarrierCtrl->OnRecvUpdateBarrier(Any<battle_barrier_notify_struct>());
            }
            Wait(0.2f);
        }
        CheckPlaces();
        for (const auto& one : all)
            if (one)
                one->GetObject().Destroy();
        Frames(2);
    }
    CheckLog();
}
