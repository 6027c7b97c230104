// What people wear: training, runes and auxiliary equipment.
#include <algorithm>

#include "DebugItemSets.h"
#include "UIDebugGrowth.h"
#include "engine/Contains.h"
#include "engine/Log.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/EquipmentBoardData.h"
#include "masterdata/EquipmentLimitBreakRateData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemData.h"
#include "masterdata/MaterialItem.h"
#include "masterdata/lookups/Items.h"
#include "models/equipment/AuxiliaryEquipmentModel.h"
#include "models/equipment/EquipmentLimitBreakModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/aux_levelup_struct.h"
#include "protocol/enum_result_state.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

static constexpr std::uint32_t kSlots = 2;     // with pieces that are made for a character
static constexpr std::uint32_t kRunes = 1000;  // so many of a kind are given at once

// The rarest of those that he can spend; 0 without one.
static std::uint64_t BestPieceFor(const CharacterInventoryInfo& character, std::uint32_t slot) {
    Ptr<const NorwendData::ItemData> best;
    for (const auto& piece : EquipmentLimitBreakModel::GetCharacterEquipmentList(*character.Data))
        if (piece->Data && piece->Data->equipSlot == slot && (!best || piece->Data->rarity > best->rarity))
            best = piece->Data;
    return OrEmpty(best).code;
}

Routine UIDebugGrowth::NeedPiece(std::uint64_t code) {
    const auto& inventory = ItemInventoryModel::Get();
    if (!inventory.EquipmentCountOf(code) && inventory.EquipmentCount() >= ItemInventoryModel::EquipmentLimit())
        throw Ended("装備倉庫が足りません。神装備倉庫を設置してください! : 処理を中断します");
    co_await Need(code, 1, 1);
}

// Two pieces for each of them.
void UIDebugGrowth::CheckStorage(const char* what, std::size_t people) {
    const std::size_t needed = kSlots * people;
    if (static_cast<std::size_t>(ItemInventoryModel::EquipmentLimit()) < needed)
        throw Ended(FormatText("{0} : 装備倉庫が足りません。神装備倉庫を設置してください! : キャラクター数 * 2 : {1}",
                               what, needed));
}

// ---- Training

Routine UIDebugGrowth::TrainEquipment(Serials characters, int level, int tries) {
    const auto& steps = Tables().EquipmentLimitBreakRate;
    if (!NorwendFacilityInstallModel::Get().Granted().EquipmentLimitBreak)
        throw Ended("Debug自動修練 : 修練施設が設置されていません！。修練施設を設置してください！");
    if (level < 0 || steps.empty())
        throw Ended("指定の修練度がおかしいです。確認してください");
    const std::size_t last = std::min(static_cast<std::size_t>(level), steps.size() - 1);
    if (const auto cost = static_cast<std::uint64_t>(steps[last].goldCost); cost > ItemInventoryModel::GoldLimit())
        throw Ended(FormatText(
            "Debug自動修練 : 目的レベルまでのゴールド倉庫が足りません。神ゴールド倉庫を設置してください! : {0}", cost));
    CheckStorage("Debug自動修練", characters.size());
    constexpr std::uint32_t kProtections = 1000;
    constexpr float kPause = 0.5f;
    const std::uint64_t protection = GameSettingsHelper::ProtectionItemCode();
    for (std::size_t i = 0; i < characters.size(); ++i) {
        const Character character = Begin("Debug自動修練", characters, i);
        for (std::uint32_t slot = 0; character && slot < std::min<std::size_t>(kSlots, character->Equipments.size());
             ++slot) {
            const std::uint64_t piece = BestPieceFor(*character, slot);
            std::size_t step = character->Equipments[slot].limitbreakcount;
            for (int left = tries; piece && left > 0 && step <= last;) {
                co_await NeedPiece(piece);
                co_await Need(protection, 1, kProtections);
                co_await NeedGold(static_cast<std::uint64_t>(steps[step].goldCost));
                const int before = updates_;
                const auto answer = SendFor(
                    &DispatcherClient::A2C_response_equipment_limitbreak_with_item,
                    [&](SenderClient& sender) {
                        sender.C2A_request_equipment_limitbreak_with_item(character->Serial, slot, piece, protection,
                                                                          0);
                    },
                    character->Serial, slot);
                co_await answer;
                co_await Updated(before);
                const bool isBetter = !std::get<0>(*answer);
                left = isBetter ? tries : left - 1;
                step += isBetter;
                co_await Seconds(kPause);
            }
        }
    }
}

