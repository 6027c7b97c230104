/*
 * Shows one consumable item and leads its use from the tap on OK to the result. OnClickOk chooses
 * by effect type what comes first: a choice of character, a question, or Use at once. Use then
 * asks the server, goes through StackItemManager, opens something else or calls OnItemUse. Server
 * answers arrive in OnUsed, while tickets are awaited in a routine, and lasting boosts and quest
 * orders finish through their own events. SetItem has to come first, since most steps read
 * stackItem_ without a check.
 */
#include "UIConsumableItemDetail.h"

#include <algorithm>

#include "core/NetworkManager.h"
#include "core/settings/Config.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StackBoostItem.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/ResultTexts.h"
#include "models/TheField.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/StackItemManager.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "sound/SoundManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/character/UICharacterListWindow.h"
#include "ui/features/inventory/UIUniversalAnimaChangeWindow.h"
#include "ui/features/library/FieldAvatarSelecter.h"
#include "ui/features/library/UICharacterSelectIconWindow.h"
#include "ui/widgets/UICountChooser.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UIConsumableItemDetail);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Effect = Norwend::Network::mission_protocol::enum_stackeditem_effect_type;

// SetItem, OnUsed and OnBoostItemUsed share this test. The last two have to agree on it: OnUsed
// leaves a lasting boost open because OnBoostItemUsed will close it.
bool UIConsumableItemDetail::HasDuration() const {
    constexpr std::int32_t kWithoutDuration = 1;
    return stackItem_->materialCategory != kWithoutDuration;
}

void UIConsumableItemDetail::SetItem(const Shared<Item>& info) {
    // A new item doesn't inherit the wait for the one before.
    askedUntil_ = 0;
    stackItem_ = info->Data;
    if (!stackItem_)
        return Close();
    const auto& item = *stackItem_;
    itemName->text = item.name.Str();
    itemCount->text = AmountText(info->Count);
    itemDescription->text = item.description.Str();
    itemIcon->Setup(item);
    const auto seconds = static_cast<std::int32_t>(item.effectParam);
    UIUtility::SetActive(durationTimeRoot, item.effectType == Effect::boost && HasDuration());
    // The parameter is in seconds here: 150 gives 2 and 30.
    durationTime->text = FormatText(TextOf("DIC_CMN_TIME_FORMAT"), seconds / 60, seconds % 60);
    const bool isTicket = item.effectType == Effect::lotterypack_ticket;
    UIUtility::SetActive(useCount, isTicket);
    // The smaller of what is owned and what may be opened at once: with 3 owned and a limit of 10
    // it is 3.
    useCount->Setup(1, static_cast<int>(std::min(info->Count, GameSettingsHelper::PresentLotteryPackOpenMaxCount())),
                    1);
}

// The manager and the receiver may each be missing. The window still opens then, but doesn't hear
// their events.
void UIConsumableItemDetail::OnShown() {
    if (const auto manager = StackItemManager::GetInstance()) {
        Follow(manager->OnBoostItemEffectStart, &UIConsumableItemDetail::OnBoostItemUsed);
        Follow(manager->OnUseQuestOrderItem, &UIConsumableItemDetail::OnQuestOrderItemUsed);
    }
    if (NetworkManager::ExistReceiver())
        Follow(NetworkManager::GetInstance()->GetReceiver().A2C_response_use_stackeditem,
               &UIConsumableItemDetail::OnUsed);
}
void UIConsumableItemDetail::Closed() {
    // The callback belongs to one showing of the window. Left in place, it would also be called
    // for the next item.
    OnItemUse = {};
    WindowBase::Closed();
}

// ---- Before it is used

void UIConsumableItemDetail::OnClickOk() {
    if (Time::Now() < askedUntil_)
        return;  // a second tap before the first one has its answer
    const Callback<> use{this, &UIConsumableItemDetail::Use};
    switch (stackItem_->effectType) {
        case Effect::character_exp:
        case Effect::beast_exp:
        case Effect::special_exp:
            return ChooseTarget();
        case Effect::primitive_anima:
            return ChooseCharacterOfSpecies();
        case Effect::lotterypack_ticket:
            return ConfirmTickets();
        case Effect::change_staff:
            // Only a change that is still in effect is worth a question; otherwise the item is
            // used at once.
            if (const auto self = TheField::Self(); self && self->IsInUseChangeStaff())
                return CommonDialogManager::Open_OkCancel(
                    TextOf("DIC_INVENTORY_BOOST_ITEM_USE_CONFIRM_MESSAGE_ALREADY__USED"), use);
            return Use();
        case Effect::super_change_staff:
            return Use();
        default:
            CommonDialogManager::Open_YesNo(Question(), use);
    }
}

