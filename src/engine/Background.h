#pragma once
#include <functional>
#include <future>
#include <memory>

// Work beside the game, on one thread and in the order in which it was given. It touches nothing that the game uses
// meanwhile; its result, or what it threw, comes by the future. Whoever loses interest drops that.
class Background {
public:
    template <class F>
    static auto Run(F work) {
        const auto task = std::make_shared<std::packaged_task<std::invoke_result_t<F&>()>>(std::move(work));
        auto result = task->get_future();
        Add([task] { (*task)(); });
        return result;
    }
    template <class T>
    static bool IsReady(const std::future<T>& result) {
        return result.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    }

private:
    static void Add(std::function<void()> work);
};
