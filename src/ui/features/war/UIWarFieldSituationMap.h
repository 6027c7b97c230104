/*
 * Declares the map of one field, which is filled by a single call with the server's message. It
 * keeps a separate cell list for each kind of icon, all under one root object.
 */
#pragma once
#include "protocol/war_mini_map_information_struct.h"
#include "ui/features/map/BlockGround.h"
#include "ui/widgets/CellList.h"

class Sprite;

// The field of one war group: its defenders, what protects them, and its walls.
class UIWarFieldSituationMap : public NorwendBehaviour {
public:
    using Situation = Norwend::Network::mission_protocol::war_mini_map_information_struct;
    using Thing = Norwend::Network::mission_protocol::war_mini_map_object_struct;
    void SetSituationData(const Situation& situation);
    // A wall is told from a facility by its width alone: with an effect, scale.x of 1 means a
    // facility and 4 means a wall.
    static bool IsWall(const Thing& thing) { return thing.effect_id && thing.scale.x != 1; }

private:
    Bound<TextureWidget> mapTexture{"mapTexture"};
    Bound<SceneObject> noneInfoObject{"noneInfoObject"}, objectIconRoot{"objectIconRoot"};
    Template<Sprite> objEnemyIconBase{"objEnemyIconBase"}, objFacilityIconBase{"objFacilityIconBase"},
        objWallIconBase{"objWallIconBase"};
    CellList<Sprite> enemies_, facilities_, walls_;
    BlockGround ground_;
};
