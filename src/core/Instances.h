#pragma once
#include "NorwendBehaviour.h"

// The program's single instances, which any code may reach. They differ in who makes the instance: an owner
// (ManagerBase), the scene (ComponentInstance) or the first use (SingletonClass).

namespace Instances {
void WhenForgotten(void (*empty)());
// Empties every slot, so that one process can hold one game after the other, as the tests do.
void ForgetAll();
}  // namespace Instances

namespace Game::Manager {

// A plain manager that its owner makes, stores, initialises and at the end finalises:
//
//     WeatherManager::SetInstance(Shared<WeatherManager>::Make());
//     WeatherManager::GetInstance()->InitializeManager();
template <class T>
class ManagerBase : public Tracked {
public:
    static Ref<T> GetInstance() { return instance_.get(); }
    static void SetInstance(Shared<T> instance) {
        static const bool known = (Instances::WhenForgotten(&Forget), true);
        static_cast<void>(known);
        // What leaves the slot stays in memory until the next change, since it may be its own function that empties it.
        replaced_ = std::exchange(instance_, std::move(instance));
    }

protected:
    static void RemoveInstance() { SetInstance(nullptr); }  // the last step of a manager's FinalizeManager

private:
    static void Forget() {
        instance_ = nullptr;
        replaced_ = nullptr;
    }
    static inline Shared<T> instance_, replaced_;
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
        if (!instance_) {
            static const bool known = (Instances::WhenForgotten([] { instance_ = nullptr; }), true);
            static_cast<void>(known);
            instance_ = std::make_unique<T>();
        }
        return *instance_;
    }

private:
    static inline std::unique_ptr<T> instance_;
};
