/*
 * Creates the layer of names and timers from its layout and hands out marks from two pools, one
 * for each kind.
 */
#include "UIColosseumMarks.h"

#include "battle/colosseum/ColosseumObjectData.h"
#include "core/assets/ResourceStore.h"
#include "engine/ComponentType.h"

COMPONENT(UIColosseumMarks);

using Norwend::Zoz::ResourceStore;

void UIColosseumMarks::Create(SceneObject& parent) {
    const auto store = ResourceStore::Instance();
    if (isValid() || !store)
        return;
    if (const auto layout = store->LoadResource<Prefab>("UI/Parts_Colosseum/Prefab/UIColosseumMarks.prefab"))
        layout->Make(parent);
}

void UIColosseumMarks::ShowName(ColosseumObjectData& one, UIColosseumCharacterName::PlayType playType) {
    // A name that is already there is used again and only gets its text and fade anew, whereas
    // ShowTimer takes another timer from the pool on each call.
    if (!one.NameObject)
        one.NameObject = names_.Next(GetObject());
    one.NameObject->SetName(one);
    one.NameObject->FadeIn(playType);
}
void UIColosseumMarks::ShowTimer(ColosseumObjectData& one) {
    one.CharacterTimer = timers_.Next(GetObject());
    one.CharacterTimer->SetTimer(one);
}
void UIColosseumMarks::Clear() {
    names_.Clear();
    timers_.Clear();
}
