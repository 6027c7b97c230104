#include "DefaultTemplates.h"

#include "PlainWindow.h"
#include "core/assets/TemplateTable.h"
#include "engine/Assets.h"
#include "engine/ComponentType.h"
#include "engine/Kit.h"
#include "masterdata/TextOf.h"

namespace {

using Game::NewResources::TemplateEntry;
using Norwend::Zoz::TextOf;

const ComponentType* TypeNamed(std::string_view name) {
    const auto* type = FindType(name);
    return type && type->create ? type : nullptr;
}

// A part is served by the component that bears the name of its file.
std::string FileNameOf(const TemplateEntry& entry) {
    const std::string path = entry.path;
    return path.substr(path.rfind('/') + 1);
}

class DefaultTemplate : public Prefab {
public:
    explicit DefaultTemplate(const TemplateEntry& entry) : entry_(entry) {}

    SceneObject& Make(SceneObject& parent, bool active) const override {
        const auto* type = TypeNamed(entry_.windowClass);
        if (!type)
            type = TypeNamed(FileNameOf(entry_));
        return Build(parent, entry_.name, type ? *type : TypeOf<PlainWindow>(), active);
    }

private:
    const TemplateEntry& entry_;
};

}  // namespace

void AddDefaultTemplates() {
    Kit::textOf = [](const std::string& key) { return key.starts_with("DIC_") ? TextOf(key) : std::string(); };
    Assets::AddFactory("", ".prefab", [](std::string_view path) -> Shared<Asset> {
        const auto* entry = Game::NewResources::FindTemplate(path);
        return entry ? std::make_shared<DefaultTemplate>(*entry) : nullptr;
    });
}
