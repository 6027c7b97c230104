#include "FieldGallery.h"

#include <algorithm>
#include <cmath>

#include "GalleryWorld.h"
#include "characters/looks/CharacterModels.h"
#include "characters/parts/CharacterBaseModelSetting.h"
#include "core/assets/ResourcesPath.h"
#include "core/constants/EffectID.h"
#include "engine/Animation.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Effects.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "masterdata/CharacterData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/MobData.h"
#include "masterdata/Rows.h"

using namespace Norwend::Zoz;

COMPONENT(FieldGallery);

using Act = FieldGallery::Act;

static float Smooth(float from, float to, float x) {
    const float t = Maths::Clamp01((x - from) / (to - from));
    return t * t * (3 - 2 * t);
}
static Shared<Prefab> Load(const std::string& path) {
    return std::dynamic_pointer_cast<Prefab>(Assets::Load(path));
}

// ---- Who lives there

namespace {

constexpr int kIdle = 0, kLook = 1, kWalk = 10, kRun = 50, kGreet = 214, kHappy = 300, kAngry = 301, kGuard = 500,
              kHit = 560, kDying = 590, kDead = 591, kRevived = 592, kStunned = 611, kStrike = 700;

constexpr int kRain = 60006011;  // the number of the effect

// What all do when the player asks for the next movement.
struct Everybody {
    const char* name;
    std::vector<Act> acts;
};
const Everybody kEverybody[] = {
    {"They stand", {{kIdle}}},
    {"They walk", {{kWalk}}},
    {"They run", {{kRun}}},
    {"They strike", {{kGuard, 0.4f}, {kStrike}, {kStrike + 1}, {kStrike + 2}}},
    {"They are hit", {{kGuard, 0.4f}, {kHit}, {kHit + 1}}},
    {"They fall and get up", {{570}, {571, 0.4f}, {572}, {573, 1.5f}, {574}, {kGuard, 0.6f}}},
    {"They kneel", {{580}, {581, 1.5f}, {582}}},
    {"They are stunned", {{kStunned}}},
    {"They cheer", {{801}}},
    {"They die and are revived", {{kDying}, {kDead, 2}, {kRevived}, {kIdle, 1}}}};

}  // namespace

void FieldGallery::Play(Dweller& one, int motion) {
    const std::string name = std::to_string(motion);
    if (!one.animation->HasClip(name)) {
        const auto clip = std::dynamic_pointer_cast<AnimationClip>(Assets::Load(one.pathOf(motion)));
        if (!clip)
            return;
        one.animation->AddClip(clip, name);
        if (clip->wrap == WrapMode::Default)
            one.animation->GetState(name)->wrap = WrapMode::ClampForever;  // as the game plays them
    }
    one.animation->Rewind(name);
    one.animation->CrossFade(name, one.until > 0 ? 0.15f : 0);
}

FieldGallery::Dweller& FieldGallery::Add(SceneObject* model, std::function<std::string(int)> pathOf,
                                         const std::string& name, Vector3 place, float turn, std::vector<Act> acts,
                                         float radius, float speed) {
    model->SetParent(*world_);
    model->SetActive(true);
    auto& label = GetObject().AddChild("Name").Add<Label>();
    label.text = name;
    label.fontSize = 22;
    label.overflow = Label::Overflow::ResizeFreely;
    label.effect = Label::Effect::Outline;
    return dwellers_.emplace_back(Dweller{*model, model->Require<Animation>(), label, place, radius, speed, turn,
                                          std::move(pathOf), std::move(acts)});
}

