/*
 * Draws the battle map: the ground, the player's pointer, marks for what is on the field and, on
 * the expanded map, the places to return to. Setup builds plane_, through which world and picture
 * are converted into each other, so it has to run before anything is placed. In each frame the map
 * follows the player, CollectMarks gathers marks as plain data, and ShowMarks puts them on pooled
 * icons and names. One class serves both the small map, which moves under the player, and the
 * expanded one, which stands still.
 */
#include "UINorwendBattleFieldMap.h"

#include <algorithm>
#include <cmath>

#include "NorwendBattleFieldMenu.h"
#include "NorwendBattleHUDGuide.h"
#include "NorwendBattleHUDSelf.h"
#include "NorwendBattleHUDTalk.h"
#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleConquestArea.h"
#include "battle/norwend/NorwendBattleDropItems.h"
#include "battle/norwend/bullets/NorwendBattleBulletBase.h"
#include "battle/norwend/bullets/NorwendBattleBulletManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "core/assets/ResourcesManager.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/MapInfo.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_norwendbattle_attribute_type.h"
#include "world/objects/Places.h"

COMPONENT(UINorwendBattleFieldMap);
COMPONENT(UINorwendBattleFieldMapRepopPoint);

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::LoadHandle;

static constexpr Color kFriend{0.31f, 0.63f, 1, 1}, kEnemy{1, 0.35f, 0.27f, 1}, kThing{1, 0.85f, 0.48f, 1};

static Ref<NorwendBattleManager> Battle() {
    return NorwendBattleManager::GetInstance();
}

// ---- Which map

void UINorwendBattleFieldMap::Setup(std::uint32_t mapId) {
    const auto& map = Norwend::Zoz::DatabaseAsset::GetInstance().GetMapInfo(mapId);
    const Vector2 size = TextureSize();
    plane_ = MinimapPlane(map, size);
    if (isExpandMap) {  // the ground fills it
        // The part of the picture that holds the ground is stretched over the whole widget: plane_
        // now counts in the full size, and the old part becomes the texture's cut-out in shares. A
        // part of 256 at 128 in a picture of 512 gives 0.25 and 0.5.
        const Rect part = std::exchange(plane_.pixels, {0, 0, size.x, size.y});
        GetMapTexture().textureRect = {part.x / size.x, part.y / size.y, part.width / size.x, part.height / size.y};
    }
    // The picture of the former map goes at once, not when the new one arrives.
    GetMapTexture().texture = {};
    load_ = LoadHandle<Texture>::Make();
    // Connected before the request, so that even an immediate answer would be received.
    load_->OnResult = {this, &UINorwendBattleFieldMap::OnPicture};
    Norwend::Zoz::ResourcesManager::GetInstance().LoadMinimapTexture(map.minimapId, load_);
}
void UINorwendBattleFieldMap::OnPicture(Shared<Texture> picture) {
    GetMapTexture().texture = std::move(picture);
}
void UINorwendBattleFieldMap::SetDispalyArea(float radiusWorld, float width) {
    // The diameter in unscaled pixels. If 1000 of ground take 500 pixels, a radius of 100 takes
    // 100; to fill a width of 200 the scale becomes 2. Without any pixels the scale stays 1.
    const float pixels = 2 * radiusWorld * plane_.pixels.width / plane_.ground.width;
    const float scale = pixels > 0 ? width / pixels : 1;
    SetScale({scale, scale, 1});
}

Vector3 UINorwendBattleFieldMap::PlaceOf(Vector3 world) const {
    const Vector3 middle(TextureSize() / 2);
    // The result counts from the middle of the picture and has the map's scale in it already. One
    // axis is enough, as SetDispalyArea scales x and y alike.
    return Scale().x * (plane_.WorldToMiniMap(world) - middle);
}
std::optional<Vector3> UINorwendBattleFieldMap::ScreenToWorld(Vector2 screen) const {
    constexpr float kSky = 500;
    const Vector2 place(Interface::FromScreen(GetMapTexture().GetObject(), screen));
    // Adds the middle that PlaceOf takes away. A point on the map has no height, so the ground is
    // searched for from high up; where none is found there is no value.
    const auto ground = Places::Below(plane_.MiniMapToOverScopeWorld(place + TextureSize() / 2), kSky, 2 * kSky);
    return ground ? std::optional(ground->point) : std::nullopt;
}

// ---- Each frame

void UINorwendBattleFieldMap::OnShown() {
    if (const auto bullets = NorwendBattleBulletManager::GetInstance())
        Follow(bullets->onBulletCreated, &UINorwendBattleFieldMap::OnAnyBodyFire);
}
void UINorwendBattleFieldMap::OnFrame() {
    // The methods called below use Battle() without a test of their own and rely on this one.
    if (!Battle())
        return;
    FollowPlayer();
    ShowMarks(CollectMarks());
    if (isExpandMap)
        UpdateRepopPoint();
}

