/*
 * Builds screen templates from layout files and hooks that into the template and resource stores.
 * Build maps a path to a file, and MakeTemplate runs the shared steps: read the source into a
 * Layout, collect the labelled views, export the layout as scene objects, then paste the scripts
 * onto those objects. A source with a format error, or a root path without a file, ends in a
 * placeholder panel. Install registers all this, along with makers for single asset types.
 */
#include "framework/layout/LayoutTemplates.h"

#include "assets/UiTexture.h"
#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/render/VectorPicture.h"
#include "engine/scene/RecordAsset.h"
#include "engine/scene/TemplateStore.h"
#include "framework/layout/LayoutSource.h"
#include "framework/layout/LayoutUGUIExporter.h"
#include "framework/layout/MissingParts.h"
#include "framework/layout/PXAnimation.h"
#include "framework/layout/PXLayout.h"
#include "framework/layout/PictureAtlas.h"
#include "framework/sys/FontManager.h"
#include "ui/LayoutScripts.h"

namespace {
constexpr std::string_view PREFIX = "Layout/", SAMPLES = "Sample/Layout/", SUFFIX = "_layout_root";

std::string Folder() { return JoinPath(Folders().shipped, "layouts"); }

void ReadShapes() {
    static std::string read;
    // Shapes are read once per folder, and again when the folder changes. The folder is noted
    // before reading, so a missing file is warned about once and not for each template.
    if (read == Folder()) return;
    read = Folder();
    LayoutSource::ClearCommon();
    auto file = JoinPath(read, "shapes.txt");
    if (auto text = ReadTextFile(file))
        LayoutSource::ReadCommon(*text, file);
    else
        LogWarning(text.Error());
}

// A panel with the layout's name: something to see until there is a file.
std::string Placeholder(const std::string& name) {
    return "group placeholder c,c 480x200\n  image back plain fill\n  text name \"" + name +
           "\" fill align=center-middle size=20\n"
           "  scroll list 20,20 -40x-40\n";  // for screens that fill one
}

}  // namespace

std::string LayoutTemplates::SourceOf(const std::string& path) {
    auto name = path.compare(0, PREFIX.size(), PREFIX) == 0 ? path.substr(PREFIX.size()) : path;
    // Layout/shop_layout_root gives shop; a name that is nothing but the suffix stays whole.
    // Samples keep their leading folders.
    if (name.size() > SUFFIX.size() && name.ends_with(SUFFIX)) name.resize(name.size() - SUFFIX.size());
    return name;
}

namespace {
void ReadText(Layout& layout, std::string_view text, const std::string& path, const std::string& name,
              const std::string& file) {
    LayoutSource source(text, name, file);
    layout.LoadFromXMLElement(source.m_Root);
    layout.SettingAnimation(*source.m_Animation);
    MissingParts::Allow(path, source.m_Lacks);
}

void ReadXml(Layout& layout, const std::string& file) {
    layout.LoadFromString(ReadTextFile(file + ".xml").ValueOr({}));
    LayoutAnimation animation;
    // The animation file is optional; without it the layout gets an empty animation.
    if (auto text = ReadTextFile(file + "_anim.xml")) animation.ReadXmlString(*text);
    layout.SettingAnimation(animation);
}

// Makes what `read` puts into a layout; a damaged source is logged and shows a plain panel.
template <class F>
void MakeTemplate(const std::string& path, const std::string& name, SceneObject& root, F read) {
    auto layout = New<Layout>();
    layout->fontInfo = std::make_shared<FontInfo>(FontInfo{nullptr, 1});
    try {
        ReadShapes();
        read(*layout);
    } catch (const FormatError& error) {
        LogError(error.what());
        layout->Clear();
        ReadText(*layout, Placeholder(name), path, name, "placeholder");
    }
    layout->m_SourcePath = path;

    std::vector<std::pair<ViewBase*, std::vector<std::string>>> labelled;
    // Labels are gathered before the export, so that hidden switches a view off before its object
    // is made. From "hidden button Ok" the words button and Ok remain; a label of just hidden goes
    // no further.
    layout->m_Root->ForAll(layout->m_Root->m_List, [&](ViewBase& view) {
        if (view.m_Label.empty()) return;
        auto words = Split(view.m_Label, ' ');
        if (std::erase(words, "hidden")) view.SetEnabled(false);
        if (!words.empty()) labelled.emplace_back(&view, std::move(words));
    });

    LayoutUGUIExporter::Setting setting;
    setting.LayoutPath = path;
    setting.Layout = layout;
    setting.UvMan = New<TexUVListManager>();
    setting.UvMan->Add(PictureAtlas::Get());
    auto* runtime = LayoutUGUIExporter().Setup(setting, root);

    std::vector<LayoutPart> parts;
    // Views for which the export has no rect are dropped.
    for (auto& [view, words] : labelled)
        if (auto* rect = runtime->FindRectTransform(view)) parts.push_back({rect->Owner(), view, words});
    PasteLayoutScripts(root, parts);
    runtime->GatherPasted();
}
}  // namespace

