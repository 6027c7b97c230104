/*
 * Makes objects that answer Java calls by method name out of C++ functions, texts and lists, and
 * keeps a table of classes by name. Callers find a class, use Call on it and unpack the answer
 * with TextOf, TextOrNone or ObjectOf. An unknown class, or a value of the wrong kind in TextOf
 * and ObjectOf, ends in a JavaException.
 */
#include "Java.h"

#include <mutex>

namespace Java {

namespace {

class MadeOfMethods : public JavaObject {
public:
    MadeOfMethods(Methods methods, bool ignoresOthers) : methods_(std::move(methods)), ignoresOthers_(ignoresOthers) {}
    JavaValue Call(const std::string& name, const JavaArguments& arguments) override {
        const auto method = methods_.find(name);
        if (method != methods_.end())
            return method->second(arguments);
        // A proxy answers null to what it does not list, so its maker names only the calls that
        // matter.
        if (ignoresOthers_)
            return nullptr;
        throw JavaException("no method " + name);
    }

private:
    const Methods methods_;
    const bool ignoresOthers_;
};

class List : public JavaObject {
public:
    explicit List(std::vector<JavaValue> items) : items_(std::move(items)) {}
    JavaValue Call(const std::string& name, const JavaArguments& arguments) override {
        if (name == "size")
            return static_cast<int>(items_.size());
        // A wrong index throws std::out_of_range, not a JavaException.
        if (name == "get")
            return items_.at(static_cast<std::size_t>(std::get<int>(arguments.at(0))));
        if (name != "add")
            throw JavaException("no method " + name);
        items_.push_back(arguments.at(0));
        return true;
    }

private:
    std::vector<JavaValue> items_;
};

struct Classes {
    std::mutex lock;
    std::map<std::string, JavaRef> all;
};
Classes& AllClasses() {
    // Never deleted, so the table can still be used while other statics are destroyed at exit.
    static auto* classes = new Classes;
    return *classes;
}

}  // namespace

JavaRef Make(Methods methods) {
    return std::make_shared<MadeOfMethods>(std::move(methods), false);
}
JavaRef MakeProxy(Methods methods) {
    return std::make_shared<MadeOfMethods>(std::move(methods), true);
}
JavaRef MakeRecord(std::map<std::string, std::string> texts) {
    Methods methods;
    // `texts` is this function's own copy, so its strings can be moved into the lambdas; each call
    // returns a fresh copy.
    for (auto& [name, text] : texts)
        methods[name] = [text = std::move(text)](const JavaArguments&) { return text; };
    return Make(std::move(methods));
}
JavaRef MakeList(std::vector<JavaValue> items) {
    return std::make_shared<List>(std::move(items));
}

void AddClass(const std::string& name, JavaRef statics) {
    const std::lock_guard guard(AllClasses().lock);
    // A second class of the same name replaces the first.
    AllClasses().all[name] = std::move(statics);
}
JavaRef FindClass(const std::string& name) {
    const std::lock_guard guard(AllClasses().lock);
    const auto found = AllClasses().all.find(name);
    if (found == AllClasses().all.end())
        throw JavaException("no class " + name);
    // The reference is copied while the lock is held, so the object outlives a replacement in the
    // table.
    return found->second;
}

// The result points into `value` and lives no longer than it.
const std::string& TextOf(const JavaValue& value) {
    if (const auto* text = std::get_if<std::string>(&value))
        return *text;
    throw JavaException("a text is missing");
}
std::string TextOrNone(const JavaValue& value) {
    const auto* text = std::get_if<std::string>(&value);
    return text ? *text : "";
}
JavaRef ObjectOf(const JavaValue& value) {
    const auto* object = std::get_if<JavaRef>(&value);
    // A null reference is refused as well as a value of another kind, so the result can be used
    // without a check.
    if (!object || !*object)
        throw JavaException("an object is missing");
    return *object;
}

}  // namespace Java
