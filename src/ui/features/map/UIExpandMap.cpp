/*
 * Runs a full-screen map window in which one map at a time is current, and turns taps, pinches and
 * buttons into walking, warping or a change of map. Each change between texture maps goes through
 * StartMapTransition, whose fade ends in OnFadeInFinish; that sets currentMap_ and calls
 * UpdateMapMode to refresh buttons, title and position. Event pages have no texture map, so a null
 * currentMap_ stands for them and they appear without a fade. isTransitioning_ refuses a second
 * change while one is running, and way_ keeps the steps that OnBack retraces. A tap on the block's
 * map is first corrected to a reachable place, then handed to AutoMoveModel.
 */
#include "UIExpandMap.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "battle/colosseum/ColosseumManager.h"
#include "core/NetworkManager.h"
#include "core/assets/ResourcesManager.h"
#include "core/constants/SEID.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Toggle.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/MapFog.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/SelfMovement.h"
#include "masterdata/BlockData.h"
#include "masterdata/EliteDungeonData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/MapInfo.h"
#include "masterdata/MapRegionData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Dungeons.h"
#include "masterdata/lookups/Maps.h"
#include "models/TheField.h"
#include "models/dungeon/EliteDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/map/WarpPointModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/war/WarModel.h"
#include "protocol/enum_event_type.h"
#include "ui/features/dungeon/UIJoinEliteDungeonWindow.h"
#include "ui/features/hud/UIActiveFeedList.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/map/EventMapPages.h"
#include "ui/features/map/MapAutopilot.h"
#include "ui/features/map/MapWarpPointInfo.h"
#include "ui/features/map/UIAreaMap.h"
#include "ui/features/map/UIEliteDungeonMap.h"
#include "ui/features/map/UIEventWarpWindow.h"
#include "ui/features/map/UIFieldMap.h"
#include "ui/features/map/UIMapScrollView.h"
#include "ui/features/map/UIRegularEventMap.h"
#include "ui/features/map/UIWorldMap.h"
#include "ui/features/war/UIWarFieldEffectListWindow.h"
#include "ui/widgets/UIPinchScaler.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_event_type;

COMPONENT(UIExpandMap);

// ---- Opening

static void OpenWith(const WindowManager::WindowAction<UIExpandMap>& action) {
    WindowManager::CreateAndOpen<UIExpandMap>(action);
}
void UIExpandMap::OpenMap(OpenMapType openMapType) {
    OpenWith([=](UIExpandMap& window) { window.SetMap(TheField::BlockMap(), openMapType); });
}
void UIExpandMap::OpenToFind(const std::string& sign) {
    const auto duels = ColosseumManager::GetInstance();
    const auto field = FieldManager::GetInstance();
    if (duels && duels->NeedsToReturnMenu)
        return;  // their menu is about to open
    OpenWith([=](UIExpandMap& window) {
        // A zero startScale_ counts as "never seen" in SetMap, so the scale is chosen afresh there
        // instead of being carried over from the last closing.
        if (!sign.empty())
            window.startScale_ = {};  // whatever he has seen last
        window.SetMap(TheField::BlockMap(), OpenMapType::Field);
        // This has to follow SetMap, which clears the search with an empty Seek and centres the
        // map while nothing is sought; hence the second centring on the next line.
        window.fieldMap->Seek(sign);
        window.CenteringPosition();
    });
    // A player who is walking by hand is stopped, while one on an automatic way keeps going and
    // loses just the dragged movement.
    if (!AutoMoveModel::Get().IsAutoMoving())
        FieldManager::ForceSelfMoveStop(true);
    else if (field)
        field->Movement->ResetDraggedMoveInfo(false);
}
void UIExpandMap::OpenForAutoPatrol() {
    OpenWith([](UIExpandMap& window) {
        window.SetMap(TheField::BlockMap(), OpenMapType::Field);
        // OnClickMap asks for this mode when the player taps, and then passes the goal to the
        // autopilot as well.
        window.autoPilot->SetAutopilotAreaTargetingMode(true);
    });
}

