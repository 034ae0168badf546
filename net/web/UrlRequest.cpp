#include "net/web/UrlRequest.h"

void UrlRequestAction::Request() {
    auto* manager = UrlRequestManager::Instance();
    SetUrl((manager ? manager->GetRootPath(UrlRequestManager::BufferId::URL) : std::string()) + actionName);
    UrlRequest::Request();
}

bool UrlRequestAction::DoSuccess() {
    if (mRequest) resultText = mRequest->Text();
    return AnalyzeResult();
}

bool UrlRequestAction::DoFailure() {
    if (mRequest) resultText = mRequest->Error();
    return true;
}

SceneObject* UrlRequestManager::Create() {
    if (mInstance) return nullptr;
    auto* object = SceneObject::Create(OBJECT_NAME);
    object->Add<UrlRequestManager>();
    return object;
}

UrlRequestManager::UrlRequestManager() : RequestQueue(BufferId::NUM) {
    for (auto& buffer : mBufferList) buffer.mRootPath = "unknown/";
}

void UrlRequestManager::Awake() {
    Owner()->KeepOverScenes();
    mInstance = this;
}

Task UrlRequestManager::Co_Run(int32_t bid, Ptr<WebRequest> request, std::shared_ptr<State> result) {
    BufferInfo& buffer = mBufferList[bid];
    for (;;) {
        co_await Co_Send(bid, request, true);
        if (IsTimeOut(*request)) {
            *result = State::TimeOut;
            Tell(buffer.mTimeOutCallback, *request);
            co_return;
        }
        if (IsSucceeded(*request)) {
            co_await Co_Result(request);
            co_return;
        }
        // After a failure in the batch everything is sent once only.
        if (*result != State::Idle || !IsRetry(*request)) break;
        ++request->mRetryCount;
        Tell(buffer.mRetryCallback, *request);
    }
    *result = State::Failed;
    co_await Co_Result(request);
    Tell(buffer.mFailedCallback, *request);
}