void UINorwendBattleFieldMap::FollowPlayer() {
    const auto* camera = Camera::Main();
    const auto self = Battle()->SelfBattleData();
    // A visitor, or a player without battle data, is shown by the camera's place instead. With
    // neither the pointer is hidden and the map stays where it was.
    const SceneObject* eye = self && !Battle()->IsVisitor ? &self->GetObject()
                             : camera                     ? &camera->GetObject()
                                                          : nullptr;
    povPivot->SetActive(eye);
    if (!eye)
        return;
    const Vector3 place = PlaceOf(eye->Position()), ahead = eye->Forward();
    povPivot->SetLocalPosition(place);
    // The x and z of the world are the x and y of the map, so the pointer turns in the plane of
    // the map and a look up or down doesn't tilt it.
    povPivot->SetLocalRotation(Quaternion::Look(Vector3::Forward(), {ahead.x, ahead.z, 0}));
    // The small map moves the opposite way, which brings the player to the middle. The icons need
    // the same shift, or they would part from the ground.
    const Vector3 middle = isExpandMap ? Vector3() : -place;
    GetMapTexture().GetObject().SetLocalPosition(middle);
    iconRoot->SetLocalPosition(middle);
}

// Enemies are seen for a while after each shot.
static constexpr float show_time_max = 5;
void UINorwendBattleFieldMap::OnAnyBodyFire(NorwendBattleBulletBase& bullet) {
    // Kept in the shooter's own data, where AddCharacter of either map reads it.
    if (bullet.OwnerData)
        bullet.OwnerData->ShowOneTimeInMapTimeLeft = show_time_max;
}

// ---- What is marked

// The server may name other pictures.
static std::string PictureOf(const NorwendBattleConquestArea& area) {
    using Settings = Norwend::Zoz::GameSettingsHelper;
    const auto either = [](const std::string& named, const char* own) { return named.empty() ? own : named; };
    // A team of 0 means that nobody owns the area.
    if (!area.OwnerTeamId)
        return either(Settings::NorwendBattleMiniMapConquestSprNone(), "minimap_area_none");
    return area.OwnerTeamId == Battle()->SelfTeamID
               ? either(Settings::NorwendBattleMiniMapConquestSprAlly(), "minimap_area_ally")
               : either(Settings::NorwendBattleMiniMapConquestSprEnemy(), "minimap_area_enemy");
}

std::vector<UINorwendBattleFieldMap::Mark> UINorwendBattleFieldMap::CollectMarks() const {
    std::vector<Mark> marks;
    for (const auto& area : Battle()->Areas->conquestAreas)
        if (area->El.active)
            marks.push_back({"Map", PictureOf(*area), 36, Color::White(), area->Position});
    for (const auto& [id, item] : Battle()->DropItems->FieldDropItems)
        if (item)
            marks.push_back({"Common", "Dot", 16, kThing, item->GetObject().Position()});
    // The player himself is left out, since the pointer stands for him, and so are the dead.
    for (const auto& one : Battle()->Everybody())
        if (one->BattleData && one->BattleCharacterController && !one->IsSelfNorwend && !one->IsDead())
            AddCharacter(marks, *one);
    if (const auto goal = NorwendBattleHUDGuide::Goal())
        marks.push_back({"Things", "flag", 46, Color::White(), *goal});
    // A map that isn't below a field menu simply has no signs.
    if (const auto* menu = GetObject().FindAbove<NorwendBattleFieldMenu>())
        for (const auto& sign : menu->talk->Signs())
            marks.push_back({"Things", sign.sprite, 40, Color::White(), sign.place});
    return marks;
}

void UINorwendBattleFieldMap::AddCharacter(std::vector<Mark>& marks, NorwendBattleFieldCharacterBase& one) const {
    auto& data = *one.BattleData;
    const bool isLockedOn = one.BattleCharacterController->IsLockedOn;
    // Only enemy characters in PvP can be missing from the map; friends, objects and everything a
    // visitor sees are marked without this test.
    if (Battle()->IsPvP() && !Battle()->IsVisitor && data.IsEnemy() && !data.IsObj()) {
        // A reference, so the countdown is written back to the character although this method is
        // const. Being seen sets it to 5 again, and an enemy out of sight fades from the list 5
        // seconds later unless he is locked on.
        float& left = data.ShowOneTimeInMapTimeLeft;
        if (data.IsUIVisable())
            left = show_time_max;
        else if (!isExpandMap)  // the other map doesn't count again
            left = std::max(left - Time::Delta(), 0.0f);
        if (left <= 0 && !isLockedOn)
            return;
    }
    const Color side = data.TeamId == Battle()->SelfTeamID ? kFriend : kEnemy;
    Mark mark{"Common", "Knob", 24, side, data.GetObject().Position(), isLockedOn};
    // The order matters: a boss gets the skull even if he is also a leader. His mark is white and
    // no longer tells the side.
    if (data.IsBoss())
        mark = {"Things", "skull", 46, Color::White(), mark.place, isLockedOn};
    else if (data.AttributeType == enum_norwendbattle_attribute_type::leader)
        mark = {"Things", "star", 36, side, mark.place, isLockedOn};
    else if (data.IsObj())
        mark.sprite = "Dot";
    // Names are for visitors on the expanded map, and mobs get none unless they are bosses.
    if (isExpandMap && Battle()->IsVisitor && (!data.IsMob() || data.IsBoss()))
        mark.name = one.CharacterName();
    marks.push_back(mark);
}

