/*
 * Declares the window for recorded battles, which works in three modes: the player's own, the
 * world's by class, or a single one. OpenList is the way in for the first two and sets the menu
 * and season before CreateList; CreateSingleView needs neither. Everything shown goes through
 * Show, and the arrows act through RequestRank, which asks for another class.
 */
#pragma once
#include "core/WindowIndex.h"
#include "ui/features/colosseum/ColosseumReplayEntry.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/widgets/TableRows.h"

class InputField;
class UIColosseumReplayMenuCell;
class UIIcon;

// Recorded battles: the player's own, or those that others share, of one class of a season at a time.
class UIColosseumReplayMenu : public WindowBase {
public:
    using MenuType = UIColosseumMenu::MenuType;
    static void OpenList(ReplayMenuType kind, MenuType menu, std::uint32_t seasonId);
    static bool CanDisplayReplayCell(MenuType menu, std::uint32_t colosseumType);
    // Also switches a window that is already open to another kind, using the menu and season it
    // has.
    void CreateList(ReplayMenuType kind);
    // One battle, whose decks are those of the replay that was read last.
    void CreateSingleView(const ColosseumReplayEntry::Battle& battle);

private:
    void OnShown() override;
    void OnHidden() override;
    // Replaces all rows; an empty list turns on the empty label.
    void Show(const std::vector<ColosseumReplayEntry>& entries);
    void ShowMine();
    void ShowWorld();
    void RequestRank(std::uint32_t rank);
    void OnRcvShare(std::uint32_t result);
    void ResetButtons();
    void OnRcvGuildShare(std::uint32_t result);

    void OpenGuildShareDialog(std::uint32_t historyId);
    void SendGuildShare();
    void CloseGuildShareDialog();
    void OpenCharacter(const ColosseumReplayEntry::Side& side, int place);
    // The arrows go round in a circle. With maxRank_ at 5, left from 1 leads to 5, and right from
    // 5 leads to 1.
    void OnClickLeftArrowButton() { RequestRank(rank_ > 1 ? rank_ - 1 : maxRank_); }
    void OnClickRightArrowButton() { RequestRank(rank_ < maxRank_ ? rank_ + 1 : 1); }
    void OnClickClose();

    // emptyLabel and rankIcon may be missing from the layout, so they are tested before use.
    Bound<Label> titleLabel{"titleLabel"}, rankLabel{"rankLabel"}, emptyLabel{"emptyLabel", Absent};
    Bound<UIIcon> rankIcon{"rankIcon", Absent};
    Bound<SceneObject> classArea{"classArea"}, guildShareArea{"guildShareArea"};
    Bound<InputField> guildShareInput{"guildShareInput"};
    Bound<CarouselTableView> scrollTable{"scrollTable"};
    Template<UIColosseumReplayMenuCell> cell{"cell"};
    using Me = UIColosseumReplayMenu;
    Handler onClickLeft_{"OnClickLeftArrowButton", this, &Me::OnClickLeftArrowButton},
        onClickRight_{"OnClickRightArrowButton", this, &Me::OnClickRightArrowButton},
        sendGuildShare_{"SendGuildShare", this, &Me::SendGuildShare},
        closeGuildShare_{"CloseGuildShareDialog", this, &Me::CloseGuildShareDialog};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
         FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar, WindowIndex::ExpandMap}};
    TableRows<ColosseumReplayEntry, UIColosseumReplayMenuCell> rows_;
    ReplayMenuType replayMenuType_ = ReplayMenuType::MineHistory;
    MenuType menuType_ = MenuType::Duel;
    // Ranks count from 1. A seasonId_ of 0 stands for the menu's own season, and historyId_ is the
    // battle whose guild dialog was opened last.
    std::uint32_t seasonId_ = 0, rankGroupid_ = 0, rank_ = 1, maxRank_ = 1, historyId_ = 0;
};