void FieldGallery::AddPeople() {
    struct Hero {
        std::uint64_t code;
        Vector3 place;
        float turn;
        std::vector<Act> acts;
        float radius = 0, speed = 0;
    };
    const Hero heroes[] = {
        {60000000203, {0.4f, 0, -1.6f}, 175, {{kIdle, 6}, {kLook}}},
        {60000000303, {-1.5f, 0, -0.7f}, 160, {{kIdle}, {kGreet}}},
        {60000000403, {2.6f, 0, -1.0f}, 200, {{kGuard, 1.6f}, {kStrike}, {kGuard, 0.8f}, {kStrike + 3}}},
        {60000000503, {0.5f, 0, -0.5f}, 0, {{kRun}}, 6.3f, 3.2f},
        {60000000603, {-3.2f, 0, -1.9f}, 130, {{kHappy}, {kIdle, 2}}},
        {60000000703, {4.3f, 0, -2.2f}, 225, {{kGuard, 1}, {kHit}, {kGuard, 0.6f}, {kHit + 1}, {kStunned, 2}}}};
    for (const Hero& hero : heroes) {
        const auto row = Tables().CharacterTable.Find(hero.code);
        if (!row)
            continue;
        PlayerModelData data;
        data.SetCharacterDataFromEditor(*row, true, PlayerModelData::Codes(11), 0, 0,
                                        {row->defaultSlot1EquipItem, row->defaultSlot2EquipItem});
        if (auto* model = CharacterModels::Make(data))
            Add(
                model,
                [data](int motion) {
                    return ResourcesPath::GetMotionPath(static_cast<std::uint32_t>(motion), data.ModelType(),
                                                        data.ModelCategory(), data.motionType, 0);
                },
                row->name.Str(), hero.place, hero.turn, hero.acts, hero.radius, hero.speed);
    }
}

void FieldGallery::AddMonsters() {
    const auto add = [this](const auto& row, Vector3 place, float turn, std::vector<Act> acts, float radius = 0,
                            float speed = 0) {
        const BuildModelData data(row);
        if (auto* model = CharacterModels::Make(data))
            Add(
                model,
                [body = data.body, type = data.motionType](int motion) {
                    return ResourcesPath::GetMotionPath(static_cast<std::uint32_t>(motion), body.Type(),
                                                        body.Category(), type, 0);
                },
                row.name.Str(), place, turn, std::move(acts), radius, speed);
    };
    const auto npc = [&](std::uint32_t code, auto... what) {
        if (const auto row = Tables().FieldNpcTable.Find(code))
            add(*row, what...);
    };
    using Acts = std::vector<Act>;
    npc(1, Vector3{-4.9f, 0, 0.4f}, 120.0f, Acts{{kIdle, 4}, {kGreet}});
    npc(2, Vector3{7.2f, 0, -7.6f}, 300.0f, Acts{{kStrike}, {kIdle, 0.6f}});
    npc(3, Vector3{0.5f, 0, 0.2f}, 0.0f, Acts{{kWalk}}, 3.6f, 1.1f);
    npc(4, Vector3{-2.1f, 0, -4.1f}, 60.0f, Acts{{kIdle, 1}, {kDying}, {kDead, 3}, {kRevived}, {kAngry}});
    const auto mob = [&](std::uint32_t code, auto... what) {
        if (const auto row = Tables().MobTable.Find(code))
            add(*row, what...);
    };
    mob(1001, Vector3{-5.8f, 0, -4.4f}, 50.0f, Acts{{kIdle, 3}, {kHappy}});
    mob(1002, Vector3{3.4f, 0, 3.2f}, 0.0f, Acts{{kRun}}, 2.6f, 2.4f);
    mob(1003, Vector3{-8.2f, 0, 2.5f}, 120.0f, Acts{{kStrike}, {kIdle, 2}});
    mob(1004, Vector3{-1.5f, 0, 5.5f}, 0.0f, Acts{{kWalk}}, 3.2f, 1.6f);

    // Animals without a row of their own: sheep, and a stag across the river.
    const auto animal = [&](std::uint32_t category, const char* name, Vector3 place, float turn, Acts acts) {
        if (const auto body = Load(ResourcesPath::AllInOneModelPath(201, category, 1)))
            Add(
                &body->Make(*world_),
                [category](int motion) {
                    return ResourcesPath::AllInOneMotionPath(201, category, static_cast<std::uint32_t>(motion), 0);
                },
                name, place, turn, std::move(acts));
    };
    animal(8, "Sheep", {-8.2f, 0, 6.4f}, 100, {{kIdle}});
    animal(8, "Sheep", {-6.9f, 0, 7.6f}, 200, {{kIdle, 5}, {kHappy}});
    animal(9, "Stag", {-25, 0, 6}, 110, {{kIdle}});

    // A giant, whose parts are fought one by one.
    if (const auto trunk = Load(ResourcesPath::PartMobModelPath(705, 1, 0, 0))) {
        auto& giant = trunk->Make(*world_);
        auto& parts = CharacterBaseModelSetting::Of(giant);
        using Part = CharacterBaseModelSetting::Part;
        std::uint32_t number = 0;
        for (const Part part : {Part::Face, Part::Accessory, Part::MainWeapon, Part::Additional1})
            parts.SetPart(part, Load(ResourcesPath::PartMobModelPath(705, 1, 1, ++number))->Make(giant));
        Add(&giant,
            [](int motion) { return ResourcesPath::PartMobMotionPath(705, 1, static_cast<std::uint32_t>(motion)); },
            "Stone Giant", {-24.5f, 0, -6.5f}, 95, {{kGuard, 3}, {kStrike + 3}});
    }
}

