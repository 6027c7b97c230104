#pragma once
#include "models/Model.h"

namespace Norwend::Models {

// What the server says over the field: lines that stay until it takes them back, and those that come and go.
class FieldMessageModel : public Model<FieldMessageModel> {
public:
    FieldMessageModel();

    std::string StasisMessage;  // empty: none
    Event<const std::string&> OnFieldMessage, OnStasisMessage;
    void ResetStasis() { OnStasis(""); }  // it was about another place

    // "<strtable/KEY$12$3>" is a text of the table with numbers; any other text stands for itself.
    static std::string GetCollectMessage(const std::string& text);

private:
    void OnField(const std::string& text) { OnFieldMessage.Raise(GetCollectMessage(text)); }
    void OnStasis(const std::string& text);
};

}  // namespace Norwend::Models
