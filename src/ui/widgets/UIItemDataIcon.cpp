/*
 * Shows an item in a cell with its picture, ground, stars, level, counts and signs. UIItemDataIcon
 * keeps what is wanted in its fields, while UIItemDataIconSettings holds the widgets, which may
 * arrive later. Each Setup overload starts with Begin, works out the conversion level and ends in
 * LoadAndApply, which applies the fields at once or when Adopt receives the parts. SetupLevel,
 * SetupSelectNumber and SetArrowState store their value and pass it on if the parts are there;
 * Apply repeats it for new parts.
 */
#include "UIItemDataIcon.h"

#include "UIRarityStars.h"
#include "UIUtility.h"
#include "core/WindowIndex.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "masterdata/ConversionEquipmentData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemData.h"
#include "masterdata/PremiumEquipmentData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"
#include "ui/widgets/UIHonorIcon.h"

COMPONENT(UIItemDataIconSettings);
COMPONENT(UIItemDataIcon);

using namespace Norwend::Zoz;
using NorwendData::IconData;
using NorwendData::INorwendItemData;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

// ---- The parts

void UIItemDataIconSettings::SetDepths(int start) {
    // Distances above the start: from 100 on, the ground lies at 100, the picture at 110, the
    // signs at 120 and the root at 130. UIIcon uses up to three depths for picture, frame and
    // decoration, here 10 to 12, so kCoreFrame has to stay above 12.
    constexpr int kIcon = 10, kCoreFrame = 15, kState = 20, kEquipped = 25, kRoot = 30;
    const auto set = [start](int above, std::initializer_list<Widget*> widgets) {
        for (auto* widget : widgets)
            UIUtility::SetDepth(widget, start + above);
    };
    set(0, {backgroundSprite.Get(), animaBackgroundSprite.Get(), anima2BackgroundSprite.Get()});
    set(1, {conversionEquipmentBackground.Get()});
    uiIcon->iconDepth = start + kIcon;
    if (honorIcon)
        honorIcon->depth = start + kIcon;
    set(kCoreFrame, {animaCoreFrameSprite.Get(), anima2CoreFrameSprite.Get()});
    set(kState, {lockIconSprite.Get(), leaderIconSprite.Get(), teamIconSprite.Get(), kvbEquipmentIconSprite.Get(),
                 equipmentNotSynthesizableIconSprite.Get(), onlyDisplayEquipmentIconSprite.Get(), levelLabel.Get(),
                 conversionEquipmentLevelLabel.Get(), possessionCountLabel.Get(), possessionCountMultiplayLabel.Get(),
                 selectNumberSprite.Get()});
    // The stars begin at the depth of the signs, and the receive count moves up with them: a
    // RarityCount of 5 puts it at start + 25.
    rarityStarsTable->SetDepth(start + kState);
    set(kState + static_cast<int>(rarityStarsTable->RarityCount()),
        {receiveCountLabel.Get(), receiveCountMultiplayLabel.Get()});
    set(kEquipped, {equipmentIconSprite.Get(), selectNumberLabel.Get()});
    // Labels below the number in the scene have depths of their own and must be raised with it.
    for (auto* sign : selectNumberLabel->GetObject().FindAllBelow<Label>())
        UIUtility::SetDepth(sign, start + kEquipped);
    set(kRoot, {rootWidget.Get()});
    if (ownerCharacterIcon)
        ownerCharacterIcon->iconDepth = start + kState;
}

void UIItemDataIconSettings::ShowPicture(const INorwendItemData& item, UIIconSettings::Size size, bool isQuestionMark) {
    uiIcon->size = size;
    // Just one of the two icons draws. A title goes to honorIcon and clears uiIcon; for anything
    // else honorIcon gets an empty item, which blanks it.
    const bool isTitle = DataUtility::ToCodeToken(item.Code) == Token::title;
    if (honorIcon)
        honorIcon->Setup(isTitle ? item : INorwendItemData(), size);
    if (isTitle || !item.Icon) {
        uiIcon->Clear();
    } else if (isQuestionMark) {
        // Type and frame are kept, but code and decoration are left out, so the question mark
        // doesn't give away the item.
        uiIcon->Set(IconData{.type = item.Icon->type, .frame = item.Icon->frame});
    } else {
        uiIcon->Set(item.Icon);
    }
}

