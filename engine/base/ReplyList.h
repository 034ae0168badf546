#pragma once
#include <vector>

// A list that a reply may lack, which means "no change", while an empty one means "there are none (any more)".
// A plain vector that is empty counts as lacking.
template <class T>
class ReplyList : public std::vector<T> {
public:
    ReplyList() = default;
    explicit ReplyList(size_t count) : std::vector<T>(count), m_Present(true) {}
    ReplyList(std::initializer_list<T> elements) : std::vector<T>(elements), m_Present(true) {}
    ReplyList(std::vector<T> elements) : std::vector<T>(std::move(elements)) {}

    bool IsPresent() const { return m_Present || !this->empty(); }

private:
    bool m_Present = false;
};
