/*
 * Runs the menu for a field boss and the list of rooms in which it is fought. Setup reads the boss
 * and its difficulties, fills the page and starts the first search; the answer goes to ShowRooms,
 * which hands the rooms to the cells. A cell passes a click back to Enter, while the panel for a
 * new room leads to OnClickCreateBattle. Both take the team from Deck and end in TellIfRefused,
 * which waits for the server. battle_ belongs to the difficulty picked for the preview and has no
 * part in searching or creating rooms.
 */
#include "UIAreaBossMenu.h"

#include <algorithm>

#include "DropItems.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "engine/TextFormat.h"
#include "field/managers/AreaBossManager.h"
#include "masterdata/AreaBossData.h"
#include "masterdata/AreaBossDifficultyData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Bosses.h"
#include "masterdata/lookups/Characters.h"
#include "models/UITextAnalysis.h"
#include "models/card/CardInventoryInfo.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/areaboss_create_setting_struct.h"
#include "protocol/enum_areaboss_penetration_state.h"
#include "protocol/enum_result_state.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/dungeon/UIMinutesLeft.h"
#include "ui/features/formation/UIRegulationInfoWindow.h"
#include "ui/features/formation/UITeamCells.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIOptionSettingToggleGroup.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAreaBossRoomListCell);
COMPONENT(UIAreaBossMenu);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

// ---- A room

void UIAreaBossRoomListCell::Setup(const Room& room, const std::string& difficulty, const Enter& enter) {
    battleId_ = room.battle_instance_id;
    enter_ = enter;
    const auto& [left, most, watchersLeft, watchersMost] = room.join_info;
    labelRoomName->text = room.areaboss_inforamtion.create_player_name;
    labelDiffName->text = difficulty;
    // The room tells its free places, the label shows the taken ones: 3 free of 10 gives 7. The
    // cap keeps the result from going below zero, so 12 free of 10 gives 0.
    labelJoinNowName->text = std::to_string(most - std::min(left, most));
    labelJoinMaxName->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), most);
    const bool isOpen = room.areaboss_inforamtion.penetration_state != enum_areaboss_penetration_state::impossible;
    // The button is grey just when there is a limit and no place is left: 0 of 5 is grey, 0 of 0
    // is not.
    WhyGrey::EnableButton(btnVisit, watchersLeft || !watchersMost, "DIC_WHY_ROOM_WATCHED");  // some have no limit
    // The reason is picked by isOpen alone, so a room that is both closed and full is called
    // closed.
    WhyGrey::EnableButton(btnPenet, left && isOpen, isOpen ? "DIC_WHY_ROOM_FULL" : "DIC_WHY_ROOM_CLOSED");
    // OnExpired leaves the cell with the end label and without its clock. Both are put back here,
    // or a cell set up again for another room would still look finished.
    endLabel->SetActive(false);
    labelRemainTime->GetObject().SetActive(true);
    labelRemainTime->OnExpired = {this, &UIAreaBossRoomListCell::OnExpired};
    labelRemainTime->Set(room.end_unixtime);
}
void UIAreaBossRoomListCell::OnExpired() {
    labelRemainTime->GetObject().SetActive(false);
    endLabel->SetActive(true);
    UIUtility::EnableButton(btnVisit, false);
    UIUtility::EnableButton(btnPenet, false);
}

// ---- The menu

