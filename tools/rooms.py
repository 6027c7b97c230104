#!/usr/bin/env python3
"""Looks whether each room of src/ knows only what it may know.

ROOMS has them in their order, the lowest first; an indented room is on one step with that above it. A file includes
headers of its own step and of those before it. What stands behind a colon lies higher, and only the .cpp files of the
room include it (*: its headers, too).

Before you add a name there, see whether
- the function can stand in the higher room: what a model shows does (ui/features/arena/ArenaModelWindows.cpp)
- the lower room can raise an event that the higher one follows (ResourcesManager::OnReleased)
- what is asked can be declared in the lower room and answered in the higher one (world/TheBattle.h)
- the file stands in the wrong room
"""
import pathlib
import re
import sys

ROOMS = """
core/constants
engine
net
protocol
masterdata
core
account
sound
app: models ui/windows* ui/features
models: world ui/widgets ui/windows*
tutorial
characters: battle
    world: direction field
art
ui/widgets: direction
    ui/windows: direction
direction: ui/features
    battle: ui/features
    field: ui/features
ui/features: devtools
devtools
program
"""


def read():
    """room -> (its step, the higher rooms that its .cpp files know)"""
    rooms, step = {}, 0
    for line in ROOMS.strip().splitlines():
        step += not line.startswith(" ")
        room, _, higher = line.strip().partition(":")
        rooms[room] = step, higher.split()
    return rooms


def room_of(file, rooms):
    return next((room for room in ("/".join(file.split("/")[:2]), file.split("/")[0]) if room in rooms), None)


def main():
    rooms = read()
    source = pathlib.Path(__file__).resolve().parent.parent / "src"
    mistakes, used = [], set()
    for file in sorted(source.rglob("*.*")):
        name = str(file.relative_to(source))
        room = room_of(name, rooms)
        if not room:
            sys.exit(f"src/{name}: tools/rooms.py doesn't know this room")
        step, higher = rooms[room]
        for number, line in enumerate(file.read_text(encoding="utf-8").splitlines(), 1):
            match = re.match(r'#include "([^"]+/[^"]+)"', line)
            other = match and room_of(match[1], rooms)
            if not other or rooms[other][0] <= step:
                continue
            if other + "*" in higher or (other in higher and file.suffix == ".cpp"):
                used.add((room, other))
            else:
                mistakes.append(f"src/{name}:{number}: {room} doesn't know {other}")
    mistakes += [f"tools/rooms.py: {room} no longer needs {other}" for room, (_, higher) in rooms.items()
                 for other in higher if (room, other.rstrip("*")) not in used]
    if mistakes:
        sys.exit("\n".join(mistakes) + "\nThe head of tools/rooms.py tells what a room may include and how to mend it.")


main()
