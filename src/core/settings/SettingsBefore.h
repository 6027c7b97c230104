#pragma once
#include <functional>
#include <vector>

#include "ConfigData.h"

namespace Norwend::Zoz {

// What settings were before somebody tries others. The player gets them back when he thinks better of it.
class SettingsBefore {
public:
    template <class T>
    void Remember(ConfigData<T>& setting) {
        giveBack_.push_back([&setting, before = setting.value()] { setting.SetValue(before); });
    }
    // The oldest value counts.
    void GiveBack() {
        for (; !giveBack_.empty(); giveBack_.pop_back())
            giveBack_.back()();
    }
    void Forget() { giveBack_.clear(); }

private:
    std::vector<std::function<void()>> giveBack_;
};

}  // namespace Norwend::Zoz
