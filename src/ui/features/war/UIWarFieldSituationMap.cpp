/*
 * Draws a field's ground and lays icons for defenders, facilities and walls over it. The ground is
 * given its area first, since the icons' places and the walls' widths are then taken from it. The
 * objects are sorted into three lists, each with its own icon template.
 */
#include "UIWarFieldSituationMap.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/lookups/Maps.h"
#include "models/war/WarModel.h"

COMPONENT(UIWarFieldSituationMap);

using namespace Norwend::Zoz;
using Norwend::Models::WarModel;

void UIWarFieldSituationMap::SetSituationData(const Situation& situation) {
    const bool isKnown = ground_.Show(*mapTexture, situation.area_code);
    noneInfoObject->SetActive(!isKnown);
    mapTexture->GetObject().SetActive(isKnown);
    std::vector<Thing> enemies, facilities, walls;
    // An object without an effect is a defender and is left out once defeated. Facilities and
    // walls stay on the map even when defeated.
    for (const Thing& thing : situation.objects)
        if (thing.effect_id)
            (IsWall(thing) ? walls : facilities).push_back(thing);
        else if (!thing.defeated)
            enemies.push_back(thing);
    const auto place = [this](Sprite& icon, const Thing& thing) {
        icon.GetObject().SetLocalPosition(ground_.PlaceOf(thing.pos_dir));
    };
    enemies_.Show(objectIconRoot, objEnemyIconBase, enemies, [&](Sprite& icon, const Thing& thing) {
        icon.spriteName = WarModel::GetWarFieldMapEnemyNumberSpriteName(thing.display_number);
        place(icon, thing);
    });
    facilities_.Show(objectIconRoot, objFacilityIconBase, facilities, [&](Sprite& icon, const Thing& thing) {
        icon.spriteName = MiniMapIconTableHelper::GetSpriteName(thing.effect_id);
        place(icon, thing);
    });
    walls_.Show(objectIconRoot, objWallIconBase, walls, [&](Sprite& icon, const Thing& thing) {
        icon.GetObject().SetLocalRotation(Quaternion::Euler(0, 0, -static_cast<float>(thing.pos_dir.direction)));
        // Only the width follows the scale; the height stays that of the icon. The cast drops the
        // fraction: a scale of 2.5 at 3 pixels per metre gives 7.5, so 7.
        icon.SetSize(static_cast<int>(thing.scale.x * ground_.PixelsPerMetre()), icon.Height());
        place(icon, thing);
    });
}
