"""proto.py SCHEMA OUTPUT: the 20 tables with the biggest records as a .proto, to measure against the common library."""
import re
import sys

SCALARS = {"bool": "bool", "uint8": "uint32", "int16": "int32", "int32": "int32", "uint32": "uint32", "int64": "int64",
           "uint64": "uint64", "float": "float", "double": "double", "string": "string", "datetime": "Date"}
TABLES = 20


def read(file):
    records = {}
    for line in open(file, encoding="utf-8"):
        member = re.match(r" +(\S+) +(\w+) (\d+)( tracked)?", line)
        if line.startswith("record "):
            fields = records.setdefault(line.split()[1], [])
        elif member:
            fields.append((member[3], member[2], member[1], bool(member[4])))
    return records


class Proto:
    def __init__(self, records):
        self.records, self.messages = records, {"Date": "    sint64 value = 1;\n    int32 unit = 2;\n"}

    def name(self, kind):
        """The type of a value; a record joins the messages."""
        if kind in SCALARS:
            return SCALARS[kind]
        if kind not in self.records:
            return "int32"  # an enumeration
        name = kind.replace(".", "_")
        if name not in self.messages:
            self.messages[name] = ""
            self.messages[name] = "".join(self.field(name, *field) for field in self.records[kind])
        return name

    def message(self, name, body):
        self.messages[name] = body
        return name

    def field(self, owner, number, member, kind, tracked=False):
        if tracked:
            kind = self.message("Tracked", f"    int32 known = 1;\n    int32 new = 2;\n    {self.name(kind)} object = 10;\n")
            return f"    {kind} {member} = {number};\n"
        outer = re.fullmatch(r"(\w+)<(.*)>", kind)
        if not outer:
            return f"    {self.name(kind)} {member} = {number};\n"
        if outer[1] == "optional":
            return f"    optional {self.name(outer[2])} {member} = {number};\n"
        if outer[1] != "map":
            numbers = self.name(outer[2]) in SCALARS.values() and outer[2] not in ("string", "datetime")
            return f"    repeated {self.name(outer[2])} {member} = {number}{' [packed = false]' if numbers else ''};\n"
        key, value = outer[2].split(",", 1)
        if "<" not in value:
            return f"    map<{self.name(key)}, {self.name(value)}> {member} = {number};\n"
        entry = f"{owner}_{member}"
        self.message(entry, f"    {self.name(key)} key = 1;\n" + self.field(entry, 2, "value", value))
        return f"    repeated {entry} {member} = {number};\n"


def row(kind):
    """The record in the rows of a table."""
    return re.split(r"[<>,]+", kind.strip(">"))[-1]


def main(schema, output):
    records = read(schema)
    tables = [field for field in records["NorwendDatabase"] if row(field[2]) in records and not field[1].startswith("Partial")]
    tables.sort(key=lambda field: -len(records[row(field[2])]))
    records["NorwendDatabase"] = sorted(tables[:TABLES], key=lambda field: int(field[0]))
    proto = Proto(records)
    proto.name("NorwendDatabase")
    with open(output, "w", encoding="utf-8") as file:
        file.write('syntax = "proto3";\npackage bench;\n\n')
        file.writelines(f"message {name} {{\n{body}}}\n" for name, body in proto.messages.items())


main(*sys.argv[1:])
