/*
 * Carries the guild windows' questions to the server and hands the answers on. The requests go
 * through Ask, and the handlers end that wait with Answered before they do anything else. Where an
 * answer may also have been wanted just for its data, a shouldOpen or shouldUpdate flag set before
 * the request tells the handler to open the window or compare board times, and is used up by the
 * first answer. Progress is counted as well, so that a coroutine can collect it for one Enigma
 * after the other.
 */
#include <algorithm>

#include "EnigmaModel.h"
#include "core/settings/Config.h"
#include "engine/ParseText.h"
#include "engine/Until.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/login/UserInfoModel.h"
#include "protocol/SenderClient.h"
#include "protocol/enigma_board_message_struct.h"
#include "protocol/enigma_guild_ranking_struct.h"
#include "protocol/enigma_player_ranking_struct.h"
#include "protocol/enigma_score_information_struct.h"
#include "protocol/enigma_treasure_information_struct.h"
#include "protocol/enigma_world_result_information_struct.h"

// What the guild's windows ask of the Enigmas, and what they are told.

namespace Norwend::Models {

// ---- Requests

void EnigmaModel::ReuqestEnigmaTopInformation() {
    Ask([](SenderClient& sender) { sender.C2A_request_enigma_top_information(0); });
}
void EnigmaModel::RequestEnigmaProgress(std::uint32_t enigmaCode) {
    // The two counters pair requests with answers. If the connection broke after 3 requests and 2
    // answers, the gap would never close and later waits would hang, so both start at 0 whenever
    // nothing is awaited.
    if (!IsAwaitingAnswer())
        progressRequests_ = progressAnswers_ = 0;  // those of a lost connection never come
    // Counted only if Ask returns true; a request that didn't go out would leave a number that no
    // answer reaches.
    if (Ask([=](SenderClient& sender) { sender.C2A_request_enigma_progress(enigmaCode); }))
        ++progressRequests_;
}
void EnigmaModel::RequestEnigmaRanking() {
    Ask([](SenderClient& sender) { sender.C2A_request_enigma_ranking(0); });
}
void EnigmaModel::RequestEnigmaResultInformation() {
    Ask([](SenderClient& sender) { sender.C2A_request_enigma_result_information(0); });
}
void EnigmaModel::RequestEnigmaBoard() {
    Ask([](SenderClient& sender) { sender.C2A_request_enigma_board(0); });
}
void EnigmaModel::RequestGuildMemberInfo() {
    Ask([](SenderClient& sender) { sender.C2A_request_enigma_guild_member(0); });
}

// ---- The menu

void EnigmaModel::OpenEnigmaTopMenu() {
    PlayEnigmaTopMenuTutorial();
    // Set before the request, as the handler opens the menu only if it finds the flag.
    shouldOpenEnigmaTopMenu_ = true;
    ReuqestEnigmaTopInformation();
}

void EnigmaModel::OnReceiveEnigmaTopInformation(std::uint32_t seasonCode, const Statuses& statuses, const Time& time,
                                                const Score& score, const Treasures& treasures) {
    Answered();
    CurrentEnigmaSeasonCode = seasonCode;
    timeInfo_ = time;
    EnigmaHistoryDict.clear();  // it may be that of another guild or season
    RequestDefaultHistory();
    // std::exchange reads and clears the flag in one step, so a later answer to a plain
    // ReuqestEnigmaTopInformation refreshes the data without opening the menu again.
    if (std::exchange(shouldOpenEnigmaTopMenu_, false))
        ShowTopMenu(seasonCode, statuses, time, score, treasures);
}

// lastProgress_ holds a single answer, the latest. GetEnigmaTopMenuInformationRoutine therefore
// has to pick it up before it asks for the next.
void EnigmaModel::OnReceiveEnigmaProgress(const Progress& progress) {
    Answered();
    ++progressAnswers_;
    lastProgress_ = progress;
    OnUpdateEnigmaProgressInformation.Raise(progress);
}

// Collects the progress of each Enigma and calls onComplete once with all of them. The parameters
// are taken by value because the coroutine runs on after its caller has returned, when references
// could be dangling. Codes missing from the master data are skipped: three statuses with one
// unknown give two entries. If the connection fails, onComplete isn't called.
Routine EnigmaModel::GetEnigmaTopMenuInformationRoutine(
    Statuses statusInfos, Callback<const std::vector<EnigmaTopMenuInformation>&> onComplete) {
    std::vector<EnigmaTopMenuInformation> infos;
    for (const auto& status : statusInfos) {
        const auto enigma = Zoz::EnigmaTableHelper::GetEnigmaData(status.code);
        if (!enigma)
            continue;
        RequestEnigmaProgress(status.code);
        // Remembers the number of this request. If it is the 2nd and one answer has come, the wait
        // goes on until progressAnswers_ is 2.
        const unsigned request = progressRequests_;
        // The second condition ends the wait when the answer can't come any more; the next line
        // then tells that case from a real answer, so an old lastProgress_ isn't taken for this
        // Enigma's.
        co_await Until([&] { return progressAnswers_ >= request || !IsAwaitingAnswer(); });
        if (progressAnswers_ < request || !Zoz::NetworkManager::ExistSender())
            co_return;
        infos.push_back({enigma, status, lastProgress_});
    }
    onComplete(infos);
}

// ---- Ranking, results, members

void EnigmaModel::OnReceiveEnigmaRaking(const Score& self, const GuildRanking& top, const GuildRanking& around,
                                        const PlayerRanking& inGuild) {
    Answered();
    OnUpdateEnigmaRanking.Raise(self, top, around, inGuild);
}

void EnigmaModel::OpenEnigmaSeasonResult() {
    shouldOpenEnigmaSeasonResult_ = true;
    RequestEnigmaResultInformation();
}
void EnigmaModel::OnReceiveEnigmaResultInformation(std::uint32_t seasonCode, const WorldResult& world,
                                                   const Score& score, const Treasures& treasures) {
    Answered();
    // Without the flag the answer ends here, and the mark for a new result stays set until the
    // player really gets to see it.
    if (!std::exchange(shouldOpenEnigmaSeasonResult_, false))
        return;
    UserInfoModel::Get().IsExsistNewEnigmaResult = false;
    ShowSeasonResult(seasonCode, world, score, treasures);
}

void EnigmaModel::OnReceiveEnigmaGuildMember(const std::vector<Ally>& members) {
    Answered();
    OnUpdateGuildMemberData.Raise(members);
}

// ---- The guild's board

std::uint64_t EnigmaModel::LastCheckedEnigmaBoardTime() {
    return ParseNumber<std::uint64_t>(Zoz::Config::GetGameConfig().CheckedEnigmaBoardLogDate.value()).value_or(0);
}
// Takes milliseconds but stores whole seconds, the unit that the board check compares: 61500 is
// kept as "61".
void EnigmaModel::SetLastCheckedEnigmaBoardTime(std::uint64_t milliseconds) {
    Zoz::Config::GetGameConfig().CheckedEnigmaBoardLogDate.SetValue(std::to_string(milliseconds / 1000));
}

void EnigmaModel::UpdateLatestBoardMessageTime() {
    shouldUpdateLatestBoardMessageTime_ = true;
    RequestEnigmaBoard();
}
void EnigmaModel::OnReceiveEnigmaBoard(
    const std::vector<Network::mission_protocol::enigma_board_message_struct>& messages) {
    Answered();
    // An answer that was fetched just to show the board must not touch the mark for new messages.
    if (!std::exchange(shouldUpdateLatestBoardMessageTime_, false))
        return;
    const std::uint64_t checked = LastCheckedEnigmaBoardTime();
    // Strictly later: with 61 stored, a message of 61 is known and one of 62 is new. The event is
    // raised with false too, so that listeners can take the mark away; an empty board gives false.
    OnUpdateEnigmaBoardNewMessage.Raise(std::any_of(messages.begin(), messages.end(),
                                                    [=](const auto& message) { return message.created_at > checked; }));
}

}  // namespace Norwend::Models