void UIExpandMap::OnWake() {
    AddMap(*fieldMap);
    AddMap(*worldMap);
    AddMap(*eliteDungeonMap);
    // AddMap has hidden all three maps, so the block's map must be shown again after those calls.
    // Starting with it as current also lets the first SetMap skip the fade.
    currentMap_ = fieldMap.Get();
    currentMap_->Show();
    eventMaps->GetObject().SetActive(false);
    eventMaps->OnCenter.Add(this, &UIExpandMap::ShowTitle);
    fieldMap->PlayerLoaded.Add(this, &UIExpandMap::CenteringPosition);
    worldMap->OnClickPoint.Add(this, &UIExpandMap::OnClickRegionPoint);
    worldMap->OnClickEventMap.Add(this, &UIExpandMap::OnClickEventMap);
    eliteDungeonMap->OnClickWarpPointAction.Add(this, &UIExpandMap::OnClickEliteDungeonWarpPoint);
    mapScrollView->onDragStarted.Add(this, &UIExpandMap::OnDragStarted);
    mapScrollView->onDragFinished.Add(this, &UIExpandMap::MapRestrictWithinBounds);
    pinched->OnPinchStart.Add(this, &UIExpandMap::OnPinchStart);
    pinched->OnPinched.Add(this, &UIExpandMap::OnPinchedMap);
    pinched->OnPinchEnd.Add(this, &UIExpandMap::OnPinchEnd);
    closeMapOnClickToggle->Set(Config::GetGameConfig().CloseMapOnClick.value(), false);
}
// The parent that the maps share: prefabs of area maps are created in it, and OnHidden goes
// through its children.
SceneObject& UIExpandMap::MapRoot() const {
    return *fieldMap->GetObject().GetParent();
}
// Ties a map to the window's fade handling and leaves it hidden until a transition shows it. The
// maps of regions pass through here too, once they are loaded; without it their fade would never
// make them current.
void UIExpandMap::AddMap(UITextureMapBase& map) {
    map.OnFadeInFinish.Add(this, &UIExpandMap::OnFadeInFinish);
    map.OnFadeOutFinish.Add(this, &UIExpandMap::OnFadeOutFinish);
    map.Hide();
}

void UIExpandMap::OnShown() {
    Follow(Interface::onTap, &UIExpandMap::OnTap);
    if (const auto blocks = BlockManager::GetInstance())
        Follow(blocks->OnBlockChange, &UIExpandMap::OnBlockChange);
    // The camera and the player's input are held for as long as the window is shown; OnHidden
    // releases both.
    CameraUtil::SetCameraEnableInteractive(false);
    FieldScene::PausePlayerInput(true);
    for (auto& entry : regularEventMaps) {
        entry.GetObject().SetActive(entry.ExistRegularEventSchedule());
        entry.Setup({this, &UIExpandMap::OnClickEventMap});
    }
    autoPilot->Setup();
    UpdateMapMode();
}
// Closed in the middle of a change it shows one map the next time, too.
void UIExpandMap::OnHidden() {
    CameraUtil::SetCameraEnableInteractive(true);
    FieldScene::PausePlayerInput(false);
    // A fade cut off by closing may not report its end. With the flag left set, the next attempt
    // to change maps would be refused.
    isTransitioning_ = false;
    areaMapLoad_ = nullptr;
    if (!fieldMap)
        return;  // all of it is going
    // Kept for the next opening, where SetMap decides whether it still applies.
    startScale_ = fieldMap->Scale();
    // currentMap_ changes only when a fade-in has finished, so after an interrupted change the
    // outgoing map is the one left active. After event pages it is null and each of these maps is
    // switched off. Children that hold no map are left as they are.
    for (SceneObject* map : MapRoot().Children())
        if (map->Find<UITextureMapBase>())
            map->SetActive(currentMap_ && map == &currentMap_->GetObject());
}
void UIExpandMap::OnFrame() {
    if (!GetKeyOnHeatTime(FieldActionType::ExpandMap))
        return;
    ResetHeatTime();
    Close();
}

// Aboard nobody would see the way, and whatever is at its end would have to wait.
void UIExpandMap::Close() {
    WindowBase::Close();
    // The flag is cleared on each close, whether or not the game menu is active, so that a tap
    // from this visit can't bring up the field menu after a later one.
    if (std::exchange(isSettingOut_, false) && WindowManager::IsActiveWindow(WindowIndex::GameMenu))
        WindowManager::ShowFieldMenu();
}

