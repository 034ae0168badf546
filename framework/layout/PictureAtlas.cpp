#include "framework/layout/PictureAtlas.h"

#include <algorithm>
#include <map>

#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/canvas/MeshBuilder.h"
#include "engine/render/Texture.h"
#include "engine/render/VectorPicture.h"
#include "framework/layout/LayoutUGUIUtility.h"

namespace {
constexpr float SCALE = 1.5f;  // pixels a unit
// Large ones have a pixel a unit: they are most of the texture, and nobody sees it.
constexpr float LARGE = 15000;
// The picture shown for a name that has neither a picture nor an alias.
constexpr const char* PLAIN = "plain";
Ptr<PictureAtlas>& Atlas() {
    // The holder is on the heap and not deleted, so no atlas is destroyed during exit.
    static auto* atlas = new Ptr<PictureAtlas>;
    return *atlas;
}
}  // namespace

// What reading yields, without textures or slices, so that it can be made away from the thread
// that calls Get.
struct PictureAtlas::Drawn {
    struct Page {
        std::string name;
        PictureSheet sheet;
        std::vector<VectorPicture> pictures;
    };
    std::string folder;
    std::vector<Alias> aliases;
    std::vector<Page> pages;
};

std::future<PictureAtlas::Drawn>& PictureAtlas::Coming() {
    static std::future<Drawn> coming;
    return coming;
}
// Calling it is optional: without it, Get does the reading itself.
void PictureAtlas::Prepare() { Coming() = std::async(std::launch::async, &PictureAtlas::Read, Folders().shipped); }

PictureAtlas* PictureAtlas::Get() {
    if (Atlas() && Atlas()->m_Folder == Folders().shipped) return Atlas();
    // get() waits for the thread if need be and leaves the future invalid, so its result is used
    // once; a later rebuild reads the files again.
    Drawn drawn = Coming().valid() ? Coming().get() : Drawn();
    // Catches both the empty Drawn and a shipped folder that changed after Prepare.
    if (drawn.folder != Folders().shipped) drawn = Read(Folders().shipped);
    auto atlas = New<PictureAtlas>();
    atlas->m_Folder = drawn.folder;
    // Set before the pages are added, since each page puts this name before its own.
    atlas->m_name = "pictures";
    atlas->m_IsCache = true;
    atlas->m_uScale = atlas->m_vScale = 1;
    atlas->m_Aliases = std::move(drawn.aliases);
    for (auto& page : drawn.pages) atlas->AddPage(page.name, std::move(page.sheet), std::move(page.pictures));
    return Atlas() = atlas;
}
void PictureAtlas::Forget() { Atlas() = nullptr; }

// Works on its own copy of the folder name and on local data, as it may run on the thread started
// by Prepare.
PictureAtlas::Drawn PictureAtlas::Read(std::string folder) {
    Drawn read;
    std::map<std::string, std::string> files, pageOf;
    for (auto& file : ListFiles(JoinPath(folder, "pictures"))) {
        auto text = ReadTextFile(file);
        if (!text) continue;
        for (auto line : Lines(*text)) {
            auto words = Split(line, ' ');
            // Both directives need three words or more: "alias" with a picture and the names that
            // lead to it, "page" with a page and the files that go on it.
            const bool alias = words.size() >= 3 && words[0] == "alias", page = words.size() >= 3 && words[0] == "page";
            for (size_t i = 2; (alias || page) && i < words.size(); ++i)
                if (alias && !words[i].empty())
                    read.aliases.push_back({words[i], words[1]});
                else if (page)
                    pageOf[words[i]] = words[1];
            // A directive leaves an empty line behind, so the lines after it keep their numbers
            // for the parser.
            files[file] += alias || page ? "\n" : std::string(line) + "\n";
        }
    }
    std::map<std::string, std::vector<VectorPicture>> pages;
    // A second pass, because a page line in one file may name a file that was read before it.
    for (auto& [file, drawn] : files) {
        const std::string name(WithoutExtension(FileName(file)));
        // Matched by file name without folder or extension; a file that no page line names gets a
        // page of its own.
        auto page = pageOf.find(name);
        try {
            for (auto& picture : VectorPicture::Read(drawn, file)) {
                // Cancels SCALE: 1 / 1.5 * 1.5 is one pixel a unit. A picture of 200 by 100 has an
                // area of 20000 and falls under this, one of 150 by 100 is exactly at the limit
                // and does not.
                if (picture.width * picture.height > LARGE) picture.detail = 1 / SCALE;
                pages[page == pageOf.end() ? name : page->second].push_back(std::move(picture));
            }
        } catch (const FormatError& error) {
            // A file that cannot be parsed is logged and left out; the others still load.
            LogError(error.what());
        }
    }
    for (auto& [name, pictures] : pages) {
        // Needs the pictures, so it has to run before they are moved away in the next line.
        auto sheet = PictureSheet::Arrange(pictures, SCALE, 1024);
        read.pages.push_back({name, std::move(sheet), std::move(pictures)});
    }
    read.folder = std::move(folder);
    return read;
}

