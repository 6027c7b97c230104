"""The identifiers that the client carries itself."""
import re

from .table import fail, rows, text

MEMBER = re.compile(r'(\w+) +(-?\d+)?(?: *"([^"]*)")?$')


def blocks(file):
    """(kind, C++ name with its namespace, remark, members) of each block; a member is (name, number, text)."""
    found = []
    for number, line in rows(file):
        if not line.startswith(" "):
            head, _, remark = line.partition("#")
            kind, name = head.split()
            if kind not in WRITERS:
                fail(file, number, f"no such kind of block: {kind}")
            found.append((kind, name.replace(".", ""), remark.strip(), []))
            continue
        member = line.split() if line.split()[0] == "test" else MEMBER.match(line.strip())
        if not member:
            fail(file, number, "MEMBER VALUE expected")
        found[-1][3].append(member if isinstance(member, list) else member.groups())
    return found


def enumerators(members):
    return "".join(f"    {name} = {value},\n" for name, value, _ in members)


def ids(name, members):
    tests = "".join(
        f"    static constexpr bool {test[1]}(std::int32_t id) {{ return " +
        " || ".join(f"id == {member}" for member in test[2:]) + "; }\n" for test in members if test[0] == "test")
    members = [member for member in members if member[0] != "test"]
    return f"struct {name} {{\nenum Value : std::int32_t {{\n{enumerators(members)}}};\n{tests}}};\n"


def enum(name, members):
    code = f"enum class {name} : std::int32_t {{\n{enumerators(members)}}};\n"
    texts = "".join(f"        case {name}::{member}: return {text(value)};\n" for member, _, value in members if value)
    if texts:
        code += (f"constexpr const char* TextOf({name} value) {{\n    switch (value) {{\n{texts}"
                 "        default: return \"\";\n    }\n}\n")
    return code


def named(name, members):
    return enum(name, [(member, value, member) for member, value, _ in members])


def texts(name, members):
    constants = "".join(f"    static constexpr const char* {member} = {text(value)};\n"
                        for member, _, value in members if member != "also")
    names = ", ".join(text(value) for _, _, value in members)
    return f"struct {name} {{\n{constants}    static constexpr const char* names[] = {{{names}}};\n}};\n"


def numbered(name, members):
    by_number = {int(number): value for _, number, value in members}
    constants = "".join(f"    static constexpr const char* {member} = {text(value)};\n" for member, _, value in members)
    names = ", ".join(text(by_number.get(i, "")) for i in range(max(by_number) + 1))
    return f"struct {name} {{\n{constants}    static constexpr const char* names[] = {{{names}}};\n}};\n"


WRITERS = {"ids": ids, "enum": enum, "named": named, "texts": texts, "numbered": numbered}


def generate(schema):
    for kind, name, remark, members in blocks(schema / "constants.txt"):
        space, _, name = name.rpartition("::")
        code = (f"// {remark}\n" if remark else "") + WRITERS[kind](name, members)
        if space:
            code = f"namespace {space} {{\n{code}}}  // namespace {space}\n"
        yield f"core/constants/{name}.h", f"#pragma once\n#include <cstdint>\n\n{code}"