// Another boost of its kind would end; the same one lasts longer.
std::string UIConsumableItemDetail::Question() const {
    const auto manager = StackItemManager::GetInstance();
    const auto boost = StackItemManager::GetBoostItem(stackItem_);
    // An item without boost data, or one whose boost type isn't active, gets the plain question.
    if (!manager || !boost || !manager->IsBoostItemEffectActive(boost->boostType))
        return TextOf("DIC_INVENTORY_BOOST_ITEM_USE_CONFIRM_MESSAGE");
    // Both the item and its effect value have to match for the running boost to count as the same.
    const bool isSame = manager->GetItemCode(boost->boostType) == stackItem_->id &&
                        manager->GetEffectValue(boost->boostType) == boost->effectValue;
    return TextOf(isSame ? "DIC_INVENTORY_BOOST_ITEM_USE_CONFIRM_MESSAGE_ALREADY__ADDED"
                         : "DIC_INVENTORY_BOOST_ITEM_USE_CONFIRM_MESSAGE_ALREADY__USED");
}

void UIConsumableItemDetail::ConfirmTickets() {
    auto& isAsked = Config::GetGameConfig().NeedDisplayConfirmDialogOnLotteryPackUse;
    if (!isAsked.value())
        return Use();
    CommonDialogManager::Open_CheckboxOkCancel(FormatText(TextOf("DIC_INVENTORY_LOTTERY_PACK_USE_CONFIRM_MESSAGE"),
                                                          GameSettingsHelper::PresentLotteryPackStorageDays()),
                                               TextOf("DIC_IV_STATUS_LOTTERY_CONFIRM_CHECKBOX_MSG"), false,
                                               {this, [&isAsked](bool isChecked) { isAsked.SetValue(!isChecked); }},
                                               {this, &UIConsumableItemDetail::Use});
}

// ---- Who gets it

void UIConsumableItemDetail::ChooseTarget() {
    // Only two of the three kinds exclude anybody: beast_exp takes monsters alone, special_exp
    // those who can use this orb. character_exp suits every character.
    const auto isDisabled = [item = stackItem_](const Character& character) {
        return item->effectType == Effect::beast_exp ? !character.IsMonster
               : item->effectType == Effect::special_exp
                   ? !CharacterOrbGroupTableHelper::CanUseOrb(item->id, character.Data)
                   : false;
    };
    const auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    // all_of is true for an empty range, so a player without characters gets this message too.
    if (std::all_of(owned.begin(), owned.end(), [&](const auto& one) { return isDisabled(*one.second); }))
        return CommonDialogManager::Open_Ok(TextOf("DIC_INVENTORY_NO_TARGET_CHARACTER"));
    WindowManager::CreateAndOpen<UICharacterListWindow>([item = stackItem_](UICharacterListWindow& window) {
        // The callback is tied to the list window and OpenLevelUp is static, so the choice needs
        // nothing from this window.
        window.SetupUseExpItem({&window, [](const Shared<Character>& character) { OpenLevelUp(character->Serial); }},
                               *item);
    });
}
void UIConsumableItemDetail::OpenLevelUp(std::uint32_t serial) {
    WindowManager::CloseOpenWindows();
    WindowManager::ShowCharacterWindow([serial](CharacterWindow& window) {
        window.ToggleToLevelUpTab(false);
        window.lists->ReSetActiveCharacter(serial);
    });
}
void UIConsumableItemDetail::OpenStats() {
    WindowManager::CloseOpenWindows();
    WindowManager::ShowCharacterWindow([](CharacterWindow& window) {
        window.lists->ToggleToSpecificCharacterListView(false);
        window.ToggleToStatsTab();
    });
}

