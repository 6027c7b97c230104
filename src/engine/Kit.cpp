#include "Kit.h"

#include <memory>
#include <sstream>

#include "AppFolders.h"
#include "LayoutText.h"

static Kit::Values theme, texts;
static std::map<std::string, std::unique_ptr<LayoutText>, std::less<>> parts;  // each is read once, the missing too

static void ReadTheme() {
    std::istringstream lines(Files::Read(AppFolders::Content() / "UI/Kit/Theme.txt"));
    for (std::string line, name, value; std::getline(lines, line);)
        if (std::istringstream words(line); words >> name >> value && name[0] != '#')
            theme[name] = value;
}

const std::string* Kit::FindValue(const std::string& name) {
    if (theme.empty())
        ReadTheme();
    if (const auto found = theme.find(name); found != theme.end())
        return &found->second;
    std::string text = textOf ? textOf(name) : std::string();
    return text.empty() ? nullptr : &(texts[name] = std::move(text));
}

const LayoutText* Kit::Find(std::string_view name) {
    if (const auto known = parts.find(name); known != parts.end())
        return known->second.get();
    auto& part = parts[std::string(name)];
    const std::string path = (name.find('/') == name.npos ? "UI/Kit/" : "UI/") + std::string(name) + ".prefab";
    std::error_code error;
    if (AppFolders::IsSafe(path) && std::filesystem::is_regular_file(AppFolders::Content() / path, error))
        part = std::make_unique<LayoutText>(path, Files::Read(AppFolders::Content() / path));
    return part.get();
}

void Kit::ReadAgain() {
    theme.clear();
    parts.clear();
}
