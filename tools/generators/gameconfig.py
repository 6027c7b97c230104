"""The client's own settings as members of one class."""
import re

from .table import fail, rows, text

TYPES = {"bool": "bool", "int": "std::int32_t", "long": "std::int64_t", "float": "float", "text": "std::string",
         "vec3": "Vector3", "vec4": "Color", "u32set": "std::set<std::uint32_t>", "u64set": "std::set<std::uint64_t>"}


def literal(kind, default):
    if kind.endswith("set"):
        return "{}"
    if kind.startswith("vec"):
        return "{" + ", ".join(default.split(",")) + "}"
    return default


def generate(schema):
    file = schema / "game-config.txt"
    members, values, records, moved = "", [], [], ""
    for number, line in rows(file):
        line, _, remark = line.partition("  #")
        words = re.findall(r'"[^"]*"|\S+', line)
        if len(words) != 5 or words[0] not in ("general", "account"):
            fail(file, number, "SCOPE TYPE NAME KEY DEFAULT expected")
        scope, kind, name, key, default = words
        scope = ", ConfigScope::Account" if scope == "account" else ""
        if kind == "object":
            records.append(default)
            members += f"    ObjectData<Zoz::{default}> {name};\n"
            values.append(f"{name}({text(key)}{scope})")
        elif kind.startswith("text["):
            count = int(kind[5:-1])
            members += f"    std::array<ConfigData<std::string>, {count}> {name};\n"
            each = ", ".join(f"ConfigData<std::string>({text(key.replace('{0}', str(i)))}, {default})" for i in range(count))
            values.append(f"{name}{{{each}}}")
        elif kind in TYPES:
            members += f"    ConfigData<{TYPES[kind]}> {name};\n"
            values.append(f"{name}({text(key)}, {literal(kind, default)}{scope})")
        else:
            fail(file, number, f"no such type: {kind}")
        if "moved once" in remark:
            moved += f"    {name}.TakeFromPlainKey();\n"
    yield "core/GameConfigSettings.h", (
        '#pragma once\n#include <array>\n\n#include "core/settings/ConfigData.h"\n\nnamespace Norwend::Zoz {\n\n'
        + "".join(f"struct {record};\n" for record in records) +
        f"\nstruct GameConfigSettings {{\n    GameConfigSettings();\n{members}\nprotected:\n"
        "    void MoveToAccount();  // what was once stored for the whole device\n};\n\n}  // namespace Norwend::Zoz\n")
    yield "core/GameConfigSettings.cpp", (
        '#include "core/GameConfigSettings.h"\n\nnamespace Norwend::Zoz {\n\n'
        "GameConfigSettings::GameConfigSettings()\n    : " + ",\n      ".join(values) + " {}\n\n"
        f"void GameConfigSettings::MoveToAccount() {{\n{moved}}}\n\n}}  // namespace Norwend::Zoz\n")
