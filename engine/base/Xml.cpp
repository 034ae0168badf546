/*
 * Parses XML with pugixml and copies the document into a tree of Xml values, so the parser's own
 * document can go when Parse returns. The searches walk that tree in document order. Those that
 * return pointers point into the tree, so it must outlive them and stay unchanged meanwhile.
 */
#include "engine/base/Xml.h"

#include <pugixml.hpp>

namespace {
constexpr int MAX_DEPTH = 256;

void Copy(const pugi::xml_node& from, Xml& to, std::string_view file, int depth) {
    // Copy calls itself once a level, so the limit bounds the stack used. The root has depth 0,
    // which allows 257 levels.
    if (depth > MAX_DEPTH) throw FormatError(std::string(file) + ": " + from.name() + " is nested too deeply");
    to.name = from.name();
    for (auto& attribute : from.attributes()) to.attributes.push_back({attribute.name(), attribute.value()});
    for (auto& node : from.children()) {
        Xml made;
        switch (node.type()) {
            case pugi::node_element:
                Copy(node, made, file, depth + 1);
                break;
            // Plain text and CDATA become the same kind, so readers need not tell them apart.
            case pugi::node_pcdata:
            case pugi::node_cdata:
                made.kind = Xml::Text;
                made.value = node.value();
                break;
            case pugi::node_comment:
                made.kind = Xml::Comment;
                made.value = node.value();
                break;
            default:
                // Skips the push_back below, so other kinds of node leave no empty child behind.
                continue;
        }
        to.children.push_back(std::move(made));
    }
}
}  // namespace

Xml Xml::Parse(std::string_view text, std::string_view file) {
    pugi::xml_document document;
    // pugixml drops comments unless asked to keep them, and by default also text that is only
    // white space.
    auto result = document.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_comments);
    if (!result) {
        auto line =
            1 + std::count(text.begin(), text.begin() + std::min<ptrdiff_t>(result.offset, std::ssize(text)), '\n');
        throw FormatError(std::string(file) + ": line " + std::to_string(line) + ": " + result.description());
    }
    Xml root;
    Copy(document.document_element(), root, file, 0);
    return root;
}

// Null means the attribute is missing; one that is present but empty gives a pointer to an empty
// string.
const std::string* Xml::Find(std::string_view attribute) const {
    for (auto& each : attributes)
        if (each.name == attribute) return &each.value;
    return nullptr;
}

std::string Xml::Get(std::string_view attribute, std::string_view other) const {
    auto found = Find(attribute);
    return found ? *found : std::string(other);
}

const Xml* Xml::Child(std::string_view element) const {
    for (auto& child : children)
        if (child.kind == Element && child.name == element) return &child;
    return nullptr;
}

// Goes depth first and, unlike Child and All, counts this element itself as a match.
const Xml* Xml::First(std::string_view element) const {
    if (kind == Element && name == element) return this;
    for (auto& child : children)
        if (auto found = child.First(element)) return found;
    return nullptr;
}

std::vector<const Xml*> Xml::All(std::string_view element) const {
    std::vector<const Xml*> found;
    for (auto& child : children) {
        if (child.kind != Element) continue;
        if (child.name == element) found.push_back(&child);
        // Matches are searched for further matches too, so an outer element comes before those of
        // the same name inside it.
        auto below = child.All(element);
        found.insert(found.end(), below.begin(), below.end());
    }
    return found;
}

std::string Xml::InnerText() const {
    // Comments and elements add no value of their own, so only text is joined.
    std::string text = kind == Text ? value : std::string();
    for (auto& child : children) text += child.InnerText();
    return text;
}
