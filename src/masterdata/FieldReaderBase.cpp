/*
 * Turns the column texts that a derived reader supplies through Get into booleans, dates and
 * cleaned texts, and gives such readers Translate for replacing source texts. One report is shared
 * by all readers in the process: NoExistStringsInitialize clears and sets it up, Translate adds to
 * it, and NoExistStringsDump writes it out, so they have to run in that order.
 */
#include "FieldReaderBase.h"

#include <algorithm>
#include <filesystem>
#include <set>
#include <sstream>
#include <stdexcept>

#include "engine/AppFolders.h"

namespace Norwend::Zoz {

namespace {

struct Report {
    bool isOn = false;
    bool skipTranslate = false;
    std::string lines;
    std::set<std::string, std::less<>> ignored;
};
Report& TheReport() {
    static Report report;
    return report;
}

// A text may begin with a note for translators, between carets.
std::string_view WithoutNote(std::string_view text) {
    // Only carets on the first line count, and the last of them ends the note: "^note^Text" gives
    // "Text". A lone caret at the start is position 0 and leaves the text whole.
    const std::size_t last = text.substr(0, text.find('\n')).rfind('^');
    return text.starts_with('^') && last != 0 ? text.substr(last + 1) : text;
}

bool IsAscii(std::string_view text) {
    return std::none_of(text.begin(), text.end(), [](char c) { return c & 0x80; });
}

}  // namespace

std::string FieldReaderBase::Translate(std::string_view columnName, std::string_view source) const {
    Report& report = TheReport();
    if (report.skipTranslate || IsWithoutTranslate)
        return std::string(source);
    // The key is column, comma and text, so equal texts in two columns can be translated
    // differently. An empty translation counts as none.
    const auto found = translateDictionary_.find(std::string(columnName) + "," + std::string(source));
    if (found != translateDictionary_.end() && !found->second.empty())
        return found->second;
    if (IsAscii(source))
        return std::string(source);
    // Repeated texts aren't merged: each call that finds no translation adds a line.
    if (report.isOn && !report.ignored.contains(source))
        report.lines += filePath_ + "," + std::string(source) + "\n";
    return std::string(WithoutNote(source));
}

std::string FieldReaderBase::GetNoExistStringsDumpName(std::string_view variant) {
    return "NoExistStringsDump_" + std::string(variant) + ".txt";
}
void FieldReaderBase::NoExistStringsInitialize(std::string_view variant, bool isNoExistDump) {
    // This assignment empties the shared report and then binds to it, so nothing from an earlier
    // variant is carried over.
    Report& report = TheReport() = {};
    report.isOn = isNoExistDump;
    report.skipTranslate = variant == "common" && !isNoExistDump;
    const std::filesystem::path list = "IgnoreNoExistStrings_" + std::string(variant) + ".txt";
    if (std::filesystem::is_regular_file(list)) {
        std::istringstream lines(Files::Read(list));
        // Files with Windows line ends leave a '\r' on each line, which would keep the exact
        // lookup in Translate from matching.
        for (std::string line; std::getline(lines, line);)
            report.ignored.insert(line.ends_with('\r') ? line.substr(0, line.size() - 1) : line);
    }
    // A report from an earlier run would otherwise remain; removing a file that isn't there is no
    // error.
    std::filesystem::remove(GetNoExistStringsDumpName(variant));
}
void FieldReaderBase::NoExistStringsDump(std::string_view variant) {
    if (variant != "common")
        Files::Write(GetNoExistStringsDumpName(variant), TheReport().lines);
}

std::string FieldReaderBase::fileName() const {
    return std::filesystem::path(filePath_).filename();
}

bool FieldReaderBase::Read_bool(std::string_view key) const {
    std::string text = Get(key);
    if (text.empty())
        return false;
    // Numbers go first: "0" is false and "2" is true. Words are compared in lower case, so "TRUE"
    // passes too.
    if (const auto number = ParseNumber<std::int32_t>(text))
        return *number != 0;
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
    if (text != "true" && text != "false")
        throw std::invalid_argument(std::string(key) + ": neither true nor false: " + text);
    return text == "true";
}

std::vector<std::string> FieldReaderBase::Read_All(const Pattern& pattern) const {
    std::vector<std::string> texts = Get(pattern);
    for (std::string& text : texts)
        text = StringParseHelper::Read_Text(text);
    return texts;
}

DateTime FieldReaderBase::Read_yyyyMMddHHmmConverted(std::string_view key) const {
    std::string text = Get(key);
    std::replace(text.begin(), text.end(), '-', '/');
    return StringParseHelper::Read_DateTimeExact(text, "yyyy/MM/dd HH:mm:ss");
}
// An empty text resets data to a default DateTime. A text that is there but malformed still
// throws.
bool FieldReaderBase::TryRead_yyyyMMddHHmmConverted(std::string_view key, DateTime& data) const {
    const bool isThere = !Get(key).empty();
    data = isThere ? Read_yyyyMMddHHmmConverted(key) : DateTime();
    return isThere;
}

}  // namespace Norwend::Zoz
