#pragma once
#include <map>

#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

namespace Norwend::Zoz {

// The line on the ground that shows where somebody is going. It gets shorter on the way.
class MoveLineEffectController : public NorwendBehaviour {
public:
    enum class UseType { DragLine, AutoMove, TutorialMove };  // the last one that is in use is shown
    using Points = std::vector<Vector3>;

    void Set(UseType type, const Points& points, bool useLastPointEffect) {
        Set(type, points, lineEffectOffset, useLastPointEffect);
    }
    void Set(UseType type, const Points& points, Vector3 pointEffectOffset, bool useLastPointEffect);
    void Clear(UseType type);
    const Points* GetPoints(UseType type) const;  // null when it isn't in use
    bool IsInUse() const { return !uses_.empty(); }

private:
    struct UseInfo {
        Points points{};
        Vector3 PointEffectOffset{};
        bool UseLastPointEffect = false;
        std::size_t MoveIndex = 0;  // of the first point that is still shown

        bool Advance(Vector3 position);  // a point at most; false for none
    };
    static constexpr Vector3 lineEffectOffset{0, 0.3f, 0};  // at the feet, above stones and flowers
    void OnLateFrame() override;
    void Draw();
    void UpdateLine(EffectController& effect);

    std::map<UseType, UseInfo> uses_;
    HeldEffect line_, lastPoint_;
};

}  // namespace Norwend::Zoz
