"""The master data: records, enumerations, the layout of the files, and the common views of rows."""
import collections
import re

from . import constants, objects
from .protocol import blocks, chunks, safe, uncommented
from .table import fail, rows, text

SCALARS = {
    "bool": "bool", "uint8": "std::uint8_t", "int16": "std::int16_t", "int32": "std::int32_t",
    "uint32": "std::uint32_t", "int64": "std::int64_t", "uint64": "std::uint64_t", "float": "float", "double": "double",
    "string": "Text", "datetime": "DateTime", "weekday": "Weekday", "fogmode": "FogMode",
}
LISTS = {"array", "list", "sequence", "linkedlist", "set"}


def split(arguments):
    """Cuts "K,V" at the comma that is not inside <>."""
    depth = 0
    for i, c in enumerate(arguments):
        depth += (c == "<") - (c == ">")
        if c == "," and not depth:
            return arguments[:i], arguments[i + 1:]
    return arguments, None


Member = collections.namedtuple("Member", "kind name start how number tracked names")


class Record:
    def __init__(self, name, *head):
        self.name, self.template = name.removesuffix("<T>"), name.endswith("<T>")
        self.base, self.include = head[1:3] if head[:1] == (":",) else (None, "0")
        self.abstract, self.apart = "abstract" in head, "own-header" in head
        self.members = []

    def stored(self):
        """The members that the files have, in the order in which they are written."""
        return sorted((member for member in self.members if member.number), key=lambda member: member.number)


class Types:
    def __init__(self, enums, records, methods):
        self.enums, self.records, self.methods = enums, records, methods

    def headers(self):
        """Whatever has a header of its own name."""
        return {top(name) for name in [*self.records, *self.enums]}

    def cpp(self, kind, inline=False):
        """The C++ type of a member; a record stands by itself only as the element of a list."""
        if kind in SCALARS:
            return SCALARS[kind]
        match = re.fullmatch(r"(\w+)<(.*)>", kind)
        if match and match[1] in LISTS:
            return f"List<{self.cpp(match[2], True)}>"
        if match and match[1] in ("map", "pair"):
            key, value = split(match[2])
            return f"{match[1].capitalize()}<{self.cpp(key)}, {self.cpp(value)}>"
        if match and match[1] == "optional":
            return f"std::optional<{self.cpp(match[2])}>"
        name = "NorwendData::" + kind.replace(".", "::")
        if kind in self.enums or kind == "T":
            return name if kind != "T" else "Ptr<const T>"
        if kind.split("<")[0] not in self.records:
            raise KeyError(kind)
        return name if inline else f"Ptr<const {name}>"


def read_enums(file):
    enums = {}
    for number, line in rows(file):
        words = uncommented(line).split()
        if line.startswith(" "):
            enums[name][1].append((words[0], words[1]))
        else:
            name = words[1]
            enums[name] = ("std::uint32_t" if "unsigned" in words[2:] else "std::int32_t", [], "flags" in words[2:])
    return enums


def read_records(file):
    """name -> Record"""
    records = {}
    for number, line in rows(file):
        line = uncommented(line)
        if line.startswith("record "):
            record = Record(*line.split()[1:])
            records[record.name] = record
            continue
        match = re.fullmatch(r" +(?:(static|const) +)?(\S+) +(\w+)(?: +(\d+))?( +tracked)?(?: +of +(\w+))?"
                             r"(?: += +(\S+))?", line)
        if not match:
            fail(file, number, "TYPE NAME [NUMBER] [of ENUMERATION] [= START] expected")
        how, kind, name, place, tracked, names, start = match.groups()
        place = int(place or 0)
        if place and place in [member.number for member in record.members]:
            fail(file, number, f"{record.name} has another member with the number {place}")
        record.members.append(Member(kind, safe(name), start, how, place, bool(tracked), names))
    return records


def read_names(folder, enums):
    """The enumerations of all tables: name -> [(member, value)]"""
    names = {name: members for name, (_, members, _) in enums.items()}
    names |= {name: members for name, (_, members) in blocks(folder / "protocol-enums.txt", "enum")}
    names |= {name.rpartition("::")[2]: [member[:2] for member in members if member[0] != "test"]
              for _, name, _, members in constants.blocks(folder / "constants.txt")}
    _, states, _ = objects.read(folder / "objects.txt")
    return names | {"OBJECT_STATE": [(state, number) for number, (state, *_) in enumerate(states)]}


