/*
 * Sends queued requests in batches, one coroutine for each running buffer, spread over frames.
 * BeginRequest starts Co_Execute, which takes over the waiting list, sends one request after the
 * other and waits for it. Success goes to Co_Result; failure leads to a resend, a question through
 * Co_Retry, or giving up. Buffers run side by side but share the automatic retry count and the
 * test settings. A BeginRequest during a batch only leaves a mark, which the batch looks at when
 * it ends.
 */
#include "framework/net/WebRequestManager.h"

#include "data/messages/GameTextData.h"
#include "engine/base/Clock.h"
#include "engine/render/Texture.h"
#include "framework/net/WebSocketExtention.h"
#include "framework/screen/MenuMan.h"
#include "scenes/GameSceneBase.h"
#include "net/ErrorPageStackBase.h"

namespace {
bool HasErrorStack() { return MenuMan::FindStackType<ErrorPageStackBase>(); }
}  // namespace

SceneObject* WebRequestManager::Create() {
    if (mInstance) return nullptr;
    auto* object = SceneObject::Create(OBJECT_NAME);
    // Added first, so that it is there when Awake looks for it.
    object->Add<WebSocketExtention>();
    object->Add<WebRequestManager>();
    return object;
}

void WebRequestManager::Awake() {
    Owner()->KeepOverScenes();
    mInstance = this;
    WebSocketExt = Get<WebSocketExtention>();
}

std::shared_ptr<Texture> WebRequestManager::ErrorTexture() { return ::Texture::Error(); }

void WebRequestManager::Request(Ptr<WebRequest> request, BufferId bid, bool) {
    AddRequest(std::move(request), bid);
    BeginRequest(bid);
}

// Only queues; nothing is sent until BeginRequest is called for the buffer.
bool WebRequestManager::AddRequest(Ptr<WebRequest> request, BufferId bid, bool) {
    mBufferList[bid].mRequestList.push_back(std::move(request));
    return true;
}

void WebRequestManager::BeginRequest(BufferId bid) {
    BufferInfo& buffer = mBufferList[bid];
    if (buffer.mRequestList.empty()) return;
    if (buffer.mState == State::Execute) {
        buffer.mCont = true;
        return;
    }
    // The requests stay in the list and wait for a later BeginRequest.
    if (GameSceneBase::ChkErrorAccess() || HasErrorStack()) return;
    buffer.mProgress = 0;
    mInternalRetry = 0;
    StartTask(Co_Execute(bid));
}

void WebRequestManager::Cancel(BufferId bid) {
    BufferInfo& buffer = mBufferList[bid];
    // Set only during a batch, because Co_Execute is what resets it; set while idle, it would drop
    // the next batch.
    if (buffer.mState == State::Execute) buffer.mCancel = true;
    buffer.mRequestList.clear();
    buffer.mCont = false;
}

void WebRequestManager::CancelAll() {
    for (int32_t bid = 0; bid < BufferId::NUM; ++bid) Cancel(static_cast<BufferId>(bid));
}

void WebRequestManager::SetCallback(BufferId bid, Callback failed, Callback timeout, Callback retry) {
    BufferInfo& buffer = mBufferList[bid];
    buffer.mFailedCallback = std::move(failed);
    buffer.mTimeOutCallback = std::move(timeout);
    buffer.mRetryCallback = std::move(retry);
}

bool WebRequestManager::IsExecuting() const {
    return std::ranges::any_of(mBufferList, [](auto& buffer) { return buffer.mState == State::Execute; });
}

bool WebRequestManager::IsFailed() const {
    return std::ranges::any_of(mBufferList, [](auto& buffer) { return buffer.mState == State::Failed; });
}

bool WebRequestManager::IsConnect() const {
    // The second list is filled only while a batch runs.
    return std::ranges::any_of(mBufferList,
                               [](auto& buffer) { return !buffer.mRequestList.empty() || !buffer.mExecList.empty(); });
}

void WebRequestManager::Send(WebRequest& request) {
    if (mEmulation) {
        request.SetEmulation(true);
        request.SetEmulationWait(mEmulationWait);
    }
    // Nothing goes out in this mode; the wait loop is skipped and IsSucceeded says no.
    if (mTestMode == TestMode::Fail) return;
    request.mRetryFlg = mInternalRetry >= 1 || request.mRetryCount > 0;
    request.Request();
}

