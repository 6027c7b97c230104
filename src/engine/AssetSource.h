#pragma once
#include <memory>
#include <utility>

#include "Assets.h"

// Where Assets::Load looks too, while an asset that came from there is read or made.
class AssetSource {
public:
    virtual ~AssetSource() = default;
    virtual Shared<Asset> Find(std::string_view path) = 0;  // null when it has none

    using Handle = std::shared_ptr<AssetSource>;
    static const Handle& Current() { return current_; }

    class Scope {
    public:
        explicit Scope(Handle source) : before_(std::exchange(current_, std::move(source))) {}
        ~Scope() { current_ = std::move(before_); }
        Scope(const Scope&) = delete;

    private:
        Handle before_;
    };

private:
    static inline Handle current_;
};
