/*
 * Handles taps on the entries of the feed list and keeps track of which quest's auto button is
 * lit. The button of an entry acts on it through ClickActiveFeedButton, while the area around it
 * opens the place it belongs to through OnClickBackGroundButton. Quests take a longer path in
 * ClickQuest: reward, other transition, stop or start of the automatic walk. Select is the one
 * place here that changes selectedActiveQuestFeed, so at most one cell is lit through it.
 */
#include <algorithm>

#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "masterdata/QuestData.h"
#include "models/character/AutoTrainingModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/quest/QuestAutoMove.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTransitions.h"
#include "models/smithing/EquipSmithingModel.h"
#include "models/war/WarModel.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"
#include "protocol/quest_list_flag.h"
#include "ui/features/guild/UIGuildWindow.h"
#include "ui/features/hud/FieldMenuControls.h"
#include "ui/features/hud/UIActiveFeedList.h"
#include "ui/features/hud/UIActiveQuestFeed.h"
#include "ui/features/hud/UIFastForwardMenu.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/windows/UIOneShotFullScreenEffectWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Norwend::EffectID;
using Type = Norwend::Network::mission_protocol::enum_feed_type;
using State = Norwend::Network::mission_protocol::quest_list_flag;
using Status = Norwend::Network::mission_protocol::enum_feed_status;

// ---- The button of an entry

static void Dismiss(const FeedBaseInfo& feed) {
    // Tells the server that the entry is done with. The list itself isn't touched here.
    FeedModel::Get().SendSelectFeed(feed.FeedId, Status::deleted);
}

void UIActiveFeedList::ClickActiveFeedButton(UIActiveFeed& cell, bool fromUIEvent) {
    // A shared copy, so the info lives on even if the cell is given another entry while the tap is
    // handled.
    const auto feed = cell.BaseInfo;
    switch (feed->FeedType) {
        case Type::active_main:
        case Type::active_quest:
        case Type::active_mission:
        case Type::active_daily:
            // The cast is to a reference and throws if the cell is of another class, so entries of
            // these four types must be shown by a UIActiveQuestFeed.
            return ClickQuest(dynamic_cast<UIActiveQuestFeed&>(cell), fromUIEvent);
        case Type::info_raid_get_bounty:
            Dismiss(*feed);
            return WindowManager::CreateAndOpen(WindowIndex::RaidBossListMenu);
        case Type::strength_norwend_facility:
        case Type::strength_norwend_parts:
        case Type::equip_product:
        case Type::educate_character:
            return UIFastForwardMenu::OpenFor(std::dynamic_pointer_cast<FeedTimeFacilityBaseInfo>(feed));
        case Type::support_strength_norwend_facility:
        case Type::support_strength_norwend_parts:
        case Type::support_equip_product:
        case Type::support_educate_character:
            return WindowManager::CreateAndOpen(WindowIndex::SupportWindow);
        case Type::info_war_start_entry:
            Dismiss(*feed);
            return WarModel::Get().OnClickWarStartEntryFeed();
        case Type::info_war_end_matching:
            Dismiss(*feed);
            return WarModel::Get().OnClickWarEndMatching();
        case Type::info_war_start:
            UIOneShotFullScreenEffectWindow::Play(EffectID::WarSeasonStart, true);
            return Dismiss(*feed);
        case Type::info_war_round_start:
            UIOneShotFullScreenEffectWindow::Play(EffectID::WarRoundStart, true);
            return Dismiss(*feed);
        case Type::info_war_round_interval_result:
        case Type::info_war_round_result:
        case Type::info_war_season_result:
            return Dismiss(*feed);
        case Type::info_enigma_result:
            Dismiss(*feed);
            return WindowManager::PerformedToCreateAndWindow<UIGuildWindow>([](UIGuildWindow& guild) { guild.Open(); });
        // Types not named above have no action on the button. The raid appearances are among them
        // and answer to the background instead.
        default:
            return;
    }
}

