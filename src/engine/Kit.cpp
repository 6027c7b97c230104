#include "Kit.h"

#include <optional>
#include <sstream>

#include "AppFolders.h"

static Kit::Values ReadTheme() {
    Kit::Values values;
    std::istringstream lines(Files::Read(AppFolders::Content() / "UI/Kit/Theme.txt"));
    for (std::string line, name, value; std::getline(lines, line);)
        if (std::istringstream words(line); words >> name >> value && name[0] != '#')
            values[name] = value;
    return values;
}

const Kit::Values& Kit::Theme() {
    static const Values theme = ReadTheme();
    return theme;
}

const Kit::Part* Kit::Find(const std::string& name) {
    static std::map<std::string, std::optional<Part>> parts;  // each is read once
    const auto [found, isNew] = parts.try_emplace(name);
    const std::string path = (name.find('/') == name.npos ? "UI/Kit/" : "UI/") + name + ".prefab";
    std::error_code error;
    if (isNew && AppFolders::IsSafe(path) && std::filesystem::is_regular_file(AppFolders::Content() / path, error))
        found->second = Part{path, Files::Read(AppFolders::Content() / path)};
    return found->second ? &*found->second : nullptr;
}
