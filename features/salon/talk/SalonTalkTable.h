#pragma once
#include "engine/base/Base.h"

class ComNetFile;
struct BinaryDownloadFile;
struct StringDownloadFile;

// A table of the salon as the content server keeps it: one file of numbers and one of texts, so many of each a row.
class SalonTalkTable {
public:
    class Row {
    public:
        int32_t operator[](int32_t column) const { return m_Numbers[column]; }
        const std::string& Text(int32_t column) const { return m_Texts[column]; }

    private:
        friend class SalonTalkTable;
        Row(const int32_t* numbers, const std::string* texts) : m_Numbers(numbers), m_Texts(texts) {}
        const int32_t* m_Numbers;
        const std::string* m_Texts;
    };

    int32_t m_RowCount = 0;
    std::vector<int32_t> m_Numbers;
    std::vector<std::string> m_Texts;

    // A row that the files promise but do not hold ends the table.
    std::vector<Row> Rows(size_t numbers, size_t texts) const;
    // The records of one hostess, in the file's order. A record says how its rows look: eInt, eStr and HOSTESS_ID.
    template <class T>
    std::vector<T> Records(int32_t hostessId = -1) const {
        std::vector<T> records;
        for (auto& row : Rows(T::eInt::NUM, T::eStr::NUM))
            if (T::HOSTESS_ID < 0 || row[T::HOSTESS_ID] == hostessId) records.emplace_back(row);
        return records;
    }
};

// Fetches the salon's tables, one at a time.
class SalonTalkFiles {
public:
    SalonTalkFiles();
    ~SalonTalkFiles();
    void Fetch(const std::string& stem);
    bool IsReady() const;  // never, when it cannot be had: then the error page comes
    SalonTalkTable Read() const;

private:
    std::shared_ptr<BinaryDownloadFile> m_BinaryFile;
    std::shared_ptr<StringDownloadFile> m_StringFile;
    Ptr<ComNetFile> m_NetFileInt, m_NetFileStr;
};
