/*
 * Reads the four kinds of section in a sprite animation file: header, labels, slices and frames.
 * Each DoSetup opens its own Reader at its offset, checks the eight-byte tag, clears what an
 * earlier read left and then takes the records in file order. The order of the reads is the file
 * format, so moving a line changes the meaning of the bytes that follow. Damaged input raises an
 * exception midway and may leave lists half filled, which the next DoSetup clears first.
 */
#include "framework/layout/SwfFile.h"

#include "engine/base/Reader.h"
#include "engine/base/Text.h"

namespace {
Reader Section(ByteView bytes, int32_t offset) {
    Reader reader(bytes, "sprite animation");
    reader.Seek(offset);
    return reader;
}
// The word may stand anywhere in the tag, since this looks for a substring and not for equality.
void Check(const std::string& name, const char* word, const char* section) {
    if (!Contains(name, word)) throw FormatError(std::string(section) + " : This data isn't SWF");
}
// A repeated name raises an error instead of replacing the first entry, so a name always leads to
// one record.
template <class V, class M>
void AddNew(M& map, const std::string& name, V value) {
    if (!map.emplace(name, std::move(value)).second)
        throw FormatError("sprite animation: two entries \"" + name + "\"");
}
Vec2 Floats(Reader& reader) {
    float x = reader.Float();
    return {x, reader.Float()};
}
// Scales each byte from 0..255 to 0..1, so 255 becomes 1 and 51 becomes 0.2.
Color Bytes4(Reader& reader) {
    float part[4];
    for (auto& each : part) each = static_cast<float>(reader.Byte()) / 255;
    return {part[0], part[1], part[2], part[3]};
}
}  // namespace

void SwfFileHeader::DoSetup(ByteView bytes, int32_t offset) {
    auto reader = Section(bytes, offset);
    identifer = reader.Ascii(8);
    Check(identifer, "PvSwf", "SwfFileHeader");
    sectionName = reader.Ascii(8);
    for (int32_t* field : {&sectionSize, &version, &labelSectionOffset, &sliceSectionOffset, &animSectionOffset})
        *field = reader.Int32();
}

void SwfFileLabel::DoSetup(ByteView bytes, int32_t offset) {
    auto reader = Section(bytes, offset);
    sectionName = reader.Ascii(8);
    Check(sectionName, "Label", "SwfFileLabel");
    // Comes after the tag check, so a wrong tag leaves the lists of an earlier read in place.
    DoRelease();
    sectionSize = reader.Int32();
    // A record takes 32 bytes: 4 for the frame and 28 for the text.
    labelCount = reader.Count(32, "label count");
    for (int32_t i = 0; i < labelCount; ++i) {
        int32_t frame = reader.Int32();
        SwfLabelData label{frame, reader.Ascii(28)};
        // The map gets a copy before the list takes the label by move; the other way round the
        // name would already be gone.
        AddNew(labelDic, label.label, label);
        labelList.push_back(std::move(label));
    }
}
void SwfFileLabel::DoRelease() {
    labelDic.clear();
    labelList.clear();
}
int32_t SwfFileLabel::GetFrame(const std::string& name) const {
    auto found = labelDic.find(name);
    return found == labelDic.end() ? 0 : found->second.frame;
}

void SwfFileSlice::DoSetup(ByteView bytes, int32_t offset) {
    auto reader = Section(bytes, offset);
    sectionName = reader.Ascii(8);
    Check(sectionName, "Slice", "SwfFileSlice");
    DoRelease();
    // A slice record is 64 bytes: 32 of name, 4 of pack id, two 2-byte sizes and six 4-byte
    // floats.
    sliceCount = reader.Count(64, "slice count");
    imagePackCount = reader.Count(128, "image pack count");
    for (int32_t i = 0; i < imagePackCount; ++i) imagePathList.push_back(reader.Ascii(128));
    // Steps over four bytes between the paths and the slices; without this read each slice would
    // start too early.
    reader.Int32();
    for (int32_t i = 0; i < sliceCount; ++i) {
        SwfSliceData slice;
        slice.name = reader.Ascii(32);
        slice.imagePackId = reader.Int32();
        float width = reader.Int16();
        slice.imageSize = {width, static_cast<float>(reader.Int16())};
        slice.sliceUV = Floats(reader);
        slice.sliceSize = Floats(reader);
        slice.center = Floats(reader);
        AddNew(sliceIndexDic, slice.name, i);
        sliceList.push_back(std::move(slice));
    }
    // The untouched copy that RestoreSliceList goes back to after ChangeSlice.
    originalSliceList = sliceList;
}
void SwfFileSlice::DoRelease() {
    sliceIndexDic.clear();
    sliceList.clear();
    originalSliceList.clear();
    imagePathList.clear();
}
// Overwrites in place, so the indices in sliceIndexDic stay valid. The slot is still found by
// targetName even if the new data carries another name; an unknown name raises std::out_of_range.
SwfSliceData SwfFileSlice::ChangeSlice(const std::string& targetName, SwfSliceData data) {
    return std::exchange(sliceList.at(sliceIndexDic.at(targetName)), std::move(data));
}

void SwfFileAnim::DoSetup(ByteView bytes, int32_t offset) {
    auto reader = Section(bytes, offset);
    sectionName = reader.Ascii(8);
    Check(sectionName, "Anim", "SwfFileAnim");
    DoRelease();
    maxSpriteCount = reader.Int32();
    frameCount = reader.Count(8, "frame count");
    for (int32_t i = 0; i < frameCount; ++i) {
        int32_t index = reader.Int32();
        frameHeaderList.push_back({i, index, reader.Int32()});
    }
    // Frame data is taken in sequence, header by header, and dataCount alone tells where a frame
    // ends. A frame with no sprites still adds an empty list, which keeps both lists on the same
    // index.
    for (auto& header : frameHeaderList) {
        if (header.dataCount < 0 || header.dataCount > maxSpriteCount) reader.Fail("data count", "more than sprites");
        auto& frame = frameDataList.emplace_back();
        for (int32_t i = 0; i < header.dataCount; ++i) {
            SwfFrameData data;
            data.sliceId = reader.Int32();
            auto& m = data.matrix;
            // The file stores the matrix column by column, with the translation _02, _12 last.
            for (float* field : {&m._00, &m._10, &m._01, &m._11, &m._02, &m._12}) *field = reader.Float();
            data.baseColor = Bytes4(reader);
            data.offsetColor = Bytes4(reader);
            data.attribute = reader.UInt32();
            frame.push_back(data);
        }
    }
}
void SwfFileAnim::DoRelease() {
    frameHeaderList.clear();
    frameDataList.clear();
}
