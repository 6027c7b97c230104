#pragma once
#include "models/synthesis/SynthesisModel.h"
#include "ui/features/inventory/InventoryFilterPanels.h"

// For whom a synthesis can make something: heroes by their peoples, beasts by their kinds.
class UICommonSynthesisFilter : public UIInventoryFilterBase {
public:
    using Filter = Norwend::Models::SynthesisModel::SynthesisFilter;

    void Setup(const IFilter& filter) override;
    void Save() override { Norwend::Models::SynthesisModel::Get().Filter = Chosen(); }
    void ResetFilter() override { Setup(Filter()); }
    Shared<IFilter> Duplicate() const override { return Chosen().Duplicate(); }
    Filter Chosen() const;

private:
    void OnWake() override;
    void RefreshBeastButton();
    void OnClickBeastIcon();

    Bound<SceneObject> objRootRaceHero{"objRootRaceHero"}, objRootRaceBeast{"objRootRaceBeast"};
    Template<Button> beastButton{"beastButton"};
    Handler onClickBeast_{"OnClickBeastIcon", this, &UICommonSynthesisFilter::OnClickBeastIcon, Absent};
    std::vector<std::pair<std::uint32_t, Ref<Button>>> beastButtons_;  // by kind; 0 stands for all
    std::vector<std::uint32_t> beastFilter_;
};
