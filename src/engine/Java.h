#pragma once
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

// Calls into the phone's own side by name, and objects that it calls back: what the phone's engine reaches through
// Java. Here a C++ part stands behind it. Objects may be used and let go by any thread.
class JavaObject;
using JavaRef = std::shared_ptr<JavaObject>;
using JavaValue = std::variant<std::nullptr_t, bool, int, std::string, JavaRef>;
using JavaArguments = std::vector<JavaValue>;

struct JavaException : std::runtime_error {
    using runtime_error::runtime_error;
};

class JavaObject {
public:
    virtual ~JavaObject() = default;
    virtual JavaValue Call(const std::string& method, const JavaArguments& arguments) = 0;

    // With the arguments as they come. A missing text is empty.
    template <class... A>
    JavaValue operator()(const std::string& method, A&&... arguments) {
        return Call(method, {JavaValue(std::forward<A>(arguments))...});
    }
    template <class... A>
    std::string Text(const std::string& method, A&&... arguments) {
        const JavaValue value = (*this)(method, std::forward<A>(arguments)...);
        const auto* text = std::get_if<std::string>(&value);
        return text ? *text : "";
    }
};

namespace Java {

using Methods = std::map<std::string, std::function<JavaValue(const JavaArguments& arguments)>>;
JavaRef Make(Methods methods);       // any other method throws
JavaRef MakeProxy(Methods methods);  // for the phone to call back; any other method is ignored
// One whose methods without arguments give these texts: getName, getCode and the like.
JavaRef MakeRecord(std::map<std::string, std::string> texts);
JavaRef MakeList(std::vector<JavaValue> items = {});  // with add, size and get

// Classes by name, with their static methods. Throws JavaException for one that isn't there.
void AddClass(const std::string& name, JavaRef statics);
JavaRef FindClass(const std::string& name);

const std::string& TextOf(const JavaValue& value);  // throws JavaException for what is none
std::string TextOrNone(const JavaValue& value);
JavaRef ObjectOf(const JavaValue& value);  // the same

}  // namespace Java
