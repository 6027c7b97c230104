#include "UILotterySetWishlistCharactersWindow.h"

#include "UILotteryResultItemCell.h"
#include "core/constants/SEID.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryWishListData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Shops.h"
#include "models/lottery/LotteryModel.h"
#include "protocol/enum_lottery_type.h"
#include "ui/features/formation/UITeamFormationTab.h"

COMPONENT(UILotterySetWishlistCharactersWindow);

using namespace Norwend::Zoz;
using Norwend::Models::LotteryModel;
using Norwend::Network::mission_protocol::enum_lottery_type;

void UILotterySetWishlistCharactersWindow::OnWake() {
    for (auto& tab : rarityTabs)
        tab.OnClickTabEvent = {this, &UILotterySetWishlistCharactersWindow::OnClickRarityButton};
}
void UILotterySetWishlistCharactersWindow::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UILotterySetWishlistCharactersWindow::Close() {
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
}

// Only a place for wishes has any.
static Ptr<const NorwendData::LotteryWishListData> WishesOf(std::uint64_t lotteryCode, std::uint32_t slotNo) {
    const auto lottery = LotteryTableHelper::GetLotteryData(lotteryCode);
    if (!lottery || slotNo >= lottery->lotteryDrawList.size())
        return nullptr;
    const auto& draw = lottery->lotteryDrawList[slotNo];
    return draw.lotteryType == enum_lottery_type::WISHLIST
               ? LotteryTableHelper::GetWishlistData(draw.lotteryItemDataCode)
               : nullptr;
}

void UILotterySetWishlistCharactersWindow::Setup(std::uint64_t lotteryCode, std::uint32_t slotNo) {
    lotteryCode_ = lotteryCode;
    slotNo_ = slotNo;
    byRarity_.clear();
    characters_.Clear();
    const auto wishes = WishesOf(lotteryCode, slotNo);
    const auto list = static_cast<std::uint32_t>(OrEmpty(wishes).whiteCharacterCode);
    for (const std::uint64_t code : LotteryTableHelper::GetLotteryWhiteCharacterCodeList(list))
        if (const auto character = CharacterTableHelper::GetCharacterData(code))
            byRarity_[character->rarity].push_back(character);
    int best = 0;
    for (auto& tab : rarityTabs) {
        const bool isThere = byRarity_.contains(tab.index);
        UIUtility::SetActive(tab, isThere);
        best = isThere ? std::max<int>(best, tab.index) : best;
    }
    UIUtility::SetActive(emptyLabel, !best);
    ShowRarity(best);
}

void UILotterySetWishlistCharactersWindow::OnClickRarityButton(int rarity) {
    if (rarity != rarity_)
        ShowRarity(rarity);
}
void UILotterySetWishlistCharactersWindow::ShowRarity(int rarity) {
    rarity_ = rarity;
    for (auto& tab : rarityTabs)
        tab.SetUp(tab.index == rarity);
    const auto show = [this](UILotteryResultItemCell& cell, const Character& character) {
        cell.Setup(character->code, 1, true, false);
        cell.IsEnableClick = true;
        cell.OnTapCell = {this, &UILotterySetWishlistCharactersWindow::Choose};
    };
    characters_.Fill(*pages, page, characterCell, byRarity_[rarity], maxCellCount, show);
}
void UILotterySetWishlistCharactersWindow::Choose(std::uint64_t characterCode) {
    LotteryModel::Get().SetWishListInfo(lotteryCode_, slotNo_, CharacterTableHelper::GetCharacterData(characterCode));
    LotteryModel::Get().SendReqestSetLotteryWishlist(lotteryCode_);
    CallOnce(onChosen);
    Close();
}
