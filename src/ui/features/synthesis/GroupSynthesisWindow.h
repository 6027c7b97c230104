#pragma once
#include "ItemSynthesisWindowBase.h"
#include "masterdata/Views.h"

class Button;
class GoldPrice;
class InputField;
class Label;
class Slider;
class UICommonSynthesisConfirmWindow;
class UIEquipmentSynthesisMaterialCell;
class UIEquipmentSynthesisSelectResultCell;
class UIItemSynthesisMaterialCell;

// Several things of one group become something better, or else something of the same kind, several times at once. The
// player picks the first material in the inventory, and wishes for what may come out.
class GroupSynthesisWindow : public ItemSynthesisWindowBase {
public:
    using Item = NorwendData::INorwendItemData;
    virtual void ClearAll();  // the chosen materials

protected:
    struct Material {
        Item item;
        int count;
        std::uint32_t serial = 0;  // of the one that was picked, where each has its own
    };

    void OnWake() override;
    void OnShown() override;
    void Closed() override;

    // ---- What is told by whoever knows the recipes
    virtual int RequiredNumber() const = 0;  // materials of one product
    virtual std::uint64_t Price() const = 0;
    virtual bool IsPossible() const { return true; }  // but for materials and wishes
    virtual int ProductLimit() const { return MaxProductCount(); }
    virtual int CountWithoutNumber() const { return productCount_; }  // once he has emptied the field
    virtual std::size_t Places() const;                               // that are shown
    virtual void ShowResults() = 0;
    virtual void Recommend() = 0;  // after the player wants more or less of it
    virtual void OnClickAddMaterial() = 0;

    // ---- Materials
    int Need() const { return RequiredNumber() * productCount_; }
    int Total() const;
    int Missing() const { return Need() - Total(); }
    SynthesisModel::Codes Codes() const;
    Material* Find(std::uint64_t code);
    void GiveBack();  // what is too much
    void ShowMaterials();
    void ShowProductCount();
    static int MaxProductCount();
    void UpdateSynthesisButtonState();
    void Confirm(const Callback<>& onConfirmed);  // shows what will be used up

    Bound<Button> recommendButton{"recommendButton"};
    Bound<UIEquipmentSynthesisSelectResultCell> successResultCell{"successResultCell"},
        failedResultCell{"failedResultCell"};
    Bound<GoldPrice> price{"price"};
    Bound<SceneObject> wishHint{"wishHint"};  // that there is something to choose yet

    std::uint64_t groupId_ = 0;  // of all materials; 0: there are none yet
    int productCount_ = 1;
    std::vector<Material> materials_;

private:
    void OnTouchMaterial(UIItemSynthesisMaterialCell& cell);
    void OnMaterialCounts();
    void OnUpdateInventory();
    void SetProductCount(int count);
    void OnSliderValueChange();
    void OnDirectSetProductCount();
    void OnClickIncreaseProductCount() { SetProductCount(productCount_ + 1); }
    void OnClickDecreaseProductCount() { SetProductCount(productCount_ - 1); }

    Bound<SceneObject> materialsCellTable{"materialsCellTable"};
    Template<UIEquipmentSynthesisMaterialCell> synthesisMaterialCellTemplate{"synthesisMaterialCellTemplate"};
    Bound<Label> currentCountLabel{"currentCountLabel"}, maxCountFormatLabel{"maxCountFormatLabel"};
    Setting<Color> enoughCurrentCountColor{"enoughCurrentCountColor", {41 / 255.f, 149 / 255.f, 221 / 255.f, 1}},
        unEnoughCurrentCountColor{"unEnoughCurrentCountColor", {1, 56 / 255.f, 54 / 255.f, 1}};
    Bound<Slider> productCountSlider{"productCountSlider"};
    Bound<InputField> productCountInput{"productCountInput"};
    Bound<Button> lessButton{"lessButton", Absent}, moreButton{"moreButton", Absent};
    Bound<UICommonSynthesisConfirmWindow> confirmWindow{"confirmWindow"};

    using Me = GroupSynthesisWindow;
    Handler onSlider_{"OnSliderValueChange", this, &Me::OnSliderValueChange, Absent},
        onCount_{"OnDirectSetProductCount", this, &Me::OnDirectSetProductCount, Absent},
        onIncrease_{"OnClickIncreaseProductCount", this, &Me::OnClickIncreaseProductCount, Absent},
        onDecrease_{"OnClickDecreaseProductCount", this, &Me::OnClickDecreaseProductCount, Absent};

    std::vector<Ref<UIEquipmentSynthesisMaterialCell>> cells_;
    bool isShowingMaterials_ = false;  // cells tell of every change
};
