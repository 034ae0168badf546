#include "assets/ComNetFile.h"

#include <fstream>

#include "assets/CryptoUtils.h"
#include "assets/UtilAssetBundle.h"
#include "data/messages/GameTextData.h"
#include "engine/base/File.h"
#include "engine/base/Path.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "engine/render/PictureWorkers.h"
#include "engine/render/Texture.h"
#include "framework/screen/ErrorPage.h"
#include "framework/screen/GameUpdateTypes.h"
#include "framework/sys/SystemManager.h"
#include "net/GameAddress.h"
#include "net/web/AssetBundleFile.h"
#include "net/web/WebRequestManager.h"

namespace {
using eBinLoadType = GameUpdateTypes::eBinLoadType;
constexpr int32_t FORMAT_RGBA32 = 4;
constexpr size_t TRAILER = 16;  // width, height, format and number of sizes, behind the pixels

// The size of a stored picture; none when its trailer does not fit.
std::optional<std::pair<int32_t, int32_t>> RawSize(int64_t bytes, const uint8_t* trailer) {
    int32_t numbers[4];
    std::memcpy(numbers, trailer, TRAILER);
    auto [width, height, format, sizes] = numbers;
    if (width <= 0 || height <= 0 || width > 16384 || height > 16384 || format != FORMAT_RGBA32 || sizes != 1 ||
        bytes != int64_t(width) * height * int64_t(sizeof(Color32)) + int64_t(TRAILER))
        return {};
    return std::pair(width, height);
}

// Its pixels are read beside the game, and again when nobody has shown it for a while.
TexturePtr StoredTexture(const std::string& path, const std::string& name) {
    uint8_t trailer[TRAILER];
    std::ifstream file(path, std::ios::binary);
    if (!file.seekg(-int64_t(TRAILER), std::ios::end) || !file.read(reinterpret_cast<char*>(trailer), TRAILER))
        return {};
    const auto size = RawSize(file.tellg(), trailer);
    if (!size) return {};
    return PictureWorkers::Make(
        size->first, size->second,
        [path, count = size_t(size->first) * size->second] {
            std::vector<Color32> pixels(count);
            if (!std::ifstream(path, std::ios::binary)
                     .read(reinterpret_cast<char*>(pixels.data()), std::streamsize(count * sizeof(Color32)))) {
                LogWarning("a stored picture has gone: " + path);
                return std::vector<Color32>();
            }
            return pixels;
        },
        name);
}

// Where the copy of an address is kept: its path behind the server's address. Nothing for any other address.
std::string StoredPath(const std::string& url) {
    for (auto& server : {ComNetFile::DataServerAddress(), ComNetFile::BannerAddress()}) {
        if (server.empty() || !url.starts_with(server)) continue;
        return SafePath(GameAddress::GetStoragePathSimple(), url.substr(server.size())).ValueOr({});
    }
    return "";
}

std::string WithoutScheme(const std::string& path) { return path.starts_with("file://") ? path.substr(7) : path; }
}  // namespace

std::string ComNetFile::DataServerAddress() { return GameAddress::GetDataServerAddress(0); }
std::string ComNetFile::StoragePath() { return GameAddress::GetStoragePath(); }
std::string ComNetFile::BannerAddress() { return GameAddress::GetDataAddress(); }

ComNetFile::ComNetFile(std::shared_ptr<AssetBundleFile> file, const std::string& path, int32_t version)
    : NetFileBase(std::move(file), path, version) {
    StartBundle();
}
ComNetFile::ComNetFile(std::shared_ptr<AssetBundleFile> file, const std::string& path, Hash128 hash)
    : NetFileBase(std::move(file), path, hash) {
    StartBundle();
}

ComNetFile::ComNetFile(std::shared_ptr<TextureDownloadFile> file, const std::string& path)
    : NetFileBase(std::move(file), path), m_StoragePath(StoredPath(path)) {
    if (!m_StoragePath.empty() && FileExists(m_StoragePath)) {
        mTextureDownloadFile->mTextureData =
            StoredTexture(m_StoragePath, std::string(WithoutExtension(FileName(path))));
        if (mTextureDownloadFile->mTextureData) {
            mIsThrough = m_SuccessFg = true;
            return;
        }
        DeleteStoredCopy();
    }
    Queue();
}

