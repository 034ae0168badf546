#pragma once
#include "net/web/RequestQueue.h"

// A simpler request: what fails is sent again by itself, nobody is asked and no page follows.
class UrlRequest : public WebRequest {
public:
    UrlRequest() { mNeedRetry = true; }
};

class UrlRequestAction : public UrlRequest {
public:
    void Request() override;
    std::string actionName, resultText = "unknown";

protected:
    virtual bool AnalyzeResult() = 0;
    bool DoSuccess() override;
    bool DoFailure() override;
};

// The queue of the file loader. A request is timed out 40 seconds after its send, whatever has arrived by then.
class UrlRequestManager : public RequestQueue {
public:
    ENUM(BufferId, URL, FileLoader, NUM);

    static constexpr const char* OBJECT_NAME = "UrlRequestManager";
    static SceneObject* Create();  // none when there is one
    static UrlRequestManager* Instance() { return mInstance; }
    UrlRequestManager();
    void Awake() override;

protected:
    Task Co_Run(int32_t bid, Ptr<WebRequest> request, std::shared_ptr<State> result) override;

private:
    static inline Ref<UrlRequestManager> mInstance;
};
