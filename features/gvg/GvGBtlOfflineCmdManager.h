#pragma once
#include <deque>

#include "features/gvg/core/GvGRecords.h"
#include "framework/util/OfPlayer.h"

// Answers to the commands of a guild battle without a server. One is delivered a call, to the command's receiver.
class GvGBtlOfflineCmdManager : public Object {
public:
    using Answer = std::shared_ptr<GvG::ParamaterRecvCommon>;
    static GvGBtlOfflineCmdManager* Instance() { return m_Instance; }
    static void CreateInstance() {
        if (!m_Instance) m_Instance = New<GvGBtlOfflineCmdManager>();
    }
    void Push(Answer recv) { m_RecvCmdList.push_back(std::move(recv)); }
    void Update();
    bool IsEmpty() const { return m_RecvCmdList.empty(); }
    void Clear() { m_RecvCmdList.clear(); }

private:
    std::deque<Answer> m_RecvCmdList;
    static inline OfPlayer<Ptr<GvGBtlOfflineCmdManager>> m_Instance;
};
