/*
 * Turns the enumerations of BtlMasterEnums.h into a table from name to number. With ENUM
 * redefined, including that header makes one Enumeration object for each list, whose constructor
 * parses the list's text into a shared map at program start; GetMasterNumber only searches it.
 */
#include "battle/core/BtlMasterNames.h"

#include "engine/base/Base.h"
#include "engine/base/Text.h"

namespace {
// A local static, so the map exists before the first constructor adds to it.
auto& Enumerations() {
    static std::map<std::string, std::map<std::string, int32_t, std::less<>>, std::less<>> all;
    return all;
}

struct Enumeration {
    Enumeration(const char* enumeration, const char* text) {
        int32_t number = 0;
        for (const auto& part : Split(text, ',')) {
            size_t start = part.find_first_not_of(" \n"), end = part.find_first_of(" =", start);
            // A given number also moves the count: "A, B = 5, C" gives 0, 5 and 6.
            if (size_t equals = part.find('='); equals != std::string::npos)
                number = std::atoi(part.c_str() + equals + 1);
            Enumerations()[enumeration][part.substr(start, end - start)] = number++;
        }
    }
};
}  // namespace

// Reads the header once more, as text.
#undef ENUM
#define ENUM(Name, ...) const Enumeration Name(#Name, #__VA_ARGS__)
namespace {
#include "battle/core/BtlMasterEnums.h"
}

std::optional<int32_t> GetMasterNumber(std::string_view enumeration, std::string_view name) {
    auto list = Enumerations().find(enumeration);
    if (list == Enumerations().end()) return {};
    auto found = list->second.find(name);
    if (found == list->second.end()) return {};
    return found->second;
}
