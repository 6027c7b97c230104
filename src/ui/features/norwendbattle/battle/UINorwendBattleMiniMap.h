#pragma once
#include "core/NorwendBehaviour.h"

class Panel;
class UINorwendBattleFieldMap;

// The surroundings of the player in a corner of the display, which turn with him. A tap opens the whole map.
class UINorwendBattleMiniMap : public NorwendBehaviour {
public:
    void SetupMapId(std::uint32_t mapId);

private:
    void OnFrame() override;
    void OnClickMe();

    Bound<Panel> mapClippingPanel{"mapClippingPanel"};
    Bound<SceneObject> mapPivot{"mapPivot"}, northMarkerPivot{"northMarkerPivot"},
        northMarkerSprite{"northMarkerSprite"};
    Bound<UINorwendBattleFieldMap> fieldMap{"fieldMap"};
    Handler onClickMe_{"OnClickMe", this, &UINorwendBattleMiniMap::OnClickMe, Absent};
};