// Where one sees one's surroundings. Without a row of its own the block is seen as a whole.
Vector3 UIExpandMap::UsualScale() const {
    const float usual = fieldMap->GetMapInfo().fieldmapScale;
    // For example, a fieldmapScale of 3 gives (3, 3, 1), while 0 or less gives MinScale.
    return usual <= 0 ? UITextureMapBase::MinScale : Vector3(usual, usual, 1);
}
void UIExpandMap::SetMap(std::uint32_t mapId, OpenMapType openMapType) {
    PlaySE(Sound::SEID::ShowDocument);
    fieldMap->SetMap(mapId);
    fieldMap->Seek("");
    const bool opensWhole = Config::GetGameConfig().IsFieldMapDefaultScale.value();
    // The last scale is kept unless there is none or the player's setting has changed since the
    // last opening. Closed at 5 with the setting unchanged, the map opens at 5 again; if the
    // setting has been switched to the whole map meanwhile, it opens at MinScale.
    if (startScale_ == Vector3() || opensWhole != openedWhole_)
        startScale_ = opensWhole ? UITextureMapBase::MinScale : UsualScale();
    openedWhole_ = opensWhole;
    // The block's map comes first even when another is wanted, so it is what remains if that other
    // one can't be shown. The second call is refused while isTransitioning_ is set, so the
    // immediate change must be over by then. Being immediate, both also empty way_, and going back
    // from here closes the window.
    ShowMapOf(OpenMapType::Field, true);
    if (openMapType != OpenMapType::Field)
        ShowMapOf(openMapType, true);
}

// ---- From map to map

bool UIExpandMap::IsShowing(MapType type) const {
    // With no current map the event pages are what is seen, so this answers true for EventMap.
    return (currentMap_ ? currentMap_->Type() : MapType::EventMap) == type;
}

void UIExpandMap::ShowMapOf(OpenMapType type, bool isImmediate) {
    const auto region = FieldScene::GetCurrentRegionData();
    switch (type) {
        case OpenMapType::Field:
            // This is the scale chosen at opening, not the one the player has pinched to since:
            // coming back from another map resets the block's map to it.
            return StartMapTransition(*fieldMap, startScale_, isImmediate);
        case OpenMapType::World:
            worldMap->SetUp();
            worldMap->SetCurrentRegion(OrEmpty(region).code);
            return StartMapTransition(*worldMap, UITextureMapBase::MinScale, isImmediate);
        case OpenMapType::EliteDungeon:
            eliteDungeonMap->SetUp();
            return StartMapTransition(*eliteDungeonMap, UITextureMapBase::MinScale, isImmediate);
        case OpenMapType::Area:
            // The player's region decides what "area" means: without a region it is the world map,
            // for a region marked as an event destination its event page, otherwise the region's
            // own map.
            if (!region)
                return ShowMapOf(OpenMapType::World, isImmediate);  // the place is on no other map
            if (!region->isDestTransitionEventMap)
                return ShowAreaMap(region->code, isImmediate);
            [[fallthrough]];
        case OpenMapType::EventMap:
            return ShowEventMaps(EventMapPages::CurrentDestTransitionEventCode(), isImmediate);
    }
}

// The map of a region is loaded when it is first wanted. Where there is none, the one before stays.
void UIExpandMap::ShowAreaMap(std::uint32_t regionCode, bool isImmediate) {
    // One load at a time: a second request is ignored until the first has its result. A handle
    // that has finished loading doesn't block.
    if (isTransitioning_ || (areaMapLoad_ && areaMapLoad_->IsLoading()))
        return;
    if (const auto blocks = BlockManager::GetInstance())
        blocks->Fog->SynchronizeBlockFogsByRegionCode(regionCode);
    // Maps loaded earlier are reused, so each region's prefab is created once and then merely set
    // up again.
    for (const auto& map : areaMaps_)
        if (map->RegionCode() == regionCode) {
            map->SetUp();
            return StartMapTransition(*map, UITextureMapBase::MinScale, isImmediate);
        }
    areaMapLoad_ = LoadHandle<Prefab>::Make();
    // The handler is attached before the load starts, so that a result which comes at once isn't
    // missed.
    areaMapLoad_->OnResult = {
        this, [=, this](Shared<Prefab> prefab) { OnAreaMap(regionCode, isImmediate, std::move(prefab)); }};
    ResourcesManager::GetInstance().LoadMapTemplate(regionCode, areaMapLoad_);
}
void UIExpandMap::OnAreaMap(std::uint32_t regionCode, bool isImmediate, Shared<Prefab> prefab) {
    auto* map = prefab ? prefab->Make(MapRoot()).Find<UIAreaMap>() : nullptr;
    // Without a prefab, without a map in it or with the map of another region, the current map and
    // way_ stay untouched.
    if (!map || map->RegionCode() != regionCode)
        return;
    AddMap(*map);
    map->OnClickWarpPointAction.Add(this, &UIExpandMap::OnClickWarpPoint);
    // Stored before the transition, which may be refused: the map is then ready for the next
    // request without another load.
    areaMaps_.emplace_back(*map);
    map->SetUp();
    StartMapTransition(*map, UITextureMapBase::MinScale, isImmediate);
}

