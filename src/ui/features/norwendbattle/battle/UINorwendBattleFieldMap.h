#pragma once
#include <optional>

#include "ui/features/map/MinimapPlane.h"
#include "ui/features/map/UITextureMapBase.h"
#include "ui/widgets/CellList.h"

class Label;
class NorwendBattleBulletBase;
class NorwendBattleFieldCharacterBase;
class Sprite;
class Texture;
class UINorwendBattleFieldMapRepopPoint;

namespace Game::NewResources {
template <class T>
class LoadNotification;
}

// The battlefield from above: who fights there, whose the areas are, what lies about and what is signalled. Of enemies,
// players see only those who are in view, and for a while whoever has fired. The small map follows the player; on the
// whole one he chooses where to return.
class UINorwendBattleFieldMap : public UITextureMapBase {
public:
    Setting<bool> isExpandMap{"isExpandMap"};  // the whole of it

    void Setup(std::uint32_t mapId);
    void SetDispalyArea(float radiusWorld, float width);         // so many metres around the player fill it
    std::optional<Vector3> ScreenToWorld(Vector2 screen) const;  // on the ground there; none without any

private:
    struct Mark {
        const char* atlas;
        std::string sprite;
        int size;
        Color color;
        Vector3 place;
        bool isFlashing = false;
        std::string name{};  // only for those who watch
    };
    void OnShown() override;
    void OnFrame() override;
    void OnPicture(Shared<Texture> picture);
    void OnAnyBodyFire(NorwendBattleBulletBase& bullet);
    void FollowPlayer();
    Vector3 PlaceOf(Vector3 world) const;
    std::vector<Mark> CollectMarks() const;
    void AddCharacter(std::vector<Mark>& marks, NorwendBattleFieldCharacterBase& one) const;
    void ShowMarks(std::vector<Mark> marks);
    void UpdateRepopPoint();

    Bound<SceneObject> iconRoot{"iconRoot"}, povPivot{"povPivot"}, repopPointRoot{"repopPointRoot"},
        labelCantRepopPoint{"labelCantRepopPoint"}, highLightIcon{"highLightIcon"};
    Template<Sprite> iconBase{"iconBase"};
    Template<Label> nameLabelTemplate{"nameLabelTemplate"};
    Template<UINorwendBattleFieldMapRepopPoint> uiRepopPoint{"uiRepopPoint"};

    MinimapPlane plane_;
    Shared<Game::NewResources::LoadNotification<Texture>> load_;
    CellList<Sprite> icons_;
    CellList<Label> names_;
    std::vector<Ref<UINorwendBattleFieldMapRepopPoint>> repopPoints_;
};

// Where the player can return, as a button on the map.
class UINorwendBattleFieldMapRepopPoint : public NorwendBehaviour {
public:
    void Setup(std::uint32_t id, const std::string& name, bool isChosen);

private:
    void OnClickMe();
    Bound<Label> labelName{"labelName"};
    Bound<SceneObject> spriteSelect{"spriteSelect"};
    Handler onClickMe_{"OnClickMe", this, &UINorwendBattleFieldMapRepopPoint::OnClickMe, Absent};
    std::uint32_t id_ = 0;
};
