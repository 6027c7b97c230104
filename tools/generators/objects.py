"""What the objects of the world do and are made of."""
from .table import fail, rows, text


def read(file):
    actions, states, kinds = [], [], []
    for number, line in rows(file):
        word, *rest = line.split()
        if word == "action" and len(rest) == 2:
            actions.append(rest)
        elif word == "state" and len(rest) == 3:
            states.append(rest)
        elif word == "kind" and len(rest) == 2:
            kinds.append({"name": rest[0], "data": rest[1], "has": [], "does": []})
        elif word in ("has", "does") and kinds:
            kinds[-1][word] += rest
        else:
            fail(file, number, "no such entry")
        unknown = set(rest) - {state[0] for state in states} if word == "does" else None
        if unknown:
            fail(file, number, f"no such state: {' '.join(unknown)}")
    return actions, states, kinds


def generate(schema):
    actions, states, kinds = read(schema / "objects.txt")
    values = "".join(f"    static constexpr std::uint32_t {name} = {value};\n" for name, value in actions)
    yield "characters/actions/ActionIds.h", f"#pragma once\n#include <cstdint>\n\nstruct ACTION_ID {{\n{values}}};\n"

    names = "".join(f"    {name},\n" for name, _, _ in states)
    priorities = ", ".join(priority for _, priority, _ in states)
    yield "world/states/ObjectStates.h", f"""#pragma once
#include <cstdint>
#include <iterator>

namespace Norwend::ObjectState {{

enum class OBJECT_STATE : std::int32_t {{
{names}}};

constexpr int GetObjectStatePriority(OBJECT_STATE state) {{
    constexpr int priorities[] = {{{priorities}}};
    const auto number = static_cast<std::uint32_t>(state);
    return number < std::size(priorities) ? priorities[number] : -1;
}}

}}  // namespace Norwend::ObjectState
"""

    classes = [(name, owner) for name, _, owner in states if owner != "-"]
    declared = "".join(f"class {owner};\nstd::unique_ptr<ObjectStateBase> MakeState({owner}*);\n" for _, owner in classes)
    cases = "".join(f"        case OBJECT_STATE::{name}: return MakeState(static_cast<{owner}*>(nullptr));\n"
                    for name, owner in classes)
    yield "world/states/MakeState.cpp", f"""#include "world/states/ObjectStateBase.h"

namespace Norwend::ObjectState {{

{declared}
std::unique_ptr<ObjectStateBase> MakeState(OBJECT_STATE state) {{
    switch (state) {{
{cases}        default: return nullptr;
    }}
}}

}}  // namespace Norwend::ObjectState
"""

    rows_of_kinds = "".join(
        f"    {{{text(kind['data'])},\n     {{{', '.join(text(name) for name in kind['has'])}}},\n"
        f"     {{{', '.join('OBJECT_STATE::' + name for name in kind['does'])}}}}},\n" for kind in kinds)
    names = "".join(f"    {kind['name']},\n" for kind in kinds)
    yield "world/objects/ObjectKind.h", f"#pragma once\n\n// Who or what an object of the world is.\nenum class ObjectKind {{\n{names}}};\n"
    yield "world/objects/ObjectKindRows.inc", rows_of_kinds
