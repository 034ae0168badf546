/*
 * Fills a LayoutAnimation with layers of key frames, from XML or from the ready records of a
 * PXAnimation. On the XML way the labels of the whole animation are read first; then a layer gets
 * its frame length and count, its key frames and, last, the labels, which are matched against
 * those frames. On the other way the records are copied value by value, as they already hold the
 * flags and times that the XML reader works out. Both ways end in AddLayer, which refuses a second
 * layer of one id.
 */
#include "framework/layout/LayoutAnimation.h"

#include "engine/base/Error.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/base/Xml.h"
#include "framework/layout/PXAnimation.h"

namespace {

// A name on a frame. One list of these is applied to every layer read from the same XML element.
struct Label {
    int32_t frame;
    std::string name;
};

// Parts that each end with the separator: what follows the last one does not count.
std::vector<std::string> Ended(std::string_view text, char separator) {
    // "a:b:" gives "a" and "b", while "a:b" gives "a" alone. Split has to return at least one
    // part, also for empty text, or pop_back would have nothing to remove.
    auto parts = Split(text, separator);
    parts.pop_back();
    return parts;
}

// Marked noreturn, so the compiler knows that the code after a failed check is not reached with an
// empty value.
[[noreturn]] void Fail(const std::string& why) { throw FormatError("layout animation: " + why); }

int32_t Strict(const std::string& text) {
    auto value = ParseInt(text);
    if (!value) Fail("\"" + text + "\" is no integer");
    return *value;
}
// Takes fractions, unlike the function of the same name in Layout.cpp.
float StrictFloat(const std::string& text) {
    auto value = ParseFloat(text);
    if (!value) Fail("\"" + text + "\" is no number");
    return *value;
}

std::string TextOf(const Xml* element) {  // the first child's
    // A missing element and one without children both give empty text, so the callers need no test
    // of their own.
    return element && !element->children.empty() ? element->children[0].value : std::string();
}

// A record is a name and a frame: "in 0:out 12:" puts "in" on 0 and "out" on 12. Frames must
// differ over all Label elements together. Two equal names on different frames pass here and fail
// later in AddLabel.
std::vector<Label> ReadLabels(const Xml& root) {
    std::vector<Label> labels;
    for (auto* element : root.All(LayoutAnimation::LabelTag))
        for (auto& record : Ended(TextOf(element), ':')) {
            auto fields = Split(record, ' ');
            if (fields.size() < 2) Fail("label \"" + record + "\" has no frame");
            auto frame = ParseInt(fields[1]);
            // A frame that is no integer drops the label without an error, whereas a missing one
            // fails above.
            if (!frame) continue;
            for (auto& label : labels)
                if (label.frame == *frame) Fail("two labels on frame " + fields[1]);
            labels.push_back({*frame, fields[0]});
        }
    return labels;
}

using Frame = ViewFrameAnimation::FrameData;

// A column of key-frame values: where a value goes, and which channel it switches on.
struct SCtrlTypeSet {
    const char* name;
    void (*set)(AnimViewTransformData&, float);
    // A pointer to the member, so that ReadFrames can set the flag on whichever layer it is
    // filling.
    bool ViewFrameAnimation::*channel;
};
// Angles come in degrees and are kept in radians: 90 becomes about 1.5708. Scales and colours come
// in percent, so 150 becomes 1.5, and positions are taken as they are. Columns are found by name,
// so the order of the rows is free.
const SCtrlTypeSet TypeSetTbl[] = {
    {"X", [](auto& d, float v) { d.m_Move.x = v; }, &ViewFrameAnimation::m_IsMoveAnim},
    {"XN", [](auto& d, float v) { d.m_MoveBezierNext.x = v; }, &ViewFrameAnimation::m_IsMoveBezierX},
    {"XP", [](auto& d, float v) { d.m_MoveBezierPrev.x = v; }, &ViewFrameAnimation::m_IsMoveBezierX},
    {"Y", [](auto& d, float v) { d.m_Move.y = v; }, &ViewFrameAnimation::m_IsMoveAnim},
    {"YN", [](auto& d, float v) { d.m_MoveBezierNext.y = v; }, &ViewFrameAnimation::m_IsMoveBezierY},
    {"YP", [](auto& d, float v) { d.m_MoveBezierPrev.y = v; }, &ViewFrameAnimation::m_IsMoveBezierY},
    {"Rot", [](auto& d, float v) { d.m_Rot = v * 3.1415927f / 180; }, &ViewFrameAnimation::m_IsRotAnim},
    {"ScaleX", [](auto& d, float v) { d.m_Scale.x = v * 0.01f; }, &ViewFrameAnimation::m_IsScaleAnim},
    {"ScaleY", [](auto& d, float v) { d.m_Scale.y = v * 0.01f; }, &ViewFrameAnimation::m_IsScaleAnim},
    {"Rp", [](auto& d, float v) { d.m_Color.r = v * 0.01f; }, &ViewFrameAnimation::m_IsColAnim},
    {"Gp", [](auto& d, float v) { d.m_Color.g = v * 0.01f; }, &ViewFrameAnimation::m_IsColAnim},
    {"Bp", [](auto& d, float v) { d.m_Color.b = v * 0.01f; }, &ViewFrameAnimation::m_IsColAnim},
    {"Ap", [](auto& d, float v) { d.m_Color.a = v * 0.01f; }, &ViewFrameAnimation::m_IsAlphaAnim},
};

// A span is a head of five fields (start, end, type, strength, number of points) followed by that
// many points of three. "0 30 C 0 2:0 0 0.5:1 0.5 1:" is one custom span over frames 0 to 30 with
// two points. The number decides how many pieces are taken as points, whatever the type is.
void ReadTimeMap(const std::string& text, TimeMap& map) {
    int32_t points = 0;  // still to come for the last span
    for (auto& piece : Split(text, ':')) {
        auto fields = Split(piece, ' ');
        if (points > 0) {
            // Counted down even when the piece is too short to be a point, so that the next head
            // is still found at its place.
            --points;
            if (fields.size() >= 3)
                map.m_DataList.back().m_CustomTimeMapElmList.push_back(
                    {StrictFloat(fields[0]), StrictFloat(fields[1]), StrictFloat(fields[2])});
        } else if (fields.size() >= 5) {
            TimeMapData span;
            span.m_startFrame = Strict(fields[0]);
            span.m_endFrame = Strict(fields[1]);
            // A type that is neither "Q" nor "C" becomes None and is no error.
            span.m_Type = fields[2] == LayoutAnimation::QuadraticElmStr ? TimeMapType::Quadratic
                          : fields[2] == LayoutAnimation::CustomElmStr  ? TimeMapType::CustomElm
                                                                        : TimeMapType::None;
            span.m_strength = Strict(fields[3]);
            points = Strict(fields[4]);
            map.m_DataList.push_back(std::move(span));
        }
    }
}

// Column names and values are matched by position. With the columns "X Ap " the record "10 5 50 "
// is frame 10 with a move of 5 in x and an alpha of 0.5.
void ReadFrames(const Xml& element, ViewFrameAnimation& layer) {
    std::vector<const SCtrlTypeSet*> columns{nullptr};  // the first is the frame number
    for (auto& name : Ended(TextOf(element.First(LayoutAnimation::CtrlTypeTag)), ' ')) {
        const SCtrlTypeSet* found = nullptr;
        for (auto& column : TypeSetTbl)
            if (name == column.name) found = &column;
        // An unknown name is kept as null, since leaving it out would shift the columns after it.
        columns.push_back(found);
    }
    auto* timeMap = element.First(LayoutAnimation::TimeMapTag);
    // The presence of the element switches the map on, even if no span is read from it.
    layer.m_IsUseTimeMap = timeMap != nullptr;
    if (timeMap) ReadTimeMap(TextOf(timeMap), layer.AnimTimeMap());

    for (auto& record : Ended(TextOf(element.First(LayoutAnimation::CtrlPointTag)), ':')) {
        Frame frame;
        frame.m_TransformData.m_Color = {0, 0, 0, 0};  // a component without a column is 0
        auto values = Ended(record, ' ');
        // The shorter of the two lists ends the loop: spare values are ignored, and columns
        // without a value keep the frame's defaults.
        for (size_t i = 0; i < std::min(values.size(), columns.size()); ++i) {
            auto value = ParseFloat(values[i]);
            if (!value) continue;
            if (columns[i]) columns[i]->set(frame.m_TransformData, *value);
            if (i > 0) continue;
            if (auto index = ParseInt(values[i])) {
                frame.m_frameIdx = *index;
                // Frame 15 at 1/30 second a frame is at 0.5. The layer's m_FrameSec must be set
                // before this.
                frame.m_time = static_cast<float>(*index) * layer.m_FrameSec;
            }
        }
        layer.AddFrameData(std::move(frame));
    }

    layer.m_IsPosAnim = layer.m_IsSizeAnim = layer.m_IsScaleAnim = layer.m_IsRotAnim = layer.m_IsColAnim =
        layer.m_IsAlphaAnim = layer.m_IsCenterAnim = false;
    // One column is enough for its channel: ScaleX alone turns on m_IsScaleAnim.
    for (auto* column : columns)
        if (column) layer.*column->channel = true;
}

void AddLabel(ViewFrameAnimation& layer, ViewFrameAnimation::LabelData label) {
    // Copied first, because the label is moved into the map and the name is still needed for the
    // message.
    auto name = label.m_id;
    if (!layer.LabelDic().emplace(name, std::move(label)).second) Fail("two labels \"" + name + "\" in one layer");
}

// Puts all labels into the layer as non-keys first, with times worked out from the frame number.
// The second pass finds the key frames that lie on a label and marks both sides, so ReadFrames has
// to come before.
void SetLabels(const std::vector<Label>& labels, ViewFrameAnimation& layer) {
    for (auto& [frame, name] : labels) {
        AddLabel(layer, {name, frame, static_cast<float>(frame) * layer.m_FrameSec, false});
        layer.LabelList().push_back(name);
    }
    for (auto& frame : layer.FrameDataList())
        for (auto& label : labels) {
            if (label.frame != frame.m_frameIdx) continue;
            // The name is sure to be found, as the loop above has added every label.
            auto& data = layer.LabelDic().find(label.name)->second;
            frame.m_lable = label.name;
            data.m_Time = frame.m_time;
            data.m_IsKey = true;
        }
}
}  // namespace

