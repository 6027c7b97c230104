/*
 * Fills the DatabaseAsset that the whole process shares with a test's tables, from JSON text or
 * from the compiled sample world. The destructor empties it at the end of the scope. A later
 * object replaces the tables of an earlier one, and whichever goes first clears them for both.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/AppFolders.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/TableCompiler.h"
#include "masterdata/TextTables.h"

inline constexpr struct SampleWorld {
} kSampleWorld;

// Tables for one test: MasterData data(R"({"ItemTable": {"7": {"name": "Ore"}}})");
// or those that the local world serves: MasterData data(kSampleWorld);
class MasterData {
public:
    explicit MasterData(std::string_view database, std::string_view database2 = "{}") {
        using namespace NorwendData;
        Norwend::Zoz::DatabaseAsset::GetInstance().Take(ReadTextTables(NorwendDatabaseType, database),
                                                        ReadTextTables(NorwendDatabase2Type, database2));
    }
    explicit MasterData(SampleWorld) {
        const auto& [data, data2] = SampleFiles();
        Norwend::Zoz::DatabaseAsset::GetInstance().Deserialize(data, data2);
    }
    // The folder is compiled on the first call only; later calls share the same bytes.
    static const NorwendData::WorldFiles& SampleFiles() {
        static const auto files = NorwendData::CompileTables(AppFolders::Content() / "masterdata");
        return files;
    }
    ~MasterData() { Norwend::Zoz::DatabaseAsset::GetInstance().Clear(); }
    MasterData(const MasterData&) = delete;
};
