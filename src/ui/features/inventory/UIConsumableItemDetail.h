#pragma once
#include "models/Answer.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class Label;
class UICountChooser;
class UIItemDataIcon;

namespace Norwend::Zoz {
struct BoostItemEffectState;
}

// A thing that is used up: what it does, and the way to do it. Some need somebody or a number first. It stays open
// until the thing has worked.
class UIConsumableItemDetail : public WindowBase {
public:
    using Item = Norwend::Models::StackItemInventoryInfo;
    void SetItem(const Shared<Item>& info);
    Callback<> OnItemUse;  // in place of what the server is usually asked

private:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void OnClickOk();
    void OnClickCancel() { Close(); }
    void Use();
    void AskServer();
    void ConfirmTickets();
    std::string Question() const;
    bool HasDuration() const;
    void ChooseTarget();
    void ChooseCharacterOfSpecies();
    static void OpenLevelUp(std::uint32_t serial);
    static void OpenStats();

    void OnBoostItemUsed(const Norwend::Zoz::BoostItemEffectState& state);
    void OnQuestOrderItemUsed(std::uint32_t result);
    void OnUsed(std::uint32_t result, std::uint64_t code);
    void TellResult(const char* text);
    void CloseOnceTicketWorked(Norwend::Models::Answer answer);
    static Routine CloseAfter(Norwend::Models::Answer answer, Ref<UIConsumableItemDetail> window);
    void OnShown() override;
    void Closed() override;

    Bound<Label> itemName{"itemName"}, itemCount{"itemCount"}, itemDescription{"itemDescription"},
        durationTime{"durationTime"};
    Bound<SceneObject> durationTimeRoot{"durationTimeRoot"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<UICountChooser> useCount{"useCount"};
    Handler onClickOk_{"OnClickOk", this, &UIConsumableItemDetail::OnClickOk, Absent};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIConsumableItemDetail::OnClickCancel};
    Ptr<const NorwendData::StackItem> stackItem_;
    double askedUntil_ = 0;  // the server has been asked; 0 once it has answered
};
