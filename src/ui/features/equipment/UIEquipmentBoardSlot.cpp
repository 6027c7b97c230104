/*
 * Draws the parts of a rune board: slots, the lines that join them, and a popup that rises and
 * then deletes itself. Slots and lines get their data in a setup call and can then be switched
 * between open and closed at will. A line has to be set up first, since its later calls use the
 * length stored there. WhatRuneBrings makes the popup's text from an effect and can be called by
 * other code as well.
 */
#include "UIEquipmentBoardSlot.h"

#include <cmath>
#include <map>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "masterdata/EquipmentBoardData.h"
#include "masterdata/EquipmentBoardEffectData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "protocol/enum_effecttype.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::GameSettingsHelper;
using Norwend::Zoz::TextOf;

COMPONENT(UIEquipmentBoardSlot);
COMPONENT(UIEquipmentBoardRelationLine);
COMPONENT(UIRuneStatusPopup);

// ---- UIEquipmentBoardSlot

static std::string SpriteOf(std::uint32_t slotType) {
    // Built on the first call and kept for the later ones. Type 32003 gives
    // "Rune_ATK_magnification1", while a type that is not in the table, such as 40000, gives
    // "Rune_Lock1".
    static const std::map<std::uint32_t, std::string> kNames = {{31001, "HP_fixed1"},
                                                                {31002, "HP_fixed2"},
                                                                {31003, "HP_magnification1"},
                                                                {31004, "HP_magnification2"},
                                                                {31101, "Summon_magnification1"},
                                                                {31102, "Summon_magnification2"},
                                                                {32001, "ATK_fixed1"},
                                                                {32002, "ATK_fixed2"},
                                                                {32003, "ATK_magnification1"},
                                                                {32004, "ATK_magnification2"},
                                                                {33001, "MGC_fixed1"},
                                                                {33002, "MGC_fixed2"},
                                                                {33003, "MGC_magnification1"},
                                                                {33004, "MGC_magnification2"},
                                                                {34001, "DEF_fixed1"},
                                                                {34002, "DEF_fixed2"},
                                                                {34003, "DEF_magnification1"},
                                                                {34004, "DEF_magnification2"},
                                                                {35001, "RES_fixed1"},
                                                                {35002, "RES_fixed2"},
                                                                {35003, "RES_magnification1"},
                                                                {35004, "RES_magnification2"},
                                                                {36001, "Lock1"},
                                                                {36002, "Lock2"},
                                                                {36003, "Lock3"},
                                                                {37001, "INT_magnification1"},
                                                                {37002, "INT_magnification2"},
                                                                {38001, "Dup_magnification1"},
                                                                {38002, "Dup_magnification2"},
                                                                {39001, "Ddown_magnification1"},
                                                                {39002, "Ddown_magnification2"}};
    const auto name = kNames.find(slotType);
    return "Rune_" + (name != kNames.end() ? name->second : "Lock1");
}

void UIEquipmentBoardSlot::SetUp(const Info& info, const Callback<std::uint32_t>& onClick) {
    // Kept along with the callback, as OnSlotClick passes this code on to tell which slot was
    // touched.
    slotCode_ = info.slotCode;
    onClick_ = onClick;
    const std::uint32_t type = info.equipmentBoardData->slotType;
    UIUtility::SetSprite(icon, SpriteOf(type));
    const auto& large = GameSettingsHelper::LargeDisplayRuneSlotTypeList();
    const bool isLarge = Contains(large, static_cast<std::int32_t>(type));
    // Other types get 1 rather than being skipped, so that an object set up again does not keep
    // the scale of a large one.
    const float scale = isLarge ? GameSettingsHelper::LargeDisplayRuneSlotSizeRate() : 1;
    GetObject().SetLocalScale({scale, scale, 1});
    if (auto* touched = GetObject().Find<HitBox>()) {  // a finger is broader than it
        touched->followsWidget = false;
        // With a rate of 1.5, an icon of 80 by 60 gets a box of 120 by 90. The sprite has to be
        // set by then, as the size is reckoned from the icon.
        const float size = GameSettingsHelper::RuneSlotColliderSizeRate();
        touched->size = Vector2{static_cast<float>(icon->Width()) * size, static_cast<float>(icon->Height()) * size};
    }
    SetOpen(info.open);
}
void UIEquipmentBoardSlot::SetOpen(bool opened) {
    // About 0.502 for red, green and blue. Alpha stays 1, so a closed slot is darker but not
    // see-through.
    constexpr float kClosed = 128 / 255.0f;
    icon->color = opened ? Color::White() : Color{kClosed, kClosed, kClosed, 1};
}
void UIEquipmentBoardSlot::PlayAnimation() {
    constexpr float kLarger = 1.6f, kSeconds = 0.3f;
    // Works on the icon's object, whereas SetUp scales the slot's own. The icon can therefore end
    // at 1 without undoing the scale of a large slot.
    icon->GetObject().SetLocalScale({kLarger, kLarger, 1});
    TweenScale::Begin(icon->GetObject(), kSeconds, Vector3::One());
}

