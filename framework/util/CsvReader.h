#pragma once
#include "engine/base/Base.h"
#include "engine/base/Text.h"

// Rows of comma-separated fields; a field in double quotes may hold commas, line breaks and doubled quotes.
class CsvReader {
public:
    using Rows = std::vector<std::vector<std::string>>;
    ENUM(EncodeType, SJIS, EUC, UNICODE, UTF8, ASCII);
    static inline EncodeType mEncodeType = EncodeType::ASCII;
    static EncodeType encodeType() { return mEncodeType; }
    static void SetEncodeType(EncodeType type) { mEncodeType = type; }

    static Rows LoadCsv(const std::string& path);  // a built-in text; no rows when it is missing
    static Rows LoadCsvFromBytes(ByteView bytes);
    // An empty text is one row with one empty field. Raises FormatError for a quote that is never closed.
    static Rows CsvToArrayList(std::string_view text);
};
