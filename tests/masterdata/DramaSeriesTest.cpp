/*
 * Checks that drama rows loaded from a file of their own take precedence over the DramaTable of
 * the master data. Deliver puts such a file into the cache of the ResourceStore, Load has
 * DatabaseAsset fetch the one that a drama code belongs to, and DramaTableHelper shows which rows
 * count.
 */
#include "MasterDataTest.h"
#include "core/assets/ResourceStore.h"
#include "masterdata/DramaData.h"
#include "masterdata/lookups/Stories.h"
#include "tests/GameTest.h"

using namespace Norwend::Zoz;

class DramaSeriesTest : public GameTest {
protected:
    // One drama with one row, as the file has it.
    void Deliver(const std::string& path, const std::string& row) {
        // The lengths 8 and 2 are fixed in these bytes, so row must be exactly two bytes long,
        // such as 10 03 for index 3.
        ResourceStore::Instance()->SaveResourceToCache(
            path, Shared<TextAsset>::Make("\x0a\x08\x08\xc0\xc4\x07\x12\x02" + row));  // 123456
    }
    void Load(std::int32_t dramaCode) {
        ResourceStore::Instance()->Start(DatabaseAsset::GetInstance().LoadDramaTable(dramaCode));
        Frames();
    }
};

TEST_F(DramaSeriesTest, StandsInFrontOfTheWorldsOwn) {
    const MasterData data(R"({"DramaTable": {"123456": [{"index": 1}, {"index": 2}]}})");
    EXPECT_EQ(DramaTableHelper::GetDramaList(123456).size(), 2u);
    Load(123456);  // there is no such file
    EXPECT_EQ(DatabaseAsset::GetInstance().LoadedDramaSeries(), -1);
    ResourceStore::Instance()->Clear();
    Deliver("Masters/DramaData_12.bytes", "\x10\x03");
    Load(123456);
    EXPECT_EQ(DramaTableHelper::GetDramaList(123456)[0].index, 3);
    Deliver("Masters/DramaData_12.bytes", "\x10\x04");
    // 129999 and 123456 both belong to file 12. That one is already loaded, so the newer content
    // with index 4 isn't read.
    Load(129999);  // the same series
    EXPECT_EQ(DramaTableHelper::GetDramaList(123456)[0].index, 3);
    {
        // New master data also drops the loaded series: the list is empty until Load reads the
        // file again and finds index 4.
        const MasterData next("{}");
        EXPECT_TRUE(DramaTableHelper::GetDramaList(123456).empty());
        Load(123456);
        EXPECT_EQ(DramaTableHelper::GetDramaList(123456)[0].index, 4);
    }
}
