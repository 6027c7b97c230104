#pragma once
#include "ui/features/norwend/NorwendGuide.h"

class UINorwendExteriorEdit;

namespace NorwendData {
struct NorwendPartsData;
}
namespace Norwend::Zoz {
class NorwendPartsFieldData;
}

// The guide beside the core, outside: he knows parts.
class UINorwendExteriorGuide : public NorwendGuide {
private:
    void OnHidden() override;
    void OnFrame() override;
    UINorwendExteriorEdit& Editor() const;
    UIModelView* View() const override;
    bool ChooseTarget() override;
    Step NextStep() override;
    void OnCome() override;
    Norwend::Zoz::NorwendPartsFieldData* RecommendationPartsObject() const;

    Setting<float> RecommendationModelScale{"RecommendationModelScale", 0.75f};
    Ptr<const NorwendData::NorwendPartsData> RecommendationTargetData;  // null: there is nothing to tell
    bool isEvolution_ = false;                                          // of a part that the player owns
};
