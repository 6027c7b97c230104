#include "FieldServants.h"

#include "characters/looks/CharacterObjectRootController.h"
#include "characters/looks/FieldPlayerCharacters.h"
#include "core/settings/Config.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/ObjectsInView.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/objects/ServantFieldData.h"

namespace Norwend::Zoz {

FieldServants::FieldServants(FieldManager& field) : field_(field) {
    On(&Models::DispatcherClient::A2C_update_servant, &FieldServants::OnUpdateServant);
}

static bool IsShown(bool isOwn) {
    enum CreateFieldServant { Nobodys, Own, Everybodys };
    const int shown = Config::GetGameConfig().CreateFieldServant.value();
    return (isOwn ? shown != Nobodys : shown == Everybodys) &&
           ConditionalExpressionTableHelper::IsConditionalExpression(
               ConditionalExpressionTableHelper::CODE_VIEW_NORWEND);
}

Routine FieldServants::CreateServant(std::uint32_t masterId, Record info) {
    if (!info.serial || !IsShown(FieldManager::IsSelfObjectID(masterId)) || ServantList.Get(masterId))
        co_return;
    co_await FieldServantCharacter::PreloadAsync(info);
    const auto master = field_.FindCharacter(masterId);
    if (!master || ServantList.Get(masterId))
        co_return;
    auto& servant = FieldServantCharacter::MakeServantCharacter(info, *master);
    field_.characterRoot->AddServantCharacter(servant.GetObject());
    ServantList[masterId] = servant;
    servant.SetPlayerLayer();
    FieldScene::SetUpServantPosition(servant);
}

void FieldServants::ShowServant(std::uint32_t masterId, const Record& info) {
    DestroyServant(masterId);
    if (info.serial)
        changed_.Add(masterId, CreateServant(masterId, info));
}
void FieldServants::DestroyServant(std::uint32_t masterId) {
    changed_.Remove(masterId);
    Remove(masterId);
}
void FieldServants::Remove(std::uint32_t masterId) {
    if (const auto servant = ServantList.Get(masterId))
        servant->DeleteThisObject();
    ServantList.Erase(masterId);
}

void FieldServants::UpdateServantSlotShowState() {
    if (const auto servant = ServantList.Get(field_.SelfObjectID); servant && field_.Self)
        servant->OnUpdateAvatar(field_.Self->PlayerInfo.servantinfo, 0);
}

void FieldServants::OnUpdateServant(std::uint32_t objectId, const Record& info) {
    const auto change = [=, this] {
        ShowServant(objectId, info);
        if (!FieldManager::IsSelfObjectID(objectId))
            return;
        Models::UserInfoModel::Get().FieldDisplayServantSerial = info.serial;
        if (field_.Self)
            field_.Self->PlayerInfo.servantinfo = info;
    };
    field_.Objects->ChangeLook(objectId, ObjectsInView::Look::Servant, {this, change});
}

}  // namespace Norwend::Zoz
