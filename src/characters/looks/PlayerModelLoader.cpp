/*
 * Loads a player's model in the background and puts it in the place of a blank body. What is
 * wanted goes through Load into request_, and one routine, LoadNewest, preloads its look and
 * motions, starts over when number_ has moved on meanwhile, and ends in Swap. request_ is filled
 * just as long as a load is pending, so IsLoading, OnShown and OnRemoved go by it.
 */
#include "PlayerModelLoader.h"

#include "characters/actions/MotionController.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModels.h"
#include "core/assets/ResourcesManager.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"

COMPONENT(PlayerModelLoader);

using namespace Norwend::Zoz;

// ---- What is asked for

void PlayerModelLoader::RequestMakeModelViaBlankModel(const PlayerModelData& modelData, const MotionIds& motionIds,
                                                      int makeType, const OnLoadMotion& onLoadMotion,
                                                      const Callback<>& onSwappedFormalModel) {
    ShowPlaceholder(makeType == KeepEmptyModel);
    if (makeType == MakeWholeModel)
        Load({modelData, motionIds, onLoadMotion, onSwappedFormalModel});
    else
        onSwappedFormalModel();
}
void PlayerModelLoader::MakeModelViaEmpty(const PlayerModelData& modelData, const MotionIds& motionIds,
                                          const OnLoadMotion& onLoadMotion) {
    Load({modelData, motionIds, onLoadMotion, {}});
}
Routine PlayerModelLoader::MakeModelViaEmptyForLoadSync(PlayerModelData modelData, MotionIds motionIds,
                                                        OnLoadMotion onLoadMotion) {
    if (IsLoading())
        co_return;
    Load({modelData, motionIds, onLoadMotion, {}});
    // request_ is emptied right before Swap, but also when the object is removed, so the end of
    // this wait doesn't prove that a model was made.
    co_await Until([this] { return !IsLoading(); });
}

void PlayerModelLoader::ShowPlaceholder(bool isEmpty) {
    if (blankModel_)
        return;
    const auto blank = isEmpty ? nullptr : Game::NewResources::ResourcesManager::GetInstance().LoadBlankPlayer();
    // A bare child stands in when an empty one is wanted or LoadBlankPlayer gives nothing.
    blankModel_ = blank ? blank->Make(GetObject()) : GetObject().AddChild("");
    blankModel_->name = "BlankPlayer";
    CharacterBase::ZodoCharacter(*blankModel_, GetObject());
}

void PlayerModelLoader::RemoveModels() {
    for (const auto& model : {blankModel_, model_})
        if (model)
            model->DestroyNow();
}

// ---- Loading

void PlayerModelLoader::Load(Request request) {
    // The replaced request's callback runs first, then the new one's. Its onLoadMotion is dropped,
    // as its model is never made.
    if (request_) {
        Callback<> waiting = request_->onSwappedFormalModel;
        request.onSwappedFormalModel = waiting += request.onSwappedFormalModel;
    }
    request_ = std::move(request);
    ++number_;
    if (!loading_.IsRunning())
        loading_ = Start(LoadNewest());
}

// Hiding the object has ended it.
void PlayerModelLoader::OnShown() {
    if (request_ && !loading_.IsRunning())
        loading_ = Start(LoadNewest());
}
void PlayerModelLoader::OnRemoved() {
    // Emptied before the call, so that the callback finds IsLoading() false.
    if (request_)
        std::exchange(request_, std::nullopt)->onSwappedFormalModel();
}

Routine PlayerModelLoader::LoadNewest() {
    // During each co_await, Load may replace request_, hence the copies. If request 2 comes while
    // 1 is loading, number is 1 and number_ is 2, so another round loads the second before the
    // swap.
    for (int number = 0; number != number_;) {
        number = number_;
        const PlayerModelData look = request_->modelData;
        const MotionIds motions = request_->motionIds;
        co_await CharacterModels::Preload(look);
        co_await MotionLoader(look).PreloadMotionAsync(motions);
    }
    const Request request = *std::exchange(request_, std::nullopt);
    Swap(request);
}

// Without a model the blank body stays.
void PlayerModelLoader::Swap(const Request& request) {
    if (auto* model = CharacterModels::Make(request.modelData)) {
        model_ = model;
        CharacterBase::ZodoCharacter(*model, GetObject());
        request.onLoadMotion(model->Require<MotionController>());
        if (blankModel_)
            blankModel_->DestroyNow();
    }
    // Called with or without a model, so that nobody waits for ever.
    request.onSwappedFormalModel();
}
