#pragma once
#include <nlohmann/json_fwd.hpp>

#include "masterdata/WireReader.h"

namespace NorwendData {

// As ReadTextTables, for who has parsed the text already.
std::unique_ptr<LoadedFile> ReadJsonTables(const RecordType& root, const nlohmann::ordered_json& tables);

}  // namespace NorwendData
