#pragma once
#include "core/Instances.h"
#include "engine/Callback.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct PromotionData;
}

namespace Norwend::Zoz {

// Shows promotions one after the other, and marks each as seen at the server. What it shows ends with it.
class PromotionDirector : public ComponentInstance<PromotionDirector> {
public:
    using Data = Ptr<const NorwendData::PromotionData>;
    enum class EndType { WaitToSecond, WaitToTap };  // of a picture

    // A list that is being shown is left behind, and nobody is told of its end.
    void Play(std::vector<Data> promotions, const Callback<>& onComplete);
    static void UpdateViewedFlag(const NorwendData::PromotionData& data);

private:
    Routine PlayList(std::vector<Data> promotions, Callback<> onComplete);
    Routine PlayOne(Data data);
    Routine PlayDramaProcess(Data data);
    Routine PlayEventSceneProcess(Data data);
    Routine PlayImageProcess(Data data);
    Routine PlayMovieProcess(Data data);
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override { RemoveInstance(); }

    RoutineHandle routine;
};

}  // namespace Norwend::Zoz