void FieldGallery::AddNorwend() {
    const NorwendModelData data(nullptr);
    auto* wagon = CharacterModels::Make(data);
    if (!wagon)
        return;
    const auto mount = [wagon](std::uint32_t code, const char* bone) {
        if (auto* part = CharacterModels::Make(NorwendModelCode{code})) {
            part->SetParent(*wagon->FindDescendant(bone));
            part->SetLocalPose({});
            part->SetActive(true);
        }
    };
    mount(3000200101, "X_F_Weapon_U_F");
    mount(3000200201, "X_S_Weapon_U_R");
    const std::uint32_t id = data.base.Id();
    Add(wagon,
        [id](int motion) { return ResourcesPath::NorwendMotionPath(300, 1, id, static_cast<std::uint32_t>(motion)); },
        "Norwend", {9.2f, 0, -0.4f}, 248, {{kIdle}});
}

void FieldGallery::AddFire() {
    auto& fire = world_->AddChild("Fire");
    fire.SetLocalPosition({1.5f, GalleryMap::HeightAt(2.6f, -5.2f), -5.2f});
    auto& lamp = fire.AddChild("Light");
    lamp.SetLocalPosition({0, 0.9f, 0});
    auto& light = lamp.Add<Light>();
    light.color = Color{1, 0.6f, 0.3f, 1};
    const auto add = [&](const char* name, float height) -> SparkRenderer& {
        auto& object = fire.AddChild(name);
        object.SetLocalPosition({0, height, 0});
        return object.Add<SparkRenderer>();
    };
    auto& flames = add("Flames", 0.2f);
    flames.life = 0.9f;
    flames.size = 0.26f;
    flames.spread = 0.25f;
    flames.growth = 0.2f;
    flames.velocity = {0, 1.2f, 0};
    flames.color = {0.85f, 0.4f, 0.1f, 0};
    flames.endColor = {0.5f, 0.05f, 0, 0};
    auto& smoke = add("Smoke", 1.1f);
    smoke.count = 16;
    smoke.life = 3.5f;
    smoke.size = 0.25f;
    smoke.growth = 3.5f;
    smoke.velocity = {0.25f, 0.9f, 0.1f};
    smoke.color = {0.05f, 0.05f, 0.055f, 0.16f};

    rain_ = world_->AddChild("Rain");
    if (const auto drops = Load(ResourcesPath::GetEffectPath(kRain)))
        for (const Vector2 place : {Vector2{-5, 0}, {5, 0}, {0, 7}, {0, -5}}) {
            auto& shower = drops->Make(*rain_);
            shower.SetLocalPosition({place.x, 0, place.y});
            if (auto* playable = shower.FindBelow<Playable>())
                playable->loop = true;
        }
    rain_->SetActive(false);
}

void FieldGallery::OnWake() {
    GalleryWorld::Require(*GetObject().GetParent());
    world_ = GetScene().Root().AddChild("World");
    sun_ = world_->AddChild("Sun");
    sun_->Add<Light>().range = 0;
    eye_ = world_->AddChild("Eye");
    auto& eye = eye_->Add<Camera>();
    eye.fieldOfView = 42;
    eye.farPlane = 160;
    map_.Load(*world_, number_);
}

void FieldGallery::OnFirstFrame() {
    AddFire();
    AddPeople();
    AddMonsters();
    AddNorwend();
    SetMoment(hour_, weather_, "A day");
}

// ---- The day

