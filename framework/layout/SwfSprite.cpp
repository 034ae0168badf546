/*
 * Turns the tables of an animation file into sprites. Setup reads the sections and creates a pool
 * of sprites, the textures are handed in separately, and each update writes the current frame's
 * slices into the front of the pool. Rendering then passes on just as many sprites as the rendered
 * frame has, so leftovers from a fuller frame aren't drawn.
 */
#include "framework/layout/SwfSprite.h"

#include <stdexcept>

#include "framework/gfx/PostRenderManager.h"
#include "framework/layout/WyxSprite.h"

void SwfSprite::DoSetupSwf(ByteView bytes) {
    // The header must come first, because the other three calls use its offsets.
    mSwfHeader.Setup(bytes, 0);
    mSwfLabel.Setup(bytes, mSwfHeader.labelSectionOffset);
    mSwfSlice.Setup(bytes, mSwfHeader.sliceSectionOffset);
    mSwfAnim.Setup(bytes, mSwfHeader.animSectionOffset);
    // Only as many as a frame shows: the count in the file may be anything.
    size_t most = 0;
    for (auto& frame : mSwfAnim.frameDataList) most = std::max(most, frame.size());
    for (size_t i = 0; i < most; ++i) mSpriteList.push_back(New<WyxSprite>());
}

void SwfSprite::DoSetupTexture(const std::vector<TexturePtr>& textures) {
    mTextureDic.clear();
    for (auto& texture : textures) {
        int32_t position = static_cast<int32_t>(mTextureDic.size());
        mTextureList.push_back(texture);
        mOriginalTextureList.push_back(texture);
        if (!mTextureDic.emplace(texture->m_Name, position).second)
            throw std::invalid_argument("two textures \"" + texture->m_Name + "\" for a sprite animation");
    }
}

void SwfSprite::RestoreTextures() { mTextureList = mOriginalTextureList; }

void SwfSprite::UpdateSprite() {
    auto& frame = mSwfAnim.frameDataList.at(currentFrame);
    for (size_t i = 0; i < frame.size(); ++i) {
        auto& data = frame[i];
        auto& sprite = *mSpriteList.at(i);
        auto& slice = mSwfSlice.Item(data.sliceId);
        // A slice's pack id is a position in the texture list, so textures must be given in the
        // order of the file's image packs.
        auto& texture = mTextureList.at(slice.imagePackId);
        Vec2 texels = texture->Size();
        sprite.SetTexture(texture);
        // Slice sizes are fractions of the texture: 0.5 by 0.25 on 64 by 32 texels gives 32 by 8.
        sprite.SetSize(slice.sliceSize * texels);
        sprite.SetUVPos(slice.sliceUV.x * texels.x, slice.sliceUV.y * texels.y);
        sprite.SetUVSize(slice.sliceSize.x * texels.x, slice.sliceSize.y * texels.y);
        sprite.SetBaseColor(data.baseColor);
        sprite.SetOffsetColor(data.offsetColor);
        sprite.Update(isUseLocalMatrix ? mLocalMatrix * data.matrix : data.matrix);
    }
}

void SwfSprite::DoRender() {
    auto* manager = PostRenderManager::Instance();
    // Without a PostRenderManager nothing is drawn.
    for (int32_t i = 0; manager && i < mSwfAnim.GetFrameDataCount(renderingFrame); ++i)
        manager->AddElement(mSpriteList.at(i), 0, 0);
}

void SwfSprite::DoRelease() {
    mSpriteList.clear();
    mTextureDic.clear();
    mTextureList.clear();
    mOriginalTextureList.clear();
    mSwfHeader.Release();
    mSwfLabel.Release();
    mSwfSlice.Release();
    mSwfAnim.Release();
}
