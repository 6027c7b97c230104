#include "SceneSurroundings.h"

#include "app/NorwendSceneManager.h"
#include "battle/party/BattleManager.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "engine/NotBuilt.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"

using namespace Norwend::Zoz;

void SceneSurroundings::SetInteractive(bool) {
    NOT_BUILT("FieldManager::OnUnableInteractiveFromEventSceneCommand");
}
Routine SceneSurroundings::ClearScreen() {
    if (const auto scenes = NorwendSceneManager::GetInstance())
        co_await scenes->FadeAndStopLoading();
}
std::uint32_t SceneSurroundings::NowMap() {
    const auto blocks = BlockManager::GetInstance();
    return blocks ? blocks->NowBlockMapID : 0;
}
void SceneSurroundings::ClearEventLocations() {
    NOT_BUILT("BlockManager::DestroyEventLocation");
}
Routine SceneSurroundings::LoadMap(std::uint32_t, FlagTest) {
    NOT_BUILT("BlockManager::ReloadBlockData");
    co_return;
}
Routine SceneSurroundings::RestoreBlock(std::uint32_t, bool) {
    co_return;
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
    const auto field = FieldScene::GetInstance();
    if (field && field->IsBattleScene())
        add(BattleManager::GetInstance());
    else
        add(FieldManager::GetInstance());
    return all;
}

void SceneSurroundings::SinkCharacters(bool isSunk) {
    const auto field = FieldScene::GetInstance();
    if (field && field->IsBattleScene()) {
        NOT_BUILT("BattleManager::SetCharacterRootScale");
    } else if (const auto manager = FieldManager::GetInstance(); manager && manager->characterRoot) {
        auto& root = manager->characterRoot->GetObject();
        root.SetLocalScale({1, isSunk ? 0.0f : 1.0f, 1});
        root.SetLocalPosition({0, isSunk ? -100.0f : 0.0f, 0});
    }
}