void UIAreaBossMenu::OpenFor(std::uint32_t bossCode) {
    WindowManager::CreateAndOpen<UIAreaBossMenu>([bossCode](UIAreaBossMenu& window) { window.Setup(bossCode); });
}
void UIAreaBossMenu::OnShown() {
    WindowBase::OnShown();
    Follow(BattleFormationModel::GetBattleFormationModel().OnReceiveInfo, &Me::OnReceiveInfo);
}
void UIAreaBossMenu::Setup(std::uint32_t bossCode) {
    areaBossCode_ = bossCode;
    difficulties_ =
        AllRows(LegendaryBossTableHelper::AreaBossDifficultyTable(), &Difficulty::legendaryBossCode, bossCode);
    // ShowBoss dereferences the boss row and the manager and takes the first difficulty without
    // asking, so the window closes here if one of the three is missing.
    if (!LegendaryBossTableHelper::GetAreaBossData(bossCode) || !AreaBossManager::GetInstance() ||
        difficulties_.empty())
        return Close();
    ShowBoss();
    ShowDeck();
    if (!Deck())
        BattleFormationModel::GetBattleFormationModel().RequestInfo();
    OnClickCloseCreateRoom();
    OnClickResetFilter();
    ShowRooms({});
    noRooms->SetActive(false);  // nobody knows yet
    OnClickStartFilter();
}
void UIAreaBossMenu::ShowBoss() {
    const auto& boss = *LegendaryBossTableHelper::GetAreaBossData(areaBossCode_);
    const auto character = CharacterTableHelper::GetCharacterData(boss.libraryCode);
    const auto person = character ? character->personData : nullptr;
    auto& manager = *AreaBossManager::GetInstance();
    manager.CurrentBossCode = areaBossCode_;
    manager.CurrentBossname = character ? character->name.Str() : "";
    labelBossName->text = manager.CurrentBossname;
    labelBossDescription->text = UITextAnalysis::Analysis(boss.description.Str());
    textureBoss->GetObject().SetActive(person && person->icon);
    if (person && person->icon) {
        // A copy, since the type is changed for this picture and the row itself must stay as it
        // is.
        NorwendData::IconData picture = *person->icon;
        picture.type = GameSettingsHelper::DailyBossIconType();
        textureBoss->Set(picture);
    }
    popDiffList->Clear();
    for (const auto& difficulty : difficulties_)
        popDiffList->AddItem(difficulty->name.Str());
    popDiffList->SetValue(difficulties_.front()->name.Str(), false);
    ShowDifficulty(0);
    // The first choice of the filter is all of them.
    const auto name = [this](UIOptionSettingToggleGroup& group, std::size_t first) {
        for (std::size_t i = 0; first + i < group.toggles.size(); ++i) {
            auto& choice = group.toggles[first + i].GetObject();
            choice.SetActive(i < difficulties_.size());
            if (i < difficulties_.size())
                choice.FindBelow<Label>(true)->text = difficulties_[i]->name.Str();
        }
    };
    // The filter's value is therefore one more than the index into difficulties_, and RequestRooms
    // takes one off. In the panel for a new room, value and index are the same.
    name(*groupFilterDiff, 1);
    name(*groupCreateRoomDiff, 0);
}
void UIAreaBossMenu::OnChangeDiff() {
    if (const int index = popDiffList->SelectedIndex(); index >= 0)
        ShowDifficulty(static_cast<std::size_t>(index));
}
void UIAreaBossMenu::ShowDifficulty(std::size_t index) {
    // `index` must lie within difficulties_. The battle is kept for the enemy info and the team
    // editor, which both do nothing without it.
    battle_ = BattleTableHelper::GetBattleTableData(difficulties_[index]->battleCode);
    DropItems(battle_).ShowIn(iconDrops);
}
void UIAreaBossMenu::OnClickEnemyInfo() {
    if (battle_)
        UIRegulationInfoWindow::OpenRegulationInfoWindow(battle_, labelBossName->text);
}

// ---- The team

std::optional<PlayerPrefsFormationData> UIAreaBossMenu::Deck() const {
    // A valid team saved for this boss comes first, then the player's active one. The latter is
    // wrapped for the occasion and not saved; if there is none either, callers get nothing and
    // must check.
    const auto manager = AreaBossManager::GetInstance();
    const auto deck = manager ? manager->GetFormationData(areaBossCode_) : std::nullopt;
    if (deck && deck->IsValid())
        return deck;
    const auto own = BattleFormationModel::GetBattleFormationModel().GetActiveFormationTeam();
    return own ? std::optional(PlayerPrefsFormationData(areaBossCode_, "", *own)) : std::nullopt;
}
void UIAreaBossMenu::ShowDeck() {
    if (const auto deck = Deck())
        formation->Show(*deck);
    else
        formation->Clear();
}
void UIAreaBossMenu::OnReceiveInfo(const Shared<Formation>& /*own*/) {
    ShowDeck();
}
void UIAreaBossMenu::OnClickTeamEdit() {
    const auto& manager = *AreaBossManager::GetInstance();
    const auto deck = Deck();
    if (!deck || !battle_)
        return;
    const auto team = Shared<Formation>::Make(AreaBossManager::PlayerPrefsFormationToBattleFormation(*deck));
    // Holds the code by value: this window is closed below, and the way back opens a new one.
    const auto comeBack = [code = areaBossCode_] { OpenFor(code); };
    WindowManager::ShowCharacterWindow([=, name = manager.CurrentBossname, battle = battle_](CharacterWindow& window) {
        window.teams->ShowAreaBossFormation(team, name, battle);
        window.ActionOnClose = WayBack::To({&window, comeBack});
    });
    Close();
}

// ---- The rooms. The server is asked for them only every half minute.

