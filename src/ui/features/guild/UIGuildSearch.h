/*
 * Declares the guild search with its three lists and the cells in them. A common base shows a
 * guild and opens its details, and each kind of cell adds only its own buttons. UIGuildSearch owns
 * the lists, the paging state and the one GuildApplicant that it hands to all cells.
 */
#pragma once
#include <set>

#include "GuildApplicant.h"
#include "models/guild/GuildRequestInfo.h"
#include "ui/widgets/TableRows.h"

class Button;
class InputField;
class Label;
class Toggle;
class UIGuildCellView;
class UINumberBadgeController;

// A guild in the search's lists, with what the player can do about it.
class UIGuildeCellBase : public NorwendBehaviour {
public:
    using Request = Shared<Norwend::Models::GuildRequestInfo>;
    // Virtual because the search cell also takes a null request, which this version can't.
    virtual void Setup(const Request& request, GuildApplicant& applicant);

protected:
    // Null until Setup has run, so the handlers check it or go through GuildID, which then gives
    // 0.
    Request request_;
    // Belongs to UIGuildSearch and is only borrowed here; the handlers check that it has been set.
    Ref<GuildApplicant> applicant_;
    std::uint32_t GuildID() const;

private:
    void OnClickDetail();
    Bound<UIGuildCellView> cellView{"cellView"};
    Handler onClickDetail_{"OnClickDetail", this, &UIGuildeCellBase::OnClickDetail};
};

// One that was found, or the hint that there are more of them.
class UIGuildSearchCell : public UIGuildeCellBase {
public:
    void Setup(const Request& request, GuildApplicant& applicant) override;  // null: there are more

private:
    void OnClickApply();
    // Exactly one of the two is shown, depending on whether the row has a guild.
    Bound<SceneObject> mainWindow{"mainWindow"}, addDrawWindow{"addDrawWindow"};
    Bound<Button> joinButton{"joinButton"};
    Bound<Label> joinButtonLabel{"joinButtonLabel"};
    Handler onClickApply_{"OnClickApply", this, &UIGuildSearchCell::OnClickApply, Absent};
};

// Where the player has applied.
class UIGuildApplyCell : public UIGuildeCellBase {
private:
    void OnClickApplyDeny();
    Handler onClickApplyDeny_{"OnClickApplyDeny", this, &UIGuildApplyCell::OnClickApplyDeny};
};

// One that invites him.
class UIGuildInviteCell : public UIGuildeCellBase {
private:
    void OnClickInviteApply() { Answer(true); }
    void OnClickInviteDeny() { Answer(false); }
    // Both buttons end here and differ only in the flag that is passed on with the guild's id.
    void Answer(bool accepts);
    Handler onClickInviteApply_{"OnClickInviteApply", this, &UIGuildInviteCell::OnClickInviteApply};
    Handler onClickInviteDeny_{"OnClickInviteDeny", this, &UIGuildInviteCell::OnClickInviteDeny};
};

// The way into a guild: those that there are, the player's applications, and who has invited him.
class UIGuildSearch : public NorwendBehaviour {
public:
    void Setup();

private:
    using Found = Norwend::Network::mission_protocol::guild_search_information_struct;
    using Record = Norwend::Network::mission_protocol::guild_search_data_struct;
    using Request = UIGuildeCellBase::Request;
    // The values are used as indices of both tabs and uiTable, so a change of their order has to
    // be made in those two lists as well.
    enum Tab { Search, Apply, Invite };

    void OnShown() override;
    void OnFrame() override;
    void OnChangeTab();
    void ShowTab(Tab tab);
    // True for a new list or a newly chosen tab, false when rows are added or only drawn again.
    void ShowFound(bool fromStart);
    void ShowApplications();
    void ShowInvitations();
    // Each source brings its own size of page, which stays in force until the next list.
    void SetSearchList(const Found& found, std::uint32_t rowsAPage);
    Routine LoadRecommended();
    Routine SearchByName();
    // Takes the answers to the player's own searches, which end the recommendations; those go to
    // SetSearchList directly.
    void OnFound(const Found& found);
    void OnFoundByWishes(const Found& found);
    void OnOwnRequests();
    void OnInvitations();
    void OnClickSearch() { Start(SearchByName()); }
    void OnClickDetailedSearch();

    BoundList<Toggle> tabs{"tabs", 3};  // in the order of Tab
    BoundList<CarouselTableView> uiTable{"uiTable", 3};
    Bound<ScrollBar> scrollBar{"scrollBar"};
    Bound<SceneObject> searchInputContainer{"searchInputContainer"};
    Bound<InputField> searchInput{"searchInput"};
    // One label for all three tabs, so each of them sets its visibility whenever it draws.
    Bound<Label> centerLavel{"centerLavel"};
    Bound<UINumberBadgeController> inviteBadgeController{"inviteBadgeController"};
    Template<UIGuildSearchCell> searchGuildCell{"searchGuildCell"};
    Template<UIGuildApplyCell> applyGuildCell{"applyGuildCell"};
    Template<UIGuildInviteCell> inviteGuildCell{"inviteGuildCell"};
    Handler onChangeTab_{"OnChangeTab", this, &UIGuildSearch::OnChangeTab, Absent};
    Handler onClickSearch_{"OnClickSearch", this, &UIGuildSearch::OnClickSearch};
    Handler onClickDetailedSearch_{"OnClickDetailedSearch", this, &UIGuildSearch::OnClickDetailedSearch};

    Tab currentTab = Search;
    // The whole list that was found, less the player's own guild. Only the first pages of it are
    // turned into rows.
    std::vector<Record> searchList;
    // Their product is the most guilds that may be shown. Before the first answer it is 0, and
    // since the list is empty then too, 0 < 0 fails and no hint appears.
    std::size_t drawListMax = 0, pageCount = 1;
    bool isAddDraw = false;  // there are more of them
    // Kept so that the load can be stopped when Setup runs again or a search is answered.
    RoutineHandle recommending_;
    EndOfList end_;
    TableRows<Request, UIGuildSearchCell> found_;
    TableRows<Request, UIGuildApplyCell> applications_;
    TableRows<Request, UIGuildInviteCell> invitations_;
    // Holds the ids of those already withdrawn since the tab was last set, so that a redraw
    // doesn't send them twice.
    std::set<std::uint32_t> withdrawn_;  // applications to guilds that are full
    GuildApplicant applicant_{*this};
};