void PictureAtlas::AddPage(const std::string& name, PictureSheet sheet, std::vector<VectorPicture> pictures) {
    Ptr<Page> page = m_Pages.emplace_back(New<Page>());
    page->m_name = m_name + "_" + name, page->atlas = this, page->m_IsCache = true;
    page->m_uScale = page->m_vScale = 1;
    page->m_width = sheet.image.width, page->m_height = sheet.image.height;
    if (std::max(page->m_width, page->m_height) > 4096) LogError("too many pictures on the page " + name);
    const float w = float(page->m_width), h = float(page->m_height);
    for (auto& place : sheet.places) {
        // Half a texel inside, so that a neighbour never shows.
        Rect uv{(place.pixels.x + 0.5f) / w, (place.pixels.y + 0.5f) / h, (place.pixels.width - 1) / w,
                (place.pixels.height - 1) / h};
        // v is turned to count from the bottom. On a page 100 high, a place at y 10 with height 20
        // has uv.y 0.105 and height 0.19, so v is 1 - 0.105 - 0.19 = 0.705.
        auto slice = New<TexUVData>(place.name, uv.x, 1 - uv.y - uv.height, uv.width, uv.height);
        // Names are unique across all pages: the first one stays, and a later one gets neither a
        // page entry nor a border.
        if (!m_UVDataDictionary.emplace(place.name, slice).second) {
            LogError("two pictures are named \"" + place.name + "\"");
            continue;
        }
        page->m_UVDataDictionary[place.name] = slice;
        m_PageOf[slice] = page;
        m_Scales[slice] = place.scale;
        // The border is kept in texels and in units: 12 texels at a scale of 1.5 are 8 units. The
        // key is the rectangle an image is given, since BorderOf searches by it.
        if (place.border > 0)
            page->borders.push_back(
                {LayoutUGUIUtility::MakeEngineUVRect(*slice), {place.border, place.border / place.scale}});
    }
    // Read out beforehand, because the capture below moves the sheet within the same call and the
    // order of its arguments is not fixed.
    const int32_t width = sheet.image.width, height = sheet.image.height;
    // The function owns the sheet and the pictures, so they live as long as it does and painting
    // can happen after this method has returned.
    page->m_Texture = std::make_shared<PaintedTexture>(
        width, height, [sheet = std::move(sheet), pictures = std::move(pictures)] { return sheet.Paint(pictures); },
        page->m_name);
}

TexUVData* PictureAtlas::GetUVData(const std::string& sliceName) const {
    if (auto* slice = TexUVList::GetUVData(sliceName)) return slice;
    // Remembers the outcome for names that are not pictures, a null one included, so aliases are
    // searched and the message is logged once for each.
    if (auto found = m_Missing.find(sliceName); found != m_Missing.end()) return found->second;
    const char* picture = nullptr;
    for (auto& alias : m_Aliases) {
        // A trailing * matches any ending: "icon_*" takes "icon_12" by its first five characters.
        // The first alias that fits wins, so the order of reading counts. back() needs a name that
        // is not empty, which Read sees to.
        bool start = alias.name.back() == '*';
        if (start ? sliceName.compare(0, alias.name.size() - 1, alias.name, 0, alias.name.size() - 1) == 0
                  : sliceName == alias.name) {
            picture = alias.picture.c_str();
            break;
        }
    }
    if (!picture && !sliceName.empty()) LogInfo("there is no picture \"" + sliceName + "\"");
    // Looks among the pictures alone, so an alias cannot lead to another alias. The result is null
    // if the target does not exist.
    return m_Missing[sliceName] = TexUVList::GetUVData(picture ? picture : PLAIN);
}

void PictureAtlas::Show(RawImageEx& image, const std::string& name) {
    auto* slice = Get()->GetUVData(name);
    if (!slice) return;
    image.SetTexture(Get()->PageOf(*slice)->m_Texture);
    // Must be made by the same function as the keys in AddPage, or the border would not be found.
    image.SetUvRect(LayoutUGUIUtility::MakeEngineUVRect(*slice));
}

