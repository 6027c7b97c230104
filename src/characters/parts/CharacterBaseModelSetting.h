#pragma once
#include <map>

#include "core/NorwendBehaviour.h"
#include "masterdata/Forward.h"

class CharacterEyeSetting;
class NorwendPoseController;
class SkinnedRenderer;
class Texture;
namespace NorwendData {
struct AvatarItemColorCodeData;
}

// Stands on a character's base model, tells which parts are hung on it, and where weapons are put.
class CharacterBaseModelSetting : public NorwendBehaviour {
public:
    enum class Part { Body, Face, SecondFace, Hair, Cap, Accessory, Additional1, Additional2, MainWeapon, SubWeapon };

    Setting<bool> useHairModelForHero{"useHairModelForHero"}, useFaceModelForHero{"useFaceModelForHero"},
        useAdditionalFaceModelForHero{"useAdditionalFaceModelForHero"};

    Setting<bool> useEyeSetting{"useEyeSetting"};     // its faces tell which of their materials the eyes are
    Setting<int> hairColorType{"hairColorType"};      // of the tables of colours that its hair has
    Setting<float> weaponScale{"weaponScale", 1.0f};  // of what is held in a socket
    Bound<NorwendPoseController> poseCtrl{"poseCtrl", Absent};

    // Of a model; one that has none gets it.
    static CharacterBaseModelSetting& Of(SceneObject& baseModel);
    void Setup();                                   // finds the sockets among the bones: S00 to S99
    SceneObject* GetSocket(unsigned socket) const;  // null when there is none

    // The part moves with the bones of the model from now on; null when nothing of it can.
    SkinnedRenderer* PartReflect(SceneObject& part);
    void SetPart(Part place, SceneObject& part);  // in place of the one that was there
    void SetWeapon(Part place, SceneObject& weapon, SceneObject& socket);
    SceneObject* GetPart(Part place) const;

    // A shape that a face can be drawn towards: "eye", "mouth" or another. `target`: which face it is of, 0 the first.
    struct FaceBlendShapesInfo {
        std::string name;
        int index = 0, target = 0;
    };
    std::vector<FaceBlendShapesInfo> faceBlendShapeList;
    void AddFaceBlendShapeList(const std::string& blendShapeName, int faceIndex);
    SkinnedRenderer* GetFaceMeshRenderer(int index) const;  // null without such a face
    // Without such a part, eye setting or row of colours nothing changes.
    void SetEye(const Shared<Texture>& texture, int faceIndex);
    void HairColorRefrect(std::uint32_t colorCode);  // and of the eyebrows
    void EyebrowColorRefrect(std::uint32_t colorCode, int faceIndex);
    static const NorwendData::AvatarItemColorCodeData* GetAvatarItemColorData(std::uint32_t code, std::uint32_t type);

    void SetPoseControlActive(bool active);  // of a model that bends by itself
    SceneObject* EffectTargetBone() const;   // that effects aim at; null without one

private:
    void CollectSockets(SceneObject& bone);
    void TakeFace(SceneObject& face, int faceIndex);
    const CharacterEyeSetting* EyesOf(int faceIndex) const;
    void Put(Part place, SceneObject& part, SceneObject& parent);

    std::vector<Ref<SceneObject>> sockets;
    Ref<SkinnedRenderer> baseSkinnedMeshRenderer;
    std::map<Part, Ref<SceneObject>> parts_;
};
