#include "data/source/MasterSource.h"

#include <map>
#include <set>

#include "battle/core/BtlMasterNames.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "framework/util/CsvReader.h"

namespace {
std::string Read(const std::string& file) {
    auto text = ReadTextFile(file);
    if (!text) throw FormatError(text.Error());
    return *text;
}
std::string WithLineFeeds(std::string_view text) { return Replace(text, "\\n", "\n"); }

struct Writer {
    Bytes bytes;
    void Int32(size_t value) {
        for (int shift = 0; shift < 32; shift += 8) bytes.push_back(static_cast<uint8_t>(value >> shift));
    }
    void Append(ByteView more) { bytes.insert(bytes.end(), more.begin(), more.end()); }
    void Sized(ByteView more) { Int32(more.size()), Append(more); }
};

// "A_{X,Y}_{1..3}" is A_X_1, A_X_2 and so on; the last braces count fastest.
std::vector<std::string> Expand(const std::string& word) {
    const size_t open = word.find('{'), close = word.find('}');
    if (open == word.npos || close == word.npos) return {word};
    std::vector<std::string> parts = Split(std::string_view(word).substr(open + 1, close - open - 1), ','), all;
    if (auto range = Split(parts[0], ".."); range.size() == 2) {
        parts.clear();
        for (int32_t i = ParseInt(range[0], 0); i <= ParseInt(range[1], -1); ++i) parts.push_back(ToText(i));
    }
    for (auto& part : parts)
        for (auto& rest : Expand(word.substr(close + 1))) all.push_back(word.substr(0, open) + part + rest);
    return all;
}

// NAME:ENUMERATION=DEFAULT|FORM, all but the name at will.
struct Column {
    std::string name, enumeration, other, form;
    explicit Column(const std::string& word) : name(word) {
        for (auto [mark, part] : {std::pair{'|', &form}, {'=', &other}, {':', &enumeration}})
            if (size_t at = name.find(mark); at != name.npos) *part = name.substr(at + 1), name.resize(at);
    }
};

class Source {
public:
    explicit Source(std::string folder) : m_Folder(std::move(folder)) {}

    std::vector<MasterSource::File> Build() {
        const std::string file = JoinPath(m_Folder, "tables.txt"), text = Read(file);
        std::vector<std::vector<std::string>> lines;
        for (auto line : Lines(text)) {
            if (line.empty() || line[0] == '#') continue;
            if (line[0] != ' ') lines.emplace_back();
            for (auto& word : Split(line, ' '))
                if (!word.empty()) lines.back().push_back(word);
        }
        std::vector<MasterSource::File> entries;
        for (auto& words : lines) {
            m_Where = file + ", " + words[0] + (words.size() > 1 ? " " + words[1] : "");
            const bool alone = words[0] == "alone";
            if (alone) words.erase(words.begin());
            if (words[0] == "value")
                AddValues(words);
            else if (words.size() < 3)
                Fail("words are missing");
            else
                entries.push_back({words[1] + ".bytes", Table(words), alone, Columns(words)});
        }
        for (auto& [name, sheet] : m_Sheets)
            for (auto& column : sheet.columns)
                if (!sheet.used.contains(column) && column != "NOTE")
                    throw FormatError(sheet.file + ": nothing uses the column " + column);
        for (auto& bank : ListFiles(JoinPath(m_Folder, "messages")))
            entries.push_back(
                {std::string(FileName(WithoutExtension(bank))) + ".bytes", MasterSource::BuildBank(Read(bank), bank)});
        return entries;
    }

private:
    struct Sheet {
        std::string file;
        std::vector<std::string> columns;
        std::set<std::string> used;
        CsvReader::Rows rows;
    };

    [[noreturn]] void Fail(const std::string& why) const { throw FormatError(m_Where + ": " + why); }

    void AddValues(const std::vector<std::string>& words) {
        for (size_t i = 1; i < words.size(); ++i) {
            Column value(words[i]);
            auto number = ParseInt(value.other);
            if (!number || !m_Values.emplace(value.name, *number).second) Fail(words[i] + " is no new value");
        }
    }
    int32_t Number(const std::string& text, const std::string& enumeration = {}) const {
        if (text.empty()) return 0;
        if (auto number = ParseInt(text)) return *number;
        if (auto number = GetMasterNumber(enumeration, text)) return *number;
        auto value = m_Values.find(text);
        if (value == m_Values.end()) Fail("\"" + text + "\" is neither a number nor a value's name");
        return value->second;
    }

