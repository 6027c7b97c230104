"""The game servers' protocol: records, enumerations, the dispatcher and the sender of each side."""
import re
import sys

from .table import fail, rows, text

NAMESPACE = "Norwend::Network::mission_protocol"
# Type in the tables -> C++ type, kind of field
PLAIN = {
    "bool": ("bool", "kBool"),
    "uint32": ("std::uint32_t", "kUint32"),
    "int32": ("std::int32_t", "kInt32"),
    "uint64": ("std::uint64_t", "kUint64"),
    "int64": ("std::int64_t", "kInt64"),
    "float32": ("float", "kFloat32"),
    "string": ("std::string", "kString"),
}
KEYWORDS = set("default new delete class union int short char long auto register operator friend this public private "
               "template typename case do if else for while switch export namespace static const enum struct".split())


def safe(name):
    return name + "_" if name in KEYWORDS else name


def uncommented(line):
    return re.sub(r"\s+#.*", "", line).rstrip()


class Schema:
    def __init__(self, folder):
        self.enums = dict(blocks(folder / "protocol-enums.txt", "enum"))
        records = dict(blocks(folder / "protocol-records.txt", "record"))
        self.records = {name: [(t, safe(f)) for t, f in body] for name, (_, body) in records.items()}
        self.apart = {name for name, (head, _) in records.items() if "own-header" in head}
        self.messages = [Message(self, name, head, body) for name, (head, body) in
                         blocks(folder / "protocol-messages.txt", "message")]
        numbers = {}
        for message in self.messages:
            if numbers.setdefault(int(message.id, 0), message.name) != message.name:
                sys.exit(f"{message.name} has the number of {numbers[int(message.id, 0)]}")

    def value(self, kind):
        """C++ type, kind of field, record name or None, whether it is an array."""
        array = kind.endswith("[]")
        name = kind.removesuffix("[]")
        if name in self.enums:
            name = "int32"
        if name in PLAIN:
            return *PLAIN[name], None, array
        if name not in self.records:
            raise KeyError(name)
        return name, "kRecord", name, array

    def member(self, kind):
        cpp, _, _, array = self.value(kind)
        return f"std::vector<{cpp}>" if array else cpp

    def parameter(self, kind):
        cpp, field, _, array = self.value(kind)
        if array:
            return f"const std::vector<{cpp}>&"
        return f"const {cpp}&" if field in ("kString", "kRecord") else cpp

    def field(self, kind, offset="0", count=1):
        """A row of a field table."""
        cpp, field, record, array = self.value(kind)
        parts = [f"FieldKind::{field}", str(count), offset]
        if record or array:
            parts.append(f"&tables::{record}" if record else "nullptr")
        if array:
            parts.append(f"&kArrayOf<{cpp}>")
        return "{" + ", ".join(parts) + "}"

    def fields(self, owner, members):
        """The rows of all members; neighbours of one type share one, arrays apart."""
        rows = []
        for kind, name in members:
            if rows and rows[-1][0] == kind and not kind.endswith("[]"):
                rows[-1][2] += 1
            else:
                rows.append([kind, name, 1])
        return ", ".join(self.field(kind, f"offsetof({owner}, {name})", count) for kind, name, count in rows)


class Message:
    def __init__(self, schema, name, head, body):
        self.name, self.id, self.to_client = name, head[0], head[1] == "to-client"
        self.one_frame = "one-frame-batch" in head
        self.arguments = body
        self.parameters = [schema.parameter(kind) for kind, _ in body]

    def named_parameters(self):
        return ", ".join(f"{kind} a_{argument}" for kind, (_, argument) in zip(self.parameters, self.arguments))


def blocks(file, word):
    """Yields (name, (rest of the head, [(first, second)])) for each block of a table."""
    name, head, body = None, None, []
    for number, line in rows(file):
        words = uncommented(line).split()
        if not line.startswith(" "):
            if words[0] != word or len(words) < 2:
                fail(file, number, f"'{word} NAME' expected")
            if name:
                yield name, (head, body)
            name, head, body = words[1], words[2:], []
        elif len(words) == 2 and name:
            body.append((words[0], words[1]))
        else:
            fail(file, number, "two words expected")
    yield name, (head, body)


def wrap(body, includes="", namespace=NAMESPACE):
    return f"#pragma once\n{includes}\nnamespace {namespace} {{\n\n{body}\n}}  // namespace {namespace}\n"


def enumeration(schema, name):
    members = "".join(f"        {safe(member)} = {value},\n" for member, value in schema.enums[name][1])
    return wrap("// Scoped names of plain integers: fields and arguments that hold them are integers.\n"
                f"struct {name} {{\n    enum Value : std::int32_t {{\n{members}    }};\n}};\n", "#include <cstdint>\n")


