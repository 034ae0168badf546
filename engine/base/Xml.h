#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Error.h"

// One node of an XML document, with its children in document order. White space between elements is dropped; external
// entities and documents are never read.
struct Xml {
    enum Kind { Element, Text, Comment };
    struct Attribute {
        std::string name;
        std::string value;
    };
    Kind kind = Element;
    std::string name;   // with prefix, when it has one
    std::string value;  // of texts and comments
    std::vector<Attribute> attributes;
    std::vector<Xml> children;

    static Xml Parse(std::string_view text, std::string_view file);  // the root element; raises FormatError

    const std::string* Find(std::string_view attribute) const;  // null = absent
    std::string Get(std::string_view attribute, std::string_view other = {}) const;
    const Xml* Child(std::string_view element) const;             // the first one directly below
    const Xml* First(std::string_view element) const;             // this one or the first below at any depth
    std::vector<const Xml*> All(std::string_view element) const;  // below at any depth, in document order
    std::string InnerText() const;                                // all texts below, joined
};
