#include "net/web/WebRequestManager.h"

#include "data/messages/GameTextData.h"
#include "engine/render/Texture.h"
#include "framework/screen/ErrorPage.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/FullDisk.h"
#include "net/web/WebSocketExtention.h"

namespace {
bool HasErrorStack() { return MenuMan::FindStackType<ErrorPageStackBase>(); }
}  // namespace

SceneObject* WebRequestManager::Create() {
    if (mInstance) return nullptr;
    auto* object = SceneObject::Create(OBJECT_NAME);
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

bool WebRequestManager::MayBegin() { return !ErrorPage::ChkErrorAccess() && !HasErrorStack(); }

void WebRequestManager::OnFailed() {
    if (!MayBegin()) return;  // the page that is up, or on its way, keeps its reason
    ErrorPage::SetErrorPage(-5, OrFullDisk(GameTextData::GetTextData(GameTextData::eTextNo::ERROR_PAGE_TIMEOUT)));
}

Task WebRequestManager::Co_Run(int32_t bid, Ptr<WebRequest> request, std::shared_ptr<State> result) {
    BufferInfo& buffer = mBufferList[bid];
    for (;;) {
        request->mRetryFlg = mInternalRetry >= 1 || request->mRetryCount > 0;
        co_await Co_Send(bid, request, false);
        if (IsSucceeded(*request)) {
            co_await Co_Result(request);
            co_return;
        }
        bool again = false;
        // Once a request of the batch was given up, the game is on its way to the error page; nobody waits for a
        // cancelled one.
        if (*result == State::Idle && !buffer.mCancel) {
            if (mInternalRetry < mInternalRetryCount && !IsTimeOut(*request)) {
                co_await Seconds(static_cast<float>(mInternalRetryInterval));
                ++mInternalRetry;
                again = true;
            } else if (request->mRetryDialog) {
                mInternalRetry = 0;
                if (mRetryChkCallback && !HasErrorStack()) {
                    auto answer = std::make_shared<int32_t>(0);
                    co_await Co_Retry(answer);
                    again = *answer == 1;
                }
            }
            again = again || IsRetry(*request);
        }
        if (!again || buffer.mCancel) break;
        ++request->mRetryCount;
        Tell(buffer.mRetryCallback, *request);
        if (request->mRequest) request->mRequest->Retrycallback();
    }
    *result = State::Failed;
    co_await Co_Result(request);
    Tell(buffer.mFailedCallback, *request);
}

Task WebRequestManager::Co_Picture(Ptr<WebRequest> picture) {
    constexpr int32_t BESIDE = 2;
    for (int32_t resends = 0;; ++resends) {
        // A dozen banners would take a narrow line from the files for which a screen waits.
        while (!MayBegin() || (m_PicturesComing >= BESIDE && IsConnect())) co_await NextFrame();
        ++m_PicturesComing;
        co_await Co_Send(BufferId::Texture, picture, false);
        --m_PicturesComing;
        if (IsSucceeded(*picture) || resends == mInternalRetryCount) break;
        co_await Seconds(static_cast<float>(mInternalRetryInterval));
    }
    co_await Co_Result(picture);
    picture->Dispose();
}

Task WebRequestManager::Co_Retry(std::shared_ptr<int32_t> answer) {
    while (*answer != 1 && *answer != 2) {
        *answer = mRetryChkCallback ? mRetryChkCallback() : 2;
        co_await NextFrame();
    }
}
