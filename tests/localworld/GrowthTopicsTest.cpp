/*
 * Tests how a player's companions and belongings grow: spheres, limit breaks, evolution, training,
 * passes, staffs and titles. Each test prepares the player directly in the world, sends the
 * request a client would send, and compares the answer in heard with what the world then holds.
 * Several also set the client's own price or power calculation against the world's result, since
 * the two have to agree. Requests go through Asks where heard matters, as it empties the text
 * first.
 */
#include <map>

#include "GameServersTest.h"
#include "core/ServerTime.h"
#include "localworld/Facilities.h"
#include "localworld/Gathered.h"
#include "localworld/Mana.h"
#include "localworld/OwnFlags.h"
#include "localworld/SampleInventory.h"
#include "localworld/Whereabouts.h"
#include "localworld/WorldTables.h"
#include "masterdata/CampaignType.h"
#include "masterdata/ItemData.h"
#include "masterdata/StackItem.h"
#include "models/character/SphereGrowth.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/guild/GrowthPrice.h"
#include "models/guild/GuildModel.h"
#include "protocol/area_data_struct.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_evolution_type.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/feed_struct.h"
#include "protocol/field_menu_struct.h"
#include "protocol/field_self_playerinformation_struct.h"
#include "protocol/subscription_data_struct.h"
#include "protocol/support_history_struct.h"
#include "tests/masterdata/MasterDataTest.h"

using LocalWorld::kGold;
using namespace Norwend::Network::mission_protocol;

// A player whose companions grow by spheres and by training, and who has passes.
class GrowthTopicsTest : public GameServersTest {
public:
    // The last two digits of the code tell the form: a hero grown from 60000000203 to 60000000204
    // is heard as "sphere 0 4".
    void OnSphere(std::uint32_t result, std::uint64_t, std::uint64_t, const characterinformation_struct& grown) {
        heard = "sphere " + std::to_string(result) + " " + std::to_string(grown.code % 100);
    }
    void OnStarted(std::uint32_t result) { heard = "training " + std::to_string(result); }
    void OnTaken(std::uint32_t result, std::uint32_t, std::uint32_t, std::uint32_t experience) {
        heard = "taken " + std::to_string(result) + " " + std::to_string(experience);
    }
    // Lists how many days of each pass have been received, in the order sent: counts of 30 and 0
    // give "passes 30 0". An empty list makes at(0) throw.
    void OnPasses(const std::vector<subscription_data_struct>& passes) {
        heard = "passes";
        for (const auto& pass : passes)
            heard += " " + std::to_string(pass.recivied_count);
        endOfPass = passes.at(0).ended_at;
    }
    void OnPass(std::uint32_t result) { heard = "pass " + std::to_string(result); }
    void OnLimit(std::uint32_t result, std::uint32_t, std::uint32_t, std::uint64_t, std::uint64_t,
                 const equip_item_struct& piece) {
        heard = "limit " + std::to_string(result) + " " + std::to_string(piece.limitbreakcount);
    }
    void OnUsed(std::uint32_t result) { heard = "used " + std::to_string(result); }
    void OnTitle(std::uint32_t result) { heard = "title " + std::to_string(result); }
    void OnEvolution(std::uint32_t result, std::uint64_t, std::uint32_t, std::int32_t type) {
        heard = "evolution " + std::to_string(result) + " " + std::to_string(type);
    }
    void OnMutation(std::uint32_t result) { heard = "mutation " + std::to_string(result); }
    void OnFeeds(const std::vector<feed_struct>& updated, const std::vector<feed_struct>& created) {
        // The updated ones are gone through last, so their time wins when a serial stands in both
        // lists.
        for (const auto* feeds : {&created, &updated})
            for (const auto& feed : *feeds)
                ends[feed.serial] = feed.expired_at;
    }
    // A full list is handled like newly created entries. Those missing from it are not removed
    // from ends.
    void OnAllFeeds(const std::vector<feed_struct>& feeds, std::uint32_t) { OnFeeds({}, feeds); }
    void OnArea(const field_menu_struct&, const area_data_struct&, const field_self_playerinformation_struct& self) {
        boostsThere = self.boosts.size();
    }
    std::size_t boostsThere = 0;
    std::uint64_t endOfPass = 0;
    std::map<std::uint32_t, std::uint64_t> ends;  // of what is being made, as the player sees it beside the field

protected:
    static constexpr std::uint64_t kRowan = 60000000203, kSeed = 8000000508, kTides = 8000000553, kStone = 13000000000;

