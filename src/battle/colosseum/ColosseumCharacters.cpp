/*
 * Builds the objects that fight in a card battle, players, Norwends and gimmicks, from the
 * server's data and the master tables. Each Make sets up a ColosseumObjectData through Begin,
 * fills it, adds the actions, skills or parts that its kind needs, and hands it back switched off.
 * For a player or a gimmick the object is made first and the model bound to it, so it can exist
 * without one; a Norwend's model is the object itself.
 */
#include "ColosseumCharacters.h"

#include <set>

#include "battle/colosseum/ColosseumObjectData.h"
#include "battle/party/NorwendPartsBattleData.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/BattleNorwendCharacter.h"
#include "characters/looks/BattleTransmissionObjectController.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModelSwitchController.h"
#include "characters/looks/CharacterModels.h"
#include "characters/looks/NorwendCharacter.h"
#include "characters/looks/PreloadLook.h"
#include "characters/looks/ShaderUtility.h"
#include "core/LayerUtility.h"
#include "engine/Interface.h"
#include "engine/Scene.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/GimmickData.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/SkillData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Skills.h"
#include "models/UITextAnalysis.h"
#include "protocol/battle_characterinformation_struct.h"
#include "protocol/battle_norwend_struct.h"
#include "world/objects/RemoteObjectController.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;

static ColosseumObjectData& Begin(SceneObject& object, ObjectKind kind) {
    auto& data = NorwendObjectData::SetupObjectComponent<ColosseumObjectData>(object, kind);
    data.RemoteCtrl = object.Require<RemoteObjectController>();
    return data;
}

// ---- Characters

ColosseumCharacter::Record ColosseumCharacter::ConvertStruct(const battle_characterinformation_struct& info) {
    Record record;
    record.serial = info.characterinfo.serial;
    record.code = info.characterinfo.code;
    record.name = info.baseinformation.name;
    record.level = info.characterinfo.level;
    // Takes maxhp, so the record says nothing of hp already lost.
    record.hp = info.baseinformation.maxhp;
    record.avatar = info.characterinfo.avatar;
    record.equipment = info.characterinfo.equipment;
    record.passiveskill = info.passiveskills;
    return record;
}

PlayerModelData ColosseumCharacter::LookOf(const Record& info) {
    PlayerModelData look;
    look.SetPlayerInfo(info.code, true, info.avatar, info.equipment);
    return look;
}
PlayerModelData ColosseumCharacter::LookOf(const battle_characterinformation_struct& info) {
    PlayerModelData look;
    look.SetPlayerInfo(info);
    return look;
}

Routine ColosseumCharacter::Preload(PlayerModelData look) {
    return PreloadLook(look, ActionSet::BattlePlayer);
}

// A weapon may bring a skill of its own in place of the first one, at the same level.
static std::uint64_t SkillOfWeapon(const ColosseumCharacter::Record& info, std::uint64_t skill) {
    // The first worn item with such a skill wins. The caller must have found a row for the given
    // skill, since its level is read here without a test: a skill of level 3 gives way to the
    // weapon's at level 3.
    for (const auto& worn : info.equipment)
        if (const auto row = ItemTableHelper::GetEquipment(worn.itemcode); row && row->equipActiveSkillId)
            return SkillTableHelper::ConvertSkillLevel(row->equipActiveSkillId,
                                                       SkillTableHelper::GetSkillData(skill)->level);
    return skill;
}

// Slot 0 holds the usual skill, and the active ones follow from slot 10 without gaps. With no
// weapon skill, the codes 0, 501, 501, 502 put 501 in slot 10 and 502 in slot 11, if both have
// rows and neither is the usual one.
static void SkillSetting(ColosseumObjectData& data) {
    constexpr std::uint32_t kFirstActiveSlot = 10;
    const auto& info = data.ColosseumCharacterData;
    const auto usual = OrEmpty(OrEmpty(data.CharacterData).skill).defaultSkillCode;
    if (const auto row = SkillTableHelper::GetSkillData(usual)) {
        data.DefaultSkillTargetType = row->selectTargetType;
        data.DefaultSkillTargetRange = row->targetRange;
        data.SetUseSkill(0, usual, 0);
    }
    std::set<std::uint64_t> known{0, usual};
    std::uint32_t slot = kFirstActiveSlot;
    for (const std::uint64_t code : info.activeskill) {
        if (known.contains(code) || !SkillTableHelper::GetSkillData(code))
            continue;
        const std::uint64_t used = slot == kFirstActiveSlot ? SkillOfWeapon(info, code) : code;
        // The weapon's skill may have no row at this level. The slot is then still free, and the
        // next code tries it, again with the weapon.
        if (!SkillTableHelper::GetSkillData(used))
            continue;
        // The code really used is noted, so a later entry that names the weapon's skill isn't set
        // a second time.
        known.insert(used);
        data.SetUseSkill(slot++, used, 0);
    }
}

