"""What the generators share: reading a table, writing a literal, failing with the place."""
import sys


def fail(file, line, why):
    sys.exit(f"{file}:{line}: {why}")


def rows(file):
    """The lines of a table as (number, text), without comments and empty ones."""
    for number, line in enumerate(file.read_text(encoding="utf-8").splitlines(), 1):
        if line.strip() and not line.startswith("#"):
            yield number, line


def text(value):
    """A C++ string literal."""
    return '"' + value.replace("\\", "\\\\").replace('"', '\\"') + '"'
