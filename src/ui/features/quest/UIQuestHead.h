#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Rows.h"

class Label;
class Sprite;
class UIIcon;

// What a quest is called, of which kind it is and how hard: the head of its entry, its offer and its details.
class UIQuestHead : public NorwendBehaviour {
public:
    void Setup(const NorwendData::QuestData& quest);
    // Whose story it belongs to, and which chapter it is; null for all other quests.
    static Ptr<const NorwendData::CharacterData> HeroOf(const NorwendData::QuestData& quest);

private:
    Bound<Label> titleLabel{"titleLabel"}, categoryLabel{"categoryLabel"}, difficultyLabel{"difficultyLabel"};
    Bound<SceneObject> power{"power", Absent};  // hidden where none is needed
    Bound<Sprite> categoryIcon{"categoryIcon"};
    Bound<UIIcon> characterIcon{"characterIcon"};
};
