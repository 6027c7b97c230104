#pragma once
#include <optional>

#include "ui/features/drama/DramaSpeakers.h"
#include "ui/windows/WindowBase.h"

class ActionController;
class Camera;
class CharacterFaceController;
class Label;
class UIModelView;
class Viewport;

// One side of a drama: who speaks there, with his gestures, his face, and a mouth that moves while there are words.
class UIDramaPart : public WindowBase {
public:
    using Row = NorwendData::DramaData;

    void Setup(DramaSpeakers& speakers, DramaSpeakers::CharacterLoadIndex side);
    void Request(const Row& row);  // not every row is about this side
    void StepAside(float way);     // so far from where he stands; 0: he comes back
    void Stand(bool isNear);       // behind his balloon, beside the middle; near: seen down to his belt
    void Frame(Vector3 place);     // his face alone, in a small picture with his name above it
    bool IsFramed() const { return isFramed_; }
    void Close() override;

private:
    using Speaker = DramaSpeakers::Speaker;

    void OnFrame() override;
    void OnRemoved() override;
    void Speak(const Row& row);
    bool IsShown(const NorwendData::FieldNpcData& speaker) const;
    void OnModel(Speaker speaker, SceneObject& model);
    void Place(const NorwendData::FieldNpcData& speaker, SceneObject& model) const;
    Vector3 PlaceAside(float way) const;
    void SetNamePlate(float height, int width);
    void SetPlace(Vector3 place);
    void Look();
    void LookAtFace(Camera& camera) const;
    void TakeAction(const Row& row, std::optional<std::int32_t> action);
    bool PlayAction(std::uint32_t action);
    void PlayCurrentAction();
    void TakeFace(const Row& row, std::optional<std::int32_t> face);
    void SetFace(std::optional<std::int32_t> face, std::uint64_t speakerCode, bool on);
    void Talk(bool isTalking);
    void ReturnCharacter();
    void ResetCharacter();

    Bound<SceneObject> loadingObject{"loadingObject"}, nameObject{"nameObject"}, frameObject{"frameObject"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<Viewport> viewport{"viewport"};
    Setting<Color> speakerColor{"speakerColor"}, silentColor{"silentColor"};  // of the name's plate
    Setting<Vector2> cameraShift{"cameraShift"};                              // of the picture, in halves of its size

    DramaSpeakers* speakers_ = nullptr;  // of the window that this is a part of
    DramaSpeakers::CharacterLoadIndex side_ = DramaSpeakers::LeftCharacter;
    Ref<UIModelView> view_;
    float usualView_ = 0;  // of its camera, in degrees
    bool isNear_ = false, isFramed_ = false;
    Speaker speaker_;
    Ref<SceneObject> model_;
    Ref<ActionController> actions_;
    Ref<CharacterFaceController> faces_;
    std::uint32_t action_ = 0;  // that he is asked for; 0: he stands
    std::optional<std::int32_t> face_;
    std::uint64_t faceOf_ = 0;  // whose expression of that kind it is
    std::optional<float> mouthSize_;
    bool isTalking_ = false, isNarrated_ = false;
};
