#pragma once
#include <optional>

#include "engine/base/Xml.h"

// Steps through a document node by node: every element is met when it begins and when it ends.
class XmlReader {
public:
    explicit XmlReader(const Xml& root) : m_Root(&root) {}
    bool Read();  // false behind the last node
    const Xml* Node() const { return m_Stack.empty() ? nullptr : m_Stack.back().node; }
    bool IsEndElement() const { return !m_Stack.empty() && m_Stack.back().ended && Node()->kind == Xml::Element; }

private:
    struct Place {
        const Xml* node;
        size_t next = 0;
        bool ended = false;
    };
    const Xml* m_Root;
    std::vector<Place> m_Stack;
    bool m_Begun = false;
};

// Typed attributes; a text that does not parse gives 0 or false, a missing attribute the default.
class XmlUtil {
public:
    static bool IsEndElement(const XmlReader& reader, std::string_view key);  // by its name without prefix
    static int32_t GetIntAttribute(const XmlReader& reader, std::string_view key, int32_t defValue);
    static float GetFloatAttribute(const XmlReader& reader, std::string_view key, float defValue);
    static bool GetBoolAttribute(const XmlReader& reader, std::string_view key, bool defValue);
    static std::string GetStringAttribute(const XmlReader& reader, std::string_view key, std::string_view defValue);

    static std::string GetElementAttribute(const Xml& elem, std::string_view key, std::string_view noValue) {
        return elem.Get(key, noValue);
    }
    static std::string GetElementString(const Xml& elem, std::string_view tag, std::string_view defValue) {
        return elem.Get(tag, defValue);
    }
    static int32_t GetElementIntValue(const Xml& elem, std::string_view tag, std::string_view defValue);
    static float GetElementFloatValue(const Xml& elem, std::string_view tag, std::string_view defValue);
    static bool GetElementFlag(const Xml& elem, std::string_view tag, std::string_view defValue);
};
