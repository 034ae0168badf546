#include "engine/scene/ResourceStore.h"

#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/render/Texture.h"
#include "engine/scene/TemplateStore.h"
#include "engine/skeleton/SkelPlayer.h"

namespace {
std::vector<ResourceStore::Source>& Sources() {
    static auto* sources = new std::vector<ResourceStore::Source>;
    return *sources;
}

std::vector<std::pair<std::string, ResourceStore::Maker>>& Makers() {
    static auto* makers = [] {
        auto picture = [](const std::string& name, ByteView bytes) { return Asset(Texture::FromBytes(bytes, name)); };
        auto plain = [](const std::string&, ByteView bytes) { return Asset(std::make_shared<Bytes>(bytes.Copy())); };
        return new std::vector<std::pair<std::string, ResourceStore::Maker>>{{".png", picture},
                                                                             {".jpg", picture},
                                                                             {".txt", plain},
                                                                             {".xml", plain},
                                                                             {".csv", plain},
                                                                             {".bytes", plain},
                                                                             {".model", &SkelPlayer::MakeTemplate}};
    }();
    return *makers;
}
}  // namespace

void ResourceStore::AddSource(Source source) { Sources().push_back(std::move(source)); }
void ResourceStore::AddMaker(const std::string& extension, Maker maker) {
    Makers().emplace_back(extension, std::move(maker));
}

Asset ResourceStore::Make(const std::string& name, const std::string& extension, ByteView bytes) {
    // Some kinds are bundles again; what is packed deeper than anybody would is not made.
    static int32_t depth = 0;
    struct Level {
        Level() { ++depth; }
        ~Level() { --depth; }
    } level;
    if (depth > 4) return nullptr;
    for (auto& [known, maker] : Makers())
        if (known == extension) return maker(name, bytes);
    return nullptr;
}

Asset ResourceStore::Load(const std::string& path) {
    for (auto& source : Sources())
        if (Asset found = source(path)) return found;
    auto file = SafePath(JoinPath(Folders().shipped, "resources"), path);
    if (!file) return nullptr;
    for (auto& [extension, maker] : Makers()) {
        std::string whole = file->ends_with(extension) ? *file : *file + extension;
        if (!FileExists(whole)) continue;
        auto bytes = ReadFile(whole);
        return bytes ? maker(std::string(FileName(path)), *bytes) : nullptr;
    }
    return TemplateStore::Exists(path) ? Asset(TemplateStore::Find(path)) : nullptr;
}
