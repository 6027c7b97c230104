#include "UICardRefine.h"

#include "UICardConfirmDialog.h"
#include "UICardParameters.h"
#include "UICardRefineResult.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "masterdata/CardData.h"
#include "masterdata/CardRefinePointData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/lookups/Cards.h"
#include "models/card/CardRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/card_struct.h"
#include "protocol/enum_inventory_type.h"
#include "ui/widgets/CostGoldView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(UICardRefine);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_inventory_type;

static constexpr std::uint32_t kCards = 1u << enum_inventory_type::card;

UICardRefine::Card UICardRefine::Target() const {
    return ItemInventoryModel::Get().GetCardInfo(targetSerial_);
}

void UICardRefine::Setup(const Card& card) {
    if (mode_ != Mode::SelectTarget)
        return;
    targetSerial_ = card ? card->Serial : 0;
    ShowTarget();
}

void UICardRefine::SetMode(Mode mode) {
    mode_ = mode;
    materials_.clear();
    ShowTarget();
    onChangeMode();
}

void UICardRefine::OnHidden() {
    mode_ = Mode::SelectTarget;
}

// ---- What is shown

void UICardRefine::ShowTarget() {
    const auto card = Target();
    UIUtility::SetActive(notSelectedCardObject, !card);
    UIUtility::SetActive(selectTargetObject, card && mode_ != Mode::SelectMaterial);
    UIUtility::SetActive(selectMaterialObject, card && mode_ == Mode::SelectMaterial);
    if (!card)
        return;
    cellSelectedTargetCard->SetUp(card);
    cellTargetCard->SetUp(card);
    selectedTarget->Show(*card);
    const bool isPerfect = card->RefinePoint >= card->Data->refinePointMax && card->Level() >= card->MaxLevel();
    UIUtility::SetActive(rarityupButton, isPerfect);
    WhyGrey::EnableButton(rarityupButton, card->Data->rarityUpCode != 0, "DIC_WHY_CARD_AT_BEST");
    UpdateRefineParam(materials_);
}

void UICardRefine::UpdateRefineParam(const Cards& materials) {
    materials_ = materials;
    const auto card = Target();
    if (!card)
        return;
    targetBefore->Show(*card);
    targetAfter->Show(Refined(*card, materials), *card);
    UIUtility::EnableButton(materialDicisionButton, !materials.empty());
    const std::uint64_t cost = std::uint64_t{GameSettingsHelper::CardRefineCostGold()} * materials.size();
    goldLabel->label->text = AmountText(cost);
    goldLabel->UpdateLabelColor(!ItemInventoryModel::Get().HasEnoughGold(cost));
}

// It gets points and a share of their experience, and the highest bonus of all.
CardInventoryInfo UICardRefine::Refined(const CardInventoryInfo& target, const Cards& materials) {
    CardInventoryInfo refined = target;
    std::uint32_t exp = target.Exp;
    for (const auto& material : materials) {
        refined.ParameterBonus = std::max(refined.ParameterBonus, material->ParameterBonus);
        const auto& data = OrEmpty(material->Data);
        const auto points = CardTableHelper::GetCardRefinePointData(data.refinePointCode);
        if (!points)
            continue;
        const bool isSame = data.attribute == OrEmpty(target.Data).attribute;
        const float ratio = isSame ? points->takeOverRatioSameAttribute : points->takeOverRatio;
        const auto share = [=](std::uint32_t value) {
            return static_cast<std::uint32_t>(std::clamp(ratio * static_cast<float>(value), 0.0f, 4e9f));
        };
        refined.RefinePoint +=
            (isSame ? points->givePointSameAttribute : points->givePoint) + share(material->RefinePoint);
        exp += share(material->Exp);
    }
    refined.UpdateExpAndLevel(exp);
    return refined;
}

// ---- Refining

void UICardRefine::OnClickDecideMaterials() {
    if (mode_ == Mode::SelectMaterial && !materials_.empty())
        UICardConfirmDialog::Create(materials_, {this, [this] { Start(Refine()); }});
}

Routine UICardRefine::Refine() {
    const auto target = Target();
    if (mode_ != Mode::SelectMaterial || !target)
        co_return;
    const CardInventoryInfo before = *target;
    std::vector<std::uint32_t> serials;
    for (const auto& material : materials_)
        serials.push_back(material->Serial);
    const auto answer = CardRequests::Refine(before.Serial, serials);
    mode_ = Mode::WaitResult;
    co_await answer;
    mode_ = Mode::SelectMaterial;  // with the same materials, unless they are used up
    if (!answer.Worked({}, "DIC_CARD_REFINE_ERROR"))
        co_return;
    UICardRefineResult::Create(before, CardInventoryInfo(std::get<1>(*answer)));
    ItemInventoryModel::Get().RequestItemInventory(kCards);
    SetMode(Mode::SelectTarget);
}

// ---- Raising the rarity

void UICardRefine::OnClickRarityUp() {
    if (const auto card = Target())
        UICardConfirmDialog::Create({card}, {this, [this] { Start(RarityUp()); }}, "DIC_CARD_RARITY_UP_CONFIRM_MSG");
}

Routine UICardRefine::RarityUp() {
    if (mode_ != Mode::SelectTarget)
        co_return;
    const auto answer = CardRequests::RaiseRarity(targetSerial_);
    mode_ = Mode::WaitResult;
    co_await answer;
    SetMode(Mode::SelectTarget);
    if (!answer.Worked({}, "DIC_CARD_RARITY_UP_ERROR"))
        co_return;
    ItemInventoryModel::Get().RequestItemInventory(kCards);
    onRarityUp();
}
