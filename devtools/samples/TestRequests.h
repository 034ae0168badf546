#pragma once
#include "net/web/NetBase.h"
#include "net/web/WebRequestManager.h"

// Requests outside the game's commands. The downloads are queued as soon as they are made; what they bring stands in
// the holder that they were given.

class NetTestWebRequest : public NetBase {
public:
    using NetBase::NetBase;
    void SetRequest() {
        AddParam("param1", "1");
        AddParam("param2", "3");
        WebRequestManager::Instance()->Request(this, WebRequestManager::BufferId::URL);
    }

protected:
    void DoResult() override {}
};

template <class File>
class NetTestDownload : public NetFileBase {
public:
    template <class... Version>
    NetTestDownload(std::shared_ptr<File> file, std::string action, Version... version)
        : NetFileBase(std::move(file), std::move(action), version...) {
        WebRequestManager::Instance()->Request(this, WebRequestManager::BufferId::URL);
    }

protected:
    void DoResult() override {}
};
class NetTestAssetBundleRequest : public NetTestDownload<AssetBundleFile> {
public:
    NetTestAssetBundleRequest(std::shared_ptr<AssetBundleFile> file, std::string action, int32_t version)
        : NetTestDownload(std::move(file), std::move(action), version) {}
    void Wait(const std::string& /*label*/) {}
};
using NetTestTextureDownloadRequest = NetTestDownload<TextureDownloadFile>;
using NetTestBinaryDownloadRequest = NetTestDownload<BinaryDownloadFile>;
using NetTestStringDownloadRequest = NetTestDownload<StringDownloadFile>;
using SampleFileSaveBinaryDownloadRequest = NetTestBinaryDownloadRequest;

class SampleMessageDownloadRequest : public NetTestBinaryDownloadRequest {
public:
    using NetTestDownload::NetTestDownload;
    bool DownloadFg() const { return m_DownloadFg; }

protected:
    void DoResult() override { m_DownloadFg = true; }

private:
    bool m_DownloadFg = false;
};
