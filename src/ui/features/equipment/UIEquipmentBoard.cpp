/*
 * Shows the rune board of one piece of equipment and sets runes on it, singly or many at once. A
 * click on a place goes either through Check and a confirm dialog or straight to SetRunes. The
 * server's answer is written into the piece by TakeOver, played by DrawLine and settled by
 * Refresh, which redraws everything from inventoryInfo_. That piece and wearer_ are filled by Set,
 * which has to run before anything that reads them. While isBusy_ is set, clicks on places are
 * ignored and inventory changes don't redraw the board.
 */
#include "UIEquipmentBoard.h"

#include <algorithm>

#include "UIEquipmentBoardConfirmDialog.h"
#include "UIEquipmentBoardEffectDialog.h"
#include "UIEquipmentBoardInfo.h"
#include "UIRuneEasySetWindow.h"
#include "UIRuneResetConfirmDialog.h"
#include "core/constants/EffectID.h"
#include "core/constants/UserFlagKey.h"
#include "core/input/InputControl.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "engine/Tween.h"
#include "masterdata/CampaignType.h"
#include "masterdata/DataUtility.h"
#include "masterdata/EquipmentBoardData.h"
#include "masterdata/EquipmentBoardEffectData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/ItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/equipment/WornEquipment.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"
#include "protocol/equipboardslot_struct.h"
#include "sound/SoundManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/inventory/UIItemCountList.h"
#include "ui/features/inventory/UIStackItemCount.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/widgets/EffectOver.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_result_state;

COMPONENT(UIEquipmentBoard);

void UIEquipmentBoard::OpenFor(const Equipment& equipment) {
    // Set comes first, so the tutorial starts on a board that already shows its piece.
    WindowManager::CreateAndOpen<UIEquipmentBoard>(
        [equipment](UIEquipmentBoard& window) {
            window.Set(equipment);
            TutorialManager::StartMenuTutorial(UserFlagKey::IndexTutorialMenuCharaEquipmentBoard);
        },
        WindowIndex::CharacterWindow);
}
// The campaign is looked up by the character the piece is made for, not by who wears it. Callers
// that need nothing but the campaign code pass 0 gold.
GrowthPrice UIEquipmentBoard::PriceOf(const EquipmentInventoryInfo& piece, std::uint64_t gold) {
    return {gold, NorwendData::CampaignType::RuneBoard, OrEmpty(piece.Data).equipBaseCharacterCode};
}

// ---- Its life

void UIEquipmentBoard::OnShown() {
    WindowBase::OnShown();
    auto& config = Config::GetGameConfig();
    showConfirmDialogToggle->Set(config.ShowSetRuneConfirmDialog.value(), false);
    defaultCameraScaleSettingToggle->Set(config.RuneBoardDefaultWholeView.value(), false);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIEquipmentBoard::OnInventoryUpdated);
    Follow(InventoryRequests::Get().OnRecvRemoveRuneIndividually, &UIEquipmentBoard::OnRuneRemoved);
    Follow(Interface::onScroll, &UIEquipmentBoard::OnScrolled);
    // Without an input control there is no pinching, and the scroll event alone changes the scale
    // by hand.
    if (const auto input = InputControl::GetInstance()) {
        Follow(input->ScreenPinched, &UIEquipmentBoard::OnPinched);
        Follow(input->ScreenDragEnd, &UIEquipmentBoard::OnPinchEnd);
    }
}
void UIEquipmentBoard::OnHidden() {
    WindowBase::OnHidden();
    UIUtility::DeleteChildren(popupRoot, false);
    // Dropped here too, so that a board shown again starts out clickable, whatever was under way
    // when it was hidden.
    isBusy_ = false;
}
void UIEquipmentBoard::OnInventoryUpdated() {
    // Until Set has given the board a piece there is nothing to bring up to date.
    if (!inventoryInfo_)
        return;
    const auto worn = WornEquipment(wearer_, OrEmpty(inventoryInfo_->Data).equipSlot);
    // The inventory may hold another object for the same piece by now. It is taken only if the
    // item code matches: if the character has put on something else, the board stays with the
    // piece it was opened for.
    if (worn && worn->ItemCode == inventoryInfo_->ItemCode)
        inventoryInfo_ = worn;
    // While SetRunes runs, a redraw would delete the lines it is animating. It calls Refresh
    // itself when it is done.
    if (!isBusy_)
        Refresh();
}

