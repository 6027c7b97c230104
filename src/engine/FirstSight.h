#pragma once
#include <optional>
#include <vector>

#include "Component.h"

// What has only just come before the player. Who taps once more where he has just tapped, such as by a double tap or
// while he waits for an answer, can't have seen it, and doesn't mean it.
class FirstSight : public Component {
public:
    static void Begin(const SceneObject& shown);   // it opens, or means something else from now on
    static bool IsOf(const SceneObject& touched);  // it lies in something that has only just come

private:
    static constexpr double kSeconds = 0.3;
    struct News {
        Ref<const SceneObject> object;
        std::int64_t frame;            // in which it has come
        std::optional<double> seenAt;  // none until it has been drawn
    };
    void OnWake() override;
    void Step();
    std::vector<News> news_;
};
