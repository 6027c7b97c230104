#pragma once
#include "GroupSynthesisWindow.h"
#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"

class Toggle;
class UIEquipmentSynthesisLossConfirmWindow;
class UIItemDataIcon;

namespace NorwendData {
struct StackedItemConvertData;
}

// Makes equipment of a higher rarity, several pieces at once. The player picks the first material in the inventory; the
// window can find the others.
class UIEquipmentSynthesisWindow : public GroupSynthesisWindow {
public:
    void AddMaterialCell(const Item& materialItem);
    void ClearAll() override;

private:
    using Results = SynthesisModel::Results;

    void OnWake() override;
    void Closed() override;

    // ---- The recipe
    const NorwendData::StackedItemConvertData& Recipe() const;  // an empty one for materials of nothing
    bool IsMonsterEquipment() const;
    int RequiredNumber() const override;
    std::uint64_t Price() const override;
    bool IsPossible() const override;
    int ProductLimit() const override;
    int CountWithoutNumber() const override { return 1; }
    std::size_t Places() const override;
    void OnClickAddMaterial() override;
    void OnInventory(UIInventoryWindowBase& inventory);

    // ---- Finding them (EquipmentSynthesisMaterials.cpp)
    bool IsExceptHammer() const;
    template <class Owned>
    void Take(Owned owned);  // the most numerous first, as long as there is room
    void TopUp();
    void RecommendIncrease();
    void RecommendDecrease();
    void Recommend() override;
    void OnClickRecommend();
    void OnClickExceptHammerToggle();

    // ---- What may come out, and what makes it more likely
    std::uint64_t SpecialCurrency() const;
    bool IsUseSpecialCurrency() const;
    void ShowSpecialCurrency();
    void ShowResults() override;
    void OnChangeUseSpecialCurrency();

    void OnClickSynthesis();
    void SynthesisRequest();
    void SendRequest();
    Routine Make();
    void OnResponseRecycleEquipment(const Results& results);
    void OnClickClose();

    Bound<::Toggle> exceptHammerToggle{"exceptHammerToggle"};
    Bound<SceneObject> specialCurrencyHideObjectRoot{"specialCurrencyHideObjectRoot"};
    Bound<UIItemDataIcon> specialCurrencyIcon{"specialCurrencyIcon"};
    Bound<Label> specialCurrencyNameLabel{"specialCurrencyNameLabel"},
        specialCurrencyPossessionLabel{"specialCurrencyPossessionLabel"},
        specialCurrencyWarningMessage{"specialCurrencyWarningMessage"};
    Bound<::Toggle> specialCurrencyToggle{"specialCurrencyToggle"};
    Bound<UIEquipmentSynthesisLossConfirmWindow> confirmLossWindow{"confirmLossWindow"};

    using Me = UIEquipmentSynthesisWindow;
    Handler onRecommend_{"OnClickRecommend", this, &Me::OnClickRecommend, Absent},
        onExceptHammer_{"OnClickExceptHammerToggle", this, &Me::OnClickExceptHammerToggle, Absent},
        onCurrency_{"OnChangeUseSpecialCurrency", this, &Me::OnChangeUseSpecialCurrency, Absent},
        onSynthesis_{"OnClickSynthesis", this, &Me::OnClickSynthesis, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::CharacterWindow, WindowIndex::NorwendPartsEvolutionConfirmation}};

    std::int32_t groupRarity_ = 0;
};
