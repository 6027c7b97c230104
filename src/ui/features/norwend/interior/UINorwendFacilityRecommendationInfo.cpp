#include "UINorwendFacilityRecommendationInfo.h"

#include "engine/ComponentType.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendFacilityRecommendationInfo);

void UINorwendFacilityRecommendationInfo::Show(bool show) {
    UIUtility::SetActive(notifyBalloonRootObject, show);
}
void UINorwendFacilityRecommendationInfo::SetState(bool activeRecommendation) {
    UIUtility::SetActive(enableRecommendationObject, !activeRecommendation);
    UIUtility::SetActive(activeRecommendationObject, activeRecommendation);
}
void UINorwendFacilityRecommendationInfo::OnLateFrame() {
    notifyBalloonRootObject->SetLocalPosition({});
    UINorwendObjectPartsInfo::OnLateFrame();
    GiveWay(*notifyBalloonRootObject, *this, HangingMarks::Rank::Sign);
}
