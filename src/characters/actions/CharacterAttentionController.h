#pragma once
#include "core/NorwendBehaviour.h"
#include "models/OrderedMap.h"

class HeadLook;
class MotionController;
class NorwendObjectData;

// Makes a character look at what is interesting around it. Once a second it chooses anew.
class CharacterAttentionController : public NorwendBehaviour {
public:
    void AddObject(NorwendObjectData& objectData);
    void RemoveObject(NorwendObjectData& objectData);
    void OnModelSwitch(Ref<MotionController> motionCtrl) { OnResetModel(motionCtrl); }
    void OnResetModel(Ref<MotionController> motionCtrl);
    void SetOverrideAnimation(bool overrideAnimation);

protected:
    struct Target {
        Ref<NorwendObjectData> object{};
        Vector3 position{};  // without an object
        std::uint32_t priority = 0;
        bool isPosition = false;
    };
    void OnWake() override;
    void OnFrame() override;
    virtual void ListUpdate() {}  // whoever is there already
    virtual float PointsOf(const Target& target) const;
    void ChooseAnew() { timeLeft_ = 0; }

    OrderedMap<std::uint32_t, Target> objects_;  // by object id
    std::vector<Target> positions_;
    float distanceLimit_ = 10, moveRate_ = 1.5f;

private:
    bool IsBehind(Vector3 place) const;
    float EffectOfState() const;
    void UpdateTarget();
    static bool Exists(const Target& target) { return target.isPosition || target.object; }
    static Vector3 PlaceOf(const Target& target);

    Ref<NorwendObjectData> objectData_;
    Ref<HeadLook> head_;
    Target look_;
    float timeLeft_ = 0, effect_ = 0;
    bool isListOld_ = false;
};

// Looks where the scene tells it to: at what has the highest priority.
class EventCharacterAttentionController : public CharacterAttentionController {
public:
    void AddEventObject(NorwendObjectData& objectData, std::uint32_t priority);
    void RemoveEventObject(std::uint32_t objectId);
    void AddEventPosition(Vector3 position, std::uint32_t priority);
    void RemoveEventPosition(std::uint32_t priority);

private:
    float PointsOf(const Target& target) const override;
};