PictureAtlas::Page* PictureAtlas::PageOf(const Texture* texture) const {
    for (auto& page : m_Pages)
        if (page->m_Texture.get() == texture) return page;
    // Null tells the caller that the texture is not from this atlas.
    return nullptr;
}

Vec2 PictureAtlas::NaturalSize(const std::string& name) {
    auto* atlas = Get();
    auto* slice = atlas->GetUVData(name);
    // A fixed size for the case that not even the plain picture exists.
    if (!slice) return {100, 100};
    const float scale = atlas->m_Scales.at(slice);
    auto* page = atlas->PageOf(*slice);
    // Adds back the texel that AddPage took off for the half-texel inset: 150 pixels are stored as
    // 149, and (149 + 1) / 1.5 is 100 units.
    return {std::round((slice->width * float(page->m_width) + 1) / scale),
            std::round((slice->height * float(page->m_height) + 1) / scale)};
}

TexUVData* PictureAtlas::Page::GetUVData(const std::string& sliceName) const {
    auto* slice = atlas ? atlas->GetUVData(sliceName) : nullptr;
    // A page answers for its own slices alone; a name whose alias or plain picture lies on another
    // page gives null.
    return slice && atlas->PageOf(*slice) == this ? slice : nullptr;
}

std::string PictureAtlas::Page::WriteUVList() const {
    std::string text = m_name + "," + ToText(m_width) + "," + ToText(m_height) + "\n";
    // Multiplies the fractions back into texels. They keep the half-texel inset, and v counts from
    // the bottom.
    for (auto& [name, slice] : m_UVDataDictionary)
        text += Join({name, ToText(slice->u * float(m_width)), ToText(slice->v * float(m_height)),
                      ToText(slice->width * float(m_width)), ToText(slice->height * float(m_height))},
                     ",") +
                "\n";
    return text;
}

// Compares exactly, so a rectangle that was altered after MakeEngineUVRect counts as having no
// border.
PictureAtlas::Border PictureAtlas::Page::BorderOf(const Rect& uvRect) const {
    for (auto& [rect, border] : borders)
        if (rect == uvRect) return border;
    return {};
}

// Draws in nine parts: corners keep their proportions, edges stretch along one axis and the middle
// along both. The texture finds the page and the UV rectangle finds the border.
void PictureImage::Build(MeshBuilder& mesh) {
    // Takes the atlas that is held at the moment instead of calling PictureAtlas::Get, so drawing
    // does not start a load.
    auto* atlas = Atlas().Get();
    auto* page = atlas ? atlas->PageOf(Texture().get()) : nullptr;
    const auto border = page ? page->BorderOf(UvRect()) : PictureAtlas::Border();
    if (border.units <= 0) return RawImageEx::Build(mesh);
    Rect rect = Owner()->GetRect()->LocalRect(), uv = UvRect();
    // At most half the slice on each side, so that opposite cuts cannot cross.
    Vec2 cut{std::min(border.texels / float(page->m_width), uv.width / 2),
             std::min(border.texels / float(page->m_height), uv.height / 2)};
    // Units for each texel, for instance 8 / 12; the sides below are computed from the cut after
    // limiting, not from the full border.
    float units = border.units / border.texels;
    Vec2 side{cut.x * float(page->m_width) * units, cut.y * float(page->m_height) * units};
    // One factor for both axes keeps the corners in shape. In a rectangle 10 wide, sides of 8
    // shrink by 5 / 8 to 5 each and meet in the middle.
    float shrink = std::min({1.0f, rect.width / 2 / side.x, rect.height / 2 / side.y});
    side = {side.x * shrink, side.y * shrink};
    float xs[] = {rect.x, rect.x + side.x, rect.XMax() - side.x, rect.XMax()};
    float ys[] = {rect.y, rect.y + side.y, rect.YMax() - side.y, rect.YMax()};
    float us[] = {uv.x, uv.x + cut.x, uv.XMax() - cut.x, uv.XMax()};
    float vs[] = {uv.y, uv.y + cut.y, uv.YMax() - cut.y, uv.YMax()};
    mesh.SetTexture(Texture(), AlphaTexture());
    // Columns and rows without extent are skipped, such as the middle one when the sides meet.
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 3; ++x)
            if (xs[x + 1] > xs[x] && ys[y + 1] > ys[y])
                mesh.AddQuad({xs[x], ys[y], xs[x + 1] - xs[x], ys[y + 1] - ys[y]},
                             {us[x], vs[y], us[x + 1] - us[x], vs[y + 1] - vs[y]}, Color());
}
