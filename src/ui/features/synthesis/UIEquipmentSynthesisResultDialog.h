#pragma once
#include "core/WindowIndex.h"
#include "masterdata/Views.h"
#include "models/synthesis/SynthesisModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Animation;
class Label;
class ScrollView;
class UIEffectPlace;
class UIItemDataIcon;

// Something that a synthesis has made, and how many of it.
class UICommonSynthesisResultCell : public NorwendBehaviour {
public:
    void Setup(const NorwendData::INorwendItemData& itemData, std::uint32_t count, bool isDisplayName);

private:
    Bound<Label> itemNameLabel{"itemNameLabel"};
    Bound<UIItemDataIcon> icon{"icon"};
};

// What has come out of one or several syntheses of equipment.
class UIEquipmentSynthesisResultDialog : public WindowBase {
public:
    using Items = Norwend::Models::SynthesisModel::Items;
    using Results = Norwend::Models::SynthesisModel::Results;
    struct Outcome {  // of several results: the first real error, or whether any has succeeded
        explicit Outcome(const Results& results);
        std::uint32_t Result = 0;  // enum_result_state
        Items Products;
        bool HasProducts(bool onlyEquipment) const;
    };
    // Without texts, those of the synthesis of equipment.
    static void Show(const Outcome& outcome, const char* prdSuccessMessage = nullptr,
                     const char* prdFailedMessage = nullptr, const Callback<WindowBase&>& onClose = {},
                     WindowIndex index = WindowIndex::EquipmentSynthesisResultDialog);

private:
    void Setup(const Outcome& outcome, const char* message);
    Routine ShowEffect(bool isSuccess);
    void OnClickClose();

    Bound<SceneObject> grid{"grid"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UICommonSynthesisResultCell> resultCellTemplate{"resultCellTemplate"};
    Bound<Label> resultDescriptionLabel{"resultDescriptionLabel"};
    Bound<UIEffectPlace> resultEffect{"resultEffect"};
    Bound<Animation> forge{"forge", Absent};  // at whose end the products are there
    BackHandler onClose_{"OnClickClose", this, &UIEquipmentSynthesisResultDialog::OnClickClose};
    CellList<UICommonSynthesisResultCell> cells_;
};
