/*
 * Draws the map of a field block: its picture, the player's pointer, signs and faces with their
 * names, and the fog, all placed through the MinimapPlane that FitGround builds. SetMap chooses
 * the map and loads its picture; after that OnLateFrame follows the player, collects marks and
 * faces four times a second and places them every frame. marks_ and icons_ match by index, as do
 * faces_ and heads_, so the icons must be refreshed whenever those lists change. The icon vectors
 * are pools that grow on demand and hide what they don't need.
 */
#include "UIFieldMap.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <numeric>
#include <optional>

#include "core/assets/ResourcesManager.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/events/EventSceneManager.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/MapFog.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/IconData.h"
#include "masterdata/MapInfo.h"
#include "models/TheField.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/FreeRoom.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

COMPONENT(UIFieldMap);
COMPONENT(UIFieldMapStoryStartIcon);

void UIFieldMapStoryStartIcon::Setup(const MapFace& face) {
    notHeldSprite->SetActive(face.isNotHeld);
    // The exchange sets the flag on the first call, which therefore sets the icon even for type 0
    // and code 0, the values that the fields start with. Later calls with the same pair leave it
    // alone.
    if (std::exchange(isSet_, true) && type_ == face.iconType && code_ == face.iconCode)
        return;
    type_ = face.iconType;
    code_ = face.iconCode;
    NorwendData::IconData data;
    data.type = type_;
    // code_ keeps the 0, so that the comparison above still matches next time.
    data.code = code_ ? code_ : UIIconSettings::cEmptyIconCode;
    icon->Set(data);
}

// ---- Which map

const NorwendData::MapInfo& UIFieldMap::GetMapInfo() const {
    return DatabaseAsset::GetInstance().GetMapInfo(mapId_);
}

void UIFieldMap::SetMap(std::uint32_t mapId) {
    // A call during an event scene is dropped, not put off: whoever still wants the map must call
    // again.
    if (mapId == mapId_ || EventSceneManager::IsEvent())
        return;
    mapId_ = mapId;
    FitGround();
    isFogNew_ = true;
    GetMapTexture().texture = {};
    loadNotification_ = Shared<LoadNotification<Texture>>::Make();
    loadNotification_->OnResult = {this, &UIFieldMap::OnLoadPicture};
    ResourcesManager::GetInstance().LoadMinimapTexture(GetMapInfo().minimapId, loadNotification_);
    RefreshIcons();
}
void UIFieldMap::FitGround() {
    // Taken once, before any growth. Read again for the next map, it would include the growth of
    // the last one.
    if (!size_)
        size_ = TextureSize();
    plane_ = MinimapPlane(GetMapInfo(), *size_);
    // Brings the longer side of the ground to leastGround but never shrinks it: with leastGround
    // 600, ground of 400 by 300 pixels grows by 1.5, while 800 by 300 gives 0.75 and stays at 1.
    growth_ = std::max(leastGround / std::max(plane_.pixels.width, plane_.pixels.height), 1.0f);
    const Vector2 size = *size_ * growth_;
    GetMapTexture().SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
    // The first plane served to find the growth and belongs to the old size. The conversions need
    // one for the grown picture.
    plane_ = MinimapPlane(GetMapInfo(), TextureSize());
}
void UIFieldMap::OnLoadPicture(Shared<Texture> picture) {
    GetMapTexture().texture = std::move(picture);
}

// ---- Places