    GrowthTopicsTest() {
        // The handlers belong to the client that the base class has made, and are in place before
        // the player enters, so nothing told on entering is lost.
        auto& receiver = network->GetReceiver();
        receiver.A2C_response_use_zuzerevova.Add(this, &GrowthTopicsTest::OnSphere);
        receiver.A2C_response_use_training_facility.Add(this, &GrowthTopicsTest::OnStarted);
        receiver.A2C_response_take_training_facility.Add(this, &GrowthTopicsTest::OnTaken);
        receiver.A2C_response_subscription_list.Add(this, &GrowthTopicsTest::OnPasses);
        receiver.A2C_response_buy_subscription.Add(this, &GrowthTopicsTest::OnPass);
        receiver.A2C_response_use_stackeditem.Add(this, &GrowthTopicsTest::OnUsed);
        receiver.A2C_response_use_super_change_staff.Add(this, &GrowthTopicsTest::OnUsed);
        receiver.A2C_response_use_ticket.Add(this, &GrowthTopicsTest::OnUsed);
        receiver.A2C_response_title_equip.Add(this, &GrowthTopicsTest::OnTitle);
        receiver.A2C_response_evolution.Add(this, &GrowthTopicsTest::OnEvolution);
        receiver.A2C_response_mutation.Add(this, &GrowthTopicsTest::OnMutation);
        receiver.A2C_response_equipment_limitbreak_with_item.Add(this, &GrowthTopicsTest::OnLimit);
        player = &EnterField();
        // Remembers her serial, because her code changes with each new form. If nobody has the
        // code, rowan stays 0.
        for (const auto& character : player->belongings.inventory.character.characters)
            if (character.code == kRowan)
                rowan = character.serial;
    }
    // Empties heard before each request; otherwise the same text from an earlier answer would
    // satisfy the next wait at once.
    SenderClient& Asks() {
        heard.clear();
        return *network->GetSender();
    }
    // Looks her up afresh each time and relies on her being there: the result is dereferenced
    // unchecked.
    const characterinformation_struct& Rowan() { return *player->belongings.FindCharacter(rowan); }

    Ptr<LocalWorld::Player> player;
    std::uint32_t rowan = 0;
};

TEST_F(GrowthTopicsTest, ASphereIsSpentForANewForm) {
    const std::uint32_t seeds = player->belongings.CountOf(kSeed);
    Asks().C2A_request_use_zuzerevova(rowan, kSeed);
    EXPECT_TRUE(Hears("sphere 0 4"));
    EXPECT_EQ(Rowan().level.level, 20u);
    EXPECT_EQ(player->belongings.CountOf(kSeed), seeds - 1);
    // A stone is no sphere. The test waits for any answer and asks only that it is not the success
    // heard before, leaving the reason for the refusal open.
    Asks().C2A_request_use_zuzerevova(rowan, kStone);
    EXPECT_TRUE(Until([&] { return !heard.empty(); }));
    EXPECT_NE(heard, "sphere 0 4");
}

TEST_F(GrowthTopicsTest, ASphereBringsThePowerThatItHasPromised) {
    using Norwend::Models::CharacterInventoryInfo;
    constexpr std::uint64_t kPractice = 8000000551, kSmith = 8000000552;
    const MasterData data(kSampleWorld);
    std::vector<std::uint32_t> heroes;
    // Codes from 61000000000 on belong to beasts, such as the crab 61000000303 further down. The
    // serials are gathered first, since the loop below changes the characters themselves.
    for (const auto& character : player->belongings.inventory.character.characters)
        if (character.code < 61000000000)
            heroes.push_back(character.serial);
    for (const std::uint32_t serial : heroes)
        for (const std::uint64_t sphere : {kSeed, kPractice, kSmith}) {
            // The promise has to be worked out before the request, from the state the hero is in
            // now. Each sphere works on what the one before has left, so the three are also tested
            // in succession.
            const CharacterInventoryInfo before(*player->belongings.FindCharacter(serial));
            // The sphere's item names its effect: effectParam is the key in the table of effects.
            const auto effect = Tables2().ZuzeRevovaEffectTable.Find(
                static_cast<std::uint32_t>(Tables().StackedItemTable.Find(sphere)->effectParam));
            const int extra = Norwend::Models::SphereGrowth(before, effect).extraLevels;
            const std::uint32_t promised = BattlePowerUtility::GetCharacterBattlePower(&before, effect, extra);
            Asks().C2A_request_use_zuzerevova(serial, sphere);
            ASSERT_TRUE(Until([&] { return heard.starts_with("sphere 0"); })) << heard;
            const CharacterInventoryInfo after(*player->belongings.FindCharacter(serial));
            // Calculated without any effect this time, because the sphere's gain must by now be
            // part of the character.
            EXPECT_EQ(BattlePowerUtility::GetCharacterBattlePower(&after), promised) << before.Name << " " << sphere;
        }
}

