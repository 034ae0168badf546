#include "net/web/WebRequest.h"

#include "data/UtilSave.h"
#include "engine/base/Clock.h"
#include "framework/sys/SystemManager.h"
#include "net/web/AssetBundleFile.h"
#include "net/web/NetBase.h"
#include "net/web/WebRequestManager.h"
#include "net/web/WebSocketExtention.h"

namespace {
WebRequest::Factory g_Factory;
}

WebRequest::~WebRequest() = default;

void WebRequest::SetFactory(Factory make) { g_Factory = std::move(make); }

std::unique_ptr<IWebRequest> WebRequest::CreateRequest(const std::string& url) {
    std::unique_ptr<IWebRequest> request = g_Factory ? g_Factory() : std::make_unique<WebRequestEngine>();
    request->url = url;
    return request;
}

void WebRequest::Dispose() {
    ClearParam();
    mRequest.reset();
    DoDispose();
}

void WebRequest::ClearParam() {
    mParams.clear();
    mRetryParams.clear();
}

void WebRequest::InsertParam(int32_t index, std::string key, std::string value) {
    auto place = std::clamp<ptrdiff_t>(index, 0, std::ssize(mParams));
    mParams.insert(mParams.begin() + place, {std::move(key), std::move(value)});
}

void WebRequest::SetUrl(std::string url) {
    mUrl = std::move(url);
    mAssetBundleVerNo = -2;
}

void WebRequest::SetAssetBundleUrl(std::string url) {
    mUrl = std::move(url);
    mAssetBundleVerNo = std::max(mAssetBundleVerNo, -1);
}

void WebRequest::Request() {
    mState = State::Accessing;
    mIsCompleted = false;
    m_LastProgress = 0;
    m_LastReceived = 0;
    if (mIsThrough) return;
    if (mEmulation)
        mEmulationStartTime = Clock::GameSeconds();
    else
        DoRequest();
}

void WebRequest::DoRequest() {
    if (mAccessType == eAccessType::WebSocket) {
        auto request = std::make_unique<WebRequestWebSocket>();
        request->m_SendMsg = WebRequestWebSocket::Message(mParams);
        mRequest = std::move(request);
    } else {
        mRequest = CreateRequest(mUrl);
    }
    mRequest->type = mAccessType;
    switch (mAccessType) {
        case eAccessType::Assetbundle:
            mRequest->assetBundleVersion = mAssetBundleVerNo;
            mRequest->assetBundleHash = mAssetBundleHash;
            break;
        case eAccessType::Texture:
        case eAccessType::WebSocket:
            break;
        case eAccessType::Binary:
        case eAccessType::String:
        case eAccessType::File:
            mRequest->filepath = mFilePath;
            break;
        default:
            mRequest->param = mRetryFlg ? mRetryParams : mParams;
            mRequest->isPost = !mRequest->param.empty();
    }
    mRequest->Send();
}

bool WebRequest::IsDone() const {
    if (mIsThrough) return true;
    if (mEmulation) return Clock::GameSeconds() - mEmulationStartTime >= mEmulationWait;
    return mRequest && mRequest->IsDone();
}

float WebRequest::Progress() const {
    if (mIsThrough) return 1;
    if (mEmulation) {
        double elapsed = Clock::GameSeconds() - mEmulationStartTime;
        return mEmulationWait > 0 ? static_cast<float>(elapsed / mEmulationWait) : 1;
    }
    return mRequest ? mRequest->DownloadProgress() : 0;
}

bool WebRequest::HasMoved() {
    float progress = Progress();
    int64_t received = mRequest ? mRequest->Received() : 0;
    return std::exchange(m_LastProgress, progress) != progress || std::exchange(m_LastReceived, received) != received;
}

bool WebRequest::IsSucceeded() const {
    if (mIsThrough || mEmulation) return true;
    if (IsTimeOut() || !mRequest) return false;
    // The texture of a picture that the server does not have is the error texture.
    if (mAccessType == eAccessType::Texture && mRequest->IsHttpError()) return true;
    if (mAccessType == eAccessType::Assetbundle && !mRequest->AssetBundle()) return false;
    return mRequest->Error().empty();
}

bool WebRequest::Result() {
    bool succeeded = IsSucceeded();
    try {
        mIsCompleted = succeeded ? DoSuccess() : DoFailure();
    } catch (const std::exception& error) {
        // Whatever one handler does, the queue goes on.
        LogError(std::string("the handler of a request failed: ") + error.what());
        mIsCompleted = true;
        succeeded = false;
    }
    if (mIsCompleted) mState = succeeded ? State::Success : State::Failure;
    return mIsCompleted;
}

void WebRequest::ResultPostProcess() {
    if (mState == State::Success)
        ResultPostProcessSuccess();
    else
        ResultPostProcessFailure();
}

void WebRequest::TimeOut() {
    if (mRequest) mRequest->Abort();
    mState = State::TimeOut;
}

WebRequestAction::WebRequestAction(eAccessType type, std::string action) : mActionName(std::move(action)) {
    mAccessType = type;
}

