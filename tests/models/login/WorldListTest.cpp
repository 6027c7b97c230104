/*
 * Fetches the world list from a local gate and checks which worlds the player sees, in what order,
 * and what a faulty list does. Fetch asks for the list and lets the local world run until a
 * callback answers. Seen reads the model without asking again, which shows changes that need no
 * new list. The numbers are joined with dots, so one string holds both the choice and the order.
 */
#include <nlohmann/json.hpp>

#include "app/GameMainObject.h"
#include "engine/Device.h"
#include "engine/Http.h"
#include "models/login/AccountModel.h"
#include "models/login/WorldListModel.h"
#include "protocol/worldlist_order_struct.h"
#include "tests/localworld/LocalWorldTest.h"

using namespace Norwend;
using Models::AccountModel;
using Models::WorldListModel;
using nlohmann::json;

namespace {

class WorldListTest : public LocalWorldTest {
protected:
    WorldListTest() {
        scene.Root().AddChild("GameMainObject").Add<Zoz::GameMainObject>();
        Frame();
        // The review world is served too, but an ordinary player doesn't see it: the first Fetch
        // gives ".5.3.9.".
        world.gate.SetWorlds({{5}, {3}, {9}, {LocalWorld::Gate::kReviewWorld}});
    }
    ~WorldListTest() override { Instances::ForgetAll(); }

    // The numbers of the worlds that the player sees, in their order; "refused" for a list that can't be used.
    std::string Fetch() {
        std::string result;
        worlds.RequestGetWorldList(Callback<>(this, [&] { result = Seen(); }),
                                   Callback<const std::string&>(this, [&](const std::string&) { result = "refused"; }));
        EXPECT_TRUE(Until([&] { return !result.empty(); }));
        return result;
    }
    std::string Seen() const {
        // The leading dot keeps the text of an empty list from being empty, which Fetch would take
        // to mean that no answer has come.
        std::string numbers = ".";
        for (const auto& visible : worlds.VisibleWorlds())
            numbers += std::to_string(visible->WorldId) + ".";
        return numbers;
    }
    WorldListModel& worlds = WorldListModel::Get();
};

}  // namespace

TEST_F(WorldListTest, EachDeviceHasAnOrderOfItsOwn) {
    EXPECT_EQ(Fetch(), ".5.3.9.");
    AccountModel::Get().SetSelectedWorldId(9);
    EXPECT_EQ(Fetch(), ".9.5.3.");
    Zoz::WorldConnectionInfo::SetIsExistAvatar(3, true);
    // World 8, with its region set to Japan, and the invisible 6 aren't listed. 7 comes last
    // although the gate names it first.
    world.gate.SetWorlds({{7}, {5}, {3}, {9}, {8, "elsewhere", "Japan"}, {.id = 6, .isVisible = false}});
    EXPECT_EQ(Fetch(), ".9.3.5.7.");  // chosen, played, known, new

    // The login server keeps the order for the next device.
    const auto order = worlds.ExportWorldListOrder();
    EXPECT_EQ(order.size(), 3u);  // a new world has no place yet
    AccountModel::Get().SetSelectedWorldId(0);
    // The import replaces what the device knew: 5, with the lower number and true, leads, 9
    // follows, and 3, which isn't named, loses its avatar and falls behind both.
    worlds.ImportWorldListOrder({{9, 4, false}, {5, 2, true}});
    EXPECT_EQ(Seen(), ".5.9.3.7.");
    EXPECT_FALSE(worlds.GetWorldInfo(3)->IsExistAvatar());
}

TEST_F(WorldListTest, ReviewersSeeTheirWorldAlone) {
    Fetch();
    EXPECT_TRUE(worlds.GetWorldInfo(5));
    // Takes effect on the list already fetched, and on lookups by number as well.
    AccountModel::Get().IsInReview = true;
    EXPECT_EQ(Seen(), ".99999997.");
    EXPECT_FALSE(worlds.GetWorldInfo(5));
}

