#pragma once
#include "UIEquipmentBoard.h"

class UICampaignBand;

// Fills all free places of a board at once, as far as the player can pay for it.
class UIRuneEasySetWindow : public WindowBase {
public:
    Bound<UIItemCountList> itemCountList{"itemCountList"};
    Bound<Label> priceLabel{"priceLabel"}, staysFreeLabel{"staysFreeLabel"};
    Bound<Toggle> exclusionSpecialRuneToggle{"exclusionSpecialRuneToggle"};
    Bound<UICampaignBand> campaignBand{"campaignBand"};

    void Setup(UIEquipmentBoard& equipmentBoard, const UIEquipmentBoard::Equipment& equipment);
    // Where runes could be set, the nearest to the middle first: without special ones, if the player wants that.
    using Slots = Norwend::Models::EquipmentBoardInfo::Slots;
    static Slots FreeSlots(const Norwend::Models::EquipmentInventoryInfo& piece, bool isAffordable);
    static const char* WhyNone(const Norwend::Models::EquipmentInventoryInfo& piece);  // of them is affordable
    // How many places it leaves free, and why; nothing when it leaves none.
    static std::string WhatStaysFree(const Norwend::Models::EquipmentInventoryInfo& piece, bool isFilled);

private:
    void UpdateView();
    bool IsCampaignOver();
    void TellWhyNot();
    void OnClickExclusionSpecialRuneToggle();
    void OnClickPositiveButton();
    void OnClickClose() { Close(); }
    Handler onClickToggle_{"OnClickExclusionSpecialRuneToggle", this,
                           &UIRuneEasySetWindow::OnClickExclusionSpecialRuneToggle, Absent},
        onClickPositiveButton_{"OnClickPositiveButton", this, &UIRuneEasySetWindow::OnClickPositiveButton, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIRuneEasySetWindow::OnClickClose};

    Ref<UIEquipmentBoard> equipmentBoard_;
    UIEquipmentBoard::Equipment equipment_;
};

// Tells what will really be spent where the player can't pay for everything.
class UIRuneEasySetConfirmDialog : public WindowBase {
public:
    Bound<UIItemCountList> itemCountList{"itemCountList"};
    Bound<Label> priceLabel{"priceLabel"};
    void Setup(const std::vector<NorwendData::ItemCountData>& items, std::uint64_t gold, const Callback<>& okAction);

private:
    void OnClickPositiveButton();
    void OnClickClose() { Close(); }
    Handler onClickPositiveButton_{"OnClickPositiveButton", this, &UIRuneEasySetConfirmDialog::OnClickPositiveButton,
                                   Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIRuneEasySetConfirmDialog::OnClickClose};
    Callback<> okAction_;
};