void UIItemDataIconSettings::SetupBackground(int rarity) {
    UIUtility::SetSprite(backgroundSprite,
                         GameSettingsHelper::DataIconBackGroundSpriteNamePrefix() + std::to_string(rarity), true);
}

void UIItemDataIconSettings::SetupOnlyWithIcon(const IconData& icon, UIIconSettings::Size size, int startDepth) {
    SetDepths(startDepth);
    uiIcon->size = size;
    uiIcon->Set(icon);
    if (honorIcon)
        honorIcon->ResetIcon();
    // There is no item behind a bare icon, so stars and ground are set for rarity 0.
    rarityStarsTable->SetRarity(0);
    SetupBackground(0);
}

// Equipment made for one character shows whose it is.
void UIItemDataIconSettings::SetupOwnerIcon(std::uint64_t itemCode, UIIconSettings::Size size) {
    const auto token = DataUtility::ToCodeToken(itemCode);
    IconData icon{};
    // A premium row holds a whole IconData, which may be absent; the other tables give a type and
    // a code, from which the icon is built here.
    if (token == Token::premium_equipment) {
        const auto row = PremiumEquipmentTableHelper::GetData(itemCode);
        ShowOwnerIcon(row ? row->characterIcon.Get() : nullptr, size);
        return;
    }
    if (token == Token::equipment) {
        if (const auto row = ItemTableHelper::GetEquipment(itemCode))
            icon = {.type = row->characterIconType, .code = row->characterIconCode};
    } else if (const auto row = ItemTableHelper::GetStackItem(itemCode)) {
        icon = {.type = row->characterIconType, .code = row->characterIconCode};
    }
    // Type and code must both be set: type 3 with code 0 means no owner and hides the icon. A
    // pointer to the local icon will do, because UIIcon::Set makes its own copy.
    ShowOwnerIcon(icon.type && icon.code && !icon.IsEmpty() ? &icon : nullptr, size);
}

void UIItemDataIconSettings::ShowOwnerIcon(const IconData* icon, UIIconSettings::Size size) {
    UIUtility::SetActive(ownerCharacterIcon, icon != nullptr);
    if (!ownerCharacterIcon || !icon)
        return;
    ownerCharacterIcon->size = size;
    ownerCharacterIcon->Set(*icon);
}

static std::string LevelText(std::uint32_t level) {
    return FormatText(StringTableHelper::Get("DIC_PARAM_LEVEL_FORMAT"), level);
}
void UIItemDataIconSettings::SetupLevel(int level, bool isMaximumLevel) {
    levelLabel->text = LevelText(static_cast<std::uint32_t>(level));
    levelLabel->color = isMaximumLevel ? maxLevelColor : normalColor;
}
void UIItemDataIconSettings::SetupConversionEquipmentLevel(std::uint32_t level) {
    UIUtility::SetSprite(conversionEquipmentBackground,
                         GameSettingsHelper::CONVERSION_EQUIPMENT_BACKGROUND_SPRITE_NAME(), true);
    UIUtility::SetLabelText(conversionEquipmentLevelLabel, LevelText(level));
}

// None at all is written in red. The sign is a part of the label, and stands right before the first digit.
static void ShowCount(std::uint32_t count, Label& label, Label* sign, const Color& normal) {
    // The text has to be set before the sign is placed, since PrintedSize below measures it.
    label.text = AmountText(count);
    const Color color = count ? normal : Color{1, 0, 0, 1};
    label.color = color;
    if (!sign)
        return;
    sign->color = color;
    const auto right = [](const Label& one) { return one.LocalRect().x + one.LocalRect().width; };
    Vector3 place = sign->GetObject().LocalPosition();
    // The digits end at the right edge of the label. With that edge at 50 and a printed width of
    // 30 they begin at 20; a sign whose own rectangle ends at 8 is moved to x = 12, so that it
    // ends at 20 as well.
    place.x = right(label) - label.PrintedSize().x - right(*sign);
    sign->GetObject().SetLocalPosition(place);
}
void UIItemDataIconSettings::SetupPossessionCount(std::uint32_t count) {
    ShowCount(count, *possessionCountLabel, possessionCountMultiplayLabel.Get(), normalColor);
}
void UIItemDataIconSettings::SetupReceiveCount(std::uint32_t count) {
    ShowCount(count, *receiveCountLabel, receiveCountMultiplayLabel.Get(), normalColor);
}
void UIItemDataIconSettings::SetupSelectNumber(int number) {
    selectNumberLabel->text = std::to_string(number);
}
// Just the sign of the state counts: -2 shows the arrow down, 3 the arrow up with its light frame,
// both with restrictionRoot, and 0 hides all four.
void UIItemDataIconSettings::ShowArrow(int state) {
    UIUtility::SetActive(ArrowDownSprite, state < 0);
    UIUtility::SetActive(restrictionRoot, state != 0);
    UIUtility::SetActive(ArrowUpSprite, state > 0);
    UIUtility::SetActive(ArrowLightFrame, state > 0);
}