def result_names(schema):
    """Texts are found by the names of the results."""
    members = schema.enums["enum_result_state"][1]
    rows = "".join(f'    {{{value}, "{member}"}},\n' for member, value in members)
    return wrap(f"const std::map<std::uint32_t, std::string_view> kResultNames = {{\n{rows}}};\n",
                '#include "protocol/ResultNames.h"\n').replace("#pragma once\n", "")


def forward(schema):
    names = [name for name in schema.records if name not in schema.apart]
    code = "".join(f"struct {name};\n" for name in names)
    code += "\n" + "".join(f"const RecordTable& RecordTableOf(const {name}*);\n" for name in names)
    return wrap(code, "#include <cstdint>\n#include <string>\n#include <vector>\n\n"
                      "namespace Norwend::Network {\nstruct RecordTable;\n}\n")


def record(schema, name):
    fields = schema.records[name]
    nested = sorted({schema.value(kind)[2] for kind, _ in fields} - {None, name})
    includes = '#include "protocol/Forward.h"\n' + "".join(f'#include "protocol/{n}.h"\n' for n in nested)
    members = "".join(f"    {schema.member(kind)} {field}{{}};\n" for kind, field in fields)
    code = f"struct {name} {{\n{members}\n    bool operator==(const {name}&) const = default;\n}};\n"
    return wrap(code + (f"\nconst RecordTable& RecordTableOf(const {name}*);\n" if name in schema.apart else ""), includes)


def table_header(schema):
    code = "".join(f"extern const RecordTable {name};\n" for name in schema.records)
    code += "\nextern const std::vector<const RecordTable*> all;\n"
    return wrap("// What the codec knows of each record.\n" + code, '#include "net/RecordTable.h"\n', NAMESPACE + "::tables")


def table_source(schema, names):
    code = '#include "protocol/RecordTables.h"\n\n#include "protocol/Forward.h"\n'
    code += "".join(f'#include "protocol/{name}.h"\n' for name in names)
    code += f"\nnamespace {NAMESPACE} {{\n\n"
    for name in names:
        code += (f"static constexpr Field {name}Fields[] = {{{schema.fields(name, schema.records[name])}}};\n"
                 f"constinit const RecordTable tables::{name} = MakeRecordTable<{NAMESPACE}::{name}>({text(name)}, "
                 f"{name}Fields);\n"
                 f"const RecordTable& RecordTableOf(const {name}*) {{\n    return tables::{name};\n}}\n\n")
    return code + f"}}  // namespace {NAMESPACE}\n"


def all_tables(schema):
    names = "".join(f"    &{name},\n" for name in schema.records)
    return (f'#include "protocol/RecordTables.h"\n\nnamespace {NAMESPACE}::tables {{\n\n'
            f"const std::vector<const RecordTable*> all = {{\n{names}}};\n\n}}  // namespace {NAMESPACE}::tables\n")


def command_ids(schema):
    code = "struct CommandIds {\n"
    code += "".join(f"    static constexpr std::uint64_t {m.name} = {m.id};\n" for m in schema.messages)
    return wrap(code + "};\n", "#include <cstdint>\n")


def records_apart(schema, messages):
    """Declares what protocol/Forward.h leaves out."""
    used = {schema.value(kind)[2] for m in messages for kind, _ in m.arguments} & schema.apart
    return "".join(f"struct {name};\n" for name in sorted(used)) + ("\n" if used else "")


def dispatcher_header(schema, name, messages):
    code = records_apart(schema, messages)
    code += f"// One event a message, raised on the main thread.\nclass {name} : public DispatcherBase {{\npublic:\n"
    code += f"    {name}();\n\n"
    code += "".join(f"    Event<{', '.join(m.parameters)}> {m.name};\n" for m in messages)
    return wrap(code + "};\n", '#include "engine/Event.h"\n#include "net/DispatcherBase.h"\n'
                               '#include "protocol/Forward.h"\n')


