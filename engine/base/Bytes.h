#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

using Bytes = std::vector<uint8_t>;

// Looks at bytes that someone else holds; made from Bytes as well as from text.
class ByteView : public std::span<const uint8_t> {
public:
    ByteView() = default;
    ByteView(const Bytes& bytes) : span(bytes) {}
    ByteView(std::span<const uint8_t> bytes) : span(bytes) {}
    ByteView(std::string_view text) : span(reinterpret_cast<const uint8_t*>(text.data()), text.size()) {}
    ByteView(const std::string& text) : ByteView(std::string_view(text)) {}
    ByteView(const char* text) : ByteView(std::string_view(text)) {}
    ByteView(const uint8_t* first, size_t count) : span(first, count) {}

    std::string_view Text() const { return {reinterpret_cast<const char*>(data()), size()}; }
    Bytes Copy() const { return {begin(), end()}; }
};
