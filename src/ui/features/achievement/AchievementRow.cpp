#include "AchievementRow.h"

#include "core/constants/EffectID.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/TextOf.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/inventory/UIRewardView.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Norwend::EffectID;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

void AchievementRow::Show(const std::string& text, const Reward& reward) {
    achievementLabel->text = text;
    rewardItemCode_ = reward.itemCode;
    rewardView->Setup(reward.itemCode, reward.count);
}
void AchievementRow::ShowState(State state, std::uint64_t count, std::uint64_t goal) {
    const std::uint64_t shown = state == State::Running ? count : goal;
    progressLabel->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"), shown, goal);
    progressBar->SetValue(state != State::Running ? 1
                          : goal                  ? static_cast<float>(count) / static_cast<float>(goal)
                                                  : 0);
    UIUtility::EnableButton(receiptButton, state == State::UnReceipt);
    receiptLabel->text = TextOf(state == State::Receipt ? "DIC_ACHIVEMENT_RECEIVED" : "DIC_CMN_RECEIVE");
}
void AchievementRow::PlayReceipt() {
    const bool isStone = DataUtility::ToCodeToken(rewardItemCode_) == Token::stone;
    PlayEffectOver(isStone ? EffectID::AchievementReceiveStone : EffectID::AchievementReceive, receiptButton);
}
