#include <algorithm>

#include "UIEquipmentSynthesisWindow.h"
#include "core/settings/Config.h"
#include "engine/Toggle.h"
#include "models/equipment/EquipmentInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedEquipment.h"

// How the window finds as many materials as are needed, or gives back what is too much.

using Norwend::Models::ItemInventoryModel;
using Norwend::Models::OwnedEquipment;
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
        if (!Find(info->ItemCode) && info->Data)
            materials_.push_back({*info->Data, std::min(static_cast<int>(info->Count), Missing())});
    }
}
void UIEquipmentSynthesisWindow::TopUp() {
    for (auto& material : materials_)
        if (Missing() > 0)
            material.count =
                std::min(ItemInventoryModel::Get().GetPossessionCount(material.item.Code), material.count + Missing());
}

void UIEquipmentSynthesisWindow::RecommendIncrease() {
    const auto& owned = ItemInventoryModel::Get();
    std::erase_if(materials_, [](const Material& material) { return material.count == 0; });
    if (!IsExceptHammer())
        Take(owned.GetStackItemInventoryInfoListByGroupId(groupId_));
    TopUp();
    Take(OwnedEquipment::GetEquipItemInventoryInfoListByGroupId(groupId_));
}

void UIEquipmentSynthesisWindow::RecommendDecrease() {
    if (IsExceptHammer())
        std::erase_if(materials_,
                      [](const Material& material) { return material.item.As<NorwendData::StackItem>() != nullptr; });
    GiveBack();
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