// A campaign runs for her, and her player's guild saves him more.
TEST_F(GrowthTopicsTest, GrowthTakesTheGoldThatIsShown) {
    using Type = NorwendData::CampaignType;
    constexpr std::uint64_t kSable = 60000000503, kBook = 8000000003;
    const MasterData data(kSampleWorld);
    // The guild is set up twice with the same id and level: here for the world, which takes the
    // gold, and in the client's GuildModel, which shows the price. If they differed, the
    // comparison below would fail.
    auto& guild = players.guilds.Found("Thrift");
    guild.head.guild_level = 10;
    players.guilds.Enter(guild, player->id, enum_guild_auth_level::master);
    Norwend::Models::GuildInfo own;
    own.GuildId = guild.Id();
    own.GuildLevel = guild.head.guild_level;
    Norwend::Models::GuildModel::Get().GuildInfo = std::make_shared<Norwend::Models::GuildInfo>(own);

    // Brings the client's idea of the server's time in line with the world's, so both judge
    // campaigns by the same moment.
    network->ServerTime()->OnRecvPongDown(0, LocalWorld::Now());

    player->belongings.Give(kSable);
    player->belongings.Give(62600000005, 100);
    auto& sable = player->belongings.inventory.character.characters.back();
    // The sample that follows replaces the whole record, serial included. The serial is therefore
    // kept and put back, as the requests below address her by it.
    const std::uint32_t serial = sable.serial;
    sable = LocalWorld::SampleCharacter(kSable, 4);  // who has learnt much already
    sable.serial = serial;
    sable.level.level = 20;
    // Here gold is the full price, before campaign and guild; grow sends the request with the
    // campaign that the client has found.
    struct Case {
        Type type;
        std::uint64_t gold;
        std::function<void(SenderClient&, std::uint32_t campaign)> grow;
    };
    // All five act on the same hero one after another, so each begins with what the earlier ones
    // have made of her.
    const Case cases[] = {
        {Type::Skill, 1500,
         [=](auto& asks, auto code) { asks.C2A_request_character_skilllevel_up(serial, 1201, 21, code); }},
        {Type::RuneBoard, 100,
         [=](auto& asks, auto code) { asks.C2A_request_equipment_board_new(serial, 0, 1, false, code); }},
        {Type::LevelUp, 450,
         [=](auto& asks, auto) {
             // The books carry no campaign in their request, so here the world has to find the
             // discount by itself.
             asks.C2A_request_use_character_experience_item(serial, {{kBook, 3}});
         }},
        {Type::CharacterLimitBreak, 4500,
         [=](auto& asks, auto code) { asks.C2A_request_character_limitbreak(serial, code, 2); }},
        {Type::CharacterEvolution, 2000,
         [=](auto& asks, auto code) { asks.C2A_request_evolution(kSable, serial, code); }}};
    for (const auto& [type, gold, grow] : cases) {
        // Dividing by 100 drops the form from the code: 60000000503 becomes 600000005, the hero in
        // all her forms.
        const Norwend::Models::GrowthPrice shown(gold, type, kSable / 100);
        // Together the savings must take off more than half: the 1500 for a skill has to be shown
        // as less than 750. Without this, prices that both sides forgot to lower would pass.
        EXPECT_LT(shown.gold, gold / 2);
        const std::uint32_t before = player->belongings.CountOf(kGold);
        grow(*network->GetSender(), shown.CampaignCode());
        EXPECT_TRUE(Until([&] { return player->belongings.CountOf(kGold) != before; })) << static_cast<int>(type);
        EXPECT_EQ(before - player->belongings.CountOf(kGold), shown.gold) << static_cast<int>(type);
    }

    auto& mana = player->belongings.wagon.mana;
    LocalWorld::SetMana(mana, 200);
    auto& gathered = player->belongings.flags[LocalWorld::OwnFlags::kGathered];
    constexpr LocalWorld::Spot kTower{402, 2};
    LocalWorld::Gathered::Note(*player, kTower, 1);
    // Sets the noted time to zero. Has must still say yes, so within one visit the age of a note
    // does not matter.
    gathered.begin()->second = 0;  // long ago, in the same visit
    EXPECT_TRUE(LocalWorld::Gathered::Has(*player, kTower, 1));
    network->GetSender()->C2A_request_join_elite_dungeon(502, 3);
    EXPECT_TRUE(Until([&] { return mana.mana != 200; }));
    // The guild's saving is applied to the 45 and the result is then tripled, so any rounding
    // happens before the multiplication. At full price it would be 135.
    EXPECT_EQ(200 - mana.mana, Norwend::Models::GuildManaPrice(45) * 3);
    // Entering the dungeon anew begins another visit, and what was gathered at this spot in the
    // last one is forgotten.
    EXPECT_FALSE(LocalWorld::Gathered::Has(*player, kTower, 1));
    constexpr std::uint32_t kVillage = 1011;
    EXPECT_EQ(player->boosts.size(), 3U);  // those of his pass, and the key, which is of no use outside
    // Registered just now, so that boostsThere speaks of the village and of no area before it.
    network->GetReceiver().A2C_area_initialize.Add(this, &GrowthTopicsTest::OnArea);
    network->GetSender()->C2A_request_areamove(kVillage);
    EXPECT_TRUE(Until([&] { return boostsThere == 2; }));
}

