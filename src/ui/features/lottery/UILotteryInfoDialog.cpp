#include "UILotteryInfoDialog.h"

#include <algorithm>

#include "UILotteryPurchaseConfirmItemList.h"
#include "core/constants/SEID.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/DataUtility.h"
#include "masterdata/ItemData.h"
#include "masterdata/LotterySaleSettingData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/lottery/LotteryModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_lottery_type.h"
#include "ui/features/formation/UITeamFormationTab.h"

COMPONENT(UILotteryInfoDialog);

using namespace Norwend::Zoz;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

// ---- Its life

void UILotteryInfoDialog::OnWake() {
    for (auto& tab : itemTabList)
        tab.OnClickTabEvent = {this, &UILotteryInfoDialog::OnClickItemTab};
    for (auto& button : buttons)
        button.OnClickTabEvent = {this, &UILotteryInfoDialog::OnClickCategoryButton};
    for (auto& tab : rarityTabList)
        tab.OnClickTabEvent = {this, &UILotteryInfoDialog::OnClickTab};
    itemList->OnTapCell = LotteryModel::OpenDetailInfoWindow;
}
void UILotteryInfoDialog::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UILotteryInfoDialog::Close() {
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
    itemList->Clear();
}

void UILotteryInfoDialog::SetUp(const NorwendData::LotteryData& lottery,
                                Ptr<const NorwendData::LotterySaleSettingData> saleSetting) {
    lottery_ = lottery;
    productNameLabel->text = (saleSetting ? saleSetting->name : lottery.name).Str();
    pickUpState_ = OrEmpty(saleSetting).pickupState;
    ShowDrawTabs();
    OnClickItemTab(0);
}

// Where there is nothing to choose, a single button only looks as if there were.
static void HideOnlyChoice(BoundList<UITeamFormationTab>& tabs) {
    std::vector<SceneObject*> shown;
    for (auto& tab : tabs)
        if (tab.GetObject().IsActive())
            shown.push_back(&tab.GetObject());
    if (shown.size() == 1)
        shown.front()->SetActive(false);
}

// ---- The draws

void UILotteryInfoDialog::ShowDrawTabs() {
    std::uint32_t first = 1;
    for (std::size_t i = 0; i < itemTabList.size(); ++i) {
        const bool isThere = i < lottery_.lotteryDrawList.size();
        UIUtility::SetActive(itemTabList[i], isThere);
        if (!isThere)
            continue;
        const std::uint32_t count = lottery_.lotteryDrawList[i].count;
        itemTabLabel[i].text =
            count == 1 ? FormatText(TextOf("DIC_SIMPLE_LOTTERY_INFO_DIALOG_ONE"), first)
                       : FormatText(TextOf("DIC_SIMPLE_LOTTERY_INFO_DIALOG_OTHER"), first, first + count - 1);
        first += count;
    }
    HideOnlyChoice(itemTabList);
}

void UILotteryInfoDialog::OnClickItemTab(int index) {
    const auto& draws = lottery_.lotteryDrawList;
    const auto place = static_cast<std::size_t>(index);
    for (auto& tab : itemTabList)
        tab.SetUp(tab.index == index);
    CreateItemsList(place < draws.size() ? draws[place] : Draw());
    int first = -1;
    for (auto& button : buttons) {
        const bool hasAny = !rows_[button.index].empty();
        UIUtility::SetActive(button, hasAny);
        if (hasAny && first < 0)
            first = button.index;
    }
    HideOnlyChoice(buttons);
    if (pickUpState_ && pickUpState_ <= kCategoryCount)
        first = static_cast<int>(pickUpState_) - 1;
    OnClickCategoryButton(std::max(first, 0));
}

