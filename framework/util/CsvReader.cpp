/*
 * Splits a decoded text into rows of fields in a single pass, with one index that moves from
 * separator to separator. Bytes are decoded first, in the encoding set for the whole class.
 */
#include "framework/util/CsvReader.h"

#include "engine/base/Error.h"
#include "framework/util/UtilResource.h"

CsvReader::Rows CsvReader::LoadCsv(const std::string& path) { return LoadCsvFromBytes(UtilResource::LoadBinary(path)); }

CsvReader::Rows CsvReader::LoadCsvFromBytes(ByteView bytes) {
    if (bytes.empty()) return {};
    return CsvToArrayList(Decode(bytes, static_cast<Encoding>(mEncodeType)));
}

CsvReader::Rows CsvReader::CsvToArrayList(std::string_view text) {
    size_t first = text.find_first_not_of("\r\n");
    // Line breaks at both ends are cut off, so they add no empty rows; blank lines in between
    // remain as rows with one empty field.
    text = first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of("\r\n") + 1 - first);
    Rows rows(1);
    for (size_t at = 0;;) {
        at = std::min(text.find_first_not_of(" \t", at), text.size());
        std::string field;
        if (at < text.size() && text[at] == '"') {
            for (++at;; ++at) {
                size_t quote = text.find('"', at);
                if (quote == text.npos)
                    throw FormatError("CSV: row " + std::to_string(rows.size()) + ": a quote is not closed");
                field += text.substr(at, quote - at);
                at = quote + 1;
                // A quote right after a quote stands for one quote in the field: "a""b" is read as
                // a"b.
                if (at >= text.size() || text[at] != '"') break;
                field += '"';
            }
            at = std::min(text.find_first_of(",\n", at), text.size());
        } else {
            size_t end = std::min(text.find_first_of(",\n", at), text.size());
            field = TrimEnd(text.substr(at, end - at));
            at = end;
        }
        rows.back().push_back(std::move(field));
        if (at >= text.size()) return rows;
        // A comma at the very end leads to one more round, so "a," gives two fields, the second
        // one empty.
        if (text[at++] == '\n') rows.emplace_back();
    }
}
