#include "engine/scene/ResourceStore.h"

#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/render/Texture.h"
#include "engine/scene/TemplateStore.h"

namespace {
std::vector<ResourceStore::Source>& Sources() {
    static auto* sources = new std::vector<ResourceStore::Source>;
    return *sources;
}
}  // namespace

void ResourceStore::AddSource(Source source) { Sources().push_back(std::move(source)); }

Asset ResourceStore::Load(const std::string& path) {
    for (auto& source : Sources())
        if (Asset found = source(path)) return found;
    auto file = SafePath(JoinPath(Folders().shipped, "resources"), path);
    if (!file) return nullptr;
    for (auto* extension : {".png", ".jpg"})
        if (FileExists(*file + extension)) {
            auto bytes = ReadFile(*file + extension);
            return bytes ? Asset(Texture::FromBytes(*bytes, std::string(FileName(path)))) : nullptr;
        }
    for (auto* extension : {".txt", ".xml", ".csv", ".bytes"})
        if (FileExists(*file + extension)) {
            auto bytes = ReadFile(*file + extension);
            return bytes ? Asset(std::make_shared<Bytes>(std::move(*bytes))) : nullptr;
        }
    return TemplateStore::Exists(path) ? Asset(TemplateStore::Find(path)) : nullptr;
}
