#pragma once
#include <optional>
#include <string>

#include "core/WindowIndex.h"
#include "core/constants/SEID.h"
#include "ui/features/map/UITextureMapBase.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class EventMapPages;
class Label;
class MapAutopilot;
class MapWarpPointInfo;
class Toggle;
class UIAreaMap;
class UIEliteDungeonMap;
class UIFieldMap;
class UIMapScrollView;
class UIPinchScaler;
class UIRegularEventMap;
class UIRemainingTime;
class UIWorldMap;

// The map on the whole screen: of the player's block, where a tap sends him on his way, of his region and the world, of
// the elite dungeons and of events, from which he travels.
class UIExpandMap : public WindowBase {
public:
    enum class OpenMapType { Field, World, Area, EliteDungeon, EventMap };
    static void OpenMap(OpenMapType openMapType);
    static void OpenFromField() { OpenToFind(""); }
    // With the sign that the player looks for. He stands still meanwhile, unless he is on his way to a goal.
    static void OpenToFind(const std::string& sign);
    static void OpenWorldMap() { OpenMap(OpenMapType::World); }
    static void OpenEliteDungeonMap() { OpenMap(OpenMapType::EliteDungeon); }
    static void OpenForAutoPatrol();  // the next tap chooses where the autopilot goes
    void SetMap(std::uint32_t mapId, OpenMapType openMapType);
    void Close() override;

private:
    using MapType = UITextureMapBase::MapType;
    static constexpr float MaxFieldScale = 7.5f, MaxAreaWorldScale = 3;
    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnDragStarted() { PlaySE(Sound::SEID::Swipe); }
    bool HighPriority() const override { return true; }
    std::vector<FieldActionType> UsingKeyCodes() const override {
        return {FieldActionType::ExpandMap, FieldActionType::Help};
    }
    void OnBlockChange() { Close(); }

    // ---- From map to map
    SceneObject& MapRoot() const;
    void AddMap(UITextureMapBase& map);
    bool IsEventAwaited();  // then the assistant says so, and the map closes
    void ShowMapOf(OpenMapType type, bool isImmediate);
    void ShowAreaMap(std::uint32_t regionCode, bool isImmediate);
    void OnAreaMap(std::uint32_t regionCode, bool isImmediate, Shared<Prefab> prefab);
    void ShowEventMaps(std::optional<std::uint32_t> eventCode, bool isImmediate = false);
    struct Step {
        Ref<UITextureMapBase> map;  // null: the page of an event
        std::uint32_t event = 0;
        bool operator==(const Step& other) const { return map.Get() == other.map.Get() && event == other.event; }
    };
    Step Seen() const;
    void NoteWay(const Step& before, const Step& next, bool isImmediate);
    void OnBack();
    void StartMapTransition(UITextureMapBase& inMap, Vector3 scale, bool isImmediate);
    void OnFadeInFinish(UITextureMapBase& map);
    void OnFadeOutFinish(UITextureMapBase& map) { map.Hide(); }
    void UpdateMapMode();
    void ShowTitle();
    bool IsShowing(MapType type) const;
    bool IsEnableEventWarp() const;

    // ---- What a finger does
    void CenteringPosition();
    void CenterOn(Vector3 place);
    Vector3 UsualScale() const;       // of the block's map
    void SetMapScale(Vector3 scale);  // the middle of the view stays where it is
    void MapRestrictWithinBounds();
    void OnPinchStart();
    void OnPinchEnd();
    void OnPinchedMap(float scale);
    void OnTap(SceneObject* tapped);
    void OnClickMap();
    void OnClickRegionPoint(std::uint32_t regionCode) { ShowAreaMap(regionCode, false); }
    void OnClickWarpPoint(std::uint32_t warpPoint);
    void OnClickEliteDungeonWarpPoint(std::uint32_t code);
    void OpenJoinConfirmWindow(std::uint32_t code, bool isContinue);
    void OnClickEventMap(std::uint32_t eventCode) { ShowEventMaps(eventCode); }