void UIExpandMap::ShowEventMaps(std::optional<std::uint32_t> eventCode, bool isImmediate) {
    if (IsEventAwaited() || isTransitioning_)
        return;
    // Read before OpenEventMap, which may turn to another page; afterwards the step that was left
    // could no longer be told.
    const Step before = Seen();
    if (!eventMaps->OpenEventMap(eventCode))
        return;
    // The page that was really opened is noted, since eventCode may be empty and leave the choice
    // to eventMaps.
    NoteWay(before, {nullptr, eventMaps->Event()}, isImmediate);
    areaMapLoad_ = nullptr;
    if (currentMap_)
        currentMap_->Hide();
    // Must be null before UpdateMapMode, which decides from it whether the scroll view or the
    // event pages are active.
    currentMap_ = nullptr;
    UpdateMapMode();
}

UIExpandMap::Step UIExpandMap::Seen() const {
    // The event is 0 while a texture map is shown, so that two steps to the same map compare equal
    // whatever page was open before.
    return {currentMap_, currentMap_ ? 0 : eventMaps->Event()};
}
// Whoever has just opened the window comes from none of them.
void UIExpandMap::NoteWay(const Step& before, const Step& next, bool isImmediate) {
    // Keeps way_ free of loops. From the block to the world and on to an area, it holds block,
    // world. Returning to the world finds that entry and cuts from there, leaving just the block.
    // A step to what is already shown adds nothing.
    if (isImmediate)
        way_.clear();
    else if (const auto seen = std::ranges::find(way_, next); seen != way_.end())
        way_.erase(seen, way_.end());
    else if (before != next)
        way_.push_back(before);
}
void UIExpandMap::OnBack() {
    if (isTransitioning_)
        return;
    // The entry to return to is read but not removed here: NoteWay cuts it off once the change
    // really takes place. If the change is refused, the way back is still complete.
    while (!way_.empty() && !way_.back().map && !EventMapPages::IsOpen(way_.back().event))
        way_.pop_back();  // it has ended meanwhile
    if (way_.empty())
        return OnClickCloseButton();
    const auto* before = way_.back().map.Get();
    switch (before ? before->Type() : MapType::EventMap) {
        case MapType::Field:
            return ShowMapOf(OpenMapType::Field, false);
        case MapType::Area:
            // The cast to a reference relies on maps of type Area being UIAreaMap; another class
            // with that type would throw here.
            return ShowAreaMap(dynamic_cast<const UIAreaMap&>(*before).RegionCode(), false);
        case MapType::World:
            return ShowMapOf(OpenMapType::World, false);
        case MapType::EliteDungeon:
            return ShowMapOf(OpenMapType::EliteDungeon, false);
        case MapType::EventMap:
            return ShowEventMaps(way_.back().event);
    }
}

// More than a question: when it answers true, it has already shown the notice and closed the
// window, so callers just return.
bool UIExpandMap::IsEventAwaited() {
    const bool isAwaited = UINorwendAlertDuvar::IsEventStacked();
    if (isAwaited) {
        UINorwendAlertDuvar::ShowWaitDuvar();
        Close();
    }
    return isAwaited;
}
void UIExpandMap::StartMapTransition(UITextureMapBase& inMap, Vector3 scale, bool isImmediate) {
    if (IsEventAwaited() || isTransitioning_)
        return;
    // Noted while currentMap_ still names the map being left.
    NoteWay(Seen(), {inMap}, isImmediate);
    // A copy is needed because OnFadeInFinish replaces currentMap_. If a fade of zero seconds ends
    // inside StartFadeIn, currentMap_ is already the new map when the old one is to be faded out.
    const Ref<UITextureMapBase> outMap = currentMap_;
    areaMapLoad_ = nullptr;  // one that came late would take its place
    inMap.Show();
    inMap.SetScale(scale);
    // The map is already there: it takes the new scale and is centred again, without a fade.
    // Fading it in and out at once would end with it hidden.
    if (outMap == &inMap)
        return UpdateMapMode();
    // Set before StartFadeIn, since the end of the fade clears it through UpdateMapMode; the other
    // way round it could stay set.
    isTransitioning_ = true;
    warpButtonTable->SetActive(false);
    warpPointInfo->GetObject().SetActive(false);
    eventMaps->GetObject().SetActive(false);
    // UpdateMapMode switches the scroll view off for event pages, so coming from them it must be
    // active again before the fade.
    mapScrollView->GetObject().SetActive(true);
    // Coming from event pages there is no map to fade out, so the new one appears at once.
    const float seconds = isImmediate || !outMap ? 0 : UITextureMapBase::fadeTime;
    inMap.StartFadeIn(seconds);
    if (outMap)
        outMap->StartFadeOut(seconds);
}
void UIExpandMap::OnFadeInFinish(UITextureMapBase& map) {
    // The change counts as done when the new map has faded in; the end of the old map's fade
    // merely hides that one.
    currentMap_ = map;
    UpdateMapMode();
}

