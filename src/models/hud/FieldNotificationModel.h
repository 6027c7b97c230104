#pragma once
#include <optional>

#include "models/Model.h"

namespace Norwend::Models {

// Short texts that wait for the field's banner.
class FieldNotificationModel : public Model<FieldNotificationModel> {
public:
    Event<FieldNotificationModel&> OnNotificationUpdate;

    void Add(const std::string& text);
    std::optional<std::string> First() const;  // the oldest
    std::optional<std::string> Pop();          // the same, and it is told
    void RemoveNotificationByText(const std::string& text);
    void Refresh() override { OnNotificationUpdate.Raise(*this); }

private:
    std::vector<std::string> texts_;
};

}  // namespace Norwend::Models