    Sheet& Load(const std::string& name) {
        auto [found, isNew] = m_Sheets.try_emplace(name);
        Sheet& sheet = found->second;
        if (!isNew) return sheet;
        sheet.file = JoinPath(m_Folder, "tables/" + name + ".csv");
        sheet.rows = CsvReader::CsvToArrayList(Read(sheet.file));
        if (!sheet.rows.empty()) sheet.columns = sheet.rows[0], sheet.rows.erase(sheet.rows.begin());
        std::erase_if(sheet.rows, [](auto& row) { return row.size() == 1 && row[0].empty(); });
        // The last columns may be optional: "NAME?".
        size_t needed = sheet.columns.size();
        while (needed > 0 && sheet.columns[needed - 1].ends_with('?')) sheet.columns[--needed].pop_back();
        for (size_t i = 0; i < sheet.rows.size(); ++i)
            if (sheet.rows[i].size() >= needed && sheet.rows[i].size() <= sheet.columns.size())
                sheet.rows[i].resize(sheet.columns.size());
            else
                throw FormatError(sheet.file + ", row " + ToText(static_cast<int32_t>(i + 2)) + ": " +
                                  ToText(static_cast<int32_t>(sheet.rows[i].size())) + " cells, the head has " +
                                  ToText(static_cast<int32_t>(sheet.columns.size())));
        return sheet;
    }

    static std::vector<std::string> Columns(const std::vector<std::string>& words) {
        std::vector<std::string> names;
        if (words[0] != "int" && words[0] != "cells") return names;
        for (size_t i = 3; i < words.size(); ++i)
            for (auto& word : Expand(words[i])) names.push_back(Column(word).name);
        return names;
    }

    Bytes Table(const std::vector<std::string>& words) {
        const std::string kind = words[0];
        if (kind == "raw") return ByteView("\n" + Read(JoinPath(m_Folder, "tables/" + words[2]))).Copy();
        std::vector<Column> columns;
        for (size_t i = 3; i < words.size(); ++i)
            for (auto& word : Expand(words[i])) columns.emplace_back(word);
        // "-" has no rows yet.
        static const CsvReader::Rows none;
        Sheet* sheet = words[2] == "-" ? nullptr : &Load(words[2]);
        std::vector<size_t> places;
        for (auto& column : columns) {
            size_t place = SIZE_MAX;
            if (sheet) {
                auto found = std::find(sheet->columns.begin(), sheet->columns.end(), column.name);
                if (found != sheet->columns.end()) place = static_cast<size_t>(found - sheet->columns.begin());
                sheet->used.insert(column.name);
            }
            places.push_back(place);
        }
        const CsvReader::Rows& rows = sheet ? sheet->rows : none;
        const std::string where = m_Where;
        auto cell = [&](size_t row, size_t column) {
            m_Where = where + ", " + words[2] + ".csv, row " + ToText(static_cast<int32_t>(row + 2)) + ", " +
                      columns[column].name;
            const std::string& text = places[column] == SIZE_MAX ? columns[column].other : rows[row][places[column]];
            return text.empty() ? columns[column].other : text;
        };

        if (kind == "text" || kind == "text0" || kind == "named") {
            std::string text = words[1] + "\n" + ToText(static_cast<int32_t>(rows.size()) - (kind == "text0")) + "\n";
            for (size_t row = 0; row < rows.size(); ++row)
                for (size_t column = 0; column < columns.size(); ++column)
                    text += kind == "named" ? cell(row, column) + "\n" : Lined(cell(row, column), columns[column].form);
            return ByteView(text).Copy();
        }
        std::vector<int32_t> cells;
        size_t header = rows.size();
        if (kind == "slots") {  // the first two columns are a place and what stands there
            cells.resize(static_cast<size_t>(Number(columns[0].other)));
            for (size_t row = 0; row < rows.size(); ++row) {
                const int32_t slot = Number(cell(row, 0), columns[0].enumeration);
                if (slot < 0 || slot >= static_cast<int32_t>(cells.size())) Fail("there is no such place");
                cells[static_cast<size_t>(slot)] = Number(cell(row, 1));
            }
            header = cells.size();
        } else if (kind == "int" || kind == "cells") {
            for (size_t row = 0; row < rows.size(); ++row)
                for (size_t column = 0; column < columns.size(); ++column)
                    cells.push_back(Number(cell(row, column), columns[column].enumeration));
            if (kind == "cells") header = cells.size();
        } else {
            Fail("there is no such kind");
        }
        m_Where = where;
        Writer writer;
        writer.Int32(header);
        for (int32_t value : cells) writer.Int32(static_cast<uint32_t>(value));
        return writer.bytes;
    }

