/*
 * Pairs a list of small character cells with a detail area for one character. SetInfo is the only
 * public method declared here and takes the player's protocol record; the private methods then
 * pass shared character objects among themselves. A tap on a cell reaches SetDisplayCharacter
 * through OnTapCell, while sorting, ordering and filtering have handlers of their own. The
 * complete set is held apart from the rows of the table.
 */
#pragma once
#include "core/WindowIndex.h"
#include "protocol/Forward.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

// Declared by name only, since they serve here just as template arguments. Code that reaches
// through one of these Bound fields needs the full header of its type.
class CharacterSortButton;
class ScrollView;
class UIAvatarComponent;
class UICharacterStats;
class UIFilterButton;
class UIRarityStarsTable;

// The characters of a player, as his profile has told them, and what each can do.
class UIUserInformationCharacterWindow : public WindowBase {
public:
    void SetInfo(const Norwend::Network::mission_protocol::field_player_information_struct& player);

private:
    using Me = UIUserInformationCharacterWindow;
    using Character = Norwend::Models::CharacterInventoryInfo;

    void ShowList(const Shared<Character>& active);
    void ShowCell(UICharacterCellSmall& cell, const Shared<Character>& character);
    // The cell carries its character, so a tap needs no index into the list and doesn't depend on
    // how it is sorted or filtered.
    void OnTapCell(UICharacterCellBase& cell) { SetDisplayCharacter(cell.characterInfo); }
    void SetDisplayCharacter(const Shared<Character>& character);
    void BuildAvatar(const Character& character);
    void OnSortButtonChange();
    void OnChangeSortOrder();
    void OnClickOpenFilterWindow();
    void OnFilterClosed(WindowBase& window);
    int CountFiltered();
    void OnClickClose();

    Bound<CharacterSortButton> characterSortButton{"characterSortButton"};
    Bound<UIFilterButton> filterButton{"filterButton"};
    Bound<ScrollView> characterThumbnailScroll{"characterThumbnailScroll"};
    Bound<CarouselTableView> smallCelltableView{"smallCelltableView"};
    Template<UICharacterCellSmall> smallCharacterCellBase{"smallCharacterCellBase"};
    Bound<Label> characterNameLabel{"characterNameLabel"}, cvLabel{"cvLabel"};
    Bound<UIRarityStarsTable> rarityStarsTable{"rarityStarsTable"};
    Bound<UIAvatarComponent> avatarDisplay{"avatarDisplay"};
    Bound<UICharacterStats> characterStats{"characterStats"};
    // These receive `this` before rows_, characters_ and activeCharacterInfo are constructed, so
    // nothing may be called through them until the constructor has finished.
    Handler onSort_{"OnSortButtonChange", this, &Me::OnSortButtonChange, Absent},
        onOrder_{"OnChangeSortOrder", this, &Me::OnChangeSortOrder, Absent},
        onFilter_{"OnClickOpenFilterWindow", this, &Me::OnClickOpenFilterWindow, Absent};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, WindowIndex::UserInformation, WindowIndex::FieldMenu, WindowIndex::GuildWindow,
         WindowIndex::GuildDetailWindow, WindowIndex::GuildRequestWindow, WindowIndex::GuildMemberWindow,
         WindowIndex::FriendWindow, WindowIndex::ColosseumEventRankingWindow,
         WindowIndex::LegendaryBossPartyPreparationWindow, WindowIndex::CharacterLibraryDetailWindow}};

    TableRows<Shared<Character>, UICharacterCellSmall> rows_;
    std::vector<Shared<Character>> characters_;  // all that he has
    // Shared, so the character on display stays alive even when the list is replaced.
    Shared<Character> activeCharacterInfo;
};
