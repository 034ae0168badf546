#pragma once
#include "net/web/WebRequest.h"

// Fetches one file of the content server. Making it starts it; the result stands in the holder that the caller passed
// once GetProgress() is 1. Data files and textures are taken from the copy that an earlier run has stored. A data file
// that cannot be decoded is fetched once more; then, as after a request that was given up, the error page follows.
class ComNetFile : public NetFileBase {
public:
    static constexpr std::string_view BINARY_FILE_EXT = ".bytes";

    ComNetFile(std::shared_ptr<AssetBundleFile> file, const std::string& path, int32_t version);
    ComNetFile(std::shared_ptr<AssetBundleFile> file, const std::string& path, Hash128 hash);
    ComNetFile(std::shared_ptr<TextureDownloadFile> file, const std::string& path);
    ComNetFile(std::shared_ptr<BinaryDownloadFile> file, const std::string& path, bool local, bool retry_off);
    ComNetFile(std::shared_ptr<StringDownloadFile> file, const std::string& path, bool local, bool retry_off);
    ComNetFile(std::shared_ptr<FileDownloadFile> file, const std::string& path, const std::string& filepath);

    float GetProgress() const;                    // at most 0.9 until the result is there
    bool IsGivenUp() const { return m_GivenUp; }  // it will never be there
    void DeleteStoredCopy();                      // of a file whose content turned out to be damaged
    void ShowGauge();                             // the player sees how far it is (ui/GameUiLoadingMain.cpp)

    static std::string DataServerAddress();
    static std::string StoragePath();
    static std::string BannerAddress();
    static std::shared_ptr<Texture> MakeTextureFromRawData(ByteView data);  // none when the trailer does not fit
    static Bytes MakeRawDataFromTexture(const Texture& texture);
    static void RemoveStorageFiles(const std::string& path);
    static void RemoveAllStorageFiles();

protected:
    void DoResult() override;
    bool DoFailure() override;

private:
    void StartBundle();
    void StartData(bool retry_off);
    void Queue();
    static void Store(const std::string& path, ByteView bytes);
    static Bytes MakeRawData(int32_t width, int32_t height, const std::vector<Color32>& pixels);
    bool IsEncrypted() const;
    bool Decode(ByteView received);

    std::string m_StoragePath;  // empty: no copy is kept
    bool m_SuccessFg = false, m_GivenUp = false, m_Again = false;
};

// A plain text download.
class ComNetFileCsv : public NetFileBase {
public:
    ComNetFileCsv(std::shared_ptr<StringDownloadFile> file, const std::string& action);
    bool SuccessFg() const { return m_SuccessFg; }
    float GetProgress() const { return m_SuccessFg ? 1.0f : std::min(Progress(), 0.9f); }

protected:
    void DoResult() override { m_SuccessFg = true; }

private:
    bool m_SuccessFg = false;
};
