#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/features/norwend/interior/PlacedModel.h"

class UIFingerNavigation;
class UIModelLoader;
class UIModelView;
class UINorwendFacilityRecommendationInfo;

namespace NorwendData {
struct PersonTableData;
}

// A guide aboard the Norwend knows what the player could get or build up next. Tapped, he tells it: then a finger shows
// the next step, and there is a word for each. Inside these are facilities, outside parts.
class NorwendGuide : public NorwendBehaviour {
public:
    using Speaker = Ptr<const NorwendData::PersonTableData>;

    bool OnSelected(const Collider* touched);  // whether it was the guide
    void SetRecommendation(bool on);
    bool IsRecommended() const { return isRecommended_; }
    bool IsInFront() const;  // no window lies over the room
    static void PlayRecommendedNavigationTalk(const std::string& text, const Speaker& speaker, float leastSeconds = 5);

protected:
    enum Talk : std::uint32_t { kNone = 0, kCore = 1026, kThing = 1027, kShop = 1028, kBuildUp = 1029 };
    struct Step {  // where the finger points, and what is said of it
        SceneObject* target = nullptr;
        Talk talk = kNone;
        std::string thing{}, place{};
    };
    virtual UIModelView* View() const = 0;  // where he stands; null: not yet
    virtual Speaker GetSpeaker() const;
    virtual bool ChooseTarget() = 0;  // false: there is nothing to recommend
    virtual Step NextStep() = 0;
    virtual void OnCome() {}

    void OnHidden() override;
    void OnRemoved() override { guide_.Delete(); }
    void Load();                         // unless he is there
    void ChangeRecommendationTarget();   // which stays while he leads there
    void UpdateRecommendedNavigation();  // each frame; not while a window lies over the room
    void ShowFinger(const Step& step);
    void FallSilent();  // his words to the finger would lie over something

    PlacedModel guide_{"Recommendation", "Pos"};
    Bound<SceneObject> RecommendationUIRoot{"RecommendationUIRoot"};

private:
    void TellAgain();  // what his sign is about
    void OnRecommendationModelLoadEnd(std::uint32_t index, SceneObject* model, Component* motionController);
    void SayLine(const Step& step) const;

    Template<UINorwendFacilityRecommendationInfo> RecommendationTemplate{"RecommendationTemplate"};
    Ref<UIModelLoader> RecommendationModelLoader;
    Ref<UINorwendFacilityRecommendationInfo> balloon_;
    Ref<UIFingerNavigation> RecommendedNavigation;
    Ref<SceneObject> RecommendedNavigationTarget;
    bool isRecommended_ = false, hasTarget_ = false, isFingerAsked_ = false, isSpeaking_ = false;
};
