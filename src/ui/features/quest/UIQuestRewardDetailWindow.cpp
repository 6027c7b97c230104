/*
 * Fills the detail window for a single item. Setup lets the base class show the item first, then
 * sets the name, and replaces the description for characters and monsters. After that it decides
 * by the kind of item which of the labels for values, use and count are visible.
 */
#include "UIQuestRewardDetailWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/DataUtility.h"
#include "masterdata/IntroductionData.h"
#include "masterdata/ItemData.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIQuestRewardDetailWindow);

// What it adds to whoever wears it.
static std::string ValuesOf(const NorwendData::ItemData& equipment) {
    const auto& adds = OrEmpty(equipment.baseParam);
    std::string text;
    // A value of zero gets no line: with vitality 120, atk 0 and def 30 the text has two lines,
    // and with nothing but zeros it is empty, which hides the label in Setup.
    for (const auto& [key, value] : {std::pair{"DIC_CARD_PARAMETER_HP", adds.vitality},
                                     {"DIC_CARD_PARAMETER_FATK", adds.atk},
                                     {"DIC_CARD_PARAMETER_FDEF", adds.def},
                                     {"DIC_CARD_PARAMETER_MATK", adds.matk},
                                     {"DIC_CARD_PARAMETER_MDEF", adds.mdef}})
        if (value)
            text += (text.empty() ? "" : "\n") + TextOf(key) + " " + AmountText(value);
    return text;
}

void UIQuestRewardDetailWindow::Setup(const NorwendData::INorwendItemData& item, int count, bool isPossesionCount) {
    const std::int32_t token = DataUtility::ToCodeToken(item.Code);
    Show(item);
    title->text = ItemDetails::NameOf(item);
    // Comes after Show, so that this text is the one that stays. Without an introduction row for
    // the base code the label keeps what it had.
    if (token == Token::character || token == Token::monster)
        if (const auto person = Tables().IntroductionTable.Find(DataUtility::CodeToBaseCode(item.Code)))
            descriptionLabel->text = person->colosseumOperation.Str();
    const auto equipment = item.As<NorwendData::ItemData>();
    valuesLabel->text = equipment ? ValuesOf(*equipment) : "";
    UIUtility::SetActive(valuesLabel, !valuesLabel->text->empty());
    UIUtility::SetActive(useLabel, token == Token::card);  // it tells of somebody, who may be a hero, too
    UIUtility::SetActive(possessionLabel, Norwend::Models::ItemInventoryModel::CanViewPossessionCount(item.Code));
    // The flag changes only the caption; the number is shown as the caller gave it.
    possessionLabel->text =
        TextOf(isPossesionCount ? "DIC_CMN_POSSESSION_COUNT" : "DIC_CMN_ACQUISITION_COUNT") + " " + AmountText(count);
}
