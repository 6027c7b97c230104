#include "core/ComponentExtensions.h"
#include "core/Constants.h"
#include "masterdata/StringTableHelper.h"
#include "models/story/BookshelfModel.h"
#include "models/story/StoryModel.h"
#include "protocol/Enums.h"
#include "sound/SoundManager.h"
#include "ui/features/character/UICharacterJoinDetailWindow.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using Zoz::StringTableHelper;

void StoryModel::ShowJoining(const NorwendData::CharacterData& character, const Callback<>& onClosed) {
    using Window = UICharacterJoinDetailWindow;
    WindowManager::CreateAndOpen<Window>(
        WindowIndex::CharacterJoinDetailWindow, {},
        [onClosed, code = character.code, gender = character.gender](Window& window) {
            window.SetUpCharacter(code, static_cast<std::uint32_t>(gender), true, true, false, nullptr, true,
                                  Window::TalkKind::CharacterJoin);
            window.ActionOnClosed = WindowChangeAction(&window, [onClosed](WindowBase&) {
                if (const auto manager = WindowManager::GetInstance())
                    ComponentExtensions::DelayNextFrame(*manager, onClosed);
                WindowManager::Delete(WindowIndex::CharacterJoinDetailWindow);
            });
        });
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
