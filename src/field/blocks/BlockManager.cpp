/*
 * Replaces the loaded block by another one and answers questions about its ground. ReloadBlockData
 * is the way in: it clears what the old block's events left, fills NowBlockData and then waits for
 * ReloadAreaBlockData, a coroutine that loads art, cameras, light and way points one after
 * another. The current map is shared through NowAreaID, NowBlockMapID and NowBlockData, while
 * AreaBlockDataList holds what the server told of the area's blocks. SetupReceiver and
 * RemoveReceiver belong together and have to name the same listeners; FinalizeManager calls the
 * latter.
 */
#include "BlockManager.h"

#include "app/GameMainObject.h"
#include "app/GraphicsConfig.h"
#include "battle/party/BattleManager.h"
#include "core/ControlText.h"
#include "core/LayerUtility.h"
#include "core/assets/ResourcesManager.h"
#include "core/constants/EffectTransformID.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraAttributeHolder.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/DrawingControllers.h"
#include "engine/Contains.h"
#include "engine/Physics.h"
#include "engine/Rendering.h"
#include "engine/Until.h"
#include "field/blocks/BlockArt.h"
#include "field/blocks/EventLocations.h"
#include "field/blocks/MapAttributeDataReader.h"
#include "field/blocks/MapFog.h"
#include "field/managers/RaidManager.h"
#include "field/scene/FieldManager.h"
#include "field/ways/WayPointSystem.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/MapFlagData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/lookups/Maps.h"
#include "models/login/UserFlagModel.h"
#include "sound/SoundManager.h"
#include "ui/features/hud/UIFishBalloon.h"
#include "ui/features/hud/UIMessageBalloon.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/NorwendObjectData.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

BlockManager::BlockManager()
    : Art(std::make_unique<BlockArt>()),
      Locations(std::make_unique<EventLocations>(*this)),
      Fog(std::make_unique<MapFog>()),
      WayPoint(Shared<WayPointSystem>::Make()) {}
BlockManager::~BlockManager() = default;

void BlockManager::FinalizeManager() {
    RemoveReceiver();
    AreaBlockDataList.clear();
    RemoveInstance();
}
void BlockManager::OnUpdate() {
    Art->OnUpdate();
    Locations->UpdateEventlocationTimeErase();
}
void BlockManager::SetupReceiver() {
    static_cast<Models::ServerListener&>(*Locations).OnSetupReceiver();
    static_cast<Models::ServerListener&>(*Fog).OnSetupReceiver();
}
void BlockManager::RemoveReceiver() {
    static_cast<Models::ServerListener&>(*Locations).OnRemoveReceiver();
    static_cast<Models::ServerListener&>(*Fog).OnRemoveReceiver();
}

// ---- The blocks of the area

void BlockManager::SetBlockInformation(const std::vector<Network::mission_protocol::block_data_struct>& blocks) {
    // Pointers that FindAreaBlockData gave out before are invalid from here on.
    AreaBlockDataList.clear();
    for (const auto& block : blocks) {
        // CreateAreaBlockData also sets NowAreaID, so after the loop it holds the map code of the
        // last block.
        auto& data = AreaBlockDataList.emplace_back(
            CreateAreaBlockData(block.background.mapcode, block.background.musicid, block.blockid));
        data.svData = block;
    }
}
AreaBlockData* BlockManager::FindAreaBlockData(std::uint32_t blockId) {
    for (auto& block : AreaBlockDataList)
        if (block.blockID == blockId)
            return &block;
    return nullptr;
}
AreaBlockData BlockManager::CreateAreaBlockData(std::uint32_t mapCode, std::uint32_t bgmId, std::uint32_t blockId) {
    NowAreaID = mapCode;
    return {blockId, mapCode, bgmId, &DatabaseAsset::GetInstance().GetMapInfo(mapCode), std::nullopt};
}

// ---- Loading one

Routine BlockManager::ReloadBlockData(std::uint32_t mapCode, std::uint32_t bgmId, std::uint32_t blockId,
                                      CacheType cacheType, bool isDeleteAllEffects, FlagTest isBetweenFlag) {
    // The old events and effects go first, and NowBlockData still tells of the old block during
    // the frame that passes.
    DestroyBlockEventData(isDeleteAllEffects);
    co_await NextFrame();
    NowBlockData = CreateAreaBlockData(mapCode, bgmId, blockId);
    if (const auto weather = WeatherManager::GetInstance())
        weather->ReloadWeatherData(mapCode, bgmId, 0);
    SoundManager::ChangeMixerSnapshot(NowBlockData.mapTableInfo->mixerShopshotName.Str(), 1);
    // The call gets a copy of NowBlockData, so a change of it during the waits doesn't mix two
    // blocks.
    co_await ReloadAreaBlockData(NowBlockData, cacheType, isBetweenFlag);
    // Comes after the loading has been waited for, so listeners are told when art and ways have
    // had their turn.
    OnBlockChange.Raise(NowBlockData);
    if (GraphicsConfig::Instance() && GraphicsConfig::Instance()->SimpleMenuBackground)
        CameraUtil::RebootBlur();
}

