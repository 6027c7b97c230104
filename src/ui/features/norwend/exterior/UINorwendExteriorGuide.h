#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"
#include "ui/features/norwend/interior/PlacedModel.h"

class UIFingerNavigation;
class UIModelLoader;
class UINorwend;
class UINorwendExteriorEdit;
class UINorwendObjectPartsInfo;

namespace NorwendData {
struct NorwendPartsData;
}
namespace Norwend::Zoz {
class NorwendPartsFieldData;
}

// A guide beside the core of the Norwend knows which part the player could get or build up next. Tapped, he tells it:
// then a finger shows the next step.
class UINorwendExteriorGuide : public NorwendBehaviour {
public:
    bool OnSelected(const Collider& touched);  // whether it was the guide
    void SetRecommendation(bool on);
    bool IsRecommended() const { return isRecommended; }

private:
    struct Step {  // where the finger points, and what the Norwend says to that
        SceneObject* target = nullptr;
        std::uint32_t talk = 0;
    };
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    UINorwendExteriorEdit& Editor() const;
    void OnRecommendationModelLoadEnd(std::uint32_t index, SceneObject* model, Component* motionController);
    void ChangeRecommendationTarget();
    Norwend::Zoz::NorwendPartsFieldData* RecommendationPartsObject() const;
    Step NextStep();
    void UpdateRecommendedNavigation();
    void PlayRecommendedNavigationTalk(std::uint32_t kind) const;

    Bound<SceneObject> RecommendationUIRoot{"RecommendationUIRoot"};
    Template<UINorwendObjectPartsInfo> balloon{"balloon"};
    Setting<float> RecommendationModelScale{"RecommendationModelScale", 0.75f};

    PlacedModel guide_{"Recommendation", "Pos"};
    Ref<UIModelLoader> RecommendationModelLoader;
    Ref<UINorwendObjectPartsInfo> balloon_;
    Ref<UIFingerNavigation> RecommendedNavigation;
    Ref<SceneObject> RecommendedNavigationTarget;
    Ptr<const NorwendData::NorwendPartsData> RecommendationTargetData;  // null: there is nothing to tell
    bool isEvolution_ = false;                                          // of a part that the player owns
    bool isRecommended = false, isFingerAsked_ = false;
};
