/*
 * Lists recorded battles and lets the player browse, share and inspect them. CreateList picks the
 * kind: the player's own come straight from ColosseumModel, while the world's are requested one
 * class at a time and drawn when the model reports their arrival. Both paths filter battles by
 * menu, turn them into entries and end in Show, which fills the rows and hands them the callbacks
 * for guild sharing and for opening a character. menuType_, seasonId_ and replayMenuType_ hold
 * what the list was opened for, so that it can be rebuilt on the way back from a character.
 */
#include "UIColosseumReplayMenu.h"

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/colosseum/ColosseumKind.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/formation/BattleFormation.h"
#include "protocol/enum_colosseum_type.h"
#include "protocol/enum_result_state.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/colosseum/UIColosseumReplayMenuCell.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIColosseumReplayMenu);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Kind = Norwend::Network::mission_protocol::enum_colosseum_type;
using Error = Norwend::Network::mission_protocol::enum_result_state;
using Ranks = ColosseumRankingTableHelper;

// menuType_ and seasonId_ are set before CreateList, which reads both to choose the season, its
// classes and the text for an empty list. The arguments are captured by value, so the callback
// doesn't depend on this call's variables.
void UIColosseumReplayMenu::OpenList(ReplayMenuType kind, MenuType menu, std::uint32_t seasonId) {
    WindowManager::CreateAndOpen<UIColosseumReplayMenu>([=](UIColosseumReplayMenu& window) {
        window.menuType_ = menu;
        window.seasonId_ = seasonId;
        window.CreateList(kind);
    });
}

void UIColosseumReplayMenu::OnShown() {
    auto& model = ColosseumReplayModel::Get();
    Follow(model.OnRcvHistory, &UIColosseumReplayMenu::ShowWorld);
    Follow(model.OnRcvShare, &UIColosseumReplayMenu::OnRcvShare);
    Follow(model.OnLiked, &UIColosseumReplayMenu::ResetButtons);
    Follow(model.OnRcvGuildShare, &UIColosseumReplayMenu::OnRcvGuildShare);
}
// The cache belongs to the shared model and would outlive this window. Once it is cleared,
// ShowWorld finds only what has arrived since.
void UIColosseumReplayMenu::OnHidden() {
    auto& model = ColosseumReplayModel::Get();
    model.worldHistoryCache.clear();
}

// ---- The list

bool UIColosseumReplayMenu::CanDisplayReplayCell(MenuType menu, std::uint32_t type) {
    // Two menus cover two types each: Duel also takes ordermatch, and DuelEvent2 also takes
    // ordermatch_limitation. A menu without a case of its own lets every type through.
    switch (menu) {
        case MenuType::Duel:
            return type == Kind::duel || type == Kind::ordermatch;
        case MenuType::DuelChampion:
            return type == Kind::duel_champion;
        case MenuType::DuelEvent:
            return type == Kind::duel_event;
        case MenuType::DuelEvent2:
            return type == Kind::duel_event2 || type == Kind::ordermatch_limitation;
        default:
            return true;
    }
}