// ---- UIEquipmentBoardRelationLine

void UIEquipmentBoardRelationLine::Setup(Vector3 from, Vector3 to) {
    const Vector3 way = to - from;
    // The fraction is cut off, as widths are set in whole units: from (0, 0) to (30, 40) gives 50,
    // and a distance of 50.9 gives 50 too.
    length_ = static_cast<int>(way.Length());
    GetObject().SetLocalPosition(from);
    // atan2 takes both signs into account and copes with a way straight up, where y / x would
    // divide by zero. A way of (30, 40) gives about 53.13 degrees, (-30, 40) about 126.87.
    GetObject().SetLocalAngles({0, 0, std::atan2(way.y, way.x) * Maths::kRadiansToDegrees});
    ground->SetWidth(length_);
}
void UIEquipmentBoardRelationLine::SetOpen(bool isOpen) {
    UIUtility::SetActive(shine, isOpen);
    // Set on closing as well, so that a width left by LineAnimation does not stay.
    shine->SetWidth(length_);
}
void UIEquipmentBoardRelationLine::LineAnimation(float seconds) {
    SetOpen(true);
    // Has to follow SetOpen, which has just given the shine its full width. The tween then takes
    // it from 0 to length_.
    shine->SetWidth(0);
    TweenWidth::Begin(shine->GetObject(), seconds, length_);
}

// ---- UIRuneStatusPopup

std::string WhatRuneBrings(const NorwendData::EquipmentBoardEffectData& effect) {
    using Effect = Norwend::Network::mission_protocol::enum_effecttype;
    // All bits set. It fills the column of a value that has no effect of that kind, such as the
    // damage rates, which come in percent only.
    static constexpr std::uint32_t kNone = ~0u;
    struct Value {
        const char* name;
        std::uint32_t byNumber, byPercent;  // the effects that raise it
    };
    static constexpr Value kValues[] = {
        {"DIC_CHARACTER_MENU_AWAKE", Effect::unusing, kNone},
        {"DIC_PARAM_HP", Effect::add_hp, Effect::rate_hp},
        {"DIC_PARAM_PHYSICS_ATTACK", Effect::add_physics_attack, Effect::rate_physics_attack},
        {"DIC_PARAM_MAGIC_ATTACK", Effect::add_magic_attack, Effect::rate_magic_attack},
        {"DIC_PARAM_PHYSICS_DEFENSE", Effect::add_physics_defence, Effect::rate_physics_defence},
        {"DIC_PARAM_MAGIC_DEFENSE", Effect::add_magic_defence, Effect::rate_magic_defence},
        {"DIC_PARAM_INTELLIGENCE", Effect::add_intellect, Effect::rate_intellect},
        {"DIC_PARAM_SUMMON_STATUS_UP_RATE", Effect::add_summon_boost_all, Effect::rate_summon_boost_all},
        {"DIC_PARAM_DAMAGE_RATE", kNone, Effect::dmg_rate},
        {"DIC_PARAM_GAVE_DAMAGE_RATE", kNone, Effect::gave_dmg_rate}};
    const int amount = static_cast<int>(effect.effectValue);
    // 5 becomes "+5", a negative amount gets no plus, and 0 becomes empty text, so that only the
    // name and what surrounds the number are left.
    const std::string number = (amount > 0 ? "+" : "") + (amount ? AmountText(amount) : "");
    for (const auto& [name, byNumber, byPercent] : kValues) {
        // Rows are tried from the top and the first match returns, so a code listed twice would
        // get the name of the upper row.
        if (effect.effectCode == byNumber)
            return TextOf(name) + " " + number;
        // The format gets the finished text rather than the amount, which keeps the plus sign in
        // front of the number.
        if (effect.effectCode == byPercent)
            return TextOf(name) + " " + FormatText(TextOf("DIC_CMN_PERCENT_FORMAT1"), number);
    }
    // A code found in no row still shows its bare number, such as "+5".
    return number;
}

void UIRuneStatusPopup::Setup(const NorwendData::EquipmentBoardEffectData& effect, std::uint64_t gold) {
    statusLabel->text = WhatRuneBrings(effect);
    // A cost of 0 leaves the label empty instead of showing "-0".
    goldLabel->text = gold ? "-" + AmountText(gold) : "";
    Start(Rise());
}
// To its place, so that it stays on the board beside the topmost rune, too.
Routine UIRuneStatusPopup::Rise() {
    constexpr float kSeconds = 1.2f, kHeight = 70;
    // Read before the object is lowered by 70, as this is where the tween has to end. Whoever
    // makes the popup must therefore place it before Rise runs.
    const Vector3 place = GetObject().LocalPosition();
    GetObject().SetLocalPosition(place - Vector3{0, kHeight});
    TweenPosition::Begin(GetObject(), kSeconds, place);
    // As long as the tween, so the popup goes when it has arrived. Its maker need not delete it
    // and must not count on it afterwards.
    co_await Seconds(kSeconds);
    UIUtility::DeleteObject(GetObject());
}
