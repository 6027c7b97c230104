/*
 * Dresses a character's renderers in the material of a condition and gives them their own back
 * afterwards. ChangeMaterial notes a wish and starts Load, which waits until the character is
 * enabled and requests each material once. Update then takes off the present dress, puts on the
 * newest wish that is loaded, refreshes the colours and calls the waiting callbacks last. Reset
 * and OnResetModel lead to Update too, so wishes_ and materials_ alone decide what is seen.
 */
#include "CharaMaterialChanger.h"

#include <algorithm>

#include "battle/party/CircularSectorMeshRenderer.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/assets/ResourcesManager.h"
#include "world/effects/EffectController.h"
#include "world/objects/NorwendObjectData.h"

namespace Norwend::Zoz {

// Indexed by MaterialType, so the order must be that of the enum: Crystal is 3 and finds
// "Crystal".
static constexpr const char* kNames[] = {"Frozen", "Stone", "Stealth", "Crystal", "Barrier"};

CharaMaterialChanger::CharaMaterialChanger(NorwendObjectData& owner) : objectData_(owner) {}
CharaMaterialChanger::~CharaMaterialChanger() = default;

// ---- Who wants what

void CharaMaterialChanger::ChangeMaterial(MaterialType type, const Callback<>& onChanged) {
    Wish wish{type, {}};
    // A repeated wish moves to the end and keeps a callback still waiting: Frozen, Stone and
    // Frozen again leave Stone, Frozen, so Frozen is seen.
    const auto before = std::ranges::find(wishes_, type, &Wish::type);
    if (before != wishes_.end()) {
        wish.onChanged = before->onChanged;
        wishes_.erase(before);
    }
    wish.onChanged += onChanged;
    wishes_.push_back(wish);
    objectData_->Start(Load(type));
}

Routine CharaMaterialChanger::Load(MaterialType type) {
    while (!objectData_->IsEnable)
        co_await NextFrame();
    // The entry made here is null until the material arrives. Later wishes find it and only
    // update; if it is still on its way, Update passes over it and runs again on arrival.
    if (!materials_.try_emplace(type).second)
        co_return Update();
    Game::NewResources::ResourcesManager::GetInstance().LoadConditionMaterial(
        kNames[static_cast<std::size_t>(type)], {this, [this, type](const Shared<Material>& loaded) {
                                                     materials_[type] = loaded;
                                                     Update();
                                                 }});
}

void CharaMaterialChanger::Reset(MaterialType type) {
    // A callback still waiting goes with its wish and isn't called any more.
    if (std::erase_if(wishes_, [type](const Wish& wish) { return wish.type == type; }))
        Update();
}

// The last one whose material is there is seen. A callback may wish for something else.
void CharaMaterialChanger::Update() {
    const auto isLoaded = [this](const Wish& wish) {
        const auto found = materials_.find(wish.type);
        return found != materials_.end() && found->second;
    };
    // Comes before ReplaceMaterials, which would otherwise stock the former condition's material
    // as the character's own.
    ResetMaterials();
    // With Frozen loaded and Stone, wished later, still on its way, Frozen is seen until Stone
    // arrives.
    const auto last = std::find_if(wishes_.rbegin(), wishes_.rend(), isLoaded);
    if (last != wishes_.rend())
        ReplaceMaterials(last->type);
    Refresh();
    const auto hasNews = [&](const Wish& wish) { return wish.onChanged && isLoaded(wish); };
    // Searches anew after each call, since a callback may change wishes_ and make iterators
    // invalid. It relies on CallOnce emptying the callback, or the same one would be found again.
    // A loaded wish gets its call even when a later one covers it.
    for (;;) {
        const auto news = std::ranges::find_if(wishes_, hasNews);
        if (news == wishes_.end())
            return;
        CallOnce(news->onChanged);
    }
}

// ---- Materials

// Whatever lies around him, the body shows through: with its own pictures, and hair in its own colours.
static Shared<Material> ShowThrough(const Material& look, const Material& own) {
    // Works on a copy, for the loaded material is shared and each slot needs different values.
    const auto both = Shared<Material>::Make(look);
    for (const char* name : {"_MainTex", "_NormalTex", "_EnvMapTex", "_HairColor0", "_HairColor1", "_HairShadowPower"})
        if (const auto value = own.All().find(name); value != own.All().end())
            both->Set(name, value->second);
    both->textureOffsets = own.textureOffsets;
    both->textureScales = own.textureScales;
    return both;
}

void CharaMaterialChanger::ReplaceMaterials(MaterialType type) {
    const auto& look = materials_[type];
    for (auto* renderer : objectData_->GetObject().FindAllBelow<Renderer>(true)) {
        const auto& object = renderer->GetObject();
        if (object.Find<CircularSectorMeshRenderer>() || object.FindAbove<EffectController>())
            continue;  // it hangs on the body, and has colours of its own
        Materials& shown = renderer->Materials();
        stock_.push_back({*renderer, shown});
        // An empty slot has nothing to show through, so even Barrier puts the plain material
        // there.
        for (auto& slot : shown)
            slot = type == MaterialType::Barrier && slot ? ShowThrough(*look, *slot) : look;
    }
}

void CharaMaterialChanger::ResetMaterials() {
    // The stock is emptied by the exchange, so a second call does nothing. Renderers that are gone
    // by now are skipped.
    for (const StockInfo& info : std::exchange(stock_, {}))
        if (info.renderer)
            info.renderer->Materials() = info.baseMaterials;
}

// Colours follow the materials, and begin as usual.
void CharaMaterialChanger::Refresh() {
    const auto& object = objectData_->GetObject();
    auto* colors = object.FindBelow<CharacterMaterialColorController>(true);
    if (const auto control = colors ? colors->Ctrl() : object.FindBelow<CharaMaterialControl>(true))
        control->SetupRenderers();
    if (colors)
        colors->SetDefaultColor();
}

void CharaMaterialChanger::ApplyMaterialParamater(const std::string& name, float value) {
    for (auto* renderer : objectData_->GetObject().FindAllBelow<Renderer>(true)) {
        // A dressed renderer has its own materials in stock; the value is set there, shows once
        // they are put back, and leaves the condition's material alone. Others are changed
        // directly.
        const auto stocked = std::ranges::find(stock_, renderer, [](const auto& info) { return info.renderer.Get(); });
        for (const auto& material : stocked == stock_.end() ? renderer->Materials() : stocked->baseMaterials)
            if (material)
                material->Set(name, value);
    }
}

void CharaMaterialChanger::OnResetModel() {
    if (!wishes_.empty() && objectData_->IsEnable)
        Update();
}

}  // namespace Norwend::Zoz
