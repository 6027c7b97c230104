#include "CharacterSortFilterWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(CharacterSortFilterWindow);

void CharacterSortFilterWindow::SetUp() {
    NOT_BUILT("CharacterSortFilterWindow::SetUp");
}
void CharacterSortFilterWindow::SetUp(const Func<int>&) {
    NOT_BUILT("CharacterSortFilterWindow::SetUp");
}
void CharacterSortFilterWindow::SetUp(CharacterFilter&, const Func<int>&, const std::vector<Filter>&) {
    NOT_BUILT("CharacterSortFilterWindow::SetUp");
}
