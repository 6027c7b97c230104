#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Views.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class UIItemDataIcon;

// The last look at what a synthesis will use up. It lies over the window of that synthesis.
class UICommonSynthesisConfirmWindow : public WindowBase {
public:
    struct Material {
        NorwendData::INorwendItemData Item;
        std::uint32_t Count = 1;
        std::uint32_t Level = 1;  // of a part of the Norwend: whoever gives one that has grown is warned
    };
    void Setup(const std::vector<Material>& materials, int productCount, const Callback<>& onClickConfirmAction);

private:
    void OnClickConfirm();
    void Confirm();
    void OnClickClose() { Close(); }
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> table{"table"};
    Bound<Label> productCountLabel{"productCountLabel"};
    Template<UIItemDataIcon> iconTemplate{"iconTemplate"};
    using Me = UICommonSynthesisConfirmWindow;
    Handler onConfirm_{"OnClickConfirm", this, &Me::OnClickConfirm, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    std::vector<Ref<UIItemDataIcon>> icons_;
    bool isExistReinforcedItem_ = false;
    Callback<> onConfirmed_;
};

// The player would give a piece to get the same one.
class UIEquipmentSynthesisLossConfirmWindow : public WindowBase {
public:
    void Setup(const NorwendData::INorwendItemData& itemData, const Callback<>& okAction);

private:
    void OnClickOk();
    void OnClickClose() { Close(); }
    Bound<UIItemDataIcon> materialIcon{"materialIcon"}, resutlIcon{"resutlIcon"};
    using Me = UIEquipmentSynthesisLossConfirmWindow;
    Handler onOk_{"OnClickOk", this, &Me::OnClickOk, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    Callback<> okAction_;
};