void LayoutAnimation::ReadXmlString(std::string_view text, float frameSec) {
    m_FrameSec = frameSec;
    auto document = Xml::Parse(text, "layout animation");
    // Without a LayoutAnim element no layer is added, but the new frame length stays.
    if (auto* root = document.First(LayoutAnimTag)) ReadXmlElement(*root, frameSec);
}

void LayoutAnimation::ReadXmlElement(const Xml& layoutAnim, float frameSec) {
    m_FrameSec = frameSec;
    auto labels = ReadLabels(layoutAnim);
    for (auto* element : layoutAnim.All(LayerTag)) {
        auto layer = New<ViewFrameAnimation>();
        // Must be set before ReadFrames and SetLabels, which turn frame numbers into times with
        // it.
        layer->m_FrameSec = frameSec;
        // The frame count is required: text that is no integer ends the load, and the layers added
        // before remain.
        layer->m_FrameNum = Strict(element->Get(FrameNumAtt));
        // A layer without a Frame element is still added, with its labels and no key frames.
        if (auto* frames = element->First(FrameTag)) ReadFrames(*frames, *layer);
        SetLabels(labels, *layer);
        m_Name = element->Get(idAtt);
        AddLayer(m_Name, layer);
    }
}

void LayoutAnimation::AddLayer(const std::string& id, Ptr<ViewFrameAnimation> layer) {
    // The first layer of an id stays in place, since emplace does not overwrite. Reading the same
    // animation twice into one object therefore fails unless the layers are cleared in between.
    if (!m_AnimLayers.emplace(id, std::move(layer)).second) Fail("two layers \"" + id + "\"");
}