// What there is beside each map, and where it leads.
void UIExpandMap::UpdateMapMode() {
    auto& facilities = NorwendFacilityInstallModel::Get();
    const bool isWar = WarModel::Get().IsNowWarMode(), isEnigma = EnigmaModel::Get().IsNowEnigmaMode();
    const bool canWarp = WarpPointModel::IsWorldMapOpen();
    const bool isField = IsShowing(MapType::Field), isArea = IsShowing(MapType::Area),
               isWorld = IsShowing(MapType::World);
    // Whether other destinations are offered from here: on the block's map only if the world map
    // is open to the player, on area and world maps in any case, on elite dungeon and event maps
    // not at all.
    const bool isEvent = IsShowing(MapType::EventMap), leadsOn = isField ? canWarp : isArea || isWorld;
    isTransitioning_ = false;
    warpButtonTable->SetActive(true);
    worldMapButton->SetActive(isField ? canWarp : !isWorld);
    areaMapButton->SetActive(isField && canWarp && FieldScene::GetCurrentRegionData());
    eliteDungeonMapButton->SetActive(leadsOn &&
                                     facilities.WarpFacilityLevel() >= GameSettingsHelper::EnableEliteDungeonWarpLv());
    eventMapButton->SetActive(leadsOn && WarpPointModel::IsExsitAvaliableEventMap(false));
    favoritePostButton->SetActive(canWarp);
    warAreaEffectButton->SetActive(isWar);
    for (auto& entry : regularEventMaps)
        entry.GetObject().SetActive((isArea || isWorld) && entry.ExistRegularEventSchedule() &&
                                    WarpPointModel::IsExsitAvaliableEventMap(true));
    // The order matters: IsEnableEventWarp also starts the countdown, so it is asked only where
    // the button can appear.
    eventWarpRoot->SetActive(leadsOn && IsEnableEventWarp());
    fieldInfo->SetActive(isField);
    fogInfo->SetActive(!isWar);
    autoPilot->GetObject().SetActive(!isWar && !isEnigma);
    const auto* area = dynamic_cast<UIAreaMap*>(currentMap_.Get());
    // The area map may be of a region the player isn't in, and then this stays hidden. For the
    // other maps and for event pages the cast gives null, with the same result.
    regionInfo->SetActive(area && area->RegionCode() == OrEmpty(FieldScene::GetCurrentRegionData()).code);
    warpPointInfo->GetObject().SetActive(false);
    mapScrollView->GetObject().SetActive(!isEvent);
    eventMaps->GetObject().SetActive(isEvent);
    ShowTitle();
    // Last, because what to centre on depends on which map is current and at what scale.
    CenteringPosition();
}

void UIExpandMap::ShowTitle() {
    const auto region = FieldScene::GetCurrentRegionData();
    std::string area, block;
    if (IsShowing(MapType::Field)) {
        area = OrEmpty(region).name.Str();
        block = OrEmpty(FieldScene::GetCurrentBlockData()).blockName.Str();
    } else if (const auto* map = dynamic_cast<UIAreaMap*>(currentMap_.Get())) {
        // The name comes from the region of the map being viewed, which need not be the one where
        // the player stands.
        area = OrEmpty(MapRegionTableHelper::Get(map->RegionCode())).name.Str();
    } else {
        area = IsShowing(MapType::World)          ? TextOf("DIC_CMN_WORLD_MAP")
               : IsShowing(MapType::EliteDungeon) ? TextOf("DIC_CMN_ELITE_DUNGEON")
                                                  : eventMaps->EventName();
    }
    areaTitleLabel->text = area;
    blockTitleLabel->text = block;
    blockTitleLabel->GetObject().SetActive(!block.empty());
}

// ---- Size and place

// The block's map on what he looks for, else on the player; what is seen as a whole has room for all its places.
void UIExpandMap::CenteringPosition() {
    // Only an enlarged block's map is moved to a place. At MinScale, and on the other maps, the
    // zero vector puts the middle of the map in view.
    const bool isPart = IsShowing(MapType::Field) && fieldMap->Scale() != UITextureMapBase::MinScale;
    CenterOn(isPart ? fieldMap->SoughtPlace().value_or(fieldMap->PivotPosition()) : Vector3());
}
void UIExpandMap::CenterOn(Vector3 place) {
    if (currentMap_)
        mapScrollView->CenterOn(Vector2(place));
}
void UIExpandMap::SetMapScale(Vector3 scale) {
    const float growth = scale.x / currentMap_->Scale().x;
    // The middle is read before the scale changes, then moved by the same factor. Going from scale
    // 2 to 3 gives a growth of 1.5, so a view centred on (100, 40) is centred on (150, 60) and
    // shows the same spot. Needs a current map, which OnPinchedMap has checked.
    const Vector2 middle = mapScrollView->Middle();
    currentMap_->SetScale(scale);
    mapScrollView->CenterOn(middle * growth);
}
void UIExpandMap::MapRestrictWithinBounds() {
    if (currentMap_)
        mapScrollView->ExpandRestrictWithinBounds(currentMap_->GetMapTexture().GetObject());
}

