#pragma once
#include "engine/scene/Component.h"
#include "net/web/WebRequest.h"

// Runs requests in buffers: what waits in a buffer makes a batch, whose requests are sent one after the other; what is
// queued meanwhile makes the next one.
class RequestQueue : public Component {
public:
    static constexpr int FRAME_ORDER = eFrameOrder::FRAMEWORK_ROOT;  // replies come before the screens' steps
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

    void Request(Ptr<WebRequest> request, int32_t bid = 0, bool retry_off = false);
    bool AddRequest(Ptr<WebRequest> request, int32_t bid = 0, bool retry_off = false);
    void BeginRequest(int32_t bid = 0);
    // What has not been sent is dropped; what is being sent may still be answered, but is not sent again, and what is
    // asked for next does not wait long for it.
    void Cancel(int32_t bid);
    void CancelAll();

    void SetCallback(int32_t bid, Callback failed, Callback timeout, Callback retry);
    void SetRootPath(int32_t bid, std::string path) { mBufferList[bid].mRootPath = std::move(path); }
    const std::string& GetRootPath(int32_t bid) const { return mBufferList[bid].mRootPath; }
    State GetState(int32_t bid) const { return mBufferList[bid].mState; }
    bool IsExecuting() const;
    bool IsExecuting(int32_t bid) const { return GetState(bid) == State::Execute; }
    bool IsFailed() const;
    bool IsFailed(int32_t bid) const { return GetState(bid) == State::Failed || GetState(bid) == State::TimeOut; }
    bool IsConnect() const;  // something waits or runs
    int32_t GetRequestCount(int32_t bid) const { return static_cast<int32_t>(mBufferList[bid].mRequestList.size()); }
    float GetProgress(int32_t bid) const { return mBufferList[bid].mProgress; }
    bool IsRetry(const WebRequest& request) const { return request.mRetryCount < mRetryCount && request.mNeedRetry; }
    bool IsTimeOut(const WebRequest& request) const { return mTestMode == TestMode::TimeOut || request.IsTimeOut(); }
    bool IsSucceeded(const WebRequest& request) const { return mTestMode != TestMode::Fail && request.IsSucceeded(); }

    std::vector<BufferInfo> mBufferList;
    TestMode mTestMode = TestMode::None;
    float mTimeOut = 40, mCancelledTimeOut = 5;
    float mEmulationWait = 1;
    int32_t mRetryCount = 3;  // resends of a request that asks for them itself
    bool mEmulation = false;

protected:
    explicit RequestQueue(size_t buffers) : mBufferList(buffers) {}
    virtual bool MayBegin() { return true; }
    virtual void OnBegin() {}
    // Sends one request until it succeeded or is given up; answers how it ended through `result`.
    virtual Task Co_Run(int32_t bid, Ptr<WebRequest> request, std::shared_ptr<State> result) = 0;
    virtual void OnFailed() {}  // a request was given up
    // One send, until it is done or timed out. `whole`: counts from the send, whatever arrives meanwhile.
    Task Co_Send(int32_t bid, Ptr<WebRequest> request, bool whole);
    Task Co_Result(Ptr<WebRequest> request);
    // Whatever others do in their callbacks, the queue goes on.
    static void Tell(const std::function<void()>& callback);
    static void Tell(const Callback& callback, WebRequest& request) {
        if (callback) Tell([&] { callback(request); });
    }

private:
    Task Co_Execute(int32_t bid);
};
