#include <benchmark/benchmark.h>

#include "engine/CharacterController.h"
#include "engine/Physics.h"
#include "engine/Random.h"
#include "engine/Scene.h"

namespace {

// Hills of 100,000 triangles, 400 boxes and 100 walkers.
class Field {
public:
    Field() {
        constexpr int kSide = 224;
        std::vector<Vector3> vertices;
        std::vector<int> triangles;
        for (int z = 0; z <= kSide; ++z)
            for (int x = 0; x <= kSide; ++x) {
                vertices.push_back({float(x), std::sin(float(x) * 0.1f) * std::cos(float(z) * 0.1f) * 3, float(z)});
                const int i = z * (kSide + 1) + x;
                if (x < kSide && z < kSide)
                    triangles.insert(triangles.end(), {i, i + kSide + 1, i + 1, i + 1, i + kSide + 1, i + kSide + 2});
            }
        scene.Root().AddChild("Ground").Add<MeshCollider>().mesh = Shared<Mesh>::Make(vertices, triangles);
        SceneObject& props = scene.Root().AddChild("Props").AddChild("Block").AddChild("Group");
        for (int i = 0; i < 400; ++i)
            Put<BoxCollider>(props, 0);
        for (int i = 0; i < 100; ++i) {
            walkers.push_back(&Put<CharacterController>(props, 5));
            walkers.back()->center = Vector3{0, 1, 0};
        }
    }
    template <class T>
    T& Put(SceneObject& parent, float height) {
        SceneObject& object = parent.AddChild("x");
        object.SetPosition({Random::Range(10.0f, 210.0f), height, Random::Range(10.0f, 210.0f)});
        return object.Add<T>();
    }
    Scene scene;
    std::vector<CharacterController*> walkers;
};

}  // namespace

static void RayToTheGround(benchmark::State& state) {
    Field field;
    for (auto _ : state)
        benchmark::DoNotOptimize(Physics::Raycast({{Random::Range(0.0f, 220.0f), 50, 100}, {0, -1, 0}}));
}
BENCHMARK(RayToTheGround)->Unit(benchmark::kMicrosecond);

static void SweepToTheGround(benchmark::State& state) {
    Field field;
    for (auto _ : state)
        benchmark::DoNotOptimize(Physics::SphereCast({{Random::Range(0.0f, 220.0f), 50, 100}, {0, -1, 0}}, 0.5f));
}
BENCHMARK(SweepToTheGround)->Unit(benchmark::kMicrosecond);

static void HundredWalkersStep(benchmark::State& state) {
    Field field;
    for (auto _ : state)
        for (CharacterController* walker : field.walkers)
            walker->Move({Random::Range(-0.1f, 0.1f), -0.1f, Random::Range(-0.1f, 0.1f)});
}
BENCHMARK(HundredWalkersStep)->Unit(benchmark::kMicrosecond);
