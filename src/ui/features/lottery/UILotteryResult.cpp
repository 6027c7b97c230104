#include "UILotteryResult.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "protocol/bought_lottery_pack_item.h"

void UILotteryResult::Play(std::uint64_t, NorwendData::LOTTERY_CATEGORY, const Items&, const Items&,
                           const std::string&) {
    NOT_BUILT("UILotteryResult::Play");
}
void UILotteryResult::StepNextProduction() {
    NOT_BUILT("UILotteryResult::StepNextProduction");
}
void UILotteryResult::ReturnToTopMenu() {
    NOT_BUILT("UILotteryResult::ReturnToTopMenu");
}

COMPONENT(UILotteryResult);
