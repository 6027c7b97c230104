/*
 * Checks finding ways on a mesh and the agents that follow them. Yard builds ground on which the
 * straight way from front to back is blocked, so a way or a walk that really goes around must pass
 * x = 16. The agents use the mesh set active for the scene, or go straight when there is none.
 */
#include "engine/Mesh.h"
#include "engine/NavAgent.h"
#include "engine/NavMesh.h"
#include "tests/models/story/StoryTest.h"

namespace {

// A yard of 20 by 20 with a wall at z = 10 that leaves a way only at its right end.
Mesh Yard() {
    std::vector<Vector3> vertices;
    std::vector<int> triangles;
    const auto plate = [&](float left, float right, float near, float far, float height) {
        // Read before the insertion: the corners of this plate are counted from here.
        const int first = static_cast<int>(vertices.size());
        vertices.insert(vertices.end(),
                        {{left, height, near}, {left, height, far}, {right, height, far}, {right, height, near}});
        // Two triangles that share the diagonal from corner 0 to corner 2, both facing up.
        for (const int corner : {0, 1, 2, 0, 2, 3})
            triangles.push_back(first + corner);
    };
    plate(0, 20, 0, 9, 0);
    plate(0, 20, 11, 20, 0);
    // The only bridge over the gap between z = 9 and z = 11.
    plate(16, 20, 9, 11, 0);
    return Mesh(vertices, triangles);
}

class NavMeshTest : public StoryTest {
protected:
    NavAgent& PutAgent(Vector3 position) {
        SceneObject& object = root.AddChild("Agent");
        object.SetPosition(position);
        return object.Add<NavAgent>();
    }
};

}  // namespace

TEST_F(NavMeshTest, WaysLeadAroundWhatIsInBetween) {
    const NavMesh mesh(Yard());
    const auto way = mesh.FindWay({2, 0, 2}, {2, 0, 18});
    // At least one corner on each side of the bridge, and the goal. The start isn't part of the
    // way.
    ASSERT_GE(way.size(), 3u);
    EXPECT_GT(way[0].x, 16);
    EXPECT_NEAR(Distance(way.back(), {2, 0, 18}), 0, 0.2f);
    // Nothing is in between, so only the goal is left.
    EXPECT_EQ(mesh.FindWay({2, 0, 2}, {12, 0, 2}).size(), 1u);
    // A start far off the mesh gives an empty way, not an exception.
    EXPECT_TRUE(mesh.FindWay({100, 0, 2}, {2, 0, 2}).empty());
    // The triangle stands upright, so there is no ground to walk on.
    EXPECT_THROW(NavMesh(Mesh({{0, 0, 0}, {0, 9, 0}, {9, 0, 0}}, {0, 1, 2})), std::runtime_error) << "only a wall";
}

TEST_F(NavMeshTest, AgentsWalkTheWayOrOnlyPlanIt) {
    NavMesh::SetActive(scene, Shared<NavMesh>::Make(Yard()));
    auto& walker = PutAgent({2, 0, 2});
    auto& planner = PutAgent({2, 0, 2});
    // Such an agent leaves its object where it is and only moves NextPosition along the way.
    planner.onlyPlans = true;
    for (NavAgent* agent : {&walker, &planner}) {
        agent->stoppingDistance = 1;
        agent->SetDestination({2, 0, 18});
    }
    float furthest = 0;
    // The limit of 700 frames lets the test fail instead of running forever.
    for (int i = 0; i < 700 && !walker.HasArrived(); ++i) {
        scene.Frame();
        furthest = std::max(furthest, walker.GetObject().Position().x);
    }
    EXPECT_TRUE(walker.HasArrived());
    EXPECT_GT(furthest, 16);
    // It stops at the stopping distance of 1, not at the goal itself.
    EXPECT_NEAR(Distance(walker.GetObject().Position(), {2, 0, 18}), 1, 0.2f);
    EXPECT_EQ(planner.GetObject().Position(), (Vector3{2, 0, 2}));
    EXPECT_GT(planner.NextPosition().x, 16);
    // Takes effect at once, without a frame.
    planner.Warp({5, 0, 5});
    EXPECT_EQ(planner.NextPosition(), (Vector3{5, 0, 5}));
}

TEST_F(NavMeshTest, WithoutAMeshTheWayIsStraight) {
    auto& agent = PutAgent({});
    agent.SetDestination({0, 0, 7});
    // Already the goal, before any frame has passed.
    EXPECT_EQ(agent.NextPosition(), (Vector3{0, 0, 7}));
    // Set before the first frame, so the object must not leave its place although it has a goal.
    agent.isStopped = true;
    scene.Frame();
    EXPECT_EQ(agent.GetObject().Position(), (Vector3{}));
}
