/*
 * Packs named assets into one block of bytes, reads such blocks back and keeps downloaded ones on
 * disk. Over checks the table at the front and notes where each part lies; Load turns a part into
 * an asset when first asked and remembers it. The bytes are held until every part is made or
 * Unload is called. BundleCache works apart from this on raw bytes, and writes them on the picture
 * workers.
 */
#include "engine/scene/AssetBundle.h"

#include "engine/base/Codec.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Reader.h"
#include "engine/render/PictureWorkers.h"
#include "engine/scene/ResourceStore.h"

namespace {
constexpr std::string_view MAGIC = "BNDL";

void AddNumber(Bytes& to, uint32_t value) {
    for (int shift = 0; shift < 32; shift += 8) to.push_back(static_cast<uint8_t>(value >> shift));
}
}  // namespace

// All names and sizes come first, then all contents in the same order, without padding. One entry
// a.txt of 3 bytes gives 4 + 4 for mark and count, 4 + 5 + 4 for its row in the table and 3 of
// content: 24 bytes.
Bytes AssetBundle::Pack(const std::vector<Entry>& entries) {
    Bytes bytes(MAGIC.begin(), MAGIC.end());
    AddNumber(bytes, static_cast<uint32_t>(entries.size()));
    for (auto& entry : entries) {
        AddNumber(bytes, static_cast<uint32_t>(entry.name.size()));
        bytes.insert(bytes.end(), entry.name.begin(), entry.name.end());
        AddNumber(bytes, static_cast<uint32_t>(entry.bytes.size()));
    }
    for (auto& entry : entries) bytes.insert(bytes.end(), entry.bytes.begin(), entry.bytes.end());
    return bytes;
}

std::shared_ptr<AssetBundle> AssetBundle::FromBytes(Bytes bytes, const std::string& name) {
    auto held = std::make_shared<const Bytes>(std::move(bytes));
    return Over(*held, name, held);
}

std::shared_ptr<AssetBundle> AssetBundle::Over(ByteView bytes, const std::string& name,
                                               std::shared_ptr<const void> holder) {
    auto bundle = std::make_shared<AssetBundle>();
    bundle->m_Name = name;
    bundle->m_Bytes = bytes, bundle->m_Holder = std::move(holder);
    try {
        Reader reader(bundle->m_Bytes, name);
        if (reader.Take(4, "mark").Text() != MAGIC) reader.Fail("mark", "is no bundle");
        std::vector<std::pair<std::string, size_t>> sizes;
        for (int32_t i = 0, count = reader.Count(8, "entries"); i < count; ++i) {
            reader.Record("entry", i);
            std::string file = reader.Utf8(reader.Count(1, "name length"), "name");
            sizes.emplace_back(file, reader.UInt32("size"));
        }
        for (auto& [file, size] : sizes) {
            size_t at = reader.At();
            reader.Take(static_cast<int64_t>(size), file);
            // Folders are dropped from the key, so ui/a.png and hud/a.png share one part and the
            // later entry wins.
            bundle->m_Parts[std::string(FileName(file))] = {std::string(Extension(file)), at, size, {}};
        }
        if (!reader.IsEnd()) reader.Fail("end", "has more behind it");
    } catch (const FormatError& error) {
        LogWarning(error.what());
        return nullptr;
    }
    return bundle;
}

Asset AssetBundle::Load(const std::string& name) {
    std::string file(FileName(name));
    // An exact file name goes first. Without an extension the first match in the map's order is
    // taken: icon finds icon.json before icon.png.
    auto found = m_Parts.find(file);
    if (found == m_Parts.end())
        found = std::find_if(m_Parts.begin(), m_Parts.end(),
                             [&](auto& part) { return WithoutExtension(part.first) == file; });
    if (found == m_Parts.end()) return nullptr;
    Part& part = found->second;
    // When Make gives nothing the part stays unmade, so the next Load tries again and the bytes
    // stay held.
    if (!part.made && !m_Bytes.empty())
        part.made = ResourceStore::Make(std::string(WithoutExtension(found->first)), part.extension,
                                        ByteView(m_Bytes.data() + part.at, part.size));
    // The assets alone are left once all are made.
    if (std::ranges::all_of(m_Parts, [](auto& other) { return bool(other.second.made); }))
        m_Bytes = {}, m_Holder = nullptr;
    return part.made;
}

std::vector<std::string> AssetBundle::Names() const {
    std::vector<std::string> names;
    for (auto& [name, part] : m_Parts) names.emplace_back(WithoutExtension(name));
    return names;
}

void AssetBundle::Unload(bool all) {
    // Templates are ended before the parts that lead to them are cleared; afterwards Load finds
    // nothing.
    if (all)
        for (auto& [name, part] : m_Parts)
            if (auto* root = part.made.Template()) root->Destroy();
    m_Parts.clear();
    m_Bytes = {}, m_Holder = nullptr;
}

std::string BundleCache::Path(const std::string& url, const Hash& hash) {
    std::string file(FileName(url)), version;
    // Each number gives its highest byte first, so 0x01020304 adds 01 02 03 04, and the four
    // numbers make 16 bytes.
    for (uint32_t part : hash)
        for (int shift = 24; shift >= 0; shift -= 8) version += static_cast<char>(part >> shift);
    // The name comes from a server: only its digest becomes a path.
    std::string digest = ToHex(Md5(file));
    return Folders().cache + "/bundles/AB" + digest.substr(0, 2) + "/" + digest + "/" + ToHex(version);
}

bool BundleCache::IsCached(const std::string& url, const Hash& hash) { return FileExists(Path(url, hash)); }

std::optional<Bytes> BundleCache::Find(const std::string& url, const Hash& hash) {
    std::string path = Path(url, hash);
    if (!FileExists(path)) return std::nullopt;
    auto bytes = ReadFile(path);
    return bytes ? std::optional(std::move(*bytes)) : std::nullopt;
}

void BundleCache::Store(const std::string& url, const Hash& hash, std::shared_ptr<const std::string> bytes) {
    // The path is worked out now and the job shares the bytes, so the caller may drop its own
    // pointer. The deletion must come before the write, as the new file goes into the same folder.
    // IsCached may still say no until the job has run.
    PictureWorkers::Add([path = Path(url, hash), bytes = std::move(bytes)] {
        // Older versions of the same bundle are of no use any more.
        (void)DeleteFolder(std::string(FolderOf(path)));
        if (auto written = WriteFile(path, *bytes); !written) LogWarning("a bundle was not kept: " + written.Error());
    });
}

bool BundleCache::Clear() {
    PictureWorkers::Wait();  // one may be storing a bundle there
    return bool(DeleteFolder(Folders().cache + "/bundles"));
}