// ---- What is shown

void UIItemDataIcon::OnWake() {
    // A handler that was set before the cell woke is kept; the detail window is only the default.
    if (onClick.IsEmpty())
        onClick.Set(this, &UIItemDataIcon::OpenDetailWindow);
}
void UIItemDataIcon::OnDefaultBuild() {
    GetObject().Require<Widget>().SetSize(100, 100);
}

// Anima lie on grounds of their own, but for those that are stacked items, too. 0: no such thing.
static std::int32_t AnimaKind(std::uint64_t itemCode) {
    // The token itself is the result, so that Begin can tell the two kinds of anima apart by one
    // value.
    const std::int32_t token = DataUtility::ToCodeToken(itemCode);
    const bool isAnima =
        token == Token::anima || (token == Token::anima2 && !StackedItemTableHelper::GetStackItem(itemCode));
    return isAnima ? token : 0;
}

// Nothing of the thing before stays. Who shows something else as an anima, such as a beast, chooses the ground himself.
void UIItemDataIcon::Begin(const INorwendItemData& item, std::uint64_t ownerCode) {
    const std::int32_t anima = AnimaKind(ownerCode);
    // ownerCode_ still holds the thing before, so this must come ahead of its assignment below.
    // From an anima to a sword the anima grounds go off; from a sword to a potion they stay as the
    // caller chose them, unless isPreferenceAnima is set.
    if (anima || AnimaKind(ownerCode_) || isPreferenceAnima) {
        ShowAnimaBackground = anima == Token::anima;
        ShowAnima2Background = anima == Token::anima2;
    }
    // item_.Icon may point to the icon that ownIcon_ keeps alive, so item_ is replaced before
    // ownIcon_ lets go of it.
    item_ = item;
    ownIcon_ = nullptr;
    ownerCode_ = ownerCode;
    PrevWindow.reset();
    ShowEquipmentNotSynthesizableIcon = false;
    ShowOnlyDisplayEquipmentIcon = false;
}

void UIItemDataIcon::Setup(const INorwendItemData& item, bool isAcquirable) {
    Begin(item, item.Code);
    isAcquirable_ = isAcquirable;
    SetConversion(item);
    const auto token = DataUtility::ToCodeToken(item.Code);
    const auto equipment = item.As<NorwendData::ItemData>();
    // Begin has turned both signs off, so they are set after it. The token alone isn't enough: the
    // item must also carry the row of its kind.
    ShowEquipmentNotSynthesizableIcon = token == Token::equipment && equipment && !equipment->Synthesizable();
    ShowOnlyDisplayEquipmentIcon = token == Token::premium_equipment && item.As<NorwendData::PremiumEquipmentData>();
    LoadAndApply();
}
void UIItemDataIcon::SetupWithLevel(const INorwendItemData& item, int level, bool isAcquirable) {
    // Stored before Setup, because Setup applies the fields at once when the parts are already
    // there. The counts in the two methods below follow the same order.
    level_ = level;
    isMaxLevel_ = false;
    Setup(item, isAcquirable);
}
void UIItemDataIcon::SetupWithPossessionCount(const INorwendItemData& item, std::uint32_t count) {
    possessionCount_ = count;
    ShowPossessionCount = true;
    Setup(item);
}
void UIItemDataIcon::SetupWithReceiveCount(const INorwendItemData& item, std::uint32_t count) {
    receiveCount_ = count;
    ShowReceiveCount = true;
    Setup(item);
}

void UIItemDataIcon::Setup(const IconData& icon, int rarity) {
    Begin({}, 0);
    // The copy is kept here because item_.Icon only points to it, and the parts may arrive long
    // after the caller's icon is gone.
    ownIcon_ = std::make_shared<IconData>(icon);
    item_.Icon = ownIcon_.get();
    item_.Rarity = rarity;
    SetConversion({});
    LoadAndApply();
}

