#pragma once
#include "NorwendBehaviour.h"

// The program's single instances, which any code may reach. They differ in who makes the instance: an owner
// (ManagerBase), the scene (ComponentInstance) or the first use (SingletonClass).

namespace Instances {

void WhenForgotten(void* slot, void (*empty)(void* slot));
// Empties every slot: at the end of the game, and between two of them in one process, as the tests run them.
void ForgetAll();

// A place that outlives everything static, since what is kept there may need that in its end.
template <class S>
S& Slot() {
    auto* slot = new S;
    WhenForgotten(slot, [](void* place) { *static_cast<S*>(place) = S(); });
    return *slot;
}

}  // namespace Instances

namespace Game::Manager {

// A plain manager that its owner makes, stores, initialises and at the end finalises:
//
//     WeatherManager::SetInstance(Shared<WeatherManager>::Make());
//     WeatherManager::GetInstance()->InitializeManager();
template <class T>
class ManagerBase : public Tracked {
public:
    static Ref<T> GetInstance() { return Slots().instance.get(); }
    static void SetInstance(Shared<T> instance) {
        // What leaves the slot stays in memory until the next change, since it may be its own function that empties it.
        Slots().replaced = std::exchange(Slots().instance, std::move(instance));
    }

protected:
    static void RemoveInstance() { SetInstance(nullptr); }  // the last step of a manager's FinalizeManager

private:
    struct Pair {
        Shared<T> instance, replaced;
    };
    static Pair& Slots() {
        static Pair& slots = Instances::Slot<Pair>();
        return slots;
    }
};

}  // namespace Game::Manager

// A component that registers itself in OnWake and unregisters in OnRemoved. The first one wins.
template <class T>
class ComponentInstance : public NorwendBehaviour {
public:
    static Ref<T> GetInstance() { return s_instance; }
    static bool isValid() { return static_cast<bool>(s_instance); }

protected:
    // One that was destroyed without unregistering doesn't keep its successor out.
    void SetInstance(T* instance) {
        if (!s_instance)
            s_instance = instance;
    }
    void RemoveInstance() {
        if (s_instance == static_cast<T*>(this))
            s_instance = nullptr;
    }

private:
    static inline Ref<T> s_instance;
};

// Made at the first use and kept for the whole run.
template <class T>
class SingletonClass : public Tracked {
public:
    static T& GetInstance() {
        static std::unique_ptr<T>& slot = Instances::Slot<std::unique_ptr<T>>();
        if (!slot)
            slot = std::make_unique<T>();
        return *slot;
    }
};
