#pragma once
#include "characters/looks/CharacterModelData.h"
#include "characters/looks/ResourcesLoadHelper.h"
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class MotionController;

// Gives a player's character its model, and shows a blank body until that is there. A newer wish takes the place of one
// that is still being loaded; whoever waits for the end of either hears of it.
class PlayerModelLoader : public NorwendBehaviour {
public:
    using PlayerModelData = Norwend::Zoz::PlayerModelData;
    using MotionIds = Norwend::Zoz::MotionIds;
    using OnLoadMotion = Callback<MotionController&>;  // the model hangs on its object, and has no motions yet
    enum MakeType { MakeWholeModel, KeepBlankModel, KeepEmptyModel };  // the last two stay, for a slow device

    void RequestMakeModelViaBlankModel(const PlayerModelData& modelData, const MotionIds& motionIds, int makeType,
                                       const OnLoadMotion& onLoadMotion, const Callback<>& onSwappedFormalModel = {});
    void MakeModelViaEmpty(const PlayerModelData& modelData, const MotionIds& motionIds,
                           const OnLoadMotion& onLoadMotion);
    // For a routine of the caller's. It ends at once while another model is being loaded.
    Routine MakeModelViaEmptyForLoadSync(PlayerModelData modelData, MotionIds motionIds, OnLoadMotion onLoadMotion);
    bool IsLoading() const { return request_.has_value(); }
    void RemoveModels();  // whatever else hangs on the character stays

private:
    struct Request {
        PlayerModelData modelData{};
        MotionIds motionIds{};
        OnLoadMotion onLoadMotion{};
        Callback<> onSwappedFormalModel{};
    };
    void OnShown() override;
    void OnRemoved() override;
    void Load(Request request);
    void ShowPlaceholder(bool isEmpty);
    Routine LoadNewest();
    void Swap(const Request& request);

    std::optional<Request> request_;
    int number_ = 0;  // of the request
    RoutineHandle loading_;
    Ref<SceneObject> blankModel_, model_;
};
