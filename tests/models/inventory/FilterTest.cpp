/*
 * Checks the filters of the inventory and of the quest list. The inventory filters are tested as
 * objects: whether they are set, how they compare with a copy, and how they are cleared or put
 * aside. The quest filter is run over three quests built from the tables below, each made to pass
 * different conditions. All of it depends on the master tables and on a clock fixed in November
 * 2023.
 */
#include "models/inventory/InventoryFilterModel.h"
#include "models/quest/QuestFilterModel.h"
#include "models/quest/QuestInfo.h"
#include "models/synthesis/SynthesisModel.h"
#include "protocol/quest_order_struct.h"
#include "tests/GameTest.h"
#include "tests/core/ServerClock.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Models;
using Filters = InventoryFilterModel;

namespace {

// Of the two banners, 500 runs through November 2023 and so is current for the fixture's clock,
// while 501 ended in February.
constexpr const char* kTables = R"({
    "StackedItemTable": {
        "1": {"id": 1, "materialCategory": 1, "sectionCode": 30, "materialType": 5},
        "2": {"id": 2, "materialCategory": 1, "sectionCode": 20, "materialType": 6},
        "3": {"id": 3, "materialCategory": 1, "sectionCode": 30, "materialType": 7},
        "4": {"id": 4, "materialCategory": 3, "sectionCode": 40}},
    "MapRegionTable": {"7": {"code": 7}},
    "WorldAreaTable": {"70": {"code": 70, "mapRegionCode": 7, "species": 0}},
    "QuestTable": {"1": {"code": 1, "clearType": 1, "useIconSpeciesName": "RaceIconElf1"},
                   "2": {"code": 2, "clearType": 63, "areaCode": 70},
                   "3": {"code": 3, "clearType": 5, "filter": 500}},
    "EventBannerTable": [
        {"eventType": 10, "bannerId": 500, "startYear": 2023, "startMonth": 11, "startDay": 1, "endYear": 2023,
         "endMonth": 12, "endDay": 1},
        {"eventType": 10, "bannerId": 501, "startYear": 2023, "startMonth": 1, "startDay": 1, "endYear": 2023,
         "endMonth": 2, "endDay": 1}]})";

class FilterTest : public GameTest {
protected:
    // The codes of the quests that pass.
    std::vector<std::uint32_t> Passing() {
        std::vector<std::uint32_t> codes;
        for (const auto& quest : QuestFilterModel::Get().ApplyFilter(quests, QuestFilterModel::FilterType::Main))
            codes.push_back(quest->Code());
        return codes;
    }

    // Members are made in this order, so the tables and the clock are in place before the filters
    // are first asked for. The material groups, for one, are built from the tables.
    TestFolder folder;
    const MasterData data{kTables};
    const ServerClock clock{1'700'000'000'000};  // November 2023
    Filters& filters = Filters::Get();
    QuestFilterModel::Quests quests;
};

}  // namespace

TEST_F(FilterTest, ANewFilterHidesNothingAndACopyTellsOfChanges) {
    using enum Filters::FilterType;
    for (const auto type : {NorwendParts, Equipment, Materials, Anima, Accessory, PremiumShop, EquipmentShop,
                            VotingItemShop, Synthesis}) {
        const auto filter = filters.GetFilterByType(type);
        EXPECT_FALSE(filter->IsFiltering()) << static_cast<int>(type);
        EXPECT_TRUE(filter->Equal(*filter->Duplicate()));
        // A filter of another kind is never equal, even when neither hides anything.
        EXPECT_FALSE(filter->Equal(filters.Card));
    }
    // Card has no filter to be had by type, so callers must be ready for null.
    EXPECT_FALSE(filters.GetFilterByType(Card));
    EXPECT_FALSE(Filters::IsFilterTargetType(0) || Filters::IsFilterTargetType(11));

    // GetFilterByType gives the model's own filter and not a copy, so a change through it shows in
    // the member.
    dynamic_cast<Filters::EquipmentFilter&>(*filters.GetFilterByType(Equipment)).RarityFilter = 4;
    EXPECT_EQ(filters.Equipment.RarityFilter, 4);

    const auto copy = filters.PremiumShop.Duplicate();
    filters.PremiumShop.RaceFilter = 1;
    EXPECT_TRUE(filters.PremiumShop.IsFiltering());
    EXPECT_FALSE(filters.PremiumShop.Equal(*copy));
    filters.PremiumShop.ClearFilter();
    EXPECT_TRUE(filters.PremiumShop.Equal(*copy));

    const auto accessories = filters.Accessory.Duplicate();
    // A number alone hides nothing, so it does not count as filtering. It is still a change that
    // Equal must notice.
    filters.Accessory.ParameterNumFilters[1] = 500;
    EXPECT_FALSE(filters.Accessory.IsFiltering());
    EXPECT_FALSE(filters.Accessory.Equal(*accessories));
}

