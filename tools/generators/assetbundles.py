"""Which bundle holds an asset."""
import re

from .table import fail, rows


def generate(schema):
    entries = ""
    for number, line in rows(schema / "asset-bundles.txt"):
        match = re.fullmatch(r"(\d+)\s+(\S+)\s+(\S+)\s+(\S+)", line)
        if not match:
            fail("asset-bundles.txt", number, "ORDER PREFIX SUFFIX PATTERN expected")
        prefix, suffix = ("" if word == "-" else word for word in match.group(2, 3))
        entries += f'    {{"{prefix}", "{suffix}", R"~({match[4]})~"}},\n'
    yield "core/AssetBundleDefinitions.h", (
        "#pragma once\n\nstruct AssetBundleNameDefinition {\n    const char* prefix;\n    const char* suffix;\n"
        "    const char* assetNamePattern;\n};\n"
        f"inline constexpr AssetBundleNameDefinition kAssetBundleNameDefinitions[] = {{\n{entries}}};\n")
