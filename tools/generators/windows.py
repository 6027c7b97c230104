"""Every window and reusable interface part: their numbers, classes and templates."""
from .table import fail, rows, text

TAGS = {"None": 1, "Field": 2, "Battle": 4, "Common": 8, "Event": 16, "Notification": 32, "Foreground": 64,
        "AlWaysOpen": 128, "Child": 256, "FrequentlyUsedFieldUI": 512, "FieldNotNorwend": 1024}


def optional(value):
    return text("" if value == "-" else value)


def entry(file, line, name, owner, root, tags, flags, path):
    order = {"history": 0, "wait": 0, "noback": 0, "backfirst": 0}
    for flag in flags.split(",") if flags != "-" else []:
        key, _, place = flag.partition(":")
        if key not in order:
            fail(file, line, f"no such flag: {flag}")
        order[key] = int(place or 1)
    if root == "ui" and path != "-":
        path = f"UI/{path}"
    bits = sum(TAGS[tag] for tag in tags.split("|")) if tags != "-" else 1
    return (f"    {{{text(name)}, {optional(owner)}, {optional(path)}, {bits}, {order['history']}, {order['wait']}, "
            f"{str(bool(order['noback'])).lower()}, {str(bool(order['backfirst'])).lower()}}},\n")


def generate(schema):
    file = schema / "windows.txt"
    names = {"window": [], "resource": []}
    entries = {"window": [], "resource": []}
    for line, row in rows(file):
        kind, number, name, owner, *rest = row.split()
        if kind not in names or number != ("-" if name == "-" else str(len(names[kind]))):
            fail(file, line, "the next window or resource expected")
        root, tags, flags, path = ["ui", *rest] if kind == "window" else [rest[0], "-", *rest[1:]]
        if name == "-":
            name = owner
        elif len(names[kind]) < len(entries[kind]):
            fail(file, line, "those without a number come last")
        else:
            names[kind].append(name)
        entries[kind].append(entry(file, line, name, owner, root, tags, flags, path))
    enums = "".join(
        f"enum class {enum} : int {{\n" + "".join(f"    {name},\n" for name in names[kind]) +
        (f"    sizeof_Window,\n" if kind == "window" else "") + "};\n"
        for kind, enum in (("window", "WindowIndex"), ("resource", "ResourceID")))
    yield "core/WindowIndex.h", f"#pragma once\n\nnamespace Game::NewResources {{\n{enums}}}  // namespace Game::NewResources\n"
    yield "core/WindowEntries.h", "".join(
        f"static constexpr TemplateEntry {array}[] = {{\n{''.join(entries[kind])}}};\n"
        for kind, array in (("window", "kWindows"), ("resource", "kParts")))
