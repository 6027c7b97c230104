#pragma once
#include "direction/cutscenes/ClipData.h"

// Changes the volumes of all groups of sounds. Who skips a cutscene hears it as after the last one of these.
class ClipData_ChangeAudioMixer : public ClipData {
    Setting<std::string> Snapshot{"Snapshot"};
    Setting<float> ReachTime{"ReachTime", 1};
    void OnEnter(float frame) override;
    bool IsFixed() const override { return true; }
};
