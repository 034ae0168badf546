#pragma once
// What every file of the engine and the game may use.
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Object.h"

// ENUM(eStep, NONE = -1, INIT, WAIT);  is used as eStep::INIT and converts to int.
#define ENUM(Name, ...)                      \
    struct Name##_ {                         \
        enum Type : int32_t { __VA_ARGS__ }; \
    };                                       \
    using Name = Name##_::Type

// PROPERTY(float, X, m_Pos.x) gives X() and SetX(value).
#define PROPERTY(Type, Name, Field)     \
    Type Name() const { return Field; } \
    void Set##Name(Type value) { Field = value; }

// Truncates toward zero; what does not fit (or is no number) gives the smallest int32 on every machine.
inline int32_t ToInt(float value) {
    return value > -2147483904.0f && value < 2147483648.0f ? static_cast<int32_t>(value) : INT32_MIN;
}
inline int32_t ToInt(double value) {
    return value > -2147483649.0 && value < 2147483648.0 ? static_cast<int32_t>(value) : INT32_MIN;
}
