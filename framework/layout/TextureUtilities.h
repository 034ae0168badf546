#pragma once
#include <map>

#include "engine/render/Renderer.h"
#include "framework/sys/Singleton.h"

// Moves the main texture of its object's material.
class MaterialTextureScroller : public Component {
public:
    struct ScrollInfo {
        Vec2 speed;  // offset a second
    };
    ScrollInfo scroll;
    MaterialPtr material;
    Vec2 offset;
    bool isPaused = false;

    void SetSpeed(float x, float y) { scroll.speed = {x, y}; }
    void SetSpeed(Vec2 speed) { scroll.speed = speed; }
    void Start() override;
    void Update() override;
};

// Steps through the cells of a sheet, from the upper left one in rows.
class MaterialTextureSheetAnimation : public Component {
public:
    int32_t sheetColumn = 1, sheetRow = 1;
    float changeTime = 0;                // seconds a cell
    int32_t startIndex = 0, slices = 0;  // 0 slices: all
    bool random = false, reverse = false, enableScale = true, enableLoop = true;
    int32_t startSliceOffset = 0, currentIndex = 0;
    float currentTime = 0;
    int32_t mEndIndex = 0;
    MaterialPtr material;

    float sliceWidth() const { return 1.0f / float(std::max(sheetColumn, 1)); }
    float sliceHeight() const { return 1.0f / float(std::max(sheetRow, 1)); }
    void Setup(int32_t column, int32_t row, int32_t sliceCount, float seconds, int32_t startindex);
    void SetOffset();
    void Awake() override;
    void OnEnable() override;
    void Update() override;
};

class TexOffsetAnimation {
public:
    int32_t width = 1, height = 1, count = 1;
    float changeTime = 0;
    int32_t pattern() const { return mPattern; }
    void Start(MaterialPtr mat);
    void Update(float timeDelta);

private:
    MaterialPtr mMaterial;
    float mTime = 0;
    int32_t mPattern = 0;
    Vec2 mOffset, mStep;
};

// Rectangles by name; a second one of a name, and asking for a missing one, raise an error.
class TextureSliceData {
public:
    void Add(const std::string& name, const Rect& rect);
    void Add(const std::string& name, float u, float v, float w, float h) { Add(name, Rect{u, v, w, h}); }
    const Rect& GetRect(const std::string& name) const { return mDic.at(name); }
    void Clear() { mDic.clear(); }

private:
    std::map<std::string, Rect> mDic;
};

class Texture2dManager : public Object, public Singleton<Texture2dManager> {
public:
    void Add(const std::string& name, TexturePtr texture) { mDic.emplace(name, std::move(texture)); }
    TexturePtr Get(const std::string& name) const;
    bool Release(const std::string& name) { return mDic.erase(name) > 0; }
    void ReleaseAllTexture() { mDic.clear(); }
    std::string MakeDebugLog() const;
    void Debug() {}
    void Dispose() {}

private:
    std::map<std::string, TexturePtr> mDic;
};

// Makes materials and frees them level by level.
class MaterialManager : public Object, public Singleton<MaterialManager> {
public:
    static constexpr int32_t LEVELS = 16;
    MaterialPtr Alloc(const std::string& shaderName) { return Add(std::make_shared<Material>(shaderName)); }
    MaterialPtr Alloc(const Shader* shader) { return Add(std::make_shared<Material>(shader)); }
    void Free(const MaterialPtr& target);  // raises std::out_of_range for one that was not made here
    void Push() { mStackLevel = std::min(mStackLevel + 1, LEVELS - 1); }
    void Pop();
    void FreeAll();
    void Dispose() { FreeAll(); }
    void DisplayDebugText(float /*sx*/, float /*sy*/) {}
    void DisplayDebugLog() {}
    int32_t Level() const { return mStackLevel; }
    size_t Count() const { return mDic.size(); }

private:
    MaterialPtr Add(MaterialPtr material);
    std::map<MaterialPtr, int32_t> mDic;  // with their levels
    int32_t mStackLevel = 0;
};
