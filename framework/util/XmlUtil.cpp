#include "framework/util/XmlUtil.h"

#include "engine/base/Number.h"

bool XmlReader::Read() {
    if (!m_Begun) {
        m_Begun = true;
        m_Stack.push_back({m_Root});
        return true;
    }
    if (m_Stack.empty()) return false;
    if (m_Stack.back().ended || m_Stack.back().node->kind != Xml::Element) m_Stack.pop_back();
    if (m_Stack.empty()) return false;
    Place& place = m_Stack.back();
    if (place.next < place.node->children.size())
        m_Stack.push_back({&place.node->children[place.next++]});
    else
        place.ended = true;
    return true;
}

namespace {
const std::string* Attribute(const XmlReader& reader, std::string_view key) {
    return reader.Node() && !reader.IsEndElement() ? reader.Node()->Find(key) : nullptr;
}
}  // namespace

bool XmlUtil::IsEndElement(const XmlReader& reader, std::string_view key) {
    if (!reader.IsEndElement()) return false;
    std::string_view name = reader.Node()->name;
    return name.substr(name.find(':') + 1) == key;
}

int32_t XmlUtil::GetIntAttribute(const XmlReader& reader, std::string_view key, int32_t defValue) {
    auto text = Attribute(reader, key);
    return text ? ParseInt(*text, 0) : defValue;
}
float XmlUtil::GetFloatAttribute(const XmlReader& reader, std::string_view key, float defValue) {
    auto text = Attribute(reader, key);
    return text ? ParseFloat(*text, 0) : defValue;
}
bool XmlUtil::GetBoolAttribute(const XmlReader& reader, std::string_view key, bool defValue) {
    return GetIntAttribute(reader, key, defValue) != 0;
}
std::string XmlUtil::GetStringAttribute(const XmlReader& reader, std::string_view key, std::string_view defValue) {
    auto text = Attribute(reader, key);
    return text ? *text : std::string(defValue);
}

int32_t XmlUtil::GetElementIntValue(const Xml& elem, std::string_view tag, std::string_view defValue) {
    return ParseInt(elem.Get(tag, defValue), 0);
}
float XmlUtil::GetElementFloatValue(const Xml& elem, std::string_view tag, std::string_view defValue) {
    return ParseFloat(elem.Get(tag, defValue), 0);
}
bool XmlUtil::GetElementFlag(const Xml& elem, std::string_view tag, std::string_view defValue) {
    return GetElementIntValue(elem, tag, defValue) != 0;
}
