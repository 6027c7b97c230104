#include "CharacterFraming.h"

#include "characters/parts/NorwendPoseController.h"
#include "direction/cameras/PutCharacterInCameraComponent.h"
#include "engine/Camera.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIModelView.h"

void FrameCharacter(UIAvatarComponent& avatar, const NorwendData::CharacterData& data,
                    Ptr<const NorwendData::PersonTableData> person) {
    if (!avatar.View)
        return;
    SceneObject& root = *avatar.View->ModelRoot;
    if (person && (person->modelViewHeight != 0 || person->modelViewDistance > 0))
        return root.SetLocalPosition({0, person->modelViewHeight, person->modelViewDistance});
    for (auto* pose : root.FindAllBelow<NorwendPoseController>(true))
        pose->Speed = 0;  // there is no ground under it
    const auto& own = NorwendData::OrEmpty(data.personData);
    auto& framing = avatar.View->GetCamera()->GetObject().Require<Norwend::Zoz::PutCharacterInCameraComponent>();
    framing.Initialize(root, {.height = own.modelScale * own.height, .width = data.radiusPhysique});
    framing.Execute();
}
