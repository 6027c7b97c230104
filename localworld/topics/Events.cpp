#include "masterdata/lookups/Events.h"

#include <utility>

#include "localworld/Blocks.h"
#include "localworld/Days.h"
#include "localworld/DeveloperCommand.h"
#include "localworld/FirstSteps.h"
#include "localworld/OwnFlags.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/EventBonusData.h"
#include "masterdata/EventBonusItemData.h"
#include "masterdata/EventBossData.h"
#include "masterdata/EventBossRewardData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "protocol/event_bonus_info.h"
#include "protocol/eventboss_event_detail_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What events give for each day that somebody comes, and how far he is with their bosses.
class Events : public Topic {
public:
    explicit Events(Players& players) : Topic(players, "event") {
        On(&DispatcherServer::C2A_end_area_initialize, &Events::NoteToday);
        On(&DispatcherServer::C2A_request_get_event_bonus, &Events::OnBonus);
        On(&DispatcherServer::C2A_request_view_event_bonus, &Events::OnViewBonus);
        On(&DispatcherServer::C2A_request_eventboss_information, &Events::OnBosses);
        On(&DispatcherServer::debugcommand, &Events::OnCommand);
        players.OnWin.Add(this, &Events::OnWin);
        Line("tomorrow [DAYS]", "events give something to everybody when he next comes to the field",
             &Events::BeginDay);
    }

private:
    static constexpr int kCodeBits = 32;  // of a gift that is due: the event; above them the day

    // Each time counts as so many days.
    void BeginDay(std::istream& rest) {
        std::int64_t days = 1;
        rest >> days;
        skipped_ = days - 1;
        days_.BeginNext();
    }

    // A newcomer has enough to look at: they begin with his second day. What a day brings is due until he is shown it,
    // whenever that is.
    void NoteToday(Player& player) {
        auto& notes = player.belongings.flags[OwnFlags::kEvents];
        if (!FirstSteps::HasSettledIn(player))
            return days_.NoteFirst(notes[OwnFlags::kLastDay]);
        if (!days_.NoteToday(notes[OwnFlags::kLastDay]))
            return;
        notes[OwnFlags::kDays] += 1 + std::exchange(skipped_, 0);
        const std::uint32_t day = DayOf(player);
        for (const auto& [code, event] : WorldTables().EventBonusTable)
            if (GiftOn(*event, day))
                player.belongings.flags[OwnFlags::kGiftsDue][std::uint64_t{day} << kCodeBits | code] = 1;
    }
    // As long as he has something to learn he is shown one at a time. His client asks for the next one when he is back
    // in the field.
    void OnBonus(Player& player) {
        NoteToday(player);
        auto& due = player.belongings.flags[OwnFlags::kGiftsDue];
        std::vector<event_bonus_info> shown;
        const bool hasTime = FirstSteps::HasTimeForGifts(player);
        while (hasTime && !due.empty() && (shown.empty() || !FirstSteps::IsLearning(player))) {
            const std::uint64_t next = due.extract(due.begin()).key();
            if (const auto event = WorldTables().EventBonusTable.Find(static_cast<std::uint32_t>(next)))
                shown.push_back(Give(player, *event, static_cast<std::uint32_t>(next >> kCodeBits)));
        }
        player.sender.A2C_response_get_event_bonus(0, hasTime && due.empty() ? Days::SecondsLeft() : 0, shown);
    }
    static event_bonus_info Give(Player& player, const NorwendData::EventBonusData& event, std::uint32_t day) {
        event_bonus_info bonus{event.code, day, {}, {}};
        if (const auto gift = GiftOn(event, day))
            for (const auto& item : GiveRewards(player, {{gift->itemCode, gift->itemCount}}))
                bonus.items.push_back({item.itemcode, item.count});
        return bonus;
    }
    void OnViewBonus(Player& player) {
        const std::uint32_t day = DayOf(player);
        std::vector<event_bonus_info> bonuses;
        for (const auto& [code, event] : WorldTables().EventBonusTable)
            if (const std::uint32_t seen = CountsAllDays(*event) ? day : LastGiven(player, code, day);
                IsOn(*event, seen))
                bonuses.push_back({code, seen, {}, {}});
        player.sender.A2C_response_get_event_bonus(0, Days::SecondsLeft(), bonuses);
    }

    // What is still due isn't his yet.
    static std::uint32_t LastGiven(Player& player, std::uint32_t event, std::uint32_t day) {
        const auto& due = player.belongings.flags[OwnFlags::kGiftsDue];
        while (due.contains(std::uint64_t{day} << kCodeBits | event))
            --day;
        return day;
    }
    static std::uint32_t DayOf(Player& player) {  // from 1; 0: none has given him anything yet
        return static_cast<std::uint32_t>(player.belongings.flags[OwnFlags::kEvents][OwnFlags::kDays]);
    }
    // Those that count days in all never end, and begin with 1; a calendar begins with 0.
    static bool CountsAllDays(const NorwendData::EventBonusData& event) { return event.eventBonusType == 2; }
    static Ptr<const NorwendData::EventBonusItemData> GiftOn(const NorwendData::EventBonusData& event,
                                                             std::uint32_t day) {
        return Norwend::Zoz::FirstRow(WorldTables().EventBonusItemTable.Find(event.bonusItemDataCode),
                                      &NorwendData::EventBonusItemData::arrivalNumber,
                                      CountsAllDays(event) ? day : day - 1);
    }
    static bool IsOn(const NorwendData::EventBonusData& event, std::uint32_t day) {
        return day && (CountsAllDays(event) || GiftOn(event, day));
    }

