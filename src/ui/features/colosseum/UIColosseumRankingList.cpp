#include "UIColosseumRankingList.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Models::ColosseumMenuModel;
using Norwend::Zoz::TextOf;

COMPONENT(UIColosseumScoreCell);
COMPONENT(UIColosseumRankingList);

void UIColosseumScoreCell::SetUp(const Norwend::Models::ColosseumRankingInventory& row) {
    rankLabel->text = FormatText(TextOf("DIC_COLOSSEUMMENU_RANKING_FORMAT"), row.rank);
    nameLabel->text = row.name;
    pointLabel->text = std::to_string(row.point);
    UIUtility::SetLabelText(guildLabel, row.guildName == row.name ? "" : row.guildName);
}

void UIColosseumRankingList::OnShown() {
    ColosseumMenuModel::Get().OnCompleteRcvRankingData.Add(this, &UIColosseumRankingList::Refresh);
    Refresh();
}
void UIColosseumRankingList::OnHidden() {
    ColosseumMenuModel::Get().OnCompleteRcvRankingData.Remove(this, &UIColosseumRankingList::Refresh);
}
void UIColosseumRankingList::OnRemoved() {
    if (const auto controller = std::exchange(tableController_, nullptr))
        controller->Dispose();
}

void UIColosseumRankingList::Refresh() {
    const auto& model = ColosseumMenuModel::Get();
    if (!tableController_) {
        tableController_ = Shared<CarouselTableController<Row>>::Make(*tableView, scoreCell.Original().GetObject());
        tableController_->OnRefreshTableCell.Add(this, &UIColosseumRankingList::OnRefreshCell);
        tableView->AttachController(tableController_.get());
    }
    tableController_->SetData(guildToggle->IsOn()    ? model.GuildRankingInventoryList
                              : friendToggle->IsOn() ? model.FriendRankingInventoryList
                                                     : model.AllRankingInventoryList);
    scrollView->ResetPosition();
    UIUtility::SetLabelText(myRankLabel, model.GetRankingString());
    UIUtility::SetLabelText(myScoreLabel, model.RankingMyScore.value_or(0));
}
void UIColosseumRankingList::OnRefreshCell(const Row& row, SceneObject* cell) {
    cell->Get<UIColosseumScoreCell>().SetUp(row);
}
