#pragma once
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

// What the lobby's forms have in common: their layouts come in and go, take touches or not, and tell when they stand.
template <class Res>
class GachaForm : public HomeForm<Res> {
public:
    bool IsReady() const { return this->m_StepMain == HomeFormBase::eStepMain::CONT_WAIT; }
    void SetActive(bool active) override {
        if (this->m_Res) this->m_Res->ForLayouts([active](GameUiObject& part) { part.SetRaycastTargetTemp(active); });
    }
    void SetInAnim() { Move("s_00", "e_00"); }
    void SetOutAnim() { Move("s_02", "e_02"); }

private:
    void Move(const char* from, const char* to) {
        if (this->m_Res) this->m_Res->ForLayouts([&](GameUiObject& part) { part.SetInOutAnimReq(from, to); });
    }
};

// Their layouts.
class GachaRes : public HomeResBase {
public:
    template <class F>
    void ForLayouts(F act) {
        for (auto& part : m_CheckLayoutList) act(*part);
    }

protected:
    // With the layer by which it comes and goes: the view `set_NAME` of the layout NAME.
    Ptr<GameUiObject> Part(const std::string& name, eCanvasType layer = eCanvasType::NONE,
                           AnchorPosition anchor = AnchorPosition::CENTER_CENTER, bool growing = false) {
        return CreateUI("Layout/m_gacha/" + name + "_layout_root", layer, false, anchor, growing);
    }
};