Task WebRequestManager::Co_Execute(BufferId bid) {
    BufferInfo& buffer = mBufferList[bid];
    // The executing list is empty here, so the swap leaves an empty waiting list. Requests added
    // during the batch go there and do not disturb the loop.
    buffer.mExecList.swap(buffer.mRequestList);
    buffer.mState = State::Execute;
    State result = State::Idle;
    bool cancelled = false;
    for (size_t i = 0; i < buffer.mExecList.size(); ++i) {
        // This copy keeps the request alive across the waits.
        Ptr<WebRequest> request = buffer.mExecList[i];
        if (buffer.mCancel) {
            cancelled = true;
            continue;
        }
        request->mRetryCount = 0;
        for (bool again = true; again;) {
            Send(*request);
            for (float elapsed = 0; mTestMode != TestMode::Fail && !request->IsDone();) {
                buffer.mProgress = request->Progress();
                co_await NextFrame();
                // Only time without progress counts: after 39 idle seconds, a single movement
                // starts again from 0.
                elapsed = request->HasMoved() ? 0 : elapsed + Clock::FrameSeconds();
                if (elapsed < mTimeOut && mTestMode != TestMode::TimeOut) continue;
                request->TimeOut();
                break;
            }
            buffer.mProgress = 1;
            // Cleared beforehand, so that continue after a success ends the loop.
            again = false;
            if (IsSucceeded(*request)) {
                co_await Co_Result(request);
                continue;
            }
            // Once one request of the batch was given up, the game is on its way to the error page.
            if (result != State::Failed) {
                // Up to three automatic resends, a second apart. A timed-out request skips them
                // and goes on to the question.
                if (mInternalRetry < mInternalRetryCount && !IsTimeOut(*request)) {
                    co_await Seconds(static_cast<float>(mInternalRetryInterval));
                    ++mInternalRetry;
                    again = true;
                } else if (request->mRetryDialog) {
                    // Starting from 0, a yes from the player allows three more automatic resends.
                    mInternalRetry = 0;
                    if (mRetryChkCallback && !HasErrorStack()) {
                        auto answer = std::make_shared<int32_t>(0);
                        co_await Co_Retry(answer);
                        again = *answer == 1;
                    }
                }
                // Applies to requests with mNeedRetry, even after a no. One that keeps timing out
                // without a dialog goes out four times, with mRetryCount at 0, 1, 2 and 3.
                again = again || IsRetry(*request);
            }
            if (again) {
                ++request->mRetryCount;
                if (buffer.mRetryCallback) buffer.mRetryCallback(*request);
                if (request->mRequest) request->mRequest->Retrycallback();
                continue;
            }
            result = State::Failed;
            // A request that was given up also gets its result step, so that its owner learns of
            // the end.
            co_await Co_Result(request);
            if (buffer.mFailedCallback) buffer.mFailedCallback(*request);
        }
        request->Dispose();
    }
    buffer.mState = result;
    buffer.mExecList.clear();
    buffer.mCancel = false;
    // Tested before the failure, so a cancelled batch does not open the error page.
    if (cancelled) {
        // Dropped on purpose; what was asked for since then goes out as usual.
        if (!std::exchange(buffer.mCont, false)) co_return;
    } else if (result == State::Failed) {
        // Requests queued in the meantime stay in the list.
        GameSceneBase::SetErrorPage(-5, GameTextData::GetTextData(GameTextData::eTextNo::ERROR_PAGE_TIMEOUT));
        co_return;
    } else if (!std::exchange(buffer.mCont, false)) {
        co_return;
    }
    // The state has left Execute by now; otherwise this call would only set mCont again.
    BeginRequest(bid);
}

Task WebRequestManager::Co_Result(Ptr<WebRequest> request) {
    try {
        request->ResultPreProcess();
    } catch (const std::exception& error) {
        // The error is only logged, and the result is still delivered below.
        LogError(std::string("a request's preparation failed: ") + error.what());
    }
    while (!request->Result()) co_await NextFrame();
    // Runs once Result has returned true, which may take several frames.
    request->ResultPostProcess();
}

Task WebRequestManager::Co_Retry(std::shared_ptr<int32_t> answer) {
    for (;;) {
        *answer = mRetryChkCallback ? mRetryChkCallback() : 2;
        // Gives the game a frame between questions; without it, a 0 would keep the loop spinning
        // and freeze the game.
        co_await NextFrame();
        if (*answer == 1 || *answer == 2) co_return;
    }
}
