/*
 * Sets up a world with a light, a camera and a controllable hero, and lets a developer try maps,
 * weather, effects, dramas, windows and downloads on it. OnWake makes the managers and the world;
 * OnFirstFrame fills the fields and loads the first map, which needs both. Most buttons read their
 * input fields at the press, so the fields are the settings. What takes longer runs as a routine
 * whose handle is kept, which lets a second press stop it or be ignored. Touches are reported
 * apart from all this, through the callbacks of Interface.
 */
#include "TestGallery.h"

#include <set>

#include "GalleryFighters.h"
#include "GalleryWorld.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/CharacterModels.h"
#include "core/LayerUtility.h"
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "core/assets/AssetBundleManager.h"
#include "devtools/AssetBundleSample.h"
#include "devtools/DebugPlayerControl.h"
#include "devtools/MapEditor.h"
#include "devtools/ScreenCaptureObject.h"
#include "devtools/VFXTest.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Camera.h"
#include "engine/CharacterController.h"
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
#include "engine/Until.h"
#include "engine/WallClock.h"
#include "field/weather/LightController.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/DramaData.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/Rows.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Stories.h"
#include "models/GameDateTimeManager.h"
#include "models/formation/BattleFormationModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/battleformation_struct.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/guild/UIGuildMissionBanners.h"
#include "ui/features/login/AssetDownloadWindows.h"
#include "ui/widgets/UIModelLoader.h"
#include "ui/widgets/VirtualStick.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend::Zoz;
using AssetBundles::AssetBundleManager, AssetBundles::AssetBundleSample;

COMPONENT(TestGallery);

// This is 2^31 + 16, which fits an unsigned 32-bit number but not a signed one.
static constexpr std::uint32_t kFirstModel = 2147483664;  // beyond all that servers name

static int NumberIn(const InputField& input) {
    return StringParseHelper::Read_int(input.Value());
}

void TestGallery::OnWake() {
    GalleryWorld::Require(*GetObject().GetParent());
    world_ = GetScene().Root().AddChild("World");
    world_->AddChild("Effects").Add<EffectRootController>();
    // The clock of this device stands in for the answer of a server.
    NetworkManager::GetInstance()->ServerTime()->OnRecvPongDown(  // dates count
        0, static_cast<std::uint64_t>(WallClock::UtcNow().ToUnixMilliseconds()));
    if (!GameDateTimeManager::GetInstance())  // the game's goes on
        GameDateTimeManager::SetInstance(Shared<GameDateTimeManager>::Make());
    // Unlike the game's clock above, the weather is made anew each time.
    WeatherManager::SetInstance(Shared<WeatherManager>::Make());
    auto& sun = world_->AddChild("Sun");
    sun.Add<Light>().range = 0;
    sun.Add<LightController>();
    eye_ = *Build<CameraRootComponent>(*world_, "CameraRoot").NormalCameraRoot;
    eye_->AttachCameraControl({});
    eye_->Stop = true;
    eye_->GetObject().SetPosition({0, 2.2f, -9});
    // The same description serves the model and its motion loader, so that both belong to one
    // hero.
    const auto look = std::get<PlayerModelData>(GalleryFighters::HeroOf(60000000203));
    // Without a model figure_ stays empty, which is why the code further down asks for it before
    // moving him.
    if (auto* hero = CharacterModels::Make(look)) {
        hero->SetParent(*world_);
        hero->SetActive(true);
        hero->SetLocalAngles({0, 180, 0});
        hero->Require<MotionController>().motionLoader = MotionLoader(look);
        hero->Add<DebugPlayerControl>();
        hero->Add<CharacterController>().center = Vector3(0, 1, 0);
        figure_ = *hero;
    }
    Interface::onPress.Add(this, &TestGallery::OnPressed);
    Interface::onDrag.Add(this, &TestGallery::OnDragged);
}
void TestGallery::OnFirstFrame() {
    mapList->Show(MapEditor::AllMaps());
    // The row carries the code of the map, which LoadMap takes as its key.
    mapList->onChosen = {this, [this](const UIDebugList::Row& row) { LoadMap(static_cast<std::uint32_t>(row.code)); }};
    // Has to be filled before LoadMap below, since ApplyWeather reads the hour from this field.
    hourInput->SetValue("12", false);
    effectInput->SetValue("10102011", false);
    triggerInput->SetValue("1", false);
    dramaInput->SetValue("2", false);
    indexInput->SetValue("1", false);
    lengthInput->SetValue("15", false);
    paradeInput->SetValue("10103110 10102011 70000011", false);
    modelsInput->SetValue("60000000203 60000000103 60000000303", false);
    LoadMap(mapCode_);
    banners->Setup();
}
void TestGallery::OnFrame() {
    // The manager was made by hand in OnWake and gets its update from here.
    WeatherManager::GetInstance()->OnUpdate();
    if (figure_ && stick->IsButtonPress())
        figure_->Get<DebugPlayerControl>().OnMoved(stick->GetPos());
}

