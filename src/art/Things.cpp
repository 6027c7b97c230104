#include "Things.h"

#include <algorithm>
#include <cctype>
#include <iterator>
#include <map>
#include <sstream>

#include "engine/AppFolders.h"
#include "engine/Log.h"
#include "engine/ShapeText.h"
#include "masterdata/FishRodTableData.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/Rows.h"

namespace Things {

namespace {

struct Line {
    std::string thing;  // or a colour
    std::vector<std::string> words;
};

std::string TextOf(const std::string& name) {
    const auto file = AppFolders::Content() / "Things" / name;
    return std::filesystem::exists(file) ? Files::Read(file) : "";
}

// Small letters, without what marks a plural or a genitive.
std::vector<std::string> WordsOf(std::string_view text) {
    std::vector<std::string> words(1);
    for (const char c : text)
        if (std::isalpha(static_cast<unsigned char>(c)))
            words.back() += static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
        else if (!words.back().empty())
            words.emplace_back();
    for (std::string& word : words)
        if (word.size() > 3 && word.back() == 's')
            word.pop_back();
    std::erase(words, "");
    return words;
}

bool IsColor(const std::string& word) {
    return word.size() == 6 && std::all_of(word.begin(), word.end(),
                                           [](unsigned char c) { return std::isdigit(c) || (c >= 'A' && c <= 'F'); });
}

const std::vector<Line>& Lines() {
    static const std::vector<Line> lines = [] {
        std::vector<Line> read;
        std::istringstream text(TextOf("names.txt"));
        for (std::string line; std::getline(text, line);) {
            std::istringstream words(line);
            std::string thing, rest;
            if (words >> thing && thing[0] != '#' && std::getline(words, rest))
                read.push_back({thing, WordsOf(rest)});
        }
        return read;
    }();
    return lines;
}

}  // namespace

std::optional<Thing> ByName(std::string_view name) {
    const auto words = WordsOf(name);
    const auto find = [&](bool isColor) {
        return std::find_if(Lines().begin(), Lines().end(), [&](const Line& line) {
            return IsColor(line.thing) == isColor &&
                   std::find_first_of(words.begin(), words.end(), line.words.begin(), line.words.end()) != words.end();
        });
    };
    const auto thing = find(false), color = find(true);
    if (thing == Lines().end())
        return std::nullopt;
    Thing found{thing->thing, {}};
    if (color != Lines().end())
        found.accent = static_cast<std::uint32_t>(std::stoul(color->thing, nullptr, 16));
    return found;
}

Shared<Mesh> Load(const Thing& thing) {
    static std::map<std::pair<std::string, std::uint32_t>, Shared<Mesh>> known;
    const auto [entry, isNew] = known.try_emplace({thing.file, thing.accent.value_or(~0u)});
    if (isNew)
        try {
            if (const std::string text = TextOf(thing.file + ".mesh"); !text.empty())
                entry->second = ReadShapes(text, thing.accent);
        } catch (...) {
            Log::Caught("Things/" + thing.file + ".mesh");
        }
    return entry->second;
}

// A rod's line is drawn by whoever fishes (FishingLine).
static Thing InHand(Thing thing) {
    if (thing.file == "fishingrod")
        thing.file = "rodinhand";
    return thing;
}

Thing ByModel(std::uint32_t modelId) {
    using namespace Norwend::Zoz;
    if (const auto item = FirstRow(Tables().ItemTable, &NorwendData::ItemData::modelId, modelId))
        if (const auto thing = ByName(item->name))
            return InHand(*thing);
    if (const auto rod = FirstRow(Tables().PartialData->FishRodTable, &NorwendData::FishRodTableData::modelId, modelId))
        return InHand(ByName(rod->name).value_or(Thing{"fishingrod", {}}));
    constexpr const char* kWeapons[] = {"sword", "staff", "hammer", "spear", "axe", "rod", "dagger"};
    return {kWeapons[modelId / 100 % std::size(kWeapons)], {}};
}

}  // namespace Things
