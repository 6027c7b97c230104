/*
 * Feeds a player's characters with dishes that restore stamina, up to ten meals a day, and hands
 * out a gift with the daily news. Dishes made, tastes found out, the count of meals and the days
 * last noted all live in the player's belongings.flags, while days_ decides whether a new day has
 * begun. OnCooking checks the whole order, then takes the ingredients, and only then feeds
 * anybody, so a refused order costs nothing. OnInformation reports the same flags to the client.
 */
#include <set>
#include <utility>

#include "localworld/Costs.h"
#include "localworld/Days.h"
#include "localworld/FirstSteps.h"
#include "localworld/OwnFlags.h"
#include "localworld/Stamina.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CookingData.h"
#include "masterdata/CookingMaterialGroupData.h"
#include "masterdata/CookingPreferencesData.h"
#include "masterdata/Rows.h"
#include "masterdata/StackItem.h"
#include "protocol/cooking_eat_history_struct.h"
#include "protocol/cooking_make_result_struct.h"
#include "protocol/cooking_make_struct.h"
#include "protocol/daily_announce_info_struct.h"
#include "protocol/enum_result_state.h"
#include "protocol/quest_clear_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The village's kitchen, where a player's people eat what they like or don't; and what its cook has for whoever comes
// back on another day.
class Kitchen : public Topic {
public:
    explicit Kitchen(Players& players) : Topic(players, "kitchen") {
        On(&DispatcherServer::C2A_request_cooking_informaiton, &Kitchen::OnInformation);
        On(&DispatcherServer::C2A_request_cooking, &Kitchen::OnCooking);
        On(&DispatcherServer::C2A_request_daily_announce, &Kitchen::OnAnnounce);
        Line("tomorrow", "everybody can cook again, and hears the news of the day when he next comes to the field",
             &Kitchen::BeginDay);
        LineForConnected("taste", "everybody knows what all his people like", &Kitchen::TellTastes);
    }

private:
    using Tastes = NorwendData::CookingPreferencesData;
    // Under kMade the key is the dish; under kEaten it is the character's base code, and the value
    // holds one bit for each taste.
    static constexpr std::uint64_t kMade = 24, kEaten = 25;  // the categories of flags, as the settings say
    // Keys within this topic's own category of flags: two days and, between them, the number of
    // meals.
    enum Note : std::uint64_t { kDayOfMeals = 1, kMeals, kDayOfNews };

    // Gives a reference into the flags, so OnCooking can raise the count through it. There is no
    // reset at midnight: the first call on a new day notes that day and sets the count back to 0.
    std::int64_t& MealsToday(Player& player) const {
        auto& notes = player.belongings.flags[OwnFlags::kKitchen];
        if (days_.NoteToday(notes[kDayOfMeals]))
            notes[kMeals] = 0;
        return notes[kMeals];
    }
    // Touches no player's notes. They are compared with the new day when he next cooks, asks for
    // information or hears the news.
    void BeginDay() { days_.BeginNext(); }
    void TellTastes(Player& player) {
        // 15 sets all four taste bits, 1 + 2 + 4 + 8.
        for (const auto& [baseCode, tastes] : WorldTables2().CookingPreferencesTable)
            player.belongings.flags[kEaten][baseCode] = 15;
        for (const auto& [food, row] : WorldTables2().CookingTable)
            player.SetFlag(kMade, food, 1);
    }

    void OnInformation(Player& player) {
        std::vector<std::uint32_t> made;
        for (const auto& [food, isMade] : player.belongings.flags[kMade])
            made.push_back(static_cast<std::uint32_t>(food));
        std::vector<cooking_eat_history_struct> eaten;
        for (const auto& [baseCode, tastes] : player.belongings.flags[kEaten])
            eaten.push_back({static_cast<std::uint32_t>(baseCode), static_cast<std::uint32_t>(tastes)});
        player.sender.A2C_response_cooking_informaiton(static_cast<std::uint32_t>(MealsToday(player)), made, eaten);
    }

    // ---- Meals

    // Which of his dishes it is, in the order of the history's bits; -1 for none.
    static int TasteOf(Ptr<const Tastes> tastes, std::uint32_t food) {
        if (!tastes)
            return -1;
        const std::uint32_t dishes[] = {tastes->favoriteFoodCode, tastes->normalFoodsCode.Get(0),
                                        tastes->normalFoodsCode.Get(1), tastes->hateFoodCode};
        const auto* found = std::find(std::begin(dishes), std::end(dishes), food);
        // A food of 0 is turned away, or it would match a dish that is left at 0 in the table.
        return food && found != std::end(dishes) ? static_cast<int>(found - dishes) : -1;
    }
    static std::uint64_t PercentOf(int taste) { return taste == 0 ? 300 : taste == 3 ? 50 : 100; }

