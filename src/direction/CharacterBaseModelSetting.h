#pragma once
#include "core/NorwendBehaviour.h"

// Stands on a character's base model and tells which parts are hung on it, and where weapons are put.
class CharacterBaseModelSetting : public NorwendBehaviour {
public:
    Setting<bool> useHairModelForHero{"useHairModelForHero"}, useFaceModelForHero{"useFaceModelForHero"},
        useAdditionalFaceModelForHero{"useAdditionalFaceModelForHero"};

    // Of a model; one that has none gets it.
    static CharacterBaseModelSetting& Of(SceneObject& baseModel);
    void Setup();                                   // finds the sockets among the bones: S00 to S99
    SceneObject* GetSocket(unsigned socket) const;  // null when there is none

private:
    void CollectSockets(SceneObject& bone);
    std::vector<Ref<SceneObject>> sockets;
};