def chunks(items, count):
    size = -(-len(items) // count)
    return [items[i:i + size] for i in range(0, len(items), size)]


def dispatcher_source(schema, header, name, index, messages):
    """The handlers of some messages; equal argument lists share a struct."""
    used = sorted({schema.value(kind)[2] for m in messages for kind, _ in m.arguments} - {None})
    code = f'#include "{header}"\n#include "protocol/CommandIds.h"\n#include "protocol/RecordTables.h"\n'
    code += "".join(f'#include "protocol/{record}.h"\n' for record in used)
    code += f"\nnamespace {NAMESPACE} {{\n\nnamespace {{\n\n"
    lists = {}
    handlers = ""
    for message in messages:
        kinds = tuple(kind for kind, _ in message.arguments)
        if kinds not in lists:
            lists[kinds] = struct = f"Arguments{len(lists)}"
            members = "".join(f"    {schema.member(kind)} a{i}{{}};\n" for i, kind in enumerate(kinds))
            fields = schema.fields(struct, [(kind, f"a{i}") for i, kind in enumerate(kinds)])
            handlers += (f"struct {struct} {{\n{members}}};\nconstexpr Field {struct}Fields[] = {{{fields}}};\n"
                         f'constexpr RecordTable {struct}Table = MakeRecordTable<{struct}>("arguments", {struct}Fields);\n\n')
        values = ", ".join(f"a.a{i}" for i in range(len(kinds)))
        handlers += (f"void Raise_{message.name}(DispatcherBase& dispatcher, const void* arguments) {{\n"
                     f"    const auto& a = *static_cast<const {lists[kinds]}*>(arguments);\n"
                     f"    static_cast<{name}&>(dispatcher).{message.name}.Raise({values});\n}}\n\n")
    table = "".join(f"    {{CommandIds::{m.name}, {lists[tuple(kind for kind, _ in m.arguments)]}Table, &Raise_{m.name}}},\n"
                    for m in messages)
    code += handlers + "}  // namespace\n\n"
    code += (f"extern const std::span<const DispatcherBase::Handler> {name}Handlers{index};\n"
             f"static constexpr DispatcherBase::Handler rows[] = {{\n{table}}};\n"
             f"const std::span<const DispatcherBase::Handler> {name}Handlers{index}(rows);\n\n")
    return code + f"}}  // namespace {NAMESPACE}\n"


def dispatcher_constructor(header, name, count):
    code = f'#include "{header}"\n\nnamespace {NAMESPACE} {{\n\n'
    code += "".join(f"extern const std::span<const DispatcherBase::Handler> {name}Handlers{i};\n"
                    for i in range(count))
    adds = "".join(f"    AddHandlers({name}Handlers{i});\n" for i in range(count))
    return code + f"\n{name}::{name}() {{\n{adds}}}\n\n}}  // namespace {NAMESPACE}\n"


def sender_header(schema, name, messages):
    code = records_apart(schema, messages)
    code += f"class {name} : public SenderBase {{\npublic:\n    explicit {name}(FrameSink& connection);\n\n"
    code += "".join(f"    void {m.name}({m.named_parameters()});\n" for m in messages)
    return wrap(code + "};\n", '#include "net/SenderBase.h"\n#include "protocol/Forward.h"\n')


def operations_header(folder, name, messages):
    """Apart from the sender, since they are many and few ask for them."""
    code = (f"// The same messages by all their operations: also under the other name, with a callback, which is taken and\n"
            f"// never called, and with a list of boxed values an argument.\n"
            f"class {name}Operations : public {name} {{\npublic:\n    using {name}::{name};\n\n")
    for m in messages:
        parameters = m.named_parameters()
        values = ", ".join(f"a_{argument}" for _, argument in m.arguments)
        lists = ", ".join(f"const BoxedList& a_{argument}" for _, argument in m.arguments)
        pointers = ", ".join(f"&a_{argument}" for _, argument in m.arguments)
        call = f"{name}::{m.name}({values})"
        code += (f"    using {name}::{m.name};\n"
                 f"    void Send{m.name}({parameters}) {{ {call}; }}\n"
                 f"    template <SendCallback F>\n"
                 f"    void {m.name}({parameters}, const F&) {{ {call}; }}\n"
                 f"    template <SendCallback F>\n"
                 f"    void Send{m.name}({parameters}, const F&) {{ {call}; }}\n"
                 f"    void Send{m.name}({lists}, std::uint32_t a_element_count) {{\n"
                 f"        SendBatch(CommandIds::{m.name}, {{{pointers}}}, a_element_count, {str(m.one_frame).lower()});\n"
                 f"    }}\n")
    return wrap(code + "};\n", f'#include "{folder}/{name}.h"\n#include "protocol/CommandIds.h"\n')


def write_argument(schema, kind, name):
    _, field, record, array = schema.value(kind)
    if array:
        return f"encoder.WriteArray({schema.field(kind)}, &{name});"
    if record:
        return f"encoder.WriteRecord(tables::{record}, &{name});"
    return f"encoder.Write(std::string_view({name}));" if field == "kString" else f"encoder.Write({name});"


def sender_source(schema, header, name, messages):
    used = sorted({schema.value(kind)[2] for m in messages for kind, _ in m.arguments} - {None})
    code = f'#include "{header}"\n#include "protocol/CommandIds.h"\n#include "protocol/RecordTables.h"\n'
    code += "".join(f'#include "protocol/{record}.h"\n' for record in used)
    code += f"\nnamespace {NAMESPACE} {{\n\n"
    for m in messages:
        writes = "".join(f"    {write_argument(schema, kind, 'a_' + argument)}\n" for kind, argument in m.arguments)
        code += (f"void {name}::{m.name}({m.named_parameters()}) {{\n"
                 f"    MsgPackEncoder& encoder = Begin(CommandIds::{m.name}, {len(m.arguments)});\n{writes}    End();\n}}\n\n")
    return code + f"}}  // namespace {NAMESPACE}\n"


def side(schema, folder, dispatcher, sender, received, sent):
    """The dispatcher and the sender of one side, in a folder of the build."""
    header = f"{folder}/{dispatcher}.h"
    yield header, dispatcher_header(schema, dispatcher, received)
    parts = chunks(received, 8)
    for index, part in enumerate(parts):
        yield f"{folder}/{dispatcher}{index}.cpp", dispatcher_source(schema, header, dispatcher, index, part)
    yield f"{folder}/{dispatcher}.cpp", dispatcher_constructor(header, dispatcher, len(parts))
    header = f"{folder}/{sender}.h"
    yield header, sender_header(schema, sender, sent)
    yield f"{folder}/{sender}Operations.h", operations_header(folder, sender, sent)
    for index, part in enumerate(chunks(sent, 6)):
        yield f"{folder}/{sender}{index}.cpp", sender_source(schema, header, sender, part)


def requests(to_client, to_server, schema):
    """How the local world refuses a request: by the answer that bears its name."""
    answers = {m.name: m for m in to_client}
    table, used = "", set()
    for m in to_server:
        side, _, subject = m.name.partition("_request_")
        back = f"{side[2:]}2{side[:1]}" if len(side) == 3 else ""
        answer = answers.get(f"{back}_response_{subject}") or answers.get(f"{back}_request_{subject}")
        if not answer:
            continue
        used |= {schema.value(kind)[2] for kind, _ in answer.arguments} - {None}
        values = ", ".join("result" if argument == ("uint32", "result") else "{}" for argument in answer.arguments)
        table += (f'    {{CommandIds::{m.name}, "{m.name}",\n'
                  f"     [](const DispatcherServer& receiver) {{ return !receiver.{m.name}.IsEmpty(); }},\n"
                  f"     [](SenderServer& sender, [[maybe_unused]] std::uint32_t result) "
                  f"{{ sender.{answer.name}({values}); }}}},\n")
    includes = "".join(f'#include "protocol/{record}.h"\n' for record in sorted(used))
    return (f'#include "localworld/Requests.h"\n#include "protocol/CommandIds.h"\n{includes}\n'
            f"namespace LocalWorld {{\n\nusing namespace {NAMESPACE};\n\nconst std::vector<Request> kRequests = {{\n{table}}};\n\n"
            "}  // namespace LocalWorld\n")


def message_list(messages):
    """For code that does the same with every message; whoever includes it defines MESSAGE."""
    return "".join(f"MESSAGE({m.name})\n" for m in messages)


def generate(folder):
    schema = Schema(folder)
    to_client = [m for m in schema.messages if m.to_client]
    to_server = [m for m in schema.messages if not m.to_client]
    for name in schema.enums:
        yield f"protocol/{name}.h", enumeration(schema, name)
    yield "protocol/ResultNames.cpp", result_names(schema)
    yield "protocol/Forward.h", forward(schema)
    yield "protocol/CommandIds.h", command_ids(schema)
    yield "protocol/MessagesToClient.inc", message_list(to_client)
    yield "protocol/MessagesToServer.inc", message_list(to_server)
    for name in schema.records:
        yield f"protocol/{name}.h", record(schema, name)
    yield "protocol/RecordTables.h", table_header(schema)
    yield "protocol/RecordTables.cpp", all_tables(schema)
    for index, names in enumerate(chunks(list(schema.records), 8)):
        yield f"protocol/RecordTables{index}.cpp", table_source(schema, names)
    yield from side(schema, "protocol", "DispatcherClient", "SenderClient", to_client, to_server)
    yield from side(schema, "localworld/protocol", "DispatcherServer", "SenderServer", to_server, to_client)
    yield "localworld/protocol/Requests.cpp", requests(to_client, to_server, schema)
