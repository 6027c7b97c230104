/*
 * Gathers the characters anew each frame, projects a point above each onto the screen and hands
 * the list to labels_. The fighters of a battle come first; the field's characters are taken when
 * there is no battle or its list is empty.
 */
#include "DebugNames.h"

#include "battle/party/BattleManager.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "world/objects/BattleObjectData.h"
#include "world/objects/FieldObjectData.h"

COMPONENT(DebugNames);

void DebugNames::OnFrame() {
    struct Name {
        std::string text;
        Vector3 place;  // in pixels
    };
    std::vector<Name> all;
    const Camera* camera = Camera::Main();
    const auto add = [&](const auto& people) {
        for (const auto& [id, one] : people)
            if (one)
                if (const Vector3 place = camera->WorldToScreenPoint(one->CollisionRootTransform().Position() +
                                                                     Vector3{0, one->Height, 0});
                    place.z > 0)
                    all.push_back({FormatText("{0} : {1}", id, one->Name), place});
    };
    if (const auto battle = BattleManager::GetInstance(); camera && battle && !battle->CharacterList.empty())
        add(battle->CharacterList);
    else if (const auto field = Norwend::Zoz::FieldManager::GetInstance(); camera && field)
        add(field->CharacterList);
    // Also runs with an empty list, as when there is no camera, so that no old names are handed
    // on.
    labels_.Show(GetObject(), label, all, [this](Label& one, const Name& name) {
        one.text = name.text;
        one.GetObject().SetLocalPosition(Interface::FromScreen(GetObject(), Vector2(name.place)));
    });
}
