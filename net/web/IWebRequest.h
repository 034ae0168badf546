#pragma once
#include <array>

#include "engine/base/Base.h"
#include "engine/base/Bytes.h"

class AssetBundle;
class HttpTransfer;
class Texture;

using Hash128 = std::array<uint32_t, 4>;
struct HttpRequest;
struct WebParam {
    std::string mKey, mValue;
};

// One send of a request: a new one is made for every try. The request fills the fields, sends, and polls.
class IWebRequest {
public:
    virtual ~IWebRequest() = default;
    virtual void Send() = 0;
    virtual bool IsDone() const = 0;
    virtual bool IsLocal() const { return false; }  // it was on this device already: nothing was sent
    virtual float DownloadProgress() const { return 0; }
    virtual int64_t Received() const { return 0; }  // changes whenever bytes arrive, also without an announced length
    virtual std::string Text() const { return {}; }
    virtual ::Bytes Bytes() const { return {}; }
    virtual std::shared_ptr<::AssetBundle> AssetBundle() { return {}; }
    virtual std::shared_ptr<Texture> GetTexture() { return {}; }
    virtual std::string Error() const { return {}; }  // empty on success
    virtual bool IsHttpError() const { return false; }
    virtual bool IsNetworkError() const { return false; }
    virtual int32_t ResponseCode() const { return -1; }
    virtual void Retrycallback() {}  // before another try: throws a partly written file away
    virtual void Abort() = 0;

    bool IsAssetBundle() const { return type == 2; }
    bool IsTexture() const { return type == 3; }
    bool IsFile() const { return type == 7; }

    std::string url;
    int32_t type = 0;  // WebRequest::eAccessType
    std::vector<WebParam> param;
    bool isPost = false;
    int32_t assetBundleVersion = 0;
    Hash128 assetBundleHash{};
    std::string filepath;
};
using WebRequestBase = IWebRequest;

// Over HTTP.
class WebRequestEngine : public WebRequestBase {
public:
    ~WebRequestEngine() override;
    void Send() override;
    bool IsDone() const override;
    bool IsLocal() const override { return m_Bundle && !request; }
    float DownloadProgress() const override;
    int64_t Received() const override;
    std::string Text() const override;
    ::Bytes Bytes() const override;
    std::shared_ptr<::AssetBundle> AssetBundle() override;
    std::shared_ptr<Texture> GetTexture() override;
    std::string Error() const override;
    bool IsHttpError() const override;
    bool IsNetworkError() const override;
    int32_t ResponseCode() const override;
    void Retrycallback() override;
    void Abort() override;

    // A request with what holds for all of them: the proxy, the servers' keys, and nothing in the clear to foreign
    // hosts.
    static HttpRequest Prepare(const std::string& url);
    // To this machine, and to the boot address's host when that address is a plain one itself.
    static bool IsPlainAllowed(const std::string& url);

    // "http://host:port", empty = none; for every request.
    static inline std::string ProxyAddress;
    // Accepted public keys of the servers; empty = ordinary certificate checks only.
    static inline std::vector<std::string> Pins;

private:
    void Finish() const;
    Hash128 BundleHash() const;
    bool IsKept() const { return assetBundleVersion > 0 || assetBundleHash != Hash128{}; }
    std::shared_ptr<HttpTransfer> request;
    mutable std::string m_FileError;
    std::shared_ptr<::AssetBundle> m_Bundle;
    mutable bool m_Finished = false;
};