// Nobody is asked before a change that leaves the board as it is.
TEST_F(GrowthTopicsTest, APieceWithTheSameBoardTakesTheRunesOver) {
    constexpr std::uint64_t kStarBlade = 1000001261, kAsGood = 1000002211, kCrystalBlade = 1000001251;
    using Runes = std::vector<std::uint64_t>;
    // Changes the world's own record, which gives the first exchange a piece with one open rune to
    // start from.
    auto& piece = player->belongings.FindCharacter(rowan)->equipment.front();
    piece.itemcode = kStarBlade;
    piece.openslot.normal = {1};
    // The second exchange starts from the outcome of the first: kAsGood takes over rune 1, and
    // kCrystalBlade then has to come out with none.
    for (const auto& [code, runes] : {std::pair(kAsGood, Runes{1}), {kCrystalBlade, Runes()}}) {
        player->belongings.Give(code);
        Asks().C2A_request_character_equipment(rowan, 0, code);
        // The code is copied into the lambda by name, because not every compiler lets a plain [&]
        // capture a structured binding.
        EXPECT_TRUE(Until([&, code = code] { return Rowan().equipment.front().itemcode == code; }));
        EXPECT_EQ(Rowan().equipment.front().openslot.normal, runes);
    }
}

// Whoever leaves the game before he has chosen has lost nothing.
TEST_F(GrowthTopicsTest, AMutationIsPaidOnceItIsChosen) {
    constexpr std::uint64_t kCrab = 61000000303, kCoralCrab = 61000000504;
    player->belongings.Give(kCrab);
    auto& beast = player->belongings.inventory.character.characters.back();
    beast.level.level = 99;
    const std::uint32_t gold = player->belongings.CountOf(kGold), serial = beast.serial;
    Asks().C2A_request_evolution(kCrab, serial, 0);
    // For this beast the request for an evolution merely answers that a mutation is to be chosen.
    // The gold is compared right after it to show that nothing has been paid yet.
    EXPECT_TRUE(Hears("evolution 0 " + std::to_string(enum_evolution_type::mutation)));
    EXPECT_EQ(player->belongings.CountOf(kGold), gold);
    Asks().C2A_request_mutation(kCrab, serial);
    EXPECT_TRUE(Hears("mutation 0"));
    EXPECT_LT(player->belongings.CountOf(kGold), gold);
    // The same serial now carries another code: the beast is changed in place, not replaced by a
    // new one.
    EXPECT_EQ(player->belongings.FindCharacter(serial)->code, kCoralCrab);
}

