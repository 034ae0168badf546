#include "net/web/RequestQueue.h"

#include "engine/base/Clock.h"
#include "engine/device/GameLoop.h"

void RequestQueue::Request(Ptr<WebRequest> request, int32_t bid, bool) {
    AddRequest(std::move(request), bid);
    BeginRequest(bid);
}

bool RequestQueue::AddRequest(Ptr<WebRequest> request, int32_t bid, bool) {
    mBufferList[bid].mRequestList.push_back(std::move(request));
    return true;
}

void RequestQueue::BeginRequest(int32_t bid) {
    BufferInfo& buffer = mBufferList[bid];
    if (buffer.mRequestList.empty()) return;
    if (buffer.mState == State::Execute) {
        buffer.mCont = true;
        return;
    }
    if (!MayBegin()) return;
    buffer.mProgress = 0;
    OnBegin();
    StartTask(Co_Execute(bid));
}

void RequestQueue::Cancel(int32_t bid) {
    BufferInfo& buffer = mBufferList[bid];
    if (buffer.mState == State::Execute) buffer.mCancel = true;
    buffer.mRequestList.clear();
    buffer.mCont = false;
}

void RequestQueue::CancelAll() {
    for (size_t bid = 0; bid < mBufferList.size(); ++bid) Cancel(static_cast<int32_t>(bid));
}

void RequestQueue::SetCallback(int32_t bid, Callback failed, Callback timeout, Callback retry) {
    BufferInfo& buffer = mBufferList[bid];
    buffer.mFailedCallback = std::move(failed);
    buffer.mTimeOutCallback = std::move(timeout);
    buffer.mRetryCallback = std::move(retry);
}

bool RequestQueue::IsExecuting() const {
    return std::ranges::any_of(mBufferList, [](auto& buffer) { return buffer.mState == State::Execute; });
}

bool RequestQueue::IsFailed() const {
    return std::ranges::any_of(mBufferList, [](auto& buffer) { return buffer.mState == State::Failed; });
}

bool RequestQueue::IsConnect() const {
    return std::ranges::any_of(mBufferList,
                               [](auto& buffer) { return !buffer.mRequestList.empty() || !buffer.mExecList.empty(); });
}

Task RequestQueue::Co_Execute(int32_t bid) {
    BufferInfo& buffer = mBufferList[bid];
    buffer.mExecList.swap(buffer.mRequestList);
    buffer.mState = State::Execute;
    auto result = std::make_shared<State>(State::Idle);
    for (size_t i = 0; i < buffer.mExecList.size() && !buffer.mCancel; ++i) {
        Ptr<WebRequest> request = buffer.mExecList[i];
        request->mRetryCount = 0;
        try {
            co_await Co_Run(bid, request, result);
        } catch (const std::exception& error) {  // the queue goes on
            LogError(std::string("a request failed: ") + error.what());
            *result = State::Failed;
        }
        request->Dispose();
        // At once: the others would keep the player waiting, one after the other, for a line that is dead.
        if (*result != State::Idle && !buffer.mCancel) OnFailed();
    }
    buffer.mState = *result;
    buffer.mExecList.clear();
    buffer.mCancel = false;
    // What was asked for since a cancel goes out as usual.
    if (std::exchange(buffer.mCont, false)) BeginRequest(bid);
}

Task RequestQueue::Co_Send(int32_t bid, Ptr<WebRequest> request, bool whole) {
    BufferInfo& buffer = mBufferList[bid];
    if (mEmulation) {
        request->SetEmulation(true);
        request->SetEmulationWait(mEmulationWait);
    }
    if (mTestMode != TestMode::Fail) request->Request();
    // However quick the server is, its answer comes in a later frame, never inside the call that asks.
    bool asked = !mEmulation && !request->IsLocal();
    for (float elapsed = 0; mTestMode != TestMode::Fail && (std::exchange(asked, false) || !request->IsDone());) {
        buffer.mProgress = request->Progress();
        co_await NextFrame();
        elapsed = request->HasMoved() && !whole ? 0 : elapsed + Clock::FrameSeconds();
        if (elapsed < (buffer.mCancel ? mCancelledTimeOut : mTimeOut) && mTestMode != TestMode::TimeOut) continue;
        request->TimeOut();
        break;
    }
    buffer.mProgress = 1;
    if (request->mAccessType == WebRequest::eAccessType::Default) GameLoop::Answered();
}

Task RequestQueue::Co_Result(Ptr<WebRequest> request) {
    Tell([&] { request->ResultPreProcess(); });
    while (!request->Result()) co_await NextFrame();
    Tell([&] { request->ResultPostProcess(); });
}

void RequestQueue::Tell(const std::function<void()>& callback) {
    try {
        callback();
    } catch (const std::exception& error) {
        LogError(std::string("a request's callback failed: ") + error.what());
    }
}
