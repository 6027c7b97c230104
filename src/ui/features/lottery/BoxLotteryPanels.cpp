/*
 * Draws the panels that explain a box lottery: the lines of one box, a chain of boxes behind tabs,
 * and the bonuses for moving on. A box can be drawn with what is left in it or as if it were full;
 * both ways share one Show, which sorts the lines into featured and other ones and adds up their
 * amounts. The chain is found by following each box's next code through the table, and its tabs
 * then feed the lineup with full boxes. The bonuses are gathered from the boxes into one list.
 */
#include "BoxLotteryPanels.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/BoxLotteryBonusData.h"
#include "masterdata/BoxLotteryData.h"
#include "masterdata/BoxLotteryItemData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/UIHonorCell.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIBoxLotteryLineupCell);
COMPONENT(UIBoxLotteryLineup);
COMPONENT(UIBoxLotteryAllLineup);
COMPONENT(UIBoxLotteryResetBonusCell);
COMPONENT(UIBoxLotteryResetBonus);

using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_item_code_token;

// ---- A line

void UIBoxLotteryLineupCell::Setup(const NorwendData::BoxLotteryItemData& line, const std::string& boxTitle,
                                   const std::string& boxText) {
    // This count is how many items one win gives; how often the line is in the box comes
    // ready-made in boxText.
    ItemDetails::ShowReward(*icoItem, line.itemCode, line.itemCount);
    labName->text = ItemDetails::NameOf(ItemTableHelper::GetItemData(line.itemCode, true));
    labCount->text = FormatText(TextOf("DIC_BOXLOTTERY_LINE_CT_FORMAT"), line.itemCount);
    labBoxTitle->text = boxTitle;
    labBox->text = boxText;
}

// ---- A box

void UIBoxLotteryLineup::ShowLeft(const std::string& title, const Lines& lines, const Counts& left) {
    if (titleLabel)
        titleLabel->text = title;
    Show(lines, &left);
}
void UIBoxLotteryLineup::ShowFull(const Lines& lines) {
    Show(lines, nullptr);
}
// Null for left means a full box. A given map counts what remains, and a line that isn't in it has
// run out and counts as 0.
void UIBoxLotteryLineup::Show(const Lines& lines, const Counts* left) {
    const auto leftOf = [&](const auto& line) {
        // The empty iterator is just a filler for a full box: the line below tests left first and
        // doesn't compare it.
        const auto found = left ? left->find(line.lineupcode) : Counts::const_iterator();
        return !left ? line.boxCount : found == left->end() ? 0 : found->second;
    };
    Group picks, normals;
    // The groups keep pointers into lines, so lines must outlive this call's drawing. Two featured
    // lines with 2 and 8 copies, of which 1 and 3 are left, give all = 10 and left = 4.
    for (const auto& line : lines) {
        Group& group = line.pickup ? picks : normals;
        group.lines.push_back(&line);
        group.all += line.boxCount;
        group.left += leftOf(line);
    }
    const std::string boxTitle =
        TextOf(left ? "DIC_BOXLOTTERY_LINE_LAST_TITLE_LINE" : "DIC_BOXLOTTERY_LINE_LAST_TITLE_ALL");
    const auto draw = [&](UIBoxLotteryLineupCell& one, const auto& line) {
        one.Setup(*line, boxTitle, AmountText(leftOf(*line)));
    };
    // With those numbers the text is 4 followed by the format filled with 10, or simply 10 for a
    // full box. A group without copies shows the placeholder instead of a zero.
    const auto sum = [left](const Group& group) {
        return !group.all ? TextOf("DIC_CMN_EMPTY_NUM")
               : left     ? AmountText(group.left) + FormatText(TextOf("DIC_BOXLOTTERY_LINE_LAST_FORMAT"), group.all)
                          : AmountText(group.all);
    };
    picks_.Show(*pickRoot, cell, picks.lines, draw);
    normals_.Show(*normalRoot, cell, normals.lines, draw);
    pickInfo->text = sum(picks);
    normalInfo->text = sum(normals);
    scrollView->ResetPosition();
}

// ---- All boxes