void UIColosseumReplayMenu::CreateList(ReplayMenuType kind) {
    replayMenuType_ = kind;
    const bool isWorlds = kind == ReplayMenuType::WorldHistory;
    // The class with its arrows only matters for the world's battles; the player's own are shown
    // in one list, whatever the class.
    classArea->SetActive(isWorlds);
    CloseGuildShareDialog();
    titleLabel->text = TextOf(isWorlds ? "DIC_COLOSSEUMREPLAY_TITLE_WORLDREPLAY" : "DIC_COLOSSEUM_TITLE_REPLAY");
    const bool isRecorded = ColosseumKind::Of(static_cast<std::uint32_t>(menuType_)).Has(ColosseumKind::Recorded);
    if (emptyLabel)
        emptyLabel->text = TextOf(isWorlds     ? "DIC_COLOSSEUMREPLAY_NONE"
                                  : isRecorded ? "DIC_COLOSSEUMREPLAY_NONE_MINE"
                                               : "DIC_COLOSSEUMREPLAY_NONE_COLOSSEUM");
    // The player's own battles are already in the model, so they are shown at once and no class is
    // set up.
    if (!isWorlds)
        return ShowMine();
    // A seasonId_ of 0 means that no season was asked for, and the one that belongs to the menu is
    // taken.
    const auto season = seasonId_ ? NewDuelSeasonTableHelper::GetSeasonData(seasonId_)
                                  : ColosseumMenuModel::SeasonOf(static_cast<std::uint32_t>(menuType_));
    rankGroupid_ = Ranks::GroupOf(season, static_cast<std::uint32_t>(menuType_));
    // The number of classes serves as the highest rank, so ranks have to run from 1 without gaps.
    // At least 1 is kept for a group with no classes: both arrows then stay on rank 1 and never
    // reach 0.
    maxRank_ = std::max(1u, static_cast<std::uint32_t>(Ranks::GetAll(rankGroupid_).size()));
    RequestRank(1);
}
void UIColosseumReplayMenu::RequestRank(std::uint32_t rank) {
    // Set before the request, because ShowWorld looks up the answer under rank_.
    rank_ = rank;
    const auto data = Ranks::Get(rankGroupid_, rank);
    rankLabel->text = OrEmpty(data).name.Str();
    if (rankIcon)
        rankIcon->Set(OrEmpty(data).icon);
    // Takes away the rows of the previous class while the answer is on its way. Show turns the
    // empty label on when there are no entries, so the label has to be hidden after this call, not
    // before.
    Show({});
    UIUtility::SetActive(emptyLabel, false);  // not before it is known
    ColosseumReplayModel::Get().RequestColosseumHistoryList(rank, static_cast<std::uint32_t>(menuType_));
}

// Battles of other menus are left out, and so are those for which OfPlayer yields no entry.
void UIColosseumReplayMenu::ShowMine() {
    std::vector<ColosseumReplayEntry> entries;
    for (const auto& battle : ColosseumModel::Get().colosseumHistoryList)
        if (CanDisplayReplayCell(menuType_, battle.type))
            if (auto entry = ColosseumReplayEntry::OfPlayer(battle))
                entries.push_back(std::move(*entry));
    Show(entries);
}
// Runs on every arrival of a history, whichever class it is for. If the player has moved on from
// rank 3 to 4 and only 3 has arrived, nothing is found under 4 and the list stays as it is until
// its own answer comes.
void UIColosseumReplayMenu::ShowWorld() {
    const auto& cache = ColosseumReplayModel::Get().worldHistoryCache;
    const auto found = cache.find(rank_);
    if (replayMenuType_ != ReplayMenuType::WorldHistory || found == cache.end())
        return;
    std::vector<ColosseumReplayEntry> entries;
    for (const auto& battle : found->second)
        if (CanDisplayReplayCell(menuType_, battle.type))
            if (auto entry = ColosseumReplayEntry::OfWorld(battle))
                entries.push_back(std::move(*entry));
    Show(entries);
}
// No filter by menu applies here, so there is always exactly one row, and the empty label goes off
// with it.
void UIColosseumReplayMenu::CreateSingleView(const ColosseumReplayEntry::Battle& battle) {
    replayMenuType_ = ReplayMenuType::SingleHistory;
    classArea->SetActive(false);
    CloseGuildShareDialog();
    titleLabel->text = TextOf("DIC_COLOSSEUM_TITLE_REPLAY");
    Show({ColosseumReplayEntry::OfLastFile(battle)});
}

