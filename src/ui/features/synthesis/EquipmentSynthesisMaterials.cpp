#include <algorithm>

#include "UIEquipmentSynthesisWindow.h"
#include "core/settings/Config.h"
#include "engine/Toggle.h"
#include "models/equipment/EquipmentInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"

// How the window finds as many materials as are needed, or gives back what is too much.

using Norwend::Models::ItemInventoryModel;
using Norwend::Zoz::Config;

// Hammers stand in for equipment, but not for that of beasts.
bool UIEquipmentSynthesisWindow::IsExceptHammer() const {
    return IsMonsterEquipment() || exceptHammerToggle->IsOn();
}
void UIEquipmentSynthesisWindow::OnClickExceptHammerToggle() {
    Config::GetGameConfig().IsExceptHammerFromEquipSynthesisRecommend.SetValue(exceptHammerToggle->IsOn());
}

template <class Owned>
void UIEquipmentSynthesisWindow::Take(Owned owned) {
    std::stable_sort(owned.begin(), owned.end(), [](const auto& a, const auto& b) { return a->Count > b->Count; });
    const std::size_t places = Places();
    for (const auto& info : owned) {
        if (Missing() <= 0 || materials_.size() >= places)
            return;
        const bool isThere = std::any_of(materials_.begin(), materials_.end(), [&](const Material& material) {
            return material.item.Code == info->ItemCode;
        });
        if (!isThere && info->Data)
            materials_.push_back({*info->Data, std::min(static_cast<int>(info->Count), Missing())});
    }
}
void UIEquipmentSynthesisWindow::TopUp() {
    for (auto& material : materials_)
        if (Missing() > 0)
            material.count =
                std::min(ItemInventoryModel::Get().GetPossessionCount(material.item.Code), material.count + Missing());
}

static constexpr auto kIsUnused = [](const auto& material) { return material.count == 0; };

void UIEquipmentSynthesisWindow::RecommendIncrease() {
    const auto& owned = ItemInventoryModel::Get();
    std::erase_if(materials_, kIsUnused);
    if (!IsExceptHammer())
        Take(owned.GetStackItemInventoryInfoListByGroupId(groupId_));
    TopUp();
    Take(owned.GetEquipItemInventoryInfoListByGroupId(groupId_));
}

// From what is used most, and of that from what there is least.
void UIEquipmentSynthesisWindow::RecommendDecrease() {
    if (IsExceptHammer())
        std::erase_if(materials_,
                      [](const Material& material) { return material.item.As<NorwendData::StackItem>() != nullptr; });
    std::vector<Material*> order;
    for (auto& material : materials_)
        order.push_back(&material);
    const auto rank = [](const Material* material) {
        return std::pair(-material->count, ItemInventoryModel::Get().GetPossessionCount(material->item.Code));
    };
    std::stable_sort(order.begin(), order.end(), [&](const auto* a, const auto* b) { return rank(a) < rank(b); });
    for (auto* material : order)
        if (Missing() < 0)
            material->count = std::max(material->count + Missing(), 0);
    std::erase_if(materials_, kIsUnused);
    if (Missing() > 0)
        RecommendIncrease();
}

void UIEquipmentSynthesisWindow::Recommend() {
    if (materials_.empty())
        return;
    if (Missing() > 0)
        RecommendIncrease();
    else if (Missing() < 0)
        RecommendDecrease();
}
// Each time there may be a place more.
void UIEquipmentSynthesisWindow::OnClickRecommend() {
    for (int before = 0; Missing() != 0 && Missing() != before;) {
        before = Missing();
        Recommend();
    }
    ShowMaterials();
}