Vector2 UIFieldMap::ScreenToMiniMap(Vector2 screenPos) const {
    return Vector2(Interface::FromScreen(GetMapTexture().GetObject(), screenPos)) + TextureSize() / 2;
}
Vector3 UIFieldMap::ConvertCenterPivotPos(Vector3 minimapPos) const {
    const Vector2 size = TextureSize();
    // On a picture 1000 wide at scale 2, x = 750 becomes (750 - 500) * 2 = 500 from the middle.
    return {(minimapPos.x - size.x / 2) * Scale().x, (minimapPos.y - size.y / 2) * Scale().y};
}
Vector3 UIFieldMap::PivotPosition() const {
    const auto self = Norwend::Models::TheField::Self();
    return self ? PlaceOf(self->GetObject().Position()) : Vector3();
}
void UIFieldMap::Centering(Vector3 minimapPos) {
    // Picture and icons get the same shift, or the signs would part from their places.
    const Vector3 middle = -ConvertCenterPivotPos(minimapPos);
    GetMapTexture().GetObject().SetLocalPosition(middle);
    iconRoot->SetLocalPosition(middle);
}

// ---- Each frame

void UIFieldMap::OnShown() {
    // These let PlayerLoaded fire again, the fog appear without fading and the next frame collect
    // the marks at once.
    isPlayerLoaded_ = false;
    isFogNew_ = true;
    untilRefresh_ = 0;
}
void UIFieldMap::OnLateFrame() {
    constexpr float kRefreshSeconds = 0.25f;
    // Comes first because FindCovered compares signs with the pivot that is placed here. The
    // refresh must precede PlaceIcons, which needs an icon for every mark.
    FollowPlayer();
    untilRefresh_ -= Time::Delta();
    if (untilRefresh_ <= 0) {
        untilRefresh_ = kRefreshSeconds;
        RefreshIcons();
    }
    PlaceIcons();
    PlaceFog();
}

// A turn that brings the top of something to a direction of the ground, as seen from above.
static Quaternion Heading(Vector3 direction) {
    // Ground x and z become the x and y of the map, and height is dropped. Facing along z gives no
    // turn.
    return Quaternion::Look(Vector3::Forward(), {direction.x, direction.z, 0});
}

void UIFieldMap::FollowPlayer() {
    const auto self = Norwend::Models::TheField::Self();
    povPivot->SetActive(static_cast<bool>(self));
    cameraDirection->SetActive(static_cast<bool>(self));
    if (!self)
        return;
    const SceneObject& player = self->GetObject();
    const Vector3 place = PlaceOf(player.Position());
    povPivot->SetLocalPosition(place);
    povPivot->SetLocalRotation(Heading(player.Forward()));
    cameraDirection->SetLocalPosition(place);
    if (const auto camera = CameraUtil::FindCameraComponent())
        cameraDirection->SetLocalRotation(Heading(camera->GetObject().Forward()));
    // Centering converts picture coordinates itself, so it must not get the place converted above.
    if (EnableCenteringPlayer)
        Centering(plane_.WorldToMiniMap(player.Position()));
    if (!std::exchange(isPlayerLoaded_, true))
        PlayerLoaded.Raise();
}

// One more where there are too few.
template <class T>
static T& IconAt(std::vector<Ref<T>>& icons, std::size_t index, Template<T>& original, SceneObject& parent) {
    // Adds one icon at most, so callers must ask for indices in rising order without gaps.
    if (index == icons.size())
        icons.push_back(original.Copy(parent));
    return *icons[index];
}
template <class T>
static void HideFrom(const std::vector<Ref<T>>& icons, std::size_t index) {
    for (; index < icons.size(); ++index)
        icons[index]->GetObject().SetActive(false);
}

// Who comes, goes or becomes somebody else, and all that opens and closes, is seen at the next look.
void UIFieldMap::RefreshIcons() {
    constexpr int kOverAll = 73;
    marks_ = FieldMapMarks::Collect(isBaseOnMiniMap);
    // FindCovered goes by falling depth, so the raised sign is judged ahead of lower ones. It also
    // passes the limit of 50 below which the small map hides signs near the player.
    for (MapMark& mark : marks_)
        if (!sought_.empty() && mark.sprite == sought_)
            mark.depth = kOverAll;
    faces_ = FieldMapMarks::CollectFaces();
    for (std::size_t i = 0; i < marks_.size(); ++i) {
        Sprite& icon = IconAt(icons_, i, iconBase, *iconRoot);
        icon.atlas = "Map";
        icon.spriteName = marks_[i].sprite;
        icon.depth = marks_[i].depth;
    }
    for (std::size_t i = 0; i < faces_.size(); ++i)
        IconAt(heads_, i, storyStartIconBase, *iconRoot).Setup(faces_[i]);
    HideFrom(icons_, marks_.size());
    HideFrom(heads_, faces_.size());
}

