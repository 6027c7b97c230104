#!/usr/bin/env python3
"""join.py BUILD: writes BUILD/joined/sources.txt, a list of what is to be compiled, and files beside it that include up
to eight neighbours each. So a build takes a third of the time, since most of it goes into headers that they share.

Files compile together as they do alone: one that gives a name to something of its own, such as a static function, stays
away from those that mean something else by it. What somebody works on compiles alone, so that a small change is quick:
whatever differs from where his branch has left the one that he has cloned."""
import re
import subprocess
import sys
from collections import defaultdict
from functools import cache
from os.path import dirname, join, normpath, relpath
from pathlib import Path

LARGEST = 8
ROOT = Path(__file__).resolve().parent.parent
BUILD = Path(sys.argv[1]).resolve()
TEXTS = {join(place, file.relative_to(folder)): file.read_text()
         for place, folder in (("src", ROOT / "src"), ("localworld", ROOT / "localworld"), ("tests", ROOT / "tests"),
                               ("src", BUILD / "generated"))
         for file in folder.rglob("*.[ch]*")}


def git(words):
    """The files that it lists; none where this is no clone."""
    return set(subprocess.run("git " + words, shell=True, cwd=ROOT, capture_output=True, text=True).stdout.splitlines())


CLONED = "${CLONED:-$(git merge-base HEAD origin/HEAD || echo HEAD)}"  # .ci/run says HEAD
NEW = git(f"diff --name-only --no-renames --diff-filter=A {CLONED}") | git("ls-files --others src localworld tests")
# Those that CMakeLists.txt names have options of their own.
ALONE = NEW | git(f"diff --name-only {CLONED}") | set(re.findall(r"[\w/]+\.cpp", (ROOT / "CMakeLists.txt").read_text()))
MEANINGS = defaultdict(list)  # of each name: what it means, and in which file


@cache
def declared(file):
    """The names that a file gives outside of classes, where lines begin without a space."""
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
    for name, meaning in pairs:
        MEANINGS[name].append((meaning, file))
    return {name for name, _ in pairs}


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


def otherwise(names, files, others):
    """Those of the names that mean something in `files` that they don't mean in `others`."""
    def meanings(name, places):
        return {meaning for meaning, file in MEANINGS[name] if file in places}
    return {name for name in names if meanings(name, files) - meanings(name, others)}


def opens(file):
    """Whether it takes over all names of the records, many of which others use for something else."""
    return "\nusing namespace NorwendData;" in TEXTS[file]


class Batch:
    def __init__(self, file):
        self.files, self.names, self.headers = [], set(), set()
        self.opens = opens(file)
        self.takes(file)

    def takes(self, file):
        if len(self.files) == LARGEST or opens(file) != self.opens:
            return False
        if otherwise(declared(file), self.headers, headers(file)):
            return False
        hidden = otherwise(self.names, headers(file), self.files)
        new = headers(file) - self.headers
        if hidden and any(re.search(rf"\b({'|'.join(hidden)})\b", TEXTS[text]) for text in new):
            return False
        self.files.append(file)
        self.names |= declared(file)
        self.headers |= headers(file)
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
            found.append(Batch(file))
    return alone + [batch.files for batch in found]


def write(file, text):
    if not file.exists() or file.read_text() != text:  # what is the same isn't compiled again
        file.parent.mkdir(parents=True, exist_ok=True)
        file.write_text(text)


def main():
    for file in TEXTS:
        declared(file)
    joined = BUILD / "joined"
    old, sources = set(joined.rglob("*.cpp")), []
    for room in [*ROOT.glob("src/*/"), ROOT / "localworld", ROOT / "tests"]:
        files = {str(file.relative_to(ROOT)) for file in room.rglob("*.cpp") if file.name != "main.cpp"}
        sources += files & NEW  # these take no place, and so change no batch
        for batch in [batch for run in runs(sorted(files - NEW)) for batch in batches(run)]:
            together = [file for file in batch if file not in ALONE]
            if len(together) > 1:
                target = joined / together[0]
                write(target, "".join(f'#include "{file}"\n' for file in together))
                old.discard(target)
                batch = [relpath(target, ROOT), *(file for file in batch if file in ALONE)]
            sources += batch
    write(joined / "sources.txt", "".join(f"{source}\n" for source in sorted(sources)))
    for file in old:
        file.unlink()


main()
