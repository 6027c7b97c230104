#pragma once
#include <optional>

#include "Mesh.h"

// Shapes as a file, "NAME.mesh", one a line; places and sizes are x/y/z in metres:
//
//     color wall E8DCC0 0.5                 a name for a colour, and how much it shines by itself (0)
//     uneven 0.1                            how far it changes from one triangle to the next (0.06)
//     at 0/1/0 90 1.5                       where all that follows stands, its turn (0) and size (1)
//     bone 2 0/0.45/0                       that it hangs on in a SkinnedRenderer, and where that bone stands
//     material                              it has the next material of its renderer
//     box 0/1.7/0 4/2.4/5 wall 0.8          middle, size, and how much of it is left at its top (1)
//     roof 0/3.9/0 5/2/6 wall               as a box; the ridge lies along z
//     tube 0/0/0 0/2/0 0.2 0.1 6 wall       from, to, the radius there, sides
//     ball 0/2/0 1/1/1 wall 1 0.25          middle, radii, detail (1) and lumps (0)
//     face 0/0/0 0/1/0 1/0/0 wall           three corners, clockwise
//     land 2.5 grass rock                   a ground, up to the next empty line: each line is a row of heights in
//                                           decimetres from west to east, the first one in the north; the metres
//                                           between them, the colour of what is flat and that of what is steep.
//                                           "12:sand" has another colour.
//
// `accent` takes the place of the colour of that name, so that one file serves for many things. Throws
// std::runtime_error with the line that can't be read.
Shared<Mesh> ReadShapes(std::string_view text, std::optional<std::uint32_t> accent = {});
