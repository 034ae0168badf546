#pragma once
#include "engine/base/Record.h"

// A record of the server is one line: groups of a type and its fields, which are named like their JSON keys.
//     RECORD(UserItemList, (int32_t, itemId, count), (DateTime, createDt))
// is struct UserItemList { int32_t itemId{}, count{}; DateTime createDt{}; } and can be read, written and listed.
#define RECORD(Name, ...)                                                 \
    struct Name {                                                         \
        RECORD_FIELDS(__VA_ARGS__)                                        \
        void each([[maybe_unused]] auto&& f) { RECORD_EACH(__VA_ARGS__) } \
    };
#define RECORD_FIELDS(...) RECORD_MAP(RECORD_GROUP, __VA_ARGS__)
#define RECORD_EACH(...) RECORD_MAP(RECORD_VISIT, __VA_ARGS__)

#define RECORD_GROUP(group) RECORD_GROUP1 group
#define RECORD_GROUP1(T, ...) T RECORD_Y3(RECORD_NAMES(__VA_ARGS__));
#define RECORD_NAMES(a, ...) \
    a {}                     \
    __VA_OPT__(, RECORD_NAMES1 RECORD_PARENS(__VA_ARGS__))
#define RECORD_NAMES1() RECORD_NAMES
#define RECORD_VISIT(group) RECORD_VISIT1 group
#define RECORD_VISIT1(T, ...) f(#__VA_ARGS__, __VA_ARGS__);

// RECORD_MAP(m, a, b, c) is m(a) m(b) m(c).
#define RECORD_MAP(m, ...) __VA_OPT__(RECORD_X3(RECORD_MAP1(m, __VA_ARGS__)))
#define RECORD_MAP1(m, a, ...) m(a) __VA_OPT__(RECORD_MAP2 RECORD_PARENS(m, __VA_ARGS__))
#define RECORD_MAP2() RECORD_MAP1
#define RECORD_PARENS ()
// Rescan often enough for 80 groups and 80 names in a group.
#define RECORD_X0(...) __VA_ARGS__
#define RECORD_X1(...) RECORD_X0(RECORD_X0(RECORD_X0(RECORD_X0(__VA_ARGS__))))
#define RECORD_X2(...) RECORD_X1(RECORD_X1(RECORD_X1(RECORD_X1(__VA_ARGS__))))
#define RECORD_X3(...) RECORD_X2(RECORD_X2(RECORD_X2(RECORD_X2(__VA_ARGS__))))
#define RECORD_Y0(...) __VA_ARGS__
#define RECORD_Y1(...) RECORD_Y0(RECORD_Y0(RECORD_Y0(RECORD_Y0(__VA_ARGS__))))
#define RECORD_Y2(...) RECORD_Y1(RECORD_Y1(RECORD_Y1(RECORD_Y1(__VA_ARGS__))))
#define RECORD_Y3(...) RECORD_Y2(RECORD_Y2(RECORD_Y2(RECORD_Y2(__VA_ARGS__))))
