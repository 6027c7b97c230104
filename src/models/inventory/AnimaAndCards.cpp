/*
 * Looks up the player's accessories, anima and cards, decides what anima can be turned into, and
 * sends the requests that change them. The conversion checks build on each other: NeededAnima
 * gives the price, CanConvertingAnima asks whether a conversion is possible at all, and
 * CanConvertAnimaToCharacter also whether there is enough. Requests change nothing here by
 * themselves; the response handlers bring the result and raise the events.
 */
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/ItemConversions.h"
#include "masterdata/lookups/Shops.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"

// The player's accessories, anima and cards.

namespace Norwend::Models {

using Network::mission_protocol::enum_result_state;
using Zoz::CharacterTableHelper;
using Zoz::DataUtility;
using Zoz::OrEmpty;

// ---- Accessories

ItemInventoryModel::List<AccessoryInventoryInfo> ItemInventoryModel::GetAccessoriesByItemCode(
    std::uint64_t itemCode) const {
    // Several accessories can share one item code, hence a list.
    return AccessoryInventoryDic.Select([=](const auto& accessory) { return accessory->ItemCode == itemCode; });
}
void ItemInventoryModel::PushUpdateAccessoryInfo() {
    OnUpdateAccessoryInventoryInfo.Raise({});
}

// ---- Anima

std::uint32_t ItemInventoryModel::GetAnimaCount(std::uint64_t animaCode) const {
    // Anima that the player doesn't hold counts as 0.
    const auto anima = AnimaInventoryDic.Get(animaCode);
    return anima ? anima->Count : 0;
}
std::uint32_t ItemInventoryModel::GetAnima2Count(std::uint64_t animaCode) const {
    const auto anima = Anima2InventoryDic.Get(animaCode);
    return anima ? anima->Count : 0;
}
// Searches both kinds of anima, the first before the second, so a code held in both gives the
// first kind's record.
Shared<AnimaInventoryInfo> ItemInventoryModel::GetAnimaInfo(std::uint64_t animaCode) const {
    const auto anima = AnimaInventoryDic.Get(animaCode);
    return anima ? anima : Anima2InventoryDic.Get(animaCode);
}
std::uint64_t ItemInventoryModel::GetAnimaCode(std::uint64_t baseCharacterCode) {
    // Anima codes are the base character's code plus a fixed token. CanConvertingAnima goes the
    // other way with CutToken.
    return baseCharacterCode + DataUtility::TokenToCode(Network::mission_protocol::enum_item_code_token::anima);
}

// How much anima one character costs. 0 stands for "can't be converted", as for monsters and
// unknown characters, and callers test for it.
static std::uint32_t NeededAnima(Ptr<const NorwendData::CharacterData> base, std::uint32_t rarity) {
    if (!base || CharacterTableHelper::IsMonster(base))
        return 0;
    return OrEmpty(Zoz::LotteryAnimaConvRateTableHelper::GetLotteryAnimaConvRateData(rarity)).animaToCharacterCount;
}
std::uint32_t ItemInventoryModel::NeedConvertAnimaToCharacter(std::uint64_t animaCode, std::uint32_t rarity) {
    return NeededAnima(CharacterTableHelper::GetCharacterDataByAnimaCode(animaCode), rarity);
}
std::uint32_t ItemInventoryModel::NeedConvertAnimaToCharacter(const AnimaInventoryInfo& anima) {
    // Takes the rarity from the base character's row, while the overload above uses the one it is
    // given.
    const auto base = CharacterTableHelper::GetBaseCharacterData(OrEmpty(anima.Character).baseCharacterCode);
    return NeededAnima(base, static_cast<std::uint32_t>(OrEmpty(base).rarity));
}

// Needs three things: a price other than 0, a character whose row permits it, and that the player
// doesn't have this character yet. The amount held plays no part.
bool ItemInventoryModel::CanConvertingAnima(std::uint64_t animaCode, std::uint32_t rarity,
                                            Ptr<const NorwendData::CharacterData> character) const {
    return NeedConvertAnimaToCharacter(animaCode, rarity) && OrEmpty(character).canAnimaToChara &&
           !HasCharacterByBaseCode(DataUtility::CutToken(animaCode));
}
bool ItemInventoryModel::CanConvertingAnima(const AnimaInventoryInfo& anima) const {
    return CanConvertingAnima(anima.AnimaCode, static_cast<std::uint32_t>(anima.Rarity()), anima.Character);
}
// Adds the amount to the check above: with a price of 50, a count of 50 is enough and 49 isn't.
// The possibility is tested first, since any count would satisfy a price of 0.
bool ItemInventoryModel::CanConvertAnimaToCharacter(std::uint64_t animaCode, std::uint32_t rarity,
                                                    Ptr<const NorwendData::CharacterData> character,
                                                    std::uint32_t count) const {
    return CanConvertingAnima(animaCode, rarity, character) && count >= NeedConvertAnimaToCharacter(animaCode, rarity);
}
// Without a table row for the anima the answer is no, before its other values are read.
bool ItemInventoryModel::CanConvertAnimaToCharacter(const AnimaInventoryInfo& anima) const {
    return anima.AnimaData && CanConvertAnimaToCharacter(anima.AnimaCode, static_cast<std::uint32_t>(anima.Rarity()),
                                                         anima.Character, anima.Count);
}

bool ItemInventoryModel::CanAnimaSynthesis(const AnimaInventoryInfo& anima,
                                           std::optional<NorwendData::ItemConvertData::eUIType> uiType,
                                           std::uint64_t destinationCode) {
    // Only the Convert type looks up the anima's second code. Any other type, and no type at all,
    // uses the first.
    const bool isSecondKind = uiType == NorwendData::ItemConvertData::eUIType::Convert;
    return Zoz::ItemConvertTableHelper::CanConvertItem(uiType, isSecondKind ? anima.Anima2Code() : anima.AnimaCode,
                                                       destinationCode, anima.Count);
}

void ItemInventoryModel::RequestAnimaToCharacter(const AnimaInventoryInfo& anima) {
    Ask([&](SenderClient& sender) { sender.C2A_request_conv_anima_to_character(anima.AnimaCode); });
}
void ItemInventoryModel::OnResponseAnimaToCharacter(std::uint32_t result, std::uint64_t characterCode) {
    // Belongs to the Ask in RequestAnimaToCharacter and comes before the event, on failure too.
    Answered();
    // Listeners get a plain yes or no instead of the result code, together with the character's
    // code.
    CreatedAnimaToCharacter.Raise(result == enum_result_state::success, characterCode);
}

// ---- Cards

Shared<CardInventoryInfo> ItemInventoryModel::GetCardInfo(std::uint32_t serial) const {
    return CardInventoryDic.Get(serial);
}
void ItemInventoryModel::RequestCardFavorite(std::uint32_t serial, bool value) {
    Send([=](SenderClient& sender) { sender.C2A_request_card_favorite(serial, value); });
}
void ItemInventoryModel::RequestUseCardExpItem(std::uint32_t serial, const StackRecords& items) {
    Send([&](SenderClient& sender) { sender.C2A_request_card_exp(serial, items); });
}
void ItemInventoryModel::OnResponceCardExp(std::uint32_t result, const StackRecords& usedItems,
                                           const Network::mission_protocol::card_struct& card) {
    // Changes the held card only on result 0 and if the player still has it. This comes before the
    // event, so that listeners find the new experience in the inventory.
    if (const auto held = GetCardInfo(card.serial); held && !result)
        held->UpdateExpAndLevel(static_cast<std::uint32_t>(card.level.expericence));
    // Raised for failures too; listeners have to look at the result themselves.
    OnRecvCardExp.Raise(result, usedItems, card);
}
// The cards to be spent are named one by one by serial, the items as stacks with counts.
void ItemInventoryModel::RequestCardLimitBreak(std::uint32_t serial, const std::vector<std::uint32_t>& costCardSerials,
                                               const StackRecords& costItems) {
    Ask([&](SenderClient& sender) { sender.C2A_request_card_limit_break(serial, costCardSerials, costItems); });
}

}  // namespace Norwend::Models