def read_methods(file):
    """name -> [(signature, expression or nothing)]"""
    methods = {}
    for number, line in rows(file):
        if line.startswith("record "):
            name = line.split()[1]
            methods[name] = []
        else:
            signature, _, expression = line.strip().partition(" = ")
            methods[name].append((signature, expression))
    return methods


def enum_code(name, enum, indent=""):
    underlying, members, _ = enum
    body = "".join(f"{indent}    {safe(member)} = {value},\n" for member, value in members)
    return f"{indent}enum class {name.split('.')[-1]} : {underlying} {{\n{body}{indent}}};\n"


def enum_names(name, enum):
    values = ", ".join(f'{{"{member}", {value}}}' for member, value in enum[1])
    return (f"template <>\ninline constexpr EnumValue kEnumValues<{cpp_record(name)}>[] = {{{values}}};\n"
            f"template <>\ninline constexpr const char* kEnumName<{cpp_record(name)}> = \"{name}\";\n")


def member_code(types, member, indent):
    kind, name, start, how, *_ = member
    cpp = types.cpp(kind)
    if how == "const":
        return f"{indent}static constexpr {cpp} {name} = {start};\n"
    if how == "static":
        return f"{indent}static inline {cpp} {name} = {start};\n"
    if start is None:
        value = "{}"
    elif start == "new":
        value = f" = &kStart<{types.cpp(kind, True)}>"
    elif start == "empty":
        value = " = kEmpty"
    elif kind in types.enums or kind == "fogmode":
        value = f" = static_cast<{cpp}>({start})"
    else:
        value = f" = {start}" + ("f" if kind == "float" else "")
    return f"{indent}{cpp} {name}{value};\n"


def record_code(types, name, indent=""):
    record = types.records[name]
    short = name.split(".")[-1]
    code = f"{indent}template <class T>\n" if record.template else ""
    code += f"{indent}struct {short}{' : ' + record.base if record.base else ''} {{\n"
    for enum in types.enums:
        if enum.startswith(name + ".") and enum.count(".") == name.count(".") + 1:
            code += enum_code(enum, types.enums[enum], indent + "    ")
    for inner in types.records:
        if inner.startswith(name + "."):
            code += record_code(types, inner, indent + "    ")
    code += "".join(member_code(types, member, indent + "    ") for member in record.members)
    for signature, expression in types.methods.get(name, []):
        code += f"{indent}    {signature} const" + (f" {{ return {expression}; }}\n" if expression else ";\n")
    return code + f"{indent}}};\n"


def top(name):
    return name.split(".")[0]


def words(kind):
    """All records and enumerations that a type names."""
    return re.findall(r"[\w.]+", kind)


def wrap(body, includes):
    return (f"#pragma once\n{includes}\nnamespace NorwendData {{\n\n{body}\n}}  // namespace NorwendData\n")


def include(names):
    return "".join(f'#include "masterdata/{name}.h"\n' for name in sorted(names))


def forward(types):
    """All that headers name; a new record stands apart, so that it compiles nothing else anew."""
    code = "".join(f"enum class {name} : {enum[0]};\n" for name, enum in types.enums.items() if "." not in name)
    code += "".join(f"struct {name};\n" for name, record in types.records.items()
                    if "." not in name and not record.template and not record.apart)
    return wrap(code, '#include "masterdata/Containers.h"\n')


def enum_header(types, name):
    """A plain enumeration, or a struct that has nothing but some."""
    if name in types.enums:
        return wrap(enum_code(name, types.enums[name]) + "\n" + enum_names(name, types.enums[name]), include({"Forward"}))
    inner = {enum: types.enums[enum] for enum in types.enums if top(enum) == name}
    code = "".join(enum_code(enum, inner[enum], "    ") for enum in inner)
    return wrap(f"struct {name} {{\n{code}}};\n\n" + "".join(enum_names(enum, inner[enum]) for enum in inner),
                include({"Forward"}))


def parts(types, name):
    """A record with those inside it."""
    return [name] + [inner for inner in types.records if inner.startswith(name + ".")]


