#include "UIEquipSmithingProposals.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/PopupList.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/smithing/EquipSmithingModel.h"
#include "ui/widgets/UICountChooser.h"

COMPONENT(UIEquipSmithingProposals);

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

static const std::vector<SmithingProductQueueInfo>& All() {
    return EquipSmithingModel::Get().CurrentDuplicateProductList;
}
static std::uint32_t WithBonus(const SmithingProductQueueInfo& proposal) {
    return EquipSmithingModel::Get().CalculateBonusMaterialPoint(proposal.materialPoint);
}

void UIEquipSmithingProposals::Begin() {
    craftResultPopup->Clear();
}
void UIEquipSmithingProposals::Setup() {
    const int most = static_cast<int>(All().size()), shown = std::max(craftResultPopup->SelectedIndex(), 0);
    duplicateCount->Setup(0, most, std::min(most, 1));
    duplicateCount->OnChange = {this, [this](int) { OnChange(); }};
    craftResultPopup->Clear();
    for (int i = 1; i <= most; ++i)
        craftResultPopup->AddItem(FormatText(TextOf("DIC_EQUIP_SMITHING_SELECT_CRAFT_RESULT_FORMAT"), i));
    if (most)
        craftResultPopup->SetValue(craftResultPopup->items->at(static_cast<std::size_t>(shown < most ? shown : 0)),
                                   false);
}

int UIEquipSmithingProposals::Count() const {
    return duplicateCount->Count();
}
std::vector<SmithingProductQueueInfo> UIEquipSmithingProposals::Taken() const {
    const auto count = std::min<std::ptrdiff_t>(Count(), std::ssize(All()));
    return {All().begin(), All().begin() + count};
}

std::uint32_t UIEquipSmithingProposals::SelectedMaterialPoint() const {
    const auto selected = static_cast<std::size_t>(craftResultPopup->SelectedIndex());
    return selected < All().size() ? WithBonus(All()[selected]) : 0;
}
std::string UIEquipSmithingProposals::PointText() const {
    const auto taken = Taken();  // the best first
    const std::uint32_t most = taken.empty() ? 0 : WithBonus(taken.front()),
                        least = taken.empty() ? 0 : WithBonus(taken.back());
    return least == most ? FormatText(TextOf("DIC_EQUIP_SMITHING_MATERIAL_POINT_FORMAT"), most)
                         : FormatText(TextOf("DIC_EQUIP_SMITHING_DUPLICATE_MODE_POINT_FORMAT"), least, most);
}