// ---- Weather

void TestGallery::LoadMap(std::uint32_t code) {
    std::vector<std::string> lists;
    // Each field path of the map names a list, whose file name is the path with .txt added.
    for (const auto& path : DatabaseAsset::GetInstance().GetMapInfo(code).fieldPaths)
        lists.push_back(path.Str() + ".txt");
    map_.Load(*world_, lists);
    mapCode_ = code;
    // Comes after the map is loaded, because the height under his feet is asked of the map.
    if (figure_)
        figure_->SetPosition({0, GalleryMap::HeightAt(0, -3), -3});
    // Needs mapCode_ to be set already, as the weather is loaded for that map.
    ApplyWeather();
}
void TestGallery::ApplyWeather() {
    // An hour beyond the day is pulled to its nearest end, -3 to 0 for example, and written back
    // so that the field shows what is in use.
    const int hour = std::clamp(NumberIn(*hourInput), 0, GameDateTimeManager::HOURS_IN_DAY - 1);
    hourInput->SetValue(std::to_string(hour), false);
    map_.SetHour(static_cast<float>(hour));
    // The map, the game's clock and the weather each take the hour separately; leaving one out
    // would let them disagree.
    GameDateTimeManager::GetInstance()->Set(static_cast<std::uint32_t>(hour), 0);
    WeatherManager::GetInstance()->ReloadWeatherData(mapCode_, 0, WeatherManager::NORMAL);
}

// ---- Effects

// One that would never end is ended.
Routine TestGallery::EndEffectAfter(double seconds) {
    co_await Seconds(seconds);
    effect_.End();
}
void TestGallery::OnChangeParade() {
    // Any change ends the running parade first. Switched on again, it starts over with the numbers
    // that are in the field by then.
    if (parade_)
        parade_->GetObject().Destroy();
    if (!parade->IsOn())
        return;
    auto& line = world_->AddChild("Parade");
    line.Add<FixedFPSforMovie>();  // a slow device shows each step of them, too
    parade_ = line.Add<VFXTest>();
    // Words that are no whole numbers are passed over, so a slip in the field costs one effect and
    // not the parade.
    for (const auto word : SplitText(TrimText(paradeInput->Value()), ' '))
        if (const auto id = ParseNumber<int>(word))
            parade_->VFX.push_back(*id);
    // Keeps the effect field in step with the parade, so that the number on show can be played
    // again by itself.
    parade_->onBegin.Add(this, &TestGallery::ShowEffect);
}
void TestGallery::ShowEffect(int id) {
    effectInput->SetValue(std::to_string(id), false);
}
void TestGallery::PlayEffect(bool isOnScreen) {
    // The timer of the effect before must go first, or it would end the new one too early.
    ending_.Stop();
    // A length of 0 starts no timer, and the effect runs until it ends or is ended by hand.
    if (const int seconds = NumberIn(*lengthInput))
        ending_ = Start(EndEffectAfter(seconds));
    EffectRequest request{.id = NumberIn(*effectInput), .loop = loops->IsOn()};
    // On the screen it is put at the origin of its parent once it exists; in the world it follows
    // the hero instead.
    if (isOnScreen)
        return effect_.PlayOnScreen(request,
                                    {this, [](EffectController& effect) { effect.GetObject().SetLocalPosition({}); }});
    request.target = figure_;
    effect_.PlayOn(request);
}
void TestGallery::OnClickEffectAnywhere() {
    constexpr float kAround = 5;
    const auto within = [] { return Random::Range(-kAround, kAround); };
    const Vector3 place(within(), 0, within());
    // Each press adds a further effect at a random place up to 5 to either side on both axes. They
    // are held apart from effect_, so they neither replace it nor get its timer.
    scattered_.emplace_back().Play({.id = NumberIn(*effectInput), .loop = loops->IsOn(), .position = place});
}
void TestGallery::OnClickEndEffect() {
    effect_.End();
    scattered_.clear();
}
void TestGallery::OnClickTrigger() {
    // Reaches the one effect of PlayEffect if it is still there; the scattered ones get no
    // trigger.
    if (auto* effect = effect_.Get())
        effect->KickTrigger(NumberIn(*triggerInput));
}

