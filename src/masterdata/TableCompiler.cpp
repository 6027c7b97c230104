/*
 * Turns a folder of JSON tables into the two binary files of a world. The tables of all input
 * files are gathered in two JSON objects, one for each output, and the optional second folder is
 * laid over them. Then rows are copied to where a code refers to them, built-in texts are added,
 * and the caller's edit has the last word before ReadJsonTables makes bytes of both objects. If
 * that throws, the files of the first folder are read again one at a time to name the one at
 * fault.
 */
#include "TableCompiler.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/AppFolders.h"
#include "masterdata/JsonTables.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/OwnTexts.h"
#include "masterdata/StringTableHelper.h"

namespace NorwendData {

namespace {

using Json = nlohmann::ordered_json;

bool IsInSecondFile(const std::string& table) {
    const auto fields = NorwendDatabase2Type.Fields();
    return std::any_of(fields.begin(), fields.end(), [&](const WireField& field) { return table == field.name; });
}

void Append(Json& table, const std::string& name, const Json& rows) {
    if (table.is_null()) {
        table = rows;
    } else if (rows.is_array() && table.is_array()) {
        table.insert(table.end(), rows.begin(), rows.end());
    } else if (rows.is_object() && table.is_object()) {
        for (const auto& [key, row] : rows.items()) {
            if (table.contains(key))
                throw FileError(name + "." + key + " stands in another file too");
            table[key] = row;
        }
    } else {
        throw FileError(name + " has another form in another file");
    }
}

// Rows that lie whole inside the rows of other tables.
struct Join {
    const char* table;
    const char* code;
    const char* member;
    const char* rows;
};
constexpr Join kJoins[] = {
    {"CharacterTable", "personCode", "personData", "PersonTable"},
    {"CharacterGenderTable", "personCode", "personData", "PersonTable"},
    {"FieldNpcTable", "personCode", "personData", "PersonTable"},
    {"MobTable", "personCode", "personData", "PersonTable"},
    {"NorwendTable", "personCode", "personData", "PersonTable"},
    {"GimmickTable", "personCode", "personData", "PersonTable"},
    {"SkillTable", "skillActionCode", "skillActionData", "SkillActionTable"},
    {"NorwendBattlePartsTable", "skillCode", "skillData", "NorwendBattleSkilltable"},
};

// Goes down through lists and objects until one has the code, and no deeper there. An object that
// already has the member keeps it, but its inner values are still searched.
void Fill(Json& json, const Join& join, const Json& rows) {
    if (json.is_object() && json.contains(join.code) && !json.contains(join.member)) {
        // dump() gives the digits of a number, which is how rows are keyed: 12 finds row "12". A
        // code written as text keeps its quotation marks and finds no such row.
        const std::string code = json[join.code].dump();
        if (code != "0") {
            if (!rows.is_object() || !rows.contains(code))
                throw FileError(std::string(join.table) + ": " + join.rows + " has no row " + code);
            json[join.member] = rows[code];
        }
        return;
    }
    if (json.is_structured())
        for (auto& inner : json)
            Fill(inner, join, rows);
}

void AddBuiltInTexts(Json& texts) {
    if (texts.is_null())
        texts = Json::object();
    auto& rows = texts.get_ref<Json::object_t&>();
    std::set<std::string> known;  // the rows themselves are looked through one by one
    for (const auto& [key, text] : rows)
        known.insert(key);
    for (std::size_t i = 0; i < Norwend::Zoz::kDefaultTextCount; ++i) {
        const auto& [key, text] = Norwend::Zoz::kDefaultTexts[i];
        if (!Norwend::Zoz::kOwnTexts.contains(key) && known.emplace(key).second)
            rows.emplace_back(std::string(key), std::string(text));
    }
}

// A row may be as another one of its table but for what it says itself: {"as": 1002, "mapCode": 11}.
void FillFromOthers(Json& rows, const std::string& table) {
    if (!rows.is_object())
        return;
    for (auto& row : rows) {
        if (!row.is_object() || !row.contains("as"))
            continue;
        const std::string code = row["as"].dump();
        // A row standing earlier in the table has lost its "as" by now and can be referred to. One
        // standing later still has it and is refused, as is a row that names itself.
        if (!rows.contains(code) || rows[code].contains("as"))
            throw FileError(table + ": there is no row " + code + " that another one could be as");
        row.erase("as");
        // The row's own members go over a copy of the other. If row 1002 has mapCode 3 and level
        // 5, {"as": 1002, "mapCode": 11} becomes mapCode 11 and level 5. update() replaces members
        // whole.
        Json whole = rows[code];
        whole.update(row);
        row = std::move(whole);
    }
}

// A second set of rows: lists of rows grow, and what a row says there holds from now on.
void AddMore(Json& known, const Json& more) {
    // A key that is new appears as null through known[key] and then takes the whole row by the
    // last branch. That branch also replaces lists of plain values: [1, 2] over [5, 6, 7] leaves
    // [1, 2].
    if (known.is_object() && more.is_object())
        for (const auto& [key, row] : more.items())
            AddMore(known[key], row);
    else if (known.is_array() && more.is_array() && !more.empty() && more[0].is_object())
        known.insert(known.end(), more.begin(), more.end());
    else
        known = more;
}

using FileNames = std::set<std::filesystem::path>;

// Adds the tables of each file to those of the world.
void ReadFiles(const FileNames& files, Json& data, Json& data2, bool isMore = false) {
    for (const auto& file : files)
        try {
            Json tables = Json::parse(Files::Read(file), nullptr, true, true);
            for (auto& [name, rows] : tables.items()) {
                Json& table = (IsInSecondFile(name) ? data2 : data)[name];
                if (isMore)
                    AddMore(table, rows);
                // In the first set "as" is resolved before the rows join the table, so it can only
                // mean a row of the same file. In the second set it is resolved afterwards and can
                // mean a row of either.
                FillFromOthers(isMore ? table : rows, name);
                if (!isMore)
                    Append(table, name, rows);
            }
        } catch (const std::exception& error) {
            throw FileError(file.string() + ": " + error.what());
        }
}

// A mistake inside a row, while its file is known. This takes as long as all the rest: for who knows that there is one.
void FindMistake(const FileNames& files) {
    for (const auto& file : files) {
        Json data = Json::object(), data2 = Json::object();
        ReadFiles({file}, data, data2);
        try {
            ReadJsonTables(NorwendDatabaseType, data);
            ReadJsonTables(NorwendDatabase2Type, data2);
        } catch (const std::exception& error) {
            throw FileError(file.string() + ": " + error.what());
        }
    }
}

// The set sorts by path, so the result doesn't depend on the order in which the directory lists
// its files.
FileNames TablesIn(const std::filesystem::path& folder) {
    FileNames files;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".json")
            files.insert(entry.path());
    return files;
}

WorldFiles Compile(const FileNames& files, const TableEdit& edit, const std::filesystem::path& more) {
    Json data = Json::object(), data2 = Json::object();
    ReadFiles(files, data, data2);
    if (!more.empty())
        ReadFiles(TablesIn(more), data, data2, true);
    // Comes after the second folder, so that the copies show its changes to persons and skills.
    for (const Join& join : kJoins)
        if (data.contains(join.table))
            Fill(data[join.table], join, data.contains(join.rows) ? data[join.rows] : Json());
    AddBuiltInTexts(data["StringTable"]);
    if (edit)
        edit(data);
    return {ReadJsonTables(NorwendDatabaseType, data)->bytes, ReadJsonTables(NorwendDatabase2Type, data2)->bytes};
}

}  // namespace

WorldFiles CompileTables(const std::filesystem::path& folder, const TableEdit& edit) {
    return CompileTables(folder, std::filesystem::path(), edit);
}
WorldFiles CompileTables(const std::filesystem::path& folder, const std::filesystem::path& more,
                         const TableEdit& edit) {
    const FileNames files = TablesIn(folder);
    try {
        return Compile(files, edit, more);
    } catch (const std::exception&) {
        // Throws in place of the error in hand if one file alone is at fault. If it returns, the
        // first error goes on.
        FindMistake(files);
        throw;
    }
}

}  // namespace NorwendData
