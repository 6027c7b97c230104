#include "UICharacterLibraryDetailWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "masterdata/lookups/Characters.h"

COMPONENT(UICharacterLibraryDetailWindow);

using Norwend::Zoz::CharacterTableHelper;

void UICharacterLibraryDetailWindow::SetUp(const Norwend::Models::CharacterLibraryModel::Entry& entry, std::uint32_t) {
    if (const auto character = CharacterTableHelper::GetBaseCharacterData(entry->Data.LibraryCode))
        Show(*character);
}
void UICharacterLibraryDetailWindow::ToggleToTab(Tab) {
    NOT_BUILT("UICharacterLibraryDetailWindow::ToggleToTab");
}
