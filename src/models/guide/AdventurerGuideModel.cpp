/*
 * Holds the guide's goals, asks the server for their rewards and puts their texts together.
 * RefreshAdventurerGuideInfos builds the list, in which goals are then looked up by code.
 * RequestAdventurerGuideBounty sends codes, and the answer comes back through OnBounty, which
 * marks the goals, updates them and shows the rewards. ClearedBadgeFlag sums up all goals, so it
 * has to be worked out anew after a change to one of them; UpdateBadgeState does this before it
 * raises its event.
 */
#include "AdventurerGuideModel.h"

#include <algorithm>

#include "app/GameMainObject.h"
#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "masterdata/AdventurerGuideData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EquipmentBoardEffectData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Equipment.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Quests.h"
#include "models/ResultTexts.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_adventure_category.h"

namespace Norwend::Models {

using Goal = Network::mission_protocol::enum_adventure_category;
using Zoz::AdventurerGuideTableHelper;

AdventurerGuideModel::AdventurerGuideModel() {
    On(&DispatcherClient::A2C_response_adventurer_guide_bounty, &AdventurerGuideModel::OnBounty);
    On(&DispatcherClient::A2C_support, &AdventurerGuideModel::OnSupport);
}

// ---- Goals

void AdventurerGuideModel::RefreshAdventurerGuideInfos() {
    // The new objects start with nothing cleared, so goals that stay met are judged by the present
    // state again. Whoever kept an old object has to go through Newest.
    adventurerGuideInfoList.clear();
    for (const Row& row : AdventurerGuideTableHelper::GetAdventurerGuideDataList())
        adventurerGuideInfoList.push_back(std::make_shared<AdventurerGuideInfo>(row));
    // Comes before the event, so that listeners already see the new flag.
    UpdateClearedBadgeFlag();
    OnRefreshAdventureGuideInfoList.Raise(adventurerGuideInfoList);
}
void AdventurerGuideModel::UpdateClearedBadgeFlag() {
    ClearedBadgeFlag = std::any_of(adventurerGuideInfoList.begin(), adventurerGuideInfoList.end(),
                                   [](const auto& info) { return info->NeedsAttention(); });
}
void AdventurerGuideModel::UpdateBadgeState(AdventurerGuideInfo& info) {
    UpdateClearedBadgeFlag();
    OnUpdateAdventurerInfo.Raise(info);
}
Shared<AdventurerGuideInfo> AdventurerGuideModel::Find(std::uint64_t code) const {
    const auto found = std::find_if(adventurerGuideInfoList.begin(), adventurerGuideInfoList.end(),
                                    [=](const auto& info) { return info->Data->code == code; });
    return found == adventurerGuideInfoList.end() ? nullptr : *found;
}
Shared<AdventurerGuideInfo> AdventurerGuideModel::Newest(const Shared<AdventurerGuideInfo>& info) const {
    const auto newest = Find(info->Data->code);
    // A goal that is gone from the list is answered with the object passed in, which must not be
    // null.
    return newest ? newest : info;
}
bool AdventurerGuideModel::IsRewardRecived(std::uint64_t code) const {
    const auto info = Find(code);
    return info && info->IsRewardRecived;
}
bool AdventurerGuideModel::CanRewardRecived(std::uint64_t code) const {
    const auto info = Find(code);
    return info && info->CanRewardRecived();
}

// ---- Rewards

void AdventurerGuideModel::RequestAdventurerGuideBounty(const std::vector<std::uint64_t>& codes) {
    if (!GameMainObject::IsOfflineMode())
        AskOnce([&](SenderClient& sender) {
            // The request carries codes of 32 bits, so they must fit into that range.
            sender.C2A_request_adventurer_guide_bounty(std::vector<std::uint32_t>(codes.begin(), codes.end()));
        });
}

void AdventurerGuideModel::OnBounty(std::uint32_t result, const std::vector<std::uint32_t>& codes, const Items& rewards,
                                    const Items& presents) {
    Answered();
    if (TellRefusal(result))
        return;
    // The first code stands for all: its row gives the character, and the marking below covers
    // goals of that character alone. Character code 0 gathers the goals about nobody in the same
    // way. Without codes, or with an unknown first one, nothing is marked or shown.
    const auto first = codes.empty() ? nullptr : AdventurerGuideTableHelper::GetAdventurerGuideData(codes.front());
    if (!first)
        return;
    characterAdventurerGuideInfoList.clear();
    for (const auto& info : adventurerGuideInfoList)
        if (info->Data->characterCode == first->characterCode)
            characterAdventurerGuideInfoList.push_back(info);
    for (const auto& info : characterAdventurerGuideInfoList)
        if (Contains(codes, info->Data->code)) {
            // The order matters: with the reward marked first, UpdateCleared sets IsClear without
            // judging, and the badge is then worked out from both.
            info->RewardRecived();
            info->UpdateCleared();
            UpdateBadgeState(*info);
        }

    // A single goal gives the window its title; several are shown as a bulk with an empty one.
    ShowRewards(codes.size() == 1 ? GetTitleText(first) : "", codes.size() > 1, rewards, presents);
}

void AdventurerGuideModel::OnSupport(std::uint32_t result) {
    // A later failure doesn't take back an earlier success. The goal itself changes when it is
    // next judged.
    IsHelpSupported |= result == 0;
}

// ---- Texts

static std::string WithCharacter(NorwendData::Text text, std::uint64_t baseCode, const auto& value) {
    if (!baseCode)
        return text.Str();  // about nobody, such as the power of a party
    const auto character = Zoz::CharacterTableHelper::GetBaseCharacterData(baseCode);
    return character ? FormatText(text, ItemInventoryModel::NameOf(*character), value) : "";
}

std::string AdventurerGuideModel::GetShortTitleText(Ptr<const Row> data) {
    if (!data)
        return "";
    return data->category == Goal::character_rarity ? FormatText(data->shortTitle, data->conditionValue)
                                                    : data->shortTitle.Str();
}
std::string AdventurerGuideModel::GetTitleText(Ptr<const Row> data) {
    // The groups follow Judge: goals in the first are about characterCode, those in the second
    // about the character that conditionCode names. A null row comes in as 0, which is why the
    // default asks for data again.
    switch (data ? data->category : 0) {
        case Goal::battlepower:
        case Goal::character_limit_break:
        case Goal::equipment_limit_break:
        case Goal::collected_equipment:
        case Goal::anima_enhance_checkpoints:
            return WithCharacter(data->title, data->characterCode, data->conditionValue);
        case Goal::character_rarity:
        case Goal::rune_count_installed:
        case Goal::character_skill_level:
        case Goal::character_auxiliary:
            return WithCharacter(data->title, data->conditionCode, data->conditionValue);
        case Goal::rune_type_installed: {
            // The condition value is a code here and no amount, so the name of the rune's material
            // is filled in instead; without the rune or its material the title is empty.
            const auto rune = Zoz::EquipmentBoardTableHelper::GetEquipmentBoardEffectData(data->conditionValue);
            const auto material =
                rune ? Zoz::ItemTableHelper::GetItemData(rune->materialItemCode) : NorwendData::INorwendItemData();
            return material ? WithCharacter(data->title, data->conditionCode, material.Name) : "";
        }
        default:
            return data ? data->title.Str() : "";
    }
}
std::string AdventurerGuideModel::GetDescriptionText(Ptr<const Row> data) {
    switch (data ? data->category : 0) {
        case Goal::character_rarity:
        case Goal::rune_count_installed:
        case Goal::character_skill_level:
        case Goal::rune_type_installed:
        case Goal::character_auxiliary:
        case Goal::battlepower:
        case Goal::character_limit_break:
        case Goal::equipment_limit_break:
        case Goal::collected_equipment:
        case Goal::anima_enhance_checkpoints:
            // Unlike in the titles, the character comes from characterCode for all of these; where
            // that is 0, the description is returned with nothing filled in.
            return WithCharacter(data->description, data->characterCode, data->conditionValue);
        default:
            return data ? data->description.Str() : "";
    }
}

}  // namespace Norwend::Models
