#include "platform/Common.h"

#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/base/Xml.h"

namespace OKTFW::Common {

// --- Mode

void Mode::Run(int32_t state, ModeFuncType State::*handler) const {
    if (auto* found = Find(state); found && found->*handler) (found->*handler)();
}
void Mode::ChangeState() {
    while (previous_ != current_) {
        if (previous_ != -1) Run(std::exchange(previous_, -1), &State::term);
        if (current_ == -1) continue;
        previous_ = current_;
        if (enabledChangeStateLog) Verbose::Log(getName(current_) ? getName(current_) : "?");
        Run(current_, &State::init);
    }
}
void Mode::init(int32_t state) {
    set(state);
    ChangeState();
}
void Mode::proc() {
    ChangeState();
    Run(current_, &State::proc);
}
void Mode::term() {
    if (previous_ != -1) Run(std::exchange(previous_, -1), &State::term);
}

// --- XmlUtil

namespace {
std::string Escaped(std::string_view text) {
    std::string result;
    for (char c : text) {
        switch (c) {
            case '&':
                result += "&amp;";
                break;
            case '<':
                result += "&lt;";
                break;
            case '>':
                result += "&gt;";
                break;
            case '\r':
                result += "&#13;";
                break;
            default:
                result += c;
        }
    }
    return result;
}

void WriteValue(const ValueType& type, const void* value, std::string_view name, std::string& text) {
    std::string tag(name);
    if (type.kind == ValueType::Optional || type.kind == ValueType::Shared) {
        if (type.count(value)) WriteValue(*type.item, type.at(value, 0), name, text);
        return;
    }
    text += "<" + tag + ">";
    switch (type.kind) {
        case ValueType::Bool:
            text += *static_cast<const bool*>(value) ? "true" : "false";
            break;
        case ValueType::Int16:
            text += std::to_string(*static_cast<const int16_t*>(value));
            break;
        case ValueType::Int32:
            text += std::to_string(*static_cast<const int32_t*>(value));
            break;
        case ValueType::Int64:
            text += std::to_string(*static_cast<const int64_t*>(value));
            break;
        case ValueType::Float:
            text += ::ToText(*static_cast<const float*>(value));
            break;
        case ValueType::Double:
            text += ::ToText(*static_cast<const double*>(value));
            break;
        case ValueType::Text:
            text += Escaped(*static_cast<const std::string*>(value));
            break;
        case ValueType::Date:
            text += static_cast<const DateTime*>(value)->ToText();
            break;
        case ValueType::Record:
            for (auto& field : type.record().fields)
                WriteValue(*field.type, static_cast<const char*>(value) + field.offset, field.name, text);
            break;
        default:
            for (size_t i = 0; i < type.count(value); ++i) WriteValue(*type.item, type.at(value, i), "item", text);
    }
    text += "</" + tag + ">";
}
void ReadValue(const Xml& xml, const ValueType& type, void* value) {
    std::string text = xml.InnerText();
    auto number = [&] {
        auto read = ParseLong(text);
        if (!read) throw FormatError("<" + xml.name + "> is no number: " + text);
        return *read;
    };
    auto whole = [&]<class T>(T* to) {
        if (!std::in_range<T>(number())) throw FormatError("<" + xml.name + "> is too large: " + text);
        *to = static_cast<T>(number());
    };
    switch (type.kind) {
        case ValueType::Bool:
            *static_cast<bool*>(value) = text == "true";
            break;
        case ValueType::Int16:
            whole(static_cast<int16_t*>(value));
            break;
        case ValueType::Int32:
            whole(static_cast<int32_t*>(value));
            break;
        case ValueType::Int64:
            whole(static_cast<int64_t*>(value));
            break;
        case ValueType::Float:
            *static_cast<float*>(value) = static_cast<float>(Json::Parse(text).AsReal());
            break;
        case ValueType::Double:
            *static_cast<double*>(value) = Json::Parse(text).AsReal();
            break;
        case ValueType::Text:
            *static_cast<std::string*>(value) = text;
            break;
        case ValueType::Date:
            *static_cast<DateTime*>(value) = DateTime::Parse(text).value_or(DateTime());
            break;
        case ValueType::Record:
            for (auto& field : type.record().fields)
                if (auto* child = xml.Child(field.name))
                    ReadValue(*child, *field.type, static_cast<char*>(value) + field.offset);
            break;
        case ValueType::Optional:
        case ValueType::Shared:
            ReadValue(xml, *type.item, type.make(value, 1));
            break;
        case ValueType::List: {
            std::vector<const Xml*> items;
            for (auto& child : xml.children)
                if (child.name == "item") items.push_back(&child);
            auto* item = static_cast<char*>(type.make(value, items.size()));
            for (size_t i = 0; i < items.size(); ++i) ReadValue(*items[i], *type.item, item + i * type.item->size);
        }
    }
}
}  // namespace

std::string XmlUtil::ToText(const ValueType& type, const void* value) {
    std::string text = "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n";
    WriteValue(type, value, "object", text);
    return text;
}
void XmlUtil::Write(const std::string& path, const ValueType& type, const void* value) {
    if (auto written = WriteFile(path, ToText(type, value)); !written) LogError(written.Error());
}
bool XmlUtil::Parse(const std::string& text, const ValueType& type, void* value) {
    try {
        ReadValue(Xml::Parse(text, "XML"), type, value);
        return true;
    } catch (const FormatError& error) {
        LogError(error.what());
        return false;
    }
}
bool XmlUtil::Read(const std::string& path, const ValueType& type, void* value) {
    auto text = ReadTextFile(path);
    if (text) return Parse(*text, type, value);
    LogError(text.Error());
    return false;
}

}  // namespace OKTFW::Common
