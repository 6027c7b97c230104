/*
 * Runs a local world and talks to it with the client's own code: HTTP requests for the gate, the
 * network sender for the login and area servers, and the models that take in the replies. Replies
 * come later than the calls that ask for them, so a test sends, waits with Until or Hears, and
 * only then reads the result or sends what depends on it. Some tests build a second
 * LocalWorld::World beside the first to stand for another start of the game, which shares the
 * stored data if both use the default folder. Tests that attach listeners delete all models at
 * their end, since the models are shared across the process.
 */
#include "GameServersTest.h"
#include "core/assets/AssetBundleManager.h"
#include "localworld/Clock.h"
#include "localworld/WorldTables.h"
#include "models/Listeners.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/quest/QuestModel.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"
#include "tests/masterdata/MasterDataTest.h"

using LocalWorld::kGold;
using Norwend::Models::InventoryRequests;
using Norwend::Network::mission_protocol::enum_avatar_index;

TEST_F(WorldTest, TheGateLeadsToAllOthers) {
    EXPECT_EQ(JsonOf(Gate("norwend_android/version.json"))["master_version"]["major"], 5);
    const json listed = JsonOf(Gate("worlds.json"))["worlds"][0];
    EXPECT_EQ(listed["id"], 1001);
    // The reply about the device is sent back unchanged as the request for a session, so the field
    // that carries the device token must have the same name in both.
    const json device = Post(listed, "/auth/devices", json::object());
    EXPECT_TRUE(Post(listed, "/auth/sessions", device).contains("zodo_session_token"));
    EXPECT_EQ(Post(listed, "/auth/sessions", {{"zodo_device_token", "made up"}})["error"], "auth_device_revoked");

    // The address comes from the world list and must be set before Initialize, which loads the
    // manifest from there. Manifest() is asked only once that request is done.
    AssetBundles::AssetBundleManager::SetSourceAssetBundleURL(listed["cdn_url"]);
    const auto manifest = AssetBundles::AssetBundleManager::Initialize();
    EXPECT_TRUE(Until([&] { return manifest->IsDone(); }));
    for (const char* bundle : {"masters/norwenddata.common", "ui/parts_title.common", "ui/parts_load.common"})
        EXPECT_TRUE(AssetBundles::AssetBundleManager::Manifest().Find(bundle)) << bundle;
    // The manager is static, so without this the address and the manifest would carry over into
    // later tests.
    AssetBundles::AssetBundleManager::Reset();
}

TEST_F(WorldTest, ItCanBeToldToFail) {
    world.Tell("gate refuse /version.json");
    // The text after the path is the body that clients get, byte for byte, even where the value
    // has the wrong type, as the number 7 has here in place of a list.
    world.Tell("gate lie /worlds.json {\"worlds\": 7}");
    EXPECT_EQ(Gate("version.json").Status(), 503);
    EXPECT_EQ(Gate("worlds.json").Bytes(), "{\"worlds\": 7}");
    // Takes back both faults above, which were in force side by side for different paths. Each
    // later fault is tried alone in the same way.
    world.Tell("gate behave");
    world.Tell("gate break");
    const auto broken = Gate("worlds.json");
    EXPECT_TRUE(broken.HasFailed());
    // A broken reply counts as failed although some of its body has arrived, so bytes alone don't
    // prove that a request succeeded.
    EXPECT_NE(broken.Bytes(), "");
    world.Tell("gate behave");
    world.Tell("gate slow 60000");
    const auto slow = HttpRequest::Get(world.ForClients().gateServer + "version.json");
    // A limit of zero seconds only establishes that the reply isn't there yet; the test doesn't
    // sit out the delay.
    EXPECT_FALSE(Until([&] { return slow.IsDone(); }, std::chrono::seconds(0)));
    // An unknown command throws, so a misspelt one can't pass as a fault that had no effect.
    EXPECT_THROW(world.Tell("gate explode"), std::invalid_argument);
}

