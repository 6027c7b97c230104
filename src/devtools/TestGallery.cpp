#include "TestGallery.h"

#include "GalleryFighters.h"
#include "GalleryWorld.h"
#include "characters/looks/CharacterModels.h"
#include "core/LayerUtility.h"
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "devtools/MapEditor.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Physics.h"
#include "engine/Random.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "engine/WallClock.h"
#include "field/weather/LightController.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/Rows.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Stories.h"
#include "models/GameDateTimeManager.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/guild/UIGuildMissionBanners.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend::Zoz;

COMPONENT(TestGallery);

static int NumberIn(const InputField& input) {
    return StringParseHelper::Read_int(input.Value());
}

void TestGallery::OnWake() {
    GalleryWorld::Require(*GetObject().GetParent());
    world_ = GetScene().Root().AddChild("World");
    world_->AddChild("Effects").Add<EffectRootController>();
    NetworkManager::GetInstance()->ServerTime()->OnRecvPongDown(  // dates count
        0, static_cast<std::uint64_t>(WallClock::UtcNow().ToUnixMilliseconds()));
    GameDateTimeManager::SetInstance(Shared<GameDateTimeManager>::Make());
    WeatherManager::SetInstance(Shared<WeatherManager>::Make());
    auto& sun = world_->AddChild("Sun");
    sun.Add<Light>().range = 0;
    sun.Add<LightController>();
    eye_ = *Build<CameraRootComponent>(*world_, "CameraRoot").NormalCameraRoot;
    eye_->AttachCameraControl({});
    eye_->Stop = true;
    eye_->GetObject().SetPosition({0, 2.2f, -9});
    if (auto* hero = CharacterModels::Make(std::get<PlayerModelData>(GalleryFighters::HeroOf(60000000203)))) {
        hero->SetParent(*world_);
        hero->SetActive(true);
        hero->SetLocalAngles({0, 180, 0});
        figure_ = *hero;
    }
    Interface::onPress.Add(this, &TestGallery::OnPressed);
    Interface::onDrag.Add(this, &TestGallery::OnDragged);
}
void TestGallery::OnFirstFrame() {
    mapList->Show(MapEditor::AllMaps());
    mapList->onChosen = {this, [this](const UIDebugList::Row& row) { LoadMap(static_cast<std::uint32_t>(row.code)); }};
    hourInput->SetValue("12", false);
    effectInput->SetValue("10102011", false);
    triggerInput->SetValue("1", false);
    dramaInput->SetValue("2", false);
    indexInput->SetValue("1", false);
    LoadMap(mapCode_);
    banners->Setup();
}
void TestGallery::OnFrame() {
    WeatherManager::GetInstance()->OnUpdate();
}

// ---- Weather

void TestGallery::LoadMap(std::uint32_t code) {
    std::vector<std::string> lists;
    for (const auto& path : DatabaseAsset::GetInstance().GetMapInfo(code).fieldPaths)
        lists.push_back(path.Str() + ".txt");
    map_.Load(*world_, lists);
    mapCode_ = code;
    if (figure_)
        figure_->SetPosition({0, GalleryMap::HeightAt(0, -3), -3});
    ApplyWeather();
}
void TestGallery::ApplyWeather() {
    const int hour = std::clamp(NumberIn(*hourInput), 0, GameDateTimeManager::HOURS_IN_DAY - 1);
    hourInput->SetValue(std::to_string(hour), false);
    map_.SetHour(static_cast<float>(hour));
    GameDateTimeManager::GetInstance()->Set(static_cast<std::uint32_t>(hour), 0);
    WeatherManager::GetInstance()->ReloadWeatherData(mapCode_, 0, WeatherManager::NORMAL);
}

// ---- Effects

void TestGallery::PlayEffect(bool isOnScreen) {
    EffectRequest request{.id = NumberIn(*effectInput), .loop = loops->IsOn()};
    if (isOnScreen)
        return effect_.PlayOnScreen(request,
                                    {this, [](EffectController& effect) { effect.GetObject().SetLocalPosition({}); }});
    request.target = figure_;
    effect_.PlayOn(request);
}
void TestGallery::OnClickTrigger() {
    if (auto* effect = effect_.Get())
        effect->KickTrigger(NumberIn(*triggerInput));
}

// ---- Dramas and seasons

void TestGallery::OnClickDrama() {
    const int code = NumberIn(*dramaInput), index = NumberIn(*indexInput);
    if (DramaTableHelper::GetDramaList(code, index).empty())
        return CommonDialogManager::Open_Ok("There is no such scene.");
    UIDrama::Play(code, index);
}
void TestGallery::OnClickStandings() {
    UIGuildMissionBanner::Standings standings;
    for (const auto& mission : GuildMissionSeasonTableHelper::GetOpenMissions()) {
        auto& standing = standings.emplace_back();
        standing.event_id = mission->seasonId;
        standing.point = static_cast<std::uint32_t>(Random::Range(0, 99999));
        standing.rank = static_cast<std::uint32_t>(Random::Range(1, 999));
    }
    banners->Setup(standings);
}

// ---- What a touch meets

static std::string NameOf(const SceneObject* object) {
    return object ? object->name : "null";
}
void TestGallery::ShowTouch(const SceneObject* start, const SceneObject* hover) {
    startLabel->text = "StartUI: " + NameOf(start);
    hoverLabel->text = "HoverUI: " + NameOf(hover);
    const auto* camera = eye_->GetObject().FindBelow<Camera>();
    const auto hit =
        camera ? Physics::Raycast(camera->ScreenPointToRay(Interface::touchPosition), Physics::kEndless,
                                  LayerUtility::Enemy.Mask() | LayerUtility::Friend.Mask() | LayerUtility::MapCollision)
               : std::nullopt;
    worldLabel->text = hit ? FormatText("World: {0} at {1:0.0} {2:0.0} {3:0.0}", hit->GetObject().name, hit->point.x,
                                        hit->point.y, hit->point.z)
                           : "World: null";
}
void TestGallery::OnPressed(SceneObject* ui, bool isDown) {
    if (isDown)
        ShowTouch(ui, ui);
}
void TestGallery::OnDragged(SceneObject* ui, Vector2) {
    ShowTouch(ui, Interface::HoveredObject());
}
