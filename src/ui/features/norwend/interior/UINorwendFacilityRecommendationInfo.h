#pragma once
#include "UINorwendObjectPartsInfo.h"
#include "engine/Callback.h"

// Over a guide who has something to recommend: a question, or a star while he leads the way.
class UINorwendFacilityRecommendationInfo : public UINorwendObjectPartsInfo {
public:
    void Show(bool show);
    void SetState(bool activeRecommendation);
    Callback<> OnAsked;  // the player has tapped it

private:
    void OnWake() override { Show(false); }
    void OnLateFrame() override;
    void OnClickSign() { OnAsked(); }
    Bound<SceneObject> notifyBalloonRootObject{"notifyBalloonRootObject"},
        enableRecommendationObject{"enableRecommendationObject"},
        activeRecommendationObject{"activeRecommendationObject"};
    Handler onClickSign_{"OnClickSign", this, &UINorwendFacilityRecommendationInfo::OnClickSign};
};