// ---- Runes

// How far a piece has to be trained for the best places of its board, or as far as it can be.
static std::uint32_t TrainingFor(const EquipmentInventoryInfo& piece) {
    constexpr std::uint32_t kAwakening = 17;
    const std::uint32_t usual = std::min(OrEmpty(piece.Data).defaultAwakeLevel, kAwakening);
    return std::min(kAwakening - usual, static_cast<std::uint32_t>(Tables().EquipmentLimitBreakRate.size()));
}

Routine UIDebugGrowth::SetRunes(Serials characters, int tries) {
    constexpr std::uint32_t kLeastGoldLimit = 1'000'000;
    if (!NorwendFacilityInstallModel::Get().UnlockEquipmentLevel())
        throw Ended("Debugルーンセット : 武器強化施設が設置されていません！。武器強化施設を設置してください！");
    if (ItemInventoryModel::GoldLimit() < kLeastGoldLimit)
        throw Ended("Debug自動修練 : 目的レベルまでのゴールド倉庫が足りません。神ゴールド倉庫を設置してください!");
    CheckStorage("Debugルーンセット", characters.size());
    std::uint32_t level = 0;  // of training
    for (std::size_t i = 0; i < characters.size(); ++i) {
        const Character character = Begin("Debugルーンセット", characters, i);
        for (std::uint32_t slot = 0; character && slot < kSlots; ++slot) {
            const std::uint64_t piece = BestPieceFor(*character, slot);
            if (!piece)
                continue;
            const auto& worn = character->EquipmentIds;
            if (!Contains(worn, piece)) {
                co_await NeedPiece(piece);
                const int before = updates_;
                const auto answer = SendFor(
                    &DispatcherClient::A2C_response_character_equipment,
                    [&](SenderClient& sender) {
                        sender.C2A_request_character_equipment(character->Serial, slot, piece);
                    },
                    character->Serial, slot);
                co_await answer;
                const std::uint32_t result = std::get<0>(*answer);
                Note(character, "a piece isn't put on", result);
                if (result)
                    continue;
                co_await Updated(before);
            }
            const auto& pieces = character->EquipmentInventoryInfos();
            if (slot < pieces.size() && pieces[slot]->Level < TrainingFor(*pieces[slot]))
                level = std::max(level, TrainingFor(*pieces[slot]));
        }
    }
    if (level)
        co_await TrainEquipment(characters, static_cast<int>(level), tries);
    for (std::size_t i = 0; i < characters.size(); ++i)
        if (const Character character = Begin("Debugルーンセット", characters, i)) {
            for (std::uint32_t slot = 0;
                 slot < std::min<std::size_t>(kSlots, character->EquipmentInventoryInfos().size()); ++slot)
                co_await SetRunesOf(character, slot);
            character->ClearParameterInfoCache();
        }
}

// The best places of a fresh board first, then whatever is left.
Routine UIDebugGrowth::SetRunesOf(Character character, std::uint32_t slot) {
    const auto piece = character->EquipmentInventoryInfos()[slot];
    const auto board = piece->equipmentBoardInfo;
    if (!board)
        co_return;
    const auto& places = DebugItemSet("board " + std::to_string(board->baseBoardCode));
    const bool isFresh = !board->AwakeCount;
    if (isFresh && (piece->Level < TrainingFor(*piece) || places.empty()))
        co_return;
    for (std::size_t i = 0; isFresh && i < places.size(); ++i)
        if (const auto place = board->GetEquipmentBoardSlotInfo(static_cast<std::uint32_t>(places[i]));
            place && !place->open)
            co_await OpenPlace(character, slot, place->slotCode);
    co_await FillBlankRunes(character, slot);
}