void UIItemDataIcon::Setup(const NorwendData::ShopTabLineUpItemData& row, std::optional<int> rarity) {
    // The row gives picture and rarity, but the code of the item it offers decides on anima
    // ground, owner and conversion level.
    Begin(row, row.itemCode);
    if (rarity)
        item_.Rarity = *rarity;
    SetConversion(ItemTableHelper::GetItemData(row.itemCode));
    LoadAndApply();
}

// Conversion equipment has levels of its own, which its background tells.
void UIItemDataIcon::SetConversion(const INorwendItemData& item) {
    const auto equipment = item.As<NorwendData::ItemData>();
    // Emptied first, so that an item without a conversion id shows neither this level nor its
    // background.
    conversionLevel_.reset();
    if (!equipment || !equipment->conversionEquipmentId)
        return;
    const auto row = ItemTableHelper::GetConversionEquipmentData(equipment->conversionEquipmentId);
    // An id without a row still counts as conversion equipment, at level 0. ApplySwitches asks
    // whether there is a value, not whether it is above zero.
    conversionLevel_ = row ? row->level : 0;
}

void UIItemDataIcon::LoadAndApply() {
    // Parts in use are filled again. Otherwise those assigned to this cell are copied, or used
    // themselves if shouldAvoidCreation is set, and without any the common prefab is loaded. A
    // Setup during that load starts no second one, as Adopt applies the fields as they are by
    // then.
    if (setting_) {
        Apply();
    } else if (itemDataIconSettings) {
        Adopt(shouldAvoidCreation ? itemDataIconSettings.Get()
                                  : UIUtility::InstantiateGetComponent<UIItemDataIconSettings>(
                                        *this, itemDataIconSettings->GetObject()));
    } else if (!load_ || !load_->IsLoading()) {
        load_ = LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(this, &UIItemDataIcon::OnLoad));
        ResourcesManager::GetInstance().DataLoad(ResourceID::ItemDataIcon, load_);
    }
}

void UIItemDataIcon::OnLoad(Shared<Prefab> prefab) {
    // A cell that has got its parts in the meantime keeps them; a second set would lie on top of
    // the first.
    if (prefab && !setting_)
        Adopt(prefab->Make(GetObject()).Find<UIItemDataIconSettings>());
}

void UIItemDataIcon::Adopt(UIItemDataIconSettings* setting) {
    setting_ = setting;
    if (!setting_)
        return;
    // The parts may be a copy of an inactive object, which would stay unseen.
    setting_->GetObject().SetActive(true);
    UIUtility::SetLayer(*setting_, GetObject().layer);
    setting_->onClick = Callback<>(this, &UIItemDataIcon::OnClickIcon);
    Apply();
}

void UIItemDataIcon::Apply() {
    // The depths come first, as UIHonorIcon::Setup reads its depth while ShowPicture runs. UIIcon
    // reads its own again when the picture is complete.
    setting_->SetDepths(startDepth);
    setting_->ShowPicture(item_, iconSize, IsShowQuestionMark);
    setting_->rarityStarsTable->SetRarity(item_.Rarity);
    // A cell whose ground doesn't follow the rarity uses that of rarity 1 for everything.
    setting_->SetupBackground(IsBackgroundRarityInfluenced ? item_.Rarity : 1);
    setting_->SetupOwnerIcon(ownerCode_, iconSize);
    // Level, counts and number are optional: one that was never given leaves its label untouched,
    // while a given 0 is written.
    if (level_)
        setting_->SetupLevel(*level_, isMaxLevel_);
    if (conversionLevel_)
        setting_->SetupConversionEquipmentLevel(*conversionLevel_);
    if (possessionCount_)
        setting_->SetupPossessionCount(*possessionCount_);
    if (receiveCount_)
        setting_->SetupReceiveCount(*receiveCount_);
    if (selectNumber_)
        setting_->SetupSelectNumber(*selectNumber_);
    ApplySwitches();
    setting_->ShowArrow(arrowState_);
    // The condition is asked anew at each Apply, so the warning follows the item now shown.
    ShowWarningObject(ShowWarningObjectFunc());
}

