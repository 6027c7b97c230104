#include "Effects.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <sstream>

#include "ComponentType.h"
#include "LampStrength.h"
#include "Log.h"

COMPONENT(SeenEffect);
COMPONENT(ParticleSystem);
COMPONENT(EffectInstance);
COMPONENT(EffectPart);

// ---- Looks

namespace {

constexpr Vector3 kFlatAcross{1, 0, 0}, kFlatUp{0, 0, 1};  // of what lies on the ground

// Sparks of one kind within a look. Places and speeds are metres and metres a second.
struct Emitter {
    EffectLook look;
    Spark::Shape shape;
    int count;
    bool isBurst;  // all at once, else one after the other
    float life;    // seconds, at most as long as the effect
    float size, growth;
    float length;  // of bars along their way, in sizes
    Vector3 from;
    float spread, out, up, fall;  // about `from`; away from it, upwards, and how fast that ends
    Color color, endColor;
};
using enum EffectLook;
// Light alone: it hides nothing.
constexpr Color kNone{0, 0, 0, 0}, kGold{1, 0.8f, 0.35f, 0}, kEmber{0.6f, 0.1f, 0, 0}, kFire{0.9f, 0.42f, 0.1f, 0},
    kSky{0.6f, 0.8f, 1, 0}, kNight{0.2f, 0.2f, 0.8f, 0}, kSpring{0.35f, 1, 0.45f, 0}, kMoss{0.5f, 0.8f, 0.1f, 0},
    kViolet{0.45f, 0.4f, 1, 0}, kWine{0.5f, 0.1f, 0.6f, 0}, kHaze{0.12f, 0.1f, 0.3f, 0}, kShine{1, 1, 1, 0};
constexpr Color kSmoke{0.2f, 0.2f, 0.21f, 0.5f}, kWater{0.3f, 0.34f, 0.4f, 0.2f}, kDrop{0.2f, 0.22f, 0.25f, 0.25f},
    kGlow{0.8f, 0.8f, 0.8f, 0.4f}, kSpray{0.55f, 0.62f, 0.7f, 0.3f}, kSand{0.34f, 0.29f, 0.21f, 0.45f};
constexpr Vector3 kSurface{0, 0.03f, 0}, kFoot{0, 0.1f, 0}, kChest{0, 1, 0}, kAbove{0, 6, 0};
constexpr Vector3 kCloud{0, 0.4f, 0};  // the ground would cut what is lower
constexpr auto kDot = Spark::Dot, kCircle = Spark::Circle, kArc = Spark::Arc, kBar = Spark::Bar;

constexpr Emitter kEmitters[] = {
    {Hit, kBar, 18, true, 0.45f, 0.035f, 0.5f, 7, kChest, 0.1f, 5, 0, 0, kGold, kEmber},
    {Hit, kDot, 1, true, 0.2f, 0.9f, 0.3f, 0, kChest, 0, 0, 0, 0, kGold, kNone},
    {Slash, kDot, 12, true, 0.5f, 0.07f, 0.3f, 0, kChest, 0.9f, 1.5f, 0, 2, kSky, kNone},
    {Heal, kDot, 26, false, 1.1f, 0.09f, 0.4f, 0, kFoot, 0.6f, 0, 1.7f, 0, kSpring, kMoss},
    {Bolt, kBar, 16, true, 0.5f, 0.03f, 0.5f, 6, kFoot, 0.1f, 3.5f, 2, 6, kSky, kNight},
    {Ring, kDot, 20, true, 0.7f, 0.08f, 0.3f, 0, kFoot, 0.4f, 2.2f, 0.6f, 0, kGold, kNone},
    {Flame, kDot, 44, false, 0.8f, 0.3f, 0.2f, 0, kFoot, 0.35f, 0, 1.8f, 0, kFire, kEmber},
    {Flame, kDot, 10, false, 1, 0.03f, 0.6f, 0, kFoot, 0.4f, 0.3f, 2.6f, 0, kGold, kEmber},
    {Smoke, kDot, 18, false, 1.6f, 0.35f, 2.6f, 0, kCloud, 0.3f, 0.2f, 1.1f, 0, kSmoke, kNone},
    {Marker, kDot, 6, false, 0.9f, 0.05f, 0.4f, 0, kFoot, 0.6f, 0, 1, 0, kGold, kNone},
    {Aura, kBar, 26, false, 0.9f, 0.03f, 0.6f, 12, kFoot, 0.7f, 0, 2.2f, 0, kViolet, kWine},
    {Aura, kDot, 8, false, 1.2f, 0.5f, 1.4f, 0, kCloud, 0.4f, 0, 0.7f, 0, kHaze, kNone},
    {Splash, kBar, 22, true, 0.6f, 0.03f, 0.6f, 3, kFoot, 0.15f, 1.1f, 2.6f, 8, kSpray, kSpray},
    {Splash, kDot, 8, true, 0.5f, 0.16f, 1.8f, 0, kFoot, 0.25f, 0.5f, 0.7f, 2, kWater, kNone},
    {Dust, kDot, 9, true, 0.7f, 0.09f, 2.6f, 0, kFoot, 0.1f, 0.45f, 0.35f, 0.3f, kSand, kNone},
    {Glow, kDot, 1, false, 0.3f, 0.5f, 1, 0, kFoot, 0, 0, 0, 0, kShine, kShine},
    {Gate, kBar, 9, false, 1.1f, 0.03f, 0.5f, 16, kFoot, 0.3f, 0, 1.5f, 0, kGlow, kNone},
    {Rain, kBar, 220, false, 0.7f, 0.006f, 1, 36, kAbove, 9, 0, -9.5f, 0, kDrop, kDrop},
};

// Flat or upright shapes that belong to a look as a whole.
struct Figure {
    EffectLook look;
    Spark::Shape shape;
    float begin, end;  // sizes
    Vector3 place;
    bool isFlat;
    float turns;  // about its middle, during its life
    float life;   // seconds; 0: it stays, and breathes
    Color color;
};
constexpr Figure kFigures[] = {
    {Hit, kCircle, 0.2f, 1.3f, kChest, false, 0, 0.35f, kFire},
    {Slash, kArc, 1.1f, 1.4f, kChest, false, 0.6f, 0.35f, kSky},
    {Heal, kCircle, 0.5f, 1.1f, kFoot, true, 0, 0.9f, kSpring},
    {Bolt, kCircle, 0.3f, 1.6f, kFoot, true, 0, 0.5f, kSky},
    {Ring, kCircle, 0.2f, 2.2f, kFoot, true, 0, 0.8f, kGold},
    {Ring, kCircle, 0.1f, 1.4f, kFoot, true, 0, 0.8f, kFire},
    {Marker, kCircle, 0.75f, 0.9f, kFoot, true, 0, 0, kGold},
    {Marker, kArc, 0.5f, 0.5f, kFoot, true, 1, 0, kGold},
    {Aura, kCircle, 0.85f, 0.95f, kFoot, true, 0, 0, kViolet},
    {Splash, kCircle, 0.2f, 1.1f, kSurface, true, 0, 0.8f, kSpray},
    {Ripples, kCircle, 0.25f, 0.9f, kSurface, true, 0, 1, kSpray},
    {Ripples, kCircle, 0.1f, 0.5f, kSurface, true, 0, 1, kWater},
};

// 0 to 1, the same for the same numbers.
float Chance(int number, int generation, int seed) {
    auto h = static_cast<std::uint32_t>(number) * 374761393u + static_cast<std::uint32_t>(generation) * 668265263u +
             static_cast<std::uint32_t>(seed) * 2246822519u;
    h = (h ^ h >> 13) * 1274126177u;
    return static_cast<float>((h ^ h >> 16) & 0xFFFF) / 65535;
}

Color Tinted(const Color& color, const Color& tint) {
    return {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
}

// What is to be seen at one time of an effect, seen from its object.
class Snapshot {
public:
    Snapshot(std::vector<Spark>& sparks, float time, float length, float end)
        : sparks_(sparks), time_(time), length_(std::max(length, 0.05f)), end_(end) {}

    void Add(const Emitter& e) {
        const float life = std::min(e.life, e.isBurst ? length_ : length_ * 0.7f);
        for (int i = 0; i < e.count; ++i) {
            const float first = e.isBurst ? 0 : Chance(i, 0, 9) * life, pause = e.isBurst ? length_ : life;
            const int generation = static_cast<int>(std::floor((time_ - first) / pause));
            const float begin = first + static_cast<float>(generation) * pause, age = (time_ - begin) / life;
            if (generation < 0 || age > 1 || begin + life > end_ + 0.001f)
                continue;
            const auto chance = [&](int seed) { return Chance(i, generation, seed); };
            const float angle = chance(1) * 2 * Maths::kPi, height = e.isBurst ? chance(2) * 2 - 1 : 0;
            const float flat = std::sqrt(1 - height * height), seconds = age * life, speed = 0.5f + chance(3);
            const Vector3 side{std::cos(angle) * flat, height, std::sin(angle) * flat};
            const Vector3 velocity = side * (e.out * speed) + Vector3{0, e.up * (0.75f + chance(4) / 2), 0};
            const Vector3 place = e.from + side * (std::sqrt(chance(5)) * e.spread) + velocity * seconds -
                                  Vector3{0, e.fall * seconds * seconds / 2, 0};
            const float size = e.size * (1 + (e.growth - 1) * age);
            const Vector3 way = (velocity - Vector3{0, e.fall * seconds, 0}).Normalized();
            sparks_.push_back({place, size, Lerp(e.color, e.endColor, age), e.shape, {}, way * e.length});
        }
    }

    void Add(const Figure& f) {
        const float life = f.life > 0 ? std::min(f.life, length_) : length_, age = std::fmod(time_, length_);
        if (f.life > 0 && age > life)
            return;
        const float part = f.life > 0 ? age / life : 0.5f + 0.5f * std::sin(time_ * 5);
        const float light = f.life > 0 ? 1 - part * part : (0.7f + 0.3f * part) * Maths::Clamp01((end_ - time_) * 5);
        const float angle = f.turns * (f.life > 0 ? part : time_) * 2 * Maths::kPi;
        const Vector3 across = f.isFlat ? kFlatAcross : Vector3{0.8f, 0.6f, 0},
                      up = f.isFlat ? kFlatUp : Vector3{-0.6f, 0.8f, 0};
        const float c = std::cos(angle), s = std::sin(angle);
        sparks_.push_back({f.place,
                           Maths::Lerp(f.begin, f.end, f.life > 0 ? std::sqrt(part) : part),
                           {f.color.r * light, f.color.g * light, f.color.b * light, f.color.a * light},
                           f.shape,
                           across * c + up * s,
                           up * c - across * s});
    }

    // From the sky, another way each time that one looks.
    void AddLightning() {
        constexpr int kPieces = 7;
        constexpr float kHeight = 5, kShown = 0.3f;
        const float age = std::fmod(time_, length_);
        if (age > kShown)
            return;
        const int flicker = static_cast<int>(age * 16);
        const auto at = [&](int i) {
            const auto aside = [&](int seed) { return (Chance(i, flicker, seed) - 0.5f) * 0.9f * (i ? 1.0f : 0.0f); };
            return Vector3{aside(1), kHeight * static_cast<float>(i) / kPieces, aside(2)};
        };
        const float light = 1 - age / kShown * 0.6f;
        for (int i = 0; i < kPieces; ++i)
            for (const auto& [width, color] : {std::pair{0.05f, Color{light, light, light, 0}},
                                               std::pair{0.2f, Color{0.2f * light, 0.25f * light, 0.7f * light, 0}}})
                sparks_.push_back(
                    {(at(i) + at(i + 1)) / 2, width, color, Spark::Bar, {}, (at(i + 1) - at(i)) / (width * 2)});
    }

private:
    std::vector<Spark>& sparks_;
    const float time_, length_;  // of one loop
    const float end_;            // of all
};

std::vector<SeenEffect*> shownLooks;

}  // namespace

const std::vector<SeenEffect*>& SeenEffect::AllShown() {
    return shownLooks;
}
void SeenEffect::OnShown() {
    shownLooks.push_back(this);
    Playable::OnShown();
}
void SeenEffect::OnHidden() {
    std::erase(shownLooks, this);
    Playable::OnHidden();
}

const InterfaceRoot* SeenEffect::Interface() const {
    return GetObject().FindAbove<InterfaceRoot>();
}

void SeenEffect::OnPassed(float from, float to) {
    if (from == 0 && !loop)
        played_ = 0;
    played_ += std::min(to, Length()) - from;
}

void SeenEffect::AddSparks(std::vector<Spark>& sparks, const Pose& pose) const {
    using Clock = std::chrono::steady_clock;
    const auto begin = Clock::now();
    const std::size_t before = sparks.size();
    AddLook(sparks, pose);
    cost_ = {static_cast<int>(sparks.size() - before),
             std::chrono::duration<float, std::milli>(Clock::now() - begin).count()};
}

void SeenEffect::AddLook(std::vector<Spark>& sparks, const Pose& pose) const {
    // In the world an effect stands at somebody's feet, in an interface at the middle of what it is for.
    const Vector3 origin = Interface() && (look == Hit || look == Slash) ? kChest : Vector3();
    const auto toWorld = [&](Vector3 place) {
        return pose.position + pose.rotation * Scale(pose.scale, place - origin);
    };
    const auto isInWorld = [&] { return EffectInstance::collisionCheck && !Interface(); };
    std::size_t first = sparks.size();
    Snapshot snapshot(sparks, played_, Length(), loop ? kEnd : played_ - time + Length());
    for (const Emitter& emitter : kEmitters) {
        if (emitter.look != look)
            continue;
        const std::size_t own = sparks.size();
        snapshot.Add(emitter);
        if (!emitter.isBurst || !isInWorld())
            continue;
        const auto hasMetMap = [&](const Spark& spark) {
            EffectRay way{toWorld(emitter.from), toWorld(spark.place)};
            return EffectInstance::collisionCheck(way);
        };
        sparks.erase(std::remove_if(sparks.begin() + static_cast<std::ptrdiff_t>(own), sparks.end(), hasMetMap),
                     sparks.end());
    }
    for (const Figure& figure : kFigures)
        if (figure.look == look)
            snapshot.Add(figure);
    if (look == Bolt)
        snapshot.AddLightning();
    const float lamp = look == Glow && !Interface() ? LampStrength() : 1;
    const Color shown{lamp, lamp, lamp, 1};
    for (; first < sparks.size(); ++first) {
        Spark& spark = sparks[first];
        spark.place = toWorld(spark.place);
        spark.size *= pose.scale.x;
        spark.across = pose.rotation * spark.across;
        spark.up = pose.rotation * spark.up;
        spark.color = Tinted(Tinted(Tinted(spark.color, tint), light), shown);
    }
}

void EffectPart::Show(const SceneObject& effect, int trigger) {
    for (auto* part : effect.FindAllBelow<EffectPart>(true))
        part->GetObject().SetActive(trigger >= part->first && trigger <= part->last);
}

// ---- Files that effects share

namespace {

EffectInstance::Limits limits;
int shownEffects = 0;
std::vector<EffectInstance::File> files;

void KeepLimits() {
    std::size_t bytes = 0;
    const auto fits = [&](const auto& file) { return (bytes += file.bytes) <= limits.bytes; };
    const auto most = std::min(files.size(), static_cast<std::size_t>(limits.files));
    const auto first = std::find_if_not(files.rbegin(), files.rbegin() + static_cast<std::ptrdiff_t>(most), fits);
    files.erase(files.begin(), first.base());
}

EffectInstance::File Read(const std::string& name) {
    const auto file = EffectInstance::loadFile ? EffectInstance::loadFile(name) : nullptr;
    if (!file)
        return {name, std::dynamic_pointer_cast<AnimationClip>(Assets::Load(name)), 0};
    try {
        return {name, AnimationClip::FromText(file->bytes), file->bytes.size()};
    } catch (const std::exception&) {
        Log::Caught("effect " + name);
        return {};
    }
}

Shared<AnimationClip> Take(const std::string& name) {
    const auto found = std::find_if(files.begin(), files.end(), [&](const auto& file) { return file.name == name; });
    if (found != files.end()) {
        std::rotate(found, found + 1, files.end());
        return files.back().clip;
    }
    const auto file = Read(name);
    if (file.clip) {  // what is missing now may be downloaded later
        files.push_back(file);
        KeepLimits();
    }
    return file.clip;
}

}  // namespace

const EffectInstance::Limits& EffectInstance::GetLimits() {
    return limits;
}
void EffectInstance::SetLimits(const Limits& wanted) {
    limits = {std::max(wanted.files, 1), std::max(wanted.effects, 1), wanted.bytes};
    KeepLimits();
}
void EffectInstance::SetMostFiles(int count) {
    constexpr int kEffectsPerFile = 4;
    SetLimits({count, count * kEffectsPerFile, limits.bytes});
}
void EffectInstance::ForgetFiles() {
    files.clear();
}
const std::vector<EffectInstance::File>& EffectInstance::Files() {
    return files;
}

bool EffectInstance::IsFileLoaded(const std::string& name) {
    return std::any_of(files.begin(), files.end(), [&](const auto& file) { return file.name == name; });
}

// ---- One effect

void EffectInstance::OnShown() {
    if (shownEffects >= limits.effects)
        return;
    isCounted_ = true;
    ++shownEffects;
    if (!clip->empty() && !loaded_)
        loaded_ = Take(clip);
    SeenEffect::OnShown();
}

void EffectInstance::OnHidden() {
    SeenEffect::OnHidden();
    Leave();
}
void EffectInstance::Leave() {
    if (std::exchange(isCounted_, false))
        --shownEffects;
}

float EffectInstance::Length() const {
    return loaded_ ? loaded_->length : duration;
}

void EffectInstance::OnPassed(float from, float to) {
    SeenEffect::OnPassed(from, to);
    if (!loaded_)
        return;
    const Shared<AnimationClip> passed = loaded_;
    for (const auto& call : passed->calls) {
        if (call.time < from || call.time >= to)
            continue;
        EffectEvent event{GetObject(), call.handler, {}};
        std::istringstream numbers(call.text);
        for (double number = 0; numbers >> number;)
            event.numbers.push_back(number);
        onEvent.Raise(event);
    }
}
