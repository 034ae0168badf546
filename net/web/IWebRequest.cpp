#include "net/web/IWebRequest.h"

#include "engine/base/File.h"
#include "engine/http/HttpClient.h"
#include "engine/http/WebAddress.h"
#include "engine/render/Texture.h"
#include "engine/scene/AssetBundle.h"
#include "net/GameAddress.h"

namespace {
std::string HostOf(const std::string& url) {
    const auto address = WebAddress::Parse(url);
    return address ? address->host : "no web address";
}
}  // namespace

WebRequestEngine::~WebRequestEngine() {
    if (request && IsFile()) Retrycallback();
}

bool WebRequestEngine::IsPlainAllowed(const std::string& url) {
    const auto address = WebAddress::Parse(url), boot = WebAddress::Parse(GameAddress::GetBootUrl());
    return address && (address->IsThisMachine() || (boot && !boot->IsSecure() && address->host == boot->host));
}
HttpRequest WebRequestEngine::Prepare(const std::string& url) {
    HttpRequest sent;
    sent.url = url;
    sent.proxy = ProxyAddress;
    sent.pins = Pins;
    sent.plain = IsPlainAllowed(url);
    if (!sent.plain && url.starts_with("http://")) LogWarning("nothing is sent in the clear to " + HostOf(url));
    return sent;
}

Hash128 WebRequestEngine::BundleHash() const {
    return assetBundleVersion > 0 ? Hash128{0, 0, 0, static_cast<uint32_t>(assetBundleVersion)} : assetBundleHash;
}

void WebRequestEngine::Send() {
    if (IsAssetBundle() && IsKept()) {
        if (auto kept = BundleCache::Find(url, BundleHash()))
            m_Bundle = ::AssetBundle::FromBytes(std::move(*kept), url);
        if (m_Bundle) return;
    }
    HttpRequest sent = Prepare(url);
    sent.post = isPost;
    if (isPost)
        for (auto& [key, value] : param) sent.form.emplace_back(key, value);
    sent.headers = {"x-goog-downcase-all-headers: x"};
    // Files of the device are read by loads only, never by a command or into another file.
    sent.allowFile = type >= 2 && !IsFile() && url.starts_with("file://");
    if (IsFile()) sent.filePath = filepath + "_dl";
    m_Finished = false;
    m_FileError.clear();
    request = StartHttp(std::move(sent));
}

// A file gets its name only once it is whole; one that is there already stays.
void WebRequestEngine::Finish() const {
    if (std::exchange(m_Finished, true)) return;
    if (request->IsNetworkError()) LogWarning(HostOf(url) + ": " + request->Error());
    if (!IsFile() || !request->Error().empty()) return;
    if (request->Status() / 100 != 2 || (request->Length() >= 0 && request->Received() != request->Length())) {
        m_FileError = "the file did not arrive whole";
    } else if (!FileExists(filepath)) {
        if (auto moved = MoveFile(filepath + "_dl", filepath); !moved) m_FileError = moved.Error();
    }
}

bool WebRequestEngine::IsDone() const {
    if (m_Bundle) return true;
    if (!request || !request->IsDone()) return false;
    Finish();
    return true;
}

float WebRequestEngine::DownloadProgress() const {
    return m_Bundle ? 1 : request ? static_cast<float>(request->Progress()) : 0;
}
int64_t WebRequestEngine::Received() const { return request ? request->Received() : 0; }
std::string WebRequestEngine::Text() const { return request ? request->Body() : std::string(); }

Bytes WebRequestEngine::Bytes() const { return request ? ByteView(request->Body()).Copy() : ::Bytes(); }

std::shared_ptr<AssetBundle> WebRequestEngine::AssetBundle() {
    if (m_Bundle || !IsAssetBundle() || !IsDone() || !request->Error().empty()) return m_Bundle;
    const std::shared_ptr<const std::string> body(request, &request->Body());
    m_Bundle = ::AssetBundle::Over(*body, url, body);
    if (m_Bundle && IsKept()) BundleCache::Store(url, BundleHash(), body);
    return m_Bundle;
}

std::shared_ptr<Texture> WebRequestEngine::GetTexture() {
    if (!IsTexture() || !request) return {};
    if (IsHttpError()) return ::Texture::Error();
    return request->Body().empty() ? nullptr : ::Texture::FromBytes(ByteView(request->Body()), url);
}

std::string WebRequestEngine::Error() const {
    if (m_Bundle || !IsDone()) return {};
    return request->Error().empty() ? m_FileError : request->Error();
}

bool WebRequestEngine::IsHttpError() const { return request && request->IsHttpError(); }
bool WebRequestEngine::IsNetworkError() const { return request && request->IsNetworkError(); }
int32_t WebRequestEngine::ResponseCode() const { return request ? request->Status() : -1; }

void WebRequestEngine::Retrycallback() {
    if (!IsFile()) return;
    request.reset();
    (void)DeleteFile(filepath + "_dl");
}

void WebRequestEngine::Abort() {
    if (request) request->Abort();
}
