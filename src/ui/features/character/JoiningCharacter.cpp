/*
 * Opens the join detail window for one character and holds the calling routine until the player
 * has closed it. Opening, waiting and deleting follow in that order, so the window is gone before
 * the caller goes on.
 */
#include "models/character/JoiningCharacter.h"

#include "masterdata/CharacterData.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/UICharacterJoinDetailWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

Routine ShowJoiningCharacter(std::uint64_t characterCode, TalkKind talkKind, bool isBeforeGet) {
    using Window = UICharacterJoinDetailWindow;
    const auto character = Zoz::CharacterTableHelper::GetCharacterData(characterCode);
    // An unknown code leaves the gender at 0, and the window opens all the same.
    const auto gender = character ? static_cast<std::uint32_t>(character->gender) : 0;
    const WindowManager::WindowAction<Window> setUp = [=](Window& window) {
        const auto owned = ItemInventoryModel::Get().FindCharacters(characterCode);
        // Before the character is obtained, or when none is owned, the window gets null; otherwise
        // the first owned one with this code.
        window.SetUpCharacter(characterCode, gender, true, true, false,
                              isBeforeGet || owned.empty() ? nullptr : owned.front(), isBeforeGet, talkKind);
    };
    WindowManager::CreateAndOpen<Window>(setUp);
    co_await WindowManager::UntilClosed(WindowIndex::CharacterJoinDetailWindow);
    WindowManager::Delete(WindowIndex::CharacterJoinDetailWindow);
}

}  // namespace Norwend::Models
