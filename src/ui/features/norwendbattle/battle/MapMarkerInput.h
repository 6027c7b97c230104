#pragma once
#include "NorwendBattleHUDPart.h"

class SelectStampInput;
class UINorwendBattleFieldMap;

// The player puts a marker on the map: a wheel opens under his finger, and the one that he lets go of stands there.
class MapMarkerInput : public NorwendBattleHUDPart {
public:
    void OnPress(bool isDown) override;

private:
    void OnWake() override;
    void OnShown() override { OnMarkOff(); }
    void OnHidden() override { OnMarkOff(); }
    void OnMarkOff();
    void OnSelect(int selected);

    Bound<SelectStampInput> selectStamp{"selectStamp"};
    Bound<UINorwendBattleFieldMap> map{"map"};
    Vector2 screenPosition_;
};
