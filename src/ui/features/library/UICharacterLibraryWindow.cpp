#include "UICharacterLibraryWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UICharacterLibraryWindow);
COMPONENT(UICharacterRarityWindow);
COMPONENT(UICharacterFrameWindow);

void UICharacterLibraryWindow::Setup(Model::LibraryCategory) {
    NOT_BUILT("UICharacterLibraryWindow::Setup");
}
void UICharacterRarityWindow::Setup(const Norwend::Models::CharacterLibraryModel::Entry&, bool) {
    NOT_BUILT("UICharacterRarityWindow::Setup");
}
void UICharacterFrameWindow::Setup(const std::vector<std::uint64_t>&, const std::string&) {
    NOT_BUILT("UICharacterFrameWindow::Setup");
}
