/*
 * Answers text keys from up to three sources. Before the database is there, a loaded file of
 * defaults comes first and the built-in texts second. Afterwards the world's table decides, and
 * built-in texts fill in only for the keys in kOwnTexts. Absent and empty are different: a key
 * whose text is empty is found, and nothing stands in for it.
 */
#include "StringTableHelper.h"

#include <algorithm>
#include <mutex>
#include <set>
#include <unordered_map>

#include "engine/Log.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/OwnTexts.h"
#include "masterdata/WireReader.h"

namespace Norwend::Zoz {

using namespace NorwendData;

namespace {

struct TextFile {
    Map<Text, Text> texts;
};
const WireField kTextFields[] = {MakeField<decltype(TextFile::texts)>(1, "texts", offsetof(TextFile, texts), false)};
const RecordType kTextFileType{
    "StringTable", sizeof(TextFile), &Start<TextFile>, kTextFields, 1, nullptr, 0, true, 0, 0};

// Keeps the record alive that Get reads through its root.
std::unique_ptr<LoadedFile> defaultFile;

std::string_view BuiltInText(std::string_view key) {
    static const std::unordered_map<std::string_view, std::string_view> texts(kDefaultTexts,
                                                                              kDefaultTexts + kDefaultTextCount);
    const auto found = texts.find(key);
    return found == texts.end() ? std::string_view{} : found->second;
}

// Some ask with a text of their own, which is none.
void TellMissing(std::string_view key) {
    static std::mutex lock;
    static std::set<std::string, std::less<>> told;
    // Only what looks like a key is reported: "ITEM_NAME" is, "Item name" isn't.
    const bool isKey = key.find('_') != key.npos && std::ranges::none_of(key, [](char letter) {
                           return letter == ' ' || (letter >= 'a' && letter <= 'z');
                       });
    const std::lock_guard guard(lock);
    // The set remembers what was reported, so a text asked for repeatedly fills one line of the
    // log.
    if (isKey && told.emplace(key).second)
        Log::Info("No text has the key " + std::string(key));
}

}  // namespace

void StringTableHelper::LoadDefaultStringTable(std::string file) {
    defaultFile = ReadFile(kTextFileType, std::move(file));
}

std::string StringTableHelper::Get(std::string_view key, bool errorIndication) {
    if (!DatabaseAsset::Initialized()) {
        // The cast holds because the file was read with kTextFileType, which describes TextFile.
        const Text text = defaultFile ? static_cast<const TextFile*>(defaultFile->root)->texts.Find(key) : Text();
        return text.IsAbsent() ? std::string(BuiltInText(key)) : text.Str();
    }
    const Text text = DatabaseAsset::GetInstance().Database->StringTable.Find(key);
    // The world's table has been asked first, so its own wording wins.
    if (text.IsAbsent() && kOwnTexts.contains(key))
        return std::string(BuiltInText(key));
    if (text.IsAbsent())
        TellMissing(key);
    if (text.IsAbsent() && errorIndication)
        return "StringKey Not found : " + std::string(key);
    return text.Str();
}

}  // namespace Norwend::Zoz
