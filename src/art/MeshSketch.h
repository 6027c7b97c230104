#pragma once
#include <string_view>

#include "engine/Mesh.h"

// Draws meshes without a graphics card, on any thread: pictures for icons. Meshes are taken in on the main thread.
class MeshSketch {
public:
    // It stands there in that size.
    void Add(const Mesh& mesh, Vector3 place = {}, float size = 1);
    bool IsEmpty() const { return corners_.empty(); }
    std::string_view Bytes() const {  // all that has been added
        return {reinterpret_cast<const char*>(corners_.data()), corners_.size() * sizeof(Corner)};
    }

    struct View {
        Vector3 angles;          // of the eye around the middle
        Vector3 middle;          // of what is seen
        float height = 0;        // of it, in metres; 0: all of it fits in
        bool tiltsLong = false;  // what is long and thin lies across the picture
        int line = 56;           // the one around it: a part of the picture
    };
    struct Ground {
        std::uint32_t top = 0, bottom = 0;  // colours of the plate behind it; alpha 0: none
        bool isRound = false;
    };
    // A square of pixels, 0xAARRGGBB, row by row from the top left.
    std::vector<std::uint32_t> Draw(int size, View view, const Ground& ground) const;
    static constexpr int kEdition = 1;  // of Draw: pictures are kept, and drawn anew with the next one

private:
    struct Corner {
        Vector3 place, color;  // colours are squared, so that light adds up
        float shine;
    };
    std::vector<Corner> corners_;  // three a triangle
};