void UIItemDataIcon::ApplySwitches() {
    if (!setting_)
        return;
    UIItemDataIconSettings& s = *setting_;
    const bool isAnima = ShowAnimaBackground || ShowAnima2Background;
    // Each part is set either way, on or off, so that reused parts keep nothing of their former
    // state. An anima ground overrules two switches: with ShowAnimaBackground on, the stars and
    // the common ground are hidden even if ShowRarity and ShowBackground are on.
    const std::pair<ObjectOrNull, bool> parts[] = {
        {s.uiIcon, ShowIcon},
        {s.rarityStarsTable, ShowRarity && !isAnima},
        {s.backgroundSprite, ShowBackground && !isAnima},
        {s.lockIconSprite, ShowLockIcon},
        {s.leaderIconSprite, ShowLeaderIcon},
        {s.teamIconSprite, ShowTeamIcon},
        {s.equipmentIconSprite, ShowEquipmentIcon},
        {s.kvbEquipmentIconSprite, ShowKVBEquipmentIcon},
        {s.equipmentNotSynthesizableIconSprite, ShowEquipmentNotSynthesizableIcon},
        {s.onlyDisplayEquipmentIconSprite, ShowOnlyDisplayEquipmentIcon},
        {s.levelLabel, ShowLevel},
        {s.animaBackgroundSprite, ShowAnimaBackground},
        {s.animaCoreFrameSprite, ShowAnimaBackground},
        {s.anima2BackgroundSprite, ShowAnima2Background},
        {s.anima2CoreFrameSprite, ShowAnima2Background},
        {s.possessionCountLabel, ShowPossessionCount},
        {s.possessionCountMultiplayLabel, ShowPossessionCount},
        {s.receiveCountLabel, ShowReceiveCount},
        {s.receiveCountMultiplayLabel, ShowReceiveCount},
        {s.selectNumberLabel, ShowSelectNumber},
        {s.selectNumberSprite, ShowSelectNumber},
        {s.manuallySelectFrame, ShowManuallySelectFrame},
        {s.conversionEquipmentBackground, conversionLevel_ && ShowBackground},
        {s.conversionEquipmentLevelLabel, conversionLevel_.has_value()},
    };
    // A part that a layout lacks is in the list as null.
    for (const auto& [part, shown] : parts)
        UIUtility::SetActive(part, shown);
    if (s.iconCollider)
        s.iconCollider->SetEnabled(ShowCollider);
    if (auto* drag = s.GetObject().Find<DragForwarder>())
        drag->SetEnabled(IsActiveDragScrollView);
}

void UIItemDataIcon::SetupLevel(bool enable, int level, bool isMaxLevel) {
    // Level and colour are kept and written even when enable is false, so the label is right if
    // ShowLevel is turned on later.
    level_ = level;
    isMaxLevel_ = isMaxLevel;
    if (setting_)
        setting_->SetupLevel(level, isMaxLevel);
    ShowLevel = enable;
}
void UIItemDataIcon::SetupSelectNumber(int number) {
    // Kept for parts that aren't loaded yet; Apply writes it then. Calling this also turns the
    // number on, whereas SetupLevel leaves that to its caller.
    selectNumber_ = number;
    if (setting_)
        setting_->SetupSelectNumber(number);
    ShowSelectNumber = true;
}
void UIItemDataIcon::SetArrowState(int state) {
    arrowState_ = state;
    if (setting_)
        setting_->ShowArrow(state);
}
void UIItemDataIcon::CreateOwnerIcon(std::uint32_t iconType, std::uint32_t iconCode) {
    const IconData icon{.type = iconType, .code = iconCode};
    // Nothing is stored: without parts the call has no effect, and the next Apply puts the owner
    // found by ownerCode_ in its place.
    if (setting_)
        setting_->ShowOwnerIcon(&icon, iconSize);
}
void UIItemDataIcon::ShowWarningObject(bool show) {
    // Lasts until the next Apply, which asks ShowWarningObjectFunc again.
    if (setting_)
        UIUtility::SetActive(setting_->warningObjectRoot, show);
}

void UIItemDataIcon::Clear() {
    load_ = nullptr;  // parts that are still on their way aren't wanted
    UIUtility::DeleteObject(setting_);
    // From here on the setters only store their values, until the next Setup gets new parts and
    // Apply writes them. The item and its numbers aren't reset here.
    setting_ = nullptr;
    isAcquirable_ = false;
    PrevWindow.reset();
}

// ---- A click

void UIItemDataIcon::OnClickIcon() {
    // The parts are bound to this method and not to onClick itself, so a handler that is set after
    // Adopt is the one called.
    onClick();
}
