/*
 * Declares the window that lists a war group and the cell that shows one member. The window hands
 * its members to the table rows, which fill each cell through Set. A cell needs no way back to the
 * window, since its click goes directly to the war model.
 */
#pragma once
#include "core/WindowIndex.h"
#include "protocol/war_group_member_struct.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class Sprite;
class UIIcon;
class UIItemDataIcon;
class UIWarFieldEffect;
class UIWarSide;

// A member of a war group, with all that he has done; of an enemy also what is left of him and what protects him.
class UIWarPlayerListCell : public NorwendBehaviour {
public:
    using Member = Norwend::Network::mission_protocol::war_group_member_struct;
    // The flag decides only whether the count of living characters and the effect can be seen; the
    // other fields are filled alike for both sides.
    void Set(const Member& member, bool isEnemy);

private:
    void OnClickShowDefenseDeck();

    Bound<Label> playerNameLabel{"playerNameLabel"}, guildNameLabel{"guildNameLabel"}, guildRankLabel{"guildRankLabel"},
        recordLabel{"recordLabel"}, rankingPointLabel{"rankingPointLabel"}, bpLabel{"bpLabel"},
        aliveCharacterCountLabel{"aliveCharacterCountLabel"};
    Bound<UIItemDataIcon> playerIcon{"playerIcon"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
    Bound<Sprite> guildRankIcon{"guildRankIcon"};
    Bound<SceneObject> guildObject{"guildObject"}, aliveCharacterCountObject{"aliveCharacterCountObject"},
        buffEffectObject{"buffEffectObject"};
    Bound<UIWarFieldEffect> buffEffect{"buffEffect"};
    Handler onClick_{"OnClickShowDefenseDeck", this, &UIWarPlayerListCell::OnClickShowDefenseDeck};
    // Set replaces it each time, so a cell that is given another member asks for that member's
    // deck.
    std::uint32_t defensePlayerId_ = 0;
};

// The members of a war group.
class UIWarPlayerListWindow : public WindowBase {
public:
    using Members = std::vector<UIWarPlayerListCell::Member>;
    // The species is in the server's numbering and is converted inside; don't pass a
    // WarModel::Species value.
    void ShowPlayerList(const std::string& groupName, std::uint32_t species, const Members& members);

private:
    void OnClickClose() { Close(); }

    Bound<UIWarSide> group{"group"};
    Bound<CarouselTableView> playerListTableView{"playerListTableView"};
    Template<UIWarPlayerListCell> playerListCell{"playerListCell"};
    BackHandler onClickClose_{"OnClickClose", this, &UIWarPlayerListWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::WarBattleConfirmationWindow}};
    TableRows<UIWarPlayerListCell::Member, UIWarPlayerListCell> rows_;
};
