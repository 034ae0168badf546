#pragma once
#include <deque>
#include <map>

#include "engine/base/Base.h"

class HttpTransfer;

// Fetches one file to a place of the caller's choice.
class WebInstaller : public Object {
public:
    ENUM(Status, Stop, Busy, Complete, Error);
    struct StatusInfo {
        Status status = Status::Stop;
        std::string error;
        int64_t receivedSize = 0;
    };
    void Install(const std::string& url, const std::string& destPath);
    void Stop();
    void Execute();  // one step
    const StatusInfo& GetStatusInfo() const { return m_Info; }

private:
    std::shared_ptr<HttpTransfer> m_Transfer;
    std::string m_DestPath;
    StatusInfo m_Info;
};

// Fetches any number of files, so many at a time.
class BatchWebInstaller {
public:
    ENUM(Status, Stop, Busy, Complete, ErrorOccured, ErrorStopped, StopProcessing);
    struct UrlAndDestPath {
        std::string url, destPath;
    };
    struct InstallContext {
        WebInstaller::StatusInfo statusInfo;
        std::optional<UrlAndDestPath> urlAndDestPath;
    };
    explicit BatchWebInstaller(int32_t installConcurrency);
    ~BatchWebInstaller() { Dispose(); }
    void Start();
    void Update();  // once a frame
    void Stop();    // what was being fetched is first in line again
    void Dispose();

    Status status = Status::Stop;
    std::deque<UrlAndDestPath> installQueue;
    std::vector<std::shared_ptr<InstallContext>> installContexts;

private:
    int32_t Review();  // how many have failed
    std::deque<Ptr<WebInstaller>> idleInstallers;
    std::vector<Ptr<WebInstaller>> busyInstallers;
    std::map<WebInstaller*, std::shared_ptr<InstallContext>> installerToContext;
    bool disposed = false;
};
