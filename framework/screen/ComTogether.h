#pragma once
#include "framework/screen/ComBase.h"
#include "framework/util/AllReady.h"

// Server calls that begin at once instead of one after the other, for a screen that asks for several lists. What they
// ask is on its way together (RequestQueue), and answered in the order in which they were added.
//
//     auto lists = ComCreate<ComTogether>();
//     lists->Add<QuestGetFolderCom>()->SetData(...);
class ComTogether : public ComBase {
public:
    ComTogether() { JobAdd(&ComTogether::Cont); }
    template <class T>
    Ptr<T> Add() {
        auto com = New<T>();
        m_Coms.push_back(com);
        return com;
    }
    bool IsReady() override { return AllReady(m_Coms); }
    void Destroy() override {
        for (auto& com : m_Coms) com->Destroy();
        ComBase::Destroy();
    }

private:
    void Cont() {
        for (auto& com : m_Coms) com->SetEnable(!com->ChkReady());
    }
    std::vector<Ptr<ComBase>> m_Coms;
};
