#pragma once
#include <string>
#include <vector>

#include "engine/base/Bytes.h"

// The master data and texts as people write them, below one folder: tables.txt says which tables are made from which
// columns, tables/NAME.csv has the rows and messages/NAME.txt the texts of a bank. What is wrong raises a FormatError
// that names the place.
namespace MasterSource {
struct File {
    std::string name;
    Bytes data;
    bool alone = false;                // not of the pack: a screen fetches it when it needs it
    std::vector<std::string> columns;  // of a table of numbers
};
// All tables and banks as the game reads them.
std::vector<File> Build(const std::string& folder);
Bytes Pack(const std::vector<File>& entries);

// One bank. A line is "NUMBER LABEL: TEXT"; without a number it follows the line before, without a label it gets one.
// "\n" begins a new line. Numbers that are skipped, and labels without a text, get one that stands out. "total N" is
// how many there are; the lines between "each FIRST LAST" and "end" are repeated with @ as the number, @@@@ with four
// digits.
Bytes BuildBank(std::string_view text, const std::string& file);
}  // namespace MasterSource
