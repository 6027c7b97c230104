#include "SceneSurroundings.h"

#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "battle/party/BattleManager.h"
#include "direction/events/EventSceneManager.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/EventLocations.h"
#include "field/scene/BattleEntry.h"
#include "field/scene/FieldArrival.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldStories.h"
#include "masterdata/BattleTableData.h"
#include "models/login/UserInfoModel.h"

using namespace Norwend::Zoz;

bool SceneSurroundings::IsInBattle() {
    return FieldScene::isValid() && FieldScene::GetInstance()->IsBattleScene();
}

// The one that has the scene now: of the battle, or of the field.
template <class F>
static void WithManager(const F& act) {
    const auto battle = BattleManager::GetInstance();
    const auto field = FieldManager::GetInstance();
    if (SceneSurroundings::IsInBattle() && battle)
        act(*battle);
    else if (!SceneSurroundings::IsInBattle() && field)
        act(*field);
}

void SceneSurroundings::SetInteractive(bool isInteractive) {
    WithManager([=](auto& manager) { manager.OnUnableInteractiveFromEventSceneCommand(!isInteractive); });
}

Routine SceneSurroundings::ClearScreen() {
    const auto scenes = NorwendSceneManager::GetInstance();
    if (!scenes)
        co_return;
    const auto field = FieldScene::GetInstance();
    if (field && !field->IsArriving())
        co_await field->Arrival->ScreenFadeIn(true);
    else
        co_await scenes->FadeAndStopLoading();
}

// ---- The map

std::uint32_t SceneSurroundings::NowMap() {
    const auto blocks = BlockManager::GetInstance();
    return blocks ? blocks->NowBlockMapID : 0;
}
void SceneSurroundings::ClearEventLocations() {
    if (const auto blocks = BlockManager::GetInstance())
        blocks->Locations->DestroyEventLocation();
}
Routine SceneSurroundings::LoadMap(std::uint32_t mapCode, FlagTest isBetweenFlag) {
    const BlockManager::CacheType uncached;
    if (const auto blocks = BlockManager::GetInstance())
        co_await blocks->ReloadBlockData(mapCode, 0, 0, uncached, false, isBetweenFlag);
}
void SceneSurroundings::BringBackMap(std::uint32_t mapCodeBefore, bool isForced) {
    if (const auto field = FieldScene::GetInstance())
        field->Stories->BringBackMap(mapCodeBefore, isForced);
}
void SceneSurroundings::BringBackScreen() {
    const auto scenes = NorwendSceneManager::GetInstance();
    if (const auto field = FieldScene::GetInstance())
        field->Stories->BringBackScreen();
    else if (scenes && scenes->IsLoading())
        scenes->Start(scenes->FadeAndStopLoading());
}
Routine SceneSurroundings::RestoreBlock(std::uint32_t mapCodeBefore, bool isForced) {
    const auto blocks = BlockManager::GetInstance();
    if (!blocks || !mapCodeBefore)  // a scene without a field has a map of its own
        co_return;
    if (IsInBattle()) {
        co_await BattleEntry::RestoreMap(isForced);
        co_return;
    }
    const BlockManager::CacheType uncached;
    const std::uint32_t blockId = Norwend::Models::UserInfoModel::Get().MasterAreaBlock;
    const bool isOther = isForced || mapCodeBefore != blocks->NowBlockMapID;
    const auto* known = blocks->FindAreaBlockData(blockId);
    const auto record = known ? known->svData : std::nullopt;
    const std::uint32_t music = record ? record->background.musicid : known ? known->bgmID : 0;
    const std::uint32_t map = record ? record->background.mapcode : mapCodeBefore;
    if (isOther)
        co_await blocks->ReloadBlockData(map, music, blockId, uncached, false);
    if (record)
        blocks->Locations->InitEventLocation(*record);
}

Routine SceneSurroundings::RestoreMap(std::uint32_t mapCodeBefore) {
    const auto blocks = BlockManager::GetInstance();
    const auto* block =
        blocks ? blocks->FindAreaBlockData(Norwend::Models::UserInfoModel::Get().MasterAreaBlock) : nullptr;
    const auto battle = IsInBattle() ? BattleManager::GetInstance()->TableData : nullptr;
    const std::uint32_t place = battle                   ? battle->mapCode
                                : block && block->svData ? block->svData->background.mapcode
                                                         : mapCodeBefore;
    if (!EventSceneManager::IsEvent() || !mapCodeBefore || mapCodeBefore == place)
        co_await RestoreBlock(mapCodeBefore, false);
    else if (mapCodeBefore != NowMap())
        co_await LoadMap(mapCodeBefore, nullptr);
}

// ---- Who lives there

std::vector<Ref<NorwendObjectData>> SceneSurroundings::Inhabitants() {
    std::vector<Ref<NorwendObjectData>> all;
    const auto add = [&all](const auto& manager) {
        if (manager)
            for (const auto& [id, one] : manager->CharacterList)
                if (one)
                    all.emplace_back(one);
    };
    if (IsInBattle())
        add(BattleManager::GetInstance());
    else
        add(FieldManager::GetInstance());
    return all;
}

void SceneSurroundings::SinkCharacters(bool isSunk) {
    constexpr float kFarBelow = -100;
    WithManager([=](auto& manager) {
        manager.SetCharacterRootScale({1, isSunk ? 0.0f : 1.0f, 1});
        manager.SetCharacterRootLocalPosition({0, isSunk ? kFarBelow : 0, 0});
    });
}
