#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/equipment/EquipmentBoardInfo.h"

class Label;
class Sprite;
class Widget;

// A place for a rune on the board of a piece of equipment: grey until one is set.
class UIEquipmentBoardSlot : public NorwendBehaviour {
public:
    using Info = Norwend::Models::EquipmentBoardSlotInfo;
    Bound<Sprite> icon{"icon"};

    void SetUp(const Info& info, const Callback<std::uint32_t>& onClick);
    void SetOpen(bool opened);
    void PlayAnimation();  // a rune has been set

private:
    void OnSlotClick() { onClick_(slotCode_); }
    Handler onSlotClick_{"OnSlotClick", this, &UIEquipmentBoardSlot::OnSlotClick, Absent};

    std::uint32_t slotCode_ = 0;
    Callback<std::uint32_t> onClick_;
};

// Joins such a place with one from which it can be reached. It shines when both have their runes.
class UIEquipmentBoardRelationLine : public Component {
public:
    Bound<Widget> ground{"ground"}, shine{"shine"};

    void Setup(Vector3 from, Vector3 to);
    void SetOpen(bool isOpen);
    void LineAnimation(float seconds);  // the shine comes from its start

private:
    int length_ = 0;
};

// "Attack +5"
std::string WhatRuneBrings(const NorwendData::EquipmentBoardEffectData& effect);

// Tells for a moment what a rune brings and has cost.
class UIRuneStatusPopup : public Component {
public:
    Bound<Label> statusLabel{"statusLabel"}, goldLabel{"goldLabel"};
    void Setup(const NorwendData::EquipmentBoardEffectData& effect, std::uint64_t gold);

private:
    Routine Rise();
};
