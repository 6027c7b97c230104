/*
 * Times the achievement window over a table written as JSON text and read as master data. The
 * order matters: the tables are taken first, the model then initializes its entities, and the
 * statuses are set on these before a window opens. The benchmarks change the model, not the
 * window, and the model's OnRcvParam event announces the change.
 */
#include "bench/lists/ListGame.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"
#include "masterdata/TextTables.h"
#include "models/achievement/AchievementModel.h"
#include "ui/features/achievement/UIAchievementWindow.h"

// A game with many achievements, half of which can be claimed.

using namespace Norwend::Models;

namespace {

class ManyAchievements : public ListGame {
public:
    explicit ManyAchievements(std::int64_t count) {
        using namespace NorwendData;
        std::string rows;
        // The comma goes before each row but the first, so none trails. A count of 2 gives the
        // keys "1" and "2", each also used as code and inner category.
        for (std::int64_t i = 1; i <= count; ++i) {
            const std::string code = std::to_string(i);
            rows += (i > 1 ? ", \"" : "\"") + code + R"(": {"code": )" + code + R"(, "inner_category": )" + code +
                    R"(, "index_1_value": 10, "description": "Do it"})";
        }
        Norwend::Zoz::DatabaseAsset::GetInstance().Take(
            ReadTextTables(NorwendDatabaseType, R"({"AchievementTable": {)" + rows + "}}"),
            ReadTextTables(NorwendDatabase2Type, "{}"));
        AchievementModel::Get().InitializeData();
        // Odd codes become claimable and the others keep the status that InitializeData() left
        // them.
        for (const auto& entity : Entities())
            if (entity->Code % 2)
                entity->Status = Status::UnReceipt;
    }
    UIAchievementWindow& Open() {
        WindowManager::CreateAndOpen(WindowIndex::AchievementWindow);
        Frames(10);
        return *WindowManager::GetWindow<UIAchievementWindow>(WindowIndex::AchievementWindow);
    }
    // The server has heard of one, and the list is sorted anew.
    void ClaimOne() {
        // A reference, so the entity in the model itself changes. The status flips between two
        // values, so each call brings a real change. The first entity is looked up with each call,
        // so after a new sort it may be another one.
        auto& status = Entities()[0]->Status;
        status = status == Status::Receipt ? Status::UnReceipt : Status::Receipt;
        AchievementModel::Get().OnRcvParam.Raise();
    }

private:
    using Status = AchievementModel::AchievementItemStatus;
    static const AchievementModel::Entities& Entities() {
        return AchievementModel::Get().GetEntity(AchievementModel::TabCategory::AllTab);
    }
};

void ClaimAchievement(benchmark::State& state) {
    ManyAchievements game(state.range(0));
    game.Open();
    for (auto _ : state) {
        game.ClaimOne();
        game.Frames(1);
    }
}
BENCHMARK(OpenList<ManyAchievements>)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollList<ManyAchievements>)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(ClaimAchievement)->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);

}  // namespace
