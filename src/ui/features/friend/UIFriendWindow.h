#pragma once
#include "UIFriendCell.h"
#include "core/WindowIndex.h"
#include "models/OrderedMap.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"

class InputField;
class Toggle;
class UINumberBadgeController;

// The player's friends, those who want to be, and those whom he blocks; and the way to find others.
class UIFriendWindow : public WindowBase {
public:
    enum class TabType { Friends, Search, Requesteds, Requestings, BlackList };
    void Open() override;
    void OnRecvRequestSearchPlayer(
        const std::vector<Norwend::Network::mission_protocol::search_player_struct>& players);

private:
    using Info = UIFriendCell::Info;
    using Friends = OrderedMap<std::uint32_t, Info>;

    void OnWake() override;
    void OnShown() override;
    void OnChangeTab();
    void Show(TabType tab);
    void ShowList(const Friends& friends, const char* emptyText, std::int32_t limit = 0);
    void ShowFound(const std::vector<Info>& found);
    void RefreshFriendCells(const Info& changed);
    void Refresh();
    Routine AskRecommended();
    void OnRecvRequestRecommendPlayers(
        const std::vector<Norwend::Network::mission_protocol::friend_player_information_struct>& players);
    void OnUpdateGuildRequestInfoDict();
    void OnClickSupportButton();
    void OnClickClose();

    BoundList<Toggle> tabs{"tabs", 5};  // in the order of TabType
    Bound<SceneObject> friendSearchCell{"friendSearchCell"};
    Bound<Label> noContentLabel{"noContentLabel"}, listCountLabel{"listCountLabel"};
    Bound<Button> friendSupportButton{"friendSupportButton"};
    Bound<UINumberBadgeController> requestedsBadge{"requestedsBadge"};
    Bound<CarouselTableView> table{"table"};
    Template<UIFriendCell> baseFriendCell{"baseFriendCell"};
    using Me = UIFriendWindow;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab, Absent},
        onClickSupportButton_{"OnClickSupportButton", this, &Me::OnClickSupportButton, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                        FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar}};

    TabType currentTabType = TabType::Friends;
    TableRows<Info, UIFriendCell> rows_;
    std::vector<Info> found_;  // those of the search
    int searches_ = 0;
    RoutineHandle recommending_;
};

// Finds players by their name or their number.
class UIFriendSearchCell : public NorwendBehaviour {
public:
    void Begin() { UpdateSearchType(SearchType::Name); }

private:
    enum class SearchType { Name, ID };
    void UpdateSearchType(SearchType searchType);
    void OnClickSearchModeButton();
    void OnClickNameSearch() { Start(Search()); }
    Routine Search();
    Bound<InputField> searchInput{"searchInput"};
    Bound<Label> searchModeLabel{"searchModeLabel"};
    using Me = UIFriendSearchCell;
    Handler onClickMode_{"OnClickSearchModeButton", this, &Me::OnClickSearchModeButton, Absent},
        onClickSearch_{"OnClickNameSearch", this, &Me::OnClickNameSearch, Absent};
    SearchType currentSearchType = SearchType::Name;
};
