#pragma once
#include "models/Model.h"
#include "models/ResultTexts.h"

namespace Norwend::Models {

// Whoever sends a request and goes on hears nothing of its answer. The player reads here when it was refused.
class RefusalModel : public Model<RefusalModel> {
public:
    RefusalModel();

private:
    template <class... More>
    void Tell(Event<std::uint32_t, More...> DispatcherClient::*answer) {
        On(answer, &RefusalModel::OnAnswer<More...>);
    }
    template <class... More>
    void OnAnswer(std::uint32_t result, More...) {
        TellRefusal(result);
    }
};

}  // namespace Norwend::Models
