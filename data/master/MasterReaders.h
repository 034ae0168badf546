#pragma once
#include "data/master/MasterTable.h"

// One file of the master data and what reads it: a table of numbers or one of texts.
struct MasterFile {
    const char* name;
    std::variant<std::function<void(const IntTable&)>, std::function<void(TextTable&)>> reader;
    bool IsText() const { return reader.index() == 1; }
};
const std::vector<MasterFile>& MasterFiles();
