#pragma once
#include <string>
#include <string_view>

struct ValueType;

// What players write is shown as it stands: in a plain text no mark like <size=9> counts, since another character that
// looks the same stands for "<". As it was typed it is checked, edited and sent.
std::string MakePlain(std::string_view typed);
std::string AsTyped(std::string_view plain);

// Does so with all that players have written in a record which the server sent.
void MakePlain(const ValueType& type, void* value);