// ---- The board

void UIEquipmentBoard::Set(const Equipment& equipment) {
    inventoryInfo_ = equipment;
    const auto wearer = equipment->CharacterInfo;
    const auto isWorn = [&] { return Contains(wearer->EquipmentIds, equipment->ItemCode); };
    // isWorn reads through wearer, so the null check has to come first. A known character isn't
    // enough: the piece must also be among what it wears, else wearer_ is 0 and the board is only
    // there to look at.
    wearer_ = wearer && isWorn() ? wearer->Serial : 0;
    // Refresh reads equipmentBoardInfo without a check, so a piece that has none gets one here
    // from its master data: the basic board, no extra board (0) and no runes set.
    if (!equipment->equipmentBoardInfo) {
        const auto& enhance = OrEmpty(OrEmpty(equipment->Data).enhance);
        equipment->UpdateEquipmentBoardInfo(enhance.equipmentBoardCode, 0, enhance.recommendation, {}, {});
    }
    goldInfo->SetStackItemToken(Norwend::Network::mission_protocol::enum_item_code_token::gold);
    Refresh();
    // SetScale limits both choices, so a default below the smallest scale for this rarity is
    // raised to it. The position is reset afterwards, because scaling changes how much of the
    // board fits into the view.
    SetScale(Config::GetGameConfig().RuneBoardDefaultWholeView.value()
                 ? SmallestScale()
                 : GameSettingsHelper::RuneBoardDefaultCameraScale());
    scrollView->ResetPosition();
    TeachOfRarity();
}
// Once, what the boards of rare pieces have besides.
void UIEquipmentBoard::TeachOfRarity() const {
    const auto least = GameSettingsHelper::TutorialHighRarityCheck();  // 0: the server has no such lesson
    // All of these must hold: somebody wears the piece, the lesson exists, no tutorial window is
    // open, the lesson isn't done yet and the piece is rare enough. The comparison goes by value
    // even if the two numbers differ in signedness.
    if (wearer_ && least && !WindowManager::IsActiveWindow(WindowIndex::TutorialControl) &&
        !TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialHighRarityEquipStrengthening) &&
        std::cmp_greater_equal(OrEmpty(inventoryInfo_->Data).rarity, least))
        UITutorialControl::RequestTutorialType(UITutorialControl::HighRarityEquipStrengthening);
}

Vector3 UIEquipmentBoard::PlaceOf(std::uint32_t slotCode) const {
    // Codes start at 1 and the list at 0, so code 5 is found at index 4. Code 0 is caught first,
    // as the unsigned subtraction would wrap around. A place that isn't found yields the origin.
    const auto* slot = slotCode ? slots.Get(slotCode - 1) : nullptr;
    return slot ? slot->GetObject().LocalPosition() : Vector3();
}
bool UIEquipmentBoard::HasRune(std::uint32_t slotCode) const {
    // A code that this board doesn't have counts as a place without a rune.
    const auto slot = inventoryInfo_->equipmentBoardInfo->GetEquipmentBoardSlotInfo(slotCode);
    return slot && slot->open;
}

void UIEquipmentBoard::MakeLines() {
    // lines_ is what the board knows its line objects by, so they are deleted before it is
    // cleared. Otherwise each Refresh would leave another set of them on the board.
    for (const Line& line : lines_)
        UIUtility::DeleteObject(line.shown);
    lines_.clear();
    const auto& board = *inventoryInfo_->equipmentBoardInfo;
    for (const auto& slot : board.slotInfoDict()) {
        if (!slot.equipmentBoardData || !slots.Get(slot.slotCode - 1))
            continue;
        // One line for each parent: a place that can be reached from two others gets two. Parents
        // that this board doesn't have are passed over, as there is nothing to draw the line from.
        for (const std::uint32_t parent : slot.equipmentBoardData->parentSlotCodeList) {
            if (!board.GetEquipmentBoardSlotInfo(parent))
                continue;
            auto& line = *UIUtility::Instantiate(lineRoot, relationLineTemplate);
            line.GetObject().SetActive(true);
            line.Setup(PlaceOf(parent), PlaceOf(slot.slotCode));
            lines_.push_back({slot.slotCode, parent, Ref<UIEquipmentBoardRelationLine>(line)});
        }
    }
}

