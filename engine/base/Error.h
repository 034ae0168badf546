#pragma once
#include <optional>
#include <stdexcept>
#include <string>
#include <utility>

// Data from outside that does not hold what it should. The text names the file, the record and the value; it is caught
// where the file was opened and never crosses a screen.
class FormatError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

struct Failure {
    std::string text;
};

// A value, or why there is none:  if (auto bytes = ReadFile(path)) Use(*bytes); else LogError(bytes.Error());
template <class T>
class [[nodiscard]] Result {
public:
    Result(T value) : m_Value(std::move(value)) {}
    Result(Failure failure) : m_Error(std::move(failure.text)) {}
    explicit operator bool() const { return m_Value.has_value(); }
    T& operator*() { return m_Value.value(); }
    const T& operator*() const { return m_Value.value(); }
    T* operator->() { return &m_Value.value(); }
    const T* operator->() const { return &m_Value.value(); }
    T ValueOr(T other) const { return m_Value ? *m_Value : std::move(other); }
    const std::string& Error() const { return m_Error; }

private:
    std::optional<T> m_Value;
    std::string m_Error;
};

template <>
class [[nodiscard]] Result<void> {
public:
    Result() = default;
    Result(Failure failure) : m_Error(std::move(failure.text)), m_Failed(true) {}
    explicit operator bool() const { return !m_Failed; }
    const std::string& Error() const { return m_Error; }

private:
    std::string m_Error;
    bool m_Failed = false;
};