void UIFieldMap::Seek(const std::string& sprite) {
    // The raised depth is given only while marks are collected, so both the old and the new sign
    // need a refresh.
    sought_ = sprite;
    RefreshIcons();
}
std::optional<Vector3> UIFieldMap::SoughtPlace() const {
    // Where several marks bear the sprite, all are raised but the ring goes to the first one that
    // has a target.
    for (const MapMark& mark : marks_)
        if (!sought_.empty() && mark.sprite == sought_ && mark.target)
            return PlaceOf(mark.target->Position());
    return {};
}

void UIFieldMap::PlaceIcons() {
    // Undoes the turn of the root, so that signs stand upright and their offsets keep their
    // direction on a turned map.
    const Quaternion upright = iconRoot->Rotation().Inverse();
    // With growth_ 1.5, scale 2 and a smallest scale of 1, growth is 3. A metre is how much one
    // unit of ground takes: 1000 pixels for 500 units at scale 2 give 4.
    const float growth = growth_ * Scale().x / MinScale.x,
                metre = Scale().x * plane_.pixels.width / plane_.ground.width;
    const std::vector<bool> isCovered = FindCovered();
    const auto sought = SoughtPlace();
    soughtRing->SetActive(sought.has_value());
    soughtRing->SetLocalPosition(sought.value_or(Vector3()));
    for (std::size_t i = 0; i < marks_.size(); ++i) {
        const MapMark& mark = marks_[i];
        SceneObject& icon = icons_[i]->GetObject();
        // The marks may be a quarter of a second old, so the target is checked in every frame.
        const bool isSeen = mark.target && !isCovered[i];
        icon.SetActive(isSeen);
        if (!isSeen)
            continue;
        // A length is drawn to scale but never shorter than the mark is thick: at 4 per unit,
        // length 10 gives 40, while length 1 with a thickness of 8 gives 8.
        const Vector2 size = mark.length > 0 ? Vector2{std::max(mark.length * metre, mark.size.y), mark.size.y}
                                             : mark.size * (mark.growsWithMap ? growth : 1);
        icons_[i]->SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
        icon.SetLocalRotation(mark.turnsWithMap ? Quaternion::Euler(0, 0, mark.angle) : upright);
        icon.SetLocalPosition(PlaceOf(mark.target->Position()) + upright * Vector3(mark.offset));
    }
    // Must follow the loop, since it reads the places, turns and visibility just given to the
    // icons.
    ShowNames();
    for (std::size_t i = 0; i < faces_.size(); ++i) {
        SceneObject& head = heads_[i]->GetObject();
        head.SetActive(static_cast<bool>(faces_[i].target));
        if (!faces_[i].target)
            continue;
        head.SetLocalRotation(upright);
        head.SetLocalPosition(PlaceOf(faces_[i].target->Position()));
    }
}