TEST_F(FilterTest, ConditionsOfCharactersAreSetAsideAndComeBackWhole) {
    auto& character = filters.Character;
    character.RaceFilter = 0b11;
    character.NameFilter = "Rowan";
    character.PassiveSkillFilter = {7};
    character.IconDisp = Filters::eIconDisp::Cost;
    character.QuickSaveFilter();
    // Clears the conditions but leaves the way icons are shown, which is no condition.
    character.ClearFilterOnly();
    EXPECT_FALSE(character.IsFiltering());
    EXPECT_EQ(character.IconDisp, Filters::eIconDisp::Cost);
    // Reset by hand, so that the next check proves that loading has set it.
    character.IsChange = false;
    character.LoadQuickSavedFilter();
    EXPECT_TRUE(character.IsChange);
    EXPECT_EQ(character.NameFilter, "Rowan");
    EXPECT_EQ(character.PassiveSkillFilter, (Filters::EffectTypes{7}));
    // Releases one race at a time: RaceNone takes the lowest bit from 0b11 and leaves 0b10, then
    // Ork takes the other.
    character.ReleaseSpecificFilter(Filters::RaceNone);
    EXPECT_EQ(character.RaceFilter, 0b10);
    character.ReleaseSpecificFilter(Filters::Ork);
    EXPECT_EQ(character.RaceFilter, 0);
}

TEST_F(FilterTest, MaterialsAreGroupedByCategoryAndSection) {
    // The four items make two groups, categories 1 and 3. In group 1 the items 1 and 3 share
    // section 30, so there are two sections, sorted by code although the table starts with 30.
    auto& groups = filters.Material.FilterCategories;
    ASSERT_EQ(groups.size(), 2u);
    const auto& sections = groups[1].CategoryList();
    ASSERT_EQ(sections.size(), 2u);
    EXPECT_EQ(sections[0].SectionCode, 20u);
    EXPECT_EQ(sections[1].MaterialType, 5u);  // of the first item of the section

    const auto copy = filters.Material.Duplicate();
    groups[1].SelectFilter(30);
    EXPECT_TRUE(filters.Material.IsFiltering());
    EXPECT_FALSE(filters.Material.Equal(*copy));
    // Selecting the same section again takes the choice back.
    groups[1].SelectFilter(30);
    // Group 3 has only section 40, so an unknown 99 must not enable it.
    groups[3].SelectFilter(99);
    EXPECT_FALSE(filters.Material.IsFiltering());
    EXPECT_FALSE(groups[3].IsEnable);
    filters.Material.ClearFilter();
    EXPECT_TRUE(filters.Material.Equal(*copy));
}

TEST_F(FilterTest, QuestsPassEveryConditionThatIsSet) {
    using Quest = QuestFilterModel;
    for (std::uint32_t code = 1; code <= 3; ++code) {
        QuestInfo::Record record;
        record.code = code;
        // Gives the quests 1, 2 and 3 the states 0, 1 and 2, so each of the two state bits below
        // picks out one quest.
        record.stateflag = code - 1;
        quests.push_back(Shared<QuestInfo>::Make(record, *Norwend::Zoz::Tables().QuestTable.Find(code)));
    }
    auto& filter = Quest::Get().GetFilterInfo(Quest::FilterType::Main);
    using Codes = std::vector<std::uint32_t>;
    // Quest 1 is known as elven by its icon's name, and quest 2 belongs to region 7 through its
    // area 70. Quest 3 belongs to event 500 through its filter field. Species 0 is a real choice
    // and not the empty one, and adding an event that is over changes nothing.
    const struct {
        const char* what;
        std::function<void()> set;
        Codes passing;
    } cases[] = {
        {"nothing", [] {}, {1, 2, 3}},
        {"elves", [&] { filter.raceFilter = 8; }, {1}},
        {"no known race", [&] { filter.raceFilter = 256; }, {}},
        {"collecting", [&] { filter.clearTypeFilter = 0b10; }, {2}},
        {"other goals", [&] { filter.clearTypeFilter = 0b1000; }, {3}},
        {"received", [&] { filter.questStateFilter = 0b01; }, {2}},
        {"achieved", [&] { filter.questStateFilter = 0b10; }, {3}},
        {"an event", [&] { filter.AddEventFilter(500); }, {3}},
        {"an event of the past", [&] { filter.AddEventFilter(501); }, {1, 2, 3}},
        {"species 0", [&] { filter.selectedSpecies = 0; }, {2}},
        {"a region", [&] { filter.selectedRegionCode = 7; }, {2}},
        {"an area", [&] { filter.selectedAreaCode = 71; }, {}},
    };
    for (const auto& [what, set, passing] : cases) {
        // All cases share this one filter, so without the reset their conditions would add up.
        filter.Reset();
        set();
        EXPECT_EQ(Passing(), passing) << what;
        // Each condition that takes hold leaves out at least one of the three quests, so fewer
        // than 3 passing means that the filter is on.
        EXPECT_EQ(filter.IsFiltering(), passing.size() < 3) << what;
        EXPECT_TRUE(filter.Equal(*filter.Duplicate())) << what;
    }
    // The Default filter never counts as filtering here, even with a race set.
    Quest::Get().GetFilterInfo(Quest::FilterType::Default).raceFilter = 1;
    EXPECT_FALSE(Quest::Get().GetFilterInfo(Quest::FilterType::Default).IsFiltering());
}
