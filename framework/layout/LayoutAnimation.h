#pragma once
#include <map>

#include "framework/layout/ViewFrameAnimation.h"

struct Xml;

// The frame animations of one layout, one layer a view, by layer id.
class LayoutAnimation : public Object {
public:
    static constexpr float DefaultFrameSec = 1.0f / 30;
    // The elements and attributes of its XML form.
    static constexpr const char *LayoutAnimTag = "LayoutAnim", *LayerTag = "Layer", *FrameTag = "Frame",
                                *LabelTag = "Label", *CtrlTypeTag = "CtrlType", *CtrlPointTag = "CtrlPoint",
                                *TimeMapTag = "TimeMap", *idAtt = "id", *FrameNumAtt = "FrameNum";
    static constexpr std::string_view QuadraticElmStr = "Q", CustomElmStr = "C";

    std::string m_Name;  // of the last layer read
    float m_FrameSec = DefaultFrameSec;
    std::map<std::string, Ptr<ViewFrameAnimation>, std::less<>> m_AnimLayers;

    PROPERTY(const std::string&, Name, m_Name)
    float FrameSec() const { return m_FrameSec; }
    const auto& AnimLayers() const { return m_AnimLayers; }

    // Each adds layers to those already held; a format error (FormatError) keeps what was read before it.
    void LoadFromBytes(std::string_view bytes, float frameSec = DefaultFrameSec) { ReadXmlString(bytes, frameSec); }
    void ReadXmlString(std::string_view text, float frameSec = DefaultFrameSec);
    void LoadFromXMLElement(const Xml& layoutAnim) { ReadXmlElement(layoutAnim); }
    void ReadXmlElement(const Xml& layoutAnim, float frameSec = DefaultFrameSec);
    void AddLayer(const std::string& id, Ptr<ViewFrameAnimation> layer);
    void Claer() { m_AnimLayers.clear(); }
};
