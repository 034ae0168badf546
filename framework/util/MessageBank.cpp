#include "framework/util/MessageBank.h"

#include "engine/base/Number.h"
#include "engine/base/Reader.h"
#include "framework/util/MessageManager.h"

void MessageBank::Setup(ByteView bytes) {
    Dispose();
    Reader reader(bytes, "message bank");
    int64_t rows = reader.Int32("row count");
    columnCount = std::max(reader.Int32("column count"), 1);
    if (rows <= 0) return;
    reader.Seek(16, "header");
    int64_t size = (int64_t(columnCount) + 1) * 8;
    if (rows > static_cast<int64_t>(reader.Left()) / size) reader.Fail("row count", "is larger than the file");

    auto text = [&](int64_t at, std::string_view value) {
        reader.Seek(at, value);
        int32_t offset = reader.Int32(value), length = reader.Int32(value);
        reader.Seek(offset, value);
        return reader.Utf16(length, value);
    };
    const auto cells = static_cast<size_t>(rows * columnCount);
    m_Keys.reserve(cells), m_Texts.reserve(cells), m_Dictionary.reserve(cells);
    auto add = [&](std::string key, int64_t at) {
        if (m_Dictionary.contains(key)) throw FormatError("MessageBank.Setup : label[" + key + "] is already exist");
        m_Texts.push_back(text(at, "text"));
        m_Dictionary.emplace(m_Keys.emplace_back(std::move(key)), m_Texts.size() - 1);
    };
    for (int64_t row = 0; row < rows; ++row) {
        reader.Record("row", row);
        const std::string label = text(16 + row * size + int64_t(columnCount) * 8, "label");
        for (int32_t column = 0; column < columnCount; ++column)
            add(MakeKey(label, column), 16 + row * size + int64_t(column) * 8);
    }
}

std::string MessageBank::MakeColumnLabel(const std::string& baseLabel, int32_t column) {
    return baseLabel + "_c" + ToTextPadded(column, 4);
}

std::string MessageBank::MakeKey(const std::string& label, int32_t column) {
    return column > 0 ? MakeColumnLabel(label, column) : label;
}

std::optional<std::string> MessageBank::GetMessageOrNullByLabel(const std::string& label, int32_t column) const {
    auto found = m_Dictionary.find(MakeKey(label, column));
    return found == m_Dictionary.end() ? std::nullopt : std::optional(m_Texts[found->second]);
}

std::string MessageBank::GetMessageByLabel(const std::string& label, int32_t column) const {
    auto text = GetMessageOrNullByLabel(label, column);
    return text ? *text : "!!!-" + MakeKey(label, column) + "-!!!";
}

std::string MessageBank::GetMessageByIndex(int32_t index, int32_t column) const {
    if (index < 0 || index >= count()) return {};
    if (column == 0) return m_Texts[static_cast<size_t>(index) * static_cast<size_t>(columnCount)];
    return GetMessageByLabel(GetLabel(index), column);
}

std::string MessageBank::GetMessageByLabelAdd(const std::string& label, const TextArgs& args) const {
    return FillText(GetMessageByLabel(label), args);
}
std::string MessageBank::GetMessageByIndexAdd(int32_t index, const TextArgs& args) const {
    return FillText(GetMessageByIndex(index), args);
}

bool MessageBank::IsExist(const std::string& label, int32_t column) const {
    return m_Dictionary.contains(MakeKey(label, column));
}

void MessageBank::Dispose() {
    m_Dictionary.clear();
    m_Keys.clear();
    m_Texts.clear();
}

MessageBank* MessageManager::RegisterBank(const std::string& bankName, ByteView bytes, bool over) {
    if (!over && IsExistBank(bankName)) return nullptr;
    auto bank = New<MessageBank>();
    bank->Setup(bytes);
    ReleaseBank(bankName);
    return msgBankDic[bankName] = bank;
}

void MessageManager::ReleaseBank(const std::string& bankName) {
    auto found = msgBankDic.find(bankName);
    if (found == msgBankDic.end()) return;
    found->second->Dispose();
    msgBankDic.erase(found);
}

MessageBank* MessageManager::GetBank(const std::string& bankName) const {
    auto found = msgBankDic.find(bankName);
    if (found == msgBankDic.end()) throw std::runtime_error("MessageManager.GetBank : [" + bankName + "] is not exist");
    return found->second;
}

void MessageManager::Dispose() {
    for (auto& [name, bank] : msgBankDic) bank->Dispose();
    msgBankDic.clear();
}