ComNetFile::ComNetFile(std::shared_ptr<BinaryDownloadFile> file, const std::string& path, bool, bool retry_off)
    : NetFileBase(std::move(file), path) {
    StartData(retry_off);
}
ComNetFile::ComNetFile(std::shared_ptr<StringDownloadFile> file, const std::string& path, bool, bool retry_off)
    : NetFileBase(std::move(file), path) {
    StartData(retry_off);
}

ComNetFile::ComNetFile(std::shared_ptr<FileDownloadFile> file, const std::string& path, const std::string& filepath)
    : NetFileBase(std::move(file), path, filepath) {
    std::string shipped = UtilAssetBundle::ShippedFile(path);
    if (shipped.empty()) {
        if (auto made = MakeFolder(std::string(FolderOf(filepath))); !made) LogWarning(made.Error());
        Queue();
        return;
    }
    mIsThrough = true;
    auto bytes = ReadFile(shipped);
    auto copied = bytes ? WriteFile(filepath, *bytes) : ::Result<void>(Failure{bytes.Error()});
    if (copied) {
        mFileDownloadFile->mDownloadFilePath = filepath;
        m_SuccessFg = true;
    } else {
        LogWarning(copied.Error());
        m_GivenUp = true;
    }
}

void ComNetFile::StartBundle() {
    std::string shipped = UtilAssetBundle::ShippedFile(mActionName);
    if (shipped.empty()) return Queue();
    mIsThrough = true;
    if (auto bytes = ReadFile(shipped))
        mAssetBundleFile->mAssetBundleData = AssetBundle::FromBytes(std::move(*bytes), shipped);
    else
        LogWarning(bytes.Error());
    (mAssetBundleFile->mAssetBundleData ? m_SuccessFg : m_GivenUp) = true;
}

void ComNetFile::StartData(bool retry_off) {
    if (SystemManager::BinaryEncryptFg) mActionName = Replace(mActionName, BINARY_FILE_EXT, "_conv.bytes");
    if (GameUpdateTypes::m_BinLoadType != eBinLoadType::DOWNLOAD_ONLY) m_StoragePath = StoredPath(mActionName);
    if (GameUpdateTypes::m_BinLoadType != eBinLoadType::ENCRYPT_DOWNLOAD && !m_StoragePath.empty() &&
        FileExists(m_StoragePath)) {
        auto stored = ReadFile(m_StoragePath);
        if (stored && Decode(*stored)) {
            mIsThrough = m_SuccessFg = true;
            return;
        }
        DeleteStoredCopy();
    }
    mRetryDialog = !retry_off;
    Queue();
}

void ComNetFile::Queue() {
    auto* manager = WebRequestManager::Instance();
    // Before the server has named the data's address nothing can be had.
    if (manager && Contains(mActionName, "://"))
        mTextureDownloadFile ? manager->RequestPicture(this) : manager->Request(this, WebRequestManager::BufferId::URL);
    else if (mTextureDownloadFile)
        mIsThrough = true, DoResult();
    else
        m_GivenUp = true;
}

float ComNetFile::GetProgress() const { return m_SuccessFg ? 1.0f : std::min(Progress(), 0.9f); }

bool ComNetFile::IsEncrypted() const {
    return SystemManager::BinaryEncryptFg && GameUpdateTypes::m_BinLoadType != eBinLoadType::DOWNLOAD_ONLY &&
           Contains(mActionName, "_conv.bytes");
}

bool ComNetFile::Decode(ByteView received) {
    ::Result<Bytes> bytes = IsEncrypted() ? CryptoUtils::GetByteData(received) : ::Result<Bytes>(received.Copy());
    if (!bytes) {
        LogError(std::string(FileName(mActionName)) + ": " + bytes.Error());
        return false;
    }
    if (mBinaryDownloadFile)
        mBinaryDownloadFile->mBinaryData = std::move(*bytes);
    else
        mStringDownloadFile->mStringData = ByteView(*bytes).Text(), mStringDownloadFile->mBinaryData.clear();
    return true;
}