void UINorwendBattleFieldMap::ShowMarks(std::vector<Mark> marks) {
    constexpr double kFlash = 0.25;
    // Dim and bright take turns of 0.25 seconds. The phase comes from the common clock, so all
    // flashing marks beat together.
    const bool isDim = std::fmod(Time::Now(), 2 * kFlash) < kFlash;
    icons_.Show(iconRoot, iconBase, marks, [&](Sprite& icon, const Mark& mark) {
        icon.atlas = mark.atlas;
        icon.spriteName = mark.sprite;
        icon.color = mark.color;
        icon.SetAlpha(mark.isFlashing && isDim ? 0.3f : 1);
        icon.SetSize(mark.size, mark.size);
        icon.GetObject().SetLocalPosition(PlaceOf(mark.place));
        // This is the rotation in the world, not the local one, so an icon stays upright even if
        // something above it is turned.
        icon.GetObject().SetRotation({});
    });
    // Done after the icons are shown, because from here on the list serves the names alone. It is
    // a copy of its own, so nobody else loses marks.
    std::erase_if(marks, [](const Mark& mark) { return mark.name.empty(); });
    names_.Show(iconRoot, nameLabelTemplate, marks, [&](Label& label, const Mark& mark) {
        label.text = mark.name;
        label.GetObject().SetLocalPosition(PlaceOf(mark.place) + Vector3(0, -25));
    });

    const auto watched = Battle()->GetFieldCharacter(Battle()->HighLightFriendObjId);
    // The watched character may be gone or dead. The place below is read only if this switched the
    // icon on, which proves that his data is there.
    highLightIcon->SetActive(watched && watched->BattleData && !watched->IsDead());
    if (highLightIcon->IsActive())
        highLightIcon->SetLocalPosition(PlaceOf(watched->BattleData->GetObject().Position()));
}

// ---- Where to return

void UINorwendBattleFieldMap::UpdateRepopPoint() {
    const auto* menu = GetObject().FindAbove<NorwendBattleFieldMenu>();
    std::vector<const Norwend::Zoz::ActiveBlockEventLocation*> places;
    // While the player lives the list stays empty, and the code below then hides all points and
    // both hints.
    if (menu && Battle()->IsSelfDead())
        for (const auto& location : Battle()->Areas->eventLocationList)
            if (location->IsOfType(enum_event_type::select_respawn))
                places.push_back(location.get());
    // A fixed order by id, so that a place keeps its letter and its pooled point even if the list
    // of locations changes its order.
    std::sort(places.begin(), places.end(),
              [](const auto* a, const auto* b) { return a->rectInfo.eventID < b->rectInfo.eventID; });
    const std::uint32_t chosen = menu ? menu->self->ReturnPoint() : 0;
    bool isAnyOpen = false, isChosenOpen = false;
    for (std::size_t i = 0; i < places.size(); ++i) {  // each keeps its letter while others are closed
        const auto& place = places[i]->rectInfo;
        const bool isOpen = places[i]->IsOpen(enum_event_type::select_respawn);
        if (i == repopPoints_.size())
            repopPoints_.emplace_back(uiRepopPoint.Copy(*iconRoot));
        auto& point = *repopPoints_[i];
        point.GetObject().SetActive(isOpen);
        // A closed place is skipped but still uses up its index: with the second of three closed,
        // A and C are shown.
        if (!isOpen)
            continue;
        isAnyOpen = true;
        isChosenOpen |= place.eventID == chosen;
        // After 26 places the letters begin again with A.
        point.Setup(place.eventID, std::string(1, static_cast<char>('A' + i % 26)), place.eventID == chosen);
        point.GetObject().SetLocalPosition(PlaceOf(place.gameObj->Position()));
    }
    // The first hint asks for a choice while something is open and none is made, 0 being no
    // choice. The second appears when the chosen place is closed but another one is open.
    repopPointRoot->SetActive(isAnyOpen && !chosen);
    labelCantRepopPoint->SetActive(isAnyOpen && chosen && !isChosenOpen);
    // Points left over from a time with more places are hidden and kept for later.
    for (std::size_t i = places.size(); i < repopPoints_.size(); ++i)
        repopPoints_[i]->GetObject().SetActive(false);
}

void UINorwendBattleFieldMapRepopPoint::Setup(std::uint32_t id, const std::string& name, bool isChosen) {
    // Kept for OnClickMe, since a pooled point may stand for another place later.
    id_ = id;
    labelName->text = name;
    spriteSelect->SetActive(isChosen);
}
void UINorwendBattleFieldMapRepopPoint::OnClickMe() {
    // The choice is handed to the menu and not marked here; UpdateRepopPoint reads it back through
    // ReturnPoint and marks the point then.
    if (const auto* menu = GetObject().FindAbove<NorwendBattleFieldMenu>())
        menu->self->ChooseReturnPoint(id_);
}