    // Exactly what the recipe says, and of each kind only what belongs to it.
    static bool AddIngredients(const cooking_make_struct& meal, StackItems& all) {
        const auto food = WorldTables2().CookingTable.Find(meal.cooking);
        if (!food || meal.materials.size() != food->materials.size())
            return false;
        // Slots must come in the recipe's order and be numbered from 1. Different items may fill
        // one slot if their category belongs to its group: where 3 are needed, 2 of one and 1 of
        // another will do, but 4 in all are refused. After a refusal the list holds part of the
        // ingredients, so the caller must drop it.
        for (std::size_t i = 0; i < meal.materials.size(); ++i) {
            const auto& [kind, needed] = food->materials[i];
            std::uint64_t count = 0;
            for (const auto& item : meal.materials[i].materials) {
                const auto row = WorldTables().StackedItemTable.Find(item.itemcode);
                const auto group = Norwend::Zoz::FirstRow(WorldTables2().CookingMaterialGroupTable,
                                                          [kind = kind](const auto& one) { return one.group == kind; });
                if (!row || !group || !group->materialsType.Contains(row->cookingMaterialCategory))
                    return false;
                count += item.count;
                AddTo(all, item.itemcode, item.count);
            }
            if (count != needed || meal.materials[i].setcategoryno != i + 1)
                return false;
        }
        return true;
    }

    void OnCooking(Player& player, const std::vector<cooking_make_struct>& meals) {
        constexpr std::size_t kLimit = 10;
        const auto refuse = [&](std::uint32_t why) { player.sender.A2C_response_cooking(why, {}); };
        // Summed up over all meals, so that the stock is checked against the whole order: two
        // dishes that need 2 of an item each can't both pass with 3 in store.
        StackItems ingredients;
        std::set<std::uint32_t> guests;
        for (const auto& meal : meals) {
            const auto* guest = player.belongings.FindCharacter(meal.serial);
            // Nobody may eat twice in one order, and a dish must be among the four that the guest
            // has an opinion on. A character without a row of tastes gets -1 and is refused too.
            const bool isWelcome =
                guest && guests.insert(meal.serial).second && TasteOf(TastesOf(*guest), meal.cooking) >= 0;
            if (!isWelcome || !AddIngredients(meal, ingredients))
                return refuse(enum_result_state::error_injustice_param);
        }
        auto& today = MealsToday(player);
        // After 8 meals today an order of 2 still passes, while one of 3 is refused as a whole.
        if (meals.empty() || static_cast<std::size_t>(today) + meals.size() > kLimit)
            return refuse(enum_result_state::error_injustice_param);
        // The last check, because it is the one that changes something. From here on nothing may
        // refuse any more.
        if (!player.belongings.TakeAll(ingredients))
            return refuse(enum_result_state::error_less_item);

        today += static_cast<std::int64_t>(meals.size());
        std::vector<cooking_make_result_struct> results;
        // The guest and his tastes are used without a test for null, as the first loop has refused
        // every order in which one of them was missing.
        for (const auto& meal : meals) {
            auto& guest = *player.belongings.FindCharacter(meal.serial);
            const auto tastes = TastesOf(guest);
            const int taste = TasteOf(tastes, meal.cooking);
            // The gain is a share of the maximum, added to what the guest has at this moment. With
            // a maximum of 200 a favourite dish adds 600, a normal one 200 and the hated one 100.
            SetStamina(guest.stamina, StaminaNow(guest.stamina) + guest.stamina.maxstamina * PercentOf(taste) / 100);
            // Adds to what is already known: the favourite sets 1 and the hated dish 8, so after
            // both the value is 9.
            player.belongings.flags[kEaten][tastes->baseCharacterCode] |= std::int64_t{1} << taste;
            player.SetFlag(kMade, meal.cooking, 1);
            results.push_back({meal.serial, meal.cooking, meal.materials, guest.stamina.stamina});
        }
        player.TellChanges();  // the client works out from it how they were before
        player.sender.A2C_response_cooking(0, results);
        constexpr std::uint32_t kCooked =
            quest_clear_type::quest_clear;  // no goal is called so: this one leads to the pot
        players.OnDeed.Raise(player, kCooked, 0, 1);
    }
    // Tastes are listed by base character, so all variants of one share them. Null if the
    // character or his tastes have no row.
    static Ptr<const Tastes> TastesOf(const characterinformation_struct& guest) {
        const auto row = WorldTables().CharacterTable.Find(guest.code);
        return row ? WorldTables2().CookingPreferencesTable.Find(row->baseCharacterCode) : nullptr;
    }

    // ---- The news of the day

    // A newcomer has enough to read: they begin with his second day, and as long as he has something to learn there is
    // only the gift.
    void OnAnnounce(Player& player) {
        constexpr std::uint64_t kText = 1, kHoney = 2, kGift = 2'000'000'305;
        std::vector<daily_announce_info_struct> news;
        // A reference, through which days_ writes the day into the player's flags.
        auto& last = player.belongings.flags[OwnFlags::kKitchen][kDayOfNews];
        const bool hasTime = FirstSteps::HasTimeForGifts(player);  // else his client asks again
        if (!hasTime) {
            days_.NoteFirst(last);
        } else if (days_.NoteToday(last)) {
            if (!FirstSteps::IsLearning(player))
                news.push_back({kText, false, {10}});
            news.push_back({kHoney, false, {3}});
            player.belongings.Give(kGift, 3);
        }
        player.sender.A2C_response_daily_announce(0, news, hasTime ? Days::SecondsLeft() : 0);
    }

    Days days_;
};
TOPIC(Kitchen);

}  // namespace LocalWorld
