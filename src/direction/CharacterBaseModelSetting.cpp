/*
 * Collects the sockets of a character's model, which are bones below Root/Hips, and finds one by
 * its number. Of adds the component to a model that lacks it and sets it up at once.
 */
#include "CharacterBaseModelSetting.h"

#include <cctype>

#include "engine/ComponentType.h"
#include "engine/TextFormat.h"

COMPONENT(CharacterBaseModelSetting);

CharacterBaseModelSetting& CharacterBaseModelSetting::Of(SceneObject& baseModel) {
    if (auto* setting = baseModel.Find<CharacterBaseModelSetting>())
        return *setting;
    auto& setting = baseModel.Add<CharacterBaseModelSetting>();
    setting.Setup();
    return setting;
}

void CharacterBaseModelSetting::Setup() {
    sockets.clear();
    if (auto* hips = GetObject().FindChild("Root/Hips"))
        CollectSockets(*hips);
}

void CharacterBaseModelSetting::CollectSockets(SceneObject& bone) {
    const auto isDigit = [&](std::size_t place) { return std::isdigit(static_cast<unsigned char>(bone.name[place])); };
    // "S07" counts, "S7" and "S123" don't. The search goes on below a match too.
    if (bone.name.size() == 3 && bone.name[0] == 'S' && isDigit(1) && isDigit(2))
        sockets.emplace_back(bone);
    for (auto* child : bone.Children())
        CollectSockets(*child);
}

// The number is padded to two digits: 7 looks for "S07". From 100 on nothing can match, so the
// result is null.
SceneObject* CharacterBaseModelSetting::GetSocket(unsigned socket) const {
    const std::string name = FormatText("S{0:00}", socket);
    for (const auto& candidate : sockets)
        if (candidate && candidate->name == name)
            return candidate.Get();
    return nullptr;
}
