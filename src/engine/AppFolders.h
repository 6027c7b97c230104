#pragma once
#include <filesystem>
#include <string_view>

// Where the program finds and keeps its files.
namespace AppFolders {

const std::filesystem::path& Content();  // what ships with the program; found beside it or above
std::filesystem::path Programs();        // those that come with this one
const std::filesystem::path& Data();     // kept: preferences, logs
const std::filesystem::path& Cache();    // may be lost at any time
std::filesystem::path Documents();       // the user's own, for what he makes with the program

// Everything below one folder, made when it isn't there: for tests and for a second player on one machine.
void UseFolder(const std::filesystem::path& folder);

// A name from outside that stays below the folder it is joined to: no "..", no absolute path, no backslash.
bool IsSafe(std::string_view relativePath);

}  // namespace AppFolders

namespace Files {

// Throws std::runtime_error with the name of the file.
std::string Read(const std::filesystem::path& file);
// Writes beside the file and renames: there is always the old or the new one, never half of it.
void Write(const std::filesystem::path& file, std::string_view bytes, bool onlyOwnerMayRead = false);

}  // namespace Files