TEST_F(GrowthTopicsTest, WhoTrainsLearnsWithTheHours) {
    const auto* ground =
        LocalWorld::Facilities::FindKind(player->belongings, enum_norwendfacility_effect_type::auto_training);
    ASSERT_TRUE(ground);
    const std::uint32_t serial = ground->serial;
    // The time is given in seconds: 13 * 3600 is 46,800, an hour beyond the limit, and has to be
    // refused. The two hours asked for next are 7,200.
    Asks().C2A_request_use_training_facility(serial, rowan, 13 * 3600);  // it takes twelve
    EXPECT_TRUE(Until([&] { return !heard.empty(); }));
    EXPECT_NE(heard, "training 0");
    Asks().C2A_request_use_training_facility(serial, rowan, 2 * 3600);
    EXPECT_TRUE(Hears("training 0"));
    network->GetReceiver().A2C_send_feed_info.Add(this, &GrowthTopicsTest::OnAllFeeds);
    Asks().C2A_request_feed_info(1);
    EXPECT_TRUE(Until([&] { return ends.contains(serial); }));  // beside his quests
    // Taking too early must not pay out, nor may it end the training, since the same training is
    // taken with success below.
    Asks().C2A_request_take_training_facility(serial);
    EXPECT_TRUE(Until([&] { return !heard.empty(); }));
    EXPECT_NE(heard, "taken 0 300");                                       // not yet
    EXPECT_TRUE(Until([&] { return !player->company.helpers.empty(); }));  // his friend
    // Lets two hours pass for the wagon instead of waiting for them; the training is then complete
    // and brings its 300 experience.
    world.Tell("wagon hours 2");
    Asks().C2A_request_take_training_facility(serial);
    EXPECT_TRUE(Hears("taken 0 300"));
}

TEST_F(GrowthTopicsTest, WhatAFriendSavesIsToldEverywhere) {
    network->GetReceiver().A2C_update_feed.Add(this, &GrowthTopicsTest::OnFeeds);
    auto& owned = player->belongings;
    const std::uint32_t mine =
        LocalWorld::Facilities::FindKind(owned, enum_norwendfacility_effect_type::gold_digging_expansion)->serial;
    Asks().C2A_request_evolution(owned.FindOther(mine)->itemcode, mine, 0);
    // Reading through [] adds a 0 for an unknown serial, so the wait lasts until the world has
    // told a real end.
    EXPECT_TRUE(Until([&] { return ends[mine] != 0; }));
    const std::uint64_t before = ends[mine];
    // The player asks for nothing more here. The end must move forward through the friend's help
    // alone, and the client must be told the very time that the world keeps.
    EXPECT_TRUE(Until([&] { return ends[mine] < before; }));
    EXPECT_EQ(ends[mine], owned.FindOther(mine)->evolution_expird_at);
}

// As likely as the window says by the rarity of what is used up: 5, 20, 45, 80 and 100 percent.
TEST_F(GrowthTopicsTest, ALimitBreaksByItsChance) {
    const auto& items = LocalWorld::WorldTables().ItemTable;
    // Finds some piece of the wanted rarity that is made for her and has no slot to be worn in.
    // The comparison uses the code without its form, 600000002 for Rowan. A 0 means that there is
    // none, which the test checks before going on.
    const auto pieceOf = [&](std::int32_t rarity) {
        for (const auto& [code, item] : items)
            if (item->rarity == rarity && !item->equipSlot && item->equipBaseCharacterCode == kRowan / 100)
                return code;
        return std::uint64_t{0};
    };
    auto& worn = player->belongings.FindCharacter(rowan)->equipment.front();
    const std::string fails =
        "limit " + std::to_string(std::uint32_t{enum_result_state::error_equipmentlimitbreak_fail});
    const struct {
        // A draw succeeds when it is below the chance. Rarity 3 stands for 45 percent, so 45 just
        // fails and 44 just succeeds; at rarity 5 even 99, the highest of a hundred draws from 0,
        // is lucky.
        std::int32_t rarity;
        std::uint32_t draw;
        bool isLucky;
    } cases[] = {{3, 45, false}, {3, 44, true}, {5, 99, true}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.draw);
        const std::uint64_t piece = pieceOf(one.rarity);
        ASSERT_TRUE(piece);
        player->belongings.Give(piece, 1);
        const std::uint32_t before = player->belongings.CountOf(piece);
        // Put back each time, because a success raises it and the expected text counts from 0 to
        // 1.
        worn.limitbreakcount = 0;
        world.Tell("equipment draw " + std::to_string(one.draw));
        Asks().C2A_request_equipment_limitbreak_with_item(rowan, 0, piece, 0, 0);
        EXPECT_TRUE(Hears(one.isLucky ? "limit 0 1" : fails + " 0")) << heard;
        // The piece is used up whether the draw was lucky or not.
        EXPECT_EQ(player->belongings.CountOf(piece), before - 1);
    }
}

