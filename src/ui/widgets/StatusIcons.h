/*
 * Declares a family of icons that share one base, and three plain ones beside it. An owner calls
 * the setter of the icon's kind, which ends in the protected Show of UIStatusIcon. A click then
 * travels from the button through the handler to OnClickStatusIcon.
 */
#pragma once
#include <array>

#include "UIIcon.h"

class Button;
class Label;

namespace NorwendData {
enum class CardAttribute : std::int32_t;
struct QuorveBuffData;
struct SubscriptionBoostData;
}  // namespace NorwendData

// Small icons that each show one property by a sprite. Those with a description tell their owner of a click, who then
// shows the description beside them.
class UIStatusIcon : public NorwendBehaviour {
public:
    Bound<Sprite> icon{"icon"};
    Bound<Button> button{"button", Absent};
    // Receives the clicked icon itself, so one function can serve many icons and read Description
    // from each.
    Callback<UIStatusIcon&> OnClickStatusIcon;
    const std::string& Description() const { return description_; }

protected:
    void Show(const std::string& spriteName, const std::string& descriptionKey = {});

private:
    void OnShown() override;
    void OnClickIcon() { OnClickStatusIcon(*this); }
    Handler onClickIcon_{"OnClickIcon", this, &UIStatusIcon::OnClickIcon, Absent};
    // Already the looked-up text, not its key; empty when the value has none.
    std::string description_;
};

class UIElementIcon : public UIStatusIcon {
public:
    void SetAttribute(int attribute);  // enum_attribute
    void SetCardAttribute(NorwendData::CardAttribute attribute);
};

class UIHeightTypeIcon : public UIStatusIcon {
public:
    // Indexes the table in SetHeightType, so a new value needs an entry at the same place.
    enum class HeightType { Ground, Flying, OverRiver };
    void SetHeightType(HeightType heightType);
};

class UIResistIcon : public UIStatusIcon {
public:
    // The order counts twice: it picks the pair of entries in SetResistType and the place in the
    // array given to ShowAll.
    enum class ResistType { Slash, Blow, Stab, Magic };
    void SetResistType(ResistType resistType, std::uint32_t resistParam);  // 1: resists, 2: is weak
    // Against slashes, blows, stabs and magic; what is 0 takes no icon.
    static void ShowAll(const BoundList<UIResistIcon>& icons, const std::array<std::uint32_t, 4>& resistParams);
};

class UIRollIcon : public UIStatusIcon {
public:
    // The order is that of the table in SetRoll.
    enum class Roll { Attacker, MagicKnight, Shooter, Magician, Tanker, Healer, Buffer, Jammer, TrickStar };
    void SetRoll(Roll roll);
};

class UIRaceIcon : public UIStatusIcon {
public:
    // The values up to Wajin (8) index the sprite names directly. Beast lies outside them and is
    // mapped by SetRace; RaceNum, 21, gets no sprite.
    enum class Race { None, Human, Elf, Dwarf, Ork, Lizard, Gassy, Ancient, Wajin, Beast = 20, RaceNum };
    void SetRace(Race race);  // those without a sprite show nothing
};

class UICostIcon : public NorwendBehaviour {
public:
    Bound<Label> costLabel{"costLabel"};
    void SetCost(std::uint32_t cost);
};

class UIQuorveBuffIcon : public NorwendBehaviour {
public:
    Bound<UIIcon> buffIcon{"buffIcon"};
    Bound<SceneObject> activeEffect{"activeEffect"};
    void SetUp(const NorwendData::QuorveBuffData& data, bool enable);
    // Changes only the picture and the effect, for the row that SetUp stored.
    void UpdateEnable(bool enable);

private:
    Ptr<const NorwendData::QuorveBuffData> data_;
};

class UISubscriptionBuffIcon : public NorwendBehaviour {
public:
    Bound<UIIcon> buffIcon{"buffIcon"};
    Bound<SceneObject> activeEffect{"activeEffect"};
    // Set by Setup and open to the owner; the picture comes from the icon passed beside it.
    Ptr<const NorwendData::SubscriptionBoostData> Data;
    void Setup(Ptr<const NorwendData::SubscriptionBoostData> data, const NorwendData::IconData& icon, bool enable);
};
