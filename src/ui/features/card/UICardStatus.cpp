#include "UICardStatus.h"

#include "CardIcons.h"
#include "UICardListCell.h"
#include "UICardParameters.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Cards.h"
#include "models/PendingAnswer.h"
#include "models/ResultTexts.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_inventory_type.h"
#include "ui/widgets/UIFavoriteButton.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICardStatus);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_inventory_type;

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

// It is marked at once. Where the server refuses, the cards are asked for anew.
void UICardStatus::OnClickFavoriteButton() {
    if (!info_ || !NetworkManager::ExistSender())
        return;
    PendingAnswer::Expect(&DispatcherClient::A2C_response_card_favorite, [](std::uint32_t result) {
        if (TellRefusal(result))
            ItemInventoryModel::Get().RequestItemInventory(1u << enum_inventory_type::card);
    });
    info_->IsFavorite = !info_->IsFavorite;
    InventoryRequests::Get().RequestCardFavorite(info_->Serial, info_->IsFavorite);
    favoriteButton->ApplyLockSprite(info_->IsFavorite);
}
