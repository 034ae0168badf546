#pragma once
#include <unordered_map>

#include "engine/base/Base.h"
#include "engine/base/Bytes.h"
#include "engine/base/TextArg.h"

// Labelled texts of one binary file: rows with a text for each column, read by label or by row. A missing label gives
// "!!!-label-!!!", so that it is seen on the screen.
class MessageBank : public Object {
public:
    int32_t columnCount = 1;
    int32_t count() const { return static_cast<int32_t>(m_Keys.size()) / columnCount; }

    void Setup(ByteView bytes);  // replaces the content; raises FormatError
    std::string GetMessageByLabel(const std::string& label, int32_t column = 0) const;
    std::optional<std::string> GetMessageOrNullByLabel(const std::string& label, int32_t column = 0) const;
    std::string GetMessageByIndex(int32_t index, int32_t column = 0) const;  // "" outside
    std::string GetMessageByLabelAdd(const std::string& label, const TextArgs& args) const;
    std::string GetMessageByIndexAdd(int32_t index, const TextArgs& args) const;
    const std::string& GetLabel(int32_t index) const {
        return m_Keys.at(static_cast<size_t>(index) * static_cast<size_t>(columnCount));
    }
    bool IsExist(const std::string& label, int32_t column = 0) const;
    static std::string MakeColumnLabel(const std::string& baseLabel, int32_t column);
    static std::string AddMessageSubstitution(std::string_view text1, const TextArgs& args) {
        return FillText(text1, args);
    }
    void Dispose();

private:
    static std::string MakeKey(const std::string& label, int32_t column);
    // Row by row, column by column; the dictionary's keys look into the first list.
    std::vector<std::string> m_Keys, m_Texts;
    std::unordered_map<std::string_view, size_t> m_Dictionary;
};
