#pragma once
#include "net/web/RequestQueue.h"

class WebSocketExtention;

// The one queue of all HTTP requests of the game. A request without progress for 40 seconds is timed out; a failed one
// is sent again up to three times, then the player is asked. One that is given up leads to the error page. Pictures
// have no place in the queue: they come side by side, few while the queue is busy, and the game goes on without one.
class WebRequestManager : public RequestQueue {
public:
    ENUM(BufferId, URL, MsgPack, AssetBundle, FileLoader, Texture, Binary, String, NUM);

    static constexpr const char* OBJECT_NAME = "WebRequestManager";
    static SceneObject* Create();  // none when there is one
    static WebRequestManager* Instance() { return mInstance; }
    WebRequestManager() : RequestQueue(BufferId::NUM) {}
    void Awake() override;
    void RequestPicture(Ptr<WebRequest> picture) { StartTask(Co_Picture(std::move(picture))); }

    // Asked once a frame whether a failed request is sent again: 0 no answer yet, 1 yes, 2 no.
    void SetRetryChkCallback(std::function<int32_t()> callback) { mRetryChkCallback = std::move(callback); }
    static std::shared_ptr<Texture> ErrorTexture();

    int32_t mInternalRetryCount = 3, mInternalRetryInterval = 1;
    int32_t mInternalRetry = 0;  // automatic resends since the last batch or question; of all buffers together
    std::function<int32_t()> mRetryChkCallback;
    Ref<WebSocketExtention> WebSocketExt;  // on the same object

protected:
    bool MayBegin() override;
    void OnBegin() override { mInternalRetry = 0; }
    Task Co_Run(int32_t bid, Ptr<WebRequest> request, std::shared_ptr<State> result) override;
    void OnFailed() override;

private:
    Task Co_Picture(Ptr<WebRequest> picture);
    Task Co_Retry(std::shared_ptr<int32_t> answer);
    int32_t m_PicturesComing = 0;
    static inline Ref<WebRequestManager> mInstance;
};
