#include "masterdata/CharacterData.h"
#include "masterdata/StringTableHelper.h"
#include "models/character/JoiningCharacter.h"
#include "models/story/BookshelfModel.h"
#include "models/story/StoryModel.h"
#include "sound/SoundManager.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/features/quest/UIQuestRewardWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using Zoz::StringTableHelper;

static Routine ShowThenCall(std::uint64_t characterCode, Callback<> onClosed) {
    co_await ShowJoiningCharacter(characterCode, TalkKind::CharacterJoin, true);
    onClosed();
}
void StoryModel::ShowJoining(const NorwendData::CharacterData& character, const Callback<>& onClosed) {
    if (const auto manager = WindowManager::GetInstance())
        manager->Start(ShowThenCall(character.code, onClosed));
}

void StoryModel::ShowReward(std::uint64_t storyCode, const std::vector<StackItemInventoryInfo>& items,
                            const Items& presents) {
    UIQuestRewardWindow::OpenReceiveStoryRewardWindow(storyCode, items, presents);
}

void BookshelfModel::ShowItems(const Items& items) {
    std::map<std::uint64_t, std::uint32_t> counts;
    for (const auto& item : items)
        counts[item.itemcode] += item.count;
    WindowManager::CreateAndOpen<UISimpleGetItemWindow>([counts](UISimpleGetItemWindow& window) {
        Zoz::SoundManager::OneShotSE(::Sound::SEID::GetRewardSingle, {}, "");
        window.Play(counts, StringTableHelper::Get("DIC_BOOKSHELF_VIEW_REWARD_LABEL"), " ", "");
    });
}

}  // namespace Norwend::Models
