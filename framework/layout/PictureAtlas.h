#pragma once
#include <future>

#include "engine/canvas/CanvasImage.h"
#include "framework/layout/TexUVList.h"

struct PictureSheet;
struct VectorPicture;

// The pictures that layouts are made of: drawn from content/pictures, each file on a page of its own, or on the one
// that a line "page" gives it. Names that end in "*" in an "alias" line stand for all that begin so; what nobody knows
// gets a plain picture and one log line.
class PictureAtlas : public TexUVList {
public:
    static PictureAtlas* Get();  // made on first use
    static void Prepare();       // reads the pictures beside the game, so that the first use needs not wait long
    static void Show(RawImageEx& image, const std::string& name);
    static void Forget();
    static Vec2 NaturalSize(const std::string& name);  // units
    // How much of each side of the slice shown keeps its size when it is stretched: texels, and units.
    struct Border {
        float texels = 0, units = 0;
    };
    struct Page : TexUVList {
        std::vector<std::pair<Rect, Border>> borders;
        Ref<PictureAtlas> atlas;
        TexUVData* GetUVData(const std::string& sliceName) const override;
        Border BorderOf(const Rect& uvRect) const;
        std::string WriteUVList() const;
    };
    Page* PageOf(const TexUVData& slice) override { return m_PageOf.at(&slice); }
    Page* PageOf(const Texture* texture) const;
    TexUVData* GetUVData(const std::string& sliceName) const override;

private:
    struct Alias {
        std::string name, picture;
    };
    struct Drawn;
    static Drawn Read(std::string folder);
    static std::future<Drawn>& Coming();
    void AddPage(const std::string& name, PictureSheet sheet, std::vector<VectorPicture> pictures);
    std::string m_Folder;  // of the program, that they belong to
    std::vector<Alias> m_Aliases;
    std::vector<Ptr<Page>> m_Pages;
    std::unordered_map<const TexUVData*, Page*> m_PageOf;
    std::unordered_map<const TexUVData*, float> m_Scales;  // pixels a unit
    mutable std::unordered_map<std::string, Ptr<TexUVData>> m_Missing;
};

// An image that keeps the corners of its picture when it is stretched.
class PictureImage : public RawImageEx {
public:
    void Build(MeshBuilder& mesh) override;
};