// Of signs that would lie on each other only the most important one is seen, and whatever else marks the same. Below
// the player's own one nobody else is. On the large map, which can grow, an edge may be covered.
std::vector<bool> UIFieldMap::FindCovered() const {
    constexpr int kQuests = 50;  // from this depth on
    // Two signs of size 40 must be 40 apart on the small map and 32 on the large one.
    const float apart = isBaseOnMiniMap ? 1 : 0.8f;
    struct Sign {
        Vector3 place;
        float size;
    };
    std::vector<Sign> signs;
    std::vector<bool> isCovered(marks_.size());
    std::map<const SceneObject*, bool> isSeen;
    std::vector<std::size_t> order(marks_.size());
    std::iota(order.begin(), order.end(), 0);
    // Equal depths keep their order in marks_, so the same sign wins in each frame until the marks
    // are collected anew.
    std::ranges::stable_sort(order, std::greater(), [this](std::size_t i) { return marks_[i].depth; });
    for (const std::size_t i : order) {
        const MapMark& mark = marks_[i];
        if (!mark.target || mark.size.x != mark.size.y || mark.growsWithMap)
            continue;  // walls, gates and circles lie below all of them
        // The verdict belongs to the target: its deepest mark is tested, and its other marks take
        // over the answer.
        const auto [seen, isFirst] = isSeen.try_emplace(mark.target.Get(), true);
        const Sign sign{PlaceOf(mark.target->Position()), mark.size.x};
        if (isFirst)
            seen->second = std::ranges::none_of(signs, [&](const Sign& other) {
                return Distance(sign.place, other.place) < (sign.size + other.size) / 2 * apart;
            });
        // A sign of size 40 is hidden at a distance of 39 from the player and seen at 40.
        if (isFirst && isBaseOnMiniMap && povPivot->IsActive() && mark.depth < kQuests)
            seen->second &= Distance(sign.place, povPivot->LocalPosition()) >= sign.size;
        // Only signs that are seen can cover others, so a hidden one doesn't push out its
        // neighbours.
        if (isFirst && seen->second)
            signs.push_back(sign);
        isCovered[i] = !seen->second;
    }
    return isCovered;
}

// Bars of gates lie across their ways.
static Vector2 SizeOnScreen(const MapMark& mark, const SceneObject& icon) {
    // Gives the upright box around the turned icon: a bar of 80 by 10 turned by 90 degrees takes
    // 10 by 80.
    const Vector3 width = icon.Rotation() * Vector3(mark.size.x, 0, 0),
                  height = icon.Rotation() * Vector3(0, mark.size.y, 0);
    return {std::abs(width.x) + std::abs(height.x), std::abs(width.y) + std::abs(height.y)};
}
static Rect Around(Vector3 middle, Vector2 size) {
    return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}

// Below those who bear them, or beside them where something else is, but never as near to another sign: it would be
// read as that one's. Where people stand close together, some have none until the map is larger.
void UIFieldMap::ShowNames() {
    constexpr float kGap = 4, kApart = 10, kNamed = 32;  // dots and gates are smaller
    std::vector<Rect> names;
    std::vector<std::pair<Rect, const MapMark*>> signs;
    // Turned as on the screen, because names stay level there while the root may be turned.
    const auto placeOf = [this](std::size_t i) {
        return iconRoot->Rotation() * icons_[i]->GetObject().LocalPosition();
    };
    const auto isFree = [&](const Rect& room, const MapMark& owner) {
        const auto isNear = [&](const auto& sign) {
            const auto& [place, mark] = sign;
            // Another target's sign is widened by 10 on each side, unless it is less than 32 high.
            // The name's own target needs no such distance.
            const float apart = mark->target == owner.target || mark->size.y < kNamed ? 0 : kApart;
            return FreeRoom::Overlap(
                room, {place.x - apart, place.y - apart, place.width + 2 * apart, place.height + 2 * apart});
        };
        return std::ranges::none_of(names, [&](const Rect& other) { return FreeRoom::Overlap(room, other); }) &&
               std::ranges::none_of(signs, isNear);
    };
    // All signs are gathered before the first name is placed, or a name could land on a sign later
    // in the list.
    for (std::size_t i = 0; i < marks_.size(); ++i)
        if (icons_[i]->GetObject().IsActive() && !marks_[i].growsWithMap)
            signs.emplace_back(Around(placeOf(i), SizeOnScreen(marks_[i], icons_[i]->GetObject())), &marks_[i]);
    for (std::size_t i = 0; i < marks_.size(); ++i) {
        const MapMark& mark = marks_[i];
        const SceneObject& icon = icons_[i]->GetObject();
        auto& label = *icon.FindChild("nameLabel")->Find<Label>();
        label.text = mark.name;
        // PrintedSize measures the text set above. A sign of 40 by 40 and a text of 60 by 20 put
        // the middles 54 apart sideways and 34 up or down.
        const Vector2 size = label.PrintedSize(), way = (SizeOnScreen(mark, icon) + size) / 2 + Vector2{kGap, kGap};
        std::array<Vector3, 4> offsets{{{0, -way.y}, {0, way.y}, {way.x, 0}, {-way.x, 0}}};
        // Places are counted from the middle of the map, so the shortest sum tries the inward side
        // first.
        if (mark.turnsWithMap)  // gates are at the edge of the map
            std::ranges::sort(offsets, {}, [&](Vector3 offset) { return (placeOf(i) + offset).Length(); });
        // Earlier marks take their room first. A name that finds none of its four sides free is
        // hidden in this frame.
        std::optional<Vector3> place;
        if (!mark.name.empty() && icon.IsActive())
            for (const Vector3 offset : offsets)
                if (const Rect room = Around(placeOf(i) + offset, size); !place && isFree(room, mark)) {
                    place = offset;
                    names.push_back(room);
                }
        label.GetObject().SetActive(place.has_value());
        // The label turns with its icon, so both its own turn and its offset are turned back.
        const Quaternion upright = icon.Rotation().Inverse();
        label.GetObject().SetLocalRotation(upright);
        label.GetObject().SetLocalPosition(upright * place.value_or(Vector3{}));
    }
}

