"""adaptors.py SCHEMA OUTPUT RECORD...: teaches the common MessagePack library these records and what they nest."""
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parents[3] / "tools"))
from generators.protocol import NAMESPACE, Schema  # noqa: E402


def nested(schema, names):
    """The records with all that they hold, each behind what it needs."""
    found = []

    def visit(name):
        if name and name not in found:
            for kind, _ in schema.records[name]:
                visit(schema.value(kind)[2])
            found.append(name)

    for name in names:
        visit(name)
    return found


def adaptor(schema, name):
    fields = [field for _, field in schema.records[name]]
    record = f"{NAMESPACE}::{name}"
    pack = "".join(f"        packer.pack(record.{field});\n" for field in fields)
    convert = "".join(f"        value.via.array.ptr[{i}].convert(record.{field});\n" for i, field in enumerate(fields))
    return (f"template <>\nstruct pack<{record}> {{\n    template <class Stream>\n"
            f"    packer<Stream>& operator()(packer<Stream>& packer, const {record}& record) const {{\n"
            f"        packer.pack_array({len(fields)});\n{pack}        return packer;\n    }}\n}};\n"
            f"template <>\nstruct convert<{record}> {{\n"
            f"    const msgpack::object& operator()(const msgpack::object& value, {record}& record) const {{\n"
            f"        if (value.type != type::ARRAY || value.via.array.size < {len(fields)})\n"
            f"            throw type_error();\n{convert}        return value;\n    }}\n}};\n\n")


def main(schema, output, *names):
    schema = Schema(pathlib.Path(schema))
    records = nested(schema, names)
    with open(output, "w", encoding="utf-8") as file:
        file.write("#pragma once\n#include <msgpack.hpp>\n\n")
        file.writelines(f'#include "protocol/{name}.h"\n' for name in names)
        file.write("\nnamespace msgpack {\nMSGPACK_API_VERSION_NAMESPACE(MSGPACK_DEFAULT_API_NS) {\nnamespace adaptor {\n\n")
        file.writelines(adaptor(schema, name) for name in records)
        file.write("}  // namespace adaptor\n}\n}  // namespace msgpack\n")


main(*sys.argv[1:])
