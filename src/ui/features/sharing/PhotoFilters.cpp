#include "PhotoFilters.h"

#include "characters/looks/CharacterObjectRootController.h"
#include "engine/Contains.h"
#include "engine/Effects.h"
#include "engine/Rendering.h"
#include "engine/SceneObject.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldServants.h"
#include "field/weather/WeatherManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"
#include "world/effects/EffectTransformController.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/objects/ServantFieldData.h"

using namespace Norwend::Zoz;
using FilterType = PhotoFilters::FilterType;
using Objects = std::vector<SceneObject*>;

template <class Data>
static void AddAllBut(Objects& objects, const OrderedMap<std::uint32_t, Ref<Data>>& list, std::uint32_t owner) {
    for (const auto& [id, one] : list)
        if (id != owner && one)
            objects.push_back(&one->GetObject());
}
static Objects Meant(FilterType type) {
    const auto field = FieldManager::GetInstance();
    Objects objects;
    const auto add = [&](const Ref<SceneObject>& object) {
        if (object)
            objects.push_back(object.Get());
    };
    if (!field || !field->Self || !field->characterRoot)
        return objects;
    const auto& root = *field->characterRoot;
    const std::uint32_t self = field->SelfObjectID;
    switch (type) {
        case FilterType::Owner:
            objects.push_back(&field->Self->GetObject());
            if (const auto* servant = field->Servants->ServantList.Find(self); servant && *servant)
                objects.push_back(&(*servant)->GetObject());
            break;
        case FilterType::Friend:
            add(root.PlayerRoot);
            AddAllBut(objects, field->Servants->ServantList, self);
            break;
        case FilterType::Mob:
            add(root.MobRoot);
            break;
        case FilterType::Npc:
            add(root.TalkNpcRoot);
            break;
        case FilterType::MyNorwend:
            if (const auto norwend = field->Norwends->SelfNorwendFieldData())
                objects.push_back(&norwend->GetObject());
            break;
        case FilterType::FriendsNorwend:
            AddAllBut(objects, field->Norwends->NorwendList, self);
            break;
        case FilterType::RectEffect:
            if (const auto blocks = BlockManager::GetInstance())
                for (const auto& location : blocks->ActiveEventLocationList)
                    if (auto* effect = location->effect.Get())
                        objects.push_back(&effect->GetObject());
            break;
        case FilterType::Max:
            break;
    }
    return objects;
}
static bool Belongs(const NorwendObjectData& data, FilterType type) {
    switch (type) {
        case FilterType::Owner:
            return data.IsSelf();
        case FilterType::Friend:
            return data.IsPlayer() && !data.IsSelf();
        case FilterType::Mob:
            return data.IsEnemy();
        case FilterType::Npc:
            return data.IsNpc();
        default:
            return false;
    }
}

void PhotoFilters::Toggle(FilterType type) {
    auto& filter = filters_[static_cast<std::size_t>(type)];
    filter.isOn = !filter.isOn;
    if (filter.isOn)
        Hide(type);
    else
        Show(filter);
    if (type == FilterType::Mob)
        WeatherManager::IsForceVisiable = filter.isOn;
}
void PhotoFilters::Refresh() {
    for (std::size_t i = 0; i < kCount; ++i)
        if (filters_[i].isOn)
            Hide(static_cast<FilterType>(i));
}
void PhotoFilters::Reset() {
    for (auto& filter : filters_) {
        filter.isOn = false;
        Show(filter);
    }
    WeatherManager::IsForceVisiable = false;
}

// What is hidden already is so for another reason, and stays so.
void PhotoFilters::Hide(FilterType type) {
    auto& filter = filters_[static_cast<std::size_t>(type)];
    const auto hide = [&](Component& shape) {
        if (shape.IsEnabled()) {
            shape.SetEnabled(false);
            filter.shapes.emplace_back(shape);
        }
    };
    const bool hasEffects = type == FilterType::Owner || type == FilterType::Friend || type == FilterType::Npc ||
                            type == FilterType::RectEffect;
    for (const auto* object : Meant(type)) {
        for (auto* shape : object->FindAllBelow<Renderer>(true))
            hide(*shape);
        if (hasEffects)
            for (auto* effect : object->FindAllBelow<EffectInstance>())
                hide(*effect);
    }
    const auto root = EffectRootController::FindEffectRoot();
    if (!root)
        return;
    for (const auto& effect : root->GetTransformEnchantEffects())
        if (effect && effect->attachedObjectData && Belongs(*effect->attachedObjectData, type)) {
            effect->SetTemporaryHide(true);
            if (!Contains(filter.effects, effect))
                filter.effects.push_back(effect);
        }
}
void PhotoFilters::Show(Filter& filter) {
    for (const auto& shape : std::exchange(filter.shapes, {}))
        if (shape)
            shape->SetEnabled(true);
    for (const auto& effect : std::exchange(filter.effects, {}))
        if (effect)
            effect->SetTemporaryHide(false);
}
