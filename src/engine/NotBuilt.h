#pragma once
// The body of an operation whose room has not been built yet: `return NOT_BUILT("FieldScene::RequestWarp");`
// It writes the name to the log once and gives an empty value.
struct NotBuilt {
    explicit NotBuilt(const char* name);
    template <class T>
    operator T() const {
        return T();
    }
};

#define NOT_BUILT(name)                   \
    [] {                                  \
        static const NotBuilt once{name}; \
        return once;                      \
    }()
