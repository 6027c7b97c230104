#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/OrNull.h"

class Animation;
class BattleObjectData;
class Label;

// Rises from who was hit or healed, where nothing else has to be read.
class UIBattleDamageNumber : public NorwendBehaviour {
public:
    enum class Kind { FriendIsHit, EnemyIsHit, HitOfOthers, Recovery };
    // `strength`: 0 nothing gets through, to 4 it couldn't hurt more.
    void Show(int amount, Kind kind, int strength, const BattleObjectData& target);
    float PlayTime() const { return playTime_; }

private:
    void OnShown() override;
    void Step();
    void Place();
    Rect Room() const;

    Bound<Label> m_targetLabel{"m_targetLabel"};
    Bound<SceneObject> m_missSprite{"m_missSprite"};
    Bound<Animation> m_animationTarget{"m_animationTarget", Absent};
    Setting<std::vector<Color>> colors{"colors"};  // by kind
    Setting<std::vector<int>> sizes{"sizes"};      // by strength
    Setting<int> m_randomX{"m_randomX", 30}, m_randomY{"m_randomY", 20};
    Vector3 point_;
    Vector2 offset_;
    float playTime_ = 0;
};