// ---- Dramas and seasons

void TestGallery::OnClickDrama() {
    const int code = NumberIn(*dramaInput), index = NumberIn(*indexInput);
    // Asked beforehand, so that a wrong number leads to a message instead of an empty drama.
    if (DramaTableHelper::GetDramaList(code, index).empty())
        return CommonDialogManager::Open_Ok("There is no such scene.");
    UIDrama::Play(code, index);
}
// All that there are, from that one on; a second press ends it.
void TestGallery::OnClickDramas() {
    if (dramas_.IsRunning()) {
        // The routine has to stop before the drama. Otherwise it would see that drama end and go
        // on to the next.
        dramas_.Stop();
        return UIDrama::Stop();
    }
    dramas_ = Start(PlayDramas(NumberIn(*dramaInput)));
}
Routine TestGallery::PlayDramas(int first) {
    // The table has a row for each line of a scene. The set leaves one entry for each scene and
    // sorts by code, then index: rows 3/1, 2/2, 2/1, 2/1 become 2/1, 2/2, 3/1.
    std::set<std::pair<int, int>> dramas;
    for (const auto& [code, lines] : Tables().DramaTable)
        for (const auto& line : lines)
            if (line.code >= first)
                dramas.emplace(line.code, line.index);
    for (const auto& [code, index] : dramas) {
        // The fields follow along, so that they name the drama on show and a stop leaves them
        // there.
        dramaInput->SetValue(std::to_string(code), false);
        indexInput->SetValue(std::to_string(index), false);
        const auto request = UIDrama::Play(code, index);
        co_await Until([=] { return !UIDrama::IsPlaying(request); });
        co_await NextFrame();
        co_await NextFrame();
    }
}

// ---- Heroes, of whom no server has told, and three teams of theirs

void TestGallery::OnClickHeroes() {
    constexpr std::uint32_t kLeader = 1, kTeams = 3, kPlaces = 6;
    constexpr std::uint64_t kFormation = 1000001;
    std::vector<Norwend::Network::mission_protocol::battleformation_struct> teams;
    // Three teams with six places each. The leader, serial 1, stands in the first place of each,
    // and the other five hold 0.
    for (std::uint32_t id = 1; id <= kTeams; ++id) {
        auto& team = teams.emplace_back();
        team.formation_id = id;
        team.formation_code = kFormation;
        team.leader_serial = kLeader;
        for (std::uint32_t place = 0; place < kPlaces; ++place)
            team.slots.push_back({id, place, place ? 0 : kLeader});
    }
    // Must come before the message is raised, or the model would miss it.
    Norwend::Models::BattleFormationModel::Get().OnSetupReceiver();  // there is no field that asks it to listen
    // Raised on the receiver here, so the model takes it like a message that has arrived.
    NetworkManager::GetInstance()->GetReceiver().A2C_update_battleformation.Raise(1, teams);
    WindowManager::CreateAndOpen<CharacterWindow>([](CharacterWindow& window) { window.ToggleToStatsTab(); });
}

// ---- Characters beside each other, as windows load them

void TestGallery::OnClickModels() {
    // Done once, on the first press; each model that is ready then comes to OnModel.
    if (!loader->IsInitialized())
        loader->Initialize(kFirstModel, {this, &TestGallery::OnModel});
    // The map is emptied before its models are destroyed, so it does not hold on to them while new
    // ones arrive.
    for (auto& [index, model] : std::exchange(models_, {}))
        if (model)
            model->Destroy();
    std::uint32_t index = 0;
    // The index rises only for codes that the character table knows, so a wrong one leaves no gap
    // in the row.
    for (const auto word : SplitText(TrimText(modelsInput->Value()), ' '))
        if (const auto code = ParseNumber<std::uint64_t>(word); code && Tables().CharacterTable.Find(*code))
            loader->LoadPlayer(index++, std::get<PlayerModelData>(GalleryFighters::HeroOf(*code)), {});
}
void TestGallery::OnModel(std::uint32_t index, SceneObject* model, Component*) {
    if (!model)
        return;
    model->name += std::to_string(index);
    model->SetParent(*world_);
    model->SetActive(true);
    // Places them side by side, 1.5 apart: index 0 stands at -2, 1 at -0.5 and 2 at 1.
    const float x = -2.0f + 1.5f * static_cast<float>(index);
    model->SetPosition({x, GalleryMap::HeightAt(x, -1), -1});
    model->SetLocalAngles({0, 180, 0});
    // Remembered under its index, so that the next press can clear it away.
    models_[index] = *model;
}