void FieldGallery::SetHour(float hour) {
    struct Moment {
        float hour, sun, sky;
        Color sunColor, skyColor, fog;
    };
    constexpr Color kMoon{0.5f, 0.62f, 0.95f, 1}, kNight{0.42f, 0.5f, 0.8f, 1}, kNoon{0.74f, 0.85f, 1, 1};
    static constexpr Moment kDay[] = {
        {0, 0.35f, 0.32f, kMoon, kNight, {0.16f, 0.2f, 0.34f, 1}},
        {4.5f, 0.3f, 0.34f, kMoon, kNight, {0.2f, 0.24f, 0.38f, 1}},
        {6.5f, 1.1f, 0.5f, {1, 0.72f, 0.5f, 1}, {0.72f, 0.74f, 0.88f, 1}, {0.86f, 0.72f, 0.66f, 1}},
        {10, 1.1f, 0.55f, {1, 0.95f, 0.84f, 1}, kNoon, {0.76f, 0.85f, 0.92f, 1}},
        {15, 1.1f, 0.55f, {1, 0.93f, 0.8f, 1}, kNoon, {0.78f, 0.85f, 0.9f, 1}},
        {18.2f, 1.15f, 0.45f, {1, 0.62f, 0.36f, 1}, {0.66f, 0.66f, 0.86f, 1}, {0.88f, 0.62f, 0.48f, 1}},
        {20.5f, 0.35f, 0.34f, kMoon, kNight, {0.2f, 0.22f, 0.38f, 1}},
        {24, 0.35f, 0.32f, kMoon, kNight, {0.16f, 0.2f, 0.34f, 1}}};
    const auto* next = std::find_if(kDay + 1, std::end(kDay) - 1, [hour](const Moment& m) { return m.hour >= hour; });
    const auto& before = next[-1];
    const float t = (hour - before.hour) / (next->hour - before.hour);
    auto& sun = sun_->Get<Light>();
    sun.intensity = Maths::Lerp(before.sun, next->sun, t);
    sun.color = Lerp(before.sunColor, next->sunColor, t);
    const bool isDay = hour > 4.5f && hour < 19.5f;
    const float way = isDay ? (hour - 4.5f) / 15 : std::fmod(hour + 4.5f, 24.0f) / 9;  // from one horizon to the other
    sun_->SetLocalAngles({20 + 32 * std::sin(way * Maths::kPi), Maths::Lerp(-30, 160, way), 0});
    auto& settings = GetRenderSettings();
    settings.fog = true;
    settings.fogStart = 22;
    settings.fogEnd = 95;
    settings.fogColor = Lerp(before.fog, next->fog, t);
    settings.ambientLight = Lerp(before.skyColor, next->skyColor, t);
    settings.ambientIntensity = Maths::Lerp(before.sky, next->sky, t);
    map_.SetHour(hour);
    if (auto* fire = world_->FindChild("Fire/Light"))
        fire->Get<Light>().intensity = 1.6f * (1 - Smooth(5, 7, hour) + Smooth(17, 19.5f, hour));
    if (weather_ == Weather::Clear)
        return;
    const float gloom = weather_ == Weather::Rain ? 0.75f : 0.5f;
    settings.fogStart = weather_ == Weather::Rain ? 12 : 3;
    settings.fogEnd = weather_ == Weather::Rain ? 70 : 30;
    settings.fogColor = Lerp(settings.fogColor, {0.56f, 0.61f, 0.66f, 1}, gloom);
    settings.ambientLight = Lerp(settings.ambientLight, {0.7f, 0.76f, 0.84f, 1}, gloom);
    sun.intensity = sun.intensity * (1 - gloom * 0.85f);
}

void FieldGallery::SetMoment(float hour, Weather weather, const char* name) {
    hour_ = hour;
    weather_ = weather;
    if (rain_)
        rain_->SetActive(weather == Weather::Rain);
    if (state)
        state->text = name;
}

// ---- What the buttons do

void FieldGallery::OnClickMove() {
    const Everybody& next = kEverybody[move_++ % std::size(kEverybody)];
    for (Dweller& one : dwellers_) {
        one.acts = next.acts;
        one.act = 0;
        one.until = 0.001;
    }
    if (state)
        state->text = next.name;
}

