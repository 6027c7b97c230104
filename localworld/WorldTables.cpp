#include "WorldTables.h"

#include "engine/AppFolders.h"
#include "masterdata/RecordTypes.h"
#include "masterdata/WireReader.h"

namespace LocalWorld {

using namespace NorwendData;

const WorldFiles& WorldTableFiles() {
    static const WorldFiles files = CompileTables(AppFolders::Content() / "masterdata");
    return files;
}
const NorwendDatabase& WorldTables() {
    static const auto file = ReadFile(NorwendDatabaseType, WorldTableFiles().norwendData);
    return *static_cast<const NorwendDatabase*>(file->Root());
}
const NorwendDatabase2& WorldTables2() {
    static const auto file = ReadFile(NorwendDatabase2Type, WorldTableFiles().norwendData2);
    return *static_cast<const NorwendDatabase2*>(file->Root());
}

std::uint64_t ReducedPrice(std::uint64_t gold, std::uint32_t campaign) {
    for (const auto& row : WorldTables().PartialData->CampaignTable)
        if (campaign && row.Code == campaign)
            return gold * row.Rate / 100;
    return gold;
}

}  // namespace LocalWorld
