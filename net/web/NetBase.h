#pragma once
#include "engine/base/Json.h"
#include "net/web/WebRequest.h"

// The base of every server command: its reply is a JSON object whose member "param" holds everything.
class NetBase : public WebRequestAction {
public:
    explicit NetBase(std::string action = {});
    bool ChkCompleted() const { return mIsCompleted; }

    // The text of "param", as it came.
    std::string ResultText() const { return std::string(JsonMemberText(mResultText, "param")); }

    Json m_ResultJson;         // the plain members of "param"; lists and records are read by DoResult
    int64_t mReturnCode = -1;  // -20 the handlers failed, -21 no JSON came

protected:
    bool DoFailure() override;
    bool AnalyzeResult() override;
    virtual void ResultEvent() {}
    virtual void DoResult() = 0;

    std::unique_ptr<JsonReply> m_Reply;  // while the handlers run
};
