/*
 * Lists parties that look for members and draws a cell for each. UpdateList asks the server
 * through IEGetList; the answer passes UpdateListByFilter, and Show hands the rest to the rows,
 * which call SetupCell. A changed filter goes over the list in the model again without a new
 * request. isAwaited_ remembers that an answer is still due, even over a time when the list is
 * hidden.
 */
#include "UIFieldPartyPartExplorer.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ShortAbsence.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/party/FieldPartyModel.h"
#include "ui/features/hud/UIUserInformation.h"
#include "ui/features/party/FieldPartyJoinWindow.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIExplorerRankCell.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

COMPONENT(UIFieldPartyCell);
COMPONENT(UIFieldPartyPartExplorer);

// ---- A party

void UIFieldPartyCell::SetupCell(const Party& party) {
    // Kept for the clicks, which come long after this call.
    partyInfo = party;
    const auto found = party->GetLeaderInfo();
    // Stands in if the leader isn't found, so that the cell shows default values instead of those
    // of an earlier party. leader may refer to it, so it has to live to the end of the method.
    const FieldPartyMemberInfo nobody;
    const auto& leader = found ? *found : nobody;
    MarkedPortrait::Mark(*characterIcon, leader.AccountId);
    if (const auto character = leader.GetMemberAsCharacter())
        characterIcon->Setup(*character);
    else
        characterIcon->Clear();
    partyNameLabel->text = party->PartyName;
    characterLevelLabel->text = FormatText(TextOf("DIC_CMN_LV_FORMAT"), leader.Level);
    characterNameLabel->text = leader.Name;
    areaInfoLabel->text = leader.GetAreaName();
    guildLabel->text = leader.GuildName();
    createTimeLabel->text = party->CreatedTimeStr;
    playerCountLabel->text =
        FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"), party->GetPartyMemberCount(), party->MaxMemberCount);
    inviteTypeLabel->text =
        TextOf(party->IsInviteOnlyParty() ? "DIC_FIELD_PARTY_ITEM_INVITEONLY" : "DIC_FIELD_PARTY_ITEM_ANYONE");
    explorerRankCell->Setup(leader.ExplorerRank.rank);
    purposeLabel->text = FieldPartyRecruit::PurposeText(party->PartyPurposeType);
    moodLabel->text = FieldPartyRecruit::MoodText(party->PartyMoodType);
}
void UIFieldPartyCell::OnClickJoin() {
    // Captures the party itself, not the cell, so the window gets the right one even if the cell
    // shows another by then.
    WindowManager::CreateAndOpen<FieldPartyJoinWindow>(
        [party = partyInfo](FieldPartyJoinWindow& window) { window.Setup(party); });
}
void UIFieldPartyCell::OnClickDetail() {
    UIUserInformation::Show(partyInfo->LeaderId, true);
}

// ---- The list

// From a leader's profile the player finds the list as he has left it. Otherwise those parties may be gone.
void UIFieldPartyPartExplorer::OnShown() {
    // A short absence keeps the rows, unless an answer is still due: at the very first showing, or
    // after he left while it was on its way.
    if (ShortAbsence::IsOver(&GetObject()) && !isAwaited_)
        return;
    // The old rows go at once, and the message stays off until an answer proves that there is
    // nothing.
    Show({});
    noPartyMessage->SetActive(false);
    ShowFilter();
    UpdateList();
}

void UIFieldPartyPartExplorer::UpdateList() {
    // An earlier request is given up, so that two answers don't fill the list one after the other.
    routine.Stop();
    // Set even while hidden: then nothing is asked now, but the next OnShown does it.
    isAwaited_ = true;
    if (IsShown())
        routine = Start(IEGetList());
}
Routine UIFieldPartyPartExplorer::IEGetList() {
    const auto answer = FieldPartyModel::Get().SendRequestGetPartyList(FieldPartyModel::PartyRequestCount);
    co_await answer;
    // Cleared after a failure, too. The rows then stay as they are: empty after OnShown, the
    // former ones after a tap on update.
    isAwaited_ = false;
    if (answer)
        UpdateListByFilter();
}
void UIFieldPartyPartExplorer::UpdateListByFilter() {
    const auto& model = FieldPartyModel::Get();
    std::vector<Party> parties;
    // Works on a copy of the model's list, which stays whole, so a wider filter brings parties
    // back without the server.
    std::copy_if(model.fieldPartyInfoList.begin(), model.fieldPartyInfoList.end(), std::back_inserter(parties),
                 [&](const Party& one) { return model.IsMatchFilter(one->PartyPurposeType, one->PartyMoodType); });
    noPartyMessage->SetActive(parties.empty());
    Show(std::move(parties));
}
void UIFieldPartyPartExplorer::Show(std::vector<Party> parties) {
    rows_.Show(*tableView, fieldpartyCellTemplate, std::move(parties),
               [](UIFieldPartyCell& cell, const Party& party) { cell.SetupCell(party); });
}

// ---- The filter

void UIFieldPartyPartExplorer::ShowFilter() {
    filterEnable->SetActive(FieldPartyModel::Get().HasAppliedFilter());
}
void UIFieldPartyPartExplorer::OnClickFilterButton() {
    auto& config = Norwend::Zoz::Config::GetGameConfig();
    // The choice starts from the saved filter, and the decision comes back in OnDecided.
    FieldPartyRecruit::Choose(TextOf("DIC_FIELD_PARTY_FILTER_LABEL"),
                              {static_cast<std::uint32_t>(config.FieldPartyPurposeTypeFilter.value()),
                               static_cast<std::uint32_t>(config.FieldPartyMoodTypeFilter.value())},
                              false, {this, &UIFieldPartyPartExplorer::OnDecided});
}
void UIFieldPartyPartExplorer::OnDecided(FieldPartyRecruit::Aims aims) {
    // Must come before ShowFilter and UpdateListByFilter, as both ask the model about the filter.
    FieldPartyModel::Get().UpdateFilterOptions(aims.purpose, aims.mood);
    ShowFilter();
    if (IsShown())
        UpdateListByFilter();
}