void UIEquipmentBoard::Refresh() {
    const auto& board = *inventoryInfo_->equipmentBoardInfo;
    MakeLines();  // a limit break may bring more places
    centerSlot->Setup(OrEmpty(inventoryInfo_->Data));
    // The recommendation counts from 1: 3 shows the arrow at index 2, and 0 shows none.
    for (std::size_t i = 0; i < arrowSprites.size(); ++i)
        UIUtility::SetActive(arrowSprites.Get(i), i + 1 == board.recommendation);
    // Goes through all places of the window, not only those of the board, so that places the piece
    // doesn't have are hidden.
    for (std::uint32_t code = 1; code <= slots.size(); ++code) {
        const auto slot = board.GetEquipmentBoardSlotInfo(code);
        const bool isThere = slot && slot->equipmentBoardData;
        UIUtility::SetActive(slots.Get(code - 1), isThere);
        if (isThere)
            slots[code - 1].SetUp(*slot, {this, &UIEquipmentBoard::OnSlotClick});
    }
    // A line is lit only if both of its ends have their rune. This needs the lines that MakeLines
    // has just made.
    for (const Line& line : lines_)
        line.shown->SetOpen(HasRune(line.slot) && HasRune(line.parent));
    UIUtility::SetActive(levelLabel, wearer_ != 0);
    levelLabel->text =
        TextOf("DIC_EQUIP_AWAKENING_VALUE_LABEL") + " " +
        FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), board.AwakeCount, inventoryInfo_->MaxAwakeningValue());
    UIUtility::SetActive(disableViewModeObjects, wearer_ != 0);

    std::vector<NorwendData::ItemCountData> runes;
    for (const auto& rune : StackedItemTableHelper::GetRuneItems())
        runes.push_back({rune->id, static_cast<std::uint32_t>(ItemInventoryModel::Get().GetPossessionCount(rune->id))});
    runeListView->Setup(runes);
}

// ---- How large it is

float UIEquipmentBoard::SmallestScale() const {
    switch (OrEmpty(inventoryInfo_->Data).rarity) {
        case 2:
            return GameSettingsHelper::RuneBoardCameraMinScale2();
        case 3:
            return GameSettingsHelper::RuneBoardCameraMinScale3();
        case 4:
            return GameSettingsHelper::RuneBoardCameraMinScale4();
        case 5:
            return GameSettingsHelper::RuneBoardCameraMinScale5();
        case 6:
            return GameSettingsHelper::RuneBoardCameraMinScale6();
        // Takes in rarity 1 and whatever lies outside 2 to 6, such as that of a piece without
        // data.
        default:
            return GameSettingsHelper::RuneBoardCameraMinScale1();
    }
}
void UIEquipmentBoard::SetScale(float scale) {
    constexpr float kTiny = 0.2f;  // smaller ones can't be read, whatever the settings say
    // The upper limit is applied last and so wins over the others. With a smallest scale of 0.15,
    // asking for 0.1 gives 0.2, and asking for 1.3 gives 1.
    scale = std::min(std::max({scale, SmallestScale(), kTiny}), 1.0f);
    boardRoot->SetLocalScale({scale, scale, 1});
    scrollView->RestrictWithinBounds(true);
}
void UIEquipmentBoard::OnScrolled(SceneObject* object, float amount) {
    constexpr float kNotch = 0.05f;
    // The event tells of scrolling anywhere, so only what happens over this view counts. An amount
    // of 2 takes a scale of 0.5 to 0.6.
    if (object && object->IsBelow(scrollView->GetObject()))
        SetScale(boardRoot->LocalScale().x + amount * kNotch);
}
void UIEquipmentBoard::OnPinched(SceneObject* start, Vector2 first, Vector2 second) {
    if (!start || !start->IsBelow(scrollView->GetObject()))
        return;
    constexpr float kPixels = 100;  // that change it by its whole size
    // The first event of a gesture finds 0 and only stores the distance; each later one adds the
    // difference to the one before. From 200 to 250 pixels the scale grows by 0.5. OnPinchEnd puts
    // it back to 0, else the next gesture would begin with a jump.
    const float distance = (second - first).Length(), before = std::exchange(pinched_, distance);
    if (before > 0)
        SetScale(boardRoot->LocalScale().x + (distance - before) / kPixels);
}