bool LayoutTemplates::Build(const std::string& path, SceneObject& root) {
    if (!path.starts_with(PREFIX) && !path.starts_with(SAMPLES)) return false;
    auto source = SourceOf(path);
    auto file = SafePath(Folder(), source);
    if (!file) return false;
    std::string name(FileName(source));
    bool xml = FileExists(*file + ".xml"), text = FileExists(*file + ".layout");
    // Without a file only a path with the root suffix gets the placeholder:
    // Layout/shop_layout_root is built, Layout/shop is refused.
    if (!xml && !text && !path.ends_with(SUFFIX)) return false;
    MakeTemplate(path, name, root, [&](Layout& layout) {
        // The XML file wins if both are there.
        if (xml)
            ReadXml(layout, *file);
        else if (text)
            ReadText(layout, ReadTextFile(*file + ".layout").ValueOr({}), path, name, *file + ".layout");
        else
            ReadText(layout, Placeholder(name), path, name, "placeholder");
    });
    return true;
}

// A texture pack, "<any>_pack_base" and its companions, is the page of what stands for missing pictures; the others are
// found through the layout.
Asset LayoutTemplates::LoadPack(const std::string& path) {
    auto is = [&](const char* end) { return path.ends_with(std::string("_pack") + end); };
    // Only the two names that need the page ask for the atlas. If it has no entry to give, both
    // end in null.
    auto* atlas = is("_base") || is("_uvlist") ? PictureAtlas::Get() : nullptr;
    auto* plain = atlas ? atlas->GetUVData({}) : nullptr;
    if (is("_base")) return plain ? atlas->PageOf(*plain)->m_Texture : nullptr;
    if (is("_uvlist") && plain) return std::make_shared<Bytes>(ByteView(atlas->PageOf(*plain)->WriteUVList()).Copy());
    if (is("_add")) return std::make_shared<Material>("PlainAdd");
    return nullptr;
}

void LayoutTemplates::Install() {
    static bool installed = false;
    // A second call would add each source and maker again.
    if (std::exchange(installed, true)) return;
    TemplateStore::AddSource(&LayoutTemplates::Build);
    ResourceStore::AddSource(&LayoutTemplates::LoadPack);
    ResourceStore::AddMaker(".pxl", &MakeRecordAsset<PXL::PXLayout>);
    ResourceStore::AddMaker(".pxa", &MakeRecordAsset<PXA::PXAnimation>);
    ResourceStore::AddMaker(".set", &UiTextureSet::Make);
    ResourceStore::AddMaker(".picture", [](const std::string& name, ByteView bytes) {  // the first of a file
        const auto pictures = VectorPicture::Read(bytes.Text(), name);
        // A file without pictures gives an empty asset.
        return pictures.empty() ? Asset() : Asset(std::make_shared<Texture>(pictures[0].Draw(1), name));
    });
    // Takes the same steps as a file on disk, with the given bytes as the text; name serves as
    // both the template's path and the file.
    ResourceStore::AddMaker(".layout", [](const std::string& name, ByteView bytes) {  // from an asset bundle
        return Asset(TemplateStore::Make(name, [&](SceneObject& root) {
            std::string stem = SourceOf(name);
            MakeTemplate(name, stem, root, [&](Layout& layout) { ReadText(layout, bytes.Text(), name, stem, name); });
        }));
    });
}