// Squares of fog lie over the picture alone. One that the player has just seen fades away.
void UIFieldMap::PlaceFog() {
    constexpr float kEraseSeconds = 1;
    const auto blocks = BlockManager::GetInstance();
    if (!blocks || !mapId_) {
        HideFrom(fog_, 0);
        return;
    }
    const auto& cells = blocks->Fog->MapFogList();
    const Vector3 low = plane_.MiniMapToOverScopeWorld({}), high = plane_.MiniMapToOverScopeWorld(TextureSize());
    for (std::size_t i = 0; i < cells.size(); ++i) {
        const auto& [bottomLeft, topRight, center, isActive] = cells[i];
        Sprite& fog = IconAt(fog_, i, fogSprite, *iconRoot);
        const bool isOnPicture =
            low.x <= bottomLeft.x && high.x >= topRight.x && low.z <= bottomLeft.z && high.z >= topRight.z;
        const float wanted = isActive && isOnPicture ? 1.0f : 0.0f;
        // Fog that is wanted stands at full strength at once; only its going takes time, from 1 to
        // 0 in a second. The first pass after a change of map skips the fading.
        fog.SetAlpha(isFogNew_ || wanted > 0 ? wanted
                                             : Maths::MoveTowards(fog.Alpha(), 0, Time::Delta() / kEraseSeconds));
        fog.GetObject().SetActive(fog.Alpha() > 0);
        if (fog.Alpha() == 0)
            continue;
        // The margin is meant for the picture before it grew: 20 at a growth of 1.5 gives 30, and
        // the conversion below adds the zoom.
        const Vector3 margin = fogSpriteSizeHarfOffset.Get() * growth_;
        const Vector3 from = ConvertCenterPivotPos(plane_.WorldToOverScopeMiniMap(bottomLeft) - margin);
        const Vector3 to = ConvertCenterPivotPos(plane_.WorldToOverScopeMiniMap(topRight) + margin);
        fog.SetSize(static_cast<int>(to.x - from.x), static_cast<int>(to.y - from.y));
        fog.GetObject().SetLocalPosition(ConvertCenterPivotPos(plane_.WorldToOverScopeMiniMap(center)));
    }
    isFogNew_ = false;
}
