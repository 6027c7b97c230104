from .table import fail, rows, text


def generate(schema):
    file = schema / "windows.txt"
    entries = []
    for number, line in rows(file):
        name, _, title = line.partition(" ")
        if not title:
            fail(file, number, "a class and a title expected")
        entries.append(f"    {{{text(name)}, {text(title.strip())}}},\n")
    yield "ui/Windows.h", (
        "#pragma once\n"
        "struct WindowEntry {\n    const char* name;\n    const char* title;\n};\n"
        "inline constexpr WindowEntry windowTable[] = {\n" + "".join(entries) + "};\n"
    )
