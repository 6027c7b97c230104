/*
 * Keeps one table of the managers that live with the field and takes them through their whole life
 * from it. Make walks the table from top to bottom, Update and LateUpdate step the rows that have
 * a number for them, and Finalize lets the managers finish in an order of their own before it
 * destroys them from the last row to the first. The functions share only this constant table and
 * reach the managers through their instances, so a step or an end passes over a manager that
 * wasn't made.
 */
#include "FieldManagers.h"

#include <algorithm>
#include <iterator>
#include <vector>

#include "battle/colosseum/ColosseumManager.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/party/BattleManager.h"
#include "core/input/FieldKeyBindInfoManager.h"
#include "direction/cutscenes/CutsceneManager.h"
#include "direction/events/EventSceneManager.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "field/blocks/BlockManager.h"
#include "field/managers/AreaBossManager.h"
#include "field/managers/AutoSearchManager.h"
#include "field/managers/BattleMemoriesManager.h"
#include "field/managers/DailyBossManager.h"
#include "field/managers/EnigmaManager.h"
#include "field/managers/LocalPushManager.h"
#include "field/managers/RaidManager.h"
#include "field/managers/TowerManager.h"
#include "field/managers/UINotificationManager.h"
#include "field/scene/FieldManager.h"
#include "field/ways/AutopilotManager.h"
#include "field/weather/WeatherManager.h"
#include "models/dungeon/DungeonResultManager.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/StackItemManager.h"
#include "models/library/CharacterLibraryManager.h"
#include "tutorial/TutorialManager.h"
#include "world/effects/BulletManager.h"

namespace Norwend::Zoz {

namespace {

// Smaller numbers go first, and gaps between them mean nothing. `frame` and `late` both lead to
// the same OnUpdate, so a row with both numbers would be stepped by Update and again by
// LateUpdate.
struct Order {  // in the orders of steps and ends; 0: isn't called
    int frame = 0, late = 0, end = 0;
    bool inEventScenes = false;
};
struct Row {
    void (*make)();
    void (*update)();
    void (*finalize)();
    void (*destroy)();
    Order order;
};

// Builds the row of one manager type. The lambdas capture nothing and so become plain function
// pointers. Where the type lacks a method the lambda stays empty, so a manager needs to have only
// the methods it uses.
template <class T>
constexpr Row Of(Order order) {
    return {[] {
                // The instance is in its slot before it is initialised, so what InitializeManager
                // calls can already find it. Managers further down the table haven't been made by
                // this pass yet.
                T::SetInstance(Shared<T>::Make());
                if constexpr (requires(T & manager) { manager.InitializeManager(); })
                    T::GetInstance()->InitializeManager();
            },
            [] {
                if constexpr (requires(T & manager) { manager.OnUpdate(); })
                    if (const auto manager = T::GetInstance())
                        manager->OnUpdate();
            },
            [] {
                if constexpr (requires(T & manager) { manager.FinalizeManager(); })
                    if (const auto manager = T::GetInstance())
                        manager->FinalizeManager();
            },
            [] {
                T::SetInstance(nullptr);
                T::SetInstance(nullptr);  // what has left the slot stays in memory until then
            },
            order};
}

// In the order in which they are made.
const Row kRows[] = {
    Of<WeatherManager>({.late = 3, .end = 8, .inEventScenes = true}),
    Of<BattleManager>({.late = 1, .end = 7}),
    Of<FieldManager>({.late = 2, .end = 6, .inEventScenes = true}),
    Of<BlockManager>({.frame = 2, .end = 5, .inEventScenes = true}),
    Of<BulletManager>({.frame = 3, .end = 3}),
    Of<RealTimeTalkManager>({.frame = 11, .end = 4}),
    Of<CutsceneManager>({.end = 1, .inEventScenes = true}),
    Of<EventSceneManager>({.frame = 4, .end = 2, .inEventScenes = true}),
    Of<AutopilotManager>({.end = 9}),
    Of<CharacterLibraryManager>({.end = 14}),
    Of<ColosseumManager>({.frame = 6, .end = 10}),
    Of<RaidManager>({.frame = 9, .end = 18}),
    Of<BadgeManager>({.end = 11}),
    Of<UINotificationManager>({.frame = 1, .end = 12}),
    Of<StackItemManager>({.end = 13}),
    Of<DailyBossManager>({.end = 15}),
    Of<AreaBossManager>({.end = 22}),
    Of<TowerManager>({.end = 16}),
    Of<BattleMemoriesManager>({}),
    Of<LocalPushManager>({.frame = 7}),
    Of<DungeonResultManager>({.frame = 8}),
    Of<EnigmaManager>({.end = 19}),
    Of<NorwendBattleManager>({.frame = 10, .end = 23}),
    Of<FieldKeyBindInfoManager>({.end = 21}),
    Of<TutorialManager>({.end = 17}),
    Of<AutoSearchManager>({.end = 20}),
};

// Picks the rows whose number in the given column isn't 0 and sorts them by it. For `late` that
// gives BattleManager (1), FieldManager (2) and WeatherManager (3), though the weather is first in
// the table. std::sort doesn't keep equal elements in order, so the numbers within a column have
// to differ.
std::vector<const Row*> InOrder(int Order::*place) {
    std::vector<const Row*> rows;
    for (const Row& row : kRows)
        if (row.order.*place)
            rows.push_back(&row);
    std::sort(rows.begin(), rows.end(),
              [place](const Row* a, const Row* b) { return a->order.*place < b->order.*place; });
    return rows;
}

}  // namespace

void FieldManagers::Make(bool forEventScenesAlone) {
    for (const Row& row : kRows)
        if (row.order.inEventScenes || !forEventScenesAlone)
            row.make();
}
void FieldManagers::Update() {
    static const auto rows = InOrder(&Order::frame);
    for (const Row* row : rows)
        row->update();
}
void FieldManagers::LateUpdate() {
    static const auto rows = InOrder(&Order::late);
    for (const Row* row : rows)
        row->update();
}
void FieldManagers::Finalize() {
    // All the finalising is done before the first manager is destroyed, so a FinalizeManager may
    // still ask another manager for something.
    static const auto rows = InOrder(&Order::end);
    for (const Row* row : rows)
        row->finalize();
    // With all of their routines and callbacks, which would go on at the title otherwise.
    std::for_each(std::rbegin(kRows), std::rend(kRows), [](const Row& row) { row.destroy(); });
}

}  // namespace Norwend::Zoz
