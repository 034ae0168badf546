#pragma once
#include <array>

#include "engine/scene/Component.h"
#include "framework/net/WebRequest.h"

class WebSocketExtention;

// The one queue of all HTTP requests. Every buffer runs its waiting requests as a batch, one after the other; what is
// queued meanwhile makes the next batch. A request without progress for 40 seconds is timed out; a failed one is sent
// again up to three times, then the player is asked. One that is given up leads to the error page.
class WebRequestManager : public Component {
public:
    ENUM(BufferId, URL, MsgPack, AssetBundle, FileLoader, Texture, Binary, String, NUM);
    ENUM(State, Idle, Execute, Failed, TimeOut);
    ENUM(TestMode, None, Fail, TimeOut);
    using Callback = std::function<void(WebRequest&)>;
    struct BufferInfo {
        std::string mRootPath;
        std::vector<Ptr<WebRequest>> mRequestList, mExecList;  // waiting; being run
        Callback mTimeOutCallback, mFailedCallback, mRetryCallback;
        State mState = State::Idle;
        float mProgress = 0;
        bool mCancel = false, mCont = false;
    };

    static constexpr const char* OBJECT_NAME = "WebRequestManager";
    static SceneObject* Create();  // none when there is one
    static WebRequestManager* Instance() { return mInstance; }
    void Awake() override;

    void Request(Ptr<WebRequest> request, BufferId bid = BufferId::URL, bool retry_off = false);
    bool AddRequest(Ptr<WebRequest> request, BufferId bid = BufferId::URL, bool retry_off = false);
    void BeginRequest(BufferId bid = BufferId::URL);
    // What has not been sent is dropped; what is being sent runs to its end.
    void Cancel(BufferId bid);
    void CancelAll();

    // Asked once a frame whether a failed request is sent again: 0 no answer yet, 1 yes, 2 no.
    void SetRetryChkCallback(std::function<int32_t()> callback) { mRetryChkCallback = std::move(callback); }
    void SetCallback(BufferId bid, Callback failed, Callback timeout, Callback retry);
    void SetRootPath(BufferId bid, std::string path) { mBufferList[bid].mRootPath = std::move(path); }
    const std::string& GetRootPath(BufferId bid) const { return mBufferList[bid].mRootPath; }
    State GetState(BufferId bid) const { return mBufferList[bid].mState; }
    bool IsExecuting() const;
    bool IsExecuting(BufferId bid) const { return GetState(bid) == State::Execute; }
    bool IsFailed() const;
    bool IsFailed(BufferId bid) const { return GetState(bid) == State::Failed || GetState(bid) == State::TimeOut; }
    bool IsConnect() const;  // something waits or runs
    int32_t GetRequestCount(BufferId bid) const { return static_cast<int32_t>(mBufferList[bid].mRequestList.size()); }
    float GetProgress(BufferId bid) const { return mBufferList[bid].mProgress; }
    bool IsRetry(const WebRequest& request) const { return request.mRetryCount < mRetryCount && request.mNeedRetry; }
    bool IsTimeOut(const WebRequest& request) const { return mTestMode == TestMode::TimeOut || request.IsTimeOut(); }
    bool IsSucceeded(const WebRequest& request) const { return mTestMode != TestMode::Fail && request.IsSucceeded(); }
    static std::shared_ptr<Texture> ErrorTexture();

    std::array<BufferInfo, BufferId::NUM> mBufferList;
    TestMode mTestMode = TestMode::None;
    float mTimeOut = 40;
    float mEmulationWait = 1;
    int32_t mRetryCount = 3, mInternalRetryCount = 3, mInternalRetryInterval = 1;
    int32_t mInternalRetry = 0;  // automatic resends since the last batch or question; of all buffers together
    bool mEmulation = false;
    std::function<int32_t()> mRetryChkCallback;
    Ref<WebSocketExtention> WebSocketExt;  // on the same object

private:
    Task Co_Execute(BufferId bid);
    Task Co_Result(Ptr<WebRequest> request);
    Task Co_Retry(std::shared_ptr<int32_t> answer);
    void Send(WebRequest& request);

    static inline Ref<WebRequestManager> mInstance;
};