def record_header(types, stored, name):
    """Includes what has to be whole, and only names all others."""
    members = [member for part in parts(types, name) for member in types.records[part].members]
    methods = [method for part in parts(types, name) for method in types.methods.get(part, [])]
    signatures = " ".join(signature for signature, _ in methods)
    named = {word for member in members for word in words(member.kind)}
    whole = {top(word) for word in named if "." in word} | {member.kind for member in members if member.start == "new"}
    whole |= {word for _, expression in methods for word in re.findall(r"(\w+)::", expression) if word in types.enums}
    whole |= {words(types.records[name].base)[0]} if types.records[name].base else set()
    whole = {top(word) for word in whole} - {name}

    includes = "#include <vector>\n\n" if "std::vector" in signatures else ""
    includes += include(whole | {"Forward"})
    outside = "".join(f"struct {kind};\n" for kind in ("Color", "Vector3") if re.search(rf"\b{kind} ", signatures))
    code = "".join(f"struct {word};\n" for word in sorted(named - whole - {name})
                   if word in types.records and types.records[word].apart)
    code += record_code(types, name) + "\n"
    code += "".join(enum_names(enum, types.enums[enum]) for enum in types.enums if enum.startswith(name + "."))
    for kind in stored:
        if top(words(kind)[0]) == name:
            code += (f"extern const RecordType {symbol(kind)}Type;\ntemplate <>\nstruct RecordTypeOf<{cpp_record(kind)}> {{\n"
                     f"    static constexpr const RecordType& value = {symbol(kind)}Type;\n}};\n")
    return wrap(code, includes + ("\n" + outside if outside else ""))


def read_keys(file, types):
    """[(model, key, type)]"""
    keys = [(int(model), int(key), kind) for model, key, kind in (line.split() for _, line in rows(file))]
    for name in types.records.keys() - {kind.split("<")[0] for _, _, kind in keys}:
        fail(file, len(keys) + 1, f"the record {name} has no key")
    return keys


def stored_records(types, keys):
    """name -> (Record, [its key in each model]) of all that the files have; a template stands there with its argument."""
    stored = {}
    for model, key, kind in keys:
        record = types.records.get(kind.split("<")[0])
        if record:
            stored.setdefault(kind, (record, [0, 0]))[1][model - 1] = key
    return stored


def cpp_record(name):
    return re.sub(r"\b(?=[A-Z])", "NorwendData::", name.replace(".", "::"), count=1).replace("<", "<NorwendData::")


def symbol(name):
    return re.sub(r"\W", "_", name)


def number_names(types, names):
    """The names of numbers that columns of the tables hold."""
    used = sorted({member.names for record in types.records.values() for member in record.members} - {None})
    code = "".join(f"inline constexpr EnumValue {name}[] = {{" +
                   ", ".join(f'{{"{member}", {value}}}' for member, value in names[name]) + "};\n" for name in used)
    return ('#pragma once\n#include "masterdata/NamedNumbers.h"\n\nnamespace NorwendData::NumberNames {\n\n' + code +
            "\n}  // namespace NorwendData::NumberNames\n")


def places(members):
    """For each field number below 256 where the field stands, counted from 1; 0 where there is none."""
    numbers = [member.number for member in members]
    return [numbers.index(n) + 1 if n in numbers else 0
            for n in range(max((n for n in numbers if n < 256), default=0) + 1)]


def tables_source(types, records):
    used = {top(word) for name, (record, _) in records
            for kind in [name, *(member.kind for member in record.stored())] for word in words(kind)}
    code = include(used & types.headers() | {"NumberNames"}) + "\nnamespace NorwendData {\n\n"
    for name, (record, keys) in records:
        cpp, members = cpp_record(name), record.stored()
        code += "" if not members else f"static constexpr WireField {symbol(name)}Fields[] = {{\n" + "".join(
            f"    Make{'Named' if member.names else ''}Field<decltype({cpp}::{member.name})"
            f"{f', NumberNames::{member.names}' if member.names else ''}>"
            f"({member.number}, {text(member.name.removesuffix('_'))}, "
            f"offsetof({cpp}, {member.name}), {str(member.tracked).lower()}),\n" for member in members) + "};\n"
        code += (f"static constexpr std::uint8_t {symbol(name)}Places[] = "
                 f"{{{', '.join(map(str, places(members)))}}};\n")
        code += (f"constinit const RecordType {symbol(name)}Type = {{{text(name)}, sizeof({cpp}), &Start<{cpp}>, "
                 f"{symbol(name) + 'Fields' if members else 'nullptr'}, {len(members)}, "
                 f"{'&' + symbol(record.base) + 'Type' if record.base else 'nullptr'}, {record.include}, "
                 f"{str(not record.abstract).lower()}, {keys[0]}, {keys[1]}, {symbol(name)}Places}};\n\n")
    return code + "}  // namespace NorwendData\n"