static void OpenAnimaChange(const NorwendData::CharacterData& row) {
    const auto& owned = ItemInventoryModel::Get();
    // The row only names a base character. If the player doesn't own it, nothing opens and the
    // selection stays.
    const auto character = owned.GetCharacterFromBase(row.baseCharacterCode);
    if (!character)
        return;
    WindowManager::CreateAndOpen<UIUniversalAnimaChangeWindow>(
        [character](UIUniversalAnimaChangeWindow& window) { window.Setup(*character); });
    WindowManager::Close(WindowIndex::CharacterSelectIconWindow);
}
void UIConsumableItemDetail::ChooseCharacterOfSpecies() {
    UICharacterSelectIconWindow::Characters rows;
    // The effect parameter holds the species here. Characters without data are left out, because
    // the sort and the later choice dereference each row.
    for (const auto& character :
         ItemInventoryModel::Get().GetCharactersForSpecies(static_cast<std::int32_t>(stackItem_->effectParam)))
        if (character->Data)
            rows.push_back(character->Data);
    if (rows.empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_INVENTORY_NO_TARGET_CHARACTER"));
    // Sorting by code keeps the order independent of how the inventory lists them.
    std::sort(rows.begin(), rows.end(), [](const auto& a, const auto& b) { return a->code < b->code; });
    WindowManager::CreateAndOpen<UICharacterSelectIconWindow>([rows](UICharacterSelectIconWindow& window) {
        window.Setup(TextOf("DIC_CMN_CHARACTER_SELECT"), rows,
                     {&window, [](UICharacterSelectIconWindow::Character row) { OpenAnimaChange(*row); }});
    });
    // This window is no longer needed: the callback belongs to the selection window and works from
    // the chosen row.
    Close();
}

// ---- Using it

void UIConsumableItemDetail::Use() {
    // AskServer dereferences the manager without a check of its own and relies on this one.
    const auto manager = StackItemManager::GetInstance();
    if (!manager)
        return;
    const auto self = TheField::Self();
    switch (stackItem_->effectType) {
        case Effect::mana_recovery:
            // With all recoveries used up the item isn't sent, so the player is told at once.
            // Without a self on the field this can't be checked, and the server is asked.
            if (self && self->GetMana().RecoveryCount() == self->GetMana().RecoveryCountLimit())
                return CommonDialogManager::Open_Ok(TextOf("DIC_RECOVERY_MANA_COUNT_LIMIT_USE_DIALOG"));
            return AskServer();
        case Effect::change_staff:
            return AskServer();
        case Effect::lotterypack_ticket:
            return CloseOnceTicketWorked(
                manager->UseManyTicketsItem(stackItem_->id, static_cast<std::uint32_t>(useCount->Count())));
        case Effect::subscription:
            return CloseOnceTicketWorked(manager->UseTicketItem(stackItem_->id));
        case Effect::super_change_staff:
            ChangeMonsterAvatarSelecter::Choose(stackItem_->id);
            return Close();
        case Effect::zuze_revova:
            return CommonDialogManager::Open_YesNo(TextOf("DIC_ZUZEREVOVA_USE_INVENTORY_BUTTON_DIALOG_MSG"),
                                                   &UIConsumableItemDetail::OpenStats);
        default:
            // OnItemUse replaces the request only for the kinds that reach this branch; the cases
            // above ignore it. It doesn't set askedUntil_, so OK isn't held back afterwards.
            if (OnItemUse)
                OnItemUse();
            else
                AskServer();
    }
}
void UIConsumableItemDetail::AskServer() {
    constexpr double kPatience = 10;  // not every kind of thing is sure to be answered
    // Set before the request goes out, so that an answer can only clear it afterwards. Asked at
    // 100, OK is ignored until 110 unless OnUsed comes sooner.
    askedUntil_ = Time::Now() + kPatience;
    StackItemManager::GetInstance()->UseStackItem(stackItem_->id);
}

// ---- Once it has worked, or hasn't

void UIConsumableItemDetail::OnUsed(std::uint32_t result, std::uint64_t code) {
    const bool isRefusal = NetworkManager::IsError(result) && Time::Now() < askedUntil_;  // which needn't name it
    // For item 500, an answer with code 500 counts. Code 0 counts only as an error while an answer
    // is awaited, and code 501 is ignored. The refusal has to be worked out before askedUntil_ is
    // cleared below.
    if (!stackItem_ || (code != stackItem_->id && (code || !isRefusal)))
        return;
    askedUntil_ = 0;
    const bool isToldLater =
        stackItem_->effectType == Effect::quest_order || (stackItem_->effectType == Effect::boost && HasDuration());
    // A refusal leaves the window open so that the player can try again. After a success it closes
    // here, unless a quest order or lasting boost still has its own message to show.
    if (!TellRefusal(result) && !isToldLater)
        Close();
}
// What it gives lies over this window, whose own routines have ended then.
void UIConsumableItemDetail::CloseOnceTicketWorked(Answer answer) {
    if (const auto windows = WindowManager::GetInstance())
        windows->Start(CloseAfter(std::move(answer), *this));
}
// Both parameters are taken by value, since the routine goes on after its caller has returned.
Routine UIConsumableItemDetail::CloseAfter(Answer answer, Ref<UIConsumableItemDetail> window) {
    // Noted before the wait, because SetItem may have put another item into the window by the time
    // the answer comes. The window is closed only if it still exists, is open and shows the same
    // ticket.
    const auto ticket = window->stackItem_;
    co_await answer;
    if (answer.Worked() && window && window->IsOpen() && window->stackItem_ == ticket)
        window->Close();
}
void UIConsumableItemDetail::OnBoostItemUsed(const BoostItemEffectState& boost) {
    // Boosts of other items are reported here as well, so the code is compared. A boost without
    // duration was left to OnUsed and gets no message.
    if (stackItem_ && boost.ItemCode() == stackItem_->id && HasDuration())
        TellResult("DIC_INVENTORY_BOOST_ITEM_USED_MESSAGE");
}
void UIConsumableItemDetail::OnQuestOrderItemUsed(std::uint32_t result) {
    if (!TellRefusal(result))
        TellResult("DIC_MISSION_ORDER");
}
void UIConsumableItemDetail::TellResult(const char* text) {
    SoundManager::OneShotSE(Sound::SEID::ItemDrop);
    // The window closes from the dialog's callback, so it stays behind the message until then.
    CommonDialogManager::OpenOk(TextOf(text), CommonDialogManager::InAnyCase({this, [this] { Close(); }}));
}
