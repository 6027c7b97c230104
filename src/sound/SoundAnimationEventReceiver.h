#pragma once
#include <optional>

#include "engine/Component.h"

namespace Norwend::Zoz {

class SEController;

// What clips call by name to be heard: "call 0.2 PlaySE 50,0.8,1.2". Music that a clip has changed comes back when its
// object is hidden.
class SoundAnimationEventReceiver : public Component {
public:
    void PlaySE(const std::string& param);     // id, volume and pitch
    void FadeOutSE(const std::string& param);  // the first one with that id that this has started
    void PauseBGM();
    void PlayBGM(float id);

private:
    struct SeEventParam {
        Ref<SEController> ctrl;
        int id;
    };
    void OnHidden() override;
    void HoldBGM();
    void RebootBGM();
    Ref<SEController> FindSeParam(int id) const;
    void ClearSE() { SeEventParamList.clear(); }

    std::vector<SeEventParam> SeEventParamList;
    std::optional<int> SaveBgm;  // to be given back
    int played_ = 0;             // in its place

    Handler playSE_{"PlaySE", this, &SoundAnimationEventReceiver::PlaySE, Absent};
    Handler fadeOutSE_{"FadeOutSE", this, &SoundAnimationEventReceiver::FadeOutSE, Absent};
    Handler pauseBGM_{"PauseBGM", this, &SoundAnimationEventReceiver::PauseBGM, Absent};
    Handler playBGM_{"PlayBGM", this, &SoundAnimationEventReceiver::PlayBGM, Absent};
};

}  // namespace Norwend::Zoz
