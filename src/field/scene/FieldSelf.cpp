#include "FieldSelf.h"

#include "characters/looks/CharacterModelData.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "characters/looks/FieldPlayerCharacters.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldServants.h"
#include "field/scene/ObjectsInView.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "ui/widgets/PlayersFaces.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

// The player's portraits look as his own character does.
static void ShowOwnFace() {
    const auto own = Models::ItemInventoryModel::Get().GetAvatar();
    if (!own || !own->Data || own->Avatars.empty())
        return;
    PlayerModelData look;
    look.SetCharacterDataFromEditor(*own->Data, false, own->Avatars);
    Icons::SetOwnFace(PlayersFaces::FaceOf(look));
}
// Those of his heroes wear what each of them does. There may be several beasts of a kind, which look alike there.
static void ShowHeroesClothes() {
    Icons::Clothes clothes;
    for (const auto& [serial, hero] : Models::ItemInventoryModel::Get().CharacterInventoryInfoDic)
        if (const auto dressed =
                hero->IsMonster ? nullptr : PersonTableHelper::GetPersonDataByCostumeCode(hero->CostumeCode()))
            if (const auto usual = OrEmpty(hero->Data).personData; usual && usual->defaultAllModel)
                clothes[usual->defaultAllModel] = dressed->defaultAllModel;
    Icons::SetClothes(clothes);
}

FieldSelf::FieldSelf(FieldManager& field) : Exchange(field), field_(field) {
    On(&Models::DispatcherClient::A2C_update_avatar, &FieldSelf::OnUpdateAvatar);
    On(&Models::DispatcherClient::A2C_response_name_update, &FieldSelf::OnName);
    On(&Models::DispatcherClient::A2C_response_change_character_name, &FieldSelf::OnCharacterName);
    auto& inventory = Models::ItemInventoryModel::Get();
    inventory.OnUpdateCharacterInventoryInfo.Add(this, &FieldSelf::OnCharacters);
    ShowOwnFace();
    ShowHeroesClothes();
}

// The player is as far as his own character.
void FieldSelf::OnCharacters() {
    ShowOwnFace();
    ShowHeroesClothes();
    if (const auto own = Models::ItemInventoryModel::Get().GetAvatar(); own && field_.Self)
        field_.Self->PlayerInfo.displayinfo.account_level = own->Level;
}

// ---- Its name

// The player has the name of his own character, and his Norwend bears it, too.
void FieldSelf::OnName(std::uint32_t result, const std::string& name) {
    if (result)
        return;
    Models::UserInfoModel::Get().Name = name;
    if (!field_.Self)
        return;
    auto& shown = field_.Self->PlayerInfo.displayinfo;
    shown.account_name = shown.blockobject.baseinformatin.name = field_.Self->Name = name;
    if (const auto norwend = field_.Norwends->SelfNorwendFieldData())
        field_.MakeFieldNhorwendUI(*norwend);
}
void FieldSelf::OnCharacterName(std::uint32_t result, std::uint32_t serial, const std::string& name) {
    const auto own = Models::ItemInventoryModel::Get().GetAvatar();
    if (own && own->Serial == serial)
        OnName(result, name);
}

// ---- How it comes

Routine FieldSelf::CreateAreaBlockSelf(Record info) {
    auto& base = info.displayinfo.blockobject.baseinformatin;
    base.position.position = field_.Objects->GetTemporaryMovePosition(base.objectid, base.position.position);
    hasModels_ = static_cast<bool>(field_.FindCharacter(base.objectid));
    CreateSelfPlayer(info, {this, [this] { hasModels_ = true; }}, true);
    co_await Until([&] { return hasModels_ || !field_.Self; });
    if (!field_.Self)
        co_return;
    field_.Self->UpdateSlotShowState();
    field_.Self->SetPlayerLayer();
    FieldScene::SetUpStartPosition(*field_.Self, base.position.position);
    field_.Norwends->TakeInformation(info.norwendinfo);
    co_await field_.Norwends->CreateSelfNorwend(base.objectid, info.norwendinfo);
    co_await field_.Servants->CreateServant(base.objectid, info.servantinfo);
    UpdateBattlePower();
    ReportCharacterBattlePower();
}

