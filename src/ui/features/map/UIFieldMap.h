#pragma once
#include <array>
#include <optional>

#include "ui/features/map/FieldMapMarks.h"
#include "ui/features/map/MinimapPlane.h"
#include "ui/features/map/UITextureMapBase.h"

class Sprite;
class Texture;
class UIIcon;

namespace Game::NewResources {
template <class T>
class LoadNotification;
}
namespace NorwendData {
struct MapInfo;
}

// A face on the map: where a story begins, or a legendary boss waits.
class UIFieldMapStoryStartIcon : public NorwendBehaviour {
public:
    void Setup(const MapFace& face);

private:
    Bound<UIIcon> icon{"icon"};
    Bound<SceneObject> notHeldSprite{"notHeldSprite"};
    std::uint32_t type_ = 0, code_ = 0;
    bool isSet_ = false;
};

// The map of a block of the field: its picture, the fog over what nobody has seen yet, and who and what is there.
class UIFieldMap : public UITextureMapBase {
public:
    bool isBaseOnMiniMap = false;
    bool EnableCenteringPlayer = false;  // the player stays in the middle of the view
    bool EnableNorthLock = false;        // the view doesn't turn with the camera
    Event<> PlayerLoaded;                // once each time that the map is shown

    void SetMap(std::uint32_t mapId);  // not while a scene is acted
    std::uint32_t MapID() const { return mapId_; }
    const NorwendData::MapInfo& GetMapInfo() const;

    // ---- Places: in the world, on the picture (pixels from its bottom left corner) and as icons stand
    const MinimapPlane& Plane() const { return plane_; }
    Vector2 ScreenToMiniMap(Vector2 screenPos) const;
    Vector3 ConvertCenterPivotPos(Vector3 minimapPos) const;
    Vector3 PivotPosition() const;  // where the player is, seen from the middle of the map
    void Centering(Vector3 minimapPos);

    void RefreshIcons();  // at once; they follow by themselves a little later

    // The player looks for this sign: it lies on top, with a ring around it. Empty: for none.
    void Seek(const std::string& sprite);
    std::optional<Vector3> SoughtPlace() const;  // seen from the middle of the map

private:
    void OnShown() override;
    void OnLateFrame() override;  // it may have opened in this very frame
    void FitGround();
    void OnLoadPicture(Shared<Texture> picture);
    void FollowPlayer();
    void PlaceIcons();
    std::vector<bool> FindCovered() const;  // by mark
    void ShowNames();
    void PlaceFog();
    Vector3 PlaceOf(Vector3 worldPosition) const { return ConvertCenterPivotPos(plane_.WorldToMiniMap(worldPosition)); }

    Bound<SceneObject> iconRoot{"iconRoot"}, povPivot{"povPivot"}, cameraDirection{"cameraDirection"};
    Bound<SceneObject> soughtRing{"soughtRing"};
    Template<Sprite> iconBase{"iconBase"}, fogSprite{"fogSprite"};
    Template<UIFieldMapStoryStartIcon> storyStartIconBase{"storyStartIconBase"};
    Setting<float> leastGround{"leastGround", 0};  // the picture grows until its ground is so large
    Setting<Vector2> fogSpriteSizeHarfOffset{"fogSpriteSizeHarfOffset", {20, 20}};  // it reaches so far over its square

    std::uint32_t mapId_ = 0;
    std::optional<Vector2> size_;  // of the picture, before it has grown
    float growth_ = 1;
    MinimapPlane plane_;
    Shared<Game::NewResources::LoadNotification<Texture>> loadNotification_;
    std::string sought_;
    std::vector<MapMark> marks_;
    std::vector<MapFace> faces_;
    std::vector<Ref<Sprite>> icons_;                    // the first ones show the marks
    std::vector<Ref<UIFieldMapStoryStartIcon>> heads_;  // and the faces
    std::vector<Ref<Sprite>> fog_;
    float untilRefresh_ = 0;
    bool isPlayerLoaded_ = false, isFogNew_ = true;
};