Routine BlockManager::ReloadAreaBlockData(AreaBlockData block, CacheType cacheType, FlagTest isBetweenFlag) {
    NowAreaID = NowBlockMapID = block.mapID;
    if (const auto sound = SoundManager::GetInstance())
        sound->DistanceScale = block.mapTableInfo->maxDistanceScale;
    BlockArt::Paths paths;
    // A path may come from the map, a flag and the weather alike. Empty ones and repeats are
    // dropped, so the art gets each once, in the order of adding.
    const auto add = [&paths](const std::string& path) {
        if (!path.empty() && !Contains(paths, path))
            paths.push_back(path);
    };
    for (const auto& path : block.mapTableInfo->fieldPaths)
        add(path.Str());
    const auto passes = [&](const NorwendData::MapFlagData& row) {
        return isBetweenFlag ? isBetweenFlag(row.flagCategory, row.flagIndex, row.fromFlagValue, row.toFlagValue)
                             : Models::UserFlagModel::IsBetweenValue(row.flagCategory, row.flagIndex, row.fromFlagValue,
                                                                     row.toFlagValue);
    };
    for (const auto& row : MapFlagTableHelper::GetMapFlagDataList(block.mapID))
        if (passes(row))
            add(row.fieldPath.Str());
    if (const auto weather = WeatherManager::GetInstance())
        if (const int type = weather->GetSpecialWeatherTypeID(block.mapID))
            add(weather->GetSpecialWeatherBlock(block.mapID, type));
    co_await Art->Reload(paths, cacheType);

    // Shared, because the callback and ReadAttributeLight hold it across waits. Both camera files
    // are read into this one reader.
    const auto reader = std::make_shared<MapAttributeDataReader>();
    const Callback<const ControlText::Lines&> read(this,
                                                   [reader](const ControlText::Lines& lines) { reader->Read(lines); });
    const std::string cameraPath = block.mapTableInfo->cameraPath.Str();
    const std::string directCameraPath = block.mapTableInfo->directCameraPath.Str();
    co_await ControlText::LoadBlockCameraData(cameraPath, read);
    // Offline there may be no camera, so the wait can end without one and each use below tests for
    // null.
    co_await Until([] { return CameraUtil::FindCameraComponent() || GameMainObject::IsOfflineMode(); });
    const auto camera = CameraUtil::FindCameraComponent();
    if (camera)
        camera->AttachCameraControl(CameraAttributeHolder(*reader));
    if (auto* hatching = camera ? camera->GetObject().FindBelow<HatchingController>() : nullptr)
        hatching->SetHatchParam(block.mapID);
    // The light is taken while the reader has had only the first camera file; the second one
    // follows and serves the direct camera.
    co_await ReadAttributeLight(reader);
    co_await ControlText::LoadBlockCameraData(directCameraPath, read);
    if (camera)
        camera->SetDirectAttribute(CameraDirectAttributeHolder(*reader));
    const std::string ways = block.mapTableInfo->wayPointPath.Str();
    co_await WayPoint->Read(ways);
}

Routine BlockManager::ReadAttributeLight(std::shared_ptr<const MapAttributeDataReader> reader) {
    const std::string sky(reader->GetValue("Light.SkyBoxPath").value_or(""));
    // Without a path there is nothing to wait for, and the sky is set to null.
    bool isAnswered = sky.empty();
    Shared<Material> material;
    const Waiter waiter;
    if (!sky.empty())
        ResourcesManager::GetInstance().LoadBlockArtData(sky, {&waiter, [&](Shared<Asset> asset) {
                                                                   // An asset of another type becomes null here. The
                                                                   // answer counts all the same, or a failed cast would
                                                                   // leave Until waiting forever.
                                                                   material =
                                                                       std::dynamic_pointer_cast<Material>(asset);
                                                                   isAnswered = true;
                                                               }});
    // The callback writes to local variables by reference; waiting here keeps them alive until it
    // has run.
    co_await Until([&] { return isAnswered; });
    auto& settings = GetRenderSettings();
    settings.sky = material;
    settings.ambientMode = RenderSettings::AmbientMode::Custom;
    reader->Read_EnumFromString("Light.AmbientMode", {"Skybox", "Trilight", "Flat", "Custom"}, settings.ambientMode);
    reader->Read_Color("Light.AmbientEquatorColor", settings.ambientEquator);
    reader->Read_Color("Light.AmbientGroundColor", settings.ambientGround);
}

