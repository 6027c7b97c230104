/*
 * Times the guild window with a long history, using server replies that are raised locally. The
 * constructor attaches the listeners, announces a guild and prepares the history, but Open()
 * delivers that history only once the window has been created. The filter and scroll benchmarks
 * then look for their parts below the opened window.
 */
#include "bench/lists/ListGame.h"
#include "core/NetworkManager.h"
#include "models/Listeners.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_guild_log_type.h"
#include "protocol/guild_history_information_struct.h"
#include "protocol/guild_information_struct.h"
#include "ui/features/guild/UIGuildHistory.h"

// The history of a guild that has seen much.

using namespace Norwend::Network::mission_protocol;

namespace {

class OldGuild : public ListGame {
public:
    explicit OldGuild(std::int64_t count) {
        // Comes before the first Raise, because a listener attached later would not hear that
        // reply.
        Norwend::Models::Listeners::AttachField();
        guild_data_information_struct guild;
        guild.guild_id = 1;
        Server().A2C_get_guild_all_data.Raise(guild, {{.account_id = 1}}, {}, {});
        const std::uint32_t kinds[] = {enum_guild_log_type::comment, enum_guild_log_type::member_in,
                                       enum_guild_log_type::item_request, enum_guild_log_type::level_up};
        // The four kinds take turns, so 500 entries hold 125 of each. The entry's first number
        // starts at 1, its last at 0.
        for (std::uint32_t i = 0; i < static_cast<std::uint32_t>(count); ++i)
            history_.history.push_back(
                {i + 1, 1, 1, {"Something has happened"}, {2'000'000'001, 1, 5}, kinds[i % 4], i});
    }
    WindowBase& Open() {
        WindowManager::CreateAndOpen(WindowIndex::GuildWindow);
        // Each opening raises the whole history again, so a window opened anew gets it as well.
        Server().A2C_request_get_guild_history.Raise(history_);
        Frames(30);
        return *WindowManager::GetWindow(WindowIndex::GuildWindow);
    }
    UIGuildHistory& OpenHistory() { return *Open().GetObject().FindBelow<UIGuildHistory>(); }

private:
    static DispatcherClient& Server() { return Norwend::Zoz::NetworkManager::GetInstance()->GetReceiver(); }
    guild_history_information_struct history_;
};

void FilterGuildHistory(benchmark::State& state) {
    OldGuild game(state.range(0));
    auto& history = game.OpenHistory();
    for (auto _ : state) {
        // The type stays the same, so each pass repeats one setup over the same entries.
        history.Setup(UIGuildHistory::ListType::all);
        game.Frames(1);
    }
}
void ScrollGuildHistory(benchmark::State& state) {  // at its beginning earlier ones come
    OldGuild game(state.range(0));
    // Scroll() turns round when the drag amount reaches 0 or 1, so a long enough run comes back to
    // the beginning again and again.
    game.Scroll(state, *game.OpenHistory().GetObject().FindBelow<ScrollView>());
}
BENCHMARK(OpenList<OldGuild>)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(FilterGuildHistory)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollGuildHistory)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);

}  // namespace