UILotteryInfoDialog::Rows UILotteryInfoDialog::GetLotteryItems(const Draw& draw) {
    Rows rows;
    if (draw.lotteryType == enum_lottery_type::NORMAL)
        for (const auto& row : LotteryTableHelper::GetLotteryItemList(draw.lotteryItemDataCode))
            rows.push_back({row});
    const bool isForSome = draw.lotteryType == enum_lottery_type::WHITELIST_NOT_POSSESSED ||
                           draw.lotteryType == enum_lottery_type::WHITELIST_POSSESSED;
    const auto characters =
        isForSome ? LotteryTableHelper::GetLotteryWhiteCharacterList(draw.lotteryItemDataCode) : std::nullopt;
    for (auto row : characters.value_or(std::vector<NorwendData::LotteryItemData>())) {
        row.lotteryType = draw.lotteryType;
        rows.push_back({row});
    }
    return rows;
}
UILotteryInfoDialog::Category UILotteryInfoDialog::CategoryOf(const Row& row) {
    switch (DataUtility::ToCodeToken(row.Code())) {
        case enum_item_code_token::character:
            return kHeroes;
        case enum_item_code_token::anima:
            return kAnima;
        case enum_item_code_token::equipment:
            return OrEmpty(ItemTableHelper::GetEquipment(row.Code())).equipSlot ? kSubEquipment : kMainEquipment;
        default:
            return kOthers;
    }
}
void UILotteryInfoDialog::CreateItemsList(const Draw& draw) {
    for (Rows& rows : rows_)
        rows.clear();
    for (const Row& row : GetLotteryItems(draw)) {
        if (!row.Info().ItemData())
            continue;
        Rows& rows = rows_[CategoryOf(row)];
        const bool isKnown = std::any_of(rows.begin(), rows.end(),
                                         [&](const Row& other) { return other.Info().DataEquals(row.Info()); });
        if (!isKnown)
            rows.push_back(row);
    }
    if (IsNobodyLeft())
        for (Row& row : rows_[kHeroes])
            row.data.lotteryType = enum_lottery_type::NORMAL;
}

// A draw for those whom the player has, or hasn't, gives anybody once there is none of them.
bool UILotteryInfoDialog::IsNobodyLeft() const {
    const Rows& heroes = rows_[kHeroes];
    const std::uint32_t type = heroes.empty() ? 0 : heroes.front().data.lotteryType;
    const auto isOwned = [](const Row& row) {
        return ItemInventoryModel::Get().HasCharacterByBaseCode(DataUtility::CodeToBaseCode(row.Code()));
    };
    return (type == enum_lottery_type::WHITELIST_POSSESSED && std::none_of(heroes.begin(), heroes.end(), isOwned)) ||
           (type == enum_lottery_type::WHITELIST_NOT_POSSESSED && std::all_of(heroes.begin(), heroes.end(), isOwned));
}

// ---- Kinds and rarities

void UILotteryInfoDialog::OnClickCategoryButton(int index) {
    category_ = index;
    for (auto& button : buttons)
        button.SetUp(button.index == index);
    const Rows& rows = rows_[index];
    isByRarity_ = index != kOthers || std::all_of(rows.begin(), rows.end(), [](const Row& row) {
                      return DataUtility::ToCodeToken(row.Code()) == enum_item_code_token::norwend_parts;
                  });
    const auto hasRarity = [&](int rarity) {
        return std::any_of(rows.begin(), rows.end(),
                           [&](const Row& row) { return row.Info().ItemData().Rarity == rarity; });
    };
    int best = 1;
    for (auto& tab : rarityTabList) {
        const bool isThere = hasRarity(tab.index);
        UIUtility::SetActive(tab, isThere && isByRarity_);
        best = isThere ? std::max<int>(best, tab.index) : best;
    }
    HideOnlyChoice(rarityTabList);
    OnClickTab(best);
}

void UILotteryInfoDialog::OnClickTab(int rarity) {
    for (auto& tab : rarityTabList)
        tab.SetUp(tab.index == rarity);
    UILotteryPurchaseConfirmItemList::Infos shown;
    for (const Row& row : rows_[category_])
        if (!isByRarity_ || row.Info().ItemData().Rarity == rarity)
            shown.push_back(row.Info());
    const std::int32_t token = shown.empty() ? 0 : shown.front().Token();
    const bool isOneKind =
        std::all_of(shown.begin(), shown.end(), [=](const auto& info) { return info.Token() == token; });
    itemList->SetUp(shown, isOneKind ? token : 0, isByRarity_ ? rarity : 0);
}
