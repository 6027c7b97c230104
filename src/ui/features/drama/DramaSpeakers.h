#pragma once
#include <map>

#include "engine/Callback.h"
#include "engine/Routine.h"
#include "masterdata/Rows.h"

class Component;
class SceneObject;
class UIDrama;
class UIModelLoader;

// The bodies of those who speak in a drama. Who has left waits out of sight, and comes back at once.
class DramaSpeakers : public Tracked {
public:
    enum CharacterLoadIndex : std::uint32_t { LeftCharacter, RightCharacter };
    using Speaker = Ptr<const NorwendData::FieldNpcData>;
    using OnModel = Callback<Speaker, SceneObject&>;

    explicit DramaSpeakers(UIDrama& drama) : drama_(drama) {}

    // The movements that the speakers of a scene need at once; `onLoaded` gets what lets go of them.
    Routine LoadMotions(Norwend::Zoz::Rows<NorwendData::DramaData> rows, Callback<Callback<>> onLoaded);

    // A newer request takes the place of one that still runs.
    void Load(CharacterLoadIndex side, Speaker speaker, const OnModel& onModel);
    bool IsLoading() const { return !loading_.empty(); }
    bool IsLoading(CharacterLoadIndex side) const { return loading_.contains(side); }
    void Return(Speaker speaker, SceneObject& model);
    void Clear();

private:
    struct Request {
        Speaker speaker;
        OnModel onModel;
    };
    UIModelLoader& Loader();
    SceneObject& Pool();
    void OnLoaded(std::uint32_t index, SceneObject* model, Component* motionController);
    void LoadOwnCharacter(CharacterLoadIndex side, Speaker speaker);

    UIDrama& drama_;
    std::map<std::uint32_t, Request> loading_;                         // by side
    std::vector<std::pair<std::uint64_t, Ref<SceneObject>>> resting_;  // by the speaker's code
};
