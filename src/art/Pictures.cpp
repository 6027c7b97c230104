#include "Pictures.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <map>

#include "art/Creatures.h"
#include "art/Icons.h"
#include "art/Things.h"
#include "core/assets/ResourcesPath.h"
#include "engine/Background.h"
#include "engine/FittedTexture.h"
#include "engine/ParseText.h"
#include "engine/Screen.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EventBannerTableData.h"
#include "masterdata/IconData.h"
#include "masterdata/LotteryCategoryData.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotterySaleSettingData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/SkillActionSummonsData.h"

using namespace Norwend::Zoz;
using namespace NorwendData;

namespace {

using Raster = std::vector<std::uint32_t>;

// ---- What is told of

enum class Cast { Hero, Monster, Nobody };
struct Theme {
    std::string_view words;  // any of which speaks of it
    std::uint32_t sky, light;
    Cast cast;
    const char* things[3];      // the first one is the largest
    std::string_view who = {};  // by name; else somebody of the cast
};
// Lotteries stand beside each other, and differ in what they give.
constexpr Theme kLotteries[] = {
    {"rung", 0x2B7747, 0xF5F0A4, Cast::Hero, {"sprout", "coins", "chest"}},
    {"wish", 0xB03A78, 0xFFD6DE, Cast::Hero, {"letter", "heart", "feather"}},
    {"week", 0x1F6FAE, 0xD2F2FF, Cast::Hero, {"calendar", "bell", "stone"}},
    {"stars", 0xB87614, 0xFFF0B0, Cast::Hero, {"star", "trophy", "sun"}},
    {"blade staff", 0x2C5A66, 0xBFE9E2, Cast::Nobody, {"sword", "staff", "shield"}},
    {"ticket", 0x6A4426, 0xFFD79A, Cast::Nobody, {"chest", "card", "lantern"}},
};
constexpr Theme kThemes[] = {
    {"lottery gacha call", 0x4B2C86, 0xFFC6EC, Cast::Hero, {"chest", "stone", "star"}},
    {"treasure", 0xC47C18, 0xFFEFB4, Cast::Nobody, {"chest", "coins", "stone"}},
    {"legend", 0xA83290, 0xFFD2C0, Cast::Hero, {"star", "feather", "sun"}},
    {"enigma dungeon cave", 0x22265C, 0x84CFFF, Cast::Monster, {"cave", "rune", "lantern"}},
    {"tower", 0x33508F, 0xFFD9A6, Cast::Nobody, {"tower", "flag", "swords"}},
    {"colosseum duel arena champion", 0x8A2C34, 0xFFC27A, Cast::Hero, {"swords", "trophy", "shield"}},
    {"guild", 0x23559A, 0xBFE6FF, Cast::Hero, {"flag", "horn", "people"}},
    {"achievement ranking season", 0x1F6A78, 0xFFEBA8, Cast::Hero, {"trophy", "medal", "laurel"}},
    {"shop sale lineup", 0x1B6E66, 0xFFE7AE, Cast::Nobody, {"stall", "coins", "bag"}},
    {"kvb_pve kvb_loading3", 0x4C1A3A, 0xFF8E5E, Cast::Monster, {"cannon", "wagon", "flame"}, "Tide Crab"},
    {"raid boss", 0x4C1A3A, 0xFF8E5E, Cast::Monster, {"skull", "axe", "flame"}},
    {"pvp", 0x7A2F36, 0xFFC98A, Cast::Nobody, {"wagon", "cannon", "flag"}},
    {"war norwend battle pve", 0x5A3A2E, 0xFFB468, Cast::Monster, {"cannon", "wagon", "flag"}},
    {"world gps warp map", 0x1A6C96, 0xD6F7E2, Cast::Hero, {"globe", "map", "compass"}},
    {"quest mission", 0x2B7747, 0xF5F0A4, Cast::Hero, {"scroll", "compass", "lantern"}},
    {"live hollowbard", 0x7A2E72, 0xFFC0A0, Cast::Hero, {"mask", "horn", "star"}},
    {"story", 0x5B4A8A, 0xFFE0B4, Cast::Hero, {"book", "lantern", "feather"}},
    {"music", 0x2F5F7A, 0xFFE8C0, Cast::Nobody, {"horn", "star", "feather"}},
    {"news info announce", 0x2B6CA6, 0xFFF0CC, Cast::Nobody, {"horn", "letter", "balloon"}},
    {"", 0x2C86C4, 0xFFF2BC, Cast::Hero, {"present", "calendar", "balloon"}},  // any other event
};
// What a banner of each EventBannerType speaks of.
constexpr std::string_view kEvents[] = {"colosseum", "duel", "guild",  "lottery", "quest",  "mission", "news",
                                        "news",      "live", "live",   "event",   "arena",  "world",   "event",
                                        "event",     "warp", "enigma", "war",     "lottery"};

const Theme& ThemeOf(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
    const auto isMeant = [&](const Theme& theme) {
        for (std::string_view words = theme.words; !words.empty();) {
            const std::string_view word = words.substr(0, words.find(' '));
            if (text.find(word) != text.npos)
                return true;
            words.remove_prefix(std::min(word.size() + 1, words.size()));
        }
        return false;
    };
    if (text.starts_with("lottery"))
        if (const auto* found = std::find_if(std::begin(kLotteries), std::end(kLotteries), isMeant);
            found != std::end(kLotteries))
            return *found;
    return *std::find_if(std::begin(kThemes), std::end(kThemes) - 1, isMeant);
}

// 0 to 1, by chance but always the same.
float Chance(std::uint32_t seed, int number) {
    std::uint32_t h = (seed + static_cast<std::uint32_t>(number) * 0x9E3779B9u) * 0x85EBCA6Bu;
    h = (h ^ h >> 15) * 0xC2B2AE35u;
    return static_cast<float>(h >> 8 & 0xFFFF) / 0xFFFF;
}

struct Subject {
    Icons::Drawing drawing;
    float place, size, foot;  // in heights of the picture: beside its light, its own, and what is left below it
};
struct Scene {
    std::uint32_t seed = 0, sky = 0, light = 0;
    bool isRound = false;           // at its corners
    std::vector<Subject> subjects;  // those behind come first
};

// Whom a lottery offers first.
Ptr<const PersonTableData> PickupOf(std::uint32_t type, std::uint32_t code) {
    const auto hasIcon = [&](const auto& row) { return row.icon && row.icon->type == type && row.icon->code == code; };
    const auto sale = FirstRow(Tables().LotterySaleSettingTable, hasIcon);
    const auto lottery = FirstRow(Tables().LotteryTable, hasIcon);
    const std::uint64_t lotteryCode = sale ? sale->leftPackCode : lottery ? lottery->lotteryCode : 0;
    const auto offer = FirstRow(Tables().LotteryCategoryTable, &LotteryCategoryData::lotteryCode, lotteryCode);
    if (lotteryCode && offer)
        for (const auto& pickup : offer->lotteryPickupList) {
            if (const auto person =
                    FirstRow(Tables().PersonTable, [&](auto& row) { return row.code == pickup.pickup; }))
                return person;
            if (const auto character = Tables().CharacterTable.Find(pickup.pickup))
                return character->personData;
        }
    return nullptr;
}

// Somebody who is named, or else comes by chance.
Ptr<const PersonTableData> CastOf(const std::string& title, Cast cast, std::uint32_t seed) {
    Rows<PersonTableData> all;
    for (const auto& character : AllRows(Tables().CharacterTable)) {
        if (!character->personData)
            continue;
        if (!character->name.Str().empty() && title.find(character->name.Str()) != title.npos)
            return character->personData;
        const std::uint32_t model = character->personData->defaultAllModel, type = model / 1'000'000;
        const MODEL_KIND kind = ResourcesPath::ModelTypeToKind(type);
        const auto build = Creatures::BuildOf(static_cast<int>(type), static_cast<int>(model / 100 % 10'000));
        if (cast == Cast::Hero ? kind == MODEL_KIND::ALLY
                               : kind == MODEL_KIND::MOB && build != Creatures::Build::Bird)  // wings need room
            all.push_back(character->personData);
    }
    return all.empty() ? nullptr : all[seed % all.size()];
}

Scene Compose(const std::string& words, const Icons::Meaning* meaning, Ptr<const PersonTableData> person,
              std::uint32_t seed) {
    const Theme& theme = ThemeOf(words);
    Scene scene{seed, theme.sky, theme.light, false, {}};
    if (words.ends_with("landscape")) {  // a ground for something else, the same at any time of day
        scene.seed = 1;
        return scene;
    }
    scene.isRound = words.find('/') == words.npos;  // but for what fills a window
    const auto add = [&](Icons::Drawing drawing, float place, float size, float foot) {
        drawing.view.line = static_cast<int>(130 * size);
        scene.subjects.push_back({std::move(drawing), place, size, foot});
    };
    const auto addThing = [&](const Things::Thing& thing, float place, float size, float foot, float turn) {
        Icons::Drawing drawing;
        if (const auto mesh = Things::Load(thing))
            drawing.sketch.Add(*mesh);
        drawing.view = {{12, turn, 0}, {}, 0, true};
        add(std::move(drawing), place, size, foot);
    };
    Things::Thing first{theme.things[0], {}};
    if (const auto named = meaning ? Things::ByName(meaning->name) : std::nullopt)
        first = *named;
    if (theme.cast == Cast::Nobody && !(meaning && meaning->person))
        person = nullptr;  // it gives things above all
    if (!person && theme.cast != Cast::Nobody)
        person = CastOf(theme.who.empty() ? words : std::string(theme.who), theme.cast, seed);
    const float side = person ? 0.62f : 0.58f;
    addThing({theme.things[1], {}}, side, 0.5f, 0.09f, -20);
    addThing({theme.things[2], {}}, person ? -side - 0.34f : -side, 0.42f, person ? 0.42f : 0.09f, 30);
    if (!person) {
        addThing(first, 0, 0.98f, 0.06f, 24);
        return scene;
    }
    Icons::Drawing figure = Icons::DrawPerson(*person);
    const bool isBody = figure.view.height > 0;
    if (isBody) {  // down to the belt
        figure.view.middle.y -= 0.46f * figure.view.height;
        figure.view.height *= 2.12f;
    }
    add(std::move(figure), 0, isBody ? 1.0f : 1.1f, isBody ? 0 : 0.05f);
    addThing(first, -side + 0.02f, 0.56f, 0.06f, 24);
    return scene;
}

// ---- The landscape

Vector3 Part(std::uint32_t color) {
    return Vector3{static_cast<float>(color >> 16 & 255), static_cast<float>(color >> 8 & 255),
                   static_cast<float>(color & 255)} /
           255;
}
std::uint32_t Pixel(Vector3 color) {
    const auto byte = [](float part) { return static_cast<std::uint32_t>(Maths::Clamp01(part) * 255 + 0.5f); };
    return 0xFF000000 | byte(color.x) << 16 | byte(color.y) << 8 | byte(color.z);
}

// A row of peaks, each with a bright and a dark side; false where there is none.
bool Mountains(const Scene& scene, int row, float x, float y, float& tone) {
    const float distance = row ? 0.62f : 0.4f, base = row ? 0.98f : 0.86f;
    float front = -1;
    for (int i = static_cast<int>(std::floor(x / distance)) - 1, end = i + 3; i < end; ++i) {
        const auto chance = [&](int what) { return Chance(scene.seed, i * 8 + row * 4 + what + 1000); };
        const float middle = (static_cast<float>(i) + 0.2f + 0.6f * chance(0)) * distance;
        const float height = (row ? 0.2f : 0.3f) + 0.26f * chance(1), top = base - height;
        const float down = (y - top) / height;
        if (down < std::abs(x - middle) / (distance * 0.95f) || chance(2) < front)
            continue;
        front = chance(2);
        const int bend = static_cast<int>(down * 3);
        const auto ridgeAt = [&](int number) { return number ? (chance(number + 1000) - 0.4f) * 0.1f : 0; };
        const float ridge = middle + Maths::Lerp(ridgeAt(bend), ridgeAt(bend + 1), down * 3 - static_cast<float>(bend));
        tone = x < ridge ? 1.0f : 0.8f;
    }
    return front >= 0;
}

// x and y in heights of the picture, from the top left; its light comes from `focus`.
Vector3 Landscape(const Scene& scene, float x, float y, Vector2 focus) {
    const Vector3 sky = Part(scene.sky), light = Part(scene.light);
    const Vector2 way{x - focus.x, y - focus.y};
    const float away = way.Length(), glow = std::exp(-away * away * 2.6f);
    const float rays = std::sin(std::atan2(way.y, way.x) * 11 + Chance(scene.seed, 1) * 6);
    Vector3 color = Lerp(sky, Lerp(sky, light, 0.55f), y) +
                    light * (rays > 0 ? 0.1f * std::min(away * 4, 1.0f) / (0.7f + away) : 0.0f);
    color = Lerp(color, light, glow * 0.85f);
    float tone = 1;
    for (int row = 0; row < 2; ++row)
        if (Mountains(scene, row, x, y, tone))
            color = Lerp(sky * (row ? 0.85f : 1.1f), light, (row ? 0.14f : 0.38f) + 0.3f * glow) * tone;
    return color * (1 - 0.35f * Maths::Clamp01(away / 2.2f - 0.3f));
}

// ---- The picture

// A scene on its way into a picture of that size.
class Canvas {
public:
    Canvas(const Scene& scene, int width, int height);
    void PaintLandscape();
    void AddGlitter();
    void AddSubjects();
    void RoundCorners();
    Raster TakePixels() { return std::move(pixels_); }

private:
    std::uint32_t& At(int x, int y) { return pixels_[static_cast<std::size_t>(y * width_ + x)]; }
    bool Has(int x, int y) const { return x >= 0 && y >= 0 && x < width_ && y < height_; }
    void Blend(int x, int y, Vector3 color, float cover);
    Vector3 Seen(int x, int y, float across, float down) const;  // of the landscape, at a place in the pixel

    const Scene& scene_;
    const int width_, height_;
    const float unit_, wide_;  // its height in pixels; its width in heights
    const Vector2 focus_;      // in heights
    Raster pixels_;
};

// Texts mostly lie on the left of what is broad.
Canvas::Canvas(const Scene& scene, int width, int height)
    : scene_(scene),
      width_(width),
      height_(height),
      unit_(static_cast<float>(height)),
      wide_(static_cast<float>(width) / unit_),
      focus_{wide_ > 1.9f && !scene.subjects.empty() ? wide_ - 1.16f : wide_ / 2, 0.44f},
      pixels_(static_cast<std::size_t>(width * height)) {}

void Canvas::Blend(int x, int y, Vector3 color, float cover) {
    if (Has(x, y) && cover > 0)
        At(x, y) = Pixel(Lerp(Part(At(x, y)), color, cover));
}
Vector3 Canvas::Seen(int x, int y, float across, float down) const {
    return Landscape(scene_, (static_cast<float>(x) + across) / unit_, (static_cast<float>(y) + down) / unit_, focus_);
}

// Edges are smooth: only there it is worth looking at several places in a pixel.
void Canvas::PaintLandscape() {
    for (int y = 0; y < height_; ++y)
        for (int x = 0; x < width_; ++x)
            At(x, y) = Pixel(Seen(x, y, 0.5f, 0.5f));
    std::vector<std::pair<int, int>> edges;
    const auto isEdge = [&](int x, int y) {
        const Vector3 here = Part(At(x, y));
        for (const auto& [nextX, nextY] : {std::pair{x - 1, y}, {x + 1, y}, {x, y - 1}, {x, y + 1}})
            if (Has(nextX, nextY) && (Part(At(nextX, nextY)) - here).Length() > 0.02f)
                return true;
        return false;
    };
    for (int y = 0; y < height_; ++y)
        for (int x = 0; x < width_; ++x)
            if (isEdge(x, y))
                edges.emplace_back(x, y);
    for (const auto& [x, y] : edges)
        At(x, y) = Pixel((Seen(x, y, 0.25f, 0.25f) + Seen(x, y, 0.75f, 0.25f) + Seen(x, y, 0.25f, 0.75f) +
                          Seen(x, y, 0.75f, 0.75f)) /
                         4);
}

void Canvas::AddGlitter() {
    const Vector3 color = Lerp(Part(scene_.light), {1, 1, 1}, 0.6f);
    for (int i = 0; i < static_cast<int>(wide_ * 9); ++i) {
        const float size = std::min((0.008f + 0.02f * Chance(scene_.seed, i + 50)) * unit_, 6.0f);
        const Vector2 place{Chance(scene_.seed, i + 90) * wide_ * unit_, Chance(scene_.seed, i + 130) * 0.8f * unit_};
        for (int y = static_cast<int>(place.y - size); y <= place.y + size; ++y)
            for (int x = static_cast<int>(place.x - size); x <= place.x + size; ++x)
                Blend(x, y, color,
                      0.75f * Maths::Clamp01(size - std::abs(static_cast<float>(x) - place.x) -
                                             std::abs(static_cast<float>(y) - place.y)));
    }
}

void Canvas::AddSubjects() {
    const float scale = std::min(unit_, static_cast<float>(width_) / 1.3f);
    for (const Subject& subject : scene_.subjects) {
        const int size = std::max(static_cast<int>(subject.size * scale), 1);
        const int left = std::clamp(static_cast<int>(focus_.x * unit_ + subject.place * scale) - size / 2,
                                    std::min(width_ - size, 0), std::max(width_ - size, 0));
        const Raster body = subject.drawing.sketch.Draw(size, subject.drawing.view, {});
        const auto lowest = std::find_if(body.rbegin(), body.rend(), [](std::uint32_t pixel) { return pixel >> 24; });
        const int below = static_cast<int>(lowest - body.rbegin()) / size;
        const int top = height_ - static_cast<int>(subject.foot * scale) - size + below;
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x) {
                const std::uint32_t pixel = body[static_cast<std::size_t>(y * size + x)];
                Blend(left + x, top + y, Part(pixel), static_cast<float>(pixel >> 24) / 255);
            }
    }
}

void Canvas::RoundCorners() {
    const float radius = std::min(0.07f * unit_, 12.0f);
    const auto beyond = [radius](int at, int size) {
        const float middle = static_cast<float>(size) / 2;
        return std::max(std::abs(static_cast<float>(at) + 0.5f - middle) - middle + radius, 0.0f);
    };
    for (int y = 0; y < height_; ++y)
        for (int x = 0; x < width_; ++x) {
            const float cover = Maths::Clamp01(radius + 0.5f - std::hypot(beyond(x, width_), beyond(y, height_)));
            At(x, y) = (At(x, y) & 0xFFFFFF) | static_cast<std::uint32_t>(cover * 255) << 24;
        }
}

Raster Paint(const Scene& scene, int width, int height) {
    Canvas canvas(scene, width, height);
    canvas.PaintLandscape();
    canvas.AddGlitter();
    canvas.AddSubjects();
    if (scene.isRound)
        canvas.RoundCorners();
    return canvas.TakePixels();
}

// ---- For the place where it is seen

class Painting : public FittedTexture {
public:
    // What it tells of itself, and a plain ground until it is drawn.
    explicit Painting(Scene scene)
        : FittedTexture(kWidth, kHeight, Raster(kWidth * kHeight, 0xFF000000 | scene.sky)),
          scene_(std::make_shared<Scene>(std::move(scene))) {}

    // What grows isn't drawn on its way: a size has to be seen twice.
    const Texture& For(int width, int height) const override {
        const std::pair size{std::clamp(width, 8, 2048), std::clamp(height, 8, 1024)};
        if (sizes_.size() > 12 && !sizes_.contains(size))
            sizes_.clear();
        Size& wanted = sizes_[size];
        const bool isForPicture = !Screen::HasDisplay();
        if (!wanted.texture && !wanted.pixels.valid() && (wanted.wasSeen || isForPicture))
            wanted.pixels = Background::Run([scene = scene_, size] { return Paint(*scene, size.first, size.second); });
        wanted.wasSeen = true;
        if (wanted.pixels.valid() && (isForPicture || Background::IsReady(wanted.pixels)))
            last_ = wanted.texture = Shared<Texture>::Make(size.first, size.second, wanted.pixels.get());
        return wanted.texture ? *wanted.texture : StandIn(size);
    }

private:
    // Another size may do so for a while, but not one that would be squeezed.
    const Texture& StandIn(std::pair<int, int> size) const {
        if (last_ && HasShape(*last_, size))
            return *last_;
        for (const auto& [other, drawn] : sizes_)
            if (drawn.texture && HasShape(*drawn.texture, size))
                return *drawn.texture;
        return *this;
    }
    static bool HasShape(const Texture& texture, std::pair<int, int> size) {
        constexpr float kAlike = 0.1f;
        const float width = static_cast<float>(texture.Width()) * static_cast<float>(size.second);
        const float height = static_cast<float>(texture.Height()) * static_cast<float>(size.first);
        return std::abs(width - height) <= kAlike * height;
    }

    static constexpr int kWidth = 880, kHeight = 230;
    struct Size {
        bool wasSeen = false;
        std::future<Raster> pixels;
        Shared<Texture> texture;
    };
    std::shared_ptr<const Scene> scene_;
    mutable std::map<std::pair<int, int>, Size> sizes_;
    mutable Shared<Texture> last_;
};

std::string NameOf(std::string_view path) {
    const std::string_view file = path.substr(path.rfind('/') + 1);
    return std::string(file.substr(0, file.rfind('.')));
}

}  // namespace

Shared<Asset> Pictures::Make(std::string_view path) {
    std::string words = NameOf(path);
    if (const auto folder = path.find("_localize/"); folder != path.npos)
        words = path.substr(folder + 10);  // "Tower/…"
    std::uint32_t seed = 2166136261u;
    for (const char c : NameOf(path))
        seed = (seed ^ static_cast<std::uint8_t>(c)) * 16777619u;
    const auto digit = std::min(words.find_first_of("0123456789"), words.size());
    std::string_view digits = std::string_view(words).substr(digit);
    const std::uint32_t number = TakeNumber<std::uint32_t>(digits).value_or(0);
    digits.remove_prefix(!digits.empty());
    const auto second = digit == 0 ? TakeNumber<std::uint32_t>(digits) : std::nullopt;
    const Icons::Meaning* meaning = second ? Icons::Find(number, *second) : nullptr;
    Ptr<const PersonTableData> person;
    if (meaning) {
        words = meaning->record + " " + meaning->name;
        person = meaning->person ? meaning->person : PickupOf(number, *second);
    }
    if (words.starts_with("Banner_"))
        if (const auto row = FirstRow(Tables().EventBannerTable, &EventBannerTableData::bannerId, number))
            words = kEvents[static_cast<std::size_t>(row->eventType) % std::size(kEvents)];

    return Shared<Painting>::Make(Compose(words, meaning, person, seed));
}

Shared<Asset> Pictures::MakeBanner(std::string_view path) {
    const std::string name = NameOf(path);
    return Assets::FromBytes(path, (name.starts_with("Banner_") ? "UIBannerCell picture=" : "Banner picture=") + name);
}