def type_keys(types, keys, stored):
    """The types that the two files know by number, in the order of their numbers."""
    lines = ""
    for model, key, kind in sorted(keys, key=lambda row: row[:2]):
        inner = kind.replace("entry<", "pair<", 1)
        known = inner.startswith("pair<") or kind in types.enums or kind in stored or kind in SCALARS
        cpp = known and (cpp_record(kind) if kind in stored else types.cpp(inner, True))
        lines += f"    {{{model}, {key}, {text(kind)}, {f'&WireTypeOf<{cpp}>::value' if known else 'nullptr'}}},\n"
    return ('#include "masterdata/TypeKeys.h"\n\n' + include(types.headers()) + '\nnamespace NorwendData {\n\n'
            f"const TypeKey kTypeKeys[] = {{\n{lines}}};\nconst std::size_t kTypeKeyCount = std::size(kTypeKeys);\n\n"
            "}  // namespace NorwendData\n")


def views(file, types):
    """Each view as a struct that rows of several tables turn into: the header, and the source that knows these rows."""
    code, source, used, name = "", "", set(), None
    declared, bodies = {}, {}
    for line in file.read_text(encoding="utf-8").splitlines():
        if line.startswith("# I"):
            view, members = line[2:].split(": ", 1)
            declared[view] = [member.split() for member in members.split(", ")]
        elif line.startswith("view "):
            name = line.split()[1]
            bodies[name] = []
        elif line.startswith(" ") and name:
            bodies[name].append(line.split())

    def answer(record, expression, kind):
        if expression == '""':
            return 'Text("")'
        if re.fullmatch(r"-?\d+|true|false", expression):
            return expression
        negated = expression.startswith("!")
        value = "row"
        for member in expression.lstrip("!").split("."):
            used.add(record)
            record = next(m.kind for m in types.records[record].members if m.name == member)
            value = f"{value}.{member}" if value == "row" else f"OrEmpty({value}).{member}"
        return "!" + value if negated else value if kind in ("string", "IconData") else f"static_cast<{SCALARS[kind]}>({value})"

    code += "".join(f"struct {record};\n" for record in sorted({line[0] for lines in bodies.values() for line in lines})
                    if types.records[record].apart)
    for view, members in declared.items():
        code += f"struct {view} {{\n"
        code += "".join(f"    {types.cpp(kind)} {member}{{}};\n" for member, kind in members)
        code += f"\n    {view}() = default;\n"
        code += ("    explicit operator bool() const { return row_; }\n"
                 "    // The row itself, when it is one of this table.\n    template <class T>\n"
                 "    Ptr<const T> As() const {\n        return table_ == &kTableOf<T> ? static_cast<const T*>(row_) : nullptr;\n"
                 "    }\n")
        for record, *answers in bodies[view]:
            values = ",\n      ".join(f"{member}({answer(record, a, kind)})" for (member, kind), a in zip(members, answers))
            code += f"    {view}(const NorwendData::{record}& row);\n"
            source += (f"{view}::{view}(const NorwendData::{record}& row)\n    : {values},\n      row_(&row),\n"
                       f"      table_(&kTableOf<NorwendData::{record}>) {{}}\n")
        code += "\nprivate:\n    const void* row_ = nullptr;\n    const char* table_ = nullptr;\n};\n\n"
    yield "masterdata/Views.h", wrap("// One look at rows of several tables.\n\ntemplate <class T>\n"
                                     "inline constexpr char kTableOf = 0;\n\n" + code.rstrip() + "\n", include({"Forward"}))
    yield "masterdata/Views.cpp", (include({"Views"}) + "\n" + include(used) +
                                   f"\nnamespace NorwendData {{\n\n{source}\n}}  // namespace NorwendData\n")


def generate(folder):
    enums = read_enums(folder / "masterdata-enums.txt")
    types = Types(enums, read_records(folder / "masterdata-records.txt"),
                  read_methods(folder / "masterdata-methods.txt"))
    keys = read_keys(folder / "masterdata-keys.txt", types)
    stored = stored_records(types, keys)
    yield "masterdata/Forward.h", forward(types)
    for name in types.headers():
        yield f"masterdata/{name}.h", (record_header(types, stored, name) if name in types.records else
                                       enum_header(types, name))
    yield "masterdata/NumberNames.h", number_names(types, read_names(folder, enums))
    for index, records in enumerate(chunks(list(stored.items()), 6)):
        yield f"masterdata/RecordTypes{index}.cpp", tables_source(types, records)
    yield "masterdata/TypeKeys.cpp", type_keys(types, keys, stored)
    yield from views(folder / "masterdata-views.txt", types)
