#pragma once
#include "framework/net/WebRequest.h"

// Fetches one data file of the content server, or takes the copy that an earlier run has stored. Making it starts it;
// the result stands in the file that the caller passed once GetProgress() is 1.
class ComNetFile : public NetFileBase {
public:
    static constexpr std::string_view BINARY_FILE_EXT = ".bytes";

    ComNetFile(std::shared_ptr<BinaryDownloadFile> file, const std::string& path, bool local, bool retry_off);
    ComNetFile(std::shared_ptr<StringDownloadFile> file, const std::string& path, bool local, bool retry_off);

    float GetProgress() const;  // at most 0.9 until the result is there
    bool IsGivenUp() const { return m_GivenUp; }  // it will not come ...
    bool IsDamaged() const { return m_Damaged; }  // ... because what came could not be decoded
    void DeleteStoredCopy();    // of a file whose content turned out to be damaged

    static std::string DataServerAddress();
    static std::string StoragePath();
    static std::string BannerAddress();

protected:
    void DoResult() override;
    bool DoFailure() override;

private:
    void Start(bool retry_off);
    bool IsEncrypted() const;
    bool Decode(const Bytes& received);

    std::string m_StoragePath;  // empty: no copy is kept
    bool m_SuccessFg = false, m_GivenUp = false, m_Damaged = false;
};
