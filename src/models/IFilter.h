#pragma once
#include "engine/Ref.h"

namespace Norwend::Models {

// What the player has narrowed a list by. A filter window takes a copy when it opens, and asks when it closes whether
// anything has changed.
class IFilter {
public:
    virtual ~IFilter() = default;
    virtual Shared<IFilter> Duplicate() const = 0;
    virtual bool Equal(const IFilter& other) const = 0;  // the same conditions on the same kind of list
    virtual bool IsFiltering() const = 0;                // some condition is set

protected:
    IFilter() = default;
    IFilter(const IFilter&) = default;
    IFilter& operator=(const IFilter&) = default;
};

// For records whose conditions are their members, compared by ==. A new one has none set.
//
//     struct AnimaFilter : FilterRecord<AnimaFilter> {
//         std::int32_t RaceFilter = 0, RarityFilter = 0;
//         bool operator==(const AnimaFilter&) const = default;
//     };
template <class T>
class FilterRecord : public IFilter {
public:
    Shared<IFilter> Duplicate() const override { return std::make_shared<T>(Self()); }
    bool Equal(const IFilter& other) const override {
        const auto* same = dynamic_cast<const T*>(&other);
        return same && *same == Self();
    }
    bool IsFiltering() const override { return !(Self() == T()); }
    void ClearFilter() { static_cast<T&>(*this) = T(); }
    bool operator==(const FilterRecord&) const { return true; }  // for that of T: nothing to compare here

private:
    const T& Self() const { return static_cast<const T&>(*this); }
};

}  // namespace Norwend::Models