    void OnClickCloseButton();
    void OnClickWorldMapButton() { ShowMapOf(OpenMapType::World, false); }
    void OnClickAreaMapButton() { ShowMapOf(OpenMapType::Area, false); }
    void OnClickEliteDungeonMapButton() { ShowMapOf(OpenMapType::EliteDungeon, false); }
    void OnClickEventMapButton() { ShowEventMaps({}); }
    void OnClickBackToFieldButton();
    void OnClickWideArea();
    void OnCloseMapOnClickToggleChanged();
    void OnClickFavoriteWarpPointButton();
    void OnClickEventWarp();
    void OnClickWarFieldMapEffect();

    Bound<Label> areaTitleLabel{"areaTitleLabel"}, blockTitleLabel{"blockTitleLabel"};
    Bound<SceneObject> backObject{"backObject"};  // around the map
    Bound<UIMapScrollView> mapScrollView{"mapScrollView"};
    Bound<UIPinchScaler> pinched{"pinched"};
    Bound<UIFieldMap> fieldMap{"fieldMap"};
    Bound<UIWorldMap> worldMap{"worldMap"};
    Bound<UIEliteDungeonMap> eliteDungeonMap{"eliteDungeonMap"};
    Bound<EventMapPages> eventMaps{"eventMaps"};
    Bound<MapWarpPointInfo> warpPointInfo{"warpPointInfo"};
    Bound<MapAutopilot> autoPilot{"autoPilot"};
    Bound<SceneObject> fieldInfo{"fieldInfo"}, fogInfo{"fogInfo"}, regionInfo{"regionInfo"};  // beside these maps alone
    Bound<Toggle> closeMapOnClickToggle{"closeMapOnClickToggle"};
    Bound<SceneObject> warpButtonTable{"warpButtonTable"}, worldMapButton{"worldMapButton"},
        areaMapButton{"areaMapButton"}, eliteDungeonMapButton{"eliteDungeonMapButton"},
        eventMapButton{"eventMapButton"}, favoritePostButton{"favoritePostButton"},
        warAreaEffectButton{"warAreaEffectButton"}, eventWarpRoot{"eventWarpRoot"};
    BoundList<UIRegularEventMap> regularEventMaps{"regularEventMaps", 0};
    Bound<UIRemainingTime> perPlayerEventRemainingTime{"perPlayerEventRemainingTime"};
    Setting<std::uint32_t> perPlayerEventWarpPointCode{"perPlayerEventWarpPointCode"};

    using Me = UIExpandMap;
    BackHandler onBack_{"OnBack", this, &Me::OnBack, Absent};
    Handler onClose_{"OnClickCloseButton", this, &Me::OnClickCloseButton};
    Handler onWorld_{"OnClickWorldMapButton", this, &Me::OnClickWorldMapButton, Absent},
        onArea_{"OnClickAreaMapButton", this, &Me::OnClickAreaMapButton, Absent},
        onElite_{"OnClickEliteDungeonMapButton", this, &Me::OnClickEliteDungeonMapButton, Absent},
        onEvent_{"OnClickEventMapButton", this, &Me::OnClickEventMapButton, Absent},
        onField_{"OnClickBackToFieldButton", this, &Me::OnClickBackToFieldButton, Absent},
        onWide_{"OnClickWideArea", this, &Me::OnClickWideArea, Absent},
        onToggle_{"OnCloseMapOnClickToggleChanged", this, &Me::OnCloseMapOnClickToggleChanged, Absent},
        onFavorites_{"OnClickFavoriteWarpPointButton", this, &Me::OnClickFavoriteWarpPointButton, Absent},
        onEventWarp_{"OnClickEventWarp", this, &Me::OnClickEventWarp, Absent},
        onWarEffects_{"OnClickWarFieldMapEffect", this, &Me::OnClickWarFieldMapEffect, Absent};
    WhileShown screen_{this, {FieldMenuPart::HideFieldUIElements, WindowIndex::ChatWindow}};

    Ref<UITextureMapBase> currentMap_;  // null: the pages of events
    std::vector<Step> way_;             // over which the player has come to it
    std::vector<Ref<UIAreaMap>> areaMaps_;
    Shared<Game::NewResources::LoadNotification<Prefab>> areaMapLoad_;
    Vector3 startScale_;  // of the block's map when it was last seen; 0: never
    Vector3 pinchStartScale_ = Vector3::One();
    bool openedWhole_ = false;  // as the player wanted it then
    bool isTransitioning_ = false;
    bool isSettingOut_ = false;  // to where the player has tapped
};
