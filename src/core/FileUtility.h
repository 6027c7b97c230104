#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

// Files of the tools that run beside the game. Folders are named from the program's data folder on.
struct FileUtility {
    static std::vector<std::string> ReadFileAsLineList(const std::string& path);  // throws what reading throws
    static void SerializeObject(const std::string& path, const nlohmann::json& object);
    static nlohmann::json DeserializeObject(std::string_view bytes);  // null when they can't be read

    static std::string GetFullPath(std::string_view srcName);
    static bool IsFolderExists(std::string_view folderPath);
    static void CreateFolder(std::string_view folderPath);
};
