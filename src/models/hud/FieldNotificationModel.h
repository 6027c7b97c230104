#pragma once
#include <optional>

#include "models/Model.h"

namespace Norwend::Models {

// Short texts that wait for the field's banner.
class FieldNotificationModel : public Model<FieldNotificationModel> {
public:
    Event<FieldNotificationModel&> OnNotificationUpdate;

    // Also taken back by the format that it was made of.
    void Add(const std::string& text, const std::string& format = {});
    std::optional<std::string> First() const;                // the oldest
    std::optional<std::string> Pop();                        // the same, and it is told
    bool RemoveNotificationByText(const std::string& text);  // whether it was still to be told
    void Refresh() override { OnNotificationUpdate.Raise(*this); }

private:
    struct News {
        std::string text, format;
    };
    std::vector<News> news_;
};

}  // namespace Norwend::Models