// ---- Setting runes

void UIEquipmentBoard::OnSlotClick(std::uint32_t slotCode) {
    if (!wearer_ || isBusy_)
        return;
    // With the question switched on, an empty place is checked by the server first, and a filled
    // one opens the dialog as error_equipmentboard_opened, which offers removal. Switched off, the
    // rune is set at once, or the reset dialog opens directly.
    const bool asksFirst = Config::GetGameConfig().ShowSetRuneConfirmDialog.value();
    if (!HasRune(slotCode))
        Start(asksFirst ? Check(slotCode) : SetRunes({slotCode}, false));
    else if (asksFirst)
        ShowConfirmDialog(slotCode, {}, enum_result_state::error_equipmentboard_opened);
    else
        OpenRuneResetConfirmDialog(slotCode);
}

// Asks the server what would happen, and then the player.
Routine UIEquipmentBoard::Check(std::uint32_t slotCode) {
    isBusy_ = true;
    // The flag true makes this a mere question; SetRunes sends false in the same position.
    const auto answer = InventoryRequests::SendEquipmentBoardRequest(
        wearer_, OrEmpty(inventoryInfo_->Data).equipSlot, slotCode, true, PriceOf(*inventoryInfo_, 0).CampaignCode());
    co_await answer;
    // Cleared before the dialog opens, because its confirm callback does nothing while the board
    // is busy.
    isBusy_ = false;
    if (const auto* told = answer.Heard())
        ShowConfirmDialog(slotCode, std::get<4>(*told), std::get<0>(*told));
    else
        answer.Worked();  // the player reads that nothing has come
}

void UIEquipmentBoard::TakeOver(const OpenSlots& open) {
    // Only the places that have their rune change; board codes and recommendation are handed back
    // as they were.
    const auto before = inventoryInfo_->equipmentBoardInfo;
    inventoryInfo_->UpdateEquipmentBoardInfo(before->baseBoardCode, before->extraBoardCode, before->recommendation,
                                             open.normal, open.extra);
}
void UIEquipmentBoard::OnRuneRemoved(const OpenSlots& open) {
    TakeOver(open);
    Refresh();
}

