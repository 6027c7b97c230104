#include "UICardStatus.h"

#include "CardIcons.h"
#include "UICardListCell.h"
#include "UICardParameters.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/CardBlessingData.h"
#include "masterdata/CardData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Cards.h"
#include "models/inventory/InventoryRequests.h"
#include "ui/widgets/UIFavoriteButton.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICardStatus);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UICardStatus::SetUp(const Card& info) {
    info_ = info && info->Data ? info : nullptr;
    UIUtility::SetActive(notHaveCard, !info_);
    UIUtility::SetActive(statusContainer, info_ != nullptr);
    if (!info_)
        return;
    nameLabel->text = info_->Name();
    cardCell->SetUp(info_);
    const std::uint32_t level = info_->Level(), maxLevel = info_->MaxLevel();
    levelLabel->text = std::to_string(level);
    maxLevelLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), maxLevel);
    expGauge->SetValue(level >= maxLevel
                           ? 1
                           : CardTableHelper::GetNextLevelUpExpGauge(info_->Data->cardLevelCode, info_->Exp, maxLevel));
    parameters->Show(*info_);
    favoriteButton->ApplyLockSprite(info_->IsFavorite);
    SetBlessing();
}

void UICardStatus::SetBlessing() {
    const auto show = [](Ptr<const NorwendData::CardBlessingData> blessing, Label& title, Label& text) {
        UIUtility::SetActive(title, static_cast<bool>(blessing));
        UIUtility::SetActive(text, static_cast<bool>(blessing));
        title.text = OrEmpty(blessing).name.Str();
        text.text = OrEmpty(blessing).passiveText.Str();
    };
    UIUtility::SetActive(blessingIcon, static_cast<bool>(info_->BlessMainData));
    blessingIcon->SetUp(info_->BlessMainData);
    show(info_->BlessMainData, *mainBlessingTitleLabel, *mainBlessingTextLabel);
    show(info_->BlessSubData, *subBlessingTitleLabel, *subBlessingTextLabel);
}

void UICardStatus::OnClickFavoriteButton() {
    if (info_)
        Start(ChangeFavorite(info_));
}
Routine UICardStatus::ChangeFavorite(Card card) {
    const bool isFavorite = !card->IsFavorite;
    const Answer answer = InventoryRequests::RequestCardFavorite(card->Serial, isFavorite);
    co_await answer;
    if (!answer.Worked())
        co_return;
    card->IsFavorite = isFavorite;
    if (card == info_)
        favoriteButton->ApplyLockSprite(isFavorite);
}
