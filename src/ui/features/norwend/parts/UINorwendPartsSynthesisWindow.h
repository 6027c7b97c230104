#pragma once
#include <memory>

#include "ui/features/synthesis/GroupSynthesisWindow.h"
#include "ui/features/synthesis/UIEquipmentSynthesisResultDialog.h"

// Makes new parts of the Norwend of several others, which are all of one group. Each new part is asked for by itself.
class UINorwendPartsSynthesisWindow : public GroupSynthesisWindow {
public:
    using Parts = NorwendData::NorwendPartsData;
    void Open() override;
    void Setup() { ClearAll(); }
    void Setup(std::uint32_t serial, const Parts& itemData, std::uint64_t itemCode, std::uint32_t useCount);
    void Clear() { ClearAll(); }

private:
    using Results = SynthesisModel::Results;

    int RequiredNumber() const override;
    std::uint64_t Price() const override;
    void ShowResults() override;
    void OnClickAddMaterial() override;
    void OnInventory(UIInventoryWindowBase& inventory);
    void Recommend() override;
    void OnClickMaterialRecommend();

    void OnClickStartSynthesis();
    void StartSynthesis();
    Routine Make();
    void OnClickClose();

    using Me = UINorwendPartsSynthesisWindow;
    Handler onRecommend_{"OnClickMaterialRecommend", this, &Me::OnClickMaterialRecommend, Absent},
        onStart_{"OnClickStartSynthesis", this, &Me::OnClickStartSynthesis, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
};

// What has come of it.
class UINorwendPartsSynthesisResultDialog : public UIEquipmentSynthesisResultDialog {};
