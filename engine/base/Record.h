#pragma once
#include <cstdint>
#include <cstring>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/ReplyList.h"

// A record tells its fields once, and that serves reading, writing and tests:
//   struct Reward { int32_t kind, value; std::string name;
//                   void each(auto&& f) { f("kind, value", kind, value); f("name", name); } };
// From it one small table per type is made at first use; whatever reads or writes records walks that table.
struct ValueType;

// A key in a form that is compared at once: replies hold hundreds of thousands of them.
struct RecordKey {
    std::string_view name;
    uint64_t head = 0, tail = 0;  // its first and last eight bytes
    RecordKey(std::string_view text) : name(text) {
        const char* from = text.data();
        size_t size = text.size();
        if (size >= 8) {
            std::memcpy(&head, from, 8);
            std::memcpy(&tail, from + size - 8, 8);
        } else if (size >= 4) {
            std::memcpy(&head, from, 4);
            std::memcpy(&tail, from + size - 4, 4);
        } else if (size) {
            head = static_cast<uint64_t>(from[0]) << 16 | static_cast<uint64_t>(from[size / 2]) << 8 | from[size - 1];
        }
    }
    bool operator==(const RecordKey& other) const {
        return head == other.head && tail == other.tail && name.size() == other.name.size() &&
               (name.size() <= 16 || std::memcmp(name.data() + 8, other.name.data() + 8, name.size() - 16) == 0);
    }
};

struct RecordField {
    std::string_view name;
    size_t offset;
    const ValueType* type;
    RecordKey key = name;
};

struct RecordType {
    std::vector<RecordField> fields;
    const RecordField* Find(const RecordKey& key) const;
};

struct ValueType {
    enum Kind : uint8_t { Bool, Int16, Int32, Int64, Float, Double, Text, Date, Record, List, Optional, Shared };
    Kind kind;
    uint32_t size;
    const RecordType& (*record)() = nullptr;              // of a record
    const ValueType* item = nullptr;                      // of a list, an optional or a shared value
    void (*clear)(void* holder) = nullptr;                // none at all
    void* (*make)(void* holder, size_t count) = nullptr;  // so many new elements (1: the new value); the first one
    size_t (*count)(const void* holder) = nullptr;
    const void* (*at)(const void* holder, size_t index) = nullptr;
};

// Cuts the next name off "drawType, findType". A field named like a C++ word ends with "_", its key does not.
inline std::string_view NextFieldName(std::string_view& names) {
    size_t end = names.find(',');
    std::string_view name = names.substr(0, end);
    names.remove_prefix(end == names.npos ? names.size() : end + 1);
    while (names.starts_with(' ')) names.remove_prefix(1);
    if (name.ends_with('_')) name.remove_suffix(1);
    return name;
}

template <class T>
const RecordType& RecordTypeOf();

template <class T>
struct HolderOf {
    static constexpr bool IS_HOLDER = false;
};
template <class T, class H>
struct ListHolder {
    static_assert(!std::is_same_v<T, bool>, "a list of bool has no elements to point at");
    static constexpr bool IS_HOLDER = true;
    static constexpr ValueType::Kind KIND = ValueType::List;
    using Holder = H;
    using Item = T;
    static void Clear(void* holder) { *static_cast<Holder*>(holder) = Holder(); }
    static void* Make(void* holder, size_t count) {
        *static_cast<Holder*>(holder) = Holder(count);
        return static_cast<Holder*>(holder)->data();
    }
    static size_t Count(const void* holder) { return static_cast<const Holder*>(holder)->size(); }
    static const void* At(const void* holder, size_t index) { return &(*static_cast<const Holder*>(holder))[index]; }
};
template <class T>
struct HolderOf<std::vector<T>> : ListHolder<T, std::vector<T>> {};
template <class T>
struct HolderOf<ReplyList<T>> : ListHolder<T, ReplyList<T>> {};
template <class T, class H, ValueType::Kind K>
struct SingleHolder {
    static constexpr bool IS_HOLDER = true;
    static constexpr ValueType::Kind KIND = K;
    using Item = T;
    static void Clear(void* holder) { static_cast<H*>(holder)->reset(); }
    static void* Make(void* holder, size_t) {
        if constexpr (K == ValueType::Shared)
            *static_cast<H*>(holder) = std::make_shared<T>();
        else
            static_cast<H*>(holder)->emplace(T());
        return &**static_cast<H*>(holder);
    }
    static size_t Count(const void* holder) { return *static_cast<const H*>(holder) ? 1 : 0; }
    static const void* At(const void* holder, size_t) { return &**static_cast<const H*>(holder); }
};
template <class T>
struct HolderOf<std::optional<T>> : SingleHolder<T, std::optional<T>, ValueType::Optional> {};
template <class T>
struct HolderOf<std::shared_ptr<T>> : SingleHolder<T, std::shared_ptr<T>, ValueType::Shared> {};

template <class T>
const ValueType& ValueTypeOf() {
    using H = HolderOf<T>;
    if constexpr (H::IS_HOLDER) {
        static const ValueType type{H::KIND,   sizeof(T), nullptr,   &ValueTypeOf<typename H::Item>(),
                                    &H::Clear, &H::Make,  &H::Count, &H::At};
        return type;
    } else {
        constexpr ValueType::Kind kind = std::is_same_v<T, bool>          ? ValueType::Bool
                                         : std::is_same_v<T, int16_t>     ? ValueType::Int16
                                         : std::is_same_v<T, int32_t>     ? ValueType::Int32
                                         : std::is_same_v<T, int64_t>     ? ValueType::Int64
                                         : std::is_same_v<T, float>       ? ValueType::Float
                                         : std::is_same_v<T, double>      ? ValueType::Double
                                         : std::is_same_v<T, std::string> ? ValueType::Text
                                         : std::is_same_v<T, DateTime>    ? ValueType::Date
                                                                          : ValueType::Record;
        if constexpr (kind == ValueType::Record) {
            static constexpr ValueType type{kind, sizeof(T), &RecordTypeOf<T>};
            return type;
        } else {
            static constexpr ValueType type{kind, sizeof(T)};
            return type;
        }
    }
}

struct RecordFieldCollector {
    RecordType& type;
    const char* start;
    template <class... T>
    void operator()(std::string_view names, T&... fields) const {
        (Add(names, &fields, ValueTypeOf<T>()), ...);
    }
    void Add(std::string_view& names, const void* field, const ValueType& value) const {
        type.fields.push_back(
            {NextFieldName(names), static_cast<size_t>(static_cast<const char*>(field) - start), &value});
    }
};

template <class T>
const RecordType& RecordTypeOf() {
    static const RecordType type = [] {
        RecordType made;
        T sample{};
        sample.each(RecordFieldCollector{made, reinterpret_cast<const char*>(&sample)});
        return made;
    }();
    return type;
}
