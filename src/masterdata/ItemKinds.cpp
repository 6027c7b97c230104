/*
 * Describes each kind of thing in one table: where the inventory keeps it, how its data row is
 * found and which account flag stands for it. OfToken picks the entry, and callers then use its
 * function pointers with an item code. The row functions search different tables but all answer
 * with the same INorwendItemData view, so callers needn't know the row type behind it.
 */
#include "ItemKinds.h"

#include "core/constants/UserFlagKey.h"
#include "masterdata/AvatarItemData.h"
#include "masterdata/CharacterAnima2Data.h"
#include "masterdata/CharacterAnimaData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/PremiumEquipmentData.h"
#include "masterdata/TitleTableData.h"
#include "masterdata/lookups/Cards.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"

namespace Norwend::Zoz {

using namespace NorwendData;
using Models::UserFlagKey;
using Token = Network::mission_protocol::enum_item_code_token;

namespace {

// ---- Where the rows of a kind stand

template <class T>
INorwendItemData View(Ptr<const T> row) {
    // A missing row becomes an empty view, so the lookups below can pass on their result without
    // checking it.
    return row ? INorwendItemData(*row) : INorwendItemData();
}

using Main = NorwendDatabase;
using More = NorwendDatabasePartial;
using More2 = NorwendDatabasePartial2;
// The three overloads are chosen by the class that the member pointer belongs to. Row and Flag can
// thus name a table alone, and the object that holds it follows from the type.
template <class Table>
const Table& In(Table Main::*table) {
    return Tables().*table;
}
template <class Table>
const Table& In(Table More::*table) {
    return (*Tables().PartialData).*table;
}
template <class Table>
const Table& In(Table More2::*table) {
    return (*Tables().PartialData2).*table;
}

// The table is a template argument, so each one yields a plain function that fits the row pointer
// of ItemKind. The unnamed bool is there for that signature only: these lookups give an empty view
// for an unknown code even when a dummy is asked for.
template <auto table>
INorwendItemData Row(std::uint64_t code, bool) {
    return View(In(table).Find(code));
}
// Empty when the table has no such code, which differs from a Flag with index 0 and bit 0.
template <auto table>
std::optional<ItemKind::Flag> Flag(std::uint64_t code) {
    const auto row = In(table).Find(code);
    if (!row)
        return {};
    return ItemKind::Flag{row->flagIndex, static_cast<std::uint32_t>(row->flagBitCount)};
}

// Of the row functions here, only this one passes the wish for a dummy on.
INorwendItemData Stacked(std::uint64_t code, bool returnDummy) {
    return View(StackedItemTableHelper::GetStackItem(code, returnDummy));
}
INorwendItemData Person(std::uint64_t code, bool) {
    return View(CharacterTableHelper::GetCharacterData(code));
}
INorwendItemData CardOf(std::uint64_t code, bool) {
    return View(CardTableHelper::GetCardData(code));
}

// A character shown as its anima: such a row exists for the asking only.
template <class T, class M>
INorwendItemData AnimaView(std::uint64_t code, M T::*animaCode) {
    const auto character = CharacterTableHelper::GetCharacterDataByAnimaCode(code);
    if (!character)
        return {};
    // There is one map for each row type, and its elements stay in place for the rest of the run,
    // so a row outlives the call that made it. Its fields are written again on each call, so a
    // known code gets the character just found.
    static std::map<std::uint64_t, T> rows;
    T& row = rows[code];
    row.*animaCode = code;
    row.characterTableData = character;
    return row;
}
INorwendItemData Anima(std::uint64_t code, bool) {
    return AnimaView(code, &CharacterAnimaData::animaCode);
}
INorwendItemData Anima2(std::uint64_t code, bool) {
    const auto stack = StackedItemTableHelper::GetStackItem(code);
    // A stacked item with this code comes first; only without one is a row made up from the
    // character.
    return stack ? View(stack) : AnimaView(code, &CharacterAnima2Data::anima2Code);
}

using Kind = ItemKind;
constexpr auto ItemRow = Row<&Main::ItemTable>;

// Fields left out keep the defaults of ItemKind. So packitem has neither store nor row function,
// and a caller must check row and flag for null before calling them. The row and the flag of a
// kind can come from different tables: avatar is described by ItemTable, but its flag is found in
// AvatarItemTable. The cover kind has a flag category without a flag function. A token should
// stand here once, as the first match is taken.
const ItemKind kKinds[] = {
    {.token = Token::unusing, .store = Kind::Other, .row = ItemRow},
    {.token = Token::equipment, .store = Kind::Equipment, .row = ItemRow},
    {.token = Token::material, .store = Kind::Stack, .row = Stacked, .isMaterial = true},
    {.token = Token::evolution, .store = Kind::Stack, .row = Stacked, .isMaterial = true},
    {.token = Token::rune, .store = Kind::Stack, .row = Stacked, .isMaterial = true},
    {.token = Token::stack, .store = Kind::Stack, .row = Stacked, .isMaterial = true},
    {.token = Token::payment, .store = Kind::Stack, .row = Stacked, .isMaterial = true, .staysAtZero = true},
    {.token = Token::pointitem, .store = Kind::Stack, .row = Stacked, .staysAtZero = true},
    {.token = Token::explorer_point, .store = Kind::Stack, .row = Stacked},
    {.token = Token::premium_iconframe, .store = Kind::Stack, .row = Stacked},
    {.token = Token::fish_bait, .store = Kind::Stack, .row = Row<&More::FishBaitTable>},
    {.token = Token::fish_lod, .store = Kind::Stack, .row = Row<&More::FishRodTable>},
    {.token = Token::gold, .store = Kind::Money, .row = Stacked, .staysAtZero = true},
    {.token = Token::crystal, .store = Kind::Money, .row = Stacked, .staysAtZero = true},
    {.token = Token::stone, .store = Kind::Money, .row = Stacked, .staysAtZero = true},
    {.token = Token::packitem, .isCounted = false},
    {.token = Token::accessory, .store = Kind::Accessory, .row = Row<&More::AccessoryEquipmentTable>},
    {.token = Token::norwend_body, .store = Kind::NorwendBody, .row = Row<&Main::NorwendTable>},
    {.token = Token::norwend_parts, .store = Kind::NorwendParts, .row = Row<&Main::NorwendPartsTable>},
    {.token = Token::norwend_facilities, .store = Kind::NorwendFacility, .row = Row<&Main::NorwendFacilityTable>},
    {.token = Token::norwend_cover,
     .store = Kind::NorwendCover,
     .row = Row<&More::NorwendCoverTable>,
     .isCounted = false,
     .flagCategory = UserFlagKey::CategoryNorwendCover},
    {.token = Token::title,
     .store = Kind::Flags,
     .row = Row<&Main::TitleTable>,
     .isCounted = false,
     .flagCategory = UserFlagKey::CategoryHonorTitle,
     .flag = Flag<&Main::TitleTable>},
    {.token = Token::avatar,
     .store = Kind::Flags,
     .row = ItemRow,
     .flagCategory = UserFlagKey::CategoryAvatarItem,
     .flag = Flag<&Main::AvatarItemTable>},
    {.token = Token::costume,
     .store = Kind::Flags,
     .row = Row<&Main::CostumeTable>,
     .isCounted = false,
     .flagCategory = UserFlagKey::CategoryPremiumCostume,
     .flag = Flag<&Main::CostumeTable>},
    {.token = Token::premium_equipment,
     .store = Kind::Flags,
     .row = Row<&More2::PremiumEquipmentTable>,
     .isCounted = false,
     .flagCategory = UserFlagKey::CategoryPremiumEquipment,
     .flag = Flag<&More2::PremiumEquipmentTable>},
    {.token = Token::character, .store = Kind::Character, .row = Person, .isCounted = false},
    {.token = Token::monster, .store = Kind::Character, .row = Person},
    {.token = Token::anima, .store = Kind::Anima, .row = Anima, .isMaterial = true, .staysAtZero = true},
    {.token = Token::anima2, .store = Kind::Anima2, .row = Anima2, .isMaterial = true},
    {.token = Token::card, .store = Kind::Card, .row = CardOf},
};

}  // namespace

const ItemKind& ItemKind::OfToken(std::int32_t token) {
    for (const ItemKind& kind : kKinds)
        if (kind.token == token)
            return kind;
    // Unknown tokens share this one entry, which is static so that the returned reference stays
    // valid. It has no store and no flag, but its row function still searches ItemTable, so a code
    // of an unlisted kind can have a name and picture. Its token stays 0 and doesn't tell which
    // one was asked for.
    static constexpr ItemKind unknown{.row = ItemRow};
    return unknown;
}

}  // namespace Norwend::Zoz