// Meanwhile the fingers drag nothing.
void UIExpandMap::OnPinchStart() {
    if (auto* drags = mapScrollView->GetObject().Find<DragForwarder>())
        drags->SetEnabled(false);
    if (currentMap_)
        pinchStartScale_ = currentMap_->Scale();
}
void UIExpandMap::OnPinchEnd() {
    if (auto* drags = mapScrollView ? mapScrollView->GetObject().Find<DragForwarder>() : nullptr)
        drags->SetEnabled(true);
    MapRestrictWithinBounds();
}
void UIExpandMap::OnPinchedMap(float scale) {
    if (isTransitioning_ || !currentMap_)
        return;
    // For a pinch begun at scale 2, a factor of 1.5 gives 3. A factor of 5 would give 10, which is
    // held to 7.5 on the block's map and to 3 on the others.
    const float size = Maths::Clamp(pinchStartScale_.x * scale, UITextureMapBase::MinScale.x,
                                    IsShowing(MapType::Field) ? MaxFieldScale : MaxAreaWorldScale);
    SetMapScale({size, size, 1});
    MapRestrictWithinBounds();
}
void UIExpandMap::OnClickWideArea() {
    if (!currentMap_)
        return;
    currentMap_->SetScale(UITextureMapBase::MinScale);
    CenterOn({});
}
void UIExpandMap::OnClickBackToFieldButton() {
    if (!IsShowing(MapType::Field))
        return ShowMapOf(OpenMapType::Field, false);
    // Enlarges but doesn't shrink: with a usual scale of 3, a map at 1 goes to 3 and one at 5
    // stays there. It then centres on the player even if a sign is being sought.
    if (fieldMap->Scale().x < UsualScale().x)
        fieldMap->SetScale(UsualScale());
    CenterOn(fieldMap->PivotPosition());
}

// ---- A tap on the map of the block sends the player there

