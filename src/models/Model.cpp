#include "Model.h"

#include <algorithm>

#include "core/Instances.h"
#include "engine/Log.h"
#include "ui/windows/CommunicationWaiting.h"

namespace Norwend::Models {

using Zoz::NetworkManager;

IModel::~IModel() {
    if (attachedTo_)
        for (const auto& handler : handlers_)
            handler(attachedTo_->GetReceiver(), false);
    EndWaiting();
}

void IModel::OnSetupReceiver() {
    const auto network = NetworkManager::ExistReceiver() ? NetworkManager::GetInstance() : nullptr;
    if (!network || attachedTo_ == network)
        return;
    attachedTo_ = network;
    for (const auto& handler : handlers_)
        handler(network->GetReceiver(), true);
}

void IModel::OnRemoveReceiver() {
    if (const auto network = std::exchange(attachedTo_, nullptr))
        for (const auto& handler : handlers_)
            handler(network->GetReceiver(), false);
    EndWaiting();
}

// ---- The player waits

bool IModel::IsAwaitingAnswer() const {
    return awaited_ > 0 && overlay_ == CommunicationWaiting::Generation();
}

void IModel::BeginWaiting() {
    if (!IsAwaitingAnswer())
        awaited_ = 0;
    if (awaited_++ == 0) {
        overlay_ = CommunicationWaiting::Generation();
        CommunicationWaiting::OpenWnd();
        NetworkManager::GetInstance()->OnDisconnectedActionServer.Add(this, &IModel::OnDisconnected);
    }
}

void IModel::Answered() {
    if (awaited_ > 0 && --awaited_ == 0) {
        awaited_ = 1;
        EndWaiting();
    }
}

void IModel::OnDisconnected(const std::string& /*reason*/) {
    EndWaiting();
}

void IModel::EndWaiting() {
    if (std::exchange(awaited_, 0) == 0)
        return;
    if (overlay_ == CommunicationWaiting::Generation())
        CommunicationWaiting::CloseWnd();
    if (const auto network = NetworkManager::GetInstance())
        network->OnDisconnectedActionServer.Remove(this, &IModel::OnDisconnected);
}

// ---- The registry

static std::vector<std::unique_ptr<IModel>>& AllModels() {
    static auto& models = Instances::Slot<std::vector<std::unique_ptr<IModel>>>();
    return models;
}

void Database::Keep(std::unique_ptr<IModel> model) {
    AllModels().push_back(std::move(model));
}

void Database::Delete(IModel* model) {
    const auto found =
        std::find_if(AllModels().begin(), AllModels().end(), [model](const auto& kept) { return kept.get() == model; });
    if (found == AllModels().end())
        return;
    const auto doomed = std::move(*found);  // its end may reach for other models
    AllModels().erase(found);
}

void Database::DeleteModelAll() {
    while (!AllModels().empty())
        Delete(AllModels().back().get());
}

void Database::ResetModelAll() {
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
