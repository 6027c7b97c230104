#include "FieldManager.h"

#include "characters/looks/CharacterObjectRootController.h"
#include "core/NetworkManager.h"
#include "engine/NotBuilt.h"
#include "engine/Scene.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldSelf.h"
#include "field/scene/FieldServants.h"
#include "field/scene/ObjectsInView.h"
#include "models/login/UserInfoModel.h"
#include "protocol/SenderClient.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

FieldManager::FieldManager()
    : Norwends(std::make_unique<FieldNorwends>(*this)),
      Servants(std::make_unique<FieldServants>(*this)),
      Objects(std::make_unique<ObjectsInView>(*this)),
      SelfPlayer(std::make_unique<FieldSelf>(*this)) {}
FieldManager::~FieldManager() = default;

void FieldManager::InitializeManager() {
    auto& top = currentScene->Root().AddChild("FieldRootObject");
    characterRoot =
        CharacterObjectRootController::AddCharacterObjectRootController(top.AddChild("CharacterRootObject"));
    ObjectPoolControl.InitializeManager(top);
}
void FieldManager::SetupReceiver() {
    for (Models::IModel* part :
         std::initializer_list<Models::IModel*>{Objects.get(), Norwends.get(), Servants.get(), SelfPlayer.get()})
        part->OnSetupReceiver();
}
void FieldManager::RemoveReceiver() {
    for (Models::IModel* part :
         std::initializer_list<Models::IModel*>{Objects.get(), Norwends.get(), Servants.get(), SelfPlayer.get()})
        part->OnRemoveReceiver();
}
void FieldManager::OnUpdate() {
    Objects->OnUpdate();
    Norwends->OnUpdate();
    Servants->OnUpdate();
    SelfPlayer->OnUpdate();
    ObjectPoolControl.OnUpdate();
}
void FieldManager::OnBlockMove(std::uint32_t block) {
    if (!Self)
        return;
    Self->SetBlock(block);
    Models::UserInfoModel::Get().MasterAreaBlock = block;
}
void FieldManager::SetFieldLoading(bool isLoading) {
    if (isLoading)
        Objects->Clear();
    IsFieldLoading = isLoading;
}

void FieldManager::ForceSelfMoveStop(bool) {
    if (GetInstance())
        NOT_BUILT("FieldManager::ForceSelfMoveStop");
}

void FieldManager::VisitBattle(std::uint32_t mode) {
    if (NetworkManager::ExistSender())
        NetworkManager::GetInstance()->GetSender()->C2A_response_battle_visit(mode);
}

Ref<FieldObjectData> FieldManager::GetFieldData(std::uint32_t objectId) {
    const auto manager = GetInstance();
    if (!manager || !objectId)
        return nullptr;
    if (manager->Self && manager->Self->BaseInfo().objectid == objectId)
        return manager->Self.Get();
    return manager->FindCharacter(objectId);
}
bool FieldManager::IsSelfObjectID(std::uint32_t objectId) {
    return GetInstance() && GetInstance()->SelfObjectID == objectId;
}

void FieldManager::SwitchBattleMotion(FieldObjectData& object, bool start) {
    using ObjectState::OBJECT_STATE;
    if (object.IsInPool() || !object.StateCtrl)
        return;
    if (start)
        object.StateCtrl->RequestState(OBJECT_STATE::REPEAT_SWING);
    else
        object.StateCtrl->ForceChangeState(OBJECT_STATE::IDLE);
}

// ---- Models

SceneObject* FieldManager::GetPoolObject(std::uint64_t id) {
    if (ObjectPoolControl.IsPoolCreated(id))
        return ObjectPoolControl.Spawn(id);
    ObjectPoolControl.CreatePool(id);
    return nullptr;
}
bool FieldManager::StackPoolObject(std::uint64_t id, SceneObject& model) {
    return ObjectPoolControl.TryRecycle(id, model);
}
void FieldManager::OnClearGameCaches() {
    ObjectPoolControl.ClearPool();
    ObjectCache.ClearCache();
}

// ---- Not built yet

void FieldManager::MakeFieldCharacterUI(FieldObjectData&) {
    NOT_BUILT("FieldManager::MakeFieldCharacterUI");
}
void FieldManager::MakeCharacterIndicator(FieldObjectData&) {
    NOT_BUILT("FieldManager::MakeCharacterIndicator");
}
void FieldManager::MakeFieldNhorwendUI(NorwendFieldData&) {
    NOT_BUILT("FieldManager::MakeFieldNhorwendUI");
}
void FieldManager::AbortAutopilot() {
    if (GetInstance())
        NOT_BUILT("FieldManager::AbortAutopilot");
}
void FieldManager::SendObjectMoveRequest(FieldObjectData&, const std::vector<Vector3>&, float) {
    NOT_BUILT("FieldManager::SendObjectMoveRequest");
}

}  // namespace Norwend::Zoz