void UIExpandMap::OnTap(SceneObject* tapped) {
    // Taps on the other maps are left to those maps' own handlers, and the fingers of a pinch must
    // not send the player off.
    if (!IsShowing(MapType::Field) || isTransitioning_ || pinched->IsPinching())
        return;
    if (tapped == &mapScrollView->GetObject())
        OnClickMap();
    else if (tapped == backObject.Get())
        OnClickCloseButton();
}
static bool IsTaken(Vector3 place) {
    constexpr float kRoom = 1;
    return std::ranges::any_of(TheField::Characters(), [=](const auto& one) {
        // Only characters that are NPCs block a place, and height is left out of the distance.
        return one && one->IsNpc() && (one->GetObject().Position() - place).Flat().Length() < kRoom;
    });
}
// Nobody can stand where a sign or a cooking pot does: whoever taps at it goes to the side of it that is nearest.
// None: he would have to leave the block, or no way leads there at all.
static std::optional<Vector3> BesideSign(Vector3 tapped) {
    const auto self = TheField::Self();
    // Without the player there is no start for a route, so the tapped place is passed on
    // unchecked.
    if (!self)
        return tapped;
    constexpr int kDirections = 8;
    constexpr float kStep = 2, kFurthest = 6;
    const Vector3 start = self->GetObject().Position();
    struct Place {
        Vector3 at;
        float aside, least;  // so much it costs at least to go there
    };
    // Candidates are the tapped place itself and eight directions, 45 degrees apart, at distances
    // 2, 4 and 6: 25 in all.
    std::vector<Place> places;
    for (float distance = 0; distance <= kFurthest; distance += kStep)
        for (int i = 0; i < (distance > 0 ? kDirections : 1); ++i) {
            const float angle = 2 * Maths::kPi * static_cast<float>(i) / kDirections;
            const Vector3 beside = tapped + Vector3(std::sin(angle), 0, std::cos(angle)) * distance;
            const auto ground = Places::Below(beside);
            const Vector3 at = ground ? ground->point : beside;
            // The penalty of twice the distance from the tap favours places close to the sign over
            // a slightly shorter walk. As no route is shorter than the straight line, least is a
            // lower bound: 10 away from the player and 2 beside the sign gives 10 + 4 = 14. The
            // tapped place gets 0 and so is tried first.
            places.push_back({at, 2 * distance, distance > 0 ? Distance(start, at) + 2 * distance : 0});
        }
    // Ways take long to find: those that can't be the shortest aren't looked for.
    std::ranges::stable_sort(places, {}, &Place::least);
    std::optional<Vector3> best;
    float shortest = std::numeric_limits<float>::max();
    for (const Place& place : places) {
        // The places are sorted by least, so all that follow are no better either. With a total of
        // 15 found, a place whose least is 16 ends the search.
        if (place.least >= shortest)
            break;
        if (IsTaken(place.at))
            continue;
        auto route = TheField::FindRoute(start, place.at, self, false);
        if (route.empty())
            continue;
        float length = place.aside;
        // The first leg runs from the player to the first point of the route, the others from
        // point to point.
        for (std::size_t k = 0; k < route.size(); ++k)
            length += Distance(route[k], k ? route[k - 1] : start);
        // Added after the length is measured, so it affects the gate check alone: a place is also
        // refused if a gate lies between it and what was tapped.
        route.push_back(tapped);
        if (length >= shortest || SelfMovement::LeadsThroughGate(*self, route))
            continue;
        if (place.aside == 0)
            return place.at;  // nothing stands there
        shortest = length;
        best = place.at;
    }
    return best;
}
static Vector3 NearestInside(const ActiveBlockEventLocation& location, Vector3 tapped) {
    constexpr float kInside = 0.5f;
    const SceneObject& middle = *location.rectInfo.gameObj;
    const Vector3 size = NetworkManager::s3cVector(location.location.scale);
    // Stays half a unit inside the edge: a side of 4 allows -1.5 to 1.5 around the middle. Sides
    // of 1 or less would give a reversed range, so they shrink to 0, the centre line.
    const float x = std::max(size.x / 2 - kInside, 0.0f), z = std::max(size.z / 2 - kInside, 0.0f);
    // Turned into the location's own axes, so that clamping each axis works for a rotated
    // rectangle too; the next line turns the result back, at the height of the middle.
    const Vector3 way = middle.Rotation().Inverse() * (tapped - middle.Position());
    return middle.Position() + middle.Rotation() * Vector3(Maths::Clamp(way.x, -x, x), 0, Maths::Clamp(way.z, -z, z));
}
static std::optional<Vector3> NearestPlace(std::int32_t type, Vector3 tapped) {
    std::optional<Vector3> nearest;
    const auto way = [=](Vector3 place) { return (place - tapped).Flat().Length(); };
    if (const auto blocks = BlockManager::GetInstance())
        for (const auto& location : blocks->ActiveEventLocationList)
            if (location->IsOpen(type))
                if (const Vector3 place = NearestInside(*location, tapped); !nearest || way(place) < way(*nearest))
                    nearest = place;
    return nearest;
}
// The sign of a water lies in it: whoever taps there wants to fish, and goes to the bank or pier where one can.
static Vector3 BesideWater(Vector3 tapped) {
    constexpr float kSign = 4;
    const bool isSign = std::ranges::any_of(FieldMapMarks::Collect(false), [=](const MapMark& mark) {
        return mark.sprite == "fishing" && mark.target && (mark.target->Position() - tapped).Flat().Length() < kSign;
    });
    // A sign without an open fishing spot leaves the tapped place as it was, for BesideSign to
    // deal with.
    return isSign ? NearestPlace(enum_event_type::fishing_spot, tapped).value_or(tapped) : tapped;
}
// A thumb is wider than a gate on the map.
static Vector3 IntoGate(Vector3 tapped) {
    constexpr float kThumb = 4;
    // Gates between blocks are tried first and win whenever they are in reach: one 3.9 away is
    // taken even if an area gate is 1 away.
    for (const std::int32_t type : {enum_event_type::blockmove, enum_event_type::areamove})
        if (const auto gate = NearestPlace(type, tapped); gate && (*gate - tapped).Flat().Length() < kThumb)
            return *gate;
    return tapped;
}
void UIExpandMap::OnClickMap() {
    const Vector2 place = fieldMap->ScreenToMiniMap(Interface::touchPosition);
    // Checked before IsEventAwaited, so that a tap off the map does nothing, rather than close the
    // window while an event is awaited.
    if (!fieldMap->Plane().InMap(place))
        return;
    if (IsEventAwaited())
        return;
    // From the inside out: snap to a gate, then from a water's sign to its fishing spot, and last
    // find a place that can be reached. The search for routes comes last because it must judge the
    // final goal.
    const auto target = BesideSign(BesideWater(IntoGate(fieldMap->Plane().MiniMapToWorld(place))));
    if (!target)
        return CommonDialogManager::Open_Ok(TextOf("DIC_MAP_NO_WAY_THERE"));
    AutoMoveModel::Get().RequestAutoMove(*target, true, 0, {this, [this] {
                                                                AutoMoveModel::Get().DropReserved();
                                                                // Set before Close, which reads it to bring up the
                                                                // field menu. If the toggle is off the map stays
                                                                // open, and the flag waits for the player to close
                                                                // it himself.
                                                                isSettingOut_ = true;
                                                                if (closeMapOnClickToggle->IsOn())
                                                                    Close();
                                                            }});
    if (autoPilot->IsAutopilotTargetting())
        autoPilot->Activate(*target);
    if (const auto menu = WindowManager::GetWindow<UIFieldMenu>(); menu && menu->activeFeedList)
        menu->activeFeedList->AutoBtnCancel();  // it isn't the way to his quest any more
}
void UIExpandMap::OnClickCloseButton() {
    PlaySE(Sound::SEID::ShowDocument);
    Close();
}
void UIExpandMap::OnCloseMapOnClickToggleChanged() {
    Config::GetGameConfig().CloseMapOnClick.SetValue(closeMapOnClickToggle->IsOn());
}

