/*
 * Declares the window for players who could join the guild: found by name, invited, or applying
 * themselves. One table and one label serve all three tabs, so each change of tab fills both anew.
 */
#pragma once
#include "UIGuildMemberCell.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class InputField;
class Toggle;
class UINumberBadgeController;

// Whom the guild could take: players found by their name, those it has invited, and those who have applied.
class UIGuildRequestWindow : public WindowBase {
public:
    void Setup();
    void Close() override;

private:
    using Outsider = UIGuildMemberCell::Outsider;
    // A new entry needs its own toggle in tabs and its own branch in ShowTab, where the last
    // branch takes whatever is neither Apply nor Invite.
    enum Tab { InviteSearch, Invite, Apply };
    void OnShown() override;
    void OnChangeTab();
    void ShowTab(Tab tab, bool fromStart = true);
    void Refresh() { ShowTab(currentTab, false); }
    // The empty text may be null, and then an empty list says nothing unless the guild is full.
    void Show(std::vector<Outsider> rows, UIGuildMemberCell::CellType type, const char* empty, bool fromStart);
    void MarkAsSeen();
    void OnClickSearch();
    Routine Search(std::string name);
    void OnClickClose();

    BoundList<Toggle> tabs{"tabs", 3};  // in the order of Tab
    Bound<CarouselTableView> uiTable{"uiTable"};
    Template<UIGuildMemberCell> baseUiGuildMemberCell{"baseUiGuildMemberCell"};
    Bound<SceneObject> searchInputContainer{"searchInputContainer"};
    Bound<InputField> searchInput{"searchInput"};
    Bound<Button> searchButton{"searchButton"};
    Bound<Label> centerLavel{"centerLavel"};
    Bound<UINumberBadgeController> applyNumberBadgeController{"applyNumberBadgeController"};
    using Me = UIGuildRequestWindow;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab, Absent};
    Handler onClickSearch_{"OnClickSearch", this, &Me::OnClickSearch, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    Tab currentTab = InviteSearch;
    // Kept while other tabs are shown, so coming back needs no new search.
    std::vector<Outsider> searchInfoList;
    // Tells a list that is empty because nobody has searched yet from a search that found no one.
    bool hasSearched_ = false;
    TableRows<Outsider, UIGuildMemberCell> rows_;
};
