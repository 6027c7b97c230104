#pragma once
#include "core/WindowIndex.h"
#include "core/constants/UIRaceIconRace.h"
#include "models/IFilter.h"
#include "models/mail/PresentModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class Toggle;
class UIFilterButton;
class UIInventorySortButton;
class UIItemDataIcon;
class UIRarityStarsTable;

// One present, or what has become of it.
class UIPresentItemCell : public NorwendBehaviour {
public:
    using Present = Shared<Norwend::Models::PresentInfo>;
    void SetUp(const Present& info);

private:
    void ShowRemainingTime();
    void ShowEnd(const char* format, const std::optional<DateTime>& date, const Color& color);
    void OnClickReceiveButton();

    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<UIRarityStarsTable> animaStars{"animaStars"};  // which their icons leave out
    Bound<Label> nameLabel{"nameLabel"}, descriptionLabel{"descriptionLabel"}, countLabel{"countLabel"};
    Bound<Label> termLabel{"termLabel"}, remainTimeLabel{"remainTimeLabel"}, receivedDateLabel{"receivedDateLabel"};
    Bound<Button> receiveButton{"receiveButton"};
    Setting<int> lessDay{"lessDay", 3};  // so few days are a warning
    Setting<Color> remainTimeColor{"remainTimeColor"}, lessRemainTimeColor{"lessRemainTimeColor"},
        receivedDateColor{"receivedDateColor"}, disposedDateColor{"disposedDateColor"};
    Handler onClickReceiveButton_{"OnClickReceiveButton", this, &UIPresentItemCell::OnClickReceiveButton, Absent};
    Present presentInfo;
};

// What has been put aside for the player, and what he has taken of it lately.
class UIPresentBoxWindow : public WindowBase {
public:
    enum class ListMode { ALL, LIMITED, UNLIMITED, LOG };
    struct FilterContitions : Norwend::Models::FilterRecord<FilterContitions> {
        bool IsAllEquipment = true;
        bool IsAllRarity = true;
        std::vector<UIRaceIconRace> EquipmentRaces;
        std::vector<std::int32_t> Rarity;
        bool IsAllOther = true;  // what is no equipment

        bool Passes(const Norwend::Models::PresentInfo& present) const;
        bool operator==(const FilterContitions&) const = default;
    };

    void Open() override;

private:
    using PresentModel = Norwend::Models::PresentModel;
    using Present = UIPresentItemCell::Present;

    void OnWake() override;
    void OnShown() override;
    void SetUp();
    ListMode CurrentListListMode() const;
    void RefleshList();
    std::vector<Present> PresentsOf(ListMode mode) const;
    void SortPresentList(std::vector<Present>& list) const;
    void OnChangeTab();
    void OnPresentListUpdated(std::uint32_t status);
    void OnPresentReceived(std::uint32_t result, const PresentModel::List& receivedList);
    void TellReceived(const PresentModel::List& receivedList);
    void OnReceiveAllButton();
    void OnClickFIlter();
    void OnFilterClosed(WindowBase& window);
    void OnSortButtonChange();
    void OnClickSortOrderChange();
    void OnClickClose();

    BoundList<Toggle> receiveModeTabs{"receiveModeTabs", 4};  // in the order of ListMode
    Bound<CarouselTableView> presentTable{"presentTable"};
    Template<UIPresentItemCell> itemCellBase{"itemCellBase"};
    Bound<Button> receiveAllButton{"receiveAllButton"};
    Bound<Label> messageLabel{"messageLabel"}, countLabel{"countLabel"}, noPresentLabel{"noPresentLabel"};
    Bound<UIInventorySortButton> sortButton{"sortButton"};
    Bound<UIFilterButton> filterButton{"filterButton"};
    using Me = UIPresentBoxWindow;
    Handler onChangeTab_{"OnChangeTab", this, &Me::OnChangeTab, Absent},
        onReceiveAll_{"OnReceiveAllButton", this, &Me::OnReceiveAllButton, Absent},
        onClickFilter_{"OnClickFIlter", this, &Me::OnClickFIlter, Absent},
        onSort_{"OnSortButtonChange", this, &Me::OnSortButtonChange, Absent},
        onSortOrder_{"OnClickSortOrderChange", this, &Me::OnClickSortOrderChange, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                        FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar}};

    std::vector<Present> currentPresentList;
    TableRows<Present, UIPresentItemCell> rows_;
    CommunicationWaiting::Hold waiting_;
    int answers_ = 0;  // that may be refusals
};

// Shows the one present that the player has just taken.
class UIPresentReceivedWindow : public WindowBase {
public:
    void SetUp(const Norwend::Models::PresentInfo& info);

private:
    void OnClickClose();
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> nameLabel{"nameLabel", Absent}, countLabel{"countLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIPresentReceivedWindow::OnClickClose};
};
