#include "masterdata/lookups/Events.h"

#include <utility>

#include "localworld/Days.h"
#include "localworld/DeveloperCommand.h"
#include "localworld/FirstSteps.h"
#include "localworld/OwnFlags.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "protocol/event_bonus_info.h"
#include "protocol/eventboss_event_detail_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What events give for each day that somebody comes, and how far he is with their bosses.
class Events : public Topic {
public:
    explicit Events(Players& players) : Topic(players, "event") {
        On(&DispatcherServer::C2A_request_get_event_bonus, &Events::OnBonus);
        On(&DispatcherServer::C2A_request_view_event_bonus, &Events::OnViewBonus);
        On(&DispatcherServer::C2A_request_eventboss_information, &Events::OnBosses);
        On(&DispatcherServer::debugcommand, &Events::OnCommand);
        Line("tomorrow [DAYS]", "events give something to everybody when he next comes to the field",
             &Events::BeginDay);
    }

private:
    // Each time counts as so many days.
    void BeginDay(std::istream& rest) {
        std::int64_t days = 1;
        rest >> days;
        skipped_ = days - 1;
        days_.BeginNext();
    }

    // A newcomer has enough to look at: they begin with his second day, and as long as he has something to learn he is
    // shown one at a time. His client asks for the next one when he is back in the field.
    void OnBonus(Player& player, std::uint32_t) {
        auto& notes = player.belongings.flags[OwnFlags::kEvents];
        if (!FirstSteps::HasTimeForGifts(player)) {
            days_.NoteFirst(notes[OwnFlags::kLastDay]);
            return player.sender.A2C_response_get_event_bonus(0, 0, {});
        }
        auto& waiting = waiting_[player.id];
        if (days_.IsAnother(notes[OwnFlags::kLastDay])) {
            notes[OwnFlags::kDays] += 1 + std::exchange(skipped_, 0);
            waiting = BonusesOf(player, true);
        }
        const auto end = FirstSteps::IsLearning(player) && !waiting.empty() ? waiting.begin() + 1 : waiting.end();
        const std::vector<event_bonus_info> shown(waiting.begin(), end);
        waiting.erase(waiting.begin(), end);
        player.sender.A2C_response_get_event_bonus(0, waiting.empty() ? Days::SecondsLeft() : 0, shown);
    }
    void OnViewBonus(Player& player, std::uint32_t) {
        player.sender.A2C_response_get_event_bonus(0, Days::SecondsLeft(), BonusesOf(player, false));
    }
    std::vector<event_bonus_info> BonusesOf(Player& player, bool isGiven) const {
        const auto day = static_cast<std::uint32_t>(player.belongings.flags[OwnFlags::kEvents][OwnFlags::kDays]);
        std::vector<event_bonus_info> bonuses;
        for (const auto& [code, event] : WorldTables().EventBonusTable) {
            const auto days = WorldTables().EventBonusItemTable.Find(event->bonusItemDataCode);
            // The days in all are counted from 1, those of a calendar from 0.
            const std::uint32_t number = event->eventBonusType == 2 ? day : day - 1;
            const auto today = Norwend::Zoz::FirstRow(days, &NorwendData::EventBonusItemData::arrivalNumber, number);
            if (!day || (!today && event->eventBonusType != 2))
                continue;  // it has ended for him
            event_bonus_info bonus{code, day, {}, {}};
            if (isGiven && today)
                for (const auto& item : GiveRewards(player, {{today->itemCode, today->itemCount}}))
                    bonus.items.push_back({item.itemcode, item.count});
            bonuses.push_back(bonus);
        }
        return bonuses;
    }

    // "event bonus CODE DAY": his next login is that day of the event, and of all others.
    void OnCommand(Player& player, const std::string& text) {
        const DeveloperCommand command(text);
        if (!command.Is("event bonus", 2))
            return;
        const auto event = WorldTables().EventBonusTable.Find(command.Number(0));
        auto& notes = player.belongings.flags[OwnFlags::kEvents];
        notes[OwnFlags::kLastDay] = 1;  // long ago
        notes[OwnFlags::kDays] = command.Number<std::int64_t>(1) - (event && event->eventBonusType == 2 ? 1 : 0);
    }

    // He has defeated the first one of each event some times already.
    void OnBosses(Player& player, std::uint32_t wanted) {
        std::vector<eventboss_event_detail_struct> events;
        for (const auto& [code, bosses] : WorldTables().PartialData2->EventBossTable) {
            if (wanted && wanted != code)
                continue;
            eventboss_event_detail_struct event{code, {}};
            for (const auto& boss : bosses) {
                const bool isFirst = event.eventbosses.empty();
                const std::uint64_t next = boss.triggerCountList.Get(0);
                event.eventbosses.push_back({boss.bossCode, isFirst ? next : next / 2, next, isFirst ? 4u : 0u});
            }
            events.push_back(event);
        }
        player.sender.A2C_response_eventboss_information(events);
    }

    Days days_;
    std::map<std::uint32_t, std::vector<event_bonus_info>> waiting_;  // what a player has, but hasn't been shown
    std::int64_t skipped_ = 0;
};
TOPIC(Events);

}  // namespace LocalWorld
