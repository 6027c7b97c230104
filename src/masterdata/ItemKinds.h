#pragma once
#include "masterdata/DataUtility.h"
#include "protocol/Enums.h"

namespace Norwend::Zoz {

// What the kinds of things have in common, by the token of their codes: the one list of them.
struct ItemKind {
    // Where the inventory keeps those that the player has. Money is counted over all codes of its kind; flags of the
    // account tell only whether he has a thing.
    enum Store {
        None,
        Other,
        Equipment,
        Stack,
        Money,
        Flags,
        Accessory,
        NorwendBody,
        NorwendFacility,
        NorwendParts,
        NorwendCover,
        Character,
        Anima,
        Anima2,
        Card
    };
    Store store = None;
    bool isMaterial = false;  // something that others are made of
    bool staysAtZero = false;  // is never told as gone, only as a count of 0

    static constexpr ItemKind OfToken(std::int32_t token) {
        using Token = Network::mission_protocol::enum_item_code_token;
        switch (token) {
            case Token::unusing:
                return {Other};
            case Token::equipment:
                return {Equipment};
            case Token::material:
            case Token::evolution:
            case Token::rune:
            case Token::stack:
                return {Stack, true};
            case Token::payment:
                return {Stack, true, true};
            case Token::pointitem:
                return {Stack, false, true};
            case Token::fish_bait:
            case Token::fish_lod:
            case Token::explorer_point:
            case Token::premium_iconframe:
                return {Stack};
            case Token::gold:
            case Token::crystal:
            case Token::stone:
                return {Money, false, true};
            case Token::title:
            case Token::avatar:
            case Token::costume:
            case Token::premium_equipment:
                return {Flags};
            case Token::accessory:
                return {Accessory};
            case Token::norwend_body:
                return {NorwendBody};
            case Token::norwend_facilities:
                return {NorwendFacility};
            case Token::norwend_parts:
                return {NorwendParts};
            case Token::norwend_cover:
                return {NorwendCover};
            case Token::character:
            case Token::monster:
                return {Character};
            case Token::anima:
                return {Anima, true, true};
            case Token::anima2:
                return {Anima2, true};
            case Token::card:
                return {Card};
            default:
                return {};
        }
    }
    static constexpr ItemKind Of(std::uint64_t itemCode) { return OfToken(DataUtility::ToCodeToken(itemCode)); }
};

}  // namespace Norwend::Zoz