// The list is taken by value, since the routine goes on after the caller's own list is gone. It
// must not be empty: the first entry is read for a single rune and for a refusal.
Routine UIEquipmentBoard::SetRunes(Slots slotCodes, bool isEasySet) {
    struct Outcome {
        std::uint32_t result, level;
        Slots opened;
        OpenSlots open;
    };
    std::optional<Outcome> outcome;
    const std::uint32_t place = OrEmpty(inventoryInfo_->Data).equipSlot,
                        campaign = PriceOf(*inventoryInfo_, 0).CampaignCode();
    isBusy_ = true;
    BattlePowerNotificationModel::Get().NotifyCharacterDelayed(wearer_);
    if (isEasySet) {
        const auto answer = InventoryRequests::SendEquipmentBoardRequest(wearer_, place, slotCodes, false, campaign);
        co_await answer;
        // This answer has one element more before the level than the one for a single place:
        // level, opened places and open state are at 4, 5 and 7 here, at 3, 4 and 6 below.
        if (const auto* told = answer.Heard())
            outcome = Outcome{std::get<0>(*told), std::get<4>(*told), std::get<5>(*told), std::get<7>(*told)};
        else
            answer.Worked();
    } else {
        const auto answer = InventoryRequests::SendEquipmentBoardRequest(wearer_, place, slotCodes[0], false, campaign);
        co_await answer;
        if (const auto* told = answer.Heard())
            outcome = Outcome{std::get<0>(*told), std::get<3>(*told), std::get<4>(*told), std::get<6>(*told)};
        else
            answer.Worked();
    }
    // No outcome means that no answer was heard; any result other than 0 is a refusal.
    const bool isSet = outcome && !outcome->result;
    if (isSet) {
        // Has to come before DrawLine, which animates only lines whose parent has its rune. If 1
        // and 2 open together and 2 hangs on 1, the line to 2 is found only because 1 already
        // counts as set.
        TakeOver(outcome->open);
        inventoryInfo_->Level = outcome->level;
        co_await DrawLine(outcome->opened);
    }
    isBusy_ = false;
    // Also after a failure, as inventory updates that came in meanwhile were not drawn.
    Refresh();
    // A single rune needs no message once its animation has played. A refusal is explained in the
    // dialog, for the first place that was asked for.
    if (isSet && isEasySet)
        CommonDialogManager::Open_Ok(TextOf("DIC_EQUIP_RUNE_EASY_SET_FINISH_MESSAGE") + "\n" +
                                     UIRuneEasySetWindow::WhatStaysFree(*inventoryInfo_, true));
    else if (outcome && !isSet)
        ShowConfirmDialog(slotCodes[0], outcome->opened, outcome->result);
}

// One after the other, faster and faster.
Routine UIEquipmentBoard::DrawLine(Slots opened) {
    constexpr float kShortest = 0.2f, kLargestStep = 0.1f;
    float seconds = 0.4f, step = 0.04f;
    for (const std::uint32_t code : opened) {
        for (const Line& line : lines_)
            if (line.slot == code && HasRune(line.parent))
                line.shown->LineAnimation(seconds);
        co_await Seconds(seconds);
        ShowRune(code);
        // The step doubles up to its limit: the runes take 0.4, 0.32 and 0.22 seconds, and from
        // the fourth on 0.2 each.
        step = std::min(step * 2, kLargestStep);
        seconds = std::max(seconds - step, kShortest);
    }
}
void UIEquipmentBoard::ShowRune(std::uint32_t slotCode) {
    constexpr float kShake = 12, kShakeSeconds = 0.15f, kBeside = 170;
    const auto slot = inventoryInfo_->equipmentBoardInfo->GetEquipmentBoardSlotInfo(slotCode);
    if (!slot || !slot->equipmentBoardData || !slots.Get(slotCode - 1))
        return;
    slots[slotCode - 1].SetOpen(true);
    slots[slotCode - 1].PlayAnimation();
    SoundManager::OneShotSE(Sound::SEID::RuneSet);
    PlayEffectOver(Norwend::EffectID::RuneOpenEffect, slots[slotCode - 1], shaken);
    // Moved aside first, so that the tween has a way to go back to the middle.
    shaken->SetLocalPosition({kShake, -kShake});
    TweenPosition::Begin(*shaken, kShakeSeconds, {});
    auto& popup = *UIUtility::Instantiate(popupRoot, runeStatusPopupTemplate);
    popup.GetObject().SetActive(true);
    const Vector3 place = PlaceOf(slotCode);  // which lights up beside it
    // The popup is put on the side towards the middle: a place at x = 300 has it at 130, one at
    // -300 at -130. In the middle itself it goes to the right.
    popup.GetObject().SetLocalPosition(place + Vector3(place.x > 0 ? -kBeside : kBeside, 0));
    popup.Setup(OrEmpty(slot->equipmentBoardEffectData),
                PriceOf(*inventoryInfo_, slot->equipmentBoardData->itemUpgradePrice).gold);
}

