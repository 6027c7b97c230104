"""The typed accessors of the settings that the servers tune, and the default texts."""
import re

from .protocol import uncommented
from .table import fail, rows, text

TYPES = {"int32": "std::int32_t", "uint32": "std::uint32_t", "int64": "std::int64_t", "uint64": "std::uint64_t",
         "float": "float", "float0": "float", "string": "std::string", "bool": "bool", "positive": "bool",
         "list<int32>": "std::vector<std::int32_t>"}
# Written by hand in GameSettings.cpp.
BY_HAND = """
    static const std::map<std::uint32_t, std::string>& FieldMonsterTamableSpriteWeakDict();
    static const std::map<std::uint32_t, std::string>& FieldMonsterTamableSpriteRivalDict();
    static const std::map<std::uint32_t, std::string>& FieldMonsterTamableSpriteStrongDict();
    static std::string GetSeasonEventQuestIconName(std::uint32_t eventId, std::uint32_t questStateFlag,
                                                   const std::string& defaultBlank, const std::string& defaultRecieved,
                                                   const std::string& defaultBounty);
    static std::vector<std::uint64_t> GetEquipmentSynthesisSpecialCurrencyArray();
    static std::vector<std::uint32_t> RandomReleaseConditionEffectTypeList();
    static std::vector<std::uint64_t> GetTutorialStoryQuestCodeList();
    static bool IsDuelTornamentOpen(DateTime checktime);
    static std::int32_t ChatLogLimit(std::int32_t type);
    static std::int32_t ChatCoolTime(std::int32_t type);
    static std::uint32_t FieldPartyMaxMembersInEnigma() { return 5; }
"""


def read(kind, key, index, default):
    call = f"({key}, {index}, {default})"
    if kind == "string":
        return "Read" + call
    if kind.startswith("list"):
        return "GetList" + call
    if kind == "bool":
        return f"Get<std::int32_t>{call} != 0"
    if kind == "positive":
        return f"Get<std::int32_t>{call} > 0"
    if kind == "float0":
        return f"StringParseHelper::Read_float(Read{call})"
    return f"Get<{TYPES[kind]}>{call}"


def settings(file):
    header, source = "", ""
    for number, line in rows(file):
        words = re.findall(r'"[^"]*"|\S+', re.sub(r'\s+#[^"]*$', "", line))
        how, kind, name = words[:3]
        if how in ("code", "raw"):
            continue
        if len(words) != 6 or kind not in TYPES:
            fail(file, number, "HOW TYPE NAME KEY INDEX DEFAULT expected")
        key, index, default = words[3:]
        parameter = "std::uint32_t n" if name.endswith("(n)") else ""
        name = name.removesuffix("(n)")
        key = f'{text(key.removesuffix("{n}"))} + std::to_string(n)' if parameter else text(key)
        if default.startswith("="):
            default = default[1:] + "()" if kind == "string" else f"std::to_string({default[1:]}())"
        value = read(kind, key, index, default)
        result = TYPES[kind]
        if how == "cached":
            value = f"value.Value([] {{ return {value}; }})"
            body = f"    static Cached<{result}> value;\n    return {value};\n"
        else:
            body = f"    return {value};\n"
        header += f"    static {result} {name}({parameter});\n"
        source += f"{result} GameSettingsHelper::{name}({parameter}) {{\n{body}}}\n"
    return header, source


def generate(schema):
    header, source = settings(schema / "game-settings.txt")
    yield "masterdata/GameSettingsHelper.h", (
        '#pragma once\n#include "masterdata/GameSettings.h"\n\nnamespace Norwend::Zoz {\n\n'
        f"struct GameSettingsHelper : GameSettings {{{BY_HAND}\n{header}}};\n\n}}  // namespace Norwend::Zoz\n")
    yield "masterdata/GameSettingsHelper.cpp", (
        '#include "masterdata/GameSettingsHelper.h"\n\nnamespace Norwend::Zoz {\n\n'
        f"{source}\n}}  // namespace Norwend::Zoz\n")
    entries, own = "", ""
    for number, line in rows(schema / "default-texts.txt"):
        key, equals, value = line.partition(" = ")
        if not equals:
            fail("default-texts.txt", number, "KEY = text expected")
        if key.startswith("own "):
            key = key.removeprefix("own ")
            own += f"    {text(key)},\n"
        entries += f"    {{{text(key)}, {text(value).replace(chr(92) * 2 + 'n', chr(92) + 'n')}}},\n"
    yield "masterdata/DefaultTexts.cpp", (
        '#include "masterdata/OwnTexts.h"\n#include "masterdata/StringTableHelper.h"\n\nnamespace Norwend::Zoz {\n\n'
        f"const std::set<std::string_view> kOwnTexts{{\n{own}}};\n"
        f"const std::pair<std::string_view, std::string_view> kDefaultTexts[] = {{\n{entries}}};\n"
        "const std::size_t kDefaultTextCount = std::size(kDefaultTexts);\n\n}  // namespace Norwend::Zoz\n")
