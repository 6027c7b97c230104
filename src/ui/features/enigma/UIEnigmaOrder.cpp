/*
 * Fills the labels for one order from two sources: title, description and score come from the
 * master data under order_code, while the counts and the end time come from the order itself.
 */
#include "UIEnigmaOrder.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/EnigmaOrderData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/UITextAnalysis.h"
#include "protocol/enigma_order_struct.h"
#include "ui/widgets/UIRemainingTime.h"

COMPONENT(UIEnigmaOrderBase);

using namespace Norwend::Zoz;

void UIEnigmaOrderBase::Setup(const Order& order) {
    // OrEmpty stands in for a missing row, so the counts and the time are still shown.
    const auto& data = OrEmpty(EnigmaOrderTableHelper::GetEnigmaOrderData(order.order_code));
    orderTitleLabel->text = UITextAnalysis::Analysis(data.title.Str());
    orderDescriptionLabel->text = UITextAnalysis::Analysis(data.description.Str());
    scoreLabel->GetObject().SetActive(data.score > 0);
    scoreLabel->text = FormatText(TextOf("DIC_ENIGMA_ORDER_SCORE_FORMAT"), data.score);
    currentCountLabel->text = AmountText(order.now_count);
    maxCountLabel->text = AmountText(order.required_count);
    // An expired_at of 0 means no time limit: the root is hidden and the timer isn't set.
    remainingTimeRoot->SetActive(order.expired_at != 0);
    if (order.expired_at)
        UIRemainingTimeExtend::SafeSet(remainingTime, order.expired_at);
}
