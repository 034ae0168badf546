/*
 * Connects the player interface of SwfBase with the four file sections. Queries about labels,
 * frames and slices go straight to the section that holds the answer, while updating and drawing
 * use the sprite pool. Slices and textures can be swapped during play, and each swap returns what
 * it replaced; the originals are kept for restoring.
 */
#pragma once
#include <unordered_map>

#include "framework/layout/SwfBase.h"
#include "framework/layout/SwfFile.h"

class WyxSprite;

// Plays a sprite animation file: one sprite for each slice that a frame shows.
class SwfSprite : public SwfBase {
public:
    SwfFileHeader mSwfHeader;
    SwfFileLabel mSwfLabel;
    SwfFileSlice mSwfSlice;
    SwfFileAnim mSwfAnim;
    std::unordered_map<std::string, int32_t> mTextureDic;
    std::vector<TexturePtr> mTextureList, mOriginalTextureList;  // by a slice's image pack
    // Reused from frame to frame and as long as the fullest frame needs.
    std::vector<Ptr<WyxSprite>> mSpriteList;

    using SwfBase::SwfBase;
    void DoRelease() override;
    void DoPlay() override {}
    void DoUpdate() override { UpdateSprite(); }
    void DoRender() override;
    void DoSetupSwf(ByteView bytes) override;
    void DoSetupTexture(const std::vector<TexturePtr>& textures) override;
    std::string GetLabelName(int32_t index) const override { return mSwfLabel.GetLabelData(index).label; }
    int32_t GetLabelCount() const override { return mSwfLabel.labelCount; }
    // An unknown label gives 0, the same answer as a label on the first frame.
    int32_t GetFrameByLabel(const std::string& label) const override { return mSwfLabel.GetFrame(label); }
    int32_t GetEndFrame() const override { return mSwfAnim.GetEndFrame(); }
    int32_t GetFrameCount() const override { return mSwfAnim.frameCount; }
    const SwfSliceData& GetSliceData(const std::string& sliceName) const override { return mSwfSlice.Item(sliceName); }
    SwfSliceData ChangeSlice(const std::string& targetName, const SwfSliceData& data) override {
        return mSwfSlice.ChangeSlice(targetName, data);
    }
    // Takes a slice from another player but not its texture: the pack id that comes along is
    // looked up in this player's mTextureList. A matching texture may have to be set with
    // ChangeTexture.
    SwfSliceData ChangeSlice(const std::string& targetName, const SwfBase& sourceSwf,
                             const std::string& sourceName) override {
        return mSwfSlice.ChangeSlice(targetName, sourceSwf.GetSliceData(sourceName));
    }
    void RestoreSlices() override { mSwfSlice.RestoreSliceList(); }
    // Changes one slot of the working list, and UpdateSprite picks it up on its next run.
    TexturePtr ChangeTexture(int32_t index, TexturePtr texture) override {
        return std::exchange(mTextureList.at(index), std::move(texture));
    }
    void RestoreTextures() override;
    int32_t AnalyzeHeader(ByteView, int32_t offset) { return offset; }
    int32_t AnalyzeLabel(ByteView, int32_t offset) { return offset; }
    int32_t AnalyzeSlice(ByteView, int32_t offset) { return offset; }
    int32_t AnalyzeAnim(ByteView, int32_t offset) { return offset; }

private:
    void UpdateSprite();
};