// Each by its number, with an end or without.
void FieldGallery::OnClickEffects() {
    using Norwend::EffectID;
    constexpr int kEffects[] = {EffectID::HitBlowBase,
                                EffectID::HitSlashBase,
                                EffectID::BattleResuscitation,
                                10200901,  // a bolt
                                EffectID::InitializeBattleEffect,
                                EffectID::KibidanFire,
                                EffectID::CookingEffect,
                                EffectID::FieldMoveTargetInstance,
                                EffectID::LevelUpBodyEffect,
                                kRain};
    if (effects_)
        effects_->DestroyNow();
    effects_ = world_->AddChild("Effects");
    for (std::size_t i = 0; i < std::size(kEffects); ++i) {
        const auto prefab = Load(ResourcesPath::GetEffectPath(kEffects[i]));
        if (!prefab)
            continue;
        auto& effect = prefab->Make(*effects_);
        const float x = -6.3f + 1.4f * static_cast<float>(i), z = -4.6f;
        effect.SetLocalPosition({x, GalleryMap::HeightAt(x, z) + 0.05f, z});
        if (auto* playable = effect.FindBelow<Playable>())
            playable->loop = true;
    }
    if (state)
        state->text = "Hit, slash, heal, bolt, ring, flame, smoke, marker, aura, rain";
}

// Changes what everybody is made of; with a material, all of it.
void FieldGallery::SetState(const char* name, const std::function<void(Material&)>& change, const char* material) {
    OnClickRestore();
    const auto whole =
        material ? std::dynamic_pointer_cast<Material>(Assets::Load(ResourcesPath::GetConditionMaterialPath(material)))
                 : nullptr;
    for (const Dweller& one : dwellers_)
        for (auto* renderer : one.object->FindAllBelow<Renderer>())
            for (auto& own : renderer->Materials()) {
                if (!own)
                    continue;
                if (whole)
                    own = Shared<Material>(std::make_shared<Material>(*whole));
                if (change)
                    change(*own);
            }
    if (state)
        state->text = name;
}

void FieldGallery::OnClickFreeze() {
    SetState("Frozen", {}, "Frozen");
    for (const Dweller& one : dwellers_)
        one.animation->SetEnabled(false);
}
void FieldGallery::OnClickStone() {
    SetState("Turned to stone", {}, "Stone");
    for (const Dweller& one : dwellers_)
        one.animation->SetEnabled(false);
}
void FieldGallery::OnClickFlash() {
    SetState("Flashing", {});
    isFlashing_ = true;
}
void FieldGallery::OnClickFade() {
    SetState("Half gone", [](Material& material) { material.Set("_Opacity", 0.4f); });
}
void FieldGallery::OnClickGrey() {
    SetState("Without colours", [](Material& material) { material.Set("_Gray", 1); });
}
void FieldGallery::OnClickRestore() {
    isFlashing_ = false;
    if (effects_)
        effects_->DestroyNow();
    for (const Dweller& one : dwellers_) {
        one.animation->SetEnabled(true);
        for (auto* renderer : one.object->FindAllBelow<Renderer>()) {
            auto& own = renderer->Materials();
            const auto& shared = renderer->sharedMaterials.Get();
            for (std::size_t i = 0; i < own.size() && i < shared.size(); ++i)
                if (shared[i])
                    own[i] = Shared<Material>(std::make_shared<Material>(*shared[i]));
        }
    }
    if (state)
        state->text = "As usual";
}
void FieldGallery::OnClickMap() {
    number_ = number_ % 3 + 1;
    map_.Load(*world_, number_);
}
void FieldGallery::OnClickCloser() {
    ++place_;
}

void FieldGallery::OnDrag(Vector2 delta) {
    yaw_ += delta.x * 0.25f;
    pitch_ = Maths::Clamp(pitch_ - delta.y * 0.15f, 3, 70);
}
void FieldGallery::OnScroll(float delta) {
    distance_ = Maths::Clamp(distance_ * (1 - delta * 0.1f), 2.5f, 40);
}

// ---- Each frame

