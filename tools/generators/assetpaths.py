"""The functions that build the paths of assets."""
import re

from .table import fail, rows, text

TYPES = {"u32": "std::uint32_t", "u64": "std::uint64_t", "int": "std::int32_t", "text": "std::string_view",
         "MOTION_ID": "MOTION_ID"}


def path(value):
    """A C++ expression for a text with places, a call or nothing."""
    if value == "nothing":
        return "{}"
    if not value.startswith('"'):
        return re.sub(r"\bu32\(", "std::uint32_t(", value)
    pieces = []
    for piece in re.split(r"(\{[^}]*\})", value.strip('"')):
        if piece.startswith("{"):
            expression, _, digits = piece[1:-1].partition(":")
            pieces.append(f"Digits({expression}, {digits})" if digits else expression)
        elif piece:
            pieces.append(text(piece))
    return f"Join({{{', '.join(pieces)}}})"


def generate(schema):
    file = schema / "asset-paths.txt"
    header, source = "", ""
    for number, line in rows(file):
        line = re.sub(r"  #.*", "", line).rstrip()
        if line.startswith(" "):
            condition, arrow, value = line.partition(" -> ")
            if not arrow:
                fail(file, number, "CONDITION -> PATH expected")
            condition = condition.strip()
            test = "" if condition == "else" else f"if ({condition})\n        "
            source = source.removesuffix("}\n") + f"    {test}return {path(value.strip())};\n}}\n"
            continue
        found = re.match(r"(\w+)\(([^)]*)\) =(.*)", line)
        if not found:
            fail(file, number, "NAME(TYPE PARAMETER, ...) = PATH expected")
        name, given, value = found.groups()
        given = [each.split() for each in given.split(", ") if each]
        parameters = ", ".join(f"{TYPES[kind]} {parameter}" for kind, parameter in given)
        header += f"    static std::string {name}({parameters});\n"
        body = f"    return {path(value.strip())};\n" if value.strip() else ""
        parameters = ", ".join(TYPES[kind] + (" " + parameter if not body or parameter in body else "")
                               for kind, parameter in given)  # a name that nothing uses is a warning
        source += f"std::string AssetPaths::{name}({parameters}) {{\n{body}}}\n"
    yield "core/AssetPaths.h", (
        '#pragma once\n#include <cstdint>\n#include <string>\n#include <string_view>\n\n'
        "namespace Norwend::Zoz {\n\n// The builders that take codes and ids; game code calls them as ResourcesPath.\n"
        f"struct AssetPaths {{\n{header}}};\n\n}}  // namespace Norwend::Zoz\n")
    yield "core/AssetPaths.cpp", (
        '#include "core/AssetPaths.h"\n\n#include "core/assets/PathPieces.h"\n\n'
        f"namespace Norwend::Zoz {{\n\n{source}\n}}  // namespace Norwend::Zoz\n")