    // "event bonus CODE DAY": his next login is that day of the event, and of all others.
    void OnCommand(Player& player, const std::string& text) {
        const DeveloperCommand command(text);
        if (!command.Is("event bonus", 2))
            return;
        const auto event = WorldTables().EventBonusTable.Find(command.Number(0));
        auto& notes = player.belongings.flags[OwnFlags::kEvents];
        notes[OwnFlags::kLastDay] = 1;  // long ago
        player.belongings.flags[OwnFlags::kGiftsDue].clear();
        notes[OwnFlags::kDays] = command.Number<std::int64_t>(1) - (event && event->eventBonusType == 2 ? 1 : 0);
    }

    // ---- Bosses. So many of its kind draw one out, which is the next that he meets; after the last number of the list
    // they are counted anew; without any number nothing draws it out. Whoever isn't new here has defeated the first one
    // of each event some times already.
    struct Hunt {
        std::int64_t &enemies, &bosses;
    };
    Hunt HuntFor(Player& player, const NorwendData::EventBossData& boss, bool isFirst) const {
        auto& notes = player.belongings.flags[OwnFlags::kEventBosses];
        const std::uint64_t enemies = boss.bossCode * 2, bosses = enemies + 1;
        const std::int64_t next = players.newcomersArePoor ? 0 : boss.triggerCountList.Get(0);
        return {notes.try_emplace(enemies, isFirst ? next : next / 2).first->second,
                notes.try_emplace(bosses, FelledBefore(isFirst)).first->second};
    }
    std::int64_t FelledBefore(bool isFirst) const { return isFirst && !players.newcomersArePoor ? 4 : 0; }
    static std::int64_t NextTrigger(const NorwendData::EventBossData& boss, const Hunt& hunt) {
        const auto& counts = boss.triggerCountList;
        return counts.Get(static_cast<std::size_t>(hunt.bosses) % counts.size());
    }
    void OnWin(Player& player, std::uint64_t monster) {
        const auto unit = Blocks::FindUnit(player, static_cast<std::uint32_t>(monster));
        if (!unit)
            return;
        const auto isOfItsKind = [&](const NorwendData::EventBossData& boss) {
            if (boss.triggerCountList.empty())
                return false;
            const auto battle = WorldTables().BattleTable.Find(static_cast<std::uint32_t>(boss.bossCode));
            return battle && battle->fieldNpcCode == static_cast<std::uint32_t>(unit->TypeID);
        };
        for (const auto& [code, bosses] : WorldTables().PartialData2->EventBossTable)
            for (const auto& boss : bosses)
                if (isOfItsKind(boss))
                    Count(player, boss, &boss == &*bosses.begin());
    }
    void Count(Player& player, const NorwendData::EventBossData& boss, bool isFirst) const {
        const Hunt hunt = HuntFor(player, boss, isFirst);
        if (hunt.enemies < NextTrigger(boss, hunt)) {
            ++hunt.enemies;
            return;
        }
        ++hunt.bosses;
        if (static_cast<std::size_t>(hunt.bosses) % boss.triggerCountList.size() == 0)
            hunt.enemies = 0;
        std::vector<ScoreStep> steps;
        for (const auto& row : WorldTables().PartialData2->EventBossRewardTable.Find(boss.rewardCode))
            if (row.bossDestroyCount > FelledBefore(isFirst))
                steps.push_back({row.bossDestroyCount, {{row.itemCountData->code, row.itemCountData->count}}});
        SendReached(player, ScoreList::EventBoss, static_cast<std::uint32_t>(boss.bossCode),
                    static_cast<std::uint64_t>(hunt.bosses), steps,
                    "For the festival's bosses: " + boss.bossName.Str());
    }
    void OnBosses(Player& player, std::uint32_t wanted) {
        std::vector<eventboss_event_detail_struct> events;
        for (const auto& [code, bosses] : WorldTables().PartialData2->EventBossTable) {
            if (wanted && wanted != code)
                continue;
            eventboss_event_detail_struct event{code, {}};
            for (const auto& boss : bosses) {
                if (boss.triggerCountList.empty())
                    continue;
                const Hunt hunt = HuntFor(player, boss, &boss == &*bosses.begin());
                event.eventbosses.push_back({boss.bossCode, static_cast<std::uint64_t>(hunt.enemies),
                                             static_cast<std::uint64_t>(NextTrigger(boss, hunt)),
                                             static_cast<std::uint64_t>(hunt.bosses)});
            }
            events.push_back(event);
        }
        player.sender.A2C_response_eventboss_information(events);
    }

    Days days_;
    std::int64_t skipped_ = 0;
};
TOPIC(Events);

}  // namespace LocalWorld
