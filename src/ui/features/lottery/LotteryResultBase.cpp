#include "LotteryResultBase.h"

#include "UILotteryResultItemCell.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "masterdata/DataUtility.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/sharing/UIShareButtons.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

// ---- Its life

void LotteryResultBase::OnShown() {
    WindowBase::OnShown();
    Follow(Interface::onTap, &LotteryResultBase::OnTap);
    FieldManager::ForceSelfMoveStop(false);
    isTap = isAllSkip = false;
    UIUtility::SetActive(resultName, false);
    UIUtility::SetActive(share, false);
}

// Whoever shares it stays where he is.
void LotteryResultBase::OnTap(SceneObject* touched) {
    isTap = isTap || !share->IsSharing(touched);
}
void LotteryResultBase::OnTapAllSkipButton() {
    isAllSkip = true;
    UIUtility::SetActive(allSkipButton, false);
}
void LotteryResultBase::Share(const std::string& itemName) {
    share->SetUp(TextOf("DIC_SNS_SHARE_GET_TITLE_GACHA"), FormatText(TextOf("DIC_SNS_SHARE_GET_TEXT_GACHA"), itemName));
    UIUtility::SetActive(share, true);
}

// ---- One thing

Routine LotteryResultBase::UntilTap() {
    isTap = false;
    co_await Until([this] { return isTap; });
}

// Anima are never more than they are; whom the lottery is for shines as the next better one.
UILotteryChest::Look LotteryResultBase::LookOf(std::uint64_t itemCode, bool isPickUp) {
    const std::int32_t token = DataUtility::ToCodeToken(itemCode);
    if (token == Token::anima || token == Token::anima2)
        return UILotteryChest::Look::Plain;
    const int rarity = ItemTableHelper::GetItemData(itemCode).Rarity;
    return UILotteryChest::LookOf(isPickUp && rarity == 5 ? rarity + 1 : rarity);
}

Routine LotteryResultBase::Reveal(std::uint64_t itemCode, std::uint32_t count, UILotteryChest::Look look,
                                  bool hasExtraBonus) {
    const std::int32_t token = DataUtility::ToCodeToken(itemCode);
    const auto item = ItemTableHelper::GetItemData(itemCode, token, true);
    resultCell->Setup(itemCode, count, token != Token::anima && token != Token::anima2, hasExtraBonus);
    resultNameLabel->text = item.Name.Str();
    Share(item.Name.Str());
    chest->Open(look);
    isTap = false;
    co_await Until([this] { return isTap || !chest->IsPlaying(); });
    chest->Finish();
    co_await NextFrame();
    UIUtility::SetActive(resultName, true);
    if (seID)
        PlaySE(seID * 10);
}
