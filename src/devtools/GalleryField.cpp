#include "GalleryField.h"

#include "FieldRecords.h"
#include "GalleryMap.h"
#include "characters/looks/FieldMobCharacter.h"
#include "characters/looks/FieldNorwendParts.h"
#include "characters/looks/FieldPlayerCharacters.h"
#include "characters/looks/NorwendCharacter.h"
#include "core/NetworkManager.h"
#include "engine/SceneObject.h"
#include "engine/Time.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/Records.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/item_struct.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/objects/AnotherPlayerFieldData.h"
#include "world/objects/MobFieldData.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/NpcFieldData.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/objects/ServantFieldData.h"

using namespace Norwend;
using namespace Norwend::Zoz;

void GalleryField::Load(SceneObject& world, Vector3 middle) {
    middle_ = middle;
    FieldManager::SetInstance(Shared<FieldManager>::Make());
    FieldManager::GetInstance()->ObjectPoolControl.InitializeManager(world);
    BlockManager::SetInstance(Shared<BlockManager>::Make());
    WeatherManager::SetInstance(Shared<WeatherManager>::Make());
    // The borders of what is seen lie within a short walk.
    auto& weather = *(WeatherManager::GetInstance()->nowWeatherData = Shared<NorwendData::WeatherData>::Make());
    weather.sightDistantDistance = 11;
    weather.sightInvisibleDistance = 18;
}

void GalleryField::Add(FieldObjectData& data) {
    auto& object = data.GetObject();
    const Vector3 place = object.Position();
    object.SetPosition({place.x, GalleryMap::HeightAt(place.x, place.z), place.z});
    data.RemoteCtrl = object.Require<RemoteObjectController>();
    data.IsEnable = true;
    FieldManager::GetInstance()->AddCharacterList(data);
}

void GalleryField::Populate() {
    const FieldRecords records(middle_);
    const auto field = FieldManager::GetInstance();
    auto& self = FieldSelfPlayerCharacter::MakePlayerCharacter(records.self, {});
    field->Self = self;
    field->SelfObjectID = self.ObjectID;
    Add(self);
    auto& another = FieldAnotherPlayerCharacter::MakePlayerCharacter(records.another);
    Add(another);
    others_ = {another};
    FieldServantCharacter::MakeServantCharacter(records.another.servantinfo, another)
        .GetObject()
        .SetPosition(another.GetObject().Position() + Vector3(1, 0, 1));
    for (const auto& villager : records.villagers)
        if (auto* one = FieldNpcCharacter::MakeCharacter(villager, middle_))
            Add(*one);
    for (const auto& monster : records.monsters)
        if (auto* one = FieldMobCharacter::MakeCharacter(monster, middle_)) {
            Add(*one);
            others_.emplace_back(*one);
        }
    AddNorwend();
}

void GalleryField::AddNorwend() {
    auto& self = *FieldManager::GetInstance()->Self;
    const auto& info = self.NorwendInfo;
    Network::mission_protocol::item_struct body;
    body.serial = info.main_body_serial;
    body.itemcode = info.main_body_code;
    Models::ItemInventoryModel::Get().NorwendBodyInventoryDic[body.serial] =
        Shared<Models::NorwendBodyInventoryInfo>::Make(body);
    auto* norwend = SelfFieldNorwend::MakeCharacter(info, self);
    if (!norwend)
        return;
    NorwendCharacter::AddNorwendCover(*norwend, info.main_cover_code);
    FieldNorwendParts::MakeNorwendParts(*norwend, info.equipparts);
    const Vector3 place = norwend->GetObject().Position();
    norwend->GetObject().SetPosition({place.x, GalleryMap::HeightAt(place.x, place.z), place.z});
}

SceneObject* GalleryField::Player() const {
    const auto field = FieldManager::GetInstance();
    return field && field->Self ? &field->Self->GetObject() : nullptr;
}

// ---- Ways

static std::uint64_t In(float seconds) {
    return GameTime::Now().ConvertToServerTime() + static_cast<std::uint64_t>(seconds * 1000);
}

void GalleryField::WalkTo(Vector3 point) {
    auto& self = *FieldManager::GetInstance()->Self;
    const Vector3 here = self.GetObject().Position();
    self.RemoteCtrl->OnRecvMoveNotify(In(Distance(here, point) / self.ActualMoveSpeed()), {},
                                      {NetworkManager::c3sVector(here), NetworkManager::c3sVector(point)}, false, true);
    if (!self.MoveLineEffectCtrl)
        return;
    const Vector3 end(point.x, GalleryMap::HeightAt(point.x, point.z), point.z);
    self.MoveLineEffectCtrl->Set(MoveLineEffectController::UseType::AutoMove, {here, end}, {0, 0.3f, 0}, true);
    self.RemoteCtrl->onMoveArrived.Remove(this, &GalleryField::OnPlayerArrived);
    self.RemoteCtrl->onMoveArrived.Add(this, &GalleryField::OnPlayerArrived);
}
void GalleryField::OnPlayerArrived() {
    FieldManager::GetInstance()->Self->MoveLineEffectCtrl->Clear(MoveLineEffectController::UseType::AutoMove);
}

void GalleryField::Stroll() {
    constexpr float kSeconds = 3;
    strollBegan_ = Time::Now();
    strollSeconds_ = 0;
    for (const auto& one : others_) {
        if (!one)
            continue;
        const Vector3 here = one->GetObject().Position();
        const float way = here.z > middle_.z - 2 ? -4 : 4;
        RemoteObjectController::Path path;
        for (const Vector3 step : {Vector3(), Vector3(1, 0, way / 2), Vector3(0, 0, way)})
            path.push_back(NetworkManager::c3sVector(here + step));
        one->RemoteCtrl->onMoveArrived.Remove(this, &GalleryField::OnArrived);
        if (!one->UseFineAction)  // the others start and brake, which takes longer
            one->RemoteCtrl->onMoveArrived.Add(this, &GalleryField::OnArrived);
        one->RemoteCtrl->OnRecvMoveNotify(In(kSeconds), {}, path, false, false);
    }
}
void GalleryField::OnArrived() {
    strollSeconds_ = static_cast<float>(Time::Now() - strollBegan_);
}