WebRequestAction::WebRequestAction(std::string action, bool msgpack)
    : WebRequestAction(msgpack ? eAccessType::MsgPack : eAccessType::Default, std::move(action)) {}

WebRequestAction::WebRequestAction(std::shared_ptr<AssetBundleFile> file, std::string action, int32_t version)
    : WebRequestAction(eAccessType::Assetbundle, std::move(action)) {
    mAssetBundleFile = std::move(file);
    mAssetBundleVerNo = version;
}

WebRequestAction::WebRequestAction(std::shared_ptr<AssetBundleFile> file, std::string action, Hash128 hash)
    : WebRequestAction(eAccessType::Assetbundle, std::move(action)) {
    mAssetBundleFile = std::move(file);
    mAssetBundleHash = hash;
}

WebRequestAction::WebRequestAction(std::shared_ptr<TextureDownloadFile> file, std::string action)
    : WebRequestAction(eAccessType::Texture, std::move(action)) {
    mTextureDownloadFile = std::move(file);
}

WebRequestAction::WebRequestAction(std::shared_ptr<BinaryDownloadFile> file, std::string action)
    : WebRequestAction(eAccessType::Binary, std::move(action)) {
    mBinaryDownloadFile = std::move(file);
}

WebRequestAction::WebRequestAction(std::shared_ptr<StringDownloadFile> file, std::string action)
    : WebRequestAction(eAccessType::String, std::move(action)) {
    mStringDownloadFile = std::move(file);
}

WebRequestAction::WebRequestAction(std::shared_ptr<FileDownloadFile> file, std::string action, std::string path)
    : WebRequestAction(eAccessType::File, std::move(action)) {
    mFileDownloadFile = std::move(file);
    mFilePath = std::move(path);
}

void WebRequestAction::Request() {
    using Buffer = WebRequestManager::BufferId;
    Buffer buffer = Buffer::URL;
    switch (mAccessType) {
        case eAccessType::Assetbundle:
            buffer = Buffer::AssetBundle;
            break;
        case eAccessType::Texture:
            buffer = Buffer::Texture;
            break;
        case eAccessType::Binary:
            buffer = Buffer::Binary;
            break;
        case eAccessType::String:
            buffer = Buffer::String;
            break;
        case eAccessType::MsgPack:
            buffer = Buffer::MsgPack;
            break;
        default:
            break;
    }
    auto* manager = WebRequestManager::Instance();
    std::string url = (manager ? manager->GetRootPath(buffer) : std::string()) + mActionName;
    if (mAccessType == eAccessType::Assetbundle)
        SetAssetBundleUrl(std::move(url));
    else
        SetUrl(std::move(url));
    WebRequest::Request();
}

bool WebRequestAction::DoSuccess() {
    if (mRequest) {
        switch (mAccessType) {
            case eAccessType::Assetbundle:
                mAssetBundleFile->mAssetBundleData = mRequest->AssetBundle();
                break;
            case eAccessType::Texture:
                mTextureDownloadFile->mTextureData = mRequest->GetTexture();
                mTextureDownloadFile->mIsErrorTexture = mRequest->IsHttpError();
                mTextureDownloadFile->mErrorMessage = mRequest->IsHttpError() ? mRequest->Error() : std::string();
                break;
            case eAccessType::MsgPack:
                break;
            case eAccessType::Binary:
                mBinaryDownloadFile->mBinaryData = mRequest->Bytes();
                break;
            case eAccessType::String:
                mStringDownloadFile->mStringData = mRequest->Text();
                if (SystemManager::BinaryEncryptFg) mStringDownloadFile->mBinaryData = mRequest->Bytes();
                break;
            case eAccessType::File:
                mFileDownloadFile->mDownloadFilePath = mRequest->filepath;
                break;
            default:
                mResultText = mRequest->Text();
        }
    }
    return AnalyzeResult();
}

bool WebRequestAction::DoFailure() {
    if (mRequest && !mRequest->Error().empty()) mErrorText = mRequest->Error();
    return true;
}

bool NetFileBase::AnalyzeResult() {
    DoResult();
    return true;
}

NetBase::NetBase(std::string action) : WebRequestAction(std::move(action)) { UtilJsonMapper::Initialize(); }

bool NetBase::DoFailure() {
    WebRequestAction::DoFailure();
    ResultEvent();
    return true;
}

bool NetBase::AnalyzeResult() {
    try {
        m_Reply = std::make_unique<JsonReply>(mResultText);
    } catch (const FormatError& error) {
        LogWarning(mActionName + ": " + error.what());
        mReturnCode = -21;
        ResultEvent();
        return true;
    }
    m_ResultJson = m_Reply->PlainMembers("param");
    try {
        ResultEvent();
        DoResult();
    } catch (const std::exception& error) {
        LogWarning(mActionName + ": " + error.what());
        mReturnCode = -20;
        ResultEvent();
    }
    m_Reply.reset();
    return true;
}