TEST_F(WorldTest, WhoeverComesTomorrowFindsTheReplaysOfToday) {
    // Asks each world for its own list, because two worlds running at once have different ports
    // and one's address doesn't lead to the other.
    const auto folderOf = [this](const LocalWorld::World& any) {
        const json listed = JsonOf(Wait(HttpRequest::Get(any.ForClients().gateServer + "worlds.json")));
        return listed["worlds"][0]["replay_svr_url"].get<std::string>() + "/fileupload/";
    };
    // The upload has to be complete before the second world is asked. The file name in the form,
    // 7.gz, becomes the last part of the address it is read from.
    Wait(HttpRequest::PostForm(folderOf(world) + "upload.php", {{"replaydata", "a duel", "7.gz", "text/plain"}}));
    const LocalWorld::World tomorrow;
    EXPECT_EQ(Wait(HttpRequest::Get(folderOf(tomorrow) + "upload/7.gz")).Bytes(), "a duel");
    EXPECT_EQ(Wait(HttpRequest::Get(folderOf(tomorrow) + "upload/8.gz")).Status(), 404);
}

// They name the port by zeros, since it is another one each time.
TEST(WorldTables, AddressesOfTheWorldHaveItsPort) {
    const auto files = LocalWorld::TablesForPlayers();
    const std::string host = "https://127.0.0.1", named = host + ":00000/";
    for (const std::string* file : {&files.norwendData, &files.norwendData2})
        for (auto at = file->find(host); at != file->npos; at = file->find(host, at + 1))
            EXPECT_EQ(file->substr(at, named.size()), named) << file->substr(at, 60);
}

// Somebody starts the game twice.
TEST_F(WorldTest, TwoOfOneFolderDontShareAPort) {
    // Both worlds use the default folder and are alive together, so the second can't simply take
    // the port of the first.
    const LocalWorld::World second;
    EXPECT_NE(second.ForClients().gateServer, world.ForClients().gateServer);
}

TEST_F(WorldTest, OnlyItsOwnClientsTrustIt) {
    // Trust goes with the folder: the second worlds of other tests share the default one and are
    // reached, while this one has its own. Status 0 means that no HTTP reply came at all, not even
    // a refusal.
    const LocalWorld::World stranger({.folder = AppFolders::Data() / "stranger"});
    EXPECT_EQ(Gate("version.json").Status(), 200);
    EXPECT_EQ(Wait(HttpRequest::Get(stranger.ForClients().gateServer + "version.json")).Status(), 0);
}

TEST_F(GameServersTest, ThePlayersRoadLeadsFromTheLoginToTheAreaServer) {
    const std::string session = SignIn();
    Connect(world.loginServer.Port());
    EXPECT_TRUE(Hears("greeting 5.5"));
    network->GetSender()->C2L_request_create_user_token(session, false);
    // The same session asks twice. The first reply calls the account new, and the one after the
    // terms are accepted calls it agreed, with the same id LOCAL10001 both times.
    EXPECT_TRUE(Hears("token 0 new LOCAL10001")) << heard;
    network->GetSender()->C2L_request_agree_to_terms(userToken);
    network->GetSender()->C2L_request_create_user_token(session, false);
    EXPECT_TRUE(Hears("token 0 agreed LOCAL10001")) << heard;
    network->GetSender()->C2L_request_login(userToken, "", "", 2);
    EXPECT_TRUE(Hears("login 0"));

    // The flag is up only while the client itself gives up the login connection. The old sender
    // must be gone before Connect opens the next connection, or the requests below could still go
    // out through it.
    network->SetIsChangingConnection(true);
    network->GetSender()->request_disconnect(0);
    ASSERT_TRUE(Until([] { return !NetworkManager::ExistSender(); }));
    network->SetIsChangingConnection(false);
    Connect(areaPort);
    EXPECT_TRUE(Hears("greeting 5.5"));
    network->GetSender()->request_ready(userToken, accessToken, 2);
    EXPECT_TRUE(Hears("ready 0"));
    // The user token is still the right one, so result 7 is due to the access token alone.
    network->GetSender()->request_ready(userToken, "made up", 2);
    EXPECT_TRUE(Hears("ready 7")) << heard;
}