void PXALoader::LoadAnimation(const PXA::PXAnimation& src, LayoutAnimation& dst) {
    for (auto& record : src.ViewFrameAnimationList) {
        auto layer = New<ViewFrameAnimation>();
        ConvViewFrameAnimation(record, *layer);
        dst.AddLayer(record.ID, layer);
    }
}

// Takes angles, scales and colours over without the conversions of TypeSetTbl, so the records must
// already hold them in the layer's units.
void PXALoader::ConvViewFrameAnimation(const PXA::ViewFrameAnimation& src, ViewFrameAnimation& dst) {
    dst.m_ID = src.ID;
    dst.m_IsPosAnim = src.IsPosAnim;
    dst.m_IsMoveAnim = src.IsMoveAnim;
    dst.m_IsMoveBezierX = src.IsMoveBezierX;
    dst.m_IsMoveBezierY = src.IsMoveBezierY;
    dst.m_IsSizeAnim = src.IsSizeAnim;
    dst.m_IsScaleAnim = src.IsScaleAnim;
    dst.m_IsRotAnim = src.IsRotAnim;
    dst.m_IsColAnim = src.IsColAnim;
    dst.m_IsAlphaAnim = src.IsAlphaAnim;
    dst.m_IsCenterAnim = src.IsCenterAnim;
    dst.m_FrameNum = src.FrameNum;
    for (auto& from : src.FrameDataList) {
        Frame frame;
        // The time comes ready from the record; m_frameIdx and the layer's m_FrameSec are not set
        // on this way.
        frame.m_time = from.Time;
        frame.m_texName = from.TexName;
        frame.m_lable = from.Label;
        // Cast by number, so the values in the records must agree with the enumerators of
        // FrameAction.
        frame.m_Action = ViewFrameAnimation::FrameAction(from.Action);
        frame.m_jumpFrame = from.JumpFrame;
        auto& t = from.TransformData;
        auto& d = frame.m_TransformData;
        d.m_Pos = {t.X, t.Y};
        d.m_Move = {t.MoveX, t.MoveY};
        d.m_Size = {t.Width, t.Height};
        d.m_Scale = {t.ScaleX, t.ScaleY};
        d.m_Rot = t.Rot;
        d.m_Color = t.Col;
        d.m_Center = {t.CenterX, t.CenterY};
        d.m_BasePos = {t.BaseX, t.BaseY};
        d.m_MoveBezierNext = t.MoveBezierNext;
        d.m_MoveBezierPrev = t.MoveBezierPrev;
        dst.AddFrameData(std::move(frame));
    }
    // Two labels with one Id fail here just as they do in XML.
    for (auto& label : src.LabelDic) AddLabel(dst, {label.Id, label.FrameIdx, label.Time, label.IsKey});
    dst.m_IsUseTimeMap = src.IsUseTimeMap;
    for (auto& from : src.AnimTimeMap.DataList) {
        // Filled by position: type, strength, start and end frame, then the points. A change in
        // the order of the struct's fields must be followed here.
        TimeMapData span{TimeMapType(from.Type), from.Strength, from.StartFrame, from.EndFrame, {}};
        for (auto& point : from.CustomTimeMapElmList)
            span.m_CustomTimeMapElmList.push_back({point.Point, point.Next, point.Prev});
        dst.AnimTimeMap().m_DataList.push_back(std::move(span));
    }
    dst.LabelList() = src.LabelList;
}