SelfPlayerFieldData& FieldSelf::CreateSelfPlayer(const Record& playerInfo, const Callback<>& onEndLoadingModels,
                                                 bool waitLoad) {
    const std::uint32_t id = playerInfo.displayinfo.blockobject.baseinformatin.objectid;
    if (const auto there = field_.FindCharacter(id))
        return dynamic_cast<SelfPlayerFieldData&>(*there);
    auto& self = FieldSelfPlayerCharacter::MakePlayerCharacter(
        playerInfo, {.OnEndLoadingModels = onEndLoadingModels, .waitLoad = waitLoad});
    self.GetObject().tag = "Player";
    self.RemoteCtrl = self.GetObject().Require<RemoteObjectController>();
    field_.characterRoot->AddSelfCharacter(self.GetObject());
    field_.SelfObjectID = id;
    field_.Self = self;
    SelfTeamID = self.TeamId;
    field_.AddCharacterList(self);
    self.IsEnable = false;  // until the place is ready
    return self;
}

void FieldSelf::OnUpdateAvatar(std::uint32_t objectId,
                               const Network::mission_protocol::characterinformation_struct& character,
                               std::uint64_t itemcode) {
    const auto change = [=, this] {
        const auto one = field_.FindCharacter(objectId);
        one->OnUpdateAvatar(character, itemcode);
        if (!one->IsSelf())
            return;
        Exchange.OnCharacterExchange();
        NotifyResetSelfModel.Raise();
    };
    field_.Objects->ChangeLook(objectId, ObjectsInView::Look::Character, {this, change});
}

// ---- Its team

bool FieldSelf::IsMyTeammate(std::int32_t teamId) {
    const auto field = FieldManager::GetInstance();
    return field && field->SelfPlayer->SelfTeamID == teamId;
}

Shared<Models::CharacterInventoryInfo> FieldSelf::FormationLeaderCharacterInfo() {
    if (auto leader = Models::InstanceDungeonModel::Get().GetInstanceDungeonLeaderInfo())
        return leader;
    return Models::ItemInventoryModel::Get().GetCharacterFromSerial(
        Models::BattleFormationModel::GetBattleFormationModel().GetActiveFormationLeaderCharacterSerial());
}
Ptr<const NorwendData::LeaderSkillData> FieldSelf::ActiveLeaderSkill() {
    const auto leader = FormationLeaderCharacterInfo();
    const auto row = leader ? leader->Data : nullptr;
    return row && row->skill ? LeaderSkillTableHelper::GetLeaderSkillData(row->skill->leaderSkillCode) : nullptr;
}

// ---- Its power

void FieldSelf::UpdateBattlePower() {
    const auto strongest = BattlePowerUtility::GetCharacterBattlePowerForProfile();
    if (!field_.Self || !strongest.Character)
        return;
    const Network::mission_protocol::battlepower_struct power{
        .total = BattlePowerUtility::GetTotalBattlePowerForProfile(),
        .player = BattlePowerUtility::GetPartyBattlePowerForProfile(),
        .character = strongest.BattlePower,
        .characterserial = strongest.Character->Serial};
    if (!Send([&](Models::SenderClient& sender) { sender.C2A_request_update_battlepower(power); }))
        return;
    field_.Self->ProfileBP = power;
    Models::BattlePowerNotificationModel::Get().UpdateEntity();
}

void FieldSelf::ReportPowers() {
    const auto field = FieldManager::GetInstance();
    if (!field)
        return;
    field->SelfPlayer->UpdateBattlePower();
    field->SelfPlayer->ReportCharacterBattlePower();
}

void FieldSelf::ReportCharacterBattlePower() {
    std::vector<std::uint32_t> serials, powers;
    if (NetworkManager::ExistSender())
        for (const auto& [serial, power] : BattlePowerUtility::GetUpdateCharacterBp()) {
            serials.push_back(serial);
            powers.push_back(power);
        }
    if (!serials.empty())
        Send([&](Models::SenderClient& sender) { sender.C2A_request_update_character_battlepower(serials, powers); });
}

}  // namespace Norwend::Zoz
