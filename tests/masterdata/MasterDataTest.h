#pragma once
#include <gtest/gtest.h>

#include "masterdata/DatabaseAsset.h"
#include "masterdata/RecordTypes.h"
#include "masterdata/TextTables.h"

// Tables for one test: MasterData data(R"({"ItemTable": {"7": {"name": "Ore"}}})");
class MasterData {
public:
    explicit MasterData(std::string_view database, std::string_view database2 = "{}") {
        using namespace NorwendData;
        Norwend::Zoz::DatabaseAsset::GetInstance().Take(ReadTextTables(NorwendDatabaseType, database),
                                                        ReadTextTables(NorwendDatabase2Type, database2));
    }
    ~MasterData() { Norwend::Zoz::DatabaseAsset::GetInstance().Clear(); }
    MasterData(const MasterData&) = delete;
};
