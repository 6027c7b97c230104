#include "UIDebugAddStone.h"

#include "devtools/DebugManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/TextFormat.h"

COMPONENT(UIDebugAddStone);

void UIDebugAddStone::OnOpen() {
    freeStoneNumberInput->SetValue(std::to_string(defaultFreeStoneNumber));
    goldNumberInput->SetValue(std::to_string(defaultGoldNumber));
    crystalNumberInput->SetValue(std::to_string(defaultCrystalNumber));
}
void UIDebugAddStone::Add(std::uint64_t itemCode, const InputField& count) {
    DebugManager::SendDebugCommand(FormatText("item get {0} {1}", itemCode, count.Value()));
    CloseWindow();
}