// A lit button stops the player, who is on his way there.
void UIActiveFeedList::ClickQuest(UIActiveQuestFeed& cell, bool fromUIEvent) {
    const Shared<QuestInfo> quest = cell.Quest();
    if (!quest || quest->Stateflag() == State::cleared)
        return;
    // A reward comes before any walking: the quest is cleared and the list refreshed, and the tap
    // ends there.
    if (quest->IsRewardAtHand()) {
        QuestModel::Get().ClearQuest(*quest);
        return UpdateAllFeedInfo();
    }
    const auto transition = QuestTransitions::GetQuestTransitionType(*quest);
    // Only the automatic walk concerns the buttons here; the other transitions are carried out
    // elsewhere and leave the selection as it is.
    if (transition != QuestTransitionType::AutoMove)
        return QuestTransitions::ExcuteQuestTransitionProcess(transition, *quest);
    // Both must hold for a tap to mean stop. With quest 5 lit and under way, tapping it again
    // stops the player, but tapping quest 7 goes on below, and Select moves the light from 5 to 7.
    if (cell.IsLit() && AutoMoveModel::Get().autoQuestId() == quest->Code()) {
        // Without a field menu there is no switch to turn off, but the quest id is still emptied
        // and the button cancelled.
        if (const auto menu = WindowManager::GetWindow<UIFieldMenu>())
            menu->controls->OnClickAutoMoveOff();
        AutoMoveModel::Get().SetAutoQuestId({});
        return AutoBtnCancel();
    }
    if (quest->QuestData->IsAutoMove())
        QuestAutoMove::SendStartAutoQuestTargetMoveRequest(quest->Code());
    // The warp window is offered for a real tap only. ReActiveQuestFeed passes false and so starts
    // the walk without it.
    if (fromUIEvent)
        QuestAutoMove::OpenWarpWindowFromQuestAutoStart(quest->Code());
    Select(&cell);
}

// ---- All around the button

// Whoever comes to the floors of his Norwend for something that is done takes it at once.
static void OpenWhereItIsMade(const UIActiveFeed& cell) {
    // The info and the finished state are copied at the tap, because the window opens later and
    // the cell may have changed by then. A window of another kind than UINorwendFacilityEdit is
    // left alone.
    const auto collect = [feed = cell.BaseInfo, isDone = cell.IsComplite](WindowBase& window) {
        if (!isDone || !dynamic_cast<UINorwendFacilityEdit*>(&window))
            return;
        // Finished equipment is fetched without naming a facility, training by its serial. What
        // remains is a strengthened facility, for which the view moves to its floor.
        if (feed->FeedType == Type::equip_product)
            EquipSmithingModel::Get().SendRequestGetEquipmentProduct(true);
        else if (feed->FeedType == Type::educate_character)
            AutoTrainingModel::Get().SendRequestTakeTrainingFacility(feed->Serial);
        else
            static_cast<UINorwendFacilityEdit&>(window).ChangeFloorToFacilityExist(feed->Serial);
    };
    WindowManager::ShowGameMenu([collect](UIGameMenu& menu) { menu.OpenMainWindow({&menu, collect}); });
}

// Unlike the button, the background neither dismisses an entry nor starts a walk; it opens the
// list, window or floor where the thing is dealt with.
void UIActiveFeedList::OnClickBackGroundButton(UIActiveFeed& cell) {
    switch (cell.BaseInfo->FeedType) {
        case Type::active_main:
        case Type::active_quest:
        case Type::active_mission:
        case Type::active_daily:
            return OpenQuestsOf(cell.BaseInfo->FeedType);
        case Type::strength_norwend_facility:
        case Type::equip_product:
        case Type::educate_character:
            return OpenWhereItIsMade(cell);
        case Type::strength_norwend_parts:
            return WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenExterior(); });
        case Type::support_strength_norwend_facility:
        case Type::support_strength_norwend_parts:
        case Type::support_equip_product:
        case Type::support_educate_character:
            return WindowManager::CreateAndOpen(WindowIndex::SupportWindow);
        case Type::info_raid_appearance:
        case Type::info_doom_raid_appearance:
        case Type::info_event_raid_appearance:
            return WindowManager::CreateAndOpen(WindowIndex::RaidBattleFeedWindow);
        default:
            return;
    }
}

