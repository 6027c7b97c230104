/*
 * Places a loaded model in front of its window's camera in one of two ways. Values stored with the
 * person set the position directly; otherwise the camera is fitted to the size of the body. The
 * first overload only takes that size from the character's data and calls the second.
 */
#include "CharacterFraming.h"

#include "characters/parts/NorwendPoseController.h"
#include "direction/cameras/PutCharacterInCameraComponent.h"
#include "engine/Camera.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIModelView.h"

void FrameCharacter(UIAvatarComponent& avatar, const NorwendData::CharacterData& data,
                    Ptr<const NorwendData::PersonTableData> person) {
    FrameCharacter(avatar, NorwendData::OrEmpty(data.personData), data.radiusPhysique, person);
}

void FrameCharacter(UIAvatarComponent& avatar, const NorwendData::PersonTableData& size, float radius,
                    Ptr<const NorwendData::PersonTableData> person, float side) {
    if (!avatar.View)
        return;
    SceneObject& root = *avatar.View->ModelRoot;
    // One value is enough: side 0.5 with a height and distance of 0 gives {0.5, 0, 0}. A distance
    // counts only above 0.
    if (person && (side != 0 || person->modelViewHeight != 0 || person->modelViewDistance > 0))
        return root.SetLocalPosition({side, person->modelViewHeight, person->modelViewDistance});
    for (auto* pose : root.FindAllBelow<NorwendPoseController>(true))
        pose->Speed = 0;  // there is no ground under it
    auto& framing = avatar.View->GetCamera()->GetObject().Require<Norwend::Zoz::PutCharacterInCameraComponent>();
    framing.Initialize(root, {.height = size.modelScale * size.height, .width = radius});
    framing.Execute();
}
