#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/Camera.h"
#include "engine/Rendering.h"
#include "engine/Routine.h"
#include "masterdata/Forward.h"

class Label;
class Sprite;
class UILongTapComponent;

// Parts for the layouts of boards, which set them up.

// A curved line from the first of four objects to the last; the two between them pull it aside.
class EquipmentBoardSpline : public NorwendBehaviour {
public:
    using Points = std::vector<Vector3>;
    void Initialize();     // draws it at once
    void LineAnimation();  // it grows
    void SetLineAnimationCount(float seconds) { LineAnimationCount = seconds; }
    bool IsDrawLine() const { return isDrawLine_; }  // it has grown to its end
    static Vector3 GetCurvePoint(Vector3 from, Vector3 first, Vector3 second, Vector3 to, float t);
    // That many, of which the first is the start; the end isn't one of them.
    static Points CreateCurvePoint(Vector3 from, Vector3 first, Vector3 second, Vector3 to, float SplitNum);

private:
    Points Curve() const;
    void DrawCurveLine(Points points);
    Routine StartLineAnimation(Points points, float seconds);

    BoundList<SceneObject> positionList{"positionList", 4};
    Setting<float> Split{"Split", 20}, LineAnimationCount{"LineAnimationCount", 0.5f};
    Bound<LineRenderer> Line{"Line"};
    RoutineHandle growth_;
    bool isDrawLine_ = false;
};

// A text beside something in the world, which grows as the camera zooms in.
class UIEffectLabel : public NorwendBehaviour {
public:
    void SetLabelText(const std::string& text);
    void Hide();
    Ref<SceneObject> Object3D;
    Ref<Camera> ViewCamera;
    Setting<float> FieldOfViewMax{"FieldOfViewMax"};  // where the text is smallest

private:
    void OnFrame() override { UpdatePosition(); }
    void UpdatePosition();

    Bound<Label> messageLabel{"messageLabel"};
    Setting<float> OffsetX{"OffsetX", -50}, OffsetY{"OffsetY", 100};
    Setting<float> labelMinimumScale{"labelMinimumScale", 0.2f}, labelScaleFactor{"labelScaleFactor", 1};
};

// A piece of equipment, told by its rarity.
class EquipIcon : public NorwendBehaviour {
public:
    using Action = Callback<EquipIcon&>;
    void SetupEquipIcon(const NorwendData::ItemData& item, const Action& onTapped, const Action& onLongPressed,
                        bool selected);
    void SetupEmptyIcon(const Action& onTapped);
    void SetSelected(bool selected);
    bool IsSelected() const { return isSelected_; }
    const NorwendData::ItemData* equipItem = nullptr;

private:
    void OnWake() override;
    void OnClick() override { onIconTapped_(*this); }
    void OnLongPress() { onIconLongPressed_(*this); }

    Bound<Sprite> equipIcon{"equipIcon"}, iconOverlay{"iconOverlay", Absent};
    Bound<UILongTapComponent> longTap{"longTap"};
    Action onIconTapped_, onIconLongPressed_;
    bool isSelected_ = false;
};
