#pragma once
#include <map>

#include "core/NorwendBehaviour.h"

class SkinnedRenderer;

// Stands on a character's base model, tells which parts are hung on it, and where weapons are put.
class CharacterBaseModelSetting : public NorwendBehaviour {
public:
    enum class Part { Body, Face, SecondFace, Hair, Cap, Accessory, Additional1, Additional2, MainWeapon, SubWeapon };

    Setting<bool> useHairModelForHero{"useHairModelForHero"}, useFaceModelForHero{"useFaceModelForHero"},
        useAdditionalFaceModelForHero{"useAdditionalFaceModelForHero"};

    // Of a model; one that has none gets it.
    static CharacterBaseModelSetting& Of(SceneObject& baseModel);
    void Setup();                                   // finds the sockets among the bones: S00 to S99
    SceneObject* GetSocket(unsigned socket) const;  // null when there is none

    // The part moves with the bones of the model from now on; null when nothing of it can.
    SkinnedRenderer* PartReflect(SceneObject& part);
    void SetPart(Part place, SceneObject& part);  // in place of the one that was there
    void SetWeapon(Part place, SceneObject& weapon, SceneObject& socket);
    SceneObject* GetPart(Part place) const;

private:
    void CollectSockets(SceneObject& bone);
    void Put(Part place, SceneObject& part, SceneObject& parent);

    std::vector<Ref<SceneObject>> sockets;
    Ref<SkinnedRenderer> baseSkinnedMeshRenderer;
    std::map<Part, Ref<SceneObject>> parts_;
};
