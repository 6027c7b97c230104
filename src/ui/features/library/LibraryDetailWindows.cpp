#include "LibraryDetailWindows.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIEquipmentLibraryDetailWindow);
COMPONENT(UIMaterialLibraryDetailWindow);
COMPONENT(UICharacterLibraryDetailWindow);
COMPONENT(UIEquipmentSkillDetailWindow);

void UIEquipmentLibraryDetailWindow::SetUp(Ptr<const NorwendData::ItemData>, bool) {
    NOT_BUILT("UIEquipmentLibraryDetailWindow::SetUp");
}

void UIMaterialLibraryDetailWindow::SetUpByStackItemId(std::uint64_t, bool, bool) {
    NOT_BUILT("UIMaterialLibraryDetailWindow::SetUpByStackItemId");
}
void UIMaterialLibraryDetailWindow::SetupByAnimaData(const NorwendData::INorwendItemData&) {
    NOT_BUILT("UIMaterialLibraryDetailWindow::SetupByAnimaData");
}
void UIMaterialLibraryDetailWindow::SetupByAnima2Data(const NorwendData::INorwendItemData&) {
    NOT_BUILT("UIMaterialLibraryDetailWindow::SetupByAnima2Data");
}

void UICharacterLibraryDetailWindow::SetUp(const Norwend::Models::CharacterLibraryModel::Entry&, std::uint32_t) {
    NOT_BUILT("UICharacterLibraryDetailWindow::SetUp");
}
void UICharacterLibraryDetailWindow::ToggleToTab(Tab) {
    NOT_BUILT("UICharacterLibraryDetailWindow::ToggleToTab");
}

void UIEquipmentSkillDetailWindow::SetUp(std::uint64_t) {
    NOT_BUILT("UIEquipmentSkillDetailWindow::SetUp");
}
