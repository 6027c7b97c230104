/*
 * Turns a request for a kind of talk into a single line, and holds the lookups for who may speak
 * and when. Request asks CanPlay unless the line is forced; Play then collects the rows for the
 * code and kind, drops those that don't fit the person's rarity, draws one by weight and hands it
 * to RealTimeTalkManager::Play.
 */
#include "TalkKindInfo.h"

#include <algorithm>

#include "battle/colosseum/ColosseumInventoryController.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/party/BattleManager.h"
#include "battle/party/PlayerBattleData.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Random.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/RealTimeTalkData.h"
#include "masterdata/WeatherData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Stories.h"
#include "models/GameDateTimeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

void TalkKindInfo::Request(const Line& line) {
    if (line.isForcedPlay || CanPlay())
        Play(line);
}
void TalkKindInfo::Play(const Line& line) {
    Play(RowsOf(line.code, line.kind.value_or(Kind)), line);
}

Rows<NorwendData::RealTimeTalkData> TalkKindInfo::RowsOf(std::uint64_t code, std::uint32_t kind) {
    return AllRows(RealTimeTalkTableHelper::GetData(code, kind));
}
Rows<NorwendData::RealTimeTalkData> TalkKindInfo::RowsOf(std::uint64_t code, std::uint32_t kind, std::uint32_t more) {
    auto rows = RowsOf(code, kind);
    // The second kind only adds to the first: when kind has no rows the result is empty, whatever
    // there is for more.
    if (!rows.empty())
        for (const auto& row : RowsOf(code, more))
            rows.push_back(row);
    return rows;
}

// ---- One of several lines, by their weights

namespace {

struct PersonAndRarity {
    Ptr<const NorwendData::PersonTableData> person;
    std::uint32_t rarity = 1;
};

// Asks the speaker first, then the first owned character of the series, and last the series' first
// person, with the rarity from the character table. Where no character is found the rarity stays
// 1.
PersonAndRarity GetPersonAndRarity(std::uint32_t series, const NorwendObjectData* speaker) {
    const auto of = [](const NorwendData::CharacterData& row) {
        return PersonAndRarity{row.personData, static_cast<std::uint32_t>(row.rarity)};
    };
    if (speaker) {
        const auto character = speaker->charaData();
        return character ? of(*character) : PersonAndRarity{speaker->PersonData()};
    }
    const auto person = PersonTableHelper::GetFirstBySeries(series);
    if (!person || !person->characterCode)
        return {person};
    for (const auto& [serial, owned] : Norwend::Models::ItemInventoryModel::Get().CharacterInventoryInfoDic)
        if (owned && owned->Data && owned->Data->personData && owned->Data->personData->series == series)
            return of(*owned->Data);
    const auto character = CharacterTableHelper::GetCharacterData(person->characterCode);
    return {person, character ? static_cast<std::uint32_t>(character->rarity) : 1};
}

}  // namespace

void TalkKindInfo::Play(const Rows<LineRow>& rows, const Line& line) {
    const auto manager = RealTimeTalkManager::GetInstance();
    if (rows.empty() || !manager)
        return;
    // The first row's code stands as the series for all of them.
    const auto [person, rarity] = GetPersonAndRarity(rows.front()->code, line.speaker.Get());
    Rows<LineRow> candidates;
    std::uint64_t total = 0;
    // A bound of 0 is open: minRarity 3 with maxRarity 0 lets through rarity 3 and above.
    for (const auto& row : rows)
        if ((!row->minRarity || rarity >= row->minRarity) && (!row->maxRarity || row->maxRarity >= rarity)) {
            candidates.push_back(row);
            total += row->probability;
        }
    // The weights needn't add up to 100. With 10, 30 and 50, a draw of 25 is past the first sum,
    // 10, and below the second, 40, so the second row is said. Without candidates, or when they
    // all weigh 0, nothing is.
    const float chosen = Random::Range(0.0f, static_cast<float>(total));
    std::uint64_t sum = 0;
    for (const auto& row : candidates) {
        sum += row->probability;
        // Strictly less, so that a row of weight 0 isn't taken even when the draw is 0.
        if (chosen < static_cast<float>(sum))
            return manager->Play(*row, line.speaker, person, line.isForcedPlay);
    }
}

// ---- Who may speak

std::size_t TalkKindInfo::ChooseFrom(std::size_t count) {
    return static_cast<std::size_t>(Random::Range(0, static_cast<int>(count)));
}

Ref<NorwendObjectData> TalkKindInfo::FindFieldPartyCharacter() {
    const auto field = FieldManager::GetInstance();
    return field && field->Self && !field->IsInFishingMode ? field->Self.Get() : nullptr;
}

std::vector<Ref<PlayerBattleData>> TalkKindInfo::FindBattlePartyCharacters() {
    std::vector<Ref<PlayerBattleData>> found;
    // The cast gives null for whoever isn't a PlayerBattleData; of the rest, the living of the
    // player's own team remain.
    if (const auto battle = BattleManager::GetInstance())
        for (const auto& [id, one] : battle->CharacterList)
            if (auto* player = dynamic_cast<PlayerBattleData*>(one.Get());
                player && player->TeamId == battle->SelfTeamID && !player->IsDead())
                found.emplace_back(player);
    return found;
}

std::vector<Ref<BattleObjectData>> TalkKindInfo::FindColosseumCharacters() {
    std::vector<Ref<BattleObjectData>> found;
    if (const auto match = ColosseumManager::GetInstance(); match && match->RootInventoryController)
        for (const auto& card : match->RootInventoryController->CharacterDataInventory)
            if (card)
                found.emplace_back(card.Get());
    return found;
}

bool TalkKindInfo::IsNight() {
    constexpr int kBegin = 19, kEnd = 3;
    const auto clock = GameDateTimeManager::GetInstance();
    const auto weather = WeatherManager::GetInstance();
    // The night runs past midnight, so its bounds are joined by "or": hours 19 to 23 and 0 to 2
    // count, 3 doesn't. Without a clock or weather data it isn't night.
    return clock && (clock->NowHour() >= kBegin || clock->NowHour() < kEnd) && weather && weather->nowWeatherData &&
           weather->nowWeatherData->weatherLightingLevel == 0;
}

bool TalkKindInfo::IsEventActive() {
    return FieldScene::IsPlayingSpecialScene();
}
