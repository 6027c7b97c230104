#include "UIQuestRewardDetailWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "masterdata/DataUtility.h"
#include "masterdata/IntroductionData.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIQuestRewardDetailWindow);

void UIQuestRewardDetailWindow::Setup(const NorwendData::INorwendItemData& item, int count, bool isPossesionCount) {
    const std::int32_t token = DataUtility::ToCodeToken(item.Code);
    Show(item);
    title->text = ItemDetails::NameOf(item);
    if (token == Token::character || token == Token::monster)
        if (const auto person = Tables().IntroductionTable.Find(DataUtility::CodeToBaseCode(item.Code)))
            descriptionLabel->text = person->colosseumOperation.Str();
    UIUtility::SetActive(useLabel, token == Token::card);  // it tells of somebody, who may be a hero, too
    UIUtility::SetActive(possessionLabel, Norwend::Models::ItemInventoryModel::CanViewPossessionCount(item.Code));
    possessionLabel->text =
        TextOf(isPossesionCount ? "DIC_CMN_POSSESSION_COUNT" : "DIC_CMN_ACQUISITION_COUNT") + " " + AmountText(count);
}
