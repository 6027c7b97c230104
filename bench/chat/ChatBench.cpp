#include <algorithm>
#include <chrono>

#include "bench/lists/ListGame.h"
#include "core/settings/ChatSettings.h"
#include "core/settings/Config.h"
#include "models/Listeners.h"
#include "models/chat/ChatLogModel.h"
#include "protocol/enum_chattype.h"
#include "ui/features/chat/UIChatLines.h"
#include "ui/features/chat/UIChatWindow.h"

// A tab of the chat with many lines, and many that come at once.

using Norwend::Models::ChatLogModel;
using Norwend::Network::mission_protocol::enum_chattype;

namespace {

class ManyLines : public ListGame {
public:
    explicit ManyLines(std::int64_t count) {
        for (std::int64_t i = 0; i < count; ++i)
            Hear();
        auto& stored = Norwend::Zoz::Config::GetGameConfig().ChatSetting;
        auto setting = stored.Value();
        setting.SelectedCategoryType = UIChatWindow::CategoryType::GUILD;
        stored.SetValue(setting);
    }
    void Hear() {
        const std::uint32_t account = ++account_;  // two of one moment would be the same
        ChatLogModel::Get().AddChatLog(enum_chattype::guild, {1, 1}, account, 0, "Mate",
                                       "Who comes along to the tower? We meet at the harbor.", 0, true);
    }
    void Open() {
        UIChatWindow::OpenChatWindow();
        Frames(30);
    }

private:
    std::uint32_t account_ = 1000;
};

void OpenChat(benchmark::State& state) {
    ManyLines game(state.range(0));
    game.Open();
    for (auto _ : state) {
        state.PauseTiming();
        WindowManager::Close(WindowIndex::ChatWindow);
        game.Frames(30);
        state.ResumeTiming();
        game.Open();
    }
}

// The longest of the frames in which 100 lines come at once, beside the longest usual one: it may be 10 ms more.
void HearMany(benchmark::State& state) {
    ManyLines game(state.range(0));
    game.Open();
    const auto longest = [&](int lines) {
        double most = 0;
        for (int frame = 0; frame < 120; ++frame) {
            const auto start = std::chrono::steady_clock::now();
            for (; lines > 0; --lines)
                game.Hear();
            game.Frames(1);
            const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
            most = std::max(most, took.count());
        }
        return most;
    };
    double usual = 0, many = 0;
    for (auto _ : state) {
        usual = std::max(usual, longest(0));
        many = std::max(many, longest(100));
    }
    state.counters["usual_ms"] = usual;
    state.counters["many_ms"] = many;
}
BENCHMARK(OpenChat)->Arg(250)->Arg(500)->Unit(benchmark::kMillisecond);
BENCHMARK(HearMany)->Arg(250)->Arg(500)->Iterations(5)->Unit(benchmark::kMillisecond);

}  // namespace