TEST_F(GrowthTopicsTest, WhatIsWornBreaksItsOwnLimitUnderACharm) {
    constexpr std::uint64_t kCharm = 8000000516;
    const std::uint64_t worn = player->belongings.FindCharacter(rowan)->equipment.front().itemcode;
    // Takes every spare copy away, so that the piece she wears is the only one of its code left to
    // name.
    player->belongings.Take(worn, player->belongings.CountOf(worn));
    player->belongings.Give(kCharm, 1);
    const std::uint32_t charms = player->belongings.CountOf(kCharm);
    // With the luckiest draw set, the refusal that follows is due to the missing charm and not to
    // chance.
    world.Tell("equipment draw 0");
    Asks().C2A_request_equipment_limitbreak_with_item(rowan, 0, worn, 0, 0);
    EXPECT_TRUE(Until([&] { return !heard.empty(); }));
    EXPECT_NE(heard, "limit 0 1");
    Asks().C2A_request_equipment_limitbreak_with_item(rowan, 0, worn, kCharm, 0);
    EXPECT_TRUE(Hears("limit 0 1")) << heard;
    EXPECT_EQ(player->belongings.CountOf(kCharm), charms - 1);
    // The charm pays for the attempt, and the piece named as material stays on her.
    EXPECT_EQ(player->belongings.FindCharacter(rowan)->equipment.front().itemcode, worn);
}

TEST_F(GrowthTopicsTest, APassGivesItsLastDaysAfterItsEnd) {
    constexpr std::uint64_t kDay = 24 * 3600, kOfTheLastDay = 2000000001;
    // The pass began 31 days ago and ran for 30, so it ended yesterday. With 28 days received, two
    // are still owed, and the list must come back with 30.
    const std::uint64_t begin = LocalWorld::NowInSeconds() - 31 * kDay;
    player->passes = {{.code = 1, .activated_at = begin, .ended_at = begin + 30 * kDay, .recivied_count = 28}};
    const std::uint32_t before = player->belongings.CountOf(kOfTheLastDay);
    // The second visit has to find the same five pieces: the days owed are handed over once,
    // however often the list is asked for.
    for (int visit = 0; visit < 2; ++visit) {
        Asks().C2A_request_subscription_list(0);
        EXPECT_TRUE(Hears("passes 30 0")) << heard;  // and one that he never had
        EXPECT_EQ(player->belongings.CountOf(kOfTheLastDay), before + 5);
    }
}

TEST_F(GrowthTopicsTest, WhoeverHasNoPassIsOfferedAll) {
    player->passes.clear();
    Asks().C2A_request_subscription_list(0);
    EXPECT_TRUE(Until([&] { return !heard.empty(); }));
    // Asking for the list creates an entry for each pass in the table. An activated_at of 0 marks
    // one that is merely on offer.
    EXPECT_EQ(player->passes.size(), LocalWorld::WorldTables2().subscriptionTable.size());
    EXPECT_EQ(player->passes.front().activated_at, 0u);
}

TEST_F(GrowthTopicsTest, AThingIsUsedUpOnlyForWhatItPromises) {
    constexpr std::uint64_t kPass = 8000000509, kContract = 8000000505;
    // A pass still running would make the world refuse the ticket, so the player starts with none.
    player->passes.clear();
    const std::pair<std::uint64_t, std::function<void()>> things[] = {
        {kPass, [this] { Asks().C2A_request_use_ticket(kPass, 1); }},
        {kContract, [this] { Asks().C2A_request_use_stackeditem(kContract, 1, 0); }}};
    for (const auto& [thing, use] : things) {
        // Counted before both uses. The total may fall by one only, which shows that the refused
        // second use costs nothing.
        const std::uint32_t before = player->belongings.CountOf(thing);
        use();
        EXPECT_TRUE(Hears("used 0")) << heard;
        use();  // he has a month of it, or its quest
        EXPECT_TRUE(Until([this] { return !heard.empty(); }));
        EXPECT_NE(heard, "used 0");
        EXPECT_EQ(player->belongings.CountOf(thing), before - 1);
    }
    // The test asks for no list itself; the world must have sent the passes after the ticket was
    // used, and OnPasses noted the end.
    EXPECT_GT(endOfPass, LocalWorld::NowInSeconds());
}