TEST_F(GameServersTest, EveryPlayerOwnsSomeOfEverything) {
    const MasterData data(kSampleWorld);
    Connect(world.areaServer.Port());
    // The listeners must be attached before InitializeData asks the server, since they bring the
    // replies to the models.
    Norwend::Models::Listeners::AttachField();
    auto& owned = Norwend::Models::ItemInventoryModel::Get();
    owned.InitializeData();
    // This wait covers the checks after it too, which read the other inventories without waiting
    // again.
    EXPECT_TRUE(Until([&] { return !owned.AnimaInventoryDic.empty(); }));
    EXPECT_GE(owned.HeroCount(), 5u);
    EXPECT_FALSE(owned.GetMonsters().empty());
    EXPECT_FALSE(owned.NorwendPartsInventoryDic.empty());
    EXPECT_TRUE(owned.HasEnoughGold(100));

    CharacterLibraryManager library;
    library.InitializeManager();
    library.InitializeCharacterLibrary();
    // The row is dereferenced unchecked, so a code used here must exist in the sample's character
    // table.
    const auto isOpen = [&](std::uint64_t code) { return library.IsOpenedRarity(*Tables().CharacterTable.Find(code)); };
    // Waiting for the open rarity first shows that the library has its data. Otherwise the next
    // check would also pass on an empty library.
    EXPECT_TRUE(Until([&] { return isOpen(60'000'000'103); }));
    EXPECT_FALSE(isOpen(60'000'000'105));  // of a higher rarity
    Norwend::Models::Database::DeleteModelAll();
}

TEST_F(GameServersTest, TeamsStayAsThePlayerHasChangedThem) {
    const MasterData data(kSampleWorld);
    Connect(world.areaServer.Port());
    Norwend::Models::Listeners::AttachField();
    Norwend::Models::ItemInventoryModel::Get().InitializeData();
    auto& teams = Norwend::Models::BattleFormationModel::Get();
    teams.Initialize();
    // An assertion rather than an expectation, because the leader and the formation info are
    // dereferenced below and need the loaded teams.
    ASSERT_TRUE(Until([&] { return !teams.CardDict.empty(); }));
    EXPECT_EQ(teams.OwnBattleFormationList.size(), 2u);
    EXPECT_FALSE(teams.LeaderCharaInfo->IsMonster);
    // Works on a copy, so that setting the active id here doesn't already fulfil the wait that
    // follows UpdateInfo.
    auto changed = *teams.BattleFormationInfo;
    changed.UpdateActiveFormationId(2);
    // The team with id 2 stands at index 1. Removing one member from it is what leaves the active
    // team short at the end.
    changed[1]->Delete(5, false);
    teams.UpdateInfo(changed);
    ASSERT_TRUE(Until([&] { return teams.BattleFormationInfo->ActiveFormationId == 2; }));
    EXPECT_FALSE(teams.GetActiveFormationTeam()->IsFull());
    Norwend::Models::Database::DeleteModelAll();
}

TEST_F(GameServersTest, APlayerIsToldWhatChanges) {
    const MasterData data(kSampleWorld);
    EnterGame();
    Norwend::Models::Listeners::AttachField();
    auto& owned = Norwend::Models::ItemInventoryModel::Get();
    owned.InitializeData();
    // The inventory must have arrived before the counts are noted. Taken earlier they would be
    // zero, and the sums below would never come out.
    ASSERT_TRUE(Until([&] { return owned.HeroCount() > 0; }));
    const std::uint32_t gold = owned.GetGoldCount(), characters = owned.CharacterCount();
    // The first number is the item code, here that of gold, and the second the amount. The next
    // command leaves out the amount and gives one.
    world.Tell("inventory give 10000000000 7");
    world.Tell("inventory give 60000000103");
    EXPECT_TRUE(Until([&] { return owned.GetGoldCount() == gold + 7 && owned.CharacterCount() == characters + 1; }));

    // This is the server's own object for the connected player, so the flag is checked where it
    // was received and not in the client's models.
    auto& player = *players.Connected().at(0);
    network->GetSender()->C2A_request_setflag(3, 5, 7);
    EXPECT_TRUE(Until([&] { return player.belongings.flags[3][5] == 7; }));
    Norwend::Models::Database::DeleteModelAll();
}

// The next start has everybody as he was, unless the world begins anew.
TEST_F(GameServersTest, WhatAPlayerHasReachedIsKept) {
    constexpr std::uint64_t kHero = 60'000'000'103, kCoat = 41'000'000'103;
    auto& player = EnterField();
    network->GetSender()->C2A_request_setflag(3, 5, 7);
    // The flag travels over the connection and has to arrive before Store, or it would be absent
    // from the saved game.
    ASSERT_TRUE(Until([&] { return player.belongings.flags[3][5] == 7; }));
    // One entry for each avatar slot, all zero. Only the uniform is filled in later, directly on
    // the first character.
    std::vector<std::uint64_t> look(enum_avatar_index::end);
    player.Become("Ash", 1, look);
    look[enum_avatar_index::uniform] = kCoat;
    player.belongings.inventory.character.characters.front().avatar = look;
    player.belongings.Give(kGold, 7);
    player.belongings.Give(kHero);
    player.home = {102, 1, {1, 2, 3, 90}};
    player.quests = {{.code = 5, .stateflag = 1, .param = {2}}};
    player.fish[4].maxsize.fish_size = 31;
    player.colosseum.StaminaOf(1) = 2;
    player.forge = {{{.characterbasecode = 600'000'002}}, 5, 9};
    player.stall.offer.exhibit_character_serial = 3;
    player.favoritePosts = {7, 2};
    player.TellChanges();
    player.Store();

    // Built after Store, so it loads what was written, while the first world is still there to
    // compare with.
    LocalWorld::World tomorrow;
    auto& same = tomorrow.game.players.Find(player.id);
    EXPECT_EQ(same.name, "Ash");
    // Uses at(), which throws if the entry wasn't kept.
    EXPECT_EQ(same.belongings.flags.at(3).at(5), 7);
    EXPECT_EQ(same.belongings.inventory, player.belongings.inventory);
    EXPECT_EQ(same.home.position, player.home.position);
    EXPECT_EQ(same.quests, player.quests);
    EXPECT_EQ(same.fish, player.fish);
    EXPECT_EQ(same.colosseum.StaminaOf(1), 2u);
    EXPECT_EQ(same.forge.orders, player.forge.orders);
    EXPECT_EQ(same.forge.endAt, 9u);
    EXPECT_EQ(same.stall.offer, player.stall.offer);
    EXPECT_EQ(same.favoritePosts, player.favoritePosts);

    // A saved game that can't be read doesn't stop the start: the player begins again with the
    // initial 50'000 gold.
    tomorrow.accounts.SaveGame(player.id, "of another version");
    // The temporary world lives until the end of the whole expression, so the reference from Find
    // is still valid when the gold is counted.
    EXPECT_EQ(LocalWorld::World().game.players.Find(player.id).belongings.CountOf(kGold), 50'000u);
    // Beginning anew drops the player's progress even though a save exists: the name is empty and
    // home is area 101 again.
    LocalWorld::World anew({.beginsAnew = true});
    EXPECT_EQ(anew.game.players.Find(player.id).name, "");
    EXPECT_EQ(anew.game.players.Find(player.id).home.area, 101u);
}

TEST_F(GameServersTest, ANewNameIsKeptAtOnceWhereverItStands) {
    auto& player = EnterField();
    player.Rename("Ash");
    player.TellChanges();
    // Store isn't called here, so the name must have been saved by Rename and TellChanges.
    // Building a Player straight from the accounts reads that save without a second world.
    const LocalWorld::Player later(player.id, players.accounts);
    EXPECT_EQ(later.name, "Ash");
    EXPECT_EQ(later.belongings.inventory.character.characters.front().name, "Ash");
}

TEST_F(GameServersTest, DeedsCountForQuests) {
    constexpr std::uint64_t kMossling = 610'000'001, kFox = 610'000'002;
    constexpr std::uint32_t kWell = 5, kInn = 11, kToOrla = 1, kFenna = 3;
    const MasterData data(kSampleWorld);
    EnterGame();
    Norwend::Models::Listeners::AttachField();
    auto& quests = Norwend::Models::QuestModel::Get();
    quests.InitializeData();
    ASSERT_TRUE(Until([&] { return quests.IsQuestAccepted(kWell); }));
    auto& player = *players.Connected().at(0);
    const auto gold = player.belongings.CountOf(kGold);
    // Reads the client's view of the quest, which follows the server's only after a message, hence
    // the waits around it.
    const auto count = [&] { return quests.GetAchievementCount(*quests.GetQuestInfo(kWell)); };
    using Deed = Norwend::Network::mission_protocol::quest_clear_type;
    // Foxes are not what this quest asks for, so three of them add nothing and the count becomes 2
    // from the mosslings alone.
    players.OnDeed.Raise(player, Deed::destory_enemy, kFox, 3);
    players.OnDeed.Raise(player, Deed::destory_enemy, kMossling, 2);
    EXPECT_TRUE(Until([&] { return count() == 2u; }));
    constexpr std::uint32_t kMet = 11;
    // A win is raised before the kills that belong to it. After a win with 0 the two mosslings
    // don't count, and the win with kMet makes kills count again.
    players.OnDeed.Raise(player, Deed::battle_count_win, 0, 1);  // in a tower
    players.OnDeed.Raise(player, Deed::destory_enemy, kMossling, 2);
    players.OnDeed.Raise(player, Deed::battle_count_win, kMet, 1);
    // Moves the player to another block and keeps the old one to put back. Kills made there don't
    // count either, so the quest still stands at 2.
    const auto village = std::exchange(player.block, 2);
    players.OnDeed.Raise(player, Deed::destory_enemy, kMossling, 2);
    player.block = village;
    // Looks at the server's own list, because nothing is sent for kills that don't count and the
    // client's 2 could just be old. The iterator isn't used once the quest ends and the list
    // changes.
    const auto well =
        std::ranges::find(player.quests, kWell, &Norwend::Network::mission_protocol::quest_order_struct::code);
    EXPECT_EQ(well->param, std::vector{2u}) << "it is in the village";
    // These two bring the count from 2 to 4, which completes the quest and pays the gold checked
    // below.
    players.OnDeed.Raise(player, Deed::destory_enemy, kMossling, 2);
    EXPECT_TRUE(Until([&] { return !quests.IsQuestAccepted(kWell); }));
    EXPECT_TRUE(quests.IsClearedQuest(kWell, true));
    EXPECT_GT(player.belongings.CountOf(kGold), gold);

    players.OnDeed.Raise(player, Deed::talk, kFenna, 1);
    EXPECT_TRUE(Until([&] { return quests.ActiveQuestCode == kToOrla; }));  // one leads to the next
    EXPECT_FALSE(quests.IsQuestAccepted(kInn));
    Norwend::Models::Database::DeleteModelAll();
}

TEST_F(GameServersTest, AQuestEndsForWhoHasLeftTheGameBefore) {
    constexpr std::uint32_t kInn = 11, kToOrla = 1;
    auto& player = EnterField();
    player.hasBegun = true;
    // Sets up a quest that is fulfilled but not yet closed, as it would be left by somebody who
    // quit at that moment.
    player.quests = {{.code = kInn, .stateflag = Norwend::Network::mission_protocol::quest_list_flag::get_bounty}};
    network->GetSender()->C2A_request_feed_info(0);
    // Searches the server's list afresh on each call, so the wait sees the quest being replaced.
    const auto has = [&](std::uint32_t code) {
        return std::ranges::any_of(player.quests, [code](const auto& quest) { return quest.code == code; });
    };
    network->GetSender()->C2A_end_area_initialize(0);  // he can read of it
    EXPECT_TRUE(Until([&] { return has(kToOrla); }));
    EXPECT_FALSE(has(kInn));
}

// Everything that a character can become, and that what it costs is gone.
TEST_F(GameServersTest, CharactersGrow) {
    constexpr std::uint64_t kRowan = 600'000'002, kChronicle = 8'000'000'012, kFestivalDress = 41'000'000'202;
    const MasterData data(kSampleWorld);
    Connect(world.areaServer.Port());
    Norwend::Models::Listeners::AttachField();
    auto& owned = Norwend::Models::ItemInventoryModel::Get();
    owned.InitializeData();
    ASSERT_TRUE(Until([&] { return owned.HeroCount() > 0; }));
    const auto rowan = owned.GetCharacterFromBase(kRowan);
    ASSERT_TRUE(rowan);
    const std::uint32_t serial = rowan->Serial, gold = owned.GetGoldCount();

    // The return value is dropped, as the outcome is read from the model. Five books would carry
    // the hero past his limit, so the level stops at 20.
    std::ignore = InventoryRequests::SendLevelUpRequest({{kChronicle, 5}}, serial);
    ASSERT_TRUE(Until([&] { return rowan->Level == rowan->MaxLevel(); }));  // and no further
    EXPECT_EQ(rowan->Level, 20u);
    EXPECT_TRUE(Until([&] { return owned.GetPossessionCount(kChronicle) == 15; }));
    EXPECT_LT(owned.GetGoldCount(), gold);

    // Raises the limit from 20 to 22. Each step waits for its outcome, since the next request
    // builds on it: the evolution sends the item code that rowan has by then.
    std::ignore = InventoryRequests::SendCharacterLimitBreakRequest(serial, 0, 2);
    ASSERT_TRUE(Until([&] { return rowan->MaxLevel() == 22; }));
    std::ignore = InventoryRequests::SendCharacterEvolutionRequest(rowan->ItemCode, serial, 0);
    ASSERT_TRUE(Until([&] { return rowan->ItemCode == 60'000'000'204; }));
    // A raised skill has another code, so success shows as 102 in place of 101.
    network->GetSender()->C2A_request_character_skilllevel_up(serial, 101, 21, 0);
    ASSERT_TRUE(Until([&] { return rowan->Skill->defaultSkillCode == 102; }));
    network->GetSender()->C2A_request_costume_equip(serial, kFestivalDress);
    ASSERT_TRUE(Until([&] { return rowan->CostumeCode() == kFestivalDress; }));

    const auto beast = owned.GetMonsters().front();
    network->GetSender()->C2A_request_discharge({serial, beast->Serial});  // no hero goes, and so nobody does
    // Sent after the discharge as a marker: once the favourite mark shows, the earlier request has
    // been dealt with, and the beast's presence proves that the whole list was turned down.
    network->GetSender()->C2A_request_change_character_favorite(beast->Serial, 1);
    ASSERT_TRUE(Until([&] { return beast->IsFavorite(); }));
    EXPECT_TRUE(owned.IsOwnedCharacter(beast->Serial));
    // Alone, the same beast is let go, although it is now a favourite.
    network->GetSender()->C2A_request_discharge({beast->Serial});
    EXPECT_TRUE(Until([&] { return !owned.IsOwnedCharacter(beast->Serial); }));
    Norwend::Models::Database::DeleteModelAll();
}

TEST_F(GameServersTest, NoRequestWaitsForEver) {
    Connect(world.areaServer.Port());
    const auto ask = [this] { network->GetSender()->C2A_request_reset_repetition_story_reward(0); };
    const auto change = [this] {
        network->GetSender()->C2A_request_change_battleformation(
            1, {Norwend::Network::mission_protocol::battleformation_struct()});
    };
    ask();
    EXPECT_TRUE(Hears("reset 168")) << heard;  // which no topic knows
    // Holds for one request only: the first change gets result 7 and the second the ordinary 0.
    world.Tell("next refuse 7");
    change();
    EXPECT_TRUE(Hears("teams 7")) << heard;
    change();
    EXPECT_TRUE(Hears("teams 0")) << heard;
    // With a request named, the refusal waits for that one. The other request in between gets its
    // usual answer and doesn't use it up.
    world.Tell("next refuse C2A_request_change_battleformation 7");
    ask();  // not meant
    EXPECT_TRUE(Hears("reset 168")) << heard;
    change();
    EXPECT_TRUE(Hears("teams 7")) << heard;
    // The change gets no answer, but the request after it does, so the silence ends with one
    // request and the connection lives on.
    world.Tell("next silent");
    change();
    ask();
    EXPECT_TRUE(Hears("reset 168"));
}

TEST_F(GameServersTest, AServerBreaksOffOrRefuses) {
    // Set before the client connects, yet the greeting still comes as usual; the result takes
    // effect on the request.
    world.loginServer.faults.result = 109;
    Connect(world.loginServer.Port());
    EXPECT_TRUE(Hears("greeting 5.5"));
    network->GetSender()->C2L_request_create_user_token("whoever", false);
    EXPECT_TRUE(Hears("token 109 ")) << heard;
    // With 0 the server closes the connection at the next request, which the client notices as a
    // lost connection.
    world.loginServer.faults.breaksOffAfter = 0;
    network->GetSender()->C2L_request_create_user_token("whoever", false);
    EXPECT_TRUE(Until([this] { return !network->IsConnect(); }));
}

TEST(Seasons, AreOpenOnEachDay) {
    using namespace LocalWorld;
    constexpr double kDay = 24 * 3600;
    // Runs from 20 December 2026 to 10 January 2027, across the turn of the year. The clock is
    // fixed anew for each day and let go at the end of each round.
    for (int day = 0; day <= 21; ++day) {
        const WallClock::Fixed clock(DateTime::Of(2026, 12, 20).AddSeconds(day * kDay));
        // Strictly later than now, so at the very moment one season ends the next must already be
        // given, and its end is at most one season's length away.
        EXPECT_GT(EndOfSeason(), Now()) << day;
        EXPECT_LE(EndOfSeason(), Now() + kSeasonLength) << day;
    }
}

TEST_F(LocalWorldTest, WrittenPagesAreFoundFromEachOther) {
    // Only the first entry spells out std::pair; the others take their type from it. The last path
    // tries to climb out of the pages and gets the news page instead.
    for (const auto& [path, title] : {std::pair("", "Companion site"),
                                      {"/portal", "Member portal"},
                                      {"/help", "Help"},
                                      {"/news/help", "Help"},
                                      {"/help/kitchen/7", "The kitchen"},
                                      {"/news/data-transfer", "Transfer account"},
                                      {"/../../README", "News"}}) {
        // Asks the accounts directly, without a request over HTTP. The title is compared without
        // its closing tag, so a page may add to it.
        const std::string page = world.accounts.AnswerPage({.path = path}).body;
        EXPECT_NE(page.find(std::string("<title>") + title), page.npos) << path << "\n" << page.substr(0, 300);
    }
}