// Every list ends here. Rows get replayMenuType_ along with their entry and choose their buttons
// by it, so the kind has to be set before this is called.
void UIColosseumReplayMenu::Show(const std::vector<ColosseumReplayEntry>& entries) {
    rows_.Show(
        *scrollTable, cell, entries,
        [this](UIColosseumReplayMenuCell& row, const ColosseumReplayEntry& entry) {
            row.onClickShareWithGuild = {this, &UIColosseumReplayMenu::OpenGuildShareDialog};
            row.onClickCharacter = {this, &UIColosseumReplayMenu::OpenCharacter};
            row.SetData(entry, replayMenuType_);
        },
        ListOf(replayMenuType_, rank_));
    UIUtility::SetActive(emptyLabel, entries.empty());
}

// ---- Sharing

void UIColosseumReplayMenu::OnRcvShare(std::uint32_t result) {
    // A result of 0 is success. Other results bring no message from here, but the buttons are
    // reset either way.
    if (!result)
        CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUMREPLAY_SHARE_SUCCESS"));
    ResetButtons();
}
void UIColosseumReplayMenu::ResetButtons() {
    for (auto* row : GetObject().FindAllBelow<UIColosseumReplayMenuCell>())
        row->ResetButtons();
}

// The id is kept in historyId_ because the send button passes no argument. The input is emptied so
// that a message typed for one battle doesn't turn up with the next.
void UIColosseumReplayMenu::OpenGuildShareDialog(std::uint32_t historyId) {
    historyId_ = historyId;
    guildShareInput->SetValue("");
    guildShareArea->SetActive(true);
}
// Closes without waiting for the answer, which comes later through OnRcvGuildShare. After a
// refusal the player has to open the dialog again and type anew.
void UIColosseumReplayMenu::SendGuildShare() {
    ColosseumReplayModel::Get().ShareWithGuild(historyId_, guildShareInput->Value());
    CloseGuildShareDialog();
}
void UIColosseumReplayMenu::CloseGuildShareDialog() {
    guildShareArea->SetActive(false);
}
void UIColosseumReplayMenu::OnRcvGuildShare(std::uint32_t result) {
    TellRefusal(result, {{Error::error_guild_not_found, "DIC_COLOSSEUMREPLAY_GUILDSHARE_ERROR_FOUND"},
                         {Error::error_guild_already_share_history, "DIC_COLOSSEUMREPLAY_GUILDSHARE_DOUBLE_FAILE"},
                         {Error::error_ngword, "DIC_COLOSSEUMREPLAY_GUILDSHARE_ERROR_NG"},
                         {Error::error_invalid, "DIC_COLOSSEUMREPLAY_GUILDSHARE_ERROR_MAX"}});
}

// ---- Ways out

// One of a deck, among the others; from there the player comes back to the list.
void UIColosseumReplayMenu::OpenCharacter(const ColosseumReplayEntry::Side& side, int place) {
    // A negative place turns into a huge index in this cast, so the one comparison with the size
    // catches both ends. An empty slot has no character to show and is ignored too.
    const auto index = static_cast<std::size_t>(place);
    if (index >= side.team.FormationSlots.size() || side.team.FormationSlots[index].IsEmpty())
        return;
    // Holds copies instead of this, since the list closes below and the way back is only used when
    // the character window closes. OpenList is static and builds a new window from the three
    // values.
    const auto back = [kind = replayMenuType_, menu = menuType_, season = seasonId_] { OpenList(kind, menu, season); };
    // The team is copied because side refers to data kept by a row of this list.
    WindowManager::ShowCharacterWindow([team = side.team, index, back](CharacterWindow& window) {
        window.lists->SetupColosseumCharacterLists(team.FormationSlots[index].Serial, team);
        window.ToggleToStatsTab();
        window.ActionOnClose = WayBack::To({&window, back});
    });
    Close();
}
// Leads back to the colosseum menu of the same type. OpenCharacter calls Close directly instead,
// so going to a character doesn't bring up that menu.
void UIColosseumReplayMenu::OnClickClose() {
    Close();
    const auto comeBack = WayBack::To({this, [this] { UIColosseumMenu::OpenMenu(menuType_); }});
    comeBack(*this);
}