static const NorwendData::BoxLotteryData* Find(const UIBoxLotteryAllLineup::Boxes& boxes, std::uint32_t code) {
    // Code 0 stands for the start of the chain and finds the box flagged as first; other codes are
    // matched exactly. Null if there is none.
    const auto found = std::find_if(boxes.begin(), boxes.end(),
                                    [=](const auto& box) { return code ? box.lotteryCode == code : box.isFirst; });
    return found == boxes.end() ? nullptr : &*found;
}
// The last one may follow itself. Tables whose boxes lead in a circle end where they meet a known one.
void UIBoxLotteryAllLineup::Show(const Boxes& boxes) {
    chain_.clear();
    std::vector<std::uint32_t> known;
    bool repeats = false;
    const std::uint32_t first = boxes.empty() ? 0 : boxes[0].lotteryCode;
    // The first row's code serves as the mark of the whole table; the same mark as last time keeps
    // the chosen tab.
    const bool isNew = std::exchange(first_, first) != first;  // else the player finds the tab that he has left
    std::size_t shown = 0;
    // Ends at a next code of 0, at a box that isn't found, at one already visited, or when the
    // tabs run out. For boxes 1, 2, 3 where 3 leads to itself, known is 1, 2, 3 when 3 is met
    // again, so the chain has three boxes and repeats is true.
    for (const auto* box = Find(boxes, 0); box && !repeats && chain_.size() < tabs.size();
         box = box->nextLotterycode ? Find(boxes, box->nextLotterycode) : nullptr) {
        // Entry i of the chain belongs to tab i; OnChangeTab depends on this.
        chain_.push_back(Tables2().BoxLotteryItemTable.Find(box->boxLotteryItemCode));
        known.push_back(box->lotteryCode);
        repeats = Contains(known, box->nextLotterycode);
    }
    for (std::size_t i = 0; i < tabs.size(); ++i) {
        // Tabs beyond the chain are hidden, and one of them that is still on isn't taken as the
        // box to show.
        tabs[i].GetObject().SetActive(i < chain_.size());
        if (isNew)
            tabs[i].Set(i == 0, false);
        else if (tabs[i].IsOn() && i < chain_.size())
            shown = i;
        // Only the last tab of a repeating chain gets the label that says it goes on. Labels count
        // from 1.
        const bool isEndless = repeats && i + 1 == chain_.size();
        UIUtility::SetLabelText(
            tabs[i].GetObject().FindBelow<Label>(true),
            FormatText(TextOf(isEndless ? "DIC_BOXLOTTERY_ALINE_TAB_CONTINUE" : "DIC_BOXLOTTERY_ALINE_TAB_TITLE"),
                       i + 1));
    }
    // Drawn directly, so the lineup is right even if no tab has changed. Without a chain it is
    // emptied.
    lineup->ShowFull(chain_.empty() ? UIBoxLotteryLineup::Lines() : chain_[shown]);
}
void UIBoxLotteryAllLineup::OnChangeTab() {
    // No chosen tab, or one beyond the chain, leaves the lineup as it is.
    if (const auto tab = ChosenTab<std::size_t>(tabs); tab && *tab < chain_.size())
        lineup->ShowFull(chain_[*tab]);
}

// ---- For the next box

void UIBoxLotteryResetBonusCell::Initialize(const NorwendData::BoxLotteryBonusData& bonus) {
    // A title has its own cell and no amount, so one of the two widgets is hidden and the count
    // stays blank.
    const bool isTitle = DataUtility::ToCodeToken(bonus.itemCode) == enum_item_code_token::title;
    labDescription->text = bonus.description.Str();
    labItemCount->text = isTitle ? std::string() : AmountText(bonus.itemCount);
    UIUtility::SetActive(title, isTitle);
    UIUtility::SetActive(icon, !isTitle);
    if (isTitle)
        title->Setup(bonus.itemCode);
    else
        ItemDetails::ShowReward(*icon, bonus.itemCode, bonus.itemCount);
}
void UIBoxLotteryResetBonus::Show(const UIBoxLotteryAllLineup::Boxes& boxes) {
    std::vector<Ptr<const NorwendData::BoxLotteryBonusData>> all;
    // A bonus code of 0 means that the box has none. The list follows the order of the boxes, and
    // a code shared by two boxes is listed twice.
    for (const auto& box : boxes)
        if (box.nextBonuscode)
            for (const auto& bonus : Tables2().BoxLotteryBonusTable.Find(box.nextBonuscode))
                all.emplace_back(&bonus);
    emptyLabel->SetActive(all.empty());
    cells_.Show(*grid, cell, all, [](UIBoxLotteryResetBonusCell& one, const auto& bonus) { one.Initialize(*bonus); });
}
