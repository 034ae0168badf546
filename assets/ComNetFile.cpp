#include "assets/ComNetFile.h"

#include "assets/CryptoUtils.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"
#include "framework/net/WebRequestManager.h"
#include "framework/shell/GameUpdate.h"
#include "framework/sys/SystemManager.h"
#include "net/GameAddress.h"

namespace {
using eBinLoadType = GameUpdateTypes::eBinLoadType;
int32_t LoadType() {
    const GameUpdate* update = GameUpdate::Instance();
    return update ? update->BinLoadType() : eBinLoadType::ENCRYPT_DOWNLOAD_AND_STORAGE;
}

// Where the copy of an address is kept: its path behind the server's address. Nothing for any other address.
std::string StoredPath(const std::string& url) {
    for (auto& server : {ComNetFile::DataServerAddress(), ComNetFile::BannerAddress()}) {
        if (server.empty() || !url.starts_with(server)) continue;
        auto path = SafePath(GameAddress::GetStoragePathSimple(), url.substr(server.size()));
        return path ? *path : "";
    }
    return "";
}
}  // namespace

std::string ComNetFile::DataServerAddress() { return GameAddress::GetDataServerAddress(0); }
std::string ComNetFile::StoragePath() { return GameAddress::GetStoragePath(); }
std::string ComNetFile::BannerAddress() { return GameAddress::GetDataAddress(); }

ComNetFile::ComNetFile(std::shared_ptr<BinaryDownloadFile> file, const std::string& path, bool, bool retry_off)
    : NetFileBase(std::move(file), path) {
    Start(retry_off);
}
ComNetFile::ComNetFile(std::shared_ptr<StringDownloadFile> file, const std::string& path, bool, bool retry_off)
    : NetFileBase(std::move(file), path) {
    Start(retry_off);
}

void ComNetFile::Start(bool retry_off) {
    if (SystemManager::BinaryEncryptFg) mActionName = Replace(mActionName, BINARY_FILE_EXT, "_conv.bytes");
    if (LoadType() != eBinLoadType::DOWNLOAD_ONLY) m_StoragePath = StoredPath(mActionName);
    if (LoadType() != eBinLoadType::ENCRYPT_DOWNLOAD && !m_StoragePath.empty() && FileExists(m_StoragePath)) {
        auto stored = ReadFile(m_StoragePath);
        if (stored && Decode(*stored)) {
            mIsThrough = m_SuccessFg = true;
            return;
        }
        DeleteStoredCopy();
    }
    mRetryDialog = !retry_off;
    if (WebRequestManager::Instance()) WebRequestManager::Instance()->Request(this, WebRequestManager::BufferId::URL);
    else m_GivenUp = true;
}

float ComNetFile::GetProgress() const { return m_SuccessFg ? 1.0f : std::min(Progress(), 0.9f); }

bool ComNetFile::IsEncrypted() const { return SystemManager::BinaryEncryptFg && Contains(mActionName, "_conv.bytes"); }

bool ComNetFile::Decode(const Bytes& received) {
    ::Result<Bytes> bytes = IsEncrypted() ? CryptoUtils::GetByteData(received) : ::Result<Bytes>(received);
    if (!bytes) {
        LogError(std::string(FileName(mActionName)) + ": " + bytes.Error());
        return false;
    }
    if (mBinaryDownloadFile) mBinaryDownloadFile->mBinaryData = std::move(*bytes);
    else mStringDownloadFile->mStringData = ByteView(*bytes).Text(), mStringDownloadFile->mBinaryData.clear();
    return true;
}

void ComNetFile::DoResult() {
    const Bytes received = mBinaryDownloadFile ? mBinaryDownloadFile->mBinaryData
                           : IsEncrypted()     ? mStringDownloadFile->mBinaryData
                                               : ByteView(mStringDownloadFile->mStringData).Copy();
    if (!Decode(received)) {
        m_GivenUp = m_Damaged = true;
        return;
    }
    if (!m_StoragePath.empty())
        if (auto written = WriteFile(m_StoragePath, received); !written) LogWarning(written.Error());
    m_SuccessFg = true;
}

bool ComNetFile::DoFailure() {
    m_GivenUp = true;
    return NetFileBase::DoFailure();
}

void ComNetFile::DeleteStoredCopy() {
    if (!m_StoragePath.empty()) (void)static_cast<bool>(DeleteFile(m_StoragePath));
}
