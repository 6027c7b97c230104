#pragma once
#include "FacilityEditPart.h"
#include "PlacedModel.h"

class Button;
class UIModelLoader;
class UINorwendFacilitySpeechBalloon;
class UINotificationBadgeController;

namespace Norwend::Models {
class AdventurerGuideInfo;
}

// A scholar stands aboard as long as the player follows his guide book: she says what comes next in it, and lets him
// choose his favourites among the heroes.
class FacilityScholar : public FacilityEditPart {
public:
    static std::vector<std::string> GetAdventureGuideNavigationMessages();  // of the first group that has any
    bool OnScreenTappedForScholarDuvar(const Collider* touched);            // whether it was meant for her
    std::optional<Rect> Place() const;                                      // on the screen; none: she isn't seen
    void OnClickAdventurerGuideOpen();
    void UpdateAdventurerBadgeState();

private:
    using Guides = std::vector<Shared<Norwend::Models::AdventurerGuideInfo>>;
    void OnShown() override;
    void OnRemoved() override { scholar_.Delete(); }
    void OnGround(SceneObject& ground);
    void OnFacilityAdventureGuideLoadEnd(std::uint32_t index, SceneObject* model, Component* motionController);
    void ShowAdvetureGuideMessage();
    void UpdateDuvarGuideButton();
    void OnClickDuvarGuideOpen();
    Routine ExplainFavorites(std::int32_t code, std::int32_t index);
    Routine CreateUnrecievedHistoryRewardList();

    Bound<Button> buttonAdbentureGuide{"buttonAdbentureGuide", Absent};
    Bound<SceneObject> buttonDuvarGuide{"buttonDuvarGuide", Absent};
    Bound<UINotificationBadgeController> adventurerBadgeController{"adventurerBadgeController", Absent};
    Bound<SceneObject> SpeechBalloonUIRoot{"SpeechBalloonUIRoot"};
    Template<UINorwendFacilitySpeechBalloon> SpeechBalloonTemplate{"SpeechBalloonTemplate"};

    PlacedModel scholar_{"Recommendation", "Pos"};
    Ref<UIModelLoader> AdventureGuideModelLoader;
    Ref<UINorwendFacilitySpeechBalloon> balloon_;
    RoutineHandle explaining_;

    Handler onGuide_{"OnClickAdventurerGuideOpen", this, &FacilityScholar::OnClickAdventurerGuideOpen, Absent};
    Handler onDuvar_{"OnClickDuvarGuideOpen", this, &FacilityScholar::OnClickDuvarGuideOpen, Absent};
};
