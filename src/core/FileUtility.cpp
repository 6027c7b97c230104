/*
 * Reads text as lines, stores JSON values as CBOR and finds folders below the program's data
 * folder. The folder functions go through GetFullPath, while the file functions take their path as
 * given.
 */
#include "FileUtility.h"

#include <nlohmann/json.hpp>

#include "engine/AppFolders.h"
#include "engine/Log.h"

std::vector<std::string> FileUtility::ReadFileAsLineList(const std::string& path) {
    // There is one line from the start, so an empty file gives one empty line, and so does the end
    // of a text after its last '\n'.
    std::vector<std::string> lines(1);
    const std::string text = Files::Read(path);
    // A '\r' is dropped only right before '\n'; elsewhere it stays in the line.
    for (std::size_t i = 0; i < text.size(); ++i)
        if (text[i] == '\n')
            lines.emplace_back();
        else if (text.compare(i, 2, "\r\n") != 0)
            lines.back() += text[i];
    return lines;
}

void FileUtility::SerializeObject(const std::string& path, const nlohmann::json& object) {
    try {
        const auto bytes = nlohmann::json::to_cbor(object);
        Files::Write(path, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    } catch (...) {
        Log::Caught("SerializeObject");
    }
}

nlohmann::json FileUtility::DeserializeObject(std::string_view bytes) {
    // The flags make bytes left over after the value an error, and make errors give a discarded
    // value instead of an exception.
    auto object = nlohmann::json::from_cbor(bytes, true, false);
    return object.is_discarded() ? nlohmann::json() : object;
}

std::string FileUtility::GetFullPath(std::string_view srcName) {
    std::string path = AppFolders::Data().string();
    // One leading slash is dropped, so "/logs" and "logs" name the same folder.
    if (!srcName.empty())
        path.append("/").append(srcName.substr(srcName.starts_with('/')));
    return path;
}

bool FileUtility::IsFolderExists(std::string_view folderPath) {
    // With an error code, a path that can't be examined counts as no folder instead of throwing.
    std::error_code error;
    return !folderPath.empty() && std::filesystem::is_directory(GetFullPath(folderPath), error);
}

void FileUtility::CreateFolder(std::string_view folderPath) {
    if (!IsFolderExists(folderPath))
        std::filesystem::create_directories(GetFullPath(folderPath));
}
