#pragma once
#include "UINorwendObjectPartsInfo.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class Label;
class Sprite;

namespace NorwendData {
struct CharacterData;
}

// Over somebody aboard: whether he has something to tell, or what he is called.
class UINorwendFacilityNpcInfo : public UINorwendObjectPartsInfo {
public:
    enum class NpcType { QuestNpc, EventNpc, NormalNpc, BeastFloorNpc };
    void Set(const NorwendData::CharacterData& character, NpcType type, const std::string& name = {});

private:
    void OnWake() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void Refresh();
    void ShowBalloon(const Sprite* picture);  // null: none

    Bound<SceneObject> balloon{"balloon"};
    Bound<Sprite> storySprite{"storySprite"}, crossStorySprite{"crossStorySprite"},
        anniversarySprite{"anniversarySprite"};
    Bound<Label> nameLabel{"nameLabel"};
    Setting<float> updateSpan{"updateSpan", 1};  // seconds
    Ptr<const NorwendData::CharacterData> character_;
    NpcType type_ = NpcType::NormalNpc;
    float timeElapsed_ = 0;
    Vector3 home_;  // of the balloon, over his head
};
