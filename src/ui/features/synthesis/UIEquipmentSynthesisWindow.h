#pragma once
#include "ItemSynthesisWindowBase.h"
#include "masterdata/Views.h"
#include "ui/windows/ScreenHold.h"

class Button;
class GoldPrice;
class InputField;
class Label;
class ScrollView;
class Slider;
class Toggle;
class UICommonSynthesisConfirmWindow;
class UIEquipmentSynthesisLossConfirmWindow;
class UIEquipmentSynthesisMaterialCell;
class UIEquipmentSynthesisSelectResultCell;
class UIItemDataIcon;
class UIItemSynthesisMaterialCell;

namespace NorwendData {
struct StackItem;
struct StackedItemConvertData;
}  // namespace NorwendData

// Makes equipment of a higher rarity, several pieces at once. The player picks the first material in the inventory; the
// window can find the others.
class UIEquipmentSynthesisWindow : public ItemSynthesisWindowBase {
public:
    using Item = NorwendData::INorwendItemData;
    void AddMaterialCell(const Item& materialItem);
    void ClearAll();  // the chosen materials

private:
    using Results = SynthesisModel::Results;
    struct Material {
        Item item;
        int count;
    };

    void OnWake() override;
    void OnShown() override;
    void Closed() override;

    // ---- Materials
    const NorwendData::StackedItemConvertData& Recipe() const;  // an empty one for materials of nothing
    bool IsMonsterEquipment() const;
    int Need() const;
    int Total() const;
    int Missing() const { return Need() - Total(); }
    std::size_t Places() const;  // that are shown
    void ShowMaterials();
    void OnTouchMaterial(UIItemSynthesisMaterialCell& cell);
    void OnMaterialCounts();
    void OnClickAddMaterial();
    void OnInventory(UIInventoryWindowBase& inventory);
    void OnUpdateInventory(Ptr<const Norwend::Models::ItemInventoryInfo>);

    // ---- Finding them (EquipmentSynthesisMaterials.cpp)
    bool IsExceptHammer() const;
    template <class Owned>
    void Take(Owned owned);  // the most numerous first, as long as there is room
    void TopUp();
    void RecommendIncrease();
    void RecommendDecrease();
    void Recommend();
    void OnClickRecommend();
    void OnClickExceptHammerToggle();

    // ---- How many are made
    static int MaxProductCount();
    int ProductLimit() const;
    void SetProductCount(int count);
    void ShowProductCount();
    void OnSliderValueChange();
    void OnDirectSetProductCount();
    void OnClickIncreaseProductCount() { SetProductCount(productCount_ + 1); }
    void OnClickDecreaseProductCount() { SetProductCount(productCount_ - 1); }

    // ---- What may come out, and what makes it more likely
    std::uint64_t SpecialCurrency() const;
    bool IsUseSpecialCurrency() const;
    void ShowSpecialCurrency();
    void ShowResults();
    void OnChangeUseSpecialCurrency();
    void UpdateSynthesisButtonState();

    void OnClickSynthesis();
    void SynthesisRequest();
    void SendRequest();
    void OnResponseRecycleEquipment(const Results& results);
    void OnClickClose();

    Bound<SceneObject> materialsCellTable{"materialsCellTable"};
    Template<UIEquipmentSynthesisMaterialCell> synthesisMaterialCellTemplate{"synthesisMaterialCellTemplate"};
    Bound<Label> currentCountLabel{"currentCountLabel"}, maxCountFormatLabel{"maxCountFormatLabel"};
    Setting<Color> enoughCurrentCountColor{"enoughCurrentCountColor", {41 / 255.f, 149 / 255.f, 221 / 255.f, 1}},
        unEnoughCurrentCountColor{"unEnoughCurrentCountColor", {1, 56 / 255.f, 54 / 255.f, 1}};
    Bound<Button> recommendButton{"recommendButton"};
    Bound<::Toggle> exceptHammerToggle{"exceptHammerToggle"};
    Bound<Slider> productCountSlider{"productCountSlider"};
    Bound<InputField> productCountInput{"productCountInput"};
    Bound<UIEquipmentSynthesisSelectResultCell> successResultCell{"successResultCell"},
        failedResultCell{"failedResultCell"};
    Bound<SceneObject> specialCurrencyHideObjectRoot{"specialCurrencyHideObjectRoot"};
    Bound<UIItemDataIcon> specialCurrencyIcon{"specialCurrencyIcon"};
    Bound<Label> specialCurrencyNameLabel{"specialCurrencyNameLabel"},
        specialCurrencyPossessionLabel{"specialCurrencyPossessionLabel"},
        specialCurrencyWarningMessage{"specialCurrencyWarningMessage"};
    Bound<::Toggle> specialCurrencyToggle{"specialCurrencyToggle"};
    Bound<GoldPrice> price{"price"};
    Bound<UICommonSynthesisConfirmWindow> confirmWindow{"confirmWindow"};
    Bound<UIEquipmentSynthesisLossConfirmWindow> confirmLossWindow{"confirmLossWindow"};

    using Me = UIEquipmentSynthesisWindow;
    Handler onRecommend_{"OnClickRecommend", this, &Me::OnClickRecommend, Absent},
        onExceptHammer_{"OnClickExceptHammerToggle", this, &Me::OnClickExceptHammerToggle, Absent},
        onSlider_{"OnSliderValueChange", this, &Me::OnSliderValueChange, Absent},
        onCount_{"OnDirectSetProductCount", this, &Me::OnDirectSetProductCount, Absent},
        onIncrease_{"OnClickIncreaseProductCount", this, &Me::OnClickIncreaseProductCount, Absent},
        onDecrease_{"OnClickDecreaseProductCount", this, &Me::OnClickDecreaseProductCount, Absent},
        onCurrency_{"OnChangeUseSpecialCurrency", this, &Me::OnChangeUseSpecialCurrency, Absent},
        onSynthesis_{"OnClickSynthesis", this, &Me::OnClickSynthesis, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::CharacterWindow, WindowIndex::NorwendPartsEvolutionConfirmation}};

    std::uint64_t groupId_ = 0;  // of all materials; 0: there are none yet
    std::int32_t groupRarity_ = 0;
    int productCount_ = 1;
    std::vector<Material> materials_;
    std::vector<Ref<UIEquipmentSynthesisMaterialCell>> cells_;
    bool isShowingMaterials_ = false;  // cells tell of every change
};
