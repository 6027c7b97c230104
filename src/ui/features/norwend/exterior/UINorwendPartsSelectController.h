#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Camera;
class Collider;

namespace Norwend::Zoz {
class NorwendPartsFieldData;
}

// Tells which part of the Norwend in a view a tap has met.
class UINorwendPartsSelectController : public NorwendBehaviour {
public:
    using NorwendPartsFieldData = Norwend::Zoz::NorwendPartsFieldData;

    // `any` hears of a tap that has met no part, with the widget that was touched.
    void Initialization(Camera& targetCamera, const Callback<NorwendPartsFieldData&>& selectedNorwendParts,
                        const Callback<SceneObject*>& any);
    void SelectParts(SceneObject* ui, Vector2 positionOnScreen);
    Func<bool, Collider&> OnSelectedCollider;  // of anything else that stands there; true: it was meant

private:
    void OnShown() override;

    Ref<Camera> norwendPartsSelectCamera;
    Callback<NorwendPartsFieldData&> SelectedNorwendParts;
    Callback<SceneObject*> selectAnything;
};
