#pragma once
#include <array>

#include "Mesh.h"

// Puts plain, faceted shapes together to one mesh: houses, trees, characters.
class ShapeBuilder {
public:
    // ---- Of whatever is added next
    std::uint8_t bone = 0;     // that it hangs on
    float unevenness = 0.06f;  // of its colours, from one triangle to the next
    Vector3 shift;
    float turn = 0, scale = 1;  // about the vertical axis, in degrees
    // A blend shape makes it `height` times as high, about its middle, and puts it so much lower; -1: none does.
    // `droop`: the further it is to either side, the lower.
    struct Stretch {
        int blendShape = -1;
        float height = 1, lower = 0, droop = 0;
    } stretch;

    void Box(Vector3 center, Vector3 size, std::uint32_t color, float top = 1);  // `top`: how much of it is left there
    void Roof(Vector3 center, Vector3 size, std::uint32_t color);                // its ridge lies along z
    // Its far end may hang on another bone.
    void Tube(Vector3 from, Vector3 to, float fromRadius, float toRadius, int sides, std::uint32_t color,
              int toBone = -1);
    void Ball(Vector3 center, Vector3 radii, std::uint32_t color, int detail = 1, float lumps = 0);
    // Flat, and seen from +z only: eyes, buttons. `slope`: how far its z rises along x.
    void Disc(Vector3 center, float wide, float high, std::uint32_t color, int sides = 8, float slope = 0);
    // Bodies, limbs and clothes: rings from bottom to top. Ends that nobody sees stay open.
    struct Ring {
        Vector3 center;
        float wide, deep;              // radii along x and z
        std::uint32_t color;           // up to the next ring
        int bone = -1, leftBone = -1;  // the second holds what lies at x below the center; -1: as the builder says
    };
    void Hull(const std::vector<Ring>& rings, int sides, bool isClosed = true);
    void Triangle(Vector3 a, Vector3 b, Vector3 c, std::uint32_t color);  // clockwise, seen from outside
    // Two blend shapes pull its corners from their places to others.
    using Places = std::array<Vector3, 3>;
    struct Pulled {
        int byBlendShape;
        Places to;
    };
    void PulledTriangle(const Places& from, const Pulled& one, const Pulled& other, std::uint32_t color);
    // Its first corner keeps the very colour: maps tell by that what one stands on.
    void Ground(Vector3 a, Vector3 b, Vector3 c, std::uint32_t color);

    // How far to +z that reaches which hangs on this bone, in the finished mesh: what is painted on it lies there.
    float FrontAt(float x, float y) const;

    void NextMaterial();  // all that follows has the next one, whose picture has one colour for it

    Shared<Mesh> Make(std::vector<Vector3> bonePlaces = {});

    static std::uint32_t Mix(std::uint32_t a, std::uint32_t b, float part);

private:
    struct Point {
        Vector3 place;
        std::uint8_t bone;
    };
    void AddFace(const Point& a, const Point& b, const Point& c, std::uint32_t color);
    // All faces of a part look away from its middle.
    void AddPart(Vector3 middle, const std::vector<Point>& points, const std::vector<int>& triangles,
                 std::uint32_t color);
    std::uint32_t Shade(std::uint32_t color);
    float Chance();  // 0 to 1, the same in each run

    std::vector<Vector3> vertices_;
    std::vector<int> triangles_;
    Mesh::Look look_;
    std::vector<Mesh::Look::Pull> furtherPulls_;  // by a second blend shape: the mesh has them behind the others
    std::uint32_t chance_ = 1;
};
