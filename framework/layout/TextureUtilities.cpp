#include "framework/layout/TextureUtilities.h"

#include <stdexcept>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"

namespace {
float Wrapped(float v) { return v < 0 ? v + 1 : v > 1 ? v - 1 : v; }
MaterialPtr MaterialOf(Component& component) {
    auto* renderer = component.Get<Renderer>();
    return renderer ? renderer->FirstMaterial() : nullptr;
}
}  // namespace

void MaterialTextureScroller::Start() {
    material = MaterialOf(*this);
    if (material) offset = material->MainTextureOffset();
}

void MaterialTextureScroller::Update() {
    if (isPaused || !material) return;
    Vec2 next = material->MainTextureOffset() + scroll.speed * Clock::FrameSeconds();
    material->SetMainTextureOffset({Wrapped(next.x), Wrapped(next.y)});
}

void MaterialTextureSheetAnimation::Awake() {
    if (auto own = MaterialOf(*this)) material = own;
}

void MaterialTextureSheetAnimation::Setup(int32_t column, int32_t row, int32_t sliceCount, float seconds,
                                          int32_t startindex) {
    sheetColumn = column;
    sheetRow = row;
    slices = sliceCount;
    changeTime = seconds;
    startIndex = startindex;
    startSliceOffset = currentIndex = 0;
    currentTime = 0;
    mEndIndex = slices + startindex;
}

void MaterialTextureSheetAnimation::OnEnable() {
    currentTime = 0;
    if (slices == 0) slices = sheetColumn * sheetRow;
    currentIndex = startIndex + (random && slices > 0 ? RandomInt(0, slices) : startSliceOffset);
    mEndIndex = reverse ? startIndex - slices : startIndex + slices;
    SetOffset();
}

void MaterialTextureSheetAnimation::Update() {
    currentTime += Clock::FrameSeconds();
    if (currentTime < changeTime) return;
    currentTime -= changeTime;
    int32_t step = reverse ? -1 : 1;
    currentIndex += step;
    if (reverse ? currentIndex <= mEndIndex : currentIndex >= mEndIndex)
        currentIndex = enableLoop ? startIndex : mEndIndex - step;
    SetOffset();
}

void MaterialTextureSheetAnimation::SetOffset() {
    if (!material || sheetColumn < 1 || sheetRow < 1) return;
    material->SetMainTextureOffset({float(currentIndex % sheetColumn) * sliceWidth(),
                                    1 - sliceHeight() - float(currentIndex / sheetColumn) * sliceHeight()});
    if (enableScale) material->SetMainTextureScale({sliceWidth(), sliceHeight()});
}

void TexOffsetAnimation::Start(MaterialPtr mat) {
    mMaterial = std::move(mat);
    mOffset = {};
    mMaterial->SetMainTextureOffset(mOffset);
    mTime = 0;
    mPattern = 0;
    mStep = {1.0f / float(std::max(width, 1)), 1.0f / float(std::max(height, 1))};
}

void TexOffsetAnimation::Update(float timeDelta) {
    mTime += timeDelta;
    if (!mMaterial || mTime < changeTime) return;
    mTime -= changeTime;
    mOffset.x += mStep.x;
    if (mOffset.x >= 1) mOffset = {0, mOffset.y + mStep.y};
    if (++mPattern >= count) mPattern = 0, mOffset = {};
    mMaterial->SetMainTextureOffset(mOffset);
}

void TextureSliceData::Add(const std::string& name, const Rect& rect) {
    if (!mDic.emplace(name, rect).second) throw std::invalid_argument("a second slice \"" + name + "\"");
}

TexturePtr Texture2dManager::Get(const std::string& name) const {
    auto found = mDic.find(name);
    return found == mDic.end() ? nullptr : found->second;
}

std::string Texture2dManager::MakeDebugLog() const {
    std::string dashes(34, '-'), text = dashes + "\r\nTexture2dManager.Debug : \r\n";
    for (auto& [name, texture] : mDic) text += "name[" + name + "] : texture[" + texture->m_Name + "]\r\n";
    return text + dashes + "\r\n";
}

MaterialPtr MaterialManager::Add(MaterialPtr material) {
    mDic[material] = mStackLevel;
    return material;
}
void MaterialManager::Free(const MaterialPtr& target) {
    if (mDic.erase(target) == 0) throw std::out_of_range("this material was not made by the MaterialManager");
}
void MaterialManager::Pop() {
    if (mStackLevel == 0) return;
    std::erase_if(mDic, [this](auto& each) { return each.second == mStackLevel; });
    --mStackLevel;
}
void MaterialManager::FreeAll() {
    mDic.clear();
    mStackLevel = 0;
}