// Null if the tables have no row for this code and gender, and then no object has been made.
// Otherwise the object hangs below the scene's root, and the pointer only leads to its data.
// Without a model the character is still returned, with its actions, skills and collider.
ColosseumObjectData* ColosseumCharacter::Make(Record info, const Slot& slot, const PlayerModelData& look) {
    // The first avatar entry is the gender, taken as 0 if the list is empty.
    const auto gender = info.avatar.empty() ? 0 : info.avatar[0];
    const auto row = CharacterTableHelper::GetCharacterData(info.code, static_cast<NorwendData::GENDER>(gender));
    if (!row)
        return nullptr;
    info.name = UITextAnalysis::Analysis(info.name);
    auto& object = currentScene->Root().AddChild("ColosseumPlayer_" + std::to_string(info.code));
    auto& data = Begin(object, ObjectKind::ColosseumPlayer);
    data.BaseInitialize();
    object.tag = "BattleCharacter";
    data.CharacterData = row;
    data.ColosseumCharacterData = info;
    data.ColosseumTeamSlotData = slot;
    data.Setup();
    // Reads the row and the record stored above, so it must come after them.
    SkillSetting(data);
    ActionFiles(ActionSet::BattlePlayer, look).LoadAction(*data.ActionCtrl);
    CharacterBase::AddHitBattleCollider(data);
    if (auto* model = CharacterModels::Make(look)) {
        CharacterBase::BindModel(data, *model, look);
        if (data.ModelSwitchCtrl)
            data.ModelSwitchCtrl->Initialize(data, data.MotionCtrl, CharacterBase::WornOf(look));
        CharacterRenderers renderers;
        for (auto* renderer : model->FindAllBelow<Renderer>(true))
            renderers.emplace_back(renderer);
        CharacterShaderUtility::ChangeCharacterColosseumShader(renderers);
    }
    constexpr float kLarger = 2;  // an upright screen sees the ground from further away
    if (Display::IsUpright()) {
        // Multiplies whatever scale was set before, so proportions between characters stay: 1.5
        // becomes 3.
        data.ModelScale *= kLarger;
        data.UIHeight *= kLarger;
        object.SetLocalScale(Vector3::One() * data.ModelScale);
    }
    object.SetActive(false);
    return &data;
}

// ---- What the server tells alike of all others

static void Take(ColosseumObjectData& data, const battle_baseinformation_struct& base,
                 Ptr<const NorwendData::PersonTableData> person, float radius) {
    // Naming the class calls its own Initialize, even where a derived class has another.
    data.BattleObjectData::Initialize(base);
    data.TeamId = base.teamid;
    data.SetPerson(person, radius, 1);
}

ColosseumObjectData* ColosseumNorwendCharacter::Make(const battle_norwend_struct& info) {
    const auto row = Tables().NorwendTable.Find(info.bodycode);
    const NorwendModelData look(row);
    auto* model = row ? CharacterModels::Make(look) : nullptr;
    // One way out for a missing row and a missing model. No object is left behind, as the model
    // would have been the object.
    if (!model)
        return nullptr;
    model->name = "ColosseumNorwend_" + std::to_string(info.baseinformation.battleobjectid);
    NorwendCharacter::CreateCoverMaterial(*model, 0, info.cover);
    model->SetActive(true);
    auto& data = Begin(*model, ObjectKind::ColosseumNorwend);
    data.ObjectType = ::ObjectType::Norwend;
    data.NorwendPerson = row->personData;
    Take(data, info.baseinformation, row->personData, row->radiusPhysique);
    const auto& level = OrEmpty(DatabaseAsset::GetInstance().GetNorwendLevelData(info.level));
    data.MoveSpeed = level.moveSpeed;
    data.SetNormalSkill(level.normalSkill1);
    data.NorwendPartsData = BattleNorwendParts::Equip(data, *model, look, info.parts);
    model->SetActive(false);
    return &data;
}

ColosseumObjectData& ColosseumNorwendGimmick::Make(const NorwendData::GimmickData& row,
                                                   const battle_baseinformation_struct& base) {
    const BuildModelData look(row);
    auto& object = currentScene->Root().AddChild("ColosseumGimmick_" + std::to_string(base.battleobjectid));
    auto& data = Begin(object, ObjectKind::ColosseumNorwendGimmick);
    data.ObjectType = ::ObjectType::Gimmick;
    data.Gimmick = &row;
    Take(data, base, row.personData, row.bodyRadius);
    // Set after Take, so that this level stands whatever Take has stored.
    data.Level = 1;
    // A name that is there already goes first; the row's own only fills an empty one.
    if (data.Name.empty())
        data.Name = row.name.Str();
    data.ActionCtrl->SetVariationCode(row.personCode);
    ActionFiles(ActionSet::BattleGimmick, look).LoadAction(*data.ActionCtrl);
    CharacterBase::AddHitBattleCollider(data);
    if (auto* model = CharacterModels::Make(look)) {
        CharacterBase::BindModel(data, *model, look);
        data.ModelSwitchCtrl->Initialize(data, data.MotionCtrl, CharacterBase::WornOf(look));
    }
    object.SetActive(false);
    return data;
}
// Not part of Make, so the caller chooses which gimmicks get it. The mask joins three layers:
// enemies, the player's own character and friends.
void ColosseumNorwendGimmick::LetLookThrough(ColosseumObjectData& gimmick) {
    using namespace LayerUtility;
    gimmick.TransmissionObjectCtrl = gimmick.GetObject().Require<BattleTransmissionObjectController>();
    gimmick.TransmissionObjectCtrl->SetupAndActive(Enemy.Mask() | MyCharacter.Mask() | Friend.Mask(), true);
}

}  // namespace Norwend::Zoz
