#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Rows.h"

class PopupList;

// Chooses one of the maps on which duels are fought.
class UIDuelMapSelectButton : public NorwendBehaviour {
public:
    std::uint32_t SelectedMapID = 0;
    void SetSelectMapID(std::uint32_t mapId);  // nothing for an unknown one
    Callback<> onChosen;                       // by the player

private:
    void OnShown() override;
    void OnSelectMap();
    Bound<PopupList> popupList{"popupList"};
    Handler onSelectMap_{"OnSelectMap", this, &UIDuelMapSelectButton::OnSelectMap};
    Norwend::Zoz::Rows<NorwendData::ColosseumMapData> allDuelMaps;
};
