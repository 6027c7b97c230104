#pragma once
#include "UINorwendObjectPartsInfo.h"

// Over a guide who has something to recommend: a question, or a star while he leads the way.
class UINorwendFacilityRecommendationInfo : public UINorwendObjectPartsInfo {
public:
    void Show(bool show);
    void SetState(bool activeRecommendation);

private:
    void OnWake() override { Show(false); }
    Bound<SceneObject> notifyBalloonRootObject{"notifyBalloonRootObject"},
        enableRecommendationObject{"enableRecommendationObject"},
        activeRecommendationObject{"activeRecommendationObject"};
};
