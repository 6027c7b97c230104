/*
 * Turns game values into sprite names and text keys for small icons. Most setters pick an entry
 * from a table by the value's number and hand it to UIStatusIcon::Show, which sets the sprite on
 * icon and button and looks up the description. The cost and buff icons stand apart and fill their
 * own label or picture.
 */
#include "StatusIcons.h"

#include "UIUtility.h"
#include "WidgetExtensions.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/QuorveBuffData.h"
#include "masterdata/StringTableHelper.h"

COMPONENT(UIStatusIcon);
COMPONENT(UIElementIcon);
COMPONENT(UIHeightTypeIcon);
COMPONENT(UIResistIcon);
COMPONENT(UIRollIcon);
COMPONENT(UIRaceIcon);
COMPONENT(UICostIcon);
COMPONENT(UIQuorveBuffIcon);
COMPONENT(UISubscriptionBuffIcon);

namespace {

struct Entry {
    const char* sprite;
    const char* key;  // the end of its text key
};

template <std::size_t N>
const Entry& Pick(const Entry (&entries)[N], int index) {
    // Static, because the function returns a reference to it. An index outside the table gives
    // this empty entry instead of a read past the end.
    static constexpr Entry none{"", ""};
    return index >= 0 && index < static_cast<int>(N) ? entries[index] : none;
}

std::string KeyOf(const char* group, const Entry& entry) {
    // "ATTRIBUTE" with "FIRE" gives "DIC_CHARACTER_MENU_ATTRIBUTE_DESCRIPTION_FIRE". An entry
    // without a key gives an empty string, which Show takes as no description.
    return *entry.key ? std::string("DIC_CHARACTER_MENU_") + group + "_DESCRIPTION_" + entry.key : "";
}

}  // namespace

// A layout may put it beside its sprite and button without saying so.
void UIStatusIcon::OnShown() {
    if (!icon)
        icon.Set(&GetObject());
    if (!button)
        button.Set(&GetObject());
}

void UIStatusIcon::Show(const std::string& spriteName, const std::string& descriptionKey) {
    UIUtility::SetSprite(icon, spriteName, true);
    // The button has a normal sprite of its own, which must name the same picture as the icon.
    if (button)
        button->SetNormalSprite(spriteName);
    // An empty key clears the text, so an icon used again doesn't keep the description of its last
    // value.
    description_ = descriptionKey.empty() ? "" : Norwend::Zoz::StringTableHelper::Get(descriptionKey);
}

void UIElementIcon::SetAttribute(int attribute) {
    static constexpr Entry entries[] = {{"none", "NONE"}, {"earth", "EARTH"}, {"water", "WATER"}, {"fire", "FIRE"},
                                        {"wind", "WIND"}, {"light", "LIGHT"}, {"dark", "DARK"},   {"origin", "ORIGIN"}};
    // The attribute is the position in the table: 3 gives "fire" and the key ending in FIRE.
    const Entry& entry = Pick(entries, attribute);
    Show(entry.sprite, KeyOf("ATTRIBUTE", entry));
}
void UIElementIcon::SetCardAttribute(NorwendData::CardAttribute attribute) {
    static constexpr Entry entries[] = {{"none", ""}, {"heart", ""},  {"sword", ""},
                                        {"rod", ""},  {"shield", ""}, {"hood", ""}};
    // Only the sprite is passed on, so card attributes have no description.
    Show(Pick(entries, static_cast<int>(attribute)).sprite);
}

void UIHeightTypeIcon::SetHeightType(HeightType heightType) {
    static constexpr Entry entries[] = {{"ground", "GROUND"}, {"fly", "FLY"}, {"ground_2", "OVER_RIVER"}};
    const Entry& entry = Pick(entries, static_cast<int>(heightType));
    Show(entry.sprite, KeyOf("HEIGHT", entry));
}

