#pragma once
#include "masterdata/Records.h"
#include "masterdata/TableCompiler.h"

namespace LocalWorld {

// The tables of this world, as it serves them to clients: for prices and the like. Never ask the client's own helpers
// here, since a test has both sides in one process.
const NorwendData::NorwendDatabase& WorldTables();
const NorwendData::NorwendDatabase2& WorldTables2();
const NorwendData::WorldFiles& WorldTableFiles();

}  // namespace LocalWorld
