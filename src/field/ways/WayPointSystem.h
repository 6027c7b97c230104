#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Maths.h"
#include "engine/Ref.h"
#include "engine/Routine.h"
#include "models/OrderedMap.h"

class NorwendObjectData;

namespace Norwend::Zoz {

class MapAttributeDataReader;
class WayPointSearch;

// The ways over a map: points with links, as their authors have set them. Only where somebody joins or leaves them is
// the ground itself asked.
class WayPointSystem : public Tracked {
public:
    struct WayPointInfo {
        int Index = 0;
        Vector3 Point;
        std::vector<int> ConnectIndexList;  // from where one can come here
        bool IsLineEffectEndPoint = false;  // the line that shows the way ends here
        void AddConnectionIndex(int index);
    };
    static constexpr float findNearPointRange = 30;

    using Points = OrderedMap<int, WayPointInfo>;

    WayPointSystem();
    ~WayPointSystem();

    const Points& DataDic() const { return points_; }         // by number, in the order of the file
    const std::string& DataPath() const { return path_; }     // of the newest map that was asked for
    void SetPoints(const std::vector<WayPointInfo>& points);  // of two with one number the first counts
    void Read(const MapAttributeDataReader& reader);
    Routine Read(std::string path);  // of a map; an empty path leaves no points
    std::string Write() const;       // the text that Read takes

    // The places to go to one after the other, the goal last; empty when no way leads there. `curveCount` rounds the
    // corners. With `isLineEffect` it ends where the line that shows the way does. It keeps away from monsters, unless
    // that is much further.
    std::vector<Vector3> FindRoute(Vector3 start, Vector3 goal, Ref<NorwendObjectData> obj, int curveCount = 6,
                                   bool isLineEffect = false);
    std::vector<Vector3> FindRoute(Vector3 goal, Ref<NorwendObjectData> moveObject, bool isLineEffect = false);

    // The nearest point, for whoever sees none from where he is or can come to.
    std::optional<Vector3> UnseenPointNear(Vector3 place);

    static bool IsDirect(Vector3 start, Vector3 goal);    // nothing is in the way of the player's body
    static bool HasRoom(Vector3 place);                   // he touches neither a wall there nor the side of a pier
    static bool LeadsTo(Vector3 point, Vector3 goal);     // the same, but he may go to what stands at the goal
    static bool EndsBeside(Vector3 point, Vector3 goal);  // and there he comes on its free side
    // People don't step aside, as monsters do. Who stands beside one only comes no nearer to him.
    static bool IsPastPeople(Vector3 start, Vector3 goal);
    // Rounds the corners, but none around which something stands.
    using IsFree = std::function<bool(Vector3 from, Vector3 to)>;
    static std::vector<Vector3> CurveRoot(const std::vector<Vector3>& wayPoints, int split, const IsFree& isFree = {});

private:
    WayPointSearch& Search();

    Points points_;
    std::string path_;
    std::unique_ptr<WayPointSearch> search_;  // made at the first question
};

}  // namespace Norwend::Zoz
