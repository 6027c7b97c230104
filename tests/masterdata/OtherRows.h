#pragma once
#include "tests/masterdata/MasterDataTest.h"

// From now on the tables have what is rare, missing or long, too: content/otherrows.
inline void ReadOtherRows() {
    const auto content = AppFolders::Content();
    const auto [tables, tables2] = NorwendData::CompileTables(content / "masterdata", content / "otherrows");
    Norwend::Zoz::DatabaseAsset::GetInstance().Deserialize(tables, tables2);
}