void ComNetFile::Store(const std::string& path, ByteView bytes) {
    if (path.empty()) return;
    if (auto written = WriteFile(path, bytes); !written) LogWarning("no copy is kept: " + written.Error());
}

void ComNetFile::DoResult() {
    if (mTextureDownloadFile) {
        auto& texture = mTextureDownloadFile->mTextureData;
        if (!texture) texture = Texture::Error(), mTextureDownloadFile->mIsErrorTexture = true;
        if (!mTextureDownloadFile->mIsErrorTexture && !m_StoragePath.empty())
            PictureWorkers::Add([path = m_StoragePath, size = texture->Size(), pixels = texture->LaterPixels()] {
                Store(path, MakeRawData(int32_t(size.x), int32_t(size.y), pixels()));
            });
    } else if (mBinaryDownloadFile || mStringDownloadFile) {
        Bytes received = mBinaryDownloadFile ? std::move(mBinaryDownloadFile->mBinaryData)
                         : IsEncrypted()     ? std::move(mStringDownloadFile->mBinaryData)
                                             : ByteView(mStringDownloadFile->mStringData).Copy();
        if (!Decode(received)) {
            if (!std::exchange(m_Again, true)) return Queue();
            m_GivenUp = true;
            using Text = GameTextData::eTextNo;
            return ErrorPage::SetErrorPage(-5, GameTextData::GetTextData(Text::TITLE_DIALOG_ERROR_DATALOAD));
        }
        PictureWorkers::Add([path = m_StoragePath, received = std::move(received)] { Store(path, received); });
    }
    m_SuccessFg = true;
}

bool ComNetFile::DoFailure() {
    if (mTextureDownloadFile) return AnalyzeResult();
    m_GivenUp = true;
    return NetFileBase::DoFailure();
}

void ComNetFile::DeleteStoredCopy() {
    if (m_StoragePath.empty()) return;
    PictureWorkers::Wait();  // one may only be storing it
    (void)static_cast<bool>(DeleteFile(m_StoragePath));
}

TexturePtr ComNetFile::MakeTextureFromRawData(ByteView data) {
    if (data.size() < TRAILER) return nullptr;
    const size_t count = data.size() - TRAILER;
    const auto size = RawSize(int64_t(data.size()), data.data() + count);
    if (!size) return nullptr;
    ImageData image{size->first, size->second, std::vector<Color32>(count / sizeof(Color32))};
    std::memcpy(static_cast<void*>(image.pixels.data()), data.data(), count);
    return std::make_shared<Texture>(std::move(image));
}

Bytes ComNetFile::MakeRawDataFromTexture(const Texture& texture) {
    return MakeRawData(texture.Width(), texture.Height(), texture.Pixels());
}
Bytes ComNetFile::MakeRawData(int32_t width, int32_t height, const std::vector<Color32>& pixels) {
    const int32_t trailer[] = {width, height, FORMAT_RGBA32, 1};
    Bytes data(pixels.size() * sizeof(Color32) + TRAILER);
    std::memcpy(data.data(), pixels.data(), data.size() - TRAILER);
    std::memcpy(data.data() + data.size() - TRAILER, trailer, TRAILER);
    return data;
}

void ComNetFile::RemoveStorageFiles(const std::string& path) {
    PictureWorkers::Wait();  // one may be storing a picture there
    if (auto deleted = DeleteFolder(WithoutScheme(path)); !deleted) LogWarning(deleted.Error());
}
void ComNetFile::RemoveAllStorageFiles() { RemoveStorageFiles(GameAddress::GetStorageBasePath()); }

ComNetFileCsv::ComNetFileCsv(std::shared_ptr<StringDownloadFile> file, const std::string& action)
    : NetFileBase(std::move(file), action) {
    if (auto* manager = WebRequestManager::Instance()) manager->Request(this, WebRequestManager::BufferId::URL);
}
