#pragma once
#include "masterdata/LotteryData.h"
#include "masterdata/LotteryItemData.h"
#include "models/lottery/LotteryInfo.h"
#include "ui/windows/WindowBase.h"

class Label;
class UILotteryPurchaseConfirmItemList;
class UITeamFormationTab;

// All that a lottery may give: by draw, kind and rarity.
class UILotteryInfoDialog : public WindowBase {
public:
    // Without a sale setting it is told under its own name.
    void SetUp(const NorwendData::LotteryData& lottery, Ptr<const NorwendData::LotterySaleSettingData> saleSetting);
    void Open() override;
    void Close() override;

private:
    enum Category { kHeroes, kAnima, kMainEquipment, kSubEquipment, kOthers, kCategoryCount };
    using Draw = NorwendData::LotteryData::LotteryDrawData;
    struct Row {
        NorwendData::LotteryItemData data;  // one of a list of characters is in no table
        std::uint64_t Code() const { return data.itemCode; }
        Norwend::Zoz::LotteryItemInfo Info() const { return Norwend::Zoz::LotteryItemInfo(data); }
    };
    using Rows = std::vector<Row>;

    void OnWake() override;
    void ShowDrawTabs();
    void OnClickItemTab(int index);
    void OnClickCategoryButton(int index);
    void OnClickTab(int rarity);
    void CreateItemsList(const Draw& draw);
    static Rows GetLotteryItems(const Draw& draw);
    static Category CategoryOf(const Row& row);
    bool IsNobodyLeft() const;
    void OnTapCloseButton() { Close(); }

    Bound<Label> productNameLabel{"productNameLabel"};
    BoundList<UITeamFormationTab> itemTabList{"itemTabList", 6}, buttons{"buttons", kCategoryCount},
        rarityTabList{"rarityTabList", 6};
    BoundList<Label> itemTabLabel{"itemTabLabel", 6};
    Bound<UILotteryPurchaseConfirmItemList> itemList{"itemList"};
    BackHandler onTapCloseButton_{"OnTapCloseButton", this, &UILotteryInfoDialog::OnTapCloseButton};

    NorwendData::LotteryData lottery_;
    std::uint32_t pickUpState_ = 0;  // one more than the category that is shown first; 0: the first with anything in it
    int category_ = 0;
    bool isByRarity_ = true;
    Rows rows_[kCategoryCount];
};