void UIAreaBossMenu::OnFrame() {
    updateReclickTime_ = std::max(updateReclickTime_ - Time::Delta(), 0.0f);
    UIUtility::EnableButton(btnUpdate, updateReclickTime_ <= 0);
    // Rounded up for the reader: 29.4 seconds show as 30 and 0.4 as 1. At 0 the number is left
    // off.
    const int left = static_cast<int>(updateReclickTime_) + 1;
    btnUpdateLabel->text =
        TextOf("DIC_AREABOSS_MENU_BTN_UPDATE") + (updateReclickTime_ > 0 ? " " + std::to_string(left) : "");
}
void UIAreaBossMenu::SearchRooms() {
    // A search under way is not interrupted, so a filter started meanwhile has no effect on it.
    if (searching_.IsRunning())
        return;
    updateReclickTime_ = timeReclickUpdateBtn;
    searching_ = Start(RequestRooms());
}
Routine UIAreaBossMenu::RequestRooms() {
    // Value 2 means difficulties_[1]. A value past the end is treated like 0.
    const auto chosen = static_cast<std::size_t>(groupFilterDiff->Value());  // 0: all
    const std::uint32_t difficulty =
        chosen && chosen <= difficulties_.size() ? difficulties_[chosen - 1]->difficulty : 0;
    const auto answer =
        AreaBossManager::AskBattles(areaBossCode_, static_cast<std::uint32_t>(groupFilterPenerate->Value()), difficulty,
                                    groupFilterIgnore->Value() > 0);
    co_await answer;
    // After a failure the old list stays on the screen.
    if (answer.Worked())
        ShowRooms(std::get<1>(*answer));
}
void UIAreaBossMenu::ShowRooms(Rooms rooms) {
    // The room with the most time left comes first: ends at 300, 500 and 300 become 500, 300, 300,
    // and the two equal ones keep the order in which they came.
    std::stable_sort(rooms.begin(), rooms.end(),
                     [](const auto& a, const auto& b) { return a.end_unixtime > b.end_unixtime; });
    // Must be asked before the list is moved away below.
    noRooms->SetActive(rooms.empty());
    rooms_.Show(
        *carouselViewRoom, roomCellTemplate, std::move(rooms),
        [this](UIAreaBossRoomListCell& cell, const auto& room) {
            // Found by its number, not by position. A room whose difficulty is unknown here is
            // still listed, with no name for it.
            const auto difficulty = std::find_if(difficulties_.begin(), difficulties_.end(), [&](const auto& row) {
                return row->difficulty == room.areaboss_inforamtion.difficulty;
            });
            cell.Setup(room, difficulty == difficulties_.end() ? "" : (*difficulty)->name.Str(), {this, &Me::Enter});
        },
        true);
}

void UIAreaBossMenu::OnClickOpenFilter() {
    objRootFilter->SetActive(true);
}
void UIAreaBossMenu::OnClickCloseFilter() {
    objRootFilter->SetActive(false);
}
void UIAreaBossMenu::OnClickStartFilter() {
    OnClickCloseFilter();
    SearchRooms();
}
void UIAreaBossMenu::OnClickResetFilter() {
    for (auto* group : {&groupFilterPenerate, &groupFilterIgnore, &groupFilterDiff})
        (*group)->SetValue(0);
}

// ---- Into one. The server leads into the battle; the boss may leave a card.

void UIAreaBossMenu::OnClickOpenCreateRoom() {
    groupCreateRoomPenerate->SetValue(0);
    groupCreateRoomDiff->SetValue(0);
    objRootCreateRoom->SetActive(true);
}
void UIAreaBossMenu::OnClickCloseCreateRoom() {
    objRootCreateRoom->SetActive(false);
}
void UIAreaBossMenu::WarnOfCards(const std::function<void()>& enter) {
    const auto& inventory = ItemInventoryModel::Get();
    // A full inventory asks first: with a limit of 50, 49 cards go straight in and 50 bring up the
    // question. `enter` may thus run much later or not at all.
    if (inventory.CardInventoryDic.size() < inventory.CardLimit)
        enter();
    else
        CommonDialogManager::Open_YesNo(TextOf("DIC_AREABOSS_WORNING_BATTLE"), {this, enter},
                                        {this, &Me::OnClickCloseCreateRoom});
}
void UIAreaBossMenu::OnClickCreateBattle() {
    WarnOfCards([this] {
        OnClickCloseCreateRoom();
        // Read inside the callback, so that team and choice are those at the time when the
        // question is answered.
        const auto deck = Deck();
        const auto chosen = static_cast<std::size_t>(groupCreateRoomDiff->Value());
        if (!deck || chosen >= difficulties_.size())
            return;
        const areaboss_create_setting_struct setting{areaBossCode_, difficulties_[chosen]->difficulty,
                                                     static_cast<std::uint32_t>(groupCreateRoomPenerate->Value())};
        Start(TellIfRefused(AreaBossManager::CreateBattle(setting, *deck)));
    });
}
void UIAreaBossMenu::Enter(std::uint32_t battleId, bool onlyWatches) {
    const auto deck = Deck();
    if (!deck)
        return;
    // Who only watches isn't asked about cards. For a fighter the deck is copied into the
    // callback, so the team is the one he had when he clicked.
    if (onlyWatches)
        Start(TellIfRefused(AreaBossManager::WatchBattle(battleId, *deck)));
    else
        WarnOfCards([=, this] { Start(TellIfRefused(AreaBossManager::JoinBattle(battleId, *deck))); });
}
Routine UIAreaBossMenu::TellIfRefused(Norwend::Models::Answer entry) {
    // `entry` is taken by value, so the routine keeps it while it waits. Success needs nothing
    // more here; a refusal for the locked status has its own text, and the others share one.
    co_await entry;
    entry.Worked({{enum_result_state::error_injustice_status, "DIC_AREABOSS_ERROR_STATUS_LOCKED"}},
                 "DIC_AREABOSS_ERROR_BATTLE");
}
