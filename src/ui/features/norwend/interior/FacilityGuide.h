#pragma once
#include "ui/features/norwend/NorwendGuide.h"

class FacilityObjectData;
class UINorwendFacilityEdit;

namespace NorwendData {
struct NorwendFacilityData;
}

// The guide inside: he knows facilities. As long as the player follows his guide book, a scholar stands in his place.
class FacilityGuide : public NorwendGuide {
public:
    using Row = Ptr<const NorwendData::NorwendFacilityData>;
    Row RecommendationTargetData;  // null: there is nothing to tell

    static bool IsBookRead();  // the player needs his guide book no longer
    void OnFacilityList();     // the floor is new
    void OnOwned();            // what the player has is new
    // Answers a tap: there is time to read it.
    void Say(const std::string& text) const { PlayRecommendedNavigationTalk(text, GetSpeaker(), 9); }

private:
    void OnShown() override;
    void OnFrame() override;
    UINorwendFacilityEdit& Editor() const;
    UIModelView* View() const override;
    Speaker GetSpeaker() const override;
    bool ChooseTarget() override;
    Step NextStep() override;
    void OnGround(SceneObject& ground);
    void AutoRecommendation();

    Ref<FacilityObjectData> RecommendationFacilityObject;  // that can be built up; null: he could get a new one
    bool EnableAutoRecommendation = false;                 // newcomers are led without asking
    bool isNewGachaMsgDuvar = false;                       // first he hears that somebody new can be called
};
