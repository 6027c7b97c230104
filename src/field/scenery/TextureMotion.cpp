#include "TextureMotion.h"

#include <algorithm>
#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Random.h"
#include "engine/Time.h"

COMPONENT(UVscroller);
COMPONENT(TextureAnimation);
COMPONENT(MaterialAnimator);
COMPONENT(MonsterAdditiveAnimControl);

static Shared<Material> MaterialOf(const Component& component) {
    auto* renderer = component.GetObject().Find<Renderer>();
    return renderer ? renderer->GetMaterial() : nullptr;
}

void UVscroller::OnFrame() {
    const auto material = MaterialOf(*this);
    if (!material || IsDisableUpdate)
        return;
    at_ += Vector2{USpeed, VSpeed} * Time::Delta();
    at_ = {std::fmod(at_.x, 10.0f), std::fmod(at_.y, 10.0f)};
    material->textureOffsets["_MainTex"] = at_;
}

void TextureAnimation::OnShown() {
    const int count = TilesX * TilesY;
    if (MaterialOf(*this) && TilesX > 0 && TilesY > 0 && speed > 0)
        Start(Play(Rand ? Random::Range(0, count) : 0));
}

void TextureAnimation::Show(int tile) {
    const auto material = MaterialOf(*this);
    const Vector2 size{1 / static_cast<float>(TilesX), 1 / static_cast<float>(TilesY)};
    material->textureScales["_MainTex"] = size;
    material->textureOffsets["_MainTex"] = {static_cast<float>(tile % TilesX) * size.x,
                                            static_cast<float>(TilesY - 1 - tile / TilesX) * size.y};
}

Routine TextureAnimation::Play(int first) {
    const int count = TilesX * TilesY;
    for (int tile = first;; tile = 0) {
        for (; tile < count; ++tile) {
            Show(tile);
            co_await Seconds(1 / (speed * static_cast<float>(count)));
        }
        if (max_Delay > 0)
            co_await Seconds(Random::Range(std::max(min_Delay.Get(), 0.0f), max_Delay.Get()));
    }
}

void MaterialAnimator::OnFrame() {
    if (const auto material = MaterialOf(*this)) {
        material->Set("_Color", ColorAnim.Get());
        material->textureOffsets["_MainTex"] = UVoffset;
    }
}

void MonsterAdditiveAnimControl::OnFrame() {
    const auto material = MaterialOf(*this);
    if (!material)
        return;
    if (_value > 1) {
        _value = 1;
        material->Set("_Add", Color::White());
    }
    if (_auto) {
        const auto wave = static_cast<float>(std::sin(Time::Now() * Maths::kPi / 2)) * 0.5f;
        material->Set("_Add", Color{1, 1, 1, _speed * wave});
    }
}