// ---- The quest that he is on his way to

UIActiveQuestFeed* UIActiveFeedList::CellOf(std::uint32_t questId) const {
    // Cells that are empty or show something other than a quest fail the cast and are passed over.
    // The result is null when the quest has no cell, which callers must expect.
    for (const auto& cell : activeFeedCells)
        if (auto* quest = dynamic_cast<UIActiveQuestFeed*>(cell.Get()))
            if (const auto info = quest->Quest(); info && info->Code() == questId)
                return quest;
    return nullptr;
}
void UIActiveFeedList::Select(UIActiveQuestFeed* cell) {
    // The old cell goes dark first, unless it is the same one. Null is allowed and leaves nothing
    // selected.
    if (selectedActiveQuestFeed && selectedActiveQuestFeed != cell)
        selectedActiveQuestFeed->SwitchDispAutoButtonEffect(false);
    selectedActiveQuestFeed = cell;
    if (!cell)
        return;
    // A newly chosen cell has to learn whether the glow is shown at the moment, since
    // ShowAutoButtonEffect tells only the cell selected at that time.
    cell->SetTemporarilyShowAutoButtonEffect(isGlowShown_);
    cell->SwitchDispAutoButtonEffect(true);
}
void UIActiveFeedList::SelectMoving() {
    auto& walk = AutoMoveModel::Get();
    // A standing player changes nothing. One who walks without a quest, or for a quest that has no
    // cell, clears the selection.
    if (!walk.IsAutoMoving())
        return;
    const auto questId = walk.autoQuestId();
    Select(questId ? CellOf(*questId) : nullptr);
}
void UIActiveFeedList::ReActiveQuestFeed(std::uint32_t questId) {
    // Goes the way of a tap, with all that follows from it: a waiting reward is taken, and a quest
    // already lit and under way is stopped.
    if (auto* cell = CellOf(questId))
        ClickActiveFeedButton(*cell, false);
}
void UIActiveFeedList::ShowAutoButtonEffect(bool isShow) {
    // Remembered even with nothing selected, for the next Select.
    isGlowShown_ = isShow;
    if (selectedActiveQuestFeed)
        selectedActiveQuestFeed->SetTemporarilyShowAutoButtonEffect(isShow);
}

// The server may choose an entry that is still to come.
Routine UIActiveFeedList::SelectWhenThere(std::uint32_t feedId) {
    constexpr float kPatience = 2;
    // Looks before it waits, so an entry already there is chosen in the same frame. With frames of
    // half a second it would look at 0, 0.5, 1, 1.5 and 2 seconds, then give up and leave the
    // selection alone.
    for (float waited = 0; waited <= kPatience; waited += Time::Delta()) {
        const auto found = std::find_if(activeFeedCells.begin(), activeFeedCells.end(), [feedId](const auto& cell) {
            return cell && cell->BaseInfo->FeedId == feedId;
        });
        if (found != activeFeedCells.end()) {
            // An entry that isn't a quest gives null here, which clears the selection.
            Select(dynamic_cast<UIActiveQuestFeed*>(found->Get()));
            co_return;
        }
        co_await NextFrame();
    }
}
void UIActiveFeedList::UpdateGetBountyFeed(QuestInfo& quest) {
    // If the quest is on the list, its cell alone is set up again; otherwise the whole list is
    // refreshed.
    if (auto* cell = CellOf(quest.Code()))
        cell->Setup(UIActiveFeed::Record(cell->BaseInfo));
    else
        UpdateAllFeedInfo();
}
