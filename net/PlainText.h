#pragma once
#include <string>
#include <string_view>

struct ValueType;

// What players write is shown as it stands: in a plain text no mark like <size=9> counts, since a carriage return,
// which is not drawn, follows each "<". As it was typed it is sent.
std::string MakePlain(std::string_view typed);
std::string AsTyped(std::string_view plain);

// Does so with all that players have written in a record which the server sent.
void MakePlain(const ValueType& type, void* value);
