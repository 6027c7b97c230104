#pragma once
#include <filesystem>
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

namespace NorwendData {

// The master data of a world, as its content server gives it to clients.
struct WorldFiles {
    std::string norwendData;
    std::string norwendData2;
};

// Makes the files out of a folder of text tables (TextTables.h says how they are written). Tables may be spread over
// files; each goes to the file of the world that it belongs to. Rows that lie inside others are written once: a
// character gets its person by personCode, a skill its actions by skillActionCode, and so on. The table of texts gets
// the built-in texts that it doesn't have itself, but for those that only this program knows. The folder `more` has a
// second set of rows: it adds to the tables, and changes what its rows say of rows that are there. `edit` changes the
// tables of the first file before they are written. Throws FileError with the name of the file.
using TableEdit = std::function<void(nlohmann::ordered_json& tables)>;
WorldFiles CompileTables(const std::filesystem::path& folder, const TableEdit& edit = {});
WorldFiles CompileTables(const std::filesystem::path& folder, const std::filesystem::path& more,
                         const TableEdit& edit = {});

}  // namespace NorwendData
