#include "game/DataFile.h"

#include "assets/ComNetFile.h"
#include "data/master/GameParamLoad.h"
#include "net/GameAddress.h"

DataFile::DataFile() = default;
DataFile::~DataFile() = default;

void DataFile::Start(Kind kind, const std::string& name) {
    Reset();
    m_Path = (kind == PARAM ? GameAddress::GetBinaryFilePath() : GameAddress::GetMessageFilePath()) + name + ".bytes";
    if (kind == MESSAGE || GameParamLoad::BinPackEnable()) m_Packed = GameParamLoad::GetBinPackBytes(name);
    if (!m_Packed) Download();
}
void DataFile::StartPack() {
    Reset();
    m_Path = GameAddress::GetBinaryFilePath() + "bin_pack.bytes";
    Download();
}
void DataFile::Download() {
    m_Packed.reset();
    m_BinaryFile = std::make_shared<BinaryDownloadFile>();
    m_NetFile = New<ComNetFile>(m_BinaryFile, m_Path, false, false);
}

float DataFile::GetProgress() const {
    if (m_Packed) return 1;
    return !m_NetFile ? 0 : m_NetFile->IsGivenUp() ? -1 : m_NetFile->GetProgress();
}
ByteView DataFile::GetBytes() const {
    return m_Packed ? *m_Packed : m_BinaryFile ? m_BinaryFile->mBinaryData : ByteView();
}

bool DataFile::FetchAgain() {
    // What is given up leads to the error page by itself.
    if (m_NetFile && m_NetFile->IsGivenUp()) return false;
    if (m_NetFile) m_NetFile->DeleteStoredCopy();
    if (m_Again) return false;
    m_Again = true;
    Download();
    return true;
}

void DataFile::Reset() {
    m_Path.clear();
    m_Packed.reset();
    m_NetFile = nullptr;
    m_BinaryFile = nullptr;
    m_Again = false;
}
