#pragma once
#include "net/web/IWebRequest.h"

struct AssetBundleFile;

// One request: its address, what kind of answer it expects, its parameters and where the result goes. The request
// manager sends it, sends it again or gives it up, and hands it to its result handlers.
class WebRequest : public Object {
public:
    ENUM(State, Idle, Accessing, Success, Failure, TimeOut);
    ENUM(eAccessType, Default, MsgPack, Assetbundle, Texture, Binary, String, WebSocket, File);
    using Param = WebParam;

    ~WebRequest() override;

    virtual void Dispose();
    virtual void Request();
    virtual void ClearParam();
    virtual void ResultPreProcess() {}
    virtual void ResultPostProcessSuccess() {}
    virtual void ResultPostProcessFailure() {}

    void AddParam(std::string key, std::string value) { mParams.push_back({std::move(key), std::move(value)}); }
    void InsertParam(int32_t index, std::string key, std::string value);
    void AddRetryParam(std::string key, std::string value) {
        mRetryParams.push_back({std::move(key), std::move(value)});
    }

    bool IsDone() const;
    bool IsLocal() const { return mRequest && mRequest->IsLocal(); }
    float Progress() const;
    // Something new since the last call: progress or, where no length is announced, bytes.
    bool HasMoved();
    bool IsSucceeded() const;
    bool Result();  // false: to be called again in the next frame
    void ResultPostProcess();
    virtual void TimeOut();
    void Failed() { mState = State::Failure; }
    bool IsTimeOut() const { return mState == State::TimeOut; }
    bool IsFailed() const { return mState == State::Failure; }

    void SetUrl(std::string url);
    void SetTextureUrl(std::string url) { SetUrl(std::move(url)); }
    void SetAssetBundleUrl(std::string url);
    void SetEmulation(bool emulation) { mEmulation = emulation; }
    void SetEmulationWait(float seconds) { mEmulationWait = seconds; }

    // The next sends are made by `make` in place of HTTP; tests answer themselves with it.
    using Factory = std::function<std::unique_ptr<IWebRequest>()>;
    static void SetFactory(Factory make);
    static std::unique_ptr<IWebRequest> CreateRequest(const std::string& url);

    std::vector<Param> mParams, mRetryParams;  // of a first send, of a resend
    std::unique_ptr<IWebRequest> mRequest;
    std::string mFilePath, mUrl;
    State mState = State::Idle;
    eAccessType mAccessType = eAccessType::Default;
    float mEmulationWait = 1;
    double mEmulationStartTime = 0;
    int32_t mRetryCount = 0;
    int32_t mAssetBundleVerNo = -2;  // -2 no bundle, -1 known by its hash, else its version
    Hash128 mAssetBundleHash{};
    bool mNeedRetry = false, mIsCompleted = false, mIsThrough = false, mEmulation = false;
    bool mRetryDialog = true, mRetryFlg = false;

protected:
    virtual void DoRequest();
    virtual bool DoSuccess() = 0;
    virtual bool DoSuccessEmulation() { return true; }
    virtual bool DoFailure() = 0;
    virtual bool DoFailureEmulation() { return true; }
    virtual void DoDispose() {}

private:
    float m_LastProgress = 0;
    int64_t m_LastReceived = 0;
};

// What downloads are put into; each belongs to whoever asked for it.
struct BinaryDownloadFile {
    Bytes mBinaryData;
    const Bytes& GetBinaryData() const { return mBinaryData; }
};
struct StringDownloadFile {
    std::string mStringData;
    Bytes mBinaryData;  // filled when downloaded data are encrypted
    const std::string& GetStringData() const { return mStringData; }
};
struct TextureDownloadFile {
    std::shared_ptr<Texture> mTextureData;
    bool mIsErrorTexture = false;
    std::string mErrorMessage;
};
struct FileDownloadFile {
    std::string mDownloadFilePath;
};

class WebRequestAction : public WebRequest {
public:
    WebRequestAction() = default;
    explicit WebRequestAction(std::string action, bool msgpack = false);
    WebRequestAction(std::shared_ptr<AssetBundleFile> file, std::string action, int32_t version);
    WebRequestAction(std::shared_ptr<AssetBundleFile> file, std::string action, Hash128 hash);
    WebRequestAction(std::shared_ptr<TextureDownloadFile> file, std::string action);
    WebRequestAction(std::shared_ptr<BinaryDownloadFile> file, std::string action);
    WebRequestAction(std::shared_ptr<StringDownloadFile> file, std::string action);
    WebRequestAction(std::shared_ptr<FileDownloadFile> file, std::string action, std::string path);
    void SetAction(std::string action) { mActionName = std::move(action); }
    void Request() override;

    std::string mActionName;  // an address, or a path below the buffer's root path
    std::string mResultText, mErrorText;
    std::shared_ptr<AssetBundleFile> mAssetBundleFile;
    std::shared_ptr<TextureDownloadFile> mTextureDownloadFile;
    std::shared_ptr<BinaryDownloadFile> mBinaryDownloadFile;
    std::shared_ptr<StringDownloadFile> mStringDownloadFile;
    std::shared_ptr<FileDownloadFile> mFileDownloadFile;

protected:
    bool DoSuccess() override;
    bool DoFailure() override;
    virtual bool AnalyzeResult() = 0;

private:
    WebRequestAction(eAccessType type, std::string action);
};

// The base of every download.
class NetFileBase : public WebRequestAction {
public:
    using WebRequestAction::WebRequestAction;
    int64_t mReturnCode = -1;

protected:
    bool AnalyzeResult() override;
    virtual void DoResult() = 0;
};
