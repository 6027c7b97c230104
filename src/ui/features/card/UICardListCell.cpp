#include "UICardListCell.h"

#include "CardIcons.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CardData.h"
#include "masterdata/TextOf.h"
#include "models/hud/BadgeManager.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICardListCell);

using namespace Norwend::Zoz;

void UICardListCell::SetUp(const Card& info, const Callback<UICardListCell&>& onTap, const Remarks& remarks) {
    onTap_ = onTap;
    SetSelectState(false);
    SetSelectNumber(0);
    ShowCard(info, remarks);
}

void UICardListCell::ShowCard(const Card& info, const Remarks& remarks) {
    const bool isCard = info && info->Data;
    CardInfo = isCard ? info : nullptr;
    UIUtility::SetActive(containerObject, isCard);
    UIUtility::SetActive(removeButtonObject, !isCard);
    UIUtility::SetActive(disableMask, isCard && (remarks.isFavorite || !remarks.disableText.empty()));
    UIUtility::SetActive(favoriteIcon, isCard && remarks.isFavorite);
    UIUtility::SetLabelText(disablLabel, isCard ? remarks.disableText : "");
    if (auto* collider = GetObject().Find<HitBox>())
        collider->SetEnabled(!isCard || remarks.isEnableCollider);
    UpdateNewBadge();
    if (!isCard)
        return UIUtility::SetLabelText(parameterValueLabel, "");
    const auto& card = *info->Data;
    rarityStarsTable->SetRarity(static_cast<int>(card.rarity));
    if (frame)
        frame->SetRarity(card.rarity);
    levelLabel->text = FormatText(TextOf("DIC_PARAM_LEVEL_FORMAT"), info->Level());
    attributeIcon->SetCardAttribute(card.attribute);
    if (blessingIcon)
        blessingIcon->SetUp(info->BlessMainData);
    SetParameter(remarks.sortKey);
    if (std::exchange(pictured_, info->Data) != info->Data)  // the record itself may have become another card
        illustTexture->Set(card.icon);
}

void UICardListCell::SetParameter(CardSortKey sortKey) {
    const auto value = [&]() -> std::string {
        switch (Norwend::Models::CardSorting::Rising(sortKey)) {
            case CardSortKey::TotalParameterBonus:
                return FormatText("{0}", CardInfo->ParameterBonus);
            case CardSortKey::ParamHp:
                return AmountText(CardInfo->HP());
            case CardSortKey::ParamPAtk:
                return AmountText(CardInfo->PhysicsAttack());
            case CardSortKey::ParamMAtk:
                return AmountText(CardInfo->MagicAtack());
            case CardSortKey::ParamPDef:
                return AmountText(CardInfo->PhysicsDefense());
            case CardSortKey::ParamMDef:
                return AmountText(CardInfo->MagicDefense());
            default:
                return CardInfo->Name();
        }
    };
    UIUtility::SetLabelText(parameterValueLabel, value());
}

void UICardListCell::SetSelectState(bool isSelected) {
    UIUtility::SetActive(toggleFlame, isSelected);
}
void UICardListCell::SetSelectNumber(std::size_t num) {
    UIUtility::SetActive(selectNumberObject, num > 0);
    UIUtility::SetLabelText(selectNumberLabel, num);
}

void UICardListCell::UpdateNewBadge() {
    if (!newBadgeController || !GetObject().IsActiveInHierarchy())
        return;
    const bool isMasked = disableMask && disableMask->IsActive();  // the reason lies where the badge would be
    const bool isNew = CardInfo && !isMasked && !BadgeManager::ContainsCheckedCards(CardInfo->Serial);
    newBadgeController->SetText(isNew ? TextOf("DIC_CMN_NEW") : "");
}

void UICardListCell::PlayEffect(int effectId) {
    PlayEffectOver(effectId, illustTexture);
}
