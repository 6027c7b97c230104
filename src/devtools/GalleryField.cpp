/*
 * Puts characters made from prepared records into a small piece of field and lets them walk there.
 * Load installs the managers that the other methods reach through their instances, so it has to
 * come first. Populate is a routine that waits at several steps, and until it has ended some
 * characters may still be absent. A walk is a move notice to the character's remote controller
 * with an arrival time in server time; the controller's arrival event then clears the player's
 * line or measures the stroll.
 */
#include "GalleryField.h"

#include "FieldRecords.h"
#include "GalleryMap.h"
#include "characters/looks/FieldPlayerCharacters.h"
#include "core/NetworkManager.h"
#include "engine/SceneObject.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldSelf.h"
#include "field/scene/ObjectsInView.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/WeatherData.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/item_struct.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/objects/ServantFieldData.h"

using namespace Norwend;
using namespace Norwend::Zoz;

void GalleryField::Load(Vector3 middle) {
    middle_ = middle;
    FieldManager::SetInstance(Shared<FieldManager>::Make());
    FieldManager::GetInstance()->InitializeManager();
    BlockManager::SetInstance(Shared<BlockManager>::Make());
    WeatherManager::SetInstance(Shared<WeatherManager>::Make());
    // The borders of what is seen lie within a short walk.
    auto& weather = *(WeatherManager::GetInstance()->nowWeatherData = Shared<NorwendData::WeatherData>::Make());
    weather.sightDistantDistance = 11;
    weather.sightInvisibleDistance = 18;
}

Routine GalleryField::Populate() {
    // The height comes from a ray against the map's colliders, so the map has to be loaded before
    // this runs; with no ground below, the height is 0.
    middle_.y = GalleryMap::HeightAt(middle_.x, middle_.z);
    const FieldRecords records(middle_);
    Network::mission_protocol::item_struct body;
    body.serial = records.self.norwendinfo.main_body_serial;
    body.itemcode = records.self.norwendinfo.main_body_code;
    Models::ItemInventoryModel::Get().NorwendBodyInventoryDic[body.serial] =
        Shared<Models::NorwendBodyInventoryInfo>::Make(body);
    const auto& place = records.self.displayinfo.blockobject.baseinformatin.position;
    auto& user = Models::UserInfoModel::Get();
    user.SetMasterAreaCode(place.areacode);
    user.MasterAreaId = place.areaid;
    user.MasterAreaBlock = place.blockid;

    const auto field = FieldManager::GetInstance();
    field->SelfPlayer->CreateSelfPlayer(records.self, {}, false);
    co_await field->SelfPlayer->CreateAreaBlockSelf(records.self);
    field->Self->IsEnable = true;
    field->Objects->CreateAreaBlockAnotherPlayer({records.another});
    co_await field->Objects->CreateAreaBlockNpc(records.villagers, middle_, false);
    co_await field->Objects->CreateAreaBlockNpc(records.monsters, middle_, false);
    const std::uint32_t another = records.another.displayinfo.blockobject.baseinformatin.objectid;
    // The call that makes the other player is not awaited, so the character may appear some frames
    // later. The servant below is made from the found character without another check.
    co_await Until([&] { return static_cast<bool>(field->FindCharacter(another)); });
    FieldScene::SetUpServantPosition(
        FieldServantCharacter::MakeServantCharacter(records.another.servantinfo, *field->FindCharacter(another)));
}
void GalleryField::OnFrame() {
    FieldManager::GetInstance()->OnUpdate();
}

SceneObject* GalleryField::Player() const {
    const auto self = Norwend::Models::TheField::Self();
    return self ? &self->GetObject() : nullptr;
}

// ---- Ways

static std::uint64_t In(float seconds) {
    return GameTime::Now().ConvertToServerTime() + static_cast<std::uint64_t>(seconds * 1000);
}

void GalleryField::WalkTo(Vector3 point) {
    auto& self = *FieldManager::GetInstance()->Self;
    const Vector3 here = self.GetObject().Position();
    // A walk of 8 units at speed 4 is given two seconds, so the arrival time is 2000 ms after now.
    self.RemoteCtrl->OnRecvMoveNotify(In(Distance(here, point) / self.ActualMoveSpeed()), {},
                                      {NetworkManager::c3sVector(here), NetworkManager::c3sVector(point)}, false, true);
    // OnPlayerArrived uses the line controller without a check, so it is registered only where
    // there is one. The walk itself has already begun.
    if (!self.MoveLineEffectCtrl)
        return;
    const Vector3 end(point.x, GalleryMap::HeightAt(point.x, point.z), point.z);
    self.MoveLineEffectCtrl->Set(MoveLineEffectController::UseType::AutoMove, {here, end}, {0, 0.3f, 0}, true);
    self.RemoteCtrl->onMoveArrived.Add(this, &GalleryField::OnPlayerArrived);
}
void GalleryField::OnPlayerArrived() {
    FieldManager::GetInstance()->Self->MoveLineEffectCtrl->Clear(MoveLineEffectController::UseType::AutoMove);
}

void GalleryField::Stroll() {
    constexpr float kSeconds = 3;
    strollBegan_ = Time::Now();
    strollSeconds_ = 0;
    for (const auto& [id, one] : FieldManager::GetInstance()->CharacterList) {
        if (!one || one->IsSelf() || one->IsNpc())
            continue;
        const Vector3 here = one->GetObject().Position();
        // With the middle at z 0, a character at z 1 goes by way of z -1 to z -3; there it is no
        // longer beyond -2, so the next stroll leads back to z 1. The middle step also swerves one
        // unit in x.
        const float way = here.z > middle_.z - 2 ? -4 : 4;
        RemoteObjectController::Path path;
        for (const Vector3 step : {Vector3(), Vector3(1, 0, way / 2), Vector3(0, 0, way)})
            path.push_back(NetworkManager::c3sVector(here + step));
        // Taken off first, so that a second stroll does not register the same handler twice.
        one->RemoteCtrl->onMoveArrived.Remove(this, &GalleryField::OnArrived);
        if (!one->UseFineAction)  // the others start and brake, which takes longer
            one->RemoteCtrl->onMoveArrived.Add(this, &GalleryField::OnArrived);
        one->RemoteCtrl->OnRecvMoveNotify(In(kSeconds), {}, path, false, false);
    }
}
// With several arrivals the latest overwrites the others, so what remains is the time of the
// slowest walker that is listened to.
void GalleryField::OnArrived() {
    strollSeconds_ = static_cast<float>(Time::Now() - strollBegan_);
}