// ---- The first download, as somebody new meets it

void TestGallery::OnClickDownload() {
    // A press during a download does nothing; there is no second one beside it.
    if (!download_.IsRunning())
        download_ = Start(Download());
}
Routine TestGallery::Download() {
    co_await AssetBundleSample::UseFirstWorld();
    AssetBundleManager::SetDevelopmentAssetBundleServer();  // where there is one
    const auto manifest = AssetBundleManager::Initialize();
    co_await Until([&] { return manifest->IsDone(); });
    bool isKnown = !manifest->HasFailed();
    // The callbacks below belong to this object and write to locals by reference. Both live in the
    // routine, across its waits.
    const Waiter waiter;
    const Callback<> onGivenUp(&waiter, [&] { isKnown = false; });
    if (isKnown)
        co_await AssetBundleManager::WithPatience(AssetBundleManager::InitializeAdditionalInfo(), onGivenUp);
    // Two failures meet here: a manifest that did not load, and further information that was given
    // up on.
    if (!isKnown) {
        CommonDialogManager::Open_Ok("No content server answers.");
        co_return;
    }
    std::vector<std::string> bundles;
    // Copies the list, as the callback gets it only by reference and it is needed after the wait.
    const Callback<const std::vector<std::string>&> onFound(&waiter, [&](const auto& missing) { bundles = missing; });
    const Callback<int, int, float> onProgress;
    co_await AssetBundleManager::GetDownloadAssets(onFound, onProgress);
    // Empty means not answered yet, which a plain bool could not tell from a no.
    std::optional<bool> wantsAll;
    const Callback<> onAll(&waiter, [&] { wantsAll = true; }), onEveryTime(&waiter, [&] { wantsAll = false; });
    UIFirstAssetDownloadConfirmWindow::Ask(AssetBundleManager::GetDownloadSize(bundles), onAll, onEveryTime, false);
    co_await Until([&] { return wantsAll.has_value(); });
    // To load things when they are needed is an answer too, and there is nothing to fetch now.
    if (!*wantsAll)
        co_return;
    bool isClosed = false;
    const Callback<bool> onClosed(&waiter, [&](bool) { isClosed = true; });
    UIAssetDownloadProgressWindow::Download(bundles, TextOf("DIC_ASSET_DL_COMPLETE_DIALOG_TEXT_START_GAME"), onClosed);
    // Waits for the window, so that the routine counts as running, and keeps its locals, until it
    // is closed.
    co_await Until([&] { return isClosed; });
}

void TestGallery::OnClickStandings() {
    UIGuildMissionBanner::Standings standings;
    // One made-up standing for each open mission, with random points and rank, so that the banners
    // have something to show without a server.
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
    // Spelled out, so that a touch on no interface reads differently from an object with an empty
    // name.
    return object ? object->name : "null";
}
void TestGallery::ShowTouch(const SceneObject* start, const SceneObject* hover) {
    startLabel->text = "StartUI: " + NameOf(start);
    hoverLabel->text = "HoverUI: " + NameOf(hover);
    const auto* camera = eye_->GetObject().FindBelow<Camera>();
    // The ray is cast even when the interface was touched, so both answers can be compared. Its
    // mask takes in enemies, friends and the collision of the map.
    const auto hit =
        camera ? Physics::Raycast(camera->ScreenPointToRay(Interface::touchPosition), Physics::kEndless,
                                  LayerUtility::Enemy.Mask() | LayerUtility::Friend.Mask() | LayerUtility::MapCollision)
               : std::nullopt;
    worldLabel->text = hit ? FormatText("World: {0} at {1:0.0} {2:0.0} {3:0.0}", hit->GetObject().name, hit->point.x,
                                        hit->point.y, hit->point.z)
                           : "World: null";
}
void TestGallery::OnPressed(SceneObject* ui, bool isDown) {
    // Letting go is ignored, which leaves the last touch readable. At the press, start and hover
    // are the same object.
    if (isDown)
        ShowTouch(ui, ui);
}
void TestGallery::OnDragged(SceneObject* ui) {
    // The object given here stays the start, while the hovered one is asked for anew with each
    // drag.
    ShowTouch(ui, Interface::HoveredObject());
}
