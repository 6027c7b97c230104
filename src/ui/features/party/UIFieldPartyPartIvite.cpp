/*
 * Lists players who may be invited, taken from those nearby, the guild or the friends.
 * ChangeSlectedType clears the old cells and starts IESetSearchList, which adds one cell after
 * another. A tap on a cell's invite button goes through ActionRequestInvite to Invite.
 * isSearching_ tells OnShown whether the filling was cut off.
 */
#include "UIFieldPartyPartIvite.h"

#include "engine/ComponentType.h"
#include "engine/ShortAbsence.h"
#include "engine/Toggle.h"
#include "models/party/FieldPartyModel.h"
#include "ui/features/party/UIFieldPartyMemberInfo.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;

COMPONENT(UIFieldPartyPartIvite);

// From somebody's profile the player finds the list as he has left it.
void UIFieldPartyPartIvite::OnShown() {
    // A list that was only half filled is built anew even after a short absence. The type is the
    // same as before, so it has to be forced.
    if (!ShortAbsence::IsOver(&GetObject()) || isSearching_)
        ChangeSlectedType(selecttingType, true);
}
void UIFieldPartyPartIvite::OnHidden() {
    if (!ShortAbsence::IsOf(&GetObject()))
        ClearAll();
}
void UIFieldPartyPartIvite::OnChangeSource() {
    if (const auto source = ChosenTab<SearcType>(sources))
        ChangeSlectedType(*source, false);
}

void UIFieldPartyPartIvite::ChangeSlectedType(SearcType type, bool force) {
    // Choosing the current source again keeps its cells.
    if (!force && type == selecttingType)
        return;
    // Stops the running search first; otherwise it would go on adding cells of the old source to
    // the new list.
    ClearAll();
    selecttingType = type;
    ShowTab(sources, type);
    // While hidden only the type is remembered, and OnShown starts the search.
    if (IsShown())
        searchRoutine = Start(IESetSearchList(type));
}
// One cell a frame: there may be many.
Routine UIFieldPartyPartIvite::IESetSearchList(SearcType type) {
    isSearching_ = true;
    const auto& model = FieldPartyModel::Get();
    FieldPartyModel::Candidates candidates;
    if (type == SearcType::NearBy)
        candidates = model.GetAreaPlayerInfoAsPartyMemberInfo();
    else if (type == SearcType::Guild)
        candidates = model.GetPalyerFromGuildAsPartyMemberInfo();
    else
        candidates = model.GetPalyerFromFriendAsPartyMemberInfo();
    // Without candidates no cell is made, and the search counts as finished.
    if (candidates)
        for (const auto& candidate : *candidates) {
            auto& cell = *UIUtility::Instantiate(uITable, otherPlayerCellTemplate);
            cellList.emplace_back(cell);
            UIUtility::SetActive(cell, true);
            cell.SetUpCell(&candidate);
            // Has to follow SetUpCell, which closes the invite button.
            cell.ShowInvite({this, &UIFieldPartyPartIvite::ActionRequestInvite});
            if (type == SearcType::Friend)  // whose guilds their records don't tell
                cell.HideGuild();
            co_await NextFrame();
        }
    // Not reached if the routine is stopped, so the flag stays true and the next OnShown starts
    // over.
    isSearching_ = false;
}
void UIFieldPartyPartIvite::ClearAll() {
    searchRoutine.Stop();
    UIUtility::DeleteObjects(cellList);
}

void UIFieldPartyPartIvite::ActionRequestInvite(const FieldPartyMemberInfo& member) {
    Invite(member.Name, member.AccountId, {this, &UIFieldPartyPartIvite::OnClickUpdate});
}
void UIFieldPartyPartIvite::Invite(const std::string& name, std::uint32_t accountId, const Callback<>& onFailed) {
    auto& model = FieldPartyModel::Get();
    // Started on the window manager, not on this list. While one invitation is under way, further
    // ones are ignored without calling onFailed.
    if (const auto manager = WindowManager::GetInstance(); manager && !model.isInviting())
        manager->Start(model.IESendRequestInvite(name, accountId, onFailed));
}
