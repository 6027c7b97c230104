#include "core/Constants.h"
#include "masterdata/StringTableHelper.h"
#include "models/story/BookshelfModel.h"
#include "models/story/StoryModel.h"
#include "sound/SoundManager.h"
#include "ui/features/character/UICharacterJoinDetailWindow.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/features/quest/UIQuestRewardWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using Zoz::StringTableHelper;

static Routine ShowThenCall(std::uint64_t characterCode, std::uint32_t gender, Callback<> onClosed) {
    using Window = UICharacterJoinDetailWindow;
    const WindowManager::WindowAction<Window> setUp = [=](Window& window) {
        window.SetUpCharacter(characterCode, gender, true, true, false, nullptr, true, Window::TalkKind::CharacterJoin);
    };
    WindowManager::CreateAndOpen<Window>(WindowIndex::CharacterJoinDetailWindow, {}, setUp);
    co_await WindowManager::UntilClosed(WindowIndex::CharacterJoinDetailWindow);
    WindowManager::Delete(WindowIndex::CharacterJoinDetailWindow);
    onClosed();
}
void StoryModel::ShowJoining(const NorwendData::CharacterData& character, const Callback<>& onClosed) {
    if (const auto manager = WindowManager::GetInstance())
        manager->Start(ShowThenCall(character.code, static_cast<std::uint32_t>(character.gender), onClosed));
}

void StoryModel::ShowReward(std::uint64_t storyCode, const std::vector<StackItemInventoryInfo>& items,
                            const Items& presents) {
    UIQuestRewardWindow::OpenReceiveStoryRewardWindow(storyCode, items, presents);
}

void BookshelfModel::ShowItems(const Items& items) {
    std::map<std::uint64_t, std::uint32_t> counts;
    for (const auto& item : items)
        counts[item.itemcode] += item.count;
    WindowManager::CreateAndOpen<UISimpleGetItemWindow>(
        WindowIndex::SimpleGetItemWindow, {}, [counts](UISimpleGetItemWindow& window) {
            Zoz::SoundManager::OneShotSE(::Sound::SEID::GetRewardSingle, {}, "");
            window.Play(counts, StringTableHelper::Get("DIC_BOOKSHELF_VIEW_REWARD_LABEL"), " ", "");
        });
}

}  // namespace Norwend::Models
