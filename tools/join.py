#!/usr/bin/env python3
"""join.py BUILD: writes files to BUILD/joined that include up to 32 neighbours each. The build for playing compiles
these, in a third of the time, since most of it goes into the headers that neighbours share.

Files compile together as they do alone: one that gives a name to something of its own, such as a static function, stays
away from those that mean something else by it."""
import re
import sys
from functools import cache
from os.path import dirname, join, normpath
from pathlib import Path

LARGEST = 32
ROOT = Path(__file__).parent.parent
BUILD = Path(sys.argv[1])
TEXTS = {join(place, file.relative_to(folder)): file.read_text()
         for place, folder in (("src", ROOT / "src"), ("localworld", ROOT / "localworld"), ("src", BUILD / "generated"))
         for file in folder.rglob("*.[ch]*")}


@cache
def declared(file):
    """What a file names outside of classes, where lines begin without a space: pairs of a name and what it means."""
    pairs, isHeader = set(), file.endswith(".h")
    for line in re.findall(r"^(?!using namespace |template <.*>$)[a-zA-Z].*", TEXTS[file], re.M):
        if space := re.match(r"namespace (?:\w+::)*(\w+) {", line):
            pairs |= {(space[1], "a namespace")} if isHeader else set()
        elif alias := re.match(r"using (\w+) = .*", line):
            pairs.add((alias[1], line))
        elif kind := re.match(r"(?:struct|class|enum class|enum) (\w+)(;?)", line):
            pairs |= {(kind[1], file)} if isHeader or not kind[2] else set()  # class A; tells of another one's
        elif not re.match(r"using |struct |class |enum ", line):
            while (plain := re.sub(r"<[^<>]*>", "", line)) != line:
                line = plain
            first, more = r"^[^(={\[;]* [*&]?(\w+) ?(?:[(={\[;]|$)", r", (\w+)(?: =|\[|{|;)"
            pairs.update((name, file) for name in re.findall(first, line) + re.findall(more, line))
    return pairs


@cache
def included(file):
    paths = re.findall(r'^#include "(.*)"', TEXTS[file], re.M)
    choices = [(normpath(join(dirname(file), path)), "src/" + path, path) for path in paths]
    return [path for path in (next(filter(TEXTS.get, choice), None) for choice in choices) if path]


@cache
def headers(file):
    """A file with all its headers."""
    found, left = {file}, [file]
    while left:
        new = set(included(left.pop())) - found
        found |= new
        left += new
    return found


@cache
def known(file):
    return set().union(*map(declared, headers(file)))


def names(pairs):
    return {name for name, _ in pairs}


class Batch:
    def __init__(self):
        self.files, self.own, self.headers, self.known = [], set(), set(), set()

    def takes(self, file):
        if len(self.files) == LARGEST or names(declared(file)) & names(self.known - known(file)):
            return False
        hidden = names(self.own) & names(known(file) - self.own)
        new = headers(file) - self.headers
        if hidden and any(re.search(rf"\b({'|'.join(hidden)})\b", TEXTS[text]) for text in new):
            return False
        self.files.append(file)
        self.own |= declared(file)
        self.headers |= headers(file)
        self.known |= known(file)
        return True


def runs(files):
    """Folders stay together, and a new file changes the batches of one run at most."""
    found = [[]]
    for file in files:
        if len(found[-1]) >= 2 * LARGEST and dirname(file) != dirname(found[-1][-1]):
            found.append([])
        found[-1].append(file)
    return found


def batches(files):
    found, alone = [], []
    for file in files:
        if re.search("^using enum ", TEXTS[file], re.M):  # names that aren't seen from here
            alone.append([file])
        elif not any(batch.takes(file) for batch in found):
            found.append(Batch())
            found[-1].takes(file)
    return alone + [batch.files for batch in found]


def main():
    joined = BUILD / "joined"
    old = set(joined.rglob("*.cpp"))
    for room in [*ROOT.glob("src/*/"), ROOT / "localworld"]:
        files = [str(file.relative_to(ROOT)) for file in room.rglob("*.cpp") if file.name != "main.cpp"]
        for batch in [batch for run in runs(sorted(files)) for batch in batches(run)]:
            text = "".join(f'#include "{file}"\n' for file in batch)
            target = joined / batch[0]
            old.discard(target)
            if not target.exists() or target.read_text() != text:  # what is the same isn't compiled again
                target.parent.mkdir(parents=True, exist_ok=True)
                target.write_text(text)
    for file in old:
        file.unlink()


main()
