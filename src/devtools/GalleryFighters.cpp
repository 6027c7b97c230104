/*
 * Builds fighters for a battle from table rows: a look is made first, of a hero or a monster, and
 * Make turns it into an object with model, values and actions. The look is a variant, and
 * std::visit picks the overload for its kind when the model, the action files and the binding are
 * needed. Make adds the fighter to BattleManager's instance, which has to exist by then.
 */
#include "GalleryFighters.h"

#include "battle/party/BattleManager.h"
#include "battle/party/PlayerBattleData.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModels.h"
#include "devtools/GalleryMap.h"
#include "masterdata/CharacterData.h"
#include "masterdata/Rows.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend::Zoz;

GalleryFighters::Look GalleryFighters::HeroOf(std::uint64_t characterCode) {
    PlayerModelData look;
    // An unknown code gives back a look with nothing set rather than failing.
    if (const auto row = Tables().CharacterTable.Find(characterCode))
        look.SetCharacterDataFromEditor(*row, true, PlayerModelData::Codes(11), 0, 0,
                                        {row->defaultSlot1EquipItem, row->defaultSlot2EquipItem});
    return look;
}
GalleryFighters::Look GalleryFighters::MonsterOf(std::uint32_t mobCode) {
    // The row is used unchecked, so the code has to be in MobTable.
    return BuildModelData(*Tables().MobTable.Find(mobCode));
}

BattleObjectData* GalleryFighters::Make(SceneObject& world, const Look& look, std::uint32_t id, Vector3 place,
                                        std::uint32_t playerId) {
    auto* model = std::visit([](const auto& one) { return CharacterModels::Make(one); }, look);
    if (!model)
        return nullptr;
    auto& data =
        NorwendObjectData::SetupObjectComponent<PlayerBattleData>(world.AddChild("Somebody"), ObjectKind::BattlePlayer);
    data.NorwendObjectData::Initialize();
    data.ObjectID = id;
    data.PlayerID = playerId;
    data.MaxHp = 100;
    data.SetNowHp(100);
    data.MoveSpeed = 4;
    // Player 0 also decides the actions: such a fighter loads those of BattleMob below, even with
    // a hero's look.
    data.IsSummon = playerId == 0;
    data.IsEnable = true;
    data.SwitchSpecialActionId(false);
    place.y = GalleryMap::HeightAt(place.x, place.z);
    data.GetObject().SetPosition(place);
    data.StateCtrl->DirectRotate(180);
    std::visit(
        [&](const auto& one) {
            ActionFiles(data.IsSummon ? ActionSet::BattleMob : ActionSet::BattlePlayer, one)
                .LoadAction(*data.ActionCtrl);
            CharacterBase::BindModel(data, *model, one);
        },
        look);
    data.StateCtrl->RequestState(Norwend::ObjectState::OBJECT_STATE::IDLE);
    BattleManager::GetInstance()->AddCharacterList(data);
    return &data;
}