void UIResistIcon::SetResistType(ResistType resistType, std::uint32_t resistParam) {
    static constexpr Entry entries[] = {{"slash_resist", "SLASH_RESIST"}, {"slash_weak", "SLASH_WEAK"},
                                        {"blow_resist", "BLOW_RESIST"},   {"blow_weak", "BLOW_WEAK"},
                                        {"stab_resist", "STAB_RESIST"},   {"stab_weak", "STAB_WEAK"},
                                        {"magic_resist", "MAGIC_RESIST"}, {"magic_weak", "MAGIC_WEAK"}};
    // Each kind has two entries, first resists, then weak: Blow (1) with 2 gives 2 * 1 + 2 - 1 =
    // 3, "blow_weak". resistParam must be 1 or 2, since 0 would land on the entry before the
    // kind's own pair; ShowAll leaves zeros out.
    const Entry& entry = Pick(entries, 2 * static_cast<int>(resistType) + static_cast<int>(resistParam) - 1);
    Show(entry.sprite, KeyOf("RESIST", entry));
}
// Fills the icons from the front without gaps: {0, 1, 0, 2} puts "blow_resist" on the first and
// "magic_weak" on the second, and switches the others off.
void UIResistIcon::ShowAll(const BoundList<UIResistIcon>& icons, const std::array<std::uint32_t, 4>& resistParams) {
    std::size_t shown = 0;
    for (std::size_t kind = 0; kind < resistParams.size(); ++kind)
        if (auto* icon = resistParams[kind] != 0 ? icons.Get(shown) : nullptr) {
            icon->GetObject().SetActive(true);
            // The position in resistParams is the ResistType, so the array must keep the order of
            // that enum.
            icon->SetResistType(static_cast<ResistType>(kind), resistParams[kind]);
            ++shown;
        }
    for (; shown < icons.size(); ++shown)
        UIUtility::SetActive(icons.Get(shown), false);
}

void UIRollIcon::SetRoll(Roll roll) {
    static constexpr Entry entries[] = {{"melee", "ATTACK"},  {"m_melee", "MAGICKNIGHT"}, {"bow", "SHOOTER"},
                                        {"mage", "MAGICIAN"}, {"tank", "TANKER"},         {"heal", "HEALER"},
                                        {"buff", "BUFFER"},   {"jammer", "JAMMER"},       {"trick", "TRIKSTAR"}};
    // Entries follow the order of Roll, though their words differ: MagicKnight (1) gives
    // "m_melee".
    const Entry& entry = Pick(entries, static_cast<int>(roll));
    Show(entry.sprite, KeyOf("ROLL", entry));
}

void UIRaceIcon::SetRace(Race race) {
    // Indexed by Race, while the numbers in the names follow another order: Dwarf (3) has
    // "races_icon05" and Gassy (6) "races_icon03".
    static constexpr const char* names[] = {"",
                                            "races_icon01",
                                            "races_icon02",
                                            "races_icon05",
                                            "races_icon04",
                                            "races_icon06",
                                            "races_icon03",
                                            "races_icon07",
                                            "races_icon08"};
    // Beast is 20, far beyond the table, and borrows the sprite of Ancient. A negative value
    // becomes a huge index and fails the range check below.
    const auto index = static_cast<std::size_t>(race == Race::Beast ? Race::Ancient : race);
    const std::string name = index < std::size(names) ? names[index] : "";
    Show(name);
    // Switched both ways, so that an icon hidden for None comes back when it is given a race with
    // a sprite.
    if (icon)
        icon->SetEnabled(!name.empty());
}

void UICostIcon::SetCost(std::uint32_t cost) {
    costLabel->text = std::to_string(cost);
}

void UIQuorveBuffIcon::SetUp(const NorwendData::QuorveBuffData& data, bool enable) {
    // Keeps a pointer to the row, not a copy, for later calls of UpdateEnable.
    data_ = &data;
    UpdateEnable(enable);
}
void UIQuorveBuffIcon::UpdateEnable(bool enable) {
    // Reads the row stored by SetUp, which must have been called before.
    buffIcon->Set(enable ? data_->activeIcon : data_->inactiveIcon);
    UIUtility::SetActive(activeEffect, enable);
}
void UISubscriptionBuffIcon::Setup(Ptr<const NorwendData::SubscriptionBoostData> data,
                                   const NorwendData::IconData& icon, bool enable) {
    Data = data;
    buffIcon->Set(icon);
    UIUtility::SetActive(activeEffect, enable);
}
