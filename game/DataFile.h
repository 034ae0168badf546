#pragma once
#include "engine/base/Bytes.h"
#include "engine/base/Object.h"

class ComNetFile;
struct BinaryDownloadFile;

// One data file on its way into memory: from the pack when that holds it, else from the server or its stored copy.
class DataFile {
public:
    enum Kind { PARAM, MESSAGE };
    DataFile();
    ~DataFile();

    void Start(Kind kind, const std::string& name);  // without ".bytes"
    void StartPack();
    bool IsStarted() const { return !m_Path.empty(); }
    float GetProgress() const;  // 1 = the bytes are there, below 0 = they cannot be had
    ByteView GetBytes() const;
    std::shared_ptr<const void> Holder() const { return m_BinaryFile; }  // keeps downloaded bytes where they are
    // The content is no good: forgets the stored copy and fetches the file once more. False when that was done already.
    bool FetchAgain();
    void Reset();

private:
    void Download();
    std::string m_Path;
    std::optional<ByteView> m_Packed;
    Ptr<ComNetFile> m_NetFile;
    std::shared_ptr<BinaryDownloadFile> m_BinaryFile;
    bool m_Again = false;
};