void UIEquipmentBoard::ShowConfirmDialog(std::uint32_t slotCode, const Slots& opened, std::uint32_t result) {
    // The places are copied into the callback, so it doesn't depend on the caller's list.
    WindowManager::CreateAndOpen<UIEquipmentBoardConfirmDialog>(
        {this, [=, this](UIEquipmentBoardConfirmDialog& dialog) {
             dialog.SetUp(inventoryInfo_, slotCode, opened, result);
             dialog.confirmCallback = {this, [this, slotCode] {
                                           // Asked again at the moment of confirming, since
                                           // something else may have started while the dialog was
                                           // open.
                                           if (!isBusy_)
                                               Start(SetRunes({slotCode}, false));
                                       }};
             dialog.removeCallback = {this, [this, slotCode] { OpenRuneResetConfirmDialog(slotCode); }};
         }});
}
void UIEquipmentBoard::OpenRuneResetConfirmDialog(std::uint32_t slotCode) {
    // The dialog gets plain values and no callback; the board hears of a removed rune through
    // OnRuneRemoved.
    WindowManager::CreateAndOpen<UIRuneResetConfirmDialog>(
        [place = OrEmpty(inventoryInfo_->Data).equipSlot, wearer = wearer_, slotCode](auto& dialog) {
            dialog.SetUp(place, wearer, slotCode);
        });
}

// ---- Many at once

// Who opens a place opens the way to it, too: only the ends of the ways are named.
void UIEquipmentBoard::AutoEquipment(const EquipmentBoardInfo::Slots& affordable) {
    Slots ends;
    for (const auto& slot : affordable) {
        // If 1, 2 and 3 can be paid for, 2 hangs on 1 and 3 on 2, then only 3 is named, as nothing
        // in the list is a child of it.
        const bool isOnTheWay = std::any_of(affordable.begin(), affordable.end(),
                                            [&](const auto& other) { return other.IsChildOf(slot.slotCode); });
        if (!isOnTheWay)
            ends.push_back(slot.slotCode);
    }
    // An empty list must not reach SetRunes, which reads its first entry.
    if (!isBusy_ && !ends.empty())
        Start(SetRunes(ends, true));
}

void UIEquipmentBoard::OpenRuneEasySetWindow() {
    auto& config = Config::GetGameConfig();
    if (!wearer_ || isBusy_)
        return;
    if (config.ShowSetRuneConfirmDialog.value())
        return WindowManager::CreateAndOpen<UIRuneEasySetWindow>(
            {this, [this](UIRuneEasySetWindow& window) { window.Setup(*this, inventoryInfo_); }});
    // Without the question no window opens: the places are worked out here and set at once, or the
    // player reads why there are none.
    const auto affordable = UIRuneEasySetWindow::FreeSlots(*inventoryInfo_, true);
    if (affordable.empty())
        return CommonDialogManager::Open_Ok(TextOf(UIRuneEasySetWindow::WhyNone(*inventoryInfo_)));
    AutoEquipment(affordable);
}

// ---- Buttons

void UIEquipmentBoard::OnClickCenterSlot() {
    // The window gets the piece of this moment; a later exchange in OnInventoryUpdated is not
    // passed on from here.
    WindowManager::CreateAndOpen<UIEquipmentBoardInfo>(
        [piece = inventoryInfo_](UIEquipmentBoardInfo& window) { window.Setup(piece); });
}
void UIEquipmentBoard::OnClickButtonRuneEffect() {
    WindowManager::CreateAndOpen<UIEquipmentBoardEffectDialog>(
        [piece = inventoryInfo_, wearer = wearer_](auto& dialog) { dialog.SetUp(piece, wearer); });
}
void UIEquipmentBoard::OnClickCheckbox() {
    // OnSlotClick and OpenRuneEasySetWindow read the setting each time, so it counts from the next
    // click on.
    Config::GetGameConfig().ShowSetRuneConfirmDialog.SetValue(showConfirmDialogToggle->IsOn());
}
void UIEquipmentBoard::OnClickDefaultCameraScaleCheckbox() {
    // The scale on show stays as it is; Set reads this when a piece is next put on the board.
    Config::GetGameConfig().RuneBoardDefaultWholeView.SetValue(defaultCameraScaleSettingToggle->IsOn());
}
