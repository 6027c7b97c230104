#pragma once
#include "core/Instances.h"
#include "devtools/GalleryMap.h"

class Label;
class TestCharacterActionController;

// A name that follows an object of a test scene, and goes with it.
class SkillEditorUI_LableController : public NorwendBehaviour {
public:
    void Follow(SceneObject& target, const std::string& name, Vector3 offset);

private:
    void OnFrame() override;
    Bound<Label> LabelWidget{"LabelWidget"};
    Ref<SceneObject> TargetTransform;
    Vector3 TargetOffsetPosition;
};

// Where movements are tried out: somebody before a row of targets does what is pressed: ./run --show SkillEditorRoot
class SkillEditorRoot : public ComponentInstance<SkillEditorRoot> {
public:
    void TargetTransformSetting(SceneObject& target);  // takes the first free place, and turns to whoever acts
    bool IsTargetFullSetting() const;

private:
    void OnWake() override;
    void OnFirstFrame() override;
    void OnRemoved() override { RemoveInstance(); }
    void CreatePartsSetting();
    void Name(SceneObject& one, const std::string& name);

    Bound<TestCharacterActionController> actions{"actions"};
    Template<SkillEditorUI_LableController> labelTemplate{"labelTemplate"};
    Bound<SceneObject> labelRoot{"labelRoot"};
    Ref<SceneObject> FieldHangar;
    std::vector<Ref<SceneObject>> targets_;  // their places
    GalleryMap map_;
};