    std::string Lined(const std::string& text, const std::string& form) const {
        if (form.empty()) {
            if (Contains(text, "\n") || Contains(text, "\\n")) Fail("this text must be one line");
            return text + "\n";
        }
        if (form == "number") return ToText(Number(text)) + "\n";
        const std::string lines = WithLineFeeds(text);
        const auto count = static_cast<int32_t>(std::count(lines.begin(), lines.end(), '\n')) + 1;
        if (form == "group") return text.empty() ? "0\n" : ToText(count) + "\n" + lines + "\n";
        if (form == "block") return ToText(count) + "\n" + lines + "\n";
        // Its reader drops the first line feed.
        if (form == "flag") return ToText(count + (count > 1)) + "\n" + (count > 1 ? "\n" : "") + lines + "\n";
        Fail("there is no form " + form);
    }

    std::string m_Folder, m_Where;
    std::map<std::string, int32_t> m_Values;
    std::map<std::string, Sheet> m_Sheets;
};
}  // namespace

std::vector<MasterSource::File> MasterSource::Build(const std::string& folder) { return Source(folder).Build(); }

Bytes MasterSource::Pack(const std::vector<MasterSource::File>& entries) {
    Writer writer;
    writer.Int32(0);
    writer.Int32(static_cast<size_t>(std::ranges::count(entries, false, &File::alone)));
    for (auto& entry : entries)
        if (!entry.alone) writer.Sized(entry.name), writer.Sized(entry.data);
    return writer.bytes;
}

Bytes MasterSource::BuildBank(std::string_view text, const std::string& file) {
    struct Message {
        std::string label, text;
    };
    std::vector<Message> messages;
    int32_t lineNumber = 0, first = 0, last = -1;
    std::vector<std::string> repeated;
    bool repeats = false;
    auto fail = [&](const std::string& why) { throw FormatError(file + ", line " + ToText(lineNumber) + ": " + why); };
    auto fill = [&](int32_t count) {
        if (count < static_cast<int32_t>(messages.size())) fail("number " + ToText(count) + " is taken");
        while (static_cast<int32_t>(messages.size()) < count) {
            const auto number = static_cast<int32_t>(messages.size());
            messages.push_back({"No_" + ToTextPadded(number, 4), "［" + ToText(number) + "］"});
        }
    };
    auto add = [&](const std::string& line) {
        const size_t colon = line.find(':');
        if (colon == line.npos) fail("a colon is missing");
        std::string label = line.substr(0, colon);
        if (size_t space = label.find(' '); space != label.npos) {
            auto number = ParseInt(std::string_view(label).substr(0, space));
            if (!number) fail("this is no number");
            fill(*number);
            label = label.substr(space + 1);
        }
        if (label.empty()) label = "No_" + ToTextPadded(static_cast<int64_t>(messages.size()), 4);
        const std::string value = line.substr(std::min(line.size(), colon + 2));
        messages.push_back({label, value.empty() ? "［" + label + "］" : WithLineFeeds(value)});
    };
    for (auto view : Lines(text)) {
        ++lineNumber;
        const std::string line(view);
        const auto words = Split(line, ' ');
        if (line.empty() || line[0] == '#') continue;
        if (words[0] == "total" && words.size() == 2) {
            fill(ParseInt(words[1], 0));
        } else if (words[0] == "each" && words.size() == 3) {
            repeats = true, first = ParseInt(words[1], 0), last = ParseInt(words[2], -1);
        } else if (line == "end") {
            for (int32_t i = first; i <= last; ++i)
                for (auto& one : repeated) add(Replace(Replace(one, "@@@@", ToTextPadded(i, 4)), "@", ToText(i)));
            repeated.clear(), repeats = false;
        } else if (repeats) {
            repeated.push_back(line);
        } else {
            add(line);
        }
    }
    if (repeats) fail("\"end\" is missing");

    Writer head;
    head.Int32(messages.size()), head.Int32(1), head.Int32(0), head.Int32(0);
    Bytes texts;
    const size_t start = 16 + 16 * messages.size();
    for (auto& message : messages)
        for (auto* part : {&message.text, &message.label}) {
            const Bytes units = Encode(*part, Encoding::Utf16);
            head.Int32(start + texts.size()), head.Int32(units.size());
            texts.insert(texts.end(), units.begin(), units.end());
        }
    head.Append(texts);
    return head.bytes;
}
