/*
 * Declares the file's sections as objects that share one life cycle: Setup and Release in the base
 * guard the virtual DoSetup and DoRelease of each section. The header section supplies the offsets
 * at which the other three are read. After that the sections are plain tables, looked up by index
 * or by name, and slices alone can be exchanged and restored later.
 */
#pragma once
#include <map>

#include "engine/base/Base.h"
#include "engine/base/Bytes.h"
#include "framework/layout/Matrix23.h"

// The sections of a sprite animation file. Each is read once, bounds-checked; wrong data raises a FormatError.
class SwfFileObject {
public:
    bool setup = false;
    virtual ~SwfFileObject() = default;
    void Setup(ByteView bytes, int32_t offset) {
        // A second call is ignored, even with other bytes, until Release has been called.
        if (setup) return;
        DoSetup(bytes, offset);
        // Reached only when DoSetup didn't throw, so a failed read can be tried again.
        setup = true;
    }
    void Release() {
        DoRelease();
        setup = false;
    }
    virtual void DoSetup(ByteView bytes, int32_t offset) = 0;
    virtual void DoRelease() = 0;
};

class SwfFileHeader : public SwfFileObject {
public:
    std::string identifer, sectionName;
    int32_t sectionSize = 0, version = 0, labelSectionOffset = 0, sliceSectionOffset = 0, animSectionOffset = 0;
    void DoSetup(ByteView bytes, int32_t offset) override;
    // The header owns no lists; its fields keep their values until the next read overwrites them.
    void DoRelease() override {}
};

struct SwfLabelData {
    int32_t frame = 0;
    std::string label;
};
class SwfFileLabel : public SwfFileObject {
public:
    std::string sectionName;
    int32_t sectionSize = 0, labelCount = 0;
    std::map<std::string, SwfLabelData> labelDic;
    std::vector<SwfLabelData> labelList;  // in file order
    void DoSetup(ByteView bytes, int32_t offset) override;
    void DoRelease() override;
    // Raises std::out_of_range for an unknown label, where GetFrame answers 0.
    int32_t Item(const std::string& name) const { return labelDic.at(name).frame; }
    int32_t GetFrame(const std::string& name) const;  // 0 when there is no such label
    const SwfLabelData& GetLabelData(int32_t index) const { return labelList.at(index); }
};

struct SwfSliceData {
    std::string name;
    int32_t imagePackId = 0;
    Vec2 imageSize, sliceUV, sliceSize, center;
};
class SwfFileSlice : public SwfFileObject {
public:
    std::string sectionName;
    int32_t sliceCount = 0, imagePackCount = 0;
    std::vector<std::string> imagePathList;
    std::vector<SwfSliceData> sliceList, originalSliceList;
    // Leads from a name to its position in sliceList, so that list must not be reordered or
    // shortened on its own.
    std::map<std::string, int32_t> sliceIndexDic;
    void DoSetup(ByteView bytes, int32_t offset) override;
    void DoRelease() override;
    const SwfSliceData& Item(int32_t index) const { return sliceList.at(index); }
    const SwfSliceData& Item(const std::string& name) const { return sliceList.at(sliceIndexDic.at(name)); }
    const std::string& GetImagePath(int32_t index) const { return imagePathList.at(index); }
    int32_t GetImagePathCount() const { return static_cast<int32_t>(imagePathList.size()); }
    SwfSliceData ChangeSlice(const std::string& targetName, SwfSliceData data);  // what was there
    // Undoes every ChangeSlice at once, and references handed out by Item then show the restored
    // data.
    void RestoreSliceList() { sliceList = originalSliceList; }
};

struct SwfFrameHeader {
    // The frame number is the header's position in the file, not a stored value.
    int32_t frame = 0, dataIndex = 0, dataCount = 0;
};
struct SwfFrameData {
    Matrix23 matrix{1};
    int32_t sliceId = 0;
    uint32_t attribute = 0;
    Color baseColor{0, 0, 0, 0}, offsetColor{0, 0, 0, 0};
};
class SwfFileAnim : public SwfFileObject {
public:
    std::string sectionName;
    int32_t maxSpriteCount = 0, frameCount = 0;
    std::vector<SwfFrameHeader> frameHeaderList;
    // Outer index is the frame, as in frameHeaderList; inner index is the sprite within that
    // frame.
    std::vector<std::vector<SwfFrameData>> frameDataList;
    void DoSetup(ByteView bytes, int32_t offset) override;
    void DoRelease() override;
    const SwfFrameHeader& GetHeader(int32_t frame) const { return frameHeaderList.at(frame); }
    int32_t GetFrameDataCount(int32_t frame) const { return GetHeader(frame).dataCount; }
    const SwfFrameData& GetFrameData(int32_t frame, int32_t index) const { return frameDataList.at(frame).at(index); }
    // The last valid frame index: 9 for ten frames, -1 when none are loaded.
    int32_t GetEndFrame() const { return static_cast<int32_t>(frameHeaderList.size()) - 1; }
};
