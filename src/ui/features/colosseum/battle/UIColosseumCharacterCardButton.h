#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Views.h"

class ColosseumCameraControl;
class UIDragAndDrop;
class UIItemDataIcon;

// Somebody's icon in a card battle: the camera follows him once it was touched.
class UIColosseumCharacterCardButton : public NorwendBehaviour {
public:
    void Initialize(ColosseumCameraControl& camera);
    void Set(const NorwendData::INorwendItemData& characterData, SceneObject& characterObject);

private:
    void OnPressUp();

    Bound<UIItemDataIcon> myIcon{"myIcon"};
    Bound<UIDragAndDrop> DragAndDrop{"DragAndDrop"};
    Ref<SceneObject> character_;
    Ref<ColosseumCameraControl> camera_;
};