TEST_F(GrowthTopicsTest, AStaffGivesAnotherShapeForAWhile) {
    constexpr std::uint64_t kStaff = 8000000506, kGreatStaff = 8000000507, kFox = 61000000203, kCrab = 61000000304;
    constexpr int kLasts = 300;
    // Gives the code of the shape somebody has taken on, or 0 while all look like themselves.
    const auto shape = [this] {
        std::uint64_t code = 0;
        for (const auto& one : player->belongings.inventory.character.characters)
            if (one.changestaff.is_active)
                code = one.changestaff.code;
        return code;
    };
    Asks().C2A_request_use_stackeditem(kStaff, 1, 0);
    EXPECT_TRUE(Hears("used 0")) << heard;
    EXPECT_EQ(shape(), kFox);
    clock.Advance(kLasts);
    EXPECT_TRUE(Until([&] { return !shape(); }));
    Asks().C2A_request_use_super_change_staff(kGreatStaff, kCrab, 0);
    EXPECT_TRUE(Hears("used 0")) << heard;
    clock.Advance(kLasts);
    // The same span that ended the first staff's shape must not end this one. It lasts until the
    // player picks another avatar for the field.
    EXPECT_FALSE(HappensSoon([&] { return !shape(); }));
    Asks().C2A_request_change_fieldavatar(rowan);
    EXPECT_TRUE(Until([&] { return !shape(); }));
}

TEST_F(GrowthTopicsTest, PassesAndTitlesHaveToBeEarned) {
    Asks().C2A_request_subscription_list(0);
    EXPECT_TRUE(Hears("passes 2 0"));  // from yesterday on
    const std::uint32_t stones = player->belongings.CountOf(kStone);
    Asks().C2A_request_buy_subscription(202);
    EXPECT_TRUE(Hears("pass 0"));
    EXPECT_LT(player->belongings.CountOf(kStone), stones);
    Asks().C2A_request_buy_subscription(202);
    EXPECT_TRUE(Until([&] { return !heard.empty(); }));
    EXPECT_NE(heard, "pass 0");  // he has it
    Asks().C2A_request_subscription_list(0);
    // The pass just bought counts its first day as received at once, while the older one stays at
    // 2.
    EXPECT_TRUE(Hears("passes 2 1"));

    using LocalWorld::OwnFlags::kClaimed;
    // The client tries to mark something as claimed by itself. The world must ignore it, and the
    // flag is still 0 at the end.
    Asks().C2A_request_setflag(kClaimed, 1, 7);  // only the world says so
    Asks().C2A_request_title_equip(6000000002);
    EXPECT_TRUE(Hears("title 0"));
    Asks().C2A_request_title_equip(6000000003);
    EXPECT_TRUE(Until([&] { return !heard.empty(); }));
    EXPECT_NE(heard, "title 0");
    // The refused title must not disturb the one put on before.
    EXPECT_EQ(player->title, 6000000002u);
    EXPECT_EQ(player->belongings.flags[kClaimed][1], 0);
}

TEST_F(GrowthTopicsTest, ADevelopersCommandThatMakesNoSenseDoesNothing) {
    const std::uint32_t stones = player->belongings.CountOf(kStone);
    const std::size_t people = player->belongings.inventory.character.characters.size();
    // These cover a negative count, a word, a missing count, a number too large for 64 bits, a
    // flag without all its values and a negative number of people. None may change anything, and
    // none may stop the server.
    for (const char* command : {"item get 13000000000 -5", "item get 13000000000 many", "item get 13000000000",
                                "item get 13000000000 99999999999999999999", "flag set 5", "item get 60000000203 -1"})
        network->GetSender()->debugcommand(command);
    // Unlike the twenty nines above, 4,000,000,000 still fits into 32 bits without a sign, so it
    // is accepted as a number and cut down to 1000 people.
    network->GetSender()->debugcommand("item get 60000000203 4000000000");  // as many as a server bears
    // The commands bring no answer that the test could wait for. The list is asked for behind
    // them, and its answer shows that they have been worked through.
    Asks().C2A_request_subscription_list(0);
    EXPECT_TRUE(Until([&] { return !heard.empty(); }));
    EXPECT_EQ(player->belongings.CountOf(kStone), stones);
    EXPECT_EQ(player->belongings.inventory.character.characters.size(), people + 1000);
}