void FieldGallery::OnFrame() {
    const double now = Time::Now();
    const auto time = static_cast<float>(now);
    SetHour(hour_ >= 0 ? hour_ : std::fmod(9 + time / 2, 24.0f));
    for (std::size_t i = 0; i < dwellers_.size(); ++i) {
        Dweller& one = dwellers_[i];
        if (now >= one.until && one.animation->IsEnabled()) {
            const Act& act = one.acts[one.act++ % one.acts.size()];
            Play(one, act.motion);
            const auto running = one.animation->GetState(std::to_string(act.motion));
            one.until = now + (act.seconds > 0 ? act.seconds : running ? running->Length() : 1);
        }
        const float way =
            one.radius > 0 ? time * one.speed / one.radius * Maths::kRadiansToDegrees + static_cast<float>(i) * 70 : 0;
        Vector3 place = one.middle + Quaternion::Euler(0, way, 0) * Vector3{0, 0, one.radius};
        place.y = GalleryMap::HeightAt(place.x, place.z);
        one.object->SetLocalPosition(place);
        one.object->SetLocalAngles({0, one.radius > 0 ? way + 90 : one.turn, 0});
        if (isFlashing_)
            for (auto* renderer : one.object->FindAllBelow<Renderer>())
                if (const auto material = renderer->GetMaterial()) {
                    const float light = std::max(std::sin(time * 12), 0.0f) * 0.8f;
                    material->Set("_Additional", Color{light, light * 0.9f, light * 0.7f, 1});
                }
    }
    struct Spot {
        Vector3 place;
        float near, yaw;
    };
    constexpr Spot kSpots[] = {{{0.6f, 1.2f, -1.2f}, 1, 0},          {{0.3f, 1.15f, -1.4f}, 0.42f, 0},
                               {{8.5f, 1.7f, -0.5f}, 0.95f, 32},     {{-24, 2.4f, -6.5f}, 0.85f, -80},
                               {{-14.5f, 0.4f, -3.5f}, 1.25f, -110}, {{23, 2.5f, 19}, 2, 52}};
    const Spot& spot = kSpots[place_ % std::size(kSpots)];
    const Vector3 target = spot.place + Vector3{0, GalleryMap::HeightAt(spot.place.x, spot.place.z), 0};
    const float yaw = yaw_ + spot.yaw + (hour_ >= 0 ? 0 : time * 5);
    eye_->SetLocalPosition(target + Quaternion::Euler(pitch_, yaw, 0) * Vector3{0, 0, -distance_ * spot.near});
    eye_->LookAt(target);
    if (rain_)
        rain_->SetLocalPosition(target);
}

void FieldGallery::OnLateFrame() {
    const auto* root = GetScene().Find<InterfaceRoot>();
    std::vector<std::pair<float, Label*>> seen;  // with their distances
    for (const Dweller& one : dwellers_) {
        const auto* head = one.object->FindDescendant("Head");
        const Vector3 pixels =
            eye_->Get<Camera>().WorldToScreenPoint((head ? *head : *one.object).Position() + Vector3{0, 0.62f, 0});
        const Vector2 place = root->FromScreen(Vector2(pixels));
        one.name->GetObject().SetLocalPosition(place);
        one.name->GetObject().SetActive(pixels.z > 1 && pixels.z < 22 && std::abs(place.x) < 880 &&
                                        std::abs(place.y) < 520);
        if (one.name->GetObject().IsActive())
            seen.emplace_back(pixels.z, one.name.Get());
    }
    std::sort(seen.begin(), seen.end());
    for (std::size_t i = 0; i < seen.size(); ++i)
        KeepApart(*seen[i].second, std::span(seen).first(i));
}

// A name that would lie over a nearer one stands above it.
void FieldGallery::KeepApart(Label& name, std::span<const std::pair<float, Label*>> nearer) {
    const auto placeOf = [](const Label& label) {
        const Rect rect = label.LocalRect();
        const Vector3 at = label.GetObject().LocalPosition();
        return Rect{at.x + rect.x, at.y + rect.y, rect.width, rect.height};
    };
    for (std::size_t i = 0; i < nearer.size();) {
        const Rect own = placeOf(name), other = placeOf(*nearer[i].second);
        const bool isFree = own.x >= other.x + other.width || other.x >= own.x + own.width ||
                            own.y >= other.y + other.height || other.y >= own.y + own.height;
        if (!isFree)
            name.GetObject().SetLocalPosition(name.GetObject().LocalPosition() +
                                              Vector3{0, other.y + other.height - own.y + 1, 0});
        i = isFree ? i + 1 : 0;
    }
}
