/*
 * Owns the models in one list, in the order of their making, and ends them singly, all together or
 * at the title, where some are only reset. A model leaves the list before its destructor runs.
 */
#include "Model.h"

#include <algorithm>

#include "core/Instances.h"
#include "engine/Log.h"

namespace Norwend::Models {

static std::vector<std::unique_ptr<IModel>>& AllModels() {
    static auto& models = Instances::Slot<std::vector<std::unique_ptr<IModel>>>();
    return models;
}

void Database::Keep(std::unique_ptr<IModel> model) {
    AllModels().push_back(std::move(model));
}

void Database::Delete(IModel* model) {
    // Null, or a model that is already gone, isn't found and changes nothing.
    const auto found =
        std::find_if(AllModels().begin(), AllModels().end(), [model](const auto& kept) { return kept.get() == model; });
    if (found == AllModels().end())
        return;
    const auto doomed = std::move(*found);  // its end may reach for other models
    AllModels().erase(found);
}

void Database::DeleteModelAll() {
    // Asks the list anew each time, so a model made by another's destructor goes too.
    while (!AllModels().empty())
        Delete(AllModels().back().get());
}

void Database::ResetModelAll() {
    // Sorted into lists of their own first, because Delete changes the list that is walked here.
    std::vector<IModel*> staying, going;
    for (const auto& model : AllModels())
        (model->IsResetOnDelete() ? going : staying).push_back(model.get());
    for (auto* model : going)
        Delete(model);
    for (auto* model : staying)
        try {
            model->Reset();
        } catch (...) {
            Log::Caught("reset of a model");
        }
}

}  // namespace Norwend::Models