TEST_F(WorldListTest, OnlyAWorldThatIsOpenIsDrawn) {
    world.gate.SetWorlds({{.id = 5, .isMaintenance = true}, {3}, {Zoz::WorldConnectionInfo::PRIVATE_SVR_WORLD_ID}});
    Fetch();
    EXPECT_FALSE(worlds.IsAllWorldMaintenance());
    // The draw is random. If one more world were as likely, 20 draws would miss it about once in a
    // million runs.
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(worlds.GetRandomActiveWorldInfo()->WorldId, 3u);
    world.gate.SetWorlds({{.id = 5, .isMaintenance = true}});
    Fetch();
    EXPECT_TRUE(worlds.IsAllWorldMaintenance());
    EXPECT_FALSE(worlds.GetRandomActiveWorldInfo());
}

TEST_F(WorldListTest, WhoeverIsTooOldIsSentToTheStore) {
    const Device::Fixed device({});
    world.gate.DemandVersion(5, 5, 1);
    std::string told;
    AccountModel::Get().VersionCheck(Callback<>(this, [&] { told = "complete"; }),
                                     Callback<>(this, [&] { told = "old"; }),
                                     Callback<const std::string&>(this, [&](const std::string&) { told = "error"; }));
    EXPECT_TRUE(Until([&] { return !told.empty(); }));
    EXPECT_EQ(told, "old");
    AccountModel::OpenDownloadSite();
    const auto page = HttpRequest::Get(Device::Wanted().openedUrls.back());
    EXPECT_TRUE(Until([&] { return page.IsDone(); }));
    EXPECT_FALSE(page.HasFailed()) << page.Url();
}

TEST_F(WorldListTest, AListWithAMistakeChangesNothing) {
    Fetch();
    LocalWorld::WebRequest request;
    request.path = "/prd/worlds.json";
    const json good = json::parse(world.gate.Answer(request).body);
    // Works on a copy of the good list, so mistakes don't add up. Index 1 is world 3, as the gate
    // was given 5, 3, 9.
    const auto lie = [&](const char* key, const json& value) {
        json list = good;
        list["worlds"][1][key] = value;
        world.gateSite.Lie("/worlds.json", {list.dump()}, 1);
    };
    // A valid change first: it reaches world 3 and leaves world 5 alone, so the refusals below are
    // due to the values and not to the replaced document.
    lie("crash_report_rate", 0.25);
    EXPECT_EQ(Fetch(), ".5.3.9.");
    EXPECT_EQ(worlds.GetWorldInfo(3)->CrashReportRate, 0.25f);
    EXPECT_EQ(worlds.GetWorldInfo(5)->CrashReportRate, 1);
    // The rate 1 is an integer where 0.25 was accepted, and 1ull << 40 is a whole number but needs
    // more than 32 bits.
    const std::pair<const char*, json> mistakes[] = {{"crash_report_rate", 1},
                                                     {"is_visible", 1},
                                                     {"id", 1.5},
                                                     {"id", 1ull << 40},
                                                     {"name", nullptr},
                                                     {"status", "full"},
                                                     {"is_maintenance", "no"},
                                                     {"service_region_code", "Mars"},
                                                     {"zodo_access_token", "made up"}};
    for (const auto& [key, value] : mistakes) {
        lie(key, value);
        EXPECT_EQ(Fetch(), "refused") << key << " " << value;
    }
    for (const char* document : {"", "{}", R"({"worlds": null})", R"({"worlds": [5]})"}) {
        world.gateSite.Lie("/worlds.json", {document}, 1);
        EXPECT_EQ(Fetch(), "refused") << document;
    }
    EXPECT_EQ(Seen(), ".5.3.9.");
    // An empty list isn't a mistake: it is accepted and replaces the former one.
    world.gateSite.Lie("/worlds.json", {R"({"worlds": []})"}, 1);
    EXPECT_EQ(Fetch(), ".");
}
