#include "features/salon/talk/SalonTalkTable.h"

#include "assets/ComNetFile.h"
#include "engine/base/Log.h"
#include "features/salon/talk/SalonFormLecture.h"
#include "net/GameAddress.h"

std::vector<SalonTalkTable::Row> SalonTalkTable::Rows(size_t numbers, size_t texts) const {
    std::vector<Row> rows;
    for (size_t i = 0; i < static_cast<size_t>(std::max(m_RowCount, 0)); ++i) {
        if ((i + 1) * numbers > m_Numbers.size() || (i + 1) * texts > m_Texts.size()) {
            LogError("a table of the salon ends in row " + std::to_string(i));
            break;
        }
        rows.push_back(Row(m_Numbers.data() + i * numbers, m_Texts.data() + i * texts));
    }
    return rows;
}

SalonTalkFiles::SalonTalkFiles()
    : m_BinaryFile(std::make_shared<BinaryDownloadFile>()), m_StringFile(std::make_shared<StringDownloadFile>()) {}
SalonTalkFiles::~SalonTalkFiles() = default;

void SalonTalkFiles::Fetch(const std::string& stem) {
    const std::string path = GameAddress::GetBinaryFilePath() + stem;
    m_NetFileInt = New<ComNetFile>(m_BinaryFile, path + "_int.bytes", false, false);
    m_NetFileStr = New<ComNetFile>(m_StringFile, path + "_string.bytes", false, false);
}
bool SalonTalkFiles::IsReady() const {
    return m_NetFileInt && m_NetFileStr && m_NetFileInt->GetProgress() >= 1 && m_NetFileStr->GetProgress() >= 1;
}
SalonTalkTable SalonTalkFiles::Read() const {
    SalonTalkTable table;
    table.m_RowCount = SalonFormLecture::SetParamInt(*m_BinaryFile, table.m_Numbers);
    SalonFormLecture::SetParamString(*m_StringFile, table.m_Texts);
    return table;
}