// What it takes is given once.
Routine UIDebugGrowth::OpenPlace(Character character, std::uint32_t slot, std::uint32_t place) {
    using Result = Norwend::Network::mission_protocol::enum_result_state;
    for (bool isGiven = false;; isGiven = true) {
        const int before = updates_;
        const auto answer = InventoryRequests::SendEquipmentBoardRequest(character->Serial, slot, place, false, 0);
        co_await answer;
        const std::uint32_t result = std::get<0>(Heard(answer));
        if (!result)
            co_await Updated(before);
        std::vector<Grant> things;
        if (result == Result::error_equipmentboard_notenough_material)
            for (const std::uint64_t rune : DebugItemSet("runes"))
                things.push_back({rune, kRunes});
        else if (result == Result::error_equipmentboard_notenough_gold)
            things.push_back({kGold, ItemInventoryModel::GoldLimit() - ItemInventoryModel::Get().GetGoldCount()});
        if (things.empty() || isGiven)
            co_return Note(character, "a rune has no place", result);
        co_await GiveAndWait(things);
    }
}

// Who opens the ends of the ways opens the ways, too.
Routine UIDebugGrowth::FillBlankRunes(Character character, std::uint32_t slot) {
    const auto board = character->EquipmentInventoryInfos()[slot]->equipmentBoardInfo;
    Serials blank;
    std::uint64_t gold = 0;
    for (const auto& place : board->GetAvailableSlot(false, false)) {
        blank.push_back(place.slotCode);
        gold += OrEmpty(place.equipmentBoardData).itemUpgradePrice;
    }
    for (const auto& material : board->GetRequiredMaterialList(blank))
        co_await Need(material.materialItemCode, material.materialCount, kRunes);
    co_await NeedGold(std::min<std::uint64_t>(gold, ItemInventoryModel::GoldLimit()));
    const auto available = board->GetAvailableSlot(false, true);
    Serials ends;
    for (const auto& place : available)
        if (std::none_of(available.begin(), available.end(),
                         [&](const auto& other) { return other.IsChildOf(place.slotCode); }))
            ends.push_back(place.slotCode);
    if (ends.empty())
        co_return;
    const int before = updates_;
    const auto answer = InventoryRequests::SendEquipmentBoardRequest(character->Serial, slot, ends, false, 0);
    co_await answer;
    const std::uint32_t result = std::get<0>(Heard(answer));
    Note(character, "runes are still missing", result);
    if (!result)
        co_await Updated(before);
}

// ---- Auxiliary equipment

Routine UIDebugGrowth::FillAuxiliary(Serials characters, int rarity) {
    const Steps steps = [=, this](const Character& character) { return FillSlots(character, rarity); };
    co_await ForEach("Debug補助装備", characters, steps);
}
Routine UIDebugGrowth::FillSlots(Character character, int rarity) {
    for (std::uint32_t slot = 0; slot < character->Equipments.size(); ++slot)
        co_await FillSlot(character, slot, rarity);
}

Routine UIDebugGrowth::FillSlot(Character character, std::uint32_t slot, int rarity) {
    constexpr std::uint32_t kPieces = 11;
    Ptr<const NorwendData::ItemData> piece;
    for (const auto& row : ItemTableHelper::GetCharacterEquippableItems(character->Data->baseCharacterCode, slot))
        if (!piece && row->rarity == rarity)
            piece = row;
    if (!piece) {
        Log::Error(character->Name + "の補助装備は失敗しました");
        co_return;
    }
    co_await Need(piece->code, kPieces, kPieces);
    const AuxiliaryEquipmentModel before(character);
    const auto places = static_cast<std::uint32_t>(before.SlotModels.at(slot).Indexes.size());
    const auto unlocks =
        places ? before.CreateUnlockIndexModels(slot, places - 1) : std::vector<AuxiliaryEquipmentUnlockIndexModel>();
    if (!unlocks.empty()) {
        for (const auto& cost : unlocks.front().costs())
            if (DataUtility::IsGold(cost.ItemData.Code))
                co_await NeedGold(cost.RequireCount);
            else
                co_await Need(cost.ItemData.Code, cost.RequireCount, cost.RequireCount);
        const Answer unlocked = unlocks.front().Request();
        co_await unlocked;
        if (!unlocked)
            throw Refused("the places for auxiliary equipment stay locked");
    }
    const AuxiliaryEquipmentModel open(character);
    const EquipmentInventoryInfo worn(piece->code, 1);
    for (std::uint32_t i = 0; i < open.SlotModels.at(slot).Indexes.size(); ++i) {
        const auto changed = open.RequestChangeEquipment(slot, i, &worn);
        co_await changed;
        if (const std::uint32_t result = std::get<0>(Heard(changed)))
            co_return Note(character, "auxiliary equipment is missing", result);  // others may still have theirs
    }
}