// ---- Ways away from here

void UIExpandMap::OnClickWarpPoint(std::uint32_t warpPoint) {
    warpPointInfo->SetupWarpPointInfo(warpPoint);
}
void UIExpandMap::OnClickFavoriteWarpPointButton() {
    WindowManager::CreateAndOpen(WindowIndex::FavoriteWarpPointListWindow);
}
void UIExpandMap::OnClickWarFieldMapEffect() {
    using Window = UIWarFieldEffectListWindow;
    WindowManager::CreateAndOpen<Window>([](Window& window) { window.Setup(); });
}

void UIExpandMap::OnClickEliteDungeonWarpPoint(std::uint32_t code) {
    const auto& user = UserInfoModel::Get();
    const auto current = EliteDungeonModel::Get().CurrentEliteDungeonData;
    if (!user.MasterAreaData())
        return;
    // Already inside this very dungeon: no warp is needed, so the confirmation is skipped and the
    // window opens to continue.
    if (WorldAreaTableHelper::IsEliteArea(user.MasterAreaCode()) && current && current->code == code)
        return OpenJoinConfirmWindow(code, true);
    WarpPointModel::ConfirmWarp({this, [this, code](bool mayGo) {
                                     if (mayGo)
                                         OpenJoinConfirmWindow(code, false);
                                     else
                                         Close();
                                 }});
}
void UIExpandMap::OpenJoinConfirmWindow(std::uint32_t code, bool isContinue) {
    const Callback<std::uint32_t> onConfirm(this, [=, this](std::uint32_t count) {
        // Joining sends the code and the chosen count. Continuing sends the count alone, as the
        // player is already inside, and closes the map.
        if (!isContinue)
            return EliteDungeonModel::Get().RequestJoinEliteDungeon(code, count);
        EliteDungeonModel::Get().RequestUpdateExtraFieldConditon(count);
        Close();
    });
    WindowManager::CreateAndOpen<UIJoinEliteDungeonWindow>([=](UIJoinEliteDungeonWindow& window) {
        window.Setup(EliteDungeonTableHelper::Get(code), isContinue, onConfirm);
    });
}

// An event of this player alone, which ends at a time of his own.
static std::uint64_t EventEndTime() {
    const auto flags = UserFlagModel::GetCategory(UserFlagKey::CategoryPerPlayerEventEndTime);
    // The cast comes before the multiplication, so the product is worked out in 64 bits; a flag of
    // 2,000,000,000 becomes 2,000,000,000,000, too large for 32.
    return static_cast<std::uint64_t>(flags->GetValue(UserFlagKey::IndexPerPlayerEventEndTime)) * 1000;
}
bool UIExpandMap::IsEnableEventWarp() const {
    const std::uint64_t end = EventEndTime();
    if (!WarpPointModel::Get().IsEventWarpPointAvaliable(perPlayerEventWarpPointCode, end))
        return false;
    // Besides answering, this sets the countdown beside the button; when the warp isn't available
    // the countdown is left alone.
    perPlayerEventRemainingTime->Set(end, UIRemainingTime::FormatType::PerPlayerEventEndTime);
    return true;
}
void UIExpandMap::OnClickEventWarp() {
    UIEventWarpWindow::OpenEventWarpWindow(perPlayerEventWarpPointCode, false, {});
}
