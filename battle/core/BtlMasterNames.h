#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

// The number that a name has in an enumeration of BtlMasterEnums.h: ("eSkillTarget", "ALLY_TEAM") gives 2.
std::optional<int32_t> GetMasterNumber(std::string_view enumeration, std::string_view name);
