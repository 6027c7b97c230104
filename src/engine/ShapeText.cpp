#include "ShapeText.h"

#include <algorithm>
#include <map>
#include <sstream>
#include <utility>

#include "Members.h"
#include "ShapeBuilder.h"

namespace {

class ShapeReader {
public:
    explicit ShapeReader(std::optional<std::uint32_t> accent) : accent_(accent) {}

    Shared<Mesh> Read(std::string_view text) {
        std::istringstream lines{std::string(text)};
        int number = 0;
        for (std::string line; ++number, std::getline(lines, line);) {
            words_ = std::istringstream(line);
            std::string what;
            if (!land_.empty() || isLand_) {
                if (line.find_first_not_of(" \r") != line.npos) {
                    isGood_ = AddRow();
                } else {
                    isGood_ = EndLand();
                }
            } else if (!(words_ >> what) || what[0] == '#') {
                continue;
            } else {
                Add(what);
            }
            if (!isGood_ || (words_ >> std::ws, !words_.eof()))
                throw std::runtime_error("line " + std::to_string(number) + ": '" + line + "' is no shape");
        }
        if (isLand_ && !EndLand())
            throw std::runtime_error("the land has rows of different lengths");
        return builder_.Make(std::move(bonePlaces_));
    }

private:
    struct Point {
        float height;
        std::optional<std::uint32_t> color;
    };

    void Add(const std::string& what) {
        ShapeBuilder& b = builder_;
        if (what == "color")
            return AddColor();
        if (what == "uneven") {
            b.unevenness = Next<float>();
        } else if (what == "at") {
            b.shift = Next<Vector3>();
            b.turn = Next(0.0f);
            b.scale = Next(1.0f);
        } else if (what == "bone") {
            AddBone();
        } else if (what == "material") {
            b.NextMaterial();
        } else if (what == "land") {
            step_ = Next<float>();
            flat_ = NextColor();
            steep_ = NextColor();
            isLand_ = true;
        } else if (what == "tube") {
            const auto from = Next<Vector3>(), to = Next<Vector3>();
            const float fromRadius = Next<float>(), toRadius = Next<float>();
            const int sides = Next<int>();
            const std::uint32_t color = NextColor();
            isGood_ = isGood_ && sides > 2 && sides < 100;
            if (isGood_)
                b.Tube(from, to, fromRadius, toRadius, sides, color);
        } else if (what == "face") {
            const auto first = Next<Vector3>(), second = Next<Vector3>(), third = Next<Vector3>();
            b.Triangle(first, second, third, NextColor());
        } else if (what == "box" || what == "roof" || what == "ball") {
            const auto middle = Next<Vector3>(), size = Next<Vector3>();
            const std::uint32_t color = NextColor();
            if (what == "box")
                b.Box(middle, size, color, Next(1.0f));
            else if (what == "roof")
                b.Roof(middle, size, color);
            else
                AddBall(middle, size, color);
        } else {
            isGood_ = false;
        }
    }

    void AddBall(Vector3 middle, Vector3 radii, std::uint32_t color) {
        const int detail = Next(1);
        const float lumps = Next(0.0f);
        isGood_ = isGood_ && detail >= 0 && detail < 5;
        if (isGood_)
            builder_.Ball(middle, radii, color, detail, lumps);
    }

    void AddBone() {
        const int bone = Next<int>();
        const auto place = Next<Vector3>();
        isGood_ = isGood_ && bone >= 0 && bone < 100;
        if (!isGood_)
            return;
        const auto number = static_cast<std::size_t>(bone);
        bonePlaces_.resize(std::max(bonePlaces_.size(), number + 1));
        bonePlaces_[number] = place;
        builder_.bone = static_cast<std::uint8_t>(bone);
    }

    void AddColor() {
        std::string name;
        words_ >> name;
        const Color color = Next<Color>();
        const float shine = Next(0.0f);
        const auto byte = [](float part) { return static_cast<std::uint32_t>(Maths::Clamp01(part) * 255 + 0.5f); };
        const std::uint32_t own = byte(color.r) << 16 | byte(color.g) << 8 | byte(color.b);
        colors_[name] = byte(1 - shine) << 24 | ((name == "accent" && accent_ ? *accent_ : own) & 0xFFFFFF);
    }

    // The next word of the line; without an `otherwise` there must be one.
    template <class T>
    T Next(std::optional<T> otherwise = {}) {
        T value{};
        std::string word;
        if (!(words_ >> word) && otherwise)
            return *otherwise;
        isGood_ = ParseSetting(value, word) && isGood_;
        return value;
    }
    float Next(float otherwise) { return Next<float>(std::optional(otherwise)); }
    int Next(int otherwise) { return Next<int>(std::optional(otherwise)); }
    std::uint32_t NextColor() {
        std::string name;
        words_ >> name;
        return ColorOf(name);
    }
    std::uint32_t ColorOf(const std::string& name) {
        const auto found = colors_.find(name);
        isGood_ = isGood_ && found != colors_.end();
        return found == colors_.end() ? 0 : found->second;
    }

    // ---- Land

    bool AddRow() {
        land_.emplace_back();
        for (std::string word; words_ >> word;) {
            const auto colon = word.find(':');
            Point point{};
            if (!ParseSetting(point.height, word.substr(0, colon)))
                return false;
            if (colon != word.npos)
                point.color = ColorOf(word.substr(colon + 1));
            land_.back().push_back(point);
        }
        return isGood_;
    }

    bool EndLand() {
        isLand_ = false;
        const auto land = std::exchange(land_, {});
        const std::size_t rows = land.size(), columns = land.empty() ? 0 : land[0].size();
        for (const auto& row : land)
            if (row.size() != columns)
                return false;
        const auto at = [&](std::size_t x, std::size_t z) {
            const auto column = static_cast<float>(x), row = static_cast<float>(z);
            const Vector2 aside{std::sin(column * 12.9f + row * 78.2f), std::sin(column * 39.3f + row * 11.1f)};
            return Vector3{(column - static_cast<float>(columns - 1) / 2 + aside.x * 0.2f) * step_,
                           land[z][x].height / 10,
                           (static_cast<float>(rows - 1) / 2 - row + aside.y * 0.2f) * step_};  // no plain grid
        };
        const auto add = [&](Vector3 a, Vector3 b, Vector3 c, const Point& point) {
            const bool isSteep = Cross(b - a, c - a).Normalized().y < 0.8f;
            builder_.Ground(a, b, c, isSteep ? steep_ : point.color.value_or(flat_));
        };
        for (std::size_t z = 0; z + 1 < rows; ++z)
            for (std::size_t x = 0; x + 1 < columns; ++x) {
                const Vector3 a = at(x, z), b = at(x + 1, z), c = at(x + 1, z + 1), d = at(x, z + 1);
                const bool isTurned = (x + z) % 2;
                add(a, b, isTurned ? c : d, land[z][x]);
                add(isTurned ? a : b, c, d, land[z + 1][x + 1]);
            }
        return true;
    }

    const std::optional<std::uint32_t> accent_;
    ShapeBuilder builder_;
    std::map<std::string, std::uint32_t> colors_;
    std::vector<Vector3> bonePlaces_;
    std::istringstream words_;
    bool isGood_ = true, isLand_ = false;
    float step_ = 1;
    std::uint32_t flat_ = 0, steep_ = 0;
    std::vector<std::vector<Point>> land_;
};

}  // namespace

Shared<Mesh> ReadShapes(std::string_view text, std::optional<std::uint32_t> accent) {
    return ShapeReader(accent).Read(text);
}