void BlockManager::DestroyBlockEventData(bool isDeleteAllEffects) {
    Locations->DestroyEventLocation();
    // The flag concerns only the effects of the world: event locations and the effects of a raid
    // go in either case.
    if (isDeleteAllEffects)
        DeleteAllEffects();
    if (const auto raid = RaidManager::GetInstance()) {
        raid->ResetNowBlockRaidData();
        raid->DeleteEffectAll();
    }
}
void BlockManager::DestroyAllBlockData(bool isDeleteAllEffects) {
    Art->Destroy({});
    DestroyBlockEventData(isDeleteAllEffects);
}
void BlockManager::DeleteAllEffects() {
    const auto effects = EffectRootController::FindEffectRoot();
    if (effects && Config::GetGameConfig().CanEffectCache())
        effects->EndEffectsOfWorld();
    else if (effects)
        effects->DeleteAllEffect(EffectDeleteType::PresistentEffectExclusion);
}

// ---- What others ask of the ground

std::optional<RaycastHit> BlockManager::MoveRaycast(const NorwendObjectData& moveTarget, Vector3 position,
                                                    const Ray& ray, float rayMaxDistance, int addFirstLayerMask,
                                                    Vector3* firstHitPoint) {
    // The way goes in up to three steps: a ray to the chosen point, a second from the object's
    // height to that point, and a look for ground just before the surface met. What isn't part of
    // the map is returned as it was hit, so the caller can tell what it is.
    constexpr float cAddMoveToCharacterRaycastDistance = 2, kRoom = 0.8f, kAbove = 3;
    const auto first = Physics::Raycast(ray, rayMaxDistance, LayerUtility::MapCollision | addFirstLayerMask);
    if (!first)
        return std::nullopt;
    if (firstHitPoint)
        *firstHitPoint = first->point;
    if (!LayerUtility::IsMapLayer(first->GetObject().layer))
        return first;
    // Something may stand between the object and the point.
    const Vector3 from = position + Vector3(0, moveTarget.Height, 0);
    // The second ray runs 2 further than the point, so at a distance of 10 it reaches 12. Without
    // the extra length rounding could end it just before the surface.
    const auto between = Physics::Raycast({from, Places::Direction(from, first->point)},
                                          Distance(from, first->point) + cAddMoveToCharacterRaycastDistance,
                                          LayerUtility::Ray.Mask() | LayerUtility::MapHitAndRay.Mask());
    const RaycastHit& met = between ? *between : *first;
    if (!LayerUtility::IsMapRayLayer(met.GetObject().layer))
        return met;
    // Steps back from the surface so that the body fits: with a radius of 0.5 it is 1.3 along the
    // normal, so a wall at x 10 that faces lower x gives 8.7. Places::Below then looks for the
    // ground there.
    const Vector3 before = met.point + met.normal * (moveTarget.BodyRadius + kRoom);
    const auto ground = Places::Below(before, kAbove);
    return ground ? *ground : met;
}

void BlockManager::CreatePopEnemyEffect(NorwendObjectData& popObject) {
    if (const auto effects = EffectRootController::FindEffectRoot())
        effects->CreateTransformEffectToController({.id = EffectTransformID::PopEnemy, .targetObjectData = popObject},
                                                   {});
}

// ---- Balloons

void BlockManager::ShowMessageBalloon(std::uint32_t objectId, const std::string& message, bool isField,
                                      float duration) {
    const auto battle = BattleManager::GetInstance();
    // Objects in the field and in battle are looked up separately, so isField has to match the id.
    // Without a speaker nothing is shown.
    const Ref<NorwendObjectData> speaker =
        isField ? Ref<NorwendObjectData>(FieldManager::GetFieldData(objectId).Get())
                : Ref<NorwendObjectData>(battle ? battle->GetBattleData(objectId).Get() : nullptr);
    if (speaker)
        UIMessageBalloon::Show(*speaker, message, duration);
}

void BlockManager::SetSelfFishBalllonActive(bool active) {
    static Ref<UIFishBalloon> balloon;
    if (active == IsSelfFishBalloonOn)
        return;
    if (!active && balloon)
        balloon->DeleteThisObject();
    // Each missing condition leads to a null balloon: turning it off, a user flag that doesn't
    // allow it, no field or no Self.
    const auto field = active && Models::UserFlagModel::Get().IsFishAvlaible() ? FieldManager::GetInstance() : nullptr;
    balloon = field && field->Self ? UIFishBalloon::Make(*field->Self) : nullptr;
    // A balloon that goes dormant clears the flag, or the next call with true would return early
    // and show none.
    if (balloon)
        balloon->onDormancy = {this, [this] { IsSelfFishBalloonOn = false; }};
    // Follows what was really made, not what was asked for, so a failed attempt can be repeated.
    IsSelfFishBalloonOn = static_cast<bool>(balloon);
}

}  // namespace Norwend::Zoz
